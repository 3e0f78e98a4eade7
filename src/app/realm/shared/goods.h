// What the player gets, pays and loses, wherever it is kept. `state/items/playerGoods.h` counts it.
#pragma once

#include <string_view>

#include "app/constdef/ids.h"
#include "app/state/items/playerGoods.h"

namespace playerGoods {

void gain(ThingId id, double count);
// Takes that many of the player's goods. False, and nothing taken, when he has fewer.
bool pay(ThingId id, double count);
// The same for a list that reads id, count, id, count, …
void gainList(const Table& list);
bool payList(const Table& list);
// Takes the cost of a work as its OPERATE_MODE says, and answers a gErrDef code. Gold replaces what
// is missing, or also the time when the work is done at once.
std::string_view payWork(const Table& costList, double seconds, int operateMode,
                         bool isArmy = false);

// One of the finds for which monsters drop more; false when the player has none left.
bool useFind();

// Soldiers come to the hospital, as far as it has room, or leave it. Answers how many came.
double addWounded(ArmyId armyId, double count);
// In `counts`, which are by id. Who has none left isn't among them.
void change(Table counts, ArmyId armyId, double by);

}  // namespace playerGoods
