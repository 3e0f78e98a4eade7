// The pictures of what stands on the world map: a sheet for each edition, loaded when one of them
// is first asked for.
#pragma once

#include <string>
#include <string_view>

#include "engine/pictures/sprite.h"

namespace mapPictures {

struct Picture {
  Ref<SpriteFrame> frame;
  // The picture around the middle of the ground that the thing stands on.
  Rect area;
  // Its place in the sheet, v downwards.
  float left = 0, top = 0, right = 0, bottom = 0;
};

// "map_city_3", "monster_1"; an empty picture when there is none. It stays good for the whole run.
const Picture& find(std::string_view name);
// What all of them are drawn from.
Texture* texture();
// The name of a frame as it was given, good from now on.
std::string shown(std::string frame);

}  // namespace mapPictures
