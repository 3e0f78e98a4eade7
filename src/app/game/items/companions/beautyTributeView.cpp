// The companions' shop. The player can have its goods replaced: free of charge after a waiting
// time, or earlier for gold.
#include <algorithm>

#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/markupText.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/timeText.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/messages/gameTimerManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/freshOffer.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/strings/numberText.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/panelDef.h"
#include "app/facade/city/buildLevel.h"
#include "app/facade/costs/costChecks.h"
#include "app/facade/costs/livePrice.h"
#include "app/facade/items/itemOffers.h"
#include "app/facade/items/rewardEventItem.h"
#include "app/state/base/constantRead.h"
#include "app/state/base/keepAsking.h"
#include "app/state/companions/beautyCtrl.h"
#include "app/state/companions/beautyltCtrl.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/overall/publicRead.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"

namespace {

constexpr double kTimeOut = 10;  // seconds that an answer may take
constexpr Color kShort{255, 17, 17}, kNote{175, 175, 175};
constexpr int kColumns = 4, kRows = 2;
constexpr double kMargin = 80, kTop = 480, kRowHeight = 180, kPriceGap = 5, kItemScale = 0.35;

class beautyTributeView : public touchBaseView {
 public:
  enum eReqType { info = 1, normal = 2, quick = 3 };

  void onMessageListener() override {
    VornDAddMessages(this,
                     {"MESSAGE_UI_BEAUTY_TRIBUTE_VIEW", "MESSAGE_UI_BEAUTY_REFRESH_DIVINE_COUNT",
                      "MESSAGE_LORDINFO_UPDATE_BASE"},
                     [this](const Table&) { refreshView(); });
  }
  void onEnterPanel() override {
    wait();
    // If there is no answer, the offers that are already known are shown.
    keepAsking(*this, [this] {
      return ctrl().reqRefreshTribute(info).then(own([this](const Answer& answer) {
        if (!answer.isDone()) refreshView();
      }));
    });
    node().after(kTimeOut, [this] {
      if (content_->children().empty()) refreshView();
    });
  }

 protected:
  void ctor(const Args&) override {
    coffeeItemId_ =
        parseNumber(constantRead::getValueByKey("BEAUTY_DIVINE_ITEM").text()).value_or(0);
    priceColor_ = fastCost().textColor();
    showTitle(*this, i18n("beauty_des_16"));
    node().at("Text_tip_no_item").setVisible(false);
    tip_->setTextColor(kNote);
    pattern_->setVisible(false);
    for (Node* button : {static_cast<Node*>(&*free_), static_cast<Node*>(&*fast_)})
      button->setVisible(false);
    bindClick(*free_, [] { ctrl().reqRefreshTribute(normal); });
    bindClick(*fast_, [this] { onFast(); });
    bindClick(node().at("Button_help"), [] {
      Handle<basePanel> table = VornDCreatePanel("buildMoreInfoPanel");
      table->call("initDataWithBeauty");
      table->show();
    });
    bindClick(node().at("Button_add"), [] { VornDShowBuyDivineView(); });
    refreshCoffeeCount();
  }

 private:
  struct Place {
    int tributeId = 0;
    FreshOffer offer;
  };

  static beautyCtrl& ctrl() { return module<beautyCtrl>(); }
  Text& fastCost() { return fast_->at<Text>("Text_cost"); }
  void wait() { VornDCreatrNewLoading(this, {.timeOut = kTimeOut}); }

  void refreshCoffeeCount() {
    node()
        .at<Text>("Text_count")
        .setText(i18n_html("common_text_155",
                           {{"member", module<backpackCtrl>().getItemCount(coffeeItemId_)},
                            {"total", beautyltCtrl::getMaxNumOneDay(gGetCastleLv())}},
                           {{"member", inColor("#33F300")}}));
  }

  void refreshView() {
    VornDCloseLoading(this);
    refreshCoffeeCount();
    refreshAt_ = ctrl().getNextRefreshTime();
    VornDManagerRemoveTimerByTarget(this);
    const bool isWaiting = refreshAt_ + 1 > serviceFunctions::systemTime();
    free_->setVisible(!isWaiting);
    fast_->setVisible(isWaiting);
    if (isWaiting) {
      showFastPrice();
      tick();
      if (remainTime_ > 0) VorndCreateTimer(this, [this](double) { tick(); });
    } else {
      tip_->setText(i18n("beauty_des_28"));
    }
    showGoods();
  }

  static double fastPrice() {
    return beautyltCtrl::getFastTributeCost(ctrl().getTodayQuickCount() + 1);
  }
  void showFastPrice() {
    Text& cost = fastCost();
    cost.setText(thousandsText(fastPrice()));
    cost.setTextColor(VornDEnoughGold(fastPrice(), true) ? priceColor_ : kShort);
    VornDToCenter(&fast_->at("Node_center"), kPriceGap, VornDFIsRA(), true);
  }

  void tick() {
    remainTime_ = std::max(0.0, refreshAt_ - serviceFunctions::systemTime());
    tip_->setText(i18n_html("beauty_des_19",
                            {{"time", VornDConvertSecondToStringNoDay(remainTime_)}},
                            {{"time", inColor("#14CD01")}}));
    if (remainTime_ > 0) return;
    VornDManagerRemoveTimerByTarget(this);
    wait();  // until the controller reports the next offers
  }

  void showGoods() {
    content_->removeAllChildren();
    int shown = 0;
    for (const TributeGoods& goods : ctrl().getAryTributes()) {
      if (goods.nLastCount() <= 0 || shown >= kColumns * kRows) continue;
      const double width = content_->width();
      const double x = kMargin + (width - 2 * kMargin) / (kColumns - 1) * (shown % kColumns);
      Ref<Node> cell = pattern_->clone();
      cell->setVisible(true);
      cell->setPosition(VornDFPosXForRight(x, width), kTop - kRowHeight * (shown / kColumns + 1));
      content_->addChild(cell);
      Place& place = places_[shown++];
      const int before = std::exchange(place.tributeId, goods.nTributeId());
      if (before != 0 && before != place.tributeId) place.offer.hasCome();
      showOne(*cell, place);
    }
    node().at("Text_tip_no_item").setVisible(shown == 0);
  }

  void showOne(Node& cell, Place& place) {
    const BeautyTribute goods = beautyltCtrl::getTributeData(place.tributeId);
    Handle<rewardEventItem> item = createView<rewardEventItem>();
    item->initData({{"itemID", goods.itemId()}, {"num", goods.itemCount()}});
    item->setClickedShowContent(true);
    cell.at("Node_rewardItem").addChild(item.node());
    Node& icon = cell.at("Sprite_gold");
    icon.showFrame(publicRead::getSIcon(goods.costId()));
    if (serviceFunctions::getIDType(goods.costId()) == gIDType::ITEM) icon.setScale(kItemScale);
    Text& cost = cell.at<Text>("Text_cost");
    cost.setText(thousandsText(goods.costCount()));
    if (!canBuy(goods, false)) cost.setTextColor(kShort);
    VornDToCenter(&cell.at("Node_center"), kPriceGap, VornDFIsRA(), true);
    bindClick(cell.at("Button_buy"), [this, goods, &place] { buy(goods, place); });
  }

  // Buys the goods, unless this is a quick second tap: after a purchase the next item appears in
  // the same place, and the tap isn't meant for that item.
  void buy(const BeautyTribute& goods, Place& place) {
    if (place.offer.isMeant() && canBuy(goods, true)) ctrl().reqBuyTribute(place.tributeId);
  }

  bool canBuy(const BeautyTribute& goods, bool needTip) {
    if (goods.costId() == gIDDef::GOLD) return VornDEnoughGold(goods.costCount(), !needTip);
    if (module<backpackCtrl>().getItemCount(goods.costId()) >= goods.costCount()) return true;
    if (!needTip) return false;
    if (goods.costId() == coffeeItemId_)
      VornDShowMsgBox(i18n("beauty_des_31", {{"item", publicRead::getName(coffeeItemId_)}}),
                      i18n("beauty_title_24"), {}, onYes([] { VornDShowBuyDivineView(); }));
    else
      VornDShowMsgTip(i18n("common_text_2512"));
    return false;
  }

  void onFast() {
    followPrice(VornDShowBuyBox(i18n("beauty_des_20"), fastPrice(), i18n("beauty_title_20"),
                                [](int result) {
                                  if (result == MSGBOX_CALLBACK_YES && VornDEnoughGold(fastPrice()))
                                    ctrl().reqRefreshTribute(quick);
                                },
                                {.canBuy = true, .costTime = remainTime_}),
                fastPrice);
  }

  Child<Button> free_{this, "Button_tribute"}, fast_{this, "Button_tribute_fast"};
  Child<Text> tip_{this, "Text_tip"};
  Child<Node> content_{this, "Panel_content"}, pattern_{this, "clone_Node_item"};
  double coffeeItemId_ = 0, refreshAt_ = 0, remainTime_ = 0;
  Color priceColor_;
  Place places_[kColumns * kRows];
};
VIEW_CLASS(beautyTributeView, .height = 960);
VIEW_SAMPLE(beautyTributeView, [] { return Args(); });

}  // namespace
