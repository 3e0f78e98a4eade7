/*
 * Checks what is laid over the city: the places for highlighted buildings, the mask behind a
 * building's panel, names shown on touch, and the shaking badge. Positions are compared as numbers
 * for given screen heights, while names and the badge are followed through messages, steps and
 * changes of visibility.
 */
#include "app/common/panels/sceneViews.h"
#include "app/facade/city/buildingToptip.h"
#include "app/facade/city/cityOverlays.h"
#include "clientTest.h"
#include "engine/scene/stage.h"

using CityOverlays = ClientTest;

TEST_F(CityOverlays, ShowBuildingsAtTheirPlaceOnAnyScreen) {
  // The places don't simply grow with the height: the building is at 593.49 on a screen of 900 but
  // at 579.72 on one of 960. One factor for all heights would therefore be wrong.
  struct Case {
    double height, building, garrison, buildingZYM;
  } cases[] = {{900, 593.49, 712.32, 590.63}, {960, 579.72, 706.48, 630}, {1136, 686, 836, 745.5}};
  for (const Case& c : cases) {
    begin({.height = c.height});
    EXPECT_NEAR(VornDGetBuildingHightlightCenterWinPos().y, c.building, 0.01) << c.height;
    EXPECT_NEAR(VornDGetGarrisonCenterWinPos().y, c.garrison, 0.01) << c.height;
    EXPECT_NEAR(VornDGetBuildingHightlightCenterWinPosZYM().y, c.buildingZYM, 0.01) << c.height;
  }
}

TEST_F(CityOverlays, OneMaskAdaptsToThePanelBelow) {
  Ref<Node> panel = make<Node>(), war = make<Node>();
  VornDUpdateBuildingBg(*panel, 300, {.nodeWar = war.get()});
  const Node* mask = panel->child("_bg");
  // The mask fills what the panel leaves free of the 1136 high screen: 1136 - 300 = 836, and 1136
  // - 500 = 636 further down. Its top edge stays at 1136.
  EXPECT_EQ(mask->size(), (Size{640, 836}));
  EXPECT_EQ(mask->box().top(), 1136);
  EXPECT_NEAR(war->y(), 686, 1e-9);
  const Node *top = mask->child("_bgTopBorder"), *bottom = mask->child("_bgBottomBorder");
  // The top border is shrunk to 210 if it is wider, but never stretched.
  EXPECT_NEAR(top->scaleX() * top->width(), std::min(210.0, top->width()), 1e-6);
  EXPECT_NEAR(bottom->scaleX() * bottom->width(), 146, 1e-6);

  VornDUpdateBuildingBg(*panel, 500);
  // The second call has to reuse the mask. A new one for each call would pile up in the panel, and
  // the pointers taken above would no longer show the current state.
  EXPECT_EQ(panel->children().size(), 1u);
  EXPECT_EQ(mask->height(), 636);
  EXPECT_EQ(bottom->scaleX(), 0);
}

TEST_F(CityOverlays, ANodeOfTheCityShowsItsNameWithTheOthers) {
  bool isBusy = true;
  Ref<Node> well = make<Node>(), building = make<Node>();
  building->addChild(well);
  // isBusy is a function because it is asked again at each message. The lambda refers to the local
  // flag, so the test can change the answer later.
  VornDShowNameOnTouchEvent(*well, {.name = "The old well", .isBusy = [&] { return isBusy; }});
  Stage::get().scene()->addChild(building);
  auto isNamed = [&] { return !well->children().empty() && well->children()[0]->isVisible(); };
  auto ask = [](bool isShown) {
    if (isShown)
      VornDSendMessage("MESSAGE_SHOW_NAME_ON_TOUCH");
    else
      VornDSendMessage("MESSAGE_HIDE_NAME_ON_TOUCH");
  };
  // The flag is cleared first so that the missing city is the only reason left for the name to
  // stay hidden.
  isBusy = false;
  ask(true);
  EXPECT_FALSE(isNamed());  // no city is shown yet

  ASSERT_TRUE(MainSceneBase::running());
  MainSceneBase::running()->showView();
  step(1);
  ASSERT_TRUE(VornDCurrentSceneShowView("mainCityView"));
  isBusy = true;
  ask(true);
  EXPECT_FALSE(isNamed());
  isBusy = false;
  ask(true);
  EXPECT_TRUE(isNamed());
  EXPECT_TRUE(reads("The old well"));
  ask(false);
  EXPECT_FALSE(isNamed());

  // The well keeps its parent, but the two are no longer in the scene, so being someone's child
  // isn't enough for the name to show.
  building->removeFromParent();
  ask(true);
  EXPECT_FALSE(isNamed());
}

TEST_F(CityOverlays, ABadgeThatHidesWhileItShakesComesBackUpright) {
  buildingToptip& badge = open("buildingToptip")->node().as<buildingToptip>();
  const Node& shaken = *badge.node().children()[0];
  step(0.1);
  EXPECT_GT(shaken.rotation(), 5);
  // Hidden in the middle of a shake, the badge is still tilted. As the new content doesn't wobble,
  // no later movement would straighten it, so the angle has to be set back to 0.
  badge.hide();
  badge.setToptip({.imgIcon = "icon_middle_food.png", .isWobbling = false});
  badge.show();
  EXPECT_EQ(shaken.rotation(), 0);
}
