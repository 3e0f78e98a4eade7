/*
 * Checks the node tree: drawing order, search, coordinates and cloning, and above all how long
 * nodes live and what ends with them. The fixture puts scene_ on the stage, and Stage::frame()
 * moves timers and actions on. A node that has lost its last reference is only retired and stays
 * usable until the frame ends or freeRetired() runs. Several tests use raw pointers in that span
 * on purpose.
 */
#include <gtest/gtest.h>

#include <string>

#include "engine/base/error.h"
#include "engine/base/log.h"
#include "engine/scene/action.h"
#include "engine/scene/node.h"
#include "engine/scene/stage.h"
#include "engine/scene/view.h"

namespace {

std::string childNames(const Node& node) {
  std::string names;
  for (const Ref<Node>& c : node.children()) names += c->name();
  return names;
}

class StageTest : public testing::Test {
 protected:
  void SetUp() override { Stage::get().enterScene(scene_); }
  void TearDown() override {
    // The stage has to let go of the scene before the last reference is dropped, and only then can
    // freeRetired() clear it away for the next test.
    Stage::get().enterScene(nullptr);
    scene_ = nullptr;
    freeRetired();
  }
  Ref<Node> scene_ = make<Node>("scene");
};
using NodeTest = StageTest;

}  // namespace

TEST_F(NodeTest, KeepsChildrenInDrawingOrder) {
  for (auto [name, z] : {std::pair{"b", 0}, {"d", 5}, {"a", -1}, {"c", 0}})
    scene_->add(make<Node>(name), z);
  // Children with the same z keep the order in which they were added, so "b" comes before "c".
  EXPECT_EQ(childNames(*scene_), "abcd");
  // Adding a child again moves it behind its equals, to the end of those with z 0.
  scene_->addChild(Ref<Node>(scene_->child("b")));
  EXPECT_EQ(childNames(*scene_), "acbd");
  scene_->child("d")->setZ(-5);
  EXPECT_EQ(childNames(*scene_), "dacb");
}

TEST_F(NodeTest, FindsDirectChildrenFirstThenTheLayoutRoot) {
  Node* early = scene_->add(make<Node>("early"));
  Node* root = scene_->add(make<Node>("ccsView"));
  early->add(make<Node>("x"))->setTag(1);
  root->add(make<Node>("deep"))->add(make<Node>("x"))->setTag(2);
  // The "x" below "early" is passed over although it comes first: apart from direct children, only
  // the tree below "ccsView" is searched, at any depth.
  EXPECT_EQ(scene_->find("x")->tag(), 2);
  scene_->add(make<Node>("x"))->setTag(3);
  EXPECT_EQ(scene_->find("x")->tag(), 3);
  EXPECT_EQ(scene_->find("nowhere"), nullptr);
}

TEST_F(NodeTest, ConvertsPointsThroughScaleRotationAndAnchor) {
  Node* a = scene_->add(make<Node>());
  a->setPosition(100, 50);
  a->setSize(20, 10);
  a->setAnchor(0.5, 0.5);
  a->setScale(2, -1);
  // The anchor is the centre, so 40 by 10 points around (100, 50) begin at (80, 45). The negative
  // scale flips the node but must not give a negative height.
  EXPECT_EQ(a->box(), (Rect{80, 45, 40, 10}));
  a->setRotation(90);
  Node* b = a->add(make<Node>());
  b->setPosition(3, 4);
  Point world = b->toWorld({1, 2});
  // Going there and back must cancel out, whatever the parent's flip and rotation do on the way.
  Point back = b->toNode(world);
  EXPECT_NEAR(back.x, 1, 1e-9);
  EXPECT_NEAR(back.y, 2, 1e-9);
}

TEST_F(NodeTest, ARemovedNodeEndsItsTimersAndMayBeUsedUntilTheFrameEnds) {
  Node* n = scene_->add(make<Node>("n"));
  int ticks = 0;
  Weak<Node> weak(n);
  n->every(0, [&](double) {
    ++ticks;
    // This drops the last reference while the node's own timer is running. The weak reference is
    // empty at once, but the object must last until the call returns.
    n->removeFromParent();
    EXPECT_EQ(n->name(), "n");
    EXPECT_FALSE(weak);
  });
  Stage::get().frame(0.1);
  Stage::get().frame(0.1);
  EXPECT_EQ(ticks, 1);
}

TEST_F(NodeTest, ANodeTakenUpAgainInTheSameFrameLives) {
  Ref<Node> other = make<Node>();
  Weak<Node> weak;
  {
    Ref<Node> n = make<Node>("n");
    weak = n;
    Node* raw = n.get();
    n = nullptr;
    // The node has no owner at this point but hasn't been freed. The new reference takes it out of
    // retirement, and the weak one finds it again.
    other->addChild(Ref<Node>(raw));
  }
  freeRetired();
  ASSERT_TRUE(weak);
  EXPECT_EQ(other->child("n"), weak.get());
}

TEST_F(NodeTest, EntersAndExitsOnceEachWithViews) {
  struct Spy : View {
    std::string* log = nullptr;
    void onEnter() override { *log += '+'; }
    void onExit() override { *log += '-'; }
  };
  std::string log;
  Ref<Node> parent = make<Node>();
  Node* child = parent->add(make<Node>());
  Ref<Spy> spy = make<Spy>();
  spy->log = &log;
  // The parent isn't on the stage yet, so adding the view logs nothing. The first "+" comes when
  // the parent enters.
  child->addView(spy);
  scene_->addChild(parent);
  parent->removeFromParent();
  scene_->addChild(parent);
  EXPECT_EQ(log, "+-+");
  bool ran = false;
  // own() ties a call to the life of the view. Once the view is gone the wrapper can still be
  // called but does nothing, so the captured local isn't touched.
  Fn<void(int)> kept = spy->own([&](int) { ran = true; });
  spy = nullptr;
  parent->removeFromParent();
  parent = nullptr;
  freeRetired();
  kept(1);
  EXPECT_FALSE(ran);
}

TEST_F(NodeTest, ClonesTheWholeTree) {
  Ref<Node> row = make<Node>("row");
  row->setSize(100, 20);
  row->setTouchEnabled(true);
  row->add(make<Node>("label"), 3)->setPosition(5, 6);
  Ref<Node> copy = row->clone();
  EXPECT_EQ(copy->size(), row->size());
  EXPECT_TRUE(copy->isTouchEnabled());
  EXPECT_EQ(copy->child("label")->position(), (Point{5, 6}));
  // The children are copied too, not shared with the original.
  EXPECT_NE(copy->child("label"), row->child("label"));
}

TEST_F(StageTest, WhatANodeBeginsAfterItsRemovalEndsWithIt) {
  int calls = 0;
  Node* node = scene_->add(make<Node>());
  node->removeFromParent();
  // The node has left the tree but isn't freed yet, so it still accepts a timer and an action.
  // Neither may outlive it.
  node->after(0.5, [&] { ++calls; });
  node->run(sequence({delay(0.5), [&] { ++calls; }}));
  Stage::get().frame(0);
  Stage::get().frame(1);
  EXPECT_EQ(calls, 0);
}

TEST_F(StageTest, TimersFromBeforeAnotherSchedulerEndWithTheNode) {
  std::string calls;
  Ref<Scheduler> first = make<Scheduler>(), second = make<Scheduler>();
  second->after(1, [&] { calls += "other"; });
  Node* node = scene_->add(make<Node>());
  node->setScheduler(first);
  node->after(1, [&] { calls += "own"; });
  // The timer stays with the first scheduler. Removal has to end it there as well, and must leave
  // alone the timer in the second one that isn't the node's.
  node->setScheduler(second);
  node->removeFromParent();
  first->step(1);
  second->step(1);
  EXPECT_EQ(calls, "other");
}

TEST_F(StageTest, AnActionThatFailsEndsAndTheOthersGoOn) {
  LogRecorder log;
  Node* failing = scene_->add(make<Node>());
  failing->fields().set("removeFromParentBefore", [](const Args&) { throw Error("won't go"); });
  failing->run(removeSelf());
  scene_->run(moveTo(2, {20, 0}));
  Stage::get().frame(1);
  Stage::get().frame(1);
  // One entry after two frames shows that the failed action isn't tried again, while the scene's
  // movement reaches its end.
  EXPECT_EQ(log.errors(), std::vector<std::string>{"won't go"});
  EXPECT_EQ(scene_->x(), 20);
}
