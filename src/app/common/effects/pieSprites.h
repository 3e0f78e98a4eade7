// Pictures that show a part of a whole, or vanish; figures that pass from one movement to the next.
#pragma once

#include <string>
#include <vector>

#include "app/common/effects/shaderSprites.h"
#include "app/common/tabMachine/tab.h"
#include "engine/effects/progressTimer.h"
#include "engine/effects/skeleton.h"

// A hand that turns around the picture; with `reverse` against the clock.
Ref<ProgressTimer> gCreateCircleProgressBar(const Sprite& sprite, bool reverse = false);

// The picture with some quarters in gray, counted with the clock from the upper right one; by
// default all. Right to left they are counted the other way round, unless `ignoreRA` is set.
Ref<Sprite> VornDCreatePieChartGraySprite(const SpriteOrName& source,
                                          const std::vector<int>& list = {1, 2, 3, 4},
                                          bool ignoreRA = false);

// Burns away the node's pictures within a second, and hides it; goes on until it is stopped.
Tab tabRongjieShader(Node& node);

struct MutableAnimationStep {
  std::string aniName;
  int times = 1;
};
// Each movement so many times, then the next one, over and over.
void gPlaySpineMutableAnimation(const std::vector<MutableAnimationStep>& params, Skeleton& spine);
