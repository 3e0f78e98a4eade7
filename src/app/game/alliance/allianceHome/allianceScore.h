// Scores how well an alliance suits the player. The list of alliances begins with the highest
// scores.
#pragma once

#include "app/state/others/allianceRecords.h"

struct AllianceScore {
  double language = 0;
  double apply = 0;  // points for how to join: freely or by application
  double sure = 0;   // points for whether the player would be accepted
  double total() const { return language + apply + sure; }
};
AllianceScore allianceScore(const Alliance& alliance);

// Sorts the best alliances first. Among equals, the more active one comes first, then the older
// one.
void allianceListSort(List<Alliance>& alliances);

// For developers: rows show the points in place of names.
inline bool ggg_debugAlliance = false;
