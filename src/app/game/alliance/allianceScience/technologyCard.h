// What the screens of the alliance's technologies share: the record that they pass to each other,
// texts about a technology, the running research, and the view that a tap opens.
#pragma once

#include <optional>
#include <string>

#include "app/constdef/ids.h"
#include "app/state/allianceWorks/allianceScience.h"

class Node;

struct TechnologyCard : Record {
  RECORD(TechnologyCard)
  FIELD(AllianceTechnology, data)  // only its id if the group is locked
  FIELD(bool, isOpened)            // whether the group is unlocked
};

int maxLevelOf(ScienceId technologyId);
int maxStarsOf(ScienceId technologyId);
std::string technologyLevelText(ScienceId technologyId, int lv);  // "3/10"
// What the technology does at that level: "5%", or a plain number.
std::string technologyEffectText(ScienceId technologyId, int lv);

// The research that the alliance is running, or nothing. There is only one at a time.
std::optional<Queue> runningResearch();
bool isUnderResearch(ScienceId technologyId);
double percentDone(const Queue& research);
// Requests the research, and returns whether it did. Only officers can, and only if no other
// research is running; otherwise a tip at the button says why not.
bool askResearch(ScienceId technologyId, Node& button);

// Opens allianceScienceInfoView to donate to the technology, or allianceScienceInfoFullLvView if
// the technology takes no donations now.
void openTechnology(const TechnologyCard& card);
