/*
 * Tests the alliance's home screen in the editions "kest" and "zym": the menu with its badges and
 * countdowns, the buttons below it, and the log. Tests change state through the managers,
 * realmWorld or allianceNews, in places announce it with VornDSendMessage, let frames pass and
 * then read the screen. For some countdowns they first set timestamps relative to the system time,
 * so that a wait ends within seconds. The second fixture at the end fills single lines of the log
 * directly, without the home screen around them.
 */
#include <algorithm>

#include "app/common/panels/panelFactory.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/constValue.h"
#include "app/constdef/edition.h"
#include "app/constdef/world/kingdomDef.h"
#include "app/game/alliance/allianceHome/allianceMainView.h"
#include "app/game/alliance/allianceHome/zym_allianceLogSingle.h"
#include "app/realm/shared/allianceNews.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/allianceWorks/allianceScience.h"
#include "app/state/allianceWorks/allianceTreasureCtrl.h"
#include "app/state/base/constantRead.h"
#include "app/state/base/records.h"
#include "app/state/city/cityCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/lordInfoCtrl.h"
#include "clientTest.h"

namespace {

class AllianceMainViewTest : public ClientTest {
 protected:
  // Starts a new game in the given edition before it opens the screen, so a test that needs a
  // changed alliance makes its changes after this call.
  void openHome(const char* edition = "kest") {
    begin({.edition = edition});
    open("allianceMainView");
    step(0.2);
  }
  ScrollView& list() { return dynamic_cast<ScrollView&>(node("Size_ScrollView_alliance")); }
  // Reads the lines of the log from top to bottom. The negated y is the sorting key, so the
  // highest line comes first whatever the order of the child nodes. Hidden nodes and other kinds
  // of children are skipped.
  std::vector<std::string> logs() {
    std::vector<std::pair<double, std::string>> rows;
    for (const Ref<Node>& child : list().inner().children())
      if (child->isVisible() && child->view<allianceLogSingle>())
        rows.emplace_back(-child->y(), text(*child->find("Text_log")));
    std::sort(rows.begin(), rows.end());
    std::vector<std::string> logs;
    for (auto& [y, text] : rows) logs.push_back(text);
    return logs;
  }
  // Fills the log with `count` entries, the oldest of which is the notice.
  void fillLog(int count) {
    allianceNews::clear();
    // The loop starts at 2 because the notice remains after clear() and counts as the first entry.
    // For a count of 45 it adds P2 to P45, which are 44 entries, and P45 is the newest.
    for (int i = 2; i <= count; ++i)
      allianceNews::add(gALogType::JOIN_ALLIANCE, {{"user", "P" + std::to_string(i)}});
  }
  // Taps the newest entry of the log. In the first edition, the menu entry around it takes the tap.
  void tapNewestLog() { tapAt(node("Panel_text").toWorld(Point{100, 10})); }
  Member own() { return module<realmWorld>().own(); }
};

TEST_F(AllianceMainViewTest, ShowsTheAllianceAndItsMenu) {
  for (const char* edition : {"kest", "zym"}) {
    openHome(edition);
    EXPECT_EQ(text("Text_alliance"), "[HBL] Harbour Lights") << edition;
    EXPECT_EQ(text("Text_member"), "40/60");
    EXPECT_EQ(text("Text_language"), "All languages");
    for (const char* feature : {"Alliance war", "Territory", "Strongholds", "Alliance science"})
      EXPECT_TRUE(reads(feature)) << feature;
    // Only the second edition has this entry, so the expected value depends on the edition.
    EXPECT_EQ(reads("Gifts"), edition == std::string("zym"));
    EXPECT_TRUE(reads("Donations left: "));
  }
}

TEST_F(AllianceMainViewTest, FollowsChangesAndClosesWithoutAnAlliance) {
  openHome();
  module<allianceMgr>().getAlliance()->property().abbr("NEW");
  // No frame passes before the check, so the title has to change while the message is being
  // handled.
  VornDSendMessage("MESSAGE_ALLIACNE_SETTINGS_SUCCESS");
  EXPECT_EQ(text("Text_alliance"), "[NEW] Harbour Lights");
  module<realmWorld>().leave(own());
  VornDSendMessage("MESSAGE_ALLIACNE_MEMBER_UPDATE");
  step(0.1);
  EXPECT_FALSE(isShown("Text_alliance"));
  // Opening the screen without an alliance must end like losing the alliance while it is open: the
  // screen is gone.
  openPanel("allianceMainView");
  step(0.1);
  EXPECT_FALSE(isShown("Text_alliance"));
}

TEST_F(AllianceMainViewTest, BearsOneMarkOfThePlayoffs) {
  openHome();
  VornDSendMessage("MESSAGE_ALLIACNE_CHANGE_FLAG_SUCCESS");
  step(0.1);
  Node& mark = node("pyramidPlayoffsTop3");
  // If the message about the flag added a new mark without removing the old one, two siblings
  // would bear the same name.
  const auto& beside = mark.parent()->children();
  EXPECT_EQ(
      std::ranges::count_if(beside, [&](const Ref<Node>& n) { return n->name() == mark.name(); }),
      1);
}

TEST_F(AllianceMainViewTest, ClosesAllWhenThePlayerIsExpelled) {
  openHome();
  // A second screen lies above the home screen. The expulsion has to close both, and the search
  // field checked below belongs to the upper one.
  open("allianceJoinView", {});
  VornDSendMessage("MESSAGE_ALLIACNE_BE_KICKED");
  step(0.1);
  EXPECT_FALSE(isShown("Text_alliance"));
  EXPECT_FALSE(isShown("TextField_search"));
}

TEST_F(AllianceMainViewTest, OfficersSeeInvitations) {
  openHome();
  EXPECT_EQ(text("Image_invites"), "2");
  own().minfo().rank(gAllianceRank::R3);
  // The rank changes while the screen is open. On this message the badge must be judged anew, and
  // it must vanish for R3.
  VornDSendMessage("MESSAGE_GREEN_POINT_UPDATE");
  EXPECT_FALSE(isShown("Image_invites"));
}

// ---- the menu

TEST_F(AllianceMainViewTest, EachEntryCountsWhatWaitsAndOpensItsFeature) {
  struct {
    // The count is the text of the badge, and an empty one means that no badge shows. The last
    // field names the view that the tap opens, followed by the call made on it where there is one,
    // as for "Territory".
    const char *edition, *entry, *count, *opened;
  } cases[] = {
      {"kest", "Alliance war", "21", "allianceWarView"},
      {"kest", "Territory", "1", "allianceBuildView.setBuildBuringState()"},
      {"kest", "Strongholds", "", "allianceStrongholdSeizeView"},
      {"kest", "Alliance science", "7", "allianceScienceView"},
      {"kest", "Alliance shop", "", "allianceShopView"},
      {"kest", "Treasure house", "2", "allianceStoreHouseView"},
      {"kest", "Help", "5", "embassyView"},
      {"kest", "Strike back", "2", "allianceCounterAttackView"},
      {"zym", "Alliance war", "21", "allianceWarView"},
      {"zym", "Alliance science", "7", "allianceScienceView"},
      {"zym", "Territory", "1", "allianceBuildView.setBuildBuringState()"},
      {"zym", "Gifts", "7", "allianceGiftView"},
      {"zym", "Strongholds", "", "allianceStrongholdSeizeView"},
      {"zym", "Treasure house", "2", "allianceStoreHouseView"},
      {"zym", "Help", "5", "embassyView"},
      {"zym", "Alliance shop", "", "allianceShopView"},
  };
  for (const auto& c : cases) {
    begin({.edition = c.edition, .height = 2000});  // high enough to show all entries
    open("allianceMainView");
    step(0.2);
    Node& badge = beside(c.entry, "Image_badge");
    EXPECT_EQ(badge.isShown() ? text(badge) : "", c.count) << c.edition << " " << c.entry;
    // Drops the record of opening the home screen, so that opened() tells only what the tap below
    // has brought.
    forget();
    tap(beside(c.entry, gzym() ? "Button_go" : "Panel_touch"));
    EXPECT_EQ(opened(), c.opened) << c.edition << " " << c.entry;
  }
}

TEST_F(AllianceMainViewTest, TheButtonsBelowKnowTheAlliance) {
  struct {
    // The buttons for members and mail have to hand on the alliance, 3100, while the one for
    // managing opens its view without an argument.
    const char *edition, *button, *opened;
  } cases[] = {
      {"kest", "Button_member", "allianceMemberList(3100)"},
      {"kest", "Button_manage", "allianceManageView"},
      {"kest", "Button_mail", R"(mailChatView.initWithData({"targetType":8,"target":3100}))"},
      {"zym", "Button_member", "allianceNewMemberList(3100)"},
      {"zym", "Button_manage", "allianceManageView"},
      {"zym", "Button_mail", R"(mailChatView.initWithData({"targetType":8,"target":3100}))"}};
  for (const auto& c : cases) {
    openHome(c.edition);
    forget();
    tap(c.button);
    step(0.1);
    EXPECT_EQ(opened(), c.opened) << c.edition;
  }
}

TEST_F(AllianceMainViewTest, FarFromHomeTheMenuHasNoStrongholds) {
  for (auto [ground, hasStrongholds] :
       {std::pair{gPlayerBattleGround::CUR_KINGDOM, true}, {gPlayerBattleGround::PYRAMID, false}}) {
    begin();
    // The battleground is written into the player's record before the screen opens, so it is in
    // place when the menu is built.
    records("lordInfo").set("battleGround", ground);
    open("allianceMainView");
    step(0.1);
    EXPECT_EQ(reads("Strongholds"), hasStrongholds) << ground;
  }
}

TEST_F(AllianceMainViewTest, TheLogsLineIsAnEntryOfTheMenu) {
  basePanel& home = *open("allianceMainView").as<basePanel>();
  step(0.2);
  Node* entry =
      home.gameGuide_getTarget("allianceMenuSingle", {{"index", ALLIANCE_MAIN_MENU_TYPE::LOG}});
  ASSERT_TRUE(entry);
  EXPECT_EQ(entry->height(), 85);
  FakeNative phone("ios");
  // On this line a shift of 6 already counts as a drag and must not open the log, whereas the
  // tiles of the second edition still take it as a tap.
  drag(*entry, {6, 0});
  EXPECT_FALSE(isShown("Button_closeLog"));
  tap(*entry);
  EXPECT_TRUE(isShown("Button_closeLog"));
  // The recorder has existed since before the drag, so a single call means that the drag reported
  // nothing and the tap reported once.
  ASSERT_EQ(phone.sdkCalls().size(), 1u);
  EXPECT_EQ(phone.sdkCalls()[0].arguments["target"], "reportAlliance");
}

TEST_F(AllianceMainViewTest, SecondEditionsTilesForgiveAShakingFinger) {
  openHome("zym");
  // A shift of 9 is a drag and one of 6 still a tap, so the limit lies in between. The failing
  // attempt has to come first, because the other one opens the gift screen.
  drag(beside("Gifts", "Button_go"), {9, 0});
  EXPECT_FALSE(isShown("Button_claimAll"));
  drag(beside("Gifts", "Button_go"), {6, 0});
  EXPECT_TRUE(isShown("Button_claimAll"));
}

TEST_F(AllianceMainViewTest, CountsDownToDonations) {
  for (const char* edition : {"kest", "zym"}) {
    begin({.edition = edition});
    double now = serviceFunctions::systemTime();
    double pause = constantRead::getValueByKey("JOIN_ALLIANCE_DONATE_COOL_TIME").num();
    own().table.set("firstAid", 1);  // members of their first alliance needn't wait
    // The wait for new members ends at joinTime + pause, which is now + 10.5. The spare half
    // second lets the screen read 00:00:10 at the first check.
    own().minfo().joinTime(now - pause + 10.5);
    DonateInfo donations = *module<allianceScience>().getDonateInfo();
    donations.donateCount(0);
    // With no donation left, the next one is due at now + 20.5. After 12.1 seconds the wait for
    // new members is over and some 8 seconds remain, hence the text "00:00:0". Another 10 seconds
    // make 22.1, and the donation is there. The setters take effect because this object shares its
    // record with allianceScience.
    donations.donateResCountCheckTime(now - ALLIACE_DANTE_POINT_TIME + 20.5);
    open("allianceMenuSingle", {ALLIANCE_MAIN_MENU_TYPE::SCIENCE});
    EXPECT_TRUE(reads("Donations open in 00:00:10")) << edition;
    step(12.1);
    EXPECT_FALSE(reads("Donations open") || reads("Donations left: ")) << edition;
    EXPECT_TRUE(reads("00:00:0")) << edition;
    step(10);
    EXPECT_TRUE(reads("Donations left: ")) << edition;
    EXPECT_TRUE(isShown("Image_badge")) << "the regained one waits";
    // In the second edition the home screen sends the request, not the menu entry.
    const auto isAnswer = [](const Table& message) { return message.has("content"); };
    // The comparison with a bool serves as a count: exactly one answer in the first edition and
    // none in the second. Messages without content are not counted.
    EXPECT_EQ(std::ranges::count_if(sent("MESSAGE_ALLIANCE_DONATE_INIT_BACK"), isAnswer),
              edition == std::string("kest"));
  }
}

TEST_F(AllianceMainViewTest, OpenedTreasuresAreCountedOnceANewMemberMayCollectThem) {
  // The player joined 10 seconds short of an hour ago. The badge is missing at first and there 12
  // seconds later, so the wait must end in between.
  own().minfo().joinTime(serviceFunctions::systemTime() - 3590);
  open("allianceMenuSingle", {ALLIANCE_MAIN_MENU_TYPE::STOREHOUSE});
  EXPECT_FALSE(isShown("Image_badge"));
  step(12);
  EXPECT_TRUE(isShown("Image_badge"));
}

TEST_F(AllianceMainViewTest, NewTreasuresComeOnceWhenTheirTimeIsOver) {
  for (const char* edition : {"kest", "zym"}) {
    begin({.edition = edition});
    open("allianceMenuSingle", {ALLIANCE_MAIN_MENU_TYPE::STOREHOUSE});
    EXPECT_TRUE(reads("New in 02:"));
    // The clock moves on by the time that is left until the refresh, so the countdown runs out.
    // The 3 seconds of frames that follow would reveal a request repeated with each frame or
    // second, which the size of 1 rules out.
    clock_.step(module<allianceTreasureCtrl>().getNextAutoRefreshTime());
    step(3);
    EXPECT_FALSE(reads("New in 00:00:00"));
    EXPECT_EQ(sent("MESSAGE_ALLIANCE_TREASURE_LIST_REFRESH").size(), 1u) << edition;
  }
}

TEST_F(AllianceMainViewTest, ATileOfTheSecondEditionShowsItsRecord) {
  begin({.edition = "zym"});
  // The type is that of the help entry, but the title's key leads to "Alliance shop". The record's
  // own title must win over the one that goes with the type.
  open("allianceMenuSingle", {Table{{"menuType", ALLIANCE_MAIN_MENU_TYPE::HELP},
                                    {"titleName", "common_text_192"},
                                    {"img", "zym_lianmeng_rkyh_sd.png"}}});
  EXPECT_EQ(text("Text_title"), "Alliance shop");
}

TEST_F(AllianceMainViewTest, TheTreasureHouseNeedsADepot) {
  // Every depot is set to level 5, which is too low for the treasure house. The entry then shows
  // no countdown, and a tap on it leads away from the home screen.
  for (const Value& building : module<cityCtrl>().getBuildList().values())
    if (building["bid"].integer() == BUILDID::DEPOT) building.table().set("lv", 5);
  open("allianceMainView");
  step(0.2);
  list().jumpToBottom();
  EXPECT_FALSE(reads("New in"));
  tap(beside("Treasure house", "Panel_touch"));
  EXPECT_FALSE(isShown("Text_alliance"));
}

// ---- the log

TEST_F(AllianceMainViewTest, UncoversTheLogPageByPage) {
  fillLog(45);
  openHome();
  // The log is filled once more because openHome() has begun a new game in the meantime. This
  // filling happens with the screen open, so the lines also have to reach it there.
  fillLog(45);
  tapNewestLog();
  step(0.1);
  EXPECT_FALSE(isShown("Bottom_Node"));
  EXPECT_EQ(logs().front(), "P45 joined the alliance.");
  for (int shown : {20, 40, 45}) {
    // Each line takes 85, the margin 30, and the notice for pulling another 40 while entries
    // remain. That makes 1770 for 20 lines, 3470 for 40 and 3855 for all 45. A pull uncovers 20
    // more lines, or as many as are left.
    EXPECT_EQ(list().innerSize().height, shown * 85 + 30 + (shown < 45 ? 40 : 0));
    list().jumpToBottom();
    step(0.1);
    EXPECT_EQ(isShown("Text_notice"), shown < 45) << shown;
    if (shown < 45) drag(node("Text_notice"), {0, 300});
    step(1);
  }
  tap("Button_closeLog");
  EXPECT_TRUE(isShown("Bottom_Node"));
  EXPECT_TRUE(reads("Territory"));
}

TEST_F(AllianceMainViewTest, TheNoticeStaysInTheLogHoweverMuchHappens) {
  // Twice as many entries as the log may hold are written, so half of them must go. The notice is
  // the oldest and would be the first to be dropped, yet it has to stay within the limit.
  fillLog(2 * gConstValue::ALLIANCE_LOG_MAX_COUNT);
  // The records come grouped by day, with the oldest at the very end. The variable is overwritten
  // on each pass and so ends up with the type of the last one.
  int count = 0, oldest = 0;
  for (const AllianceLogGroup& day : module<allianceLog>().getLogList())
    for (const AllianceLogRecord& log : day.data()) {
      ++count;
      oldest = log.tp();
    }
  EXPECT_EQ(count, gConstValue::ALLIANCE_LOG_MAX_COUNT);
  EXPECT_EQ(oldest, gALogType::NOTICE);
}

TEST_F(AllianceMainViewTest, ShowsNewLogsOnTop) {
  for (const char* edition : {"kest", "zym"}) {
    openHome(edition);
    allianceNews::add(gALogType::QUIT_ALLIANCE, {{"user", "Ferro"}});
    step(0.1);
    // Before the log is opened, its line on the home screen shows the newest entry. The opened log
    // below must begin with the same one.
    EXPECT_EQ(text("Text_log"), "Ferro is no longer in the alliance.") << edition;
    tapNewestLog();
    step(0.1);
    EXPECT_EQ(logs().front(), "Ferro is no longer in the alliance.") << edition;
  }
}

TEST_F(AllianceMainViewTest, SecondEditionSwapsGridAndLog) {
  openHome("zym");
  EXPECT_TRUE(isShown("Size_ScrollView_menu"));
  EXPECT_TRUE(reads("Rally on Sunday"));
  // This gives a long line time to run sideways. The lines of the opened log must still stand near
  // x = 0, so none may start where the running text had got to.
  step(3);
  tapNewestLog();
  EXPECT_FALSE(isShown("Size_ScrollView_menu"));
  EXPECT_TRUE(isShown("Size_ScrollView_alliance"));
  for (const Ref<Node>& row : list().inner().children())
    EXPECT_NEAR(row->at("Text_log").x(), 0, 3) << "long lines begin with their first words";
  tap("Button_log_close");
  EXPECT_TRUE(isShown("Size_ScrollView_menu"));
  EXPECT_FALSE(isShown("Size_ScrollView_alliance"));
}

TEST_F(AllianceMainViewTest, SecondEditionExplainsItsButtons) {
  openHome("zym");
  EXPECT_FALSE(isShown("Panel_Hint"));
  tap("Button_Fun2");
  EXPECT_EQ(text("Text_hint1"), "Mobilization league");
  tap("Top_Size_Touch");
  EXPECT_FALSE(isShown("Panel_Hint"));
}

TEST_F(AllianceMainViewTest, GuidesFindTheEntriesOfTheMenu) {
  for (const char* edition : {"kest", "zym"}) {
    begin({.edition = edition});
    basePanel& home = *open("allianceMainView").as<basePanel>();
    bool isFirst = edition == std::string("kest");
    // The editions know different targets: the first finds an entry by its menu type, the second
    // by a name of its own. In the first the target lies inside the entry, which is why the text
    // is read from its parent.
    Node* entry = isFirst ? home.gameGuide_getTarget("allianceMenuSingle",
                                                     {{"index", ALLIANCE_MAIN_MENU_TYPE::HELP}})
                          : home.gameGuide_getTarget("allianceHelp", {});
    ASSERT_TRUE(entry) << edition;
    EXPECT_EQ(text(isFirst ? *entry->parent() : *entry), "Help");
  }
}

// ---- a single entry

class AllianceLogSingleTest : public ClientTest {
 protected:
  // Puts a record of the given type together, opens one line of the log and fills it through
  // initData(). The returned handle lets a test fill the same line again.
  Handle<allianceLogSingle> show(int type, const Table& data) {
    Table log{{"tp", type}, {"time", 0}, {"data", data}};
    Handle<View> view = open("allianceLogSingle", {});
    Handle<allianceLogSingle> entry = view.as<allianceLogSingle>();
    entry->initData({Table{{"log", log}, {"time", "today"}}});
    return entry;
  }
};

TEST_F(AllianceLogSingleTest, TellsWhatHappened) {
  Table pos{{"x", 3}, {"y", 4}};
  struct {
    int type;
    // The data differ by type. An empty abbr must drop the brackets as well, a score of 5000 must
    // read 5,000, and an empty notice must give way to a standard text.
    Table data;
    const char* text;
  } cases[] = {
      {gALogType::CITY_PLUNDER,
       {{"user", "Ann"}, {"pos", pos}, {"atk", "Bob"}, {"abbr", "BAD"}},
       "Ann's city (3, 4) was plundered by [BAD] Bob."},
      {gALogType::CITY_PLUNDER,
       {{"user", "Ann"}, {"pos", pos}, {"atk", "Bob"}, {"abbr", ""}},
       "Ann's city (3, 4) was plundered by Bob."},
      {gALogType::ADD_ALLIANCE_BWLIST,
       {{"user", "Ann"}, {"score", 5000}, {"aname", "Foes"}, {"abbr", "FOE"}, {"bwtype", 1}},
       "Ann put [FOE] Foes on the Black List. Funds spent: 5,000"},
      {gALogType::NOTICE, {{"content", ""}}, "Your alliance has no notice yet."},
      {gALogType::NOTICE, {{"content", "Hi"}}, "Hi"},
      {gALogType::AGREE_APPLY_JOIN_ALLIANCE,
       {{"cuser", "Ann"}, {"uuser", "Bob"}},
       "Ann accepted the application of Bob."},
  };
  for (const auto& c : cases) {
    show(c.type, c.data);
    EXPECT_EQ(text("Text_log"), c.text);
  }
}

TEST_F(AllianceLogSingleTest, LongTextsRun) {
  // Shows a notice and tells whether its text has changed its position within half a second.
  auto isRunning = [&](std::string_view notice) {
    show(gALogType::NOTICE, {{"content", notice}});
    double before = node("Text_log").x();
    step(0.5);
    return node("Text_log").x() != before;
  };
  EXPECT_TRUE(isRunning("A notice that is far too long for the line that it is given to stand in"));
  EXPECT_FALSE(isRunning("A short one"));
  // Many letters, but such narrow ones that the text fits.
  EXPECT_FALSE(isRunning("lililililililililililililililililililililili"));
}

// A notice may be written in the other direction than the player's language.
TEST_F(AllianceLogSingleTest, ALongNoticeBeginsWithItsFirstWords) {
  const std::string evening = "نلعب معا كل مساء، ";
  const std::string inEnglish = "Rally on Sunday at 18:00 server time. Keep your wounded low!";
  // The symbols in front have no direction of their own, so the direction must come from the first
  // Arabic letters. The sentence is repeated to make the notice too long for the line.
  const std::string inArabic = "📣⚔️ " + evening + evening + evening;
  for (const char* language : {"en", "ar"}) {
    SCOPED_TRACE(language);
    begin({.language = language});
    auto line = [&](const std::string& notice) {
      show(gALogType::NOTICE, {{"content", notice}});
      return node("Text_log").worldBox();
    };
    const Rect english = line(inEnglish), arabic = line(inArabic),
               window = node("Panel_text").worldBox();
    // The player's language must not matter. The English notice has to begin at the left edge of
    // the window and the Arabic one at the right, so left edges are compared here and right edges,
    // x + width, below.
    EXPECT_NEAR(english.x, window.x, 3);
    EXPECT_NEAR(arabic.x + arabic.width, window.x + window.width, 3);
  }
}

TEST_F(AllianceLogSingleTest, SecondEditionTranslatesNotices) {
  begin({.edition = "zym"});
  constexpr const char* kFrench = "On joue le soir, on rit beaucoup, on attaque parfois.";
  constexpr const char* kEnglish = "We play in the evening, laugh a lot and attack sometimes.";
  Table data{{"content", kFrench}};
  // An entry that is no notice must not offer a translation.
  show(gALogType::JOIN_ALLIANCE, {{"user", "Ann"}});
  EXPECT_FALSE(isShown("Button_translate"));
  show(gALogType::NOTICE, data);
  // The first request is refused. The second tap must ask again, so a refusal may not leave the
  // button waiting.
  replies({.refusal = gErrDef::Err_SERVICE_EXCEPTION});
  tap("Button_translate");
  step(3);
  replies({});
  tap("Button_translate");
  step(0.1);
  EXPECT_EQ(text("Text_log"), kEnglish);
  show(gALogType::NOTICE, data);  // another entry with the same record
  // The translation is found through the record that both entries share, without another tap. The
  // next tap therefore turns back to the French.
  EXPECT_EQ(text("Text_log"), kEnglish);
  tap("Button_translate");
  EXPECT_EQ(text("Text_log"), kFrench);
}

TEST_F(AllianceLogSingleTest, ATranslationFindsItsNoticeInACellThatWasFilledAnew) {
  begin({.edition = "zym"});
  Table notice{{"content", "On joue le soir, on rit beaucoup, on attaque parfois."}};
  Handle<allianceLogSingle> cell = show(gALogType::NOTICE, notice);
  // Gives the same cell a new record, as happens when a cell is used again for another entry.
  auto fill = [&](const Table& data) {
    cell->initData({Table{{"log", Table{{"tp", gALogType::NOTICE}, {"data", data}}}}});
  };
  // Both rounds ask for the same text, and the cell is filled anew while the answer is still out.
  // Only one answer may be on record below, so the second tap must not send a request of its own.
  for (int twice = 0; twice < 2; ++twice) {
    callTouchHandlers(node("Button_translate"),
                      {TouchPhase::Ended});  // no frame runs, so the answer can't come yet
    fill(notice);
  }
  // The cell holds another notice when the answer comes, so the translation must not be written
  // into it. It has to be kept with the notice it belongs to, and appears once the cell is filled
  // with that one again.
  fill({{"content", "Hello"}});
  step(0.1);
  EXPECT_EQ(sent("MESSAGE_CHAT_SERVER_TRANSLATE_BACK").size(), 1u);
  EXPECT_EQ(text("Text_log"), "Hello");
  fill(notice);
  EXPECT_TRUE(reads("We play in the evening"));
}

}  // namespace
