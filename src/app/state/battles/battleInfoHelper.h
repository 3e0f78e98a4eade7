// What screens need from the record of a battle. Also keeps the record of the battle being watched,
// until the next one.
#pragma once

#include "app/state/battles/battleRecords.h"

namespace battleInfoHelper {

void setTestBattleInfo(const BattleInfo& battleInfo);
BattleInfo getTestBattleInfo();

// The hit points of all troops of a side when the battle began.
double getAttackTotalHp(const Value& state);
double getDefenceTotalHp(const Value& state);

// The skills that heroes bring into the battle, in the order of each side's heroes: {atk, def},
// lists of {id, activeSkills = levels by skill, soldierSkills = a buff by group}. `npcHeros`, if
// known, replace the defender's heroes.
Table getHeroActiveSkills(const BattleInfo& record, const Value& npcHeros);

// The effect {type = "buff"}, which shows a group as strengthened, for each group of a side.
Table buffsOf(const Value& camp);

}  // namespace battleInfoHelper
