/*
 * Fills one row of the season's ranking from a record: place, flag, name, tier and kingdom. The
 * row is loaded from its own layout, and `initData` sets every part anew, so it can be called
 * again with another record.
 */
#include "app/game/wars/allianceCompetition/allianceCompetitionTotleRankSingle.h"

#include "app/common/nodes/labels/styledLabels.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/game/wars/allianceCompetition/competitionParts.h"
#include "app/state/alliance/allianceMgr.h"
#include "engine/layout/layout.h"

VIEW_CLASS(allianceCompetitionTotleRankSingle);

namespace {

constexpr int kMedals = 3;

}  // namespace

Ref<Node> allianceCompetitionTotleRankSingle::makeNode(const ViewTarget&) {
  return loadLayout("allianceCompetitionTotleRankSingle");
}

void allianceCompetitionTotleRankSingle::initData(const Table& record, int index) {
  const int rank = record["rank"].integer();
  node().at("Sprite_index").showFrame(rankMedal(rank, true));
  // The first three places are told by the medal alone, so the label is emptied: rank 3 gives no
  // text, rank 4 gives "4".
  setChildText(node(), "Text_index", rank > kMedals ? std::to_string(rank) : "");
  competitionParts::showFlag(node().at("Node_flag"), record);
  Text& name = node().at<Text>("Text_alliance_name");
  name.setText(competitionParts::allianceName(record));
  const auto tier = allianceCompetitionRead::getAllianceRank(record["score"].integer());
  // A score may have no tier. Both parts are then hidden, or the row would keep the tier of an
  // earlier record.
  for (const char* part : {"Sprite_stage", "Text_stage"}) node().at(part).setVisible(!!tier);
  if (tier) {
    node().at("Sprite_stage").showFrame(tier->rankImage());
    setChildText(node(), "Text_stage", competitionParts::tierName(*tier));
  }
  setChildText(node(), "Text_kingdom", competitionParts::kingdomName(record["kid"]));
  // The frame marks the player's own alliance.
  node().at("Image_frm").setVisible(record["aid"].num() == module<allianceMgr>().getOwnAid());
  // The dividing line is left out on the first row.
  node().at("Image_fgx").setVisible(index != 1);
}
