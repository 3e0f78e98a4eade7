/*
 * Checks how special soldiers are evolved and learn skills, from the taps on the screen to the
 * technology levels behind it. Both are researches: a soldier's star and stage follow from the
 * levels learnt, and the rows redraw when an answer arrives. Several tests use replies() to
 * refuse, delay or lose that answer while views are closed or reopened, so their steps are
 * measured against the delay. Tests that loop over cases call begin() in each round to start from
 * the same saved game.
 */
#include "app/common/dialogs/loading.h"
#include "app/common/panels/backKey.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/guideTaskDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/armyDef.h"
#include "app/facade/army/armyAttributes.h"
#include "app/facade/guide/mildGuideManager.h"
#include "app/game/army/specialSoldiers/specialSoldierSkillView.h"
#include "app/realm/shared/goods.h"
#include "app/state/base/records.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/cityBase.h"
#include "app/state/city/technologyCtrl.h"
#include "app/state/schedule/luckyDayActivityCtrl.h"
#include "clientTest.h"
#include "engine/widgets/button.h"

namespace {

// Soldiers are addressed by their id in rows and ranks, and researches by their technology id. A
// row exists once openKind() has opened the kind it belongs to, so row() is called after it.
class SpecialSoldierTest : public ClientTest {
 protected:
  // Opens the skills of a kind of soldier, the way a player does.
  void openKind(int place) {
    open("specialSoldierView");
    tap(node("Node_info_" + std::to_string(place)).at("Button_army"));
    step(1);
  }
  Node& row(int armyId) { return node("Node_single_" + std::to_string(armyId)); }

  // Gives star and stage as "2.3", or "none" for a soldier without special info, such as one who
  // isn't evolved yet.
  static std::string rankOf(int armyId) {
    const auto info = module<armyCtrl>().getArmySpecialInfo(armyId);
    if (!info) return "none";
    return std::to_string(info->getStar()) + "." + std::to_string(info->getStage());
  }
  static int levelOf(int tid) {
    return module<technologyCtrl>().getTechnoDataByID(tid)->currentLevel();
  }
};

TEST_F(SpecialSoldierTest, RanksFollowTheSkills) {
  // The ranks fit one star at the evolution, one more for every six levels, and the rest as the
  // stage: 9 = 6 + 3 gives 2.3, 4 gives 1.4, and 30 = 5 x 6 gives 6.0.
  EXPECT_EQ(rankOf(405), "2.3");  // nine levels of skills
  EXPECT_EQ(rankOf(605), "1.4");
  EXPECT_EQ(rankOf(705), "6.0");  // all thirty levels
  EXPECT_EQ(rankOf(505), "none");
  EXPECT_EQ(rankOf(404), "none");
}

TEST_F(SpecialSoldierTest, TheOverviewCountsUnlockedSkills) {
  open("specialSoldierView");
  // The second kind has no evolved soldier yet and so no skills to count, hence 0/0 and not 0/30.
  const char* learnt[] = {"9/30", "0/0", "4/30", "30/30"};
  for (int i = 1; i <= 4; ++i)
    EXPECT_EQ(text(node("Node_info_" + std::to_string(i)).at("Text_progress")), learnt[i - 1]);
}

TEST_F(SpecialSoldierTest, EvolvesASoldier) {
  openKind(2);
  EXPECT_EQ(row(505).at("Node_progress").isVisible(), false);
  tap(row(505).at("Button_special"));
  step(1);
  EXPECT_TRUE(reads("Health: +21"));
  // A function and not a value, so that the attribute is worked out anew after the evolution.
  const auto health = [] { return gGetArmyAttrAndSp(505, ARMY_ATTR::LIFE, true); };
  const double food = playerCity().getResCount(1002), before = health();
  // This is the button in the opened view, which orders the evolution; the one in the row merely
  // opened that view.
  tap("Button_special");
  step(1);
  EXPECT_TRUE(reads("Evolution complete"));
  EXPECT_EQ(health(), before + 21);
  EXPECT_EQ(playerCity().getResCount(1002), food - 60000);
  EXPECT_EQ(rankOf(505), "1.0");
  // Closes the celebration; the row behind it has to show the new state afterwards.
  tap("Image_body");
  step(3);
  EXPECT_TRUE(row(505).at("Node_progress").isVisible());
  EXPECT_FALSE(row(505).at("Button_special").isVisible());
  EXPECT_FALSE(isShown("Size_Image_mask"));
}

TEST_F(SpecialSoldierTest, NobodyEvolvesSoldiersWhomHeCantTrainYet) {
  playerCity().getBuildCell(BUILDID::STABLES, 0)->info().lv(11);
  openKind(2);
  tap(row(505).at("Button_special"));
  step(1);
  EXPECT_TRUE(reads("Stables"));
  // Orders the research directly, past the screen, to show that the stables' level is also
  // enforced there. The same order goes through below once the stables are at 12, so the level
  // alone makes the difference.
  module<technologyCtrl>().research(27310, OPERATE_MODE::NORMAL);
  step(1);
  EXPECT_EQ(rankOf(505), "none");
  playerCity().getBuildCell(BUILDID::STABLES, 0)->info().lv(12);
  module<technologyCtrl>().research(27310, OPERATE_MODE::NORMAL);
  step(1);
  EXPECT_EQ(rankOf(505), "1.0");
}

TEST_F(SpecialSoldierTest, LearnsASkill) {
  openKind(1);
  tap(row(405).at("Node_skill_1").at("Image_bg"));
  step(1);
  EXPECT_EQ(text("Text_lv"), "4/10");
  tap("Button_upgrade");
  step(3);
  EXPECT_EQ(levelOf(27111), 5);
  // The tenth level: 10 = 6 + 4, so the second star stays and the stage goes from 3 to 4.
  EXPECT_EQ(rankOf(405), "2.4");
  EXPECT_EQ(text(row(405).at("Node_skill_1").at("Text_progress")), "5/10");
  // Panel_mask is shown up to the stage reached, so stage 4 has it and stage 5 doesn't yet.
  EXPECT_TRUE(row(405).at("Node_stage_4").at("Panel_mask").isVisible());
  EXPECT_FALSE(row(405).at("Node_stage_5").at("Panel_mask").isVisible());
  EXPECT_FALSE(isShown("Size_Image_mask"));
}

TEST_F(SpecialSoldierTest, AnEvolutionIsNotCelebratedWithoutAnAnswer) {
  for (const ReplyWay& way :
       {ReplyWay{.refusal = gErrDef::Err_CONDITION_NOT_REACH}, ReplyWay{.isLost = true}}) {
    begin();
    openKind(2);
    tap(row(505).at("Button_special"));
    step(1);
    replies(way);
    tap("Button_special");
    // Long enough for a lost answer to be given up as well, so both rounds are checked after the
    // order has ended.
    step(40);
    EXPECT_FALSE(reads("Evolution complete"));
    tap("Button_close");
    step(1);
    tap(row(505).at("Button_special"));  // the screen still works
    step(1);
    EXPECT_TRUE(reads("Health: +21"));
    // Restores normal answers, so that the next round doesn't begin with this one's failure.
    replies({});
  }
}

TEST_F(SpecialSoldierTest, APlayerWhoHasLeftIsToldThatAnEvolutionGotNoAnswer) {
  openKind(2);
  tap(row(505).at("Button_special"));
  step(1);
  replies({.isLost = true});
  tap("Button_special");
  step(1);
  VornDRemoveAllPanelFromManager();
  forget();  // releases the closed views that the recorded messages hold
  // Together with the second above, this outlasts the wait for an answer. The message must come
  // although the view that sent the order is gone.
  step(30);
  EXPECT_TRUE(reads("No answer came."));
}

TEST_F(SpecialSoldierTest, AnEvolutionIsNoLongerOfferedOnceItsLateAnswerComes) {
  openKind(2);
  tap(row(505).at("Button_special"));
  step(1);
  replies({.seconds = 5});
  tap("Button_special");
  pressBackKey();
  VornDRemoveAllPanelFromManager();
  openPanel("specialSoldierView");
  step(0.5);
  tap(node("Node_info_2").at("Button_army"));
  step(1);
  tap(row(505).at("Button_special"));
  step(1);
  EXPECT_TRUE(reads("Health: +21"));
  // About 2.5 of the 5 seconds have passed when the offer is read above; four more bring the
  // answer while the reopened view is showing. It must then close the offer and update the row.
  step(4);
  EXPECT_FALSE(reads("Health: +21"));
  EXPECT_TRUE(row(505).at("Node_progress").isVisible());
  EXPECT_FALSE(row(505).at("Button_special").isVisible());
}

TEST_F(SpecialSoldierTest, ALateSkillLeavesTheNextOneOpen) {
  openKind(1);
  const auto openSkill = [&](const char* skill) {
    tap(row(405).at(skill).at("Image_bg"));
    step(1);
  };
  openSkill("Node_skill_1");
  replies({.seconds = 5});
  tap("Button_upgrade");
  pressBackKey();
  step(1);
  openSkill("Node_skill_2");
  // About two seconds after the first order, whose answer takes five, so this tap meets the
  // loading that is still up.
  tap("Button_upgrade");
  EXPECT_TRUE(VornDGetLoading()) << "the first one is still under way";
  step(8);
  // The late answer counts although the view of its skill was closed long ago.
  EXPECT_EQ(levelOf(27111), 5);
  replies({});
  tap("Button_upgrade");
  step(1);
  EXPECT_EQ(levelOf(27112), 4);
}

TEST_F(SpecialSoldierTest, AMissingConditionLeadsToItsSoldier) {
  openKind(2);
  tap(row(508).at("Node_skill_1").at("Image_bg"));
  step(1);
  tap("Button_upgrade");
  step(0.1);
  EXPECT_TRUE(reads("Some conditions aren't met yet."));
  // The refused order must leave the skill unlearnt.
  EXPECT_EQ(levelOf(27321), 0);
  // The button beside this condition leads to the soldier that must be evolved first.
  tap(beside("Special Heavy Rider level 1", "Button_jump"));
  step(1);
  // The jump marks the button to tap next by hanging an effect on it, so the child's presence
  // shows that it led to the right soldier.
  EXPECT_TRUE(row(508).at("Button_special").child("mildEffect"));
}

TEST_F(SpecialSoldierTest, HigherBuildingsOpenMoreWhileTheSkillsAreRead) {
  // Each building is lowered alone in a fresh game, so either one by itself must be enough to hold
  // back the evolution.
  for (const int bid : {BUILDID::COLLEGE, BUILDID::STABLES}) {
    begin();
    Building building = playerCity().getBuildCell(bid, 0)->info();
    building.lv(11);
    openKind(2);
    // Kept across the upgrade, so that it is the button already on the screen that has to
    // brighten, without reopening.
    Button& evolve = static_cast<Button&>(row(505).at("Button_special"));
    EXPECT_FALSE(evolve.isBright()) << bid;
    // Ends research and training first, so that neither building is busy when it is to be
    // upgraded.
    for (int qtype : {gQueueTypeDef::technology_upgrade_queue, gQueueTypeDef::stables_queue})
      module<queueCtrl>().cancelQueueReq(qtype);
    playerGoods::gain(gIDDef::GOLD, 1e6);
    playerCity().upgradeBuildReq(building.index(), OPERATE_MODE::IMMEDIATELY, bid);
    step(1);
    EXPECT_TRUE(evolve.isBright()) << bid;
  }
}

// In an older saved game, soldiers may have been evolved when lower buildings were enough.
TEST_F(SpecialSoldierTest, SoldiersWhoAreEvolvedStayEvolved) {
  for (int bid : {BUILDID::COLLEGE, BUILDID::BARRACKS})
    playerCity().getBuildCell(bid, 0)->info().lv(8);
  openKind(1);
  EXPECT_FALSE(row(405).at("Button_special").isVisible());
  EXPECT_TRUE(row(405).at("Node_progress").isVisible());
  tap(row(405).at("Node_skill_1").at("Image_bg"));
  step(1);
  // The evolution stands, but a further skill level still asks for the higher building and names
  // it.
  EXPECT_TRUE(reads("College"));
}

TEST_F(SpecialSoldierTest, ALuckyDayIsCheaper) {
  // Set before the view opens, so that the price shown and the price paid both fall under the
  // effect.
  module<luckyDayActivityCtrl>().setEffect(gLuckyDayActivityEffectType::TECHNOLOGY_RESEARCH);
  openKind(2);
  tap(row(505).at("Button_special"));
  step(1);
  EXPECT_TRUE(isShown("Text_luckyDes"));
  const double food = playerCity().getResCount(1002);
  tap("Button_special");
  step(1);
  // A fifth less than on other days: 60,000 x 0.8 = 48,000.
  EXPECT_EQ(playerCity().getResCount(1002), food - 48000);
}

// A soldier's page leads to the special soldiers as soon as the college could evolve the first of
// them.
TEST_F(SpecialSoldierTest, TheSoldiersPageLeadsThere) {
  // 12 is the lowest level that opens the page and 11 the highest that doesn't; the last case
  // opens at 11 because evolutions have begun.
  for (const auto& [castleLv, hasBegun] :
       {std::pair{16, false}, {12, false}, {11, false}, {11, true}}) {
    begin();
    playerCity().getBuildCell(BUILDID::CASTLE, 0)->info().lv(castleLv);
    // Evolutions may have begun in an older saved game, when less was needed.
    if (!hasBegun) records("technology").set("levels", Table());
    // Exactly one outcome is allowed: either the special soldiers open, or the soldier's page
    // stays and tells which castle level is needed.
    const bool isOpen = castleLv >= 12 || hasBegun;
    open("specialSoldierInfo", {505});
    tap("Button_go");
    step(1);
    EXPECT_EQ(reads("Special Soldiers"), isOpen) << castleLv;
    EXPECT_EQ(isShown("Text_attr_1"), !isOpen) << castleLv;
    EXPECT_EQ(reads("This opens at Castle level 12."), !isOpen) << castleLv;
  }
}

}  // namespace
