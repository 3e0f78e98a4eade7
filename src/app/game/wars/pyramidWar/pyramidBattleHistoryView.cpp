/*
 * Lists the alliance's past battles, one row per battle, with both sides' flags, member counts and
 * scores. The constructor prepares an empty list and sends the request, and the rows come later
 * through a message that carries the log. That message leads to initData, which shows either the
 * rows or the hint for an empty log, and then to initView, which sorts the battles and has
 * createCell build a row from a hidden template. The two virtual methods that fill in the times
 * and the result let a subclass change those parts of a row.
 */
#include "app/game/wars/pyramidWar/pyramidBattleHistoryView.h"

#include <algorithm>
#include <vector>

#include "app/common/dialogs/loading.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/base/keepAsking.h"
#include "app/state/contests/pyramidWar/pyramidSchedule.h"
#include "app/state/contests/pyramidWar/pyramidWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidWarltCtrl.h"
#include "engine/scene/stage.h"

VIEW_CLASS(pyramidBattleHistoryView);
VIEW_SAMPLE(pyramidBattleHistoryView, [] { return Args{}; });

namespace {

// Child node names for one half of a row, so that showSide can fill either half with the same
// code.
struct SideNodes {
  const char *name, *flag, *members, *score;
};
constexpr SideNodes kLeft{"Text_leftName", "Node_leftFlag", "Text_leftGailv", "Text_leftInt"};
constexpr SideNodes kRight{"Text_rightName", "Node_RightFlag", "Text_rightGailv", "Text_rightInt"};

void showSide(Node& cell, const SideNodes& nodes, const PyramidBattleLog::Side& side) {
  setChildText(cell, nodes.name,
               i18n("common_text_186", {{"abbr", side.abbr()}, {"name", side.name()}}) + "#" +
                   std::to_string(side.kid()));
  // The flag is added rather than replaced, which works because createCell passes a fresh clone
  // for each row.
  cell.at(nodes.flag)
      .addChild(allianceDesRead::createFlagNode({side.flag(), side.allianceColour()}));
  const Value members = side.memberCount() ? Value(*side.memberCount()) : Value("???");
  setChildText(cell, nodes.members,
               i18n("common_text_1641", {{"cur", members}, {"total", APPOINT_MAX}}));
  setChildText(cell, nodes.score, thousandsText(side.ascore()));
}

}  // namespace

void pyramidBattleHistoryView::ctor(const Args&) {
  showTitle(*this, i18n("common_text_3032"));
  node().at("Node_Tip").setY(Stage::get().display().height / 2);
  empty_->setVisible(false);
  template_->setVisible(false);
  // The list must exist before the request goes out, since initView fills it as soon as the
  // answer's message arrives.
  list_ = createView<ctGridScroll>(&node().at("Top_Size_ScrollView_content"));
  req4Info();
}

void pyramidBattleHistoryView::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDBATTLE_HISTORYLISTBACK",
                  [this](const Table& m) { initData(m); });
}

void pyramidBattleHistoryView::req4Info() {
  VornDCreatrNewLoading(this);
  // The answer isn't read here: the message handled in onMessageListener brings the log, and
  // initData then takes down the loading mark.
  keepAsking(*this, [] { return module<pyramidWarCtrl>().regularSeasonGetBattleRecordReq(); });
}

void pyramidBattleHistoryView::initData(const Table& message) {
  VornDCloseLoading(this);
  log_ = message["log"].table();
  empty_->setVisible(log_.isEmpty());
  initView();
}

void pyramidBattleHistoryView::initView() {
  std::vector<Value> battles = log_.values();
  // Sorts a copy by falling time, so log_ keeps the order it came in. Battles with equal times
  // keep their relative order.
  std::ranges::stable_sort(
      battles, [](const Value& a, const Value& b) { return a["time"].num() > b["time"].num(); });
  Table items;
  for (const Value& battle : battles) items.push(Table{{"data", battle}});
  list_->init(
      items, [this](const Value& battle, int) { return createCell(battle); }, template_->size());
  list_->setNewTable(items);
}

Ref<Node> pyramidBattleHistoryView::createCell(const PyramidBattleLog& battle) {
  Ref<Node> cell = template_->clone();
  // The clone inherits the template's hidden state from the constructor and has to be shown again.
  cell->setVisible(true);
  setChildText(*cell, "Text_Int_Title", i18n("new_battlefield_title_14"));
  setChildText(*cell, "Text_Member", i18n("new_battlefield_title_22"));
  showTimes(*cell, pyramidSchedule::dashedDateText(battle.time()),
            pyramidWarltCtrl::getMatchtimeRangeHM(battle.number()));
  showSide(*cell, kLeft, battle.selfinfo());
  showSide(*cell, kRight, battle.otherinfo());
  // The result is read from the opponent's side, so a battle that neither side won gets the
  // winning pictures.
  showResult(*cell, !battle.otherinfo().iswin());
  Node& ground = cell->at("Sprite_Bg");
  ground.setVisible(battle.bCompetition());
  ground.showFrame(battle.selfinfo().iswin() ? "lianmengzb_beijing04.png"
                                             : "lianmengzb_beijing03.png");
  return cell;
}

void pyramidBattleHistoryView::showTimes(Node& cell, const std::string& date,
                                         const std::string& range) {
  setChildText(cell, "Text_time", date);
  setChildText(cell, "Text_Time_Field_No", range);
}

void pyramidBattleHistoryView::showResult(Node& cell, bool isWon) {
  cell.at("Image_state").showFrame(isWon ? "win.png" : "lost.png");
  cell.at("Image_vs")
      .showFrame(isWon ? "blazingbattlefield_duijue.png" : "blazingbattlefield_duijuelost.png");
  for (const char* strip : {"blazingbattlefield_bg07_5", "blazingbattlefield_bg07_5_1"})
    cell.at(strip).showFrame(isWon ? "blazingbattlefield_bg17.png" : "blazingbattlefield_bg18.png");
}
