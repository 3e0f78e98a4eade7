#include "app/common/language/markupText.h"
#include "app/common/widgets/HtmlRichText.h"
#include "engine/system/digest.h"
#include "stageFixture.h"

namespace {

class HtmlRichTextTest : public StageFixture {
 protected:
  HtmlRichTextTest() {
    text_->label().setMarkup(true);
    text_->label().setAnchor(0, 0);
    scene_->addChild(text_.node());
  }
  static std::string number(const char* name, const char* digits, double offsetcx = 0) {
    return VornDWrapReplaceTag(
        {{"custom", "Fnt"},
         {"name", name},
         {"width", 30},
         {"height", 20},
         {"offsetcx", offsetcx},
         {"param", urlEncode("{\"file\":\"fonts/pve_fnt_title.fnt\",\"str\":\"" +
                             std::string(digits) + "\"}")}});
  }
  const std::vector<Ref<Node>>& placed() {
    return text_->label().child("_nodeRichRoot")->children();
  }

  Handle<HtmlRichText> text_ = HtmlRichText::create();
};

}  // namespace

TEST_F(HtmlRichTextTest, PlacesNumbersOverTheirBoxes) {
  text_->label().setText("ab" + number("n", "125", 4));
  ASSERT_EQ(placed().size(), 1u);
  const Text& node = dynamic_cast<const Text&>(*placed()[0]);
  EXPECT_EQ(node.text(), "125");
  double begin = measureText("ab", {}).width;
  EXPECT_NEAR(node.x(), begin - 4, 0.01);
  EXPECT_NEAR(node.box().width, 30, 0.01);
  // The number moves with the text.
  text_->label().setAlign(Align::Right);
  text_->label().setSize(200, 30);
  EXPECT_NEAR(placed()[0]->x(), 200 - 30 - 4, 0.01);
}

TEST_F(HtmlRichTextTest, PlacesPicturesButtonsAndAnimations) {
  const Size natural = spriteFrame("common_jinbi.png")->size;
  auto placedAs = [&](const char* kind, double scale, const std::string& param) {
    text_->label().setText(VornDWrapReplaceTag({{"custom", kind},
                                                {"param", param},
                                                {"width", 40},
                                                {"height", 20},
                                                {"offsetcx", 3},
                                                {"offsetcy", 5},
                                                {"scale", scale}}));
    return placed().empty() ? Ref<Node>() : placed()[0];
  };
  std::string frames = urlEncode(R"({"file":"common_jinbi.png","astart":1,"aend":2})");
  struct Case {
    const char* kind;
    double scale;
    std::string param;
    Size size;
  } cases[] = {{"Sprite", 0, "#common_jinbi.png", {40, 20}},
               {"Sprite", -1, "#common_jinbi.png", {40, 20}},
               {"Sprite", 0.5, "#common_jinbi.png", {natural.width / 2, natural.height / 2}},
               {"Button", 0, "common_jinbi.png", {40, 20}},
               {"Animation", 0, frames, {40, 20}},
               {"Animation", -1, frames, natural}};
  for (const Case& c : cases) {
    Ref<Node> node = placedAs(c.kind, c.scale, c.param);
    ASSERT_TRUE(node) << c.kind;
    EXPECT_NEAR(node->box().width, c.size.width, 1e-4) << c.kind << c.scale;
    EXPECT_NEAR(node->box().height, c.size.height, 1e-4) << c.kind << c.scale;
    EXPECT_EQ(node->x(), 23);
    EXPECT_EQ(node->hasActions(), std::string(c.kind) == "Animation");
  }
  EXPECT_FALSE(placedAs("Image", 0, "#common_jinbi.png"));
}

TEST_F(HtmlRichTextTest, KeepsItsNodesForTheNextText) {
  text_->label().setText(number("a", "1") + number("a", "2"));
  EXPECT_EQ(placed().size(), 2u);
  text_->label().setText("none");
  EXPECT_EQ(placed().size(), 0u);

  text_->enableCache(true);
  text_->label().setText(number("a", "1") + number("b", "2") + number("a", "3"));
  ASSERT_EQ(placed().size(), 2u);
  Ref<Node> a = placed()[0];
  EXPECT_EQ(dynamic_cast<Text&>(*a).text(), "3");
  text_->label().setText("x" + number("a", "4"));
  EXPECT_EQ(placed()[0], a);
  EXPECT_TRUE(a->isVisible());
  EXPECT_FALSE(placed()[1]->isVisible());
}

TEST_F(HtmlRichTextTest, TellsWhatATouchHit) {
  Table link{{"c", true}, {"name", "place"}, {"custom", "x:1,y:2"}};
  text_->label().setText(number("n", "1") + "some text between " +
                         VornDWrapHtmlTagByStyle("12:34", link));
  text_->label().setPosition(100, 100);
  Value rect = text_->label().metaInfo()["link"]["place"][1]["rect"];
  auto hit = [&](double x, double y) {
    return text_->getTouchMetaInfo(Point{100 + x, 100 + y})["name"].text();
  };
  double x = rect["x"].num(), width = rect["width"].num(), height = rect["height"].num();
  EXPECT_EQ(hit(x + 1, 10), "place");
  EXPECT_EQ(hit(x - width * 0.24, height * 1.7), "place");
  EXPECT_EQ(hit(x - width * 0.26, 10), "");
  EXPECT_EQ(hit(5, 10), "n");
  EXPECT_EQ(hit(31, 10), "");

  // Meta information that is set from outside is used until the text changes.
  text_->setMetaInfos(text_->label().metaInfo());
  EXPECT_EQ(hit(5, 10), "n");
  text_->label().setText("nothing");
  EXPECT_EQ(hit(5, 10), "");
}

TEST_F(HtmlRichTextTest, LeavesOutWhatCannotBeShown) {
  for (const char* param : {"%7Bbroken", "",
                            "%7B%22file%22%3A%22%25d%25s%25n%22%2C%22astart%22%3A1%2C"
                            "%22aend%22%3A1000000000%7D"})
    for (const char* kind : {"Animation", "Image", "Unknown"})
      text_->label().setText(
          VornDWrapReplaceTag({{"custom", kind}, {"param", param}, {"width", 20}, {"height", 20}}));
  SUCCEED();
}

TEST_F(HtmlRichTextTest, ALabelIsMadeOneOnce) {
  Ref<Text> label = make<Text>("kept", 30);
  EXPECT_EQ(HtmlRichText::create(label.get()).get(), HtmlRichText::create(label.get()).get());
  EXPECT_EQ(label->text(), "kept");
  EXPECT_EQ(label->fontSize(), 30);
}
