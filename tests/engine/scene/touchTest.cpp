/*
 * Sends touches to overlapping nodes and compares who hears which phase, and in what order. Nodes
 * made by box() write to log_, and took() hands out the log and empties it, so each check covers
 * only what came since the last one. The tests go from the choice of the node through swallowing,
 * cancelling and clicks to the listeners of the TouchDispatcher. What is shared beyond a test,
 * such as hiddenMask and listeners, is set back by the test itself.
 */
#include <string>

#include "engine/scene/hiddenMask.h"
#include "engine/scene/secondTap.h"
#include "engine/scene/touch.h"
#include "stageFixture.h"

namespace {

// Creates nodes that log the phases of each touch they hear, such as "Ab" when a touch begins on
// the node "A".
class TouchTest : public StageFixture {
 protected:
  // Without a parent the node goes into the scene. The handler keeps the pointer to the name, not
  // a copy, so the text has to outlive the node, as a literal does.
  Node* box(const char* name, Rect area, Node* parent = nullptr, int z = 0) {
    Ref<Node> node = make<Node>(name);
    node->setPosition(area.x, area.y);
    node->setSize(area.width, area.height);
    (parent ? parent : scene_.get())->addChild(node, z);
    // The phase serves as an index into "bmec", so the letters must stand in the order of
    // TouchPhase: begun is 0 and ended is 2.
    node->onTouch(
        [this, name](const Touch& t) { log_ += std::string(name) + "bmec"[int(t.phase)] + " "; });
    return node.get();
  }
  std::string took() { return std::exchange(log_, {}); }
  std::string log_;
};

}  // namespace

TEST_F(TouchTest, TheTopmostTakesItAndSwallowingIsASwitch) {
  Node* below = box("A", {0, 0, 200, 200});
  Node* above = box("B", {0, 0, 200, 200});
  Node* child = box("C", {50, 50, 50, 50}, below, 5);
  tap({60, 60});
  // "C" has a z of 5, but that counts only within "A". "B" was added after "A" and lies above
  // both.
  EXPECT_EQ(took(), "Bb Be ");
  above->setSwallowsTouches(false);
  tap({60, 60});
  // "B" lets the touch through to "C", which swallows it before it gets to "A".
  EXPECT_EQ(took(), "Bb Cb Be Ce ");
  child->setZ(-1);  // the child is now behind its parent
  tap({60, 60});
  EXPECT_EQ(took(), "Bb Ab Be Ae ");
  below->setGlobalZ(1);
  tap({60, 60});
  // The global order lifts "A" above "B", and "A" still swallows.
  EXPECT_EQ(took(), "Ab Ae ");
  below->setVisible(false);
  above->setTouchEnabled(false);
  tap({60, 60});
  // "C" is hidden along with its parent "A", so nobody is left to take the touch.
  EXPECT_EQ(took(), "");
}

TEST_F(TouchTest, ASmallWidgetHasRoomForAFingerWhereNothingElseTakesIt) {
  Node* panel = box("P", {0, 0, 300, 300});
  box("s", {100, 100, 20, 20}, panel);
  box("A", {122, 80, 60, 60}, panel);
  tap({90, 110});  // 10 points to the left of the small widget
  // The panel lies under the finger as well, but as the parent of the small widget it doesn't
  // count as something in the way. At 14 points the widget is too far off and the panel gets the
  // touch.
  EXPECT_EQ(took(), "sb se ");
  tap({86, 110});
  EXPECT_EQ(took(), "Pb Pe ");
  tap({125, 110});  // on the small widget's neighbour
  // The finger is only 5 points from the small widget, but directly on the neighbour, which goes
  // first.
  EXPECT_EQ(took(), "Ab Ae ");
  box("C", {0, 0, 300, 300});
  tap({90, 110});
  EXPECT_EQ(took(), "Cb Ce ") << "what lies above covers it";
}

TEST_F(TouchTest, WhatTheMaskHidesTakesNone) {
  box("A", {0, 0, 100, 100});
  box("B", {0, 0, 100, 100})->fields().set("hiddenBy", 1);
  hiddenMask = 1;
  tap({50, 50});
  hiddenMask = 0;
  tap({50, 50});
  EXPECT_EQ(took(), "Ab Ae Bb Be ");
}

TEST_F(TouchTest, SwallowingMayBeginDuringATouch) {
  box("A", {0, 0, 200, 200});
  Node* above = box("B", {0, 0, 200, 200});
  above->setSwallowsTouches(false);
  press({60, 60});
  EXPECT_EQ(took(), "Bb Ab ");
  above->setSwallowsTouches(true);
  move({61, 60});
  // "B" takes the touch for itself with this move, so "A" hears a cancel instead of the move and
  // nothing of the release.
  EXPECT_EQ(took(), "Bm Ac ");
  release({61, 60});
  EXPECT_EQ(took(), "Be ");
}

TEST_F(TouchTest, ReleasedOutsideOrHiddenIsCanceled) {
  Node* a = box("A", {0, 0, 100, 100});
  press({50, 50});
  release({150, 50});
  // The release is at a new place, so a move comes first. The hidden node below is released where
  // it was pressed and gets only the cancel.
  EXPECT_EQ(took(), "Ab Am Ac ");
  press({50, 50});
  a->setVisible(false);
  release({50, 50});
  EXPECT_EQ(took(), "Ab Ac ");
  a->setVisible(true);
  press({50, 50});
  a->removeFromParent();
  release({50, 50});
  // A removed node hears nothing more, not even a cancel.
  EXPECT_EQ(took(), "Ab ");
}

TEST_F(TouchTest, ATapMovesEightPointsAtMost) {
  Node* a = box("A", {0, 0, 100, 100});
  int clicks = 0;
  a->onClick([&] { ++clicks; });
  struct Case {
    bool swallows;
    double far;
    bool clicks;
  };
  // After more than 8 points, a node that lets touches through treats the touch as scrolling, even
  // if the finger comes back.
  for (Case c : {Case{false, 8, true}, {false, 9, false}, {true, 9, true}}) {
    clicks = 0;
    a->setSwallowsTouches(c.swallows);
    press({50, 50});
    move({50 + c.far, 50});
    release({50, 50});
    EXPECT_EQ(clicks, int(c.clicks)) << c.far << " " << c.swallows;
  }
}

TEST_F(TouchTest, EachFingerHasItsOwnWay) {
  box("A", {0, 0, 100, 100});
  box("B", {200, 0, 100, 100});
  press({50, 50}, 0);
  press({250, 50}, 1);
  release({50, 50}, 0);
  // The second finger lifts over "A", but its touch began on "B". "B" hears a move and a cancel,
  // and "A" hears nothing.
  release({50, 50}, 1);
  EXPECT_EQ(took(), "Ab Bb Ae Bm Bc ");
}

TEST_F(TouchTest, ANodeHasOneHandlerAndOneFinger) {
  Node* a = box("A", {0, 0, 100, 100});
  box("B", {0, 0, 200, 100}, nullptr, -1);
  // Replaces the logging handler from box(), so "Ab" and "Ae" no longer appear.
  a->onClick([this] { log_ += "click "; });
  tap({50, 50});
  // The end alone makes a click here, with no touch begun before it.
  a->touchHandler()(Touch{TouchPhase::Ended});  // a tap simulated by code
  EXPECT_EQ(took(), "click click ");
  press({50, 50}, 0);
  press({60, 50}, 1);  // the second finger doesn't reach the node below either
  release({60, 50}, 1);
  release({50, 50}, 0);
  EXPECT_EQ(took(), "click ");
  a->onTouch([this](const Touch& t) { log_ += "bmec"[int(t.phase)]; });
  tap({50, 50});
  EXPECT_EQ(took(), "be");
}

TEST_F(TouchTest, TheGuideHearsATouchBeforeTheLatestHandler) {
  Node* a = box("A", {0, 0, 100, 100});
  a->fields().set("mildGuideCallBack", Value([&](const Args& args) {
                    EXPECT_EQ(args[0].object(), a);
                    log_ += "guide" + args[1].text() + " ";
                  }));
  a->onTouch([this](const Touch&) { log_ += "new "; });
  tap({50, 50});
  // The field was set before the handler, yet the guide is called first in each phase. Its second
  // argument is the phase as a number.
  EXPECT_EQ(took(), "guide0 new guide2 new ");
  a->touchHandler()(Touch{TouchPhase::Ended});  // a tap simulated by code
  // Calling the handler directly goes past the guide.
  EXPECT_EQ(took(), "new ");
}

TEST_F(TouchTest, ListenersRunByPriorityAndMayDecline) {
  Node* a = box("A", {0, 0, 100, 100});
  TouchDispatcher& touches = TouchDispatcher::get();
  auto logs = [this](const char* name, bool claims) {
    return [this, name, claims](const Touch& t) {
      log_ += std::string(name) + "bmec"[int(t.phase)] + " ";
      return claims;
    };
  };
  int late = touches.listen(5, logs("late", true));
  int guard = touches.listen(-12000, logs("guard", false));
  int early = touches.listen(-1, logs("early", true));
  a->setSwallowsTouches(false);
  tap({50, 50});
  // Negative priorities come before the nodes and positive ones after them. The guard returned
  // false when the touch began, so it hears no end. The others claimed the touch without stopping
  // it for those behind them.
  EXPECT_EQ(took(), "guardb earlyb Ab lateb earlye Ae latee ");
  touches.stopListening(early);
  touches.stopListening(late);
  // The last argument makes the listener swallow what it claims, so "A" hears nothing.
  early = touches.listen(-1, logs("greedy", true), true);
  tap({50, 50});
  EXPECT_EQ(took(), "guardb greedyb greedye ");
  touches.stopListening(guard);
  touches.stopListening(early);
  // A listener tied to a node isn't limited to the node's area: (500, 500) is far outside of it.
  int onNode = touches.listen(*a, logs("node", true), true);
  tap({500, 500});
  EXPECT_EQ(took(), "nodeb nodee ");
  touches.stopListening(onNode);
}

TEST_F(TouchTest, AHandlerMayRemoveItsNodeAndThrow) {
  Node* a = box("A", {0, 0, 100, 100});
  box("B", {0, 0, 100, 100}, nullptr, -1);
  // Lets the touch through, so that "B" shows whether delivery goes on after the removal and the
  // exception.
  a->setSwallowsTouches(false);
  a->onTouch([a](const Touch&) {
    a->removeFromParent();
    throw std::runtime_error("on purpose");
  });
  tap({50, 50});
  EXPECT_EQ(took(), "Bb Be ");
}

// In a slow frame both taps are handled together.
TEST_F(TouchTest, TheSecondOfTwoQuickTapsIsKnownHoweverSlowTheFramesAre) {
  std::string taps;
  box("A", {0, 0, 100, 100})->onTouch([&](const Touch& touch) {
    if (touch.phase == TouchPhase::Ended) taps += isSecondTap() ? '2' : '1';
  });
  for (double pause : {0.0, 0.1, 0.5}) {
    // Without this the first tap of a round could count as the second of the round before. Pauses
    // of 0 and 0.1 give "12" each, and 0.5 is too long and gives "11".
    forgetTaps();
    tap({50, 50});
    step(pause);
    tap({50, 50});
  }
  EXPECT_EQ(taps, "121211");
}
