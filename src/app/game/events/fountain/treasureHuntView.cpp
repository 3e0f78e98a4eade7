/*
 * Builds the wells from the fountain's data and takes a wish from the tap to its result.
 * refreshChance() gives each well its contents, and a well reports a tap through huntCallBack(). A
 * free wish goes straight to send(), while a paid one waits in pending_ until the question and the
 * gold check are passed. send() moves the wish to current_, where the handlers of the server's
 * messages look up the well concerned. An answer with data ends in present(), which the second
 * edition replaces.
 */
#include "app/game/events/fountain/treasureHuntView.h"

#include "app/common/device/settings.h"
#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/layoutTimelines.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/city/guideDef.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/panelDef.h"
#include "app/facade/costs/commonResBanner.h"
#include "app/facade/costs/costChecks.h"
#include "app/facade/rewards/dropItem.h"
#include "app/state/activities/treviFountainCtrl.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/schedule/activityShowCtrl.h"
#include "engine/scene/secondTap.h"

VIEW_CLASS(treasureHuntView);
VIEW_SAMPLE(treasureHuntView, [] { return Args{}; });
// The activity is opened before the view exists, so the first harvestTime() already turns the
// effect on for the open wells.
VIEW_PHASE(treasureHuntView, festival, [] {
  module<activityShowCtrl>().setState(gActivityTimeActivityID::BUMPER_TREVIFOUNTAIN,
                                      gActivityState::OPEN);
  askModule("wishes", "addFree", {-5});
  return Args{};
});

namespace {

constexpr int kCoin = 500301;
// Both are saved per player. The first holds the time of the last yes, the second whether the
// question is to be skipped, and showCheckWindow() needs both to skip it.
constexpr const char *kConfirmed = "treasureHuntView:useGoldTime01~integer",
                     *kSpared = "treasureHuntView:useGoldIsSelect01~bool";

struct WellKind {
  int resid;
  const char* name;
};
// The position in this table links everything: entry 0 fills wells_[0], which makeWells() took
// from the child numbered 1. The table must have kWells entries, because getData() reads that
// many.
constexpr WellKind kKinds[] = {{gIDDef::FOOD_SAFE, "common_text_021"},
                               {gIDDef::WOOD_SAFE, "common_text_022"},
                               {gIDDef::IRON_SAFE, "common_text_023"},
                               {gIDDef::STEEL, "common_text_025"},
                               {gIDDef::MITHRIL_SAFE, "common_text_024"}};

treviFountainCtrl& fountain() { return module<treviFountainCtrl>(); }
double coins() { return module<backpackCtrl>().getItemCount(kCoin); }

}  // namespace

// The order matters. The wells must exist before they get their handler and before update(), which
// indexes wells_ up to kWells.
void treasureHuntView::ctor(const Args&) {
  isHideCurrentSceneView = true;
  bindBtnClose();
  bindClick(node().at("Button_help"), [] { VornDShowHelpMsgTip(i18n("common_text_431")); });
  bindClick(node().at("Button_useTool"), [this] { btnUseToolClick(); });
  bindClick(node().at("Button_witch"), [] { openPanel("witchAttackView"); });
  // freeText() returns text with colour markup, so the label has to read markup before update()
  // fills it.
  node().at<Text>("Text_free_count").setMarkup(true);
  initUi();
  banner_->node()
      .at("CCS_commonResBanner_title")
      .as<commonResBanner>()
      .setResources({gIDDef::FOOD, gIDDef::WOOD, gIDDef::IRON, gIDDef::MITHRIL, gIDDef::GOLD});
  makeWells();
  fitDevice();
  for (const Handle<treasureHuntSingle>& well : wells_)
    well->setHuntHandl([this](const Well& data, treasureHuntSingle& single) {
      return huntCallBack(data, single);
    });
  list_->setInnerSize(list_->size());
  update();
  VornDCreatAnimation("treasureHuntView", &node());
}

void treasureHuntView::initUi() {
  banner_ = extendedChild<commonFramTitle>(*this, "CCS_commonFramTitle_new");
  banner_->setBackgroundAndTitleVisible(false);
  banner_->runAnimation();
}

void treasureHuntView::makeWells() {
  for (int i = 1; i <= kWells; ++i)
    wells_.push_back(
        extendedChild<treasureHuntSingle>(*this, "CCS_treasureHuntSingle_" + std::to_string(i)));
}

// Shrinks the wells on short screens, so that they fit between the head and the bar.
void treasureHuntView::fitDevice() {
  // The room reaches from the top of the bar to the lower edge of the head, in world coordinates.
  // With 600 of room and a list 800 high, the scale is 0.75.
  const double low = node().at("Image_bar").worldBox().top();
  const double room = node().at("Image_head").worldBox().y - low;
  if (room >= list_->height()) return;
  list_->setScale(room / list_->height());
  // The middle of the gap is a world position, so it is converted to the parent's coordinates
  // first. With the bar's top at 200 and 600 of room, that is world y 500.
  list_->setY(list_->parent()->toNode({0, low + room / 2}).y);
}

void treasureHuntView::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_TREVIFOUNTAIN_MULTIPLE_SUCCESS",
                  [this](const Table& m) { receiveData(m); });
  VornDAddMessages(this,
                   {"MESSAGE_TREVIFOUNTAIN_REFRESH_MULTIPLE", "MESSAGE_ITEM_COUNT_CHANGE_BAG_BACK",
                    "MESSAGE_SERVER_EVENTCENTER_COMMONEVENT_REFRESH",
                    "MESSAGE_SERVER_MAINCITYVIEW_BUILDINFO_QUEUE_END"},
                   [this](const Table&) { refreshChance(); });
  VornDAddMessage(this, "MESSAGE_SERVER_SURPRISE_DROP_ITEM_GET",
                  [this](const Table& m) { receiveDropData(m["data"].table()); });
}

void treasureHuntView::onEnterPanel() {
  VornDSendMessage("MESSAGE_GUIDE_CHECK_MODULE", {{"guideModule", gGuideModule::WISH}});
  VornDSendMessage("MESSAGE_GUIDE_CHECK_MODULE_ZYM", {{"step", gGuideModuleStepCfg_zym::WISH}});
}

// The guide can point only to the first well's button. For other names it gets null.
Node* treasureHuntView::gameGuide_getTarget(std::string_view itemName, const Table&) {
  return itemName == "treasureHuntSingle" ? &wells_[0]->wishButton() : nullptr;
}

// ---- contents of the wells

std::array<Well, treasureHuntView::kWells> treasureHuntView::getData() {
  // Besides building the wells, this updates freeWishes_, so refreshChance() has to call it before
  // it reads that field.
  const Table data = fountain().getTreviFountainData();
  freeWishes_ = data["multipleTimes"].integer();
  std::array<Well, kWells> wells;
  for (int i = 0; i < kWells; ++i) {
    Well& well = wells[std::size_t(i)];
    well = {
        .resid = kKinds[i].resid, .needGold = TREASUREHUNT_MIN_GOLD_COST, .name = kKinds[i].name};
    const Value record = data["multipleResource"].table().byId(well.resid);
    // Without a record, the well stays locked, has no amounts and costs the minimum.
    if (!record.isTable()) continue;
    well.resper = record.table();
    well.isLocked = !VornDResIsLock(well.resid);  // true means open, despite the name
    // Only a missing price falls back to the minimum. A price of 0 in the record is kept.
    if (!record["gold"].isNothing()) well.needGold = record["gold"].num();
  }
  return wells;
}

std::string treasureHuntView::countText(double wishes) const {
  return i18n("common_text_4775", {{"num", thousandsText(wishes)}});
}

std::string treasureHuntView::freeText(int count) const {
  return i18n_html(
      "common_text_433", {{"count", count}},
      {{"count", Table{{"color", "#30F203"}}}, {"__default", Table{{"color", "#ffffff"}}}});
}

void treasureHuntView::refreshChance() {
  const std::array<Well, kWells> wells = getData();
  setChildText(node(), "Text_count_today", countText(fountain().getTodayAllFindRewardCount()));
  setChildText(node(), "Text_free_count", freeText(freeWishes_));
  // The coin button appears only once the free wishes are used up and at least one coin is in the
  // bag.
  node().at("Button_useTool").setVisible(freeWishes_ <= 0 && coins() > 0);
  showCoins(coins());
  for (int i = 0; i < kWells; ++i)
    wells_[std::size_t(i)]->initData(wells[std::size_t(i)], freeWishes_ > 0);
  // This comes after the wells have their new data, because harvestTime() asks each of them
  // whether it is locked.
  harvestTime();
}

void treasureHuntView::update() { refreshChance(); }

void treasureHuntView::harvestTime() {
  const bool isFestival =
      module<activityShowCtrl>().isActivityOpen(gActivityTimeActivityID::BUMPER_TREVIFOUNTAIN);
  for (const Handle<treasureHuntSingle>& well : wells_)
    if (!well->isLocked()) well->harvestEffect(isFestival);
}

void treasureHuntView::btnUseToolClick() {
  if (coins() > 0) openPanel("itemSingleUse", {Table{{"id", kCoin}, {"count", coins()}}});
}

// ---- wishing

void treasureHuntView::send(const Wish& wish) {
  // The wish is noted before the request goes out, since receiveData(), receiveDropData() and
  // limitReached() all find their well through current_.
  current_ = wish;
  VornDCreatrNewLoading(this);
  fountain().multiple(wish.resid, wish.gold);
}

treasureHuntView::Wish treasureHuntView::wishAt(const Well& well, treasureHuntSingle& single) {
  return {Handle<treasureHuntSingle>(&single), well.resid,
          well.resper ? (*well.resper)["resTotal"].num() : 0, well.needGold};
}

// Returns true only if the wish was sent during this call. The free wishes are read afresh from
// the fountain's data, not from freeWishes_.
bool treasureHuntView::huntCallBack(const Well& well, treasureHuntSingle& single) {
  Wish wish = wishAt(well, single);
  if (fountain().getTreviFountainData()["multipleTimes"].num() > 0) {
    // A price of 0 also marks the wish as free in current_, which the check for a second tap below
    // relies on.
    wish.gold = 0;
    send(wish);
    return true;
  }
  if (current_.gold == 0 && isSecondTap()) return false;  // the first tap used the last free wish
  // The box passes on only the player's answer, so the wish has to wait here until windowOkClick()
  // runs.
  pending_ = wish;
  return showCheckWindow(wish.gold);
}

// Asks before gold is spent on a wish. The player can turn the question off for the rest of the
// day.
bool treasureHuntView::showCheckWindow(double price) {
  // A setting that was never saved reads as 0 and counts as not today. Days follow the server's
  // time zone: after a yes at 23:50 there, a wish at 00:10 asks again.
  const double confirmed = VornDConfigGet(kConfirmed, {.byUID = true}).num();
  const bool isToday = confirmed != 0 && serviceFunctions::isSameDayByServerTimeZone(confirmed);
  if (isToday && VornDConfigGet(kSpared, {.byUID = true}).isTrue()) return goldForContinueSpecial();
  // The box may outlive this panel, hence the weak handle. The function returns false even if the
  // player agrees later, because nothing has been sent yet.
  Handle<commonPromptBox> box =
      VornDShowMsgBox(i18n("common_text_432", {{"num", price}}), i18n("common_text_204"), {},
                      [self = Weak<treasureHuntView>(this)](int result, commonPromptBox& answered) {
                        if (self && result == MSGBOX_CALLBACK_YES) self->windowOkClick(answered);
                      },
                      {.isShowNoMoreTip = true});
  // The option starts ticked, so a plain yes ends the questions for the day unless the player
  // unticks it.
  box->setNoMoreTipSelected(true);
  box->setNoMoreTipText(i18n("common_text_4452"));
  return false;
}

// The answer is saved before the gold is checked, so it counts even if the player can't pay.
void treasureHuntView::windowOkClick(const commonPromptBox& box) {
  VornDConfigSet(kConfirmed, serviceFunctions::systemTime(), {.byUID = true});
  VornDConfigSet(kSpared, box.getIsNoMoreTipOptionChecked(), {.byUID = true});
  goldForContinueSpecial();
}

// Both ways to a paid wish, with and without the question, end here. If gold is lacking, current_
// keeps the previous wish.
bool treasureHuntView::goldForContinueSpecial() {
  if (!VornDEnoughGold(pending_.gold)) return false;
  send(pending_);
  return true;
}

void treasureHuntView::receiveData(const Table& answer) {
  VornDCloseLoading(this);
  if (answer["data"].isTable()) {
    // The answer may be for a different well, if the player has left the fountain and come back in
    // the meantime.
    const std::array<Well, kWells> wells = getData();
    // If the answer fits current_, the amount noted at sending is kept. In a reopened view
    // current_.resid is 0, so an answer for wood matches index 1 and current_ is rebuilt from that
    // well's present data.
    for (std::size_t i = 0; i < kWells; ++i)
      if (wells[i].resid == answer["resourceType"].num() && wells[i].resid != current_.resid)
        current_ = wishAt(wells[i], *wells_[i]);
    return present(answer["data"]["must"].num(), answer["data"]["drop"].table());
  }
  // Other errors end here, with only the loading sign closed.
  if (answer["err"] != gErrDef::Err_TREVIFOUNTAIN_CAST_GOLD_TIMES_LIMIT) return;
  const bool isSteel = answer["resourceType"].num() == gIDDef::STEEL;
  VornDShowMsgTip(i18n(isSteel ? "common_text_3159" : "common_text_3160"));
  limitReached();
}

void treasureHuntView::limitReached() {
  // The well is empty if this view hasn't sent a wish and the answer brought no data.
  if (current_.well) current_.well->stop();
}

// Drops the items from the well of the last wish.
void treasureHuntView::receiveDropData(const Table& drop) {
  constexpr double kFar = 60, kDeep = 200, kUp = 0.2, kDown = 0.4;
  // Without a wish in this view there is no well to drop from. Otherwise the items start at the
  // well and end 200 lower, for example from y 700 to 500.
  if (!current_.well) return;
  const Point from = list_->inner().toWorld(wellPosition());
  VornDShowDropItem(drop, from, {from.x, from.y - kDeep}, 0, kFar, kUp, kDown);
}
