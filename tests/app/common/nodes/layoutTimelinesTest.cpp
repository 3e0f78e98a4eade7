/*
 * Plays timelines stored in layout files and checks where the moving node is and which events are
 * called after a given time. The fixture writes a small layout into a scratch folder and makes
 * that the resource folder, so the layout must be in place before a test loads it by name.
 * Afterwards the old folder is set again and the loaded layouts are cleared.
 */
#include "app/common/nodes/layoutTimelines.h"
#include "engine/layout/layout.h"
#include "engine/system/files.h"
#include "scratchFolder.h"
#include "stageFixture.h"

namespace {

class LayoutTimelinesTest : public StageFixture {
 protected:
  void SetUp() override {
    files::setResourceFolder(folder_.path());
    // The lid rises by one unit per frame, so its y is the current frame number. The events lie at
    // frames 30 and 60.
    files::write(folder_.path("layouts/a/chest.json"), R"({"children": [{"lid": [0, 0]}],
      "timeline": {"length": 60, "tracks": [
        {"lid": "place", "0": [0, 0], "60": [0, 60]},
        {"lid": "event", "30": "open", "60": "close"}]}})");
    clearLayouts();
    StageFixture::SetUp();
  }
  void TearDown() override {
    StageFixture::TearDown();
    files::setResourceFolder(before_);
    clearLayouts();
  }
  ScratchFolder folder_;
  // Read when the fixture is constructed, which is before SetUp changes the folder.
  const std::string before_ = files::resourceFolder();
};

TEST_F(LayoutTimelinesTest, PlaysALayoutAndCallsForItsEvents) {
  EXPECT_FALSE(VornDCreatAnimation("").node);
  Ref<Node> chest = loadLayout("chest");
  scene_->addChild(chest);
  // Plays once, at twice the speed, from frame 10 on.
  LayoutAnimation played = VornDCreatAnimation("chest", chest.get(), false, 2, 10);
  EXPECT_EQ(played.node, chest);
  std::string log;
  // A later table replaces the earlier one, so "close" is no longer heard, but an empty table
  // changes nothing and "open" stays.
  VornDSetFrameEventCallBack(played.action.get(), {{"close", [&] { log += "unheard"; }}});
  VornDSetFrameEventCallBack(played.action.get(), {{"open", [&] { log += "open"; }}});
  VornDSetFrameEventCallBack(played.action.get(), {});
  // 5 / 60 of a second at double speed are 10 frames, from 10 to 20.
  step(5 / 60.0);
  EXPECT_NEAR(chest->child("lid")->y(), 20, 0.01);
  // Two more seconds of frames lead past the end. The timeline doesn't loop, so the lid stays at
  // 60.
  step(1);
  EXPECT_EQ(log, "open");
  EXPECT_NEAR(chest->child("lid")->y(), 60, 0.01);

  LayoutAnimation looped = VornDCreatAnimation("chest");
  scene_->addChild(looped.node);
  // 90 frames in a loop of 60 end at frame 30. The tolerance allows for one frame more or less.
  step(1.5);
  EXPECT_NEAR(looped.node->child("lid")->y(), 30, 1.1);
}

TEST_F(LayoutTimelinesTest, PlaysARangeOnlyWhenBothItsEndsAreGiven) {
  EXPECT_FALSE(VornDCreatAnimationEx(""));
  Node* part = scene_->add(VornDCreatAnimationEx("chest", nullptr, false, 1, 20, 40));
  // A start without an end is ignored: after 5 frames this one is at 5, while the range from 20 to
  // 40 is at 25.
  Node* whole = scene_->add(VornDCreatAnimationEx("chest", nullptr, false, 1, 20));
  EXPECT_TRUE(part->field("action").object<Timeline>());
  step(5 / 60.0);
  EXPECT_NEAR(part->child("lid")->y(), 25, 0.01);
  EXPECT_NEAR(whole->child("lid")->y(), 5, 0.01);
  step(2);
  // A range played once stops at its own end and not at frame 60.
  EXPECT_NEAR(part->child("lid")->y(), 40, 0.01);
}

}  // namespace
