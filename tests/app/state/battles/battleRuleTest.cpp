// Which side wins a battle, and whether the numbers in its report add up.
#include "app/constdef/chat/mailDef.h"
#include "app/constdef/player/armyDef.h"
#include "app/realm/shared/mails.h"
#include "app/state/battles/battleRule.h"
#include "app/state/battles/battleScript.h"
#include "app/state/battles/mailMgr.h"
#include "app/state/city/armyltCtrl.h"
#include "clientTest.h"

namespace {

class BattleRuleTest : public ClientTest {};

Fighter army(Table counts, Table heroes = {}) {
  return Table{{"info", Table{{"uid", 7}}}, {"armies", counts}, {"heros", heroes}};
}

// Returns how much damage a soldier withstands per point of life.
double armourOf(const Value& id) {
  return 1 + 8 * armyltCtrl::armyAttr(id, ARMY_ATTR::DEFENSE).num() /
                 armyltCtrl::armyAttr(id, ARMY_ATTR::LIFE).num();
}

double countOf(const Table& army) {
  double count = 0;
  for (const Table::Entry& e : army) count += e.value.num();
  return count;
}

double sum(const ReportedArmy& side, double (ReportedTroop::*count)() const) {
  double sum = 0;
  for (const ReportedTroop& troop : side.detailInfo()) sum += (troop.*count)();
  return sum;
}

TEST_F(BattleRuleTest, TheStrongerWins) {
  struct Case {
    Fighter attacker, defender;
    bool isAtkWin;
  };
  const Table hero = Table::list({Table{{"id", 1403}, {"lv", 40}, {"star", 5}}});
  const Case cases[] = {
      {army({{"404", 1000}}), army({{"404", 900}}), true},
      {army({{"404", 900}}), army({{"404", 1000}}), false},
      {army({{"404", 1000}}), army({{"404", 1000}}), false},  // a draw goes to the defender
      {army({{"404", 1000}}, hero), army({{"404", 1000}}), true},
      {army({{"404", 1000}}), army({}), true},
      {army({}), army({{"404", 1}}), false},
      {army({}), army({}), false},
      {army({{"401", 1000}}), army({{"410", 1000}}), false},
  };
  for (const Case& c : cases) {
    battleRule::Outcome outcome = battleRule::fight(c.attacker, c.defender, 0);
    EXPECT_EQ(outcome.battle.isAtkWin(), c.isAtkWin) << &c - cases;
  }
}

// The soldiers' pages promise this for every rank.
TEST_F(BattleRuleTest, InfantryBeatsCavalryWhichBeatsArchersWhoBeatInfantry) {
  constexpr int kRanks = 12, kNum = 10000;
  for (int rank = 1; rank <= kRanks; ++rank)
    for (auto [better, worse] : {std::pair{400, 500}, {500, 600}, {600, 400}}) {
      const auto outcome =
          battleRule::fight(army({{better + rank, kNum}}), army({{worse + rank, kNum}}), 0);
      EXPECT_GT(countOf(outcome.attackLeft), kNum * 0.1) << better + rank;
    }
}

TEST_F(BattleRuleTest, FirmerSoldiersWithstandAsMuchMoreAsIsTold) {
  const auto firstBlow = [](int defence) {
    Fighter defender = army({{"404", 1000}});
    defender.additions({{"404", Table::list({0, defence, 0})}});
    return battleRule::fight(army({{"404", 1000}}), defender, 0).battle.rounds()[1][1]["hp"].num();
  };
  EXPECT_NEAR(firstBlow(0) / firstBlow(200), 1.2, 0.001);
}

// The crossbowmen's page says that defence helps least against them.
TEST_F(BattleRuleTest, CrossbowsPierceArmour) {
  const auto gainedByDefence = [](const char* attacker) {
    const auto blow = [&](int defence) {
      Fighter defender = army({{"404", 1000}});
      defender.additions({{"404", Table::list({0, defence, 0})}});
      return battleRule::fight(army({{attacker, 1000}}), defender, 0)
          .battle.rounds()[1][1]["hp"]
          .num();
    };
    return blow(0) / blow(500);
  };
  EXPECT_NEAR(gainedByDefence("604"), 1.5, 0.01);
  EXPECT_LT(gainedByDefence("603"), 1.45);
}

TEST_F(BattleRuleTest, SingleSoldiersInFrontDontStopAnArmy) {
  const auto fallen = [](const Table& defender) {
    const auto outcome = battleRule::fight(army({{"404", 9000}}), army(defender), 0);
    return countOf(defender) - countOf(outcome.defenceLeft);
  };
  EXPECT_GT(fallen({{"401", 1}, {"502", 1}, {"503", 1}, {"906", 1}, {"604", 10000}}),
            fallen({{"604", 10000}}) * 0.99);
}

TEST_F(BattleRuleTest, SoldiersStrikeThoseHarderWhomTheirSkillNames) {
  struct Case {
    const char *attacker, *defender;
    bool isInCity;
    double factor;
  };
  const Case cases[] = {
      {"404", "504", false, 1.1}, {"504", "604", false, 1.1}, {"604", "404", false, 1.1},
      {"404", "604", false, 1},   {"704", "404", false, 1},   {"704", "404", true, 1.1},
      {"404", "604", true, 1},
  };
  for (const Case& c : cases) {
    Fighter defender = army({{c.defender, 100000}});
    defender.isInCity(c.isInCity);
    const auto battle = battleRule::fight(army({{c.attacker, 1000}}), defender, 0).battle;
    const double attack =
        armyltCtrl::armyAttr(Value(c.attacker), ARMY_ATTR::ATTACK).num() * 1000 * 2;
    EXPECT_NEAR(battle.rounds()[1][1]["hp"].num() * armourOf(c.defender) / attack, c.factor, 0.001)
        << c.attacker << " against " << c.defender;
  }
}

TEST_F(BattleRuleTest, WallsAreStruckFirstAndTheirTurretsShootWhileTheyStand) {
  Fighter defender = army({{"404", 50}});
  defender.walls(1e6);
  defender.towers(1000);
  const auto held = battleRule::fight(army({{"404", 1000}}), defender, 0);
  EXPECT_EQ(held.battle.rounds()[1][1]["to"], "def_10");
  EXPECT_EQ(held.defenceLeft["404"], 50);
  const ReportedTroop walls = held.defenceArmy.detailInfo()[1];
  EXPECT_EQ(walls.battleItemType(), eWarObj::tower);
  EXPECT_GT(walls.kill(), 0);
  EXPECT_TRUE(battleRule::fight(army({{"404", 9000}}), defender, 0).battle.isAtkWin());
}

TEST_F(BattleRuleTest, EliteSoldiersStandBehindTheCavalryAndProtectWhoShoots) {
  const auto battle =
      battleRule::fight(army({{"404", 9000}}),
                        army({{"801", 9}, {"604", 9}, {"702", 9}, {"906", 9}, {"502", 9}}), 0)
          .battle;
  std::vector<std::string> struck;
  for (const Value& round : battle.rounds().values())
    for (const Value& hit : round.table().values())
      if (hit["isAtk"].isTrue()) struck.push_back(hit["to"].text());
  EXPECT_EQ(struck, (std::vector<std::string>{"def_3", "def_13", "def_5", "def_7", "def_9-5"}));
}

// 100 fire arrows strike with a force of 4800, and with a tenth more against cavalry if that was
// researched.
TEST_F(BattleRuleTest, TrapsHurtWhomTheyAreMadeForAndWorkOnce) {
  Fighter defender = army({{"803", 100}, {"404", 1000}});
  defender.additions({{"803", Table{{"against", Table{{gArmyType::cavalry, 100}}}}}});
  for (const auto& [soldier, factor] : {std::pair{"504", 1.1}, {"404", 1.0}}) {
    const auto outcome = battleRule::fight(army({{soldier, 1000}}), defender, 0);
    for (const Value& hit : outcome.battle.rounds()[1].table().values())
      if (hit["by"] == "def_9-6") {
        EXPECT_NEAR(hit["hp"].num() * armourOf(soldier) / (4800 * 2), factor, 0.001) << soldier;
      }
    const ReportedTroop traps = outcome.defenceArmy.detailInfo()[2];
    EXPECT_GT(traps.kill(), 0);
    EXPECT_EQ(traps.lost(), std::min(100.0, traps.kill()));
    EXPECT_EQ(traps.wounded(), 0);
  }
  const auto mixed = battleRule::fight(army({{"404", 1000}, {"504", 1000}}), defender, 0);
  for (const Value& hit : mixed.battle.rounds()[1].table().values())
    if (hit["by"] == "def_9-6") {
      EXPECT_EQ(hit["to"], "atk_3") << "they look for riders";
    }
}

TEST_F(BattleRuleTest, EachFallenSoldierHasOneWhoKilledHim) {
  const Table hero = Table::list({Table{{"id", 1404}, {"lv", 30}, {"star", 3}}});
  battleRule::Outcome outcome =
      battleRule::fight(army({{"404", Table{{"id", 404}, {"num", 777}}}, {"604", 333}}, hero),
                        army({{"403", 500}, {"405", 123}, {"503", 250}, {"801", 40}}), 0);
  const ReportedArmy sides[] = {outcome.attackArmy, outcome.defenceArmy};
  const double soldiers[] = {1110, 913};
  for (int i : {0, 1}) {
    double fallen = sum(sides[i], &ReportedTroop::fallen);
    EXPECT_EQ(fallen + sum(sides[i], &ReportedTroop::survive), soldiers[i]);
    EXPECT_EQ(fallen, sum(sides[1 - i], &ReportedTroop::kill));
  }
  EXPECT_GT(sides[0].detailInfo()[3].kill(), 0);  // the hero is listed after the troops
}

TEST_F(BattleRuleTest, BattlesOfEveryKindOfSoldierCanBeWatched) {
  for (const Value& id : armyltCtrl::ids().values()) {
    const auto outcome = battleRule::fight(army({{"404", 90}}), army({{id.text(), 100}}), 0);
    EXPECT_TRUE(BattleScript::read(outcome.battle.table)) << id.text();
  }
}

TEST_F(BattleRuleTest, TheReportLeadsToItsReplay) {
  FoughtBattle fought =
      mails::fight(army({{"404", 100}}), army({{"604", 90}}), gMailType::ARENA_BATTLE);
  auto mail = module<mailMgr>().query(fought.mailId());
  ASSERT_TRUE(mail);
  EXPECT_EQ(mail->property().data()["recordKey"], fought.recordKey());
  auto replay = module<mailMgr>().getReplay(fought.recordKey());
  ASSERT_TRUE(replay);
  EXPECT_EQ(replay->isAtkWin(), fought.isAttackWin());
  EXPECT_FALSE(module<mailMgr>().getReplay("lost"));
}

}  // namespace
