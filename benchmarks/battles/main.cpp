// Tests the balance of battles. For each bonus that the game's texts promise, the same two armies
// fight thousands of battles, with the bonus and without it. Other tables compare kinds of
// soldiers, monsters, and raids on the player's city. Nothing passes or fails: the output is read
// before and after a change to the rules of battles.
//
//   battles          all tables, in both editions
//   battles zym      all tables, in one edition
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdio>
#include <functional>
#include <string>
#include <vector>

#include "app/common/language/language.h"
#include "app/constdef/chat/mailDef.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/edition.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/armyDef.h"
#include "app/constdef/world/kingdomDef.h"
#include "app/realm/base/rule.h"
#include "app/realm/battles/cityDefence.h"
#include "app/realm/battles/marchFights.h"
#include "app/realm/world/garrisons.h"
#include "app/realm/world/monsters.h"
#include "app/state/battles/battleRule.h"
#include "app/state/battles/mailMgr.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/armyltCtrl.h"
#include "app/state/city/cityBase.h"
#include "app/state/heroes/heroCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/player/ownUid.h"
#include "app/state/world/guards.h"
#include "battles/promises.h"
#include "engine/base/log.h"
#include "engine/base/scheduler.h"
#include "engine/system/clock.h"

namespace {

using Mix = std::array<double, 4>;  // infantry, cavalry, archers, siege engines
constexpr int kArms[] = {400, 500, 600, 700};

Table armyOf(const Mix& mix, int rank, double soldiers) {
  Table army;
  for (int i = 0; i < 4; ++i)
    if (mix[i] > 0) army.setById(kArms[i] + rank, std::floor(mix[i] * soldiers));
  return army;
}

double countOf(const Table& army) {
  double count = 0;
  for (const Table::Entry& e : army) count += e.value.num();
  return count;
}

// Returns the smallest number, from 0.01 to 100, for which `isEnough` holds. It must also hold for
// all greater ones.
double leastOf(const std::function<bool(double)>& isEnough) {
  double low = 0.01, high = 100;
  for (int i = 0; i < 14; ++i) {
    const double middle = std::sqrt(low * high);
    (isEnough(middle) ? high : low) = middle;
  }
  return high;
}

// The player's army on a march, with everything that makes it stronger.
Fighter marching(const Table& army, const std::vector<int>& heroIds = {1404}) {
  const long long uid = ownUid();
  Table list;
  for (const Table::Entry& e : army)
    list.push(marchFights::goods(Value(e.key).integer(), e.value.num()));
  Table heroes;
  for (int id : heroIds) heroes.push(*module<heroCtrl>().getHero(id));
  const Table from{{"army", list}, {"heros", Table{{std::to_string(uid), heroes}}}};
  return marchFights::captainOf(Table::list({Table{{"uid", uid}, {"from", from}}}));
}

// ---- promises

// The shares of the soldiers that fell, on the player's side and on the other.
struct Fallen {
  double own = 0, others = 0;
};

struct Field {
  Fighter own;   // the player's army with all bonuses
  Table others;  // an enemy army of about the same strength
  bool isHome = false;
};

Fallen fight(const Field& field, double more) {
  Fighter others = Table{{"info", Table{{"uid", 7}}}, {"armies", Table()}};
  for (const Table::Entry& e : field.others)
    others.armies().set(e.key, std::floor(e.value.num() * more));
  const auto outcome = field.isHome ? battleRule::fight(others, field.own, 0)
                                    : battleRule::fight(field.own, others, 0);
  const double ownLeft = countOf(field.isHome ? outcome.defenceLeft : outcome.attackLeft);
  const double othersLeft = countOf(field.isHome ? outcome.attackLeft : outcome.defenceLeft);
  return {1 - ownLeft / countOf(field.own.armies()), 1 - othersLeft / countOf(others.armies())};
}

// By what factor the enemy army must grow until the player loses at least the same share of
// soldiers as the enemy.
double strengthOf(const Field& field) {
  return leastOf([&](double odds) {
    const Fallen fallen = fight(field, odds);
    return fallen.own >= fallen.others;
  });
}

std::vector<Field> fieldsFor(const Promise& promise) {
  constexpr int kRanks[] = {2, 4, 8};
  constexpr Mix kMixes[] = {{0.4, 0.2, 0.4, 0}, {0.25, 0.25, 0.25, 0.25}, {0.2, 0.7, 0.1, 0}};
  constexpr double kSoldiers = 15000;
  const bool isHome = promise.place == Promise::Place::Home;
  const Member own = module<realmWorld>().own();
  std::vector<Field> fields;
  for (int rank : kRanks)
    for (const Mix& mix : kMixes) {
      const Table army = armyOf(mix, rank, kSoldiers);
      Field field{.others = armyOf({0.4, 0.3, 0.3, 0}, rank, kSoldiers), .isHome = isHome};
      if (isHome) {
        records("army").set("troops", army);
        field.own = defenceOf(own, {}).fighter;
      } else {
        field.own = marching(army);
      }
      fields.push_back(field);
    }
  return fields;
}

void printPromise(const Promise& promise) {
  module<lordInfoCtrl>().setPlayerBattleGround(promise.place == Promise::Place::Pyramid
                                                   ? gPlayerBattleGround::PYRAMID
                                                   : gPlayerBattleGround::CUR_KINGDOM);
  double strength[2] = {};
  Fallen fallen[2];
  std::vector<double> even;
  for (const bool isKept : {false, true}) {
    promise.keep(isKept);
    const std::vector<Field> fields = fieldsFor(promise);
    for (std::size_t i = 0; i < fields.size(); ++i) {
      const double found = strengthOf(fields[i]);
      if (!isKept) even.push_back(found);
      strength[isKept] += std::log(found);
      // With and without the promise, the player meets the same enemies: about as strong as the
      // player's army without it.
      for (double odds : {0.7, 0.85, 1.0, 1.1}) {
        const Fallen one = fight(fields[i], even[i] * odds);
        fallen[isKept].own += one.own;
        fallen[isKept].others += one.others;
      }
    }
    strength[isKept] /= double(fields.size());
  }
  std::printf("  %-72.72s %+6.1f %% %+6.1f %% %+6.1f %%\n", promise.about.c_str(),
              (std::exp(strength[1] - strength[0]) - 1) * 100,
              (fallen[1].own / fallen[0].own - 1) * 100,
              (fallen[1].others / fallen[0].others - 1) * 100);
}

// How many more enemies an army beats when heroes lead it.
void tellHeroes() {
  const auto beaten = [](const std::vector<int>& heroes) {
    const Table army = armyOf({0.4, 0.3, 0.3, 0}, 4, 15000);
    return strengthOf({.own = marching(army, heroes), .others = army});
  };
  const double alone = beaten({});
  std::printf(
      "  Captain Rook leads, with four stars: %+.1f %%; and Marshal Idris, with three: %+.1f %%\n",
      (beaten({1404}) / alone - 1) * 100, (beaten({1404, 1401}) / alone - 1) * 100);
}

void tellPromises() {
  std::printf("  %-72s %8s %8s %8s\n", "with it, against without it", "beats", "fallen", "killed");
  for (const Promise& promise : promises()) {
    beginRealmAnew();
    startRealm();
    printPromise(promise);
  }
  beginRealmAnew();
  startRealm();
  tellHeroes();
}

// ---- soldiers against each other

// The share of the attacker's soldiers that survives, minus that of the defender's.
double lead(const Mix& one, const Mix& other, int rank, Fighter defender = {}) {
  constexpr double kSoldiers = 10000;
  const Fighter attacker =
      Table{{"info", Table{{"uid", 7}}}, {"armies", armyOf(one, rank, kSoldiers)}};
  defender.info(Table{{"uid", 8}});
  defender.armies(armyOf(other, rank, kSoldiers));
  const auto outcome = battleRule::fight(attacker, defender, 0);
  return (countOf(outcome.attackLeft) - countOf(outcome.defenceLeft)) / kSoldiers;
}

void tellArms() {
  constexpr Mix kInfantry{1}, kCavalry{0, 1}, kArchers{0, 0, 1}, kEngines{0, 0, 0, 1};
  std::printf(
      "\n  Who is left of as many soldiers of one rank, less who is left of the others\n  %-5s",
      "rank");
  for (const char* pair :
       {"infantry-cavalry", "cavalry-archers", "archers-infantry", "engines-infantry"})
    std::printf("%18s", pair);
  std::printf("\n");
  for (int rank = 1; rank <= 12; ++rank)
    std::printf("  %-5d%+16.0f %%%+16.0f %%%+16.0f %%%+16.0f %%\n", rank,
                lead(kInfantry, kCavalry, rank) * 100, lead(kCavalry, kArchers, rank) * 100,
                lead(kArchers, kInfantry, rank) * 100, lead(kEngines, kInfantry, rank) * 100);
  // By what factor an army of this mix must outnumber infantry and archers to beat them.
  const auto needed = [](const Mix& mix, double walls) {
    const double soldiers = 10000;
    Fighter defender =
        Table{{"info", Table{{"uid", 8}}}, {"armies", armyOf({0.6, 0, 0.4}, 5, soldiers)}};
    defender.walls(walls);
    defender.isInCity(walls > 0);
    return leastOf([&](double odds) {
      const Fighter attacker =
          Table{{"info", Table{{"uid", 7}}}, {"armies", armyOf(mix, 5, soldiers * odds)}};
      return battleRule::fight(attacker, defender, 0).battle.isAtkWin();
    });
  };
  constexpr Mix kWith{0.4, 0.3, 0, 0.3}, kWithout{0.4, 0.3, 0.3};
  std::printf(
      "\n  With siege engines in place of archers, so many more soldiers are needed in the field: "
      "%+.0f %%; against a city: %+.0f %%\n",
      (needed(kWith, 0) / needed(kWithout, 0) - 1) * 100,
      (needed(kWith, 1e6) / needed(kWithout, 1e6) - 1) * 100);
}

std::string nameOf(const Mix& mix) {
  char text[32];
  std::snprintf(text, sizeof text, "%.0f/%.0f/%.0f/%.0f", mix[0] * 100, mix[1] * 100, mix[2] * 100,
                mix[3] * 100);
  return text;
}

// For every mix of soldiers there should be another one that clearly beats it.
void tellMixes() {
  constexpr int kParts = 6;
  std::vector<Mix> mixes;
  for (int a = 0; a <= kParts; ++a)
    for (int b = 0; a + b <= kParts; ++b)
      for (int c = 0; a + b + c <= kParts; ++c)
        mixes.push_back({a / double(kParts), b / double(kParts), c / double(kParts),
                         (kParts - a - b - c) / double(kParts)});
  std::printf("\n  The mix (infantry/cavalry/archers/engines) that is hardest to beat\n");
  for (int rank : {1, 4, 8, 12}) {
    struct Best {
      double worst = -1, wins = 0;
      Mix mix, by;
    } safest;
    for (const Mix& mix : mixes) {
      Best one{.worst = 1, .mix = mix};
      for (const Mix& other : mixes) {
        const double result = lead(mix, other, rank);
        one.wins += result > 0;
        if (result < one.worst) one.worst = result, one.by = other;
      }
      if (one.worst > safest.worst) safest = one;
    }
    std::printf(
        "  rank %-3d %-12s beats %2.0f %% of all, and loses to %s, of whom %.0f %% are left\n",
        rank, nameOf(safest.mix).c_str(), safest.wins * 100 / double(mixes.size()),
        nameOf(safest.by).c_str(), -safest.worst * 100);
  }
}

void tellStrength() {
  std::printf("\n  Infantry of rank 4 against 10,000 of them: how many fall of both\n");
  for (double soldiers : {5000.0, 8000.0, 10000.0, 10500.0, 12000.0, 15000.0, 20000.0, 40000.0}) {
    const auto outcome =
        battleRule::fight(Table{{"info", Table{{"uid", 7}}}, {"armies", Table{{"404", soldiers}}}},
                          Table{{"info", Table{{"uid", 8}}}, {"armies", Table{{"404", 10000}}}}, 0);
    std::printf("  %6.0f attack: %5.0f and %5.0f fall\n", soldiers,
                soldiers - countOf(outcome.attackLeft), 10000 - countOf(outcome.defenceLeft));
  }
  // Four single soldiers of other kinds stand in front of the defender's archers.
  const auto scattered = battleRule::fight(
      Table{{"info", Table{{"uid", 7}}}, {"armies", Table{{"604", 10000}}}},
      Table{{"info", Table{{"uid", 8}}},
            {"armies", Table{{"401", 1}, {"402", 1}, {"501", 1}, {"502", 1}, {"604", 10000}}}},
      0);
  std::printf(
      "  10,000 archers against as many with four single soldiers in front: %.0f and %.0f fall\n",
      10000 - countOf(scattered.attackLeft), 10004 - countOf(scattered.defenceLeft));
}

// ---- the map

// The printed losses are those of an army twice as large as needed.
void tellMonsters() {
  std::printf(
      "\n  Monsters: how many soldiers of rank 4 it takes, and what those cost who die when twice "
      "as "
      "many come, beside the spoils\n");
  double before = 0;
  for (int level = 1; level <= 30; ++level) {
    const Fighter monster =
        Table{{"info", Table{{"uid", 8}}}, {"armies", guards::ofMonster(level, false)}};
    const auto hunt = [&](double soldiers) {
      return battleRule::fight(marching(armyOf({0.4, 0.3, 0.3}, 4, soldiers)), monster, 0);
    };
    const double least =
        leastOf([&](double odds) { return hunt(odds * 1000).battle.isAtkWin(); }) * 1000;
    double cost = 0;
    for (const ReportedTroop& troop : hunt(least * 2).attackArmy.detailInfo()) {
      const Table price = armyltCtrl::armyAttr(troop.battleItemId(), ARMY_ATTR::COSTRES).table();
      for (int i = 2; i <= price.size(); i += 2) cost += price[i].num() * troop.lost();
    }
    std::printf("  level %2d %8.0f %+5.0f %% %10.0f of %.0f\n", level, least,
                before > 0 ? (least / before - 1) * 100 : 0, cost, 2 * monsters::spoilsOf(level));
    before = least;
  }
}

// Every lord who might raid the player's city tries it, alone and with friends.
void tellRaiders() {
  const Member own = module<realmWorld>().own();
  const Fighter city = defenceOf(own, {}).fighter;
  Fighter empty = city.table.copy();
  empty.armies(Table());
  std::printf(
      "\n  Raids on the player's city: how many of 100 take it, and while his soldiers are out\n");
  for (int friends = 0; friends <= 2; ++friends) {
    int come = 0, won = 0, wonEmpty = 0;
    for (const Member& lord : module<realmWorld>().lords()) {
      if (!lord.minfo().aid() || lord.minfo().aid() == own.minfo().aid() ||
          lord.uinfo().totalFc() > own.uinfo().totalFc())
        continue;
      const Fighter raiders = marchFights::captainOf(
          Table::list({Table{{"uid", lord.minfo().uid()},
                             {"from", Table{{"army", garrisons::forRaid(lord, friends)}}}}}));
      ++come;
      won += battleRule::fight(raiders, city, 0).battle.isAtkWin();
      wonEmpty += battleRule::fight(raiders, empty, 0).battle.isAtkWin();
    }
    std::printf("  with %d friends %3.0f %3.0f\n", friends, won * 100.0 / come,
                wonEmpty * 100.0 / come);
  }
}

// ---- raids while the player is away

// Gives the player's city the usual strength for a castle of this level, and lets the other lords
// grow by the same factor. Removes all marches from the map.
void growTo(int castle) {
  struct Usual {
    int castle, rank;
    double soldiers, stocks;
  };
  constexpr Usual kUsual[] = {{10, 3, 6000, 2e5}, {21, 5, 250000, 1e7}, {30, 7, 900000, 2e8}};
  const Usual usual = *std::ranges::find(kUsual, castle, &Usual::castle);
  records("marches").set("marches", Table());
  Scheduler::main().step(1);
  const Member own = module<realmWorld>().own();
  const double before = own.uinfo().totalFc();
  const int higher = castle - playerCity().getCastleLv();
  for (Building building : playerCity().getBuildList().values())
    building.lv(std::clamp(building.lv() + higher, 1, castle));
  records("army").merge(
      {{"troops", armyOf({0.4, 0.3, 0.3}, usual.rank, usual.soldiers)}, {"wounded", Table()}});
  for (int id : {gIDDef::FOOD, gIDDef::WOOD})
    records("city")["stocks"].table().setById(id, usual.stocks);
  Scheduler::main().step(1);
  const double grown = own.uinfo().totalFc() / before;
  for (const Member& lord : module<realmWorld>().lords()) {
    if (lord.minfo().uid() == ownUid()) continue;
    PlayerInfo info = lord.uinfo();
    info.totalFc(info.totalFc() * grown);
    info.cityLevel(std::clamp(info.cityLevel() + higher, 1, 30));
  }
}

double soldiersOf(int type) {
  double all = 0;
  for (const Value& id : module<armyCtrl>().getArmyIDList().values())
    all += module<armyCtrl>().getArmyCount(id, type);
  return all;
}

// What a player finds after some days away without a peace shield, summed over several new games.
struct Return {
  double attacks = 0, falls = 0;  // how often the city was attacked, and how often it fell
  double soldiers = 0, alive = 0, wounded = 0;       // soldiers before and after the absence
  double stores = 0, plundered = 0, afterwards = 0;  // food and wood before and after the absence
};

void stayAway(SteppedClock& clock, int days, Return& sum) {
  constexpr double kDay = 86400;
  const auto stores = [] {
    return playerCity().getResCount(gIDDef::FOOD) + playerCity().getResCount(gIDDef::WOOD);
  };
  sum.soldiers += soldiersOf(gArmyOpType::all);
  sum.stores += stores();
  const int mails = module<mailMgr>().getMails().size();
  clock.step(days * kDay);
  Scheduler::main().step(1);
  const List<Mail> all = module<mailMgr>().getMails();
  for (int i = mails + 1; i <= all.size(); ++i) {
    const Mail::Property report = all[i].property();
    if (report.mailType() != gMailType::BATTLE_REPORT) continue;
    ++sum.attacks;
    sum.falls += report.source() == gMailSource::DEFENSE_CITY_LOSE;
    for (const Value& lost : report.data()["spoils"].table().values())
      sum.plundered -= lost["num"].num();
  }
  sum.alive += soldiersOf(gArmyOpType::all);
  sum.wounded += soldiersOf(gArmyOpType::wounded);
  sum.afterwards += stores();
}

void tellAbsence(SteppedClock& clock) {
  constexpr int kLives = 6;
  std::printf(
      "\n  Away without a peace shield: attacks, how many of them take the city; of the soldiers "
      "who is alive, and wounded; of food and wood what is plundered, and what soldiers eat\n");
  for (int castle : {10, 21, 30})
    for (int days : {3, 7, 14}) {
      Return sum;
      for (int life = 0; life < kLives; ++life) {
        beginRealmAnew();
        startRealm();
        growTo(castle);
        stayAway(clock, days, sum);
      }
      std::printf("  castle %d, %2d days  %4.1f %5.2f  %4.0f %% %3.0f %%  %4.0f %% %3.0f %%\n",
                  castle, days, sum.attacks / kLives, sum.falls / kLives,
                  sum.alive / sum.soldiers * 100, sum.wounded / sum.soldiers * 100,
                  sum.plundered / sum.stores * 100,
                  (1 - (sum.afterwards + sum.plundered) / sum.stores) * 100);
    }
}

void tellAll(const std::string& edition) {
  SteppedClock clock(1700078400);
  printNotes(false);
  setEdition(edition);
  VornDSetGameLanguage("en");
  startRealm();
  const ActsAtOnce atOnce;
  std::printf("\n%s\n", edition.c_str());
  tellPromises();
  tellArms();
  tellMixes();
  tellStrength();
  tellMonsters();
  tellRaiders();
  tellAbsence(clock);
}

}  // namespace

int main(int count, char** words) {
  for (const std::string edition : {"kest", "zym"}) {
    if (count > 1 && edition != words[1]) continue;
    std::fflush(stdout);
    if (!fork()) {
      tellAll(edition);
      std::fflush(stdout);
      _exit(0);
    }
    int status;
    wait(&status);
    if (status) return 1;
  }
  return 0;
}
