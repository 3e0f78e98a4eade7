// A fading ribbon that a moving node leaves behind.
#pragma once

#include <deque>

#include "engine/pictures/sprite.h"

class MotionStreak : public Node {
 public:
  // Each piece fades out in `fadeSeconds`; the node must move `leastStep` points before a new piece
  // begins.
  MotionStreak(double fadeSeconds, double leastStep, double width, Color color,
               std::string_view frame);
  const char* kind() const override { return "MotionStreak"; }
  void setBlend(Blend blend) { blend_ = blend; }
  void reset() { trail_.clear(); }
  void draw(Canvas& canvas) override;

 protected:
  MotionStreak() = default;
  friend Ref<MotionStreak> make<MotionStreak>();
  Ref<Node> blank() const override { return make<MotionStreak>(); }
  void copyFrom(const Node& other) override;
  void onEnter() override;
  void onExit() override;

 private:
  struct Spot {
    Point at;  // in the parent's space
    double age;
  };
  void step(double seconds);

  double fadeSeconds_ = 1, leastStep_ = 1, width_ = 1;
  Ref<SpriteFrame> frame_;
  Blend blend_ = Blend::Normal;
  std::deque<Spot> trail_;  // the newest first
  TimerId timer_{};
};
