// Commands to the test server, and checks for developers. Players' builds send nothing.
#pragma once

#include <string>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

// Hands a command to the controller that knows it (GmCommand), else to the kingdom's chat.
void VornDDebugSendGmCmd(const std::string& str);
// Has goods delivered that are only tried out, when the tester switched that on.
void VornDDugRecharge(PackId id);
// The same by way of cheatGMCtrl; the tester reads why a command failed.
bool VornDDebugSendGmCmd_new(const std::string& str);

// Tries the choice of items that hurry work on the cases of test_speed_up_item_select.json, and
// tells what was chosen.
std::string VornDTestSpeedUp();
