// Answers requests for the time with the realm's time.
#include "app/realm/base/rule.h"
#include "app/state/base/timeCtrl.h"

namespace {

const Rule look(timeCtrl::askServerTime, [] {
  return Answer({{"time", module<timeCtrl>().getServerTime()}});
});

}  // namespace
