// Armies that fight where they have arrived, with what each of them loses.
#pragma once

#include <optional>

#include "app/state/battles/battleRecords.h"
#include "app/state/world/marchQueue.h"

namespace marchFights {

// An amount as armies and loads list it.
Table goods(int id, double num);
// Foot soldiers of that rank before archers.
Table soldiers(int rank, double num);
// Adds the soldiers to their numbers by id.
void muster(Table army, const Table& troops);

// The player's own army, if it is one of them.
std::optional<MarchQueue> ownAmong(const List<MarchQueue>& marches);
// The first one's lord, with the soldiers of all who march with him.
Fighter captainOf(const List<MarchQueue>& marches);
// What is left of an army after a battle to which so many were sent. Who has nobody left goes home.
void takeLosses(MarchQueue march, const Table& sent, const Table& left);
// All attackers together; they take their losses.
FoughtBattle fight(const List<MarchQueue>& attackers, const Fighter& defender);

}  // namespace marchFights
