// What this device and this build of the client offer.
#pragma once

#include <string>

// Whether the installed app can tell about the Wi-Fi.
bool VornDHasWifiFunc();
// Whether films may be parts of a screen; nobody's engine here shows them so.
constexpr bool VornDHasCriSprite() { return false; }
inline std::string VornDGetVideoPlayerVersion() { return "0.0"; }
// This client's sounds are never cut short by others.
constexpr void gSimpleAudioNonInterruptible(bool isOn) {}
// Old systems of Apple's can't play the films between scenes.
bool VornDIfSkipCgAwayls();
// Squarer screens are lower, since all are equally wide.
bool gIsIpad();
// Counts from 1 as long as the client runs.
int VornDGetUniqueNumber();
