#include "app/game/events/dailyQuests/dailyAwardTreasureDetail.h"

#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/rewardPopUps.h"
#include "app/common/dialogs/tips.h"
#include "app/common/effects/effectNodes.h"
#include "app/common/language/directionMarks.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/panels/panelTitle.h"
#include "app/facade/costs/costChecks.h"
#include "app/state/items/itemDesRead.h"
#include "engine/scene/action.h"
#include "engine/scene/secondTap.h"

VIEW_CLASS(dailyAwardTreasureDetail, .height = 960);
VIEW_SAMPLE(dailyAwardTreasureDetail, [] { return Args{Table{{"index", 1}, {"score", 20}}}; });
VIEW_PHASE(dailyAwardTreasureDetail, below, [] {
  return Args{Table{{"index", 3}, {"score", 100}}};
});

namespace {

double refreshPrice(const TreasureOffer& offer) { return offer.free() > 0 ? 0 : offer.cost(); }

}  // namespace

void dailyAwardTreasureDetail::ctor(const Args&) {
  showTitle(*this, i18n("daily_text_5"));
  item_ = extendedChild<rewardEventItem>(*this, "CCS_rewardEventItem_item");
  bindClick(*buy_, [this] { buy(); });
  bindClick(*refresh_, [this] {
    if (refreshGold_ > 0 && isNeedRefreshGoldTip_)
      return askForGold("common_text_2755", refreshGold_, [this] { requestRefresh(); });
    if (isSecondTap()) return;  // the player hasn't seen the first tap's result yet
    const bool isFree = refreshGold_ <= 0;
    requestRefresh();
    if (isFree) isNeedRefreshGoldTip_ = true;
  });
}

void dailyAwardTreasureDetail::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_MERIT_TREASURE_REFRESH", [this](const Table& m) {
    if (m["clientData"].integer() != record_.index()) return;
    VornDCloseLoading(this);
    // The new price applies immediately; the new offer is shown when the card has turned.
    refreshGold_ = refreshPrice(module<newDailyQuestCtrl>().getTreasureInfo(record_.index()));
    showRefresh();
    flip();
  });
  // The new day brings another offer.
  VornDAddMessage(this, "MESSAGE_UI_DAILYAWARD_REFRESH_EVENTS",
                  [this](const Table&) { initData({record_}); });
  VornDAddMessage(this, "MESSAGE_LORDINFO_UPDATE_BASE", [this](const Table&) { showRefresh(); });
  VornDAddMessage(this, "MESSAGE_MERIT_TREASURE_PURCHASED", [this](const Table& m) {
    if (m["clientData"].integer() == record_.index()) purchased(m["err"]);
  });
}

void dailyAwardTreasureDetail::initData(const Args& treasure) {
  record_ = PointTreasure(treasure[0]);
  const TreasureOffer offer = module<newDailyQuestCtrl>().getTreasureInfo(record_.index());
  refreshGold_ = refreshPrice(offer);
  updateItemAndDiscount(offer);
  showOffer(offer);
  showRefresh();
}

bool dailyAwardTreasureDetail::isReached() const {
  return record_.score() <= module<newDailyQuestCtrl>().getDailyPoint();
}

void dailyAwardTreasureDetail::updateItemAndDiscount(const TreasureOffer& offer) {
  item_->initData({{"itemID", offer.item()}});
  item_->hideItemCount();
  item_->setTouchOn(false);
}

void dailyAwardTreasureDetail::showOffer(const TreasureOffer& offer) {
  setChildText(node(), "text_item_name", itemDesRead::getName(offer.item()));
  setChildText(node(), "text_multValue",
               " " + i18n("common_text_1470", {{"num", _q("X")}, {"char", offer.num()}}));
  VornDToCenter(&node().at("Node_itemName"), 0, VornDFIsRA(), true);
  setChildText(node(), "text_ori_gold", Value(offer.price()).text());
  setChildText(node(), "text_cur_gold", Value(offer.offPrice()).text());
  node().at("line_red").setPosition(node().at("text_ori_gold").position());
}

void dailyAwardTreasureDetail::showRefresh() {
  const bool isPaid = refreshGold_ > 0;
  refresh_->setTitle(isPaid ? "" : i18n("common_text_911"));
  for (const char* part : {"label_gold", "icon_gold", "label_refresh"})
    refresh_->at(part).setVisible(isPaid);
  setChildText(*refresh_, "label_gold", Value(refreshGold_).text());
  setChildText(*refresh_, "label_refresh", i18n("common_text_911"));
}

void dailyAwardTreasureDetail::askForGold(const char* textKey, double gold, Fn<void()> act) {
  const auto offered = [index = record_.index()] {
    const TreasureOffer offer = module<newDailyQuestCtrl>().getTreasureInfo(index);
    return std::pair(offer.item(), offer.offPrice());
  };
  VornDShowMsgBox(i18n(textKey, {{"gold", gold}}), i18n("common_text_054"), "",
                  onYes(own([act = std::move(act), offered, asked = offered()] {
                    // After midnight the offer is no longer the one in the question.
                    if (offered() != asked)
                      return void(VornDShowMsgTip(i18n("ZYM_common_text_4949")));
                    act();
                  })),
                  {.align = Align::Center});
}

void dailyAwardTreasureDetail::requestRefresh() {
  isNeedRefreshGoldTip_ = false;
  if (!VornDEnoughGold(refreshGold_)) return;
  VornDCreatrNewLoading(this);
  module<newDailyQuestCtrl>().requestRefreshTreasure(record_.index());
}

void dailyAwardTreasureDetail::buy() {
  if (!isReached())  // a new day has begun
    return void(VornDShowMsgTip(i18n("common_text_2721", {{"score", record_.score()}})));
  const TreasureOffer offer = module<newDailyQuestCtrl>().getTreasureInfo(record_.index());
  askForGold("common_text_2702", offer.offPrice(), [this, offer] {
    if (!VornDEnoughGold(offer.offPrice())) return;
    VornDCreatrNewLoading(this);
    module<newDailyQuestCtrl>().requestBuyTreasure(record_.index());
  });
}

void dailyAwardTreasureDetail::purchased(const Value& err) {
  VornDCloseLoading(this);
  if (!(err == gErrDef::Err_None)) return;
  const TreasureOffer offer = module<newDailyQuestCtrl>().getTreasureInfo(record_.index());
  VornDMailGainItems({{Key::of(offer.item()), offer.num()}});
  Handle<dailyAwardTreasureDetail> alive(this);
  closePanel();
  VornDSendMessage("MESSAGE_UI_DAILYAWARD_REFRESH_TREASURES");
}

// Turns the card from the old offer to the new one.
void dailyAwardTreasureDetail::flip() {
  Node& panel = node().at("Panel_item");
  Node& name = node().at("Node_itemName");
  name.run(sequence({scaleTo(0.1, 0.5, 0.001), scaleTo(0.1, 1, -0.001)}));
  panel.run(sequence(
      {scaleTo(0.2, 1.3), scaleTo(13 / 60.0, 0.001, 1.3), [this, &panel, &name] {
         initData({record_});
         refilled();
         panel.run(sequence({scaleTo(4 / 60.0, 1.3), scaleTo(0.1, 1), scaleTo(0.1, 1.1),
                             scaleTo(8 / 60.0, 1), [this] { flipped(); }}));
         name.run(sequence(
             {scaleTo(0.1, 1), [this] { VornDResetEffectNode(&node().at("Node_particle")); }}));
       }}));
}
