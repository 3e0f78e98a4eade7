// Cities that are attacked.
#pragma once

#include "app/state/battles/battleRecords.h"
#include "app/state/others/allianceRecords.h"
#include "app/state/world/marchQueue.h"

// All who stand in a city.
struct CityDefence {
  Table atHome;  // the lord's own soldiers
  List<MarchQueue> helpers;
  Fighter fighter;  // they all together, behind the walls
};
CityDefence defenceOf(const Member& lord, const List<MarchQueue>& helpers);

// An army that belongs to nobody attacks the player: whether his soldiers, and those whom friends
// have sent, hold his city. The report calls the attackers as `raiders` tells.
bool holdsCity(const Table& raiders, const MarchQueue& march);
