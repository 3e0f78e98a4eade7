// Opens a screen by its name with something to show, for pictures, tests and the tour.
#pragma once

#include <string_view>
#include <vector>

#include "engine/scene/view.h"

bool isPanelClass(std::string_view name);

// Opens the class as the game does: a panel is filled and shown, other views are laid on an empty
// scene. The arguments are those of its sample unless given. A false handle when there is nothing
// of that name or the panel may not open, or fails to.
Handle<View> openScreen(std::string_view name);
Handle<View> openScreen(std::string_view name, const Args& data);
