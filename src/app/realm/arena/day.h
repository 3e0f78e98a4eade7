// What the arena renews each day.
#pragma once

namespace arenaDay {

// Begins the day's counters and the shop anew, when that hasn't happened today.
void renew();
void drawGoods();

}  // namespace arenaDay
