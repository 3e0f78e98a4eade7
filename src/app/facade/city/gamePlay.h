// Access to the running game: its city, and the buttons of the main screen. While no game is
// running, all answers are nothing.
#pragma once

#include <string_view>

#include "engine/base/value.h"

// Calls an operation of a flow, of a view, or of the first view on a node that has it.
Value askObject(const Value& object, std::string_view operation, const Args& args = {});
// Calls an operation of the city's flow, while that is running.
Value askCity(std::string_view operation, const Args& args = {});
bool isCityRunning();
// Calls an operation of the manager of the main screen's buttons.
Value askMainUiMgr(std::string_view operation, const Args& args = {});

bool VornDIsBuildingNow();
bool VornDIsMapMovingNow();
void VornDStopNpcSound();
