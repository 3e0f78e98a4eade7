#include "app/common/device/deviceInfo.h"

#include "app/common/device/sdkHooks.h"
#include "app/constdef/edition.h"
#include "engine/system/native.h"

namespace {

// What the device's utility class answers; the desktop and other devices have none.
Value ask(const char* method, const Value& onDesktop, const Value& elsewhere) {
  Native& native = Native::current();
  std::string platform = native.platform();
  if (platform == "mac") return onDesktop;
  if (platform != "android" && platform != "ios") return elsewhere;
  Native::Result result = platform == "ios"
                              ? native.call("ObjcUtils", method)
                              : native.call("JavaUtils", method, {}, "()Ljava/lang/String;");
  return result.isDone ? result.value : Value();
}

Value askOnce(const char* question, const char* method) {
  Value answer = sdkConstSaveTable()[question];
  if (answer.isNothing()) {
    answer = ask(method, "macosx", {});
    sdkConstSaveTable().set(question, answer);
  }
  return answer;
}

}  // namespace

Value VornDGetDeviceModel() { return askOnce("VornDGetDeviceModel", "getDeviceModel"); }
Value VornDGetSystemVersion() { return askOnce("VornDGetSystemVersion", "getSystemVersion"); }
Value VornDGetCarrier() { return ask("getCarrier", "[I'am Macox]", "[no Carrier]"); }

DeviceInfo VornDGetDeviceInfo() {
  return {VornDGetDeviceModel(), Native::current().platform(), VornDGetSystemVersion(),
          sdkHooks().deviceId(), sdkHooks().getChannel(),      sdkHooks().getPackageName()};
}

const char* VornDGetGameName() { return gzym() ? "ZYM" : "KEST"; }
const char* VornDGetGameNameH5() { return gzym() ? "zym" : "KEST"; }
