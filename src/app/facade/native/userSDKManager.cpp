/*
 * Sends events and errors to the native SDK and works out the addresses of players' pictures. The
 * guide's reports go through `logEvent`, which drops events without a name and encodes the data
 * for the platform before `tellSdk` passes it on. A static initialiser offers `logEvent` and
 * `getAvatarURL` to other code through `sdkHooks`.
 */
#include "app/facade/native/userSDKManager.h"

#include "app/common/device/deviceInfo.h"
#include "app/common/device/sdkHooks.h"
#include "app/common/device/serverConfig.h"
#include "app/facade/native/sdkCall.h"
#include "engine/system/digest.h"
#include "engine/system/json.h"

namespace {

// On Android the JSON text is also URL-encoded, so its quotes and braces arrive escaped. The
// receiver there has to decode it before parsing.
std::string encoded(const Value& data) {
  std::string text = json::write(data);
  return isandroid() ? urlEncode(text) : text;
}

// The step is appended without a separator or padding, so step 7 adds "7" and step 12 adds "12".
std::string numbered(std::string_view event, int step) {
  return std::string(event) + std::to_string(step);
}

[[maybe_unused]] const bool isSet = [] {
  sdkHooks().logEvent = [](std::string_view event, const Table& data) {
    userSDKManager::logEvent(event, data);
  };
  sdkHooks().getAvatarURL = &userSDKManager::getAvatarURL;
  return true;
}();

}  // namespace

void userSDKManager::logEvent(std::string_view event, const Value& data) {
  if (!event.empty()) tellSdk("logEvent", {{"event", event}, {"data", encoded(data)}});
}

void userSDKManager::report2firebase(const std::string& name, const Table& args) {
  tellSdk("report2firebase", {{"target", name}, {"argJsonStr", json::write(args)}});
}

void userSDKManager::logError(const std::string& name, const std::string& message) {
  tellSdk("logError", {{"errorname", name}, {"errormsg", message}});
}

void userSDKManager::reportInfos(const std::string& name, const Value& data,
                                 const Table& platforms) {
  if (name.empty()) return;
  // `Empty::List` matters when `platforms` is empty: an empty table doesn't show whether it is a
  // list or an object, and the receiver expects a list.
  tellSdk("reportInfos", {{"eventName", name},
                          {"encodeDataJson", encoded(data)},
                          {"platforms", json::write(platforms, json::Empty::List)}});
}

void userSDKManager::onGuideEvent(int step, bool isSkip) {
  logEvent(numbered(TDonEvent::guideStep, step), isSkip ? Table{{"isSkip", 1}} : Table());
}

void userSDKManager::onTriggerGuideEvent(int step, const Value& data) {
  logEvent(numbered(TDonEvent::trigerGuideStep, step), data);
}

std::string userSDKManager::getAvatarURL(const std::string& key) {
  if (Native::current().platform() != "mac") {
    return askSdk("getAvatarURL", "", {{"url", key}}).text();
  }
  std::string storage = gSvrConfig()["debugAvatarStorage"].text();  // host and folder
  if (storage.empty()) return {};
  std::string address = storage + "/" + key;
  for (std::size_t at = 0; (at = address.find("//", at)) != address.npos;) address.erase(at, 1);
  return "https://" + address;
}
