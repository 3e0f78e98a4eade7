// Ready-made animations.
#pragma once

#include <optional>
#include <string_view>

#include "engine/scene/action.h"

namespace commonActions {

// The first vanishes while the second comes; run on `parent`.
void farmFadeInout(Node& gone, Node& coming, Node& parent);
// Shakes three times and rests, for ever.
Action topTipEffect();
// A mark that drifts up and away from that point, for ever.
void sleeping(Node& mark, Point originalPos);
// Shakes every two seconds, or turns back to rest; whoever began it stops the former. Gives the
// action's handle.
int iconJump(Node& node, bool isOn);

// The ready-made movement of that name, as the badges of buildings ask for it.
std::optional<Action> named(std::string_view name);

}  // namespace commonActions
