// The hidden modes for developers, and care for what earlier versions left on the device.
#pragma once

#include <string_view>

// What the player entered as an invitation: one of the codes of res/config/developerCodes.json
// switches its mode. Switching one on takes the permission of the developers' server.
void VornDInvitateCallback(std::string_view enterCode);

// Forgets which version ran before.
void VornDCleanApplicationData();
// The expansion file that was downloaded on Android.
void VornDDeleteObbZip();
