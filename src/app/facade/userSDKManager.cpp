/*
 * Passes reports and page requests on to the native class UserSDKManager. Each function packs its
 * arguments into a table and calls tell, which takes their order from that table. The signature
 * constant has to match the number of entries, and since all three take only strings, numbers and
 * tables are turned into text first.
 */
#include "app/facade/userSDKManager.h"

#include "app/common/sound.h"
#include "app/common/utilEngine.h"
#include "engine/digest.h"
#include "engine/json.h"

namespace {

// On Android the JSON is also URL-encoded; elsewhere it goes out as it is.
std::string encoded(const Value& data) {
  std::string text = json::write(data);
  return isandroid() ? urlEncode(text) : text;
}

// The arguments bear the names that iOS knows them by, in the order in which Android takes them.
void tell(const std::string& method, const Table& arguments, const std::string& signature) {
  // Reordering the entries at a call reorders the Android arguments, and the signature would not
  // show it, as all are strings.
  std::vector<Key> order;
  for (const auto& [name, value] : arguments) order.push_back(name);
  util::callStaticMethod(
      arguments,
      {.className = "UserSDKManager", .methodName = method, .sig = signature, .argsOrder = order});
}

constexpr const char* kText = "(Ljava/lang/String;)V";
constexpr const char* kTwoTexts = "(Ljava/lang/String;Ljava/lang/String;)V";
constexpr const char* kThreeTexts = "(Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;)V";

}  // namespace

void userSDKManager::logEvent(std::string_view event, const Value& data) {
  if (!event.empty()) tell("logEvent", {{"event", event}, {"data", encoded(data)}}, kTwoTexts);
}

void userSDKManager::report2firebase(const std::string& name, const Table& args) {
  // Plain JSON on both platforms, without the encoding that logEvent uses.
  tell("report2firebase", {{"target", name}, {"argJsonStr", json::write(args)}}, kTwoTexts);
}

void userSDKManager::logError(const std::string& name, const std::string& message) {
  tell("logError", {{"errorname", name}, {"errormsg", message}}, kTwoTexts);
}

void userSDKManager::reportInfos(const std::string& name, const Value& data,
                                 const Table& platforms) {
  if (name.empty()) return;
  tell("reportInfos",
       {{"eventName", name},
        {"encodeDataJson", encoded(data)},
        {"platforms", json::write(platforms, json::Empty::List)}},
       kThreeTexts);
}

void userSDKManager::showFAQSection(int sectionId) {
  // Before the login neither the sound nor the page comes.
  if (!isSDKLogin) return;
  VornDPlaySound("uicontrol");
  tell("showFAQSection", {{"sectionId", std::to_string(sectionId)}}, kText);
}
