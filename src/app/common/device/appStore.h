// The client as the phone's store knows it.
#pragma once

#include <string>

#include "engine/base/value.h"

// Asked once in a run; nothing where nobody can tell.
Value VornDGetPackageName();
const char* VornDGetInAppPlatformName();
// Lets the player rate the client: in the system's own dialog where there is one, else on its page.
void VornDGoToAppStore();
// Whether there is either.
bool hasAppStore();
