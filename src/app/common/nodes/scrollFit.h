// Scroll views made to fit their content, and the room that they have.
#pragma once

#include <vector>

#include "engine/scene/node.h"

class ScrollView;

// Makes the view end at a line: that height above the safe area, or the other node's.
void VornDAutoViewSize(Node& view, double baseY, const Node* baseNode = nullptr);

// Makes the inner container as high as its content. With `noScrollWhenFit` content that fits can't
// be moved.
void VornDAdjustSrollView(ScrollView& scrollView, double height, bool noScrollWhenFit = false);
// Shows the parts one below the other, from the top, in place of all that it held.
void stackInScrollView(ScrollView& scrollView, const std::vector<Ref<Node>>& parts);
// Whether a point of the world is cut off by the scroll view around the node.
bool VornDIsOutOfClipScrollView(const Node& node, Point point);

namespace util {

// Brings the content's top to that of the view.
ScrollView* autoFixScrollView(ScrollView* scrollView, bool bounceable = true);

}  // namespace util
