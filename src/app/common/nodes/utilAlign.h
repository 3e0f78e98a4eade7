// Positions of items in a row, column or grid. A "grid" row keeps the items' size and distributes
// the free space between them; a "fit" row divides the whole length into equal cells.
#pragma once

#include <optional>
#include <vector>

class Node;

// Rearranges a row, column or grid of the layout after its children have changed.
void arrangeAnew(Node& group);

namespace utilAlign {

namespace Mode {
inline constexpr int GRID = 1, FIT = 2;
}  // namespace Mode

// The side where the first item lies.
enum class Direction { LEFT = 1, RIGHT = 2, UP = 3, DOWN = 4 };

struct Param {
  Direction directionx = Direction::RIGHT, directiony = Direction::DOWN;
  double itemWidth = 0, itemHeight = 0;
  double totalWidth = 0, totalHeight = 0;
  // At both ends; by default as wide as the gaps or, in a "fit" row, 0.
  std::optional<double> marginx = {}, marginy = {};
  double offsetx = 0, offsety = 0;
  double beginx = 0, beginy = 0;
  int numx = 0, numy = 0;  // items in a row, number of rows
  int totalNum = 0;        // number of items in a grid
  double paddingy = 0;     // between the rows of a grid
};
using Places = std::vector<double>;
using Nodes = std::vector<Node*>;

Places calcHGrid(const Param& param);
Places calcHFit(const Param& param);
Places calcVGrid(const Param& param);
void alignHGrid(const Nodes& nodes, const Param& param);
void alignHFit(const Nodes& nodes, const Param& param);
void alignVGrid(const Nodes& nodes, const Param& param);
void alignVFit(const Nodes& nodes, const Param& param);

struct GridPlaces {
  Places x, y;  // positions of the columns and of the rows
};
// Also sets `numy` and `totalHeight` in `param`.
GridPlaces calcHGrids(Param& param);
void alignHGrids(const Nodes& nodes, Param& param);
// Spreads an incomplete last row over the whole width.
void alignHFits(const Nodes& nodes, Param& param);

}  // namespace utilAlign
