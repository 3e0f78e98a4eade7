// Two weapons that meet over a place of the map, with sparks and dust. What has been beaten for
// good stands there a last time, and falls.
#pragma once

#include "app/scene/worldMap/mapThing.h"
#include "engine/scene/node.h"

inline constexpr double kBlowSeconds = 1.1;  // until it is decided; then it fades

// Leaves by itself. The origin is the middle of the thing's ground; `fallen` may be null.
Ref<Node> makeBlow(const MapThing* fallen);
