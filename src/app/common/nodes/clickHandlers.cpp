/*
 * Turns touches into calls. Some functions install a touch handler on a node, while others are
 * called from existing handlers with each touch. Among the latter, `VornDSupressMovePress` lets
 * overlapping boxes agree on who reacts: a box may claim the touch when it begins, and the shared
 * claim decides when it is over.
 */
#include "app/common/nodes/clickHandlers.h"

void VornDAddClickHandler(Node& btn, ButtonCall callback, ButtonCall beginCallback,
                          ButtonCall cancelCallback) {
  btn.onTouch([=](const Touch& touch) {
    if (touch.phase == TouchPhase::Began) beginCallback(*touch.node);
    if (touch.phase == TouchPhase::Ended) callback(*touch.node);
    if (touch.phase == TouchPhase::Canceled) cancelCallback(*touch.node);
  });
}

void VorndAddClickHandleSwallow(Node& btn, ButtonCall callback, Fn<void()> callbackBegan) {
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

// Who has claimed the touch; one for all fingers.
struct Claim {
  const Object* owner = nullptr;
  bool isCaptured = false;  // also once the owner has let go
};

Claim& claim() {
  static Claim current;
  [[maybe_unused]] static const int guard =
      TouchDispatcher::get().listen(kBeforeAll, [](const Touch& touch) {
        // Has to run ahead of the handlers that claim, or it would wipe out a claim just made for
        // the same touch. Returning false leaves the touch to them.
        if (touch.phase == TouchPhase::Began) current = {};
        return false;
      });
  return current;
}

}  // namespace

void VornDSupressMovePress(const Object& self, const Fn<void()>& pressFun, const Touch& touch,
                           const PressRules& rules) {
  Claim& current = claim();
  if (touch.phase == TouchPhase::Moved) return;
  if (touch.phase == TouchPhase::Began) {
    if (rules.toCapture && !current.owner) current = {&self, true};
    return;
  }
  // Once the owner has let go, `owner` is null but `isCaptured` still holds, so a box that gets
  // the end of the touch after the owner is turned away as well.
  if (current.isCaptured && current.owner != &self) return;
  bool isPressed = touch.isTap() || (rules.alllowMovedPress && touch.phase == TouchPhase::Ended);
  current.owner = nullptr;
  if (isPressed) pressFun();
}
