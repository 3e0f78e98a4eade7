#include "app/state/activities/romeActivityCtrl.h"

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/world/romeActivityDef.h"
#include "app/state/base/cheatGMCtrl.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/schedule/activityShowCtrl.h"

PLAYER_MODULE(romeActivityCtrl);
MODULE_OPERATION(romeActivityCtrl, getCurLevel);

namespace {

constexpr double kInterval = 300;  // seconds, where the server's constants tell none
constexpr double kStages = 10;

const FeatureEntry<GmCommand> setEvent({"/krome", [](const std::vector<std::string>& words) {
                                          const bool ends = !words.empty() && words[0] == "end";
                                          module<romeActivityCtrl>().setState(
                                              ends ? gAllianceRomeActivityState::FINISH
                                                   : gAllianceRomeActivityState::RUNNING);
                                        }});

}  // namespace

romeActivityCtrl::romeActivityCtrl() {
  timer_ = Scheduler::main().every(1, [this](double) { advance(); });
}

romeActivityCtrl::~romeActivityCtrl() { Scheduler::main().cancel(timer_); }

int romeActivityCtrl::activityState() const {
  return module<activityShowCtrl>().isActivityOpen(gActivityTimeActivityID::ROME_ACTIVITY)
             ? gRomeActivityState::OPEN
             : gRomeActivityState::CLOSE;
}

std::optional<Countdown> romeActivityCtrl::queryQueue(int state) const {
  if (state != activityState()) return {};
  return module<activityShowCtrl>().getTimeInfoByID(gActivityTimeActivityID::ROME_ACTIVITY);
}

// ---- the player's alliance

int romeActivityCtrl::state() const {
  if (isOpenAllianceRomeActivity()) return gAllianceRomeActivityState::RUNNING;
  return times() > 0 ? gAllianceRomeActivityState::FINISH : gAllianceRomeActivityState::NOT_OPEN;
}

std::optional<Countdown> romeActivityCtrl::queryQueue(std::string_view key) const {
  const double next = state_["nextAttackTime"].num();
  if (key != ROME_ACTIVITY_ATTACK_KEY || !isOpenAllianceRomeActivity() || next <= 0) return {};
  return Countdown(Table{{"finishTime", next}});
}

void romeActivityCtrl::setState(int state) {
  const bool isRunning = state == gAllianceRomeActivityState::RUNNING;
  state_.set("isAllianceOpen", isRunning);
  if (isRunning) {
    state_.set("times", 1);
    state_.set("nextAttackTime",
               serviceFunctions::systemTime() + ROME_ACTIVITY_TIMES_ATKTIME().value_or(kInterval));
  } else if (state == gAllianceRomeActivityState::NOT_OPEN) {
    state_.set("times", 0);
  }
  announce("MESSAGE_SERVER_EVENTCENTER_ROMANSOUL_EVENTREFRESH");
}

void romeActivityCtrl::advance() {
  auto attack = queryQueue(ROME_ACTIVITY_ATTACK_KEY);
  if (!attack || attack->getRemainTime() > 0) return;
  if (times() >= ROME_ACTIVITY_TOTAL_TIMES().value_or(kStages))
    return setState(gAllianceRomeActivityState::FINISH);
  state_.set("times", times() + 1);
  state_.set("nextAttackTime",
             attack->finishTime() + ROME_ACTIVITY_TIMES_ATKTIME().value_or(kInterval));
  announce("MESSAGE_SERVER_EVENTCENTER_ROMANSOUL_EVENTREFRESH");
}
