/*
 * Runs actions on a node and moves time on by hand, so that the outcome depends on the chosen
 * frame lengths and not on a real clock. The node is itself the scene, hence frame() reaches its
 * actions through the stage. Movements are checked by the node's properties, the order of calls by
 * the letters that log() adds to log_. The last tests cover frame animations and the curves that
 * ease an action.
 */
#include <gtest/gtest.h>

#include <string>

#include "engine/pictures/sprite.h"
#include "engine/scene/action.h"
#include "engine/scene/node.h"
#include "engine/scene/stage.h"

namespace {

class ActionTest : public testing::Test {
 protected:
  void SetUp() override {
    node_ = make<Node>();
    Stage::get().enterScene(node_);
  }
  void TearDown() override {
    Stage::get().enterScene(nullptr);
    node_ = nullptr;
    frame(0);
  }
  void frame(double seconds) { Stage::get().frame(seconds); }
  void frames(int count, double seconds) {
    for (int i = 0; i < count; ++i) frame(seconds);
  }
  // Returns a call that can stand as a step without duration in a sequence. It holds the fixture,
  // so it must not run after the test.
  auto log(char c) {
    return [this, c] { log_ += c; };
  }

  Ref<Node> node_;
  std::string log_;
};

}  // namespace

TEST_F(ActionTest, ReachesItsEndWhateverTheFrames) {
  struct Case {
    const char* name;
    Action action;
    double seconds;
    Fn<double(const Node&)> read;
    double half, end;
  };
  auto x = [](const Node& n) { return n.x(); };
  auto y = [](const Node& n) { return n.y(); };
  auto opacity = [](const Node& n) { return n.opacity(); };
  auto red = [](const Node& n) { return n.color().r; };
  // Each case gives the value after half the time and at the end, starting from x = 10, opacity
  // 255 and white. The eased move has done 0.5 * 0.5 = 0.25 of its 20 points at half time and
  // stands at 15. Two jumps have just touched the ground between them, so y is 0. A fade target of
  // 0.5 is taken as a share of 255, one of 150 as the opacity itself.
  const Case cases[] = {
      {"moveTo", moveTo(1, {30, 0}), 1, x, 20, 30},
      {"moveBy", moveBy(1, {30, 0}), 1, x, 25, 40},
      {"eased", moveTo(1, {30, 0}).eased(curve::quadEaseIn), 1, x, 15, 30},
      {"jumpTo", jumpTo(1, {30, 0}, 8, 1), 1, y, 8, 0},
      {"jumpBy", jumpBy(1, {30, 0}, 8, 2), 1, y, 0, 0},
      {"bezierTo", bezierTo(1, {10, 40}, {30, 40}, {30, 0}), 1, y, 30, 0},
      {"scaleTo", scaleTo(1, 3, 2), 1, [](const Node& n) { return n.scaleX(); }, 2, 3},
      {"scaleBy", scaleBy(1, 0.5), 1, [](const Node& n) { return n.scaleY(); }, 0.75, 0.5},
      {"rotateBy", rotateBy(1, 90), 1, [](const Node& n) { return n.rotation(); }, 45, 90},
      {"fadeOut", fadeOut(1), 1, opacity, 127.5, 0},
      {"a share", fadeTo(1, 0.5), 1, opacity, 191.25, 127.5},
      {"of 255", fadeTo(1, 150), 1, opacity, 202.5, 150},
      {"tintTo", tintTo(1, {55, 0, 0}), 1, red, 155, 55},
      {"tintBy", tintBy(1, -100, 9, 0), 1, red, 205, 155},
  };
  for (const Case& c : cases) {
    SCOPED_TRACE(c.name);
    // The cases share a node, so what the previous one changed has to be set back first.
    node_->setPosition(10, 0);
    node_->setScale(1);
    node_->setRotation(0);
    node_->setOpacity(255);
    node_->setColor({255, 255, 255});
    node_->run(c.action);
    frames(30, c.seconds / 60);
    EXPECT_NEAR(c.read(*node_), c.half, 1e-6);
    EXPECT_TRUE(node_->hasActions());
    frames(30, c.seconds / 60);
    EXPECT_NEAR(c.read(*node_), c.end, 1e-6);
    // Sixty times 1/60 need not add up to exactly 1 in floating point, but the action must be over
    // and its end value reached.
    EXPECT_FALSE(node_->hasActions());
  }
}

TEST_F(ActionTest, PassesTheRestOfAFrameOnInASequence) {
  node_->run(sequence({moveBy(0.4, {4, 0}), log('a'), repeat(3, sequence({delay(0.2), log('b')})),
                       moveBy(1, {0, 10}), log('c')}));
  // The move takes 0.4 of the 0.9 seconds and two delays take another 0.4, which leaves 0.1 for
  // the third delay.
  frame(0.9);
  EXPECT_EQ(log_, "abb");
  // The third delay needs 0.1 more, and the other 0.5 go to the second move, which is then half
  // done at y = 5.
  frame(0.6);
  EXPECT_EQ(log_, "abbb");
  EXPECT_NEAR(node_->y(), 5, 1e-9);
  frame(0.5);
  EXPECT_EQ(log_, "abbbc");
}

TEST_F(ActionTest, RunsSideBySideUntilTheLastHasEnded) {
  node_->run(sequence(
      {parallel({moveBy(1, {10, 0}), sequence({delay(0.5), log('a')}), moveBy(0.2, {5, 0})}),
       log('b')}));
  frame(0.6);
  EXPECT_EQ(log_, "a");
  // Movements on the same node add up: 6 of the 10 points from the long one and all 5 from the
  // short one.
  EXPECT_NEAR(node_->x(), 11, 1e-9);
  frame(0.4);
  EXPECT_EQ(log_, "ab");
  EXPECT_NEAR(node_->x(), 15, 1e-9);
}

TEST_F(ActionTest, AnEndlessLoopWithoutDurationRunsOnceAFrame) {
  // A loop that passed its unused time on would never leave the frame, since a round takes none.
  node_->run(repeatForever(log('a')));
  frames(3, 0.1);
  EXPECT_EQ(log_, "aaa");
}

TEST_F(ActionTest, StopsByHandleByTagAndFromInside) {
  int first = node_->run(sequence({delay(1), log('a')}));
  node_->run(sequence({delay(1), log('b')}).tagged(999));
  node_->run(sequence({delay(1), log('c')}));
  node_->stopAction(first);
  node_->stopActionsByTag(999);
  frame(1);
  EXPECT_EQ(log_, "c");

  // The first step stops every action of the node, its own sequence and the one started after it
  // included, so neither letter is logged.
  node_->run(sequence({[this] { node_->stopActions(); }, log('d')}));
  node_->run(log('e'));
  frame(1);
  EXPECT_EQ(log_, "c");
  EXPECT_FALSE(node_->hasActions());
}

TEST_F(ActionTest, EndsWithItsNodeAndWaitsForTheStage) {
  Ref<Node> child = make<Node>();
  child->run(sequence({delay(1), log('a'), removeSelf(), log('b')}));
  child->run(sequence({delay(2), log('c')}));
  // The child isn't on the stage yet, so these five seconds don't count towards its delays.
  frame(5);
  EXPECT_EQ(log_, "");
  node_->addChild(child);
  frame(0.5);
  // Passing false keeps the actions, which go on with the 0.5 seconds they have already had.
  child->removeFromParent(false);
  node_->addChild(child);
  frame(0.5);
  EXPECT_EQ(log_, "a");
  // removeSelf() ended both sequences, so adding the child again brings neither "b" nor "c".
  node_->addChild(child);
  frame(5);
  EXPECT_EQ(log_, "a");
}

TEST_F(ActionTest, AnActionMayRunMoreThanOnce) {
  Action right = moveBy(1, {10, 0});
  node_->run(right);
  node_->run(right);
  frame(0.5);
  node_->run(right);
  // The first two runs were half done at x = 10. They add 5 each and the third adds its full 10,
  // so each run keeps its own progress.
  frame(1);
  EXPECT_NEAR(node_->x(), 30, 1e-9);
}

TEST_F(ActionTest, AManagerOfItsOwnHasItsOwnPace) {
  Ref<ActionManager> slow = make<ActionManager>();
  node_->run(moveBy(1, {10, 0}));
  frame(0.2);
  // The running movement goes over to the new manager. The stage doesn't step that one, so x stays
  // at 2 in the next frame.
  node_->setActionManager(slow);
  frame(0.2);
  EXPECT_NEAR(node_->x(), 2, 1e-9);
  slow->setTimeScale(0.5);
  // At half pace 0.2 seconds count as 0.1, one more point. The later step of 2 counts as 1, more
  // than the 0.7 still to go, and the move stops at its end.
  slow->step(0.2);
  EXPECT_NEAR(node_->x(), 3, 1e-9);
  slow->setPaused(true);
  slow->step(0.2);
  EXPECT_NEAR(node_->x(), 3, 1e-9);
  slow->setPaused(false);
  slow->step(2);
  EXPECT_NEAR(node_->x(), 10, 1e-9);
}

TEST_F(ActionTest, MovementsAndTimersKeepTheSamePace) {
  node_->run(moveBy(1, {10, 0}));
  double timed = 0;
  node_->every(0, [&timed](double seconds) { timed += seconds; });
  Scheduler::main().setTimeScale(0.5);
  frame(0.4);
  // The main scheduler is shared by all tests, so its pace has to be set back.
  Scheduler::main().setTimeScale(1);
  EXPECT_NEAR(timed, 0.2, 1e-9);
  EXPECT_NEAR(node_->x(), 2, 1e-9);
}

TEST_F(ActionTest, AnErrorInACallDoesNotHoldUpTheRest) {
  node_->run(sequence({[] { throw std::runtime_error("on purpose"); }, log('a')}));
  frame(0.1);
  // The sequence goes on to its next step within the same frame, in spite of the exception.
  EXPECT_EQ(log_, "a");
}

TEST_F(ActionTest, ShowsPicturesInTurn) {
  struct Probe : Node {
    // Records the names instead of looking up pictures.
    bool showFrame(std::string_view name) override {
      shown += std::string(name) + " ";
      return true;
    }
    std::string shown;
  };
  Probe* probe = node_->add(make<Probe>());
  // Both ends count, and the format pads to two digits, so 9 becomes "09".
  FrameAnimation horn = numberedFrames("icon_%02d", 9, 11, 0.1);
  EXPECT_EQ(horn.frames, (std::vector<std::string>{"icon_09", "icon_10", "icon_11"}));
  keepAnimation("horn", horn);
  ASSERT_TRUE(keptAnimation("horn"));
  probe->run(repeat(2, animate(*keptAnimation("horn"))));
  // The order can be checked only where the pictures are loaded. Two rounds of three pictures at
  // 0.1 seconds take 0.6, as do 12 frames of 0.05.
  if (hasSpriteFrame("icon_09")) {
    frames(12, 0.05);
    EXPECT_EQ(probe->shown, "icon_09 icon_10 icon_11 icon_09 icon_10 icon_11 ");
  }
  dropAnimation("horn");
  EXPECT_FALSE(keptAnimation("horn"));
}

TEST(CurveTest, BeginsAtNothingAndEndsWhole) {
  for (const char* name : {"quadEaseOut", "circleEaseInOut", "easeOutBack", "easeInBounce",
                           "easeInOutElastic", "expoEaseOut", "sineEaseInOut", "quintEaseInOut"}) {
    SCOPED_TRACE(name);
    Curve c = curve::byName(name);
    ASSERT_TRUE(c);
    // Only the ends are fixed. Between them a curve may leave the range, as easeInBack does below
    // with -0.1.
    EXPECT_NEAR(c(0), 0, 1e-9);
    EXPECT_NEAR(c(1), 1, 1e-9);
  }
  // This is 1 - 2^-5. The in-out form packs the same curve into each half: 2^-5 / 2 = 0.015625 at
  // a quarter, and 1 minus that at three quarters.
  EXPECT_DOUBLE_EQ(curve::expoEaseOut(0.5), 0.96875);
  EXPECT_DOUBLE_EQ(curve::expoEaseInOut(0.25), 0.015625);
  EXPECT_DOUBLE_EQ(curve::expoEaseInOut(0.75), 0.984375);
  EXPECT_NEAR(curve::easeInBack(0.42), -0.1, 0.001);
  EXPECT_EQ(curve::byName("nowhere"), nullptr);
}
