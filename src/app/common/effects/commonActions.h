// Ready-made animations.
#pragma once

#include <optional>
#include <string_view>

#include "engine/scene/action.h"

namespace commonActions {

// Fades from `gone` to `coming`, as an action of `parent`.
void farmFadeInout(Node& gone, Node& coming, Node& parent);
// Shakes three times and rests, repeatedly.
Action topTipEffect();
// Lets a mark drift up and away from `originalPos`, repeatedly.
void sleeping(Node& mark, Point originalPos);
// Shakes the node about every two seconds or, with `isOn` false, turns it upright again. Returns
// the action's handle; the caller has to stop the previous action.
int iconJump(Node& node, bool isOn);

// Returns the ready-made action of that name; "topTipEffect" is the only one so far.
std::optional<Action> named(std::string_view name);

}  // namespace commonActions
