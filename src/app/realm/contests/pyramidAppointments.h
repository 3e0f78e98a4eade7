// Who fights for the own alliance in the pyramid war.
#pragma once

void appointToPyramid(long long uid, int slot);  // 0: to none
