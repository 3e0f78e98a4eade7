// What a player reads about the post-season: the team, the ranking, points and rules.
#include "app/constdef/world/pyramidWarDef.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/base/records.h"
#include "app/state/contests/pyramidWar/pyramidNewPostSeasonWarCtrl.h"
#include "app/state/items/playerGoods.h"
#include "app/state/player/ownUid.h"
#include "clientTest.h"

namespace {

pyramidNewPostSeasonWarCtrl& postSeason() { return module<pyramidNewPostSeasonWarCtrl>(); }

struct PyramidSeasonTest : ClientTest {};

// Each case adds its fields to a common team. A null rank leaves the rank unchecked, whereas a
// null area demands that the area's text is hidden.
TEST_F(PyramidSeasonTest, TheTeamFromSigningUpToTheChampionship) {
  struct Case {
    int state;
    Table team;
    const char *rank, *members, *area, *group;
    bool mayQuit;
  };
  using namespace ePyramidWarState;
  for (const Case& c :
       {Case{APPLY_ING, {}, nullptr, "Not known yet", "Not drawn yet", "Not drawn yet", true},
        {APPLY_ING, {{"nJoinRank", 57}}, "57", "18", "Not drawn yet", "Not drawn yet", true},
        {DOUBLE_LOST,
         {{"nJoinRank", 57}, {"bDrawArea", true}, {"nGroupId", 2}},
         "57",
         "18",
         "6",
         "Group B",
         false},
        {CHAMPIONSHIP,
         {{"nJoinRank", 9}, {"nGroupId", 4}},
         "9",
         "18",
         nullptr,
         "Championship",
         false}}) {
    begin();
    postSeason().setState(c.state);
    // The common fields already hold 18 members and area 6, yet neither is shown too early: the
    // members need a rank in the table, and the area needs bDrawArea. That is why the first case
    // reads "Not known yet" and the second "Not drawn yet".
    Table team{{"flag", 2}, {"abbr", "SUN"}, {"name", "A&B"}, {"outMember", 18}, {"nAreaId", 6}};
    team.merge(c.team);
    open("pyramidBattleTeamInfo", {team});
    // The ampersand of the name is expected in its escaped form, as markup needs it.
    EXPECT_TRUE(reads("(SUN)A&amp;B"));
    if (c.rank) EXPECT_EQ(text("Text_Power_Rank_Value"), c.rank);
    EXPECT_EQ(text("Text_Member_Num_Value"), c.members);
    EXPECT_EQ(isShown("Text_Team_Region_Value"), c.area != nullptr);
    if (c.area) EXPECT_EQ(text("Text_Team_Region_Value"), c.area);
    EXPECT_EQ(text("Text_Team_Group_Value"), c.group);
    // The button for leaving is there only while alliances sign up; in both later stages it must
    // be gone.
    EXPECT_EQ(isShown("Button_Confirm"), c.mayQuit);
  }
}

TEST_F(PyramidSeasonTest, ATeamThatIsOutWaitsForNoMatch) {
  postSeason().setState(ePyramidWarState::CHAMPIONSHIP);
  const Table team{{"nJoinRank", 9}, {"nGroupId", gPyramidWarGroupTeamClassify::HC_GROUP}};
  open("pyramidBattleTeamInfo", {team});
  EXPECT_NE(text("Text_Next_Battle_Time_Value"), "");
  // The same team is opened again, so the time of the next match can only vanish because of the
  // alliance's new state.
  postSeason().setAllianceState(ePyramidWarCsAState::FINISH);
  open("pyramidBattleTeamInfo", {team});
  EXPECT_EQ(text("Text_Next_Battle_Time_Value"), "");
}

TEST_F(PyramidSeasonTest, LeavingTheTeamIsAskedFirst) {
  postSeason().setState(ePyramidWarState::APPLY_ING);
  open("pyramidBattleTeamInfo", {Table{{"nJoinRank", 57}}});
  tap("Button_Confirm");
  // The tap alone may send nothing; the request goes out once, after the player has confirmed it,
  // and the view then closes.
  EXPECT_TRUE(sent("MESSAGE_SERVER_PYRAMIDBATTLE_HC_QUIT_TEAM").empty());
  tap("OK");
  step(0.2);
  EXPECT_EQ(sent("MESSAGE_SERVER_PYRAMIDBATTLE_HC_QUIT_TEAM").size(), 1u);
  EXPECT_FALSE(isShown("Text_Power_Rank_Value"));
}

TEST_F(PyramidSeasonTest, APlayerWhoOnlyLooksAtTheTeamIsNotToldOfALostAnswer) {
  for (const char* button : {"Button_Join_Post_Season", "Button_Integral_Help"}) {
    begin();
    postSeason().setState(ePyramidWarState::DOUBLE_LOST);
    open("pyramidBattleMainView", {});
    step(0.2);
    // Answers are lost only from here on, after the main view has had its own. What goes
    // unanswered is what the tapped button asks for.
    replies({.isLost = true});
    tap(button);
    // Outlasts a wait of 30 seconds, after which a notice about the missing answer would have had
    // its chance to appear.
    step(30.5);
    EXPECT_FALSE(reads("No answer came.")) << button;
  }
}

// The new alliance isn't in any ranking yet.
TEST_F(PyramidSeasonTest, AnAllianceJustFoundedHasItsTeam) {
  allianceMgr& alliances = module<allianceMgr>();
  alliances.reqQuitAlliance();
  alliances.reqCreateAlliance("Night Owls", "OWL", "", 1, 1, 1);
  step(0.1);
  postSeason().setState(ePyramidWarState::APPLY_ING);
  postSeason().reqPwHcApply();
  postSeason().reqPwHcAppoint(ownUid());
  open("pyramidBattleMainView", {});
  step(0.2);
  tap("Button_Join_Post_Season");
  EXPECT_TRUE(reads("(OWL)Night Owls"));
  // A missing rank doesn't keep the team from being shown: words take the place of the number.
  EXPECT_EQ(text("Text_Power_Rank_Value"), "Not in the ranking");
}

TEST_F(PyramidSeasonTest, AMemberWhoIsExpelledLeavesTheTeamToo) {
  constexpr int kMember = 1200360;
  postSeason().setState(ePyramidWarState::APPLY_ING);
  postSeason().reqPwHcApply();
  postSeason().reqPwHcAppoint(ownUid());
  postSeason().reqPwHcAppoint(kMember);
  // Makes sure that both were in the team beforehand. Without this, the single member at the end
  // could also mean that the second appointment had failed.
  ASSERT_EQ(postSeason().getHcOutMembers().count(), 2);
  module<allianceMgr>().reqExpelMember(kMember);
  open("pyramidBattleMainView", {});
  step(0.2);
  tap("Button_Join_Post_Season");
  step(0.2);
  EXPECT_EQ(text("Text_Member_Num_Value"), "1");
}

// The points stand in two views, and this keeps them equal. The lists are compared item by item,
// so both loops must go through the groups in the same order, with victory before defeat.
TEST_F(PyramidSeasonTest, PointsByGroup) {
  // The groups in the order in which the rules list them.
  constexpr const char* kGroups[] = {"Node_E", "Node_A", "Node_B", "Node_C", "Node_D"};
  std::vector<std::string> help, rules;
  open("pyramidBattleIntegralHelpView", {});
  for (const char* group : kGroups)
    for (const char* points : {"Text_Victory_Point", "Text_Defeat_Point"})
      help.push_back(text(node(group).at(points)));
  EXPECT_TRUE(text("Text_Group_Of_Mine").find("Group D") != std::string::npos)
      << "until the team is known";
  open("pyramidBattleRuleHelpView/other");
  const Node& table = node("Node_content_Integral");
  // Every group takes three cells of the table. The first group's points are in Text_5 and Text_6,
  // the second's in Text_8 and Text_9, the last one's in Text_17 and Text_18. These cells hold
  // bare numbers, so the word is put in front to match the help view.
  for (int i = 0; i < int(std::size(kGroups)); ++i)
    for (auto [result, column] : {std::pair{"Victory", 5}, {"Defeat", 6}})
      rules.push_back(result + text(table.at("Text_" + std::to_string(column + 3 * i))));
  EXPECT_EQ(help, rules);
}

TEST_F(PyramidSeasonTest, PointsArePaidOutWhenTheChampionIsKnown) {
  constexpr int kBestChest = 200106;
  // Round 4 began one minute less than a battle's length ago, so 60 seconds of the final are left.
  // The first check falls within that minute and finds no champion yet.
  postSeason().setChampionshipRound(4, -PYRAMIDWAR_ALLIANCE_BATTLE_TIME + 60);
  records("pyramidPostSeason").set("points", 25);
  step(1.1);
  // The chests are counted before the end and compared by difference, so those the player already
  // owns don't matter. 25 points bring five chests of this kind.
  const double before = playerGoods::count(kBestChest);
  EXPECT_FALSE(postSeason().getChampionMatchInfo(5, 1));
  clock_.step(60);
  step(1.1);
  // Round 5 has no battle of its own: its match 1 is the champion's place, filled when round 4 is
  // over.
  EXPECT_TRUE(postSeason().getChampionMatchInfo(5, 1));
  EXPECT_EQ(playerGoods::count(kBestChest), before + 5);
}

TEST_F(PyramidSeasonTest, TheRankingOfThoseWhoSignedUp) {
  postSeason().setState(ePyramidWarState::DOUBLE_LOST);
  open("pyramidBattleSignUpTeamsRankView", {});
  step(0.2);
  EXPECT_TRUE(reads("(LDM)Ligue du Midi"));
  EXPECT_TRUE(isShown("Node_MyData"));
  // The own alliance stands at 129, past the last rank that is given as a number, and so reads
  // "128+".
  const Table own{{"rank", 129}, {"nKid", 1}, {"nAid", 5}, {"aName", "Us"}, {"power", 10}};
  // Delivers a ranking as if the realm had sent it, without a request from the screen. The own row
  // goes along each time, even with an empty list.
  auto answer = [&](const Table& ranks) {
    VornDSendMessage("MESSAGE_SERVER_PYRAMIDBATTLE_HC_GET_TEAM_RANK",
                     {{"arrRank", Table{{"rankData", ranks}, {"myTeamRank", own}}}});
    step(0.1);
  };
  answer(Table::list({Table{{"rank", 1}, {"aName", "Strong"}, {"power", 5}},
                      Table{{"rank", 2}, {"aName", "Nobody"}, {"power", 0}}}));
  EXPECT_TRUE(reads("Strong"));
  EXPECT_FALSE(reads("Nobody")) << "a team without fighters";
  EXPECT_FALSE(reads("Ligue du Midi")) << "an answer replaces the list";
  EXPECT_TRUE(reads("128+"));
  // The tip depends on the list alone: it appears although the answer still has a row for the
  // player's own alliance.
  answer({});
  EXPECT_TRUE(isShown("Text_No_Alliance_Tip"));
}

TEST_F(PyramidSeasonTest, TheRulesNameTheDaysOfTheSchedule) {
  open("pyramidBattleRuleHelpView", {});
  EXPECT_TRUE(reads("Who takes part"));
  // Each tab replaces the text of the last one, so the checks look for what has gone as well as
  // for what has come.
  tap("Button_Champion");
  EXPECT_FALSE(reads("Who takes part"));
  EXPECT_TRUE(reads("Area matches: all alliances play"));
  tap("Button_Other");
  EXPECT_TRUE(reads("Season points"));
  EXPECT_FALSE(reads("Area matches"));
}

}  // namespace
