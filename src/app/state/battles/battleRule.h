// How the realm decides a battle. Nothing is left to chance: the same armies always end the same.
#pragma once

#include "app/constdef/ids.h"
#include "app/state/battles/battleRecords.h"
#include "app/state/battles/reportedArmy.h"

namespace battleRule {

struct Outcome {
  BattleInfo battle;
  // What a report tells of each side, and how many were killed by it.
  ReportedArmy attackArmy, defenceArmy;
  double attackKills = 0, defenceKills = 0;
  Table attackLeft, defenceLeft;  // soldiers by id
};

// Groups strike the other side all at once, round by round, until one side has nobody left. Walls
// stand before everybody. Then infantry looks for cavalry, cavalry for those who shoot, and all
// others strike the foremost group; what is left of a blow strikes the next. So no mix of soldiers
// wins against all others. Heroes make their soldiers stronger and strike themselves every third
// round. If no side falls, the defender has held his ground.
Outcome fight(const Fighter& attacker, const Fighter& defender, int warType);

// Where the group of a troop or trap stands: one of kBattlePlaces.
std::string placeOf(ArmyId armyId);

}  // namespace battleRule
