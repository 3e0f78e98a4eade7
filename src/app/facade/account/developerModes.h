// The hidden modes for developers, and cleaning up what earlier versions left on the device.
#pragma once

#include <string_view>

// Handles a code that the player entered as an invitation: each code in
// res/config/developerCodes.json switches a mode. Switching one on needs permission from the
// developers' server.
void VornDInvitateCallback(std::string_view enterCode);

// Clears the stored number of the version that ran before.
void VornDCleanApplicationData();
// Deletes the expansion file that was downloaded on Android.
void VornDDeleteObbZip();
