// What the buttons of the pyramid war's main screen do.
#include "app/common/device/coreHooks.h"
#include "app/common/device/sdkHooks.h"
#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/buttonText.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/touchBaseView.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/facade/city/buildLevel.h"
#include "app/facade/city/cityBuildings.h"
#include "app/facade/native/userSDKManager.h"
#include "app/facade/progress/screenOpenings.h"
#include "app/game/wars/pyramidWar/pyramidBattleMainView.h"
#include "app/game/wars/pyramidWar/pyramidBattleManager.h"
#include "app/game/wars/pyramidWar/pyramidBattleSignUp.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/queueCtrl.h"
#include "app/state/contests/pyramidWar/pyramidClientModule.h"
#include "app/state/contests/pyramidWar/pyramidNewPostSeasonWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidWarltCtrl.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "engine/scene/stage.h"

namespace {

// Connects the main screen's buttons to their actions: entering and leaving battles, choosing and
// managing teams, and opening related screens. Entering starts with a check of the phase, goes
// through popSelectMenu and a check of the player's team, and ends in enterWithTroops, which
// checks the troops and asks for confirmation before the request is sent. A tap on a team's tab
// goes to selectTeam, which clears the old opponent and requests the new one. Many refusals end in
// a short tip through tell().
constexpr int kTeams = 3, kPostSeasonTeam = 4;
constexpr double kTabTitle = 95;  // the width for a tab's title, between the tab's marks

pyramidWarCtrl& war() { return module<pyramidWarCtrl>(); }
pyramidNewPostSeasonWarCtrl& postSeason() { return module<pyramidNewPostSeasonWarCtrl>(); }

// Returns void, so a caller that also returns void can write `return tell(...)` to show a tip and
// stop there.
void tell(const char* key, const Table& data = {}) { VornDShowMsgTip(i18n(key, data)); }

// Opens the hospital only if there is one and its queue is free. Otherwise a tip gives the reason
// and nothing opens.
void heal(bool hasHospital) {
  if (!hasHospital) return tell("quest_title_5017101");
  if (module<queueCtrl>().queryQueue(gQueueTypeDef::hostpital_queue))
    return tell("common_text_768");
  openHospital();
}

void openPostSeason() { openPanel("pyramidBattlePostSeasonMain"); }

}  // namespace

void pyramidBattleMainView::bindButtons() {
  // Takes a pointer to a member function, so the actions bound through it must be methods of this
  // class without parameters. Actions that need an argument are bound with their own lambdas
  // below.
  auto bind = [this](const char* name, void (pyramidBattleMainView::*act)()) {
    bindClick(node().at(name), [this, act] { (this->*act)(); });
  };
  bind("Button_enter", &pyramidBattleMainView::btnEnterClick);
  bind("Button_enter_Ps", &pyramidBattleMainView::btnEnterPSClick);
  // Both exit buttons share a handler, since leaving sends the same request in either season.
  // Entering has two handlers because its checks and requests differ.
  bind("Button_exit", &pyramidBattleMainView::btnExitClick);
  bind("Button_exit_Ps", &pyramidBattleMainView::btnExitClick);
  bind("Button_signUp", &pyramidBattleMainView::btnSignUpClick);
  VornDAutoSizeButtonTextScale(&node().at("Button_exit"), 0.9, 0.9);
  bind("Button_manager", &pyramidBattleMainView::btnManagerClick);
  bind("Button_help", &pyramidBattleMainView::btnHelpClick);
  bind("Button_Join_Post_Season", &pyramidBattleMainView::onBtnJoinPostSeasonClick);
  bind("Button_Post_Season_Battle_Detail",
       &pyramidBattleMainView::onBtnPostSeasonBattleDetailClick);
  bind("Button_Draw", &pyramidBattleMainView::onBtnPostSeasonDrawClick);
  bind("Button_Integral_Help", &pyramidBattleMainView::onBtnIntegralHelpClick);
  // The palace opens when the answer arrives.
  bindClick(node().at("Button_Horor_Palace"), [] { postSeason().reqHCChampionHistory(); });
  for (auto [name, screen] : {std::pair{"Button_history", "pyramidBattleHistoryView"},
                              std::pair{"Button_price", "pyramidBattlePriceView"},
                              std::pair{"Button_otherOppo", "pyramidBattleOtherOppoView"},
                              std::pair{"Button_rank", "pyramidBattleFieldRank"}})
    bindClick(node().at(name), [screen = screen] { openPanel(screen); });

  // A tap on the opponent's flag shows more about them.
  for (Node* panel : {&*opponent_, &*battlefield_})
    bindClick(panel->at("Button_opponent"),
              [this] { openPanel("pyramidBattleOppoInfo", {selectedSlot()}); });

  Node& developers = node().at("Button_help_2");
  // The button is bound in either case but can be seen only in a beta build.
  developers.setVisible(sdkHooks().isBeta());
  bindClick(developers, [] { openPanel("pyramidBattleGMView"); });

  for (int i = 1; i <= kTeams; ++i) {
    Node& row = node().at("Node_SignUp_Info_" + std::to_string(i));
    Node& wanted = row.at("Button_wanted");
    // The tag is read at the tap and not here, so it may be set or changed after this binding. The
    // reference stays valid because the handler belongs to the button itself.
    bindClick(wanted, [this, &wanted] { btnWantedIntendClick(wanted.tag()); });
    row.at("Node_Wanted").setVisible(false);  // until it is known which team the player wants
    // Both panels have their own set of tabs. The handler remembers its panel, so that selectTeam
    // redraws the tabs that were tapped.
    for (Node* panel : {&*opponent_, &*battlefield_}) {
      Button& tab = panel->at<Button>("Button_Team_" + std::to_string(i));
      tab.setTag(i);
      tab.setTitle(i18n("new_battlefield_des_66", {{"num", " " + std::to_string(i)}}));
      VornDAutoScaleButtonText(&tab, kTabTitle);
      bindClick(tab, [this, i, panel] { selectTeam(i, *panel); });
    }
  }
  node().at("Node_SignUp_Info_Post_Season").at("Button_wanted").setVisible(false);
}

// ---- into the battle, and out of it

void pyramidBattleMainView::btnEnterClick() {
  if (phase_ != PyramidPhase::Fighting) return tell("common_text_3313");
  pyramidClientModule::popSelectMenu([this] {
    // Read inside the callback, so the team is checked against the data at the time popSelectMenu
    // calls back and not at the time of the tap.
    const int joined = war().getMyBattleData().value_or(Table())["joinNumber"].integer();
    // The selected tab must belong to the team that the player joined: with joinNumber 5, a tab
    // for slot 3 ends in the tip. Testing for a missing slot first matters, because 0 would
    // otherwise equal the 0 of a player without a team.
    if (!selectedSlot() || joined != selectedSlot() ||
        getCurrAllianceTeamState() != gRegularSeasonTeamState::TEAM_RUNNING)
      return tell("new_battlefield_des_16");
    enterWithTroops([] { return war().pyramidwarEnterReq(); });
  });
}

void pyramidBattleMainView::btnEnterPSClick() {
  if (phase_ != PyramidPhase::PostSeasonFighting) return tell("common_text_3313");
  pyramidClientModule::popSelectMenu([this] {
    // The appointment takes the place of the comparison of slots in btnEnterClick, so the selected
    // tab plays no part here.
    if (!postSeason().isSelfAppointToBattle()) return tell("new_battlefield_des_16");
    enterWithTroops([] { return postSeason().reqPwHcEnterBattleGround(); });
  });
}

// Enters the battle, unless the player has wounded soldiers or a rally is under way.
void pyramidBattleMainView::enterWithTroops(Fn<Request()> request) {
  const kingdomMapCtrl& map = module<kingdomMapCtrl>();
  if (module<armyCtrl>().getTotalWoundedArmyCount() > 0) {
    // Read when the question is shown and kept for the answer, so heal() works with this value.
    const bool hasHospital = gHasHospital();
    VornDShowMsgBox(i18n("common_text_3261"), i18n("common_text_402"), {},
                    onYes([hasHospital] { heal(hasHospital); }));
    return;
  }
  // Healing is offered only for the wounded that armyCtrl counts. A wounded army in the map's
  // queue just gets a tip, and so does a rally.
  if (map.kingdomMapCell.hasWoundedQueueArmy()) return tell("common_text_3498");
  if (map.isHasMassQueue()) return tell("common_text_3262");
  // The request is moved into the handler, which has to keep it after this function returns.
  // Nothing is sent unless the player confirms.
  VornDShowMsgBox(i18n("new_battlefield_des_75"), i18n("common_text_204"), {},
                  onYes(own([this, request = std::move(request)] {
                    VornDCreatrNewLoading(this);
                    request();
                  })));
}

void pyramidBattleMainView::btnExitClick() {
  // A rally blocks leaving just as it blocks entering.
  if (module<kingdomMapCtrl>().isHasMassQueue()) return tell("common_text_3352");
  VornDShowMsgBox(i18n("new_battlefield_des_44"), i18n("common_text_054"), i18n("common_text_185"),
                  onYes(own([this] {
                    VornDCreatrNewLoading(this);
                    module<kingdomMapCtrl>().reqExitAllianceWar();
                  })));
}

// ---- teams

void pyramidBattleMainView::btnWantedIntendClick(int slot) {
  // The minimum itself is enough: only a castle below APPOINT_MEM_CITYLV_MIN is refused.
  if (gGetCastleLv() < APPOINT_MEM_CITYLV_MIN)
    return tell("new_battlefield_des_11", {{"num", APPOINT_MEM_CITYLV_MIN}});
  const std::string time = i18n("new_battlefield_title_02",
                                {{"time", pyramidWarltCtrl::getMatchtimeDescForSignUp(slot)}});
  VornDShowMsgBox(i18n("new_battlefield_des_29", {{"time", time}}), i18n("common_text_204"), {},
                  onYes([slot] { war().regularSeasonSetIntendNumberReq(slot); }))
      ->setTextWarmming(i18n("new_battlefield_des_30"));
}

// Selects a team and requests its opponent. The tabs are locked until the answer arrives.
void pyramidBattleMainView::selectTeam(int tag, const Node& panel) {
  // Must be set before the request, since fillTabs uses selecedTag to pick the opponent when the
  // answer arrives.
  selecedTag = tag;
  updateButtons(tag, panel);
  // Hidden before the request, so that the previous team's opponent isn't seen under the new tab
  // during the wait.
  hideOpponent();
  initOppoInfoByState();
  req4OppoInfo();
}

void pyramidBattleMainView::btnSignUpClick() {
  if (pyramidBattleSignUp::checkRight()) openPanel("pyramidBattleSignUp");
}

void pyramidBattleMainView::btnManagerClick() {
  using namespace ePyramidWarState;
  if (!pyramidBattleManager::checkRight()) return;
  const int state = postSeason().getPostSeasonWarState();
  const int joined = war().getMyBattleData().value_or(Table())["joinNumber"].integer();
  const Table slots = pyramidClientModule::getSignUpInfo();
  // Becomes the position of the joined slot: slots 3 and 5 with joinNumber 5 give 2. It stays 0 if
  // the player has joined no team.
  int own = 0;
  for (int i = 1; i <= slots.size(); ++i)
    if (joined && slots[i].integer() == joined) own = i;
  // The post-season counts only while it is under way, and only if the alliance is in the
  // shortlist or has signed up.
  const bool isPostSeason =
      state != NOT_OPEN && state != WAIT_OPEN && state != END &&
      (postSeason().isMyAllianceInShortlist() || postSeason().isMyAllianceSignUp());
  // The first case that holds wins. A player of team 2 who is also appointed to the post-season's
  // battle gets tab 4; without the appointment it is tab 2. With neither, an alliance in the
  // post-season gets tab 4 and the others get tab 1.
  const int tab = postSeason().isSelfAppointToBattle() ? kPostSeasonTeam
                  : own                                ? own
                  : isPostSeason                       ? kPostSeasonTeam
                                                       : 1;
  Handle<basePanel> manager = VornDCreatePanel("pyramidBattleManager");
  manager->show();
  manager->call("initDefaultSelectedBtn", {tab});
}

// ---- the post-season

void pyramidBattleMainView::onBtnJoinPostSeasonClick() {
  // Without a team there is nothing to pass to the screen, so the button hides itself.
  // initMyBattleTeamData can show it again when a team arrives.
  if (myTeamDataInPs.table.isEmpty()) {
    tell("new_battlefield_des_32");
    node().at("Button_Join_Post_Season").setVisible(false);
    return;
  }
  openPanel("pyramidBattleTeamInfo", {myTeamDataInPs})->call("reqMyTeamData");
}

void pyramidBattleMainView::onBtnPostSeasonBattleDetailClick() { openPostSeason(); }

void pyramidBattleMainView::onBtnPostSeasonDrawClick() {
  // This opens the same screen as the detail button, but only for an officer.
  if (!pyramidClientModule::isMeOfficer()) return tell("Seasonfight_text_29");
  openPostSeason();
}

void pyramidBattleMainView::onBtnIntegralHelpClick() {
  Handle<basePanel> help = VornDCreatePanel("pyramidBattleIntegralHelpView");
  help->initData(Args{});
  help->call("reqMyTeamData");
  help->show();
}

// ---- help

void pyramidBattleMainView::btnHelpClick() {
  userSDKManager::showFAQSection(userSDKManager::FAQSectionType::PYRAMID_BATTLE);
  addDebugPanel();
}

void pyramidBattleMainView::addDebugPanel() {
  // Outside a beta build, a tap on help ends here with just the FAQ.
  if (!sdkHooks().isBeta()) return;
  openPanel("pyramidDeveloperPanel");
  initWarTime();
}
