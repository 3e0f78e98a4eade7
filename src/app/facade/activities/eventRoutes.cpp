/*
 * Turns a tap on an event into the screen or action that belongs to it. `singleClickEvent` logs
 * the tap, lets `go` pick the destination, then sends the message that clears the event's news.
 * `go` looks in `kRoutes` first, where events have functions of their own, then in `kScreens`,
 * where a panel name and perhaps one set-up call are enough, and last at a range of ids that share
 * one panel. The `Click` it returns tells whether the id was recognised and, for a route, what its
 * function returned.
 */
#include <algorithm>

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/mainSceneBase.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/alliance/mobilizationDef.h"
#include "app/constdef/analyticsDef.h"
#include "app/constdef/edition.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/facade/activities/clientEventMgr.h"
#include "app/facade/city/buildLevel.h"
#include "app/facade/city/cityBuildings.h"
#include "app/facade/native/userSDKManager.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/contests/playerMobilizationCtrl.h"
#include "app/state/schedule/activityCenterUICtrl.h"
#include "app/state/schedule/activityShowCtrl.h"

using namespace gACtivityCenterUIEnum;

namespace {

// Both ends belong to the range: 9000000 and 9000999 still open the common view, while 9001000
// needs an entry in one of the tables.
constexpr int kFirstCommonEvent = 9000000, kLastCommonEvent = 9000999;

// ---- events where a tap opens a screen, without conditions other than that the event is open

struct Screen {
  int id;
  const char* view;
  const char* setUp = nullptr;  // an operation of the screen, called before it shows
  // Has no effect unless `setUp` is given.
  int argument = 0;
};
// An id that is also in `kRoutes` never gets here, as `go` searches that table first. Events may
// share a view and differ in the argument: the two gold events open the same panel with style 1 or
// 2, and the daily goals pass their own id.
constexpr Screen kScreens[] = {
    {EXCHANGE_MALL, "eventExchangeStoreView"},
    {GROUP_BUY, "groupBuyView"},
    {PICK_LIGHT, "starLampView"},
    {RED_PACKAGE_ACTIVITY, "eventRedPackage"},
    {ABC_CLUB, "letterClubView"},
    {NOVICE_GIFT_ACTIVITY, "eventNoviceGift", "setClickType", 1},
    {BACK_GOLD_ACTIVITY_COST, "eventBackGoldView", "setStyle", 1},
    {BACK_GOLD_ACTIVITY_RECEIVE, "eventBackGoldView", "setStyle", 2},
    {FLOWER_ACTIVITY_RANK, "eventFlowerView"},
    {NEW_KING_RISES_ACTIVITY, "newKingRiseView"},
    {NEW_KING_RISES_ACTIVITY_NORMAL, "newKingRiseView"},
    {SNATCH_ACTIVITY, "winsTreasureView"},
    {CLICK_PRAISE, "clickPraiseView"},
    {MADELEINE_LOTTERY_ACTIVITY, "madelinPriceView"},
    {SIEGE_COMBAT, "eliminateGameReadyView"},
    {TREASUREBOWL_ACTIVITY, "eventTreasureBowl"},
    {RECHARGE_ALLIANCE_ACTIVITY, "eventRechargeAlliance"},
    {CASTLE_UPGRADE_ACTIVITY, "eventDevelopCastle"},
    {LUCKYDAY_ACTIVITY, "luckyDayEventView"},
    {KING_GROUP_BUY_ACTIVITY, "kingdomGroupBuyView"},
    {CONTINUE_RECHARGE, "rechargeSeriesView"},
    {CUMU_ACTIVITY, "totalActivityView"},
    {KING_RETURN_ACTIVITY, "eventKingReturn"},
    {START_WORK_REAWARD, "eventStartWorkBonus"},
    {DRAW_CARD_ACTIVITY, "drawCardView"},
    {DAILY_GOALS_KILL_NPC, "eventDailyTarget", "setActivityID", DAILY_GOALS_KILL_NPC},
    {DAILY_GOALS_TRAIN_ARMY, "eventDailyTarget", "setActivityID", DAILY_GOALS_TRAIN_ARMY},
    {DAILY_GOALS_COLL_RES, "eventDailyTarget", "setActivityID", DAILY_GOALS_COLL_RES},
};

void open(const Screen& screen) {
  Handle<basePanel> panel = VornDCreatePanel(screen.view);
  if (screen.setUp) panel->call(screen.setUp, {screen.argument});
  panel->show();
}

// ---- events with rules of their own. What each function returns becomes `Click::limit`.

// Whether the castle is below level `lv`. If so, tells the player the level that is needed, which
// fills `placeholder` in the text.
bool isCastleBelow(int lv, const char* textKey, const char* placeholder, const char* icon = "") {
  // A castle exactly at `lv` passes, without a tip.
  if (gGetCastleLv() >= lv) return false;
  VornDShowMsgTip(i18n(textKey, {{placeholder, lv}}), icon);
  return true;
}

// Returns false so that it can end a condition: `isCastleBelow(...) || shows(...)` is true just
// when the level stopped the player, and false once the panel has been opened.
template <class... Data>
bool shows(const char* view, const Data&... data) {
  openPanel(view, {Value(data)...});
  return false;
}

// If the castle is too low, the `||` stops after the tip, so the panel isn't opened and the result
// is true.
bool fromLevel6(const char* view, const char* icon) {
  return isCastleBelow(CASTLE_LV6_LIMITED, "common_text_2749", "lv", icon) || shows(view);
}

bool openHeroTrial() {
  return isCastleBelow(CASTLE_LV9_LIMITED, "common_text_1795", "num",
                       "#icon_activity_herotrial.png") ||
         shows("heroTrialView");
}

// Unlike `fromLevel6`, returns false even after the tip about the level, so this event doesn't
// report a limit.
bool openSignReward() {
  if (!isCastleBelow(CASTLE_LV6_LIMITED, "common_text_1795", "num")) shows("signRewardMainView");
  return false;
}

bool openWordCollection() {
  const Value openLevel = askModule("collectWordsAgCtrl", "getOpenLevel");
  // The module may have no level to give. That counts as not yet unlocked, so check it before
  // reading the number.
  if (!openLevel.isNothing() && openLevel.num() <= gGetCastleLv())
    return shows("crazyCollectionMainView");
  VornDShowMsgTip(i18n("common_text_2749", {{"lv", CASTLE_LV13_LIMITED}}));
  return true;
}

bool openMobilization() {
  const playerMobilizationCtrl& mobilization = module<playerMobilizationCtrl>();
  // The alliance matters just while results are being calculated. In any other status the task
  // view opens at once, even for a player without an alliance.
  if (mobilization.getActivityStatus().status() != gMobilizationActivityStatus::ACTIVITY_CALCULATE)
    return shows("allianceTaskView");
  // Serves only to fill the text. Whether the alliance took part is decided by `getCurAliStatus`,
  // not by counting members here.
  constexpr int kLeastMembers = 25;
  if (!module<allianceMgr>().hasJoinAlliance())
    VornDShowMsgTip(i18n("common_text_3692"));
  else if (mobilization.getCurAliStatus() == gMobiCurAliStatus::CUR_ALI_INVALID)
    VornDShowMsgTip(i18n("common_text_3558", {{"num", kLeastMembers}}));
  else
    shows("allianceTaskResult");
  // The two refusals above also end here, so they show a tip but don't count as a limit.
  return false;
}

// The castle stays visible behind the screen that changes its look, so the view moves there first.
bool openCastleDress() {
  // Must come before `openView` can run, or the new panel would be removed together with the old
  // ones.
  VornDRemoveAllPanelFromManager();
  auto openView = [] { openPanel(gzym() ? "zym_castleChangeView" : "castleChangeView"); };
  MainSceneBase* scene = MainSceneBase::running();
  sceneView* shown = scene ? scene->currentSceneShowView() : nullptr;
  // Read before `gGotoCastle` moves the view, so that the test below still tells where the player
  // came from. Without a running scene or a shown view the name is empty, and `openView` is called
  // directly.
  std::string viewName = shown ? std::string(shown->className()) : "";
  gGotoCastle(viewName, openView);
  // From the world map, `gGotoCastle` opens the view itself.
  if (viewName != "worldMapView") openView();
  return false;
}

// A locked kingdom level gives a tip and false, so the caller sees no limit.
bool openKingdomLevel() {
  if (askModule("kingdomLevelDataModuleAPI", "isUnlock").isTrue())
    return shows("worldKingdomLvView");
  VornDShowMsgTip(i18n("common_text_3968"));
  return false;
}

bool openLegendLord() {
  const activityShowCtrl& schedule = module<activityShowCtrl>();
  const int state = schedule.getStateByID(LEGEND_LORD);
  const int phase = schedule.getParamByID(LEGEND_LORD)["curState"].integer();
  // While the event is being prepared, the phase doesn't matter. Once it is open, ACTIVE leads to
  // the event and SETTLE to the other view; in any other combination the tap does nothing.
  if (state == gActivityState::PREPARE ||
      (state == gActivityState::OPEN && phase == ACTIVITY_STATE::ACTIVE))
    return shows("legendaryKingActivity");
  if (state == gActivityState::OPEN && phase == ACTIVITY_STATE::SETTLE) {
    Handle<basePanel> view = VornDCreatePanel("legendaryKingView");
    view->show();
    // This view gets its data after `show`, whereas `open` calls the set-up operation before it.
    view->call("init", {Table{{"viewType", 1}}});
  }
  return false;
}

struct Route {
  int id;
  // If true, `go` asks `judgeIsOpen` first; for a closed event the function isn't called and the
  // limit is false. If false, the function itself has to deal with a closed event.
  bool needsOpen;
  // A plain function pointer, so the lambdas in the table can't capture anything.
  bool (*go)();
};
constexpr Route kRoutes[] = {
    {STRONGEST_LORD, false, [] { return shows("eventTimeLimitFrm"); }},
    {ROME_ACTIVITY, false, [] { return shows("romanSoulReady"); }},
    {PYRAMID_BATTLE, false,
     [] {
       askModule("pyramidClientModule", "popSelectMenu");
       return false;
     }},
    {HERO_TRIAL, false, &openHeroTrial},
    {KINGDOM_BATTLE, false, [] { return shows("kingdomBattleReadyView"); }},
    {IOS_RANK, false, [] { return shows("deviceRankView"); }},
    {GROWUPFUND, false, [] { return shows("eventGrowupFund"); }},
    {ESCORT, true,
     [] {
       askModule("worldMapEscort", "req4escort");
       return false;
     }},
    {ALLIANCE_MOBILIZATION_ACTIVITY, true, &openMobilization},
    {SIGN_REWARD_ACTIVITY, true, &openSignReward},
    {PERSON_LIMITED_TIME_ACTIVITY, true,
     [] {
       return fromLevel6("eventPersonTimeLimitView",
                         "icon_activity_show_individual_competition.png");
     }},
    {DEVELOP_ARMAMENT_ACTIVITY, true,
     [] { return fromLevel6("eventDevelopArmyView", "icon_activity_show_Development_army.png"); }},
    {CRAZY_GET_POINT_ACTIVITY, true,
     [] { return fromLevel6("crazyIntegralMainView", "icon_activity_show_9001039.png"); }},
    {MONSTERPALACE_ACTIVITY, true,
     [] { return fromLevel6("evilPalaceReadyView", "icon_activity_show_dungeon.png"); }},
    {SEVENDAY_RECHARGE_ACTIVITY, false,
     [] {
       // False either way: `&&` stops if the offer is closed, and `shows` returns false if it is
       // open. A tap on a closed offer therefore has no visible answer from here.
       return askModule("rechargeGiftDataModuleAPI", "isSevenDaysOpen").isTrue() &&
              shows("eventSevenDays");
     }},
    {COLLECT_WORDS_ACTIVITY, true, &openWordCollection},
    {GORGEOUS_CASTLE_ACTIVITY, true, &openCastleDress},
    {SURPRISED_DROP, false,
     [] {
       return module<activityShowCtrl>().isSurprisedDropOpenOrPrepare() &&
              shows("eventSurpriseHarvest");
     }},
    {SERVER_EXP_DOUBLE_ACTIVITY, true, &openKingdomLevel},
    {LEGEND_LORD, false, &openLegendLord},
};

// An id found in a table is recognised even if its event is closed and nothing opens. An id that
// is neither listed nor in the common range gives an empty `Click`.
clientEventMgr::Click go(int eid) {
  auto hasId = [eid](const auto& entry) { return entry.id == eid; };
  auto route = std::find_if(std::begin(kRoutes), std::end(kRoutes), hasId);
  if (route != std::end(kRoutes))
    return {true, (!route->needsOpen || clientEventMgr::judgeIsOpen(eid, true)) && route->go()};
  auto screen = std::find_if(std::begin(kScreens), std::end(kScreens), hasId);
  if (screen != std::end(kScreens)) {
    if (clientEventMgr::judgeIsOpen(eid, true)) open(*screen);
    return {true};
  }
  if (eid < kFirstCommonEvent || eid > kLastCommonEvent) return {};
  // The id goes along as data, since all events of the range share this view. Whether the event is
  // open isn't checked here.
  shows("commonEventView", eid);
  return {true};
}

}  // namespace

clientEventMgr::Click clientEventMgr::singleClickEvent(int eid, const Value& entrance) {
  // Logged before `go` decides, so taps on closed or unknown events are counted too.
  userSDKManager::logEvent(TDonEvent::events_title,
                           Table{{"position", entrance}, {"eventid", eid}});
  Click click = go(eid);
  // Sent whatever `go` returned, even if no screen was opened.
  module<activityCenterUICtrl>().sendClearNewMsg(eid);
  return click;
}
