/*
 * Builds the texts and flags that the competition's screens have in common, from alliance records
 * and tiers, without keeping any state.
 */
#include "app/game/wars/allianceCompetition/competitionParts.h"

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/panels/basePanel.h"
#include "app/common/strings/numberText.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceMgr.h"

// Any value other than TOP or MID gets the third name.
std::string competitionParts::laneName(int lane) {
  return i18n(lane == gACWarBranchType::TOP   ? "showdown_tips_065"
              : lane == gACWarBranchType::MID ? "showdown_tips_066"
                                              : "showdown_tips_067");
}

std::string competitionParts::allianceName(const Value& info) {
  return i18n("common_text_186", {{"abbr", info["abbr"]}, {"name", info["name"]}});
}

std::string competitionParts::kingdomName(KingdomId kid) {
  return i18n("common_text_342", {{"kid", kid}});
}

std::string competitionParts::nameBlock(const Value& info) {
  return allianceName(info) + "\n" + kingdomName(info["kid"]);
}

void competitionParts::showFlag(Node& holder, const Value& info) {
  // Without this, a second call would put the new flag on top of the old one.
  holder.removeAllChildren();
  holder.addChild(allianceDesRead::createFlagNode(
      {.flag = info["flag"].integer(), .colour = info["allianceColour"].integer()}));
}

std::string competitionParts::tierName(const CompetitionTier& tier) {
  return i18n(tier.rankName(), {{"level", VornDSwitchRomanMumerals(tier.subRank())}});
}

std::string competitionParts::scoreText(int left, int right) {
  // In a right-to-left layout the sides are mirrored, so 3 and 0 become "0:3".
  if (VornDFIsRA()) std::swap(left, right);
  return std::to_string(left) + ":" + std::to_string(right);
}

// After false the panel has been told to close, so a caller should stop refreshing it.
bool competitionParts::staysOpen(basePanel& panel) {
  if (module<allianceMgr>().hasJoinAlliance()) return true;
  panel.closePanel();
  return false;
}
