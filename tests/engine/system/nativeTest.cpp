/*
 * Checks both directions between the engine and the device: callbacks that the native side calls
 * by name, and methods that the engine calls on `Native::current()`. A `FakeNative` takes the
 * place of the current one once it is made, so the same call can be tried without and with a
 * phone.
 */
#include <gtest/gtest.h>

#include <cstdlib>
#include <string>
#include <utility>

#include "engine/base/error.h"
#include "engine/base/log.h"
#include "fakeNative.h"

namespace {

Value heard;
// Registered under its name when the program starts, before any test runs. The argument is kept
// before the throw, so `heard` is set even for "bad".
const NativeCallback callback("nativeTestCallBack", [](const Value& argument) {
  heard = argument;
  if (argument == "bad") throw Error("bad word");
});

TEST(Native, TheNativeSideCallsByName) {
  LogRecorder log;
  EXPECT_TRUE(callFromNative("nativeTestCallBack", 3));
  EXPECT_EQ(heard, 3);
  EXPECT_TRUE(callFromNative("nativeTestCallBack"));
  EXPECT_EQ(heard, Value());
  EXPECT_TRUE(log.lines().empty());
  // The result tells whether a callback of that name exists, not whether it succeeded. Its error
  // goes to the log.
  EXPECT_TRUE(callFromNative("nativeTestCallBack", "bad"));
  EXPECT_TRUE(log.has("bad word"));
  EXPECT_FALSE(callFromNative("noSuchCallBack"));
}

TEST(Native, TheDesktopHasNoMethods) {
  EXPECT_EQ(Native::current().platform(), "mac");
  EXPECT_FALSE(Native::current().call("JavaUtils", "copy").isDone);
  FakeNative phone;
  phone.answers.set("JavaUtils.copy", true);
  EXPECT_TRUE(Native::current().call("JavaUtils", "copy").isDone);
  EXPECT_EQ(Native::current().call("JavaUtils", "none").value, Native::kNoSuchMethod);
  Native::current().setLanguage("zh-CN");
  EXPECT_EQ(phone.language(), "zh-CN");
}

// For Chinese, phones name the script and desktops the country. Android uses old language codes.
TEST(Native, LanguagesAreKnownHoweverTheDeviceWritesThem) {
  const char* before = std::getenv("LANG");
  // Copied, because the setenv calls below may invalidate the pointer that getenv returned.
  const std::string kept = before ? before : "C";
  for (auto [device, code] : {std::pair{"zh_CN.UTF-8", "zh-CN"},
                              {"zh_SG.UTF-8", "zh-CN"},
                              {"zh_HK.UTF-8", "zh-TW"},
                              {"zh_Hans-HK", "zh-CN"},
                              {"zh-Hant_TW", "zh-TW"},
                              {"in_ID", "id"},
                              {"pt_BR.UTF-8", "pt"}}) {
    setenv("LANG", device, 1);
    EXPECT_EQ(Native().language(), code) << device;
  }
  setenv("LANG", kept.c_str(), 1);
}

}  // namespace
