/*
 * Checks the functions that fit a text into a given room by wrapping it, scaling it, shrinking its
 * letters or widening the wrap area and scaling that down. The fixture gives each test a fresh
 * label with font size 20, and many expectations are worked out from the measured width of the
 * text or from the label's own content size instead of fixed pixels. GameLanguageCopy is global
 * and some tests set it before a fit, so it is cleared after each test of the fixture.
 */
#include <gtest/gtest.h>

#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/labels/labels.h"
#include "app/common/rules/gameDefines.h"

namespace {

// The default size equals the font size of label_, so the result is the width its text takes on a
// single line.
double widthOf(const char* text, double size = 20) {
  return measureText(text, {.size = size}).width;
}

class LabelFit : public testing::Test {
 protected:
  void TearDown() override { GameLanguageCopy.clear(); }
  Ref<Text> label_ = make<Text>("Three words of a sentence", 20);
};

}  // namespace

TEST_F(LabelFit, WrapsAndGrowsWithItsText) {
  double height = VornDGetAutoHeightLabel(*label_, 100, true);
  EXPECT_EQ(height, label_->contentSize().height);
  EXPECT_GT(label_->lineCount(), 2);
  // The label becomes 10 higher than the returned text height. After the next setText its height
  // follows the content alone, without the 10.
  EXPECT_EQ(label_->size(), (Size{100, height + 10}));
  label_->setText("x");
  EXPECT_EQ(label_->height(), label_->contentSize().height);

  Ref<Text> other = make<Text>("Three words of a sentence", 20);
  EXPECT_EQ(VornDGetAutoHeightLabelNew(*other, 100), height);
  EXPECT_EQ(other->lineCount(), int(height / 27));
  // The larger margin counts: a height of 80 gives max(88, 90) = 90, while above 100 the ten
  // percent win.
  EXPECT_EQ(VornDGetAutoHeightLabelNew(*other, 100, false, true),
            std::max(height * 1.1, height + 10));
  EXPECT_EQ(VornDGetTextHeight("Three words of a sentence", 100), height);
  // Undoes the wrap at 100 made by the calls before: the width is that of the whole text, and the
  // label is back to one line.
  EXPECT_FLOAT_EQ(float(VornDGetAutoWidthLabel(*other)),
                  float(widthOf("Three words of a sentence")));
  EXPECT_EQ(other->lineCount(), 1);
}

TEST_F(LabelFit, ScalesOneLine) {
  struct Case {
    // A scale of 3 marks the rows where the label must stay as it was, because its width or the
    // room is 0; the function then returns 1. Otherwise the scale is room / width, at most 1: 200
    // / 250 = 0.8, but 250 in 300 gives 1.
    double width, room, scale;
  } cases[] = {{250, 200, 0.8}, {250, 300, 1}, {0, 200, 3}, {250, 0, 3}};
  for (const Case& c : cases) {
    label_->setSize(c.width, 20);
    // Starts from a scale that no fit would yield, so a label left alone can be told from one set
    // to 1.
    label_->setScale(3);
    EXPECT_EQ(VornDAutoScaleLabel(label_.get(), c.room), c.scale == 3 ? 1 : c.scale);
    EXPECT_EQ(label_->scale(), c.scale);
  }
  EXPECT_EQ(VornDAutoScaleLabel(nullptr, 100), 1);

  Ref<Text> second = make<Text>();
  label_->setSize(100, 20);
  second->setSize(150, 20);
  // Together the two labels are 250 wide, which fits into 300, so nothing is touched and the first
  // label still has the 3 from the last row of the table. In 200 both get 200 / 250 = 0.8; the old
  // scale of 3 doesn't count in the sum.
  EXPECT_EQ(VornDAutoScaleLabelTab({label_.get(), second.get()}, 300), 1);
  EXPECT_EQ(label_->scale(), 3);
  EXPECT_EQ(VornDAutoScaleLabelTab({label_.get(), second.get()}, 200), 0.8);
  EXPECT_EQ(second->scale(), 0.8);
}

TEST_F(LabelFit, SqueezesIntoOneLine) {
  label_->setTextArea({100, 0});
  double width = widthOf("Three words of a sentence");
  // The text has several words, so the label keeps its wrap width of 100.
  VornDSingleLineForSingleWord(*label_);
  EXPECT_EQ(label_->width(), 100);
  // Without a width, the label's own 100 is the room, and only the x scale shrinks.
  VornDSingleLineScale(*label_);
  EXPECT_FLOAT_EQ(float(label_->scaleX()), float(100 / width));
  EXPECT_EQ(label_->scaleY(), 1);
  // The result is 0.5 and not a half of the scale left by the call before: each fit starts from
  // the scale the label had at first. The last argument makes y follow x.
  VornDSingleLineScale(*label_, width / 2, true);
  EXPECT_NEAR(label_->scaleY(), 0.5, 1e-6);
  // With room to spare nothing shrinks, but y still takes over the 0.8 of x.
  label_->setScale(0.8, 1);
  VornDSingleLineScale(*label_, width * 2, true);
  EXPECT_EQ(label_->scaleY(), 0.8);
}

TEST_F(LabelFit, WidensTheWrapForTheLongestWord) {
  // The dot "・" separates words as a space does, so the longest word is "extraordinary" and not
  // the whole second half.
  label_->setText("an extraordinary・thing");
  double word = widthOf("extraordinary");
  VornDMultiLineFitWithoutAutoFit(*label_, {.width = 100});
  EXPECT_NEAR(label_->textArea().width, word + 10, 0.01);
  // The area is 10 wider than the longest word, which keeps that word in one piece, and the x
  // scale brings the area back to 100 on the screen.
  EXPECT_NEAR(label_->scaleX(), 100 / (word + 10), 1e-6);
  EXPECT_EQ(label_->scaleY(), 1);
  double height = label_->contentSize().height;
  // Now the height limits the scale: the wrapped text has to shrink to 20, and both axes get the
  // same factor.
  VornDMultiLineFitWithoutAutoFit(*label_, {.width = 100, .tempHeight = 20, .isIsotropic = true});
  EXPECT_NEAR(label_->scale(), 20 / height, 1e-6);

  // This text has no spaces at all, yet the area isn't widened for it: the label keeps the width
  // of 100 and ends at maxHeight.
  GameLanguageCopy = "zh-CN";
  label_->setText("你好世界你好世界你好世界");
  VornDMultiLineFitWithoutAutoFit(*label_, {.width = 100, .maxHeight = 50});
  EXPECT_EQ(label_->size(), (Size{100, 50}));
}

TEST_F(LabelFit, FitsItsTextIntoABox) {
  label_->setSize(120, 60);
  // Each text strains the box of 120 by 60 in its own way: not at all, by its line breaks, by its
  // length, or by one long word. The same label is used throughout, so each fit must also undo the
  // smaller letters of the one before.
  for (const char* text : {"Short", "One\nrule\nafter\nanother",
                           "A rather long text that needs smaller letters to fit in there",
                           "An incomprehensibility"}) {
    label_->setText(text);
    VornDMultiLineFit(*label_);
    EXPECT_LE(label_->contentSize().height, 60) << text;
    EXPECT_LE(label_->contentSize().width, 120.01) << text;
    // Holds in both directions: "Short" keeps size 20, and the other texts must get smaller
    // letters.
    EXPECT_EQ(label_->fontSize() == 20, std::string(text) == "Short") << text;
  }
  // Four fits have left one view on the label, so a repeated call reuses the view that is there.
  EXPECT_EQ(label_->views().size(), 1u);
  EXPECT_EQ(label_->lineCount(), 2);  // no word is broken
  label_->setSize(240, 60);
  GameLanguageCopy = "th";
  VornDMultiLineFit(*label_, 120);
  // The label is 240 wide and the room is 120, hence 120 / 240.
  EXPECT_EQ(label_->scale(), 0.5);
}

// A row of a list is reused for one text after another.
TEST_F(LabelFit, BeginsAnewWithTheNextText) {
  const char *longest = "The longest of all names in the kingdom",
             *shorter = "The longest of names";
  label_->setSize(100, 60);
  // Unequal scales show whether a fit returns to the label's own x and y scale or mixes them up.
  label_->setScale(0.9, 0.8);
  struct Case {
    const char* name;
    // A plain function pointer is enough, since the lambdas below capture nothing.
    void (*fit)(Text& label);
  } cases[] = {
      {"one line", [](Text& label) { VornDSingleLineScale(label); }},
      {"isotropic", [](Text& label) { VornDSingleLineScale(label, {}, true); }},
      {"no word broken",
       [](Text& label) { VornDMultiLineFitWithoutAutoFit(label, {.tempHeight = 30}); }},
      {"by measure", [](Text& label) { VornDGetAutoHeightLabelNew(label); }},
      {"in proportion", [](Text& label) { VornDAutoLabelSize(label, 100, 30); }},
      {"smaller letters",
       [](Text& label) { VornDAutoFitLabel(label)->setAutoFitString(label.text()); }},
  };
  for (const Case& c : cases) {
    // Both clones start in the same state. One goes through a long, a tiny and a medium text, the
    // other gets the medium text at once; in the end they must not differ in scale, size or font
    // size.
    Ref<Node> first = label_->clone(), second = label_->clone();
    Text &once = static_cast<Text&>(*first), &again = static_cast<Text&>(*second);
    for (const char* text : {longest, "x", shorter}) {
      again.setText(text);
      c.fit(again);
    }
    once.setText(shorter);
    c.fit(once);
    EXPECT_EQ(again.scaleX(), once.scaleX()) << c.name;
    EXPECT_EQ(again.scaleY(), once.scaleY()) << c.name;
    EXPECT_EQ(again.size(), once.size()) << c.name;
    EXPECT_EQ(again.fontSize(), once.fontSize()) << c.name;
  }
  // A scale that is set in between becomes the new starting value.
  VornDSingleLineScale(*label_, 50);
  label_->setScale(0.5);
  label_->setText("x");
  VornDSingleLineScale(*label_, 50);
  // "x" fits into 50, so the label returns to its starting value, which is now 0.5 and no longer
  // 0.9.
  EXPECT_EQ(label_->scaleX(), 0.5);
}

TEST_F(LabelFit, TakesThePaddingBeforeTheHeight) {
  label_->setText("A rather long text that needs smaller letters to fit in there");
  // The 10 is the padding and the 60 the height. Both are plain numbers, so swapping them would
  // still compile; the area of 120 by 60 proves the order, and that the padding isn't taken off
  // the area.
  VornDMultiLineFit(*label_, 120, 10, 60, true);
  EXPECT_EQ(label_->textArea(), (Size{120, 60}));
}

TEST_F(LabelFit, WidensTheAreaInItsProportions) {
  // The text fits at full size here, so the area is the box itself and the scale stays 1.
  VornDAutoLabelSize(*label_, 400, 100);
  EXPECT_EQ(label_->textArea(), (Size{400, 100}));
  EXPECT_EQ(label_->scale(), 1);
  VornDAutoLabelSize(*label_, 100, 40);
  // A box that is too small gets a larger area of the same shape, scaled down to the box. An area
  // of 200 by 80, for instance, would keep the ratio 40 / 100 = 0.4 and need a scale of 0.5.
  EXPECT_GT(label_->textArea().width, 100);
  EXPECT_NEAR(label_->textArea().height / label_->textArea().width, 0.4, 1e-6);
  EXPECT_NEAR(label_->scale() * label_->textArea().width, 100, 1e-4);
  EXPECT_LE(label_->contentSize().height, label_->textArea().height);
}

TEST(Labels, AreMadeAndMeasured) {
  Ref<Text> label = VornDCreateLabel({.text = 12, .size = 30, .color = {1, 2, 3}, .x = 5});
  EXPECT_EQ(label->text(), "12");
  // An x without a y doesn't move the label from the origin.
  EXPECT_EQ(label->position(), Point());
  EXPECT_EQ(VornGetLabelContentSize(label.get()).width, widthOf("12", 30));
  EXPECT_THROW(VornGetLabelContentSize(nullptr), std::runtime_error);
  EXPECT_EQ(VornDGetTextLen("éàü"), 41);
  struct Case {
    Value text;
    bool isGood;
  } cases[] = {{" a", false}, {"a\t", false}, {"a b", true}, {"", true}, {{}, true}};
  // Contrary to its name, the function returns false for a text with a space or tab at either end,
  // and true for other texts, the empty one and an empty Value included.
  for (const Case& c : cases) EXPECT_EQ(VornDIsStringStartOrEndWithSpace(c.text), c.isGood);
}
