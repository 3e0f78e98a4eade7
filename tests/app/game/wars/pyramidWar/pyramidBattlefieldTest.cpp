// A fighter's way into the battle kingdom and home again.
#include <algorithm>
#include <cmath>

#include "app/common/device/settings.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/sceneViews.h"
#include "app/constdef/chat/chatDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/facade/account/login.h"
#include "app/facade/world/navigation.h"
#include "app/realm/chat/speaking.h"
#include "app/realm/contests/battlefields.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/allianceWorks/allianceLargeRes.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/cityBase.h"
#include "app/state/contests/pyramidWar/allianceWarCtrl.h"
#include "app/state/items/playerGoods.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "app/state/world/treasureMapCtrl.h"
#include "app/state/world/worldMapDefine.h"
#include "gameTest.h"
#include "pyramidBattle.h"

class PyramidBattlefieldTest : public GameTest {
 protected:
  // Goes in by the short way, without the screens and their buttons: 5 asks for a playoff battle,
  // 0 for a regular one. The step afterwards gives the game a second to change kingdoms, so a test
  // can look at the battle map as soon as this returns.
  void enter(bool isPlayoff = false) {
    // A player whose rally is under way can't enter.
    module<KingdomMapCell>().localQueueMgr.marches.clear();
    enterPyramidBattle(isPlayoff ? 5 : 0);
    step(1);
  }
  // This comes from the player's own data, while worldMapDefine::currentMapKindomID tells which
  // kingdom the map shows. Tests compare the two to see whether the map has followed the player.
  int kingdom() { return module<lordInfoCtrl>().getCurrentKid(); }
};

// Goes in, leaves and goes in again within one game, so that both what is cleared on the way out
// and what is remembered for the next visit are seen.
TEST_F(PyramidBattlefieldTest, TheMapGoesWithThePlayer) {
  enter();
  EXPECT_EQ(worldMapDefine::currentMapKindomID, kingdom());
  EXPECT_TRUE(worldMapDefine::isPyramidKingdomID(kingdom()));
  EXPECT_TRUE(reads("How the Battle Is Won")) << "the first time explains it";
  // The tick must be set before the introduction is closed, since the last expectation of this
  // test rests on it.
  tap("CheckBox_no_more_tip");
  // Next is tapped five times, with page running from 1 to 5, so "Got It" is expected on the sixth
  // page.
  for (int page = 1; page < 6; ++page) {
    tap("Next");
    step(0.6);
  }
  tap("Got It");
  step(0.5);
  EXPECT_FALSE(reads("How the Battle Is Won"));

  tap("Button_score");
  step(0.5);
  EXPECT_TRUE(reads("Enemy Alliance"));
  tap("Leave");
  step(0.3);
  tap("Confirm");
  step(1);
  EXPECT_FALSE(worldMapDefine::isInPyramid());
  // The number of the home kingdom is written out instead of calling kingdom(): the two values
  // could also agree while both still named the battle kingdom.
  EXPECT_EQ(worldMapDefine::currentMapKindomID, 12);
  EXPECT_FALSE(isShown("Button_score"));
  EXPECT_FALSE(reads("Score Board")) << "nothing of the battle is left";

  enter();
  EXPECT_TRUE(isShown("Button_score"));
  EXPECT_FALSE(reads("How the Battle Is Won")) << "it was told to stay away";
}

TEST_F(PyramidBattlefieldTest, CaptionsOverTheMapPressTheirButtons) {
  // With the tip declined beforehand the introduction stays closed on entry, and the taps below
  // reach the map. The setting is kept per player (byUID).
  VornDConfigSet("Game:PyramidBattleMapViewLearnButton:NoMoreTip~bool", true, {.byUID = true});
  enter();
  for (const auto& [caption, screen] : {std::pair{"Score Board", "pyramidBattleFieldIntegral"},
                                        std::pair{"How to Win", "pyramidBattleIntroduceView"},
                                        std::pair{"Talents", "pyramidBattleTalentSelectView"}}) {
    tap(caption);
    step(0.5);
    EXPECT_TRUE(VornDSearchPanelFromManagerByName(screen)) << caption;
    // Each screen is closed before the next caption is tapped, because the captions belong to the
    // map beneath it.
    VornDRemoveAllPanelFromManager();
    step(0.5);
  }
}

// Persian is written from right to left, so the pictures have to be mirrored together with the
// text. Both editions are checked because each begins a game of its own.
TEST_F(PyramidBattlefieldTest, TheIntroductionGoesFromRightToLeftAsAWhole) {
  for (const char* edition : {"kest", "zym"}) {
    begin({.edition = edition, .language = "fa"});
    open("pyramidBattleIntroduceView");
    tap("Button_2");
    step(1);
    const Node& march = node("alliancebaozang_bg01_1");
    // A negative horizontal scale means that the picture is mirrored.
    EXPECT_LT(march.scaleX(), 0) << edition;
    // The text has the same parent as the mirrored picture. Its left edge may touch that of the
    // page but not lie further left, or the text would begin outside the page.
    EXPECT_GE(march.parent()->at("Text_des").worldBox().x, node("PageView_1").worldBox().x)
        << edition;
  }
}

TEST_F(PyramidBattlefieldTest, AFighterSeesTheScoresGrowToo) {
  for (const bool isPlayoff : {false, true}) {
    play();
    VornDConfigSet("Game:PyramidBattleMapViewLearnButton:NoMoreTip~bool", true, {.byUID = true});
    enter(isPlayoff);
    open("pyramidBattleMainView", {});
    step(0.2);
    const std::string score = text("Text_Oppo_Alliance_Combat_Red");
    // Ten minutes pass on the clock, then the open screen gets a moment to show the new score. The
    // comparison only asks for a different text, so it doesn't depend on how fast scores rise.
    clock_.step(600);
    step(1.5);
    EXPECT_NE(text("Text_Oppo_Alliance_Combat_Red"), score) << isPlayoff;
  }
}

TEST_F(PyramidBattlefieldTest, AFightersScoresStandSideBySide) {
  for (const char* edition : {"kest", "zym"}) {
    begin({.edition = edition, .language = "de"});
    enter();
    worldMapDefine::currentMapKindomID = kingdom();
    // Scores grow with time, so nearly an hour of battle gives the columns wider numbers to hold,
    // beside German captions.
    clock_.step(3500);
    open("pyramidBattleFieldIntegral", {});
    step(0.5);
    // A tap on a name unfolds its row, and the two texts compared below are looked up after that.
    tap("Text_itemName");
    step(0.1);
    // The right edge of one text must lie strictly left of where the other begins; texts that
    // merely touch fail too.
    EXPECT_LT(node("Text_occupy").worldBox().right(), node("Text_kill").worldBox().x) << edition;
  }
}

TEST_F(PyramidBattlefieldTest, APlayerWhoRestartsTheGameDuringABattleSeesItsScores) {
  enter();
  // Only the kingdom on the map is emptied. The player's own data still place him in the battle,
  // so the screen has to find the battle without help from the map.
  worldMapDefine::currentMapKindomID.reset();  // a restarted game begins in the city
  open("pyramidBattleMainView", {});
  step(0.2);
  EXPECT_TRUE(reads("Enemy Alliance"));
  EXPECT_TRUE(reads("Match time: Saturday"));
}

TEST_F(PyramidBattlefieldTest, ThePlaceAtHomeStillCounts) {
  // Taken before the battle, because afterwards getCurCityPos() gives the place of the city on the
  // battlefield.
  const CityTile home = playerCity().getCurCityPos();
  // Asks anew at each call and reads the last message sent under that name, so the result belongs
  // to this request and not to an earlier one.
  const auto isOnLand = [&] {
    module<allianceLargeRes>().reqAllianceLargeRes(module<allianceMgr>().getOwnAid(), false);
    step(0.5);
    return sent("MESSAGE_ALLIANCE_TERRITORY_RES_AND_BUFF").back()["data"]["isInTerr"].isTrue();
  };
  const bool wasOnLand = isOnLand();
  enter();
  // If the city stood on the same tile in both kingdoms, the comparisons below would prove
  // nothing, so the test stops here in that case.
  ASSERT_NE(playerCity().getCurCityPos(), home);
  EXPECT_EQ(isOnLand(), wasOnLand);
  treasureMapCtrl& maps = module<treasureMapCtrl>();
  maps.sendTreasureMapByRange(1, 1);
  maps.sendRefresh(1);
  step(0.5);
  const Table treasure = maps.treasures()[1].table();
  // The distance is measured in a straight line from the city at home. A treasure 60 tiles east
  // and 10 north is about 60.8 away and passes; 61 and 10 make about 61.8 and fail.
  EXPECT_LE(std::hypot(treasure["x"].num() - home.x, treasure["y"].num() - home.y), 61);
}

TEST_F(PyramidBattlefieldTest, APlayerWhoEntersDespiteALostAnswerIsNotToldOfIt) {
  for (const bool isPlayoff : {false, true}) {
    play();
    VornDConfigSet("Game:PyramidBattleMapViewLearnButton:NoMoreTip~bool", true, {.byUID = true});
    // This test enters through the button instead of enter(), so it has to clear the marches
    // itself. It also has the wounded healed before the battle begins.
    module<KingdomMapCell>().localQueueMgr.marches.clear();
    module<armyCtrl>().cureWoundedArmyReq(module<armyCtrl>().getWoundedArmy().copy(),
                                          OPERATE_MODE::IMMEDIATELY);
    beginPyramidBattle(isPlayoff ? 5 : 0);
    open(isPlayoff ? "pyramidPlayoffsFinalMatchView" : "pyramidBattleMainView", {});
    step(0.5);
    // Here the request arrives and its answer is lost, unlike isLost, which other tests use for a
    // network that carries nothing. The player is therefore moved although his game hears no
    // reply.
    replies({.isAnswerLost = true});
    tap("Button_enter");
    // The regular battle asks for confirmation, the playoff battle doesn't.
    if (!isPlayoff) tap("OK");
    // The wait has to be long enough for a missing answer to be reported; after a shorter one the
    // absence of the message would mean little.
    step(31);
    EXPECT_TRUE(worldMapDefine::isInPyramid());
    EXPECT_FALSE(reads("No answer came.")) << isPlayoff;
  }
}

// A player in a rally can't leave the battle, so a fighter can neither begin nor join one at home.
TEST_F(PyramidBattlefieldTest, NobodyCallsAFighterToARallyAtHome) {
  VornDConfigSet("Game:PyramidBattleMapViewLearnButton:NoMoreTip~bool", true, {.byUID = true});
  enter();
  // Drops what was recorded so far, so that the check for invitations covers only the time spent
  // in the battle.
  forget();
  clock_.step(3000);
  step(1);
  EXPECT_TRUE(sent("MESSAGE_ALLIANCE_WAR_INVITE_REQ").empty());

  // Tries to begin a rally that gathers for 300 seconds. The game must refuse it with a message,
  // and the empty list of marches shows that none was started all the same.
  module<kingdomMapCtrl>().dispatch({.queueType = gMapMoveLineServerType::moveLineTypeMassBoss,
                                     .toPoint = {375, 349},
                                     .army = Table::list({Table{{"id", 505}, {"num", 100}}}),
                                     .rallyTime = 300});
  step(0.5);
  EXPECT_TRUE(reads("You are in another kingdom."));
  EXPECT_EQ(module<KingdomMapCell>().ownMarches().size(), 0);
}

// Marches at home have targets in the home kingdom, whose map the player can't see now.
TEST_F(PyramidBattlefieldTest, TheWarHallLeavesOutTheMarchesAtHome) {
  VornDConfigSet("Game:PyramidBattleMapViewLearnButton:NoMoreTip~bool", true, {.byUID = true});
  const int atHome = module<kingdomMapCtrl>().getHallWarCount();
  // With no marches at home the hall would be quiet anyway, and the test would pass without
  // showing anything.
  ASSERT_GT(atHome, 0);
  // enter() would clear the marches that this test needs, so the battle is entered directly.
  enterPyramidBattle();
  step(1);
  ASSERT_TRUE(worldMapDefine::isInPyramid());
  tap("War");
  step(0.5);
  EXPECT_TRUE(reads("All is quiet"));
}

// Quests, events and territories lead to places in the home kingdom.
TEST_F(PyramidBattlefieldTest, NoWayLeadsToPlacesAtHome) {
  VornDConfigSet("Game:PyramidBattleMapViewLearnButton:NoMoreTip~bool", true, {.byUID = true});
  enter();
  // Kept to show at the end that neither refused attempt has moved the map.
  const CityTile shown = VornDGetDisplayCenterWorldMapPoint();
  EXPECT_FALSE(VornDGotoWorldMapPoint(Table{{"x", 380}, {"y", 380}}, true));
  EXPECT_TRUE(reads("There is no way from here to there now."));
  tap("Button_place");
  EXPECT_TRUE(reads("Not possible on a war map."));
  step(0.5);
  EXPECT_EQ(VornDGetDisplayCenterWorldMapPoint(), shown);
  // Without a point the map goes to the player's own city, which stands on the battlefield for
  // now, so the kingdom must not change.
  VornDGotoWorldMapPoint();
  EXPECT_EQ(worldMapDefine::currentMapKindomID, kingdom()) << "his city is here";
}

TEST_F(PyramidBattlefieldTest, APlaceThatAnAllyNamesInTheChatLiesOnTheBattlefield) {
  VornDConfigSet("Game:PyramidBattleMapViewLearnButton:NoMoreTip~bool", true, {.byUID = true});
  enter();
  // Lets another member write a place in the alliance chat and taps the line that shows it, as a
  // reader would.
  const auto follow = [&](const std::string& place) {
    openPanel("chatView", {Table{{"chatChannel", gChatChannel::ALLIANCE}}});
    step(1);
    speak(gChatChannel::ALLIANCE, 1200142, gChatTypeDef::chat_content_text, place);
    step(1);
    const std::vector<std::string> all = texts();
    // The chat shows a place inside markup, so the place is searched for between ">" and "<". A
    // text that holds it without markup doesn't match.
    const auto line = std::ranges::find_if(
        all, [&](const std::string& text) { return text.find(">" + place + "<") != text.npos; });
    // A failed ASSERT leaves only this lambda, not the whole test: the expectations after follow()
    // still run and may fail as well.
    ASSERT_NE(line, all.end());
    tap(beside(*line, "chat_content"));
    step(1);
  };
  follow("x:380 y:380");
  EXPECT_TRUE(reads("There is no way from here to there now.")) << "it is at home";
  // This place lies on the battlefield, so the map must move there and stay in the battle kingdom.
  follow("x:60 y:61");
  EXPECT_EQ(VornDGetDisplayCenterWorldMapPoint(), (CityTile{60, 61}));
  EXPECT_EQ(worldMapDefine::currentMapKindomID, kingdom());
}

TEST_F(PyramidBattlefieldTest, APlayerWhoLeavesTheAllianceLeavesItsBattle) {
  enter();
  // Nobody taps "Leave" here: quitting the alliance must by itself bring the player home and take
  // the buttons of the battle off the map.
  module<allianceMgr>().reqQuitAlliance();
  step(1);
  EXPECT_FALSE(worldMapDefine::isInPyramid());
  EXPECT_EQ(worldMapDefine::currentMapKindomID, 12);
  EXPECT_FALSE(isShown("Button_score"));
}

TEST_F(PyramidBattlefieldTest, APlayerWhoWasAwayAtTheEndReadsTheResultLater) {
  enter();
  // The login view takes the player out of the game, and the clock then runs two hours on, past
  // the end of the battle.
  VornDShowLoginView();
  clock_.step(2 * 3600);
  step(3);  // the battle ends before the login does
  waitForGame();
  EXPECT_TRUE(reads("You have earned"));
  tap("Button_ok");
  // Closing the result loads the game again, which would be the occasion to show it a second time.
  waitForGame();
  step(1);
  EXPECT_FALSE(reads("You have earned")) << "once";
}

TEST_F(PyramidBattlefieldTest, TheResultIsReadOnceAlsoOnABadNetwork) {
  enter();
  finishBattle(kingdom());
  // Closing the result works only once the server has sent the player home, which half a second
  // after the end it hasn't yet done, as TheEndBringsTheResult shows. Six seconds are enough.
  step(6);
  ASSERT_TRUE(reads("You have earned"));
  // From here nothing gets through, so the server can't learn at once that the result was read.
  // The player must not be held up by that.
  replies({.isLost = true});
  tap("Button_ok");
  waitForGame();
  EXPECT_FALSE(reads("You have earned"));
  replies({});
  // A new login would bring the result back if the server still took it for unread.
  VornDShowLoginView();
  step(3);
  waitForGame();
  EXPECT_FALSE(module<allianceWarCtrl>().getResult()) << "the server knows it by then";
}

TEST_F(PyramidBattlefieldTest, AFighterOfThePlayoffsReadsWhatTheyBring) {
  VornDConfigSet("Game:PyramidBattleMapViewLearnButton:NoMoreTip~bool", true, {.byUID = true});
  enter(true);
  tap("Button_score");
  step(0.5);
  tap("Rewards");
  step(0.5);
  // The texts are kept from the rewards page during the battle, because the comparison is made
  // after it has ended.
  const std::vector<std::string> told = texts();
  finishBattle(kingdom());
  const Table rewards = module<allianceWarCtrl>().getResult().value().rewards();
  // Without this, an empty list of rewards would skip the loop and pass.
  ASSERT_FALSE(rewards.isEmpty());
  for (const Value& reward : rewards.values())
    EXPECT_NE(std::ranges::find(told, reward["count"].text()), told.end()) << reward["id"].text();
}

TEST_F(PyramidBattlefieldTest, TheEndBringsTheResult) {
  VornDConfigSet("Game:PyramidBattleMapViewLearnButton:NoMoreTip~bool", true, {.byUID = true});
  enter();
  finishBattle(kingdom());
  step(0.5);
  EXPECT_TRUE(reads("You have earned"));
  // This tap comes too early on purpose: the result must stay open until the player's kingdom has
  // changed.
  tap("Button_ok");
  step(0.3);
  EXPECT_TRUE(isShown("Button_ok")) << "the server hasn't sent him home yet";

  step(6);
  // Read just before the way home and compared once the game has loaded again, so that a count
  // lost or added twice in between would show.
  const double gold = playerGoods::count(gIDDef::GOLD);
  tap("Button_ok");
  waitForGame();
  step(1);
  EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold) << "he has what he had";
  EXPECT_FALSE(isShown("Button_ok"));
  EXPECT_TRUE(VornDCurrentSceneShowView("worldMapView"));
  EXPECT_EQ(worldMapDefine::currentMapKindomID, 12);
  EXPECT_FALSE(isShown("Button_score"));
}
