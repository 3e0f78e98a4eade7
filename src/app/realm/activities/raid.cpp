// The event in which an alliance stands against waves of attackers.

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/world/romeActivityDef.h"
#include "app/realm/base/rule.h"
#include "app/state/activities/romeActivityCtrl.h"
#include "app/state/base/cheatGMCtrl.h"

namespace {

constexpr double kInterval = 300;  // seconds, where the server's constants tell none
constexpr double kStages = 10;

double interval() { return ROME_ACTIVITY_TIMES_ATKTIME().value_or(kInterval); }

void setRaid(int state) {
  Table raid = records("romeActivity");
  const bool isRunning = state == gAllianceRomeActivityState::RUNNING;
  raid.set("isAllianceOpen", isRunning);
  if (isRunning)
    raid.merge({{"times", 1}, {"nextAttackTime", serviceFunctions::systemTime() + interval()}});
  if (state == gAllianceRomeActivityState::NOT_OPEN) raid.set("times", 0);
  push("MESSAGE_SERVER_EVENTCENTER_ROMANSOUL_EVENTREFRESH");
}

const Rule setState("romeActivityCtrl.setState", [](int state) {
  setRaid(state);
  return Answer();
});

const FeatureEntry<GmCommand> command({"/krome", [](const std::vector<std::string>& words) {
                                         const bool ends = !words.empty() && words[0] == "end";
                                         setRaid(ends ? gAllianceRomeActivityState::FINISH
                                                      : gAllianceRomeActivityState::RUNNING);
                                       }});

// One attack follows the other until the last.
const FeatureEntry<Clockwork> attacks({[](double, double now) {
  const romeActivityCtrl& raid = module<romeActivityCtrl>();
  const double stages = ROME_ACTIVITY_TOTAL_TIMES().value_or(kStages);
  for (auto next = raid.queryQueue(ROME_ACTIVITY_ATTACK_KEY); next && next->finishTime() <= now;
       next = raid.queryQueue(ROME_ACTIVITY_ATTACK_KEY)) {
    if (raid.times() >= stages) return setRaid(gAllianceRomeActivityState::FINISH);
    records("romeActivity")
        .merge({{"times", raid.times() + 1}, {"nextAttackTime", next->finishTime() + interval()}});
    push("MESSAGE_SERVER_EVENTCENTER_ROMANSOUL_EVENTREFRESH");
  }
}});

}  // namespace
