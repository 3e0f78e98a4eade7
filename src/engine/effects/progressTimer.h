// A picture that is revealed by a hand turning around its middle, starting at the top.
#pragma once

#include "engine/pictures/sprite.h"

class ProgressTimer : public Sprite {
 public:
  using Sprite::Sprite;
  const char* kind() const override { return "ProgressTimer"; }

  // 0 to 100.
  void setPercentage(double percentage);
  double percentage() const { return percentage_; }
  // When reversed, the hand turns anticlockwise.
  void setReversed(bool isReversed) { isReversed_ = isReversed; }
  void draw(Canvas& canvas) override;

 protected:
  Ref<Node> blank() const override { return make<ProgressTimer>(); }
  void copyFrom(const Node& other) override;

 private:
  double percentage_ = 0;
  bool isReversed_ = false;
};
