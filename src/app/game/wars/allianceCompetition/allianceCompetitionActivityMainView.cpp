// The main screen of the alliance competition: the alliance's tier, and what the player can do now.
#include <optional>

#include "app/common/device/settings.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/session/debugTools.h"
#include "app/common/tabMachine/g_t.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/facade/account/gmCommands.h"
#include "app/game/wars/allianceCompetition/allianceCompetitionRankStarNode.h"
#include "app/game/wars/allianceCompetition/allianceCompetitionStatusNode.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/contests/allianceCompetitionRead.h"
#include "app/state/others/realmWorld.h"
#include "app/state/schedule/activityCenterUICtrl.h"
#include "engine/layout/timeline.h"
#include "engine/scene/stage.h"

// Works on a snapshot of the competition, `stateData` and `allianceData`, which `readData` takes.
// The snapshot picks a phase, and the phase's method fills the status node. When the status
// changes, `tabMain` takes a new snapshot and starts the phase's flow again.
class allianceCompetitionActivityMainView : public basePanelEx {
 public:
  void ctor(const Args& params) override;
  Tab tabMain() override;
  // Opens further windows only once this screen has opened, so that they lie above it.
  void endShow() override {
    // The flag is set with the first call, so showing the screen again opens no further windows.
    if (!std::exchange(hasOpened_, true)) firstOpenAni();
  }

 protected:
  // `basePanelEx` would fit the layout only to tall displays.
  void deviceFitOffset() override { basePanel::deviceFitOffset(); }

 private:
  void readData();
  void initView();
  void refreshView();
  void refreshRedPoint();
  void autoFit();

  void firstOpenAni();
  void autoOpenGroupBattle();

  // Ties a phase to what runs in it: `flow` is the name its flow is started under, `label` the
  // nickname the running flow gets, and `show` the method that fills the status node.
  struct Phase {
    int state;  // gAllianceCompetitionViewState
    const char *flow, *label;
    void (allianceCompetitionActivityMainView::*show)();
  };
  static const Phase kPhases[];
  Tab tabStatus();
  void showWarmUp();
  void showSignUp();
  void showPrepare();
  void showBattle();
  void showEnd();
  void showRound(const char* subTitle, int round);

  // Whether too few members have signed up for the alliance to take part.
  bool hasTooFew() const;

  CompetitionStatus stateData;
  // Empty when the module has no data of an alliance; `hasTooFew` then answers no.
  std::optional<Table> allianceData;
  // Whether the last season's group can be looked at. It shows the group button and lets the group
  // window open by itself.
  bool isShowHistory = false;
  bool hasOpened_ = false;
  Handle<allianceCompetitionRankStarNode> rankStarNode;
  Handle<allianceCompetitionStatusNode> ACStatusNode;
};

VIEW_CLASS(allianceCompetitionActivityMainView);

namespace {

constexpr const char *kNewMark = "Game:allianceCompetition:greenPoint~bool",
                     *kWelcomed = "AC:firstOpenAni~table",
                     *kGroupShown = "allianceCompetitionStatusNode:autoOpenGroupBattle~float";

// Puts the competition into a state for a sample of this screen. The windows that would open by
// themselves, the welcome and the group, stay closed.
Args in(int state, bool hasBye = false) {
  auto& league = module<allianceCompetitionCtrl>();
  league.setBye(hasBye);
  league.setState(state);
  // Writes the same settings that `firstOpenAni` and `autoOpenGroupBattle` read: the season counts
  // as welcomed, and the group as shown just now. The season is taken from the module, so the key
  // matches the one the screen will look up.
  VornDConfigSet(kWelcomed, Table{{std::to_string(league.getACStatusData().season()), true}},
                 {.byUID = true});
  VornDConfigSet(kGroupShown, serviceFunctions::systemTime(), {.byUID = true});
  return {};
}

}  // namespace

VIEW_SAMPLE(allianceCompetitionActivityMainView,
            [] { return in(gAllianceCompetitionState::PREPARE_1 + 1); });
VIEW_PHASE(allianceCompetitionActivityMainView, begin,
           [] { return in(gAllianceCompetitionState::NOT_OPEN); });
VIEW_PHASE(allianceCompetitionActivityMainView, signUp,
           [] { return in(gAllianceCompetitionState::APPLY); });
VIEW_PHASE(allianceCompetitionActivityMainView, fight,
           [] { return in(gAllianceCompetitionState::FIGHT_1); });
VIEW_PHASE(allianceCompetitionActivityMainView, bye,
           [] { return in(gAllianceCompetitionState::FIGHT_1, true); });
VIEW_PHASE(allianceCompetitionActivityMainView, closed,
           [] { return in(gAllianceCompetitionState::ACTIVITY_CLOSE); });

namespace {

// On displays higher than `kTallScreen`, `ctor` puts the content at a fixed height and `autoFit`
// lowers the parts around it by `kTallShift`. A display of exactly 1200 keeps the layout as it is.
constexpr double kTallScreen = 1200, kTallShift = 70, kTallContent = 266;

allianceCompetitionCtrl& league() { return module<allianceCompetitionCtrl>(); }
bool isMember() { return module<allianceMgr>().hasJoinAlliance(); }

}  // namespace

void allianceCompetitionActivityMainView::ctor(const Args&) {
  useController = true;
  // Opening the screen counts as having seen the news: the mark is cleared in the player's
  // settings and through the activity center, and then the message tells listeners to update their
  // flags.
  VornDConfigSet(kNewMark, false, {.byUID = true});
  module<activityCenterUICtrl>().sendClearNewMsg(gActivityTimeActivityID::ALLIANCE_COMPETITION);
  VornDSendMessage("MESSAGE_UI_CLIENTEVENT_NEW_FLAG_UPDATE",
                   {{"eid", gActivityTimeActivityID::ALLIANCE_COMPETITION}});
  // The data must be read before `initView`, whose `refreshView` already needs `isShowHistory`.
  readData();
  initView();
  league().reqGetInitData(true);
  if (Stage::get().display().height > kTallScreen) node().at("Node_content").setY(kTallContent);
}

void allianceCompetitionActivityMainView::readData() {
  stateData = league().getACStatusData();
  allianceData = league().getACAllianceData();
  // `find` gives null for a state that belongs to no phase, so the pointer is tested before it is
  // read. History is shown only in the warm-up, and not to an alliance with a bye.
  const int* phase = gAllianceCompetitionViewMap.find(stateData.state());
  isShowHistory = league().getHistoryRankMark() && !league().getByeMark() && phase &&
                  *phase == gAllianceCompetitionViewState::warmUp;
}

// Creates the two nodes that the flows in `tabMain` write to, so it has to run before them.
void allianceCompetitionActivityMainView::initView() {
  rankStarNode = createView<allianceCompetitionRankStarNode>();
  node().at("Node_star").addChild(rankStarNode.node());
  ACStatusNode = createView<allianceCompetitionStatusNode>();
  node().at("Node_content").addChild(ACStatusNode.node());

  showTitle(*this, i18n("showdown_tips_001"));
  for (auto [button, screen] : {std::pair{"Button_group_info", "allianceCompetitionTotleRankView"},
                                {"Button_shop", "allianceCompetitionShopView"},
                                {"Button_group_rank", "allianceCompetitionGroupBattleView"}})
    bindClick(node().at(button), [screen = screen] { VornDCreatePanel(screen)->show(); });
  Node& next = node().at("Button_change");
  // The button that moves the competition on with a command is visible in debug builds or sessions
  // only, as `VornDIsDebug` decides.
  next.setVisible(VornDIsDebug());
  bindClick(next, [] { VornDDebugSendGmCmd("/lmzbs zt next"); });
  refreshView();
  refreshRedPoint();
  playTimeline(node(), "allianceCompetitionActivityMainView");
  autoFit();
}

// Depends on `isShowHistory`, so after a status change it must follow `readData`. The shop stays
// hidden while the kingdom stage is 0.
void allianceCompetitionActivityMainView::refreshView() {
  node().at("Button_group_rank").setVisible(isShowHistory);
  node().at("Button_shop").setVisible(league().getKingdomStage() != 0);
}

void allianceCompetitionActivityMainView::refreshRedPoint() {
  node().at("Image_shop_redPoint").setVisible(league().getReceiveStatusAndNum().isThere);
}

// The shift is relative to where the nodes are, so this may run only once for a screen: a second
// call would take a node from 500 past 430 to 360.
void allianceCompetitionActivityMainView::autoFit() {
  if (Stage::get().display().height <= kTallScreen) return;
  for (const char* name :
       {"Node_star", "Button_shop", "Button_group_info", "Button_group_rank", "Sprite_bg"}) {
    Node& moved = node().at(name);
    moved.setY(moved.y() - kTallShift);
  }
}

// Compares with the minimum for signing up: with a minimum of 10, 9 members are too few and 10 are
// enough. Without alliance data the answer is no, so callers that need an alliance ask `isMember`
// themselves.
bool allianceCompetitionActivityMainView::hasTooFew() const {
  return allianceData && (*allianceData)["members"].table().count() <
                             allianceCompetitionRead::getSignUpAllianceMinCount();
}

// ---- windows that open by themselves: the welcome once a season, otherwise the group once a day

void allianceCompetitionActivityMainView::firstOpenAni() {
  // The setting is a table with the season's number as text for its key. Adding to a copy of it
  // keeps the entries of earlier seasons.
  Table welcomed = VornDConfigGet(kWelcomed, {.byUID = true}).table().copy();
  const std::string season = std::to_string(stateData.season());
  if (!welcomed[season].isTrue()) {
    welcomed.set(season, true);
    VornDConfigSet(kWelcomed, welcomed, {.byUID = true});
    VornDCreatePanel("allianceCompetitionWelcomeView")->show();
    // The welcome takes this opening for itself; the group can follow the next time the screen is
    // created.
    return;
  }
  // An alliance that cannot take part has no group worth opening, whatever the phase.
  if (hasTooFew()) return;
  using namespace gAllianceCompetitionViewState;
  const int phase = league().getStatusType();
  // A group opens by itself for a member whose alliance has an opponent, from preparation through
  // battle. Outside these phases only the history of the warm-up opens it.
  const bool isFighting =
      isMember() && !league().getByeMark() && (phase == prepare || phase == battle);
  if (isFighting || isShowHistory) autoOpenGroupBattle();
}

void allianceCompetitionActivityMainView::autoOpenGroupBattle() {
  const Value last = VornDConfigGet(kGroupShown, {.byUID = true});
  const double now = serviceFunctions::systemTime();
  // Nothing stored means that the group has never been shown, so there is no time to compare.
  // Otherwise the day is that of the server's time zone, not the device's.
  if (!last.isNothing() && serviceFunctions::isSameDayByServerTimeZone(last.num(), now)) return;
  VornDConfigSet(kGroupShown, now, {.byUID = true});
  VornDCreatePanel("allianceCompetitionGroupBattleView")->show();
}

// ---- the phases

const allianceCompetitionActivityMainView::Phase allianceCompetitionActivityMainView::kPhases[] = {
    {gAllianceCompetitionViewState::warmUp, "warm", "预热期",
     &allianceCompetitionActivityMainView::showWarmUp},
    {gAllianceCompetitionViewState::signUp, "sign_up", "报名期",
     &allianceCompetitionActivityMainView::showSignUp},
    {gAllianceCompetitionViewState::prepare, "prepare", "备战期",
     &allianceCompetitionActivityMainView::showPrepare},
    {gAllianceCompetitionViewState::battle, "battle", "战斗期",
     &allianceCompetitionActivityMainView::showBattle},
    {gAllianceCompetitionViewState::ended, "end", "服务器报错状态",
     &allianceCompetitionActivityMainView::showEnd},
};

// Starts the flow of the current phase and then listens for changes for as long as the screen's
// flow runs.
Tab allianceCompetitionActivityMainView::tabMain() {
  return {
      {"s1",
       [this](Context& c) {
         c.call(tabStatus(), "status_ctrl");
         c.registerMsg("MESSAGE_ALLIACNE_COMPETITION_STATUS_CHANGE", [this](Context& flow,
                                                                            const Table&) {
           // The old phase is stopped first, so that it doesn't run beside the new one under the
           // same name. The data is read next, because the buttons, the stars and the new phase
           // all draw from it.
           flow.abort("status_ctrl");
           readData();
           refreshView();
           flow.call(rankStarNode->tabRefreshView(allianceData.value_or(Table())), "refresh_star");
           flow.call(tabStatus(), "status_ctrl");
         });
         c.registerMsg(
             "MESSAGE_SERVER_EVENTCENTER_COMMONEVENT_REFRESH", [this](Context&, const Table& m) {
               // The message serves all activities, so others are passed over by the first id it
               // carries.
               if (m["activityID"][1].num() == gActivityTimeActivityID::ALLIANCE_COMPETITION)
                 refreshRedPoint();
             });
       }},
      {"event", g_t::empty_event},
  };
}

// Runs the flow of the current phase. In a state without a phase, the screen stays as it is.
Tab allianceCompetitionActivityMainView::tabStatus() {
  return {{"s1", [this](Context& c) {
             // The competition has finer states than this screen has phases; the map leads from
             // one to the other. For a state it lacks, the pointer is null and the loop skips all
             // phases.
             const int* state = gAllianceCompetitionViewMap.find(stateData.state());
             for (const Phase& phase : kPhases) {
               if (!state || phase.state != *state) continue;
               Tab flow{{"s1", [this, show = phase.show](Context&) { (this->*show)(); }}};
               // The ended phase only fills the node once and gets no `event` step. The flow is
               // then looked up again, and named only if it is found.
               if (phase.state != gAllianceCompetitionViewState::ended)
                 flow = flow.with({{"event", g_t::empty_event}});
               c.call(flow, phase.flow);
               if (Ref<Context> running = c.getSub(phase.flow)) running->setNickName(phase.label);
             }
           }}};
}

// Whoever has no alliance is told so first. A member sees the past battle if there is a ranking
// from before, and otherwise the time and the part for signing up.
void allianceCompetitionActivityMainView::showWarmUp() {
  namespace section = gACFunctionMap;
  if (!isMember())
    return ACStatusNode->initView({section::time, section::noAlliance}, "showdown_tips_030");
  if (league().getHistoryRankMark())
    return ACStatusNode->initView({section::past_battle}, "common_text_3054");
  ACStatusNode->initView({section::time, section::sign_up}, "showdown_tips_030");
}

void allianceCompetitionActivityMainView::showSignUp() {
  namespace section = gACFunctionMap;
  std::string subTitle = i18n("showdown_tips_013");
  if (!isMember()) return ACStatusNode->initView({section::time, section::noAlliance}, subTitle);
  // Branch 0 means that the player hasn't signed up for a lane yet. With another branch the screen
  // turns from signing up to the team, and a green note is added to the subtitle.
  if (league().getOwnSignBranch() == 0)
    return ACStatusNode->initView({section::time, section::sign_up}, subTitle);
  subTitle += " <font color=\"#5DFF32\">(" + i18n("showdown_tips_035") + ")</font>";
  ACStatusNode->initView({section::time, section::team_deploymemt}, subTitle);
}

void allianceCompetitionActivityMainView::showPrepare() {
  // The round in the title comes from the state, through a table separate from the one for
  // battles.
  showRound("showdown_tips_042", gACPrepareRound[stateData.state()]);
}

void allianceCompetitionActivityMainView::showBattle() {
  showRound("showdown_tips_120", gACBattleRound[stateData.state()]);
}

// Shared by preparation and battle, which differ in title and round. The order of the checks
// decides what is seen: an alliance with too few members that also has a bye is shown as failing
// to take part, not as having the bye.
void allianceCompetitionActivityMainView::showRound(const char* subTitle, int round) {
  namespace section = gACFunctionMap;
  if (!isMember())
    return ACStatusNode->initView({section::time, section::noAlliance}, "showdown_tips_037");
  // The number goes into the text here, so the status node is handed a finished title, while the
  // other cases pass a key.
  const std::string title = i18n(subTitle, {{"num", round}});
  if (hasTooFew()) return ACStatusNode->initView({section::time, section::partake_failure}, title);
  if (league().getByeMark()) return ACStatusNode->initView({section::bye}, "showdown_tips_124");
  ACStatusNode->initView({section::time, section::battle}, title);
}

// The only section is the one for the end; no time is shown with it.
void allianceCompetitionActivityMainView::showEnd() {
  ACStatusNode->initView({gACFunctionMap::ended}, "showdown_tips_187");
}
