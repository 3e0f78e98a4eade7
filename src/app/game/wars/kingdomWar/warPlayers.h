// The players in the conquest war's lists: their heads, names and medals.
#pragma once

#include <string>

#include "app/common/panels/basePanel.h"
#include "app/constdef/ids.h"

// The player's head; a tap asks for his profile, unless his account was closed, and runs `asked`.
void showWarHead(Node& place, double scale, const Table& player, KingdomId kid,
                 const Value& clientData, Fn<void()> asked);
// Opens the profile that an answer brings.
void openProfile(const Table& message);
// "(HBL)Ragnhild", for whoever is in an alliance.
std::string warName(const Table& player);
