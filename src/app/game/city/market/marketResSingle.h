// A row for a resource that the player can send. The amount is chosen with a slider, buttons or the
// keyboard, and counted as load: each unit of the resource weighs `perWeight`.
#pragma once

#include "app/common/panels/basePanel.h"
#include "engine/widgets/button.h"
#include "engine/widgets/slider.h"
#include "engine/widgets/textField.h"

struct SliderControl {
  int resid = 0;
  double max = 0;     // the load at the slider's full position: all that the player has
  double canMax = 0;  // the most that can be chosen now
  double perWeight = 1;
};

class marketResSingle : public basePanel {
 public:
  using basePanel::initData;
  void ctor(const Args& params) override;
  void initData(const SliderControl& control, bool toEnable);
  void setResName(const char* textKey);
  // Called on each change; `isReleased` is true when the finger has just left the slider.
  void setSliderCallBack(Fn<void(bool isReleased)> callback) { changed_ = std::move(callback); }
  void setCanMax(double load) { control_.canMax = load; }
  void setMax(double load);
  // Moves the slider back into the allowed range.
  void correctSlider();
  double getFinalWeight() const { return finalWeight_; }
  double getFinalCount() const { return finalWeight_ / control_.perWeight; }
  // Locks the row when the target can't take the resource.
  void meLock(bool isLocked);

 private:
  void dragged();
  void released();
  bool isAtLimit() const;
  void step(int by);
  void typed();
  void hold(double count);
  double withinLimits(double count) const;
  double mostCount() const { return control_.canMax / control_.perWeight; }
  double shownCount() const;
  void showCount(double count);
  void showShare(double load);

  SliderControl control_;
  double finalWeight_ = 0;
  Fn<void(bool)> changed_;
  Child<Slider> slider_{this, "Slider_count"};
  Child<TextField> field_{this, "TextField_count"};
  Child<Button> less_{this, "Button_sub"}, more_{this, "Button_add"};
  Child<Node> lock_{this, "Panel_lock"};
};
