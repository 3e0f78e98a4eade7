// Lords who march on the player's alliance.
#pragma once

#include <string>
#include <vector>

#include "app/constdef/tile.h"
#include "app/state/others/allianceRecords.h"

namespace raiders {

constexpr double kWay = 2400;  // seconds

// Returns lords of alliances other than `aid` who have no army out. They are from `farKingdom` or,
// without it, from the player's kingdom and not from an allied alliance.
std::vector<Member> idle(long long aid, int farKingdom = 0);
void send(const Member& raider, int queueType, CityTile target, double now,
          const std::string& farTarget = "");

}  // namespace raiders
