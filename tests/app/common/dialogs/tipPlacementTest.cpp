/*
 * Checks where an item's tip is placed next to its target, using a tip of a fixed size of 200 by
 * 100 so that the expected points can be worked out by hand. The result depends on the global
 * `GameLanguageCopy`, which a test must set before it asks for a place and which the fixture puts
 * back afterwards.
 */
#include "app/common/dialogs/tipPlacement.h"
#include "app/common/rules/gameDefines.h"
#include "stageFixture.h"

namespace {

class sizedTip : public View {
 public:
  double getBgWidth() { return 200; }
  double getBgHeight() { return 100; }

 protected:
  Ref<Node> makeNode(const ViewTarget&) override { return make<Node>(); }
};
VIEW_CLASS(sizedTip);
// The placement is handed a plain `View`, so the tip's measures are registered as operations that
// can be reached without knowing its class.
VIEW_OPERATION(sizedTip, getBgWidth);
VIEW_OPERATION(sizedTip, getBgHeight);

class TipPlacementTest : public StageFixture {
 protected:
  ~TipPlacementTest() override { GameLanguageCopy = before_; }
  // Filled when the fixture is made, before a test body changes the language.
  const std::string before_ = GameLanguageCopy;
};

// A tip that would reach beyond the top of the screen goes beside its target. There the target's
// width is divided by `kTipZoom` in languages written from left to right, and multiplied in the
// others.
TEST_F(TipPlacementTest, TipsStayOnTheScreen) {
  struct Case {
    const char* language;
    double targetX;
    Point at, expected;
  } cases[] = {
      {"en", 100, {100, 500}, {100, 605}},   {"en", 600, {600, 500}, {440, 605}},
      {"en", 100, {50, 1100}, {100, 1133}},  {"en", 400, {400, 1100}, {200, 1133}},
      {"ar", 500, {500, 500}, {500, 605}},   {"ar", 100, {100, 500}, {200, 605}},
      {"ar", 600, {700, 500}, {640, 605}},   {"ar", 400, {500, 1100}, {428, 1133}},
      {"ar", 100, {150, 1100}, {350, 1133}},
  };
  // The x is the tip's left edge in "en" and its right edge in "ar", so 600 becomes 640 - 200 =
  // 440, and 100 becomes 200. Above the target, y is 500 + 100 + 5. Beside it, the expected values
  // fit a zoom of 1.2: 50 + 60 / 1.2 = 100 and 500 - 60 * 1.2 = 428. Where that side has no room,
  // the tip changes over: 400 - 200 = 200 and 150 + 200 = 350.
  Handle<View> tip = createView("sizedTip");
  Ref<Node> target = make<Node>();
  for (const Case& c : cases) {
    GameLanguageCopy = c.language;
    target->setX(c.targetX);
    Point at = VornDFReposCommonItemTipsEx(c.at, {60, 60}, *tip, *target);
    EXPECT_NEAR(at.x, c.expected.x, 0.01) << c.language << c.targetX;
    EXPECT_NEAR(at.y, c.expected.y, 0.01) << c.language << c.targetX;
  }
}

TEST_F(TipPlacementTest, AnEnlargedTipStaysOnTheScreenToo) {
  GameLanguageCopy = "en";
  Handle<View> tip = createView("sizedTip");
  tip->node().setScale(1.25);  // the tip is now 250 wide and 125 high
  Ref<Node> target = make<Node>();
  // The scaled size counts: 640 - 250 = 390 at the right edge, 0 at the left one, and a height of
  // 500 + 125 + 5 = 630.
  const struct { double at, expected; } cases[] = {{600, 390}, {-20, 0}};
  for (const auto& c : cases) {
    const Point at = VornDFReposCommonItemTipsEx({c.at, 500}, {60, 60}, *tip, *target);
    EXPECT_NEAR(at.x, c.expected, 0.01);
    EXPECT_NEAR(at.y, 630, 0.01);
  }
}

TEST_F(TipPlacementTest, ATipIsDrawnAboveTheScreensButBelongsToItsParent) {
  GameLanguageCopy = "en";
  Node* screen = scene_->add(make<Node>());
  Node* target = screen->add(make<Node>());
  target->setSize(50, 50);
  target->setAnchor(0.5, 0.5);
  target->setPosition(200, 300);
  Handle<View> tip = createView("sizedTip");
  VornDFAutoAlignCommonItemTipsEx(screen, *target, *tip);
  // The tip stays a child of `screen`. It is lifted above the rest by sharing its group with the
  // container, which hangs directly in the scene.
  EXPECT_EQ(tip->node().parent(), screen);
  EXPECT_NEAR(tip->node().x(), 200 - 0.5 * 50 * kTipZoom, 0.01);
  EXPECT_NEAR(tip->node().y(), 300 + 0.5 * 50 * kTipZoom + 105, 0.01);
  const Node* container = scene_->child("commonItemTipsContainer");
  ASSERT_TRUE(container);
  EXPECT_TRUE(container->isGroupAnchor());
  EXPECT_EQ(container->groupID(), tip->node().groupID());
}

}  // namespace
