/*
 * Rearranges existing nodes by recomputing their anchors, positions and parents, with the formulas
 * chosen so that what is on screen stays put or is mirrored exactly. It also fits scroll views to
 * their content and tests names against lists of patterns. Sizes are read at the time of the call
 * and nothing is updated later, so widths and heights have to be final beforehand.
 */
#include "app/common/nodes/nodeLayout.h"

#include <algorithm>
#include <cstring>

#include "app/common/nodes/anchoredLayout.h"
#include "app/common/strings/textPattern.h"
#include "engine/widgets/scrollView.h"

void VornDAlignHDistribute(const Node& parent, double leftPadding, double rightPadding,
                           bool startFromRight) {
  const auto& children = parent.children();
  long count = std::count_if(children.begin(), children.end(),
                             [](const Ref<Node>& child) { return child->isVisible(); });
  // Also keeps the division below from having a zero divisor.
  if (count == 0) return;
  // A width of 300 with paddings of 20 and 10 and three visible children gives shares of 90 and
  // centres at 65, 155 and 245; from the right, the first child gets 245.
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
    // Anchor and position must be flipped together. In a parent 200 wide, a child 50 wide at 20
    // with anchor 0 covers 20 to 70; with anchor 1 at 180 it covers 130 to 180, the exact mirror
    // image.
    child->setAnchor(1 - child->anchor().x, child->anchor().y);
    child->setX(parent.width() - child->x());
    if (isRecursively) VornDModifyHLayoutDirection(*child, true);
  }
}

void VornDAdjustAnchorPoint(Node& node, Point anchor) {
  // Taken before the anchor changes, as it needs the old one. Going from 0.5 to 0 on a node 100
  // wide with scale 2 moves x by -100.
  Point move = anchor - node.anchor();
  node.setAnchor(anchor);
  node.setPosition(node.x() + move.x * node.width() * node.scaleX(),
                   node.y() + move.y * node.height() * node.scaleY());
}

void VornDAdjustSrollView(ScrollView& scrollView, double height, bool noScrollWhenFit) {
  // The container is never lower than the view itself, so short content leaves both equally high,
  // which is what `canMove` tests.
  double inner = std::max(height, scrollView.height());
  scrollView.setInnerSize({scrollView.width(), inner});
  bool canMove = !noScrollWhenFit || scrollView.height() < inner;
  scrollView.setTouchEnabled(canMove);
  scrollView.setBounces(canMove);
}

bool VornDIsOutOfClipScrollView(const Node& node, Point point) {
  // The search starts at the parent and stops at the nearest scroll view; outer ones aren't
  // tested. With none around the node, nothing counts as cut off.
  const Node* scroll = node.parent();
  while (scroll && std::strcmp(scroll->kind(), "ScrollView") != 0) scroll = scroll->parent();
  if (!scroll) return false;
  Point p = scroll->toNode(point);
  return p.x < 0 || p.x >= scroll->width() || p.y < 0 || p.y > scroll->height();
}

void VornDShiftParent(Node& node, Node& newParent, bool retainWorldPos) {
  if (retainWorldPos) {
    // Has to happen before the node changes parents, since the old parent gives the world
    // position. Only the position is converted: under a parent with another scale the node's size
    // on screen changes. Without `retainWorldPos` the same x and y are read in the new parent's
    // coordinates.
    Point world = node.parent() ? node.parent()->toWorld(node.position()) : node.position();
    node.setPosition(newParent.toNode(world));
  }
  newParent.addChild(Ref<Node>(&node));
}

std::vector<Handle<View>> VornDSetNodesClass(const std::vector<Node*>& nodes,
                                             std::string_view className) {
  std::vector<Handle<View>> views;
  for (Node* node : nodes) views.push_back(createView(className, node));
  return views;
}

BestSize VornDGetBestSize(Size size, Size limit) {
  // Takes the larger of the two ratios, unlike VornDSetBestScale, which takes the smaller. A size
  // of 100 x 50 for a limit of 200 x 200 compares 1 with 2, scales by 200 / 50 = 4 and gives 400 x
  // 200.
  bool isLimitTaller = limit.width / limit.height <= size.width / size.height;
  double scale = isLimitTaller ? limit.height / size.height : limit.width / size.width;
  return {{size.width * scale, size.height * scale}, scale};
}

bool VornDMatchAny(const std::vector<std::string>& filters, std::string_view name) {
  return std::any_of(filters.begin(), filters.end(), [&](const std::string& filter) {
    return TextPattern(filter).find(name).has_value();
  });
}

// An exclude outweighs any include. An empty `includes` accepts no name, while an empty `excludes`
// rejects none.
bool VornDMatchExPatterns(const std::vector<std::string>& includes,
                          const std::vector<std::string>& excludes, std::string_view name) {
  return VornDMatchAny(includes, name) && !VornDMatchAny(excludes, name);
}

void VornDAnchorBottom(Node& node) { VornDAdjustAnchorPoint(node, {node.anchor().x, 0}); }
