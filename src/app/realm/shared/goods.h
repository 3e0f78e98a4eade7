// What the player gets, pays and loses, wherever it is kept. `state/items/playerGoods.h` counts it.
#pragma once

#include <string_view>

#include "app/state/items/playerGoods.h"

namespace playerGoods {

// Soldiers come to the hospital, as far as it has room, or leave it.
void addWounded(const Value& armyId, double count);
// In `counts`, which are by id. Who has none left isn't among them.
void change(Table counts, const Value& armyId, double by);

}  // namespace playerGoods
