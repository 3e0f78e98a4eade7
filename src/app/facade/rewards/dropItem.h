// An item that leaps up and then falls to a place on the screen.
#pragma once

#include "engine/base/geometry.h"
#include "engine/base/value.h"

// The item {itemID, num} leaps by `upX` and `upY`, and then falls to `targetPos`. The times are in
// seconds.
void VornDShowDropItem(const Table& itemInfo, Point startPos, Point targetPos, double upX,
                       double upY, double upTime, double downTime);
