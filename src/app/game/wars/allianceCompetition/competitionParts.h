// What the screens of the alliance competition share: its lanes, and how they show alliances.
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

// `info` is an alliance as the server sends it: {abbr, name, flag, allianceColour, kid}.
std::string allianceName(const Value& info);
std::string kingdomName(KingdomId kid);
// Name and kingdom, in two lines.
std::string nameBlock(const Value& info);
// Replaces the contents of `holder`.
void showFlag(Node& holder, const Value& info);

// The name of a tier, with its level in Roman numerals.
std::string tierName(const CompetitionTier& tier);
// "3:0", the left side first.
std::string scoreText(int left, int right);

// Returns whether the player still has an alliance. Closes the screen if not.
bool staysOpen(basePanel& panel);

}  // namespace competitionParts
