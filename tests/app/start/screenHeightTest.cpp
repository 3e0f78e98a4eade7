/*
 * Checks how tall the client's screen is on different phones and what happens when that height
 * changes during play. The first tests cover the calculation and the strips that a notch takes
 * away. The foldable tests then feed a new height frame by frame and check when the city and the
 * map take it over: only once no panel, tip or chosen place in view would be disturbed.
 */
#include <gtest/gtest.h>

#include "app/common/dialogs/tips.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/sceneViews.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/sceneViewDef.h"
#include "app/constdef/world/mapPlacementDef.h"
#include "app/scene/worldMap/worldMapPlace.h"
#include "app/scene/worldMap/worldMapView.h"
#include "app/start/screenHeight.h"
#include "gameTest.h"

// The height follows from a width of 640 points, whichever side is given first: 2280 / 1080 * 640
// is 1351. A longer phone stops at 1386, although 2400 / 1080 * 640 would be 1422, and an unknown
// size of 0 x 0 gives 853.
TEST(ScreenHeightTest, FollowsThePhone) {
  const struct {
    int width, height;
    double points;
  } phones[] = {{640, 1136, 1136},  {1080, 2280, 1351}, {2280, 1080, 1351},
                {1080, 2400, 1386}, {1536, 2048, 853},  {0, 0, 853}};
  for (const auto& phone : phones)
    EXPECT_EQ(heightOfPhone(phone.width, phone.height), phone.points)
        << phone.width << " x " << phone.height;
}

TEST_F(ClientTest, NothingStandsUnderAnIPhonesNotch) {
  const FakeNative phone("ios");
  // On the taller phone 157 of the 1386 points belong to the insets and are missing from the
  // usable height. The shorter one loses nothing.
  for (auto [height, usable] : {std::pair{1136, 1136}, {1386, 1229}}) {
    begin({.height = double(height)});
    const Display& display = Stage::get().display();
    EXPECT_EQ(display.height, usable);
    EXPECT_EQ(display.fullHeight(), height);
  }
}

TEST_F(ClientTest, WhatIsSeenOfTheCityBesideAScreenUnderANotchIsNotTapped) {
  const FakeNative phone("ios");
  begin({.height = 1386});
  const Display& display = Stage::get().display();
  Node& city = *Stage::get().scene()->add(make<Node>("city"), -1);
  city.setSize(display.width, display.fullHeight());
  // The display's origin lies above the bottom inset, so the node must begin below zero to cover
  // the full height, insets included.
  city.setY(-display.insetBottom);
  int taps = 0;
  city.onTouch([&](const Touch&) { ++taps; });
  for (const char* screen : {"collegeView", "optionalPropsView"}) {
    open(screen);
    // Taps the middle of the bottom inset and the middle of the top one, both outside the usable
    // height but within the city node.
    for (const double y : {-display.insetBottom / 2, display.height + display.insetTop / 2})
      tapAt({display.width / 2, y});
    EXPECT_EQ(taps, 0) << screen;
  }
}

class FoldableTest : public GameTest {
 protected:
  void SetUp() override { play({.height = 1386}); }
  // Changes the height frame by frame, as the window does.
  void unfold(double height, double seconds = 1) {
    // Repeats the height before each frame, since a new height counts only after it has lasted for
    // a while. One second makes about 60 calls.
    for (double time = 0; time < seconds; time += 1.0 / 60) {
      followHeight(height);
      step(1.0 / 60);
    }
  }
  // Returns the height that the city fills. The main screen's highest button must lie within it.
  double height() {
    EXPECT_EQ(city().pane().height(), Stage::get().display().height);
    EXPECT_LE(node("Button_lord").worldBox().top(), Stage::get().display().height);
    return city().pane().height();
  }
};

// An open panel holds back the new height, however long it lasts. After the panel has closed, the
// height must still last: 0.3 seconds at 1386 and then 853 again leave the city at 853, while a
// full second at 1386 is taken over.
TEST_F(FoldableTest, FillsItsScreenOnceOnlyTheMainScreenIsLeft) {
  tap("Button_lord");
  unfold(853);
  EXPECT_TRUE(VornDSearchPanelFromManagerByName("lordView")) << "is read on";
  EXPECT_EQ(height(), 1386);
  VornDRemoveAllPanelFromManager();
  unfold(853);
  EXPECT_EQ(height(), 853);
  tap("Button_lord");
  EXPECT_TRUE(VornDSearchPanelFromManagerByName("lordView"));
  VornDRemoveAllPanelFromManager();
  unfold(1386, 0.3);
  unfold(853);
  EXPECT_EQ(height(), 853) << "a keyboard went away";
  unfold(1386);
  EXPECT_EQ(height(), 1386);
}

// Two things that follow a closed panel hold the height back in turn: first the building that the
// quest has selected, then a tip. The tip is still readable after one second, and only after five
// more has the city taken the new height.
TEST_F(FoldableTest, WhatAClosingScreenLeadsToIsSeenFirst) {
  tap("Button_lord");
  unfold(853);
  VornDRemoveAllPanelFromManager();
  tap("Button_quest");
  unfold(853);
  EXPECT_TRUE(city().selected());
  VornDRemoveAllPanelFromManager();
  city().select(nullptr);
  VornDShowMsgTip("Your troops have set out");
  unfold(853);
  EXPECT_TRUE(reads("Your troops have set out"));
  unfold(853, 5);
  EXPECT_EQ(height(), 853);
}

// Looking at a locked building opens a panel without leaving a selection behind that would block
// the new height once the panel is closed.
TEST_F(FoldableTest, ALockedBuildingThatWasLookedAtDoesNotKeepTheOldHeight) {
  VornDSendMessage("MESSAGE_MAINCITYVIEW_GO_TO_BUILD", {{"bid", BUILDID::ELITE_PALACE}});
  step(1);
  EXPECT_TRUE(VornDSearchPanelFromManagerByName("buildUnlockPanel"));
  VornDRemoveAllPanelFromManager();
  unfold(853);
  EXPECT_EQ(height(), 853);
}

TEST_F(FoldableTest, WhatWasChosenAndLeftBehindOnTheMapDoesNotKeepTheOldHeight) {
  VornDSendMessage("MESSAGE_MAINSCEN_ONSHOW", {{"viewType", VIEW_TYPE_MAP}});
  step(1);
  auto* map = dynamic_cast<worldMapView*>(VornDCurrentSceneShowView("worldMapView"));
  ASSERT_TRUE(map);
  map->select(300, 310);
  step(1);
  unfold(853);
  EXPECT_EQ(Stage::get().display().height, 1386);
  // Moves the map so far that the chosen tile is out of view. The tile isn't deselected, yet it no
  // longer holds back the height.
  map->pane().show(worldMapPlace::of(300, 310), {-900, 500});
  unfold(853);
  EXPECT_EQ(Stage::get().display().height, 853);
}

TEST_F(FoldableTest, TheMapStaysWhereItIs) {
  const Table place{{"tilePoint", Table{{"x", 300}, {"y", 310}}},
                    {"layInstance", worldMapLayInstanceTypeDef::layInstanceCity}};
  VornDSendMessage("MESSAGE_MAINSCEN_ONSHOW", {{"viewType", VIEW_TYPE_MAP}, {"otherData", place}});
  step(1);
  const Value before = VornDCurrentSceneShowView("worldMapView")->call("getDisplayCenterTilePoint");
  EXPECT_EQ(before["x"], 300);
  unfold(853);
  EXPECT_EQ(Stage::get().display().height, 1386) << "a place is chosen";
  tap("Button_cancel");
  unfold(853);
  EXPECT_EQ(Stage::get().display().height, 853);
  // Asks for the view again instead of using one from before the change, since the new height may
  // have replaced it. What must survive is the tile at the center.
  sceneView* map = VornDCurrentSceneShowView("worldMapView");
  ASSERT_TRUE(map);
  EXPECT_EQ(map->call("getDisplayCenterTilePoint")["x"], 300);
  EXPECT_EQ(map->call("getDisplayCenterTilePoint")["y"], before["y"]);
}
