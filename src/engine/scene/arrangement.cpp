/*
 * Lays a node's children out in a row, a column or a grid. `arrangeChildren` measures each child's
 * box, has one of the place functions compute the corners within the content, then shifts the
 * children so that their boxes land there. Within the content y runs downwards from the top; the
 * last step converts it to the node's upward y.
 */
#include "engine/scene/arrangement.h"

#include <algorithm>

#include "engine/scene/node.h"

namespace {

struct Cell {
  Node* child;
  Rect box;      // the child's current box in its parent
  Point corner;  // its new lower left, y from the top of the content downwards
};

// Sets the corner of each cell and returns the size of the whole content.
Size placeRow(std::vector<Cell>& cells, const Arrangement& a) {
  Size all;
  for (const Cell& c : cells) all.height = std::max(all.height, c.box.height);
  for (Cell& c : cells) {
    if (all.width > 0) all.width += a.gap.width;
    // Centred in the row: in a height of 40, a box 20 high has its lower edge (40 + 20) / 2 = 30
    // below the top.
    c.corner = {all.width, (all.height + c.box.height) / 2};
    all.width += c.box.width;
  }
  return all;
}

Size placeColumn(std::vector<Cell>& cells, const Arrangement& a) {
  Size all;
  for (const Cell& c : cells) all.width = std::max(all.width, c.box.width);
  for (Cell& c : cells) {
    if (all.height > 0) all.height += a.gap.height;
    all.height += c.box.height;
    c.corner = {(all.width - c.box.width) * a.align, all.height};
  }
  return all;
}

Size placeGrid(std::vector<Cell>& cells, const Arrangement& a) {
  Size largest;
  for (const Cell& c : cells) {
    largest.width = std::max(largest.width, c.box.width);
    largest.height = std::max(largest.height, c.box.height);
  }
  int columns = std::max(1, a.columns);
  Size step{largest.width + a.gap.width, largest.height + a.gap.height};
  for (std::size_t i = 0; i < cells.size(); ++i) {
    double column = double(i % columns), row = double(i / columns);
    cells[i].corner = {column * step.width + (largest.width - cells[i].box.width) / 2,
                       row * step.height + (largest.height + cells[i].box.height) / 2};
  }
  // Rounded up: 7 children in 3 columns give (7 + 2) / 3 = 3 rows.
  double rows = double((cells.size() + columns - 1) / columns);
  double used = double(std::min(cells.size(), std::size_t(columns)));
  // Without this, an empty grid would get its gaps as a negative size.
  if (cells.empty()) return {};
  return {used * step.width - a.gap.width, rows * step.height - a.gap.height};
}

}  // namespace

void Node::arrangeChildren() {
  const Arrangement a = arrangement();
  std::vector<Cell> cells;
  cells.reserve(children_.size());
  for (const Ref<Node>& c : children_) cells.push_back({c.get(), c->box(), {}});

  Size content = a.kind == Arrangement::Kind::Row      ? placeRow(cells, a)
                 : a.kind == Arrangement::Kind::Column ? placeColumn(cells, a)
                                                       : placeGrid(cells, a);
  Size whole{content.width + 2 * a.padding, content.height + 2 * a.padding};
  // Has to come before the offsets are computed, as they read `size_`.
  if (a.isFitted) setSize(whole);
  double left = a.padding + (size_.width - whole.width) * a.align;
  double top = size_.height - a.padding;
  // A row is centred vertically; columns and grids begin at the top.
  if (a.kind == Arrangement::Kind::Row) top = (size_.height + content.height) / 2;

  for (const Cell& c : cells) {
    double x = c.corner.x;
    // In a content 100 wide, a child 30 wide at x = 0 goes to 70.
    if (a.isMirrored && a.kind != Arrangement::Kind::Column) x = content.width - x - c.box.width;
    // Shifts by the distance between the wanted and the current box, so it works wherever
    // `position_` lies relative to that box.
    c.child->position_ = c.child->position_ + Point{left + x - c.box.x, top - c.corner.y - c.box.y};
    c.child->isPlaced_ = true;
  }
}
