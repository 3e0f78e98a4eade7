// A progress bar: a picture of which only a part is shown.
#pragma once

#include "engine/pictures/sprite.h"

class LoadingBar : public Image {
 public:
  enum class Direction { LeftToRight, RightToLeft, Upwards, Downwards };

  LoadingBar() = default;
  explicit LoadingBar(std::string_view frame) : Image(frame) {}
  const char* kind() const override { return "LoadingBar"; }

  // From 0 to 100; may have a fraction.
  void setPercent(double percent);
  double percent() const { return percent_; }
  void setDirection(Direction direction) { direction_ = direction; }
  Direction direction() const { return direction_; }
  void draw(Canvas& canvas) override;

 protected:
  Ref<Node> blank() const override { return make<LoadingBar>(); }
  void copyFrom(const Node& other) override;

 private:
  double percent_ = 100;
  Direction direction_ = Direction::LeftToRight;
};
