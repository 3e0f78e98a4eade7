/*
 * Draws one shop good and opens the panel that buys it. `initData` keeps the good in `good_` and
 * redraws price, purchase limit and countdown from it. The same path runs again after a purchase
 * of this good and when the countdown ends, so the cell follows the shop's state without its row
 * being rebuilt.
 */
#include "app/game/bagView/shopSingleItem.h"

#include "app/common/gameMessageManager.h"
#include "app/common/i18n.h"
#include "app/common/nodeLookup.h"
#include "app/common/numberText.h"
#include "app/common/panelFactory.h"
#include "app/common/screenTimers.h"
#include "app/common/serviceFunctions.h"
#include "app/common/sound.h"
#include "app/common/tips.h"
#include "app/game/bagView/shopSingleBuy.h"
#include "app/state/publicRead.h"
#include "app/state/shopCtrl.h"
#include "engine/layout.h"

VIEW_CLASS(shopSingleItem);

namespace {

// Ends further off than ten years of 365 days get no countdown.
constexpr double kLongestCountdown = 3650.0 * 24 * 3600;
constexpr Color kPlain{246, 230, 195}, kLocked{255, 110, 90};
constexpr double kPriceY = 31, kDiscountedPriceY = 37;

}  // namespace

Ref<Node> shopSingleItem::makeNode(const ViewTarget& target) {
  return target.node ? target.node : loadLayout("shopSingleItem");
}

void shopSingleItem::ctor(const Args&) {
  picture_ = extendedChild<commonItems>(*this, "CCS_commonItems_item");
  countdown_ = VornDCreateTimerLabel(*time_);
  countdown_->setTimeEndListener([this] {
    // Reads the good afresh so that its price and times are up to date. If the shop no longer has
    // it, the cell keeps what it shows, but the message is still sent.
    if (auto good = module<shopCtrl>().getShopItemByItemID(good_.itemId())) initData(*good);
    VornDSendMessage("MESSAGE_ITEM_DISCOUNT_TIMEOUT_BACK");
  });
  // Lets a touch on the button also reach what lies beneath it.
  buy_->setSwallowsTouches(false);
  buy_->onClick([this] {
    VornDPlaySound();
    showBuyView();
  });
}

void shopSingleItem::onMessageListener() {
  for (MessageName bought :
       {MessageName("MESSAGE_MALL_BUY_SUCCESS"), MessageName("MESSAGE_MALL_SUCCESS")})
    VornDAddMessage(this, bought, [this](const Table& message) {
      // Every listening cell gets the message, so only the one with the bought good redraws, which
      // brings its limit up to date.
      if (message["shopItemID"] == good_.shopItemID()) initData(good_);
    });
}

void shopSingleItem::initData(const ShopItem& good) {
  // `good` can be `good_` itself, as after a purchase, so don't clear the member before this copy.
  good_ = good;
  picture_->initData({{"itemID", good.id()}});
  picture_->addBgEffect(good.id());
  picture_->addFrameEffect(good.id());
  name_->setText(publicRead::getName(good.id()));
  name_->setTextColor(publicRead::checkLevelCondition(good.id()) ? kLocked : kPlain);
  hot_->setVisible(good.hot());
  shine_->setVisible(shining_ == good.itemId());
  VornDShowItemTip(*this, *tip_, {.itemId = good.id()});
  showPrice();
  showLimit();
  showTime();
}

void shopSingleItem::showPrice() {
  double now = serviceFunctions::systemTime();
  // The start belongs to the discount and the end doesn't: at exactly `Dendtime` the plain price
  // is back.
  bool isDiscounted = good_.Dbegintime() <= now && now < good_.Dendtime();
  currency_->setFrame(publicRead::getSIcon(good_.currencyType()));
  price_->setText(thousandsText(isDiscounted ? good_.discountPrice() : good_.price()));
  priceRow_->setY(isDiscounted ? kDiscountedPriceY : kPriceY);
  oldPriceRow_->setVisible(isDiscounted);
  oldPrice_->setText(thousandsText(good_.price()));
  // The line is fitted to the old price's width, so the text must be set first.
  strike_->setSize(oldPrice_->width() + 4, strike_->height());
}

void shopSingleItem::showLimit() {
  auto limit = module<shopCtrl>().getLimitDataByID(good_.shopItemID());
  // A good without limit data hides the row.
  limit_->setVisible(limit.has_value());
  if (limit)
    limitText_->setText(
        i18n("common_text_155", {{"member", (*limit)["cur"]}, {"total", (*limit)["max"]}}));
}

// Until the discount ends, or else the sale.
void shopSingleItem::showTime() {
  double now = serviceFunctions::systemTime(), left = 0;
  // The first end that fits wins. With the discount ending in 2 hours and the sale in 5 days, the
  // countdown shows 2 hours; once the discount is over, it takes the sale's end.
  for (double end : {good_.Dendtime(), good_.endtime()})
    if (left == 0 && end > now && end - now <= kLongestCountdown) left = end - now;
  time_->setVisible(left > 0);
  if (left > 0) {
    countdown_->beginTime(left);
  } else {
    countdown_->endTime();
  }
}

void shopSingleItem::showBuyView() {
  // `tellSoldOut` returning true ends the purchase before a panel is made.
  if (shopSingleBuy::tellSoldOut(good_)) return;
  Handle<basePanel> panel = VornDCreatePanel("shopSingleBuy");
  panel->initData({good_});
  // Hands the panel the picture's place in world coordinates, since the panel doesn't share this
  // cell's own.
  Point from = picture_->node().toWorld()(Point{0, 0});
  panel->call("setActionData", {Table{{"x", from.x}, {"y", from.y}}});
  panel->show();
}
