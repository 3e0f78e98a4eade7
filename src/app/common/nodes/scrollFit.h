// Fits scroll views to their content and to the available room.
#pragma once

#include <vector>

#include "engine/scene/node.h"

class ScrollView;

// Sets the view's height so that the view reaches down to `baseNode` or, without it, to `baseY`
// above the lower edge of the safe area.
void VornDAutoViewSize(Node& view, double baseY, const Node* baseNode = nullptr);

// Sets the height of the content, which is at least that of the view. With `noScrollWhenFit`,
// content that fits can't be scrolled.
void VornDAdjustSrollView(ScrollView& scrollView, double height, bool noScrollWhenFit = false);
// Replaces the content with the parts, stacked from the top down.
void stackInScrollView(ScrollView& scrollView, const std::vector<Ref<Node>>& parts);
// Whether a world point lies outside the scroll view that contains the node.
bool VornDIsOutOfClipScrollView(const Node& node, Point point);

namespace util {

// Scrolls to the top of the content, and sets whether the view bounces.
ScrollView* autoFixScrollView(ScrollView* scrollView, bool bounceable = true);

}  // namespace util
