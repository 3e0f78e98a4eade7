// Placing nodes: anchors, places in other spaces, distances to another node or a box.
#pragma once

#include <optional>
#include <vector>

#include "engine/scene/node.h"
#include "engine/scene/view.h"

// Spreads the visible children over equal shares of the parent's width, each in the middle of its
// own.
void VornDAlignHDistribute(const Node& parent, double leftPadding = 0, double rightPadding = 0,
                           bool startFromRight = false);
// Mirrors the children from left to right; a second time restores them.
void VornDModifyHLayoutDirection(const Node& parent, bool isRecursively = false);
// The node stays where it is on screen; rotation doesn't count.
void VornDAdjustAnchorPoint(Node& node, Point anchor);
// Moves the node below `newParent`; its actions and timers go on. `retainWorldPos` keeps its place.
void VornDShiftParent(Node& node, Node& newParent, bool retainWorldPos = false);

// The node's y means its lower edge from now on; it stays where it is on screen.
void VornDAnchorBottom(Node& node);

// The nine places of a box that have names.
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
// Their shares of width and height; nothing for another number.
std::optional<Point> anchorPoint(NamedAnchor anchor);

namespace util {

// Turns the place of a node's lower left corner into that of its anchor, and back.
Point convertOriginToAnchor(Point originPos, const Node& node);
Point convertAnchorToOrigin(Point anchorPos, const Node& node);
Point convertOriginToAnchorEx(Point originPos, Point anchor, Size size);
// A point of one node in the space of another.
Point switchSpacePos(const Node* targetSpaceNode, const Node* curSpaceNode, Point curPos);
// The box around a node and all below it, in its parent's space.
Rect calMaxBox(const Node& node);
// The node itself, or the first child that gives an unsized one its extent.
Node* findRealNode(Node* node);
struct VirtualNode {
  Point pos, anchor;
  Size size;
};
// The node as if it had the extent of the real one in it.
std::optional<VirtualNode> getVirtualNode(Node* node);
double getAbsScale(const Node* node);
// Half the size.
Point centerNode(const Node* node);

// A row in the middle of the parent's width.
void layoutHorizontal(const std::vector<Node*>& nodeList, double space);
// Puts the node at a place of a box. In a corner one offset gives the same margin on both sides.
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

// Sets the anchor, which then counts for the position.
Node* anchor(Node* node, Point point);
Node* anchor(Node* node, double x, double y);
Node* anchor(Node* node, NamedAnchor named);
// Whether the anchor counts for the position.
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
  std::optional<double> width = {}, height = {};  // only together
  Node* parent = nullptr;
  std::optional<bool> visible = {}, enable = {};
  std::optional<Key> name = {};
};
// Applies what is given.
void initView(const Ref<Node>& view, const ViewSetup& params);

}  // namespace util
