// Animations of single values. Their owner advances them with `updateByTime`.
#pragma once

#include "app/common/rules/utilMath.h"
#include "engine/scene/node.h"

namespace util {

class Action {
 public:
  virtual ~Action() = default;
  void setFinishCb(Fn<void()> cb) { finishCb = std::move(cb); }
  // Doesn't reset the elapsed time, so each run needs a new action.
  void startWithDuration(Node* node, double duration);
  // When the duration is over, sets the end value and calls `finishCb`; every further step does so
  // again.
  void updateByTime(double dt);
  bool isFinish() const { return elapsed == duration; }
  // Sets the value for a progress between 0 and 1.
  virtual void update(Node* node, double percent) {}

  double duration = 0, elapsed = 0;
  Weak<Node> node;
  Fn<void()> finishCb;
};

class MoveTo : public Action {
 public:
  MoveTo(Point startPos, Point endPos) : start_(startPos), end_(endPos) {}
  void update(Node* node, double percent) override;

 private:
  Point start_, end_;
};

// The scales are relative to the one that the node had at its first ScaleTo.
class ScaleTo : public Action {
 public:
  ScaleTo(double startScale, double endScale) : start_(startScale), end_(endScale) {}
  void update(Node* node, double percent) override;

 private:
  double start_, end_;
};

class RotateTo : public Action {
 public:
  RotateTo(double startAngle, double endAngle) : start_(startAngle), end_(endAngle) {}
  void update(Node* node, double percent) override;

 private:
  double start_, end_;
};

class Rotate3DTo : public Action {
 public:
  Rotate3DTo(Vec3 startVec3, Vec3 endVec3) : start_(startVec3), end_(endVec3) {}
  void update(Node* node, double percent) override;

 private:
  Vec3 start_, end_;
};

class FadeTo : public Action {
 public:
  FadeTo(double startOpacity, double endOpacity) : start_(startOpacity), end_(endOpacity) {}
  void update(Node* node, double percent) override;

 private:
  double start_, end_;
};

// Fades through a middle opacity, which is reached when the fraction `time` of the duration has
// passed.
class FadeTimeTo : public Action {
 public:
  FadeTimeTo(double startOpacity, double midOpacity, double endOpacity, double time)
      : start_(startOpacity), mid_(midOpacity), end_(endOpacity), time_(time) {}
  void update(Node* node, double percent) override;

 private:
  double start_, mid_, end_, time_;
};

class DeepTo : public Action {
 public:
  DeepTo(double startDeep, double endDeep) : start_(startDeep), end_(endDeep) {}
  void update(Node* node, double percent) override;

 private:
  double start_, end_;
};

// Passes the value to a function; needs no node.
class ValueTo : public Action {
 public:
  ValueTo(Fn<void(double)> setValue, double startValue, double endValue)
      : set_(std::move(setValue)), start_(startValue), end_(endValue) {}
  void update(Node* node, double percent) override;

 private:
  Fn<void(double)> set_;
  double start_, end_;
};

class ColorTo : public Action {
 public:
  ColorTo(Color3 startColor, Color3 endColor) : start_(startColor), end_(endColor) {}
  void update(Node* node, double percent) override;

 private:
  Color3 start_, end_;
};

class EllipseTo : public Action {
 public:
  EllipseTo(double startAngle, double endAngle, Point orgin, double a, double b)
      : start_(startAngle), end_(endAngle), orgin_(orgin), a_(a), b_(b) {}
  void update(Node* node, double percent) override;

 private:
  double start_, end_;
  Point orgin_;
  double a_, b_;
};

}  // namespace util
