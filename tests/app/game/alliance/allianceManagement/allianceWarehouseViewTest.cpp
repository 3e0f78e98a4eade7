/*
 * Tests the taxes an alliance collects and, with a second fixture, the choice of a relation to
 * another alliance. The warehouse tests set the stored amounts through gold(), then use the screen
 * or let days pass and read the same table again. The relation tests choose a row, apply it, and
 * compare the messages and the number of enemies.
 */
#include "app/constdef/alliance/allianceDef.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/allianceRelationCtrl.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/allianceWorks/allianceTerritoryAPI.h"
#include "app/state/base/records.h"
#include "clientTest.h"
#include "engine/widgets/checkBox.h"

namespace {

class AllianceWarehouseViewTest : public ClientTest {
 protected:
  // The table of the tax with the id 1001. Tests write to it through set, so it must share its
  // content with the warehouse's data.
  Table gold() { return module<allianceTerritoryAPI>().getTaxWarehouseData().byId(1001).table(); }
};

TEST_F(AllianceWarehouseViewTest, TheLeaderGrantsWhatIsEnough) {
  // Sets the least amount to 500, so the test can stand on both sides of the limit: 499 is
  // refused, 500 is granted and leaves 0.
  gold()["allocateMin"].table().set("min", 500);
  gold().set("count", 499);
  open("allianceWarehouseView");
  step(0.2);
  tap("Button_grant");
  step(0.2);
  EXPECT_TRUE(reads("Not enough has come in yet."));
  gold().set("count", 500);
  tap("Button_grant");
  step(0.5);
  EXPECT_EQ(gold()["count"].num(), 0);
  EXPECT_EQ(text("Text_cur"), "0");
}

// The leader can only give members the taxes that the screen shows.
TEST_F(AllianceWarehouseViewTest, ShowsAllThatIsTaxed) {
  open("allianceWarehouseView");
  step(0.2);
  int shown = 0;
  // isShown gives a bool, so each visible row of the five adds 1.
  for (int row = 1; row <= 5; ++row) shown += isShown("Image_single_" + std::to_string(row));
  EXPECT_EQ(shown, module<allianceTerritoryAPI>().getTaxWarehouseData().count());
}

// If more territory brought no more taxes, the alliance would pay for flags that bring it nothing.
TEST_F(AllianceWarehouseViewTest, TheTerritorysScoreBringsTheTaxesThatTheScreenNames) {
  open("allianceWarehouseView");
  allianceTerritoryAPI& territory = module<allianceTerritoryAPI>();
  // Empties the store first, so what is returned is the yield of this one day and not a sum.
  const auto passDay = [&] {
    gold().set("count", 0);
    clock_.step(86400);
    step(1);
    return gold()["count"].num();
  };
  passDay();  // on this day, enemies tear down a flag, which lowers the score
  const double before = passDay(), score = territory.getScore();
  // The yield is the score times the rate, in thousandths: a score of 2000 at a rate of 50 would
  // give 100. The tolerance of 1 leaves room for rounding.
  EXPECT_NEAR(before, score * territory.getTaxPer() / 1000, 1);
  territory.placeAllianceBuilding(gAllianceBuilding::FLAG, {450, 455});
  // Brings all placed buildings to full strength, the new flag too, so that none of them holds the
  // score down.
  for (TerritoryBuilding building : territory.getBuildings())
    if (building.isPlaced()) building.currentHP(building.HPMax());
  passDay();
  // Stops here if the score didn't rise, since comparing the taxes would then say nothing about
  // it.
  ASSERT_GT(territory.getScore(), score);
  EXPECT_GT(passDay(), before + 20);
}

class AllianceRelationApplyViewTest : public ClientTest {
 protected:
  // The relation's number is also the number of its row, so the type finds the box directly.
  void choose(int type) {
    tap(node("Image_relation_" + std::to_string(type)).at("CheckBox_choice"));
    tap("Button_apply");
    step(0.5);
  }
};

TEST_F(AllianceRelationApplyViewTest, AnAllyBecomesAnEnemyWithinTheDaysLimit) {
  allianceRelationCtrl& relations = module<allianceRelationCtrl>();
  open("allianceRelationApplyView");
  step(0.2);
  // Nothing has been chosen yet, so the present relation is applied and the screen only says so.
  tap("Button_apply");
  step(0.3);
  EXPECT_TRUE(reads("This is already the relation."));
  // Uses up the day's changes in the record, without making any.
  records("allianceRelations").set("alterCount", ALLIANCE_RELATION_TOTAL_ALTER_DAY_MAX);
  const int enemies = relations.getAR().getRelationNum(gAllianceRelationType::ENEMY);
  choose(gAllianceRelationType::ENEMY);
  EXPECT_TRUE(reads("can't change more relations today"));
  records("allianceRelations").set("alterCount", 0);
  // The refused choice is still ticked, so after the count is reset the button alone is enough.
  tap("Button_apply");
  step(0.5);
  EXPECT_EQ(relations.getAR().getRelationNum(gAllianceRelationType::ENEMY), enemies + 1);
  EXPECT_FALSE(isShown("Button_apply"));
}

}  // namespace
