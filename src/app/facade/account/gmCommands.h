// Commands to the test server, and checks for developers. Players' builds send nothing.
#pragma once

#include <string>

#include "engine/base/value.h"

// To the controller that knows the command (GmCommand), else as a message in the kingdom's chat.
void VornDDebugSendGmCmd(const std::string& str);
// Has goods delivered that are only tried out, when the tester switched that on.
void VornDDugRecharge(const Value& id);
// By way of the controller for such commands; the tester reads why one failed.
bool VornDDebugSendGmCmd_new(const std::string& str);

// Tries the choice of items that hurry work on the cases of test_speed_up_item_select.json, and
// tells what was chosen.
std::string VornDTestSpeedUp();
