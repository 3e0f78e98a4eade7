// For what hears that a member calls his allies for help:
//
//   const FeatureEntry<CallForHelp> crier({[](long long uid, const Table& card) { … }});
#pragma once

#include "app/common/tables/featureEntry.h"
#include "engine/base/value.h"

struct CallForHelp {
  // What he needs: {chatSysMsgType, values}, and `text` where that kind takes one.
  void (*made)(long long uid, const Table& card);
};

inline void callForHelp(long long uid, const Table& card) {
  for (const CallForHelp* reader : FeatureEntry<CallForHelp>::all()) reader->made(uid, card);
}
