// The looks that the player owns.
#pragma once

#include "engine/base/value.h"

namespace wardrobe {

// A dress that lasts only for a time lasts longer with each further copy.
void gain(int dressId, double count = 1, bool andWear = false);

}  // namespace wardrobe
