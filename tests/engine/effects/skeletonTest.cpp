/*
 * Checks that a skeleton's animations, looped or not, report completion once a frame runs. "wait"
 * is replaced on its track before that and never reports; "release", begun by the handler, comes
 * after "glow".
 */
#include "engine/effects/skeleton.h"
#include "stageFixture.h"

using SkeletonTest = StageFixture;

TEST_F(SkeletonTest, EachAnimationCompletesInTheNextFrameAndMayStartAnother) {
  Skeleton* hand = scene_->add(make<Skeleton>("spine/guide/hand/hand.skel"));
  std::string log;
  hand->onComplete([&](const std::string& name) {
    log += name + " ";
    if (name == "press") hand->setAnimation(0, "release", true);
  });
  hand->setAnimation(0, "wait", true);
  hand->setAnimation(0, "press", false);
  hand->setAnimation(1, "glow", true);
  EXPECT_EQ(log, "");
  step(0.1);
  EXPECT_EQ(log, "press glow release ");
  EXPECT_EQ(hand->animation(), "release");
}
