// The animated figures of elite soldiers.
#pragma once

#include "engine/effects/skeleton.h"

namespace eliteSoldiersDef {

struct Spine {
  Ref<Skeleton> figure;  // null for a level without a figure
  double scale = 1;      // the scale of the node that holds the figure
};
Spine getSpineByLv(int lv);

}  // namespace eliteSoldiersDef
