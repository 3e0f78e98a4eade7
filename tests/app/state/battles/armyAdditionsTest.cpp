#include "app/constdef/player/buffDef.h"
#include "app/constdef/player/dressDef.h"
#include "app/constdef/world/conquestWarDef.h"
#include "app/constdef/world/kingdomDef.h"
#include "app/facade/city/cityBuildings.h"
#include "app/realm/battles/marchFights.h"
#include "app/realm/items/buffs.h"
#include "app/state/allianceWorks/allianceScience.h"
#include "app/state/base/playerBonus.h"
#include "app/state/base/records.h"
#include "app/state/battles/armyAdditions.h"
#include "app/state/city/buildLogic.h"
#include "app/state/contests/conquestWarCtrl.h"
#include "app/state/dress/dressCtrl.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/player/ownUid.h"
#include "app/state/world/kingdomMapCell.h"
#include "realmTest.h"

class ArmyAdditionsTest : public RealmTest {
 protected:
  static constexpr int kInfantry = 404;
  static constexpr int Attack = 1, Defence = 2, Life = 3;
  static double addition(int index) {
    return armyAdditions::ofArmy({{kInfantry, 100}}, {})[kInfantry][index].num();
  }
  // Sets the level of one of the war academy's technologies, which adds 20 per mille per level.
  static void learn(const char* tid, int level) {
    records("technology")["levels"].table().set(tid, level);
  }
};

TEST_F(ArmyAdditionsTest, WhatItemsPromiseHolds) {
  const double attack = addition(Attack), defence = addition(Defence);
  cityBuffs::add(gBuffEffect::TROOP_ATTACK_BOOST, 600, 200);
  EXPECT_NEAR(addition(Attack), attack + 200, 0.01);
  EXPECT_NEAR(addition(Defence), defence, 0.01);
  cityBuffs::add(gBuffEffect::TROOP_DEFENSE_BOOST, 600, 200);
  EXPECT_NEAR(addition(Defence), defence + 200, 0.01);
}

TEST_F(ArmyAdditionsTest, PetsHelpInBattle) {
  const double attack = addition(Attack);
  records("pets").set("3001", {});
  EXPECT_NEAR(addition(Attack), attack - 9, 0.01);
}

TEST_F(ArmyAdditionsTest, AWonConquestWarHelpsArmiesAndBuilders) {
  const double attack = addition(Attack), building = bonusOf(PlayerBonus::Building);
  module<conquestWarCtrl>().setState(gConquestWarState::FINISH, true);
  EXPECT_NEAR(addition(Attack), attack + 100, 0.01);
  EXPECT_NEAR(bonusOf(PlayerBonus::Building), building + 0.1, 1e-6);
}

TEST_F(ArmyAdditionsTest, TheWarAcademyCountsInItsWars) {
  module<conquestWarCtrl>().setState(gConquestWarState::WAITING);
  for (const char* inKingdomWars : {"26001", "26003"}) learn(inKingdomWars, 0);
  const double attack = addition(Attack), life = addition(Life);
  learn("26004", 5);  // counts in conquest wars
  learn("26010", 3);  // counts at the pyramid
  EXPECT_NEAR(addition(Attack), attack, 0.01);
  module<conquestWarCtrl>().setState(gConquestWarState::OPENING);
  EXPECT_NEAR(addition(Attack), attack + 100, 0.01);
  learn("26001", 2);  // counts in any war between kingdoms
  EXPECT_NEAR(addition(Attack), attack + 140, 0.01);
  module<lordInfoCtrl>().setPlayerBattleGround(gPlayerBattleGround::PYRAMID);
  EXPECT_NEAR(addition(Life), life + 60, 0.01);
}

TEST_F(ArmyAdditionsTest, TheRallysDetailsTellWhatCountsInItsBattle) {
  const Request details = module<lordInfoCtrl>().reqCaptainWarPlus(ownUid(), {});
  Table told;
  details.then([&](const Answer& answer) { told = answer.data["rspData"].table(); });
  tick();
  constexpr int kAxe = 403;
  const Table soldier = armyAdditions::ofArmy({{kAxe, 100}}, {})[kAxe].table();
  EXPECT_EQ(told.byId(gBuffEffect::INFANTRY_ATTACK_BOOST), std::floor(soldier[Attack].num()));
  EXPECT_EQ(told.byId(gBuffEffect::INFANTRY_HP_BOOST), std::floor(soldier[Life].num()));
}

TEST_F(ArmyAdditionsTest, WhatTheAllianceResearchesForAllTroopsHelpsEliteSoldiersToo) {
  for (const Table::Entry& known : records("allianceScience")["technologies"].table())
    AllianceTechnology(known.value).lv(5);  // unlocks the last technology
  AllianceTechnology science = *module<allianceScience>().getScienceData(36001);
  const Table army{{kInfantry, 100}, {906, 100}};
  science.lv(0);
  const Table before = armyAdditions::ofArmy(army, {});
  science.lv(5);
  const Table after = armyAdditions::ofArmy(army, {});
  for (const Table::Entry& e : army)
    EXPECT_NEAR(after[e.key][Attack].num(), before[e.key][Attack].num() + 50, 0.01) << e.key.text();
}

// The page of the special archers promises attack +3 for their evolution, and +1 for each level of
// their first skill. Without these, their attack is 34.
TEST_F(ArmyAdditionsTest, SpecialSoldiersFightAsTheirPageTells) {
  constexpr int kArcher = 505, kOther = 503;
  const auto attack = [](int id) {
    return armyAdditions::ofArmy({{kArcher, 100}, {kOther, 100}}, {})[id][Attack].num();
  };
  const double before = attack(kArcher), others = attack(kOther);
  learn("27310", 1);
  learn("27311", 4);
  EXPECT_NEAR(attack(kArcher), before + 7 / 34.0 * 1000, 0.01);
  EXPECT_EQ(attack(kOther), others);
}

TEST_F(ArmyAdditionsTest, WallsWithstandWhatTheirPageTellsAndWhatResearchAdds) {
  AllianceTechnology science = *module<allianceScience>().getScienceData(33014);
  science.lv(0);
  learn("24001", 0);
  const double told = gGetBaseDefence();
  EXPECT_EQ(buildLogic::getWallDefence().total, told);
  learn("24001", 5);
  science.lv(2);
  EXPECT_NEAR(buildLogic::getWallDefence().total, told * 1.12, 1);
  EXPECT_GT(buildLogic::getTurretAttack().total, 0);
  setEdition("zym");
  EXPECT_GT(buildLogic::getWallDefence().total, 0);
}

TEST_F(ArmyAdditionsTest, LooksThatGiveCourageDoSo) {
  constexpr int kCastle = 80510250;  // 5 % attack, courage 5 and dread 3
  Table worn = records("dresses")["worn"].table();
  worn.set(gDressType::CASTLE, {});
  const double before = addition(Attack);
  worn.set(gDressType::CASTLE, kCastle);
  EXPECT_NEAR(addition(Attack), before + 50 + 50, 0.01);
  EXPECT_EQ(module<dressCtrl>().getDread(), 30);
}

// Some skills of heroes help only one arm, such as cavalry or archers.
TEST_F(ArmyAdditionsTest, AHeroHelpsTheArmThatHisSkillNames) {
  constexpr int kHero = 1404, kCavalry = 504;
  const auto more = [](int soldier) {
    const Table army{{soldier, 100}};
    return armyAdditions::ofArmy(army, Table::list({kHero}))[soldier][Attack].num() -
           armyAdditions::ofArmy(army, {})[soldier][Attack].num();
  };
  EXPECT_GT(more(kCavalry), more(kInfantry));
}

TEST_F(ArmyAdditionsTest, ResearchHelpsTheDefendersAndTheFallen) {
  const Table army{{kInfantry, 100}};
  const auto atHome = [&] { return armyAdditions::ofDefence(army, {})[kInfantry][Defence].num(); };
  const double before = atHome();
  learn("24004", 5);
  EXPECT_NEAR(atHome(), before + 100, 0.01);

  const auto saved = [&] {
    const MarchQueue march =
        Table{{"uid", ownUid()},
              {"from", Table{{"army", Table::list({marchFights::goods(kInfantry, 100)})}}},
              {"data", Table()}};
    marchFights::takeLosses(march, {.sent = army});
    return march.data()["wounded"][1]["num"].num();
  };
  const double few = saved();
  learn("22009", 10);
  EXPECT_EQ(saved(), few + 20);
}
