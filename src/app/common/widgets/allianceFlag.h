// The flags of alliances.
#pragma once

#include <optional>

#include "engine/scene/node.h"

// An alliance's flag in the wind, in its colour where that is known; gray without all else that the
// layout shows.
Ref<Node> VornDGetAllianceFlagByFid(int fid, bool isGray = false, std::optional<Color> colour = {});
