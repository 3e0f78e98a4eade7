/*
 * Lays out a title and a price on one button and guards the purchase against double taps.
 * setGold() is setPrice() for gold, and setPrice() chooses the icon and the way to colour the
 * amount. Whatever changes a text ends with fit(), since a new text can need another scale and the
 * title decides where the price goes.
 */
#include "app/facade/costs/commonGoldSmallBtn.h"

#include "app/common/effects/grayNodes.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/gameIDDef.h"
#include "app/facade/costs/ownedAmounts.h"
#include "app/facade/costs/priceColors.h"
#include "app/state/overall/publicRead.h"
#include "engine/base/scheduler.h"

VIEW_CLASS(commonGoldSmallBtn);
VIEW_OPERATION(commonGoldSmallBtn, initData);
VIEW_OPERATION(commonGoldSmallBtn, setGoldText);

namespace {

constexpr double kPause = 0.4;         // minimum seconds between two purchases
constexpr double kMargin = 12;         // beside the texts
constexpr double kTitleMiddle = 0.7;   // shares of the button's height
constexpr double kPriceMiddle = 0.33;  // when the button has a title above it

}  // namespace

void commonGoldSmallBtn::initData(const Table& data, const Value&) {
  setTitle(data["title"].text());
}

void commonGoldSmallBtn::setTitle(const std::string& title) {
  title_->setText(title);
  fit();
}

void commonGoldSmallBtn::setGold(double gold) { setPrice(gIDDef::GOLD, gold); }

void commonGoldSmallBtn::setPrice(ThingId id, double count) {
  const bool isGold = id == Value(gIDDef::GOLD);
  icon_->setFrame(isGold ? "common_icon_gold_small.png" : publicRead::getIcon(id));
  // Brings any icon to a height of 34: one of 68 is halved, one of 17 doubled. The minimum of 1
  // avoids dividing by zero for an icon without height.
  icon_->setScale(34 / std::max(1.0, icon_->height()));
  gold_->setText(thousandsText(count));
  if (isGold) {
    VornDSetGoldTextColor(gold_.get(), count);
  } else {
    // An amount that can't be told counts as 0, so any price above 0 then shows as too high.
    showPriceEnough(*gold_, VornDGetResCount(id).value_or(0) >= count);
  }
  fit();
}

// Changes the text alone; the icon and the colour stay as the last price left them.
void commonGoldSmallBtn::setGoldText(const Value& text) {
  gold_->setText(thousandsText(text));
  fit();
}

// Ignores the second of two quick taps, so that the player doesn't pay twice.
void commonGoldSmallBtn::onBuy(Fn<void()> buy) {
  // The time of the last accepted tap lives in the callback itself. It starts at -0.4 so that a
  // first tap at time 0 counts. Ignored taps don't move it: of taps at 1.0, 1.3 and 1.5, the first
  // and the third buy.
  bindClick(*button_, [buy = std::move(buy), paidAt = -kPause]() mutable {
    const double now = Scheduler::main().time();
    if (now - paidAt < kPause) return;
    paidAt = now;
    buy();
  });
}

void commonGoldSmallBtn::setGray(bool isGray) {
  button_->setBright(!isGray);
  VornDSetNodeGray(icon_.get(), isGray);
}

// On a button 200 wide and 100 high, both texts get 176 of width. With a title, the title sits at
// 70 and the price at 33; without one, the price moves to 50.
void commonGoldSmallBtn::fit() {
  const double height = node().height(), room = node().width() - 2 * kMargin;
  const bool hasTitle = !title_->text().empty();
  title_->setVisible(hasTitle);
  title_->setY(height * kTitleMiddle);
  VornDAutoScaleLabel(title_.get(), room);
  price_->setY(height * (hasTitle ? kPriceMiddle : 0.5));
  VornDAutoScaleLabel(price_.get(), room);
}
