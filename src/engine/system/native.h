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
    Value value;  // the method's result; after a failure, a negative code if one is known
  };
  static constexpr int kNoSuchMethod = -3;

  virtual ~Native() = default;
  // Calls a static method. `arguments` is a list on Android, with the types in `signature`, and a
  // record on iOS.
  virtual Result call(const std::string& className, const std::string& method,
                      const Value& arguments = {}, const std::string& signature = "");
  // "android", "ios", or "mac" for every desktop.
  virtual std::string platform() const;
  virtual void copyText(const std::string& text);
  // Opens an address in the system's browser.
  virtual void openAddress(const std::string& address);
  // Shows a system alert. `answered` is called with the number of the pressed button, the first
  // being 1.
  virtual void alert(const std::string& title, const std::string& message,
                     const std::vector<std::string>& buttons, Fn<void(int)> answered);

  // The device's language ("en", "zh-TW"), or the one set for this run.
  const std::string& language();
  void setLanguage(std::string language);

  static Native& current();
  // Replaces the phone's own side; `nullptr` restores it.
  static void use(Native* native);

 protected:
  virtual std::string systemLanguage() const;

 private:
  std::string language_;
};

// Registers a function that the native side calls by name, with no argument, a text or a number:
//   static const NativeCallback download("VornDObbDownloadCallBack", [](const Value& message) {…});
struct NativeCallback {
  NativeCallback(const char* name, Fn<void(const Value&)> callback);
};
// Called by the native side. Returns false when no function has that name.
bool callFromNative(std::string_view name, const Value& argument = {});
