// The post-season's stages, from an officer's point of view.
#include "app/constdef/world/pyramidWarDef.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/contests/pyramidWar/pyramidNewPostSeasonWarCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/ownUid.h"
#include "clientTest.h"
#include "engine/pictures/sprite.h"
#include "engine/widgets/button.h"

namespace {

using namespace ePyramidWarState;

// Sets the controller's stage before the screen opens, so each check looks at a screen that was
// built for the stage in question.
class PyramidPostSeasonTest : public ClientTest {
 protected:
  pyramidNewPostSeasonWarCtrl& war() { return module<pyramidNewPostSeasonWarCtrl>(); }
  // The stage comes first and gets a tick of its own, then the screen is built in it. forget()
  // empties the record of opened screens, so a later opened() names only what the test's own taps
  // have opened, and is empty if they opened nothing.
  void openIn(int state) {
    war().setState(state);
    step(0.1);
    open("pyramidBattlePostSeasonMain", {});
    step(0.1);
    forget();
  }
  // A line of the bracket is lit by its picture and not by its visibility, so the name of the
  // frame is compared.
  bool isLit(const char* place) {
    return static_cast<Image&>(node("Node_Lines").at(place).at("Image_Line")).frameName() ==
           "lianmengzb_xian03.png";
  }
};

// An empty tip stands for the tab whose stage is running: neither message may appear there. In
// DRAW_LOTS, for example, signing up is over, the areas are open and the championship is still to
// come.
TEST_F(PyramidPostSeasonTest, TabsTellWhyTheirStageIsntShown) {
  struct Case {
    int state;
    const char *signUp, *areas, *championship;
  };
  constexpr const char *kEarly = "This stage hasn't begun yet.", *kLate = "This stage is over.";
  for (const Case& c : {Case{WAIT_OPEN, kEarly, kEarly, kEarly},
                        {APPLY_ING, "", kEarly, kEarly},
                        {DRAW_LOTS, kLate, "", kEarly},
                        {DOUBLE_LOST, kLate, "", kEarly},
                        {CS_DRAW_LOTS, kLate, kLate, ""},
                        {CHAMPIONSHIP, kLate, kLate, ""}}) {
    for (auto [tab, tip] :
         {std::pair{"Button_State_Sign_Up", c.signUp}, std::pair{"Button_State_Sub_Match", c.areas},
          std::pair{"Button_State_Champion", c.championship}}) {
      // A fresh start for each tab keeps the message of the last tap from being read as the answer
      // to the next one.
      begin();
      openIn(c.state);
      tap(tab);
      // Both messages are checked for every tab, so a wrong message fails as well as a missing
      // one. The string_view makes this a comparison of text and not of pointers.
      EXPECT_EQ(reads(kEarly), std::string_view(tip) == kEarly) << tab << " in " << c.state;
      EXPECT_EQ(reads(kLate), std::string_view(tip) == kLate) << tab << " in " << c.state;
    }
  }
}

TEST_F(PyramidPostSeasonTest, SigningUpOpensTheTeams) {
  openIn(APPLY_ING);
  tap("Button_SignUpTeamsInfo");
  EXPECT_EQ(opened(), "pyramidBattleSignUpTeamsRankView");
  begin();
  openIn(APPLY_ING);
  // The refusal is set once the screen is open, so it meets the sign-up itself. The begin() after
  // it brings the usual replies back, and the same tap then succeeds.
  replies({.refusal = gErrDef::Err_CONDITION_NOT_REACH});
  tap("Button_SignUp");
  step(0.1);
  EXPECT_FALSE(reads("Your alliance has signed up!"));

  begin();
  openIn(APPLY_ING);
  tap("Button_SignUp");
  step(0.1);
  EXPECT_TRUE(reads("Your alliance has signed up!"));
  // The button changes its task after the sign-up: its next tap opens the manager at tab 4.
  EXPECT_EQ(text("Button_SignUp"), "Teams");
  tap("Button_SignUp");
  EXPECT_EQ(opened(), "pyramidBattleManager.initDefaultSelectedBtn(4)");
}

TEST_F(PyramidPostSeasonTest, APlayerWhoTapsTwiceOnlySignsUp) {
  openIn(APPLY_ING);
  // The spot is measured before the first tap. By the second one the same button reads "Teams" and
  // would open a screen, so tapping by place shows that a hasty second tap is swallowed.
  const Rect button = node("Button_SignUp").worldBox();
  const Point at{button.x + button.width / 2, button.y + button.height / 2};
  for (int i = 0; i < 2; ++i) {
    tapAt(at);
    step(0.2);
  }
  EXPECT_EQ(text("Button_SignUp"), "Teams");
  EXPECT_EQ(opened(), "");
}

// The screen stays open while the player joins, so the message has to go by an update and not by a
// reopening.
TEST_F(PyramidPostSeasonTest, APlayerWhoJoinsAnAllianceMeanwhileSeesItsPlace) {
  module<allianceMgr>().reqQuitAlliance();
  step(0.1);
  openIn(DRAW_LOTS);
  EXPECT_TRUE(reads("Join an alliance first."));
  module<allianceMgr>().reqJoinAlliance(3428);
  step(0.2);
  EXPECT_FALSE(reads("Join an alliance first."));
}

TEST_F(PyramidPostSeasonTest, AnAllianceIsSignedUpThoughItsNewMemberHasSignedUpHisOwn) {
  allianceMgr& alliances = module<allianceMgr>();
  const long long first = alliances.getOwnAid();
  war().setState(APPLY_ING);
  war().reqPwHcApply();
  // He is appointed in his first alliance. This must not count in the one he founds next, although
  // he signs that one up too.
  war().reqPwHcAppoint(ownUid());
  alliances.reqQuitAlliance();
  alliances.reqCreateAlliance("Night Owls", "OWL", "", 1, 1, 1);
  war().reqPwHcApply();
  EXPECT_TRUE(war().isMyAllianceSignUp());
  EXPECT_FALSE(war().isSelfAppointToBattle()) << "nobody has sent him there";

  alliances.reqDismissAlliance();
  alliances.reqApplyJion(first);
  // Stops one minute before signing up ends, which lets the first alliance admit him while the
  // stage still runs. The 60 seconds after the ASSERT then carry the clock past the end, into the
  // stage where areas are drawn.
  clock_.step(war().getPostSeasonWarStateTime()["endTime"].num() - clock_.time() - 60);
  step(1.1);
  ASSERT_EQ(alliances.getOwnAid(), first);
  clock_.step(60);
  step(1.1);
  open("pyramidBattlePostSeasonMain", {});
  EXPECT_FALSE(reads("Not in the ranking"));
  EXPECT_TRUE(isShown("Button_Draw"));
}

TEST_F(PyramidPostSeasonTest, APlayerWhoReturnsToAnAllianceFindsItInTheSameArea) {
  allianceMgr& alliances = module<allianceMgr>();
  const long long first = alliances.getOwnAid();
  alliances.reqQuitAlliance();
  alliances.reqJoinAlliance(3428);
  war().setState(DRAW_LOTS);
  // Both values are taken while he is in another alliance. The list is a copy, so it can show
  // later that his return has neither added an alliance nor moved one; the area follows from the
  // place in that list.
  const std::vector<long long> joined = war().joined();
  const int area = war().areaOf(war().joinRank(first));

  alliances.reqQuitAlliance();
  alliances.reqApplyJion(first);
  // An application is not answered at once, so the clock goes on by the hour until he is admitted,
  // for a day at most.
  for (int hours = 0; hours < 24 && alliances.getOwnAid() != first; ++hours) {
    clock_.step(3600);
    step(1.1);
  }
  EXPECT_EQ(war().joined(), joined);
  open("pyramidBattlePostSeasonMain", {});
  EXPECT_EQ(text("Text_Draw_Tip_Mid"), "Area: " + std::to_string(area));
  EXPECT_FALSE(isShown("Button_Draw"));
}

TEST_F(PyramidPostSeasonTest, TheLightRestsOnTheDrawnArea) {
  openIn(DRAW_LOTS);
  tap("Button_Draw");
  step(0.1);
  // The controller knows the area at once, while the screen keeps it back until the light has come
  // to rest. The 12 seconds below outlast that run.
  const int area = war().getMyAllianceLotAreaId();
  EXPECT_FALSE(isShown("Button_Draw"));
  EXPECT_EQ(text("Text_Draw_Tip_Mid"), "") << "the light tells it first";
  step(12);
  const std::string number = std::to_string(area);
  EXPECT_TRUE(reads("Your alliance plays in area " + number + "!"));
  tap("OK");
  step(0.5);
  forget();
  EXPECT_EQ(text("Text_Draw_Tip_Mid"), "Area: " + number);
  EXPECT_TRUE(node("Node_Group_" + number).at("Sprite_Selected").isVisible());
  tap(node("Node_Group_5").at("Image_Bg"));
  EXPECT_EQ(opened(), "pyramidBattleSubMatchGroupInfoView(5)");
}

TEST_F(PyramidPostSeasonTest, TheRulesStandBehindTheirButton) {
  openIn(APPLY_ING);
  tap("Button_Help");
  step(0.2);
  EXPECT_TRUE(reads("Who takes part"));
}

TEST_F(PyramidPostSeasonTest, AnEmptyDrawHighlightsNoArea) {
  openIn(DRAW_LOTS);
  // Delivers an answer that carries no result: the light must stay hidden and the draw must still
  // be on offer.
  VornDSendMessage("MESSAGE_SERVER_PYRAMIDBATTLE_HC_GROUP_DROW_LOTS");
  step(0.1);
  EXPECT_FALSE(isShown("Node_Light"));
  EXPECT_TRUE(isShown("Button_Draw"));
}

TEST_F(PyramidPostSeasonTest, TheBracketLeadsToTheWinners) {
  openIn(CS_DRAW_LOTS);
  tap("Button_Draw");
  step(4);
  EXPECT_TRUE(reads("Place in the bracket: 5"));
  tap("OK");
  forget();

  // The second number is the time in seconds until the round begins. Round 3 is two hours away, so
  // rounds 1 and 2 are decided.
  war().setChampionshipRound(3, 7200);
  step(0.2);
  // The alliance at place 5 has beaten those at places 6 and 8.
  EXPECT_TRUE(isLit("Node_1_3_1"));
  // The names give round, match and side. Place 5 is side 1 of match 3 in round 1, side 1 of match
  // 2 in round 2 and side 2 of match 1 in round 3.
  EXPECT_FALSE(isLit("Node_1_3_2"));
  EXPECT_TRUE(isLit("Node_2_2_1"));
  EXPECT_FALSE(isLit("Node_2_2_2"));
  EXPECT_FALSE(isLit("Node_3_1_2")) << "still to be played";
  EXPECT_EQ(text(node("Node_Team_Btns").at("Node_3_1_2").at("Button_Team")), "5");

  tap(node("Node_Team_Btns").at("Node_3_1_2").at("Button_Team"));
  EXPECT_EQ(opened(), "pyramidBattleCheerUpView(3,1).req4Data()");
}

// The results belong to the alliance, so its place in the bracket stays. Only the questions about
// the player's own alliance and appointment turn to false.
TEST_F(PyramidPostSeasonTest, AnAlliancePlaysOnWhenThePlayerHasLeftIt) {
  war().setState(CHAMPIONSHIP);
  module<allianceMgr>().reqQuitAlliance();
  step(0.5);
  war().setChampionshipRound(3, 7200);
  open("pyramidBattlePostSeasonMain", {});
  step(0.2);
  EXPECT_TRUE(isLit("Node_1_3_1"));
  EXPECT_EQ(text(node("Node_Team_Btns").at("Node_3_1_2").at("Button_Team")), "5");
  EXPECT_FALSE(war().isMyAlliance1Of16Teams());
  EXPECT_FALSE(war().isSelfAppointToBattle());
}

TEST_F(PyramidPostSeasonTest, TheChampionIsKnownInTheEnd) {
  openIn(CHAMPIONSHIP);
  tap(node("Node_Team_Btns").at("Node_5_1_1").at("Button_Team"));
  EXPECT_TRUE(reads("Nobody yet"));
  // A negative time means that the round has begun: round 4, the last one, started 90 minutes ago
  // and its match is decided.
  war().setChampionshipRound(4, -5400);
  step(0.2);
  tap(node("Node_Team_Btns").at("Node_5_1_1").at("Button_Team"));
  // The ASSERT protects the next line, which takes the first opening and its first argument and
  // would otherwise index an empty list.
  ASSERT_EQ(opened("pyramidBattleChampionDetailView").size(), 1u);
  EXPECT_EQ(opened("pyramidBattleChampionDetailView")[0][0]["nTeamId"], 12);
}

TEST_F(PyramidPostSeasonTest, TheEndClosesTheScreen) {
  for (int days : {0, 8}) {  // days for which the device sleeps after the end
    begin();
    openIn(CHAMPIONSHIP);
    // Jumps in one go to the end of the stage, or to eight days after it, so the screen has to
    // close even if no tick fell near the end.
    clock_.step(war().getPostSeasonWarStateTime()["endTime"].num() - clock_.time() + days * 86400);
    step(1.1);
    EXPECT_FALSE(isShown("Node_Team_Btns")) << days;
  }
}

}  // namespace
