// How the realm decides a battle. Nothing is left to chance: the same armies always have the same
// result.
#pragma once

#include "app/constdef/ids.h"
#include "app/state/battles/battleRecords.h"
#include "app/state/battles/reportedArmy.h"

namespace battleRule {

struct Outcome {
  BattleInfo battle;
  // Each side as reports list it, and how many soldiers it has killed.
  ReportedArmy attackArmy, defenceArmy;
  double attackKills = 0, defenceKills = 0;
  Table attackLeft, defenceLeft;  // soldiers by id
};

// All groups strike at the same time, round by round, until one side has nobody left. Walls are
// struck first. Behind them, infantry prefers to strike cavalry, cavalry those who shoot, and all
// others the foremost group; what is left of a blow strikes the next group. So no mix of soldiers
// beats all others. Heroes strengthen their soldiers, and strike themselves every third round. The
// defender wins unless only the attacker has anybody left.
Outcome fight(const Fighter& attacker, const Fighter& defender, int warType);

// The place of a troop's or trap's group on the battlefield, one of kBattlePlaces.
std::string placeOf(ArmyId armyId);

}  // namespace battleRule
