/*
 * Measures the nodes first, because the total length must be known before the first one can be
 * placed, and then walks along the row. `VornDToCenter` and `VornDToCenterVertical` share `spread`
 * and differ in the axis they measure and set. `VornDToCenterEx` has a loop of its own, since it
 * keeps the anchors, and it takes a label's full width where the others use `shownSize`.
 */
#include "app/common/nodes/rowCentering.h"

#include <algorithm>
#include <cmath>
#include <optional>

#include "app/common/language/mirroring.h"
#include "app/common/nodes/nodeLookup.h"
#include "engine/text/text.h"

namespace {

constexpr double kRowGap = 5;  // the gap between nodes in the rows of `VornDToCenterNodeArr`

// The width returned by the function `_getWidth` in the node's fields, if there is one.
std::optional<double> ownWidth(Node& node) {
  static const Key getWidth("_getWidth");
  Value width = node.field(getWidth);
  if (!width.isFunction()) return {};
  width = width.call({Value(&node)});
  // A function that returns nothing counts as absent, so callers fall back to the node's plain
  // width.
  return width.isNothing() ? std::optional<double>() : width.num();
}

// The size that a node occupies in a row. A label is no larger than its text.
Size shownSize(Node& node) {
  if (const Text* text = dynamic_cast<const Text*>(&node)) {
    Size drawn = text->contentSize();
    return {std::min(drawn.width, node.width()), std::min(drawn.height, node.height())};
  }
  return {ownWidth(node).value_or(node.width()), node.height()};
}

std::vector<Node*> rowOf(const Node& node, bool isReverse, bool ifOnlyVisibelNode) {
  // These pointers don't own the children, which must stay in the container until the row is
  // placed.
  std::vector<Node*> row;
  for (const Ref<Node>& child : node.children())
    if (!ifOnlyVisibelNode || child->isVisible()) row.push_back(child.get());
  if (isReverse) std::reverse(row.begin(), row.end());
  return row;
}

// Calls `place` with each node and the position of its middle. Returns the position after the last
// gap.
template <class Place>
double spread(const std::vector<Node*>& row, const std::vector<double>& lengths, double interval,
              double offset, Place place) {
  // One gap fewer than nodes. Lengths 20 and 40 with interval 10 make 70, so the middles are at
  // -25 and 15, and the row reaches from -35 to 35. The returned cursor is 80. An empty row
  // returns just the offset.
  double total = double(row.size()) * interval - interval;
  for (double length : lengths) total += length;
  double cursor = offset;
  for (std::size_t i = 0; i < row.size(); ++i) {
    row[i]->setAnchor(0.5, 0.5);
    place(*row[i], cursor - total / 2 + lengths[i] / 2);
    cursor += lengths[i] + interval;
  }
  return cursor;
}

}  // namespace

CenteredRow VornDToCenter(Node* node, double interval, bool isReverse, bool needScale,
                          bool ifOnlyVisibelNode, double offsetX) {
  // A null node gives a result that converts to false, so the outcome of a lookup can be passed in
  // unchecked.
  if (!node) return {};
  std::vector<Node*> row = rowOf(*node, isReverse, ifOnlyVisibelNode);
  std::vector<double> widths;
  for (Node* n : row)
    widths.push_back(shownSize(*n).width * (needScale ? std::abs(n->scaleX()) : 1));
  return {node, spread(row, widths, interval, offsetX, [](Node& n, double x) { n.setX(x); })};
}

CenteredRow VornDToCenterVertical(Node* node, double interval, bool isReverse, bool needScale,
                                  bool ifOnlyVisibelNode, double offsetY) {
  if (!node) return {};
  std::vector<Node*> row = rowOf(*node, isReverse, ifOnlyVisibelNode);
  std::vector<double> heights;
  for (Node* n : row)
    heights.push_back(shownSize(*n).height * (needScale ? std::abs(n->scaleY()) : 1));
  return {node, spread(row, heights, interval, offsetY, [](Node& n, double y) { n.setY(y); })};
}

void VornDToCenterNodeArr(const Node& node, std::string_view prifixStr, int num) {
  for (int i = 1; i <= num; ++i)
    VornDToCenter(VornDGetChildByName(&node, std::string(prifixStr) + std::to_string(i)), kRowGap,
                  VornDFIsRA(), true);
}

void VornDToCenterEx(const std::vector<Node*>& children, double centerX, bool isReverse,
                     double interval, bool needScale, bool ifOnlyVisibelNode) {
  std::vector<Node*> row;
  for (Node* child : children)
    if (!ifOnlyVisibelNode || child->isVisible()) row.push_back(child);
  if (isReverse) std::reverse(row.begin(), row.end());
  std::vector<double> widths;
  double total = double(row.size()) * interval - interval;
  for (Node* n : row) {
    widths.push_back(ownWidth(*n).value_or(n->width()) * (needScale ? n->scaleX() : 1));
    total += widths.back();
  }
  double left = centerX - total / 2;
  for (std::size_t i = 0; i < row.size(); ++i) {
    // `left` is the node's left edge, and the anchor decides how far x lies from it. With centre
    // 100, widths 20 and 40 and interval 10, the edges are 65 and 95; an anchor of 0.5 then gives
    // 75 and 115.
    row[i]->setX(left + widths[i] * row[i]->anchor().x);
    left += widths[i] + interval;
  }
}

std::vector<Point> centredRows(int count, int inRow, Size gap) {
  if (count <= 0) return {};
  std::vector<Point> places;
  // `inRow` must be at least 1. Five cells in rows of 3 make `lastRow` 1: the upper row has x at
  // -1, 0 and 1 gap widths, and the two cells left over are at -0.5 and 0.5.
  const int lastRow = (count - 1) / inRow;
  for (int i = 0; i < count; ++i) {
    const int row = i / inRow, size = std::min(inRow, count - row * inRow);
    places.push_back({(i % inRow - (size - 1) / 2.0) * gap.width, (lastRow - row) * gap.height});
  }
  return places;
}
