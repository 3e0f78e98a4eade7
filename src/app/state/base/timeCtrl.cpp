#include "app/state/base/timeCtrl.h"

#include "app/common/device/deviceInfo.h"
#include "engine/system/clock.h"

PLAYER_MODULE(timeCtrl);

// The realm runs on this device, so both have the same clock, unless the device's was set back.
double timeCtrl::getServerTime() const { return deviceSeconds() + ahead_; }

Request timeCtrl::getServerTimeReq(const Table& data) {
  const bool startsPush = data["checkServerIsOK4SDKCallBack"].isTrue();
  return askServerTime().then([startsPush](const Answer& answer) {
    if (!startsPush || !answer.isDone()) return;
    util::callStaticMethod(
        {}, {.className = "UserSDKManager", .methodName = "startPush", .sig = "()V"});
  });
}
