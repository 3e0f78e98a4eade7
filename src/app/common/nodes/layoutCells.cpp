/*
 * Computes positions and sizes from anchors, so that nodes can be placed, laid out on a grid or
 * measured whatever their own anchor is. The functions work directly on the nodes they get and
 * keep nothing between calls. Hidden children are skipped by the grid and by the measuring, so
 * visibility has to be set before either is called.
 */
#include "app/common/nodes/layoutCells.h"

#include <algorithm>
#include <cmath>

#include "app/common/language/mirroring.h"
#include "engine/scene/stage.h"

void VornDSetPosForAnchor(Node& node, Point anchor, Point place) {
  VornDSetPosForAnchor(node, anchor, place.x, place.y);
}

void VornDSetPosForAnchor(Node& node, Point anchor, double x, std::optional<double> y) {
  Point own = node.anchor();
  // A node 100 wide with its own anchor at 0.5, whose left edge (0) should be at 20, gets x = 20 -
  // 100 * (0 - 0.5) = 70.
  node.setX(x - node.width() * (anchor.x - own.x));
  if (y) node.setY(*y - node.height() * (anchor.y - own.y));
}

Node* VornDConvertToLayoutNode(Node* node, Point anchor, std::optional<Size> size) {
  if (!node) return node;
  Size box = size.value_or(node->size());
  // Must be tested before the size is set below, after which the node would no longer look empty.
  if (node->width() == 0 && node->height() == 0)
    for (const Ref<Node>& child : node->children())
      child->setPosition(child->x() + anchor.x * box.width, child->y() + anchor.y * box.height);
  node->setAnchor(0, 0);
  node->setSize(box);
  return node;
}

Size VornDReAlignItems(Node& node, const ReAlignParam& param) {
  std::vector<Node*> items;
  for (const Ref<Node>& child : node.children())
    if (child->isVisible()) items.push_back(child.get());
  if (items.empty()) return {};
  int count = int(items.size()), cols = std::max(param.colCount.value_or(count), 1);
  double itemHeight = param.itemHeight.value_or(param.itemWidth);
  double spacingY = param.spacingY.value_or(param.spacingX);
  double stepX = param.itemWidth + param.spacingX, stepY = itemHeight + spacingY;
  // Rounds up: 5 items in 3 columns need (5 + 2) / 3 = 2 rows. Items 80 wide with a spacing of 10
  // then give a width of 90 * 3 - 10 = 260, as no gap follows the last column.
  int rows = (count + cols - 1) / cols;
  Size grid{2 * param.paddingX + stepX * std::min(cols, count) - param.spacingX,
            2 * param.paddingY + stepY * rows - spacingY};

  // With -1 the columns advance to the right, with 1 to the left; the start is mirrored by the
  // same factor. Rows go downwards either way, so `anchorY` 0 means the first row.
  double sign = VornDFSign(1);
  Point start{sign * (grid.width * param.anchorX - param.offsetX),
              grid.height * param.anchorY + param.offsetY};
  for (int i = 0; i < count; ++i)
    items[std::size_t(i)]->setPosition(start.x - sign * (i % cols) * stepX,
                                       start.y - (i / cols) * stepY);
  return grid;
}

// The range starts at 0 on both sides and only widens, so it includes the origin even if all
// children lie to one side: a child from 50 to 90 gives 0 to 90.
ChildrenRange VornDCalcChildrenRange(const Node& node, bool cascaded, double parentScale) {
  ChildrenRange all;
  auto widen = [&](double left, double right) {
    all.left = std::min(all.left, left * parentScale);
    all.right = std::max(all.right, right * parentScale);
  };
  for (const Ref<Node>& child : node.children()) {
    if (!child->isVisible()) continue;
    Rect box = child->box();
    widen(box.x, box.right());
    if (!cascaded || child->children().empty()) continue;
    // The child's scale turns the inner range into this node's units: a grandchild reaching 30 in
    // a child with scale 2 at 10 extends to 10 + 60 = 70.
    ChildrenRange inner = VornDCalcChildrenRange(*child, true, child->scaleX());
    widen(box.x + inner.left, box.x + inner.right);
  }
  return all;
}

// The difference is added to the current height, so each further call makes the node taller again.
void VornDDeviceSizeNode(Node* node) {
  double more = Stage::get().display().height - 1136;
  if (node && more > 0) node->setSize(node->width(), node->height() + more);
}
