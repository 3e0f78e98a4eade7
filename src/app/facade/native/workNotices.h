// Notices on the phone about work that ends in the city while the game isn't open.
#pragma once

namespace workNotices {

void schedule();  // when the game leaves the screen; covers all running work
void remove();    // when the game returns and shows finished work itself

}  // namespace workNotices
