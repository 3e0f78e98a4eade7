#include "tour/finger.h"

#include "engine/scene/stage.h"
#include "engine/scene/touch.h"

namespace {

constexpr double kFrame = 1.0 / 60;

void collect(Node& node, std::vector<Node*>& found) {
  if (!node.isVisible()) return;
  if (node.isTouchEnabled()) {
    const Display& display = Stage::get().display();
    if (Rect{0, 0, display.width, display.height}.contains(middleOf(node))) found.push_back(&node);
  }
  for (const Ref<Node>& c : node.children()) collect(*c, found);
}

}  // namespace

Point middleOf(const Node& node) {
  return node.toWorld(Point{node.width() / 2, node.height() / 2});
}

std::vector<Node*> touchables(Node& node) {
  std::vector<Node*> found;
  collect(node, found);
  return found;
}

void tapAt(Seclusion& world, Point at) {
  TouchDispatcher::get().began(0, at);
  world.step(kFrame);
  TouchDispatcher::get().ended(0, at);
  world.step(kFrame);
}

void drag(Seclusion& world, Point from, Point way) {
  constexpr int kSteps = 6;
  TouchDispatcher& fingers = TouchDispatcher::get();
  fingers.began(0, from);
  for (int i = 1; i <= kSteps; ++i) {
    fingers.moved(0, from + way * (double(i) / kSteps));
    world.step(kFrame);
  }
  fingers.ended(0, from + way);
  world.step(kFrame);
}
