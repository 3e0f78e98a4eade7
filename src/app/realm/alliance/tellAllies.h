// Entries that are called when the whole alliance is told what a member has done or needs:
//
//   const FeatureEntry<AlliesAreTold> crier({[](long long uid, const Table& card) { … }});
#pragma once

#include "app/common/tables/featureEntry.h"
#include "engine/base/value.h"

struct AlliesAreTold {
  // `card` is what a member has done or needs: {chatSysMsgType, values}, and `text` for the types
  // that have one.
  void (*of)(long long uid, const Table& card);
};

inline void tellAllies(long long uid, const Table& card) {
  for (const AlliesAreTold* reader : FeatureEntry<AlliesAreTold>::all()) reader->of(uid, card);
}
