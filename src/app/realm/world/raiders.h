// Lords of the kingdom who march on the player's alliance.
#pragma once

#include <vector>

#include "app/constdef/city/zym_buildDef.h"
#include "app/state/others/allianceRecords.h"

namespace raiders {

constexpr double kWay = 2400;  // seconds

// Those of its other alliances who have no army out.
std::vector<Member> idle(long long aid);
void send(const Member& raider, int queueType, CityTile target, double now);

}  // namespace raiders
