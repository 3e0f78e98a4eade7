// Nodes moved, mirrored, measured and given to other parents.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/view.h"

class ScrollView;

// Spreads the visible children over equal shares of the parent's width, each in the middle of its
// own.
void VornDAlignHDistribute(const Node& parent, double leftPadding = 0, double rightPadding = 0,
                           bool startFromRight = false);
// Mirrors the children from left to right; a second time restores them.
void VornDModifyHLayoutDirection(const Node& parent, bool isRecursively = false);
// The node stays where it is on screen; rotation doesn't count.
void VornDAdjustAnchorPoint(Node& node, Point anchor);
// Makes the inner container as high as its content. With `noScrollWhenFit` content that fits can't
// be moved.
void VornDAdjustSrollView(ScrollView& scrollView, double height, bool noScrollWhenFit = false);
// Whether a point of the world is cut off by the scroll view around the node.
bool VornDIsOutOfClipScrollView(const Node& node, Point point);
// Its actions and timers go on. With `retainWorldPos` it stays where it is on screen.
void VornDShiftParent(Node& node, Node& newParent, bool retainWorldPos = false);
// Gives each node that class.
std::vector<Handle<View>> VornDSetNodesClass(const std::vector<Node*>& nodes,
                                             std::string_view className);

struct BestSize {
  Size size;
  double scale;
};
// The size scaled so that it just covers the limit.
BestSize VornDGetBestSize(Size size, Size limit);

// Whether a pattern of the list (TextPattern) is found in the name.
bool VornDMatchAny(const std::vector<std::string>& filters, std::string_view name);
bool VornDMatchExPatterns(const std::vector<std::string>& includes,
                          const std::vector<std::string>& excludes, std::string_view name);

// Its position means the lower edge from now on; the node stays where it is on screen.
void VornDAnchorBottom(Node& node);
