// Positions nodes by any anchor, and prepares nodes as cells of a list.
#pragma once

#include <optional>

#include "app/common/nodes/nodeLookup.h"

// Moves the node so that its point `anchor` is at the given position. The node's own anchor doesn't
// change.
void VornDSetPosForAnchor(Node& node, Point anchor, Point place);
void VornDSetPosForAnchor(Node& node, Point anchor, double x, std::optional<double> y = {});

// Sets the node's size, by default its own, and its anchor to the lower left corner. If the node
// had no size, its children are moved so that its old origin is at `anchor` of the new box.
Node* VornDConvertToLayoutNode(Node* node, Point anchor, std::optional<Size> size = {});

// The view of the cell's child `name`, of the class that the child's name asks for. The view is
// made only at the first call, because cells are filled again and again.
template <class T>
Handle<T> cellChild(Node& cell, std::string_view name) {
  if (T* known = cell.at(name).template view<T>()) return Handle<T>(known);
  return VornDGetExtendChildFromCCSByName(&cell, name).template as<T>();
}

struct ReAlignParam {
  double itemWidth = 80;
  std::optional<double> itemHeight = {};  // by default the width
  double spacingX = 0;
  std::optional<double> spacingY = {};
  double paddingX = 0, paddingY = 0;  // around the grid; included in the returned size
  double anchorX = 0, anchorY = 0;    // which point of the grid is at the node's origin
  double offsetX = 0, offsetY = 0;
  std::optional<int> colCount = {};  // by default all in one row
};
// Arranges the visible children on a grid, which reads from right to left if the language does.
// Returns the grid's size.
Size VornDReAlignItems(Node& node, const ReAlignParam& param = {});

struct ChildrenRange {
  double left = 0, right = 0;
};
// How far the visible children extend to both sides of the node's origin; with `cascaded` their
// children count too.
ChildrenRange VornDCalcChildrenRange(const Node& node, bool cascaded = false,
                                     double parentScale = 1);

// On a screen taller than 1136 points, makes the node taller by the difference.
void VornDDeviceSizeNode(Node* node);
