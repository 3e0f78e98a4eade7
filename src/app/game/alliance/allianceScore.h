// How well an alliance suits the player; the best ones stand first in the list.
#pragma once

#include "app/state/realm/allianceRecords.h"

struct AllianceScore {
  double language = 0;
  double apply = 0;  // how one gets in
  double sure = 0;   // whether the player would be taken
  double total() const { return language + apply + sure; }
};
AllianceScore allianceScore(const Alliance& alliance);

// The better one first; of equals the more active, then the older.
void allianceListSort(List<Alliance>& alliances);

// For developers: rows show the points in place of names.
inline bool ggg_debugAlliance = false;
