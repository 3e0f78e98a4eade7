// State that is reset together with the player's controllers, such as after a logout.
//
//   const FeatureEntry<PlayerReset> shownMap({[] { shownKingdom.reset(); }});
#pragma once

#include "app/common/tables/featureEntry.h"

struct PlayerReset {
  void (*reset)();
};
