// Items that fall out of something.
#pragma once

#include "engine/base/geometry.h"
#include "engine/base/value.h"

// Lets an item fall from one point to another.
void VornDShowDropItem(const Table& itemInfo, Point startPos, Point targetPos, double upX,
                       double upY, double upTime, double downTime);
