// Errors that nobody caught, for the phone's crash reporter: each once in a run, with how often it
// came and what describes the device, the build and the player.
#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/value.h"

class fabric {
 public:
  static fabric& getInstance();

  // Does nothing unless userSDKManager::isFabricEnable. The stack may be empty.
  void allSet(const std::string& message, const std::string& stack);
  void reportDeviceInfo();        // once in a run
  void reportDeviceInfoChange();  // who plays and where, when that has changed

  // A stack's text as frames {file, func, line, funcline}; lines that tell none are left out.
  static Table arrangeStrackInfo(std::string_view stack);

  static void reportClientErr(const std::string& reportText);
  static void reportErrSupport(const std::string& key, const Value& value);
  // An analytics value {eventName, key, value}: a number or a text.
  static void postEvent2Fabric(const Table& event);
  static void log(const std::string& text);
  static void causeACrash();

 private:
  bool isDeviceInfoSent_ = false;
  std::string lastUserInfo_;
  std::map<std::string, int> reported_;  // how often, by the digest of the error
};
