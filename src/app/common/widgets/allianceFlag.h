#pragma once

#include <optional>

#include "engine/scene/node.h"

// A waving alliance flag, with its cloth in `colour` if that is given. With `isGray`, only the
// emblem is shown, in gray.
Ref<Node> VornDGetAllianceFlagByFid(int fid, bool isGray = false, std::optional<Color> colour = {});
