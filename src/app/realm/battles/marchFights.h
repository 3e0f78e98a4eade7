// Armies that fight where they have arrived, with what each of them loses.
#pragma once

#include <optional>

#include "app/constdef/ids.h"
#include "app/state/battles/battleRecords.h"
#include "app/state/battles/reportedArmy.h"
#include "app/state/world/marchQueue.h"

namespace marchFights {

// An amount as armies and loads list it.
Table goods(int id, double num);
// Adds the soldiers to their numbers by id.
void muster(Table army, const Table& troops);

// What mails call a march's target, in whichever language they are read.
Value toldOf(const Table& target);

// Allied alliances keep the peace, also where an army was under way before they were allied.
// Between kingdoms at war no ally is spared.
bool spares(const MarchQueue& march, long long aid);
// The player's own army, if it is one of them.
std::optional<MarchQueue> ownAmong(const List<MarchQueue>& marches);
// The first one's lord, with the soldiers of all who march with him.
Fighter captainOf(const List<MarchQueue>& marches);
// They have found nobody to fight. The player hears why his army comes home without a report.
void tellTooLate(const List<MarchQueue>& attackers);
// A side's soldiers by their id, before and after a battle, and what the report tells of them.
struct Outcome {
  Table sent, left;
  Table place;  // its side of the report, as {mail, side}
  List<ReportedTroop> told;
  // Usually half of the fallen are only wounded. Of these it is known how many are.
  void tellWounded(ArmyId id, double fallen, double wounded) const;
};
Outcome ofAttack(const FoughtBattle& battle, const Fighter& attacker);
Outcome ofDefence(const FoughtBattle& battle, const Fighter& defender);
// The report says where they fought: a lord has armies in many places.
void tellPlace(const FoughtBattle& battle, const MarchQueue& attack);
// What is left of an army that was among them. Who has nobody left goes home.
void takeLosses(MarchQueue march, const Outcome& outcome);
// Those who stand in a place with all who help them.
Fighter together(const Table& info, const Table& atHome, const List<MarchQueue>& helpers);
// The captain's heroes fight for all, and what makes his own soldiers stronger helps the others
// too.
void lead(Fighter fighter, const MarchQueue& captain);
// All attackers together; they take their losses.
FoughtBattle fight(const List<MarchQueue>& attackers, const Fighter& defender);
// Whether they beat the defender, whose helpers take their losses and leave with the place. Where
// the player has no soldiers, the greater number wins.
bool isTaken(const List<MarchQueue>& attackers, const Fighter& defender,
             const List<MarchQueue>& helpers);

}  // namespace marchFights
