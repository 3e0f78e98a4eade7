// What the arena renews each day.
#pragma once

namespace arenaDay {

// Resets the daily counters and the shop, unless that has already happened today.
void renew();
void drawGoods();

}  // namespace arenaDay
