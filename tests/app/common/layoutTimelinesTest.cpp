/*
 * Plays a layout's animation on a stage and steps time by hand, to see which frame its timeline
 * has reached. The functions under test return the node, which keeps its timeline in the field
 * "action", and `timelineOf` takes it from there. The last test checks when a text field's handler
 * hears about input on two platforms.
 */
#include "app/common/layoutTimelines.h"
#include "app/common/widgetFactories.h"
#include "engine/action.h"
#include "engine/layout.h"
#include "fakeNative.h"
#include "stageFixture.h"

namespace {

constexpr const char* kLayout = "animationFinger";

class LayoutTimelines : public StageFixture {
 protected:
  // The field must hold a timeline, as the pointer is dereferenced at once.
  static Timeline& timelineOf(const Ref<Node>& node) {
    return *node->field("action").object<Timeline>();
  }
};

}  // namespace

TEST_F(LayoutTimelines, PlayWholeOrInPartOnceOrForEver) {
  // Animations repeat unless the third argument is false. The last two arguments, 10 and 20, are
  // the frames between which `part` plays.
  Ref<Node> forEver = VornDCreatAnimationEx(kLayout),
            once = VornDCreatAnimationEx(kLayout, nullptr, false),
            part = VornDCreatAnimationEx(kLayout, nullptr, false, 1, 10, 20);
  for (const Ref<Node>& node : {forEver, once, part}) scene_->addChild(node);
  // A single short step shows that `part` begins at frame 10 and does not run there from 0.
  step(1 / 60.0);
  EXPECT_GE(timelineOf(part).frame(), 10);
  step(5);
  EXPECT_TRUE(timelineOf(forEver).isPlaying());
  EXPECT_FALSE(timelineOf(once).isPlaying());
  EXPECT_EQ(timelineOf(once).frame(), timelineOf(once).length());
  EXPECT_EQ(timelineOf(part).frame(), 20);
  // An empty layout name gives no node.
  EXPECT_FALSE(VornDCreatAnimationEx(""));
}

TEST_F(LayoutTimelines, ANewNodeTakesTheClockAndAGivenOneKeepsItsOwn) {
  // Frames move only when their manager is driven, so a timeline that uses this one stays at frame
  // 0.
  Ref<ActionManager> still = make<ActionManager>();  // nobody drives it
  Ref<Node> given = loadLayout(kLayout);
  Ref<Node> made = VornDCreatAnimationParam({.cssFileName = kLayout, .actionManager = still});
  VornDCreatAnimationParam(
      {.cssFileName = kLayout, .animationNode = given.get(), .actionManager = still});
  // Both nodes are on the stage, so the manager alone makes the difference.
  for (const Ref<Node>& node : {made, given}) scene_->addChild(node);
  step(0.5);
  EXPECT_EQ(timelineOf(made).frame(), 0);
  EXPECT_GT(timelineOf(given).frame(), 0);
}

TEST_F(LayoutTimelines, AndroidsKeyboardIsHeardAFrameLater) {
  for (const char* platform : {"ios", "android"}) {
    FakeNative phone(platform);
    TextField* field = scene_->add(make<TextField>());
    field->setSize(200, 40);
    int heard = 0;
    VornDRegisterScriptEditBoxHandler(*field,
                                      [&](EditEvent, TextField& box) { heard += &box == field; });
    field->insert("a");
    // Taken before time moves on: on ios everything has been heard by now and the step adds
    // nothing, while on android the count is still 0.
    const int atOnce = heard;
    step(0.1);
    EXPECT_GT(heard, 0) << platform;
    EXPECT_EQ(atOnce, std::string(platform) == "ios" ? heard : 0);
    // The handler refers to `heard`, which ends with this pass, so the field must not stay on the
    // stage.
    field->removeFromParent();
  }
}
