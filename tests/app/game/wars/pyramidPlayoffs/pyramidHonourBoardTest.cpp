// The playoffs' best alliances, and the packs that they hand out.
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/contests/pyramidWar/pyramidSchedule.h"
#include "app/state/contests/pyramidWar/pyramidWarCtrl.h"
#include "app/state/others/realmWorld.h"
#include "clientTest.h"
#include "engine/widgets/textField.h"

namespace {

struct PyramidHonourBoardTest : ClientTest {};

TEST_F(PyramidHonourBoardTest, ALeaderSendsPacksUntilNoneAreLeft) {
  open("pyramidAllianceGiftView");
  tap("Button_post");
  EXPECT_EQ(opened(), "") << "only the leader sends";
  module<realmWorld>().own().minfo().rank(gAllianceRank::R6);
  tap("Button_post");
  step(0.3);
  tap(node("Text_info"));
  tap("Button_ok");
  tap("OK");
  step(0.3);
  EXPECT_EQ(module<pyramidWarCtrl>().postSeasonGiftSendCount(), 1);
  EXPECT_EQ(text("Text_count"), "0/19") << "the chooser stays for the others";
}

TEST_F(PyramidHonourBoardTest, NobodyGetsTwoPacksWhileAnswersAreSlow) {
  open("pyramidAllianceGiftView");
  module<realmWorld>().own().minfo().rank(gAllianceRank::R6);
  tap("Button_post");
  step(0.3);
  replies({.seconds = 3});
  for (const char* member : {"(HBL)Aylin", "(HBL)Ragnhild"}) {
    tap(member);
    tap("Button_ok");
    tap("OK");
    step(0.3);
  }
  step(4);
  EXPECT_EQ(text("Text_count"), "0/18");
  EXPECT_FALSE(reads("(HBL)Aylin"));
}

TEST_F(PyramidHonourBoardTest, MembersOfLaterPagesFollowWhenThoseOfTheFirstHaveTheirPacks) {
  open("pyramidAllianceGiftView");
  module<realmWorld>().own().minfo().rank(gAllianceRank::R6);
  tap("Button_post");
  step(0.3);
  for (int i = 0; i < 19; ++i) {
    tap(node("Text_info"));
    tap("Button_ok");
    tap("OK");
    step(0.3);
  }
  EXPECT_EQ(text("Text_count"), "0/1");
  EXPECT_GT(std::ranges::count_if(texts(), [](auto& text) { return text.starts_with("(HBL)"); }),
            6);
}

TEST_F(PyramidHonourBoardTest, ASearchAmongTheMembersFindsOnlyThoseOfThatName) {
  module<realmWorld>().own().minfo().rank(gAllianceRank::R6);
  open("pyramidAllianceGiftView");
  tap("Button_post");
  for (auto [name, isOwn] : {std::pair{"haruka", false}, {"ayl", true}}) {
    static_cast<TextField&>(node("EditBox_search")).setText(name);
    tap("Button_search");
    step(0.3);
    EXPECT_EQ(reads("(HBL)Aylin"), isOwn) << name;
    EXPECT_EQ(reads("(HBL)Haruka"), !isOwn) << name;
  }
}

TEST_F(PyramidHonourBoardTest, ForADayAfterTheFinalTheLeaderFindsHisPacks) {
  for (const double passed : {60, POST_SEASON_TOP_GIFT_TIME_LIMIT - 60}) {
    begin();
    module<realmWorld>().own().minfo().rank(gAllianceRank::R6);
    auto& war = module<pyramidWarCtrl>();
    war.setPlayoffs(gPostSeasonState::APPLY_ING, gPostSeasonAllianceState::NOT_APPLY, 5);
    clock_.step(war.getLeftTime(gPostSeasonState::APPLY_ING) + 1);
    step(1.1);
    clock_.step(war.getLeftTime(gPostSeasonAllianceState::PREPARE) +
                PYRAMIDWAR_ALLIANCE_BATTLE_TIME + passed);
    step(1.1);
    open("pyramidSelectView");
    step(1);
    for (const char* way : {"Button_season", "Rewards", "Alliances", "Gift Packs"}) {
      tap(way);
      step(0.5);
    }
    EXPECT_TRUE(isShown("Button_post")) << passed;
  }
}

TEST_F(PyramidHonourBoardTest, ALookUpThatFailsBlocksNothing) {
  open("pyramidBattleHonourBoard");
  forget();
  replies({.refusal = gErrDef::Err_ALLIANCE_NOT_FOUND_ALLIANCE});
  tap(beside("[LDM] Ligue du Midi", "Button_alliance"));
  step(0.3);
  replies({});
  tap(beside("[LDM] Ligue du Midi", "Button_alliance"));
  step(0.3);
  EXPECT_TRUE(opened().starts_with("allianceInfoView(")) << opened();
}

TEST_F(PyramidHonourBoardTest, AnAllianceThatWasDissolvedKeepsItsPlace) {
  module<realmWorld>().own().minfo().rank(gAllianceRank::R6);
  module<allianceMgr>().reqDismissAlliance();
  step(0.1);
  open("pyramidBattleHonourBoard");
  tap(beside("[HBL] Harbour Lights", "Button_alliance"));
  step(0.3);
  EXPECT_TRUE(reads("This alliance doesn't exist any more."));
}

TEST_F(PyramidHonourBoardTest, ChampionsTheNewestFirst) {
  open("pyramidBattleHistoryHonour");
  step(0.3);
  EXPECT_TRUE(reads("(newest)Season 3"));
  EXPECT_TRUE(reads("Season 1"));
  tap("[LDM] Ligue du Midi");
  step(0.3);
  EXPECT_TRUE(opened().starts_with("allianceInfoView(")) << opened();
}

// The champion is crowned days after the final.
TEST_F(PyramidHonourBoardTest, AChampionStandsWithTheDayOfTheFinal) {
  module<pyramidWarCtrl>().setPlayoffs(gPostSeasonState::WAIT_APPLY_NEXT,
                                       gPostSeasonAllianceState::RUNNING, 5);
  const double end = serviceFunctions::systemTime() + PYRAMIDWAR_ALLIANCE_BATTLE_TIME;
  clock_.step(7 * 86400);
  step(1);
  open("pyramidBattleHistoryHonour");
  step(0.3);
  EXPECT_EQ(text(beside("(newest)Season 4", "Text_time")), pyramidSchedule::dashedDateText(end));
}

}  // namespace
