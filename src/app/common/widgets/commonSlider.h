// Chooses a count: by dragging, a step at a time, or by writing it.
#pragma once

#include <optional>

#include "engine/scene/view.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"
#include "engine/widgets/slider.h"
#include "engine/widgets/textField.h"

struct SliderData {
  double maxValue = 0;
  double minValue = 0;
  double curValue = 0;
  struct EditBoxData {
    std::optional<Color> color = {};
    std::optional<Align> align = {};
  };
  EditBoxData editBoxData = {};
  bool openEditBox = true;   // whether the count can be written
  bool keepsChoice = false;  // what was chosen before stays, in place of the start value
};

class commonSlider : public View {
 public:
  // Reports the start value too. A start value outside the bounds counts as the nearest within.
  void initData(const SliderData& data);
  // Hears every value, also 0 while nothing is written.
  void setSliderCallBack(Fn<void(double value)> callBack) { callBack_ = std::move(callBack); }
  void updateSlier(double value, bool notBack = false);  // as if the player had chosen it
  void offer(double value);
  double getSliderCurValue() const { return value_; }
  // Less is written than can be chosen. That becomes the least as soon as the finger is up which
  // left the field, so nothing is ordered yet.
  bool isTooLow() const { return value_ < data_.minValue; }
  const SliderData& getSliderData() const { return data_; }
  TextField* getEditBox() const { return field_.get(); }
  // The list around it stands still while the ball is dragged.
  void setScroll(ScrollView*) {}

 protected:
  void ctor(const Args& params) override;

 private:
  void change(double value);
  void show(bool isWritten);
  void edited(EditEvent event);
  void raise();
  void bindStep(Button& button, double step);

  Child<Slider> slider_{this, "Slider_count"};
  Child<TextField> field_{this, "TextField_count"};
  Child<Button> less_{this, "Button_sub"};
  Child<Button> more_{this, "Button_add"};
  SliderData data_;
  double value_ = 0;
  double chosen_ = 0;  // by the player; 0 when he has only been offered something
  Fn<void(double)> callBack_;
};
