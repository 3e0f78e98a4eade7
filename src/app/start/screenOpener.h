// Opens a screen by its name with something to show, for pictures, tests and the tour.
#pragma once

#include <string_view>
#include <vector>

#include "engine/scene/view.h"

bool isPanelClass(std::string_view name);
// What a sample opens its class with; it may prepare the state for it.
Args sampleData(std::string_view name);

// Opens the class as the game does: a panel is filled and shown, other views are laid on an empty
// scene. The arguments are those of its sample unless given; "wargemBagView/empty" is another
// sample of the same class. A false handle when there is nothing of that name or the panel may not
// open, or fails to.
Handle<View> openScreen(std::string_view name);
Handle<View> openScreen(std::string_view name, const Args& data);
// Closes it and all panels.
void closeScreen(const Handle<View>& view);
// Closes the panels that have come over it; all, when it is gone or none itself.
void closeOthers(View* view);

// The samples that a choice names, in its order: classes, single samples and folders of features,
// apart by commas; "" is all. What there isn't is an error in the log, and gives an empty list.
std::vector<std::string> screensOf(std::string_view choice);
