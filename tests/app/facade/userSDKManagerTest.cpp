#include "app/facade/userSDKManager.h"

#include <gtest/gtest.h>

#include "fakeNative.h"

namespace {

TEST(UserSDKManagerTest, SpeaksEachPlatformsWay) {
  FakeNative android("android");
  userSDKManager::logEvent(TDonEvent::click_alliance_treasure, Table{{"position", 2}});
  userSDKManager::logEvent("");
  ASSERT_EQ(android.calls.size(), 1u);
  EXPECT_EQ(android.calls[0].name, "UserSDKManager.logEvent");
  EXPECT_EQ(android.calls[0].arguments[1], "click_alliance_treasure");
  EXPECT_EQ(android.calls[0].arguments[2], "%7B%22position%22%3A2%7D");

  FakeNative ios("ios");
  userSDKManager::logEvent(TDonEvent::click_alliance_treasure, Table{{"position", 2}});
  ASSERT_EQ(ios.calls.size(), 1u);
  EXPECT_EQ(ios.calls[0].arguments["data"], "{\"position\":2}");

  FakeNative desktop("mac");
  userSDKManager::report2firebase("reportAlliance");
  EXPECT_TRUE(desktop.calls.empty());
}

}  // namespace
