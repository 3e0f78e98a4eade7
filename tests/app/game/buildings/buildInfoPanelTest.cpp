/*
 * Tests the panel of a building: demolishing it, stopping its work and, for the castle, moving
 * buildings. Each test opens the panel for a building id, answers the boxes by their labels and
 * then checks the city's record or the queue. Steps between the taps give panels and boxes time to
 * open and close.
 */
#include "app/common/panels/panelFactory.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/state/city/cityBase.h"
#include "app/state/player/settingCtrl.h"
#include "gameTest.h"

class BuildInfoPanelTest : public GameTest {
 protected:
  // Shortens both build queues by far more than they can hold, so that a demolition doesn't meet a
  // busy builder.
  void freeBuilders() {
    for (int qtype : {gQueueTypeDef::free_build_queue, gQueueTypeDef::charge_build_queue})
      module<queueCtrl>().shorten(qtype, 1e9);
    step(2);
  }
  void openInfo(int bid, int btype, int state = BUILD_STATE::NORMAL) {
    openPanel("buildInfoPanel",
              {Table{{"bid", bid}, {"iid", 0}, {"btype", btype}, {"bstate", state}}});
    step(0.5);
  }
  Building record(int bid) { return playerCity().getBuildCell(bid, 0)->info(); }
};

TEST_F(BuildInfoPanelTest, ALowBuildingIsDemolishedAfterOneQuestion) {
  freeBuilders();
  openInfo(BUILDID::FARM, BUILD_TYPE::OUTER);
  tap("Demolish");
  step(0.5);
  // The first tap merely asks; nothing may change before "Confirm".
  EXPECT_EQ(record(BUILDID::FARM).state(), BUILD_STATE::NORMAL);
  tap("Confirm");
  step(1);
  EXPECT_EQ(record(BUILDID::FARM).state(), BUILD_STATE::DEMOLISHING);
  EXPECT_FALSE(isShown("Button_more"));
}

TEST_F(BuildInfoPanelTest, AHighOneFallsOnlyByTheSecondButton) {
  freeBuilders();
  // At level 21 a second box follows the first "Confirm".
  record(BUILDID::FARM).lv(21);
  ASSERT_FALSE(module<settingCtrl>().checkHaveSecondaryPassword());
  // The refused attempt must come first, because the other leaves the farm in demolition.
  for (const bool isChosen : {false, true}) {
    openInfo(BUILDID::FARM, BUILD_TYPE::OUTER);
    tap("Demolish");
    step(0.5);
    tap("Confirm");
    step(0.5);
    if (isChosen) {
      // "Not Now" turns down what the second box offers, not the demolition, which goes ahead. A
      // tap beside the box is what calls it off.
      tap("Not Now");
    } else {
      tapAt({320, 1100});  // beside the box
    }
    step(1);
    EXPECT_EQ(record(BUILDID::FARM).state(),
              isChosen ? BUILD_STATE::DEMOLISHING : BUILD_STATE::NORMAL);
    // After a refusal the panel is still open and is closed before the next round opens it anew.
    if (!isChosen) tap("Button_close");
    step(0.5);
  }
}

TEST_F(BuildInfoPanelTest, WhatTheBuildingIsDoingCanBeGivenUp) {
  // Without work in the queue at the start, the last check would hold even if nothing was stopped.
  ASSERT_TRUE(module<queueCtrl>().queryQueue(gQueueTypeDef::barracks_queue));
  openInfo(BUILDID::BARRACKS, BUILD_TYPE::INNER);
  tap("Stop training");
  step(0.5);
  tap("Confirm");
  step(1);
  EXPECT_FALSE(module<queueCtrl>().queryQueue(gQueueTypeDef::barracks_queue));
}

TEST_F(BuildInfoPanelTest, TheCastleMovesBuildingsAndOthersOfferNothing) {
  openInfo(BUILDID::EMBASSY, BUILD_TYPE::INNER);
  EXPECT_FALSE(isShown("Button_cancel"));
  // Without its neighbour the button stands in the middle of the 640 wide screen.
  EXPECT_EQ(node("Button_more").x(), 320);
  tap("Button_close");
  step(0.5);
  openInfo(BUILDID::CASTLE, BUILD_TYPE::INNER);
  tap("Button_cancel");
  step(0.5);
  EXPECT_TRUE(city().isMoveMode());
}
