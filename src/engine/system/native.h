// The phone's own side: static methods of the app's classes, the device and its system services.
// On the desktop there are no such methods, and calls fail.
#pragma once

#include <string>
#include <vector>

#include "engine/base/value.h"

class Native {
 public:
  struct Result {
    bool isDone = false;
    Value value;  // what the method gave; after a failure, a negative code where one is known
  };
  static constexpr int kNoSuchMethod = -3;

  virtual ~Native() = default;
  // Arguments are a list (Android, with the types in `signature`) or a record (iOS).
  virtual Result call(const std::string& className, const std::string& method,
                      const Value& arguments = {}, const std::string& signature = "");
  // "android", "ios", or "mac" for every desktop.
  virtual std::string platform() const;
  virtual void copyText(const std::string& text);
  // Opens an address in the system's browser.
  virtual void openAddress(const std::string& address);
  // A system alert; `answered` hears the pressed button, the first being 1.
  virtual void alert(const std::string& title, const std::string& message,
                     const std::vector<std::string>& buttons, Fn<void(int)> answered);

  // The device's language ("en", "zh-TW"), or the one put in its place for this run.
  const std::string& language();
  void setLanguage(std::string language);

  static Native& current();
  // `null` gives the device's own back.
  static void use(Native* native);

 protected:
  virtual std::string systemLanguage() const;

 private:
  std::string language_;
};

// A function that the native side calls by its name, with nothing, a text or a number:
//   static const NativeCallback download("VornDObbDownloadCallBack", [](const Value& message) {…});
struct NativeCallback {
  NativeCallback(const char* name, Fn<void(const Value&)> callback);
};
// The native side's call. False when no function has that name.
bool callFromNative(std::string_view name, const Value& argument = {});
