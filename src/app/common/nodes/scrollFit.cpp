/*
 * Works out heights with y growing upwards, so content that should start at the top is placed from
 * its upper edge down. Content is made at least as high as its view, which keeps short content at
 * the top.
 */
#include "app/common/nodes/scrollFit.h"

#include <algorithm>
#include <cstring>

#include "engine/scene/stage.h"
#include "engine/widgets/scrollView.h"

void VornDAutoViewSize(Node& view, double baseY, const Node* baseNode) {
  auto worldHeight = [](const Node& node) { return node.toWorldFromAnchor({0, 0}).y; };
  double base = baseNode ? worldHeight(*baseNode) : baseY + Stage::get().display().insetBottom;
  // Measured from the view's anchor point, so the view must be anchored at its upper edge to reach
  // exactly down to `base`. A base above the view gives height 0.
  view.setSize(view.width(), std::max(0.0, worldHeight(view) - base));
}

void VornDAdjustSrollView(ScrollView& scrollView, double height, bool noScrollWhenFit) {
  double inner = std::max(height, scrollView.height());
  scrollView.setInnerSize({scrollView.width(), inner});
  bool canMove = !noScrollWhenFit || scrollView.height() < inner;
  scrollView.setTouchEnabled(canMove);
  scrollView.setBounces(canMove);
}

void stackInScrollView(ScrollView& scrollView, const std::vector<Ref<Node>>& parts) {
  scrollView.inner().removeAllChildren();
  double height = 0;
  for (const Ref<Node>& part : parts) height += part->height();
  height = std::max(height, scrollView.height());
  scrollView.setInnerSize({scrollView.width(), height});
  for (const Ref<Node>& part : parts) {
    part->setVisible(true);
    part->setAnchor(0.5, 1);
    // `height` is now the upper edge of the next part: in a view of 400, parts of 100 and 50 go to
    // 400 and 300.
    part->setPosition(scrollView.width() / 2, height);
    scrollView.addChild(part);
    height -= part->height();
  }
  scrollView.jumpToTop();
}

bool VornDIsOutOfClipScrollView(const Node& node, Point point) {
  const Node* scroll = node.parent();
  while (scroll && std::strcmp(scroll->kind(), "ScrollView") != 0) scroll = scroll->parent();
  if (!scroll) return false;
  Point p = scroll->toNode(point);
  return p.x < 0 || p.x >= scroll->width() || p.y < 0 || p.y > scroll->height();
}

ScrollView* util::autoFixScrollView(ScrollView* scrollView, bool bounceable) {
  const Node& inner = scrollView->inner();
  // Lines up the upper edges: a view of 400 with content of 1000 gives y -600.
  scrollView->setInnerPosition({0, scrollView->height() - inner.height() * inner.scaleY()});
  scrollView->setBounces(bounceable);
  return scrollView;
}
