// Changes to a node over time: moves, fades, waits and calls, in sequence or in parallel.
//
//   node().run(sequence({delay(0.5), fadeTo(0.3, 255), [this] { closePanel(); }}));
//
// A function can be used as an action that calls it. An action begins in the next frame with the
// node as it is then, pauses while the node isn't on stage, and ends with the node. The same action
// may be run many times.
#pragma once

#include <string>
#include <vector>

#include "engine/base/curve.h"
#include "engine/base/fn.h"
#include "engine/base/geometry.h"
#include "engine/base/object.h"

class Node;

// An action under way.
struct ActionRun : Object {
  Node* node = nullptr;
  Ref<class Motion> motion;
  int handle = 0;
  int tag = -1;
  bool isEnded = false;  // also set when a function that the action called has stopped the action
};

// The work of an action: a new kind of action derives from this.
class Motion : public Object {
 public:
  // A fresh motion of the same kind, which can run beside this one.
  virtual Ref<Motion> copy() const = 0;
  virtual void restart() {}
  virtual double duration() const { return 0; }
  virtual void setCurve(Curve curve) {}
  // Advances by `seconds`. Returns the seconds left over once the motion has ended, or a negative
  // number while it runs.
  virtual double advance(ActionRun& run, double seconds) = 0;
};

class Action {
 public:
  Action() = default;
  Action(Ref<Motion> motion) : motion_(std::move(motion)) {}
  Action(Fn<void()> call);
  template <class F>
  requires(std::is_invocable_v<F&> && !std::is_same_v<std::decay_t<F>, Fn<void()>>) Action(F call)
      : Action(Fn<void()>(std::move(call))) {}

  // Returns this action with an easing curve, which applies to each part of a group separately.
  Action eased(Curve curve) const;
  // Returns this action with a tag for `Node::stopActionsByTag`.
  Action tagged(int tag) const;
  double duration() const { return motion_ ? motion_->duration() : 0; }
  int tag() const { return tag_; }
  const Ref<Motion>& motion() const { return motion_; }

 private:
  Ref<Motion> motion_;
  int tag_ = -1;
};

struct FrameAnimation {
  std::vector<std::string> frames;
  double secondsPerFrame = 0.1;
};
// The frames of a pattern such as "et_horn%02d.png", for the numbers from `first` to `last`.
FrameAnimation numberedFrames(const char* pattern, int first, int last, double secondsPerFrame);
// Animations kept under a name. `keptAnimation` returns null for an unknown name.
void keepAnimation(const std::string& name, const FrameAnimation& animation);
const FrameAnimation* keptAnimation(const std::string& name);
void dropAnimation(const std::string& name);

Action sequence(std::vector<Action> actions);
Action parallel(std::vector<Action> actions);
Action repeat(int times, const Action& action);
Action repeatForever(const Action& action);
Action delay(double seconds);

Action moveTo(double seconds, Point to);
Action moveBy(double seconds, Point by);  // several at once add up
Action jumpTo(double seconds, Point to, double height, int jumps);
Action jumpBy(double seconds, Point by, double height, int jumps);
Action bezierTo(double seconds, Point control1, Point control2, Point to);
Action scaleTo(double seconds, double both);
Action scaleTo(double seconds, double x, double y);
Action scaleBy(double seconds, double both);
Action scaleBy(double seconds, double x, double y);
Action rotateTo(double seconds, double degrees);
Action rotateBy(double seconds, double degrees);
// `opacity` up to 1 is a share of full opacity, above 1 a value out of 255.
Action fadeTo(double seconds, double opacity);
Action fadeIn(double seconds);
Action fadeOut(double seconds);
Action tintTo(double seconds, Color color);
Action tintBy(double seconds, int r, int g, int b);
// Calls `set` each frame with a number between `from` and `to`, ending with `to` itself.
Action tween(double seconds, double from, double to, Fn<void(double)> set);
// Shows the animation's pictures one after another; shows none when one is missing.
Action animate(const FrameAnimation& animation);

Action place(Point at);
Action appear();
Action vanish();
Action removeSelf();

// Runs the actions of the nodes that use it (Node::setActionManager).
class ActionManager : public Object {
 public:
  // The manager stepped by the frame loop, used by all nodes without one of their own.
  static ActionManager& main();

  // Advances the actions by `seconds` times the time scale, unless the manager is paused.
  void step(double seconds);
  void setTimeScale(double scale) { timeScale_ = scale; }
  double timeScale() const { return timeScale_; }
  void setPaused(bool isPaused) { isPaused_ = isPaused; }
  bool isPaused() const { return isPaused_; }
  int count() const { return int(runs_.size()); }

 private:
  friend class Node;
  void add(const Ref<ActionRun>& run);
  std::vector<Ref<ActionRun>> of(const Node* node) const;
  void handOver(const Node* node, ActionManager& other);

  std::vector<Ref<ActionRun>> runs_;
  double timeScale_ = 1;
  bool isPaused_ = false;
  bool isStepping_ = false;
};
