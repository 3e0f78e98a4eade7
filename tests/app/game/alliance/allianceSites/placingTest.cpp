#include "app/facade/world/alliancePlacing.h"
#include "app/state/allianceWorks/allianceTerritoryAPI.h"
#include "app/state/player/ownUid.h"
#include "app/state/world/allianceRoseGardenCtrl.h"
#include "gameTest.h"

// From a building's cell over its cost onto the map.
class AlliancePlacingTest : public GameTest {};

TEST_F(AlliancePlacingTest, AGardenIsPaidWithSeedsAndStands) {
  open("allianceBuildView/gardens");
  step(0.2);
  alliancePlacing::getParam().buildMovePos = CityTile{385, 413};
  tap(beside("Rose Arbour (level 1)", "Button_build"));
  EXPECT_TRUE(reads("Do you want to raise it?"));
  tap("Button_yes");
  step(1);
  EXPECT_FALSE(isShown("Button_buildPage")) << "all screens have closed";
  tap("Button_build");
  step(0.2);
  const allianceRoseGardenCtrl& gardens = module<allianceRoseGardenCtrl>();
  EXPECT_TRUE(gardens.checkSameClassBuild(3741));
  EXPECT_EQ(gardens.getRoseSeed(), 740);
}

TEST_F(AlliancePlacingTest, AFlagIsPaidForWhereItStands) {
  const int before = module<allianceTerritoryAPI>().getAllianceFlagCount();
  open("allianceBuildView/flags");
  step(0.2);
  alliancePlacing::getParam().buildMovePos = CityTile{385, 413};
  drag(node("Text_titleMember"), {0, 300});
  step(1);
  tap(beside("Flags: 4", "Button_build"));
  step(1);
  tap("Button_build");  // on the map
  step(0.2);
  EXPECT_TRUE(reads("Takes rank R4"));
  tap("Button_build");  // in the question
  tap("Button_yes");
  step(0.2);
  allianceTerritoryAPI& territory = module<allianceTerritoryAPI>();
  EXPECT_EQ(territory.getAllianceFlagCount(), before + 1);
  const double score = territory.getScore();
  for (int seconds : {700, 1000, 4 * 3600}) {  // allies set out, come and build it
    clock_.step(seconds);
    step(2);
  }
  EXPECT_GT(territory.getScore(), score) << "once it stands";
  EXPECT_EQ(territory.getAllianceFlagInfo()[4]["uid"], ownUid());
  EXPECT_FALSE(reads("Takes rank R4"));
}
