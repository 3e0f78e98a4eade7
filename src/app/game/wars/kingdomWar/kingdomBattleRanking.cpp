#include "app/game/wars/kingdomWar/kingdomBattleRanking.h"

#include "app/common/dialogs/loading.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/labels/styledLabels.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/edition.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/facade/players/playerHeads.h"
#include "app/game/wars/kingdomWar/warPlayers.h"
#include "app/state/player/lordInfoCtrl.h"

void kingdomBattleRanking::listenForProfiles() {
  VornDAddMessage(this, "MESSAGE_LORDINFO_BY_UID", [this](const Table& message) {
    if (message["clientData"]["targetName"].text() != className()) return;
    VornDCloseLoading(this);
    openProfile(message);
  });
}

void kingdomBattleRanking::initRanking(const std::string& title) {
  showTitle(*this, title);
  for (auto [label, key] : {std::pair{"Text_name", "common_text_264"},
                            {"Text_des", "common_text_1764"},
                            {"Text_no_honour_record", "elite_boss_text_04"}})
    setChildText(node(), label, i18n(key));
  if (gzym()) setChildText(node(), "Text_ranking", i18n("common_text_2193"));
  empty_->setVisible(false);
  sample_->setVisible(false);
  showMyInfo();
}

void kingdomBattleRanking::setMyRank(double rank, double score) {
  if (rank > 0) myRank = int(rank);
  if (score > 0) myScore = score;
  showMyInfo();
}

void kingdomBattleRanking::showMyInfo() {
  constexpr double kHeadScale = 0.7;
  VornDSetRankNodeDisplay(*my_, myRank, {.ishideBg = gzym()});
  VornDCreatePlayerHeadBox(my_->at("Node_head"), kHeadScale)->setBtnTouchEnabled(false);
  setChildText(*my_, "Text_score", thousandsText(myScore));
  setChildText(*my_, "Text_myName", module<lordInfoCtrl>().getBaseInfo().nickName());
}

void kingdomBattleRanking::showPlayers(const Table& players) {
  empty_->setVisible(gzym() && players.isEmpty());
  if (players.isEmpty()) return;
  Table entries;
  for (const Value& player : players.values())
    entries.push(Table{{"index", player["rank"]}, {"data", player}});
  if (list_) return list_->setNewTable(entries);
  list_ = createView<ctGridScroll>(scroll_.get());
  list_->init(
      entries, [this](const Value& player, int) { return createRow(player.table()); },
      sample_->size());
  list_->begin2Run();
}

Ref<Node> kingdomBattleRanking::makeRow(const Table& player, KingdomId kid) {
  constexpr double kHeadScale = 0.75;
  Ref<Node> row = sample_->clone();
  row->setVisible(true);
  const int rank = player["rank"].integer();
  showWarHead(row->at("Node_head"), kHeadScale, player, kid, Table{{"targetName", className()}},
              own([this] { VornDCreatrNewLoading(this); }));
  row->at("Image_lordNum").showFrame(rankMedal(rank));
  row->at("Text_lordNum").setVisible(rank > RANK_TOP_SPECIAL);
  setChildText(*row, "Text_lordNum", std::to_string(rank));
  setChildText(*row, "Text_lordInt", thousandsText(player["score"]));
  return row;
}
