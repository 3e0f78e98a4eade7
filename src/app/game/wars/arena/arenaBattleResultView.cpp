// The result of the player's own fight: ranks and rewards.
#include <algorithm>

#include "app/common/dialogs/rewardPopUps.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowAlignment.h"
#include "app/common/panels/touchBaseView.h"
#include "app/facade/battle/battleReplays.h"
#include "app/facade/items/rewardEventItem.h"
#include "app/game/wars/arena/arenaRows.h"
#include "app/state/arena/arenaCtrl.h"
#include "app/state/arena/arenaRead.h"
#include "engine/layout/timeline.h"
#include "engine/widgets/button.h"

namespace {

// The middle part moves down when a victory brings a new rank.
constexpr double kInfoYStay = 28, kInfoYNewRank = -45, kTipRise = 73;
constexpr int kWinLoop = 240, kLoseLoop = 160;  // the frames from which the lights loop
// The room for the line with the rank; refreshPlayerInfo() shrinks a wider one to fit.
constexpr double kRankWidth = 180, kRankGap = 3;
constexpr double kHeadScale = 0.75, kRewardGap = 97;
constexpr Color kWon{123, 223, 55}, kLost{249, 62, 4};

}  // namespace

// initData() stores the answer to the fight, shows either the winning or the losing half, and then
// fills in what both share: the two players and the rewards. The fight is stored by attacker and
// defender, and own() and enemy() translate that for the rest of the class. The rewards appear in
// the panel at once, but their pop-up waits until the panel closes.
class arenaBattleResultView : public touchBaseView {
 public:
  void ctor(const Args&) override {
    Button& report = node().at<Button>("Button_report");
    report.setTitle(i18n("common_text_504"));
    bindClick(report, [this] { OnBtnReportlick(); });
    bindBtnClose();
    playTimeline(node(), "arenaBattleResultView", {.isLooped = false});
  }

  // `data` holds the answer to the fight: {result, isWin, rewards, redis}.
  void initData(const Args& data) override {
    // Kept as a whole, because onExitPanel() needs the rewards again.
    data_ = data[0].table();
    result_ = data_["result"];
    if (data_["isWin"].isTrue()) {
      initWinView();
    } else {
      initLoseView();
    }
    initCommonView();
  }

  void onExitPanel() override {
    const Table rewards = data_["rewards"].table();
    // Without rewards there is no pop-up.
    if (!rewards.isEmpty()) VornDMailGainItems(rewards, true);
  }

 private:
  // own() and enemy() both rest on this one test, so they can't name the same side.
  bool isEnemyAttack() const { return arenaRead::checkIsEnemyAttack(result_); }
  arenaSide own() const { return isEnemyAttack() ? result_.defend() : result_.attack(); }
  arenaSide enemy() const { return isEnemyAttack() ? result_.attack() : result_.defend(); }

  void initWinView() {
    node().at("Node_failed").setVisible(false);
    node().at("Node_win").setVisible(true);
    // A smaller number is a better rank. From 50 to 50 the player stays, from 50 to 40 there is a
    // new rank. A rank of 0 before the fight never counts as staying, whatever comes after it.
    const bool stays = own().beforRank() > 0 && own().afterRank() >= own().beforRank();
    node().at("Node_stay").setVisible(stays);
    node().at("Node_newRank").setVisible(!stays);
    info_->setY(stays ? kInfoYStay : kInfoYNewRank);
    Node& tip = node().at("Text_tip_win");
    // Moves the tip by the same 73 as the middle part, which stands at 28 and not at -45 here. The
    // step is relative to the present place, so a second call on the same view would raise the tip
    // again.
    if (stays) tip.setY(tip.y() + kTipRise);
    setChildText(node(), "Text_tip_win", i18n("guide_text_tip_61"));
    playTimeline(node().at("Win_effect"), "newTrialResultWin", {.loopFrom = kWinLoop});
  }

  void initLoseView() {
    node().at("Node_failed").setVisible(true);
    node().at("Node_win").setVisible(false);
    info_->setY(0);
    playTimeline(node().at("Lose_effect"), "newTrialResultLose", {.loopFrom = kLoseLoop});
  }

  void initCommonView() {
    // Also the winner's flag for both blocks below: the enemy simply gets the opposite.
    const bool isWin = data_["isWin"].isTrue();
    setChildText(node(), "Text_des",
                 i18n("common_text_1000", {{"name", i18n("Trial_new_text_35")},
                                           {"msg", module<arenaCtrl>().getSubRewardCount()}}));
    refreshPlayerInfo(node().at("Node_own"), own(), isWin);
    refreshPlayerInfo(node().at("Node_enemy"), enemy(), !isWin);

    const Table rewards = data_["rewards"].table();
    node().at("Node_noReward").setVisible(rewards.isEmpty());
    Node& row = node().at("Node_rewards");
    NodeArray cells;
    for (const Value& reward : rewards.values()) {
      Handle<rewardEventItem> cell = createView<rewardEventItem>();
      cell->initData(reward.table());
      row.addChild(cell.node());
      cells.push_back(&cell->node());
    }
    // Done once after the loop, since the place of each cell depends on how many there are.
    VornDAlignNodeArrayOnCenterX(0, cells, VornDFIsRA(), evenPaddings(cells, kRewardGap));
  }

  static void refreshPlayerInfo(Node& block, const arenaSide& side, bool isWinner) {
    arenaPlayerRow info = side.info();
    // Replaces the local copy of the row with the completed data of the robot, before the name and
    // the head are taken from it.
    if (info.isNpc()) info = arenaRead::buildNpcInfoData(info);
    Node& arrow = block.at("Image_arrow");
    // The arrow and the color of the change follow the result of the fight and not the ranks. A
    // winner whose rank stayed the same still gets the rising arrow.
    arrow.showFrame(isWinner ? "zym_chuancheng_shangsheng.png" : "zym_chuancheng_xiajiang.png");
    setChildText(block, "Text_name", info.nickName());
    Text& rank = block.at<Text>("Text_rank");
    rank.setText(i18n("Trial_new_text_61") + " " +
                 module<arenaCtrl>().getRankHtmlStr(side.afterRank()));
    Text& change = block.at<Text>("Text_count");
    change.setText(arenaRead::calcRankChangeNum(side.afterRank(), side.beforRank()));
    change.setTextColor(isWinner ? kWon : kLost);
    // Needs the final texts, as it lays out the three nodes by their widths and returns the width
    // of the whole line.
    const double width = VornDAlignNodeArrayOnBeginX(0, {&rank, &arrow, &change}, VornDFIsRA(),
                                                     {kRankGap, kRankGap, kRankGap});
    block.at("Node_rank_info").setScale(std::min(1.0, kRankWidth / std::max(1.0, width)));
    const Table lord{{"base", info.table}};
    // The head is a mere picture here, so its button is switched off.
    VornDCreatePlayerHeadBox(block.at("Node_head"), kHeadScale, &lord)->setBtnTouchEnabled(false);
  }

  void OnBtnReportlick() {
    VornDStartArenaBatterReport(result_.briefReports(), true, result_.redis());
  }

  Table data_;
  arenaBattleRecord result_;
  Child<Node> info_{this, "Node_info"};
};

VIEW_CLASS(arenaBattleResultView, .height = 1136);

namespace {

// The player's last attack, but with the given result.
Args lastAttack(bool isWin, bool isRankChanged, bool isPaid) {
  module<arenaCtrl>().reqGetBattleRecord();
  arenaBattleRecord record;
  // There is no break, so the last matching fight in the list wins. If the player never attacked,
  // the record stays empty.
  for (const arenaBattleRecord& fight : module<arenaCtrl>().getRecords())
    if (!arenaRead::checkIsEnemyAttack(fight)) record = fight;
  // With equal ranks before and after, initWinView() takes the branch for a rank that stays,
  // provided that the rank is above 0.
  if (!isRankChanged)
    for (arenaSide side : {record.attack(), record.defend()}) side.afterRank(side.beforRank());
  return {Table{{"result", record},
                {"isWin", isWin},
                {"rewards", isPaid ? arenaRead::getFightReward(isWin) : Table()}}};
}

}  // namespace

VIEW_SAMPLE(arenaBattleResultView, [] { return lastAttack(true, true, true); });
VIEW_PHASE(arenaBattleResultView, sameRank, [] { return lastAttack(true, false, false); });
VIEW_PHASE(arenaBattleResultView, lost, [] { return lastAttack(false, false, true); });
