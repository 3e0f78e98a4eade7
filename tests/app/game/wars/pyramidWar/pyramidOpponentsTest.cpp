// The opponents in the pyramid war, and the results of its battles.
#include "app/common/strings/numberText.h"
#include "app/constdef/world/kingdomDef.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/state/contests/pyramidWar/pyramidTeams.h"
#include "app/state/contests/pyramidWar/pyramidWarCtrl.h"
#include "app/state/player/lordInfoCtrl.h"
#include "clientTest.h"
#include "engine/text/text.h"

namespace {

using PyramidOpponentsTest = ClientTest;

TEST_F(PyramidOpponentsTest, ASlotHasItsOpponent) {
  // Begins with no sign-ups and with the season past its sign-up phase, where the alliance
  // prepares for its matches.
  module<pyramidWarCtrl>().setSignUpInfo({});
  module<pyramidWarCtrl>().setState(gRegularSeasonState::WAIT_APPLY_NEXT,
                                    gRegularSeasonAllianceState::PREPARE);
  // The names from both slots are joined, each followed by a space, so one comparison shows that
  // each slot opens its own opponent.
  std::string names;
  for (int slot : {2, 4}) {
    open("pyramidBattleOppoInfo", {slot});
    step(0.1);
    names += text("Text_name") + " ";
  }
  EXPECT_EQ(names, "[KZR] Kuzey Rüzgârı [FJR] نجوم الفجر ");
  // These texts belong to slot 4, the last one opened.
  EXPECT_EQ(text("Text_army"), "6/20") << "of its ten members, who can fight";
  // The expected number is worked out from the team's own data, so it follows when the test world
  // changes.
  EXPECT_EQ(text("Text_force"),
            numberText(module<pyramidTeams>().find(3171)->fighters(APPOINT_MAX).power));
  tap("Other Matches");
  step(0.1);
  EXPECT_TRUE(reads("Ligue du Midi"));
  EXPECT_FALSE(reads("Alliance: [KZR] Kuzey Rüzgârı")) << "it meets the own alliance";
  // Opened first so that the message below finds a screen to fill.
  open("pyramidBattleOppoInfo", {7});
  step(0.1);
  // A server may leave out fields, and report only one of the two alliances.
  VornDSendMessage("MESSAGE_SERVER_PYRAMIDBATTLE_OPPOINFOBACK",
                   {{"info", Table{{"name", "Alone"}, {"winrate", 0.456}}}});
  // A missing short name becomes question marks, a missing rank reads as unranked, and the share
  // 0.456 is shown as 45.6%.
  EXPECT_EQ(text("Text_name"), "[?????] Alone");
  EXPECT_EQ(text("Text_victory"), "Matches won: 45.6%");
  EXPECT_EQ(text("Text_rank"), "Season rank: Unranked");
}

TEST_F(PyramidOpponentsTest, AFlagLeadsToItsAlliance) {
  open("pyramidBattleOtherOppoView");
  step(0.1);
  // An answer to another screen's request opens nothing here.
  VornDSendMessage("MESSAGE_ALLIANCE_REQ_INFO_BACK",
                   {{"alliance", Table()}, {"clientData", Table{{"from", "lordView"}}}});
  EXPECT_EQ(opened(), "");
  tap(beside("Alliance: [DMY] Demir Yumruk", "Image_rightFlag"));
  step(0.1);
  EXPECT_EQ(opened("allianceInfoView").size(), 1u);
  EXPECT_TRUE(reads("Demir Yumruk"));
}

TEST_F(PyramidOpponentsTest, InArabicTheSignFollowsTheShareOfWins) {
  begin({.language = "ar"});
  open("pyramidBattleOppoInfo");
  step(0.1);
  // U+2066 and U+2069 enclose a stretch that runs from left to right. Without them the percent
  // sign could end up on the other side of the digits in Arabic text.
  EXPECT_TRUE(dynamic_cast<Text&>(node("Text_victory")).text().ends_with("\u206692.9%\u2069"));
}

TEST_F(PyramidOpponentsTest, TheResultTakesThePlayerHomeOnce) {
  // The button is tapped once while the player still counts as being on the battlefield and once
  // after he has come home; just the second tap may log him in again.
  module<lordInfoCtrl>().setPlayerBattleGround(gPlayerBattleGround::PYRAMID);
  open("pyramidBattleWinPopView");
  EXPECT_TRUE(reads("Victory"));
  // Five rewards: four in a row, and the last one centred below them.
  const auto& rewards = node("Node_reward").children();
  ASSERT_EQ(rewards.size(), 5u);
  EXPECT_EQ(rewards[3]->position(), (Point{300, 0}));
  // The fourth reward stands at 300, so a full row runs from 0 to 300 and its middle is 150. The
  // next row lies 100 lower.
  EXPECT_EQ(rewards[4]->position(), (Point{150, -100}));
  tap("Button_ok");
  step(11);
  EXPECT_TRUE(sent("MESSAGE_MAINSCEN_LOGINAGAIN_QUICK").empty()) << "still on the battlefield";
  module<lordInfoCtrl>().setPlayerBattleGround(gPlayerBattleGround::CUR_KINGDOM);
  tap("Button_ok");
  step(11);
  // Exactly one login in all: the early tap must not have been stored and carried out later.
  EXPECT_EQ(sent("MESSAGE_MAINSCEN_LOGINAGAIN_QUICK").size(), 1u);
}

}  // namespace
