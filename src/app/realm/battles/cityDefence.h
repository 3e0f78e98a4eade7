// The defence of cities against attacks.
#pragma once

#include "app/state/battles/battleRecords.h"
#include "app/state/others/allianceRecords.h"
#include "app/state/world/marchQueue.h"

// All who defend a city.
struct CityDefence {
  Table atHome;  // the lord's own soldiers
  List<MarchQueue> helpers;
  Fighter fighter;  // all of them together, behind the walls
};
CityDefence defenceOf(const Member& lord, const List<MarchQueue>& helpers);

// An army that belongs to nobody attacks the player's city. Returns whether the player's soldiers
// and those sent by friends hold it. `raiders` describes the attackers in the report.
bool holdsCity(const Table& raiders, const MarchQueue& march);
