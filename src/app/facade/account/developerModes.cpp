/*
 * Switches developer modes by entered codes, where the code's table row names the mode and the
 * direction. Switching off happens at once, but switching on waits for the server's answer, after
 * the callback may have returned.
 */
#include "app/facade/account/developerModes.h"

#include "app/common/device/httpRequests.h"
#include "app/common/device/serverConfig.h"
#include "app/common/device/settings.h"
#include "app/common/dialogs/tips.h"
#include "app/state/base/configTable.h"
#include "engine/system/native.h"
#include "engine/system/store.h"

namespace {

constexpr ConfigTable codes("developerCodes");

void switchMode(const std::string& mode, bool isOn) {
  VornDConfigSet(mode, isOn);
  VornDShowMsgTip("success");
}

}  // namespace

void VornDInvitateCallback(std::string_view enterCode) {
  if (!codes.has(enterCode)) {
    VornDShowMsgTip("failed");
    return;
  }
  std::string mode = codes.value(enterCode, "mode").text();
  if (!codes.value(enterCode, "isOn").isTrue()) return switchMode(mode, false);
  std::string address = gSvrConfig()["insideNewArea"].text();
  // With no address to ask, the mode stays unchanged and no tip appears.
  if (address.empty()) return;
  // Any proxy may answer the request, so only an explicit confirmation by the server counts.
  VornDHttpRequestSpecial(
      [mode](const Value& answer) {
        if (answer["isDeveloper"].isTrue()) switchMode(mode, true);
      },
      address);
}

void VornDCleanApplicationData() { Store::device().setText("old_app_version", ""); }

void VornDDeleteObbZip() {
  Native& phone = Native::current();
  // The last argument is a JNI signature: no parameters, no result. The method belongs to the
  // Android side, hence the platform check.
  if (phone.platform() == "android") phone.call("AppActivity", "deleteObbZip", {}, "()V");
}
