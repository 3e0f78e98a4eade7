/*
 * Several sources of strength in a pyramid battle are measured here: chosen talents, research,
 * boosts from items and held buildings. The tests read a bonus or the player's alliance points,
 * apply one source and compare. Some only set the player's battle ground, which is enough for
 * talents, while others enter a real battle because they depend on what happens on entering and
 * leaving. A talent belongs to the battle in which it was chosen, so the battle ground must be set
 * before the talent is requested.
 */
#include "app/constdef/world/kingdomDef.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/realm/shared/goods.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/base/playerBonus.h"
#include "app/state/base/records.h"
#include "app/state/battles/armyAdditions.h"
#include "app/state/contests/pyramidWar/allianceWarCtrl.h"
#include "app/state/contests/pyramidWar/battleGroundAttrCtrl.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/lordInfoCtrl.h"
#include "clientTest.h"
#include "pyramidBattle.h"

class BattleGroundAttrCtrlTest : public ClientTest {
 protected:
  battleGroundAttrCtrl& talents() { return module<battleGroundAttrCtrl>(); }
  // Returns how many talents are active after the request; a refused request shows as an unchanged
  // number.
  int activeAfter(int place) {
    talents().reqSetBattleGroundAttribute(place);
    step(0.1);
    return talents().getPyramidBattleAttr().size();
  }
};

TEST_F(BattleGroundAttrCtrlTest, TwoTalentsForEachBattle) {
  EXPECT_EQ(activeAfter(2), 0) << "at home there is no battle";
  module<lordInfoCtrl>().setPlayerBattleGround(gPlayerBattleGround::PYRAMID, 50209);
  EXPECT_EQ(activeAfter(1), 0) << "the crowd gives this one";
  EXPECT_EQ(activeAfter(99), 0);
  EXPECT_EQ(activeAfter(2), 1);
  // Choosing the same talent again must not use up the second place.
  EXPECT_EQ(activeAfter(2), 1);
  EXPECT_EQ(activeAfter(5), 2);
  // Talents 2 and 5 fill both places, so a third one is refused.
  EXPECT_EQ(activeAfter(3), 2);
  // The same battle ground with another kingdom is another battle, and the choice starts empty.
  module<lordInfoCtrl>().setPlayerBattleGround(gPlayerBattleGround::PYRAMID, 50210);
  EXPECT_EQ(talents().getPyramidBattleAttr().size(), 0);
}

TEST_F(BattleGroundAttrCtrlTest, ATalentHelpsInItsBattleAlone) {
  const double before = bonusOf(PlayerBonus::March);
  const Member player = module<realmWorld>().own();
  const double points = module<allianceWarCtrl>().pointsOf(player);
  module<lordInfoCtrl>().setPlayerBattleGround(gPlayerBattleGround::PYRAMID, 50209);
  activeAfter(gPyramidTalent::MARCH);
  activeAfter(gPyramidTalent::BUILDINGS);
  EXPECT_NEAR(bonusOf(PlayerBonus::March), before + 0.15, 1e-9);
  // The march bonus is added to, but alliance points are multiplied: both talents together turn
  // 1000 points into 1275.
  EXPECT_NEAR(module<allianceWarCtrl>().pointsOf(player), points * 1.275, 1e-6);
  module<lordInfoCtrl>().setPlayerBattleGround(gPlayerBattleGround::CUR_KINGDOM);
  EXPECT_EQ(bonusOf(PlayerBonus::March), before);
}

TEST_F(BattleGroundAttrCtrlTest, EachTalentBringsItsAlliancePoints) {
  module<lordInfoCtrl>().setPlayerBattleGround(gPlayerBattleGround::PYRAMID, 50209);
  for (int talent = gPyramidTalent::MARCH; talent <= gPyramidTalent::BUILDINGS; ++talent) {
    const auto points = [] {
      return module<allianceWarCtrl>().pointsOf(module<realmWorld>().own());
    };
    // Without this the third talent of the loop would be refused, and the baseline would contain
    // the earlier ones.
    records("allianceWar").set("talents", {});
    const double before = points();
    activeAfter(talent);
    EXPECT_GT(points(), before * 1.05) << talent;
  }
}

TEST_F(BattleGroundAttrCtrlTest, SoDoesEachResearchForThePyramid) {
  const Table levels = records("technology")["levels"].table();
  for (const char* research : {"26008", "26009", "26010", "26011"}) {
    const auto pointsAt = [&](int level) {
      // The level is set through a temporary Table, which works because copies of a Table share
      // their content with the record.
      Table(levels).set(research, level);
      return module<allianceWarCtrl>().pointsOf(module<realmWorld>().own());
    };
    // Puts this research back to level 0; levels left by earlier passes are part of the baseline
    // and don't disturb the comparison.
    const double before = pointsAt(0);
    EXPECT_GT(pointsAt(1), before * 1.005) << research;
    EXPECT_GT(pointsAt(10), before * 1.05) << research;
  }
}

TEST_F(BattleGroundAttrCtrlTest, SoDoesABoostThatIsUsedInTheBattle) {
  const auto points = [] { return module<allianceWarCtrl>().pointsOf(module<realmWorld>().own()); };
  enterPyramidBattle();
  step(1);
  for (int item : {300321, 300331}) {
    // Measured anew for each item, since the first boost still works when the second is used.
    const double before = points();
    playerGoods::gain(item, 1);
    module<backpackCtrl>().reqUseItem(item, 1);
    step(1.5);
    EXPECT_GT(points(), before * 1.05) << item;
  }
  const double boosted = points();
  // Takes the boosts away in the middle of the battle; the loss may show only after leaving.
  records("buffs").set("city", Table());
  step(1);
  EXPECT_EQ(points(), boosted) << "nobody loses points while he fights";
  askModule("allianceWarCtrl", "leave");
  EXPECT_LT(points(), boosted);
}

TEST_F(BattleGroundAttrCtrlTest, SharpBladesCutDeeper) {
  constexpr int kInfantry = 402;
  auto attack = [] { return armyAdditions::ofArmy({{kInfantry, 100}}, {})[kInfantry][1].num(); };
  module<lordInfoCtrl>().setPlayerBattleGround(gPlayerBattleGround::PYRAMID, 50209);
  const double before = attack();
  activeAfter(gPyramidTalent::ATTACK);
  // The talent adds a flat 150 to the same army's value instead of scaling it.
  EXPECT_NEAR(attack(), before + 150, 1e-6);
}

TEST_F(BattleGroundAttrCtrlTest, HeldBuildingsHealTheWoundedAndSpeedUpMarches) {
  const double healing = bonusOf(PlayerBonus::Healing), march = bonusOf(PlayerBonus::March);
  enterPyramidBattle();
  // No talent is chosen here, so both bonuses of 0.2 come with the battle itself and must vanish
  // when the player leaves.
  EXPECT_NEAR(bonusOf(PlayerBonus::Healing), healing + 0.2, 1e-9);
  EXPECT_NEAR(bonusOf(PlayerBonus::March), march + 0.2, 1e-9);
  askModule("allianceWarCtrl", "leave");
  EXPECT_EQ(bonusOf(PlayerBonus::Healing), healing);
  EXPECT_EQ(bonusOf(PlayerBonus::March), march);
}
