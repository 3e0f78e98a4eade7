/*
 * Checks the helpers that give labels and buttons their game look: coloured counts, tab colours,
 * arrows, ranks, fitted titles and underlines, as well as the thousands separator for numbers.
 * Counts and titles are built from i18n templates and turned into markup whose colours depend on
 * the edition, so the tests compare whole markup strings. Edition and i18n data are global; the
 * fixture sets both before each test and resets them afterwards.
 */
#include <gtest/gtest.h>

#include "app/common/language/i18n.h"
#include "app/common/nodes/labels/buttonText.h"
#include "app/common/nodes/labels/styledLabels.h"
#include "app/common/rules/playerHooks.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/edition.h"
#include "engine/gpu/canvas.h"
#include "engine/system/clock.h"
#include "ownHooks.h"
#include "scratchFolder.h"

namespace {

class StyledLabels : public testing::Test {
 protected:
  void SetUp() override {
    setEdition("kest");
    i18n.setOriginalData({
        {"common_text_155", "{member} of {total}"},
        {"title", "Power: {value}"},
    });
  }
  void TearDown() override {
    setEdition("kest");
    i18n.reset();
  }
  // Texts are compared character by character, so the space before the closing bracket belongs to
  // the expected markup.
  static std::string font(const std::string& color, const std::string& text) {
    return "<font color=\"" + color + "\" >" + text + "</font>";
  }
  OwnPlayerHooks hooks_;
  Ref<Text> label_ = make<Text>();
  Ref<Button> button_ = make<Button>();
};

}  // namespace

TEST_F(StyledLabels, CountsAreColouredByWhetherTheyReachTheTotal) {
  // The count has its own colour tag inside the one for the whole text.
  VornDSetLabelProgress(*label_, 50, 50);
  EXPECT_EQ(label_->text(), font("#afafaf", font("#f63f3f", "50") + " of 50"));
  EXPECT_TRUE(label_->isMarkup());
  // With the last argument set, 49 of 50 gets no colour of its own and stays in that of the whole
  // text.
  VornDSetLabelProgress(*label_, 49, 50, true);
  EXPECT_EQ(label_->text(), font("#afafaf", "49 of 50"));
  // Both numbers get thousands separators, and a count below the total is marked in #FF1919. In
  // this edition clrDefault has no effect: the text around stays #ffffff.
  VornDSetLabelItemCount(*label_, 12345, 50000, "common_text_155", true, {.clrDefault = "#123456"});
  EXPECT_EQ(label_->text(), font("#ffffff", font("#FF1919", "12,345") + " of 50,000"));
  setEdition("zym");
  // In the edition "zym" the same clrDefault does colour the text around the count. A count equal
  // to the total is enough for #58FF16.
  VornDSetLabelItemCount(*label_, 1, 1, "common_text_155", true, {.clrDefault = "#123456"});
  EXPECT_EQ(label_->text(), font("#123456", font("#58FF16", "1") + " of 1"));
  VornDSetLabelProgress(*label_, 1, 2);
  EXPECT_EQ(label_->text(), font("#000000", font("#BF1402", "1") + " of 2"));
  VornDSetLabelTitleDesc(*label_, "title", "value", "9");
  EXPECT_EQ(label_->text(), font("#000000", "Power: " + font("#633F2B", "9")));
  // An empty value leaves the slot in the text as it is, without a colour tag.
  VornDSetLabelTitleDesc(*label_, "title", "value", {});
  EXPECT_EQ(label_->text(), font("#000000", "Power: {value}"));
}

TEST_F(StyledLabels, TheChosenTabLooksDimmed) {
  for (bool isReverse : {false, true}) {
    // All four combinations are tried on the same button, so each call must overwrite what the one
    // before has set.
    for (bool isTouchable : {false, true}) {
      button_->setTouchEnabled(isTouchable);
      VornDSetTapButtonTextColor(*button_, {}, {}, isReverse);
      // isReverse turns only the brightness round: a touchable button is bright without it and not
      // bright with it. The title colour depends on being touchable alone.
      EXPECT_EQ(button_->isBright(), isTouchable != isReverse);
      EXPECT_EQ(button_->title().textColor(),
                isTouchable ? (Color{166, 160, 143}) : (Color{255, 253, 231}));
    }
  }
  VornDSetButtonGaryColor(*button_);
  EXPECT_EQ(button_->title().textColor(), (Color{193, 193, 193}));
}

TEST_F(StyledLabels, AnArrowTellsRiseAndFall) {
  Ref<Sprite> arrow = make<Sprite>();
  const ValueStyle& style = defaultValueStyle();
  struct Case {
    // The new value is 10 in each row. An empty old value counts as no change, so the arrow is
    // hidden just as for 10 and 10.
    Value old;
    Color color;
    bool hasArrow;
  } cases[] = {{10, style.colorSameValue, false},
               {{}, style.colorSameValue, false},
               {9, style.colorIncrease, true},
               {11, style.colorDecrease, true}};
  for (const Case& c : cases) {
    VornDSetStyledValue(*label_, arrow.get(), c.old, 10);
    EXPECT_EQ(label_->text(), "10");
    EXPECT_EQ(label_->textColor(), c.color);
    // The same arrow serves all rows: after two rows that hide it, the third must show it again.
    EXPECT_EQ(arrow->isVisible(), c.hasArrow);
  }
}

TEST_F(StyledLabels, RanksShowMedalsNumbersOrAPlus) {
  Ref<Node> cell = make<Node>();
  // The function gets only the cell, so the label and the icon must carry these names to be found.
  label_->setName("text_rank");
  cell->add(label_);
  Sprite* icon = cell->add(make<Sprite>());
  icon->setName("text_icon");
  struct Case {
    // Rank 0 shows "100+" in spite of maxPlus = 128, because maxPlus counts only together with
    // isFilter, as in "128+" for 150. Rank 2 has an icon in place of its number unless
    // notUseSpecailRank is set; then the number appears, and ishideBg hides the icon.
    int rank;
    RankDisplay how;
    const char* text;
    bool hasIcon;
  } cases[] = {{0, {.maxPlus = 128}, "100+", true},
               {2, {.ishideBg = true}, "", true},
               {2, {.ishideBg = true, .notUseSpecailRank = true}, "2", false},
               {150, {.isFilter = true, .maxPlus = 128}, "128+", true},
               {150, {}, "150", true}};
  for (const Case& c : cases) {
    VornDSetRankNodeDisplay(*cell, c.rank, c.how);
    EXPECT_EQ(label_->text(), c.text);
    EXPECT_EQ(icon->isVisible(), c.hasIcon) << c.rank;
  }
}

TEST_F(StyledLabels, TitlesFitTheirButtons) {
  button_->setSize(200, 60);
  button_->setTitle("Some title");
  VornDAutoSizeButtonTextScale(button_.get(), 0.85, 0.85);
  // The area is a share of the button: 0.85 * 200 = 170 and 0.85 * 60 = 51.
  EXPECT_EQ(button_->title().textArea(), (Size{170, 51}));
  EXPECT_EQ(button_->title().align(), Align::Center);
  // The 20 is taken off the width once and not on each side: 200 - 20 = 180. The height stays
  // whole.
  VornDAutoSizeButtonText(button_.get(), {}, 20);
  EXPECT_EQ(button_->title().textArea(), (Size{180, 60}));
  // A null button is allowed: this call does nothing, and the next returns a scale of 1.
  VornDAutoSizeButtonText(nullptr);
  EXPECT_EQ(VornDAutoScaleButtonText(nullptr, 10), 1);

  // Without a text area the title's width is that of its text, from which the following rooms are
  // derived.
  button_->title().setTextArea({});
  double width = button_->title().width();
  EXPECT_NEAR(VornDAutoScaleButtonText(button_.get(), width / 2), 0.5, 1e-6);
  // With 30 more than the title needs, the button keeps its 200; with only 10 more, it grows by
  // 15.
  VornDFitButtonForText(*button_, width + 30);
  EXPECT_EQ(button_->width(), 200);
  VornDFitButtonForText(*button_, width + 10);
  EXPECT_NEAR(button_->width(), 215, 1e-6);

  button_->title().setTextArea({100, 35});
  button_->setTitle("A title much too long for one line");
  VornDButtonMultiLineFit(*button_);
  // The second call must find the view of the first instead of adding another.
  VornDButtonMultiLineFit(*button_);
  EXPECT_EQ(button_->views().size(), 1u);
  EXPECT_LE(button_->title().contentSize().height, 35);

  button_->setTitle("Donaudampfschifffahrt");  // the word isn't cut off
  VornDAutoSizeButtonText(button_.get(), Size{60, 40});
  EXPECT_EQ(button_->title().lineCount(), 1);
  // The long word is squeezed into the 60 and not broken into lines; the half unit allows for
  // rounding.
  EXPECT_LE(button_->title().width() * button_->title().scaleX(), 60.5);
}

TEST_F(StyledLabels, TextsStayOnOneLineIfTheyFit) {
  gSetTextAutoSize(label_.get(), "Short", {200, 60});
  EXPECT_EQ(label_->lineCount(), 1);
  // A text that fits on one line makes the label as narrow as itself; a longer one gets the whole
  // box and wraps.
  EXPECT_LT(label_->width(), 200);
  gSetTextAutoSize(label_.get(), "A text much too long for one line", {200, 60});
  EXPECT_EQ(label_->size(), (Size{200, 60}));
  EXPECT_EQ(label_->lineCount(), 2);
}

TEST_F(StyledLabels, OneLineIsDrawnAtAText) {
  // A canvas that draws nothing and keeps the corners of the last quads it was given, so the test
  // can read where the line would appear. The other overrides are there because a Canvas can't be
  // made without them.
  class SpyCanvas : public Canvas {
   public:
    std::vector<Vertex> corners;
    Color tint() const override { return {}; }
    const Transform& transform() const override { return transform_; }
    void quads(Texture*, const Vertex* v, int count) override { corners.assign(v, v + count); }
    void triangles(Texture*, const Vertex*, int) override {}
    void clip(const Rect&) override {}
    void unclip() override {}

   private:
    Transform transform_;
  } canvas;
  label_->setText("x:1 y:2");
  Ref<Node> line(VornDDrawTextUnderLine(*label_));
  // The text changes after the line was made, and the line must still reach to the new width when
  // it is drawn.
  label_->setText("longer than before");
  line->draw(canvas);
  EXPECT_EQ(canvas.corners[0].color, (Color{251, 201, 166, 255}));
  EXPECT_EQ(canvas.corners[0].y, 1.5f);
  EXPECT_EQ(canvas.corners[2].x, float(label_->width()));
  VornDHideTextUnderLine(*label_);
  EXPECT_FALSE(line->isVisible());
  // Another call changes the existing line and returns the same node. The line lies around its end
  // points: at y = 12 and 4 thick, it reaches up to 12 + 4 / 2 = 14.
  EXPECT_EQ(VornDDrawTextUnderLine(*label_, {1, 2, 3}, 4, Point{-3, 12}, Point{20, 12}),
            line.get());
  line->draw(canvas);
  EXPECT_EQ(canvas.corners[0].x, -3);
  EXPECT_EQ(canvas.corners[2].y, 14);
  // The flag removes the line from the label, where the call without it only hides the line.
  VornDHideTextUnderLine(*label_, true);
  EXPECT_EQ(label_->children().size(), 0u);
}

TEST(NumberText, SeparatesThousands) {
  // The first row has to spell out the pair type, since the braces of the other rows don't have
  // one to deduce. A string of digits is grouped like a number, any other text comes back
  // unchanged, and an empty Value gives an empty text.
  for (auto [number, text] : {std::pair<Value, const char*>{1234567, "1,234,567"},
                              {-1234, "-1,234"},
                              {999, "999"},
                              {1234.5, "1,234.5"},
                              {"12345", "12,345"},
                              {"?????", "?????"},
                              {{}, ""}})
    EXPECT_EQ(thousandsText(number), text);
}
