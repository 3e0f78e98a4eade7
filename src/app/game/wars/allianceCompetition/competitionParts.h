// What the screens of the alliance competition have in common: its lanes, and how they show
// alliances.
#pragma once

#include <optional>
#include <string>

#include "app/constdef/ids.h"
#include "app/constdef/wholeDefine.h"
#include "app/state/contests/allianceCompetitionRead.h"
#include "engine/scene/view.h"

class basePanel;

namespace competitionParts {

inline constexpr int kLanes[] = {gACWarBranchType::TOP, gACWarBranchType::MID,
                                 gACWarBranchType::BOT};
std::string laneName(int lane);

// Alliances as the server tells of them: {abbr, name, flag, allianceColour, kid}.
std::string allianceName(const Value& info);
std::string kingdomName(KingdomId kid);
// Name and kingdom, in two lines.
std::string nameBlock(const Value& info);
// In place of what the node holds.
void showFlag(Node& holder, const Value& info);

// The medal of a place in a ranking; from place 4 on it is the common one.
std::string tierName(const CompetitionTier& tier);
// "3:0", the left side's first.
std::string scoreText(int left, int right);

// Closes the screen when the player has lost his alliance. False then.
bool staysOpen(basePanel& panel);

}  // namespace competitionParts
