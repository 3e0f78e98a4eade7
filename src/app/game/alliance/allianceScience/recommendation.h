// Lets officers recommend up to two technologies to the donors, in both views of a technology.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/constdef/ids.h"
#include "app/state/allianceWorks/allianceScience.h"

namespace recommendation {

int count();  // number of recommended technologies
bool isFull();
// Updates the toggle's picture, tick and label.
void showToggle(const View& view, bool isRecommended);
// Recommends the technology, or withdraws the recommendation after a question, and then closes the
// panel.
void toggle(basePanel& panel, ScienceId technologyId);

}  // namespace recommendation
