/*
 * Turns a battle's raw record into a BattleScript, or into nothing if the record is too old or
 * damaged. read checks the version and the lords first, then reads the groups of both sides,
 * because each hit is stored as indexes into those groups, and takes the rounds last. hpAfter
 * replays the stored hits from the starting hit points. It uses the indexes unchecked, since read
 * refuses a record with a hit that names an unknown group.
 */
#include "app/state/battles/battleScript.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr int kMinVersion = 2;
constexpr int kMaxRounds = 500, kMaxHits = 200;  // far more than any battle has

// Refuses text, NaN, infinity and negative numbers; a negative hit would give hit points back in
// hpAfter.
bool isAmount(const Value& value) {
  return value.isNumber() && std::isfinite(value.num()) && value.num() >= 0;
}

// Whether a field is missing or has the expected kind.
bool isOf(const Value& value, Value::Kind kind) {
  return value.isNothing() || value.kind() == kind;
}

// A key is the side's prefix and a place: with `name` "atk_", the key "atk_10" gives the place
// "10". One bad group is enough to refuse the record.
bool readSide(const Value& camp, std::string_view name, BattleScript::Side& side) {
  if (!isOf(camp, Value::Kind::Table)) return false;
  for (const Table::Entry& e : camp.table()) {
    const std::string key = e.key.text();
    if (!key.starts_with(name)) return false;
    const std::string place = key.substr(name.size());
    if (std::ranges::find(kBattlePlaces, place) == std::end(kBattlePlaces)) return false;
    if (!isAmount(e.value["hp"]) || !isAmount(e.value["num"])) return false;
    side.groups.push_back({key, place, e.value["hp"].num(), e.value["num"].num()});
  }
  return true;
}

// Only a hero's id is required. The lord's other fields may be missing, but may not be of another
// kind.
bool isLordGood(const Value& lord) {
  using enum Value::Kind;
  if (lord.kind() != Table || !isOf(lord["uid"], Number) || !isOf(lord["nickName"], Text) ||
      !isOf(lord["avatar"], Text) || !isOf(lord["iconID"], Number) || !isOf(lord["heros"], Table))
    return false;
  const std::vector<Value> heroes = lord["heros"].table().values();
  return std::ranges::all_of(heroes, [](const Value& hero) {
    return hero["id"].isNumber() && isOf(hero["lv"], Number) && isOf(hero["star"], Number) &&
           isOf(hero["skillId"], Number);
  });
}

// Gives -1 for a key that the side doesn't have, which read takes as damage.
int placeOf(const BattleScript::Side& side, const Value& key) {
  auto found = std::ranges::find(side.groups, key.text(), &BattleScript::Group::key);
  return found == side.groups.end() ? -1 : int(found - side.groups.begin());
}

}  // namespace

double BattleScript::Side::hp() const {
  double hp = 0;
  for (const Group& group : groups) hp += group.hp;
  return hp;
}

std::optional<BattleScript> BattleScript::read(const Value& battleInfo) {
  using enum Value::Kind;
  BattleScript script;
  const Value camp = battleInfo["camp"], lords = battleInfo["lordInfo"];
  if (battleInfo["ver"].num() < kMinVersion || !isOf(battleInfo["warType"], Number)) return {};
  if (!isLordGood(lords["atk"]) || !isLordGood(lords["def"])) return {};
  if (!camp.isTable() || !readSide(camp["atk"], "atk_", script.atk) ||
      !readSide(camp["def"], "def_", script.def))
    return {};
  const Value rounds = battleInfo["rounds"];
  // A missing list of rounds is accepted.
  if (!isOf(rounds, Table) || rounds.table().size() > kMaxRounds) return {};
  for (const Value& round : rounds.table().values()) {
    if (!round.isTable() || round.table().size() > kMaxHits) return {};
    std::vector<Hit>& hits = script.rounds.emplace_back();
    for (const Value& row : round.table().values()) {
      Hit hit{.isAtk = row["isAtk"].isTrue(), .hp = row["hp"].num()};
      // The struck group stands on the other side, so an attacker's hit is looked up among the
      // defender's groups.
      hit.to = placeOf(script.side(!hit.isAtk), row["to"]);
      if (hit.to < 0 || !isAmount(row["hp"])) return {};
      if (row["hero"].num() > 0) {
        const int heroes = lords[hit.isAtk ? "atk" : "def"]["heros"].table().size();
        hit.hero = row["hero"].integer();
        // Positions start at 1: with two heroes, 1 and 2 are valid and 3 is refused.
        if (hit.hero < 1 || hit.hero > heroes) return {};
      } else {
        hit.by = placeOf(script.side(hit.isAtk), row["by"]);
        if (hit.by < 0) return {};
      }
      hits.push_back(hit);
    }
  }
  script.isAtkWin = battleInfo["isAtkWin"].isTrue();
  return script;
}

std::vector<double> BattleScript::hpAfter(bool isAtk, int count) const {
  std::vector<double> left;
  for (const Group& group : side(isAtk).groups) left.push_back(group.hp);
  // A count beyond the end gives the state after the last round; 0 or less gives the starting hit
  // points.
  for (int i = 0; i < std::min(count, int(rounds.size())); ++i)
    for (const Hit& hit : rounds[std::size_t(i)])
      if (hit.isAtk != isAtk) {
        double& hp = left[std::size_t(hit.to)];
        // Stops at 0: two hits of 60 on a group with 100 leave 40, then 0.
        hp = std::max(hp - hit.hp, 0.0);
      }
  return left;
}
