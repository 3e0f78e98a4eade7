// What each platform's native side is asked, and what its answers do.
#include <algorithm>

#include "app/common/device/phoneServices.h"
#include "app/common/device/settings.h"
#include "app/common/language/i18n.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/services/gameFlow.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/facade/account/sdkAccount.h"
#include "app/facade/native/achievementModule.h"
#include "app/facade/native/avatars.h"
#include "app/facade/native/deepLinkingModule.h"
#include "app/facade/native/fabric.h"
#include "app/facade/native/facebookFriendModule.h"
#include "app/facade/native/multiClientInitialize.h"
#include "app/facade/native/notificationDefine.h"
#include "app/facade/native/notificationManager.h"
#include "app/facade/native/sharing.h"
#include "app/facade/native/userSDKDevice.h"
#include "app/facade/native/userSDKManager.h"
#include "app/facade/native/workNotices.h"
#include "app/realm/shared/queues.h"
#include "app/scene/nativeStart.h"
#include "app/state/city/queueCtrl.h"
#include "app/state/overall/gametop.h"
#include "clientTest.h"
#include "engine/system/digest.h"
#include "engine/system/files.h"
#include "engine/system/json.h"

namespace {

class NativeServicesTest : public ClientTest {
 protected:
  // These values belong to the module and not to the test, so a test that switches something on
  // would otherwise change the next one.
  ~NativeServicesTest() override {
    userSDKManager::isSDKLogin = userSDKManager::isFabricEnable = false;
    userSDKManager::avatarDiyCfg = {};
  }

  // "Class.method(arguments)" for each call since the last query, except those about the build.
  static std::string asked(FakeNative& phone) {
    std::string all;
    // Takes the calls out of the phone and leaves its list empty, so each query sees only what
    // came after the one before. A test also calls this just to throw away the calls of its
    // preparation.
    for (const FakeNative::Call& call : std::exchange(phone.calls, {})) {
      if (call.name.starts_with("TargetConfigure.")) continue;
      all += (all.empty() ? "" : " ") + call.name + "(" +
             (call.arguments.isNothing() ? "" : json::write(call.arguments)) + ")";
    }
    return all;
  }
};

// ---- requests to the native side

TEST_F(NativeServicesTest, EachPlatformIsAskedInItsOwnWords) {
  // The native side gets the full path of a shared picture, which depends on the machine. Writing
  // it as JSON adds the quotes and escapes that the expected texts need.
  const std::string folder = files::writablePath("a.png");
  const std::string path = json::write(folder);
  // Android takes its arguments as a list, where the order matters, and iOS as a table with names.
  // An empty text means that nothing may be called on that platform. The functions capture
  // nothing, so they fit a plain function pointer.
  const struct {
    void (*ask)();
    std::string android, ios;
  } cases[] = {
      {[] { userSDKManager::shareFacebookLinkContent("u"); },
       R"(UserSDKManager.shareFacebookLinkContent(["u"]))",
       R"(UserSDKManager.shareFacebookLinkContent({"contentUrl":"u"}))"},
      {[] { userSDKManager::sendTwitter("hi"); }, R"(AchievementModule.sendTwitter(["hi"]))",
       R"(KTBGameCenter.sendTwitter({"contentText":"hi"}))"},
      {[] { userSDKManager::openWithFacebook("fb", "w"); },
       R"(AchievementModule.openWithFacebook(["fb","w"]))",
       R"(KTBGameCenter.openWithFacebook({"scheme":"fb","webUrl":"w"}))"},
      {[] { userSDKManager::commonShare("hi", "a.png"); },
       "AchievementModule.shareImages([\"hi\"," + path + "])",
       "KTBGameCenter.shareImages({\"word\":\"hi\",\"path\":" + path + "})"},
      {[] { userSDKManager::saveShareImage("a.png"); },
       "AchievementModule.copyToPicturesDoucument([" + path + ",\"a.png\"])",
       "KTBGameCenter.copyToPicturesDoucument({\"path\":" + path + ",\"fileName\":\"a.png\"})"},
      {[] { userSDKManager::popSelectAvatarMenu(); }, "UserSDKManager.popSelectAvatarMenu()",
       "UserSDKManager.popSelectAvatarMenu({})"},
      {[] { userSDKManager::updateColdDownTime(); }, "UserSDKManager.getAvatarLastTime()",
       "UserSDKManager.getAvatarLastTime({})"},
      {[] { userSDKManager::downloadBigAvatar("a"); }, R"(UserSDKManager.downloadBigAvatar(["a"]))",
       R"(UserSDKManager.downloadBigAvatar({"url":"a"}))"},
      {[] { userSDKManager::pickAvatar(); }, "", ""},  // nothing is called before the SDK's login
      {[] { achievementModule::unlockAchi("x"); }, R"(AchievementModule.unlockAchi(["x"]))",
       R"(KTBGameCenter.unlockAchievement({"pid":"x","percent":"100"}))"},
      {[] { achievementModule::showAchiBoard(); }, "AchievementModule.showGoogleAchi()",
       "KTBGameCenter.openGameCenter({})"},
      {[] { achievementModule::upLoadList(); },
       R"(AchievementModule.upDateGoogleAchiList(["castle_15,castle_10,castle_05,monsters_10"]))",
       R"(KTBGameCenter.unlockAchievement({"pid":"castle_15","percent":"100"}) )"
       R"(KTBGameCenter.unlockAchievement({"pid":"castle_10","percent":"100"}) )"
       R"(KTBGameCenter.unlockAchievement({"pid":"castle_05","percent":"100"}) )"
       R"(KTBGameCenter.unlockAchievement({"pid":"monsters_10","percent":"100"}))"},
      {[] { facebookFriendModule::getJoinedFriends(); }, "AchievementModule.getFBJoinedFriends()",
       "KTBGameCenter.getFBJoinedFriends({})"},
      {[] { facebookFriendModule::getFBAllFriends(true); }, "AchievementModule.getFBNextFriends()",
       "KTBGameCenter.getFBNextFriends({})"},
      {[] { facebookFriendModule::call4HelpFB("help", "1,2"); },
       R"(AchievementModule.call4HelpFB(["help","1,2"]))",
       R"(KTBGameCenter.call4HelpFB({"message":"help","friendsList":"1,2"}))"},
      {[] { notificationManager::registerNotification(); }, "",
       "NotificationHelper.registerNotificationByClient({})"},
      {[] { VornDAddNotice(59.2, "NOTIFICATION_LOCAL_HOSPITAL", "healed", true, true, 2); },
       R"(JavaUtils.removeNotify([1010]) )"
       R"(JavaUtils.addNotify(["test title","healed","60",1010,0]))",
       R"(NotificationHelper.removeNotificationByClient({"key":"1010"}) )"
       R"(NotificationHelper.addNotificationByClient({"firedate":"60","key":"1010",)"
       R"("message":"healed","isReaptUnitDay":true}))"},
      {[] { VornDAddNotice(60, "NOTIFICATION_OF_NOTHING", "?"); }, "", ""},
      {[] {
         // The type of the value chooses the native method: a whole number goes to the one for
         // integers, a text to the one for strings. A truth value, as in the last of the three
         // cases, has neither and is dropped.
         fabric::postEvent2Fabric({{"eventName", "e"}, {"key", "k"}, {"value", 3}});
       },
       R"(UserSDKManager.postEvent2FabricByIntValue(["e","k",3]))",
       R"(UserSDKManager.postEvent2FabricByIntValue({"eventName":"e","key":"k","value":3}))"},
      {[] {
         fabric::postEvent2Fabric({{"eventName", "e"}, {"key", "k"}, {"value", "v"}});
       },
       R"(UserSDKManager.postEvent2FabricByStringValue(["e","k","v"]))",
       R"(UserSDKManager.postEvent2FabricByStringValue({"eventName":"e","key":"k","value":"v"}))"},
      {[] {
         fabric::postEvent2Fabric({{"eventName", "e"}, {"key", "k"}, {"value", true}});
       },
       "", ""},
      {[] { deepLinking::req4Link(); }, "JavaUtils.post2clientAppLink()",
       "KTBGameCenter.callBack2ClientDeepLinking({})"},
  };
  setTimeZone("UTC");
  // Notices that would fall in the night are moved to the morning. A fixed noon in a fixed time
  // zone keeps the notice a minute ahead where it is, so the seconds in the expected texts hold
  // wherever the test runs.
  clock_.setTime(1700049600);  // noon
  for (const char* platform : {"android", "ios", "mac"}) {
    FakeNative phone(platform);
    for (const auto& c : cases) {
      c.ask();
      // The list is taken anew after every request, so each comparison covers one row only. A
      // desktop must make none of these calls.
      EXPECT_EQ(asked(phone), platform == std::string("android") ? c.android
                              : platform == std::string("ios")   ? c.ios
                                                                 : "")
          << platform;
    }
  }
  setTimeZone("");
}

// ---- sharing

TEST_F(NativeServicesTest, WhatBecameOfAShareIsTold) {
  // The native side answers with a number or with a word, and both must mean the same. An unknown
  // outcome, 3, counts as a success; other numbers, other words and no value at all send no
  // message.
  const struct {
    Value result;
    const char* told;  // how the names of the Facebook and WhatsApp messages end
  } cases[] = {{0, "success"}, {"success", "success"}, {1, "fail"},    {"fail", "fail"},
               {2, "cancel"},  {"cancel", "cancel"},   {3, "success"}, {"unknown", "success"},
               {7, ""},        {"nonsense", ""},       {Value(), ""}};
  for (const auto& c : cases) {
    forget();
    callFromNative("userSDKManager_sdkFaceBookShareCallBack", c.result);
    callFromNative("userSDKManager_sdkWhatsAppShareCallBack", c.result);
    const std::string told = c.told;
    // A comparison gives 0 or 1, so this asks for exactly one message of the kind that fits and
    // none of the others.
    EXPECT_EQ(sent("MESSAGE_FACEBOOK_SHARE_SUCCESS").size(), told == "success") << c.result.text();
    EXPECT_EQ(sent("MESSAGE_FACEBOOK_SHARE_FAIL").size(), told == "fail");
    EXPECT_EQ(sent("MESSAGE_FACEBOOK_SHARE_CANCEL").size(), told == "cancel");
    EXPECT_EQ(sent("MESSAGE_WHATSAPP_SHARE_SUCCESS").size(), told == "success");
    EXPECT_EQ(sent("MESSAGE_WHATSAPP_SHARE_FAIL").size(), told == "fail");
    EXPECT_EQ(sent("MESSAGE_WHATSAPP_SHARE_CANCEL").size(), told == "cancel");
  }
}

TEST_F(NativeServicesTest, APlayerWhoRefusesAccessToPhotosIsOfferedTheSettings) {
  FakeNative phone("ios");
  // The first refusal leads to no question. Only the second kind brings up the button that leads
  // to the phone's settings.
  callFromNative("userSDKManager_commonShare_callBack", "SmallDeny");
  step(0.5);
  EXPECT_FALSE(isShown("Button_yes"));
  callFromNative("userSDKManager_commonShare_callBack", "BigDeny");
  step(0.5);
  tap("Button_yes");
  EXPECT_EQ(phone.sdkCalls().back().name, "UserSDKManager.gotoSetting");
  // The answer is also passed on as it came, so that the screen which asked for the share can
  // react.
  EXPECT_EQ(sent("MESSAGE_TOP_COMMON_SHARE_BACK").back()["result"], "BigDeny");
}

// ---- portraits

TEST_F(NativeServicesTest, TheNextPortraitWaitsAsLongAsItsReviewSays) {
  // The waits are in seconds: 259200 are three days and 604800 are seven. Builds for testing use
  // far shorter ones for the same status.
  const struct {
    int status;
    double wait, inTestBuilds;
  } cases[] = {{10, 259200, 30}, {20, 259200, 30}, {30, 604800, 70}, {40, 0, 0}};
  EXPECT_EQ(userSDKManager::getAvatarLastTime().seconds, 0);
  for (const bool isBeta : {false, true}) {
    FakeNative phone("android");
    phone.answers.set("TargetConfigure.isBeta", isBeta);
    for (const auto& c : cases) {
      // The portrait was sent ten seconds ago, so ten are already gone from the wait: 259200
      // becomes 259190, and 30 becomes 20. With status 40 there is no wait, and the result is -10
      // and not 0, so callers must take any value up to 0 as ready.
      const double uploadTime = serviceFunctions::systemTime() - 10;
      callFromNative("userSDKManager_getAvatarLastTimeCallBack",
                     json::write(Table{{"status", c.status}, {"uploadTime", uploadTime}}));
      EXPECT_EQ(userSDKManager::getAvatarLastTime().seconds,
                (isBeta ? c.inTestBuilds : c.wait) - 10);
      EXPECT_EQ(userSDKManager::getAvatarLastTime().status, c.status);
    }
  }
  // Four statuses in each of two kinds of build, with one message for every answer.
  EXPECT_EQ(sent("MESSAGE_LORDINFO_AVATAR_UPDATE").size(), 8u);
}

TEST_F(NativeServicesTest, AnUploadIsToldAsItWent) {
  // The callback tells whether a portrait was picked, and the answer inside it whether the upload
  // worked. An answer that can't be read shows no tip and counts neither as success nor as
  // failure.
  const struct {
    const char *callback, *answer;
    int succeeded, failed;
    const char* tip;
  } cases[] = {
      {"Success", R"({"isSuccess":true,"status":10,"uploadTime":5})", 1, 0,
       "Your portrait was sent"},
      {"Success", R"({"isSuccess":false})", 0, 1, "couldn't be sent"},
      {"Success", "no JSON", 0, 0, ""},
      {"Failed", "{\"code\":1}", 0, 0, "No portrait was chosen"},
      {"Failed", "no JSON", 0, 0, ""},
  };
  for (const auto& c : cases) {
    begin();
    callFromNative(std::string("userSDKManager_popSelectAvatarMenu") + c.callback, c.answer);
    step(0.3);
    EXPECT_EQ(sent("MESSAGE_LORDINFO_AVATAR_UPLOAD_SUCCESS").size(), c.succeeded) << c.answer;
    EXPECT_EQ(sent("MESSAGE_LORDINFO_AVATAR_UPLOAD_FAILED").size(), c.failed) << c.answer;
    // Sent in every case, even after an unreadable answer, so a screen that shows the portrait can
    // count on it.
    EXPECT_EQ(sent("MESSAGE_LORDINFO_AVATAR_UPDATE").size(), 1u);
    // Where no tip is expected, the search leaves out the first letter, so it finds the word with
    // a capital and without.
    EXPECT_TRUE(*c.tip ? reads(c.tip) : !reads("ortrait")) << c.answer;
  }
}

TEST_F(NativeServicesTest, BigPortraitsAreKeptUnderTheNameOfTheSmallOne) {
  // The answer holds the picture's address and the stored file, with a separator between them. The
  // key comes from the address: doubled slashes become one, a slash is put in front, and the file
  // name gets the size of the small portrait, so a//b/c.png becomes /a/b/108x108_c.png. Without
  // the separator there is no key.
  const std::pair<const char*, const char*> cases[] = {
      {"a//b/c.png@avatar_split@/tmp/c.png", "/a/b/108x108_c.png"},
      {"/c.png@avatar_split@/tmp/c.png", "/108x108_c.png"},
      {"false", ""},
      {"no file", ""}};
  for (const auto& [answer, key] : cases) {
    forget();
    callFromNative("userSDKManager_downloadBigAvatarCallBack", answer);
    // A message is expected for failures too; at() throws if none was sent.
    const Table told = sent("MESSAGE_LORDINFO_BIG_HEAD").at(0);
    EXPECT_EQ(told["avatar"].text(), key);
    EXPECT_EQ(told["ret"], *key != 0);
  }
}

// ---- notices

TEST_F(NativeServicesTest, AllNoticesAreRemovedWhateverTheirRun) {
  FakeNative phone("android");
  // Clears what earlier tests may have noted, so that the list below holds just the one notice
  // added next.
  notificationManager::removeAllNotification();
  notificationManager::addNotification({"5", "NOTIFICATION_LOCAL_PET", "!"});
  asked(phone);
  // This phone doesn't have `removeAllServerAndClientNotify`, so only the notices of this run are
  // named.
  notificationManager::removeAllNotification();
  EXPECT_EQ(asked(phone),
            R"(JavaUtils.removeAllServerAndClientNotify() JavaUtils.removeAllNotify(["[1036]"]))");
  // Giving an answer makes the method exist on this phone. From then on the notices of earlier
  // runs can be removed as well, so the call names every kind and not only the one added here.
  phone.answers.set("JavaUtils.removeAllServerAndClientNotify", "");
  notificationManager::addNotification({"5", "NOTIFICATION_LOCAL_PET", "!"});
  asked(phone);
  notificationManager::removeAllNotification();
  // The list of ids travels as a text inside the arguments, so it has to be parsed a second time.
  const Table ids = json::parse(phone.calls.back().arguments[1].text()).table();
  EXPECT_EQ(ids.size(), 42) << "all kinds";
}

TEST_F(NativeServicesTest, NobodyIsWokenAtNight) {
  setTimeZone("UTC");
  constexpr double kNoon = 1700049600, kHour = 3600;
  clock_.setTime(kNoon);
  // Hours from noon, as asked for and as granted. 10.9 hours lead to 22:54 and stay; 11 lead to
  // 23:00 and are moved to 20, which is 8:00 the next morning. From 8:00 on, times are kept again,
  // as 21 shows.
  const std::pair<double, double> cases[] = {{5, 5},     {10.9, 10.9}, {11, 20}, {14, 20},
                                             {19.9, 20}, {20, 20},     {21, 21}};
  for (auto [hours, told] : cases)
    EXPECT_EQ(notificationManager::checkTime(hours * kHour), told * kHour) << hours;
  setTimeZone("");
}

TEST_F(NativeServicesTest, WhatEndsWhileTheGameIsAwayIsTold) {
  setTimeZone("UTC");  // a time zone in which it is still day
  FakeNative phone("android");
  queues::start(gQueueTypeDef::barracks_queue, 600);
  queues::start(gQueueTypeDef::frotress_queue, 300);
  workNotices::schedule();
  // The calls are kept as one text because each queue is looked for on its own, in whatever order
  // they were made. The seconds in each notice are those its queue was started with.
  const std::string told = asked(phone);
  for (const char* notice : {R"("Your new soldiers are ready.","600",1006)",
                             R"("Your new traps are ready.","300",1007)"})
    EXPECT_NE(told.find(notice), told.npos) << told;
  // Coming back from the background and starting afresh must both withdraw the notice. Since
  // asked() empties the list, the second way can't pass on the calls of the first.
  for (void (*comeBack)() : {&resumeNativeServices, &startNativeServices}) {
    comeBack();
    EXPECT_NE(asked(phone).find("JavaUtils.removeNotify([1006])"), std::string::npos);
  }
  setTimeZone("");
}

TEST_F(NativeServicesTest, OnlyWhoHasNoticesOffIsAsked) {
  for (const bool isOn : {true, false}) {
    begin();
    FakeNative phone("android");
    phone.answers.set("UserSDKManager.isNotificationEnabled", isOn);
    callTabOnStage(userSDKManager::tabPromptOpenNotification(), "prompt");
    step(0.5);
    // Nothing is asked of a player whose notices are on, so that round ends here; there would be
    // no button to tap.
    ASSERT_EQ(isShown("Button_yes"), !isOn);
    if (isOn) continue;
    tap("Button_yes");
    step(0.5);
    EXPECT_EQ(phone.sdkCalls().back().name, "UserSDKManager.enableNotification");
  }
}

// ---- links

TEST_F(NativeServicesTest, LinksLeadToScreensAndNowhereElse) {
  // The scheme and the word after it must fit exactly, and the next part names the screen in small
  // letters. Further parts and the arguments don't change which screen opens, and a line break at
  // the end does no harm. Anything else opens nothing.
  const std::pair<const char*, const char*> cases[] = {
      {"game://open/shop?id=5&tab=2", "bagView.initShowBtn(false)"},
      {"game://open/shop/more?id=5", "bagView.initShowBtn(false)"},
      {"game://open/mails\n", "mailView.initWithData()"},
      {"game://open/events", "eventUIShowView"},
      {"game://open", ""},
      {"game:/open/shop", ""},
      {"other://open/shop", ""},
      {"game://open/Shop", ""},
      {"://", ""},
      {"?", ""},
  };
  for (const auto& [link, screen] : cases) {
    begin();
    FakeNative phone("ios");
    callFromNative("DeepLinking_Ios_CallBackisDeepLinking", link);
    EXPECT_EQ(opened(), screen) << link;
    // The link is cleared whether it led somewhere or not, so it can't be followed again later.
    EXPECT_EQ(deepLinking::url, "");
  }
  // A name without a sign or a value gets an empty text. With two signs, as in y=1=2, the value
  // ends at the second one and is 1.
  std::map<std::string, std::string> arguments = deepLinking::splitTheArgList("id=5&tab=2&x&y=1=2");
  EXPECT_EQ(arguments,
            (std::map<std::string, std::string>{{"id", "5"}, {"tab", "2"}, {"x", ""}, {"y", "1"}}));
  EXPECT_TRUE(deepLinking::splitTheArgList("").empty());
}

TEST_F(NativeServicesTest, AndroidKeepsALinkUntilItIsWanted) {
  FakeNative phone("android");
  deepLinking::isWaiting = false;  // the login has set this to true
  auto arrive = [] {
    callFromNative("DeepLinking_Android_CallBackisDeepLinking", "game://open/shop");
  };
  arrive();
  EXPECT_EQ(opened(), "");
  // The first call follows the link that was kept, and the second finds nothing, so the screen
  // opens once.
  for (int twice = 0; twice < 2; ++twice) deepLinking::getUrlAndRun();
  EXPECT_EQ(opened("bagView").size(), 1u);
  begin();
  // Now the game is waiting when the link arrives, so it is followed at once, and the waiting ends
  // with it.
  deepLinking::req4Link(true);
  arrive();
  EXPECT_NE(opened(), "");
  EXPECT_FALSE(deepLinking::isWaiting);
  begin();
  // The link arrives while the game waits for it, as before, so only the missing player can be
  // what keeps the screen closed.
  gametop::Logout();
  deepLinking::req4Link(true);
  arrive();
  EXPECT_EQ(opened(), "") << "nobody is in the game";
}

// ---- friends

TEST_F(NativeServicesTest, FriendsAnswerByMessages) {
  // Both platforms have callbacks of their own, but the game listens to one message for each kind
  // of answer.
  const struct {
    const char* callback;
    MessageName message;
  } cases[] = {
      {"FacebookFriendModule_Android_BackJoinedFriends", "MESSAGE_FACEBOOK_FLAGBACK_MSGARRIVED"},
      {"FacebookFriendModule_IOS_BackJoinedFriends", "MESSAGE_FACEBOOK_FLAGBACK_MSGARRIVED"},
      {"FacebookFriendModule_Android_BackAllFriends", "MESSAGE_FACEBOOK_FLAGBACK_ALLFRIENDS"},
      {"FacebookFriendModule_IOS_BackAllFriends", "MESSAGE_FACEBOOK_FLAGBACK_ALLFRIENDS"},
      {"FacebookFriendModule_Android_BackAllNextFriends",
       "MESSAGE_FACEBOOK_FLAGBACK_ALLNEXTFRIENDS"},
      {"FacebookFriendModule_IOS_BackAllNextFriends", "MESSAGE_FACEBOOK_FLAGBACK_ALLNEXTFRIENDS"},
  };
  for (const auto& c : cases) {
    forget();
    callFromNative(c.callback, R"({"flag":3})");
    ASSERT_EQ(sent(c.message).size(), 1u) << c.callback;
    // The answer is handed on as the text that came; whoever receives the message has to parse it.
    EXPECT_EQ(sent(c.message)[0]["redata"], R"({"flag":3})");
  }
  callFromNative("FacebookFriendModule_IOS_AuthorizeorBindBack");
  EXPECT_EQ(sent("MESSAGE_FACEBOOK_FLAGBACK_TREASUREREAUTHORIZE").size(), 1u);
}

TEST_F(NativeServicesTest, ADesktopHasAFewFriends) {
  auto friendsOf = [&](MessageName message) {
    step(0.1);
    const std::vector<Table> told = sent(message);
    // -1 stands for no message at all, which differs from an answer with no friends in it.
    // Messages pile up over the calls, so the newest is read.
    return told.empty() ? -1
                        : json::parse(told.back()["redata"].text())["friendList"].table().count();
  };
  facebookFriendModule::getJoinedFriends();
  EXPECT_EQ(friendsOf("MESSAGE_FACEBOOK_FLAGBACK_MSGARRIVED"), 5);
  facebookFriendModule::getFBAllFriends();
  EXPECT_EQ(friendsOf("MESSAGE_FACEBOOK_FLAGBACK_ALLFRIENDS"), 6);
  // Each call fetches the page after the last one, so the order matters: six friends, then two,
  // then an empty page that marks the end.
  for (int left : {6, 2, 0}) {
    facebookFriendModule::getFBAllFriends(true);
    EXPECT_EQ(friendsOf("MESSAGE_FACEBOOK_FLAGBACK_ALLNEXTFRIENDS"), left);
  }
}

// ---- errors

TEST_F(NativeServicesTest, AnErrorIsReportedOnceAndThenCounted) {
  FakeNative phone("ios");
  // Reads the phone's list without emptying it, so the values of all calls so far are returned in
  // their order. This is why the count of a repeated error shows as 1 and then 2.
  auto keys = [&](std::string_view key) {
    std::vector<std::string> values;
    for (const FakeNative::Call& call : phone.calls)
      if (call.name == "UserSDKManager.reportErrSupport" && call.arguments["key"] == key)
        values.push_back(call.arguments["val"].text());
    return values;
  };
  auto reports = [&] {
    return std::ranges::count(phone.calls, "UserSDKManager.reportClientErr",
                              &FakeNative::Call::name);
  };
  // A message that is new in this run.
  const std::string message = "boom" + std::to_string(deviceTime());
  fabric::getInstance().allSet(message, "");
  EXPECT_TRUE(phone.calls.empty()) << "switched off";
  // Reporting is off until this is set, as the call just before shows.
  userSDKManager::isFabricEnable = true;
  for (int twice = 0; twice < 2; ++twice) fabric::getInstance().allSet(message, "");
  EXPECT_EQ(reports(), 1);
  // The count is kept under a digest of the message, so the key has the same length however long
  // the message is.
  EXPECT_EQ(keys("Exception:" + md5(message)), (std::vector<std::string>{"1", "2"}));
  // One value after two errors: the player is named with the full report and not with each
  // repetition.
  EXPECT_EQ(keys("userID"), std::vector<std::string>{"1200042"});
  // The same message with another second argument is an error of its own and gets a full report.
  fabric::getInstance().allSet(message, "another way");
  EXPECT_EQ(reports(), 2);
  gametop::Logout();
  fabric::getInstance().allSet(message, "");
  // After the logout the same error names its player again, and a question mark takes the place of
  // the id.
  EXPECT_EQ(keys("userID").back(), "?");
}

TEST_F(NativeServicesTest, StacksAreReadLineByLine) {
  // The expected text holds file, function, line, and the line where the function begins. A
  // missing number is -1 and a missing name a question mark. The heading of the stack and an empty
  // line give no entry.
  const std::pair<const char*, const char*> cases[] = {
      {"  [C]: in function 'error'", "[C] error -1 -1"},
      {"src/app/common/fabric.cc:12: in function <src/app/common/fabric.cc:10>",
       "fabric.cc ? 12 10"},
      {"[string \"app/main.cc\"]:5: in function 'run'", "main.cc run 5 -1"},
      {"a/b_c.cc:7: in function 'go'", "? go 7 -1"},
      {"a/main.cc:3: in main chunk", "main.cc main chunk 3 -1"},
      {"(...tail calls...)", "? (tail call) -1 -1"},
      {"stack traceback:", ""},
      {"", ""},
  };
  for (const auto& [line, told] : cases) {
    // The line is set between line breaks, as it would stand within a longer stack. Entries count
    // from 1, so the first one belongs to it.
    const Table frames = fabric::arrangeStrackInfo(std::string("\n") + line + "\n");
    const Value f = frames[1];
    EXPECT_EQ(f.isNothing() ? ""
                            : f["file"].text() + " " + f["func"].text() + " " + f["line"].text() +
                                  " " + f["funcline"].text(),
              told)
        << line;
  }
}

// ---- the country

TEST_F(NativeServicesTest, TheCountryIsUnknownUntilItIsTold) {
  multiClientInitialize::recordQuorCountry();
  // No answer has come from the native side, so recording must leave this word, spelled as it is,
  // in place of a country.
  EXPECT_EQ(multiClientInitialize::client_country, "unknow");
}

}  // namespace
