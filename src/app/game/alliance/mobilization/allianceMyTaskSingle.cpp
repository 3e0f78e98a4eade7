// The alliance's score in the mobilization: its league and stage, and buttons for the rules and the
// rewards of the stages.
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/alliance/mobilizationDef.h"
#include "app/game/alliance/mobilization/mobilizationTask.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/contests/mobilizationltCtrl.h"
#include "engine/widgets/button.h"
#include "engine/widgets/loadingBar.h"

// The constructor only binds the buttons. The figures appear when updateScore runs, either on
// MESSAGE_ALLIANCE_TASK_UPDATE_SCORE or when a caller asks for it.
class allianceMyTaskSingle : public basePanel {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  void updateScore();

 private:
  bool isBlocked() const;

  Child<Button> reward_{this, "btnReceive"};
};

VIEW_CLASS(allianceMyTaskSingle, .isPart = true);
VIEW_OPERATION(allianceMyTaskSingle, updateScore);
VIEW_SAMPLE(allianceMyTaskSingle, [] {
  // Puts the message off, so that the view can register its listener first; sent at once, it would
  // come before the view exists.
  Scheduler::main().after(0, [] { VornDSendMessage("MESSAGE_ALLIANCE_TASK_UPDATE_SCORE"); });
  return Args{};
});

void allianceMyTaskSingle::ctor(const Args&) {
  bindClick(node().at("btnInfo"), [] { openPanel("commonInstruction"); });
  bindClick(*reward_, [] { openPanel("allianceTaskReward"); });
}

void allianceMyTaskSingle::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_ALLIANCE_TASK_UPDATE_SCORE",
                  [this](const Table&) { updateScore(); });
}

void allianceMyTaskSingle::updateScore() {
  const auto info = module<playerMobilizationCtrl>().getAllianceMobiInfo();
  // Without data the part keeps what it last showed, including the state of the reward button.
  if (!info) return;
  const double score = (*info)["score"].num();
  const int league = (*info)["matchlev"].integer();
  setChildText(node(), "text_alliance_score",
               i18n("common_text_3150", {{"num", thousandsText(score)}}));
  node().at("imgIcon").showFrame(mobilizationltCtrl::getMobilizationIconByLv(league));
  // Stage, bar and percentage come from one result, worked out from the score and the league
  // together, so they can't disagree.
  const StageProgress progress = stageProgress(score, league);
  setChildText(node(), "Text_stage", i18n("common_text_3198", {{"num", progress.stage}}));
  node().at<LoadingBar>("lodingbarProgress").setPercent(progress.percent);
  setChildText(node(), "text_percent", progress.text);
  // The button follows the status only here: a change of status takes effect at the next
  // updateScore.
  reward_->setTouchEnabled(!isBlocked());
}

// The rewards open only for a player who is in an alliance, once the preparation is over, and with
// a status of either STATUS_NORMAL or END_ACTIVITY_SETTLEMENT. Failing one of these is enough to
// block them.
bool allianceMyTaskSingle::isBlocked() const {
  using namespace gMobilizationAliStatus;
  const playerMobilizationCtrl& mobilization = module<playerMobilizationCtrl>();
  const int status = mobilization.getUserMobiAliStatus();
  return !module<allianceMgr>().hasJoinAlliance() ||
         mobilization.getActivityStatus().status() ==
             gMobilizationActivityStatus::ACTIVITY_PREPAREING ||
         (status != STATUS_NORMAL && status != END_ACTIVITY_SETTLEMENT);
}
