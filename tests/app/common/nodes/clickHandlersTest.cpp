/*
 * Presses, moves and releases a finger on nodes of a stage and checks which handlers run. The
 * handlers add letters to a log, and `touch` returns those of one whole touch. The tests bind the
 * same node in several ways, because the rules for drags, captured touches and hidden nodes depend
 * on how it was bound.
 */
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/utilTouch.h"
#include "stageFixture.h"

namespace {

class ClickHandlersTest : public StageFixture {
 protected:
  Node* button(bool swallows) {
    Node* made = scene_->add(make<Node>());
    made->setSize(100, 100);
    made->setSwallowsTouches(swallows);
    return made;
  }
  // Presses at (50, 50), moves `way` to the right, moves back if `comesBack`, and releases. Returns
  // the log.
  std::string touch(double way, bool comesBack = false) {
    // Ends the touch where the finger really is, so a touch that comes back is released at its
    // start though it has moved.
    log_.clear();
    press({50, 50});
    move({50 + way, 50});
    if (comesBack) move({50, 50});
    release({comesBack ? 50 : 50 + way, 50});
    return log_;
  }
  Fn<void()> say(char c) {
    return [this, c] { log_ += c; };
  }
  std::string log_;
};

}  // namespace

TEST_F(ClickHandlersTest, ADragIsAClickOnlyWhereTheTouchIsSwallowed) {
  for (bool swallows : {true, false}) {
    Node* made = button(swallows);
    // "b" is logged by the press itself, before it is known whether a click follows.
    VorndAddClickHandleSwallow(
        *made, [this](Node&) { log_ += 'c'; }, say('b'));
    EXPECT_EQ(touch(8), "bc");
    // A move of 8 is still a click and 9 is a drag. The farthest point counts, so coming back does
    // not undo a drag.
    EXPECT_EQ(touch(9), swallows ? "bc" : "b");
    EXPECT_EQ(touch(20, true), swallows ? "bc" : "b");
    made->removeFromParent();
  }
  Node* made = button(true);
  VornDAddNoMoveClick(*made, say('n'));
  // Here a drag is no click even though the node swallows its touches.
  EXPECT_EQ(touch(0) + touch(9), "n");
  VornDAddClickHandler(
      *made, [this](Node&) { log_ += 'c'; }, [this](Node&) { log_ += 'b'; },
      [this](Node&) { log_ += 'x'; });
  // Still released inside the node, at x = 80, and "n" is gone because the new handlers replaced
  // the old one. At 250 the finger is outside, and the third handler runs instead of the second.
  EXPECT_EQ(touch(30), "bc");
  EXPECT_EQ(touch(200), "bx");
}

TEST_F(ClickHandlersTest, ANodeThatCapturesATouchIsPressedAlone) {
  struct Owner : Object {};
  auto lower = make<Owner>(), upper = make<Owner>();
  Node *below = button(false), *above = button(false);
  // Neither node swallows touches, so without the capture by the upper one both would hear the
  // press.
  below->onTouch([&](const Touch& t) { VornDSupressMovePress(*lower, say('l'), t); });
  above->onTouch(
      [&](const Touch& t) { VornDSupressMovePress(*upper, say('u'), t, {.toCapture = true}); });
  EXPECT_EQ(touch(0), "u");
  // A drag clicks nothing, and the captured touch is not handed down to the lower node either.
  EXPECT_EQ(touch(20, true), "");
  above->removeFromParent();
  EXPECT_EQ(touch(0), "l");
}

TEST_F(ClickHandlersTest, WhatIsHiddenUnderTheFingerIsNotClicked) {
  // Clicks right after a new screen opens are ignored, and the test before may have opened one.
  step(1);
  struct Owner : Object {};
  auto owner = make<Owner>();
  Node* made = button(true);
  Node* heard = scene_->add(make<Node>());
  heard->setSize(100, 100);
  // One entry for each way to bind a click. The last two listen on `heard`, the others on `made`.
  const std::pair<const char*, Fn<void()>> kinds[] = {
      {"click", [&] { made->onClick(say('c')); }},
      {"no move", [&] { VornDAddNoMoveClick(*made, say('c')); }},
      {"press",
       [&] { made->onTouch([&](const Touch& t) { VornDSupressMovePress(*owner, say('c'), t); }); }},
      {"listener",
       [&] {
         util::addTouch(heard, [this](Node&, TouchPhase phase, Point) {
           if (phase == TouchPhase::Ended) log_ += 'c';
         });
       }},
      {"bound", [&] {
         util::delTouch(heard);
         util::bindNodeTouchEvent(
             heard, {.clickListener = [this](Node&, double, double) { log_ += 'c'; }});
       }}};
  for (const auto& [kind, bind] : kinds) {
    // Takes away the handler of the kind before, which would otherwise log a second "c".
    made->onTouch({});
    bind();
    // Shows first that the binding works, so that the empty log further down can only come from
    // hiding the nodes.
    EXPECT_EQ(touch(0), "c") << kind;
    log_.clear();
    press({50, 50});
    // The nodes vanish between press and release, as when a screen closes under the finger. They
    // are shown again for the next kind.
    for (Node* node : {made, heard}) node->setVisible(false);
    release({50, 50});
    for (Node* node : {made, heard}) node->setVisible(true);
    EXPECT_EQ(log_, "") << kind;
  }
}

TEST_F(ClickHandlersTest, ANodeMayRemoveItself) {
  Node* stays = button(true);
  // A function in this field takes the place of the removal: `removeFromParent` calls it and
  // leaves the node on the stage. `removeFromParent_` removes the node without asking, so such a
  // function can use it when it is done.
  stays->fields().set("removeFromParentBefore", [](const Args&) {});
  stays->removeFromParent();
  EXPECT_TRUE(stays->isOnStage());
  stays->removeFromParent_();
  EXPECT_FALSE(stays->isOnStage());
}
