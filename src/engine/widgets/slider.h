// A ball on a bar, moved by the finger; the progress image is shown up to the ball. Percentages are
// reported as whole numbers, but a percentage set by code keeps its fraction.
#pragma once

#include <algorithm>

#include "engine/pictures/sprite.h"
#include "engine/scene/touch.h"

class Slider : public Image, public DragArea {
 public:
  const char* kind() const override { return "Slider"; }
  void setImages(std::string_view bar, std::string_view progress, std::string_view ball,
                 std::string_view pressedBall = {}, std::string_view disabledBall = {});
  void setProgressInsets(const Rect& insets);

  int percent() const { return int(percent_); }
  double exactPercent() const { return percent_; }
  // The number of steps in which the finger moves the ball; 100 by default.
  void setSteps(int steps) { steps_ = std::max(steps, 1); }
  void setPercent(double percent);  // doesn't call the handler of `onChange`
  // `handler` is called when the finger has moved the ball. It may call `setPercent`.
  void onChange(Fn<void(int percent)> handler) { handler_ = std::move(handler); }
  void setEnabled(bool isEnabled);
  // Whether 0 is at the right.
  void setMirrored(bool isMirrored);
  Node* ball() const;

  using Node::setSize;
  void setSize(Size size) override;
  bool hits(Point world) const override;
  void touched(const Touch& touch) override;
  DragArea* dragArea() override { return this; }
  bool takesDrag(const Touch& touch) override;
  void pressed(const Touch& touch) override;
  void dragged(const Touch& touch) override;

 protected:
  Ref<Node> blank() const override { return make<Slider>(); }
  void copyFrom(const Node& other) override;

 private:
  void place();
  void follow(double x);
  void showBall(bool isPressed);
  Node* part(Key name) const { return child(name); }

  Ref<SpriteFrame> normalBall_, pressedBall_, disabledBall_;
  Fn<void(int)> handler_;
  double percent_ = 0;
  int steps_ = 100;
  bool isMirrored_ = false;
  double grip_ = 0;  // from the ball's middle to the finger
};
