/*
 * Posts notices with `VornDShowMsgMultiTip`, lets time pass with `step`, then reads the scene:
 * which texts are shown, how high they stand, and how their strips and pictures look. The steps of
 * a test add up from the moment of posting. Nodes are found by name in tree order, so an index or
 * `back()` picks the notice that is meant.
 */
#include "app/common/dialogs/tips.h"
#include "app/constdef/wholeDefine.h"
#include "clientTest.h"
#include "engine/pictures/sprite.h"
#include "engine/scene/action.h"
#include "engine/scene/stage.h"

namespace {

class AnimationMsgShow : public ClientTest {
 protected:
  // Returns how high above the lower edge of the screen the text is shown.
  double heightOf(std::string_view text) {
    // The result is 0 when no shown label has exactly this text, so two heights are worth
    // comparing only while both texts are on screen.
    for (const char* name : {"Text_des", "Text_help_tip"})
      for (Node* label : all(name))
        if (ClientTest::text(*label) == text) return label->toWorld(Point{0, 0}).y;
    return 0;
  }
  // Returns all visible nodes with that name.
  static std::vector<Node*> all(Key name) {
    std::vector<Node*> found;
    collect(*Stage::get().scene(), name, found);
    return found;
  }

 private:
  // Notes a node before its children, which gives tree order. A hidden node is left out, but its
  // children are still looked at.
  static void collect(Node& node, Key name, std::vector<Node*>& found) {
    if (node.nameKey() == name && node.isShown()) found.push_back(&node);
    for (const Ref<Node>& child : node.children()) collect(*child, name, found);
  }
};

}  // namespace

TEST_F(AnimationMsgShow, NoticesInALineWaitForTheOneBefore) {
  for (const char* type : {"helpList", "queue"}) {
    // The three are posted at the same moment. The checks then fall 1.8, 2.2, 2.9, 4.3 and 6.3
    // seconds after it.
    for (const char* text : {"one", "two", "three"})
      VornDShowMsgMultiTip(text, {}, Table{{"type", type}});
    step(1.8);
    EXPECT_EQ(texts(), std::vector<std::string>{"one"}) << type;
    // The second notice appears and pushes the first away.
    step(0.4);
    EXPECT_EQ(texts(), (std::vector<std::string>{"one", "two"})) << type;
    step(0.7);
    EXPECT_EQ(texts(), std::vector<std::string>{"two"}) << type;
    step(1.4);
    EXPECT_EQ(texts(), std::vector<std::string>{"three"}) << type;
    step(2);
    EXPECT_EQ(texts(), std::vector<std::string>{}) << type;
  }
}

TEST_F(AnimationMsgShow, OthersOverlapAtOnceOrShortlyAfterEachOther) {
  for (const char* text : {"a", "b"}) VornDShowMsgMultiTip(text);
  for (const char* text : {"c", "d"})
    VornDShowMsgMultiTip(text, {}, Table{{"type", "normalInWait"}});
  // An unknown type shows nothing, so this text is missing from the lists below.
  VornDShowMsgMultiTip("never", {}, Table{{"type", "unheard of"}});
  // After 0.2 seconds "d" still waits, after 0.4 it is there. It started later than "c" and is
  // therefore lower, while "a" and "b" started together.
  step(0.2);
  EXPECT_EQ(texts(), (std::vector<std::string>{"a", "b", "c"}));
  EXPECT_EQ(heightOf("a"), heightOf("b"));
  step(0.2);
  EXPECT_EQ(texts(), (std::vector<std::string>{"a", "b", "c", "d"}));
  EXPECT_LT(heightOf("d"), heightOf("c"));
  step(1.5);
  EXPECT_EQ(texts(), std::vector<std::string>{});
}

TEST_F(AnimationMsgShow, RisesAsItIsAsked) {
  struct Case {
    double height;  // the height of the screen
    int aniShowType;
    // `y` is a base of 718 or 510 plus the rise after `seconds`. At 900 the rise is 0.7 of that at
    // 1136 (60 becomes 42, 100 becomes 70), but the offset is added whole: 70 + 40 = 110.
    double offsetY, seconds, y;
  } cases[] = {
      {1136, 0, 40, 0.8, 718 + 60},  // rose by 65 and sank by 5; ignores the offset
      {1136, gAniShowType::flyIn, 40, 0.99, 718 + 140},
      {1136, gAniShowType::helpflyIn, 0, 0.75, 718 + 125},
      {900, 0, 0, 0.8, 510 + 42},
      {900, gAniShowType::flyIn, 40, 0.99, 510 + 110},
  };
  for (const Case& c : cases) {
    begin({.height = c.height});
    VornDShowMsgMultiTip("x", {}, Table{{"aniShowType", c.aniShowType}, {"offsetY", c.offsetY}});
    step(c.seconds);
    Node* strip = all("Image_1").back();
    EXPECT_NEAR(strip->parent()->y(), c.y, 3) << c.height << " " << c.aniShowType;
  }
}

TEST_F(AnimationMsgShow, LongTextsAreSqueezedOntoTheirStrip) {
  VornDShowMsgMultiTip("short");
  Node *strip = all("Image_1").back(), *text = all("Text_des").back();
  EXPECT_EQ(strip->width(), text->width() + 140);
  EXPECT_EQ(text->scale(), 1);
  VornDShowMsgMultiTip(std::string(80, 'w'));
  strip = all("Image_1").back(), text = all("Text_des").back();
  // The strip stops at 640, which leaves 640 - 140 = 500 for the text. `width()` leaves out the
  // scale, hence the product below.
  EXPECT_EQ(strip->width(), 640);
  EXPECT_NEAR(text->width() * text->scale(), 500, 0.01);
}

TEST_F(AnimationMsgShow, StandsStillWhileActionsDo) {
  VornDShowMsgMultiTip("x");
  step(0.2);
  const double height = heightOf("x");
  ActionManager::main().setPaused(true);
  // Three seconds are more than such a notice lasts, so it would be gone if its life did not
  // depend on the actions.
  step(3);
  EXPECT_EQ(heightOf("x"), height);
  ActionManager::main().setPaused(false);
  step(2);
  EXPECT_TRUE(texts().empty());
}

TEST_F(AnimationMsgShow, ANoticeTakesNothingFromThoseOnScreen) {
  const char* wood = "common_icon_wood.png";
  VornDShowMsgMultiTip("350", wood, Table{{"node_type", gAniNodeType::pic}});
  // The first gain has no `iconSprite`, which gives the `false` in second place below.
  const Table gains = Table::list({Table{{"msg", 1}}, Table{{"iconSprite", wood}, {"msg", 2}}});
  VornDShowMsgMultiTip("", {},
                       Table{{"node_type", gAniNodeType::multi_pic}, {"MultiConfig", gains}});
  for (int kind : {gAniNodeType::help_tip, gAniNodeType::text_pic})
    VornDShowMsgMultiTip("helped", wood, Table{{"node_type", kind}, {"help_num", 5}});
  step(0.5);
  std::vector<bool> isWood;
  for (Node* picture : all("Sprite_pic")) {
    isWood.push_back(static_cast<Sprite*>(picture)->frameName() == wood);
    EXPECT_EQ(picture->parent()->opacity(), 255);
  }
  EXPECT_EQ(isWood, (std::vector<bool>{true, false, true, true, false}));
  const std::vector<Node*> groups = all("Node_pic");
  ASSERT_EQ(groups.size(), 3u);
  EXPECT_EQ(groups[1]->toWorld(Point{}).x, 220);
  EXPECT_EQ(groups[2]->toWorld(Point{}).x, 420);
}

TEST_F(AnimationMsgShow, OnlyTheRowOfAHelpIsMirrored) {
  for (const char* language : {"en", "ar"}) {
    begin({.language = language});
    for (int kind : {gAniNodeType::pic, gAniNodeType::text_pic})
      VornDShowMsgMultiTip("7", {}, Table{{"node_type", kind}, {"help_num", 5}});
    const std::vector<Node*> pictures = all("Sprite_pic"), amounts = all("fnt_label_msg");
    ASSERT_EQ(amounts.size(), 2u);
    EXPECT_LT(pictures[0]->x(), amounts[0]->x()) << language;
    // Index 1 is the `text_pic` notice, whose picture changes sides in "ar". The `string_view`
    // makes this a comparison of characters, not of pointers.
    EXPECT_EQ(pictures[1]->x() < amounts[1]->x(), language == std::string_view("en"));
  }
}
