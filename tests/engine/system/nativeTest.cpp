#include <gtest/gtest.h>

#include "engine/base/error.h"
#include "engine/base/log.h"
#include "fakeNative.h"

namespace {

Value heard;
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

}  // namespace
