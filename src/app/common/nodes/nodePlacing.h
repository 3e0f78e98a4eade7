// Placing nodes: anchors, conversion between node spaces, alignment to another node or a box.
#pragma once

#include <optional>
#include <vector>

#include "engine/scene/node.h"
#include "engine/scene/view.h"

// Divides the parent's width equally among the visible children and centres each in its share.
void VornDAlignHDistribute(const Node& parent, double leftPadding = 0, double rightPadding = 0,
                           bool startFromRight = false);
// Mirrors the children horizontally; a second call restores them.
void VornDModifyHLayoutDirection(const Node& parent, bool isRecursively = false);
// Changes the anchor without moving the node on screen. Ignores rotation.
void VornDAdjustAnchorPoint(Node& node, Point anchor);
// Makes the node a child of `newParent` without stopping its actions and timers. `retainWorldPos`
// keeps its position on screen.
void VornDShiftParent(Node& node, Node& newParent, bool retainWorldPos = false);

// Moves the anchor to the node's lower edge without moving the node on screen.
void VornDAnchorBottom(Node& node);

enum class NamedAnchor {
  Center = 1,
  TopLeft,
  CenterLeft,
  BottomLeft,
  TopCenter,
  BottomCenter,
  BottomRight,
  CenterRight,
  TopRight
};
// The anchor as fractions of width and height; nothing for an unknown value.
std::optional<Point> anchorPoint(NamedAnchor anchor);

namespace util {

// Convert the position of a node's lower left corner to that of its anchor, and back.
Point convertOriginToAnchor(Point originPos, const Node& node);
Point convertAnchorToOrigin(Point anchorPos, const Node& node);
Point convertOriginToAnchorEx(Point originPos, Point anchor, Size size);
// Converts a point from the space of `curSpaceNode` to that of `targetSpaceNode`; null means the
// world.
Point switchSpacePos(const Node* targetSpaceNode, const Node* curSpaceNode, Point curPos);
// The bounding box of a node and all its descendants, in its parent's space.
Rect calMaxBox(const Node& node);
// Follows the first children down to a node that has a size; null if there is none.
Node* findRealNode(Node* node);
struct VirtualNode {
  Point pos, anchor;
  Size size;
};
// The node's position, with the size of the node found by `findRealNode` and the anchor within that
// size.
std::optional<VirtualNode> getVirtualNode(Node* node);
double getAbsScale(const Node* node);
// The middle of the node, in its own space.
Point centerNode(const Node* node);

// Puts the nodes side by side, `space` apart, in the middle of the parent's width.
void layoutHorizontal(const std::vector<Node*>& nodeList, double space);
// Aligns the node with a point of a box. In a corner, `offsetx` alone gives the same margin on both
// axes.
void alignNode(Node* node, Size size, NamedAnchor anchor = NamedAnchor::Center, double offsetx = 0,
               std::optional<double> offsety = {});
void alignNode(Node* node, const Node* box, NamedAnchor anchor = NamedAnchor::Center,
               double offsetx = 0, std::optional<double> offsety = {});

// An anchor as a point, or by its name.
struct AnchorPlace {
  AnchorPlace(Point point) : point(point) {}
  AnchorPlace(NamedAnchor anchor) : point(anchorPoint(anchor).value_or(Point{0.5, 0.5})) {}
  Point point;
};
// Puts the node so that its `anchor` meets the `relativeAnchor` of another node or a rectangle.
void alignRelative(Node* node, const Node* relativeNode, AnchorPlace anchor = NamedAnchor::Center,
                   std::optional<AnchorPlace> relativeAnchor = {}, Point offset = {});
void alignRelative(Node* node, const Rect& relative, AnchorPlace anchor = NamedAnchor::Center,
                   std::optional<AnchorPlace> relativeAnchor = {}, Point offset = {});

// Sets the node's anchor, and makes the node's position refer to that anchor.
Node* anchor(Node* node, Point point);
Node* anchor(Node* node, double x, double y);
Node* anchor(Node* node, NamedAnchor named);
// Sets whether the node's position refers to its anchor or to its lower left corner.
template <class B>
requires std::is_same_v<B, bool> Node* anchor(Node* node, B counts) {
  if (node) node->setAnchorIgnored(!counts);
  return node;
}

struct ViewSetup {
  std::optional<Point> anchor = {};
  std::optional<double> x = {}, y = {};
  std::optional<int> tag = {}, zorder = {};
  std::optional<Size> size = {};
  std::optional<double> width = {}, height = {};  // ignored unless both are given
  Node* parent = nullptr;
  std::optional<bool> visible = {}, enable = {};
  std::optional<Key> name = {};
};
// Applies the fields that are set.
void initView(const Ref<Node>& view, const ViewSetup& params);

}  // namespace util
