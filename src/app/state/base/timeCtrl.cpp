#include "app/state/base/timeCtrl.h"

#include "app/common/device/deviceInfo.h"
#include "app/state/base/putOff.h"
#include "engine/base/scheduler.h"
#include "engine/system/clock.h"

PLAYER_MODULE(timeCtrl);

// The realm runs on this device, so the two have one clock.
double timeCtrl::getServerTime() const { return deviceSeconds(); }

Request timeCtrl::getServerTimeReq(const Table& data) {
  return putOff("timeCtrl.getServerTimeReq", std::tie(data), [this](const Table& data) {
    if (data["checkServerIsOK4SDKCallBack"].isTrue())
      Scheduler::main().after(0, [] {
        util::callStaticMethod(
            {}, {.className = "UserSDKManager", .methodName = "startPush", .sig = "()V"});
      });
    answer({{"time", getServerTime()}});
  });
}
