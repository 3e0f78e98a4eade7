/*
 * Fills the result screen from one war report. `transformBothAid` settles who stands on the left
 * and whether that swaps attacker and defender; the score, flags and lane numbers follow this
 * choice, so each lane must be shown with the same `isTrans`.
 */
#include "app/game/wars/allianceCompetition/allianceCompetitionResultNode.h"

#include <tuple>

#include "app/common/language/i18n.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/game/wars/allianceCompetition/competitionParts.h"
#include "engine/layout/layout.h"
#include "engine/text/text.h"

VIEW_CLASS(allianceCompetitionResultNode);

namespace {

constexpr Color kStanding{0, 100, 0}, kFallen{190, 20, 0};

}  // namespace

Ref<Node> allianceCompetitionResultNode::makeNode(const ViewTarget&) {
  return loadLayout("allianceCompetitionResultNode");
}

void allianceCompetitionResultNode::initData(const Table& warReport) {
  const auto [left, right, isTrans] =
      allianceCompetitionRead::transformBothAid(warReport["atkAid"], warReport["defAid"]);
  showHeadings();
  int leftScore = 0, rightScore = 0;
  for (const Value& winner : warReport["branchWinner"].table().values()) {
    // Each comparison adds 0 or 1. Winners left, left, right give 2 to 1; a lane won by neither
    // alliance counts for nobody.
    leftScore += winner.num() == left.num();
    rightScore += winner.num() == right.num();
  }
  setChildText(node(), "Text_score", competitionParts::scoreText(leftScore, rightScore));
  // At equal scores neither side gets the winner's picture.
  for (auto [side, aid, isWinner] : {std::tuple{"Node_blue", left, leftScore > rightScore},
                                     {"Node_red", right, rightScore > leftScore}}) {
    Node& part = node().at(side);
    const Value info = warReport["allianceShowInfo"][aid.text()];
    competitionParts::showFlag(part.at("Node_flag"), info);
    setChildText(part, "Text_name", competitionParts::nameBlock(info));
    part.at("Image_win").setVisible(isWinner);
  }
  for (int lane : competitionParts::kLanes)
    showLane(lane, warReport["branchMemberNum"][lane], isTrans);
  // Needs a strict lead on the left: a draw shows the same picture as a defeat.
  node()
      .at("Image_result")
      .showFrame(leftScore > rightScore ? "zym_kgyz_shengli_icon01.png"
                                        : "zym_kgyz_shibaibg_icon01.png");
}

void allianceCompetitionResultNode::showHeadings() {
  setChildText(node(), "Text_lanes", i18n("showdown_tips_099"));
  setChildText(node(), "Text_left", i18n("showdown_tips_097"));
  setChildText(node(), "Text_right", i18n("showdown_tips_098"));
  for (int lane : competitionParts::kLanes)
    setChildText(node(), "Text_lane_" + std::to_string(lane), competitionParts::laneName(lane));
}

void allianceCompetitionResultNode::showLane(int lane, const Value& numbers, bool isTrans) {
  auto show = [&](const char* side, bool isAttacker) {
    // Forms the report's keys, such as `atkRemainNum` and `defAllNum`.
    const std::string key = isAttacker ? "atk" : "def";
    const Value remaining = numbers[key + "RemainNum"];
    Text& cell = node().at<Text>("Text_" + std::string(side) + "_" + std::to_string(lane));
    cell.setText(
        i18n("common_text_155", {{"member", remaining}, {"total", numbers[key + "AllNum"]}}));
    // One member left is enough for the standing colour.
    cell.setTextColor(remaining.num() > 0 ? kStanding : kFallen);
  };
  // Unswapped, the left column shows the attackers; with `isTrans` it shows the defenders.
  show("left", !isTrans);
  show("right", isTrans);
}
