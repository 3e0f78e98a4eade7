// What screens ask of the record of a battle. The record of the battle that is being watched stays
// here until the next one.
#pragma once

#include "app/state/battles/battleRecords.h"

namespace battleInfoHelper {

void setTestBattleInfo(const BattleInfo& battleInfo);
BattleInfo getTestBattleInfo();

// What all troops of a side could bear when the battle began.
double getAttackTotalHp(const Value& state);
double getDefenceTotalHp(const Value& state);

// The skills that heroes bring into the battle, in the order of each side's heroes:
// {atk, def}, lists of {id, activeSkills = levels by skill, soldierSkills = a buff by group}.
// `npcHeros` take the place of the defender's, where they are known.
Table getHeroActiveSkills(const BattleInfo& record, const Value& npcHeros);

// Every group of a side gets the mark of a stronger one: {type = "buff"} by group.
Table buffsOf(const Value& camp);

}  // namespace battleInfoHelper
