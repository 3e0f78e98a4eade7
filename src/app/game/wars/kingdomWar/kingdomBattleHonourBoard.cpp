/*
 * Ranks kingdoms by their wins in the conquest war and lists them, with a separate row for the
 * player's own kingdom. initData() stores the records, sorts them and writes a rank into each; the
 * two sort buttons then only reorder the stored records. Both paths end in showRecords(), which
 * refreshes the own row and hands the records to the list. List entries wrap each record under
 * "data", which the jump to the own kingdom relies on.
 */
#include "app/game/wars/kingdomWar/kingdomBattleHonourBoard.h"

#include <algorithm>
#include <cmath>

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/valueTexts.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/styledLabels.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/rules/wholeAmounts.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/edition.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/facade/purchases/purchaseFlow.h"
#include "app/facade/purchases/purchaseSteps.h"
#include "app/facade/purchases/saleQueue.h"
#include "app/game/wars/kingdomWar/warPlayers.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/world/kingdomCtrl.h"
#include "app/state/world/palaceInfoRead.h"
#include "engine/widgets/scrollView.h"

VIEW_CLASS(kingdomBattleHonourBoard);

namespace {

constexpr Color kWhite{255, 255, 255}, kDark{52, 30, 14};

double winRate(const Value& record) {
  const double total = record["total"].num();
  // A kingdom without wars gets 0, which avoids a division by zero; 3 wins in 4 wars give 0.75.
  return total > 0 ? record["win"].num() / total : 0;
}

std::string rateText(const Value& record) {
  // The share is turned into percent before it is made whole, so 0.75 becomes 75.
  return leftToRight(VornDAddPercentSign(wholeBelow(winRate(record) * 100)));
}

// Shows the state of the payments, for developers who look into purchases that got stuck.
void showPayments() {
  using namespace paymentManager;
  std::string state;
  for (const auto& [name, flag] : {std::pair{"recentFinishFlag", recentFinishFlag},
                                   {"isInit", isInit},
                                   {"isInRecharging", isInRecharging},
                                   {"canPost2Server", canPost2Server}})
    state += std::string("paymentManager.") + name + " = " + (flag ? "true" : "false") + "\n";
  // Lists only the positions, so the last number tells how many payments are unfinished.
  for (std::size_t i = 1; i <= noFinishedList.size(); ++i) state += std::to_string(i) + "\n";
  VornDShowMsgTip(state);
}

}  // namespace

void kingdomBattleHonourBoard::ctor(const Args&) {
  node().setTouchEnabled(false);
  ownKid_ = module<lordInfoCtrl>().getMapSourceKid();
  for (auto [label, key] : {std::pair{"Text_lordName", "common_text_2037"},
                            {"Text_victoryTip", "common_text_3403"},
                            {"Text_winCountTip", "common_text_3364"},
                            {"Text_no_honour_record", "elite_boss_text_04"}})
    setChildText(node(), label, i18n(key));
  // The own row stays hidden until initData() brings records; the sample serves only as the
  // pattern for rows.
  for (Node* hidden : {my_.get(), sample_.get(), empty_.get()}) hidden->setVisible(false);
  bindClick(node().at("Button_byWin"), [this] { btnWinCountRuleClick(); });
  bindClick(node().at("Button_byKing"), [this] { btnKingNumRuleClick(); });
  bindClick(*my_, [this] { btnJumpClick(); });
}

void kingdomBattleHonourBoard::initData(const Table& records) {
  empty_->setVisible(records.isEmpty());
  my_->setVisible(!records.isEmpty());
  // An empty table ends here, with the text for no records visible and records_ left as it was.
  if (records.isEmpty()) return;
  records_ = records.values();
  // Needed before the first display, because this sort is the one that gives the ranks.
  sortByWins();
  showRecords();
}

// ---- sorting

// Most wins first, then the higher share of won wars, then the lower kingdom number.
void kingdomBattleHonourBoard::sortByWins() {
  // With 5 wins each, a kingdom with 8 wars (0.625) comes before one with 10 (0.5). The kingdom
  // number settles a full tie, so the order doesn't depend on how the records arrived.
  std::ranges::stable_sort(records_, [](const Value& a, const Value& b) {
    if (a["win"].num() != b["win"].num()) return a["win"].num() > b["win"].num();
    if (winRate(a) != winRate(b)) return winRate(a) > winRate(b);
    return a["kid"].num() < b["kid"].num();
  });
  // The rank is stored in the record, so it survives sorting by kingdom.
  for (std::size_t i = 0; i < records_.size(); ++i) records_[i].table().set("rank", int(i) + 1);
}

// Leaves the ranks alone: rows then follow the kingdom numbers but still show their places by
// wins.
void kingdomBattleHonourBoard::sortByKingdom() {
  std::ranges::stable_sort(
      records_, [](const Value& a, const Value& b) { return a["kid"].num() < b["kid"].num(); });
}

void kingdomBattleHonourBoard::btnWinCountRuleClick() {
  sortType = "byWin";
  reSort();
}

void kingdomBattleHonourBoard::reSort() {
  if (records_.empty()) return;
  // Any sortType other than "byKing" sorts by wins.
  sortType == "byKing" ? sortByKingdom() : sortByWins();
  showRecords();
}

void kingdomBattleHonourBoard::btnKingNumRuleClick() {
  constexpr int kHiddenTaps = 20;
  sortType = "byKing";
  reSort();
  // Counting from 0, taps 1 to 20 return here and the 21st shows the payments and starts the count
  // again. Sorting by wins in between doesn't reset it.
  if (++taps_ <= kHiddenTaps) return;
  taps_ = 0;
  showPayments();
}

void kingdomBattleHonourBoard::btnJumpClick() {
  // Does nothing while the own kingdom is unknown (0) or before the list has been made.
  if (ownKid_ && list_)
    list_->ctJumpToByRule(
        [this](const Value& entry) { return entry["data"]["kid"].num() == ownKid_; });
}

// ---- contents of the screen

void kingdomBattleHonourBoard::showRecords() {
  showOwn();
  Table entries;
  for (const Value& record : records_) entries.push(Table{{"data", record}});
  // The list is built on the first call only; later calls, such as after a sort, give it a new
  // table.
  if (list_) return list_->setNewTable(entries);
  list_ = createView<ctGridScroll>(node().find("Top_Size_ScrollView_content"));
  list_->init(
      entries, [this](const Value& record, int) { return createRow(record.table()); },
      sample_->size());
  list_->begin2Run();
}

std::string kingdomBattleHonourBoard::palaceOf(KingdomId kid) const {
  const Value kingdom = module<kingdomCtrl>().getKingdomList().byId(kid);
  // A kingdom without a palace model gets the icon of model 1.
  return palaceInfoRead::getIcon(kingdom["palaceModel"].integer(1));
}

void kingdomBattleHonourBoard::showOwn() {
  const auto own = std::ranges::find_if(
      records_, [this](const Value& record) { return record["kid"].num() == ownKid_; });
  // Stays empty if the own kingdom has no record, and showValues() then draws dashes.
  const Value record = own == records_.end() ? Value() : *own;
  const Value kingdom = module<kingdomCtrl>().getKingdomList().byId(ownKid_);
  // A kingdom missing from the list is shown by its number, for example "#57".
  setChildText(*my_, "Text_my_name",
               kingdom.isTable() ? kingdom["kname"].text() : "#" + std::to_string(ownKid_));
  if (gzym()) my_->at("Image_my_city").showFrame(palaceOf(record["kid"]));
  showValues(record);
}

void kingdomBattleHonourBoard::showValues(const Value& record) {
  const bool isRanked = record.isTable();
  const int rank = record["rank"].integer();
  setChildText(*my_, "Text_victoryGailv", isRanked ? rateText(record) : "-");
  setChildText(*my_, "Text_winCount", isRanked ? thousandsText(record["win"]) : "-");
  Node &medal = my_->at("Sprite_my_num"), &number = my_->at("Text_my_num");
  medal.setVisible(isRanked);
  // The number appears only beyond the top ranks; for those the medal alone tells the place.
  number.setVisible(isRanked && rank > RANK_TOP_SPECIAL);
  setChildText(*my_, "Text_my_num", std::to_string(rank));
  // With gzym(), ranks beyond the top ones get another frame in place of the medal. Without a
  // record the frame is left alone, as the medal is hidden anyway.
  if (isRanked)
    medal.showFrame(rank > RANK_TOP_SPECIAL && gzym() ? "zym_common_touming.png" : rankMedal(rank));
}

Ref<Node> kingdomBattleHonourBoard::createRow(const Table& record) {
  Ref<Node> row = sample_->clone();
  row->setVisible(true);
  const int rank = record["rank"].integer();
  const bool isOwn = record["kid"].num() == ownKid_, isTop = rank <= RANK_TOP_SPECIAL;
  row->at("Sprite_num").showFrame(rankMedal(rank));
  row->at("Text_num").setVisible(!isTop);
  setChildText(*row, "Text_num", std::to_string(rank));
  setChildText(*row, "Text_itemWinCount", thousandsText(record["win"]));
  setChildText(*row, "Text_itemVictoryGailv", rateText(record));
  setChildText(*row, "Text_itemName", record["kname"].text());
  row->at("Image_city").showFrame(palaceOf(record["kid"]));
  // Without gzym() the row is finished; grounds and text colours below apply only to the second
  // edition.
  if (!gzym()) return row;
  row->at("Image_itemBg")
      .showFrame(isOwn   ? "zym_common_icon_phb_mczzd.png"
                 : isTop ? "zym_common_icon_phb_mc" + std::to_string(rank) + "d.png"
                         : "zym_common_touming.png");
  for (const char* text : {"Text_itemWinCount", "Text_itemVictoryGailv", "Text_itemName"})
    row->at<Text>(text).setTextColor(isTop && !isOwn ? kWhite : kDark);
  return row;
}
