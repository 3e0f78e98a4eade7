#include "app/game/wars/kingdomWar/kingdomBattleReadyView.h"

#include <algorithm>
#include <cmath>

#include "app/common/dialogs/loading.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/layoutTimelines.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/strings/htmlEscape.h"
#include "app/common/strings/numberText.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/edition.h"
#include "app/constdef/world/conquestWarDef.h"
#include "app/facade/rewards/rewardScroll.h"
#include "app/game/wars/kingdomWar/warResultPicture.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/base/keepAsking.h"
#include "app/state/contests/conquestWarCtrl.h"
#include "app/state/contests/conquestWarltCtrl.h"
#include "app/state/player/lordInfoCtrl.h"
#include "engine/effects/skeleton.h"
#include "engine/scene/stage.h"
#include "engine/widgets/loadingBar.h"

using namespace gConquestWarState;

VIEW_CLASS(kingdomBattleReadyView);
VIEW_SAMPLE(kingdomBattleReadyView, [] { return Args{}; });  // before the next war

namespace {

Args warIn(int state, bool isWon = true) {
  module<conquestWarCtrl>().setState(state, isWon);
  return {};
}

}  // namespace

VIEW_PHASE(kingdomBattleReadyView, locked, [] { return warIn(LOCK); });
VIEW_PHASE(kingdomBattleReadyView, notMatched, [] { return warIn(NOT_MATCH); });
VIEW_PHASE(kingdomBattleReadyView, preparing, [] { return warIn(PREPARE); });
VIEW_PHASE(kingdomBattleReadyView, fighting, [] {
  module<conquestWarCtrl>().setBetrayal(900);
  return warIn(OPENING);
});
VIEW_PHASE(kingdomBattleReadyView, won, [] { return warIn(FINISH); });
VIEW_PHASE(kingdomBattleReadyView, lost, [] { return warIn(FINISH, false); });

// What the screen shows in one of the war's states.
struct kingdomBattleReadyView::StateLook {
  int state;
  const char* group = nullptr;  // node in the layout; the other groups are hidden
  bool hasDuel = false;         // shows the two kingdoms
  bool hasScores = false;
  bool hasFlag = false;           // shows a flag while there is no opponent
  const char* timeKey = nullptr;  // without this text, only the time is shown
  const char* place = nullptr;    // node that marks the countdown's position
  const char* tip = nullptr;
  double letters = 20;
};

const kingdomBattleReadyView::StateLook* kingdomBattleReadyView::lookOf(int state) {
  static constexpr StateLook kLooks[] = {
      {.state = LOCK, .timeKey = "new_battlefield_des_89", .tip = "common_text_1036"},
      {.state = WAITING,
       .group = "Node_Waiting",
       .hasFlag = true,
       .place = "Node_time_wating",
       .letters = 24},
      {.state = NOT_MATCH,
       .group = "Node_NotMatch",
       .hasFlag = true,
       .timeKey = "mail_text_476",
       .tip = "common_text_2559"},
      {.state = PREPARE, .group = "Node_Prepare", .hasDuel = true, .timeKey = "common_text_2554"},
      {.state = OPENING,
       .group = "Node_Openning",
       .hasDuel = true,
       .hasScores = true,
       .timeKey = "common_text_2553",
       .place = "Node_time_opennig"},
      {.state = FINISH,
       .group = "Node_Finish",
       .hasScores = true,
       .timeKey = "server_war_des_08",
       .place = "Node_Finish_Time"}};
  const auto* found = std::ranges::find(kLooks, state, &StateLook::state);
  return found == std::end(kLooks) ? nullptr : found;
}

void kingdomBattleReadyView::ctor(const Args&) {
  constexpr double kIconY = 10;
  showTitle(*this, i18n("activity_name_9001034"));
  for (auto [label, key] : {std::pair{"Text_tip_prepare", "common_text_2184"},
                            {"Text_tip_waiting", "server_war_title_13"},
                            {"Text_Reward_tip", "common_text_2184"},
                            {"Text_report", "common_text_1451"}})
    setChildText(node(), label, i18n(key));
  countdown_ = VornDCreateTimerLabel(*time_);
  report_ = VornDCreateTimerLabel(node().at("Text_reportTime"));
  report_->setTimeEndListener([this] { showReport(); });
  if (gzym()) {
    prepare_ = VornDCreateTimerLabel(node().at("prepare_countdown_text"));
    Node& ground = node().at("Image_TimeBg1");
    std::vector<Text*> labels;
    for (int i = 1; i <= 4; ++i)
      labels.push_back(&node().at<Text>(Key("text_countdown_" + std::to_string(i))));
    waiting_ = createView<multiTimeLabel>(&ground);
    waiting_->initLabelArray(labels, &ground, &node().at("FNoChange_Node_PosTime"));
  } else {
    prepareBox_ = VornDGetExtendChildFromCCSByName(&node(), "CCS_commonCountDown_prepare");
    VornDCreatAnimation("kindomBattleVsNode", &node().at("Node_vs"));
    Ref<Node> icon = VornDCreatAnimation("kindomBattleActitivityIcon").node;
    icon->setY(kIconY);
    node().at("Node_Activity_Icon").addChild(icon);
    // The picture on the banner stays on the side opposite the icon.
    if (VornDFIsRA()) node().at("Sprite_Banner_Bg").setScaleX(-1);
    initCampFlag();
  }
  target_ = extendedChild<kingdomBattleTarget>(*this, "CCS_kingdomBattleTarget_target");
  bindButtons();
  fitLowScreen();
  VornDCreatAnimation("kingdomBattleReadyView", &node());
  req4init();
  initData({});
}

// If the screen is too short for everything, scales down what is between the title and the buttons
// below.
void kingdomBattleReadyView::fitLowScreen() {
  constexpr double kDesign = 960, kTitle = 80, kButtons = 100, kMiddle = 320;
  const double height = Stage::get().display().height;
  if (height >= kDesign) return;
  const double scale = (height - kTitle - kButtons) / (kDesign - kTitle - kButtons);
  const Point top{kMiddle, height - kTitle};
  for (const char* name : {"Top_Node_banner", "Top_Sprite_Flag_Match", "Top_Node_fight",
                           gzym() ? "Top_Node_bar" : "Top_FLIP_Node_bar", "Top_Node_states"}) {
    Node& group = node().at(name);
    group.setPosition(top + (group.position() - top) * scale);
    group.setScale(group.scaleX() * scale, group.scaleY() * scale);  // a group may be mirrored
  }
}

void kingdomBattleReadyView::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_SERVER_EVENTCENTER_KINGDOMBATTLE_REFRESH",
                  [this](const Table&) { initData({}); });
}

void kingdomBattleReadyView::req4init() {
  VornDCreatrNewLoading(this);
  keepAsking(*this, [] { return module<conquestWarCtrl>().getConquestWarInfoReq(); });
}

void kingdomBattleReadyView::initData(const Args&) {
  VornDCloseLoading(this);
  initView();
}

// ---- the states

void kingdomBattleReadyView::initView() {
  const conquestWarCtrl& war = module<conquestWarCtrl>();
  state_ = war.getConquestWarState();
  leftTime_ = war.getLeftTime();
  showReport();
  interval_->setVisible(false);
  flag_->setVisible(false);
  if (gzym()) node().at("Node_blood").setVisible(false);
  node().at("Sprite_Result").setVisible(false);
  node().at("Sprite_Banner_Bg").showFrame("kuafu_bg03.png");
  if (const StateLook* look = lookOf(state_)) showState(*look);
}

void kingdomBattleReadyView::showState(const StateLook& look) {
  for (const char* group :
       {"Node_Prepare", "Node_NotMatch", "Node_Openning", "Node_Finish", "Node_Waiting"})
    node().at(group).setVisible(look.group && std::string_view(group) == look.group);
  fight_->setVisible(look.hasDuel);
  flag_->setVisible(look.hasFlag);
  node().at("Node_vs").setVisible(state_ == PREPARE);
  setChildText(node(), "Text_tip", look.tip ? i18n(look.tip) : "");
  showTitleOf(*go_,
              module<lordInfoCtrl>().getSourceKid() > 0 ? "common_text_2718" : "common_text_2186");
  goKid_ = module<conquestWarCtrl>().matchKid().value_or(0);
  interval_->setVisible(state_ == OPENING && !gzym());
  countDown(look);
  if (look.hasDuel || look.hasScores) showKingdoms(look.hasScores);
  if (state_ == WAITING) initRewards();
  if (state_ == FINISH) initFinishState();
  if (state_ == OPENING) target_->req4Data();
}

// Starts the countdown to the next state. The preparation and, in the second edition, the wait have
// labels of their own.
void kingdomBattleReadyView::countDown(const StateLook& look) {
  auto format = [key = look.timeKey](const std::string& time, double) {
    if (!key) return time;
    if (!gzym()) return i18n(key, {{"time", time}});
    return i18n_html(
        key, {{"time", time}},
        {{"time", Table{{"color", "#58FF16"}}}, {"__default", Table{{"color", "#B9B9B9"}}}});
  };
  const bool isPreparing = state_ == PREPARE, isSpread = gzym() && state_ == WAITING;
  time_->setMarkup(gzym());
  time_->setFontSize(look.letters);
  if (look.place) {
    Node& place = node().at(look.place);
    time_->setPosition(time_->parent()->toNode(place.toWorld(Point{0, 0})));
  }
  countdown_->setTimeLast(format);
  countdown_->beginTime(leftTime_);
  time_->setVisible(!isPreparing && !isSpread && state_ != NOT_MATCH);
  if (!gzym()) {
    isPreparing ? prepareBox_->call("setTimerCount", {leftTime_})
                : prepareBox_->call("stopActivityTimer");
    return;
  }
  isPreparing ? prepare_->beginTime(leftTime_) : prepare_->endTime();
  waiting_->setVisible(isSpread);
  isSpread ? waiting_->beginTime(leftTime_) : waiting_->endTime();
}

// Shows the button for reporting betrayals, with the time that is left for reports. That time may
// have run out while the device slept.
void kingdomBattleReadyView::showReport() {
  const auto betrayal = module<conquestWarCtrl>().queryQueue(100);
  const double left = betrayal ? betrayal->getRemainTime() : 0;
  node().at("Node_reports").setVisible(left > 0);
  if (left > 0) return report_->beginTime(left);
  report_->endTime();
  VornDSendMessage("MESSAGE_WORLD_MAP_CONQUESTWAR_REPORTTIMEOUT");
}

// ---- the two kingdoms

// Shows the player's kingdom and the enemy's, each on its own side, even while the player is in the
// enemy's kingdom.
void kingdomBattleReadyView::showKingdoms(bool hasScores) {
  const conquestWarCtrl& war = module<conquestWarCtrl>();
  const lordInfoCtrl& lord = module<lordInfoCtrl>();
  int own = lord.isOnWarMap() ? lord.getMapSourceKid() : lord.getCurrentKid(),
      other = war.matchKid().value_or(0);
  if (allianceDesRead::getPlayerConquestWarMigration()) std::swap(own, other);
  const Value ownInfo = war.matchKingdomInfo().byId(own),
              otherInfo = war.matchKingdomInfo().byId(other);
  if (ownInfo.isTable()) showSide(true, ownInfo.table(), hasScores);
  if (otherInfo.isTable()) showSide(false, otherInfo.table(), hasScores);
  if (hasScores && ownInfo.isTable() && otherInfo.isTable())
    setIntervalPercent(ownInfo["kingdomScore"].num(), otherInfo["kingdomScore"].num());
}

void kingdomBattleReadyView::showSide(bool isOwn, const Table& kingdom, bool hasScores) {
  setChildText(node(), isOwn ? "Text_self" : "Text_oppo", kingdom["kname"].text());
  setChildText(node(), isOwn ? "Text_selfInt" : "Text_oppoInt",
               hasScores ? thousandsText(kingdom["kingdomScore"]) : "");
}

void kingdomBattleReadyView::setIntervalPercent(double ownScore, double otherScore) {
  constexpr double kDiagonal = 156, kWidth = 554, kLeast = 10;
  const double total = ownScore + otherScore;
  const double percent = std::clamp(total == 0 ? 50 : ownScore / total * 100, kLeast, 100 - kLeast);
  const double share = percent / 100;
  interval_->at<LoadingBar>("LoadingBar_Interal_Fight").setPercent(percent);
  interval_->at("Node_Percent").setPosition(kDiagonal * (1 - share), kDiagonal * (1 - share));
  if (!gzym()) return;
  Node &blue = node().at("Image_vs_blue"), &red = node().at("Image_vs_red");
  node().at("Node_blood").setVisible(state_ == OPENING);
  blue.setSize(kWidth * share, blue.height());
  red.setSize(kWidth * (1 - share), red.height());
  node().at("Node_vs_effect").setX(kWidth * (VornDFIsRA() ? 1 - share : share));
}

// ---- after the war

void kingdomBattleReadyView::initFinishState() {
  const conquestWarCtrl& war = module<conquestWarCtrl>();
  const Table own = war.endInfo()["mySelf"].table(), enemy = war.endInfo()["enemy"].table();
  const bool isWon = war.getIsLastBattleWin();
  setChildText(node(), "Text_Int_Finish",
               i18n("common_text_2556", {{"num", thousandsText(std::floor(own["score"].num()))}}));
  setChildText(node(), "Text_MyCity_Title", i18n("server_war_title_05"));
  setChildText(node(), "Text_OtherCity_Title", i18n("server_war_title_06"));
  Node &banner = node().at("Sprite_Banner_Bg"), &result = node().at("Sprite_Result");
  const std::string word = warResultPicture(isWon);
  banner.showFrame(gzym() ? word : isWon ? "kuafu_bgwin.png" : "kuafu_bglost.png");
  result.showFrame(word);
  result.setVisible(true);
  showCapital("MyCity", own, true);
  showCapital("OtherCity", enemy, false);
}

// Shows whether the capital was taken, and by whom. It was taken if `beOccupy` exists, whatever its
// value.
void kingdomBattleReadyView::showCapital(const char* side, const Table& record, bool isOwn) {
  constexpr Color kTaken{175, 175, 175}, kHeld{255, 255, 255}, kOwn{192, 218, 255},
      kEnemy{208, 208, 208};
  const std::string prefix = std::string("Text_") + side;
  Text &title = node().at<Text>(Key(prefix + "_Title")),
       &state = node().at<Text>(Key(prefix + "_State"));
  const bool isOccupied = record.has("beOccupy");
  const std::string occupier = VornDHtmlEscape(record["occupyName"].text());
  const Color color = gzym() ? isOwn ? kOwn : kEnemy : isOccupied ? kTaken : kHeld;
  title.setTextColor(color);
  state.setTextColor(color);
  state.setText(i18n(isOccupied ? "server_war_title_08" : "server_war_title_07"));
  const char* nameColor = gzym() ? "#E7C93C" : isOwn ? "#ff442b" : "#4d7ff1";
  setChildText(node(), Key(prefix + "_Occupier"),
               isOccupied && !occupier.empty()
                   ? i18n_html("common_text_4247", {{"name", occupier}},
                               {{"name", Table{{"color", nameColor}}},
                                {"__default", Table{{"color", "#ffffff"}}}})
                   : "");
}

// ---- rewards and flags

// Shows the rewards for the first place in the war's ranking.
void kingdomBattleReadyView::initRewards() {
  Table rewards;
  const Value best = conquestWarltCtrl::getConquestWarPersonalReward()[1];
  for (const Value& reward : best["reward"].table().values())
    rewards.push(Table{{"itemID", reward["id"]}, {"num", reward["count"]}});
  VorndSetRewardScrollView(rewards, node().at<ScrollView>("ScrollView_item"));
}

void kingdomBattleReadyView::initCampFlag() {
  creatCampFlag("Node_self_Info", "spine/conquest_flag_self/bg08", -16, "luoxia", false,
                "piaodong");
  creatCampFlag("Node_other_info", "spine/conquest_flag_other/bg07", -16, "luoxia", false,
                "piaodong");
  creatCampFlag("Top_Sprite_Flag_Match", "spine/conquest_activity_flag/duizhanqizi", -190,
                "animation", true);
}

void kingdomBattleReadyView::creatCampFlag(const char* place, const std::string& path, double y,
                                           const char* first, bool loopFirst, const char* next) {
  constexpr const char* kName = "campFlag";
  Node& holder = node().at(place);
  if (holder.child(kName)) return;
  Ref<Skeleton> flag = make<Skeleton>(path + ".skel");
  flag->setName(kName);
  flag->setPosition(0, y);
  flag->setAnimation(0, first, loopFirst);
  holder.addChild(flag, -1);
  if (next)
    VornDCreateDelayTimer(
        this, [flag, next] { flag->setAnimation(0, next, true); }, 1);
}
