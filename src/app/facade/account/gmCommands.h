// Commands to the test server, and checks for developers. Players' builds send nothing.
#pragma once

#include <string>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

// Passes a command to the controller that handles it (GmCommand), otherwise to the kingdom's chat.
void VornDDebugSendGmCmd(const std::string& str);
// Has a package delivered without a purchase, if the tester has enabled this.
void VornDDugRecharge(PackId id);
// Like `VornDDebugSendGmCmd`, but only through cheatGMCtrl. Returns whether the command was carried
// out; if not, shows the tester why.
bool VornDDebugSendGmCmd_new(const std::string& str);

// Runs the selection of speed-up items on the cases in test_speed_up_item_select.json, and returns
// a report.
std::string VornDTestSpeedUp();
