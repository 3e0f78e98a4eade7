// The city's pictures, and the way from its tiles to the map they stand on.
#pragma once

#include <string>
#include <string_view>

#include "engine/base/value.h"
#include "engine/pictures/sprite.h"

namespace cityArt {

// From the middle of a tile to the map's points; x runs to the lower right, y to the lower left.
Point place(double x, double y);
Point tile(Point inMap);
// What stands nearer to the viewer is drawn later.
int depth(Point inMap);

// The sheet of the running edition; each `load` is given back by one `unload`.
std::string sheet();
void load();
void unload();
// Loads the sheet, and the ground's picture with it, without holding up the frame.
void loadLater(Fn<void()> done);
// A list that stands beside the pictures: "scenery" with [name, x, y], "streets" with corners.
Table about(std::string_view what);
// Where the picture of the ground lies on the map.
inline constexpr Rect kGround{-1500, -1656, 3000, 2000};
Ref<Node> ground();

// "101" is the castle, "tree1" a tree. It stands on its place with the middle of its plot.
// Buildings without a picture of their own are cottages.
Ref<Sprite> picture(std::string_view name);

}  // namespace cityArt
