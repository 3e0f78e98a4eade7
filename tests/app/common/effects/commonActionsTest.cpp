/*
 * Runs ready-made actions on empty nodes and compares opacity, position and rotation at chosen
 * moments. Times add up within a test, so changing one step shifts the checks after it.
 */
#include "app/common/effects/commonActions.h"
#include "stageFixture.h"

namespace {

class CommonActions : public StageFixture {
 protected:
  Node& add() { return *scene_->add(make<Node>()); }
};

}  // namespace

TEST_F(CommonActions, OneNodeTakesThePlaceOfAnother) {
  Node &crop = add(), &stubble = add();
  commonActions::farmFadeInout(crop, stubble, add());
  EXPECT_TRUE(crop.isVisible() && !stubble.isVisible());
  // The first node fades out and is hidden before the second one is shown, so the swap is over by
  // 0.55 seconds.
  step(0.35);
  EXPECT_TRUE(crop.isVisible() && crop.opacity() < 200);
  step(0.2);
  EXPECT_TRUE(!crop.isVisible() && stubble.isVisible());
  step(1);
  EXPECT_EQ(stubble.opacity(), 255);
}

TEST_F(CommonActions, ATipShakesAndRests) {
  Node& tip = add();
  tip.run(*commonActions::named("topTipEffect"));
  step(0.1);
  EXPECT_GT(tip.rotation(), 5);
  step(0.95);
  EXPECT_NEAR(tip.rotation(), 0, 0.01);
  // Together with the earlier steps this makes 0.1 + 3.42 seconds: one whole round later, the tip
  // is tilted as at the first check.
  step(3.42 - 0.95);
  EXPECT_GT(tip.rotation(), 5);
  EXPECT_FALSE(commonActions::named("sleeping"));
}

TEST_F(CommonActions, ASleepersMarkDriftsAwayWhereItIsSeen) {
  Node& mark = add();
  commonActions::sleeping(mark, {100, 200});
  step(0.2);
  EXPECT_GT(mark.opacity(), 200);
  step(1.45);
  EXPECT_NEAR(mark.opacity(), 128, 5);
  EXPECT_NEAR(mark.x(), 150, 2);
  EXPECT_NEAR(mark.y(), 240, 2);
  // The mark is invisible at the end of its third drift.
  step(3.6);
  EXPECT_NEAR(mark.opacity(), 0, 5);
  // After 9.45 seconds the mark is bright and close to its starting x of 100 again, so the round
  // has begun anew.
  step(4.2);
  EXPECT_GT(mark.opacity(), 200);
  EXPECT_LT(mark.x(), 120);
}

TEST_F(CommonActions, AnIconJumpsUntilItsCallerStopsIt) {
  Node& icon = add();
  const int jump = commonActions::iconJump(icon, true);
  step(1.65);
  EXPECT_NEAR(icon.rotation(), -15, 3);
  icon.stopAction(jump);
  // With `false` the icon is set upright again, from about -15 to 0, and no action is left running
  // on it.
  commonActions::iconJump(icon, false);
  step(0.2);
  EXPECT_EQ(icon.rotation(), 0);
  EXPECT_FALSE(icon.hasActions());
}
