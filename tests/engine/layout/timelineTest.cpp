/*
 * Plays timelines from layout files on a box in a real scene and checks node values and the order
 * of events at exact frames. A timeline counts 60 frames a second, as frames() does, so at normal
 * speed one step is one frame. Playing starts with the next frame, so handlers added right after
 * playTimeline() still hear an event at frame 0.
 */
#include <gtest/gtest.h>

#include "engine/layout/layout.h"
#include "engine/layout/timeline.h"
#include "engine/scene/stage.h"
#include "engine/system/files.h"
#include "scratchFolder.h"

namespace {

class TimelineTest : public testing::Test {
 protected:
  void SetUp() override {
    oldFolder_ = files::resourceFolder();
    files::setResourceFolder(folder_.path());
    files::write(folder_.path("layouts/a/box.json"), R"({"size": [200, 100], "children": [
      {"lid": [50, 50]}, {"star": [0, 0], "visible": false}],
      "timeline": {"length": 60, "tracks": [
        {"lid": "place", "0": [50, 50], "30": [50, 90]},
        {"lid": "opacity", "ease": "quadEaseIn", "0": 0, "60": 200},
        {"star": "visible", "0": false, "30": true},
        {"star": "event", "0": "begin", "30": "open", "60": "close"},
        {"": "scale", "0": 1, "60": 2}]}})");
    files::write(folder_.path("layouts/a/still.json"), R"({"children": [{"lid": [0, 0]}]})");
    oldRules_ = setLayoutRules({});
    scene_ = make<Node>();
    Stage::get().enterScene(scene_);
    box_ = scene_->add(loadLayout("box"));
  }
  void TearDown() override {
    Stage::get().enterScene(nullptr);
    scene_ = nullptr;
    files::setResourceFolder(oldFolder_);
    setLayoutRules(oldRules_);
    Stage::get().frame(0);
  }
  void frames(int count) {
    for (int i = 0; i < count; ++i) Stage::get().frame(1 / 60.0);
  }
  // No track has an event "unknown". It is told anyway when the timeline first reaches its end, so
  // that code waiting for a misspelt event goes on.
  void listen(const Ref<Timeline>& timeline) {
    for (const char* name : {"begin", "open", "close", "unknown"})
      timeline->onEvent(name, [this, name] { log_ += std::string(name) + " "; });
    timeline->onLastFrame([this] { log_ += "end "; });
  }

  ScratchFolder folder_;
  std::string oldFolder_;
  LayoutRules oldRules_;
  Ref<Node> scene_;
  Node* box_ = nullptr;
  std::string log_;
};

}  // namespace

TEST_F(TimelineTest, MovesTheNodesAndTellsItsEvents) {
  Ref<Timeline> timeline = playTimeline(*box_, "box", {.isLooped = false});
  listen(timeline);
  frames(15);
  // Frame 15 is half way from 0 to 30, so y is half way from 50 to 90. The opacity eases in over
  // 60 frames: 200 * (15 / 60) squared = 12.5. The track with the empty name moves the box itself:
  // 1 + 15 / 60 = 1.25.
  EXPECT_NEAR(box_->child("lid")->y(), 70, 1e-6);
  EXPECT_NEAR(box_->child("lid")->opacity(), 12.5, 1e-6);
  EXPECT_NEAR(box_->scale(), 1.25, 1e-6);
  EXPECT_FALSE(box_->child("star")->isVisible());
  EXPECT_EQ(log_, "begin ");
  frames(15);
  EXPECT_TRUE(box_->child("star")->isVisible());
  EXPECT_EQ(log_, "begin open ");
  frames(60);
  EXPECT_EQ(log_, "begin open close unknown end ");
  EXPECT_EQ(box_->child("lid")->opacity(), 200);
  EXPECT_FALSE(timeline->isPlaying());
  // A new play tells every event again, "unknown" included.
  timeline->play({.isLooped = false});
  frames(60);
  EXPECT_EQ(log_, "begin open close unknown end begin open close unknown end ");
}

TEST_F(TimelineTest, PlaysRangesLoopsAndHolds) {
  Ref<Timeline> timeline =
      playTimeline(*box_, "box", {.from = 20, .to = 50, .loopFrom = 40, .speed = 2});
  listen(timeline);
  frames(15);
  // 15 frames at double speed go from 20 to 50. The events at 0 and 60 lie outside the range and
  // stay silent.
  EXPECT_EQ(log_, "open unknown end ");
  frames(5);
  // Later rounds run from 40 to 50, which takes 5 frames, and tell only the end.
  EXPECT_EQ(log_, "open unknown end end ");
  timeline->pause();
  frames(60);
  // Reaching 50 has already wrapped round to 40, where the pause holds it.
  EXPECT_NEAR(timeline->frame(), 40, 1e-6);
  timeline->resume();
  frames(2);
  EXPECT_NEAR(timeline->frame(), 44, 1e-6);
  timeline->hold(1111);
  frames(5);
  // A frame past the end is cut to the last one, and more frames don't move it.
  EXPECT_EQ(timeline->frame(), 60);
  EXPECT_EQ(box_->scale(), 2);
  timeline->stop();
  EXPECT_FALSE(box_->hasActions());
  timeline->play();
  frames(30);
  // A play without options forgets the earlier range and speed: 30 frames from 0 give 1 + 30 / 60.
  EXPECT_NEAR(box_->scale(), 1.5, 1e-6);
}

TEST_F(TimelineTest, WithoutAFileAllIsToldInTheNextFrame) {
  // One layout has no timeline and the other doesn't exist. Each event and the end are still told,
  // once, and not before a frame has run.
  for (const char* layout : {"still", "nowhere"}) {
    log_.clear();
    Ref<Timeline> timeline = playTimeline(*box_, layout);
    listen(timeline);
    EXPECT_EQ(log_, "");
    frames(3);
    EXPECT_EQ(log_, "begin open close unknown end ");
  }
}

TEST_F(TimelineTest, AHandlerMayEndAll) {
  Ref<Timeline> timeline = playTimeline(*box_, "box");
  listen(timeline);
  // Replaces the handler from listen(), so "open" isn't logged. With the box gone, neither "close"
  // nor the end may follow.
  timeline->onEvent("open", [&] { box_->removeFromParent(); });
  frames(90);
  EXPECT_EQ(log_, "begin ");
}

TEST_F(TimelineTest, IsMirroredWithItsLayout) {
  setLayoutRules({.isMirrored = [] { return true; }});
  // The box from SetUp was built unmirrored, so a new one is needed. Within a width of 200, x = 50
  // becomes 150.
  box_ = scene_->add(loadLayout("box"));
  playTimeline(*box_, "box");
  frames(30);
  EXPECT_EQ(box_->child("lid")->position(), (Point{150, 90}));
}
