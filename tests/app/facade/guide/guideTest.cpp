// The adviser's lines and figure, and the pointing finger.
#include "app/common/widgets/guideFinger.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/facade/guide/animationNPC.h"
#include "app/facade/guide/guideDialogue.h"
#include "app/realm/shared/queues.h"
#include "app/state/city/queueCtrl.h"
#include "clientTest.h"
#include "engine/effects/skeleton.h"
#include "engine/scene/stage.h"

namespace {

class Guide : public ClientTest {
 protected:
  int ends_ = 0;
  // Counts its calls, so that a test can tell an end that was told once from one told twice or not
  // at all.
  Fn<void()> end_ = [this] { ++ends_; };
};

}  // namespace

TEST_F(Guide, ALineEndsWithATouchOnceItMay) {
  // The msgKey goes before the msg: the text behind the key is shown, and "never read" is not.
  Handle<basePanel> line =
      VornDCreateGuideView({.msg = "never read", .msgKey = "guide_sample"}, end_);
  step(0.5);
  EXPECT_TRUE(reads("Welcome home"));
  EXPECT_TRUE(line->isHidePrePanel);
  // A touch after half a second is too early and does nothing. At 1.7 seconds the hint is visible,
  // and the same touch ends the line.
  tap(line->node());
  EXPECT_EQ(ends_, 0);
  EXPECT_EQ(node("Text_touch").opacity(), 0) << "it doesn't ask for a touch yet";
  step(1.2);
  EXPECT_GT(node("Text_touch").opacity(), 0);
  tap(line->node());
  EXPECT_EQ(ends_, 1);
  EXPECT_FALSE(line->isOnStage());
}

TEST_F(Guide, ALineMayEndByItselfAndOpenTheNext) {
  const GuideLine data{.msg = "one", .autoCloseDuration = 2};
  VornDCreateGuideView(
      data, [&] { VornDCreateGuideView({.msg = "two"}, end_); }, true);
  step(1.9);
  EXPECT_TRUE(reads("one"));
  step(0.5);
  // end_ belongs to the second line. The first one has closed after its 2 seconds and used its own
  // callback to open the next.
  EXPECT_EQ(ends_, 0);
  EXPECT_TRUE(reads("two"));
  EXPECT_FALSE(reads("one"));
}

TEST_F(Guide, ALineThatIsTakenAwayTellsNoEnd) {
  Handle<basePanel> screen = VornDCreateGuideView({.msg = "screen"});
  // The line hangs on the screen's node, so closing the screen after half a second takes it away
  // before its own second is over. Its end must not be told later either.
  VornDCreateGuideView({.msg = "line", .autoCloseDuration = 1}, end_, true, &screen->node(),
                       Point{});
  step(0.5);
  screen->closePanel();
  step(2);
  EXPECT_EQ(ends_, 0);
}

TEST_F(Guide, TheSecondEditionsLineEndsAtOnce) {
  begin({.edition = "zym"});
  Handle<basePanel> line = zymVornDCreateGuideView({.msg = "hurry", .imgName = "npc"}, end_);
  step(0.1);
  EXPECT_TRUE(isShown("Text_touch"));
  // In this edition a touch counts after 0.1 seconds, without the wait of the other line.
  tap(line->node());
  EXPECT_EQ(ends_, 1);
}

TEST_F(Guide, FingersGoWhenTheyHaveShownTheirPart) {
  Node& scene = *Stage::get().scene();
  // The Refs keep the fingers alive after they have left the scene, so they can still be asked for
  // their state.
  Ref<Node> tapping(scene.add(VornDFingerAction({.actionTimes = 2})));
  Ref<Node> dragging(scene.add(VornDFingerMoveAction(false, {100, 100}, {300, 500})));
  Ref<Node> showing(scene.add(VornDFingerMoveAction(true, {100, 100}, {300, 500})));
  // The drag has arrived at its goal but is still there; at 2.3 seconds it is gone, while the one
  // created with true is back at its start.
  step(1.7);
  EXPECT_EQ(dragging->position(), (Point{300, 500}));
  EXPECT_TRUE(dragging->isOnStage());
  step(0.6);
  EXPECT_FALSE(dragging->isOnStage());
  EXPECT_EQ(showing->position(), (Point{100, 100}));
  EXPECT_TRUE(tapping->isVisible());
  step(1);
  EXPECT_FALSE(tapping->isVisible());
}

TEST_F(Guide, TheFigureIsThatOfTheEditionAndTheHour) {
  auto hero = [] {
    Handle<basePanel> npc = VornDCreateGuideNPC(1.2, {100, 200}, true);
    EXPECT_EQ(npc->node().scaleX(), -1);
    const Node* group = npc->node().find("Center_Node_npc");
    // The whole panel is mirrored, so the group's x is negated too: the two signs cancel out and
    // the figure stands at 100, as asked.
    EXPECT_EQ(group->position(), (Point{-100, 200}));
    EXPECT_EQ(group->scale(), 1.2);
    return npc->node().find("Panel_1")->children()[0];
  };
  EXPECT_EQ(hero()->scaleX(), 0.8);
  // A running rescue task changes the figure, which shows in its other scale.
  queues::start(gQueueTypeDef::rescue_task, 60);
  EXPECT_EQ(hero()->scaleX(), -0.75);

  for (double height : {960, 1136}) {
    begin({.edition = "zym", .height = height});
    Handle<animationNPC> npc = createView<animationNPC>();
    const Node* picture = npc->node().find("Image_1");
    EXPECT_TRUE(picture->isVisible());
    EXPECT_EQ(picture->scale(), height < 1136 ? 0.6 : 0.75);
    npc->setImgFlippedX(true);
    // Flipping changes only the sign of the width, so the size chosen for the screen's height is
    // kept.
    EXPECT_EQ(picture->scaleX(), -picture->scaleY());
  }
}
