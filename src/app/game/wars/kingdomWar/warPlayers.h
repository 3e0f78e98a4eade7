// The players in the conquest war's lists: their heads, names and medals.
#pragma once

#include <string>

#include "app/common/panels/basePanel.h"
#include "app/constdef/ids.h"

// Shows the player's head. Unless the account was closed, a tap requests the profile and calls
// `asked`.
void showWarHead(Node& place, double scale, const Table& player, KingdomId kid,
                 const Value& clientData, Fn<void()> asked);
// Opens the player's profile. `message` is the answer to the request for it.
void openProfile(const Table& message);
// "(HBL)Ragnhild" if the player is in an alliance.
std::string warName(const Table& player);
