/*
 * Drives a visit to another player's city in the zym edition: a refused visit explains itself and
 * leaves the normal city in place, an accepted one leads to the home page city and on to its
 * layout view.
 */
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/sceneViews.h"
#include "app/facade/city/cityVisits.h"
#include "gameTest.h"

using CityVisitsTest = GameTest;

TEST_F(CityVisitsTest, AVisitEntersTheCityAndARefusalTellsWhy) {
  play({.edition = "zym"});
  EXPECT_TRUE(VornDIsNormalCity());
  VornDVisitPlayerCity({{"uid", 1}});
  step(1);
  EXPECT_TRUE(reads("isn't open to visitors"));
  EXPECT_TRUE(VornDIsNormalCity());
  VornDVisitPlayerCity();
  step(2);
  EXPECT_FALSE(reads("isn't open to visitors"));
  EXPECT_TRUE(VornDIsHomePageCity());
  EXPECT_FALSE(VornDHasSwitcherView());
  VornDViewCityLayout();
  step(2);
  EXPECT_TRUE(VornDIsLayoutViewCity());
}
