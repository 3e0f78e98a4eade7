// Officers recommend up to two technologies to the donors, in both views of a technology.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/constdef/ids.h"
#include "app/state/allianceWorks/allianceScience.h"

namespace recommendation {

int count();  // of all technologies
bool isFull();
// The toggle's picture, tick and label, which is scaled down to that width.
void showToggle(const View& view, bool isRecommended);
// Recommends the technology, or takes that back after a question, and closes the panel then.
void toggle(basePanel& panel, ScienceId technologyId);

}  // namespace recommendation
