/*
 * Tests the services that stand between the game and the phone: device facts, notices, the
 * clipboard, the motion sensor and queues of functions. `FakeNative` plays the phone for as long
 * as it exists and records the calls made to it; without one, the desktop's own answers apply. The
 * tables, hooks and hub are shared by the whole program, so the tests clear or restore what they
 * change.
 */
#include <gtest/gtest.h>

#include "app/common/device/deviceInfo.h"
#include "app/common/device/phoneServices.h"
#include "app/common/services/ShackModule.h"
#include "app/common/services/shakeOffsetModule.h"
#include "app/common/tables/uiDeque.h"
#include "engine/scene/stage.h"
#include "fakeNative.h"

namespace {

TEST(PhoneServices, FactsAreAskedOnce) {
  sdkConstSaveTable().clear();
  {
    FakeNative phone("ios");
    EXPECT_EQ(VornDGetDeviceModel(), Value());  // without an answer, the phone is asked again
    phone.answers.set("ObjcUtils.getDeviceModel", "P 7");
    EXPECT_EQ(VornDGetDeviceModel(), "P 7");
    EXPECT_EQ(VornDGetDeviceModel(), "P 7");
    // Three questions but two calls: the first had no answer and wasn't kept, the second was, and
    // the third was met from the table.
    EXPECT_EQ(phone.calls.size(), 2u);
  }
  sdkConstSaveTable().clear();
  DeviceInfo info = VornDGetDeviceInfo();
  EXPECT_EQ(info.model, "macosx");
  EXPECT_EQ(info.platform, "mac");
  EXPECT_EQ(info.deviceId, "");
  // A platform without a carrier service gets a fixed text.
  FakeNative other("tv");
  EXPECT_EQ(VornDGetCarrier(), "[no Carrier]");
  sdkConstSaveTable().clear();
}

TEST(PhoneServices, NoticesAndClipboard) {
  const SdkHooks before = sdkHooks();
  sdkHooks().checkNoticeTime = {};
  Notification sent;
  sdkHooks().addNotification = [&](const Notification& notification) { sent = notification; };
  // The time is rounded up to whole seconds, from 3599.2 to 3600.
  VornDAddNotice(3599.2, "queue", "done", true);
  EXPECT_EQ(sent.fireData, "3600");
  EXPECT_TRUE(sent.isCoverOld);
  // This hook may move a notice: 10 seconds become 70.
  sdkHooks().checkNoticeTime = [](double seconds) { return seconds + 60; };
  VornDAddNotice(10, "queue", "done");
  EXPECT_EQ(sent.fireData, "70");
  sdkHooks() = before;

  FakeNative phone;
  VornDCopyText({});
  EXPECT_TRUE(phone.calls.empty());
  VornDCopyText("abc");
  EXPECT_EQ(phone.calls[0].name, "JavaUtils.copy");
  EXPECT_EQ(phone.calls[0].arguments[1], "abc");
}

TEST(ShakeOffsetModule, TheSensorIsOnWhileSomebodyListens) {
  shakeOffsetModule& hub = shakeOffsetModule::getInstance();
  double x = 0;
  int first = 0;
  hub.addHandl([&](const Acceleration&) { ++first; }, "test");  // no scene: the sensor stays off
  Stage::get().enterScene(make<Node>("scene"));
  // The same key replaces the earlier handler, which is why `first` stays 0.
  hub.addHandl([&](const Acceleration& a) { x = a.x; }, "test");
  AccelerometerLayer* layer = hub.getShackPanel();
  ASSERT_TRUE(layer);
  // Running again must not add a second layer to the scene.
  hub.run();
  EXPECT_EQ(Stage::get().scene()->children().size(), 1u);
  layer->hear({0.01, -0.02, -0.98});
  // Handlers get the reading multiplied by 1000: 0.01 becomes 10.
  EXPECT_DOUBLE_EQ(x, 10);
  EXPECT_EQ(first, 0);
  hub.delHandl("test");
  // Removing the last handler doesn't switch the sensor off at once; the next reading does,
  // without reaching anybody.
  EXPECT_TRUE(layer->isAccelerometerEnabled());
  layer->hear({1, 0, 0});
  EXPECT_DOUBLE_EQ(x, 10);
  EXPECT_FALSE(layer->isAccelerometerEnabled());

  int shakes = 0;
  ShackModule::init([&] { ++shakes; }, "screen");
  // Four strong readings and a weaker one make two shakes, since readings that follow closely
  // count as one.
  for (double time : {0.0, 0.1, 0.2, 2.0}) layer->hear({0, 2, 0, time});
  layer->hear({0, 1, 0, 4});
  EXPECT_EQ(shakes, 2);
  ShackModule::remove("screen");
  Stage::get().enterScene(nullptr);
}

TEST(UiDeque, FunctionsRunInTheirLine) {
  std::string ran;
  auto add = [&](const char* key, const char* name) {
    return VornDAddFunQueue(key, [&ran](const Args& args) { return Value(ran += args[0].text()); },
                            {name});
  };
  // Adding returns the length of the line with that key.
  EXPECT_EQ(add("a", "1"), 1);
  EXPECT_EQ(add("b", "x"), 1);
  EXPECT_EQ(add("a", "2"), 2);
  // Each check runs the next function of the line, and is false once the line is empty.
  EXPECT_TRUE(VornDCheckFunQueue("a"));
  EXPECT_TRUE(VornDCheckFunQueue("a"));
  EXPECT_FALSE(VornDCheckFunQueue("a"));
  // Drops the waiting function without running it, so "x" never appears in `ran`.
  VornDDelFunQueue("b");
  EXPECT_FALSE(VornDCheckFunQueue("b"));
  EXPECT_EQ(ran, "12");
}

}  // namespace
