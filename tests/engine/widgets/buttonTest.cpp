/*
 * Drives buttons, check boxes, sliders and the hold helper with simulated fingers and checks what
 * they show and report. The tests place a widget on the fixture's scene, register a callback that
 * counts or logs, then send touches in scene points. Looks that change over time, such as the
 * zoom, and repeats of a held finger need a step before they can be read.
 */
#include "engine/widgets/button.h"
#include "engine/widgets/checkBox.h"
#include "engine/widgets/hold.h"
#include "engine/widgets/scrollView.h"
#include "engine/widgets/slider.h"
#include "stageFixture.h"

namespace {

using ButtonTest = StageFixture;

// The anchor at the lower left corner makes the area equal to the box in the parent, so tests can
// aim touches by its numbers. The parent owns the node; the returned pointer is valid as long as
// the node stays there.
template <class T>
T* standing(Node& parent, Rect area) {
  Ref<T> node = make<T>();
  node->setAnchor(0, 0);
  node->setSize(Size{area.width, area.height});
  node->setPosition(area.x, area.y);
  node->setTouchEnabled(true);
  return parent.add(node);
}

}  // namespace

TEST_F(ButtonTest, LooksPressedWhileTheFingerIsOnIt) {
  Button* b = standing<Button>(*scene_, {100, 100, 200, 60});
  press({150, 120});
  EXPECT_TRUE(b->isHighlighted());
  step(0.1);
  // The zoom is kept apart from the scale, so a scale set by the caller survives a press.
  EXPECT_GT(b->zoom(), 1);
  EXPECT_EQ(b->scale(), 1);
  EXPECT_EQ(b->worldBox().x + b->worldBox().width / 2, 200);  // grows around its middle
  move({150, 400});
  EXPECT_FALSE(b->isHighlighted());
  move({150, 120});
  release({150, 120});
  EXPECT_FALSE(b->isHighlighted());
  step(0.1);
  EXPECT_EQ(b->zoom(), 1);
}

TEST_F(ButtonTest, AWordThatHangsOutOfItsPicturePressesIt) {
  Button* picture = standing<Button>(*scene_, {100, 100, 60, 60});
  Text* word = picture->add(make<Text>("Upgrade"));
  word->setAnchor(0.5, 1);
  word->setPosition(30, -10);
  int clicks = 0;
  picture->onClick([&] { ++clicks; });
  // The word hangs from its top edge at 100 - 10 = 90, so 80 is on the word and 95 is in the gap
  // below the picture.
  tap({130, 80});
  EXPECT_EQ(clicks, 1);
  tap({130, 95});
  EXPECT_EQ(clicks, 1) << "between the two";
  // An empty text has no width, so the same point no longer hits anything.
  word->setText("");
  tap({130, 80});
  EXPECT_EQ(clicks, 1);
}

TEST_F(ButtonTest, TheWordBesideAPicturePressesItToo) {
  Button* picture = standing<Button>(*scene_, {0, 100, 60, 60});
  Button* word = standing<Button>(*scene_, {0, 70, 60, 20});
  word->setTouchEnabled(false);
  word->setName("word");
  int clicks = 0;
  picture->onClick([&] { ++clicks; });
  tap({10, 80});
  EXPECT_EQ(clicks, 0);
  // The caption is found by its node name. The word covers 70 to 90, outside the picture, and
  // takes no touches itself, so the tap at 80 counts only through this link, and only while the
  // word is visible.
  picture->setCaption("word");
  tap({10, 80});
  EXPECT_EQ(clicks, 1);
  word->setVisible(false);
  tap({10, 80});
  EXPECT_EQ(clicks, 1);
}

TEST_F(ButtonTest, TakingTouchesAndLookingBrightAreApart) {
  Button* b = standing<Button>(*scene_, {0, 0, 100, 100});
  int clicks = 0;
  b->onClick([&] { ++clicks; });
  // Not bright means gray but still tappable; only setEnabled(false) stops the clicks.
  b->setBright(false);
  EXPECT_TRUE(b->isGray());
  tap({50, 50});
  EXPECT_EQ(clicks, 1);
  b->setGraysItself(false);
  EXPECT_FALSE(b->isGray());
  b->setEnabled(false);
  tap({50, 50});
  EXPECT_EQ(clicks, 1);
  b->setEnabled(true);
  tap({50, 50});
  EXPECT_EQ(clicks, 2);
}

TEST_F(ButtonTest, ItsTitleStandsInTheMiddleAndIsCopied) {
  Button* b = standing<Button>(*scene_, {0, 0, 100, 40});
  EXPECT_EQ(b->titleText(), "");
  // Asking for the text of a button without a title must not create the title node.
  EXPECT_TRUE(b->children().empty());
  b->setTitle("Go");
  EXPECT_EQ(b->title().position(), (Point{50, 20}));
  b->setSize(Size{200, 60});
  EXPECT_EQ(b->title().position(), (Point{100, 30}));
  Ref<Node> copy = b->clone();
  Button* other = static_cast<Button*>(copy.get());
  EXPECT_EQ(other->titleText(), "Go");
  other->setTitle("Stop");
  EXPECT_EQ(b->titleText(), "Go");
}

TEST_F(ButtonTest, ACheckBoxTellsOfTapsOnly) {
  CheckBox* box = standing<CheckBox>(*scene_, {0, 0, 40, 40});
  std::string log;
  box->onSelect([&](bool isSelected) { log += isSelected ? "+" : "-"; });
  // Selecting by code is not reported. It also makes the first tap an unticking, hence "-" before
  // "+".
  box->setSelected(true);
  EXPECT_EQ(log, "");
  tap({20, 20});
  tap({20, 20});
  EXPECT_EQ(log, "-+");
  press({20, 20});
  release({200, 20});
  EXPECT_EQ(log, "-+");
  EXPECT_TRUE(box->isSelected());
}

TEST_F(ButtonTest, ASliderFollowsTheFingerInWholePercents) {
  Slider* s = standing<Slider>(*scene_, {0, 0, 200, 20});
  s->setImages("", "", "");
  std::vector<int> told;
  s->onChange([&](int percent) {
    told.push_back(percent);
    s->setPercent(percent);  // some callers set the slider again while it reports a change
  });
  s->setPercent(12.5);
  EXPECT_EQ(s->percent(), 12);
  // The percent is cut to 12, but the ball keeps the fraction: 12.5% of 200 is 25, where 12% would
  // be 24.
  EXPECT_EQ(s->ball()->x(), 25);
  EXPECT_TRUE(told.empty());
  tap({100, 10});
  // One entry shows that setting the slider inside its own callback does not report again.
  EXPECT_EQ(told, (std::vector{50}));
  drag({100, 10}, {300, 10}, 4);
  EXPECT_EQ(s->percent(), 100);
  s->setMirrored(true);
  tap({20, 10});
  // 20 of 200 points is 10% from the left, which a mirrored slider counts as 90.
  EXPECT_EQ(s->percent(), 90);
}

TEST_F(ButtonTest, ASliderInAListLeavesItTheOtherWay) {
  ScrollView* list = standing<ScrollView>(*scene_, {0, 0, 300, 300});
  list->setInnerSize({300, 1000});
  Slider* s = standing<Slider>(*list, {0, 900, 200, 20});
  s->setImages("", "", "");
  // The list opens at its top, so its contents are shifted down by 1000 - 300 = 700 and the slider
  // at 900 appears at 200. The finger ends at 150 of 200 points, which is 75%.
  drag({50, 210}, {150, 220}, 5);
  EXPECT_EQ(s->percent(), 75);
  EXPECT_EQ(list->offset().y, 0);
  // A mostly vertical drag that starts on the slider belongs to the list and leaves the percent
  // alone.
  drag({150, 210}, {150, 260}, 5);
  EXPECT_EQ(s->percent(), 75);
  EXPECT_GT(list->offset().y, 0);
}

TEST_F(ButtonTest, AHeldFingerRepeatsFasterAndFaster) {
  Button* b = standing<Button>(*scene_, {0, 0, 100, 100});
  int held = 0, tapped = 0;
  onHold(*b, {[&] { ++held; }, [&] { ++tapped; }},
         {.delay = 0.3, .interval = 0.3, .fastest = 0.05, .shortening = 0.5});
  press({50, 50});
  step(0.28);
  EXPECT_EQ(held, 0);
  step(0.05);
  EXPECT_EQ(held, 1);
  step(0.3);
  EXPECT_EQ(held, 2);
  // The wait halves after the second call: 0.15, 0.075, then the floor of 0.05. Half a second at
  // the floor leaves room for about ten more calls; the bound of 11 in total tolerates frame
  // rounding.
  step(0.15 + 0.075 + 0.5);
  EXPECT_GE(held, 11);
  release({50, 50});
  int all = held;
  step(1);
  EXPECT_EQ(held, all);
  tap({50, 50});
  press({50, 50});
  move({50, 67});  // a drag
  step(1);
  release({50, 50});
  EXPECT_EQ(held, all);
  // Only the short tap counts: neither the long hold nor the press that moved 17 points ends as a
  // tap.
  EXPECT_EQ(tapped, 1);
}

TEST_F(ButtonTest, ALongTitleIsDrawnSmaller) {
  Ref<Button> button = make<Button>();
  button->setSize({140, 60});
  button->setTitle("Use");
  EXPECT_EQ(button->title().scale(), 1);
  button->setTitle("Beschleunigungsgegenstand");
  // The title shrinks to fit the button's width of 140, and the next short title gets its full
  // scale back.
  EXPECT_LT(button->title().scale(), 1);
  EXPECT_LE(button->title().box().width, 140);
  button->setTitle("Use");
  EXPECT_EQ(button->title().scale(), 1);
  // A scale that the caller has set is kept.
  button->title().setScale(0.9);
  button->setTitle("Beschleunigungsgegenstand");
  EXPECT_EQ(button->title().scale(), 0.9);
}
