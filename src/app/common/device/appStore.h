// The client's package name, and its page in the phone's app store.
#pragma once

#include <string>

#include "engine/base/value.h"

// Returns nothing if the name is unknown. The device is asked only once per run.
Value VornDGetPackageName();
const char* VornDGetInAppPlatformName();
// Lets the player rate the client: in the system's dialog if there is one, otherwise on the store
// page.
void VornDGoToAppStore();
// Whether the player can rate the client: in a system dialog or on a store page.
bool hasAppStore();
