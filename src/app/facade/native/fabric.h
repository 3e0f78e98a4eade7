// Reports uncaught errors to the phone's crash reporter. An error is sent in full once per run, and
// after that only its count. The device, the build and the player are reported along with it.
#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/value.h"

class fabric {
 public:
  static fabric& getInstance();

  // Reports an error if userSDKManager::isFabricEnable is set. The stack may be empty.
  void allSet(const std::string& message, const std::string& stack);
  void reportDeviceInfo();        // only once per run
  void reportDeviceInfoChange();  // the player and kingdom, if they have changed

  // Parses a stack trace into frames {file, func, line, funcline}. Lines without a frame are left
  // out.
  static Table arrangeStrackInfo(std::string_view stack);

  static void reportClientErr(const std::string& reportText);
  static void reportErrSupport(const std::string& key, const Value& value);
  // `event` is {eventName, key, value}, where `value` is a number or a text.
  static void postEvent2Fabric(const Table& event);
  static void log(const std::string& text);
  static void causeACrash();

 private:
  bool isDeviceInfoSent_ = false;
  std::string lastUserInfo_;
  std::map<std::string, int> reported_;  // counts by the digest of the error
};
