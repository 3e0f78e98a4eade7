// What a feature starts when the player has come into the game.
//
//   const FeatureEntry<AtLogin> start({[](Context&) { module<arenaCtrl>().reqInfo(); }});
//   const FeatureEntry<AtLogin> manager({[](Context& gamePlay) {
//     gamePlay.call(activityMgrTab(), "_activityMgr");
//   }});
//
// What is called on `gamePlay` ends with the game, at the logout.
#pragma once

#include "app/common/tabMachine/context.h"
#include "app/common/tables/featureEntry.h"

struct AtLogin {
  void (*start)(Context& gamePlay);
};
