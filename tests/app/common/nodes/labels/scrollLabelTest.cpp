/*
 * Runs a view that moves a label to and fro when it is wider than its room, and compares the
 * label's x at chosen moments. The fixture puts the label at x = 100 in the scene and attaches the
 * view; step() then lets time pass. The view reacts to later text changes by starting over or
 * stopping, and it shares the label with other views.
 */
#include "app/common/language/markupText.h"
#include "app/common/nodes/labels/scrollLabel.h"
#include "app/common/widgets/HtmlRichText.h"
#include "stageFixture.h"

namespace {

class ScrollLabel : public StageFixture {
 protected:
  // Alignment, size and x are set before the view is made, because the view takes its starting
  // place from them at once.
  Handle<scrollLabel> scroll(double width, Align align = Align::Left) {
    label_->setAlign(align);
    label_->setSize(width, 20);
    label_->setX(100);
    scene_->addChild(label_);
    return createView<scrollLabel>(label_.get());
  }
  Ref<Text> label_ = make<Text>("text", 20);
};

}  // namespace

TEST_F(ScrollLabel, MovesThereAndBackWhenItIsTooWide) {
  scroll(200);
  // The room is 120 wide around x = 100, from 40 to 160. A centred label of 200 starts with its
  // left end at 40, so x = 140, and finishes with its right end at 160, so x = 60.
  EXPECT_EQ(label_->x(), 140);
  // A pause of 1 second, then 80 units in 8 seconds. The extra half second falls into the pause at
  // the far end, and at 14 seconds the label is halfway back.
  step(1 + 8 + 0.5);
  EXPECT_NEAR(label_->x(), 60, 0.01);
  step(0.5 + 4);
  EXPECT_NEAR(label_->x(), 100, 0.5);
  step(4 + 0.9);
  EXPECT_NEAR(label_->x(), 140, 0.5);
}

TEST_F(ScrollLabel, StartsAtTheSideOfItsAlignment) {
  scroll(200, Align::Right);
  EXPECT_EQ(label_->x(), 60);
  step(1 + 8 + 0.5);
  EXPECT_NEAR(label_->x(), 140, 0.01);
}

// In a mirrored layout, the label's area ends at its position.
TEST_F(ScrollLabel, ShowsBothEndsOfALabelAnchoredAtItsRight) {
  label_->setAnchor(1, 0.5);
  scroll(200, Align::Right);
  EXPECT_EQ(label_->box().right(), 100);
  step(1 + 8 + 0.5);
  // The room now reaches from -20 to 100, so at the end of the way the label's left end is at -20.
  EXPECT_NEAR(label_->box().x, 100 - 120, 0.01);
}

TEST_F(ScrollLabel, JumpsBackInTheOtherType) {
  Handle<scrollLabel> view = scroll(200);
  view->setScrollType(scrollTypeRepeatReset);
  // This type starts without a pause: 7 seconds at 10 units each lead from 140 to 70. At 8 seconds
  // the label is at 60 and jumps back to 140, so at 9 seconds it is at 130.
  step(7);
  EXPECT_NEAR(label_->x(), 70, 0.5);
  step(2);
  EXPECT_NEAR(label_->x(), 130, 0.5);
  // Setting the first type on a running view makes the label stand still.
  view->setScrollType(scrollTypeRepeat);
  double still = label_->x();
  step(2);
  EXPECT_EQ(label_->x(), still);
}

TEST_F(ScrollLabel, BeginsAnewWithEachText) {
  scroll(120);
  EXPECT_FALSE(label_->hasActions());
  // From here on the label takes the width of its text, so a new text can become too wide.
  label_->setKeepsSize(false);
  label_->setText("A text that is much wider than the room it has");
  EXPECT_TRUE(label_->hasActions());
  double start = label_->x();
  step(3);
  EXPECT_LT(label_->x(), start);
  label_->setText("A text that is much wider than the room it had");
  // The label had moved some 20 units by then. The new text is almost as wide, so being within 5
  // of the old start means it has begun again.
  EXPECT_GT(label_->x(), start - 5);
  label_->setText("short");
  EXPECT_FALSE(label_->hasActions());
  // A second view for the same label keeps the original position.
  label_->setX(500);
  EXPECT_EQ(createView<scrollLabel>(label_.get())->oriX, 100);
}

TEST_F(ScrollLabel, IsMadeOneOnceAndLeavesTheLabelsOtherViewsAlone) {
  label_->setMarkup(true);
  scene_->addChild(label_);
  HtmlRichText::create(label_.get());
  Handle<scrollLabel> view = VornDCreateScrollLabel(*label_, 50, 10);
  // A second call returns the existing view and gives it the new width.
  EXPECT_EQ(VornDCreateScrollLabel(*label_, 60, 20).get(), view.get());
  EXPECT_EQ(view->maxContentWidth, 60);
  // One setText has to reach both views: the scrolling begins, and the rich text view builds its
  // content.
  label_->setText("A text with a picture: " +
                  VornDWrapReplaceTag({{"param", "#common_jinbi.png"}}));
  EXPECT_TRUE(label_->hasActions());
  EXPECT_EQ(label_->child("_nodeRichRoot")->children().size(), 1u);
}
