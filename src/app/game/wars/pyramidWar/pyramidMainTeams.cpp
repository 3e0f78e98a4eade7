// The part of the pyramid war's main screen for the player's alliance: its slots, its teams, and
// what they are waiting for.
#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/common/nodes/layoutTimelines.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/game/wars/pyramidWar/pyramidBattleMainView.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/contests/pyramidWar/allianceWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidClientModule.h"
#include "app/state/contests/pyramidWar/pyramidNewPostSeasonWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidSchedule.h"
#include "app/state/contests/pyramidWar/pyramidWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidWarltCtrl.h"
#include "engine/widgets/checkBox.h"

namespace {

using namespace gRegularSeasonTeamState;

// Number of regular rows, named Node_SignUp_Info_1 to _3. The y tables are indexed with the row
// number minus 1, so they need at least this many entries.
constexpr int kTeams = 3;
constexpr Color kWhite{255, 255, 255};

// y of the slots and of the sign-up button while a fourth row, for the post-season, is shown. Both
// editions use these values.
constexpr double kFourSlots[] = {-96.67, -163.33, -230}, kFourSignUp = -164.33;

pyramidWarCtrl& war() { return module<pyramidWarCtrl>(); }
pyramidNewPostSeasonWarCtrl& postSeason() { return module<pyramidNewPostSeasonWarCtrl>(); }

std::string matchTimeText(const std::string& time) {
  return i18n("new_battlefield_title_02", {{"time", time}});
}

}  // namespace

// ---- the teams

void pyramidBattleMainView::initAllianceTeamState() {
  namespace Own = gRegularSeasonAllianceState;
  if (!module<allianceMgr>().hasJoinAlliance()) return;
  // Starts from nothing each time, because a slot that is skipped below must end up without an
  // entry.
  allianceTeamState.clear();
  const int own = war().regularSeasonAllianceState();
  const Value now = allianceQueueData["number"];
  // The queue's number is the slot whose turn it is. Without it the comparisons with `current`
  // below would mean nothing, so the alliance then doesn't count as battling.
  const bool isBattling = (own == Own::PREPARE || own == Own::RUNNING) && !now.isNothing();
  for (const Value& signedSlot : pyramidClientModule::getSignUpInfo().values()) {
    const int slot = signedSlot.integer(), current = now.integer();
    const auto match = war().isTeamNotMatch(slot);
    AllianceTeam team{.mAid = match.mAid};
    // Tested before isBattling, so a team without an opponent gets its entry even in NOT_MATCH or
    // while the queue has no number.
    if (match.isNotMatch && (own == Own::NOT_MATCH || own == Own::PREPARE || own == Own::RUNNING)) {
      team.teamState = TEAM_NOTMATCH;
    } else if (!isBattling) {
      continue;
    } else if (slot < current) {
      // Slots take their turns in ascending order. With slots 2, 5 and 7 and a current slot of 5,
      // team 2 has finished, team 5 is running or preparing, and team 7 is preparing.
      team.teamState = TEAM_FINISH;
    } else if (slot == current) {
      team.teamState = own == Own::RUNNING ? TEAM_RUNNING : TEAM_PREPARE;
      team.time = nowTimeLeft.value_or(0);
    } else {
      // While the current team is fighting, `nowTimeLeft` runs to the end of its battle.
      team.teamState = TEAM_PREPARE;
      // Adds the gap between the two slots to the time left. During a battle that time runs to its
      // end and not its start, so one battle's length is taken off again. For example, with 600 s
      // left of a battle that lasts 1800 s and a gap of 7200 s, the wait is 600 + 7200 - 1800 =
      // 6000 s.
      team.time = nowTimeLeft.value_or(0) +
                  pyramidWarltCtrl::calculateNextBattleTime(current, slot) -
                  (own == Own::RUNNING ? PYRAMIDWAR_ALLIANCE_BATTLE_TIME : 0);
    }
    allianceTeamState[slot] = team;
  }
}

// Turns the selected tab, counted from 1, into the slot signed up under it. The result is 0 while
// no tab is selected, and callers treat 0 as "no slot".
int pyramidBattleMainView::selectedSlot() const {
  return selecedTag ? pyramidClientModule::getSignUpInfo()[selecedTag].integer() : 0;
}

// Returns a default team if the selected slot has no entry in allianceTeamState, so callers
// needn't check for one. It is a copy, and changing it doesn't affect the map.
pyramidBattleMainView::AllianceTeam pyramidBattleMainView::currentTeam() const {
  const auto found = allianceTeamState.find(selectedSlot());
  return found == allianceTeamState.end() ? AllianceTeam() : found->second;
}

// ---- opponents, by the state of the team that is shown

void pyramidBattleMainView::showOpponentTip(const Node& panel, const char* key) {
  setChildText(panel, "Text_NoMatchTip", i18n(key));
}

void pyramidBattleMainView::showUnmatchedTip(const Node& panel) {
  // An empty optional equals neither 0 nor -1, so without a known reason the tip keeps the text it
  // had.
  const std::optional<int> why = currentTeam().mAid;
  if (why == 0) showOpponentTip(panel, "new_battlefield_des_33");
  if (why == -1) showOpponentTip(panel, "new_battlefield_des_74");
}

// Runs with the server's reply or without one. Without it, only the times, the team states and the
// enter button are refreshed. The opponent's panels are filled and the loading sign is closed only
// once there is a reply.
void pyramidBattleMainView::initOppoInfoByState(const std::optional<Table>& reply) {
  const auto show = pyramidClientModule::getShowState();
  // The time left and the queue must be stored before initAllianceTeamState(), which computes each
  // team's state and time from them. currentTeam() in turn reads what that call has built.
  nowTimeLeft = show.left;
  allianceQueueData = show.queue;
  initAllianceTeamState();

  const AllianceTeam team = currentTeam();
  if (phase_ == PyramidPhase::Preparing || phase_ == PyramidPhase::Fighting) showTeamTime();
  initEnterBtnState();
  // Shows either the details or the note in their place, never both.
  auto showOpponent = [this](bool isKnown) {
    opponent_->at("Node_OppoPlayerInfo_NoMatchTip").setVisible(!isKnown);
    opponent_->at("Node_OppoPlayerInfo_Detail").setVisible(isKnown);
  };
  // Shows one of the three parts and hides the other two. Comparing with a string_view compares
  // the characters and not the pointers, so the caller may pass its own literal.
  auto showBattlefield = [this](std::string_view shown) {
    for (const char* part : {"Node_PrepareBattleFiled_Detail", "Node_EnterBattleFiled_Detail",
                             "Node_EnterBattleFiled_NoMatchTip"})
      battlefield_->at(part).setVisible(part == shown);
  };
  // All teams are still waiting for the draw here, so the state of the selected team plays no
  // part.
  if (reply && phase_ == PyramidPhase::SignedUp) {
    showOpponent(false);
    initOppoWaitMatchInfo();
    showOpponentTip(*opponent_, "new_battlefield_des_87");
  } else if (reply && phase_ == PyramidPhase::Preparing) {
    // TEAM_RUNNING has no case in this phase and leaves the panel as it is.
    switch (team.teamState) {
      case TEAM_PREPARE:
        showOpponent(true);
        initOppoInfo(*reply);
        break;
      case TEAM_NOTMATCH:
      case TEAM_FINISH:
        showOpponent(false);
        initOppoNotMatchInfo(*reply);
        if (team.teamState == TEAM_FINISH)
          showOpponentTip(*opponent_, "new_battlefield_des_34");
        else
          showUnmatchedTip(*opponent_);
        break;
    }
  } else if (reply && phase_ == PyramidPhase::Fighting) {
    // Belongs to the phase and not to a team, so it is shown whichever state the selected team is
    // in.
    battlefield_->at("Node_EnterBattleFiled_Button_Top_Part").setVisible(true);
    switch (team.teamState) {
      case TEAM_PREPARE:
        showBattlefield("Node_PrepareBattleFiled_Detail");
        initPrepareBattleFiledInfo(*reply);
        break;
      case TEAM_RUNNING:
        showBattlefield("Node_EnterBattleFiled_Detail");
        initEnterBattleFiledInfo(*reply);
        break;
      case TEAM_NOTMATCH:
      case TEAM_FINISH:
        showBattlefield("Node_EnterBattleFiled_NoMatchTip");
        initNotMatchBattleFiledInfo(*reply);
        if (team.teamState == TEAM_FINISH)
          showOpponentTip(*battlefield_, "new_battlefield_des_34");
        else
          showUnmatchedTip(*battlefield_);
        break;
    }
  }
  // The answer has arrived, whatever it says.
  if (reply) closeLoading();
  initWarTime();
}

// Hides the details of the opponent and the battle, which belong to the team selected before.
void pyramidBattleMainView::hideOpponent() {
  // The names come from both panels and are looked up from the root, so this works whichever of
  // the two is in use.
  for (const char* part : {"Node_OppoPlayerInfo_NoMatchTip", "Node_OppoPlayerInfo_Detail",
                           "Node_PrepareBattleFiled_Detail", "Node_EnterBattleFiled_Detail",
                           "Node_EnterBattleFiled_NoMatchTip"})
    node().at(part).setVisible(false);
  initCurrentBattleFieldNoTime();
  // While the alliance waits for the draw, the countdown stays, because it is the same for all
  // teams.
  if (phase_ != PyramidPhase::SignedUp) fillTimeTicket({}, "");
}

// Without a value it hides the ticket and ignores the key, which is why callers pass an empty one.
// With a value it shows the ticket and starts counting down from it, with `key` as the text around
// the time.
void pyramidBattleMainView::fillTimeTicket(std::optional<double> seconds, const char* key) {
  time_->setVisible(seconds.has_value());
  timeSheer_->setVisible(seconds && !isBattlefieldShown());
  if (!seconds) return;
  // The label calls this again as time passes, long after this method has returned, so the key is
  // copied into a string.
  txtTime->setTimeLast([key = std::string(key)](const std::string& time, double) {
    return i18n(key, {{"time", time}});
  });
  txtTime->beginTime(*seconds);
}

// Counts down to the beginning or end of the selected team's battle.
void pyramidBattleMainView::showTeamTime() {
  // The ticket is hidden for a team that has no opponent or has finished, as there is nothing left
  // to count down to.
  const AllianceTeam team = currentTeam();
  if (team.teamState == TEAM_PREPARE) fillTimeTicket(team.time, "common_text_3308");
  if (team.teamState == TEAM_RUNNING) fillTimeTicket(team.time, "common_text_3309");
  if (team.teamState == TEAM_NOTMATCH || team.teamState == TEAM_FINISH) fillTimeTicket({}, "");
}

// Shows the round of the regular season. The post-season has no such rounds.
void pyramidBattleMainView::initWarTime() {
  // Relies on the order of PyramidPhase: the phases of the post-season must stay at AreaDraw or
  // after it.
  const bool isInSeason =
      phase_ < PyramidPhase::AreaDraw && !module<allianceWarCtrl>().getIsPyramidPostSeasonBattle();
  // Players see the text of getDebugInfo() here, so a change to that text changes this screen. In
  // the post-season the label is emptied and not hidden.
  setChildText(node(), "Text_warTime", isInSeason ? war().getDebugInfo() : "");
  node().at("Text_warTime").setVisible(true);
}

// ---- signing up

void pyramidBattleMainView::fillSignUpRow(Node& row, int slot, const std::string& text) {
  // Fills one row for a slot, where 0 stands for an empty one: the box is unticked and no
  // animation is started. initSignUpInfo() uses it for the three regular rows and for the
  // post-season's row.
  Node& effect = row.at("Node_Effect_SignUp_Node");
  Node& flash = effect.at("Node_Effect");
  effect.at("Node_Effect_0").setVisible(slot != 0);
  effect.at<CheckBox>("CheckBox_IfSigneUp").setSelected(slot != 0);
  row.at<Text>("Text_time").setText(text);
  // Rows are filled again on a refresh. Stopping the old animation first keeps several from
  // running on the same node.
  effect.stopActions();
  if (!slot) return flash.setVisible(false);
  const auto animation = VornDCreatAnimation("pyramidBattleFieldSignUpEffectNode", &effect);
  // The callback can come after the row is gone, hence the weak reference. It hides the flash at
  // the end of the animation's loop.
  VornDSetFrameEventCallBack(animation.action.get(), {{"loopEnd", [flash = Weak<Node>(&flash)] {
                                                         if (flash) flash->setVisible(false);
                                                       }}});
  // insert() reports true only the first time a slot is added, so a slot flashes once and later
  // refreshes stay quiet. The set goes by slot number, not by row.
  if (ifHasInitSignUpInfo.insert(slot).second) flash.setVisible(true);
}

// Whether to show the row for the post-season. It is shown while the alliance still has a match
// there, except to members of the post-season's team who aren't officers.
bool pyramidBattleMainView::isPostSeasonRowShown() const {
  // The last condition fails only for a member who is appointed to the battle and isn't an
  // officer. Appointed officers and members who aren't appointed both pass.
  return postSeason().isPostSeasonOpenned() &&
         postSeason().getPostSeasonWarState() != ePyramidWarState::APPLY_ING &&
         postSeason().isMyAllianceSignUp() && postSeason().isMyAllianceInShortlist() &&
         postSeason().getMyAllianceState() != ePyramidWarCsAState::FINISH &&
         (!postSeason().isSelfAppointToBattle() || pyramidClientModule::isMeOfficer());
}

void pyramidBattleMainView::initSignUpInfo() {
  const Table slots = pyramidClientModule::getSignUpInfo();
  const bool isFour = isPostSeasonRowShown();
  for (int i = 1; i <= kTeams; ++i) {
    Node& row = node().at("Node_SignUp_Info_" + std::to_string(i));
    // The table of slots counts from 1 and the y tables from 0, hence `i` here and `i - 1` below.
    // Rows beyond the signed-up slots get 0 and are shown as empty.
    const int slot = slots[i].integer();
    fillSignUpRow(row, slot,
                  slot ? matchTimeText(pyramidWarltCtrl::getMatchtimeDescForSignUp(slot, true))
                       : i18n("new_battlefield_des_28"));
    row.at<Text>("Text_time").setTextColor(slot ? look().slot : look().emptySlot);
    row.setY(isFour ? kFourSlots[i - 1] : look().slots[i - 1]);
  }
  signUp_->setY(isFour ? kFourSignUp : look().signUp);
  if (isPage_) placeSignUpOfPage();

  Node& last = node().at("Node_SignUp_Info_Post_Season");
  last.setVisible(isFour);
  if (!isFour) return;
  // Looks for the next match of the alliance's lot group from the current server time. If the
  // schedule has none, the slot of getPyramidPostSeasonBattleField() is used instead.
  const auto next = pyramidSchedule::nextMatch(postSeason().getMyAllianceLotGroupId(),
                                               serviceFunctions::systemTime());
  const int slot =
      next ? pyramidWarltCtrl::slotAt(*next) : pyramidWarltCtrl::getPyramidPostSeasonBattleField();
  fillSignUpRow(
      last, slot,
      i18n("Seasonfight_text_53") + pyramidWarltCtrl::getMatchtimeDescForSignUp(slot, true));
  last.at<Text>("Text_time").setTextColor(kWhite);
  last.at("Image_Wanted_Selected").setVisible(postSeason().isSelfAppointToBattle());
}

// Selects the tab of the player's own team, or else the first tab. Doesn't change which opponent is
// shown.
void pyramidBattleMainView::selectOwnTeam() {
  const Table slots = pyramidClientModule::getSignUpInfo();
  // joinNumber is a slot and selecedTag is a position among the tabs. With slots 2 and 7 and a
  // joinNumber of 7, tab 2 is selected. With a joinNumber of 0 the player is in no team, and tab 1
  // stays.
  const int joined = war().getMyBattleData().value_or(Table())["joinNumber"].integer();
  selecedTag = 1;
  for (int i = 1; i <= slots.size(); ++i)
    if (joined && slots[i].integer() == joined) selecedTag = i;
  // Both panels have tabs, and both are updated so that they agree when the phase changes from one
  // to the other.
  updateButtons(selecedTag, *opponent_);
  updateButtons(selecedTag, *battlefield_);
}

// Selects the tab before it asks for the opponent, so that the request is made with the player's
// own team selected. Then it sets up the choice of a preferred slot in each row.
void pyramidBattleMainView::initIntendInfoOfMine() {
  const Table slots = pyramidClientModule::getSignUpInfo();
  const Table own = war().getMyBattleData().value_or(Table());
  const int wanted = own["intendNumber"].integer();
  selectOwnTeam();
  req4OppoInfo();

  for (int i = 1; i <= kTeams; ++i) {
    const int slot = slots[i].integer();
    Node& choice = node().at("Node_SignUp_Info_" + std::to_string(i)).at("Node_Wanted");
    // Until a slot is chosen, each signed-up row offers the button. Afterwards only the chosen row
    // keeps its mark. With slots 2 and 7 and a wanted slot of 7, row 1 shows nothing and row 2
    // shows the mark.
    const bool mayChoose = slot && !wanted, isChosen = slot && slot == wanted;
    choice.setVisible(mayChoose || isChosen);
    choice.at("Image_Wanted_Selected").setVisible(isChosen);
    Button& button = choice.at<Button>("Button_wanted");
    button.setVisible(mayChoose);
    // The tag carries the slot, not the number of the row.
    button.setTag(slot);
    button.setTitle(i18n("new_battlefield_title_23"));
  }
  initEnterBtnState();
}

// Dims the button for entering the battle unless the player may enter. A tap on the dimmed button
// tells why not.
void pyramidBattleMainView::initEnterBtnState() {
  if (phase_ != PyramidPhase::Fighting) return;
  const Table own = war().getMyBattleData().value_or(Table());
  // The test for a selected slot is needed because a player without a team has a joinNumber of 0,
  // which would otherwise match an empty selection.
  const bool mayEnter = selectedSlot() && own["joinNumber"].integer() == selectedSlot() &&
                        getCurrAllianceTeamState() == TEAM_RUNNING;
  // Touch is switched on here but never off, because the dimmed button still has to answer a tap.
  if (mayEnter) enter_->setTouchEnabled(true);
  enter_->setBright(mayEnter);
}

// Writes the selected slot's match time into the panel that the phase uses: the opponent's while
// signed up or preparing, the battlefield's while fighting. In other phases no text is written.
void pyramidBattleMainView::initCurrentBattleFieldNoTime() {
  const std::string text =
      matchTimeText(pyramidWarltCtrl::getMatchtimeDescForSignUp(selectedSlot()));
  if (phase_ == PyramidPhase::SignedUp || phase_ == PyramidPhase::Preparing)
    setChildText(*opponent_, "Text_Battle_Field_Time", text);
  if (phase_ == PyramidPhase::Fighting) setChildText(*battlefield_, "Text_Battle_Field_Time", text);
  battlefield_->at("Node_EnterBattleFiled_TimeNo").setVisible(phase_ != PyramidPhase::InBattle);
}
