// Code that a feature runs when the player has entered the game.
//
//   const FeatureEntry<AtLogin> start({[](Context&) { showResult(); }});
//   const FeatureEntry<AtLogin> joined({[](Context& flow) {
//     flow.registerMsg("MESSAGE_ALLIANCE_JOIN_FRESH", …);
//   }});
//
// Each feature has a flow of its own, since a flow can have only one callback for each message. The
// flow ends with the game, at the logout.
#pragma once

#include "app/common/tabMachine/context.h"
#include "app/common/tables/featureEntry.h"

struct AtLogin {
  void (*start)(Context& flow);
};
