/*
 * Checks what the client learns from a phone about its build, battery, network and tracking
 * question. A test prepares answers under the names of native methods, asks through userSDKDevice
 * or the sdkHooks, and compares the results for each platform. The channel is remembered in
 * sdkConstSaveTable, so a new answer counts only after that table is cleared.
 */
#include "app/common/device/deviceInfo.h"
#include "app/common/device/sdkHooks.h"
#include "app/common/device/settings.h"
#include "app/common/services/gameFlow.h"
#include "app/common/tabMachine/context.h"
#include "app/facade/native/userSDKDevice.h"
#include "clientTest.h"

namespace {

using namespace userSDKManager;

// capi_att_version_flag is global and one test raises it, so the destructor lowers it for the next
// test.
class UserSDKDeviceTest : public ClientTest {
 protected:
  ~UserSDKDeviceTest() override { capi_att_version_flag = false; }
};

TEST_F(UserSDKDeviceTest, APhoneIsATestBuildOnlyWhenItSaysSo) {
  EXPECT_TRUE(isBeta());
  for (const char* platform : {"android", "ios"}) {
    for (const Value& answer : {Value(), Value(false), Value(true)}) {
      FakeNative phone(platform);
      phone.answers.set("TargetConfigure.isBeta", answer);
      EXPECT_EQ(sdkHooks().isBeta(), answer.isTrue()) << platform;
      EXPECT_EQ(sdkHooks().showsErrors(), answer.isTrue()) << platform;
      // Both questions together cost one native call. As each new phone may answer differently,
      // nothing remembered from the phone before it may count.
      EXPECT_EQ(phone.calls.size(), 1u);
    }
  }
}

TEST_F(UserSDKDeviceTest, TheBuildIsAskedOnceAndTheSwitchesEachTime) {
  EXPECT_EQ(getChannel(), "mac");
  FakeNative phone("android");
  EXPECT_EQ(getChannel(), "");
  phone.answers.set("TargetConfigure.getChannel", "vantix");
  // The empty channel read above is still remembered, so the new answer has no effect until the
  // table is cleared.
  EXPECT_FALSE(isVietnamVersion());
  sdkConstSaveTable().clear();
  EXPECT_TRUE(sdkHooks().isVietnamVersion());

  EXPECT_FALSE(sdkHooks().showsErrors());
  VornDConfigSet("System:RepotrError~bool", true);
  EXPECT_TRUE(sdkHooks().showsErrors());
}

TEST_F(UserSDKDeviceTest, EachPlatformHasItsAnswers) {
  // Every device is offered the battery text "0.5", but only iOS is expected to report it: Android
  // gives 1, the Mac 0.3 and "tv" nothing.
  const struct {
    const char* platform;
    Value battery, networkType, networkState, push, info;
    bool isWifi;
  } cases[] = {{"ios", 0.5, "", 3, false, {}, true},
               {"android", 1, "", 1, 1, 7, false},
               {"mac", 0.3, "4G", 3, false, {}, true},
               {"tv", {}, {}, {}, false, {}, false}};
  for (const auto& c : cases) {
    FakeNative device(c.platform);
    device.answers.set("UserSDKManager.getBatteryLevel", "0.5");
    if (device.platform() == "ios") device.answers.set("UserSDKManager.getNetworkState", "3");
    if (device.platform() == "android")
      device.answers.set("UserSDKManager.getAppVersionInfo", R"({"code": 7})");
    EXPECT_EQ(getBatteryLevel(), c.battery) << c.platform;
    EXPECT_EQ(getNetworkType(), c.networkType) << c.platform;
    EXPECT_EQ(getNetworkState(), c.networkState) << c.platform;
    EXPECT_EQ(getIsWifi(), c.isWifi) << c.platform;
    EXPECT_EQ(getPushNotificationState(), c.push) << c.platform;
    EXPECT_EQ(getAppVersionInfo()["code"], c.info) << c.platform;
  }
}

TEST_F(UserSDKDeviceTest, NewerBuildsOfIosTellAboutTheWifi) {
  FakeNative phone("ios");
  for (const char* build : {"1021", "1022"}) {
    phone.answers.set("UserSDKManager.getAppversionAndBuild", build);
    // The std::string makes this a comparison of text; two char pointers would be compared by
    // address.
    EXPECT_EQ(VornDHasWifiFunc(), build == std::string("1022"));
  }
  callFromNative("userSDKManager_networkStateChangedBack", 3);
  EXPECT_EQ(sent("MESSAGE_MAIN_SCENE_NETWORK_STATE_CHANGE").size(), 1u);
}

TEST_F(UserSDKDeviceTest, FlowsWaitForTheQuestionAboutTracking) {
  FakeNative phone("ios");
  phone.answers.set("UserSDKManager.isATTInitialized", false);
  int settled = 0;
  // s1 calls the tracking question as s2, so s3, which counts, is reached only when that call has
  // ended.
  const Tab waiting{{"s1", [](Context& c) { c.call(tabInitAtt(), "s2"); }},
                    {"s3", [&](Context&) { ++settled; }}};
  g_gameFlow::getObject()->call(waiting, "never asked");
  EXPECT_EQ(settled, 1);
  capi_att_version_flag = true;
  g_gameFlow::getObject()->call(waiting, "asked");
  // With the flag lowered, the flow went straight through despite the answer false. Now a whole
  // second passes without progress, and only the answer true lets it go on.
  step(1);
  EXPECT_EQ(settled, 1);
  phone.answers.set("UserSDKManager.isATTInitialized", true);
  step(0.1);
  EXPECT_EQ(settled, 2);
}

}  // namespace
