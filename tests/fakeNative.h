// A phone's native side for tests. The client uses it as long as the object exists. It records the
// calls that it gets, and returns the answers that the test has set for "Class.method".
#pragma once

#include "app/common/device/sdkHooks.h"
#include "engine/system/native.h"

class FakeNative : public Native {
 public:
  explicit FakeNative(std::string platform = "android") : platform_(std::move(platform)) {
    use(this);
    sdkConstSaveTable().clear();  // forgets the answers of an earlier device
  }
  ~FakeNative() override {
    use(nullptr);
    sdkConstSaveTable().clear();
  }

  Result call(const std::string& className, const std::string& method, const Value& arguments,
              const std::string& signature) override {
    calls.push_back({className + "." + method, arguments, signature});
    Value answer = answers[className + "." + method];
    return answer.isNothing() ? Result{false, kNoSuchMethod} : Result{true, answer};
  }
  std::string platform() const override { return platform_; }
  void copyText(const std::string& text) override { copied = text; }
  void openAddress(const std::string& address) override { opened.push_back(address); }
  void alert(const std::string& title, const std::string& message, const std::vector<std::string>&,
             Fn<void(int)> answered) override {
    alerts.push_back(title + ": " + message);
    answerAlert = answered;
  }

  struct Call {
    std::string name;  // "Class.method"
    Value arguments;
    std::string signature;
  };
  // Returns the calls to the publisher's SDK, without those to other classes of the native side.
  std::vector<Call> sdkCalls() const {
    std::vector<Call> found = calls;
    std::erase_if(found, [](const Call& c) { return !c.name.starts_with("UserSDKManager."); });
    return found;
  }
  std::vector<Call> calls;
  Table answers;
  std::string copied;
  std::vector<std::string> opened;
  std::vector<std::string> alerts;
  Fn<void(int)> answerAlert;  // call it with the button that the player taps

 protected:
  std::string systemLanguage() const override { return "en"; }

 private:
  std::string platform_;
};
