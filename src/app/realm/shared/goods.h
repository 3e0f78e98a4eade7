// What the player gets, pays and loses, wherever it is kept. `state/items/playerGoods.h` counts
// what the player has.
#pragma once

#include <string_view>

#include "app/constdef/ids.h"
#include "app/state/items/playerGoods.h"

namespace playerGoods {

void gain(ThingId id, double count);
// Takes that many of the player's goods. Returns false, and takes nothing, if the player has fewer.
bool pay(ThingId id, double count);
// `gain` and `pay` for a list that reads id, count, id, count, …
void gainList(const Table& list);
bool payList(const Table& list);
// Takes the cost of a job according to its OPERATE_MODE, and returns a gErrDef code. Gold replaces
// missing goods, and also the time if the job is finished immediately.
std::string_view payWork(const Table& costList, double seconds, int operateMode,
                         bool isArmy = false);

// Some items double the spoils of the next few monsters. Returns whether such an item applies to a
// monster that was just beaten, and counts that monster.
bool useFind();

// Brings soldiers to the hospital, as far as it has room. Returns how many found a bed.
double addWounded(ArmyId armyId, double count);
// Changes the number of soldiers in `counts`, by their ids. Removes the entry when none are left.
void change(Table counts, ArmyId armyId, double by);

}  // namespace playerGoods
