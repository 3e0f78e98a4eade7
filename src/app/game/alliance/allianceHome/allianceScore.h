// How well an alliance suits the player; the best ones stand first in the list.
#pragma once

#include "app/state/others/allianceRecords.h"

struct AllianceScore {
  double language = 0;
  double apply = 0;  // points for the way in: open to all, or by application
  double sure = 0;   // whether the player would be taken
  double total() const { return language + apply + sure; }
};
AllianceScore allianceScore(const Alliance& alliance);

// Sorts the best alliance first; of equals the more active one, then the older.
void allianceListSort(List<Alliance>& alliances);

// For developers: rows show the points in place of names.
inline bool ggg_debugAlliance = false;
