// The order of the alliances in a group, according to the battles that they have fought.
#pragma once

#include "app/constdef/ids.h"
#include "engine/base/record.h"

struct GroupPlace : Record {
  RECORD(GroupPlace)
  FIELD(Value, aid)
  FIELD(int, score)  // three per won battle
};

// `alliances` are {aid, killPower, winFlags = {flag, score} by round}. Until somebody has won a
// battle, the player's own alliance comes first, followed by the others in the order of their ids.
List<GroupPlace> groupStandings(const Table& alliances, AllianceId ownAid);
