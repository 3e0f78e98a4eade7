// The realm runs on the player's device, so the two have one clock.
#include "app/realm/base/rule.h"
#include "app/state/base/timeCtrl.h"

namespace {

const Rule look("timeCtrl.getServerTimeReq", [] {
  return Answer({{"time", module<timeCtrl>().getServerTime()}});
});

}  // namespace
