// Facts about the lord, and about other players' accounts.
#pragma once

#include <string>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

bool VornDIsMale();
bool VornDIsSelfKing();
// Whether a player's account is closed, and the text that then replaces their name.
bool gCheckLogout(PlayerId uid);
std::string gLogoutName(PlayerId uid);
