/*
 * Compares each touch that begins with the place, time and scene in which the last one ended, and
 * keeps the answer until another begins, so that handlers of the same touch can still ask for it.
 */
#include "app/common/nodes/secondTap.h"

#include <cmath>

#include "engine/scene/stage.h"
#include "engine/scene/touch.h"
#include "engine/system/clock.h"

namespace {

constexpr double kPause = 0.4, kWidth = 30;
constexpr int kBeforeAll = -12000;

struct Tap {
  Point at;
  double time = 0;
  Weak<Node> scene;
};
Tap last;
bool isSecond = false;

bool follows(const Touch& touch) {
  // Runs from the end of one tap to the start of the next. A negative pause, after a clock change,
  // doesn't count.
  const double pause = deviceTime() - last.time;
  const Point way = touch.at - last.at;
  return last.scene && last.scene.get() == Stage::get().scene() && pause >= 0 && pause < kPause &&
         std::hypot(way.x, way.y) < kWidth;
}

const int listener = TouchDispatcher::get().listen(kBeforeAll, [](const Touch& touch) {
  if (touch.phase == TouchPhase::Began) isSecond = follows(touch);
  if (touch.phase == TouchPhase::Ended)
    last = {touch.at, deviceTime(), Weak<Node>(Stage::get().scene())};
  return true;
});

}  // namespace

bool isSecondTap() { return isSecond; }
