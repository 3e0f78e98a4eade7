// How the mobilization ended for the alliance: its rank and stage, and its next league.
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/layoutTimelines.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/strings/htmlEscape.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/alliance/mobilizationDef.h"
#include "app/game/alliance/mobilization/mobilizationTask.h"
#include "app/state/contests/mobilizationltCtrl.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"

// Builds the whole page once from the alliance's stored mobilization info, then keeps only two
// parts current: the time left, through a timer, and the reward button, through a message. The old
// and new league, read first in init, decide nearly everything else: which emblems play, whether
// the second one is shown at all, and which summary is written. The player's own status can
// replace that summary and also decides what the reward button opens.
class allianceTaskResult : public basePanel {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;

 private:
  void init();
  void showName();
  void showLeagues();
  void showEmblem(int league, const char* image, const char* place, bool isStill);
  void showUnchanged();
  void showSummary();
  void initAward();
  void updateTime();
  void onClick_btn_award();

  int league_ = 1, next_ = 1;
  Table info_;
};

VIEW_CLASS(allianceTaskResult);

namespace {

constexpr double kMiddle = 320;
constexpr int kCastleLv = 15;

// Sample data: a settled mobilization, with the league before and after it.
Args settled(int league, int next) {
  playerMobilizationCtrl& mobilization = module<playerMobilizationCtrl>();
  mobilization.setState(gMobilizationActivityStatus::ACTIVITY_CALCULATE);
  Table info = *mobilization.getAllianceMobiInfo();
  info.set("matchlev", league);
  info.set("newmatchlev", next);
  return {};
}

}  // namespace

VIEW_SAMPLE(allianceTaskResult, [] { return settled(2, 3); });
VIEW_PHASE(allianceTaskResult, falls, [] { return settled(3, 2); });
VIEW_PHASE(allianceTaskResult, stays, [] { return settled(1, 1); });
VIEW_PHASE(allianceTaskResult, staysHigh, [] { return settled(4, 4); });

void allianceTaskResult::ctor(const Args&) {
  showTitle(*this, i18n("mail_text_417"));
  // Hidden at the start because showLeagues leaves early when the league is unchanged and would
  // not touch them.
  node().at("Node_up").setVisible(false);
  node().at("Node_down").setVisible(false);
  bindClick(node().at("btn_award"), [this] { onClick_btn_award(); });
  init();
}

void allianceTaskResult::onMessageListener() {
  // The end of the activity removes every panel, not just this one.
  VornDAddMessage(this, "MESSAGE_ALLIANCE_TASK_ACTIVITY_CLOSE",
                  [](const Table&) { VornDRemoveAllPanelFromManager(); });
  VornDAddMessage(this, "MESSAGE_SERVER_EVENT_COMMON_RED_POINT_REFRESH",
                  [this](const Table&) { initAward(); });
}

void allianceTaskResult::init() {
  VornDCreatAnimation("allianceTaskResult", &node());
  info_ = module<playerMobilizationCtrl>().getAllianceMobiInfo().value_or(Table());
  // The leagues must be known before showLeagues and showSummary run. Without any info the league
  // is 1, and without a new league the old one stands in for it, so the page shows an unchanged
  // league.
  league_ = info_["matchlev"].integer(1);
  next_ = info_["newmatchlev"].integer(league_);
  showLeagues();
  const int rank = info_["grouprank"].integer();
  setChildText(node(), "text_group_rank",
               rank ? i18n("common_text_3598", {{"rank", rank}}) : i18n("common_text_827"));
  showName();
  showSummary();
  // Called once directly so that the time is there before the first tick of the timer.
  updateTime();
  VorndCreateTimer(this, [this](double) { updateTime(); });
  initAward();
}

// Shows the alliance for which the player took part, even if they have changed alliances since.
void allianceTaskResult::showName() {
  const Table shown = module<playerMobilizationCtrl>().getOriginAlliance();
  Text& name = node().at<Text>("text_name");
  name.setDirectionMark(TextDirectionMark::None);
  name.setText(i18n("common_text_186", {{"abbr", shown["abbr"]}, {"name", shown["name"]}}));
}

// ---- leagues

void allianceTaskResult::showLeagues() {
  setChildText(node(), "title_battle_current",
               i18n(mobilizationltCtrl::getMobilizationNameByLv(league_)));
  setChildText(node(), "title_battle_next",
               i18n(mobilizationltCtrl::getMobilizationNameByLv(next_)));
  showEmblem(league_, "img_battle_current", "Node_oldMatch", false);
  // Only a rise plays the new emblem. Going from 2 to 3 plays both emblems, while going from 3 to
  // 2 plays the old one and shows the new one still.
  showEmblem(next_, "img_battle_next", "Node_nextMatch", next_ <= league_);
  if (next_ == league_) return showUnchanged();
  node().at("Node_up").setVisible(true);
  node().at("Node_down").setVisible(next_ < league_);
}

// Shows a league's emblem: a picture for the lowest league, and for the others a layout that plays
// once or stays still.
void allianceTaskResult::showEmblem(int league, const char* image, const char* place,
                                    bool isStill) {
  // Any value up to the lowest league counts as lowest, so a 0 also gets the picture of league 1.
  // The picture is hidden for higher leagues, whose layout takes its place.
  const bool isLowest = league <= gMobilizationMatchDef::MATCH_LEV_1;
  node().at(image).setVisible(isLowest);
  if (isLowest)
    return void(node().at(image).showFrame(mobilizationltCtrl::getMobilizationIconByLv(1)));
  // League 3 gives League_match_start03 when it plays and League_match_03 when it stays still.
  const std::string layout =
      (isStill ? "League_match_0" : "League_match_start0") + std::to_string(league);
  Ref<Node> emblem = VornDCreateCSBNode(layout);
  // If the layout cannot be created, the place stays empty and the rest of the page is still
  // built.
  if (!emblem) return;
  node().at(place).addChild(emblem);
  if (!isStill) VornDCreatAnimation(layout, emblem.get(), false);
}

// Leaves a single emblem in the middle. It has to run after showEmblem, which may have just made
// img_battle_next visible for the lowest league. The x is 320, or -320 when VornDFIsRA() holds.
void allianceTaskResult::showUnchanged() {
  for (const char* name :
       {"img_battle_next", "Node_nextMatch", "title_battle_next", "title_battle_next_bg"})
    node().at(name).setVisible(false);
  for (const char* name : {"img_battle_current", "Node_oldMatch", "title_battle_current_bg"})
    node().at(name).setX(VornDFIsRA() ? -kMiddle : kMiddle);
}

// ---- the texts

void allianceTaskResult::showSummary() {
  const int stage =
      mobilizationltCtrl::getActivitStage(info_["score"].num(), info_["matchlev"].integer());
  setChildText(node(), "text_stage", i18n("common_text_3599", {{"rank", stage}}));
  const std::string next = i18n(mobilizationltCtrl::getMobilizationNameByLv(next_));
  const std::string reached = i18n("common_text_3600", {{"num", stage}});
  Text& tip = node().at<Text>("Text_tip");
  // This status replaces the whole summary: the line about the league is emptied, and the tip
  // names castle level 15 instead of a stage.
  if (module<playerMobilizationCtrl>().getUserMobiAliStatus() ==
      gMobilizationAliStatus::STATUS_NOT_CASTLE_NOTENOUGH) {
    setChildText(node(), "text_group_tip", "");
    return tip.setText(i18n("legendaryking_text_22", {{"lv", kCastleLv}}));
  }
  // The extra line appears only when the league changed. The tip then has three forms: unchanged
  // and risen leagues both begin with the stage reached, as from 2 to 3, while a fall, as from 3
  // to 2, uses one text that takes both the stage and the league.
  node().at("text_group_tip").setVisible(next_ != league_);
  if (next_ == league_) return tip.setText(reached + i18n("common_text_3602", {{"rank", next}}));
  const bool isUp = next_ > league_;
  setChildText(node(), "text_group_tip",
               i18n(isUp ? "alliance_task_main_11" : "alliance_task_main_12"));
  tip.setText(isUp ? reached + i18n("common_text_3601", {{"rank", next}})
                   : i18n("common_text_3603", {{"num", stage}, {"rank", next}}));
}

void allianceTaskResult::updateTime() {
  setChildText(node(), "text_remain_time",
               taskTimeLeft(module<playerMobilizationCtrl>().getActivityStatus().closetime()));
}

// ---- the rewards

void allianceTaskResult::initAward() {
  Button& award = node().at<Button>("btn_award");
  const playerMobilizationCtrl& mobilization = module<playerMobilizationCtrl>();
  // A reward counts as claimed as soon as awardInfo holds anything. Until then only the label is
  // set and the button stays as it is, so this can run again on each refresh message.
  const bool isClaimed = !mobilization.getPersonalMissionData()["awardInfo"].table().isEmpty();
  setChildText(node(), "Text_btnTItle", i18n(isClaimed ? "common_text_1892" : "common_text_1669"));
  if (!isClaimed) return;
  award.setGraysItself(false);
  award.setTouchEnabled(false);
}

void allianceTaskResult::onClick_btn_award() {
  const int status = module<playerMobilizationCtrl>().getUserMobiAliStatus();
  // A player with this status gets a tip naming the original alliance instead of the reward panel.
  // The name is escaped so that characters such as < are shown as text and not read as markup.
  if (status == gMobilizationAliStatus::STATUS_NOT_ORIGIN_ALLIANCE)
    return void(VornDShowMsgTip(
        i18n("common_text_3559", {{"abbr", VornDHtmlEscape(originAllianceName())}})));
  openPanel("allianceTaskReward");
}
