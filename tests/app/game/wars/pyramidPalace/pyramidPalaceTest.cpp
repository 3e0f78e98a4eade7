// A player's way through the honour palace.
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/game/wars/pyramidPalace/allianceHonours.h"
#include "app/game/wars/pyramidPalace/emblemDissolve.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/contests/pyramidWar/pyramidNewPostSeasonWarCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/ownUid.h"
#include "clientTest.h"
#include "engine/widgets/textField.h"

namespace {

struct PyramidPalaceTest : ClientTest {
  void openPalace() {
    open("pyramidBattleHororMain");
    step(0.3);
    forget();
  }
  void write(const char* text) {
    TextField& field = static_cast<TextField&>(node("editbox_rename"));
    field.openKeyboard();
    field.insert(text);
    field.closeKeyboard();
  }
};

TEST_F(PyramidPalaceTest, FromASeasonToItsTeams) {
  openPalace();
  EXPECT_TRUE(reads("Ligue du Midi")) << "the latest champion";
  tap(node("Sprite_Lock").parent()->at("Button_Select"));
  EXPECT_TRUE(reads("Not open yet")) << "a skipped season has no champion";
  tap(beside("S1", "Button_Select"));
  EXPECT_FALSE(reads("Ligue du Midi"));
  for (auto [button, screen] :
       {std::pair{"Button_Horor_Alliance", "pyramidBattleHororCategoryMain(1)"},
        {"Button_Horor_Person", "pyramidBattleHororPerson(1)"},
        {"Button_Detail", "pyramidBattleHororTeamChampionOf16(1)"}}) {
    openPalace();
    tap(beside("S1", "Button_Select"));
    tap(button);
    EXPECT_EQ(opened(), screen);
    step(0.3);
  }
  EXPECT_TRUE(reads("Season S1"));
  tap(node("Node_Alliance_5").at("Button_Flag"));
  step(0.3);
  EXPECT_EQ(text("Text_Item_Title"), "Top 8");
  EXPECT_EQ(node("Node_Star_Player_List").children().size(), 3u);
  tap("All members");
  step(0.2);
  EXPECT_FALSE(isShown("Text_No_Data_Tip"));
}

TEST_F(PyramidPalaceTest, AllWhoWereSentAreRemembered) {
  auto& war = module<pyramidNewPostSeasonWarCtrl>();
  war.setState(ePyramidWarState::CHAMPIONSHIP);
  const Table fighters = war.getHcOutMembers();
  ASSERT_TRUE(war.isSelfAppointToBattle());
  clock_.step(war.getPostSeasonWarStateTime()["endTime"].num() + 5 - clock_.time());
  step(1.1);
  war.reqSeasonTeamInfo(war.getCurSeasonNo(), war.team());
  step(0.1);
  Table remembered;
  for (const Value& player : sent("MESSAGE_SERVER_PYRAMIDBATTLE_HC_HISTORY_TEAM_MEMBER_INFO")
                                 .at(0)["data"]
                                 .table()
                                 .values())
    remembered.set(player["uid"].text(), true);
  EXPECT_TRUE(remembered.hasSameContent(fighters));
}

TEST_F(PyramidPalaceTest, ALeaderWritesOnceWhatTheTeamHasToSay) {
  auto openOwn = [&](int rank) {
    const long long own = module<allianceMgr>().getOwnAid();
    module<realmWorld>().own().minfo().rank(rank);
    open("pyramidBattleHororTeamDetailInfo",
         {Table{{"nAid", own}, {"aName", "Harbour Lights"}}, 3});
    step(0.2);
  };
  openOwn(gAllianceRank::R4);
  EXPECT_TRUE(reads("Nothing has been written yet."));
  EXPECT_FALSE(isShown("Button_Edit"));
  for (bool isRefused : {false, true}) {
    begin();
    openOwn(gAllianceRank::R6);
    EXPECT_FALSE(node("Button_Edit").isTouchEnabled()) << "nothing is written yet";
    write("We <b>came</b> back.");
    if (isRefused) replies({.refusal = gErrDef::Err_CONDITION_NOT_REACH});
    tap("Button_Edit");
    tap("OK");
    step(0.3);
    EXPECT_EQ(isShown("Button_Edit"), isRefused);
    EXPECT_EQ(reads("Your words are kept"), !isRefused);
    if (!isRefused) EXPECT_EQ(text("Text_Profile"), "We <b>came</b> back.");
  }
}

TEST_F(PyramidPalaceTest, LongMessagesCanBeReadToTheEnd) {
  std::string last;  // this last line wraps, while the lines before it fit
  for (int i = 0; i < 19; ++i) last += "WWWWWWWW ";
  for (auto [line, count, end] :
       {std::tuple{"We came back.\n", 12, ""}, {"Haruka\n", 25, ""}, {"We\n", 11, last.c_str()}}) {
    begin();
    module<realmWorld>().own().minfo().rank(gAllianceRank::R6);
    open("pyramidBattleHororTeamDetailInfo",
         {Table{{"nAid", module<allianceMgr>().getOwnAid()}, {"aName", "Harbour Lights"}}, 3});
    std::string written;
    for (int i = 0; i < count; ++i) written += line;
    write((written + end).c_str());
    tap("Button_Edit");
    tap("OK");
    step(0.3);
    Text& words = static_cast<Text&>(node("Text_Profile"));
    EXPECT_EQ(words.lineCount() >= count, count == 12) << "a list of names runs on";
    words.setTextArea({words.textArea().width, 0});  // makes the text as high as all its lines
    EXPECT_LE(words.contentSize().height * words.scaleY(), 191) << line;
  }
}

TEST_F(PyramidPalaceTest, ADissolvedAllianceKeepsItsFighters) {
  const long long own = module<allianceMgr>().getOwnAid();
  module<realmWorld>().own().minfo().rank(gAllianceRank::R6);
  auto fighters = [&] {
    forget();
    module<pyramidNewPostSeasonWarCtrl>().reqSeasonTeamInfo(3, own);
    step(0.1);
    return sent("MESSAGE_SERVER_PYRAMIDBATTLE_HC_HISTORY_TEAM_MEMBER_INFO").at(0)["data"].table();
  };
  const Table before = fighters();
  module<allianceMgr>().reqDismissAlliance();
  EXPECT_TRUE(fighters().hasSameContent(before));
}

TEST_F(PyramidPalaceTest, OneCheerADayForEachStar) {
  open("pyramidBattleHororPerson", {3});
  step(0.3);
  Node& cell = beside("Maeve_OHara", "Button_Cheer");
  EXPECT_TRUE(reads("912"));
  tap(cell);
  step(0.1);
  EXPECT_TRUE(reads("913"));
  EXPECT_TRUE(reads("+1"));
  step(1);
  EXPECT_FALSE(reads("+1"));
  forget();
  tap(beside("Maeve_OHara", "Button_Cheer"));
  EXPECT_TRUE(reads("You can cheer for each star once a day."));
  step(0.2);
  EXPECT_TRUE(sent("MESSAGE_SERVER_PYRAMIDBATTLE_HC_CHEER_STAR_PLAYER").empty());

  // The star's own screen counts cheers as the list behind it does.
  tap(beside("Zofia Lis", "Button_Detail"));
  step(0.2);
  tap("Button_Cheer_Him");
  step(0.2);
  EXPECT_EQ(text("Text_Cheer_Count"), "816");
  replies({.refusal = gErrDef::Err_LIMIT_USE_TIMES});
  open("pyramidBattleHororPersonDetailInfo",
       {Table{{"uid", 1203244}, {"cheerNum", 5}}, 3, Table()});
  tap("Button_Cheer_Him");
  step(0.2);
  EXPECT_EQ(text("Text_Cheer_Count"), "5") << "a refused cheer doesn't count";
}

TEST_F(PyramidPalaceTest, CheersBeginAnewEachDay) {
  for (const char* count : {"913", "914"}) {
    open("pyramidBattleHororPerson", {3});
    step(0.3);
    tap(beside("Maeve_OHara", "Button_Cheer"));
    step(0.2);
    EXPECT_TRUE(reads(count));
    clock_.step(86400);
  }
}

TEST_F(PyramidPalaceTest, CheersHaveAnEnd) {
  for (auto [given, isSent] : {std::pair{29, true}, {30, false}}) {
    open("pyramidBattleHororPersonDetailInfo",
         {Table{{"uid", 1203244}, {"cheerNum", 5}}, 3, Table{{"spotCount", given}}});
    forget();
    tap("Button_Cheer_Him");
    step(0.2);
    EXPECT_EQ(!sent("MESSAGE_SERVER_PYRAMIDBATTLE_HC_CHEER_STAR_PLAYER").empty(), isSent) << given;
  }
  EXPECT_TRUE(reads("You have given all of today's cheers."));
}

TEST_F(PyramidPalaceTest, HonoursSayWhatTheyAreFor) {
  using namespace gAllianceHororType;
  struct Case {
    int category, type;
    double param1, param2;
    const char* text;
  };
  for (const Case& c : {Case{AHT_ZHANSHEN, 1, 4, 48210400,
                             "4 victories in the championship, with 48,210,400 points"},
                        {AHT_HEIMA, 1, 96, 2, "Rank 96 at sign-up, final result: Top 8"},
                        {AHT_HEIMA, 1, 96, 6, "Rank 96 at sign-up, final result: ???"},
                        {AHT_XINJIN, 1, 5, 0, "Its very first championship: Champion"},
                        {AHT_RENQI, 2, 9310, 0, "9310 people watched its battles"},
                        {AHT_XINJIN, 2, 1, 0, "???"}})
    EXPECT_EQ(honourReason(c.category,
                           Table{{"type", c.type}, {"param1", c.param1}, {"param2", c.param2}}),
              c.text);
}

TEST_F(PyramidPalaceTest, AnHonourThatNobodyHoldsOpensNothing) {
  for (auto [season, screen] :
       {std::pair{2, ""}, {3, "pyramidBattleHororAllianceList.initDefaultSetectedTag(2)"}}) {
    open("pyramidBattleHororCategoryMain", {season});
    step(3);
    forget();
    tap(node("Node_HeiMa").at("Button_Item"));
    step(0.2);
    EXPECT_EQ(opened().substr(0, 30), std::string(screen).substr(0, 30));
  }
  EXPECT_TRUE(reads("Honoured for"));
  tap("Rising Star");
  EXPECT_TRUE(reads("Its very first championship"));
}

TEST_F(PyramidPalaceTest, UntilTheAnswerComesNobodyIsSaidToBeMissing) {
  replies({.isLost = true});
  open("pyramidBattleHororCategoryMain", {3});
  step(31);
  tap(node("Node_HeiMa").at("Button_Item"));
  EXPECT_FALSE(reads("Nobody yet"));

  replies({});
  open("pyramidBattleHororTeamChampionOf16", {3});
  step(1);
  replies({.seconds = 3});
  tap(node("Node_Alliance_5").at("Button_Flag"));
  tap("All members");
  step(4);
  EXPECT_FALSE(reads("Nobody yet"));
  EXPECT_TRUE(isShown("Text_Combat"));
}

// The honours may be reloaded while their emblems appear.
TEST_F(PyramidPalaceTest, AnEmblemMayGetAnotherLookWhileItAppears) {
  emblemDissolve dissolve;
  const Ref<Sprite> emblem = make<Sprite>("icon_res_1001.png");
  dissolve.add(emblem, false);
  emblem->setProgram(nullptr);
  EXPECT_TRUE(dissolve.advance(0.5));
  EXPECT_FALSE(dissolve.advance(1));
}

}  // namespace
