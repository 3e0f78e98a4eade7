/*
 * Binds actions to taps and tells taps from drags. `bindClick` and `bindCellTap` add the click
 * sound; the functions after them leave it out. A cell in a list shares its touches with the list,
 * so its handler follows the finger until the touch ends and then decides. `VornDSupressMovePress`
 * settles which of several overlapping boxes may react, through one claim that is cleared whenever
 * a touch begins.
 */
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
  // Lets the touch through to the list behind the cell, which needs it to scroll.
  area.setSwallowsTouches(false);
  // `farthest` lives in the handler from one event to the next. `how` is copied, but `darkened` is
  // a plain pointer, so that node must exist as long as the handler can run.
  area.onTouch([&area, how, farthest = 0.0, act = std::move(act)](const Touch& touch) mutable {
    bool isOver = touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Canceled;
    if (how.darkened) how.darkened->setColor(isOver ? Color() : kDarkened);
    if (touch.phase == TouchPhase::Began) farthest = 0;
    Point way = touch.at - touch.begin;
    // Keeps the greatest distance, not the last: with a slack of 10, a finger that moves 40 away
    // and comes back to its start still makes no tap.
    farthest = std::max(farthest, std::hypot(way.x, way.y));
    // The sound also plays when a list starts to scroll and takes the touch from the cell.
    if (how.alwaysSounds && (touch.phase == TouchPhase::Ended || (isOver && touch.isTaken)))
      VornDPlaySound();
    if (touch.phase != TouchPhase::Ended || !touch.isTap() || farthest > how.slack) return;
    const Node* list = listAround(area);
    if (list && !VornDIsNodeVisibleOnScroll(area, list, touch)) return;
    // With `alwaysSounds`, the sound for this touch has already played above.
    if (!how.alwaysSounds) VornDPlaySound();
    act();
  });
}

void VornDAddClickHandler(Node& btn, ButtonCall callback, ButtonCall beginCallback,
                          ButtonCall cancelCallback) {
  btn.onTouch([=](const Touch& touch) {
    if (touch.phase == TouchPhase::Began) beginCallback(*touch.node);
    if (touch.phase == TouchPhase::Ended) callback(*touch.node);
    if (touch.phase == TouchPhase::Canceled) cancelCallback(*touch.node);
  });
}

void VorndAddClickHandleSwallow(Node& btn, ButtonCall callback, Fn<void()> callbackBegan) {
  // Reads `swallowsTouches` once, when the handler is installed; changing it on the node later has
  // no effect here.
  btn.onTouch([=, isDragAClick = btn.swallowsTouches()](const Touch& touch) {
    if (touch.phase == TouchPhase::Began) callbackBegan();
    if (touch.phase == TouchPhase::Ended && (isDragAClick || touch.isTap())) callback(*touch.node);
  });
}

void VornDAddNoMoveClick(Node& target, Fn<void()> clickCallback) {
  target.onTouch([=](const Touch& touch) {
    if (touch.phase == TouchPhase::Ended && touch.isTap()) clickCallback();
  });
}

void VornDAddBtnClickCallback(const Fn<void()>& fun, const Touch& touch) {
  if (touch.phase == TouchPhase::Ended) fun();
}

namespace {

constexpr int kBeforeAll = -12000;

// The owner that has claimed the touch; all fingers share one claim.
struct Claim {
  const Object* owner = nullptr;
  bool isCaptured = false;  // stays true until the next touch begins
};

Claim& claim() {
  static Claim current;
  [[maybe_unused]] static const int guard =
      TouchDispatcher::get().listen(kBeforeAll, [](const Touch& touch) {
        if (touch.phase == TouchPhase::Began) current = {};
        return false;
      });
  return current;
}

}  // namespace

// Needs the start of the touch as well as its end, because the claim is made at the start. Among
// boxes that want to capture, the first to be called gets it.
void VornDSupressMovePress(const Object& self, const Fn<void()>& pressFun, const Touch& touch,
                           const PressRules& rules) {
  Claim& current = claim();
  if (touch.phase == TouchPhase::Moved) return;
  if (touch.phase == TouchPhase::Began) {
    if (rules.toCapture && !current.owner) current = {&self, true};
    return;
  }
  if (current.isCaptured && current.owner != &self) return;
  bool isPressed = touch.isTap() || (rules.alllowMovedPress && touch.phase == TouchPhase::Ended);
  // A tap counts even if the finger has left the node, but not if the node was hidden meanwhile.
  if (touch.node && !touch.node->isShown()) isPressed = false;
  // Released before `pressFun` runs. `isCaptured` stays set, so other boxes still can't react to
  // the same touch.
  current.owner = nullptr;
  if (isPressed) pressFun();
}
