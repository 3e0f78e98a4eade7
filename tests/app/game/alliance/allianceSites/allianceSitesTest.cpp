/*
 * Plays the screens of alliance mines and rose gardens as a player would: a test opens a screen by
 * name, lets time pass with step(), taps captions or nodes, then looks at the texts, the screens
 * that opened in turn, or the state modules. State is prepared through module<...>() and marches,
 * mostly before the screen opens, and VornDSendMessage brings the news that an open screen has to
 * react to. Tests with several scenes call begin() between them, so that a castle level, rank or
 * march from one scene doesn't reach the next. Marches belong to a tile, so a test must use the
 * tile where its building stands.
 */
#include <algorithm>

#include "app/common/messages/gameMessageManager.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/realm/world/marches.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/cityBase.h"
#include "app/state/world/allianceBuild.h"
#include "app/state/world/allianceRoseGardenCtrl.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "app/state/world/worldMapDefine.h"
#include "clientTest.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"

using namespace gAllianceBuildingStatus;

class AllianceSitesTest : public ClientTest {
 protected:
  // Sends the player's troops as the dispatch screen does.
  void march(int queueType, CityTile to) {
    // Goes straight to kingdomMapCtrl, so a march can be under way before any screen is open.
    module<kingdomMapCtrl>().dispatch({.queueType = queueType,
                                       .toPoint = to,
                                       .army = Table::list({Table{{"id", 404}, {"num", 10}}})});
  }
  // Pulls the list past its end, which loads more rows.
  void loadMore() {
    // A cast to a reference throws std::bad_cast if the node is another kind of widget, so such a
    // change shows up here and not in a later check.
    auto& list = dynamic_cast<ScrollView&>(node("Size_ScrollView_list"));
    list.jumpToBottom();
    // Text_more is at the end of the list, hence the jump before the drag. The new rows make the
    // list longer, hence the second jump.
    drag(node("Text_more"), {0, 200});
    step(0.5);
    list.jumpToBottom();
  }
  // Expects the dispatch screen to be open for an order of this type to this mine.
  void expectDispatch(int type, int mine) {
    // A failed ASSERT leaves this helper but not the test that called it. It guards the next line,
    // which needs an opening to index.
    ASSERT_EQ(opened("worldDispatchArmyView").size(), 1u) << opened();
    // The first index picks the opening, the second its first argument.
    const Value order = opened("worldDispatchArmyView")[0][0];
    EXPECT_EQ(order["dispatchType"], type);
    EXPECT_EQ(order["instanceID"], mine);
    // The mine's number serves both as instanceID and as its place in getBuildingList(), so the
    // two have to agree in the test data. The tile is looked up and not written out, so it follows
    // that data.
    const CityTile at = module<allianceBuild>().getBuildingList()[mine].getPos();
    EXPECT_EQ(order["toPoint"]["x"], at.x);
    EXPECT_EQ(order["toPoint"]["y"], at.y);
  }
  // Sends no message, so a test that wants an open screen redrawn for the new rank has to send one
  // itself.
  void setRank(int rank) { module<memberMgr>().getOwnMember().minfo().rank(rank); }
};

TEST_F(AllianceSitesTest, AMemberDigsInAMineOnceAndAnOfficerSendsOthersHome) {
  open("allianceBuildInfoView");
  step(0.2);
  tap("Send troops to dig here");
  expectDispatch(worldMapDefine::worldMapTipButtonType_caiji, 2);
  EXPECT_EQ(opened("worldDispatchArmyView")[0][0]["otherData"]["resourceType"], 1003);
  EXPECT_FALSE(reads("Load")) << "all that they dig comes home";

  begin();
  // One level below the 6 that the mine asks for, the nearest case that must be refused.
  playerCity().findMeant(BUILDID::CASTLE, {}, {})->lv(5);
  open("allianceBuildInfoView");
  step(0.2);
  tap("Send troops to dig here");
  EXPECT_TRUE(reads("needs a level 6 castle"));
  // Empty means that the tap opened nothing. The screen that the test opened itself isn't counted.
  EXPECT_EQ(opened(), "");

  begin();
  march(gMapMoveLineServerType::moveLineTypeSuperResource, {404, 411});
  open("allianceBuildInfoView");
  step(0.2);
  EXPECT_FALSE(reads("Send troops to dig here")) << "one march for each member";
  tap("Haruka");
  EXPECT_FALSE(isShown("Button_repatriate")) << "of the same rank";
  // The second tap folds Haruka's row again, so that the Button_repatriate found below belongs to
  // the other member's row.
  tap("Haruka");
  tap("رستم");
  dynamic_cast<ScrollView&>(node("Size_ScrollView_list")).setOffset({0, 500});
  tap("Button_repatriate");
  step(1.2);
  EXPECT_FALSE(reads("رستم"));
}

TEST_F(AllianceSitesTest, AMemberWhoGoesHomeWithAnUnfoldedRowLeavesNoGap) {
  open("allianceBuildInfoView");
  step(0.2);
  tap("رستم");
  // The ASSERT below also proves that garrison entry 5 is the march whose row was unfolded. With
  // another one gone, the distances would tell nothing.
  VornDSendMessage("MESSAGE_ALLIANCE_BUILD_INFOLIST_DEL",
                   {{"data", module<kingdomMapCtrl>().garrison(404, 411)[5].id()}});
  step(0.2);
  ASSERT_FALSE(reads("رستم"));
  double foot = 0;
  for (const char* name : {"DonRamiro", "Der Müller", "Haruka", "Wei_Zhang", "Kaveh_T"}) {
    // y is a row's lower edge and grows upwards, so each row must begin where the one above ends:
    // after a row with y 500, the next top has to lie between 499.5 and 500.5. The first row has
    // nothing above it and is just remembered. Space left by the unfolded part would show as a
    // larger difference.
    const Rect row = beside(name, "Panel_touch").worldBox();
    if (foot) EXPECT_NEAR(row.top(), foot, 0.5) << name;
    foot = row.y;
  }
}

TEST_F(AllianceSitesTest, TwoQuickTapsSendABuilderHomeAndNobodyInHisPlace) {
  constexpr int kAlly = 1200729;
  constexpr CityTile kSite{392, 413};
  // An alliance has one mine at a time, so the finished one has to go before 3721 can be under
  // construction.
  module<allianceBuild>().setBuildingStatus(3722, NONE);
  module<allianceBuild>().setBuildingStatus(3721, BUILD, kSite);
  marches::add(Table{{"queueType", gMapMoveLineServerType::moveLineTypeSuperResource},
                     {"status", gMapMoveLineStatusType::moveLineStatusTypeWorking},
                     {"from", Table{{"army", Table::list({Table{{"id", 405}, {"num", 500}}})}}}},
               kAlly, kSite);
  open("allianceBuildInfoView", {3721, 1});
  step(1.2);
  tap("Troops: 500");
  step(1);
  const Node& sendHome = node("Button_repatriate");
  // Worked out before the first tap, because the button leaves with its row and the second tap
  // must still hit the same spot.
  const Point at = sendHome.toWorld({sendHome.width() / 2, sendHome.height() / 2});
  tapAt(at);
  step(0.3);
  ASSERT_FALSE(reads("Troops: 500"));
  tapAt(at);
  EXPECT_EQ(opened(), "") << "a free place is there by then";
}

TEST_F(AllianceSitesTest, AFullBuildingTakesNobody) {
  open("allianceBuildInfoView/building");
  step(1.2);
  loadMore();
  ASSERT_TRUE(reads("Help to build the Alliance Farm"));
  // With an indexID the message speaks of a rally and must change nothing here. The same numbers
  // without one, 5 of 5, mean that this building is full, and the offer to help goes.
  VornDSendMessage("MESSAGE_ALLIACNE_WAR_RALLY_MASS_UPDATE",
                   {{"massNum", 5}, {"maxMassNum", 5}, {"indexID", 501}});
  EXPECT_TRUE(reads("Help to build the Alliance Farm")) << "a rally's message is none of its own";
  VornDSendMessage("MESSAGE_ALLIACNE_WAR_RALLY_MASS_UPDATE", {{"massNum", 5}, {"maxMassNum", 5}});
  EXPECT_FALSE(reads("Help to build the Alliance Farm"));
  const Point free{320, 300};  // one of the many free slots in the list
  tapAt(free);
  EXPECT_EQ(opened(), "");

  // The same point on a building with room does open the dispatch screen. This proves that the tap
  // above hit a free slot and was refused because the building was full.
  begin();
  open("allianceBuildInfoView/building");
  step(1.2);
  loadMore();
  tapAt(free);
  expectDispatch(worldMapDefine::worldMapTipButtonType_jianzao, 1);
}

TEST_F(AllianceSitesTest, RoomForBuildersDoesntLimitDiggers) {
  module<allianceBuild>().setBuildingStatus(3722, NONE);
  module<allianceBuild>().setBuildingStatus(3721, BUILD);
  open("allianceBuildInfoView", {3721, 1});
  step(1.2);
  // The building is full with 5 of 5 when it gets finished. That count must not outlive the change
  // to COMPLETE, or nobody could dig.
  VornDSendMessage("MESSAGE_ALLIACNE_WAR_RALLY_MASS_UPDATE", {{"massNum", 5}, {"maxMassNum", 5}});
  module<allianceBuild>().setBuildingStatus(3721, COMPLETE);
  step(0.5);
  tap("Send troops to dig here");
  expectDispatch(worldMapDefine::worldMapTipButtonType_caiji, 1);
  // The limit has to be absent, not zero.
  EXPECT_TRUE(opened("worldDispatchArmyView")[0][0]["maxCount"].isNothing());
}

TEST_F(AllianceSitesTest, AMineIsPulledDownByThoseWhoMay) {
  open("allianceBuildInfoView");
  step(0.2);
  setRank(gAllianceRank::R1);
  VornDSendMessage("MESSAGE_ALLIANCE_BUILD_INFOLIST_REFRESH");
  EXPECT_FALSE(static_cast<Button&>(node("Button_remove")).isBright());
  // The dimmed button still takes taps, so that the player learns the reason.
  tap("Button_remove");
  EXPECT_TRUE(reads("Your rank doesn't allow this."));
  // No refresh follows this change, so the tap itself has to go by the current rank and not by the
  // one last drawn.
  setRank(gAllianceRank::R5);
  tap("Button_remove");
  tap("Confirm");
  step(0.2);
  EXPECT_FALSE(isShown("Button_remove"));
  EXPECT_NE(module<allianceBuild>().getBuildingList()[2].getBuildingStatus(), COMPLETE);
}

TEST_F(AllianceSitesTest, AGardensMarchesComePageByPage) {
  open("allianceRoseGardenBuildInfoView");
  step(0.2);
  EXPECT_TRUE(reads("March here to pick roses"));
  EXPECT_TRUE(reads("Pull up to load more"));
  EXPECT_FALSE(reads("Jo March"));
  loadMore();
  EXPECT_TRUE(reads("Jo March"));
  EXPECT_FALSE(reads("Pull up to load more"));
}

TEST_F(AllianceSitesTest, AFinishedGardensBuildersPickThereAlsoAfterALostAnswer) {
  open("allianceRoseGardenBuildInfoView/building");
  step(0.2);
  ASSERT_TRUE(reads("Building"));
  replies({.isLost = true});
  step(240);
  ASSERT_TRUE(reads("Picked:"));
  replies({});
  // Longer than the half minute or so after which a lost request is given up, so the screen has
  // time to ask again.
  step(40);
  EXPECT_FALSE(reads("Building"));
  EXPECT_TRUE(reads("March here to pick roses"));
}

TEST_F(AllianceSitesTest, ThePlayerFindsHisOwnArmyWithoutLoadingMore) {
  march(gMapMoveLineServerType::moveLineTypeRoseGarden, {392, 420});
  // The clock jumps ahead in one go for the army to arrive. The step after it runs the game, which
  // then takes notice.
  clock_.step(600);
  step(1.1);
  open("allianceRoseGardenBuildInfoView");
  step(0.2);
  // The hint proves that a further page is still waiting, so the player's row didn't come with it.
  EXPECT_TRUE(reads("Pull up to load more"));
  EXPECT_TRUE(reads("Aylin"));
}

TEST_F(AllianceSitesTest, AMemberWhoLeavesBeforeBeingListedLeavesNoEmptyPlace) {
  struct Case {
    const char *screen, *join;
    CityTile at;
  };
  const Case cases[] = {
      {"allianceRoseGardenBuildInfoView", "March here to pick roses", {392, 420}},
      {"allianceBuildInfoView", "Send troops to dig here", {404, 411}},
  };
  for (const Case& c : cases) {
    open(c.screen);
    step(0.2);
    std::vector<MarchQueue> unlisted;
    // Whoever is in the garrison but not on the screen belongs to a later page. Two are needed:
    // one to leave and one who must still be listed afterwards.
    for (const MarchQueue& march : module<kingdomMapCtrl>().garrison(c.at.x, c.at.y))
      if (!reads(march.from()["name"].text())) unlisted.push_back(march);
    ASSERT_GT(unlisted.size(), 1u) << c.screen;
    marches::turnBack(unlisted[0]);
    step(0.2);
    loadMore();
    EXPECT_TRUE(reads(unlisted[1].from()["name"].text()));
    EXPECT_FALSE(reads("There are no more places"));
    // Counts the captions, since a place kept for the one who left could also appear as a second
    // offer to join.
    EXPECT_EQ(std::ranges::count(texts(), c.join), 1) << "one place to join";
  }
}

TEST_F(AllianceSitesTest, NewMembersWaitForTheRosesButMayBuild) {
  Member own = module<memberMgr>().getOwnMember();
  own.table.set("firstAid", 1);
  // Joined an hour ago, so 86400 - 3600 = 82800 seconds of the day's wait are left, shown as
  // 23:00:00. The 2.1 seconds below take two off that.
  own.minfo().joinTime(serviceFunctions::systemTime() - 3600);
  open("allianceRoseGardenBuildInfoView");
  step(0.2);
  tap("March here to pick roses");
  EXPECT_TRUE(reads("23:00:00"));
  step(2.1);
  EXPECT_TRUE(reads("22:59:58"));
  EXPECT_TRUE(static_cast<Text&>(node("Text_msg")).isMarkup()) << "the time is coloured";
  tap("OK");
  EXPECT_EQ(opened(), "commonPromptBox");

  open("allianceRoseGardenBuildInfoView/building");
  step(0.2);
  loadMore();
  // Drops the openings recorded so far, so that the text checked below begins with the one this
  // tap causes.
  forget();
  tap("Help to build the Rose Garden (level 1)");
  const std::string dispatch = opened();
  EXPECT_EQ(dispatch.find("worldDispatchArmyView"), 0u) << dispatch;
  EXPECT_NE(dispatch.find(R"("maxCount":78000)"), std::string::npos) << dispatch;
}

TEST_F(AllianceSitesTest, TheCoordinatesOfAMineLeadThere) {
  open("allianceBuildSingle/building");
  const CityTile at = module<allianceBuild>().getBuildingList()[1].getPos();
  tap("Button_pos");
  // The tap is judged by the message that leads to the map, so the map itself needn't be looked
  // at.
  ASSERT_EQ(sent("MESSAGE_MAINSCEN_ONSHOW").size(), 1u);
  const Value tile = sent("MESSAGE_MAINSCEN_ONSHOW")[0]["otherData"]["tilePoint"];
  EXPECT_EQ(tile["x"], at.x);
  EXPECT_EQ(tile["y"], at.y);
}

TEST_F(AllianceSitesTest, CellsTellWhatHindersABuilding) {
  struct Case {
    const char *screen, *button, *answer;
    int rank;
  };
  const Case cases[] = {
      {"allianceBuildSingle/locked", "Button_info", "allianceBuildConditionView", 5},
      {"allianceBuildSingle/free", "Button_build", "Only officers can do that.", 3},
      {"allianceBuildRoseGardenSingle/free", "Button_build", "Only officers can do that.", 1},
      {"allianceBuildFlagNode", "Button_build", "", 5},
  };
  for (const Case& c : cases) {
    begin();
    setRank(c.rank);
    open(c.screen);
    tap(c.button);
    // An answer is either a text on the screen or the name of the screen that opens, which then
    // stands at the start of opened().
    EXPECT_TRUE(reads(c.answer) || opened().find(c.answer) == 0) << c.screen << opened();
  }
}
