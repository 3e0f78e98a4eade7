/*
 * Turns a ring of slots by drags, by taps and by direct calls, and checks which slot comes to the
 * front. `show` builds a new ring whose handler notes the events in `front_` and `begun_`, and the
 * tests compare these after the time for a turn has passed. Neither field is reset by `show`, so a
 * value can remain from an earlier ring.
 */
#include "app/common/widgets/ellipseSwitch.h"
#include "app/game/wars/battleHub/ellipseSwitchNode.h"
#include "clientTest.h"
#include "engine/scene/stage.h"
#include "engine/scene/touch.h"

// Shows an `ellipseSwitchNode`, a ring of nodes that turns, and records the events that it reports.
class EllipseSwitchNodeTest : public ClientTest {
 protected:
  void show(int count) {
    ring_ = VornDCreateEllipseSwitchNode({}, {.nodeCount = count}).as<ellipseSwitchNode>();
    ring_->setHandler([this](int event, int index, const EllipsePlace&) {
      // `front_` changes when an arrival is reported, so during a turn it still names the slot of
      // the last arrival.
      if (event == EllipseSwitchEvent::reachTargetPos) front_ = index;
      if (event == EllipseSwitchEvent::beganMoveTargetPos) ++begun_;
    });
    Stage::get().scene()->addChild(ring_.node());
    ring_->switchIndexToCenter(1);
    step(1);
  }
  // Drags the resting ring, and returns the slot in front once it rests again.
  int afterDrag(double points) {
    for (auto [phase, way] : {std::pair{TouchPhase::Began, 0.0},
                              {TouchPhase::Moved, points},
                              {TouchPhase::Ended, points}}) {
      ring_->onPanelTouched({.phase = phase, .begin = {300, 100}, .at = {300 + way, 100}});
      step(1);
    }
    return front_;
  }

  Handle<ellipseSwitchNode> ring_;
  int front_ = 0, begun_ = 0;
};

TEST_F(EllipseSwitchNodeTest, ADragSnapsToASlot) {
  // A drag of 31 points falls back to slot 1, while 32 are enough for the next slot. To the right
  // that is slot 3, since the ring is closed, and to the left slot 2. With -672, which is 640
  // points further than -32, the ring goes one slot further, to 3.
  for (auto [points, slot] : {std::pair{31.0, 1}, {32.0, 3}, {-32.0, 2}, {-672.0, 3}, {10.0, 1}}) {
    show(3);
    EXPECT_EQ(afterDrag(points), slot) << points;
  }
}

TEST_F(EllipseSwitchNodeTest, ATapDuringATurnLeavesNothingHalfway) {
  show(3);
  const auto touch = [this](TouchPhase phase, double way) {
    ring_->onPanelTouched({.phase = phase, .begin = {300, 100}, .at = {300 + way, 100}});
  };
  touch(TouchPhase::Began, 0);
  touch(TouchPhase::Moved, -100);
  touch(TouchPhase::Ended, -100);
  // Each tap is a press without any movement, in the middle of the turn. The ring has to finish
  // its way to slot 2 nevertheless.
  for (int taps = 0; taps < 2; ++taps) {
    step(0.08);
    touch(TouchPhase::Began, 0);
    touch(TouchPhase::Ended, 0);
  }
  step(1);
  EXPECT_EQ(front_, 2);
}

TEST_F(EllipseSwitchNodeTest, ASwitchTakesTheShorterWayInItsTime) {
  show(5);
  // Five slots stand 72 degrees apart, so slot 3 is two slots or 144 degrees away from slot 1, and
  // 216 the other way.
  ring_->switchIndexToCenter(3, false, 0.3);  // turns the ring by 144 degrees
  step(0.25);
  // No arrival has been reported yet, not even by `show`, so `front_` is still 0. The turn takes
  // 0.3 seconds and ends within the next step, at 0.35.
  EXPECT_EQ(front_, 0);
  step(0.1);
  EXPECT_EQ(front_, 3);
  begun_ = 0;
  // A jump reports its beginning but no arrival. `front_` therefore keeps 3, and the position of
  // slot 5 has to prove that it is in front.
  ring_->switchIndexToCenter(5, true);
  step(1);
  EXPECT_EQ(front_, 3) << "a jump tells of no arrival";
  EXPECT_EQ(begun_, 1);
  EXPECT_EQ(ring_->getEllipseNodeByIndex(5)->position().y, -40);
}
