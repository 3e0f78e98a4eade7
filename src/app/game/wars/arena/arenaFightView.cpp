// Where the player sets up teams against those of an opponent, and starts the fight.
#include <cmath>

#include "app/common/device/settings.h"
#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/services/sound.h"
#include "app/common/strings/numberText.h"
#include "app/facade/battle/battleReplays.h"
#include "app/game/wars/arena/arenaRows.h"
#include "app/game/wars/arena/arenaTeamsView.h"
#include "app/state/arena/arenaCtrl.h"
#include "app/state/arena/arenaRead.h"
#include "app/state/player/lordInfoCtrl.h"
#include "engine/scene/secondTap.h"

namespace {

constexpr double kPitch = 188, kHeadGap = 100, kNameWidth = 160;
constexpr const char* kSkips = "Game:arenaFightView:jumpFight~bool";

// Returns the player's teams, with the same open slots as the opponent's teams.
arenaTeamBoard attackersFor(const arenaTeamBoard& defence) {
  const arenaTeamBoard kept = arenaRead::withPresent(module<arenaCtrl>().getFightData());
  arenaTeamBoard attackers;
  for (int i = 1; i <= arenaTeamBoard::kTeams; ++i)
    if (defence.isOpen(i)) attackers.team(i, kept.team(i));
  return attackers;
}

}  // namespace

class arenaFightView : public arenaTeamsView {
 public:
  void ctor(const Args&) override {
    useController = true;
    showTitle(*this, i18n("Trial_new_text_04"));
    makeRows(node().at("Node_ownTeams"), "arenaFightRow", kPitch, rows_);
    makeRows(node().at("Node_enemyTeams"), "arenaFightRow", kPitch, enemyRows_);
  }

  void onMessageListener() override {
    VornDEnterBattleToHidePanel(*this);
    // The answer to an earlier fight may arrive while this screen is open.
    VornDAddMessages(this, {"MESSAGE_UI_ARENA_ZERO_REFRESH", "MESSAGE_UI_ARENA_FIGHT_RESULT"},
                     [this](const Table&) { refreshRewardCount(); });
  }

  Node* gameGuide_getTarget(std::string_view itemName, const Table&) override {
    if (itemName == "firstEditor" && rows_[0]->isOnStage()) return rows_[0]->find(background());
    return itemName == "fight" ? &node().at("Button_fight") : nullptr;
  }

  void initData(const Args& opponent) override {
    targetData = opponent[0];
    before_ = module<arenaCtrl>().fightTeams();
    board_ = attackersFor(targetData.fight());
    refreshOwnInfo();
    refreshEnemyInfo();
    refreshCommonView();
  }

 protected:
  const char* background() const override { return "Image_79"; }
  // The teams are kept for the next opponent, too, even if the player doesn't fight this one.
  void boardChanged() override {
    module<arenaCtrl>().keepFightTeams(getTeamsInfo(board_), before_);
  }

  void refreshOwnInfo() override {
    const LordInfo lord = module<lordInfoCtrl>().getLordInfo();
    arenaPlayerRow own;
    own.nickName(lord.base().nickName());
    own.abbr(lord.abbr());
    own.power(arenaRead::calcFightDataPower(board_));
    refreshPlayerInfo(node().at("Node_own"), own, true);
    for (int i = 1; i <= arenaTeamBoard::kTeams; ++i)
      refreshTeamSingle(*rows_[i - 1], board_, i, true);
  }

 private:
  void refreshEnemyInfo() {
    refreshPlayerInfo(node().at("Node_enemy"), targetData, false);
    for (int i = 1; i <= arenaTeamBoard::kTeams; ++i)
      refreshTeamSingle(*enemyRows_[i - 1], targetData.fight(), i, false);
  }

  static void refreshPlayerInfo(Node& side, const arenaPlayerRow& player, bool isOwn) {
    showArenaPlayer(side, player,
                    {.headScale = 1, .nameWidth = kNameWidth, .isSelf = isOwn, .hasRank = false});
    side.at("Node_head").children()[0]->as<chatHeadNode>().setBtnTouchEnabled(false);
  }

  void refreshTeamSingle(Node& row, const arenaTeamBoard& board, int index, bool isOwn) {
    const bool isOpen = board.isOpen(index);
    const arenaTeam team = board.team(index);
    const bool isFilled = !team.isEmpty();
    row.at(background())
        .showFrame(isOwn ? "zym_jingjichang_duiwu_lansefang01.png"
                         : "zym_jingjichang_duiwu_hongsefang01.png");
    row.at("Image_title")
        .showFrame(isOwn ? "zym_jingjichang_duiwu_lansefang02.png"
                         : "zym_jingjichang_duiwu_hongsefang02.png");
    row.at("Node_lock").setVisible(!isOpen);
    row.at("Node_editor").setVisible(isOpen && !isFilled);
    row.at("Node_normal").setVisible(isFilled);
    setChildText(row, "Text_lock", i18n("common_text_2274"));
    setChildText(row, "Text_empty", isOwn ? "" : i18n("Trial_new_text_11"));
    for (const char* mark : {"Node_add_1", "Node_add_2"}) row.at(mark).setVisible(isOwn);
    for (const char* tool : {"Image_move", "Button_dismiss"}) row.at(tool).setVisible(isOwn);
    for (int place : {1, 2}) headOf(row, place)->setIsListMode(true);
    showTeam(row, team, index);
    std::vector<Node*> heads;
    for (int place : {1, 2}) {
      Node& head = headOf(row, place)->node();
      head.setVisible(isOwn || team.hero(place).isTable());
      if (head.isVisible()) heads.push_back(&head);
    }
    VornDToCenterEx(heads, 0, VornDFIsRA(), kHeadGap);
    if (isOwn) {
      bindOwnRow(row, index);
      VornDAddNoMoveClick(row.at("Button_dismiss"), own([this, index] {
                            VornDPlaySound();
                            board_.team(index, {});
                            boardChanged();
                            refreshOwnInfo();
                          }));
    }
    VornDAddNoMoveClick(row.at(background()),
                        own([this, index, isOpen, isOwn] { rowTapped(index, isOpen, isOwn); }));
  }

  void rowTapped(int index, bool isOpen, bool isOwn) {
    // A second quick tap on "Dismiss" isn't meant for the row, which is empty now.
    if (isSecondTap() || (!isOwn && !isOpen)) return;
    VornDPlaySound();
    if (!isOwn) return void(openPanel("arenaPlayerDetail", {targetData}));
    if (!isOpen) return void(VornDShowMsgTip(i18n("Trial_new_text_64")));
    setUp(index);
  }

  void refreshRewardCount() {
    setChildText(node(), "Text_reward",
                 i18n("common_text_1000", {{"name", i18n("Trial_new_text_35")},
                                           {"msg", module<arenaCtrl>().getSubRewardCount()}}));
  }

  void refreshCommonView() {
    refreshRewardCount();
    setChildText(node(), "Text_tip", i18n("Trial_new_text_30"));
    setChildText(node(), "Text_skip", i18n("ZYM_common_text_4853"));
    node().at<Button>("Button_fight").setTitle(i18n("common_text_204"));
    tick_->setVisible(VornDConfigGet(kSkips, {.byUID = true}).isTrue());
    VornDAddNoMoveClick(node().at("Panel_skip"), own([this] {
                          VornDPlaySound();
                          tick_->setVisible(!tick_->isVisible());
                        }));
    VornDAddNoMoveClick(node().at("Button_fight"), own([this] {
                          Ref<Context> flow = c();
                          if (isReq || !flow) return;
                          isReq = true;
                          VornDPlaySound();
                          flow->call(tabFight(), "fight");
                        }));
  }

  // ---- the fight

  Tab tabFight() {
    return {{"s1",
             [this](Context& c) {
               if (!board_.hasTeam()) return void(VornDShowMsgTip(i18n("Trial_new_text_68")));
               VornDShowLoading(this);
               c.call(tabRequest(arenaCtrl::reqFight, Table{{"rank", targetData.rank()},
                                                            {"uid", targetData.uid()},
                                                            {"teams", getTeamsInfo(board_)}}),
                      "s2", {"reply"});
             }},
            {"s3",
             [this](Context& c) {
               VornDCloseLoading(this);
               const Value error = c.v["reply"]["err"];
               if (!(error == gErrDef::Err_LOCAL_ARENA_FIGHT_PLAYER_CHANGE)) keepChoice();
               if (!(error == gErrDef::Err_None)) return refused(error);
               c.start("battle1");
             }},
            {"battle1",
             [this](Context& c) {
               const Value result = c.v["reply"]["data"]["result"];
               Ref<Context> replay;
               if (!tick_->isVisible())
                 replay = VornDStartArenaBatterReport(result["briefReports"], false,
                                                      c.v["reply"]["data"]["redis"]);
               if (!replay) return c.start("result1");
               replay_ = Weak<Context>(replay.get());
               c.call(replay->tabProxy(), "result0");
             }},
            {"result1",
             [this](Context& c) {
               openPanel("arenaBattleResultView", {c.v["reply"]["data"]});
               closePanel();
             }},
            {"final", [this](Context&) {
               isReq = false;
               if (replay_) replay_->stop();  // the player left before the rounds had arrived
             }}};
  }

  void keepChoice() {
    const bool skips = tick_->isVisible();
    if (skips != VornDConfigGet(kSkips, {.byUID = true}).isTrue())
      VornDConfigSet(kSkips, skips, {.byUID = true});
  }

  void refused(const Value& error) {
    if (error == gErrDef::Err_HERO_NOT_HAVE) VornDShowMsgTip(i18n("pet_text_66"));
    if (error == gErrDef::Err_SET_COMPILE_EXPARMY_OVER)
      VornDShowMsgTip(i18n("ZYM_common_text_4996"));
    if (error == gErrDef::Err_LOCAL_ARENA_FIGHT_PLAYER_CHANGE) {
      VornDShowMsgTip(i18n("Trial_new_text_36"));
      VornDSendMessage("MESSAGE_UI_ARENA_SELECT_UPDATE");
      return closePanel();
    }
  }

  arenaPlayerRow targetData;
  Table before_;  // the teams when the screen was opened
  Ref<Node> enemyRows_[arenaTeamBoard::kTeams];
  bool isReq = false;  // a fight has been requested
  Weak<Context> replay_;
  Child<Node> tick_{this, "Image_tick"};
};

VIEW_CLASS(arenaFightView, .height = 1136);
VIEW_SAMPLE(arenaFightView, [] {
  arenaPlayerRow robot = arenaRead::getNpcInfo(77);
  robot.rank(77);
  return Args{robot};
});
VIEW_PHASE(arenaFightView, threeTeams, [] {
  arenaPlayerRow robot = arenaRead::getNpcInfo(40);
  robot.rank(40);
  robot.fight().team(2, {});
  return Args{robot};
});
