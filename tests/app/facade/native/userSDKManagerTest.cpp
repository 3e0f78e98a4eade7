/*
 * Checks the bridge between the game and the phone's SDK in both directions. Reports, pages and
 * events go out as native calls whose form depends on the platform, and FakeNative records them
 * for the test to read. Answers come in through callFromNative, where they update message counts
 * or open screens. Many outgoing calls also need isSDKLogin, so a test must set it before it can
 * expect them.
 */
#include "app/MyApp.h"
#include "app/common/device/sdkHooks.h"
#include "app/common/device/settings.h"
#include "app/common/panels/basePanel.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/facade/city/cityBuildings.h"
#include "app/facade/native/userSDKManager.h"
#include "app/state/base/records.h"
#include "app/state/city/cityBase.h"
#include "app/state/player/lordInfoCtrl.h"
#include "clientTest.h"

namespace {

// The login, the crash report switch and the message counts are global, so the destructor puts
// them back for the next test.
class UserSDKManagerTest : public ClientTest {
 protected:
  ~UserSDKManagerTest() override {
    userSDKManager::isSDKLogin = userSDKManager::isFabricEnable = false;
    userSDKManager::sdkMessageCount.reset();
  }
  std::vector<std::string> called(const FakeNative& phone) {
    std::vector<std::string> names;
    // "UserSDKManager." has 15 characters, so cutting them off leaves the bare method name. Calls
    // with another prefix would be cut in the wrong place.
    for (const FakeNative::Call& call : phone.calls) names.push_back(call.name.substr(15));
    return names;
  }
};

TEST_F(UserSDKManagerTest, SpeaksEachPlatformsWay) {
  FakeNative android("android");
  userSDKManager::logEvent(TDonEvent::click_alliance_treasure, Table{{"position", 2}});
  // An event without a name makes no call, which is why only two are counted below.
  userSDKManager::logEvent("");
  userSDKManager::openFeedback("Purchase", true);
  ASSERT_EQ(android.calls.size(), 2u);
  EXPECT_EQ(android.calls[0].name, "UserSDKManager.logEvent");
  EXPECT_EQ(android.calls[0].arguments[1], "click_alliance_treasure");
  // Android gets the JSON percent-encoded; iOS, below, gets the same JSON as it is.
  EXPECT_EQ(android.calls[0].arguments[2], "%7B%22position%22%3A2%7D");
  EXPECT_EQ(android.calls[1].signature, "(Ljava/lang/String;Z)V");

  FakeNative ios("ios");
  userSDKManager::logEvent(TDonEvent::click_alliance_treasure, Table{{"position", 2}});
  userSDKManager::setOnMessageListener();
  EXPECT_EQ(ios.calls[0].arguments["data"], "{\"position\":2}");
  EXPECT_EQ(ios.calls[1].name, "UserSDKManager.getUnreadMessage");
}

TEST_F(UserSDKManagerTest, PlayersReportsAndPagesNeedTheLogin) {
  using namespace userSDKManager;
  FakeNative phone("android");
  // These are five reports, four pages and two links, 11 calls in all. The order matters to the
  // indexes below: calls[4] is reportPay and calls[6] is showFAQSection.
  auto all = [] {
    reportGameUserInfo(), reportOnline(), reportReline(), reportFinishGuide(), reportPay(4.99);
    showFAQs(), showFAQSection(FAQSectionType::ALLIANCE_BUILD), showSingleFAQ(103), showSocial();
    openSDKWebLink("a"), openSDKLink("b");
  };
  all();
  EXPECT_TRUE(phone.calls.empty());
  isSDKLogin = true;
  all();
  ASSERT_EQ(phone.calls.size(), 11u);
  EXPECT_EQ(phone.calls[1].signature.back(), 'V');
  EXPECT_EQ(phone.calls[4].arguments[1], "4.99");
  EXPECT_EQ(phone.calls[6].arguments[1], "369");
}

TEST_F(UserSDKManagerTest, DesktopsHaveABrowserAndNothingElse) {
  FakeNative desktop("mac");
  // This link is dropped because nobody is logged in; loadUrlForTest opens its address without a
  // login.
  userSDKManager::openSDKLink("https://a.example");
  userSDKManager::loadUrlForTest("https://b.example");
  userSDKManager::isSDKLogin = true;
  userSDKManager::openSDKLink("https://c.example");
  userSDKManager::report2firebase("reportAlliance");
  EXPECT_EQ(desktop.opened, (std::vector<std::string>{"https://b.example", "https://c.example"}));
  EXPECT_TRUE(desktop.calls.empty());
}

TEST_F(UserSDKManagerTest, ReportsTheCastlesNewLevel) {
  int lv = gGetCastleLv();
  struct {
    int mode;
    int told;
  } cases[] = {{OPERATE_MODE::NORMAL, lv + 1}, {OPERATE_MODE::FREE, lv}};
  // Only these levels are reported. NORMAL reports the level after the current one, FREE the
  // current one: a castle of level 4 would tell 5 in NORMAL mode and nothing in FREE mode, as 4 is
  // not listed.
  constexpr int kTold[] = {3, 5, 6, 10, 11, 13, 15, 16, 19, 20, 25, 30};
  userSDKManager::isSDKLogin = true;
  for (const auto& c : cases) {
    FakeNative phone("ios");
    userSDKManager::reportCastleLevel(c.mode);
    bool isTold = std::ranges::count(kTold, c.told) > 0;
    for (const FakeNative::Call& call : phone.calls)
      if (call.name == "UserSDKManager.reportCastleLevel")
        EXPECT_EQ(call.arguments["level"], std::to_string(c.told));
    EXPECT_EQ(std::ranges::count(called(phone), "reportCastleLevel"), isTold) << c.told;
  }
}

TEST_F(UserSDKManagerTest, SomeReportsAreMadeOnceWhileTheLordIsYoung) {
  FakeNative phone("ios");
  LordBase lord = records("lordInfo")["base"];
  auto report = [] {
    userSDKManager::customReportAllSet("joinAlliancein3days", [] {
      userSDKManager::customReport2platform("joinAlliancein3days");
    });
  };
  lord.createTime(serviceFunctions::systemTime());
  report();
  report();
  ASSERT_EQ(phone.calls.size(), 1u);
  EXPECT_EQ(phone.calls[0].arguments["eventName"], "custom_reg_3day_join_ally");
  // Four days are 345600 seconds, past the three days in which these events count, so even an
  // event that was not reported before makes no call.
  lord.createTime(serviceFunctions::systemTime() - 4 * 86400);
  userSDKManager::customReport2platform("Castlelv7in3days");
  EXPECT_EQ(phone.calls.size(), 1u);
}

TEST_F(UserSDKManagerTest, OnlyTheUsualPricesAreReported) {
  FakeNative phone("ios");
  // 5.0 is not among the known prices and is skipped, so calls[1] belongs to 99.99.
  for (double price : {4.99, 5.0, 99.99}) userSDKManager::reportCustomPayInfo(price);
  ASSERT_EQ(phone.calls.size(), 2u);
  EXPECT_EQ(phone.calls[1].arguments["eventName"], "pay_99_99");
}

TEST_F(UserSDKManagerTest, CrashReportsAreForThoseWhoMayHaveThem) {
  FakeNative phone("android");
  userSDKManager::setFabricEnable(true);
  EXPECT_FALSE(userSDKManager::isFabricEnable);
  VornDConfigSet("game:IsCanFabricEnable~bool", true);
  userSDKManager::setFabricEnable(true);
  EXPECT_TRUE(userSDKManager::isFabricEnable);
  // The refused attempt above made no SDK call, so the only one comes from the attempt with the
  // switch on.
  EXPECT_EQ(phone.sdkCalls().size(), 1u);
  userSDKManager::setFabricEnable(false);
  EXPECT_FALSE(userSDKManager::isFabricEnable);
}

TEST_F(UserSDKManagerTest, CountsWhatWaitsInTheCommunity) {
  // Only the first two answers count: the third reports no success and the last cannot be parsed.
  // The second message therefore carries a msgCount of 3 + 2 = 5, of which 2 are notices.
  const char* answers[] = {R"({"msgType":"community","count":3,"success":true})",
                           R"({"msgType":"notice","count":2,"success":true})",
                           R"({"msgType":"faq","count":9,"success":false})", "no JSON"};
  for (const char* answer : answers) callFromNative("userSDKManager_sdkMessageCallBack", answer);
  std::vector<Table> told = sent("MESSAGE_MAINCITYVIEW_SHOW_COMMUNITYCENTER_MSG");
  ASSERT_EQ(told.size(), 2u);
  EXPECT_EQ(told[1]["msgCount"], 5);
  EXPECT_EQ(told[1]["noticeCount"], 2);
}

TEST_F(UserSDKManagerTest, TheNativeSideGoesOnWhenItsPanelCloses) {
  std::string log;
  auto waitFor = [&](const char* data) {
    // The comma operator appends the data to the log and then returns an empty Value.
    Function note = [&log](const Args& args) { return log += args[0].text(), Value(); };
    return userSDKManager::insertNeedCallBack2SDK(
        {{"viewName", "allianceInfoView"}, {"func", note}, {"data", data}});
  };
  EXPECT_FALSE(userSDKManager::insertNeedCallBack2SDK({{"viewName", "allianceInfoView"}}));
  EXPECT_TRUE(waitFor("a"));
  EXPECT_TRUE(waitFor("b"));
  // The second function for a view replaces the first, so "a" is never logged. A function runs for
  // one closing only, or the log would read "bb".
  for (int twice = 0; twice < 2; ++twice) open("allianceInfoView").as<basePanel>()->closePanel();
  EXPECT_EQ(log, "b");
  waitFor("c");
  // Removing all panels also discards the functions that wait for them, so "c" is not logged at
  // the next closing.
  VornDRemoveAllPanelFromManager();
  open("allianceInfoView").as<basePanel>()->closePanel();
  EXPECT_EQ(log, "b");
}

TEST_F(UserSDKManagerTest, ScreensThatTheNativeSideAsksForWaitForTheForeground) {
  // atOnce counts the calls right after the request, onReturn all calls once the app has left and
  // come back. With "@true" the screen waits for a return even if the app is in front; without it,
  // only an app in the background has to wait. Unknown and empty requests do nothing.
  struct {
    const char* asked;
    bool isInFront;
    int atOnce, onReturn;
  } cases[] = {{"openNoticeBorad", true, 1, 1},      {"openNoticeBorad@false", true, 1, 1},
               {"openNoticeBorad@true", true, 0, 1}, {"openNoticeBorad", false, 0, 1},
               {"openSesame@true", true, 0, 0},      {"", true, 0, 0}};
  for (const auto& c : cases) {
    FakeNative phone("android");
    MyApp::get().setInFront(c.isInFront);
    callFromNative("userSDKManager_SDK2ClientEventDispose", c.asked);
    EXPECT_EQ(std::ranges::count(called(phone), "openNoticeBorad"), c.atOnce) << c.asked;
    // The app returns twice, so a request that was not forgotten after its first use would be
    // counted twice.
    for (bool isInFront : {false, true, false, true}) MyApp::get().setInFront(isInFront);
    EXPECT_EQ(std::ranges::count(called(phone), "openNoticeBorad"), c.onReturn) << c.asked;
  }
}

TEST_F(UserSDKManagerTest, TheNativeSideOpensTheShopButNoEarlyAchievements) {
  callFromNative("userSDKManager_SDK2ClientEventDispose", "openGameMall");
  EXPECT_TRUE(VornDSearchPanelFromManagerByName("bagView"));
  // Level 4 is just below the castle level 5 that achievements need, so the hint appears instead.
  for (const Value& building : playerCity().getBuildList().values())
    if (building["bid"].integer() == BUILDID::CASTLE) building.table().set("lv", 4);
  callFromNative("userSDKManager_SDK2ClientEventDispose", "showAchievements");
  step(0.2);
  EXPECT_TRUE(reads("Achievements open with castle level 5."));
}

TEST_F(UserSDKManagerTest, OnlyIosIsHandedTheCallbacks) {
  FakeNative android("android");
  userSDKManager::registCallBackFunc();
  EXPECT_TRUE(android.calls.empty());
  FakeNative ios("ios");
  userSDKManager::registCallBackFunc();
  ASSERT_EQ(ios.calls.size(), 2u);
  EXPECT_EQ(ios.calls[0].arguments.table().count(), 24);
  EXPECT_EQ(ios.calls[1].name, "KTBGameCenter.registGameCenterCallBackFunc");
  // Calling the function that was handed over shows that it leads to the same counters; the "faq"
  // count arrives as serviceCount.
  ios.calls[0].arguments["messageCallBack"].call({R"({"msgType":"faq","count":3,"success":true})"});
  EXPECT_EQ(userSDKManager::sdkMessageCount->serviceCount, 3);
}

TEST_F(UserSDKManagerTest, FalseIsAnAnswerToRemember) {
  EXPECT_FALSE(userSDKManager::readFromSaveConstTable("question"));
  sdkConstSaveTable().set("question", false);
  // EXPECT_FALSE would not do here, as a key that was never saved passes it too.
  EXPECT_EQ(userSDKManager::readFromSaveConstTable("question"), Value(false));
  sdkConstSaveTable().set("question", {});
}

}  // namespace
