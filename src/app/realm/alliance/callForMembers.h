// Entries that are notified when the player's alliance calls for members:
//
//   const FeatureEntry<CallForMembers> crier({[](const AllianceProperty& alliance) { … }});
#pragma once

#include "app/common/tables/featureEntry.h"
#include "app/state/others/allianceRecords.h"

struct CallForMembers {
  void (*made)(const AllianceProperty& alliance);
};
