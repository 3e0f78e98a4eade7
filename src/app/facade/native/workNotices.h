// While the game is away the phone tells the player what has ended in his city.
#pragma once

namespace workNotices {

void schedule();  // when the game leaves the screen: for all works that still run
void remove();    // when it is back, the city itself tells

}  // namespace workNotices
