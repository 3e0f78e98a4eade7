// The pictures of what stands on the world map: a sheet for each edition, loaded when one of its
// pictures is first asked for.
#pragma once

#include <string>
#include <string_view>

#include "engine/pictures/sprite.h"

namespace mapPictures {

struct Picture {
  Ref<SpriteFrame> frame;
  // The picture's rectangle, relative to the middle of the ground that the object stands on.
  Rect area;
  // The picture's place in the sheet, as shares of the sheet's size from its upper left.
  float left = 0, top = 0, right = 0, bottom = 0;
};

// The picture with that name, such as "map_city_3", or an empty picture; valid until the edition
// changes.
const Picture& find(std::string_view name);
// The texture that all of these pictures are drawn from.
Texture* texture();
// Returns `frame` unchanged, after making sure that its sheet is loaded.
std::string shown(std::string frame);

}  // namespace mapPictures
