#include "app/state/base/timeCtrl.h"

#include "app/common/device/deviceInfo.h"
#include "engine/system/clock.h"

PLAYER_MODULE(timeCtrl);

// The realm runs on this device and uses its clock. If that clock was set back, the realm's time is
// ahead of it.
double timeCtrl::getServerTime() const { return deviceSeconds() + ahead_; }

Request timeCtrl::getServerTimeReq(const Table& data) {
  const bool startsPush = data["checkServerIsOK4SDKCallBack"].isTrue();
  return askServerTime().then([startsPush](const Answer& answer) {
    if (!startsPush || !answer.isDone()) return;
    util::callStaticMethod(
        {}, {.className = "UserSDKManager", .methodName = "startPush", .sig = "()V"});
  });
}
