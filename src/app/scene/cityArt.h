// The city's pictures, and the conversion between its tiles and the points of the map.
#pragma once

#include <string>
#include <string_view>

#include "engine/base/value.h"
#include "engine/pictures/sprite.h"

namespace cityArt {

// Converts the middle of a tile to a point of the map, and back. x runs to the lower right, y to
// the lower left.
Point place(double x, double y);
Point tile(Point inMap);
// The drawing order of an object at that point. Objects nearer to the viewer are drawn later.
int depth(Point inMap);

// The sheet of the running edition. Each `load` needs an `unload`.
std::string sheet();
void load();
void unload();
// Loads the sheet and the picture of the ground in the background, and then calls `done`.
void loadLater(Fn<void()> done);
// Returns a list from the file that belongs to the pictures: "scenery" with [name, x, y], "streets"
// with corners.
Table about(std::string_view what);
// Where the picture of the ground lies on the map.
inline constexpr Rect kGround{-1500, -1656, 3000, 2000};
Ref<Node> ground();

// Returns the picture of a building ("101" is the castle) or of another object ("tree1"). The
// picture's anchor is the middle of its plot. Buildings without a picture of their own are shown as
// cottages.
Ref<Sprite> picture(std::string_view name);

}  // namespace cityArt
