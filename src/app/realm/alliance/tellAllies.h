// For what hears of a deed that the whole alliance is told of:
//
//   const FeatureEntry<AlliesAreTold> crier({[](long long uid, const Table& card) { … }});
#pragma once

#include "app/common/tables/featureEntry.h"
#include "engine/base/value.h"

struct AlliesAreTold {
  // What a member has done or needs: {chatSysMsgType, values}, and `text` where that kind takes
  // one.
  void (*of)(long long uid, const Table& card);
};

inline void tellAllies(long long uid, const Table& card) {
  for (const AlliesAreTold* reader : FeatureEntry<AlliesAreTold>::all()) reader->of(uid, card);
}
