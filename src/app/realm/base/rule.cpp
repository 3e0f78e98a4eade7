#include "app/realm/base/rule.h"

#include <algorithm>
#include <string>
#include <unordered_map>

#include "app/common/rules/serviceFunctions.h"
#include "app/state/base/passedEnds.h"
#include "app/state/base/recordWrites.h"
#include "app/state/base/timeCtrl.h"
#include "engine/base/error.h"
#include "engine/base/scheduler.h"
#include "engine/system/clock.h"

namespace {

auto& rules() {
  static std::unordered_map<std::string_view, Fn<Answer(const Args&)>> all;
  return all;
}

Answer decide(std::string_view request, const Args& values) {
  auto rule = rules().find(request);
  if (rule != rules().end()) return rule->second(values);
  throw Error("the realm has no rule for " + std::string(request));
}

TimerId passing = 0;

// If the player sets the device's clock back, armies would stand still until it reaches its old
// time again. So the realm's time goes on, ahead of the device's, until the device's clock is
// corrected. A clock that was corrected by hand may still be up to `kNearly` seconds behind. With a
// higher limit, a clock that has only caught up during a night without playing would count as
// corrected.
void followDevice() {
  constexpr double kNearly = 600;
  constexpr double kLatest = 4.1e9;  // a later time means that the file is damaged
  const Table clock = records("clock");
  const double device = deviceSeconds();
  const auto beyondDevice = [=](double time) { return time < kLatest ? time - device : 0; };
  const double ahead = beyondDevice(device + clock["ahead"].num()),
               behind = beyondDevice(clock["time"].num());
  const bool isSetRight = behind < std::min(ahead / 2, kNearly);
  module<timeCtrl>().setAhead(std::max(behind, isSetRight ? 0 : ahead));
}

[[maybe_unused]] const bool isSet = [] {
  decideRequest = decide;
  return true;
}();

}  // namespace

Rule::Rule(const char* request, Fn<Answer(const Args&)> decide) {
  rules().emplace(request, std::move(decide));
}

std::vector<std::string> ruleNames();
std::vector<std::string> ruleNames() {
  std::vector<std::string> all;
  for (const auto& [name, decide] : rules()) all.emplace_back(name);
  std::ranges::sort(all);
  return all;
}

void startRealm() {
  followDevice();  // goes on from the last known time; a new realm begins now
  passing = Scheduler::main().every(1, [works = FeatureEntry<Clockwork>::all()](double) {
    const RealmActs acts;
    followDevice();
    Table clock = records("clock");
    const double now = serviceFunctions::systemTime();
    // The record may be damaged, and the device's clock may have been years off.
    const double before = std::clamp(clock["time"].num(now), now - PassedEnds::kLongest, now);
    clock.merge({{"time", now}, {"before", before}, {"ahead", module<timeCtrl>().ahead()}});
    for (const Clockwork* work : works) guarded([&] { work->pass(before, now); });
    saveRecords();
  });
}

void stopRealm() { Scheduler::main().cancel(passing); }
