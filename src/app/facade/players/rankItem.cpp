/*
 * Fills a ranking row from one record by looking its parts up by name. Parts that a layout lacks
 * are skipped, so different layouts can share this code.
 */
#include "app/facade/players/rankItem.h"

#include "app/common/language/i18n.h"
#include "app/common/nodes/labels/styledLabels.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/rules/playerHooks.h"
#include "app/common/strings/numberText.h"
#include "app/facade/players/playerHeads.h"
#include "engine/pictures/sprite.h"
#include "engine/text/text.h"

namespace {

constexpr int kMedals = 3;  // ranks with a medal of their own
constexpr int kBadges = 9;  // the last rank whose number is on a badge
constexpr double kHeadScale = 0.6;

Node* shown(Node& cell, const char* name, bool isVisible) {
  Node* node = VornDGetChildByName(&cell, name);
  if (node) node->setVisible(isVisible);
  return node;
}

void setText(Node& cell, const char* name, const std::string& text) {
  if (auto* label = dynamic_cast<Text*>(VornDGetChildByName(&cell, name))) label->setText(text);
}

// Rank 2 shows a medal without a number, rank 5 a number on a badge, and rank 12 a bare number.
// Rank 0 stands for a place beyond the list and shows "100+".
void showRank(Node& cell, int rank) {
  bool hasMedal = rank >= 1 && rank <= kMedals;
  auto* medal = dynamic_cast<Image*>(shown(cell, "Image_rank_bg", hasMedal));
  shown(cell, "text_rank_index", !hasMedal);
  shown(cell, "Image_rank_index_bg", rank > kMedals && rank <= kBadges);
  setText(cell, "text_rank_index", rank == 0 ? "100+" : std::to_string(rank));
  if (!medal || !hasMedal) return;
  medal->setFrame(rankMedal(rank, true));
  // The medal takes the size of its picture, once that is available.
  if (medal->frame()) medal->setSize(medal->frame()->size);
}

}  // namespace

void VornDRefreshRankItem(Node& cell, const RankItemData& data, bool isMy) {
  showRank(cell, data.rank());
  std::string alliance = data.abbr().empty() ? "" : "(" + data.abbr() + ")";
  setText(cell, "text_rank_name", alliance + data.nickName());
  if (Node* holder = VornDGetChildByName(&cell, "Node_head")) {
    // The head expects the fields under "base". For the player's own row a null record is passed
    // instead, which selects their current data and frame.
    Table lord{{"base", data.table}};
    VornDCreatePlayerHeadBox(*holder, kHeadScale, isMy ? nullptr : &lord)
        ->setBtnTouchEnabled(false);
  }
  setText(cell, "text_rank_point", thousandsText(data.score()));
  setText(cell, "text_rank_kid", i18n("common_text_342", {{"kid", data.kid()}}));
  shown(cell, "text_rank_kid", !data.kid().isNothing());
  // The player's own entry within the list is highlighted too, recognised by its uid.
  bool isOwn = isMy || (data.uid().isTrue() && data.uid().text() == playerHooks().playerId());
  shown(cell, "Image_bg", isOwn);
}
