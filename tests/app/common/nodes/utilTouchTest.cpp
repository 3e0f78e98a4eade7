/*
 * Checks touch handling, timed actions and the placing of items. The touch tests put nodes into
 * the fixture's scene, send presses, moves and releases through the dispatcher, and read what the
 * handlers counted or logged; where time matters, step() lets it pass. The action tests drive each
 * action by hand with updateByTime() and look at the node after every step. The placing tests
 * compare computed centres, first as bare numbers and then on nodes.
 */
#include "app/common/effects/utilActions.h"
#include "app/common/nodes/utilAlign.h"
#include "app/common/nodes/utilTouch.h"
#include "engine/base/error.h"
#include "engine/base/log.h"
#include "stageFixture.h"

namespace {

class UtilTouchTest : public StageFixture {
 protected:
  Ref<Node> box(double x, double y, double width, double height) {
    Ref<Node> node = make<Node>();
    node->setPosition(x, y);
    node->setSize(width, height);
    scene_->addChild(node);
    return node;
  }
  void swipe(Point from, Point to) {
    press(from);
    move(to);
    release(to);
  }
  util::TouchFunc tell() {
    // Turns the phase into a letter by its number: began, moved, ended, cancelled. The string has
    // to keep the order of the enum.
    return [this](Node&, TouchPhase phase, Point) { log_ += "bmec"[int(phase)]; };
  }
  std::string log_;
};

}  // namespace

TEST_F(UtilTouchTest, TellsWhatAPointHits) {
  Ref<Node> node = box(10, 10, 20, 10);
  node->setScale(2);
  // Scaled by 2, the node covers x from 10 to 50 and y from 10 to 30.
  EXPECT_TRUE(util::hitTest(node.get(), {49, 29}));
  EXPECT_FALSE(util::hitTest(node.get(), {51, 29}));
  EXPECT_FALSE(util::hitTest(nullptr, {0, 0}));
  // Accepts points up to twice the node's size, measured in its own space.
  EXPECT_TRUE(util::isPointInNode(*node, 89, 29));
  EXPECT_FALSE(util::isPointInNode(*node, 91, 29));
  // The quad is a square standing on its corner, so a point is inside while |x| + |y| is below 1.
  // The points at 0.9 lie within its bounding box but give 1.8.
  Point left{-1, 0}, top{0, -1}, right{1, 0}, bottom{0, 1};
  for (double x : {.2, -.2})
    for (double y : {.2, -.2})
      EXPECT_TRUE(util::quadContainsPointGL(left, top, right, bottom, {x, y})) << x << y;
  for (double x : {.9, -.9})
    for (double y : {.9, -.9})
      EXPECT_FALSE(util::quadContainsPointGL(left, top, right, bottom, {x, y})) << x << y;
}

TEST_F(UtilTouchTest, ListenersHearOneTouchFromBeginToEnd) {
  Ref<Node> node = box(0, 0, 100, 100), clip = box(0, 0, 50, 100);
  util::addTouchByPriority(node.get(), tell());
  swipe({10, 10}, {20, 20});
  swipe({10, 10}, {200, 20});
  swipe({200, 10}, {20, 20});
  // The second swipe is released outside of the node and so ends as cancelled. The third begins
  // outside and isn't heard at all.
  EXPECT_EQ(log_, "bmebmc");
  log_.clear();
  press({10, 10});
  TouchDispatcher::get().cancelAll();  // cancelled inside the node, the touch counts as ended
  EXPECT_EQ(log_, "be");
  log_.clear();
  // Takes the place of the listener added before, otherwise the tap at 60 would still be logged.
  // That point is in the node but outside of the clip, which is 50 wide.
  util::addTouch(node.get(), tell(), false, clip.get());
  tap({60, 10});
  EXPECT_EQ(log_, "");
  tap({10, 10});
  EXPECT_EQ(log_, "be");
  node->setVisible(false);
  tap({10, 10});
  node->setVisible(true);
  util::delTouch(node.get());
  // Deleting a listener that is already gone does nothing.
  util::delTouch(node.get());
  tap({10, 10});
  // Still the two letters from before: neither the tap on the hidden node nor the one after
  // delTouch() added any.
  EXPECT_EQ(log_, "be");
}

TEST_F(UtilTouchTest, AListenerEndsWithItsNode) {
  Ref<Node> node = box(0, 0, 100, 100);
  Weak<Node> held;
  {
    Ref<Node> other = make<Node>();
    held = other;
    // The handler holds the last reference to `other`, so `held` shows how long the handler itself
    // lives.
    util::addTouchByPriority(node.get(), [other](Node&, TouchPhase, Point) {});
  }
  step(0.1);
  EXPECT_TRUE(held);
  node->removeFromParent();
  // Both the scene's reference and this one must go before the node can end, and its listener with
  // it.
  node = nullptr;
  step(0.1);
  EXPECT_FALSE(held);
}

TEST_F(UtilTouchTest, ABoundNodeStillHearsAfterAHandlerFailed) {
  LogRecorder log;
  Ref<Node> node = box(0, 0, 100, 100);
  int touches = 0, clicks = 0;
  util::NodeTouchParams params;
  // The first touch throws and so never becomes a click. The second returns true, which a handler
  // must do to take the touch.
  params.onTouchBegan = [&](auto&) { return ++touches > 1 ? true : throw Error("bad"); };
  params.clickListener = [&](Node&, double, double) { ++clicks; };
  util::bindNodeTouchEvent(node.get(), params);
  tap({1, 1});
  tap({1, 1});
  EXPECT_EQ(clicks, 1);
}

TEST_F(UtilTouchTest, ABoundNodeClicksUnlessItWasMovedTooFar) {
  struct Case {
    bool clickInner;
    Point from, to;
    int clicks;
  } cases[] = {{false, {50, 50}, {60, 40}, 1},  {false, {50, 50}, {61, 50}, 0},
               {false, {95, 50}, {103, 50}, 1}, {true, {95, 50}, {103, 50}, 0},
               {true, {10, 10}, {90, 90}, 1},   {false, {150, 50}, {50, 50}, 0},
               {false, {5, 50}, {5, 50}, 0}};  // outside of the container
  Ref<Node> container = box(8, 0, 500, 500);
  for (auto& c : cases) {
    Ref<Node> node = box(0, 0, 100, 100);
    int clicks = 0;
    util::bindNodeTouchEvent(node.get(), {.clickListener =
                                              [&](Node&, double x, double y) {
                                                ++clicks;
                                                EXPECT_EQ((Point{x, y}), c.to);
                                              },
                                          .container = container.get(),
                                          .clickInner = c.clickInner});
    press(c.from);
    move(c.to);
    move(c.from);  // moving back doesn't make it a click again
    move(c.to);
    release(c.to);
    EXPECT_EQ(clicks, c.clicks) << c.from.x << ' ' << c.to.x << c.clickInner;
    // Otherwise this node would still lie under the next case's touches.
    node->removeFromParent();
  }
  EXPECT_THROW(util::bindNodeTouchEvent(nullptr, {}), Error);
}

TEST_F(UtilTouchTest, AHeldFingerClicksAgainAndAgain) {
  Ref<Node> node = box(0, 0, 100, 100);
  int clicks = 0;
  auto status = util::bindNodeTouchEvent(
      node.get(), {.clickListener = [&](Node&, double, double) { ++clicks; }, .interval = 0.2});
  press({50, 50});
  EXPECT_EQ(status->getBeganX(), 50);
  // The first repeat waits longer than the interval: there is no click in the first 0.5 seconds,
  // and there are two after 1.05. The release then adds a click of its own.
  step(0.5);
  EXPECT_EQ(clicks, 0);
  step(0.55);
  EXPECT_EQ(clicks, 2);
  release({50, 50});
  EXPECT_EQ(clicks, 3);
  EXPECT_EQ(status->getBeganX(), 0);
  step(1);
  EXPECT_EQ(clicks, 3);
  press({50, 50});
  // Moving 30 ends the repeats as well as the click, so neither the 2 seconds nor the cancelling
  // adds to the 3.
  move({80, 50});
  EXPECT_TRUE(status->isMoved());
  step(2);
  TouchDispatcher::get().cancelAll();
  EXPECT_FALSE(status->isMoved());
  EXPECT_EQ(clicks, 3);
}

TEST_F(UtilTouchTest, ABoundNodeTellsItsEventsInOrder) {
  Ref<Node> node = box(0, 0, 100, 100);
  std::string log;
  std::size_t fingers = 0;
  bool takes = true;
  util::NodeTouchParams params;
  params.isMultiTouches = true;
  params.onTouch = [&](const util::NodeTouchEvent& e) {
    log += std::string(e.name) + " ";
    fingers = e.points.size();
  };
  // The comma logs first and then returns `takes`, which decides whether the node takes the touch.
  params.onTouchBegan = [&](auto&) { return log += "B ", takes; };
  params.onTouchEnded = [&](auto&) { log += "E "; };
  params.clickListener = [&](Node&, double, double) { log += "click "; };
  util::bindNodeTouchEvent(node.get(), params);
  press({1, 1}, 1);
  press({9, 9}, 2);
  EXPECT_EQ(fingers, 2u);
  release({1, 1}, 1);
  release({9, 9}, 2);
  // For each finger the general handler comes first, then the special one, and the click falls
  // between "ended" and onTouchEnded. With isMultiTouches both fingers click.
  EXPECT_EQ(log, "began B began B ended click E ended click E ");
  log.clear();
  takes = false;
  tap({1, 1});
  // A touch that wasn't taken gives neither an end nor a click.
  EXPECT_EQ(log, "began B ");
}

TEST(UtilActions, GoFromStartToEnd) {
  Ref<Node> node = make<Node>();
  int ends = 0;
  util::MoveTo move({0, 0}, {8, 4});
  // An action counts as finished until it is started.
  EXPECT_TRUE(move.isFinish());
  move.setFinishCb([&] { ++ends; });
  move.startWithDuration(node.get(), 1);
  for (int i = 1; i <= 4; ++i) {
    move.updateByTime(0.25);
    EXPECT_EQ(node->position(), (Point{2.0 * i, 1.0 * i}));
    // Stays 0 for three steps and becomes 1 with the fourth, which completes the duration. Steps
    // of 0.25 add up to 1 without a rounding error.
    EXPECT_EQ(ends, i == 4);
  }
  move.updateByTime(0.25);
  // An action doesn't stop by itself: an update past the end calls the callback again.
  EXPECT_EQ(ends, 2);

  // Goes from 0 to 255 and back to 0, with the turn after a share of 0.5 of the time, here after 1
  // of 2 seconds.
  util::FadeTimeTo fade(0, 255, 0, 0.5);
  fade.startWithDuration(node.get(), 2);
  double opacities[] = {127.5, 255, 127.5, 0};
  for (double opacity : opacities) {
    fade.updateByTime(0.5);
    EXPECT_EQ(node->opacity(), opacity);
  }

  node->setScale(2);
  // The factors apply to the scale the node had before its first ScaleTo, so the second round
  // gives 2 * 1.5 = 3 again and not 3 * 1.5 = 4.5. The update of 5 seconds stops at the end value.
  for (int i = 0; i < 2; ++i) {
    util::ScaleTo scale(1, 1.5);
    scale.startWithDuration(node.get(), 1);
    scale.updateByTime(5);
    EXPECT_EQ(node->scale(), 3);
  }

  util::EllipseTo ellipse(0, 360, {10, 10}, 5, 5);
  ellipse.startWithDuration(node.get(), 1);
  ellipse.updateByTime(0.25);
  // A quarter of the time is 90 degrees, the top of the circle: 10 + 5 = 15. The next update goes
  // past the end and stays at 360.
  EXPECT_NEAR(node->y(), 15, 1e-9);
  ellipse.updateByTime(1);
  EXPECT_NEAR(node->x(), 15, 1e-9);

  util::Rotate3DTo turn({0, 0, 0}, {30, 20, 10});
  turn.startWithDuration(node.get(), 1);
  turn.updateByTime(0.5);
  EXPECT_EQ(node->rotation3D(), (Vec3{15, 10, 5}));
  // The flat rotation follows z.
  EXPECT_EQ(node->rotation(), 5);

  util::ColorTo color(COLOR3::BLACK, COLOR3::WHITE);
  color.startWithDuration(node.get(), 1);
  color.updateByTime(0.5);
  // Half of 255 is 127.5, which is rounded up.
  EXPECT_EQ(node->color(), (Color{128, 128, 128}));

  double value = 0;
  util::ValueTo number([&](double v) { value = v; }, 5, 10);
  // Needs no node, since the value goes to the function. A duration of 0 is over with the first
  // update, even one of 0 seconds.
  number.startWithDuration(nullptr, 0);
  number.updateByTime(0);
  EXPECT_EQ(value, 10);
}

namespace {

using utilAlign::Direction;
using utilAlign::Places;

std::vector<Point> places(const std::vector<Ref<Node>>& nodes) {
  std::vector<Point> found;
  for (auto& n : nodes) found.push_back(n->position());
  return found;
}

}  // namespace

TEST(UtilAlign, SpreadsARow) {
  utilAlign::Param p{.directionx = Direction::LEFT, .itemWidth = 20, .totalWidth = 100, .numx = 3};
  // Without a margin the free 100 - 3 * 20 = 40 is shared by four gaps of 10, two of them at the
  // ends. With a margin of 0 the two inner gaps get 20 each.
  EXPECT_EQ(utilAlign::calcHGrid(p), (Places{20, 50, 80}));
  p.marginx = 0;
  EXPECT_EQ(utilAlign::calcHGrid(p), (Places{10, 50, 90}));
  p.directionx = Direction::RIGHT;
  p.beginx = 100;
  p.offsetx = 5;
  // Counted from the right end: 100 + 100 - 10 + 5 = 195, then 40 less for each item.
  EXPECT_EQ(utilAlign::calcHGrid(p), (Places{195, 155, 115}));
  p.numx = 1;
  EXPECT_EQ(utilAlign::calcHGrid(p), (Places{195}));
  p.directionx = Direction::UP;
  // A vertical direction gives no places for a row.
  EXPECT_EQ(utilAlign::calcHGrid(p), Places{});
  // A fit ignores the size of the items and takes the middles of equal cells, 90 / 3 = 30 wide.
  EXPECT_EQ(utilAlign::calcHFit({.directionx = Direction::LEFT, .totalWidth = 90, .numx = 3}),
            (Places{15, 45, 75}));
  utilAlign::Param v{.itemHeight = 20, .totalHeight = 100, .numy = 3};
  EXPECT_EQ(utilAlign::calcVGrid(v), (Places{20, 50, 80}));
  v.directiony = Direction::UP;
  EXPECT_EQ(utilAlign::calcVGrid(v), (Places{80, 50, 20}));
}

TEST(UtilAlign, PlacesAGridWithAnUnfinishedRow) {
  std::vector<Ref<Node>> nodes;
  utilAlign::Nodes list;
  // `nodes` may move its references as it grows, but the nodes stay where they are, so the
  // pointers in `list` remain valid.
  for (int i = 0; i < 5; ++i) list.push_back(nodes.emplace_back(make<Node>()).get());
  utilAlign::Param p{.directionx = Direction::LEFT,
                     .directiony = Direction::UP,
                     .itemWidth = 20,
                     .itemHeight = 10,
                     .totalWidth = 100,
                     .marginy = 0,
                     .numx = 3,
                     .totalNum = 5,
                     .paddingy = 4};
  utilAlign::alignHGrids(list, p);
  // The call fills in what it works out: 5 items in rows of 3 make 2 rows, which are 2 * 10 + 4 =
  // 24 high. The first row is the upper one, at 24 - 5 = 19.
  EXPECT_EQ(p.numy, 2);
  EXPECT_EQ(p.totalHeight, 24);
  EXPECT_EQ(places(nodes), (std::vector<Point>{{20, 19}, {50, 19}, {80, 19}, {20, 5}, {50, 5}}));
  utilAlign::alignHFits(list, p);
  // The full row stands as in the grid, while the two left over share the whole width in cells of
  // 50.
  EXPECT_EQ(places(nodes), (std::vector<Point>{{20, 19}, {50, 19}, {80, 19}, {25, 5}, {75, 5}}));
}
