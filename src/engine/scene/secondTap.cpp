#include "engine/scene/secondTap.h"

#include <cmath>
#include <optional>

#include "engine/base/scheduler.h"
#include "engine/scene/node.h"
#include "engine/scene/touch.h"

namespace {

constexpr double kPause = 0.4;   // maximum seconds between two quick taps
constexpr double kSeries = 1;    // seconds after which one more quick tap counts as deliberate
constexpr double kLate = 0.2;    // seconds after which the answer to a tap is late
constexpr double kUnseen = 0.5;  // seconds until a player has seen a new screen
constexpr double kWidth = 30;    // points within which two taps are at the same place
constexpr int kBeforeAll = -12000;

struct Tap {
  Point at;
  double time = 0;
  // When the quick taps began, and when the current `kSeries` seconds of them did.
  double first = 0, series = 0;
  bool hasClosed = false, isDone = false;
};

std::optional<Tap> last;
bool isSecond = false, isForNew = false, isForOld = false, isAfterClosing = false;
double newScreenAt = -1, oldScreenAt = -1, lateAnswerAt = -1;  // -1: never

// Uses the time of frames, not the clock: a tap that had to wait for a slow frame was just as
// quick.
double now() { return Scheduler::main().time(); }

bool isAtSamePlace(const Tap& tap) {
  if (!last) return false;
  const Point way = tap.at - last->at;
  return std::hypot(way.x, way.y) < kWidth;
}

bool isQuick(const Tap& tap) { return isAtSamePlace(tap) && tap.time - last->time < kPause; }

// Whether the tap comes just after a late answer to the previous tap. Such an answer may have moved
// the rows of a list when the player was already tapping again.
bool isAfterLateAnswer(const Tap& tap) {
  return isAtSamePlace(tap) && !last->isDone && lateAnswerAt > last->time &&
         tap.time - lateAnswerAt < kPause;
}

void hear(const Touch& touch) {
  isSecond = isForNew = isForOld = isAfterClosing = false;
  if (!touch.isTap()) return last.reset();
  Tap tap{touch.at, now(), now(), now()};
  if (isQuick(tap)) {
    tap.first = last->first;
    const bool goesOn = tap.time - last->series < kSeries;
    if (goesOn) tap.series = last->series;
    const auto isUnseen = [&](double screenAt) {
      return screenAt >= tap.first && tap.time - screenAt < kUnseen;
    };
    isSecond = !last->isDone && goesOn;
    isForNew = isUnseen(newScreenAt);
    isForOld = !last->isDone && isUnseen(oldScreenAt);
    isAfterClosing = last->hasClosed;
  }
  isSecond |= isAfterLateAnswer(tap);
  last = tap;
}

const Key kCloses("closes");

const int listener = TouchDispatcher::get().listen(kBeforeAll, [](const Touch& touch) {
  if (touch.phase == TouchPhase::Ended) hear(touch);
  return true;
});

}  // namespace

bool isSecondTap() { return isSecond && TouchDispatcher::get().isLifting(); }

std::optional<Point> lastTap() { return last ? std::optional(last->at) : std::nullopt; }

void noteNewScreen() { newScreenAt = now(); }

void noteOldScreen() { oldScreenAt = now(); }

void noteAnswer(double seconds) {
  if (seconds > kLate) lateAnswerAt = now();
}

bool isForLastScreen(const Node& node) {
  if (!TouchDispatcher::get().isLifting()) return false;
  return isForNew || (isForOld && !(isAfterClosing && node.field(kCloses).isTrue()));
}

Node& asCloser(Node& node) {
  node.fields().set(kCloses, true);
  return node;
}

void noteHeard(const Node& node) {
  const bool isThere = node.isOnStage() && node.isShown();
  if (last && !isThere && node.field(kCloses).isTrue()) last->hasClosed = true;
}

void endTaps() {
  if (last) last->isDone = true;
}

void forgetTaps() {
  last.reset();
  newScreenAt = oldScreenAt = lateAnswerAt = -1;
}
