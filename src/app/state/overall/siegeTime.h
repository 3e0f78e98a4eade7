// Strongholds and famous cities are fought for only while they are at war, and whatever belongs to
// another kingdom while that is fought.
#pragma once

#include <optional>

#include "app/state/world/realmMap.h"

bool isSiegeTime(const MapObject& place, double time);
// Seconds in which the place can still be taken; nothing for what is fought for at any time.
std::optional<double> siegeTimeLeft(const MapObject& place);
