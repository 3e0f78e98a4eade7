// The night over the city: blue and dark, with light around lamps and windows.
#pragma once

#include "engine/scene/node.h"

// To lie over all that stands in the city, below the marks.
Ref<Node> makeCityNight();
