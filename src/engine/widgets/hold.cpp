/*
 * Turns the touches of a node into repeated calls by a timer that sets itself again. `begin`
 * starts it, `repeat` calls `held`, and `end` stops it, calling `tapped` if nothing was repeated.
 */
#include "engine/widgets/hold.h"

#include <algorithm>

#include "engine/scene/touch.h"

namespace {

// How far a resting finger may move, in points. It trembles more than a finger that taps.
constexpr double kHoldError = 16;

struct Hold : Object {
  Node* node;
  HoldHandlers handlers;
  HoldRate rate;
  TimerId timer = 0;
  double interval = 0;
  bool isHeld = false;
  bool isDown = false;

  void begin() {
    isHeld = false;
    isDown = true;
    interval = rate.interval;
    timer = node->after(rate.delay, [this] { repeat(); });
  }

  void repeat() {
    isHeld = true;
    // Set before `held` runs, so that an `end` caused by the handler cancels it. By default the
    // calls come 0.5, 0.8 and 1.04 seconds after the touch began.
    timer = node->after(interval, [this] { repeat(); });
    interval = std::max(interval * rate.shortening, rate.fastest);
    handlers.held();
  }

  void end(bool isTap) {
    // Once a drag has ended the hold, its later moves and its release do nothing.
    if (!isDown) return;
    isDown = false;
    node->cancel(timer);
    if (isTap && !isHeld) handlers.tapped();
  }
};

}  // namespace

void onHold(Node& node, const HoldHandlers& handlers, const HoldRate& rate) {
  Ref<Hold> hold = make<Hold>();
  hold->node = &node;
  hold->handlers = handlers;
  hold->rate = rate;
  node.onTouch([hold](const Touch& touch) {
    Point way = touch.at - touch.begin;
    bool isFar = way.x * way.x + way.y * way.y > kHoldError * kHoldError;
    if (touch.phase == TouchPhase::Began) return hold->begin();
    if (touch.phase != TouchPhase::Moved || isFar || touch.isTaken || !hold->node->hits(touch.at))
      hold->end(touch.phase == TouchPhase::Ended);
  });
}
