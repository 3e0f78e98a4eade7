// Pictures that show a part of a whole.
#pragma once

#include <vector>

#include "app/common/effects/shaderSprites.h"
#include "engine/effects/progressTimer.h"

// A progress bar that uncovers the picture clockwise around its middle; with `reverse`
// counter-clockwise.
Ref<ProgressTimer> gCreateCircleProgressBar(const Sprite& sprite, bool reverse = false);

// The picture with the listed quarters in gray. They are numbered clockwise from the upper right
// one; in right-to-left languages, unless `ignoreRA` is set, counter-clockwise from the upper left.
Ref<Sprite> VornDCreatePieChartGraySprite(const SpriteOrName& source,
                                          const std::vector<int>& list = {1, 2, 3, 4},
                                          bool ignoreRA = false);
