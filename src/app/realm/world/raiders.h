// Lords who march on the player's alliance.
#pragma once

#include <string>
#include <vector>

#include "app/constdef/tile.h"
#include "app/state/others/allianceRecords.h"

namespace raiders {

constexpr double kWay = 2400;  // seconds

// Returns the lords of other alliances who have no army out: in the player's kingdom, without
// allies, or in `farKingdom`.
std::vector<Member> idle(long long aid, int farKingdom = 0);
void send(const Member& raider, int queueType, CityTile target, double now,
          const std::string& farTarget = "");

}  // namespace raiders
