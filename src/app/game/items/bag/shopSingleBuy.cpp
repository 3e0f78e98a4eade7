/*
 * Lets the player pick a count and turns it into a purchase. refresh sets the slider's range and
 * value from the offer, the balance and the limits. The values that the slider reports go through
 * valueChanged, which stores them in needBuy_ and redraws price and yield; buy then checks the
 * price again and sends that count. terms_ holds the balance, price and limit last shown, by which
 * refresh decides whether to keep the count and buy notices a price rise. If an exchange handler
 * is set, buy passes the slider's count to it and sends nothing itself.
 */
#include "app/game/items/bag/shopSingleBuy.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/services/sound.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/edition.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/panelDef.h"
#include "app/facade/costs/costChecks.h"
#include "app/facade/costs/priceColors.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/items/itemDesRead.h"
#include "app/state/items/resDesRead.h"
#include "app/state/overall/itemLogic.h"
#include "app/state/overall/publicRead.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/shop/shopCtrl.h"
#include "engine/scene/action.h"
#include "engine/scene/arrangement.h"

VIEW_CLASS(shopSingleBuy);
VIEW_OPERATION(shopSingleBuy, setUseAndBuy);
VIEW_OPERATION(shopSingleBuy, setNeedResCount);
VIEW_OPERATION(shopSingleBuy, setCanBuyCountByNeedCount);
VIEW_OPERATION(shopSingleBuy, quickBuy);
VIEW_OPERATION(shopSingleBuy, initExchangeData);
VIEW_OPERATION(shopSingleBuy, setExchangeHandler);
VIEW_OPERATION(shopSingleBuy, setIconGoldImage);
VIEW_SAMPLE(shopSingleBuy, [] { return Args{*shopltCtrl::getShopItem(1000021)}; });

namespace {

// Stands in for the count when the caller gives no maxCount, and for the payable count when the
// price is 0.
constexpr double kMost = 9999;
// A discounted price moves up to make room for the old one.
constexpr double kPriceY = 42, kDiscountedPriceY = 54;

// Any currency other than gold and spar counts as not payable, whatever the price. notShow is true
// when a price is only being coloured and false when the player really buys.
bool canPay(int currency, double price, bool notShow) {
  return currency == gIDDef::GOLD   ? VornDEnoughGold(price, notShow)
         : currency == gIDDef::SPAR ? VornDEnoughSpar(price, notShow)
                                    : false;
}

// By the kind of limit (`ShopItem::limit`).
constexpr const char* kSoldOutTips[] = {"",
                                        "common_text_4767",
                                        "common_text_4768",
                                        "common_text_4312",
                                        "common_text_4769",
                                        "common_text_4767"};

}  // namespace

// The values follow the order of the fields: edit box, shortage covered and not covered, then the
// usual, the old and the unaffordable price.
shopSingleBuy::Colors shopSingleBuy::colors() const {
  return {{255, 192, 0},
          {{255, 255, 255}, {190, 40, 40}},
          {255, 255, 255},
          {175, 175, 175},
          {255, 0, 0}};
}

void shopSingleBuy::ctor(const Args&) {
  showTitle(*this, i18n("common_text_282"));
  picture_ = extendedChild<commonItems>(*this, "CCS_commonItems_item");
  slider_ = extendedChild<commonSlider>(*this, "CCS_commonSlider_slider");
  // Must be set before the slider gets its first value, since needBuy_ and the price follow the
  // slider only through this callback.
  slider_->setSliderCallBack([this](double value) { valueChanged(value); });
  for (Node* hidden :
       {limit_.get(), oldPriceRow_.get(), (Node*)resNotice_.get(), (Node*)needLine_.get()})
    hidden->setVisible(false);
  buy_->onClick([this] {
    VornDPlaySound();
    buy();
  });
}

void shopSingleBuy::onMessageListener() {
  // After any of these messages the shop may no longer sell the item.
  VornDAddMessages(this,
                   {"MESSAGE_ITEM_LIMITITEM_TIMEOUT_BACK", "MESSAGE_ITEM_DISCOUNT_TIMEOUT_BACK",
                    "MESSAGE_LORDINFO_UPDATE_BASE", "MESSAGE_GLOBAL_ZERO_REFRESH"},
                   [this](const Table&) {
                     // Without a shop item there is no offer that could have expired, so the
                     // window stays as it is.
                     if (!good_.shopItemID()) return;
                     shopltCtrl::isShopItemValid(good_) ? refresh() : closePanel();
                   });
  VornDAddMessage(this, "MESSAGE_RESOURCE_UPDATE", [this](const Table&) {
    // The shortage depends on the stock, so the line is brought up to date when the stock changes.
    if (!need_.isEmpty()) coverNeed();
  });
}

void shopSingleBuy::initData(const Args& data) {
  good_ = ShopItem(data[0]);
  options_ = data[1].table();
  // Forgetting the old terms makes refresh start from the new curValue instead of keeping the
  // count chosen for the previous item.
  terms_ = {};
  refresh();
}

// ---- the number to buy

double shopSingleBuy::balance() const {
  return module<lordInfoCtrl>().currency(good_.currencyType());
}

double shopSingleBuy::canBuyMax() const {
  auto limit = module<shopCtrl>().getLimitDataByID(good_.shopItemID());
  double most = options_["maxCount"].num(kMost);
  // The stricter limit wins: with a maxCount of 20 and 5 left in the shop, the result is 5.
  return limit ? std::min(most, (*limit)["cur"].num()) : most;
}

// Returns how many the player can pay for, within the limit. A player who can't pay for any can
// still select 1, and then sees that the price is too high.
double shopSingleBuy::curMaxCount() const {
  double price = needPrice();
  double payable = price > 0 ? std::floor(balance() / price) : kMost;
  // At a price of 30, a balance of 100 pays for 3. A balance of 10 pays for 0, which is raised to
  // 1, but a limit of 0 still gives 0.
  return std::min(canBuyMax(), std::max(1.0, payable));
}

double shopSingleBuy::callersMost() const {
  // A result of 0 means that the caller doesn't override the slider's end. Any other value
  // replaces both the balance and the shop's limit there, while preselected counts are still
  // capped by curMaxCount.
  return options_["useOtherMax"].isTrue() ? options_["maxCount"].num() : 0;
}

void shopSingleBuy::setSlider(double most, double value) {
  slider_->initData({.maxValue = most,
                     .minValue = 1,
                     .curValue = value,
                     .editBoxData = {.color = colors().editBox, .align = Align::Center}});
}

void shopSingleBuy::setCanBuyCountByNeedCount(double needCount) {
  // One purchase may contain several units: 25 needed at 10 per purchase gives 3. The lower bound
  // of 1 prevents a division by zero.
  double count = std::min(std::ceil(needCount / std::max(1, good_.number())), curMaxCount());
  // The slider ends at the limit rather than at what the player can pay for, so larger counts can
  // be selected even though only a payable one is preselected.
  setSlider(callersMost() > 0 ? callersMost() : canBuyMax(), count);
}

// ---- contents of the window

void shopSingleBuy::refresh() {
  showThing(good_.id());
  if (good_.currencyType()) setIconGoldImage(good_.currencyType(), {});
  showLimit();
  // Keeps the selected count while the player's balance, the price and the limit are the same.
  const std::array terms{balance(), needPrice(), canBuyMax()};
  // Stores the new terms and compares them with the old ones in one step. After initData there are
  // no old ones, so the comparison fails and curValue is used. buy reads the price at index 1, so
  // the order of the array matters.
  const bool isSame = std::exchange(terms_, terms) == terms;
  setSlider(slidersMost(),
            isSame ? needBuy_ : std::min(options_["curValue"].num(1), curMaxCount()));
}

void shopSingleBuy::showThing(ItemId itemId) {
  picture_->initData({{"itemID", itemId}});
  name_->setText(itemDesRead::getName(itemId));
  description_->setText(publicRead::getDes(itemId));
}

// Shows the picture of the currency. `scale` is relative to the picture's natural size.
void shopSingleBuy::setIconGoldImage(ThingId itemId, const Value& scale) {
  currency_->setFrame(publicRead::getIcon(itemId));
  // Only this edition scales the picture. The natural size comes from the frame, so the frame must
  // be set first.
  if (!gzym() || scale.num() <= 0 || !currency_->frame()) return;
  const Size natural = currency_->frame()->size;
  currency_->setSize(Size{natural.width * scale.num(), natural.height * scale.num()});
}

void shopSingleBuy::showLimit() {
  auto limit = module<shopCtrl>().getLimitDataByID(good_.shopItemID());
  limit_->setVisible(limit.has_value());
  if (!limit) return;
  limitText_->setText(
      i18n("common_text_155", {{"member", (*limit)["cur"]}, {"total", (*limit)["max"]}}));
}

void shopSingleBuy::valueChanged(double value) {
  // Must come first, because showPrice and showYield read needBuy_.
  needBuy_ = value;
  buy_->setEnabled(value > 0);
  showPrice();
  showYield();
}

void shopSingleBuy::showPayable(Text& label, double price, Color color) {
  bool isPayable = canPay(good_.currencyType(), price, true);
  label.setTextColor(isPayable ? color : colors().goldNotEnough);
  outlinePrice(label, isPayable);
}

void shopSingleBuy::showPrice() {
  // In an exchange the price is just the count times the price per piece; balance colours and the
  // old price don't apply.
  if (singCount_) {
    price_->setText(numberText(*singCount_ * needBuy_));
    return;
  }
  const bool isReduced = clientDiscountFlag() || good_.originalPrice();
  const double price = needPrice() * needBuy_;
  // A client discount has no original price, so the shop's regular price takes its place. For 3
  // pieces at 80 instead of 100, the row shows 240 and the old price 300.
  const double oldPrice = good_.originalPrice().value_or(good_.price()) * needBuy_;
  price_->setText(thousandsText(price));
  showPayable(*price_, price, colors().goldNormal);
  priceRow_->setY(isReduced ? kDiscountedPriceY : kPriceY);
  oldPriceRow_->setVisible(isReduced);
  if (!isReduced) return;
  oldPrice_->setText(thousandsText(oldPrice));
  showPayable(*oldPrice_, oldPrice, colors().goldOldNormal);
  // The width depends on the text, so the strike can only be sized after the old price was
  // written.
  strike_->setSize(oldPrice_->width() + 6, strike_->height());
}

void shopSingleBuy::showYield() {
  // The notice describes what using the items at once will give, so it needs useAndBuy_ and an
  // unprotected resource. The shortage line below it doesn't depend on either; it takes the first
  // yield and hides itself when nothing is missing.
  const ResourceYield yield = useAndBuy_ ? resourceYieldOf(good_.id(), false) : ResourceYield();
  resNotice_->setVisible(bool(yield));
  need_.show(*needLine_, firstYieldOf(good_.id()), needBuy_, colors().need);
  if (!yield) return;
  const bool isPoints = yield.id == gIDDef::VIP_POINT;
  resNotice_->setText(
      isPoints ? ""
               : i18n("common_text_1955", {{"count", needBuy_},
                                           {"res", thousandsText(yield.count * needBuy_)},
                                           {"resname", resDesRead::getName(yield.id)}}));
}

void shopSingleBuy::setUseAndBuy(bool isUsed) {
  useAndBuy_ = isUsed;
  showYield();
}

void shopSingleBuy::setNeedResCount(const Table& needList) {
  need_.set(needList);
  coverNeed();
}

// Selects enough to cover the shortage, but only once; after that the player's choice is kept.
void shopSingleBuy::coverNeed() {
  const double units = need_.unitsFor(firstYieldOf(good_.id()));
  // Nothing is missing, or the item doesn't help; redrawing hides the line. hasCovered_ stays
  // unset, so a shortage that arises later can still preselect a count.
  if (units <= 0) return showYield();
  const bool isFirst = !std::exchange(hasCovered_, true);
  setSlider(slidersMost(), isFirst ? std::min(units, curMaxCount()) : slider_->getSliderCurValue());
}

void shopSingleBuy::setActionData(const Value& fromPos) {
  constexpr double kSeconds = 0.3;
  Node& icon = picture_->node();
  // Has to be read before the icon is moved, as it is where the animation ends.
  Point home = icon.position();
  // fromPos is in world coordinates, but a position is relative to the parent.
  icon.setPosition(icon.parent()->toNode({fromPos["x"].num(), fromPos["y"].num()}));
  icon.setScale(0.5);
  icon.run(parallel({moveTo(kSeconds, home), scaleTo(kSeconds, 1)}));
}

bool shopSingleBuy::tellSoldOut(const ShopItem& good) {
  auto limit = module<shopCtrl>().getLimitDataByID(good.shopItemID());
  // An item without a limit never counts as sold out.
  if (!limit || (*limit)["cur"].num() > 0) return false;
  const int kind = shopltCtrl::getLimitShopItemType(good.shopItemID());
  // Kinds 1 to 5 have a text; for any other the tip shows only the picture.
  const bool isKnown = kind > 0 && kind < int(std::size(kSoldOutTips));
  VornDShowMsgTip(isKnown ? i18n(kSoldOutTips[kind]) : "", itemDesRead::getIcon(good.id(), true));
  return true;
}

void shopSingleBuy::endShow() {
  // Sold-out items are turned away as soon as the window has opened, which also covers callers
  // that didn't ask tellSoldOut first.
  if (good_.shopItemID() && tellSoldOut(good_)) closePanel();
}

// ---- the purchase

void shopSingleBuy::initExchangeData(ItemId targetID, const Value& exchangeID, double singCount,
                                     double curNum, double curValue, const Table& params) {
  showThing(targetID);
  setIconGoldImage(exchangeID, params["scale"]);
  if (gzym() && !params["gap"].isNothing()) {
    Arrangement row = priceRow_->arrangement();
    // Only the width of the gap changes; the rest of the row's arrangement is kept.
    row.gap.width = params["gap"].num();
    priceRow_->setArrangement(row);
  }
  // Set before the slider, so that a count it reports is priced per piece and not by the shop's
  // price.
  singCount_ = singCount;
  setSlider(curNum, std::max(1.0, curValue));
}

void shopSingleBuy::quickBuy(double count) {
  // Bypasses the slider but not the checks in buy, so a price rise or a lack of money still stops
  // the purchase.
  needBuy_ = count;
  buy();
}

void shopSingleBuy::buy() {
  if (Function exchange = exchange_) {
    // Count and handler are copied to locals before the window closes, so that the call needs
    // nothing from the view afterwards.
    Value count = slider_->getSliderCurValue();
    closePanel();
    return (void)exchange({count});
  }
  // If the discount has just ended, the player sees the new price before buying.
  if (terms_ && needPrice() > (*terms_)[1]) return refresh();
  // Here canPay may tell the player what is missing. The window stays open, so they can choose a
  // smaller count.
  if (needBuy_ < 1 || !canPay(good_.currencyType(), needPrice() * needBuy_, false)) return;
  send();
  closePanel();
}

void shopSingleBuy::send() {
  // Goods with an original price are bought through a different module. That request carries no
  // use flag, and the checks below are skipped.
  if (good_.originalPrice())
    return void(askModule("limitTimeDiscountShopAPI", "buy", {good_.shopItemID(), needBuy_}));
  // Captures copies and not the view, because buy closes the window right after send while the
  // message box may be answered later.
  auto request = [good = good_, count = needBuy_, isUsed = useAndBuy_,
                  cheap = clientDiscountFlag()] {
    // This check matters only if the items are used at once; when it returns true, nothing is
    // bought.
    if (isUsed && itemLogic::checkItemSpecial(good.itemId(), count, {{"needBuy", true}})) return;
    module<shopCtrl>().reqBuyInItemShop(good.shopItemID(), count, isUsed, cheap);
  };
  const int gained = shopltCtrl::getResultID(good_.shopItemID());
  // Only a purchase for immediate use that fails this check needs the player's confirmation.
  if (!useAndBuy_ || itemLogic::checkResUseLowCastle(gained, needBuy_)) return request();
  VornDShowMsgBox(i18n("common_text_3500", {{"food", "500K"}, {"wood", "500K"}}),
                  i18n("common_text_204"), i18n("common_text_185"),
                  [request](int result, commonPromptBox&) {
                    // Any answer other than yes drops the request, and nothing is bought.
                    if (result == MSGBOX_CALLBACK_YES) request();
                  });
}
