#include "app/common/widgets/CCSUICreator.h"
#include "clientTest.h"
#include "engine/base/error.h"
#include "engine/pictures/spriteFrames.h"
#include "engine/system/json.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"

namespace {

class UICreator : public ClientTest {
 protected:
  static Ref<Node> build(std::string_view description) {
    return CCSUICreator::generateUINode(json::parse(description));
  }
};

}  // namespace

TEST_F(UICreator, BuildsATreeFromItsDescription) {
  const Ref<Node> box = build(R"({"classname": "Panel", "options":
      {"name": "box", "width": 300, "height": 80, "visible": false, "anchorPointX": 0.5},
      "children": [
        {"classname": "Text", "options": {"text": "Ready", "textAlign": "HT_Left"}},
        {"options": {}},
        {"classname": "Button", "options": {"buttonText": "Go", "x": 40, "textColorR": 255,
                                            "textColorG": 0, "textColorB": 0}}]})");
  ASSERT_TRUE(box);
  EXPECT_EQ(box->name(), "box");
  EXPECT_EQ(box->size(), (Size{300, 80}));
  EXPECT_EQ(box->anchor(), (Point{0.5, 0}));
  EXPECT_TRUE(box->isVisible());
  ASSERT_EQ(box->children().size(), 2u);
  auto* text = dynamic_cast<Text*>(box->children()[0].get());
  auto* button = dynamic_cast<Button*>(box->children()[1].get());
  ASSERT_TRUE(text && button);
  EXPECT_EQ(text->text(), "Ready");
  EXPECT_EQ(text->align(), Align::Left);
  EXPECT_EQ(text->verticalAlign(), VerticalAlign::Center);
  EXPECT_EQ(text->field("name"), "unknow node");
  EXPECT_EQ(button->title().textColor(), (Color{255, 0, 0}));
  EXPECT_EQ(button->position(), (Point{40, 0}));
  CCSUICreator::applyCommonAttr(box.get(), {{"height", 50}});
  EXPECT_EQ(box->size(), (Size{300, 50}));
}

TEST_F(UICreator, KnowsEveryClassAndNoOther) {
  for (const char* name :
       {"Node",       "Layer",      "Sprite",   "Scale9Sprite", "ImageView", "Button",
        "LoadingBar", "Slider",     "CheckBox", "LabelBMFont",  "Label",     "LabelAtlas",
        "TextField",  "editbox",    "Panel",    "ScrollView",   "ListView",  "PageView",
        "Text",       "TextBMFont", "Particle"}) {
    EXPECT_TRUE(CCSUICreator::createUINode(name, {})) << name;
  }
  const Ref<Node> nested = build(R"({"classname": "ProjectNode",
      "options": {"fileData": {"path": "ccs/common/animationFinger.csb"}}})");
  EXPECT_TRUE(nested->find("shouzhi"));
  EXPECT_FALSE(build("{}"));
  EXPECT_THROW(build(R"({"classname": "Node", "children": [{"classname": "Cube"}]})"), Error);
}

TEST_F(UICreator, CutsCharactersFromTheirMap) {
  const std::vector<std::uint8_t> pixels(40 * 24 * 4, 255);
  SpriteFrames::get().add("digits.png", Texture::fromPixels(40, 24, pixels.data()));
  const Ref<Node> label = build(R"({"classname": "LabelAtlas", "options": {"stringValue": "7 1",
      "charMapFileData": {"path": "digits.png"}, "itemWidth": 8, "itemHeight": 12,
      "startCharMap": "0"}})");
  EXPECT_EQ(label->size(), (Size{24, 12}));
  ASSERT_EQ(label->children().size(), 2u);
  auto cornerOf = [&](std::size_t i) {
    return static_cast<Sprite&>(*label->children()[i]).frame()->area.corner();
  };
  EXPECT_EQ(cornerOf(0), (Point{16, 12}));
  EXPECT_EQ(cornerOf(1), (Point{8, 0}));
  EXPECT_EQ(label->children()[1]->x(), 20);
}
