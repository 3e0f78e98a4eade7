// The running game as the facade asks it: its city, its main screen's buttons. While no game runs
// every answer is nothing.
#pragma once

#include <string_view>

#include "engine/base/value.h"

// An operation of a flow, a view, or the first view on a node that has it.
Value askObject(const Value& object, std::string_view operation, const Args& args = {});
// The same of the city's flow, while the city runs.
Value askCity(std::string_view operation, const Args& args = {});
bool isCityRunning();
// An operation of the manager of the main screen's buttons.
Value askMainUiMgr(std::string_view operation, const Args& args = {});

bool VornDIsBuildingNow();
bool VornDIsMapMovingNow();
void VornDStopNpcSound();
