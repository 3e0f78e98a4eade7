// Logging in with the platform's account, and what its SDK reports later.
#include <algorithm>
#include <chrono>
#include <thread>

#include "app/MyApp.h"
#include "app/common/device/sdkHooks.h"
#include "app/common/language/i18n.h"
#include "app/common/services/gameFlow.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/facade/account/sdkAccount.h"
#include "app/facade/city/buildLevel.h"
#include "app/facade/native/userSDKManager.h"
#include "app/state/overall/gametop.h"
#include "app/state/overall/serverproxy.h"
#include "gameTest.h"

namespace {

constexpr const char* kAccount = R"({"user":"u17","deviceId":"d1","authId":"secret"})";

// Runs logins against a fake phone. A test calls `begin` and then plays the platform's part by
// sending the callbacks itself, or calls `play` to be in the game at once.
class SdkAccountTest : public GameTest {
 protected:
  // Leaves out the start of the base class, so that a test can create its phone before the login
  // looks for a platform.
  void SetUp() override {}
  // The flag belongs to the whole program and would make the next test start as logged in.
  ~SdkAccountTest() override { userSDKManager::isSDKLogin = false; }
  std::vector<std::string> called(const FakeNative& phone) {
    std::vector<std::string> names;
    // Cuts off "UserSDKManager.", which has 15 characters. A shorter name would make `substr`
    // throw.
    for (const FakeNative::Call& call : phone.sdkCalls()) names.push_back(call.name.substr(15));
    return names;
  }
  // Runs frames until the login has asked the phone. Other threads need time to read pictures
  // before that.
  void waitForPlatform(const FakeNative& phone) {
    // Each round moves the game by a 60th of a second but sleeps a real millisecond for the other
    // threads. The limit of 20000 rounds keeps a login that never asks from hanging the test; the
    // check below then fails.
    for (int i = 0; i < 20000 && !std::ranges::count(called(phone), "login"); ++i) {
      step(1.0 / 60);
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    EXPECT_EQ(std::ranges::count(called(phone), "login"), 1) << phone.platform();
  }
};

TEST_F(SdkAccountTest, APhonesPlayerComesInWhenThePlatformKnowsHim) {
  for (const char* platform : {"android", "ios"}) {
    FakeNative phone(platform);
    begin({.isPlayed = true});
    waitForPlatform(phone);
    EXPECT_TRUE(isShown("LoadingBar_login")) << "nobody has answered";
    // An answer that isn't JSON must neither let the player in nor end the waiting.
    callFromNative("userSDKManager_sdkLoginCallBack", "no account");
    step(1);
    EXPECT_TRUE(isShown("LoadingBar_login"));

    callFromNative("userSDKManager_sdkLoginCallBack", kAccount);
    waitForGame();
    EXPECT_EQ(serverproxy::token().user, "u17");
    EXPECT_EQ(serverproxy::token().authId, "secret") << "an id alone proves nothing";
    EXPECT_EQ(sdkHooks().deviceId(), "d1");
    EXPECT_GE(userSDKManager::timeInfo()["t_sdk"]["tend"].num(),
              userSDKManager::timeInfo()["t_sdk"]["tbegin"].num());
    // Both reports are expected once per login, but the first has a longer name on iOS. The names
    // are compared as `std::string`, since `==` on two `const char*` would compare addresses.
    for (const char* report : {"reportGameUserInfo", "reportOnline"})
      EXPECT_EQ(
          std::ranges::count(called(phone), platform == std::string("ios") &&
                                                    report == std::string("reportGameUserInfo")
                                                ? "reportGameUserInfoWithData"
                                                : report),
          1);
    // The end of a castle upgrade has to cause a report of the level. It is looked for as the
    // newest call, so nothing else may call the phone in between.
    VornDSendMessage("MESSAGE_SERVER_MAINCITYVIEW_BUILDINFO_QUEUE_END",
                     {{"bid", BUILDID::CASTLE}, {"optype", BUILD_OPERATE_TYPE::UPGRADE}});
    EXPECT_EQ(called(phone).back(), "reportCastleLevel") << "of level " << gGetCastleLv();
    userSDKManager::showUserCenter();
    EXPECT_EQ(called(phone).back(), "showUserCenter") << "its pages are open now";
  }
}

TEST_F(SdkAccountTest, ADesktopsPlayerIsKnownAndHasNoPages) {
  play();
  // No phone exists here, so the login takes a fixed user and the SDK never counts as logged in.
  EXPECT_EQ(serverproxy::token().user, "desktop");
  EXPECT_FALSE(userSDKManager::isSDKLogin);
}

TEST_F(SdkAccountTest, APlayerWhoGetsNoAnswerMayTryAgain) {
  FakeNative phone("ios");
  begin({.isPlayed = true});
  waitForPlatform(phone);
  // After 65 s without an answer the player is asked whether to try again. Agreeing sends a second
  // request, which is why "login" is counted twice below.
  step(65);
  ASSERT_TRUE(isShown("Button_yes"));
  tap("Button_yes");
  EXPECT_EQ(std::ranges::count(called(phone), "login"), 2);
  callFromNative("userSDKManager_sdkLoginCallBack", kAccount);
  waitForGame();
}

TEST_F(SdkAccountTest, ALateAnswerNeedsNoOtherTry) {
  FakeNative phone("ios");
  begin({.isPlayed = true});
  waitForPlatform(phone);
  step(65);
  ASSERT_TRUE(isShown("Button_yes"));
  // The answer to the first request arrives while the question is still open. It must be accepted,
  // and the question must close by itself.
  callFromNative("userSDKManager_sdkLoginCallBack", kAccount);
  waitForGame();
  EXPECT_FALSE(reads(i18n("login_no_answer")));
}

TEST_F(SdkAccountTest, LaterNewsOfTheAccount) {
  using namespace userSDKManager;
  begin();
  // The rows build on each other, since each starts from what the one before left. An info change
  // with `authId` alone is ignored. A password update needs the `user` field, even an empty one,
  // and then replaces only `authId`: the third row turns "b d 1" into "b d 3", the fourth changes
  // nothing.
  const struct {
    const char *callback, *answer, *known;
  } cases[] = {
      {"userSDKManager_sdkUserInfoChangeCallBack", R"({"user":"b","deviceId":"d","authId":"1"})",
       "b d 1"},
      {"userSDKManager_sdkUserInfoChangeCallBack", R"({"authId":"2"})", "b d 1"},
      {"userSDKManager_sdkUpdatePasswordCallBack", R"({"user":"","authId":"3"})", "b d 3"},
      {"userSDKManager_sdkUpdatePasswordCallBack", R"({"authId":"4"})", "b d 3"},
      {"userSDKManager_sdkUpdatePasswordCallBack", "no JSON", "b d 3"},
  };
  for (const auto& c : cases) {
    callFromNative(c.callback, c.answer);
    EXPECT_EQ(*userid + " " + *deviceId + " " + *authId, c.known) << c.answer;
  }
}

TEST_F(SdkAccountTest, AReloadLogsOutAndABindingIsTold) {
  // `waits` tells whether a reload that arrives in the background logs out only when the app is in
  // front again. Android waits, iOS logs out at once.
  const struct {
    const char* platform;
    bool waits;
  } cases[] = {{"android", true}, {"ios", false}};
  for (const auto& c : cases) {
    // Each round needs a new login, because the one before ended logged out. The phone is created
    // afterwards, so this login doesn't wait for a platform's answer.
    play();
    FakeNative phone(c.platform);
    MyApp::get().setInFront(false);
    callFromNative("UserSDKManager_SdkBindCallBack");
    // The news of a binding is held back in the background and sent exactly once when the app
    // returns.
    EXPECT_TRUE(sent("MESSAGE_LORDINFO_BIND_AWARD").empty());
    MyApp::get().setInFront(true);
    EXPECT_EQ(sent("MESSAGE_LORDINFO_BIND_AWARD").size(), 1u);
    MyApp::get().setInFront(false);
    callFromNative("userSDKManager_sdkReloadCallBack");
    EXPECT_EQ(gametop::isLoggedIn(), c.waits) << c.platform;
    MyApp::get().setInFront(true);
    EXPECT_FALSE(gametop::isLoggedIn());
  }
}

TEST_F(SdkAccountTest, EachPlatformIsAskedInItsWay) {
  using namespace userSDKManager;
  begin();
  for (const char* platform : {"android", "ios", "mac"}) {
    FakeNative phone(platform);
    const bool isPhone = platform != std::string("mac");
    // The phone has no answers yet, and a question without an answer must count as no.
    EXPECT_FALSE(isAccountBound());
    EXPECT_FALSE(showAccountDeletedHintDialog());
    phone.answers = {{"UserSDKManager.isAccountBound", true},
                     {"UserSDKManager.returnAccountBindType", true},
                     {"UserSDKManager.showAccountDeletedHintDialog", ""}};
    phone.calls.clear();
    EXPECT_EQ(isAccountBound(), isPhone);
    EXPECT_EQ(showAccountDeletedHintDialog(), isPhone);
    EXPECT_EQ(returnAccountBindType(platformType::google), isPhone);
    if (isPhone) {
      const Value& given = phone.calls.back().arguments;
      // iOS gets its arguments by name, Android as a list by place. `back()` is the right call
      // only because the bind type was asked last.
      EXPECT_EQ(phone.platform() == "ios" ? given["platform"] : given[1], "google");
    }
    phone.calls.clear();
    // Until the SDK has logged in, these requests must not reach the phone at all. Afterwards each
    // of the five functions makes one call on a phone and none on a desktop.
    isSDKLogin = false;
    showUserCenter(), showSwitchAccountView(), showNewAccountView(), initADs();
    EXPECT_TRUE(phone.calls.empty()) << "before the login";
    isSDKLogin = true;
    showUserCenter(), showSwitchAccountView(), showNewAccountView(), initADs(), showBindView();
    EXPECT_EQ(phone.calls.size(), isPhone ? 5u : 0u);
  }
}

}  // namespace
