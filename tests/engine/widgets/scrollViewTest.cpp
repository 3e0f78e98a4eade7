/*
 * Checks how a scroll view moves its contents by finger, wheel and code, and which view gets a
 * touch when several are nested. A helper creates the view and logs its events as letters, so a
 * test can compare their order with a short string. Two measures of place recur: the offset counts
 * from the top or left edge, while the inner position is that of the contents' lower left corner.
 * For 1000 points of contents in a view of 300, offset 0 is therefore inner position -700.
 */
#include <string>

#include "engine/scene/touchTime.h"
#include "engine/widgets/scrollView.h"
#include "stageFixture.h"

namespace {

class ScrollViewTest : public StageFixture {
 protected:
  // Creates a view of 200 × 300 onto contents of 200 × 1000, or of 1000 × 300 if it scrolls
  // sideways.
  ScrollView* view(ScrollView::Direction direction = ScrollView::Direction::Vertical) {
    Ref<ScrollView> v = make<ScrollView>();
    v->setDirection(direction);
    v->setSize(200, 300);
    bool isAcross = direction == ScrollView::Direction::Horizontal;
    v->setInnerSize(isAcross ? Size{1000, 300} : Size{200, 1000});
    // The letters are indexed by the value of ScrollEvent, so they must follow the order of that
    // enum. In the tests, 'e' comes when the finger lifts and 'x' when the view stands still.
    v->onScroll([this](ScrollEvent e) {
      // Consecutive scroll events are logged once.
      char letter = "sTBLRex"[int(e)];
      if (letter != 's' || log_.empty() || log_.back() != 's') log_ += letter;
    });
    return scene_->add(v);
  }
  std::string log_;
};

}  // namespace

TEST_F(ScrollViewTest, KeepsItsPlaceAndTellsItInBothWays) {
  ScrollView* v = view();
  EXPECT_EQ(v->innerPosition(), (Point{0, -700}));  // opens at its top
  v->setInnerPosition({0, -500});
  // The offset is the range less the part still below: 700 - 500 = 200. With contents of 1200 the
  // range is 900, and 200 - 900 = -700 keeps the same top edge.
  EXPECT_EQ(v->offset().y, 200);
  v->setInnerSize({200, 1200});
  EXPECT_EQ(v->innerPosition().y, -700);  // the top edge of the visible part stays
  v->setInnerPosition({0, 50});
  EXPECT_EQ(v->innerPosition().y, 0);
  v->jumpToPercent(25);
  // A quarter of the range of 1200 - 300 = 900.
  EXPECT_EQ(v->offset().y, 225);
  EXPECT_EQ(v->percent(), 25);
  v->jumpToTop();
  EXPECT_EQ(v->percent(), 0);
  // Contents are never smaller than the view. The range is then 0, and the percent must still be a
  // plain 0.
  v->setInnerSize({0, 100});
  EXPECT_EQ(v->innerSize(), (Size{200, 300}));
  EXPECT_EQ(v->innerPosition().y, 0);
  EXPECT_EQ(v->percent(), 0);
}

TEST_F(ScrollViewTest, ADragMovesItAndASwingCarriesOn) {
  ScrollView* v = view();
  drag({100, 100}, {100, 200});
  EXPECT_NEAR(v->offset().y, 100, 1e-6);
  EXPECT_EQ(log_, "sex");
  log_.clear();
  press({100, 100});
  // Ten points in each sixtieth of a second give a speed that outlasts the release, unlike the
  // drag above, which ended with 'x' at once.
  for (int i = 1; i <= 5; ++i) {
    move({100, 100.0 + 10 * i});
    step(1.0 / 60);
  }
  release({100, 150});
  EXPECT_TRUE(v->isScrolling());
  EXPECT_EQ(log_, "se");
  step(5);
  EXPECT_FALSE(v->isScrolling());
  EXPECT_EQ(log_, "sesx");
  // The view was moved at 600 points a second or more, and scrolls on for half a second.
  EXPECT_GT(v->offset().y, 400);
  EXPECT_LT(v->offset().y, 600);
}

TEST_F(ScrollViewTest, ASwingWithinOneSlowFrameCarriesOnAsFar) {
  ScrollView* v = view();
  press({100, 100});
  // The moves arrive without a step between them, as when one frame is slow. Only the touch times
  // tell that they are a sixtieth of a second apart, so the speed must come from these and not
  // from the frames.
  for (int i = 1; i <= 5; ++i) {
    setTouchTime(i / 60.0);
    move({100, 100.0 + 10 * i});
  }
  setTouchTime(6 / 60.0);
  release({100, 150});
  setTouchTime({});
  step(5);
  EXPECT_GT(v->offset().y, 300);
  EXPECT_LT(v->offset().y, 600);
}

// The holding finger may touch the screen first, and may be lifted at any time.
TEST_F(ScrollViewTest, AFingerThatHoldsThePhoneKeepsNoOtherFromScrolling) {
  ScrollView* v = view();
  press({190, 150}, 1);
  drag({100, 100}, {100, 200});
  EXPECT_NEAR(v->offset().y, 100, 1e-6);
  press({100, 100});
  release({190, 150}, 1);
  move({100, 200});
  EXPECT_NEAR(v->offset().y, 200, 1e-6);
}

TEST_F(ScrollViewTest, APullPastTheEndShowsBeforeItSpringsBack) {
  ScrollView* v = view();
  double atBounce = 0;
  // A watcher is added beside the onScroll callback, which goes on logging. It reads the offset
  // during the event, when the pull past the top still shows as a negative offset.
  v->watch(v, [&](ScrollEvent e) {
    if (e == ScrollEvent::BounceTop) atBounce = v->offset().y;
  });
  drag({100, 250}, {100, 90});
  EXPECT_LT(atBounce, -50);
  step(1);
  EXPECT_EQ(v->offset().y, 0);
  EXPECT_EQ(log_, "seTsx");
  v->setBounces(false);
  drag({100, 250}, {100, 90});
  EXPECT_EQ(v->offset().y, 0);
}

TEST_F(ScrollViewTest, APageLoadedAtTheBounceGoesOnWhereTheFingerWas) {
  ScrollView* v = view();
  v->jumpToBottom();
  v->watch(v, [&](ScrollEvent e) {
    // Longer contents raise the range from 700 to 1700, so the pulled offset is no longer past the
    // end and there is nothing to spring back from.
    if (e == ScrollEvent::BounceBottom) v->setInnerSize({200, 2000});
  });
  drag({100, 100}, {100, 260});
  double offset = v->offset().y;
  EXPECT_GT(offset, 750);
  step(1);
  EXPECT_EQ(v->offset().y, offset);
}

TEST_F(ScrollViewTest, CellsAreTappedAndDragged) {
  ScrollView* v = view();
  int taps = 0;
  std::string phases;
  Ref<Node> cell = make<Node>("cell");
  cell->setSize(200, 100);
  // The contents start 700 points lower at the top, so the cell at 900 appears from 200 to 300.
  cell->setPosition(0, 900);
  cell->onTouch([&](const Touch& t) {
    // Indexed by TouchPhase, so the letters must keep its order: began, moved, ended, cancelled.
    phases += "bmec"[int(t.phase)];
    taps += t.phase == TouchPhase::Ended;
  });
  v->addChild(cell);
  EXPECT_EQ(v->child("cell"), cell.get());
  tap({100, 250});
  EXPECT_EQ(taps, 1);
  EXPECT_EQ(v->offset().y, 0);
  // The cell swallows touches, but the view around it still scrolls. The cell hears the touch until
  // it ends.
  phases.clear();
  drag({100, 210}, {100, 260}, 5, 0);
  // Once the view takes over the drag, the cell still hears the moves, but its touch is cancelled
  // at the end and does not count as a tap.
  EXPECT_EQ(phases, "bmmmmmc");
  EXPECT_GT(v->offset().y, 40);
  EXPECT_EQ(taps, 1);
  v->jumpToTop();
  // The cell now reaches from -50 to 50. The tap at -20 is on the cell but outside the view, and
  // must miss.
  cell->setY(650);  // half of the cell is below the view
  tap({100, -20});
  EXPECT_EQ(taps, 1);
  tap({100, 20});
  EXPECT_EQ(taps, 2);
}

TEST_F(ScrollViewTest, ARowThatScrollsAcrossLeavesTheOtherWayToItsList) {
  ScrollView* list = view();
  Ref<ScrollView> row = make<ScrollView>();
  row->setDirection(ScrollView::Direction::Horizontal);
  row->setSize(200, 100);
  row->setInnerSize({800, 100});
  row->setPosition(0, 900);
  list->addChild(row);
  drag({150, 250}, {50, 255});
  EXPECT_NEAR(row->offset().x, 100, 1e-6);
  EXPECT_EQ(list->offset().y, 0);
  drag({150, 210}, {155, 260});
  EXPECT_NEAR(row->offset().x, 100, 1e-6);
  EXPECT_NEAR(list->offset().y, 45, 1e-6);  // the first 5 points only decide the direction
}

TEST_F(ScrollViewTest, ScrollsByItselfUntilTouched) {
  ScrollView* v = view();
  v->scrollToBottom(1);
  step(0.5);
  // Past half the way of 700 at half the time, since the movement is faster at first.
  EXPECT_GT(v->offset().y, 350);
  EXPECT_LT(v->offset().y, 700);
  drag({100, 250}, {100, 240});
  double held = v->offset().y;
  step(1);
  EXPECT_EQ(v->offset().y, held);
  v->scrollToPercent(50, 0.001);
  step(0.1);
  EXPECT_EQ(v->offset().y, 350);
}

TEST_F(ScrollViewTest, ACopyHasTheSameContent) {
  ScrollView* v = view();
  v->addChild(make<Node>("cell"));
  v->setOffset({0, 100});
  Ref<Node> copy = v->clone();
  // The single child is the node that holds the contents. The copy must not end up with a second
  // one, and child() looks through it to find the cell.
  EXPECT_EQ(copy->children().size(), 1u);
  EXPECT_TRUE(copy->child("cell"));
  EXPECT_EQ(static_cast<ScrollView*>(copy.get())->offset().y, 100);
  v->removeAllChildren();
  EXPECT_FALSE(v->child("cell"));
  v->addChild(make<Node>("next"));
  EXPECT_EQ(v->inner().children().size(), 1u);
}

TEST_F(ScrollViewTest, TheWheelMovesTheInnermostThatCanMove) {
  ScrollView* below = view();
  ScrollView* v = view();
  ScrollView* within = v->add(make<ScrollView>());
  within->setSize(200, 1000);
  // Only 50 points are left to scroll in here, so one notch brings it to its end and the next ones
  // go to the view around it.
  within->setInnerSize({200, 1050});
  auto turn = [](double notches) {
    TouchDispatcher::get().turnWheel({100, 100}, notches);
    step(0.5);
  };
  turn(-1);
  EXPECT_EQ(within->offset().y, 50);
  EXPECT_EQ(v->offset().y, 0);
  turn(-2);
  EXPECT_GT(v->offset().y, 0);
  turn(-100);
  turn(-1);
  EXPECT_EQ(v->offset().y, 700);
  EXPECT_EQ(below->offset().y, 0) << "what lies below a list at its end stays";
  // Turning back starts at the innermost view again, which has 50 points to return; the second
  // turn then reaches the outer one.
  turn(2);
  turn(2);
  EXPECT_LT(v->offset().y, 700);
}
