#include "app/common/widgets/commonSlider.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "app/common/messages/gameMessageManager.h"
#include "engine/scene/touch.h"
#include "engine/widgets/hold.h"

VIEW_CLASS(commonSlider);

void commonSlider::ctor(const Args&) {
  slider_->onChange([this](int) {
    double range = data_.maxValue - data_.minValue;
    change(data_.minValue + std::round(slider_->exactPercent() / 100 * range));
  });
  if (field_) {
    field_->setInputMode(InputMode::Phone);
    field_->onEdit([this](EditEvent event) { edited(event); });
  }
  if (less_) bindStep(*less_, -1);
  if (more_) bindStep(*more_, 1);
}

void commonSlider::bindStep(Button& button, double step) {
  auto go = [this, step] {
    double value = std::clamp(value_ + step, data_.minValue, data_.maxValue);
    if (value != value_) updateSlier(value);
  };
  onHold(button, {go, go});
}

void commonSlider::initData(const SliderData& data) {
  data_ = data;
  data_.maxValue = std::max(data.maxValue, data.minValue);
  if (!data.keepsChoice) chosen_ = 0;
  slider_->setSteps(int(std::min(data_.maxValue - data_.minValue, 1e9)));
  slider_->setEnabled(data_.maxValue > data_.minValue);
  if (field_) {
    field_->setTouchEnabled(data.openEditBox);
    if (data.editBoxData.color) field_->setTextColor(*data.editBoxData.color);
    if (data.editBoxData.align) field_->setAlign(*data.editBoxData.align);
  }
  // A count that is being typed stays, except in a slider without a callback: that slider is in a
  // row of a list, and the row is being filled with another entry.
  const bool isWriting = field_ && field_->isEditing() && callBack_;
  if (!isWriting) return offer(data.keepsChoice && chosen_ > 0 ? chosen_ : data.curValue);
  const double written = std::exchange(value_, std::min(value_, data_.maxValue));
  show(value_ == written);
  callBack_(value_);
}

void commonSlider::offer(double value) {
  const double chosen = chosen_;
  updateSlier(value);
  chosen_ = chosen;
}

void commonSlider::updateSlier(double value, bool notBack) {
  chosen_ = value_ = std::clamp(value, data_.minValue, data_.maxValue);
  show(false);
  if (!notBack) callBack_(value_);
}

void commonSlider::change(double value) {
  chosen_ = value_ = value;
  show(false);
  callBack_(value_);
}

void commonSlider::show(bool isWritten) {
  double range = data_.maxValue - data_.minValue;
  slider_->setPercent(range > 0 ? (value_ - data_.minValue) / range * 100 : 100);
  if (field_ && !isWritten) field_->setText(numberText(value_));
}

// A typed count takes effect immediately, up to the maximum. The minimum is only applied when the
// keyboard closes.
void commonSlider::edited(EditEvent event) {
  if (event == EditEvent::Began) {
    if (value_ == 0) field_->setText("");  // otherwise typing 5 before the 0 would make 50
  } else if (event == EditEvent::Changed) {
    double written = parseNumber(field_->text()).value_or(0);
    chosen_ = value_ = std::min(written, data_.maxValue);
    show(value_ == written);
    callBack_(value_);
  } else if (event == EditEvent::Ended) {
    if (value_ < data_.minValue) return raise();
    show(false);
    VornDSendMessage("MESSAGE_UI_COMMON_EDITBOX_CLOSE");
  }
}

// Raises a typed count to the minimum, but only once no finger is down: the tap that closes the
// keyboard may also press a button, which must use the count shown at that moment.
void commonSlider::raise() {
  if (TouchDispatcher::get().isTouching()) return (void)node().after(0, [this] { raise(); });
  if (value_ < data_.minValue) updateSlier(data_.minValue);
}
