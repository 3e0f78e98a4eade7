// The way into the game, out of it and back.
#include <fcntl.h>
#include <unistd.h>

#include <chrono>
#include <filesystem>
#include <thread>

#include "app/MyApp.h"
#include "app/common/device/sdkHooks.h"
#include "app/common/device/serverConfig.h"
#include "app/common/device/settings.h"
#include "app/common/dialogs/forcedUpdate.h"
#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/language.h"
#include "app/common/panels/backKey.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/sceneViews.h"
#include "app/common/rules/gameDefines.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/services/gameFlow.h"
#include "app/common/session/managerRelease.h"
#include "app/constdef/analyticsDef.h"
#include "app/constdef/loginDef.h"
#include "app/constdef/sceneViewDef.h"
#include "app/facade/account/login.h"
#include "app/facade/world/navigation.h"
#include "app/scene/cityArt.h"
#include "app/state/base/records.h"
#include "app/state/overall/gametop.h"
#include "engine/pictures/spriteFrames.h"
#include "engine/system/files.h"
#include "engine/text/text.h"
#include "gameTest.h"

class LoginTest : public GameTest {
 protected:
  ~LoginTest() override { sdkHooks() = hooks_; }
  const SdkHooks hooks_ = sdkHooks();
};

TEST_F(LoginTest, LeadsToTheCityOfTheEdition) {
  for (const char* edition : {"kest", "zym"}) {
    begin({.edition = edition, .isPlayed = true});
    EXPECT_TRUE(isShown("LoadingBar_login")) << edition;
    EXPECT_FALSE(VornDCurrentSceneShowView());
    waitForGame();
    EXPECT_FALSE(isShown("LoadingBar_login"));
    EXPECT_EQ(sent("MESSAGE_MAINSCEN_LOGINFINSH").size(), 1u);
    // Both names find the city, because the screens of each edition use their own.
    EXPECT_TRUE(VornDCurrentSceneShowView("mainCityView")) << edition;
    EXPECT_TRUE(VornDCurrentSceneShowView("newCityView")) << edition;
    EXPECT_FALSE(VornDCurrentSceneShowView("worldMapView"));
    EXPECT_TRUE(VornDCurrentMainUI());
    EXPECT_TRUE(VornDIsInMainCity());
  }
}

TEST_F(LoginTest, ALogoutTearsTheGameDownAndLeadsBack) {
  Ref<Node> mine = make<Node>();
  int heard = 0;
  VornDAddMessage(mine.get(), "MESSAGE_ALLIANCE_GIFT_INIT", [&](const Table&) { ++heard; });
  VornDReloginReleaseManagerData();
  VornDSendMessage("MESSAGE_ALLIANCE_GIFT_INIT");
  EXPECT_EQ(heard, 1) << "a re-login keeps the subscriptions";

  VornDShowLoginView();
  EXPECT_TRUE(isShown("LoadingBar_login"));
  EXPECT_FALSE(VornDCurrentSceneShowView());
  EXPECT_FALSE(g_gameFlow::getObject("gamePlay"));
  EXPECT_FALSE(gametop::isLoggedIn());
  VornDSendMessage("MESSAGE_ALLIANCE_GIFT_INIT");
  EXPECT_EQ(heard, 1);

  waitForGame();
  EXPECT_TRUE(gametop::isLoggedIn());
  VornDRemoveAllPanelFromManager();  // closes the daily reward
  EXPECT_TRUE(isShown("Text_power"));
}

TEST_F(LoginTest, NothingOfTheLastPlayerStaysOpenAndNoticesGoOn) {
  open("allianceInfoView");
  VornDShowLoginView();
  EXPECT_TRUE(VornDPanelManager().empty());
  waitForGame();
  VornDShowMsgMultiTip("Welcome back");
  step(0.5);
  EXPECT_TRUE(reads("Welcome back"));
}

TEST_F(LoginTest, APlayerWhoWasAwayForHoursComesBackToTheCity) {
  for (const double hours : {0.9, 8.0}) {
    open("allianceInfoView");
    MyApp::get().setInFront(false);
    clock_.step(hours * 3600);
    MyApp::get().setInFront(true);
    EXPECT_EQ(gametop::isLoggedIn(), hours < 1);
    if (hours < 1) continue;
    EXPECT_TRUE(VornDPanelManager().empty());
    waitForGame();
    EXPECT_TRUE(VornDIsInMainCity());
  }
}

TEST_F(LoginTest, AScreenClosedByTheLogoutSavesItsVisitUnderThePlayersId) {
  constexpr const char* kVisit = "Game:weeklyCalendarView:firstSeen~string";
  open("weeklyCalendarView");
  VornDShowLoginView();
  EXPECT_EQ(VornDConfigGet(kVisit), "");
  waitForGame();
  EXPECT_FALSE(VornDConfigGet(kVisit, {.byUID = true}) == "");
}

TEST_F(LoginTest, AScreenThatHidTheCityHidesNothingAfterTheNextLogin) {
  for (bool isQuick : {false, true}) {
    tap("alliance");
    step(1);
    ASSERT_FALSE(isShown("Text_lordName"));
    isQuick ? void(VornDQuickLogin()) : VornDShowLoginView();
    waitForGame();
    VornDRemoveAllPanelFromManager();  // closes the daily reward
    EXPECT_TRUE(isShown("Text_lordName"));
    EXPECT_TRUE(VornDCurrentSceneShowView()->node().parent()->isVisible());
  }
}

TEST_F(LoginTest, ARepeatedFailureMayLeadToTheFeedback) {
  std::vector<std::string> asked;
  sdkHooks().openFeedback = [&](std::string_view source) { asked.emplace_back(source); };
  GAME_LOGIN_FAIL_COUNT = 0;
  int retries = 0;
  for (int failure = 1; failure <= 3; ++failure) {
    Handle<commonPromptBox> box =
        VornDShowLoginFailBox("loginTimeout", "No answer", true, [&] { ++retries; });
    step(0.5);
    EXPECT_EQ(isShown("Button_no"), failure == 3);
    if (failure == 3) tap("Button_no");
    EXPECT_TRUE(box.node()->isOnStage());
    tap("Button_yes");
    step(0.5);
  }
  EXPECT_EQ(retries, 3);
  EXPECT_EQ(asked, std::vector<std::string>{"loginTimeout"});
}

TEST_F(LoginTest, AKickOutLeavesOnlyTheWayOut) {
  open("allianceInfoView");
  VornDShowLoading();
  VordDShowExitGameBox("Somebody else plays",
                       gUserKickOutTypeDef::userKickOutType_otherDeviceLogin);
  step(0.5);
  EXPECT_EQ(VornDPanelManager().size(), 1u);
  EXPECT_FALSE(VornDCreatePanel("allianceInfoView")->show());
  pressBackKey();
  EXPECT_EQ(VornDPanelManager().size(), 1u);
  EXPECT_FALSE(MyApp::get().hasEnded());
  VornDShowLoading();  // as if something were still loading
  VornDCreatrNewLoading();
  tap("Button_yes");
  EXPECT_TRUE(MyApp::get().hasEnded());
}

TEST_F(LoginTest, ADamagedConfigurationIsNamedAndReadAgain) {
  Table(gSvrConfig()).set("desktopAccount", {});
  VornDShowLoginView();
  // The city's pictures are read first, in the background.
  for (int i = 0; i < 1000 && !isShown("Button_yes"); ++i) {
    step(0.02);
    std::this_thread::sleep_for(std::chrono::milliseconds(5));
  }
  EXPECT_TRUE(reads("config/server.json"));
  tap("Button_yes");
  waitForGame();
  EXPECT_TRUE(gametop::isLoggedIn());
}

// The login screen can do without its layout, but nobody can play without the main screen.
TEST_F(LoginTest, ADamagedLayoutIsLeftOutOrNamed) {
  const ScratchFolder damaged;
  files::addSearchPath(damaged.path());
  for (const char* layout : {"layouts/main/loginView.json", "layouts/main/mainUIView.json"})
    files::write(damaged.path(layout), "{");
  VornDShowLoginView();
  for (int i = 0; i < 1000 && !isShown("Button_yes"); ++i) {
    step(0.02);
    std::this_thread::sleep_for(std::chrono::milliseconds(5));
  }
  EXPECT_TRUE(reads("layouts/main/mainUIView.json"));
  EXPECT_FALSE(errors().empty());
  files::clearSearchPaths();
  tap("Button_yes");
  waitForGame();
  EXPECT_TRUE(reads("Alliance"));
}

// Damaged initial records mustn't keep the player out, but they must be reported.
TEST_F(LoginTest, DamagedRecordsAreNamedAndTheGameGoesOn) {
  const ScratchFolder damaged;
  files::addSearchPath(damaged.path());
  files::write(damaged.path("config/realm/chat.json"), "[1]");
  for (const char* name : {"clock", "competition"})
    files::write(damaged.path("config/realm/" + std::string(name) + ".json"), "{");
  beginRealmAnew();
  VornDShowLoginView();
  waitForGame();
  EXPECT_TRUE(reads("config/realm/chat.json"));
  EXPECT_TRUE(reads("config/realm/competition.json"));
  EXPECT_EQ(errors().size(), 3u);
  files::clearSearchPaths();
  VornDRemoveAllPanelFromManager();
  step(2);
  VornDRemoveAllPanelFromManager();  // closes the daily reward, which comes next
  tap("Button_chat");
  step(1);
  EXPECT_TRUE(reads("Write a message"));
}

TEST_F(LoginTest, APlayerWhoseGameIsLostReadsThatANewOneBegins) {
  for (const char* content : {"no database", ""}) {
    const std::string path = folder_.path("realm.db" + std::string(content));
    files::write(path, content);
    keepRecords(path);
    play();
    EXPECT_TRUE(reads("Your saved game can't be read.")) << content;
    keepRecords(path);
    play();
    EXPECT_FALSE(reads("Your saved game can't be read.")) << "the new one goes on";
  }
  keepRecords({});
}

TEST_F(LoginTest, APlayerWhoseDiskGetsFullReadsThatNothingIsKept) {
  const std::string path = folder_.path("realm.db");
  keepRecords(path);
  play();
  step(2);
  EXPECT_FALSE(reads("Your game can't be saved right now"));
  for (const auto& open : std::filesystem::directory_iterator("/proc/self/fd"))
    if (std::error_code gone; std::filesystem::read_symlink(open, gone) == path + "-wal")
      dup2(::open("/dev/full", O_RDWR), std::stoi(open.path().filename()));
  step(3);
  EXPECT_TRUE(reads("Your game can't be saved right now"));
  VornDRemoveAllPanelFromManager();
  step(3);
  EXPECT_FALSE(reads("Your game can't be saved right now")) << "he knows";
  keepRecords({});
  EXPECT_FALSE(errors().empty());
}

TEST_F(LoginTest, APlayerWhoseGameCantBeOpenedReadsThatNothingIsKept) {
  const std::string path = folder_.path("realm.db");
  files::makeFolders(path + "/");  // fails like a full disk or a file in use
  keepRecords(path);
  play();
  EXPECT_TRUE(reads("What you do is lost when you leave."));
  EXPECT_EQ(errors().size(), 1u);
  keepRecords({});
}

TEST_F(LoginTest, AnOldClientIsSentToTheStore) {
  std::vector<std::string> events;
  sdkHooks().logEvent = [&](std::string_view event, const Table&) { events.emplace_back(event); };
  Table(gSvrConfig()).set("appURL", "");
  VornDUpdateDownload();
  EXPECT_TRUE(native_.opened.empty());
  Table(gSvrConfig()).set("appURL", "https://store.example");
  VornDUpdateDownload();
  EXPECT_EQ(events, std::vector<std::string>(2, std::string(TDonEvent::onClick_force_download)));
  VornDUpdateDownload(true, true);
  step(0.5);
  tap("Button_no");
  step(0.5);
  EXPECT_EQ(native_.opened.size(), 1u);
  VornDUpdateDownload(true, true);
  step(0.5);
  tap("Button_yes");
  EXPECT_EQ(native_.opened, std::vector<std::string>(2, "https://store.example"));
  EXPECT_EQ(events.size(), 2u) << "a box tells nothing to the analytics";
}

TEST_F(LoginTest, AQuickReLoginStaysOutOfTheLoginScreen) {
  EXPECT_TRUE(VornDQuickLogin(Table{{"x", 12}, {"y", 30}}, 7));
  EXPECT_FALSE(g_gameFlow::getObject("gamePlay"));
  EXPECT_TRUE(VornDHasSwitcherView());
  EXPECT_FALSE(isShown("LoadingBar_login"));
  waitForGame();
  std::vector<Table> shown = sent("MESSAGE_MAINSCEN_ONSHOW");
  ASSERT_EQ(shown.size(), 1u);
  EXPECT_EQ(shown[0]["viewType"], VIEW_TYPE_MAP);
  EXPECT_EQ(shown[0]["otherData"]["kingdomID"], 7);
  EXPECT_EQ(shown[0]["otherData"]["tilePoint"]["y"], 30);
  EXPECT_FALSE(VornDHasSwitcherView());
}

TEST_F(LoginTest, AQuickReLoginThatEndsAtTheLoginLeadsNowhere) {
  VornDQuickLogin(Table{{"x", 12}, {"y", 30}}, 7);
  VornDShowLoginView();
  EXPECT_TRUE(isShown("LoadingBar_login"));
  waitForGame();
  EXPECT_FALSE(VornDHasSwitcherView());
  EXPECT_TRUE(VornDCurrentSceneShowView("mainCityView"));
}

// The player has set the phone's clock back. A new login must not set the game's time back with it.
TEST_F(LoginTest, TimeGoesOnMeanwhile) {
  constexpr double kWeek = 7 * 86400;
  clock_.setTime(clock_.time() - kWeek);
  step(1);
  const double before = serviceFunctions::systemTime();
  ASSERT_GT(before, clock_.time() + kWeek / 2);
  VornDQuickLogin();
  step(0.1);
  EXPECT_GE(serviceFunctions::systemTime(), before);
}

TEST_F(LoginTest, OnlyTheRunningGameKeepsTheCitysPictures) {
  VornDQuickLogin();
  step(0.1);  // the game begins to read the city's pictures
  VornDShowLoginView();
  EXPECT_FALSE(SpriteFrames::get().isSheetLoaded(cityArt::sheet()));
  waitForGame();
  EXPECT_TRUE(SpriteFrames::get().isSheetLoaded(cityArt::sheet()));
}
