// Selects a count: by dragging, in single steps, or by typing it.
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
  bool openEditBox = true;   // whether the player can type the count
  bool keepsChoice = false;  // `initData` keeps the count that the player chose before
};

class commonSlider : public View {
 public:
  // Sets the bounds and the start value, and calls the callback with that value. A start value
  // outside the bounds is moved to the nearest one.
  void initData(const SliderData& data);
  // Called with every value, including 0 while the text field is empty.
  void setSliderCallBack(Fn<void(double value)> callBack) { callBack_ = std::move(callBack); }
  void updateSlier(double value, bool notBack = false);  // counts as the player's choice
  void offer(double value);
  double getSliderCurValue() const { return value_; }
  // Whether the typed count is below the minimum. The count is raised to the minimum when the tap
  // that closes the keyboard is over; until then, buttons that use the count should do nothing.
  bool isTooLow() const { return value_ < data_.minValue; }
  const SliderData& getSliderData() const { return data_; }
  TextField* getEditBox() const { return field_.get(); }
  // Does nothing, because a list around the slider doesn't scroll while the knob is dragged.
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
  double chosen_ = 0;  // the player's choice; 0 until there is one
  Fn<void(double)> callBack_;
};
