/*
 * Checks the helpers for numbers, nodes and widgets. The math tests go through tables of inputs
 * and results. The node tests build small trees with box(), whose anchor is the lower left corner
 * unless one is given, and compare positions, boxes and anchors after a helper has run. Tests that
 * need a running scene enter one on the shared stage and leave it again at the end. The widget
 * tests look at a scroll view's start and at texts made from strings or tables.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "app/common/nodes/labels/labels.h"
#include "app/common/nodes/nodeLife.h"
#include "app/common/nodes/nodePlacing.h"
#include "app/common/nodes/scrollFit.h"
#include "app/common/rules/utilMath.h"
#include "engine/base/error.h"
#include "engine/scene/stage.h"
#include "engine/system/digest.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"

namespace {

Ref<Node> box(double x, double y, double width, double height, Point anchor = {}) {
  Ref<Node> node = make<Node>();
  node->setPosition(x, y);
  node->setSize(width, height);
  node->setAnchor(anchor);
  return node;
}

void expectNear(Point a, Point b) {
  EXPECT_NEAR(a.x, b.x, 1e-9);
  EXPECT_NEAR(a.y, b.y, 1e-9);
}

}  // namespace

TEST(UtilMath, RoundsClampsAndTurns) {
  // Halves go up, also below zero: -2.5 becomes -2, not -3.
  double rounded[][2] = {{-2.5, -2}, {2.5, 3}, {2.4, 2}};
  for (auto& [v, r] : rounded) EXPECT_EQ(util::round(v), r);
  // The result runs from 1 to m instead of from 0, as for lists that count from 1: 10 with 5 gives
  // 5, and -1 gives 4.
  double modulo[][3] = {{10, 5, 5}, {-1, 5, 4}, {7, 5, 2}};
  for (auto& [v, m, r] : modulo) EXPECT_EQ(util::mod(v, m), r);
  // The bounds may come in either order.
  EXPECT_EQ(util::clampf(7, 10, 0), 7);
  EXPECT_EQ(util::clampf(12, 0, 10), 10);
  EXPECT_EQ(util::correctZero(-1e-15), 0);
  // Angles between points start at the y axis and run clockwise, so (1, 0) is at 90.
  double angles[][3] = {{0, 1, 0}, {1, 0, 90}, {0, -1, 180}, {-1, 0, 270}};
  for (auto& [x, y, angle] : angles) EXPECT_NEAR(util::getAngle({0, 0}, {x, y}), angle, 1e-9);
  expectNear(util::rotatePoint({2, 1}, {1, 1}, 90), {1, 0});
  // On the ellipse the angle starts at the x axis instead and runs the other way: 90 is the top,
  // at 1 + 3 = 4.
  expectNear(util::getEllipsePos(90, {1, 1}, 5, 3), {1, 4});
  EXPECT_EQ(util::bitOr({1, 4, 6}), 7);
  EXPECT_EQ(util::bitOr({}), std::nullopt);
  EXPECT_EQ(Color(util::c3bMul(COLOR3::ORANGE, 1.5)), (Color{255, 191, 0}));
  for (int i = 0; i < 100; ++i) {
    Point p = util::randomInsideUnitCircle();
    EXPECT_LT(p.x * p.x + p.y * p.y, 1);
  }
}

TEST(UtilMath, HueTurnsRedIntoGreen) {
  double third = 2 * M_PI / 3;
  struct Case {
    double radian;
    // The rows tell what becomes of red, green and blue: a third of a turn makes the first row (0,
    // 1, 0), which is green. Each row adds up to 1, so greys stay as they are.
    std::array<double, 9> matrix;
  } cases[] = {{0, {1, 0, 0, 0, 1, 0, 0, 0, 1}},
               {third, {0, 1, 0, 0, 0, 1, 1, 0, 0}},
               {M_PI, {-1 / 3., 2 / 3., 2 / 3., 2 / 3., -1 / 3., 2 / 3., 2 / 3., 2 / 3., -1 / 3.}}};
  for (auto& c : cases) {
    auto matrix = util::hueMatrix(c.radian);
    for (int i = 0; i < 9; ++i) EXPECT_NEAR(matrix[i], c.matrix[i], 1e-9) << c.radian << i;
  }
}

TEST(UtilNodes, TellWhatStandsOnTheStage) {
  Ref<Node> scene = make<Node>(), parent = make<Node>(), child = make<Node>();
  // No other reference holds this node, so it is gone once freeRetired() has run, and isSafe() has
  // to cope with that.
  Weak<Node> gone = make<Node>();
  parent->addChild(child);
  EXPECT_FALSE(util::isSafe(child));
  util::safeRemove(child.get());
  EXPECT_EQ(child->parent(), parent.get());  // not removed, since it isn't on the stage
  Stage::get().enterScene(scene);
  scene->addChild(parent);
  EXPECT_TRUE(util::isSafe(child));
  EXPECT_TRUE(util::isNParentVisible(child.get()));
  parent->setVisible(false);
  EXPECT_FALSE(util::isNParentVisible(child.get()));
  EXPECT_THROW(util::isNParentVisible(nullptr), Error);
  int calls = 0;
  util::safeRemove(child.get(), [&](Node&) { ++calls; });
  EXPECT_EQ(calls, 1);
  // The parent is still hidden here; it is being on the stage that counts for the removal, not
  // being visible.
  util::safeRemove(child.get());
  EXPECT_EQ(child->parent(), nullptr);
  freeRetired();
  EXPECT_FALSE(util::isSafe(gone));
  // The stage outlives the test, so it mustn't keep this scene.
  Stage::get().enterScene(nullptr);
}

TEST(UtilNodes, MeasureATree) {
  Ref<Node> root = box(0, 0, 0, 0), holder = box(10, 20, 0, 0), first = box(5, 5, 30, 40),
            second = box(-10, 0, 5, 5);
  root->addChild(holder);
  // The holder has no size and no children yet, so there is nothing to measure.
  EXPECT_EQ(util::calMaxBox(*holder), Rect());
  EXPECT_FALSE(util::getVirtualNode(holder.get()));
  holder->setScale(2);
  holder->addChild(first);
  // The corner is converted to the parent's space, but the size isn't.
  EXPECT_EQ(util::calMaxBox(*holder), (Rect{20, 30, 30, 40}));
  auto seen = util::getVirtualNode(holder.get());
  ASSERT_TRUE(seen);
  EXPECT_EQ(seen->pos, (Point{10, 20}));
  EXPECT_EQ(seen->size, (Size{30, 40}));
  // Chosen so that a node at `pos` with this size and anchor covers the box: its left edge is 10 +
  // 10 = 20, as measured above.
  EXPECT_EQ(seen->anchor, (Point{-10 / 30., -10 / 40.}));
  holder->addChild(second);
  // The second child's corner lies at 10 - 2 * 10 = -10. The box reaches from there to 20 + 30 =
  // 50, so it is 60 wide, and from 20 to 30 + 40 = 70 in height.
  EXPECT_EQ(util::calMaxBox(*holder), (Rect{-10, 20, 60, 50}));
  EXPECT_EQ(util::findRealNode(holder.get()), first.get());
  EXPECT_EQ(util::getAbsScale(first.get()), 2);
  // The first argument is the space to convert to, the second the one the point is given in.
  EXPECT_EQ(util::switchSpacePos(root.get(), first.get(), {0, 0}), (Point{20, 30}));
}

TEST(UtilNodes, AlignInABox) {
  constexpr double w = 100, h = 60;
  struct Case {
    NamedAnchor anchor;
    double offset;
    // In a corner, a single offset moves the node inwards on both axes: TopLeft with 10 gives y =
    // 60 - 10 = 50. At the other anchors it moves x alone. A second offset is added to y as it is,
    // so TopLeft with 3 gives 63, outside of the box.
    Point alone, both;  // with `offset` alone, and with a second offset of 3
  } cases[] = {{NamedAnchor::Center, 10, {60, 30}, {60, 33}},
               {NamedAnchor::TopLeft, 10, {10, 50}, {10, 63}},
               {NamedAnchor::CenterLeft, 10, {10, 30}, {10, 33}},
               {NamedAnchor::BottomLeft, 10, {10, 10}, {10, 3}},
               {NamedAnchor::TopCenter, 10, {60, 60}, {60, 63}},
               {NamedAnchor::BottomCenter, 10, {60, 0}, {60, 3}},
               {NamedAnchor::BottomRight, -10, {90, 10}, {90, 3}},
               {NamedAnchor::CenterRight, -10, {90, 30}, {90, 33}},
               {NamedAnchor::TopRight, -10, {90, 50}, {90, 63}}};
  Ref<Node> node = box(0, 0, 10, 10), outer = box(0, 0, w, h);
  for (auto& c : cases) {
    // Set again for each case, since alignNode() has to switch it off for its anchor to take
    // effect.
    node->setAnchorIgnored(true);
    util::alignNode(node.get(), Size{w, h}, c.anchor, c.offset);
    EXPECT_EQ(node->position(), c.alone) << int(c.anchor);
    EXPECT_EQ(node->anchor(), anchorPoint(c.anchor));
    EXPECT_FALSE(node->isAnchorIgnored());
    util::alignNode(node.get(), outer.get(), c.anchor, c.offset, 3);
    EXPECT_EQ(node->position(), c.both) << int(c.anchor);
  }
  EXPECT_THROW(util::alignNode(nullptr, Size{w, h}), Error);
}

TEST(UtilNodes, AlignToEachOther) {
  Ref<Node> root = box(0, 0, 0, 0), holder = box(100, 0, 0, 0);
  Ref<Node> node = box(0, 0, 10, 20, {0.5, 0.5}), other = box(50, 50, 40, 40, {0.5, 0.5});
  root->addChild(holder);
  root->addChild(other);
  holder->addChild(node);
  // Aligns the left edge of `node` with the right edge of `other`, which has another parent.
  util::alignRelative(node.get(), other.get(), NamedAnchor::CenterLeft, NamedAnchor::CenterRight,
                      {2, 0});
  // The right edge of `other` is at 50 + 20 = 70 in the root, and 2 more makes 72. In the holder,
  // which stands at 100, that is -28, and the node's centre lies 5 further right. The node's own
  // anchor is kept.
  EXPECT_EQ(node->position(), (Point{-23, 50}));
  EXPECT_EQ(node->anchor(), (Point{0.5, 0.5}));
  // A plain Rect is taken in the space of the node's parent, so the holder's 100 doesn't come into
  // it: 10 + 5 and 10 + 10.
  util::alignRelative(node.get(), Rect{10, 10, 100, 100}, NamedAnchor::BottomLeft);
  EXPECT_EQ(node->position(), (Point{15, 20}));
  EXPECT_THROW(util::alignRelative(node.get(), nullptr), Error);
}

TEST(UtilNodes, StandInARow) {
  Ref<Node> parent = box(0, 0, 100, 10), a = box(0, 1, 20, 5), b = box(0, 2, 30, 5);
  parent->addChild(a);
  parent->addChild(b);
  // The row is 20 + 10 + 30 = 60 wide and centred in the parent's 100, so it begins at 20. The y
  // values are left alone.
  util::layoutHorizontal({a.get(), b.get()}, 10);
  EXPECT_EQ(a->position(), (Point{20, 1}));
  EXPECT_EQ(b->position(), (Point{50, 2}));
}

TEST(UtilNodes, TakeTheirAnchorFromWhatIsGiven) {
  Ref<Node> node = make<Node>();
  util::anchor(node.get(), false);
  EXPECT_TRUE(node->isAnchorIgnored());
  // A number that names no anchor changes nothing, so the node still ignores its anchor.
  util::anchor(node.get(), NamedAnchor(77));
  EXPECT_TRUE(node->isAnchorIgnored());
  util::anchor(node.get(), NamedAnchor::TopRight);
  EXPECT_FALSE(node->isAnchorIgnored());
  EXPECT_EQ(node->anchor(), (Point{1, 1}));
  // A width without a height leaves the size as it is.
  util::initView(node, {.x = 3, .y = 4, .width = 5, .visible = false, .name = "x"});
  EXPECT_EQ(node->position(), (Point{3, 4}));
  EXPECT_EQ(node->size(), Size());
  EXPECT_FALSE(node->isVisible());
  EXPECT_EQ(node->name(), "x");
  Ref<Button> button = make<Button>();
  util::initView(button, {.enable = false});
  EXPECT_FALSE(button->isBright());
}

TEST(UtilWidgets, ScrollViewsBeginAtTheTop) {
  Ref<ScrollView> view = make<ScrollView>();
  view->setSize({100, 200});
  view->setInnerSize({100, 500});
  // Moves the content away from the top first, so that the next call has something to put right.
  // The top of the content meets the top of the view at 200 - 500 = -300.
  view->jumpToBottom();
  view->setBounces(false);
  util::autoFixScrollView(view.get());
  EXPECT_EQ(view->innerPosition(), (Point{0, -300}));
  EXPECT_TRUE(view->bounces());
}

TEST(UtilWidgets, RichTextsAreMadeOfSegments) {
  Ref<Text> plain = util::createRichText("a <b> & c");
  Ref<Text> same = make<Text>("a <b> & c", 16);
  EXPECT_EQ(plain->contentSize(), same->contentSize());
  Table big{
      {"text", "two"}, {"fontSize", 40}, {"fontColor", Table{{"r", 255}, {"g", 0}, {"b", 9}}}};
  Ref<Text> mixed = util::createRichText(Table::list({Table{{"text", "one "}}, big}));
  // One segment of size 40 raises the whole line: 40 / 16 = 2.5 times the plain height.
  EXPECT_GT(mixed->contentSize().height, 2 * plain->contentSize().height);
  EXPECT_NE(mixed->text().find("#ff0009"), std::string::npos);

  Table list = Table::list({Table{{"text", "some words that need more than one line"}}});
  // The default applies to segments that don't name a size themselves.
  list.set("default", Table{{"fontSize", 30}});
  Size whole = util::createRichText(list)->contentSize();
  Ref<Text> narrow = util::createRichText(list, 100);
  // The height is reckoned from the text on one line, as the number of widths of 100 it fills,
  // rounded up, times the height of a line.
  EXPECT_EQ(narrow->size(), (Size{100, std::ceil(whole.width / 100) * whole.height}));
  EXPECT_GT(narrow->lineCount(), 2);
  EXPECT_FALSE(util::createRichText(5));
}
