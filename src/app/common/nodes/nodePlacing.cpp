/*
 * Computes where nodes go from their anchors, sizes and parents. Most alignment works on the lower
 * left corner of a box: `convertOriginToAnchorEx` steps from there to any anchor, and a negated
 * anchor steps back. `switchSpacePos` carries points between parents by way of world coordinates,
 * which makes positions under different parents comparable. Anchors are fractions with y pointing
 * up, so 1 is the top or right edge. `initView` applies a set of optional properties to one node
 * in a fixed order.
 */
#include "app/common/nodes/nodePlacing.h"

#include <algorithm>

#include "app/common/nodes/anchoredLayout.h"
#include "app/common/strings/logger.h"
#include "engine/widgets/button.h"
#include "engine/widgets/checkBox.h"
#include "engine/widgets/slider.h"

void VornDAlignHDistribute(const Node& parent, double leftPadding, double rightPadding,
                           bool startFromRight) {
  const auto& children = parent.children();
  long count = std::count_if(children.begin(), children.end(),
                             [](const Ref<Node>& child) { return child->isVisible(); });
  // Hidden children take no share, and with none visible the division below would be by zero.
  if (count == 0) return;
  // For a width of 100, paddings of 10 and four visible children, the share is 20 and the centres
  // are 20, 40, 60 and 80. From the right, the same centres are given out in reverse.
  double share = (parent.width() - leftPadding - rightPadding) / double(count);
  double center =
      startFromRight ? parent.width() - rightPadding - share / 2 : leftPadding + share / 2;
  for (const Ref<Node>& child : children) {
    if (!child->isVisible()) continue;
    VornDSetNodeCenterX(*child, center);
    center += startFromRight ? -share : share;
  }
}

void VornDModifyHLayoutDirection(const Node& parent, bool isRecursively) {
  for (const Ref<Node>& child : parent.children()) {
    // The anchor has to be mirrored along with x. In a parent 100 wide, a child 20 wide with
    // anchor 0 at x 30 covers 30 to 50; with anchor 1 at x 70 it covers 50 to 70, the mirror
    // image.
    child->setAnchor(1 - child->anchor().x, child->anchor().y);
    child->setX(parent.width() - child->x());
    if (isRecursively) VornDModifyHLayoutDirection(*child, true);
  }
}

void VornDAdjustAnchorPoint(Node& node, Point anchor) {
  // Taken before `setAnchor` overwrites the old anchor. For a width of 100 at scale 2, going from
  // anchor 0 to 0.5 moves x by 100.
  Point move = anchor - node.anchor();
  node.setAnchor(anchor);
  node.setPosition(node.x() + move.x * node.width() * node.scaleX(),
                   node.y() + move.y * node.height() * node.scaleY());
}

void VornDShiftParent(Node& node, Node& newParent, bool retainWorldPos) {
  if (retainWorldPos) {
    // This must run before `addChild`, while the position still refers to the old parent. Without
    // a parent, the position counts as a world position. If `retainWorldPos` is false, the same
    // coordinates are simply read in the new parent's space.
    Point world = node.parent() ? node.parent()->toWorld(node.position()) : node.position();
    node.setPosition(newParent.toNode(world));
  }
  newParent.addChild(Ref<Node>(&node));
}

void VornDAnchorBottom(Node& node) { VornDAdjustAnchorPoint(node, {node.anchor().x, 0}); }

namespace {

constexpr std::string_view kTag = "[fw.util_ex]";

Point toWorld(const Node* space, Point p) { return space ? space->toWorld(p) : p; }

Point fromWorld(const Node* space, Point p) { return space ? space->toNode(p) : p; }

// Visits each parent before its children, but not `node` itself; callers that want it add it
// themselves.
template <class F>
void eachBelow(const Node& node, const F& visit) {
  for (const Ref<Node>& child : node.children()) {
    visit(*child);
    eachBelow(*child, visit);
  }
}

// Enables or disables a node of the class `W`, which also changes the node's look. Returns false
// for a node of any other class.
template <class W>
bool enableAs(Node& node, bool isEnabled) {
  W* widget = dynamic_cast<W*>(&node);
  if (widget) widget->setEnabled(isEnabled);
  return widget;
}

// Tries each widget class in turn and stops at the first that fits. Any other node just has its
// touch input switched.
void enable(Node& node, bool isEnabled) {
  if (enableAs<Button>(node, isEnabled) || enableAs<CheckBox>(node, isEnabled)) return;
  if (!enableAs<Slider>(node, isEnabled)) node.setTouchEnabled(isEnabled);
}

}  // namespace

std::optional<Point> anchorPoint(NamedAnchor anchor) {
  switch (anchor) {
    case NamedAnchor::Center:
      return Point{0.5, 0.5};
    case NamedAnchor::TopLeft:
      return Point{0, 1};
    case NamedAnchor::CenterLeft:
      return Point{0, 0.5};
    case NamedAnchor::BottomLeft:
      return Point{0, 0};
    case NamedAnchor::TopCenter:
      return Point{0.5, 1};
    case NamedAnchor::BottomCenter:
      return Point{0.5, 0};
    case NamedAnchor::BottomRight:
      return Point{1, 0};
    case NamedAnchor::CenterRight:
      return Point{1, 0.5};
    case NamedAnchor::TopRight:
      return Point{1, 1};
  }
  // Reached when a number outside the enum was cast to `NamedAnchor`.
  return std::nullopt;
}

Point util::convertOriginToAnchorEx(Point originPos, Point anchor, Size size) {
  // An origin of (10, 20) with anchor (0.5, 1) and size 40 by 30 gives (30, 50).
  return {originPos.x + anchor.x * size.width, originPos.y + anchor.y * size.height};
}

Point util::convertOriginToAnchor(Point originPos, const Node& node) {
  return convertOriginToAnchorEx(originPos, node.anchor(), node.size());
}

Point util::convertAnchorToOrigin(Point anchorPos, const Node& node) {
  // The negated anchor turns the addition into a subtraction, so (30, 50) in the same example goes
  // back to (10, 20).
  return convertOriginToAnchorEx(anchorPos, node.anchor() * -1, node.size());
}

Point util::switchSpacePos(const Node* targetSpaceNode, const Node* curSpaceNode, Point curPos) {
  // Nodes in the same space need no detour through the world, which also spares the point any
  // rounding.
  if (targetSpaceNode == curSpaceNode) return curPos;
  return fromWorld(targetSpaceNode, toWorld(curSpaceNode, curPos));
}

Rect util::calMaxBox(const Node& node) {
  std::optional<Rect> all;
  auto add = [&](const Node& n) {
    Rect box = n.box();
    // A container without a size would otherwise stretch the result to its own position.
    if (box.width == 0 || box.height == 0) return;
    // Boxes lie in the space of their own parents, so the corners are brought into one space
    // before they are united.
    Point corner = switchSpacePos(node.parent(), n.parent(), {box.x, box.y});
    box = {corner.x, corner.y, box.width, box.height};
    all = all ? all->united(box) : box;
  };
  eachBelow(node, add);
  add(node);
  // If no node has a size, the result is an empty rectangle.
  return all.value_or(Rect());
}

Node* util::findRealNode(Node* node) {
  while (node && (node->width() == 0 || node->height() == 0)) {
    // Siblings of the first child aren't tried, so the search can end with null although another
    // branch has a node with a size.
    node = node->children().empty() ? nullptr : node->children().front().get();
  }
  return node;
}

std::optional<util::VirtualNode> util::getVirtualNode(Node* node) {
  Node* real = findRealNode(node);
  // This also covers a null `node`, since `findRealNode` then returns null.
  if (!real) return std::nullopt;
  Rect box = real->box();
  Point origin = switchSpacePos(node->parent(), real->parent(), {box.x, box.y});
  // The anchor is the node's position as a fraction of the real node's box. A position of (50, 50)
  // and a box of 20 by 40 at (40, 30) give an offset of (10, 20) and an anchor of (0.5, 0.5).
  Point offset = node->position() - origin;
  return VirtualNode{
      node->position(), {offset.x / box.width, offset.y / box.height}, {box.width, box.height}};
}

double util::getAbsScale(const Node* node) {
  double scale = 1;
  // Multiplies the horizontal scales from the node up to its topmost ancestor. Vertical scales
  // don't count, and a null node gives 1.
  for (; node; node = node->parent()) scale *= node->scaleX();
  return scale;
}

Point util::centerNode(const Node* node) {
  return node ? Point{node->width() / 2, node->height() / 2} : Point();
}

void util::layoutHorizontal(const std::vector<Node*>& nodeList, double space) {
  if (nodeList.empty()) return;
  double width = 0;
  for (Node* node : nodeList) {
    // With the anchor in the lower left corner, x is the left edge, so the widths can be added up
    // directly.
    node->setAnchor(0, 0);
    node->setX(width);
    width += node->width() + space;
  }
  const Node* parent = nodeList.front()->parent();
  // The last node's trailing space is taken off again. Widths of 30 and 50 with a space of 10 in a
  // parent of 200 make a row of 90, so the shift is 55 and the nodes land at 55 and 95. The first
  // node's parent stands for all, so the list should share one parent.
  double shift = ((parent ? parent->width() : 0) - (width - space)) / 2;
  for (Node* node : nodeList) node->setX(node->x() + shift);
}

void util::alignNode(Node* node, Size size, NamedAnchor named, double offsetx,
                     std::optional<double> offsety) {
  Log::a(node != nullptr, kTag, "alignNode() invalid params: node");
  // An unknown anchor value falls back to the top right corner.
  Point at = anchorPoint(named).value_or(Point{1, 1});
  // In a corner, a single offset is a margin: it points inwards on both axes.
  bool isCorner = at.x != 0.5 && at.y != 0.5;
  // Inwards has the same sign on both axes at the bottom left and top right, and opposite signs at
  // the other two corners. At the top left, an `offsetx` of 5 gives a y offset of -5.
  double inwards = at.x == at.y ? offsetx : -offsetx;
  double y = offsety.value_or(isCorner ? inwards : 0);
  node->setAnchorIgnored(false);
  node->setAnchor(at);
  node->setPosition(size.width * at.x + offsetx, size.height * at.y + y);
}

void util::alignNode(Node* node, const Node* box, NamedAnchor anchor, double offsetx,
                     std::optional<double> offsety) {
  Log::a(node != nullptr, kTag, "alignNode() invalid params: node");
  Log::a(box != nullptr, kTag, "alignNode() invalid params: size");
  // Just the size of `box` is used, not its position, so the result is right for a node placed in
  // the box's own space.
  alignNode(node, box->size(), anchor, offsetx, offsety);
}

void util::alignRelative(Node* node, const Rect& relative, AnchorPlace anchor,
                         std::optional<AnchorPlace> relativeAnchor, Point offset) {
  Log::a(node != nullptr, kTag, "alignRelative() invalid params: node");
  // Without `relativeAnchor` the same point is used on both sides, for example centre on centre.
  Point at = relativeAnchor.value_or(anchor).point;
  Point target = convertOriginToAnchorEx(Point{relative.x, relative.y} + offset, at,
                                         {relative.width, relative.height});
  // Corrects for the node's own anchor, which stays as it is. With anchor (0.5, 0.5), size 40 by
  // 20 and a target of (100, 100) for the top left, the position becomes (120, 90).
  node->setPosition(convertOriginToAnchorEx(target, node->anchor() - anchor.point, node->size()));
}

void util::alignRelative(Node* node, const Node* relativeNode, AnchorPlace anchor,
                         std::optional<AnchorPlace> relativeAnchor, Point offset) {
  Log::a(node != nullptr, kTag, "alignRelative() invalid params: node");
  Log::a(relativeNode != nullptr, kTag, "alignRelative() invalid params: relativeNode");
  Point at = relativeAnchor.value_or(anchor).point;
  Point target = convertOriginToAnchorEx(
      convertAnchorToOrigin(relativeNode->position(), *relativeNode) + offset, at,
      relativeNode->size());
  // Without a parent there is no space to convert from, so the target is used as it stands.
  if (relativeNode->parent()) {
    target = switchSpacePos(node->parent(), relativeNode->parent(), target);
  }
  node->setPosition(convertOriginToAnchorEx(target, node->anchor() - anchor.point, node->size()));
}

Node* util::anchor(Node* node, Point point) {
  if (!node) return node;
  node->setAnchorIgnored(false);
  // The position keeps its numbers, so the node can move on screen; `VornDAdjustAnchorPoint` is
  // the one that compensates.
  node->setAnchor(point);
  return node;
}

Node* util::anchor(Node* node, double x, double y) { return anchor(node, Point{x, y}); }

Node* util::anchor(Node* node, NamedAnchor named) {
  std::optional<Point> point = anchorPoint(named);
  // An unknown name leaves the node unchanged.
  return point ? anchor(node, *point) : node;
}

void util::initView(const Ref<Node>& view, const ViewSetup& params) {
  if (!view) return;
  if (params.anchor) anchor(view.get(), *params.anchor);
  if (params.x) view->setPosition(*params.x, params.y.value_or(view->y()));
  if (params.tag) view->setTag(*params.tag);
  if (params.zorder) view->setZ(*params.zorder);
  if (params.size) view->setSize(*params.size);
  // Comes after `size`, so a full pair of `width` and `height` wins over it.
  if (params.width && params.height) view->setSize(*params.width, *params.height);
  if (params.parent) params.parent->addChild(view);
  if (params.visible) view->setVisible(*params.visible);
  if (params.enable) ::enable(*view, *params.enable);
  if (params.name) view->setName(*params.name);
}
