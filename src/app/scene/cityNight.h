// The night over the city: blue and dark, with light around lamps and windows.
#pragma once

#include "engine/scene/node.h"

// Returns a node to place above everything in the city, but below the marks.
Ref<Node> makeCityNight();
