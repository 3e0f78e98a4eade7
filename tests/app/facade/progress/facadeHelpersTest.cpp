// Maintenance, the music of day and night, records of heroes, commands of testers.
#include "app/common/device/deviceInfo.h"
#include "app/common/device/sdkHooks.h"
#include "app/common/device/serverConfig.h"
#include "app/common/device/settings.h"
#include "app/common/panels/basePanel.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/mainSceneBase.h"
#include "app/common/rules/chance.h"
#include "app/common/rules/gameDefines.h"
#include "app/common/services/languageSounds.h"
#include "app/common/services/reports.h"
#include "app/constdef/analyticsDef.h"
#include "app/facade/account/gmCommands.h"
#include "app/facade/account/maintenance.h"
#include "app/facade/army/heroRecords.h"
#include "app/facade/items/itemOffers.h"
#include "app/facade/progress/dayAndNight.h"
#include "app/facade/world/monsterNode.h"
#include "clientTest.h"
#include "engine/base/error.h"
#include "engine/scene/stage.h"
#include "engine/system/digest.h"
#include "engine/system/json.h"
#include "engine/system/native.h"

TEST_F(ClientTest, MaintenanceIsAskedWithASignature) {
  EXPECT_FALSE(VornDPostCheckMaintain());
  EXPECT_TRUE(http_.asked.empty());  // the desktop sends nothing
  FakeNative phone;
  // No kingdom is passed to the call below, so the stored one, 12, has to appear in the data.
  VornDConfigSet("Game:LoginView:setKingdomID~integer", 12);
  int calm = 0;
  VornDPostCheckMaintain({}, 1700000123, [&] { ++calm; });
  // The body is JSON in URL encoding, and its "data" is JSON once more, kept as text.
  Table sentRecord = json::parse(urlDecode(http_.asked.back().request.body)).table();
  Table data = json::parse(sentRecord["data"].text()).table();
  EXPECT_TRUE(data["kid"] == 12 && data["lang"] == "en" && data["action"] == "getnotice");
  // The signature covers action, time, the data text, "system" and the key, in this order. The
  // data is taken as it was sent, since writing it again could change the order of its keys and so
  // the digest.
  std::string covered = "getnotice1700000123" + sentRecord["data"].text() + "system";
  EXPECT_EQ(sentRecord["sign"], md5(covered + gSvrConfig()["maintainKey"].text()));

  http_.asked.back().answer({.status = 503});
  // A failed request doesn't prove that there is no maintenance, so the callback waits for an
  // answer with status 0.
  EXPECT_EQ(calm, 0);
  http_.asked.back().answer({.status = 200, .body = R"({"status": 0})"});
  EXPECT_EQ(calm, 1);
  EXPECT_EQ(sent("MESSAGE_NO_MAINTAIN").size(), 1u);
}

TEST_F(ClientTest, MaintenanceSendsThePlayerBackToTheLogin) {
  FakeNative phone;
  std::vector<std::string> events;
  // The hook is shared by the whole run. It is kept here and put back at the end, as the lambda
  // refers to a local list.
  auto logEvent = sdkHooks().logEvent;
  sdkHooks().logEvent = [&](std::string_view event, const Table&) { events.emplace_back(event); };
  // The second answer finds the player already at the login. It is logged again, but no second
  // notice may open.
  for (int twice = 0; twice < 2; ++twice) {
    VornDPostCheckMaintain(12);
    http_.asked.back().answer({.status = 200, .body = R"({"status": 1})"});
    EXPECT_TRUE(MainSceneBase::running()->hasLoginView());
  }
  step(0.5);
  int notices = 0;
  for (basePanel* panel : VornDPanelManager())
    notices += panel->className() == "commonMaintainView";
  EXPECT_EQ(notices, 1);
  EXPECT_EQ(std::ranges::count(events, TDonEvent::server_maintain), 2);
  sdkHooks().logEvent = logEvent;
}

TEST_F(ClientTest, ANoticeOfMaintenanceIsShownWhereThereIsOne) {
  struct {
    HttpAnswer answer;
    bool isNotice;
  } cases[] = {{{.status = 200, .body = R"({"status": 0})"}, false},
               {{.status = 404, .body = "<html>"}, false},
               {{.status = 200, .body = "<html>"}, true}};
  // Nothing closes the notice between the rounds, so the case that shows one has to come last. A
  // page that isn't JSON counts as a notice with status 200 but not with 404.
  for (auto& c : cases) {
    VornDHttpMaintainReq(12);
    http_.asked.back().answer(c.answer);
    EXPECT_EQ(VornDSearchPanelFromManagerByName("commonMaintainView") != nullptr, c.isNotice);
  }
}

TEST_F(ClientTest, MusicFollowsTheView) {
  EXPECT_EQ(VornDGetMainCityBgm().name, "bgm_guide_005");
  EXPECT_FALSE(VornDIsNight());
  // The player's switch alone is enough to make it night.
  VornDConfigSet("Game:GameOptionsView:nightSwitch~bool", true);
  EXPECT_TRUE(VornDIsNight());
}

TEST_F(ClientTest, LanguagesHaveOtherCodesElsewhere) {
  // A missing sound still gets its language and path; the flag tells that it isn't there.
  TalkSound sound = VornDGetTalkSfxPath("nobody");
  EXPECT_TRUE(!sound.exists && sound.language == "en" && sound.name == "Talk/en/nobody");
  struct {
    const char *language, *code;
  } cases[] = {{"zh-TW", "fox"}, {"zh-CN", "zho"}, {"ar", "arb"}, {"xx", "eng"}};
  // An unknown language falls back to "eng". The global language is changed directly, so it has to
  // be set back after the loop.
  for (auto& c : cases) {
    GameLanguageCopy = c.language;
    EXPECT_EQ(getISO639_2LanguageCode(), c.code);
  }
  GameLanguageCopy = "en";
}

TEST_F(ClientTest, DevicesDiffer) {
  struct {
    const char* version;
    bool hasWifi;
  } cases[] = {{"1.0.6", false}, {"1.0.7", true}, {"1.1", false}, {"2.0.0", true}};
  // The answer depends on all parts of the version: 1.0.7 is the first of these to have the
  // function, and 1.1, with two parts, doesn't.
  for (auto& c : cases) {
    FakeNative phone;
    phone.answers.set("UserSDKManager.getAppVersion", c.version);
    EXPECT_EQ(VornDHasWifiFunc(), c.hasWifi) << c.version;
  }
  // The limit lies between the two: a height of 920 still counts as an iPad, 921 doesn't.
  for (double height : {920, 921}) {
    begin({.height = height});
    EXPECT_EQ(gIsIpad(), height == 920);
  }
  EXPECT_EQ(VornDGetUniqueNumber() + 1, VornDGetUniqueNumber());
}

TEST_F(ClientTest, HeroesAndItemsAsScreensShowThem) {
  Table byPlayer{{"123", Table{{"hero", 1}}}};
  // The table's keys are texts, but a player may be given as a number or a text. An unknown player
  // gives an empty table.
  EXPECT_EQ(VornDGetHeroList(byPlayer, 123)["hero"], 1);
  EXPECT_EQ(VornDGetHeroList(byPlayer, Value("123"))["hero"], 1);
  EXPECT_TRUE(VornDGetHeroList(byPlayer, 5).isEmpty());
  // Without a hero the result is empty, so callers must test it before they dereference it as the
  // next lines do.
  EXPECT_FALSE(VorndGenerateHeroData({}));
  Table hero{{"id", 7}, {"lv", 3}, {"exp", 9}, {"status", Table{{"state", 2}}}};
  Table shown = *VorndGenerateHeroData(hero, true);
  EXPECT_TRUE(shown["heroId"] == 7 && shown["exp"] == 9 && shown["isGarrison"].isTrue());
  // The result is a table of its own with the id under "heroId"; the hero passed in must not gain
  // that key.
  EXPECT_FALSE(hero.has("heroId"));
  EXPECT_TRUE(VornDIsResSafe(1025));
  EXPECT_FALSE(VornDIsResSafe(1026));

  // The contents of a chest or a choice gift can be shown, those of a package of one thing can't.
  EXPECT_TRUE(VornDItemShowContent(700101) && VornDItemShowContent(700103));
  EXPECT_FALSE(VornDItemShowContent(100001) || VornDItemShowContent(300201));

  // An NPC's hero has its first skill, a previewed hero has all of them.
  Table npc = VornDGetNPCHeroInfoForDetail({{"id", 1403}, {"lv", 5}});
  EXPECT_TRUE(npc["lv"] == 5 && npc["skillList"]["1"]["id"] == 14107);
  Table preview = VorndGeneratePreviewHeroObj(1403);
  EXPECT_TRUE(preview["lv"] == 60 && preview["star"] == 6);
  EXPECT_TRUE(preview["skillList"]["3"]["id"] == 14112 &&
              preview["awakenSkill"]["1"]["id"] == 14106 && preview["awakenSkill"]["1"]["lv"] == 6);
}

TEST_F(ClientTest, TestersCommandsStayInTestBuilds) {
  EXPECT_FALSE(VornDDebugSendGmCmd_new("/x"));
  std::string report = VornDTestSpeedUp();
  // The report ends with the heading for results that weren't expected. If it stops right there,
  // none is listed.
  EXPECT_TRUE(report.ends_with("不符合预期的:")) << report;
  EXPECT_TRUE(callFromNative("VornDObbDownloadCallBack", "{percent = 40}"));
  // The text is cut off and can't be read. The call still counts as handled, but no message goes
  // out, so one message is expected from both calls.
  EXPECT_TRUE(callFromNative("VornDObbDownloadCallBack", "{percent ="));
  ASSERT_EQ(sent("MESSAGE_RECEIVE_OBB_MSG").size(), 1u);
  EXPECT_EQ(sent("MESSAGE_RECEIVE_OBB_MSG")[0]["data"]["percent"], 40);
  EXPECT_EQ(gTryCall([](const Args& args) { return args[0]; }, {5}), 5);
}

TEST_F(ClientTest, AFailingCallGivesNothing) {
  // The exception stays inside gTryCall: the caller gets nothing, and the error is recorded once.
  EXPECT_TRUE(gTryCall([](const Args&) -> Value { throw Error("bad"); }).isNothing());
  EXPECT_EQ(errors().size(), 1u);
}

TEST_F(ClientTest, MonstersStandAsTheyAreConfigured) {
  Ref<Node> group = VornDCreateMonsterNode(1, 0.5, true, true);
  Stage::get().scene()->addChild(group);
  // Lets 12 seconds of animation run, after which the monsters must still be there. The negative x
  // scale means that the group is mirrored at half size.
  step(12);
  EXPECT_EQ(group->scaleX(), -0.5);
  EXPECT_FALSE(group->children().empty());
}
