/*
 * Lets the player choose a count and then buys for the player or stocks the alliance's shop.
 * initData must come first: it stores the item, currency and time limit that the other methods
 * read. showMost sets the slider's range, the slider reports back through payGoldChange, and onBuy
 * acts on the needBuy kept there. Messages about points or stock lead through refresh to showMost
 * again. Stocking may ask for confirmation in a box that outlives this one.
 */
#include "app/game/alliance/allianceShop/allianceShopSingleBuy.h"

#include <algorithm>
#include <cmath>

#include "app/common/device/settings.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/timeText.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/strings/numberText.h"
#include "app/common/widgets/timeTabs.h"
#include "app/constdef/edition.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/panelDef.h"
#include "app/facade/items/commonItems.h"
#include "app/game/alliance/allianceShop/alliancePoints.h"
#include "app/state/allianceWorks/allianceStore.h"
#include "app/state/items/itemDesRead.h"
#include "app/state/overall/publicRead.h"

VIEW_CLASS(allianceShopSingleBuy);
VIEW_SAMPLE(allianceShopSingleBuy, [] {
  // The offer ends 90000 seconds from now, that is in 25 hours, so the countdown has something to
  // show.
  const Table offer{{"endtime", serviceFunctions::systemTime() + 90000}};
  // The points would pay for floor(20000 / 3000) = 6, but the stock of 3 sets the limit.
  const Table item{{"itemID", 300103}, {"pay", 3000}, {"itemCount", 3}, {"timeinfo", offer}};
  return Args{Table{{"itemData", item}, {"totalPoint", 20000}}, gIDDef::ALLIANCE_HONOR};
});
VIEW_PHASE(allianceShopSingleBuy, stocking, [] {
  // Without timeinfo there is no countdown, and without itemCount only the points set the limit:
  // floor(20000 / 1500) = 13.
  const Table item{{"itemID", 200105}, {"pay", 1500}};
  return Args{Table{{"itemData", item}, {"totalPoint", 20000}}, gIDDef::ALLIANCE_SCORE};
});

namespace {

// The upper limit where neither stock nor price sets one.
constexpr double kMost = 9999;
constexpr double kIconScale = 0.6;  // the currency's icon, in the first edition
// The time of the last confirmation and whether its tick was set. confirm writes the two together
// and onBuy needs both to skip the question; they are kept per player.
constexpr const char* kConfirmed = "AllianceShopSingleBuy:useGoldTime01~integer";
constexpr const char* kIsSpared = "AllianceShopSingleBuy:useGoldIsSelect01~bool";

void buy(ItemId itemID, double count) {
  module<allianceStore>().reqAllianceStoreBuy(itemID.integer(), count);
}

// A free function and not a method, so that the handler in confirm can call it after the box has
// closed.
void stock(ItemId itemID, double count) {
  module<allianceStore>().reqAllianceItemShopBuy(itemID.integer(), count);
}

}  // namespace

void allianceShopSingleBuy::ctor(const Args&) {
  useController = true;
  showTitle(*this, i18n("common_text_282"));
  slider_ = extendedChild<commonSlider>(*this, "CCS_commonSlider_slider");
  slider_->setSliderCallBack([this](double count) { payGoldChange(count); });
  bindClick(node().at("Button_Buy"), own([this] { onBuy(); }));
}

void allianceShopSingleBuy::onMessageListener() {
  // The points and the stock may change while the box is open, for example by the late answer to an
  // earlier purchase.
  VornDAddMessages(
      this, {"MESSAGE_ALLIANCE_SCIENCE_POINT_UPDATE", "MESSAGE_ALLIACNE_GET_STORE_LIST_SUCCESS"},
      [this](const Table&) { refresh(); });
}

void allianceShopSingleBuy::initData(const Args& purchase) {
  // A copy, because refresh writes the new stock into it and the caller's table must stay as it
  // is.
  tableData = purchase[0]["itemData"].table().copy();
  type = purchase[1].integer();
  // May be something other than a table, which means that the offer has no time limit. The limit's
  // picture, its text and the countdown all depend on this test.
  timeinfo = tableData["timeinfo"];
  const bool isStore = isStorePurchase();
  const Value itemID = tableData["itemID"];
  node().at("Sprite_limit").setVisible(timeinfo.isTable());
  left_->setVisible(timeinfo.isTable());
  extendedChild<commonItems>(*this, "CCS_commonItems_item")->initData({{"itemID", itemID}});
  setChildText(node(), "Text_name", itemDesRead::getName(itemID));
  setChildText(node(), "Text_des", publicRead::getDes(itemID));
  notice_->setText(i18n(isStore ? "common_text_662" : "common_text_663",
                        {{"item", itemDesRead::getName(itemID)}}));
  Node& currency = node().at("Image_gold");
  currency.showFrame(isStore ? "Alliance_honor.png" : "Alliance_points.png");
  currency.setScale(gzym() ? 1 : kIconScale);
  showMost(purchase[0]["totalPoint"].num());
}

void allianceShopSingleBuy::refresh() {
  if (isStorePurchase()) {
    // Stays 0 if the good is no longer in the list, which closes the box just as a sold-out good
    // does. As in the shop's rows, a good without a count has one left.
    double stock = 0;
    for (const StoreGood& good : module<allianceStore>().getItemList())
      if (good.itemID() == tableData["itemID"].integer()) stock = good.itemCount().value_or(1);
    if (stock < 1) return closePanel();
    tableData.set("itemCount", stock);
  }
  // Asks for the points anew, as the number given to initData dates from the opening of the box.
  showMost(alliancePoints(type));
}

void allianceShopSingleBuy::showMost(double points) {
  const double price = tableData["pay"].num();
  // Rounded down to whole items: 20000 points at 3000 each pay for 6. A price of zero or less must
  // not be divided by, so the general limit applies.
  const double payable = price > 0 ? std::floor(points / price) : kMost;
  // The points never push the range below 1; only the stock or the purchase limit can do that.
  double most = std::min(tableData["itemCount"].num(kMost), std::max(1.0, payable));
  const auto limit = module<allianceStore>().getLimitGoodLeftBuyCount(tableData["itemID"]);
  // The purchase limit matters only in the store. Its notice takes the place of the usual one, so
  // just one of them is visible.
  const bool isLimited = isStorePurchase() && limit.isLimited;
  resNotice_->setVisible(isLimited);
  notice_->setVisible(!isLimited);
  if (isLimited) {
    resNotice_->setText(i18n_html("common_text_2842", Table{{"count", limit.count}},
                                  Table{{"count", Table{{"color", "#ffe27a"}}}}));
    // Comes last, so the smallest limit wins: a stock of 3 and 2 purchases left give 2.
    most = std::min(most, limit.count);
  }
  // If the player has already bought as many as allowed, the slider offers only 0.
  slider_->initData({.maxValue = most, .minValue = std::min(1.0, most), .curValue = needBuy});
}

// The slider's callback. It keeps the count for onBuy and shows the sum, for example 9000 for 3
// items at 3000.
void allianceShopSingleBuy::payGoldChange(double count) {
  needBuy = count;
  setChildText(node(), "Text_needPay", thousandsText(count * tableData["pay"].num()));
}

// Closes the box when a limited offer ends.
Tab allianceShopSingleBuy::tabMain() {
  return {
      {"s1",
       [this](Context& c) {
         if (!timeinfo.isTable()) return;
         auto format = [](double left) {
           return i18n("allianceShop_timeLimit_name", {{"var1", VornDConvertSecondToString(left)}});
         };
         // Named "s2" so that its end leads on to "s3", which closes the box. Without a time limit
         // it is not called, and the box stays open.
         c.call(VornDTabCountDown(timeinfo["endtime"].num(), *left_, format), "s2");
       }},
      {"s3", [this](Context&) { closePanel(); }}};
}

void allianceShopSingleBuy::onBuy() {
  // The only way out that keeps the box open; the branches below all end in closePanel.
  if (slider_->isTooLow()) return;
  // The count can be 0 when the purchase limit is used up. The player then gets a tip, and no
  // request is sent.
  if (needBuy <= 0) {
    VornDShowMsgTip(i18n("common_text_2632"), itemDesRead::getIcon(tableData["itemID"], true));
  } else if (isStorePurchase()) {
    buy(tableData["itemID"], needBuy);
  } else if (isNoMoreTipToday() && VornDConfigGet(kIsSpared, {.byUID = true}).isTrue()) {
    stock(tableData["itemID"], needBuy);
  } else {
    confirm();
  }
  closePanel();
}

// A stored time of 0 means that nothing was confirmed yet. The day is that of the server's time
// zone, so the question returns with the server's new day and not after 24 hours.
bool allianceShopSingleBuy::isNoMoreTipToday() {
  const double confirmed = VornDConfigGet(kConfirmed, {.byUID = true}).num();
  return confirmed != 0 && serviceFunctions::isSameDayByServerTimeZone(confirmed);
}

// Asks the officer to confirm what the alliance pays. The question stays open after this box has
// closed, so its handler must not use `this`.
void allianceShopSingleBuy::confirm() {
  // The highlight for the two numbers and the item's name; the rest of the sentence is white by
  // default.
  const Table bright{{"color", "#dbc704"}};
  auto shown = [&](const std::string& text) {
    return Value(Table{{"value", text}, {"color", bright}});
  };
  const std::string question = i18n_embed_html(
      "ZYM_common_text_4986", Table{{"s", bright}, {"__default", Table{{"color", "#FFFFFF"}}}},
      Table{{"num1", shown(thousandsText(needBuy * tableData["pay"].num()))},
            {"num2", shown(thousandsText(needBuy))},
            {"itemName", shown(itemDesRead::getName(tableData["itemID"]))}});
  // Item and count are copied into the handler, because onBuy closes this box as soon as confirm
  // returns.
  auto answered = [itemID = tableData["itemID"], count = needBuy](int result,
                                                                  commonPromptBox& box) {
    // Any other answer sends nothing and leaves the stored choice as it was.
    if (result != MSGBOX_CALLBACK_YES) return;
    VornDConfigSet(kConfirmed, serviceFunctions::systemTime(), {.byUID = true});
    // Written with each confirmation, ticked or not. Confirming without the tick thus cancels an
    // earlier one, and the next stocking asks again even on the same day.
    VornDConfigSet(kIsSpared, box.getIsNoMoreTipOptionChecked(), {.byUID = true});
    stock(itemID, count);
  };
  Handle<commonPromptBox> box =
      VornDShowMsgBox(question, i18n("common_text_204"), i18n("common_text_185"), answered,
                      {.isShowNoMoreTip = true, .isRichText = true});
  // The option starts without a tick, whatever was stored before, so it has to be chosen each time
  // the question appears.
  box->setNoMoreTipSelected(false);
  box->setNoMoreTipText(i18n("common_text_4452"));
}
