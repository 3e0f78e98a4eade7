// The order of the alliances in a group, from the battles that they have fought.
#pragma once

#include "app/constdef/ids.h"
#include "engine/base/record.h"

struct GroupPlace : Record {
  RECORD(GroupPlace)
  FIELD(Value, aid)
  FIELD(int, score)  // three for a won battle
};

// `alliances` are {aid, killPower, winFlags = {flag, score} by round}. Before any victory the own
// alliance stands first and the others by their ids.
List<GroupPlace> groupStandings(const Table& alliances, AllianceId ownAid);
