/*
 * Turns an error's message and stack trace into a report and passes it to the native SDK through
 * tellSdk. The error reporter is hooked up during static initialization, so errors reach allSet on
 * the single instance without any setup call. There, a digest of message and stack decides whether
 * the full report goes out or just the new count, and device and player facts follow. The instance
 * remembers what it has already sent, which keeps repeated errors cheap.
 */
#include "app/facade/native/fabric.h"

#include "app/common/device/deviceInfo.h"
#include "app/common/device/sdkHooks.h"
#include "app/common/device/serverConfig.h"
#include "app/common/rules/gameVersion.h"
#include "app/common/strings/textPattern.h"
#include "app/common/strings/textSplitting.h"
#include "app/facade/native/sdkCall.h"
#include "app/facade/native/userSDKManager.h"
#include "app/state/overall/gametop.h"
#include "engine/system/digest.h"
#include "engine/system/json.h"

namespace {

constexpr const char* kClientItself = "client";  // `file` of the frame with the error's message
constexpr const char* kUnknown = "?";

// The keys are the same for each frame, so the list under errStack has one shape whether an entry
// comes from the trace or from the message.
Table frame(const Value& file, const Value& func, const Value& line, const Value& funcline) {
  return {{"file", file}, {"func", func}, {"line", line}, {"funcline", funcline}};
}

// The location that a line of a stack trace names. Fields that the line doesn't give are nothing.
struct Place {
  Value file, line, func;
};
// Takes the first match of each pattern. For "/src/a.lua:12: " this gives the file "a.lua" and the
// line "12" as text, with func left as nothing. Text that contains "C]" or "[]" counts as native
// code and gives only the file "[C]".
Place analyzeBlock(std::string_view text) {
  static const TextPattern file("/(%w+%.%w+)"), line(":(%d+)"), func("'([^']*)'");
  if (text.find("C]") != text.npos || text.find("[]") != text.npos) return {.file = "[C]"};
  auto first = [text](const TextPattern& pattern) {
    auto found = pattern.find(text);
    return found ? Value(found->captures[0]) : Value();
  };
  return {first(file), first(line), first(func)};
}

Value orElse(const Value& value, const Value& otherwise) {
  return value.isNothing() ? otherwise : value;
}

Value orUnknown(const Value& value) { return orElse(value, kUnknown); }

// The value itself doesn't matter; initializing it installs the hook.
[[maybe_unused]] const bool isSet = [] {
  sdkHooks().reportError = [](const std::string& message, const std::string& report) {
    fabric::getInstance().allSet(message, report);
  };
  return true;
}();

}  // namespace

fabric& fabric::getInstance() {
  static fabric instance;
  return instance;
}

void fabric::allSet(const std::string& message, const std::string& stack) {
  if (!userSDKManager::isFabricEnable) return;
  const std::string digest = md5(message + stack);
  // A new digest starts at 0 in the map, so the increment gives 1 the first time only. Errors with
  // the same message but different stacks have different digests and are each sent in full.
  if (++reported_[digest] == 1) {
    // The message travels as the func of a first frame, ahead of the frames parsed from the stack.
    // With an empty stack it is the only frame.
    Table frames = Table::list({frame(kClientItself, message, 0, 0)});
    for (const Value& parsed : arrangeStrackInfo(stack).values()) frames.push(parsed);
    reportClientErr(
        json::write(Table{{"errHead", message + " :errMd5 = " + digest + ":stack = " + stack},
                          {"errStack", frames}}));
  }
  reportErrSupport("Exception:" + digest, reported_[digest]);
  reportDeviceInfo();
  reportDeviceInfoChange();
}

void fabric::reportDeviceInfo() {
  // The flag is set before anything is sent, so a second call returns here.
  if (std::exchange(isDeviceInfoSent_, true)) return;
  reportErrSupport("deviceModel", VornDGetDeviceModel());
  reportErrSupport("systemVersion", VornDGetSystemVersion());
  reportErrSupport("hotVersion", GAME_VERSION);
  reportErrSupport("gameName", VornDGetGameName());
}

void fabric::reportDeviceInfoChange() {
  const bool isIn = gametop::isLoggedIn();
  Table user{{"userID", isIn ? std::to_string(module<gametop>().getPlayerID()) : kUnknown},
             {"talvoID", userSDKManager::userid.value_or("")},
             {"kingDom", isIn ? std::to_string(module<gametop>().getKingdomID()) : kUnknown}};
  if (sdkHooks().isBeta())
    user.set("serverInfo", orUnknown(gSvrConfig()["ip"]).text() + ":" +
                               orUnknown(gSvrConfig()["loginPort"]).text());
  const std::string info = json::write(user);
  // Stores the new text and compares the old one in a single step. After a login the ids replace
  // "?", the text differs, and all fields are sent again, not just the changed ones.
  if (std::exchange(lastUserInfo_, info) == info) return;
  for (const auto& [key, value] : user) reportErrSupport(key.text(), value);
}

Table fabric::arrangeStrackInfo(std::string_view stack) {
  Table frames;
  for (const std::string& line : VornDStringsSplit(stack, "\n")) {
    // The text before "in function" names the place of the call, the text after it the function.
    // "[C]: in function 'error'" gives the file "[C]", the func "error" and -1 for both lines.
    const std::vector<std::string> parts = VornDStringsSplit(line, "in function");
    if (parts.size() > 1) {
      const Place at = analyzeBlock(parts[0]), function = analyzeBlock(parts[1]);
      frames.push(frame(orUnknown(at.file), orUnknown(function.func), orElse(at.line, -1),
                        orElse(function.line, -1)));
    } else if (line.find("in main chunk") != line.npos) {
      const Place at = analyzeBlock(line);
      frames.push(frame(orUnknown(at.file), "main chunk", orElse(at.line, -1), -1));
    } else if (line.find("tail call") != line.npos) {
      frames.push(frame(kUnknown, "(tail call)", -1, -1));
    }
  }
  return frames;
}

void fabric::reportClientErr(const std::string& reportText) {
  tellSdk("reportClientErr", {{"info", reportText}});
}

void fabric::reportErrSupport(const std::string& key, const Value& value) {
  // Android finds a method by its signature, which tellNative builds from the types of the
  // arguments. Sending val as text keeps that signature the same for numbers and texts.
  tellSdk("reportErrSupport", {{"key", key}, {"val", isandroid() ? Value(value.text()) : value}});
}

void fabric::postEvent2Fabric(const Table& event) {
  const Value value = event["value"];
  // Numbers and texts go to two different native methods. Events with another kind of value, or
  // with none, are dropped.
  if (!value.isNumber() && !value.isText()) return;
  tellSdk(value.isNumber() ? "postEvent2FabricByIntValue" : "postEvent2FabricByStringValue",
          {{"eventName", event["eventName"]}, {"key", event["key"]}, {"value", value}});
}

void fabric::log(const std::string& text) { tellSdk("fabricLog", {{"msg", text}}); }
void fabric::causeACrash() { tellSdk("causeACrash"); }
