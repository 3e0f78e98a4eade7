/*
 * Describes the device and the client, and calls static methods of native classes. Simple
 * questions go through `ask`, which chooses the class by platform and has fixed answers for the
 * desktop, whose platform name is "mac"; `askOnce` also saves the answer. `util::callStaticMethod`
 * is the general way, and it shapes the arguments differently for Android and iOS. The remaining
 * functions derive from platform, version or display what the client may do.
 */
#include "app/common/device/deviceInfo.h"

#include "app/common/device/sdkHooks.h"
#include "app/common/strings/textSplitting.h"
#include "app/constdef/edition.h"
#include "engine/base/error.h"
#include "engine/scene/stage.h"
#include "engine/system/files.h"
#include "engine/system/native.h"

namespace {

// Calls a method of the phone's native utility class. The desktop and other platforms have none and
// get the given values.
Value ask(const char* method, const Value& onDesktop, const Value& elsewhere) {
  Native& native = Native::current();
  std::string platform = native.platform();
  if (platform == "mac") return onDesktop;
  if (platform != "android" && platform != "ios") return elsewhere;
  // Android also needs the signature of the Java method: no parameters, and a string as the
  // result.
  Native::Result result = platform == "ios"
                              ? native.call("ObjcUtils", method)
                              : native.call("JavaUtils", method, {}, "()Ljava/lang/String;");
  return result.isDone ? result.value : Value();
}

Value askOnce(const char* question, const char* method) {
  Value answer = sdkConstSaveTable()[question];
  // Nothing counts as not yet asked, so after a failed call the question is repeated next time.
  if (answer.isNothing()) {
    answer = ask(method, "macosx", {});
    sdkConstSaveTable().set(question, answer);
  }
  return answer;
}

}  // namespace

Value VornDGetDeviceModel() { return askOnce("VornDGetDeviceModel", "getDeviceModel"); }
Value VornDGetSystemVersion() { return askOnce("VornDGetSystemVersion", "getSystemVersion"); }
// Not saved, unlike the model and the system version: each call asks the phone again.
Value VornDGetCarrier() { return ask("getCarrier", "[I'am Macox]", "[no Carrier]"); }

DeviceInfo VornDGetDeviceInfo() {
  return {VornDGetDeviceModel(), Native::current().platform(), VornDGetSystemVersion(),
          sdkHooks().deviceId(), sdkHooks().getChannel(),      sdkHooks().getPackageName()};
}

const char* VornDGetGameName() { return gzym() ? "ZYM" : "KEST"; }
const char* VornDGetGameNameH5() { return gzym() ? "zym" : "KEST"; }

bool isandroid() { return Native::current().platform() == "android"; }

bool isios() { return Native::current().platform() == "ios"; }

bool isDesktop() { return Native::current().platform() == "mac"; }

namespace {

// The parameters of an Android method: a list unchanged, or the fields of a record in the given
// order.
Value argumentList(const Value& args, const std::vector<Key>& order) {
  Table given = args.table();
  if (given.isEmpty()) return {};
  // A table with list entries is taken as a list; a record has none and goes on to the code below.
  if (given.size() > 0) return Table::listOf(given.values());
  Table list;
  // A single field needs no order. With more, `order` decides, and fields that it doesn't name are
  // left out: {a: 1, b: 2} with the order b, a gives the list 2, 1.
  if (given.count() == 1) {
    for (auto [key, value] : given) list.push(value);
  } else {
    for (Key key : order) list.push(given[key]);
  }
  return list;
}

// Wraps the functions among the arguments, so that their errors don't reach the phone's code that
// calls them.
Value withGuards(const Value& args) {
  if (!args.isTable()) return args;
  // Changes a copy, so the caller's table keeps its own functions. Functions inside nested tables
  // aren't wrapped.
  Table safe = args.table().copy();
  for (const auto& [key, value] : args.table())
    if (value.isFunction())
      safe.set(key, [value = value](const Args& told) {
        // Stays nothing when the function fails, and the phone's code then gets that as the
        // answer.
        Value answer;
        guarded([&] { answer = value.call(told); });
        return answer;
      });
  return safe;
}

// Returns a reference to one of its arguments, so both must outlive the use of the result. Don't
// pass temporaries whose result is kept.
const std::string& either(const std::string& first, const std::string& second) {
  return first.empty() ? second : first;
}

}  // namespace

// A name given for the platform takes precedence over the shared one. Android gets its parameters
// by position, together with the signature; iOS gets the table with its field names and guarded
// functions. On other platforms nothing is called, and a default result is returned.
Native::Result util::callStaticMethod(const Value& args, const StaticMethod& p) {
  if (isandroid()) {
    return Native::current().call(either(p.className_android, p.className),
                                  either(p.methodName_android, p.methodName),
                                  argumentList(args, p.argsOrder), p.sig);
  }
  if (!isios()) return {};
  return Native::current().call(either(p.className_ios, p.className),
                                either(p.methodName_ios, p.methodName), withGuards(args));
}

namespace {

constexpr double kFirstBuildWithWifi = 1022;

// Versions after 1.0.6 can report the Wi-Fi state.
bool hasAndroidWifi() {
  // The separator is a pattern, in which "%." means a plain point.
  std::vector<std::string> parts = VornDStringSplit(sdkHooks().appVersion(), "%.");
  // Any other form, such as "1.0", counts as a version without the function.
  if (parts.size() != 3) return false;
  double version = 0;
  // Gives each part three decimal digits, so that versions compare as numbers: 1.0.7 becomes
  // 1000007 and passes, while 1.0.6 becomes 1000006 and doesn't. The order holds as long as the
  // later parts stay below 1000.
  for (const std::string& part : parts) version = version * 1000 + Value(part).num();
  return version > 1000006;
}

}  // namespace

bool VornDHasWifiFunc() {
  std::string platform = Native::current().platform();
  if (platform == "ios") return sdkHooks().buildNumber() >= kFirstBuildWithWifi;
  return platform == "android" ? hasAndroidWifi() : platform == "mac";
}

bool VornDIfSkipCgAwayls() {
  Native& native = Native::current();
  // The platform is checked first, so the native class is asked only on iOS; elsewhere the answer
  // is false.
  return native.platform() == "ios" &&
         native.call("AppController", "isIOSApiVersonLessThan9").value.isTrue();
}

bool gIsIpad() {
  constexpr double kHighest = 920;
  // Goes by the height of the display alone, on any platform: 920 still counts, 921 doesn't.
  return Stage::get().display().height <= kHighest;
}
