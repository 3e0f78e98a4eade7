#include "app/game/city/market/marketResSingle.h"

#include <algorithm>
#include <cmath>

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/strings/numberSigns.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/edition.h"
#include "app/facade/city/cityResources.h"
#include "app/state/items/resDesRead.h"

VIEW_CLASS(marketResSingle, .isPart = true);

void marketResSingle::ctor(const Args&) {
  lock_->setSwallowsTouches(false);
  slider_->setMirrored(VornDFIsRA());
  slider_->onChange([this](int) { dragged(); });
  slider_->onTouch([this](const Touch& touch) {
    if (touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Canceled) released();
  });
  field_->setInputMode(InputMode::Phone);
  if (gzym()) field_->setTextColor({255, 230, 100});
  field_->onEdit([this](EditEvent event) {
    if (event == EditEvent::Ended || event == EditEvent::Return) typed();
  });
  bindClick(*less_, [this] { step(-1); });
  bindClick(*more_, [this] { step(1); });
}

void marketResSingle::initData(const SliderControl& control, bool toEnable) {
  control_ = control;
  node().at("Image_res").showFrame(resDesRead::getBIcon(control.resid));
  meLock(!toEnable);
  lock_->at("Text_lock").setVisible(false);  // the reason for the lock isn't known yet
}

void marketResSingle::setResName(const char* textKey) {
  setChildText(node(), "Text_name", i18n(textKey));
}

// Sets how much the player has, and lowers the chosen amount to that.
void marketResSingle::setMax(double load) {
  control_.max = load;
  if (finalWeight_ <= load) return;
  const double count = std::floor(load / control_.perWeight);
  hold(count);
  showCount(count);
  showShare(finalWeight_);
}

// ---- the player's input

void marketResSingle::dragged() {
  const double max = control_.max, canMax = control_.canMax;
  if (max <= 0) {
    showCount(0);
    hold(0);
    return correctSlider();
  }
  if (slider_->percent() * max / 100 >= canMax)
    slider_->setPercent(std::max(1.0, std::floor(canMax / max * 100)));
  const double count =
      std::floor(isAtLimit() ? mostCount() : slider_->percent() * max / 100 / control_.perWeight);
  showCount(count);
  hold(count);
  correctSlider();
}

void marketResSingle::released() {
  const double count = isAtLimit() ? std::floor(mostCount()) : shownCount();
  showCount(count);
  hold(count);
  correctSlider();
  changed_(true);
}

// Whether the slider stands at the most that can be sent. A slider at 0 never does, even if that
// limit is less than 1% of the player's stock.
bool marketResSingle::isAtLimit() const {
  return control_.max > 0 &&
         slider_->percent() == std::max(1, int(control_.canMax / control_.max * 100));
}

void marketResSingle::step(int by) {
  double count = shownCount() + by;
  if (by > 0) {
    if (slider_->exactPercent() >= 100) return;
    if (std::floor(mostCount()) < count) return showCount(std::floor(mostCount()));
  } else if (count <= 0) {
    count = 0;
  }
  count = withinLimits(count);
  hold(count);
  showCount(count);
  showShare(finalWeight_);
  correctSlider();
}

void marketResSingle::typed() {
  const double count = withinLimits(std::max(0.0, shownCount()));
  hold(count);
  showCount(count);
  showShare(finalWeight_);
  changed_(false);
}

double marketResSingle::withinLimits(double count) const {
  count = std::min(count, std::floor(mostCount()));
  const double stock = gGetNormalRes(control_.resid);
  return std::floor(stock) <= count ? stock : count;
}

void marketResSingle::hold(double count) { finalWeight_ = count * control_.perWeight; }

// ---- contents of the row

double marketResSingle::shownCount() const { return Value(withoutSigns(field_->text())).num(); }

void marketResSingle::showCount(double count) { field_->setText(thousandsText(std::floor(count))); }

// Moves the slider to the chosen share of the stock, in whole percentages. A share below 1% isn't
// rounded to 0: the player couldn't pull the slider to 0 then, to send nothing after all.
void marketResSingle::showShare(double load) {
  const double share = control_.max > 0 ? load / control_.max * 100 : 0;
  slider_->setPercent(share < 1 ? share : std::floor(share));
}

void marketResSingle::correctSlider() {
  control_.canMax = std::min(control_.canMax, control_.max);
  if (control_.max <= 0) {
    slider_->setPercent(0);
  } else if (slider_->exactPercent() * control_.max / 100 >= control_.canMax) {
    showShare(control_.canMax);
  }
  changed_(false);
}

void marketResSingle::meLock(bool isLocked) {
  lock_->setVisible(isLocked);
  lock_->at("Text_lock").setVisible(isLocked);
  for (const char* part : {"Slider_count", "Image_countBg", "Button_sub", "Button_add"})
    node().at(part).setVisible(!isLocked);
  slider_->setTouchEnabled(!isLocked);
  if (!isLocked) return;
  slider_->setPercent(0);
  showCount(0);
}
