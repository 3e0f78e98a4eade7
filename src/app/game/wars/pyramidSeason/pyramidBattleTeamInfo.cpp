// The player's team in the post-season, and when it fights next.
#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/markupText.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/widgets/talkText.h"
#include "app/constdef/errDef.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/base/keepAsking.h"
#include "app/state/contests/pyramidWar/pyramidNewPostSeasonWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidSchedule.h"
#include "app/state/contests/pyramidWar/pyramidWarltCtrl.h"

namespace {

// Shows one team's data and lets the player leave the team while sign-up lasts. initData() reads
// the team from its argument and the state of the season from the shared controller, writes the
// labels and spreads the rows over a fixed band. Messages drive the rest: new team data run
// initData() again on the open panel, and a changed season or alliance state makes reqMyTeamData()
// ask for them. Leaving goes through a question, a request and its answer, which closes the panel.
constexpr double kRowsTop = 480, kRowsRoom = 260;

pyramidNewPostSeasonWarCtrl& postSeason() { return module<pyramidNewPostSeasonWarCtrl>(); }

}  // namespace

class pyramidBattleTeamInfo : public touchBaseView {
 public:
  void ctor(const Args&) override {
    showTitle(*this, i18n("Seasonfight_text_51"));
    bindClick(*quit_, [this] { onBtnExitTeam(); });
  }

  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDBATTLE_HC_MY_BATTLE_TEAM_DATA_GOTTON",
                    [this](const Table& m) {
                      const Value team = m["myTeamData"];
                      // Nothing and an empty table differ: the first leaves the panel as it is,
                      // the second closes it.
                      if (team.isNothing()) return;
                      if (team.table().isEmpty())
                        return closePanel();  // the player isn't in a team any more
                      initData({team});
                    });
    // The season's progress changes what the player can do and what is known of the team.
    VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDBATTLE_HC_WARSTATE_CHANGE", [this](const Table&) {
      // initData() stored the state it drew with, so a message that brings no new state causes no
      // request.
      if (postSeason().getPostSeasonWarState() != shownState_) reqMyTeamData();
    });
    VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDBATTLE_HC_ALLIANCE_STATE_CHANGE",
                    [this](const Table&) { reqMyTeamData(); });
    VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDBATTLE_HC_QUIT_TEAM",
                    [this](const Table& m) { onQuitMyTeamRsp(m); });
  }

  void initData(const Args& data) override {
    const PyramidTeamData team = data[0];
    const int state = postSeason().getPostSeasonWarState();
    shownState_ = state;
    const bool isSigningUp = state == ePyramidWarState::APPLY_ING;
    node().at("Sprite_Alliance_Flag").showFrame(allianceDesRead::getFlagIcon(team.flag()));
    Text& name = node().at<Text>("Text_Alliance_Name_Value");
    name.setText(VornDWrapAllianceName(team.abbr(), team.name()));

    // While sign-up lasts, a rank of 0 means there is none yet, and the member count is held back
    // along with it. In later states a 0 is written out as a number.
    const bool isRanked = team.nJoinRank() != 0 || !isSigningUp;
    setChildText(node(), "Text_Power_Rank_Value",
                 isRanked ? std::to_string(team.nJoinRank()) : i18n("Seasonfight_text_41"));
    setChildText(node(), "Text_Member_Num_Value",
                 isRanked ? std::to_string(team.outMember()) : i18n("Seasonfight_text_72"));
    setChildText(node(), "Text_Team_Region_Value",
                 team.bDrawArea() ? std::to_string(team.nAreaId()) : i18n("Seasonfight_text_55"));
    setChildText(node(), "Text_Team_Group_Value",
                 i18n(pyramidWarltCtrl::getGroupNameByGroupID(team.nGroupId())));
    const bool isOut = postSeason().getMyAllianceState() == ePyramidWarCsAState::FINISH;
    // Empty if the alliance is out or nextMatch() finds nothing; both labels are then cleared, so
    // an earlier time doesn't linger after an update.
    const auto next =
        isOut ? std::nullopt
              : pyramidSchedule::nextMatch(team.nGroupId(), serviceFunctions::systemTime());
    setChildText(node(), "Text_Next_Battle_Time_Key", next ? i18n("Seasonfight_text_73") : "");
    setChildText(node(), "Text_Next_Battle_Time_Value",
                 next ? pyramidSchedule::dateText(*next) : "");

    quit_->setVisible(isSigningUp);
    setChildText(
        node(), "Text_Tip",
        isSigningUp ? "" : i18n("Seasonfight_text_56") + "\n" + i18n("Seasonfight_text_74"));
    placeRows(state != ePyramidWarState::CS_DRAW_LOTS && state != ePyramidWarState::CHAMPIONSHIP);
  }

  void reqMyTeamData() {
    keepAsking(*this, [] { return postSeason().reqPwHcGetMyBattleTeam(); });
  }

 private:
  // The area no longer matters in the championship. Without it the other rows are spread out.
  void placeRows(bool hasArea) {
    // Has to come before the loop, which skips hidden rows without moving y.
    node().at("Node_Team_Region").setVisible(hasArea);
    // The divisor is the number of visible rows. Five get a step of 52 and stand at 454, 402, 350,
    // 298 and 246; four get 65 and stand at 447.5, 382.5, 317.5 and 252.5. Starting half a step
    // down leaves the same space at both ends of the band. A row added to the loop needs new
    // divisors.
    const double step = kRowsRoom / (hasArea ? 5 : 4);
    double y = kRowsTop - step / 2;
    for (const char* row : {"Node_Power_Rank", "Node_Member_Num", "Node_Team_Region",
                            "Node_Team_Group", "Node_Next_Battle_Time"}) {
      Node& line = node().at(row);
      if (!line.isVisible()) continue;
      line.setY(y);
      y -= step;
    }
  }

  void onBtnExitTeam() {
    // Agreeing sends the request and leaves the panel open; onQuitMyTeamRsp() closes it once the
    // answer is there.
    VornDShowMsgBox(i18n("Seasonfight_tips_03"), i18n("common_text_204"), {},
                    onYes(own([] { postSeason().reqPwHcQuitTeam(); })));
  }

  void onQuitMyTeamRsp(const Table& message) {
    // Closes whatever the answer says; the tip appears for a success alone.
    closePanel();
    if (message["err"] == gErrDef::Err_None) VornDShowMsgTip(i18n("Seasonfight_text_57"));
  }

  int shownState_ = 0;  // ePyramidWarState
  Child<Button> quit_{this, "Button_Confirm"};
};

VIEW_CLASS(pyramidBattleTeamInfo, .height = 1136);
VIEW_OPERATION(pyramidBattleTeamInfo, reqMyTeamData);

namespace {

// Sets the shared state first, as initData() reads it there. The keys in progress are laid over
// the default team, so signingUp replaces the rank of 57 by 0.
Args teamIn(int state, const Table& progress) {
  postSeason().setState(state);
  PyramidTeamData team(Table{{"flag", 4},
                             {"abbr", "SUN"},
                             {"name", "Keepers of the Morning"},
                             {"outMember", 18},
                             {"nJoinRank", 57},
                             {"nAreaId", 6}});
  team.table.merge(progress);
  return {team};
}

}  // namespace

VIEW_SAMPLE(pyramidBattleTeamInfo, [] {
  return teamIn(ePyramidWarState::DOUBLE_LOST, {{"bDrawArea", true}, {"nGroupId", 2}});
});
VIEW_PHASE(pyramidBattleTeamInfo, signingUp, [] {
  return teamIn(ePyramidWarState::APPLY_ING, {{"nJoinRank", 0}});
});
// The area is drawn, yet its row is hidden in this state, so this phase shows the four rows spread
// out.
VIEW_PHASE(pyramidBattleTeamInfo, championship, [] {
  return teamIn(ePyramidWarState::CHAMPIONSHIP, {{"bDrawArea", true}, {"nGroupId", 4}});
});
