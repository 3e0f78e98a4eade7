// A player's way into the pyramid war and through it.
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/facade/native/userSDKManager.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/base/records.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/cityBase.h"
#include "app/state/contests/pyramidWar/pyramidNewPostSeasonWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidWarltCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/schedule/activityShowCtrl.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "app/state/world/worldMapDefine.h"
#include "clientTest.h"
#include "engine/widgets/button.h"

namespace {

namespace Season = gRegularSeasonState;
namespace Own = gRegularSeasonAllianceState;

pyramidWarCtrl& war() { return module<pyramidWarCtrl>(); }
pyramidNewPostSeasonWarCtrl& postSeason() { return module<pyramidNewPostSeasonWarCtrl>(); }

struct PyramidBattleMainViewTest : ClientTest {
  // Sets both sides of the regular season, the realm's and the alliance's, before the screen is
  // built. After the forget(), opened() speaks only of later taps. With NOT_APPLY the sign-up
  // stays as it was, so a test can set its own slots.
  void openIn(int season, int own) {
    if (own != Own::NOT_APPLY) war().setSignUpInfo({});  // the realm then signs up the usual slots
    war().setState(season, own);
    open("pyramidBattleMainView", {});
    step(0.2);
    forget();
  }
  // The cast is unchecked, so the name has to belong to a button. A dull button can still be
  // tapped, and some tests do so to read why it refuses.
  bool isBright(std::string_view name) { return static_cast<Button&>(node(name)).isBright(); }
};

// Goes the whole way in one sitting: from the list of events to the sign-up, to the wish for a
// slot and on to the running battle. The screen isn't reopened for the last part, so it has to
// follow the change of state by itself.
TEST_F(PyramidBattleMainViewTest, ThePlayerAsksForABattleAndEntersIt) {
  open("eventUIShowView");
  tap("Pyramid War");
  step(0.5);
  tap("Button_new");
  step(0.2);
  EXPECT_TRUE(reads("Signing up ends in 1d "));
  EXPECT_EQ(text(node("Node_SignUp_Info_1").at("Text_time")),
            "Match time: Saturday, 10:00 (UTC+3)");
  tap(node("Node_SignUp_Info_1").at("Button_wanted"));
  EXPECT_TRUE(reads("You can choose only once. Officers decide who joins the team."));
  tap("OK");
  step(0.2);
  EXPECT_TRUE(node("Node_SignUp_Info_1").at("Image_Wanted_Selected").isVisible());

  war().setState(Season::WAIT_APPLY_NEXT, Own::RUNNING);
  step(0.2);
  EXPECT_TRUE(reads("The battle ends in 01:00:00"));
  EXPECT_TRUE(isBright("Button_enter"));
}

TEST_F(PyramidBattleMainViewTest, ATeamIsOfferedWhenItIsKnownWhatThePlayerWants) {
  // Each answer takes two seconds. After one second the wish is unknown and no team may be
  // offered; after three the answer is there.
  replies({.seconds = 2});
  open("battleActivityMain");
  step(1);
  EXPECT_FALSE(isShown("Node_Wanted"));
  step(2);
  EXPECT_TRUE(isShown("Node_Wanted"));
}

// The second pass sets the post-season before the screen opens and leaves the regular season at
// NOT_APPLY, so the scores then come from the championship's match. Both passes start at 0 and
// need the ten minutes on the clock to grow.
TEST_F(PyramidBattleMainViewTest, TheScoresGrowWhileTheyAreWatched) {
  for (bool isPostSeason : {false, true}) {
    if (isPostSeason) {
      postSeason().setState(ePyramidWarState::CHAMPIONSHIP);
      postSeason().setAllianceState(ePyramidWarCsAState::RUNNING);
    }
    openIn(Season::WAIT_APPLY_NEXT, isPostSeason ? Own::NOT_APPLY : Own::RUNNING);
    for (const char* camp : {"Text_Oppo_Alliance_Combat_Blue", "Text_Oppo_Alliance_Combat_Red"})
      EXPECT_EQ(text(camp), "0");
    clock_.step(600);
    step(1.5);
    for (const char* camp : {"Text_Oppo_Alliance_Combat_Blue", "Text_Oppo_Alliance_Combat_Red"})
      EXPECT_NE(text(camp), "0");
  }
}

// Two things hold the player back, one after the other: first the wounded, then a rally. Each is
// removed in turn, and only the last attempt gets him in.
TEST_F(PyramidBattleMainViewTest, NobodyGoesWithWoundedSoldiers) {
  openIn(Season::WAIT_APPLY_NEXT, Own::RUNNING);
  tap("Button_enter");
  EXPECT_TRUE(reads("You have wounded soldiers. Heal them before you go."));
  tap("Heal now");
  step(0.1);
  // Choosing to heal leads away from the battle; it must not let him in on the side.
  EXPECT_FALSE(worldMapDefine::isInPyramid());

  module<armyCtrl>().cureWoundedArmyReq(module<armyCtrl>().getWoundedArmy().copy(),
                                        OPERATE_MODE::IMMEDIATELY);
  step(0.1);
  openIn(Season::WAIT_APPLY_NEXT, Own::RUNNING);
  tap("Button_enter");
  EXPECT_TRUE(reads("Wait until your rally has ended."));
  // Takes the marches away from the player by clearing their owner. The Table made here shares its
  // data with the march, so the change reaches the map's own list.
  for (const MarchQueue& march : module<kingdomMapCtrl>().getMapEventList())
    Table(march.table).set("uid", 0);
  tap("Button_enter");
  tap("OK");
  step(0.2);
  EXPECT_TRUE(worldMapDefine::isInPyramid());
}

TEST_F(PyramidBattleMainViewTest, APlayerWhoDemolishedTheFirstHospitalHealsInTheOthers) {
  Table buildings = playerCity().getBuildList();
  // Runs from the last building to the first, because a removal moves up those behind it. The
  // numbering starts at 1, so the loop ends before 0. Only the hospital with iid 0 goes; the
  // others are left to heal in.
  for (int i = buildings.size(); i > 0; --i)
    if (Building b = buildings[i]; b.bid() == BUILDID::HOSTPITAL && b.iid() == 0)
      buildings.remove(i);
  openIn(Season::WAIT_APPLY_NEXT, Own::RUNNING);
  tap("Button_enter");
  tap("Heal now");
  step(0.5);
  EXPECT_TRUE(reads("Hospital level 11"));
}

TEST_F(PyramidBattleMainViewTest, EveryButtonLeadsToItsScreen) {
  for (auto [button, screen] : {std::pair{"Button_history", "pyramidBattleHistoryView"},
                                {"Button_price", "pyramidBattlePriceView"},
                                {"Button_signUp", "pyramidBattleSignUp"},
                                {"Button_rank", "pyramidBattleFieldRank"},
                                {"Button_Horor_Palace", "pyramidBattleHororMain"}}) {
    // Starts anew for every button, so each is tapped on the main screen and not on the one that
    // the last button opened.
    begin();
    openIn(Season::APPLY_ING, Own::NOT_APPLY);
    tap(button);
    step(0.1);
    EXPECT_EQ(opened(), screen) << button;
  }
  begin();
  // The last two buttons are tried in states of their own: the other opponents when the alliance
  // got no match, the opponent when its battle is being prepared.
  openIn(Season::WAIT_APPLY_NEXT, Own::NOT_MATCH);
  tap("Button_otherOppo");
  EXPECT_EQ(opened(), "pyramidBattleOtherOppoView");
  begin();
  openIn(Season::WAIT_APPLY_NEXT, Own::PREPARE);
  tap("Button_opponent");
  EXPECT_EQ(opened(), "pyramidBattleOppoInfo(2)");
}

TEST_F(PyramidBattleMainViewTest, TheTeamsOpenWhereThePlayerFights) {
  // Gives the call that the tap recorded, with the number of the tab in it. openIn forgets earlier
  // calls, so each result belongs to one tap.
  auto openedTab = [this] {
    tap("Button_manager");
    step(0.1);
    return opened();
  };
  openIn(Season::APPLY_ING, Own::NOT_APPLY);
  EXPECT_EQ(openedTab(), "pyramidBattleManager.initDefaultSelectedBtn(1)");
  openIn(Season::WAIT_APPLY_NEXT, Own::PREPARE);
  // With the slots 1, 2 and 4, the player's slot 2 is the second team, and the manager opens at
  // its tab. With no sign-up it opened at the first.
  war().setSignUpInfo(Table::list({1, 2, 4}));
  EXPECT_EQ(openedTab(), "pyramidBattleManager.initDefaultSelectedBtn(2)") << "slot 2";
  // The championship's tab goes before the regular season's, although that season is in the same
  // state as before.
  postSeason().setState(ePyramidWarState::DOUBLE_LOST);
  openIn(Season::WAIT_APPLY_NEXT, Own::PREPARE);
  EXPECT_EQ(openedTab(), "pyramidBattleManager.initDefaultSelectedBtn(4)");
}

TEST_F(PyramidBattleMainViewTest, EachTeamHasItsTime) {
  openIn(Season::WAIT_APPLY_NEXT, Own::RUNNING);
  // Slot 4 belongs to the second team, and a 0 there leaves it without an opponent. The screen is
  // opened again to take this in.
  records("pyramidWar")["matches"].table().set("4", 0);
  open("pyramidBattleMainView", {});
  step(0.2);
  EXPECT_TRUE(reads("Match time: Saturday, 10:00-11:00"));
  EXPECT_TRUE(reads("The battle ends in 01:00:00"));
  // Looked up after the second opening, since the nodes of the earlier screen aren't the ones
  // shown now. The tabs are reached through their parent because other parts of the screen have
  // buttons of the same names.
  const Node& tabs = node("Node_EnterBattleFiled_Button_Top_Part");
  tap(tabs.at("Button_Team_2"));
  step(0.2);
  EXPECT_TRUE(reads("Nobody was left to fight this team."));
  EXPECT_FALSE(isShown("Node_time"));
  EXPECT_FALSE(isBright("Button_enter"));
  tap(tabs.at("Button_Team_3"));
  step(0.2);
  // Slot 7 begins a day after slot 2.
  EXPECT_TRUE(reads("The battle begins in 1d 00:00:00"));
  // The third team's battle is a day away and the player isn't in it, so the tap gives a reason
  // and doesn't enter.
  tap("Button_enter");
  EXPECT_TRUE(reads("You aren't in the team that fights now."));
}

// Title lengths and layouts differ, so two editions in three languages give six screens with two
// marked tabs each. The player's team has the joined mark, the next one the lock.
TEST_F(PyramidBattleMainViewTest, NoLockCoversTheNameOfATeam) {
  for (const char* edition : {"kest", "zym"})
    for (const char* language : {"ru", "pl", "fa"}) {
      begin({.edition = edition, .language = language});
      war().setState(Season::WAIT_APPLY_NEXT, Own::PREPARE);
      open("pyramidBattleMainView", {});
      step(0.2);
      for (auto [name, mark] : {std::pair{"Button_Team_1", "Commom_Team_Joined"},
                                std::pair{"Button_Team_2", "Commom_Team_Lock"}}) {
        auto& tab = static_cast<Button&>(node("Node_OppoPlayerInfo").at(name));
        // A mark that isn't shown could never cover anything in the player's eyes, so the overlap
        // is worth checking only once the mark is known to be there.
        ASSERT_TRUE(tab.at(mark).isShown());
        EXPECT_FALSE(tab.at(mark).worldBox().intersects(tab.title().worldBox()))
            << edition << " " << language << " " << name;
      }
    }
}

TEST_F(PyramidBattleMainViewTest, ATeamIsNotShownWithTheOpponentsOfTheLastTeam) {
  openIn(Season::WAIT_APPLY_NEXT, Own::RUNNING);
  EXPECT_TRUE(isShown("Text_Oppo_Alliance_Name_Red"));
  // Set after the opening, so the first team is complete and only the second has to wait. One
  // second later its answer is still on the way: the old name must be gone, but it's too early to
  // say that there is no match.
  replies({.seconds = 2});
  tap(node("Node_EnterBattleFiled").at("Button_Team_2"));
  step(1);
  EXPECT_FALSE(isShown("Text_Oppo_Alliance_Name_Red"));
  EXPECT_FALSE(isShown("Text_NoMatchTip"));
}

// The draw is the same for every team, so a team the player isn't in shows the same waiting text.
TEST_F(PyramidBattleMainViewTest, AllTeamsWaitForTheSameDraw) {
  openIn(Season::APPLY_ING, Own::APPLY_ED);
  tap(node("Node_OppoPlayerInfo").at("Button_Team_2"));
  step(0.2);
  EXPECT_TRUE(reads("Opponents are drawn in"));
}

TEST_F(PyramidBattleMainViewTest, AfterTheDrawNobodyIsToldToWaitForIt) {
  openIn(Season::APPLY_ING, Own::APPLY_ED);
  EXPECT_TRUE(reads("Your opponents are still being drawn."));
  war().setState(Season::WAIT_APPLY_NEXT, Own::PREPARE);
  // Any answer about the opponents is lost from here on, so the screen must leave the text about
  // the draw behind on the strength of the new state alone.
  replies({.isLost = true});
  step(1);
  EXPECT_TRUE(reads("The battle begins in"));
  EXPECT_FALSE(reads("Your opponents are still being drawn."));
}

TEST_F(PyramidBattleMainViewTest, TheTeamsComeBackAfterALostAnswer) {
  openIn(Season::WAIT_APPLY_NEXT, Own::RUNNING);
  const Node& tabs = node("Node_EnterBattleFiled_Button_Top_Part");
  // The third team is chosen while answers are lost. Its countdown still runs, since the time
  // follows from the slot, but entering stays barred.
  replies({.isLost = true});
  tap(tabs.at("Button_Team_3"));
  step(1);
  EXPECT_TRUE(reads("The battle begins in 23:59:")) << "that needs no answer";
  EXPECT_FALSE(isBright("Button_enter")) << "he is in another team";
  replies({});
  // Long enough for the lost request to be given up and another to be answered. About 36 seconds
  // have passed since the screen opened, so a countdown from one day still reads 23:59 and shows
  // that the third team is still the chosen one.
  step(35);
  EXPECT_TRUE(reads("The battle begins in 23:59:")) << "the chosen team's";
  tap(tabs.at("Button_Team_1"));
  step(0.2);
  EXPECT_TRUE(isBright("Button_enter"));
}

TEST_F(PyramidBattleMainViewTest, AnAnswerThatNeverComesBlocksNothing) {
  // Set before the screen opens, so the requests it makes while opening are already refused.
  replies({.refusal = gErrDef::Err_CONDITION_NOT_REACH});
  openIn(Season::WAIT_APPLY_NEXT, Own::RUNNING);
  tap("Button_history");
  EXPECT_EQ(opened(), "pyramidBattleHistoryView") << "a refusal takes the mark away";
}

TEST_F(PyramidBattleMainViewTest, APlayerWhoGetsNoAnswerAboutTheOpponentsCanStillFight) {
  for (const ReplyWay& way :
       {ReplyWay{.isLost = true}, ReplyWay{.refusal = gErrDef::Err_CONDITION_NOT_REACH}}) {
    begin();
    war().setState(Season::WAIT_APPLY_NEXT, Own::RUNNING);
    replies(way);
    open("pyramidBattleMainView", {});
    // Covers both ways: a refusal comes soon, while a lost answer has to be waited for, which
    // takes half a minute.
    step(31);
    EXPECT_TRUE(reads("Match time: Saturday, 10:00-11:00"));
    tap("Button_enter");
    // The message about the wounded serves as proof: a player outside the team would be told that
    // instead, and never get this far.
    EXPECT_TRUE(reads("You have wounded soldiers.")) << "he is in the team";
  }
}

TEST_F(PyramidBattleMainViewTest, ALateAnswerFindsAnotherState) {
  // The request goes out under PREPARE and is answered after two seconds, when the state is
  // already FINISH. The late answer must neither bring the old side back nor leave the buttons
  // blocked.
  replies({.seconds = 2});
  openIn(Season::WAIT_APPLY_NEXT, Own::PREPARE);
  war().setState(Season::WAIT_APPLY_NEXT, Own::FINISH);
  step(5);
  EXPECT_TRUE(reads("Your alliance's battles are over. The history shows how they went."));
  tap("Button_price");
  EXPECT_EQ(opened(), "pyramidBattlePriceView");
}

TEST_F(PyramidBattleMainViewTest, APlayerWhoJoinsAnAllianceMeanwhileSeesItsRound) {
  // He starts without an alliance, and the screen stays open while he joins one, so it has to
  // exchange the message for the sign-up by itself.
  module<allianceMgr>().reqQuitAlliance();
  step(0.1);
  openIn(Season::APPLY_ING, Own::NOT_APPLY);
  EXPECT_TRUE(reads("Join an alliance first."));
  module<allianceMgr>().reqJoinAlliance(3428);
  step(0.2);
  EXPECT_TRUE(reads("Signing up ends in"));
}

TEST_F(PyramidBattleMainViewTest, AMemberWhoHasJustJoinedCanChooseWhereToFight) {
  module<allianceMgr>().reqQuitAlliance();
  module<allianceMgr>().reqJoinAlliance(3428);
  step(0.1);
  openIn(Season::APPLY_ING, Own::NOT_APPLY);
  // One slot leaves one row and so one "Join" to tap. The screen is opened again because this
  // sign-up comes after openIn, which doesn't touch the slots under NOT_APPLY.
  war().setSignUpInfo(Table::list({2}));
  open("pyramidBattleMainView", {});
  step(0.2);
  tap("Join");
  tap("OK");
  step(0.2);
  EXPECT_TRUE(isShown("Image_Wanted_Selected"));
}

TEST_F(PyramidBattleMainViewTest, ThePostSeasonIsShownAtTheSignUpWhileMatchesAreLeft) {
  postSeason().setState(ePyramidWarState::CHAMPIONSHIP);
  openIn(Season::APPLY_ING, Own::NOT_APPLY);
  war().setSignUpInfo(Table::list({2}));
  step(0.2);
  EXPECT_TRUE(isShown("Node_SignUp_Info_Post_Season"));
  // The realm's championship goes on, but this alliance has finished, and that is enough to take
  // the row away from the open screen.
  postSeason().setAllianceState(ePyramidWarCsAState::FINISH);
  step(0.2);
  EXPECT_FALSE(isShown("Node_SignUp_Info_Post_Season")) << "no match is left";
}

TEST_F(PyramidBattleMainViewTest, OnlyMembersOfTheChampionshipsTeamAreMarkedThere) {
  for (const bool isInTeam : {true, false}) {
    begin();
    postSeason().setState(ePyramidWarState::DOUBLE_LOST);
    // Only the list of members is emptied. The alliance is still in the championship, so the row
    // stays and just the mark goes.
    if (!isInTeam) postSeason().setMembers({});
    openIn(Season::APPLY_ING, Own::NOT_APPLY);
    const Node& row = node("Node_SignUp_Info_Post_Season");
    EXPECT_TRUE(row.isShown());
    EXPECT_EQ(row.at("Image_Wanted_Selected").isShown(), isInTeam);
  }
}

TEST_F(PyramidBattleMainViewTest, APlayerWhoSleepsThroughAMatchReadsTheNextOpponent) {
  postSeason().setState(ePyramidWarState::CHAMPIONSHIP);
  openIn(Season::WAIT_APPLY_NEXT, Own::NOT_APPLY);
  const std::string name = text("Text_Oppo_Alliance_Name_Ps");
  // Leaps to two hours after the start of the first match, with no tick in between. The screen
  // never sees that match begin or end, yet it must show the opponent of the second, which is then
  // more than six days off.
  clock_.step(postSeason().matchTime(1) + 2 * 3600 - serviceFunctions::systemTime());
  step(2);
  EXPECT_TRUE(reads("The battle begins in 6d"));
  EXPECT_NE(text("Text_Oppo_Alliance_Name_Ps"), name);
}

TEST_F(PyramidBattleMainViewTest, ThePostSeasonHasItsOwnSide) {
  using namespace ePyramidWarState;
  war().setState(Season::WAIT_APPLY_NEXT, Own::NOT_APPLY);
  struct Case {
    int state, own;
    const char* text;
  };
  // An own state of 0 means that none is set and the one that comes with the stage is used. The
  // regular season stays at NOT_APPLY throughout, so every text here comes from the post-season.
  for (const Case& c : std::initializer_list<Case>{
           {DRAW_LOTS, 0, "Draw the area in which your alliance will play."},
           {DOUBLE_LOST, ePyramidWarCsAState::MATCHING, "Your opponents are still being drawn."},
           {DOUBLE_LOST, ePyramidWarCsAState::PREPARE,
            "Your alliance plays here: Group B. Its next match is still to come."},
           {DOUBLE_LOST, ePyramidWarCsAState::SHOW_ENEMY, "[PPT] Paper Tigers"},
           {DOUBLE_LOST, ePyramidWarCsAState::SHOW_ENEMY, " 22:00:00-23:00:00"},
           {CHAMPIONSHIP, 0, "The battle begins in "},
           {CHAMPIONSHIP, ePyramidWarCsAState::RUNNING, "[HBL] Harbour Lights"}}) {
    postSeason().setState(c.state);
    if (c.own) postSeason().setAllianceState(c.own);
    // Group 2 is the one that the screen calls Group B.
    if (c.state == DOUBLE_LOST) postSeason().setProgress({{"groupId", 2}});
    open("pyramidBattleMainView", {});
    step(0.2);
    EXPECT_TRUE(reads(c.text)) << c.text;
    EXPECT_TRUE(reads("Pyramid Championship S4"));
    EXPECT_FALSE(reads("Round ")) << c.text;  // only the regular season has numbered rounds
  }
  // Every case has opened the main screen, so those calls are dropped first. The team's view gets
  // a table as its argument, which is why only the start of the call is compared.
  forget();
  tap("Button_Join_Post_Season");
  EXPECT_TRUE(opened().starts_with("pyramidBattleTeamInfo(")) << opened();
}

TEST_F(PyramidBattleMainViewTest, ABattleOfThePostSeasonIsNoneOfTheSeasonsRounds) {
  war().setState(Season::WAIT_APPLY_NEXT, Own::NOT_APPLY);
  postSeason().setState(ePyramidWarState::CHAMPIONSHIP);
  postSeason().setAllianceState(ePyramidWarCsAState::RUNNING);
  postSeason().reqPwHcEnterBattleGround();
  // Comes after entering, because it takes the kingdom in which the player is at that moment and
  // makes it the map in view. The screen then offers to leave.
  worldMapDefine::currentMapKindomID = module<lordInfoCtrl>().getCurrentKid();
  open("pyramidBattleMainView", {});
  step(0.2);
  EXPECT_TRUE(reads("Pyramid Championship"));
  EXPECT_TRUE(reads("Leave"));
  EXPECT_FALSE(reads("Round "));
}

}  // namespace
