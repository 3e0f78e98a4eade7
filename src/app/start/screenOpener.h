// Opens a screen by its name with sample data, for pictures, tests and the tour.
#pragma once

#include <string_view>
#include <vector>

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

// The samples that `choice` names, in its order: classes, single samples and folders of features,
// separated by commas; "" means all. An unknown name is logged as an error, and the list is then
// empty.
std::vector<std::string> screensOf(std::string_view choice);
