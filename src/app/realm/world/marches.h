// The course of the armies on the map: on their way out, at work, and home again.
#pragma once

#include <string>

#include "app/constdef/tile.h"
#include "app/state/world/marchQueue.h"

namespace marches {

// Fills in the march's sender and target, and sends it out.
MarchQueue add(MarchQueue march, long long uid, CityTile to);
// Returns the initial `to` of a march whose target is in another kingdom; nothing without an id.
Table farTarget(const std::string& id);
// Sends the march home at that server time.
void turnBack(MarchQueue march, double at);
void turnBack(MarchQueue march);              // now
void turnBackFrom(CityTile tile, double at);  // all marches that are there or on their way there
// Armies that work there go home at that server time.
void workUntil(CityTile tile, double end);

// Does everything that is due by `now`, each at its own time. Features that depend on armies at
// work call this first.
void advance(double now);

}  // namespace marches
