// How the armies on the map go on: out, at work, home again.
#pragma once

#include <string>

#include "app/constdef/tile.h"
#include "app/state/world/marchQueue.h"

namespace marches {

// Fills in the march's sender and what stands at its target, and sends it out.
MarchQueue add(MarchQueue march, long long uid, CityTile to);
// What `to` holds before that when the target stands in another kingdom; nothing without an id.
Table farTarget(const std::string& id);
// Sends it home, at that server time.
void turnBack(MarchQueue march, double at);
void turnBack(MarchQueue march);              // now
void turnBackFrom(CityTile tile, double at);  // all that are there or on their way
// Those who work there go home at that server time.
void workUntil(CityTile tile, double end);

// All that is due by then, each at its own time: whoever reckons with armies at work comes after.
void advance(double now);

}  // namespace marches
