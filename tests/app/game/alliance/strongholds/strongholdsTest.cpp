/*
 * Checks what the stronghold screens tell a player while strongholds are at war, change hands or
 * lose their holder. The fixture first puts off an ally's rally; a test then opens a screen, moves
 * time on with step() or clock_.step(), and reads the texts. Two places matter throughout: the
 * stronghold at 448,446 is held by alliance 3131 and at war from the start, and the one at 418,380
 * belongs to the player's alliance. Captures come about through marches that attackTheirs() and
 * loseOurs() add to the realm, so a test must let their five seconds pass before it looks at the
 * result.
 */
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/world/mapDef.h"
#include "app/game/alliance/allianceBuildings/garrisonSamples.h"
#include "app/realm/world/marches.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/base/records.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/ownUid.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "app/state/world/realmMap.h"
#include "clientTest.h"

// In these tests, an ally's rally against the stronghold at war gathers for longer than the war
// lasts, so that it decides nothing.
class StrongholdsTest : public ClientTest {
 protected:
  void SetUp() override {
    ClientTest::SetUp();
    // The end time is set on this variable and not handed back to the manager, so the setup
    // depends on a MarchQueue sharing its data with the queue that it was taken from.
    MarchQueue rally = *module<KingdomMapCell>().localQueueMgr.getQueue(613);
    // Two hours outlast the war, which has about 42 minutes left, and also the longest jump of the
    // clock in these tests, 42 minutes and 30 seconds.
    rally.statusEndTime(serviceFunctions::systemTime() + 7200);
  }
  // Sends one of the player's armies, which takes the stronghold at war in five seconds.
  static void attackTheirs() { attack({448, 446}, ownUid(), 60000); }
  // Sends an enemy army that takes the alliance's stronghold in five seconds.
  static void loseOurs() {
    constexpr long long kOthers = 3131;
    // The stronghold of the player's alliance isn't at war by itself, so its record is switched to
    // war before the army is added. attackTheirs() needs no such step.
    for (const Value& row : records("mapObjects")["objects"].table().values())
      if (row["x"] == 418 && row["y"] == 380)
        row["build"].table().set("state", gNeutralBuildState::war);
    // The army marches under the leader of alliance 3131, so that the stronghold passes to that
    // alliance when the army wins.
    attack({418, 380}, module<realmWorld>().alliance(kOthers)->property().leader(), 900000);
  }

 private:
  static void attack(CityTile at, long long lord, int soldiers) {
    // An end time five seconds ahead together with a moveTime of 5 describes an army that sets out
    // right now. The tests step 7 seconds, which covers the march and leaves the client time to
    // show the outcome.
    marches::add(
        Table{{"queueType", gMapMoveLineServerType::moveLineTypeAtkNeutralBuild},
              {"status", gMapMoveLineStatusType::moveLineStatusTypeMoving},
              {"statusEndTime", serviceFunctions::systemTime() + 5},
              {"moveTime", 5},
              {"from", Table{{"army", Table::list({Table{{"id", 404}, {"num", soldiers}}})}}}},
        lord, at);
  }
};

TEST_F(StrongholdsTest, TheStrongestComeFirstAndAskAnewWhenTheirStateIsOver) {
  open("allianceStrongholdSeizeView");
  step(0.2);
  // Collects the last character of every level text in the order of the list, so "321" means that
  // level 3 stands first. This works because the levels have one digit.
  std::string levels;
  for (const std::string& text : texts())
    if (text.starts_with("Lv. ")) levels += text.back();
  EXPECT_EQ(levels, "321");
  EXPECT_TRUE(reads("00:42:01"));
  EXPECT_TRUE(reads("Held by others"));
  // Drops what was recorded so far, so that the count below holds just the requests sent after the
  // war's end.
  forget();
  // The phone was asleep when the war ended.
  clock_.step(42 * 60 + 30);
  // The clock is now about half a minute past the war's end. The screen must notice this by itself
  // and ask the realm once, not again with each refresh.
  step(1.1);
  EXPECT_EQ(sent("MESSAGE_ALLIANCE_TERRITORY_NEUTRAL").size(), 1u);
  // Peace lasts 32 hours, and some 30 seconds of it are gone. The seconds are left out of the
  // expected text because they depend on the steps taken.
  EXPECT_TRUE(reads("1d 07:59:")) << "peace for a while";
  tap("View");
  EXPECT_EQ(opened().find("worldMapNeutralBuildInfoView"), 0u) << opened();
}

TEST_F(StrongholdsTest, AreShownAsTheyStandAlsoAfterALostAnswer) {
  open("allianceStrongholdSeizeView");
  // Leaves about 31 seconds of war, so that the war ends during the 60 seconds in which answers
  // are lost.
  clock_.step(41 * 60 + 30);
  step(1);
  replies({.isLost = true});
  step(60);
  EXPECT_TRUE(reads("00:00:00")) << "the war is over";
  // From here on answers arrive again. The 40 seconds give the screen time to ask once more, after
  // which the countdown must have left zero.
  replies({});
  step(40);
  EXPECT_FALSE(reads("00:00:00"));
}

TEST_F(StrongholdsTest, AnOpenOneTellsWhenItsWarIsOver) {
  open("allianceStrongholdSeizeView");
  step(0.2);
  tap("View");
  EXPECT_TRUE(reads("At war"));
  open("allianceNeutralBuildMainArmyView", garrisonSample(448, 446));
  EXPECT_TRUE(reads("At war: 00:42:0"));
  clock_.step(42 * 60 + 30);
  step(2);
  EXPECT_TRUE(reads("Occupied: 1d 07:59:"));
  EXPECT_FALSE(reads("At war"));
}

TEST_F(StrongholdsTest, ShowWhoTakesOneMeanwhile) {
  // Opens the bonus screen, notes whether the given bonus is on it and closes it again. The result
  // is read before the tap, since the text goes away with the screen.
  const auto showsBonus = [&](const char* bonus) {
    open("allianceSeizeAddtionView");
    step(0.2);
    EXPECT_FALSE(reads("Food output")) << "that is from the rest of the land";
    const bool isShown = reads(bonus);
    tap("Button_close");
    return isShown;
  };
  // Holding one stronghold gives +1%. Taking the second one raises this to +4%, while the list
  // stays open in between and must drop "Held by others" by itself.
  EXPECT_TRUE(showsBonus("+1%"));
  open("allianceStrongholdSeizeView");
  step(1);
  EXPECT_TRUE(reads("Held by others"));
  attackTheirs();
  step(7);
  EXPECT_FALSE(reads("Held by others"));
  EXPECT_TRUE(showsBonus("+4%"));
}

TEST_F(StrongholdsTest, OpenScreensShowThatOneWasLost) {
  // Leaves the stronghold without guards.
  marches::turnBackFrom({418, 380}, serviceFunctions::systemTime());
  // This screen and the next ones stay open while the stronghold is lost, so each has to correct
  // itself. The march speed is +8% now and +7% after the loss.
  open("allianceBuildView");
  step(0.2);
  EXPECT_EQ(text(beside("March speed", "Text_buff_value")), "+8%");
  open("allianceNeutralBuildMainArmyView", garrisonSample(418, 380));
  open("allianceStrongholdSeizeView");
  step(0.2);
  tap(beside("Fisher Fort", "Button_view"));
  EXPECT_EQ(text("Text_holder"), "[HBL] Harbour Lights");
  loseOurs();
  step(7);
  EXPECT_EQ(text("Text_holder"), "[KZR] Kuzey Rüzgârı");
  EXPECT_FALSE(reads("Nobody guards this building")) << "it is none of theirs any more";
  EXPECT_TRUE(reads("+7%"));
}

TEST_F(StrongholdsTest, APlayerWhoWatchesTheAttackSeesThatItWasWon) {
  // The army sets out before the screen opens, so the player first sees it coming. Seven seconds
  // later it has won, and the same screen must offer to recall it.
  attackTheirs();
  open("allianceNeutralBuildMainArmyView", garrisonSample(448, 446));
  EXPECT_TRUE(reads("Arrives in"));
  step(7);
  EXPECT_FALSE(reads("Arrives in"));
  EXPECT_TRUE(reads("Recall"));
}

// An army that joined another alliance's garrison would be stuck among enemies.
TEST_F(StrongholdsTest, NobodyJoinsTheGarrisonOfOthers) {
  constexpr long long kOthers = 3131;
  constexpr CityTile kTheirs{448, 446}, kOurs{418, 380};
  // Puts a garrison in place at once: the march is added as already working, without any travel.
  const auto guard = [](CityTile place, long long uid) {
    marches::add(Table{{"queueType", gMapMoveLineServerType::moveLineTypeGuardAllianceBuild},
                       {"status", gMapMoveLineStatusType::moveLineStatusTypeWorking},
                       {"from", Table{{"army", Table::list({Table{{"id", 404}, {"num", 900}}})}}}},
                 uid, place);
  };
  guard(kTheirs, module<realmWorld>().alliance(kOthers)->property().leader());
  // The order matters: the alliance's own stronghold comes last, so its screen is the one whose
  // join button is tapped after the loop.
  for (const CityTile place : {kTheirs, kOurs}) {
    open("allianceNeutralBuildMainArmyView", garrisonSample(place.x, place.y));
    EXPECT_EQ(isShown("Button_join"), place == kOurs);
  }
  tap("Button_join");
  step(0.2);
  // The stronghold changes hands while the player is choosing soldiers. The record gets the other
  // alliance's id, and load() makes the client's map take it over.
  for (const Value& row : records("mapObjects")["objects"].table().values())
    if (row["x"] == kOurs.x && row["y"] == kOurs.y) row.table().set("aid", kOthers);
  module<realmMap>().load();
  // Counted just before the tap, so that an equal number afterwards proves that no army left.
  const int armies = module<kingdomMapCtrl>().getDispatchQueueCount();
  tap("Button_march");
  EXPECT_TRUE(reads("Held by others"));
  EXPECT_EQ(module<kingdomMapCtrl>().getDispatchQueueCount(), armies);
}

TEST_F(StrongholdsTest, OfOthersAreListedWhileTheAllianceMarchesOnThem) {
  open("allianceStrongholdSeizeView");
  step(0.2);
  EXPECT_TRUE(reads("Held by others"));
  // Turning back the armies that head for 448,446 takes the stronghold off the list, because the
  // alliance no longer marches on it.
  marches::turnBackFrom({448, 446}, serviceFunctions::systemTime());
  step(1);
  EXPECT_FALSE(reads("Held by others"));
  attackTheirs();
  // One second is less than the five that the march takes, so the stronghold is listed again
  // because of the march and not because it was taken.
  step(1);
  EXPECT_TRUE(reads("Held by others"));
}

TEST_F(StrongholdsTest, NobodyHoldsWhatADissolvedAllianceHeld) {
  constexpr long long kOthers = 3131;
  realmWorld& world = module<realmWorld>();
  // Done before the screen opens, so both the list and the map have to show the dissolved
  // alliance's stronghold without a holder.
  world.dissolve(*world.alliance(kOthers));
  open("allianceStrongholdSeizeView");
  step(0.2);
  EXPECT_FALSE(reads("Held by others"));
  EXPECT_TRUE(reads("Held by nobody"));
  EXPECT_EQ(module<realmMap>().at(448, 446)->aid(), 0) << "the map tells the same";
}

TEST_F(StrongholdsTest, TheSecondEditionOpensThemWithAChapter) {
  begin({.edition = "zym"});
  // These three objects stand in for module methods and have to live until the end of the test,
  // hence the named variables. The player is in chapter 3 and chapter 3 is needed, so it is still
  // unfinished and the strongholds stay closed.
  const ModuleOperation chapter("kestPlayerChapterTaskCtrl", "getCurChapterID",
                                [](const Args&) { return Value(3); });
  const ModuleOperation needed("zym_playerVersionRead", "getCurConfitionByDiffType",
                               [](const Args&) { return Value(Table::list({3})); });
  const ModuleOperation name("newPlayerTaskRead", "getNameByCID_kest",
                             [](const Args&) { return Value("First Harvest"); });
  open("allianceStrongholdSeizeView");
  step(0.2);
  tap("Button_jump");
  EXPECT_TRUE(reads("Finish the chapter \"First Harvest\" first."));
  EXPECT_TRUE(isShown("Button_jump"));
}
