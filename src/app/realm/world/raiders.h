// Lords who march on the player's alliance.
#pragma once

#include <string>
#include <vector>

#include "app/constdef/tile.h"
#include "app/state/others/allianceRecords.h"

namespace raiders {

constexpr double kWay = 2400;  // seconds

// Those of other alliances who have no army out, in the player's kingdom or in another one. Allies
// don't come.
std::vector<Member> idle(long long aid, int farKingdom = 0);
void send(const Member& raider, int queueType, CityTile target, double now,
          const std::string& farTarget = "");

}  // namespace raiders
