// Opens a screen by its name with sample data, for pictures, tests and the tour.
#pragma once

#include <string_view>

#include "engine/scene/view.h"

bool isPanelClass(std::string_view name);
// The arguments with which a sample opens its class. The sample may also prepare the state for it.
Args sampleData(std::string_view name);

// Opens the class as the game does: a panel is filled and shown, other views are put on an empty
// scene. Uses the arguments of the class's sample unless others are given; "wargemBagView/empty" is
// another sample of the same class. Returns a false handle if there is nothing of that name, or if
// the panel may not open or fails to.
Handle<View> openScreen(std::string_view name);
Handle<View> openScreen(std::string_view name, const Args& data);
// Closes the view and all panels.
void closeScreen(const Handle<View>& view);
// Closes the panels above `view`, or all panels if it is gone or isn't a panel.
void closeOthers(View* view);
