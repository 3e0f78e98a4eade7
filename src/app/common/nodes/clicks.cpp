#include "app/common/nodes/clicks.h"

#include <algorithm>
#include <cmath>

#include "app/common/nodes/screenFit.h"
#include "app/common/services/sound.h"
#include "engine/widgets/scrollView.h"

namespace {

constexpr Color kDarkened{127, 127, 127};

const Node* listAround(const Node& cell) {
  for (const Node* n = cell.parent(); n; n = n->parent())
    if (dynamic_cast<const ScrollView*>(n)) return n;
  return nullptr;
}

}  // namespace

void bindClick(Node& button, Fn<void()> act) {
  button.onClick([act = std::move(act)] {
    VornDPlaySound();
    act();
  });
}

void bindCellTap(Node& area, Fn<void()> act, const CellTap& how) {
  area.setSwallowsTouches(false);
  area.onTouch([&area, how, farthest = 0.0, act = std::move(act)](const Touch& touch) mutable {
    bool isOver = touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Canceled;
    if (how.darkened) how.darkened->setColor(isOver ? Color() : kDarkened);
    if (touch.phase == TouchPhase::Began) farthest = 0;
    Point way = touch.at - touch.begin;
    farthest = std::max(farthest, std::hypot(way.x, way.y));
    // A list that moved with the finger has taken the touch from the cell.
    if (how.alwaysSounds && (touch.phase == TouchPhase::Ended || (isOver && touch.isTaken)))
      VornDPlaySound();
    if (touch.phase != TouchPhase::Ended || !touch.isTap() || farthest > how.slack) return;
    const Node* list = listAround(area);
    if (list && !VornDIsNodeVisibleOnScroll(area, list, touch)) return;
    if (!how.alwaysSounds) VornDPlaySound();
    act();
  });
}
