/*
 * Checks the page that shows what the alliance's territory yields: the amount, the time it has
 * built up, and when it can be claimed. Some tests hand the page made-up numbers; others change
 * the realm by moving the player between alliances, tearing down or building the palace, or
 * letting hours pass, and then compare the page with a result worked out by hand. Expected times
 * often lack their last digit, because the steps of the test itself add a few seconds.
 */
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/realm/allianceWorks/guards.h"
#include "app/realm/shared/goods.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/allianceWorks/allianceLargeRes.h"
#include "app/state/allianceWorks/allianceTerritoryAPI.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/others/realmWorld.h"
#include "clientTest.h"
#include "engine/widgets/button.h"

class TerritoryPageTest : public ClientTest {
 protected:
  // Takes the real income and changes just one flag, so that the page treats the city as standing
  // outside the territory and offers to move it.
  void openOutside() {
    TerritoryIncome income = module<allianceLargeRes>().getIncome();
    income.isInTerr(false);
    open("allianceTerritoryNode", Args{income});
  }
  // Recruiting is made public first so that the request to join is granted at once. The player has
  // to quit before joining, and the step lets the client take in the change.
  void moveTo(long long aid) {
    module<realmWorld>().alliance(aid)->property().recruitType(std::string(gARecruit::public_));
    module<allianceMgr>().reqQuitAlliance();
    module<allianceMgr>().reqJoinAlliance(aid);
    step(1);
  }
  // Gains the difference between the wanted and the present number. With 3 in the bag and 0
  // wanted, it gains -3.
  void setItem(int id, double count) {
    backpackCtrl& bag = module<backpackCtrl>();
    playerGoods::gain(id, count - bag.getItemCount(id));
  }
};

TEST_F(TerritoryPageTest, TheIncomeCanBeClaimedAfterAnHour) {
  struct Case {
    double gathered, speed, stored;
    const char *amount, *time;
    bool canClaim;
  };
  // The page adds the second since speedChangeTime to both numbers. 3598 seconds become 00:59:59,
  // which is too short to claim, and 3599 become a full hour. For the amount, one second at 60 an
  // hour adds 1/60 to the stored 5, and 5.02 is rounded up to "6". After 24 hours nothing more is
  // added, hence "0" in the third case. Goods already stored can be claimed even where the land
  // yields nothing.
  const Case cases[] = {
      {3598, 1, 0, "1", "00:59:59", false},         {3599, 1, 0, "1", "01:00:00", true},
      {86400, 7, 0, "0", "24:00:00", false},  // full, and claimed already
      {86400 - 3600, 60, 5, "6", "23:00:01", true}, {0, 0, 5, "5", "yields nothing", true},
      {0, 0, 0, "0", "yields nothing", false},
  };
  for (const Case& c : cases) {
    const Table food{{"1022", c.speed}}, stored{{"1022", c.stored}};
    open("allianceTerritoryNode", {Table{{"isInTerr", true},
                                         {"outputSpeed", food},
                                         {"output", stored},
                                         {"cumuTime", c.gathered},
                                         {"speedChangeTime", serviceFunctions::systemTime() - 1}}});
    EXPECT_EQ(text("Text_food_num"), c.amount) << c.time;
    EXPECT_NE(text("Text_Claim_Time").find(c.time), std::string::npos) << text("Text_Claim_Time");
    EXPECT_EQ(node("Button_Claim").isTouchEnabled(), c.canClaim) << c.time;
    EXPECT_FALSE(isShown("Panel_TransferCity"));
  }
}

TEST_F(TerritoryPageTest, ShowsWhatWasClaimedAndBeginsAnew) {
  open("allianceTerritoryNode");
  EXPECT_EQ(text("Text_food_num"), "55.2K");
  // Without this, opened() could also hold screens from before the claim.
  forget();
  tap("Button_Claim");
  step(0.1);
  const std::string gained = opened();
  EXPECT_NE(gained.find(R"("iid":1022,"itemCount":55200)"), std::string::npos) << gained;
  step(1);
  EXPECT_EQ(text("Text_food_num"), "0");
  EXPECT_FALSE(node("Button_Claim").isTouchEnabled());
}

TEST_F(TerritoryPageTest, FollowsWhatStandsOnTheLand) {
  // Gives the player the rank to tear down the palace below.
  module<realmWorld>().own().minfo().rank(gAllianceRank::R6);
  open("allianceBuildView");
  step(1);
  EXPECT_TRUE(reads("Food output"));
  EXPECT_TRUE(reads("Territory score: 5,960"));
  // The screen stays open. It has to follow by itself: the score falls by 4,410, from 5,960 to
  // 1,550, and the food output disappears.
  module<allianceTerritoryAPI>().demolishAllianceBuilding(1, gAllianceBuilding::PALACE);
  step(1);
  EXPECT_FALSE(reads("Food output"));
  EXPECT_TRUE(reads("Territory score: 1,550"));
  EXPECT_TRUE(reads("yields nothing"));
}

TEST_F(TerritoryPageTest, TellsWhatTheLandYieldsAlsoBeforeItsAnswerHasCome) {
  // This first visit lets the client learn the income. On the second one the answer takes five
  // seconds and no step is made, so the page can only show what is known already.
  open("allianceBuildView");
  step(1);
  tap("Button_close");
  replies({.seconds = 5});
  open("allianceBuildView");
  EXPECT_EQ(text("Button_Claim"), "Claim");
  tap(node("Bottom_Node_territory").at("Button_help"));
  EXPECT_TRUE(reads("+7200/h"));
}

TEST_F(TerritoryPageTest, YieldsNothingForTheTimeInAnotherAlliance) {
  const long long home = module<allianceMgr>().getOwnAid();
  moveTo(3106);
  // Two days in the other alliance must not count: the time has to continue at 8 hours, where it
  // stood when the player left.
  clock_.step(2 * 86400);
  step(1);
  moveTo(home);
  open("allianceBuildView");
  step(1);
  EXPECT_TRUE(reads("Building up for: 08:00:0")) << "as when he left";
}

TEST_F(TerritoryPageTest, YieldsToANewMemberAlsoWhoSleepsAtOnce) {
  moveTo(3106);
  // 1000 seconds are 16 minutes and 40 seconds, and the few steps around them keep the time below
  // 16:50.
  clock_.step(1000);
  step(1);
  open("allianceBuildView");
  step(1);
  EXPECT_TRUE(reads("Building up for: 00:16:4")) << text("Text_Claim_Time");
}

TEST_F(TerritoryPageTest, YieldsFromWhenThePalaceWasDoneAlsoWhileThePlayerSlept) {
  constexpr CityTile kPlace{385, 413};
  for (bool haveGoneHome : {false, true}) {  // whether the builders have left
    begin();
    module<realmWorld>().own().minfo().rank(gAllianceRank::R6);
    auto& territory = module<allianceTerritoryAPI>();
    territory.demolishAllianceBuilding(1, gAllianceBuilding::PALACE);
    // Four hours without a palace, which must not count as time in which income built up.
    clock_.step(4 * 3600);
    step(1);
    territory.reqAllianceGetTerritoryIncome();
    territory.placeAllianceBuilding(gAllianceBuilding::PALACE, kPlace);
    setGuards(kPlace, 40000);  // the guards build the palace in 10,000 seconds
    // The palace is done after 10,000 of these 28,800 seconds. The other 18,800 are 5 hours, 13
    // minutes and 20 seconds, and the steps below add about two more.
    clock_.step(8 * 3600);
    if (haveGoneHome) setGuards(kPlace, 0);
    step(1.1);
    open("allianceBuildView");
    step(1);
    EXPECT_TRUE(reads("Building up for: 05:13:2")) << haveGoneHome << text("Text_Claim_Time");
  }
}

TEST_F(TerritoryPageTest, LeadsTheCityIntoTheTerritory) {
  setItem(301501, 0);
  setItem(300103, 0);
  openOutside();
  tap("Button_Transfer");
  EXPECT_TRUE(reads("You have no Alliance Relocation."));
  tap("OK");
  EXPECT_EQ(opened(), "commonPromptBox allianceShopView");
  EXPECT_EQ(sent("MESSAGE_ALLIANCE_ALLIANCE_BUILD_VIEW_CLOSE").size(), 1u);

  // Starts over, so that opened() holds nothing from the first half. Screens that a test opens
  // itself with open() aren't recorded there, which is why an empty text can be expected.
  begin();
  setItem(300103, 1);
  openOutside();
  tap("Button_Transfer");
  EXPECT_EQ(opened(), "") << "nothing is missing for the move";
}

TEST_F(TerritoryPageTest, TheWarehouseTellsWhoBuiltWithIt) {
  open("allianceWarehouseUsedHistroyView");
  step(0.1);
  EXPECT_TRUE(reads("8.4M/50M"));
  const Node& newest = beside("DonRamiro built: Flag", "Node_res_num_3");
  EXPECT_EQ(text(newest), "-0");
  EXPECT_FALSE(isShown("Text_tip"));
}
