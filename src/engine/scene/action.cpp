/*
 * Turns descriptions of change into motions that are advanced once a frame. An `Action` holds a
 * motion as a template; `Node::run` copies it into an `ActionRun` and gives that to the node's
 * manager, whose `step` calls `advance` on it. `advance` returns the unused seconds, or a negative
 * number while unfinished, and groups pass that remainder on so that no time is lost between
 * parts. Stopping a run only sets `isEnded`; `step` takes it off the list.
 */
#include "engine/scene/action.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <limits>
#include <map>
#include <optional>

#include "engine/base/error.h"
#include "engine/pictures/sprite.h"
#include "engine/scene/node.h"

namespace {

// Allows for rounding errors: sixty frames of 1/60 s must reach 1 s.
constexpr double kTolerance = 1e-6;

// ---- kinds of motion

template <class F>
struct Instant : Motion {
  explicit Instant(F act) : act(std::move(act)) {}
  Ref<Motion> copy() const override { return make<Instant>(act); }
  double advance(ActionRun& run, double seconds) override {
    act(*run.node);
    return seconds;
  }
  F act;
};

template <class F>
Action instant(F act) {
  return Action(make<Instant<F>>(std::move(act)));
}

// Runs for `seconds`. `begin` looks at the node and returns the function that is then called each
// frame with the eased progress.
template <class F>
struct Change : Motion {
  Change(double seconds, F begin, Curve curve = nullptr)
      : seconds(std::max(0.0, seconds)), begin(std::move(begin)), curve(curve) {}
  Ref<Motion> copy() const override { return make<Change>(seconds, begin, curve); }
  // Dropping `step` makes the next `advance` call `begin` again, so a repeated change starts from
  // the node as it is by then.
  void restart() override {
    elapsed = 0;
    step.reset();
  }
  double duration() const override { return seconds; }
  void setCurve(Curve c) override { curve = c; }
  double advance(ActionRun& run, double time) override {
    // `begin` waits for the first advance, so a change late in a sequence reads the values that
    // the parts before it left. `emplace` is needed because lambdas with captures can't be
    // assigned.
    if (!step) step.emplace(begin(*run.node));
    elapsed += time;
    // A duration of 0 is at its end at once, which skips the division below. At the end k is
    // exactly 1, whatever the rounding errors.
    bool isAtEnd = elapsed + kTolerance >= seconds;
    double k = isAtEnd ? 1 : elapsed / seconds;
    (*step)(*run.node, curve ? curve(k) : k);
    // With 0.9 s of 1 s elapsed, a step of 0.25 s leaves 0.15 s for the next part.
    return isAtEnd ? std::max(0.0, elapsed - seconds) : -1;
  }

  double seconds;
  double elapsed = 0;
  F begin;
  std::optional<std::invoke_result_t<F&, Node&>> step;
  Curve curve;
};

template <class F>
Action change(double seconds, F begin) {
  return Action(make<Change<F>>(seconds, std::move(begin)));
}

struct Group : Motion {
  // The motions held by an action never run themselves, only copies of them do, so they can be
  // shared.
  explicit Group(const std::vector<Action>& actions) {
    parts.reserve(actions.size());
    // Empty actions, such as `repeat` returns for 0 times, are left out, so the other methods can
    // count on non-null parts.
    for (const Action& a : actions)
      if (a.motion()) parts.push_back(a.motion());
  }
  // Copies the parts as well, since each holds its own progress; two runs sharing them would
  // advance each other.
  explicit Group(const Group& other) {
    parts.reserve(other.parts.size());
    for (const Ref<Motion>& p : other.parts) parts.push_back(p->copy());
  }
  void restart() override {
    for (const Ref<Motion>& p : parts) p->restart();
  }
  void setCurve(Curve curve) override {
    for (const Ref<Motion>& p : parts) p->setCurve(curve);
  }
  std::vector<Ref<Motion>> parts;
};

struct Sequence : Group {
  using Group::Group;
  Ref<Motion> copy() const override { return make<Sequence>(*this); }
  void restart() override {
    Group::restart();
    at = 0;
  }
  double duration() const override {
    double sum = 0;
    for (const Ref<Motion>& p : parts) sum += p->duration();
    return sum;
  }
  double advance(ActionRun& run, double seconds) override {
    // `at` is kept between frames, and the remainder flows on within one: when a delay ends 0.05 s
    // before the step does, the next part advances by 0.05 s at once. An empty sequence returns
    // all its seconds.
    for (; at < parts.size(); ++at) {
      seconds = parts[at]->advance(run, seconds);
      // A called function may have stopped this very action; the parts after it must not run then.
      if (seconds < 0 || run.isEnded) return -1;
    }
    return seconds;
  }
  std::size_t at = 0;
};

struct Parallel : Group {
  explicit Parallel(const std::vector<Action>& actions) : Group(actions), isDone(parts.size()) {}
  explicit Parallel(const Parallel& other) : Group(other), isDone(parts.size()) {}
  Ref<Motion> copy() const override { return make<Parallel>(*this); }
  void restart() override {
    Group::restart();
    isDone.assign(parts.size(), false);
  }
  double duration() const override {
    double longest = 0;
    for (const Ref<Motion>& p : parts) longest = std::max(longest, p->duration());
    return longest;
  }
  double advance(ActionRun& run, double seconds) override {
    double left = seconds;
    bool isGoingOn = false;
    for (std::size_t i = 0; i < parts.size(); ++i) {
      if (isDone[i]) continue;
      double rest = parts[i]->advance(run, seconds);
      if (run.isEnded) return -1;
      isDone[i] = rest >= 0;
      isGoingOn |= rest < 0;
      // The part that ends last leaves the least: parts of 0.2 s and 0.3 s in a step of 0.5 s
      // leave 0.3 and 0.2, so 0.2 is handed on.
      left = std::min(left, rest);
    }
    return isGoingOn ? -1 : left;
  }
  std::vector<bool> isDone;
};

constexpr int kForever = 0;

struct Repeat : Motion {
  Repeat(int times, Ref<Motion> part) : times(times), part(std::move(part)) {}
  Ref<Motion> copy() const override { return make<Repeat>(times, part->copy()); }
  void restart() override {
    done = 0;
    part->restart();
  }
  void setCurve(Curve curve) override { part->setCurve(curve); }
  double duration() const override {
    return times == kForever ? std::numeric_limits<double>::infinity() : times * part->duration();
  }
  double advance(ActionRun& run, double seconds) override {
    // One step may hold several rounds: a part of 0.1 s in a step of 0.25 s ends twice and starts
    // a third round with the last 0.05 s.
    while (true) {
      double left = part->advance(run, seconds);
      if (left < 0 || run.isEnded) return -1;
      if (++done == times) return left;
      part->restart();
      // When repeated forever, a part that takes no time runs once a frame.
      if (times == kForever && left >= seconds) return -1;
      seconds = left;
    }
  }
  int times;
  int done = 0;
  Ref<Motion> part;
};

double opacityOf(double target) { return target <= 1 ? target * 255 : target; }

// Clamps before narrowing, since a sum such as 200 + 100, or a curve that overshoots, would wrap
// around in 8 bits.
std::uint8_t channel(double value) {
  return std::uint8_t(std::clamp(std::lround(value), 0l, 255l));
}

}  // namespace

// ---- making actions

Action::Action(Fn<void()> call)
    : Action(instant([call = std::move(call)](Node&) { guarded([&] { call(); }); })) {}

Action Action::eased(Curve curve) const {
  Action copy = *this;
  if (!motion_) return copy;
  // The motion is shared with this action and its other copies, so the curve goes on a new one.
  copy.motion_ = motion_->copy();
  copy.motion_->setCurve(curve);
  return copy;
}

// Only the tag of the action given to `Node::run` counts; groups keep the motions of their parts
// and drop the tags.
Action Action::tagged(int tag) const {
  Action copy = *this;
  copy.tag_ = tag;
  return copy;
}

Action sequence(std::vector<Action> actions) { return Action(make<Sequence>(actions)); }
Action parallel(std::vector<Action> actions) { return Action(make<Parallel>(actions)); }

Action repeat(int times, const Action& action) {
  if (times <= 0 || !action.motion()) return Action();
  return Action(make<Repeat>(times, action.motion()));
}

Action repeatForever(const Action& action) {
  if (!action.motion()) return Action();
  return Action(make<Repeat>(kForever, action.motion()));
}

Action delay(double seconds) {
  return change(seconds, [](Node&) { return [](Node&, double) {}; });
}

Action moveTo(double seconds, Point to) {
  return change(seconds, [to](Node& node) {
    return
        [to, from = node.position()](Node& n, double k) { n.setPosition(from + (to - from) * k); };
  });
}

namespace {

// Moves the node by the change of `path(k)` since the last frame, so that several such actions add
// up.
template <class F>
Action follow(double seconds, F path) {
  // `path(0)` has to be the origin, as `done` starts there. With `by` = 100, k going from 0.25 to
  // 0.6 moves the node by 60 - 25 = 35, on top of whatever else moved it.
  return change(seconds, [path](Node&) {
    return [path, done = Point()](Node& n, double k) mutable {
      Point now = path(k);
      n.setPosition(n.position() + now - done);
      done = now;
    };
  });
}

auto jumpPath(Point by, double height, int jumps) {
  return [=](double k) {
    // Each jump is a parabola that peaks at `height` halfway: with 2 jumps, k = 0.25 gives phase
    // 0.5 and 4 * 0.5 * 0.5 = 1. At k = 1 the phase is 0, so the path ends on `by`.
    double phase = std::fmod(k * jumps, 1.0);
    return by * k + Point{0, height * 4 * phase * (1 - phase)};
  };
}

auto bezierPath(Point control1, Point control2, Point by) {
  return [=](double k) {
    double r = 1 - k;
    // The cubic Bézier formula without its first term, which is zero because the curve starts at
    // the origin; hence the points must be offsets from the start.
    return control1 * (3 * k * r * r) + control2 * (3 * k * k * r) + by * (k * k * k);
  };
}

}  // namespace

Action moveBy(double seconds, Point by) {
  return follow(seconds, [by](double k) { return by * k; });
}

Action jumpBy(double seconds, Point by, double height, int jumps) {
  return follow(seconds, jumpPath(by, height, jumps));
}

Action jumpTo(double seconds, Point to, double height, int jumps) {
  return change(seconds, [=](Node& node) {
    Point from = node.position();
    return [from, path = jumpPath(to - from, height, jumps)](Node& n, double k) {
      n.setPosition(from + path(k));
    };
  });
}

Action bezierTo(double seconds, Point control1, Point control2, Point to) {
  return change(seconds, [=](Node& node) {
    Point from = node.position();
    return [from, path = bezierPath(control1 - from, control2 - from, to - from)](
               Node& n, double k) { n.setPosition(from + path(k)); };
  });
}

Action scaleTo(double seconds, double both) { return scaleTo(seconds, both, both); }

Action scaleTo(double seconds, double x, double y) {
  return change(seconds, [x, y](Node& node) {
    return [x, y, fromX = node.scaleX(), fromY = node.scaleY()](Node& n, double k) {
      n.setScale(fromX + (x - fromX) * k, fromY + (y - fromY) * k);
    };
  });
}

Action scaleBy(double seconds, double both) { return scaleBy(seconds, both, both); }

Action scaleBy(double seconds, double x, double y) {
  return change(seconds, [x, y](Node& node) {
    return [x, y, fromX = node.scaleX(), fromY = node.scaleY()](Node& n, double k) {
      // The factor itself runs from 1 to x: from a scale of 2 with x = 1.5, halfway gives 2 * 1.25
      // = 2.5 and the end 3.
      n.setScale(fromX * (1 + (x - 1) * k), fromY * (1 + (y - 1) * k));
    };
  });
}

Action rotateTo(double seconds, double degrees) {
  return change(seconds, [degrees](Node& node) {
    return [degrees, from = node.rotation()](Node& n, double k) {
      // Goes through the numbers, not the shorter way round: from 350 to 10 turns back by 340
      // degrees.
      n.setRotation(from + (degrees - from) * k);
    };
  });
}

Action rotateBy(double seconds, double degrees) {
  return change(seconds, [degrees](Node& node) {
    return
        [degrees, from = node.rotation()](Node& n, double k) { n.setRotation(from + degrees * k); };
  });
}

Action fadeTo(double seconds, double opacity) {
  return change(seconds, [to = opacityOf(opacity)](Node& node) {
    return [to, from = node.opacity()](Node& n, double k) { n.setOpacity(from + (to - from) * k); };
  });
}

Action fadeIn(double seconds) { return fadeTo(seconds, 255); }
Action fadeOut(double seconds) { return fadeTo(seconds, 0); }

Action tintTo(double seconds, Color to) {
  return change(seconds, [to](Node& node) {
    return [to, from = node.color()](Node& n, double k) {
      auto mix = [k](int a, int b) { return channel(a + (b - a) * k); };
      n.setColor({mix(from.r, to.r), mix(from.g, to.g), mix(from.b, to.b)});
    };
  });
}

Action tintBy(double seconds, int r, int g, int b) {
  return change(seconds, [r, g, b](Node& node) {
    return [r, g, b, from = node.color()](Node& n, double k) {
      n.setColor({channel(from.r + r * k), channel(from.g + g * k), channel(from.b + b * k)});
    };
  });
}

Action tween(double seconds, double from, double to, Fn<void(double)> set) {
  return change(seconds, [=](Node&) {
    return [=](Node&, double k) { guarded([&] { set(from + (to - from) * k); }); };
  });
}

FrameAnimation numberedFrames(const char* pattern, int first, int last, double secondsPerFrame) {
  FrameAnimation animation{{}, secondsPerFrame};
  for (int i = first; i <= last; ++i) {
    char name[256];
    std::snprintf(name, sizeof name, pattern, i);
    animation.frames.push_back(name);
  }
  return animation;
}

namespace {

std::map<std::string, FrameAnimation>& keptAnimations() {
  static auto* all = new std::map<std::string, FrameAnimation>;
  return *all;
}

}  // namespace

void keepAnimation(const std::string& name, const FrameAnimation& animation) {
  keptAnimations()[name] = animation;
}

// The pointer stays valid while other animations are added, as a map doesn't move its entries, but
// not after `dropAnimation` for this name.
const FrameAnimation* keptAnimation(const std::string& name) {
  auto found = keptAnimations().find(name);
  return found == keptAnimations().end() ? nullptr : &found->second;
}

void dropAnimation(const std::string& name) { keptAnimations().erase(name); }

Action animate(const FrameAnimation& animation) {
  const std::vector<std::string>& frames = animation.frames;
  // The pictures are looked up now, not when the action runs, so they must be known before this
  // call.
  if (frames.empty() || !std::all_of(frames.begin(), frames.end(),
                                     [](const std::string& f) { return hasSpriteFrame(f); })) {
    return Action();
  }
  return change(animation.secondsPerFrame * double(frames.size()), [frames](Node&) {
    return [frames, shown = -1](Node& n, double k) mutable {
      // With 4 frames, k = 0.5 gives index 2; k = 1 would give 4 and is held at 3. `shown` begins
      // at -1, so the first picture is set too, and later ones only when the index changes.
      int now = std::min(int(k * double(frames.size())), int(frames.size()) - 1);
      if (std::exchange(shown, now) != now) n.showFrame(frames[now]);
    };
  });
}

Action place(Point at) {
  return instant([at](Node& n) { n.setPosition(at); });
}
Action appear() {
  return instant([](Node& n) { n.setVisible(true); });
}
Action vanish() {
  return instant([](Node& n) { n.setVisible(false); });
}
Action removeSelf() {
  return instant([](Node& n) { n.removeFromParent(); });
}

// ---- running them

ActionManager& ActionManager::main() {
  static auto* manager = new Ref<ActionManager>(new ActionManager);
  return **manager;
}

void ActionManager::add(const Ref<ActionRun>& run) { runs_.push_back(run); }

std::vector<Ref<ActionRun>> ActionManager::of(const Node* node) const {
  std::vector<Ref<ActionRun>> found;
  for (const Ref<ActionRun>& run : runs_)
    if (run && run->node == node && !run->isEnded) found.push_back(run);
  return found;
}

void ActionManager::handOver(const Node* node, ActionManager& other) {
  for (Ref<ActionRun>& run : runs_) {
    if (!run || run->node != node || run->isEnded) continue;
    other.add(run);
    // Emptied, not erased, because `step` may be walking this list by index; it removes the empty
    // entries afterwards. `other` must be a different manager, since adding to `runs_` here would
    // break the loop.
    run = nullptr;
  }
}

void ActionManager::step(double seconds) {
  if (isStepping_ || runs_.empty()) return;
  // An action may drop the last other reference to this manager while it is being stepped.
  Ref<ActionManager> alive(this);
  isStepping_ = true;
  double time = isPaused_ ? 0 : seconds * timeScale_;
  // Actions added during the loop begin in the next frame.
  for (std::size_t i = 0, count = isPaused_ ? 0 : runs_.size(); i < count; ++i) {
    // Held by value, because an action that runs another one can make `runs_` reallocate.
    Ref<ActionRun> run = runs_[i];
    if (!run || run->isEnded || !run->node->isOnStage()) continue;
    double left = 0;  // stays 0 when `advance` throws, which ends the action
    guarded([&] { left = run->motion->advance(*run, time); });
    if (left >= 0) run->isEnded = true;
  }
  // Done only after the loop, which relies on stable indices; ended runs are removed while paused,
  // too.
  std::erase_if(runs_, [](const Ref<ActionRun>& run) { return !run || run->isEnded; });
  isStepping_ = false;
}

int Node::run(const Action& action) {
  static int lastHandle = 0;
  if (!action.motion()) return 0;
  Ref<ActionRun> run = make<ActionRun>();
  run->node = this;
  run->motion = action.motion()->copy();
  // Handles start at 1, so a result of 0 can mean that nothing was started.
  run->handle = ++lastHandle;
  run->tag = action.tag();
  hasRunActions_ = true;
  actionManager().add(run);
  return run->handle;
}

template <class F>
void Node::endActions(F isMeant) {
  // Only marks the runs, so it can be called from within one of them.
  if (!hasRunActions_) return;
  for (const Ref<ActionRun>& run : actionManager().of(this))
    if (isMeant(*run)) run->isEnded = true;
}

void Node::stopAction(int handle) {
  endActions([handle](const ActionRun& run) { return run.handle == handle; });
}

void Node::stopActionsByTag(int tag) {
  endActions([tag](const ActionRun& run) { return run.tag == tag; });
}

void Node::stopActions() {
  endActions([](const ActionRun&) { return true; });
  hasRunActions_ = false;
}

bool Node::hasActions() const { return hasRunActions_ && !actionManager().of(this).empty(); }

bool Node::isRunning(int handle) const {
  if (!hasRunActions_) return false;
  for (const Ref<ActionRun>& run : actionManager().of(this))
    if (run->handle == handle) return true;
  return false;
}
