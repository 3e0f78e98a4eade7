// What a feature starts when the player has come into the game.
//
//   const FeatureEntry<AtLogin> start({[](Context&) { module<arenaCtrl>().reqInfo(); }});
//   const FeatureEntry<AtLogin> joined({[](Context& flow) {
//     flow.registerMsg("MESSAGE_ALLIANCE_JOIN_FRESH", …);
//   }});
//
// The flow is the feature's own, since a flow hears each message only once. It ends with the game,
// at the logout.
#pragma once

#include "app/common/tabMachine/context.h"
#include "app/common/tables/featureEntry.h"

struct AtLogin {
  void (*start)(Context& flow);
};
