/*
 * Lets the player choose how many of one shop item to buy. `initData` receives the goods and the
 * coins, `showMost` turns them into the slider's range, and the slider reports the choice to
 * `countChanged`, which keeps the count and shows the total price. `buy` passes that count to the
 * handler. A change in the shop leads back to `showMost`, or closes the window when nothing is
 * left.
 */
#include "app/game/wars/allianceCompetition/allianceCompetitionShopSingleBuy.h"

#include <algorithm>
#include <cmath>

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/strings/numberText.h"
#include "app/facade/costs/priceColors.h"
#include "app/state/contests/allianceCompetitionCtrl.h"
#include "app/state/items/itemDesRead.h"
#include "app/state/overall/publicRead.h"

VIEW_CLASS(allianceCompetitionShopSingleBuy, .layout = "shopSingleBuy", .height = 960);
VIEW_SAMPLE(allianceCompetitionShopSingleBuy, [] {
  return Args{Table{{"itemID", 200105}, {"pay", 60}, {"itemCount", 5}}, 420};
});

namespace {

// The limit for goods without a price or without an `itemCount`.
constexpr double kMost = 9999;
constexpr const char* kCoin = "1053.png";
constexpr double kCoinSize = 36;

}  // namespace

void allianceCompetitionShopSingleBuy::ctor(const Args&) {
  showTitle(*this, i18n("common_text_282"));
  item_ = extendedChild<commonItems>(*this, "CCS_commonItems_item");
  slider_ = extendedChild<commonSlider>(*this, "CCS_commonSlider_slider");
  slider_->setSliderCallBack([this](double value) { countChanged(value); });
  for (const char* unused : {"Node_limit", "Node_Old_Buy", "Text_resNotice", "Text_notice"})
    node().at(unused).setVisible(false);
  bindClick(node().at("Button_Buy"), [this] { buy(); });
}

void allianceCompetitionShopSingleBuy::onMessageListener() {
  // The answer to an earlier purchase may arrive while this window is open. Then fewer are left.
  VornDAddMessage(this, "MESSAGE_ALLIACNE_COMPETITION_SHOP_CHANGE", [this](const Table&) {
    const allianceCompetitionCtrl& league = module<allianceCompetitionCtrl>();
    const double bought = league.getBuyCountByID(goods_["itemID"].integer());
    // With a limit of 10 and 7 bought, 3 are left.
    goods_.set("itemCount", goods_["itemLimit"].num() - bought);
    if (goods_["itemCount"].num() < 1) return closePanel();
    showMost(league.getCurrencyNum());
  });
}

void allianceCompetitionShopSingleBuy::initData(const Args& data) {
  goods_ = data[0].table();
  const Value id = goods_["itemID"];
  item_->initData({{"itemID", id}});
  setChildText(node(), "Text_name", itemDesRead::getName(id));
  setChildText(node(), "Text_des", publicRead::getDes(id));
  Node& coin = node().at("Image_gold");
  coin.showFrame(kCoin);
  coin.setSize(kCoinSize, kCoinSize);
  showMost(data[1].num());
}

void allianceCompetitionShopSingleBuy::showMost(double coins) {
  const double price = goods_["pay"].num();
  // With 420 coins and a price of 60, 7 are affordable, but an `itemCount` of 5 ends the slider
  // there. With 50 coins 0 are affordable; the slider's maximum is still taken as 1, which keeps
  // it from falling below the minimum, and the price is shown as not affordable.
  const double affordable = price > 0 ? std::floor(coins / price) : kMost;
  showPriceEnough(*price_, affordable >= 1);
  slider_->initData(
      {.maxValue = std::min(goods_["itemCount"].num(kMost), std::max(1.0, affordable)),
       .minValue = 1,
       .curValue = count_});
}

void allianceCompetitionShopSingleBuy::countChanged(double count) {
  count_ = count;
  price_->setText(thousandsText(count * goods_["pay"].num()));
}

// A count the slider finds too low leaves the window open; every other case closes it, even if no
// handler is set.
void allianceCompetitionShopSingleBuy::buy() {
  if (slider_->isTooLow()) return;
  if (count_ <= 0)
    VornDShowMsgTip(i18n("common_text_2632"), itemDesRead::getIcon(goods_["itemID"], true));
  else if (handler_)
    handler_(count_);
  closePanel();
}
