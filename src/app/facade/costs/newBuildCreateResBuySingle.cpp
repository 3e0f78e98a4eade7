/*
 * Fills one cost, either as a single amount or as the original amount struck out next to the
 * lowered one. `initData` has to come first: `luckOpen` and `setBtnJump` use the id and amount
 * that it stores, and it hides the button that `setBtnJump` shows.
 */
#include "app/facade/costs/newBuildCreateResBuySingle.h"

#include "app/common/strings/numberText.h"
#include "app/constdef/activityDef.h"
#include "app/facade/costs/priceColors.h"
#include "app/state/overall/publicRead.h"
#include "app/state/schedule/luckyDayActivityCtrl.h"
#include "engine/layout/layout.h"

VIEW_CLASS(newBuildCreateResBuySingle);
VIEW_CLASS(buildCreateResBuySingle);
VIEW_OPERATION(newBuildCreateResBuySingle, initData);
VIEW_OPERATION(newBuildCreateResBuySingle, setBtnJump);

namespace {

constexpr double kIconHeight = 50;
constexpr Color kBlessed{55, 223, 22}, kLucky{0, 255, 0};
constexpr double kLuckLine = 616;  // layout width of the line that strikes out an amount

// White adds up to 765 and is light; 120, 120, 120 gives 360 and isn't.
constexpr bool isLight(Color color) { return color.r + color.g + color.b > 380; }

}  // namespace

Ref<Node> newBuildCreateResBuySingle::makeNode(const ViewTarget& target) {
  return target.node ? target.node : loadLayout("newBuildCreateResBuySingle");
}

void newBuildCreateResBuySingle::initData(const Table& cost, bool isRed) {
  resid_ = cost["resid"].integer();
  rescount_ = cost["rescount"].num();
  icon_->setFrame(publicRead::getIcon(resid_));
  icon_->setScale(kIconHeight / icon_->height());
  jump_->setVisible(false);

  // Without an original amount, `before` falls back to `count`, so the two are equal and the
  // single amount is shown.
  double count = rescount_, before = cost["rescountWithoutLuckyBless"].num(count);
  bool isBlessed = before != count;
  lowered_->setVisible(isBlessed);
  count_->setVisible(!isBlessed);
  count_->setText(VornDConvertNumberWithUnit(count).text());
  before_->setText(thousandsText(before));
  now_->setText(thousandsText(count));
  // Measured after the text is set, because the line has to cover the new amount.
  strike_->setSize(before_->width(), strike_->height());

  Color usual = isRed ? tooFew_ : plain_;
  count_->setTextColor(usual);
  before_->setTextColor(usual);
  // A cost that can't be paid stays in the warning colour even if a blessing has lowered it.
  now_->setTextColor(isBlessed && !isRed ? kBlessed : usual);
  for (Text* amount : {&*count_, &*before_, &*now_})
    outlinePrice(*amount, !isRed && isLight(plain_));
}

double newBuildCreateResBuySingle::luckOpen(bool open, double have) {
  luckLine_->setVisible(open);
  luckValue_->setVisible(open);
  if (!open) return rescount_;
  // Computed from the stored amount, not from the last price, so repeated calls don't lower it
  // further.
  const double price = module<luckyDayActivityCtrl>().getResultCost(
      resid_, rescount_, gLuckyDayActivityEffectType::TRAIN_SOLDIERS);
  // The line becomes a fifth wider than the amount: for a width of 154, 1.2 * 154 / 616 gives a
  // scale of 0.3.
  luckLine_->setScaleX(1.2 * count_->width() / kLuckLine);
  luckValue_->setText(VornDConvertNumberWithUnit(price).text());
  luckValue_->setTextColor(have < price ? tooFew_ : kLucky);
  return price;
}

void newBuildCreateResBuySingle::setBtnJump(const Function& jump) {
  jump_->setVisible(true);
  jump_->setTag(resid_);
  jump_->onClick([this, jump] { jump({Value(jump_.get())}); });
}
