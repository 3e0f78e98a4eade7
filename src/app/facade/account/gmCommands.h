// Commands to the test server, and checks for developers. Players' builds send nothing.
#pragma once

#include <string>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

// Sends a command to the server, as a message in the kingdom chat.
void VornDDebugSendGmCmd(const std::string& str);
// Has a package delivered without a purchase, if the tester has enabled this.
void VornDDugRecharge(PackId id);
// Carries out a command through cheatGMCtrl. Returns whether that was done; if not, shows the
// tester why.
bool VornDDebugSendGmCmd_new(const std::string& str);

// Runs the selection of speed-up items on the cases in test_speed_up_item_select.json, and returns
// a report.
std::string VornDTestSpeedUp();
