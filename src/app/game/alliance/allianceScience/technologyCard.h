// A technology of the alliance as its screens hand it on, its research, and where a tap on it
// leads.
#pragma once

#include <optional>
#include <string>

#include "app/constdef/ids.h"
#include "app/state/allianceWorks/allianceScience.h"

class Node;

struct TechnologyCard : Record {
  RECORD(TechnologyCard)
  FIELD(AllianceTechnology, data)  // of a locked group only its id
  FIELD(bool, isOpened)            // its group is open
};

int maxLevelOf(ScienceId technologyId);
int maxStarsOf(ScienceId technologyId);
std::string technologyLevelText(ScienceId technologyId, int lv);  // "3/10"
// What the technology does at that level: "5%", or a plain number.
std::string technologyEffectText(ScienceId technologyId, int lv);

// The one research of the alliance that runs, or nothing.
std::optional<Queue> runningResearch();
bool isUnderResearch(ScienceId technologyId);
double percentDone(const Queue& research);
// Officers begin a research, one at a time; anybody else is told why not, at the button. Whether
// it was asked for.
bool askResearch(ScienceId technologyId, Node& button);

// Opens the donations, or the view of a technology that takes none now.
void openTechnology(const TechnologyCard& card);
