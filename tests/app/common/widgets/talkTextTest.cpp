/*
 * Checks a label that is written character by character, the conversion of markup to plain text
 * and of names to markup, and helpers that fit, measure and replace nodes. The first test moves
 * the stage on frame by frame, because the text grows with the frames. The others compare results
 * right after the call.
 */
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/labels/labels.h"
#include "app/common/nodes/nodeScaling.h"
#include "app/common/nodes/textFields.h"
#include "app/common/widgets/talkText.h"
#include "clientTest.h"
#include "engine/scene/stage.h"

TEST_F(ClientTest, ATalkIsWrittenCharacterByCharacter) {
  Text* label = Stage::get().scene()->add(make<Text>());
  int ends = 0;
  VornDTalkModelShowText(label, "éèà", 2, [&] { ++ends; });
  // At a pace of 2 a character appears in every second frame. The letters take two bytes each in
  // UTF-8, so counting bytes would cut them in half.
  const char* shown[] = {"", "é", "é", "éè", "éè", "éèà"};
  for (const char* text : shown) {
    Stage::get().frame(1 / 60.0);
    EXPECT_EQ(label->text(), text);
  }
  EXPECT_EQ(ends, 0);
  Stage::get().frame(1 / 60.0);
  Stage::get().frame(1 / 60.0);
  EXPECT_EQ(ends, 1);
}

TEST_F(ClientTest, PlainTextAndNamesFromMarkup) {
  // Only the first element's text is returned, entities are decoded once, so "&amp;lt;" stops at
  // "&lt;", and text that can't be read as markup gives no value.
  struct {
    const char* markup;
    std::optional<std::string> text;
  } cases[] = {{"<font color='#fff'>one</font> two", "one"},
               {"a &amp;lt; b<br/>", "a &lt; b"},
               {"&#65;&#x42;&#999;<b/>", "AB&#999;"},
               {"1 < 2", {}}};
  for (auto& c : cases) EXPECT_EQ(VornDHtmlTextToNormalText(c.markup), c.text) << c.markup;
  EXPECT_EQ(VornDWrapAllianceName("AB", "<me>"), "(AB)&lt;me&gt;");
  EXPECT_EQ(VornDWrapAllianceName("", "me"), "me");
  EXPECT_EQ(VornDWrapAllianceNameHtml("AB", "me"),
            "<font color=\"#ffeebb\">(AB)</font><font color=\"#ffffff\">me</font>");
}

TEST_F(ClientTest, NodesAreFittedAndMeasured) {
  auto node = make<Node>();
  node->setSize(200, 100);
  // The smaller of 100 / 200 and 100 / 100 wins, so that both sides fit.
  EXPECT_EQ(VornDSetBestScale(*node, {100, 100}), 0.5);
  // The four numbers are top, bottom, left and right: the width is 200 - 30 - 40 = 130 and the
  // height 100 - 10 - 20 = 70.
  Rect insets = gConverToCapInsets({10, 20, 30, 40}, {200, 100});
  EXPECT_TRUE(insets.x == 30 && insets.y == 10 && insets.width == 130 && insets.height == 70);
  double line = VornDGetTextHeight("word", 1000);
  // Four words in the width of two need at least two lines; 1 is left for rounding.
  EXPECT_GE(VornDGetTextHeight("word word word word", VornDGetTextWidth("word word")),
            2 * line - 1);

  Node* parent = Stage::get().scene()->add(make<Node>());
  TextField* field = parent->add(make<TextField>());
  field->setSize(100, 30);
  field->setText("12");
  field->setMaxLength(5);
  Ref<TextField> box = VornDChangeToEditBox(field);
  EXPECT_TRUE(box->text() == "12" && box->maxLength() == 5 && box->parent() == parent);
  EXPECT_EQ(parent->children().size(), 1u);
}
