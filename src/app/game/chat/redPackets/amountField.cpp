#include "app/game/chat/redPackets/amountField.h"

#include <algorithm>
#include <cmath>

#include "app/common/language/i18n.h"
#include "app/common/nodes/textFields.h"
#include "app/common/strings/numberSigns.h"
#include "app/common/strings/numberText.h"

VIEW_CLASS(amountField);

namespace {

constexpr double kHintWidth = 230, kHintSize = 20;

}  // namespace

void amountField::init(int least, int most, const char* hintKey, Fn<void()> changed) {
  least_ = least;
  most_ = most;
  changed_ = std::move(changed);
  const std::string hint =
      i18n(hintKey, {{"min", thousandsText(least)}, {"max", thousandsText(most)}});
  field().setInputMode(InputMode::Numeric);
  field().setAlign(Align::Center);
  field().setPlaceholder(hint);
  VornDSetPlaceHolderFontSize(field(), kHintWidth, hint, kHintSize);
  field().onEdit([this](EditEvent event) { edited(event); });
}

int amountField::value() const {
  const double number = parseNumber(withoutSigns(field().text())).value_or(0);
  return std::isfinite(number) ? int(std::clamp(std::floor(number), 0.0, double(most_))) : 0;
}

int amountField::check() {
  const int number = std::clamp(value(), least_, most_);
  field().setText(std::to_string(number));
  changed_();
  return number;
}

void amountField::edited(EditEvent event) {
  if (event == EditEvent::Ended || event == EditEvent::Return) return void(check());
  if (event != EditEvent::SizeChanged && capsAtOnce_) field().setText(std::to_string(value()));
}
