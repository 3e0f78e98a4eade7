/*
 * Turns the state of the player's alliance into buttons and a countdown, and takes a press on the
 * enter button through its checks to the request. init has to run before update and enter, because
 * it creates the label and stores the form that they use. The free functions pair a request for an
 * alliance's profile with its answer: the request carries the screen's class name, and the
 * listener opens the profile only if that name is its own.
 */
#include "app/game/wars/pyramidPlayoffs/playoffsActions.h"

#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/state/alliance/allianceQuery.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/contests/pyramidWar/pyramidClientModule.h"
#include "app/state/contests/pyramidWar/pyramidWarCtrl.h"
#include "app/state/world/kingdomMapCtrl.h"

VIEW_CLASS(playoffsActions, .isPart = true);

void playoffsActions::init(const Form& form) {
  form_ = form;
  time_ = VornDCreateTimerLabel(node().at(form.time));
  for (auto [button, key] :
       {std::pair{&*selectTime_, "common_text_4002"}, std::pair{&*manager_, "common_text_3317"},
        std::pair{&*enter_, "common_text_3318"}}) {
    button->setTitle(i18n(key));
  }
  bindClick(*selectTime_, [] { openPanel("pyramidPlayoffsSignUp"); });
  bindClick(*manager_, [] { openPanel("pyramidBattleManager"); });
  bindClick(*enter_, [this] { pyramidClientModule::popSelectMenu(own([this] { enter(); })); });
}

void playoffsActions::update(bool takesPart) {
  using namespace gPostSeasonAllianceState;
  const int state = takesPart ? pyramidClientModule::getPostSeasonShowState().allianceCode : 0;
  const bool isFighting = state == PREPARE || state == RUNNING;
  selectTime_->setVisible(state == NOT_APPLY);
  manager_->setVisible(state == APPLY_ED || isFighting);
  enter_->setVisible(isFighting);
  // During PREPARE the button can be seen but not pressed. RUNNING enables it.
  enter_->setEnabled(state == RUNNING);

  const auto next = pyramidClientModule::getDesFromPostSeasonState();
  // The previous countdown ends before the early return, so none goes on under a hidden label.
  time_->endTime();
  time_->node().setVisible(takesPart && next.left);
  if (!takesPart || !next.left) return;
  // The callback outlives this call, so it keeps its own copy of the key. With an empty key the
  // bare time is shown.
  time_->setTimeLast([key = next.allianceKey](const std::string& time, double) {
    return key.empty() ? time : i18n(key, {{"time", time}});
  });
  time_->beginTime(*next.left);
}

void playoffsActions::enter() {
  const kingdomMapCtrl& map = module<kingdomMapCtrl>();
  // The first obstacle found gives its own notice and ends the attempt, so the loading mark
  // appears only when the request really goes out.
  if (module<armyCtrl>().getTotalWoundedArmyCount() > 0) return form_.tellWounded();
  if (map.kingdomMapCell.hasWoundedQueueArmy())
    return void(VornDShowMsgTip(i18n("common_text_3498")));
  if (map.isHasMassQueue()) return void(VornDShowMsgTip(i18n("common_text_3262")));
  VornDCreatrNewLoading(VornDSearchPanelFromManagerByName(form_.screen));
  module<pyramidWarCtrl>().pyramidwarEnterReq(true);
}

void askForAlliance(const char* screen, KingdomId kid, AllianceId aid) {
  VornDCreatrNewLoading(VornDSearchPanelFromManagerByName(screen));
  module<allianceQuery>().reqAllianceInfo(kid, aid, Table{{"from", screen}});
}

void listenForAlliance(basePanel& screen) {
  VornDAddMessage(&screen, "MESSAGE_ALLIANCE_REQ_INFO_BACK", [&screen](const Table& m) {
    VornDCloseLoading(&screen);
    if (m["clientData"]["from"] == screen.className() && m["alliance"].isTable())
      openPanel("allianceInfoView", {m["alliance"]});
  });
  // A failed entry into the battle ends here too, which removes the mark that enter() put up.
  VornDAddMessages(
      &screen,
      {"MESSAGE_ALLIANCE_REQ_INFO_FAIL_BACK", "MESSAGE_SERVER_PYRAMIDBATTLE_ENTERBATTLEFAIL"},
      [&screen](const Table&) { VornDCloseLoading(&screen); });
}
