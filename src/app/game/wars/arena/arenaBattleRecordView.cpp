// The player's fights, the newest first.
#include <algorithm>
#include <cmath>

#include "app/common/device/settings.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/timeText.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/game/wars/arena/arenaRows.h"
#include "app/state/arena/arenaCtrl.h"
#include "app/state/arena/arenaRead.h"
#include "app/state/base/awaitContents.h"
#include "engine/widgets/scrollView.h"

namespace {

constexpr Size kRow{540, 99}, kHeroes{540, 88};
constexpr double kLeftMargin = 19, kChangeGap = 5, kNameWidth = 200;
constexpr ArenaHeroesLook kHeroesLook{
    .heroMiddle = -3.5, .heroGap = 83, .teamMiddle = 265, .teamGap = 177};
// The key under which onExitPanel() stores the battle times of the attacks already seen.
constexpr const char* kSeen = "Game:arenaView:recordList~table";

// The look of a row for one outcome: the node to fill, two frames, the key of the text and its
// color. refreshSingle() picks kWon or kLost once and takes everything from it.
struct Result {
  const char *group, *front, *back, *text;
  Color color;
};
constexpr Result kWon{"Node_win",
                      "zym_jingjichang_shengli_02.png",
                      "zym_jingjichang_shengli.png",
                      "common_text_290",
                      {255, 251, 213}};
constexpr Result kLost{"Node_fail",
                       "zym_jingjichang_shibai_02.png",
                       "zym_jingjichang_shibai.png",
                       "common_text_291",
                       {225, 225, 225}};

arenaBattleRecord recordOf(const Value& entry) { return entry["data"]; }

// Returns the player's opponent. For a robot, the record tells only which one it is; the rest is
// added here.
arenaSide enemyOf(const arenaBattleRecord& record) {
  // The record names its sides by role, so the opponent is the attacker if the enemy attacked, and
  // the defender otherwise.
  arenaSide enemy = arenaRead::checkIsEnemyAttack(record) ? record.attack() : record.defend();
  if (enemy.info().isNpc()) enemy.info(arenaRead::buildNpcInfoData(enemy.info()));
  return enemy;
}

}  // namespace

// Asks for the records on opening and again whenever a message reports a new attack. Each
// successful answer goes through recordsCame(), which sorts the records, wraps them as entries and
// hands them to rows_. rows_ then calls refreshSingle() for a fight and refreshHerosSingle() for
// the opponent's heroes under an opened one. On closing, the attacks in recordList are stored as
// seen.
class arenaBattleRecordView : public touchBaseView {
 public:
  void ctor(const Args&) override {
    showTitle(*this, i18n("Trial_new_text_05"));
    // Hidden until an answer arrives, so that a player who has fights isn't told there are none
    // during the wait.
    node().at("Text_empty").setVisible(false);
    rows_.showIn(
        *list_, {"arenaRecordRow", kRow, kHeroes, {.left = kLeftMargin}},
        [this](Node& row, const Value& entry) { refreshSingle(row, entry); },
        [this](Node& row, const Value& entry) { refreshHerosSingle(row, entry); });
    askForRecords();
  }

  void onMessageListener() override {
    VornDEnterBattleToHidePanel(*this);
    VornDAddMessage(this, "MESSAGE_UI_ARENA_RECORD", [this](const Table& m) {
      // onExitPanel() sends the same message with isVisible false. Without this check, that would
      // start another request.
      if (m["isVisible"].isTrue()) askForRecords();  // somebody has just attacked the player
    });
  }

  // Marks the listed attacks as seen. If no answer has arrived, the player hasn't seen any.
  void onExitPanel() override {
    if (!hasCome_) return;
    // Built from the current list alone, so the times of fights that have dropped out of it aren't
    // carried along.
    Table seen;
    for (const arenaBattleRecord& record : recordList)
      if (arenaRead::checkIsEnemyAttack(record)) seen.set(record.table["battleTime"].text(), true);
    VornDConfigSet(kSeen, seen, {.byUID = true});
    VornDSendMessage("MESSAGE_UI_ARENA_RECORD", {{"isVisible", false}});
  }

 private:
  void askForRecords() {
    // Also holds for a repeated request: a player who leaves before the new answer marks nothing
    // as seen, not even the older rows.
    hasCome_ = false;
    awaitContents(*this, *list_, [this] {
      return module<arenaCtrl>().reqGetBattleRecord().then(own([this](const Answer& answer) {
        // After a failed answer hasCome_ stays false and the rows stay as they were.
        if (answer.isDone()) recordsCame(answer.data["data"]["recordList"].table());
      }));
    });
  }

  void recordsCame(const Table& records) {
    hasCome_ = true;
    recordList.clear();
    for (const Value& record : records.values()) recordList.push_back(record);
    // Descending by time. Fights with the same time keep the order in which they came.
    std::ranges::stable_sort(recordList, std::greater(),
                             [](const arenaBattleRecord& record) { return record.battleTime(); });
    node().at("Text_empty").setVisible(recordList.empty());
    Table entries;
    // recordOf() reads the record back from "data", so the two have to use the same key.
    for (const arenaBattleRecord& record : recordList) entries.push(Table{{"data", record}});
    rows_.replace(entries);
  }

  void refreshSingle(Node& row, const Value& entry) {
    const arenaBattleRecord record = recordOf(entry);
    const bool isEnemyAttack = arenaRead::checkIsEnemyAttack(record);
    const arenaSide own = isEnemyAttack ? record.defend() : record.attack();
    // The record's isWin is the attacker's. If the enemy attacked and won, true != true gives
    // false, a defeat for the player. If the enemy attacked and lost, false != true gives true.
    const bool isWin = record.isWin() != isEnemyAttack;
    showArenaPlayer(row, enemyOf(record).info(),
                    {.nameWidth = kNameWidth, .hasRank = false, .scroll = list_.get()});
    // If the clock is behind the time of the fight, the age would be negative. With a clock of
    // 1000 and a fight at 1003 it is shown as 0.
    const double ago = std::max(0.0, serviceFunctions::systemTime() - record.battleTime());
    setChildText(row, "Text_time", VornDConverSecondToDate(ago, false, true));

    const Result& result = isWin ? kWon : kLost;
    row.at("Node_win").setVisible(isWin);
    row.at("Node_fail").setVisible(!isWin);
    // Both groups hold a "Text_change". The one of the visible group is filled, and the centering
    // follows because it depends on the width of the text.
    Node& group = row.at(result.group);
    setChildText(group, "Text_change",
                 arenaRead::calcRankChangeNum(own.afterRank(), own.beforRank()));
    VornDToCenter(&group, kChangeGap, VornDFIsRA());
    row.at("Image_resultBg").showFrame(result.back);
    row.at("Image_result").showFrame(result.front);
    Text& text = row.at<Text>("Text_result");
    text.setText(i18n(result.text));
    text.setTextColor(result.color);

    row.at("Image_arrow").setRotation(rows_.isOpen(entry) ? 180 : 0);
    // The local variable `own` hides the method of that name, hence `this->`.
    bindCellTap(row, this->own([this, entry] { rows_.onSelectHandle(entry); }));
    Node& detail = row.at("Button_detail");
    bindCellTap(detail, [record] { openPanel("arenaBattleBriefReport", {record}); });
    // Keeps a tap on the button from also reaching the row behind it, which would open or close
    // the heroes.
    detail.setSwallowsTouches(true);
  }

  void refreshHerosSingle(Node& row, const Value& entry) {
    const arenaBattleRecord record = recordOf(entry);
    const arenaPlayerRow enemy = enemyOf(record).info();
    const arenaBriefReports reports = record.briefReports();
    // The opponent's heroes, so the side is chosen as in enemyOf().
    const Table heroes =
        arenaRead::checkIsEnemyAttack(record) ? reports.attackHeros() : reports.defendHeros();
    auto teamOf = [&](int team) {
      // A robot's teams come from the data that enemyOf() filled in, not from the reports of the
      // rounds.
      if (enemy.isNpc()) return enemy.fight().team(team);
      // The reports keep bare heroes for each team. They are wrapped under "heros" to have the
      // shape of a team.
      return arenaTeam(Table{{"heros", heroes.byId(team)}});
    };
    showArenaHeroes(row, teamOf, kHeroesLook);
  }

  std::vector<arenaBattleRecord> recordList;
  ArenaOpenRows rows_;
  // True from a successful answer until the next request. It separates an empty list from one that
  // hasn't arrived.
  bool hasCome_ = false;
  Child<ScrollView> list_{this, "ScrollView_2"};
};

VIEW_CLASS(arenaBattleRecordView, .height = 1136);
VIEW_SAMPLE(arenaBattleRecordView, [] { return Args{}; });
VIEW_PHASE(arenaBattleRecordView, none, [] {
  module<arenaCtrl>().setNewcomer();
  return Args{};
});
