// Nodes placed by an anchor of the caller's choice, and nodes made ready to be cells of a list.
#pragma once

#include <optional>

#include "app/common/nodes/nodeLookup.h"

// Moves the node so that its point at `anchor` stands there, whatever its own anchor is.
void VornDSetPosForAnchor(Node& node, Point anchor, Point place);
void VornDSetPosForAnchor(Node& node, Point anchor, double x, std::optional<double> y = {});

// Gives the node that size, its own by default, and its lower left corner as anchor. Where it had
// no size its children stood around its origin: that comes to lie at `anchor` of the new box.
Node* VornDConvertToLayoutNode(Node* node, Point anchor, std::optional<Size> size = {});

// A child as the class that its name asks for. Cells are filled again and again; it is made once.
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
  double paddingX = 0, paddingY = 0;  // around the grid; they only make the answer larger
  double anchorX = 0, anchorY = 0;    // which point of the grid lies on the node's origin
  double offsetX = 0, offsetY = 0;
  std::optional<int> colCount = {};  // by default all in one row
};
// Puts the visible children on a grid, which reads from right to left where the language does.
// Gives the grid's size.
Size VornDReAlignItems(Node& node, const ReAlignParam& param = {});

struct ChildrenRange {
  double left = 0, right = 0;
};
// How far the visible children reach to both sides of the node's origin; with `cascaded` their
// children too.
ChildrenRange VornDCalcChildrenRange(const Node& node, bool cascaded = false,
                                     double parentScale = 1);

// Makes the node higher by what the screen is higher than 1136 points.
void VornDDeviceSizeNode(Node* node);
