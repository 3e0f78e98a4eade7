// One fight of the arena, round by round. The player can replay each round.
#include <cmath>

#include "app/common/dialogs/loading.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/buttonText.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/services/gameFlow.h"
#include "app/common/strings/numberText.h"
#include "app/common/tabMachine/context.h"
#include "app/common/widgets/lists/commonLayout.h"
#include "app/facade/army/rewardHeroItem.h"
#include "app/facade/battle/battle3d.h"
#include "app/facade/battle/battleReplays.h"
#include "app/game/wars/arena/arenaRows.h"
#include "app/state/arena/arenaCtrl.h"
#include "app/state/arena/arenaRead.h"
#include "app/state/chat/mailFunctions.h"
#include "engine/layout/layout.h"
#include "engine/widgets/scrollView.h"

namespace {

constexpr Size kRound{541, 185};
constexpr double kRoundGap = 40;
constexpr double kReplayGap = 10, kConfirmTitle = 190;
constexpr double kHeadScale = 0.75, kBadgeScale = 0.7;
constexpr Point kBadge{32, -23};  // the place of the badge on the head
// Both are sizes at full scale. initBattleInfo() multiplies their sum by kHeadScale before it uses
// it.
constexpr double kHeroWidth = 126, kHeroGap = 20, kCountGap = 2;

// What the row of a round shows about one side.
struct RowData {
  int team;
  double kills, left;
  // Looked up by place with byId(), where the places are 1 and 2.
  Table heros;
  bool isWinner;
};

}  // namespace

// Shows one record, handed over in initData(), always with the player's side in the "own" nodes
// and the opponent in the "enemy" nodes. The record itself is kept by attacker and defender, so
// isAttack has to be set before anything is drawn: the heads, the rounds and the replay's result
// all translate through it. The list draws its cells through refreshSingleRound(), and a tap on a
// cell's replay button starts the tab flow tabShowRecord().
class arenaBattleBriefReport : public touchBaseView {
 public:
  void ctor(const Args&) override {
    useController = true;
    showTitle(*this, i18n("Trial_new_text_62"));
    Button& confirm = node().at<Button>("Button_confirm");
    confirm.setTitle(i18n("Trial_new_text_63"));
    VornDSingleLineScaleBtn(confirm, kConfirmTitle, true);
    bindClick(confirm, [this] { OnBtnConfirmlick(); });
  }

  void onMessageListener() override { VornDEnterBattleToHidePanel(*this); }

  void initData(const Args& record) override {
    record_ = record[0];
    // Must come before the calls below, because they and the later refreshes of the cells choose
    // the sides by it.
    isAttack = !arenaRead::checkIsEnemyAttack(record_);
    initPlayerInfo(node().at("Node_top_own"), isAttack ? record_.attack() : record_.defend(),
                   isAttack);
    initPlayerInfo(node().at("Node_top_enemy"), isAttack ? record_.defend() : record_.attack(),
                   !isAttack);
    // A record without rounds leaves nothing for this button to play, so it is hidden.
    node().at("Button_confirm").setVisible(record_.briefReports().data().size() > 0);
    initScroll();
  }

 private:
  static void initPlayerInfo(Node& block, arenaSide side, bool isAttacker) {
    // A robot's entry has to be completed before the next line reads it, or the block would be
    // drawn from the incomplete one.
    if (side.info().isNpc()) side.info(arenaRead::buildNpcInfoData(side.info()));
    const arenaPlayerRow info = side.info();
    showArenaPlayer(block, info, {.headScale = kHeadScale, .nameWidth = 150, .hasRank = false});
    Node& head = block.at("Node_head");
    VornDToCenter(&block.at("Node_power"), 0, VornDFIsRA());
    // The badge tells who attacked, not who won. The caller passes isAttack for the own block and
    // its opposite for the enemy block, so the two badges always differ.
    auto badge = make<Sprite>(isAttacker ? "#zym_youjian_gj.png" : "#zym_youjian_fy.png");
    badge->setScale(kBadgeScale);
    badge->setPosition(kBadge);
    head.addChild(badge, 1);
  }

  void initScroll() {
    VornDCreateLayout(list_->inner(),
                      {.eTable = make<eventTable>(record_.briefReports().data().table),
                       .scroll = list_.get(),
                       .createCell = [](const CellInfo&) { return loadLayout("arenaRoundRow"); },
                       .refreshCell =
                           [this](const CellInfo& info) {
                             refreshSingleRound(*info.cell, info.getData(), info.index);
                           },
                       .getCellSize = [](const Value&) { return kRound; },
                       .spacing = {0, kRoundGap}});
  }

  void refreshSingleRound(Node& cell, const arenaRoundReport& round, int index) {
    Text& title = cell.at<Text>("Text_round");
    title.setText(i18n("Trial_new_text_37", {{"num", index}}));
    Node& replay = cell.at("Button_replay");
    // The distance between the two centres that leaves kReplayGap between the title and the
    // button. A title 100 wide and a button 40 wide give (100 + 40) / 2 + 10 = 80. The text has to
    // be set first, since the width depends on it.
    const double beside = (title.contentSize().width + replay.width()) / 2 + kReplayGap;
    // In a right-to-left language the button goes to the left of the title.
    replay.setX(title.x() + (VornDFIsRA() ? -beside : beside));
    // The round is captured by value, because the tap comes long after this call has returned.
    bindCellTap(replay, own([this, round] {
                  Ref<Context> flow = c();
                  // Without a key there is no replay to ask for. The check for the running
                  // "tabShowRecord" makes a second tap do nothing while a replay is being fetched,
                  // played or judged.
                  if (round.recordKey().empty() || !flow || flow->hasSub("tabShowRecord")) return;
                  flow->call(tabShowRecord(round.mailId(), round.recordKey(), round.isAttackWin()),
                             "tabShowRecord");
                }));
    const RowData attack{round.atkIndex(), round.attackKillSum(), round.attackRemain(),
                         round.attackHeros(), round.isAttackWin()};
    // The record keeps the attacker's result alone, so the defender's is its negation and exactly
    // one side gets the winner's mark.
    const RowData defend{round.defendIndex(), round.defendKillSum(), round.defendRemain(),
                         round.defendHeros(), !round.isAttackWin()};
    // If the player defended, isAttack is false, and the defender's numbers go to "Node_own".
    initBattleInfo(cell.at("Node_own"), isAttack ? attack : defend);
    initBattleInfo(cell.at("Node_enemy"), isAttack ? defend : attack);
  }

  static void initBattleInfo(Node& block, const RowData& side) {
    setChildText(block, "Text_sub_title",
                 i18n("new_battlefield_des_66", {{"num", " " + std::to_string(side.team)}}));
    setChildText(block, "Text_remain_key", i18n("Trial_new_text_39"));
    setChildText(block, "Text_kill_key", i18n("Trial_new_text_40"));
    setChildText(block, "Text_killSum", thousandsText(side.kills));
    setChildText(block, "Text_remain", thousandsText(side.left));
    block.at("Sprite_win").setVisible(side.isWinner);
    std::vector<Node*> heroes;
    for (int place : {1, 2}) {
      Handle<rewardHeroItem> card = arenaHeroItem(block, place);
      showArenaHero(*card, side.heros.byId(place), place);
      // Cards that showArenaHero() left hidden are kept out of the centering, so a single hero
      // stands in the middle and not beside a hole.
      if (card->node().isVisible()) heroes.push_back(&card->node());
    }
    // The pitch is that of the scaled cards: (126 + 20) * 0.75 = 109.5.
    VornDToCenterEx(heroes, 0, VornDFIsRA(), (kHeroWidth + kHeroGap) * kHeadScale);
    for (const char* line : {"Node_killsum", "Node_remain"})
      VornDToCenter(&block.at(line), kCountGap, VornDFIsRA());
  }

  // Plays the round, then shows its result and lets the player replay it from there.
  Tab tabShowRecord(long long mailId, const std::string& recordKey, bool isAtkWin) {
    // A call takes the next number in the sequence, and the step after it reads the results from
    // c.v: "s1" starts the request as "s2", and "s3" handles its answer. In the same way "play2"
    // is the running battle and "ask1" the open result panel. A step that returns without starting
    // or calling anything ends the sequence there.
    return {{"s1",
             [=, this](Context& c) {
               VornDCreatrNewLoading(list_.get());
               c.call(tabReplayInfo(recordKey), "s2", {"replayData"});
             }},
            {"s3",
             [=, this](Context& c) {
               // Comes before the check of the answer, so that the loading sign also goes away
               // when there is no replay.
               VornDCloseLoading(list_.get());
               if (!c.v["replayData"]["battleInfo"].isTable()) return;
               // Asked for now because "play3" looks the mail up after the battle. The flow
               // doesn't wait for it.
               mailFunctions::doRequestSingleMail(mailId);
               c.start("play1");
             }},
            {"play1",
             [=](Context& c) {
               Ref<Context> game = g_gameFlow::getObject("gamePlay");
               if (!game) return;
               // A battle still running under this name is ended first, so that the new one can
               // take the name.
               game->abort("battle3d");
               game->call(battle3d(), "battle3d", {},
                          {c.v["replayData"]["battleInfo"], Value(),
                           Table{{"noShowResult", true}, {"mailId", mailId}}});
               // If the battle has already gone, there is nothing to wait for, and no result is
               // shown.
               if (game->hasSub("battle3d"))
                 c.call(game->tabProxy("battle3d"), "play2", {"isLeft"});
             }},
            {"play3",
             [=, this](Context& c) {
               // A player who left the battle early isn't shown the result.
               if (c.v["isLeft"].isTrue()) return;
               const auto mail = module<mailMgr>().query(mailId);
               // The mail may still be absent or empty at this point. The flow then ends without a
               // result.
               if (!mail || mail->property().data().isEmpty()) return;
               const Mail report = module<arenaCtrl>().processMailInfo(*mail, record_.redis());
               // Turns the attacker's result into the player's. A lost attack (false) on a
               // defending player (false) compares equal, so it counts as a victory.
               Handle<basePanel> sheet = VornDCreatePanel("battleResultView");
               c.call(Tab(sheet->call("tabShowResult",
                                      {Table{{"mail", report}}, isAtkWin == isAttack})),
                      "ask1", {"opType"});
               sheet->show();
             }},
            {"ask2", [](Context& c) {
               // Goes back to "play1" and not to "s1", so the replay data already in c.v is used
               // again. Any other choice ends the flow.
               if (c.v["opType"] == "replay") c.thenStart("play1");
             }}};
  }

  void OnBtnConfirmlick() {
    VornDStartArenaBatterReport(record_.briefReports(), true, record_.redis());
  }

  arenaBattleRecord record_;
  bool isAttack = false;  // whether the player attacked
  Child<ScrollView> list_{this, "ScrollView_2"};
};

VIEW_CLASS(arenaBattleBriefReport, .height = 1136);
VIEW_SAMPLE(arenaBattleBriefReport, [] {
  module<arenaCtrl>().reqGetBattleRecord();
  const List<arenaBattleRecord> records = module<arenaCtrl>().getRecords();
  return Args{records[records.size() - 1]};
});
VIEW_PHASE(arenaBattleBriefReport, defence, [] {
  module<arenaCtrl>().reqGetBattleRecord();
  const List<arenaBattleRecord> records = module<arenaCtrl>().getRecords();
  return Args{records[records.size()]};
});
