// Pictures that show a part of a whole.
#pragma once

#include <vector>

#include "app/common/effects/shaderSprites.h"
#include "engine/effects/progressTimer.h"

// A hand that turns around the picture; with `reverse` against the clock.
Ref<ProgressTimer> gCreateCircleProgressBar(const Sprite& sprite, bool reverse = false);

// The picture with some quarters in gray, counted with the clock from the upper right one; by
// default all. Right to left they are counted the other way round, unless `ignoreRA` is set.
Ref<Sprite> VornDCreatePieChartGraySprite(const SpriteOrName& source,
                                          const std::vector<int>& list = {1, 2, 3, 4},
                                          bool ignoreRA = false);
