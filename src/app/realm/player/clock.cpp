// Whoever asks for the time hears the realm's.
#include "app/realm/base/rule.h"
#include "app/state/base/timeCtrl.h"

namespace {

const Rule look("timeCtrl.getServerTimeReq", [] {
  return Answer({{"time", module<timeCtrl>().getServerTime()}});
});

}  // namespace
