/*
 * Shows a battle report as a scrolling list, with the defender's rows above the attacker's, under
 * a banner for victory or defeat. The panel is either opened directly, where both buttons just
 * close it, or runs as a step of a flow that waits for an answer. Both ways go through `begin`,
 * which decides whether a replay is offered, splits each army into heroes and troops, and fills
 * the list. Each row is a small table whose name selects its template, its size and the method
 * that fills it.
 */
#include "app/game/wars/battle/battleResultView.h"

#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/layoutCells.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/strings/numberText.h"
#include "app/common/tabMachine/g_t.h"
#include "app/constdef/chat/battleReportDef.h"
#include "app/constdef/player/armyDef.h"
#include "app/facade/army/heroDetailSkillSingle.h"
#include "app/facade/army/islandltCtrl.h"
#include "app/facade/army/rewardHeroItem.h"
#include "app/facade/battle/defenderNames.h"
#include "app/facade/players/playerFacts.h"
#include "app/state/battles/soldierConfig.h"
#include "app/state/chat/mailFunctions.h"
#include "app/state/city/armyLogic.h"
#include "app/state/city/armyltCtrl.h"
#include "app/state/heroes/heroRead.h"
#include "engine/layout/timeline.h"
#include "engine/widgets/scrollView.h"

VIEW_CLASS(battleResultView, .height = 1136);
VIEW_OPERATION(battleResultView, tabShowResult);

namespace {

struct RowKind {
  const char *name, *templateNode;
  Size size;
};
// The names must match those that `_updateScrollData` builds. A row's index here also serves as
// its cell kind, so "Content_Army" is kind 4.
constexpr RowKind kRows[] = {{"Def_Title", "Node_Def_Title", {640, 46}},
                             {"Def_Item_Title", "Node_Def_Item_Title", {640, 50}},
                             {"Atk_Title", "Node_Atk_Title", {640, 46}},
                             {"Atk_Item_Title", "Node_Atk_Item_Title", {640, 50}},
                             {"Content_Army", "Node_Content_Army", {640, 68}},
                             {"Content_Hero", "Node_Content_Hero", {640, 130}}};

const RowKind& rowKind(const Value& entry) {
  // The search result is used without a check, so an entry's name has to be in `kRows`. It returns
  // a reference into the array, on which the index in `getCellKind` depends.
  return *std::ranges::find_if(kRows,
                               [&](const RowKind& row) { return entry["name"] == row.name; });
}

constexpr int kHeroSlots = 2;

Args lastReport() {
  Value last;
  // Each match overwrites the one before, so the last mail with a record key is taken. Without a
  // match, the value stays empty.
  for (const Mail& mail : module<mailMgr>().getMails())
    if (mail.property().data()["recordKey"].isText()) last = mail;
  return {Table{{"mail", last}}};
}

}  // namespace

VIEW_SAMPLE(battleResultView, &lastReport);

struct battleResultView::Row : Record {
  RECORD(Row)
  FIELD(std::string, name)  // the name of a RowKind
  FIELD(bool, isAttacker)
  FIELD(Value, data)
};

void battleResultView::ctor(const Args&) {
  showTitle(*this, "");
  // Both banners stay hidden until `initWinOrLost` shows the one that fits the result.
  node().at("Node_win").setVisible(false);
  node().at("Node_lose").setVisible(false);
  setEnableTouchCloseSelf(true);
  playTimeline(node(), className(), {.isLooped = false});
}

// Used when the panel is opened directly, without a flow that waits for the player's choice.
void battleResultView::initData(const Args& data) {
  begin(data[0], mailFunctions::isOwnSuccess(data[0]["mail"]));
  for (Node* button : {ok_.get(), close_.get()}) button->onClick([this] { closePanel(); });
}

// ---- the result as a step of a flow

Value battleResultView::tabShowResult(const Value& mailData, bool isWin) {
  // The first step waits for either button and keeps the number of the chosen one in "button". 1
  // is `ok_`, the first in the selection, and gives "replay"; 2 is `close_` and gives "quit".
  // Swapping the two in the selection would swap the answers.
  return Tab{
      {"s1",
       [this, mailData, isWin, self = Handle<battleResultView>(this)](Context& c) {
         begin(mailData, isWin);
         step_ = c.ending();
         c.call(
             g_t::select(Tab(g_t::click(Value(ok_.get()))), Tab(g_t::click(Value(close_.get())))),
             "s2", {"button"});
       }},
      {"s3",
       [this, self = Handle<battleResultView>(this)](Context& c) {
         c.output({c.v["button"] == 1 ? "replay" : "quit"});
         // Dropped before the panel closes, or `onExitPanel` would send "quit" after the answer
         // that has just been given.
         step_.reset();
         closePanel();
       }},
  };
}

// `isWin` only chooses the banner. Whether a loss counts as heavy is worked out from the mail
// itself, so the two don't depend on each other.
void battleResultView::begin(const Value& mailData, bool isWin) {
  const Value mail = mailData["mail"], data = mail["property"]["data"];
  const Table battle = data["battleInfo"].table().deepCopy();
  const bool isHeavyLoss = !mailFunctions::isOwnSuccess(mail) && data["isHeavyLose"] == 1;
  // Without a record key, or after a heavy loss of the player's own, no replay is offered: the
  // button for it disappears and the other one moves to x = 0. A flow can then only get "quit".
  if (isHeavyLoss || data["recordKey"].text().empty()) {
    ok_->setVisible(false);
    close_->setX(0);
  }
  initWithData(battle, mail, isWin);
}

// If the player closes the panel without using its buttons, the waiting flow gets the answer
// "quit".
void battleResultView::onExitPanel() {
  if (step_) (*step_)({"quit"});
  step_.reset();
}

void battleResultView::onCloseByReturnBtn() {
  // `battleView` closes itself on this message, so the return button leaves the replay as well as
  // its result. The panel's own two buttons don't send it.
  VornDSendMessage("MESSAGE_UI_BATTLE_REPLAY_CLOSE_RESULT_VIEW");
  closePanel();
}

// ---- the report

battleResultView::Side battleResultView::split(const ReportedArmy& army) {
  Side side{.uinfo = army.uinfo()};
  // Heroes and troops keep the order of the report within their own lists.
  for (const ReportedTroop& troop : army.detailInfo())
    (troop.isHero() ? side.heroInfo : side.armyInfo).push(troop);
  return side;
}

void battleResultView::initWithData(const Table& battleInfo, const Value& mail, bool isWin) {
  initWinOrLost(isWin);
  // Lists count from 1, so this takes the first army of each side; further armies aren't shown.
  atk_ = split(battleInfo["attackArmyInfo"].table()[1]);
  def_ = split(battleInfo["defenceArmyInfo"].table()[1]);
  // A defender with a nickname or an id keeps what the report says. Only one with neither gets a
  // name made up from the type of war.
  if (def_.uinfo["nickName"].isNothing() && def_.uinfo["id"].isNothing()) nameDefender(mail);
  _refreshScroll();
}

void battleResultView::nameDefender(const Value& mail) {
  const Value data = mail["property"]["data"], uid = data["defenderUid"];
  // Other types of war leave the defender as it is. If its data is empty, the title row gets no
  // table, and `refreshTitleCell` leaves the template's text alone.
  switch (data["warType"].integer()) {
    case gWarType::strongholdNpc:
      def_.uinfo = Table{{"nickName", getStrongHoldName(mail)}};
      break;
    case gWarType::conquestNpc:
      def_.uinfo = Table{{"nickName", conquestMonsterName(uid)}};
      break;
    case gWarType::pve:
      def_.uinfo = Table{{"nickName", islandltCtrl::getNameBySetId(uid)}};
      break;
  }
}

std::string battleResultView::getStrongHoldName(const Value& mailData) const {
  if (!mailData.isTable()) return "????";
  // A stronghold has no name of its own in this report, so it goes by the name of the first enemy
  // hero.
  return heroRead::getHeroName(mailFunctions::getHeros(mailData, "enemy")[1]["id"]);
}

void battleResultView::initWinOrLost(bool isWin) {
  node().at("Node_win").setVisible(isWin);
  node().at("Node_lose").setVisible(!isWin);
  Text& about = node().at<Text>("Text_des");
  // Markup is switched on before the text is set, because the text is HTML.
  about.setMarkup(true);
  about.setText(i18n_html("common_text_121"));
}

// ---- the list

Table battleResultView::_updateScrollData() const {
  // A side gives a title, one row for all its heroes, the column captions and a row for each
  // troop. With two heroes and three troops that makes 1 + 1 + 1 + 3 = 6 rows, 46 + 130 + 50 + 3 *
  // 68 = 430 high. A side without heroes has no hero row.
  Table rows;
  auto addSide = [&rows](const Side& side, bool isAttacker) {
    auto add = [&](const std::string& name, const Value& data = {}) {
      rows.push(Table{{"name", name}, {"isAttacker", isAttacker}, {"data", data}});
    };
    const std::string who = isAttacker ? "Atk" : "Def";
    add(who + "_Title", side.uinfo.isEmpty() ? Value() : Value(side.uinfo));
    if (side.heroInfo.size()) add("Content_Hero", side.heroInfo);
    add(who + "_Item_Title");
    for (const ReportedTroop& troop : side.armyInfo) add("Content_Army", troop);
  };
  addSide(def_, false);
  addSide(atk_, true);
  return rows;
}

void battleResultView::_refreshScroll() {
  rows_->init(_updateScrollData());
  VornDCreateLayout(
      scroll_->inner(),
      {.eTable = rows_,
       .scroll = scroll_.get(),
       .createCell =
           [this](const CellInfo& info) {
             const RowKind& row = rowKind(info.getData());
             // The templates are nodes of the panel itself, so each cell is a clone, made visible
             // in case its template is hidden.
             Ref<Node> cell = node().at(row.templateNode).clone();
             cell->setVisible(true);
             return Ref<Node>(VornDConvertToLayoutNode(cell.get(), {0.5, 0.5}, row.size));
           },
       .refreshCell = [this](const CellInfo& info) { refreshCell(*info.cell, info.getData()); },
       .getCellSize = [](const Value& entry) { return rowKind(entry).size; },
       .getCellKind = [](const Value& entry) { return int(&rowKind(entry) - kRows); },
       .mutableCell = true});
}

void battleResultView::refreshCell(Node& cell, const Row& row) {
  const std::string name = row.name();
  const Value data = row.data();
  if (name == "Def_Title") return refreshTitleCell(cell, data, "Def");
  if (name == "Atk_Title") return refreshTitleCell(cell, data, "Atk");
  if (name == "Content_Army") return refreshArmyCell(cell, data);
  if (name == "Content_Hero") return refreshHeroCell(cell, data, row.isAttacker());
  // Only the two "Item_Title" rows get this far; both sides share the same captions.
  refreshTitleHeadCell(cell);
}

void battleResultView::refreshTitleCell(Node& cell, const Value& uinfo, const char* side) {
  if (!uinfo.isTable()) return;
  const bool isSealed = gCheckLogout(uinfo["id"]);
  setChildText(cell, std::string("Text_Name_") + side,
               isSealed ? gLogoutName(uinfo["id"]) : mailFunctions::getFighterName(uinfo));
  // Centred after the name is set, since the width depends on it.
  VornDToCenter(&cell.at(std::string("Node_To_Center_") + side), 5, VornDFIsRA(), true);
}

void battleResultView::refreshTitleHeadCell(Node& cell) {
  setChildText(cell, "Text_Survival", i18n("common_text_117"));
  setChildText(cell, "Text_Loss", i18n("common_text_116"));
  setChildText(cell, "Text_Kill", i18n("common_text_115"));
  setChildText(cell, "Text_Wounded", i18n("common_text_132"));
}

void battleResultView::refreshArmyCell(Node& cell, const ReportedTroop& troop) {
  setChildText(cell, "Text_Loss", thousandsText(troop.lost()));
  setChildText(cell, "Text_Kill", thousandsText(troop.kill()));
  setChildText(cell, "Text_Survival", thousandsText(troop.survive()));
  setChildText(cell, "Text_Wounded", thousandsText(troop.wounded()));
  const ArmyId id = troop.battleItemId();
  const int type = troop.battleItemType();
  // "10" remains for whatever is neither soldier nor trap, towers included. A soldier uses its
  // army type, or 1 if none is known, and a trap of type 2 gives "9-2".
  std::string key = "10";
  if (type == eWarObj::soldier) key = std::to_string(armyltCtrl::getArmyTypr(id).value_or(1));
  if (type == eWarObj::trap) key = "9-" + std::to_string(armyltCtrl::getSoldierType(id));
  cell.at("Image_Icon").showFrame(soldierConfig::getSoldierIcon(key));
  Node& level = cell.at("Sprite_Lv");
  // Visibility is set in both cases, so that a cell which last showed a tower gets its level back.
  level.setVisible(type != eWarObj::tower);
  if (type != eWarObj::tower)
    level.showFrame("zym_zhangdouhuifang_bingzhon_" +
                    std::to_string(armyLogic::getArmyOrTrapLv(id)) + ".png");
}

void battleResultView::refreshHeroCell(Node& cell, const List<ReportedTroop>& heroes,
                                       bool isAttacker) {
  // Slots and heroes both count from 1. Unused slots are hidden, and heroes beyond `kHeroSlots`
  // aren't shown.
  for (int i = 1; i <= kHeroSlots; ++i) {
    Node& slot = cell.at("Node_Hero_" + std::to_string(i));
    slot.setVisible(i <= heroes.size());
    if (i <= heroes.size()) refreshHero(slot, heroes[i], isAttacker);
  }
}

void battleResultView::refreshHero(Node& slot, const ReportedTroop& hero, bool isAttacker) {
  Handle<rewardHeroItem> card = cellChild<rewardHeroItem>(slot, "CCS_rewardHeroItem");
  card->initDataOther({{"heroId", hero.battleItemId()}});
  card->uiForSimple();
  card->hideHeroName();
  card->setHeroUnTouch();

  Text& kills = slot.at<Text>("Text_Kills");
  kills.setMarkup(true);
  kills.setText("<font color=\"" + std::string(isAttacker ? "#fffca2" : "#1EB4E6") + "\">" +
                i18n("common_text_115") + "</font> " + thousandsText(hero.kill()));

  Handle<heroDetailSkillSingle> skill =
      cellChild<heroDetailSkillSingle>(slot, "CCS_heroDetailSkillSingle");
  // Only the skill's id comes from the report. The other values are fixed, so the level is hidden
  // rather than shown as if it were the hero's.
  skill->initData(Table{{"id", hero.skillId()},
                        {"isActive", true},
                        {"isMax", false},
                        {"isOut", 0},
                        {"isPreview", false},
                        {"isSuper", false},
                        {"isUnlock", true},
                        {"slotIdx", 1},
                        {"unlockStar", 1}});
  skill->setTooltipOn(false);
  skill->hideLevel();
}
