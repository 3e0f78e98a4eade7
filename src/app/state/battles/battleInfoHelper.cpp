/*
 * Keeps one battle record in a module and derives from records the hit points of a side and the
 * skills that its heroes bring. Both sides go through the same helpers, which get the part under
 * "atk" or "def".
 */
#include "app/state/battles/battleInfoHelper.h"

#include "app/state/base/playerModule.h"
#include "app/state/heroes/heroRead.h"

namespace {

// The battle being watched. A logout clears it, as it clears all controllers.
struct watchedBattle : PlayerModule {
  BattleInfo info;
};

// A side without groups gives 0, so check the total before dividing by it.
double totalHp(const Value& camp) {
  double hp = 0;
  for (const Table::Entry& group : camp.table()) hp += group.value["hp"].num();
  return hp;
}

Table skillsOf(const Table& heroes, const Value& camp) {
  Table entries;
  for (const Value& hero : heroes.values()) {
    int skill = hero["skillId"].integer();
    // A hero recorded without a skill gets the base skill of its id. If that is 0 too, the hero
    // stays in the list with no active skills.
    if (!skill) skill = heroRead::getBaseSkill(hero["id"]);
    Table skills;
    if (skill) skills.set(skill, hero["star"].integer(1));
    entries.push(Table{{"id", hero["id"]},
                       {"activeSkills", skills},
                       {"soldierSkills", battleInfoHelper::buffsOf(camp)}});
  }
  return entries;
}

}  // namespace

void battleInfoHelper::setTestBattleInfo(const BattleInfo& battleInfo) {
  module<watchedBattle>().info = battleInfo;
}
BattleInfo battleInfoHelper::getTestBattleInfo() { return module<watchedBattle>().info; }

double battleInfoHelper::getAttackTotalHp(const Value& state) {
  return totalHp(state["camp"]["atk"]);
}
double battleInfoHelper::getDefenceTotalHp(const Value& state) {
  return totalHp(state["camp"]["def"]);
}

Table battleInfoHelper::getHeroActiveSkills(const BattleInfo& record, const Value& npcHeros) {
  const Value lords = record.table["lordInfo"], camp = record.table["camp"];
  // Even an empty table replaces the recorded heroes, and then the defender's list is empty.
  const Value defenders = npcHeros.isTable() ? npcHeros : lords["def"]["heros"];
  return {{"atk", skillsOf(lords["atk"]["heros"].table(), camp["atk"])},
          {"def", skillsOf(defenders.table(), camp["def"])}};
}

Table battleInfoHelper::buffsOf(const Value& camp) {
  Table buffs;
  for (const Table::Entry& group : camp.table()) buffs.set(group.key, Table{{"type", "buff"}});
  return buffs;
}
