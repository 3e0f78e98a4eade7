// Facts about the lord, and about other players' accounts.
#pragma once

#include <string>

#include "engine/base/value.h"

bool VornDIsMale();
bool VornDIsSelfKing();
// Whether a player's account is closed, and what stands in place of his name then.
bool gCheckLogout(const Value& uid);
std::string gLogoutName(const Value& uid);
