// Fights of armies at their destination, and the losses of each.
#pragma once

#include <optional>

#include "app/constdef/ids.h"
#include "app/state/battles/battleRecords.h"
#include "app/state/battles/reportedArmy.h"
#include "app/state/world/marchQueue.h"

namespace marchFights {

// An amount in the form used by armies and loads: {id, num}.
Table goods(int id, double num);
// Adds the troops to `army`, which holds numbers by id.
void muster(Table army, const Table& troops);

// The name of a march's target for mails, which can be shown in any language.
Value toldOf(const Table& target);

// Whether the march spares that alliance as an ally, even if it has only become one since the army
// set out. Between kingdoms at war no ally is spared.
bool spares(const MarchQueue& march, long long aid);
// The player's own army, if it is among the marches.
std::optional<MarchQueue> ownAmong(const List<MarchQueue>& marches);
// The lord of the first march, with the soldiers of all marches.
Fighter captainOf(const List<MarchQueue>& marches);
// Tells the player why their army comes home without a report: it has found nobody to fight.
void tellTooLate(const List<MarchQueue>& attackers);
// A side's soldiers by their id, before and after a battle, and what the report says about them.
struct Outcome {
  Table sent, left;
  Table place;  // where the report shows this side: {mail, side}
  List<ReportedArmy> told;
  // The report assumes that half of a player's fallen are only wounded. Corrects this to the actual
  // number, `wounded`.
  void tellWounded(PlayerId uid, ArmyId id, double fallen, double wounded) const;
};
Outcome ofAttack(const FoughtBattle& battle, const Fighter& attacker);
Outcome ofDefence(const FoughtBattle& battle, const Fighter& defender);
// Adds the place of the fight to the report, because a lord can have armies in many places.
void tellPlace(const FoughtBattle& battle, const MarchQueue& attack);
// Applies the losses to an army that took part. An army without soldiers goes home.
void takeLosses(MarchQueue march, const Outcome& outcome);
// The soldiers at a place, together with all who help them.
Fighter together(const Table& info, const Table& atHome, const List<MarchQueue>& helpers);
// Gives the whole army the captain's heroes and bonuses.
void lead(Fighter fighter, const MarchQueue& captain);
// Fights with all attackers together, and applies their losses.
FoughtBattle fight(const List<MarchQueue>& attackers, const Fighter& defender);
// Fights for a place, and returns whether the attackers beat the defender. The helpers take their
// losses, and leave if the place is lost. If none of the soldiers are the player's, the greater
// number wins.
bool isTaken(const List<MarchQueue>& attackers, const Fighter& defender,
             const List<MarchQueue>& helpers);

}  // namespace marchFights
