// The flags of alliances.
#pragma once

#include "engine/scene/node.h"

// An alliance's flag in the wind; gray without all else that the layout shows.
Ref<Node> VornDGetAllianceFlagByFid(int fid, bool isGray = false);
