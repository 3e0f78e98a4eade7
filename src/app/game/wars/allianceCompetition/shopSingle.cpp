/*
 * Shows one item of the shop with its price and remaining purchases, and leads a purchase from the
 * button to the request. initData() stores the goods that the later steps read: openBuyBox() hands
 * them to the dialog, whose chosen count comes back to shopCallback(), where price and balance are
 * checked before the exchange is requested. Creating a row also records the current round as
 * visited.
 */
#include "app/game/wars/allianceCompetition/shopSingle.h"

#include <algorithm>

#include "app/common/device/settings.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/activityDef.h"
#include "app/game/wars/allianceCompetition/allianceCompetitionShopSingleBuy.h"
#include "app/state/contests/allianceCompetitionCtrl.h"
#include "app/state/overall/publicRead.h"
#include "engine/widgets/button.h"

VIEW_CLASS(shopSingle);

namespace {

constexpr const char* kVisits = "AC:shopRedPoint~table";
constexpr double kItemScale = 1.182, kPriceGap = 6;

allianceCompetitionCtrl& league() { return module<allianceCompetitionCtrl>(); }

}  // namespace

// Notes that the player has seen the shop, which removes its badges.
void shopSingle::ctor(const Args&) {
  Table visits = VornDConfigGet(kVisits, {.byUID = true}).table().copy();
  // Visits are keyed by round, so a visit in one round doesn't count for the next.
  visits.set(std::to_string(league().getRound()), true);
  VornDConfigSet(kVisits, visits, {.byUID = true});
  // Sent after saving, so that receivers who read the setting find the new visit.
  VornDSendMessage("MESSAGE_SERVER_EVENTCENTER_COMMONEVENT_REFRESH",
                   {{"activityID", Table::list({gActivityTimeActivityID::ALLIANCE_COMPETITION})}});
  bindCellTap(node().at("Button_buy"), [this] { openBuyBox(); });
}

int shopSingle::left() const {
  // A limit of 5 with 2 bought leaves 3. If more were bought than the limit allows, the result is
  // 0, not negative.
  return std::max(0, goods_["itemLimit"].integer() - goods_["buyCount"].integer());
}

void shopSingle::initData(const Table& goods, ScrollView* scroll) {
  goods_ = goods;
  // initData() can run again for the same row; the item view is created once and then refilled.
  if (!item_) {
    item_ = createView<rewardEventItem>();
    item_->node().setScale(kItemScale);
    node().at("Node_reward").addChild(item_.node());
  }
  item_->initData({{"itemID", goods["itemID"]}});
  item_->setScroll(scroll);
  item_->hideItemCount(true);
  setChildText(node(), "Text_item_des", publicRead::getName(goods["itemID"]));
  setChildText(node(), "Text_coin_num", thousandsText(goods["pay"].num()));
  setChildText(node(), "Text_limit",
               i18n("showdown_tips_045",
                    {{"num", std::to_string(left()) + "/" + goods["itemLimit"].text()}}));
  // Has to follow the price text, whose width affects the centering.
  VornDToCenter(&node().at("Node_coin"), kPriceGap, VornDFIsRA());
  node().at<Button>("Button_buy").setEnabled(left() > 0);
}

void shopSingle::openBuyBox() {
  Handle<basePanel> box = VornDCreatePanel("allianceCompetitionShopSingleBuy");
  box->initData({Table{{"itemID", goods_["itemID"]},
                       {"pay", goods_["pay"]},
                       {"itemCount", left()},
                       {"itemLimit", goods_["itemLimit"]}},
                 league().getCurrencyNum()});
  box->show();
  box.as<allianceCompetitionShopSingleBuy>()->setHandle(
      own([this](double count) { shopCallback(count); }));
}

void shopSingle::shopCallback(double count) {
  const double price = goods_["pay"].num();
  // A price of 0 or less would pass the balance check below for any count.
  if (price <= 0) return (void)VornDShowMsgTip(i18n("notice_0170"));
  // Reads the balance again, since it may have changed while the box was open. With 100 in hand
  // and a price of 30, a count of 4 needs 120 and is refused; spending exactly everything is
  // allowed.
  if (league().getCurrencyNum() < count * price)
    return (void)VornDShowMsgTip(i18n("showdown_tips_044"));
  league().reqShopExchange(goods_["itemID"].integer(), count);
}
