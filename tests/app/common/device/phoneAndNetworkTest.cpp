// Functions that make requests to the phone, its app store and the network.
#include "app/common/device/appStore.h"
#include "app/common/device/downloadPath.h"
#include "app/common/device/httpPicture.h"
#include "app/common/device/sdkHooks.h"
#include "app/common/device/settings.h"
#include "app/common/dialogs/headReport.h"
#include "app/common/language/i18n.h"
#include "app/common/language/language.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/textFields.h"
#include "app/common/rules/calendar.h"
#include "app/common/services/videoPlayback.h"
#include "app/common/session/debugTools.h"
#include "app/common/strings/textSplitting.h"
#include "app/common/widgets/allianceFlag.h"
#include "app/constdef/dayPeriodDef.h"
#include "clientTest.h"
#include "engine/layout/layout.h"
#include "engine/pictures/png.h"
#include "engine/scene/stage.h"
#include "engine/system/digest.h"
#include "engine/system/files.h"
#include "engine/text/text.h"

// Each case is the last second of its hour, for example 3 * 3600 + 3599 = 14399, which is 03:59:59
// and still night. The periods thus change exactly at 4, 6, 18 and 20 o'clock.
TEST_F(ClientTest, TheDayHasFourPeriods) {
  setTimeZone("UTC");
  struct {
    int hour, period;
  } cases[] = {{3, gDay::DAY_NIGHT}, {4, gDay::DAY_DAWN},  {6, gDay::DAY_TIME},
               {17, gDay::DAY_TIME}, {18, gDay::DAY_DUSK}, {20, gDay::DAY_NIGHT}};
  for (auto& c : cases) {
    clock_.setTime(c.hour * 3600 + 3599);
    EXPECT_EQ(VornDGetDayPeriod(), c.period) << c.hour;
  }
  setTimeZone("");
  // A pair of digits is converted only together with the space behind it. Without the last space,
  // "4F " becomes "O" and "4B" stays as it is.
  EXPECT_EQ(hex2bin("4F 4B "), "OK");
  EXPECT_EQ(hex2bin("4F 4B"), "O4B");
}

TEST_F(ClientTest, RatingOpensTheSystemsDialogOrTheStore) {
  // The hooks are global, and the one set here refers to a local counter, so the old ones are put
  // back at the end.
  const SdkHooks before = sdkHooks();
  int dialogs = 0;
  sdkHooks().scoreInAppStore = [&] { ++dialogs; };
  // The system's dialog appears on iOS 10.3.1 but not on 10.2; there, and on Android, the store's
  // page opens.
  struct {
    const char *platform, *version;
    bool isDialog;
  } cases[] = {{"ios", "10.3.1", true}, {"ios", "10.2", false}, {"android", "12.0", false}};
  for (auto& c : cases) {
    FakeNative phone(c.platform);
    phone.answers = {{"UserSDKManager.getDeviceOSVersion", c.version},
                     {"TargetConfigure.getPackageName", "org.example"}};
    dialogs = 0;
    VornDGoToAppStore();
    EXPECT_EQ(dialogs, c.isDialog) << c.version;
    // Either the dialog or the page, never both.
    EXPECT_EQ(phone.opened.size(), c.isDialog ? 0u : 1u);
    EXPECT_EQ(hasAppStore(), c.isDialog) << "nobody has told the page's address";
    EXPECT_EQ(VornDGetPackageName(), "org.example");
    EXPECT_EQ(VornDGetPackageName(), "org.example");
  }
  sdkHooks() = before;
}

TEST_F(ClientTest, APictureFromTheNetworkIsKeptAndShown) {
  Node* target = Stage::get().scene()->add(make<Node>());
  target->setSize(100, 100);
  std::string png = *files::read("art/signs/key.png");
  VornDGetHTTPPic("http://x/a", "friend_1", *target, Size{40, 40});
  // The body is a valid picture, so the status alone must keep it from being shown.
  http_.asked.back().answer({.status = 404, .body = png});
  EXPECT_TRUE(target->children().empty());
  VornDGetHTTPPic("http://x/a", "friend_1", *target, Size{40, 40});
  // Status 206 is accepted here, like 200.
  http_.asked.back().answer({.status = 206, .body = png});
  ASSERT_EQ(target->children().size(), 1u);
  // The picture has the size that was asked for, not the 100 of its target.
  EXPECT_EQ(target->children()[0]->width(), 40);
  EXPECT_TRUE(files::exists(downloadPath("friend_1")));
  VornDConfigSet("kept~integer", 5);
  // The name is that of the file with the settings. The download must neither replace that file
  // nor lose the value stored just before.
  VornDGetHTTPPic("http://x/a", "settings.db", *target);
  http_.asked.back().answer({.status = 200, .body = png});
  EXPECT_EQ(VornDConfigGet("kept~integer"), 5);
  EXPECT_NE(files::read(files::writablePath("settings.db")), png);
  std::size_t before = http_.asked.size();
  // A name that contains a folder, or no name at all, is turned down before any request is made.
  for (const char* bad : {"../x", "a/b", ""}) VornDGetHTTPPic("http://x/a", bad, *target);
  EXPECT_EQ(http_.asked.size(), before);
}

// Two limits apply: ten minutes between any two reports, and one report a day for each reported
// player. Player 2 is refused right after player 1 and accepted 601 seconds later; player 1 is
// then still refused, because a day hasn't passed.
TEST_F(ClientTest, PicturesAreReportedOnceADay) {
  int reports = 0;
  sdkHooks().reportAvatar = [&](const std::string&) { ++reports; };
  // Returns the running total, so an unchanged number means that the report was refused.
  auto report = [&](int player) {
    VornDReportHeadImg(player, "http://x/head");
    if (isShown("Button_yes")) tap("Button_yes");
    step(2);
    return reports;
  };
  EXPECT_EQ(report(1), 1);
  EXPECT_EQ(report(2), 1);
  EXPECT_TRUE(reads("every ten minutes"));
  clock_.step(601);
  EXPECT_EQ(report(2), 2);
  clock_.step(601);
  EXPECT_EQ(report(1), 2);
  const int day = VornDNowDate().day;
  // Thirty days later the day of the month is the same, which the assertion makes sure of. A rule
  // that remembered only that number would refuse the report.
  clock_.step(30 * 86400);
  ASSERT_EQ(VornDNowDate().day, day) << "the same day of another month";
  EXPECT_EQ(report(1), 3);
  // The hook refers to the local counter and must not outlive it.
  sdkHooks().reportAvatar = {};
}

TEST_F(ClientTest, AGrayFlagShowsItsSignAlone) {
  for (bool isGray : {false, true}) {
    Table parts;
    const Ref<Node> flag = VornDGetAllianceFlagByFid(7, isGray);
    VornDGetAllChildFromWidget(flag.get(), parts);
    const Ref<Image> sign = parts["Image_flag"].object<Image>();
    // The flag's number is written with two digits, so 7 becomes "07".
    EXPECT_EQ(sign->frameName(), "alliance_flag_07.png");
    EXPECT_TRUE(sign->isVisible());
    EXPECT_EQ(sign->isGray(), isGray);
    // Exactly one of the two holds: the flag is gray, or its pole is visible.
    EXPECT_NE(parts["Image_pole"].object<Node>()->isVisible(), isGray);
  }
}

TEST_F(ClientTest, AnEditBoxIsHeardAFrameLaterOnAndroid) {
  for (const char* platform : {"ios", "android"}) {
    FakeNative phone(platform);
    TextField* box = Stage::get().scene()->add(make<TextField>());
    box->setSize(200, 50);
    box->setPosition(300, 300);
    int heard = 0;
    VornDRegisterScriptEditBoxHandler(*box, [&](EditEvent, TextField&) { ++heard; });
    box->openKeyboard();
    // On iOS the handler hears of the keyboard within `openKeyboard`, on Android only after a
    // frame has passed.
    EXPECT_EQ(heard, platform == std::string_view("ios") ? 1 : 0);
    step(0.05);
    EXPECT_EQ(heard, 1) << platform;
    box->onEdit({});
    box->removeFromParent();
  }
}

TEST_F(ClientTest, BattleDetailsOfPlayersAreNeverMarkup) {
  FakeNative phone;
  std::string page, address;
  // The hooks catch what would be loaded, either a page made from the text or an address.
  sdkHooks().loadHtmlForTest = [&](const std::string& html) { page = html; };
  sdkHooks().loadUrlForTest = [&](const std::string& url) { address = url; };
  VornDShowFightDetail("<b>me</b>\nsee http://bad");
  // Angle brackets and slashes become entities and line breaks become tags, so nothing that a
  // player wrote can act as markup. An address inside the text doesn't turn the text into an
  // address.
  EXPECT_EQ(page, "&lt;b&gt;me&lt;&#047;b&gt;<br>see http:&#047;&#047;bad");
  VornDShowFightDetail("\nlate");
  EXPECT_EQ(page, "<br>late");
  EXPECT_EQ(address, "");
  // Only a text that starts as an address is loaded as one.
  VornDShowFightDetail("https://x/battle");
  EXPECT_EQ(address, "https://x/battle");
  sdkHooks().loadHtmlForTest = sdkHooks().loadUrlForTest = {};
}

TEST_F(ClientTest, BattleDetailsShowInAPanelOnTheDesktop) {
  VornDShowFightDetail("<b>me</b>\nwon");
  EXPECT_EQ(text("Text_msg"), "<b>me</b>\nwon");
  // Here the text keeps its brackets, so the label must not read them as markup.
  EXPECT_FALSE(static_cast<Text&>(node("Text_msg")).isMarkup());
}

TEST_F(ClientTest, DevelopersSendChangedFilesWithTheirDigest) {
  VornDUpdateTest("", "test", sha256("{}"));
  EXPECT_TRUE(http_.asked.empty());  // the desktop sends nothing
  FakeNative phone;
  std::string text = R"({"children": []})";
  // The digest belongs to another text, so the answer is refused with a message and no file is
  // written.
  VornDUpdateTest("", "layouts/common/test", sha256("other"));
  http_.asked.back().answer({.status = 200, .body = text});
  EXPECT_TRUE(reads("更新失败"));
  EXPECT_FALSE(files::exists("layouts/common/test.json"));
  // The first argument is the host that the file comes from; the port and the extension are added
  // to it.
  VornDUpdateTest("10.0.0.1", "layouts/common/test", sha256(text));
  EXPECT_EQ(http_.asked.back().request.url, "http://10.0.0.1:9099/layouts/common/test.json");
  http_.asked.back().answer({.status = 200, .body = text});
  EXPECT_EQ(files::read("layouts/common/test.json"), text);
  std::size_t before = http_.asked.size();
  // A name that leads out of the folder makes no request.
  VornDUpdateTest("", "../../x", sha256(text));
  EXPECT_EQ(http_.asked.size(), before);
  files::clearSearchPaths();
}

TEST_F(ClientTest, ASentFileShowsAtOnceAndHidesNoOther) {
  FakeNative phone;
  auto send = [&](const std::string& name, const std::string& text) {
    VornDUpdateTest("", name, sha256(text));
    http_.asked.back().answer({.status = 200, .body = text});
  };
  // Loads the layout before the new one is sent, so the next check fails if an earlier copy is
  // still used.
  EXPECT_EQ(loadLayout("commonTouchView")->width(), 640);
  send("layouts/common/commonTouchView", R"({"size": [7, 7]})");
  EXPECT_EQ(loadLayout("commonTouchView")->width(), 7);
  // The sent file replaces one layout; the others must still be found.
  EXPECT_TRUE(hasLayout("commonPromptBox") && hasLayout("allianceMainView"));
  send("texts/en/sent", R"({"sent_word": "here"})");
  EXPECT_EQ(i18n("sent_word"), "here");
  // The same holds for texts: a new file adds its words and the existing ones remain.
  EXPECT_EQ(i18n("common_text_204"), "OK");
  // The sent files must not affect later tests, neither through the search paths nor through texts
  // that are already loaded.
  files::clearSearchPaths();
  VornDSetDefaultLanguage();
}

TEST_F(ClientTest, AFilmEndsWithItsHolder) {
  int ends = 0, clicks = 0;
  VideoCalls calls{[&](VideoPlayer*) { ++ends; }, [&](VideoPlayer*) { ++clicks; }};
  EXPECT_EQ(VornDCreateVideoPlayer("video/begin.mp4", calls), nullptr);
  EXPECT_EQ(ends, 1);  // on the desktop a video ends immediately

  FakeNative phone("ios");
  // Makes the phone say that the film is playing.
  phone.answers = {{"VideoView.play", true}};
  VornDCreateVideoPlayer("art/signs/key.png", calls);
  // A second film takes the place of the first without reporting an end, so `ends` is still 1
  // below.
  VideoPlayer* player = VornDCreateVideoPlayer("art/signs/key.png", calls);
  step(0.1);
  tap(*player->parent()->child("touchPanel"));
  EXPECT_EQ(clicks, 1);
  EXPECT_EQ(ends, 1);
  player->addSkipButton("Skip");
  player->addSkipButton("Skip");
  // The event names no player; it reaches the one that is playing.
  VideoPlayer::heard(VideoEvent::Completed);
  EXPECT_EQ(ends, 2);
  step(0.1);
  EXPECT_EQ(Stage::get().scene()->child("videoNode"), nullptr);
  int skips = 0;
  for (const FakeNative::Call& call : phone.calls) skips += call.name == "VideoView.addSkipButton";
  // The button was added twice, but the phone may be asked for it only once.
  EXPECT_EQ(skips, 1);
}
