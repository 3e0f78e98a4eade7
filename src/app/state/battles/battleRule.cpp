#include "app/state/battles/battleRule.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <span>
#include <vector>

#include "app/constdef/city/buildDef.h"
#include "app/constdef/player/armyDef.h"
#include "app/state/city/armyltCtrl.h"
#include "app/state/heroes/heroRead.h"

namespace {

constexpr int kMaxRounds = 30;
constexpr double kBlow = 2;          // damage per round, as a multiple of a soldier's attack
constexpr double kArmour = 8;        // hit points that one point of defence is worth
constexpr double kStone = 3;         // damage that each of the walls' hit points withstands
constexpr double kBreach = 0.5;      // bonus of siege engines against walls
constexpr double kPierced = 0.3;     // share of the armour that crossbows ignore
constexpr double kTurretShots = 4;   // per round
constexpr double kHeroBonus = 0.03;  // added by each star of a hero
constexpr double kHeroBlow = 0.1;    // a hero's blow, as a share of the side's other blows
constexpr int kHeroPause = 3;        // a hero strikes once in this many rounds
constexpr double kHarder = 0.1;      // bonus of a speciality where it applies
// Soldiers with the speciality `crit` strike twice as hard in every round whose number is a
// multiple of this.
constexpr int kPrecise = 5;
constexpr int kReplayVersion = 2;

// The speciality that is strong against soldiers of a gArmyType.
int restraintOf(int armyType) {
  switch (armyType) {
    case gArmyType::infantryDf:
    case gArmyType::infantryAk:
      return gArmySpeciality::infantryAkRestrain;
    case gArmyType::cavalry:
    case gArmyType::cavalryArrow:
      return gArmySpeciality::cavalryRestrain;
    case gArmyType::archer:
    case gArmyType::crossbow:
      return gArmySpeciality::archerRestrain;
    default:
      return 0;
  }
}

struct Troop {
  int id = 0;
  double num = 0;
};

struct Group {
  std::string key, place;  // the group's id in the whole battle, and its place on the battlefield
  int armyType = 0;
  std::vector<Troop> troops;
  std::map<int, double> attackWith;     // by speciality: the attack of the troops that have it
  std::map<int, double> attackAgainst;  // additional attack, by the gArmyType that is struck
  double num = 0, maxHp = 0, hp = 0, attack = 0;
  double withstands = 0;  // a blow of this strength kills the whole group
  double kills = 0;
  double alive() const { return maxHp > 0 ? std::ceil(num * hp / maxHp - 1e-9) : 0; }
  // How much strength a blow needs for each hit point that it takes away. `striker` is the
  // gArmyType that strikes.
  double armourAgainst(int striker) const {
    const double armour = maxHp > 0 ? withstands / maxHp : 1;
    const bool isPierced = striker == gArmyType::crossbow && !isWalls();
    return isPierced ? 1 + (armour - 1) * (1 - kPierced) : armour;
  }
  bool isWalls() const { return armyType == gArmyType::tower; }
};

// The types that soldiers look for before they strike the foremost group: infantry holds up
// cavalry, and cavalry rides round the front to reach those who shoot.
std::span<const int> preyOf(int armyType) {
  static constexpr int kRiders[] = {gArmyType::cavalry, gArmyType::cavalryArrow};
  static constexpr int kShooters[] = {gArmyType::archer, gArmyType::crossbow, gArmyType::charists,
                                      gArmyType::siegeVehicles};
  switch (armyType) {
    case gArmyType::infantryDf:
    case gArmyType::infantryAk:
      return kRiders;
    case gArmyType::cavalry:
    case gArmyType::cavalryArrow:
      return kShooters;
    default:
      return {};
  }
}

struct Warrior {
  BattleHero hero;
  double kills = 0;
};

struct Side {
  std::vector<Group> groups;  // the foremost first
  std::vector<Warrior> heroes;
  double bonus = 1;
  bool isInCity = false;

  Group* foremost() {
    for (Group& group : groups)
      if (group.hp > 0) return &group;
    return nullptr;
  }
  Group* firstOf(int armyType) {
    for (Group& group : groups)
      if (group.armyType == armyType && group.hp > 0) return &group;
    return nullptr;
  }
  // The group that a blow by soldiers of a gArmyType strikes. They choose, in this order: a
  // standing wall, soldiers whom the blow hurts more than others, their prey, the foremost group.
  Group* metBy(int armyType, const std::map<int, double>& attackAgainst) {
    Group* first = foremost();
    if (first && first->isWalls()) return first;
    for (const auto& [hurt, more] : attackAgainst)
      if (Group* found = more > 0 ? firstOf(hurt) : nullptr) return found;
    for (int prey : preyOf(armyType))
      if (Group* found = firstOf(prey)) return found;
    return first;
  }
};

// The order of the types from the front: walls first, traps last.
constexpr int kFromTheFront[] = {
    gArmyType::tower,        gArmyType::infantryDf,    gArmyType::infantryAk, gArmyType::cavalry,
    gArmyType::cavalryArrow, gArmyType::elite,         gArmyType::archer,     gArmyType::crossbow,
    gArmyType::charists,     gArmyType::siegeVehicles, gArmyType::trap};

auto rankOf(const Group& group) {
  return std::ranges::find(kFromTheFront, group.armyType) - std::begin(kFromTheFront);
}

Group wallsOf(const Fighter& fighter, const std::string& name) {
  return {.key = name + "_10",
          .place = "10",
          .armyType = gArmyType::tower,
          .troops = {{BUILDID::WALLS, 1}},
          .num = 1,
          .maxHp = fighter.walls(),
          .hp = fighter.walls(),
          .attack = kTurretShots * fighter.towers(),
          .withstands = kStone * fighter.walls()};
}

Side sideOf(const Fighter& fighter, const std::string& name) {
  Side side{.isInCity = fighter.isInCity()};
  for (const Table::Entry& e : fighter.armies()) {
    const int id =
        e.value.isTable() ? e.value["id"].integer(Value(e.key).integer()) : Value(e.key).integer();
    const double num = std::floor(e.value.isTable() ? e.value["num"].num() : e.value.num());
    const auto armyType = armyltCtrl::getArmyTypr(id);
    if (num <= 0 || !armyType) continue;
    const std::string place = battleRule::placeOf(id);
    auto group = std::ranges::find(side.groups, place, &Group::place);
    if (group == side.groups.end())
      group = side.groups.insert(
          group, {.key = name + "_" + place, .place = place, .armyType = *armyType});
    const Value additions = fighter.additions().byId(id);
    const auto added = [&](int index) { return 1 + additions[index].num() / 1000; };
    const double attack = armyltCtrl::armyAttr(id, ARMY_ATTR::ATTACK).num() * num * added(1);
    const double life = armyltCtrl::armyAttr(id, ARMY_ATTR::LIFE).num();
    const double defence = armyltCtrl::armyAttr(id, ARMY_ATTR::DEFENSE).num();
    group->attack += attack;
    for (const Value& speciality : armyltCtrl::armyAttr(id, ARMY_ATTR::SPECIALITY).table().values())
      group->attackWith[speciality.integer()] += attack;
    for (const Table::Entry& more : additions["against"].table())
      group->attackAgainst[Value(more.key).integer()] += attack * more.value.num() / 1000;
    group->maxHp += life * num * added(3);
    group->withstands += (life + kArmour * defence) * num * added(2) * added(3);
    group->num += num;
    group->hp = group->maxHp;
    group->troops.push_back({id, num});
  }
  if (fighter.walls() > 0) side.groups.push_back(wallsOf(fighter, name));
  std::ranges::stable_sort(side.groups, {}, &rankOf);
  for (const Table::Entry& e : fighter.heros()) {
    if (e.value["id"].num() <= 0) continue;
    BattleHero hero = e.value.table().copy();
    if (!hero.skillId()) hero.skillId(heroRead::getBaseSkill(hero.id()));
    side.heroes.push_back({hero});
    side.bonus += kHeroBonus * hero.star();
  }
  return side;
}

struct Blow {
  double strength;
  int armyType;  // the strikers' gArmyType; 0 for a hero
  BattleHit hit;
  double* kills;
  // The share of the blow that soldiers with a speciality strike, by speciality; and how much
  // stronger the blow is against a gArmyType, by that type.
  std::map<int, double> attackWith = {}, attackAgainst = {};
};

// The factor by which the strikers' specialities and the struck group change a blow's strength.
double skillOf(const Blow& blow, const Group& struck, bool isInCity, int round) {
  const auto valueOf = [](const std::map<int, double>& shares, int id) {
    const auto found = shares.find(id);
    return found == shares.end() ? 0 : found->second;
  };
  const auto shareOf = [&](int speciality) { return valueOf(blow.attackWith, speciality); };
  const bool isBreach = struck.isWalls() && (blow.armyType == gArmyType::charists ||
                                             blow.armyType == gArmyType::siegeVehicles);
  return 1 + valueOf(blow.attackAgainst, struck.armyType) + isBreach * kBreach +
         kHarder * shareOf(restraintOf(struck.armyType)) +
         (isInCity ? kHarder * shareOf(gArmySpeciality::cityWarAkPlus) : 0) +
         (round % kPrecise == 0 ? shareOf(gArmySpeciality::crit) : 0);
}

// Applies a blow to the other side and records the hits. What is left of the blow when a group has
// fallen strikes the next one. Returns how many soldiers were killed.
double strike(const Blow& blow, Side& other, int round, Table& hits) {
  double strength = blow.strength, killed = 0;
  while (strength > 0) {
    Group* struck = other.metBy(blow.armyType, blow.attackAgainst);
    if (!struck) break;
    const double before = struck->alive();
    const double force =
        skillOf(blow, *struck, other.isInCity, round) / struck->armourAgainst(blow.armyType);
    const double hp = std::min(struck->hp, std::ceil(strength * force));
    if (!(hp > 0)) break;  // with damaged numbers, the loop would never end
    struck->hp -= hp;
    strength -= hp / force;
    BattleHit hit = blow.hit.table.copy();
    hit.to(struck->key);
    hit.hp(hp);
    hits.push(hit);
    if (!struck->isWalls()) killed += before - struck->alive();
  }
  return killed;
}

// The blows of a side in one round. Computed before anybody falls, since both sides strike at the
// same time.
std::vector<Blow> blowsOf(Side& side, bool isAtk, int round) {
  std::vector<Blow> blows;
  double all = 0;
  for (Group& group : side.groups) {
    if (group.hp <= 0 || group.attack <= 0) continue;
    const double strength = group.attack * group.hp / group.maxHp * kBlow * side.bonus;
    all += strength;
    Blow blow{strength, group.armyType, Table{{"isAtk", isAtk}, {"by", group.key}}, &group.kills};
    for (const auto& [speciality, attack] : group.attackWith)
      blow.attackWith[speciality] = attack / group.attack;
    for (const auto& [armyType, attack] : group.attackAgainst)
      blow.attackAgainst[armyType] = attack / group.attack;
    blows.push_back(std::move(blow));
  }
  for (std::size_t i = 0; i < side.heroes.size(); ++i)
    if (round % kHeroPause == int(i + 1) % kHeroPause)
      blows.push_back(
          {all * kHeroBlow, 0, Table{{"isAtk", isAtk}, {"hero", i + 1}}, &side.heroes[i].kills});
  return blows;
}

Table groupsOf(const Side& side) {
  Table groups;
  for (const Group& group : side.groups) {
    Table armies;
    for (const Troop& troop : group.troops) armies.set(std::to_string(troop.id), troop.num);
    groups.set(group.key, Table{{"hp", group.maxHp}, {"num", group.num}, {"armies", armies}});
  }
  return groups;
}

Table lordOf(const Fighter& fighter, const Side& side) {
  Table lord = fighter.info().copy(), heroes;
  for (const Warrior& warrior : side.heroes) heroes.push(warrior.hero);
  lord.set("heros", heroes);
  return lord;
}

// Shares `whole` among `all` units, and returns what the units between `from` and `to` get. The
// parts are whole numbers that add up to `whole`.
double shareOf(double whole, double from, double to, double all) {
  return std::floor(whole * to / all) - std::floor(whole * from / all);
}

ReportedArmy armyReport(const Fighter& fighter, const Side& side, Table& left, double& kills) {
  Table items;
  for (const Group& group : side.groups) {
    double counted = 0;
    for (const Troop& troop : group.troops) {
      const double end = counted + troop.num;
      const double killed = shareOf(group.kills, counted, end, group.num);
      const bool isTrap = group.armyType == gArmyType::trap;
      double fallen = shareOf(group.num - group.alive(), counted, end, group.num);
      if (isTrap) fallen = std::max(fallen, std::min(killed, troop.num));  // each kill costs a trap
      const double wounded = isTrap ? 0 : std::floor(fallen / 2);
      items.push(Table{{"battleItemType", group.isWalls() ? eWarObj::tower
                                          : isTrap        ? eWarObj::trap
                                                          : eWarObj::soldier},
                       {"battleItemId", troop.id},
                       {"lost", fallen - wounded},
                       {"kill", killed},
                       {"survive", troop.num - fallen},
                       {"wounded", wounded}});
      if (troop.num > fallen && !group.isWalls())
        left.set(std::to_string(troop.id), troop.num - fallen);
      counted = end;
    }
    kills += group.kills;
  }
  for (const Warrior& warrior : side.heroes) {
    items.push(Table{{"battleItemType", eWarObj::hero},
                     {"battleItemId", warrior.hero.id()},
                     {"kill", warrior.kills},
                     {"skillId", warrior.hero.skillId()},
                     {"lv", warrior.hero.lv()},
                     {"star", warrior.hero.star()}});
    kills += warrior.kills;
  }
  Table lord = fighter.info();
  Table uinfo{{"id", lord["uid"]}};
  for (const char* field : {"nickName", "told", "iconID", "avatar", "picture"})
    uinfo.set(field, lord[field]);
  return Table{{"uinfo", uinfo}, {"detailInfo", items}};
}

}  // namespace

std::string battleRule::placeOf(ArmyId armyId) {
  const int type = armyltCtrl::getArmyTypr(armyId).value_or(0);
  return type == gArmyType::trap ? "9-" + std::to_string(armyltCtrl::getSoldierType(armyId))
                                 : std::to_string(type);
}

battleRule::Outcome battleRule::fight(const Fighter& attacker, const Fighter& defender,
                                      int warType) {
  Side atk = sideOf(attacker, "atk"), def = sideOf(defender, "def");
  atk.bonus *= 1 - defender.dread() / 1000;
  def.bonus *= 1 - attacker.dread() / 1000;
  Table rounds;
  for (int round = 1; round <= kMaxRounds && atk.foremost() && def.foremost(); ++round) {
    std::vector<Blow> ofAtk = blowsOf(atk, true, round), ofDef = blowsOf(def, false, round);
    Table hits;
    for (const Blow& blow : ofAtk) *blow.kills += strike(blow, def, round, hits);
    for (const Blow& blow : ofDef) *blow.kills += strike(blow, atk, round, hits);
    rounds.push(hits);
  }
  Outcome outcome;
  outcome.battle =
      Table{{"ver", kReplayVersion},
            {"warType", warType},
            {"lordInfo", Table{{"atk", lordOf(attacker, atk)}, {"def", lordOf(defender, def)}}},
            {"camp", Table{{"atk", groupsOf(atk)}, {"def", groupsOf(def)}}},
            {"rounds", rounds},
            {"isAtkWin", atk.foremost() && !def.foremost()}};
  if (const Value film = defender.info()["pveType"]; !film.isNothing())
    outcome.battle.extra(Table{{"pveType", film}});
  outcome.attackArmy = armyReport(attacker, atk, outcome.attackLeft, outcome.attackKills);
  outcome.defenceArmy = armyReport(defender, def, outcome.defenceLeft, outcome.defenceKills);
  return outcome;
}
