/*
 * Plays the placing of a garden, a mine and a flag from the alliance's list until the building
 * stands on the map or is finished. For the garden and the mine the question about the cost comes
 * before the map, for the flag after it, so Button_build means another button at each stage and
 * the order of the taps matters. The garden and flag tests write the tile into
 * alliancePlacing::getParam() once the list is open, while the mine test lets the map supply it.
 * Payment is checked in the state modules.
 */
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/facade/world/alliancePlacing.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/allianceWorks/allianceLargeRes.h"
#include "app/state/allianceWorks/allianceTerritoryAPI.h"
#include "app/state/player/ownUid.h"
#include "app/state/world/allianceBuild.h"
#include "app/state/world/allianceRoseGardenCtrl.h"
#include "gameTest.h"

// The steps that lead to a new building: the list, the question about the cost, the place on the
// map.
class AlliancePlacingTest : public GameTest {};

TEST_F(AlliancePlacingTest, AGardenIsPaidWithSeedsAndStands) {
  open("allianceBuildView/gardens");
  step(0.2);
  alliancePlacing::getParam().buildMovePos = CityTile{385, 413};
  tap(beside("Rose Arbour (level 1)", "Button_build"));
  EXPECT_TRUE(reads("Do you want to build it?"));
  tap("Button_yes");
  step(1);
  EXPECT_FALSE(isShown("Button_buildPage")) << "all screens have closed";
  tap("Button_build");
  step(0.2);
  const allianceRoseGardenCtrl& gardens = module<allianceRoseGardenCtrl>();
  EXPECT_TRUE(gardens.checkSameClassBuild(3741));
  EXPECT_EQ(gardens.getRoseSeed(), 740);
  open("allianceBuildView/gardens");
  step(0.2);
  EXPECT_TRUE(reads("2/2")) << "one of each class";
}

TEST_F(AlliancePlacingTest, AMineIsPaidForAndBuiltWhereThePlayerPutIt) {
  constexpr int kFarm = 3721;
  // Fetches the building anew at each call, so later checks see its current status and progress.
  const auto farm = [] { return module<allianceBuild>().getBuilding(kFarm, 1).building; };
  // Costs come from two stores: points are the alliance's "bonus" property, goods are looked up by
  // id.
  const auto stored = [](const Value& id) {
    return id == gIDDef::ALLIANCE_SCORE
               ? module<allianceMgr>().getAllianceProperty("bonus").num()
               : module<allianceLargeRes>().getLargeResDetail().byId(id).num();
  };
  // An alliance can only have one mine at a time.
  module<allianceBuild>().setBuildingStatus(3722, gAllianceBuildingStatus::NONE);
  // "Build Here" takes its tile from the map, so the map has to be at the wanted place first.
  VornDGotoWorldMapPoint(Table{{"x", 393}, {"y", 414}}, true);
  step(2);
  tap("Build Here");
  step(0.5);
  tap("Mines");
  step(0.2);
  tap(beside("Alliance Farm", "Button_build"));
  ASSERT_EQ(opened("allianceMainBuildNoticeView").size(), 1u);
  const Table costs = opened("allianceMainBuildNoticeView")[0][0]["res"].table();
  ASSERT_GT(costs.size(), 1) << "points and goods";
  std::vector<double> before;
  // Keeps the balances in the order of the costs. Tables count from 1 and the vector from 0, so
  // costs[1] is compared with before[0] below.
  for (const Value& cost : costs.values()) before.push_back(stored(cost["itemid"]));
  tap("Button_yes");
  step(1);
  tap("Button_build");
  step(0.2);
  EXPECT_EQ(farm().getBuildingStatus(), gAllianceBuildingStatus::BUILD);
  EXPECT_EQ(farm().getPos(), (CityTile{393, 414})) << "where the map said";
  for (int i = 1; i <= costs.size(); ++i)
    EXPECT_NEAR(stored(costs[i]["itemid"]), before[std::size_t(i - 1)] - costs[i]["count"].num(),
                5000)
        << "the land yields meanwhile";

  clock_.step(700);  // allies set out
  step(2);
  clock_.step(86400);  // the allies are home again long before the player returns
  step(2);
  EXPECT_GT(farm().getBuildValueInfo().current, 50000);
}

TEST_F(AlliancePlacingTest, AFlagIsPaidForWhereItStands) {
  const int before = module<allianceTerritoryAPI>().getAllianceFlagCount();
  open("allianceBuildView/flags");
  step(0.2);
  alliancePlacing::getParam().buildMovePos = CityTile{385, 413};
  // Scrolls the list so that the row of flags comes within reach.
  drag(node("Text_titleMember"), {0, 300});
  step(1);
  tap(beside("Flags: 4", "Button_build"));
  step(1);
  tap("Button_build");  // on the map
  step(0.2);
  EXPECT_TRUE(reads("Needs rank R4"));
  tap("Button_build");  // in the question
  tap("Button_yes");
  step(0.2);
  allianceTerritoryAPI& territory = module<allianceTerritoryAPI>();
  EXPECT_EQ(territory.getAllianceFlagCount(), before + 1);
  // Read after the payment, so that the flag's price can't hide what it adds.
  const double score = territory.getScore();
  // Three jumps and not one, with the game running after each, so that what is due at one stage
  // has happened before the next begins.
  for (int seconds : {700, 1000, 4 * 3600}) {  // allies set out, come and build it
    clock_.step(seconds);
    step(2);
  }
  EXPECT_GT(territory.getScore(), score) << "once it stands";
  EXPECT_EQ(territory.getAllianceFlagInfo()[4]["uid"], ownUid());
  EXPECT_FALSE(reads("Needs rank R4"));
}
