#include "app/common/widgets/CCSUICreator.h"

#include "app/common/device/utilFiles.h"
#include "app/common/nodes/labels/labelFit.h"
#include "engine/base/error.h"
#include "engine/base/log.h"
#include "engine/effects/particleSystem.h"
#include "engine/layout/layout.h"
#include "engine/pictures/spriteFrames.h"
#include "engine/widgets/button.h"
#include "engine/widgets/checkBox.h"
#include "engine/widgets/loadingBar.h"
#include "engine/widgets/pageView.h"
#include "engine/widgets/slider.h"
#include "engine/widgets/textField.h"

namespace {

// ---- reading options

std::string pathOf(const Table& options, const char* name) { return options[name]["path"].text(); }

Color colorOf(const Value& color) {
  auto part = [&](const char* name) { return std::uint8_t(color[name].integer(255)); };
  return {part("r"), part("g"), part("b")};
}

Size sizeOf(const Table& options) { return {options["width"].num(), options["height"].num()}; }

Rect capInsets(const Table& options) {
  return {options["capInsetsX"].num(), options["capInsetsY"].num(), options["capInsetsWidth"].num(),
          options["capInsetsHeight"].num()};
}

template <class F>
void given(const Table& options, const char* name, F apply) {
  const Value value = options[name];
  if (!value.isNothing()) apply(value);
}

// ---- a builder for each class of node

template <class T>
Ref<T> withCommon(const Ref<T>& node, const Table& options) {
  CCSUICreator::applyCommonAttr(node.get(), options);
  return node;
}

Ref<Node> createNode(const Table& options) { return withCommon(make<Node>(), options); }

Ref<Node> createSprite(const Table& options) {
  Ref<Sprite> sprite = withCommon(make<Sprite>(), options);
  given(options, "fileData", [&](const Value& file) { sprite->setFrame(file["path"].text()); });
  return sprite;
}

Ref<Node> createImage(const Table& options) {
  Ref<Image> image = make<Image>(pathOf(options, "fileData"));
  image->setKeepsSize(true);
  return withCommon(image, options);
}

Ref<Node> createButton(const Table& options) {
  Ref<Button> button = make<Button>(pathOf(options, "normalData"), pathOf(options, "pressedData"),
                                    pathOf(options, "disabledData"));
  withCommon(button, options);
  const Value red = options["textColorR"], green = options["textColorG"],
              blue = options["textColorB"];
  if (options["textColor"].isTable())
    button->setTitleColor(colorOf(options["textColor"]));
  else if (!red.isNothing() && !green.isNothing() && !blue.isNothing())
    button->setTitleColor(colorOf(Table{{"r", red}, {"g", green}, {"b", blue}}));
  given(options, "fontSize", [&](const Value& size) { button->setTitleSize(size.num()); });
  given(options, "buttonText", [&](const Value& text) { button->setTitle(text.text()); });
  return button;
}

Ref<Node> createLoadingBar(const Table& options) {
  Ref<LoadingBar> bar = make<LoadingBar>();
  given(options, "fileData", [&](const Value& file) { bar->setFrame(file["path"].text()); });
  withCommon(bar, options);
  given(options, "loadingBarDirection", [&](const Value& direction) {
    bar->setDirection(LoadingBar::Direction(direction.integer()));
  });
  given(options, "pregressInfo", [&](const Value& percent) { bar->setPercent(percent.num()); });
  return bar;
}

Ref<Node> createSlider(const Table& options) {
  Ref<Slider> slider = make<Slider>();
  slider->setImages(pathOf(options, "backGroundData"), pathOf(options, "progressBarData"),
                    pathOf(options, "ballNormalData"), pathOf(options, "ballPressedData"),
                    pathOf(options, "ballDisabledData"));
  slider->setPercent(options["percentInfo"].num());
  return withCommon(slider, options);
}

Ref<Node> createCheckBox(const Table& options) {
  Ref<CheckBox> box = withCommon(make<CheckBox>(), options);
  const std::string background = pathOf(options, "normalBackFileData"),
                    pressed = pathOf(options, "pressedBackFileData"),
                    disabled = pathOf(options, "disableBackFileData"),
                    tick = pathOf(options, "nodeNormalFileData"),
                    disabledTick = pathOf(options, "nodeDisableFileData");
  box->setImages({background, pressed, disabled, tick, disabledTick});
  return box;
}

// Takes a label's anchor and position from the options. The label ignores the other options that
// nodes have in common.
void placeLabel(Text& label, const Table& options) {
  label.setAnchor(options["anchorPointX"].num(0.5), options["anchorPointY"].num(0.5));
  label.setPosition(options["x"].num(), options["y"].num());
}

Ref<Node> createBMFontLabel(const Table& options) {
  Ref<Text> label = make<Text>(options["text"].text(), 20, pathOf(options, "fileNameData"));
  label->setAlign(Align::Center);
  placeLabel(*label, options);
  return label;
}

Ref<Node> createLabel(const Table& options) {
  const Size area{options["areaWidth"].num(), options["areaHeight"].num()};
  Ref<Text> label = make<Text>();
  label->setStyle({.font = options["fontName"].text(),
                   .size = options["fontSize"].num(20),
                   .align = Align(options["hAlignment"].integer()),
                   .verticalAlign = VerticalAlign(options["vAlignment"].integer()),
                   .area = area});
  label->setText(options["text"].text());
  label->setTextColor(
      colorOf(Table{{"r", options["colorR"]}, {"g", options["colorG"]}, {"b", options["colorB"]}}));
  if (!options["ignoreSize"].isTrue() && area.width > 0 && area.height > 0) label->setSize(area);
  placeLabel(*label, options);
  return label;
}

// Builds a text from pictures of its characters. The map has one cell per character, row by row,
// beginning with `first`. A character that the map lacks leaves a gap.
Ref<Node> cutFromMap(const SpriteFrame& map, Size cell, std::string_view text,
                     unsigned char first) {
  const int inRow = int(map.area.width / cell.width), rows = int(map.area.height / cell.height);
  Ref<Node> label = make<Node>();
  label->setSize(cell.width * double(text.size()), cell.height);
  label->setAnchor(0.5, 0.5);
  for (std::size_t i = 0; i < text.size(); ++i) {
    const int place = static_cast<unsigned char>(text[i]) - first;
    if (place < 0 || place >= inRow * rows) continue;
    Ref<SpriteFrame> frame = make<SpriteFrame>();
    frame->texture = map.texture;
    frame->area = {map.area.x + place % inRow * cell.width,
                   map.area.y + place / inRow * cell.height, cell.width, cell.height};
    frame->size = cell;
    Sprite* character = label->add(make<Sprite>());
    character->setFrame(frame);
    character->setPosition(cell.width * (double(i) + 0.5), cell.height / 2);
  }
  return label;
}

// Creates a text from a picture of all characters, the map. Without a usable map, uses a font of
// the same name, as high as the map's cells.
Ref<Node> createLabelAtlas(const Table& options) {
  const std::string text = options["stringValue"].text(), path = pathOf(options, "charMapFileData");
  const Size cell{options["itemWidth"].num(), options["itemHeight"].num(20)};
  const Ref<SpriteFrame> map = SpriteFrames::get().isLoaded(path) ? spriteFrame(path) : nullptr;
  if (!map || cell.width < 1 || cell.height < 1)
    return withCommon(make<Text>(text, cell.height, VornDStripExtension(path)), options);
  return withCommon(cutFromMap(*map, cell, text, options["startCharMap"].text()[0]), options);
}

void fillField(TextField& field, const Table& options) {
  given(options, "maxLength", [&](const Value& n) { field.setMaxLength(n.integer()); });
  given(options, "placeHolder", [&](const Value& text) { field.setPlaceholder(text.text()); });
}

Ref<Node> createTextField(const Table& options) {
  Ref<TextField> field = withCommon(make<TextField>(), options);
  fillField(*field, options);
  given(options, "placeHolderColor",
        [&](const Value& color) { field->setPlaceholderColor(colorOf(color)); });
  if (options["passwordEnable"].isTrue()) field->setInputFlag(InputFlag::Password);
  given(options, "text", [&](const Value& text) { field->setText(text.text()); });
  return field;
}

Ref<Node> createEditBox(const Table& options) {
  Ref<EditBox> box = make<EditBox>(sizeOf(options), pathOf(options, "fileData"));
  withCommon(box, options);
  fillField(*box, options);
  given(options, "fontColor", [&](const Value& color) { box->setTextColor(colorOf(color)); });
  given(options, "inputFlag",
        [&](const Value& flag) { box->setInputFlag(InputFlag(flag.integer())); });
  return box;
}

template <class T>
Ref<T> createPanelLike(const Table& options) {
  Ref<T> panel = withCommon(make<T>(), options);
  CCSUICreator::applyPanelAttr(*panel, options);
  return panel;
}

Ref<Node> createPanel(const Table& options) { return createPanelLike<Panel>(options); }
Ref<Node> createPageView(const Table& options) { return createPanelLike<PageView>(options); }

void setDirection(ScrollView& view, const Table& options) {
  given(options, "scrollDirection", [&](const Value& direction) {
    view.setDirection(ScrollView::Direction(direction.integer()));
  });
}

Ref<Node> createScrollView(const Table& options) {
  Ref<ScrollView> view = createPanelLike<ScrollView>(options);
  given(options, "innerNodeSize",
        [&](const Value& size) { view->setInnerSize(sizeOf(size.table())); });
  given(options, "bounceEnabled", [&](const Value& isOn) { view->setBounces(isOn.isTrue()); });
  setDirection(*view, options);
  return view;
}

Ref<Node> createListView(const Table& options) {
  Ref<ListView> list = createPanelLike<ListView>(options);
  setDirection(*list, options);
  given(options, "itemMargin", [&](const Value& margin) { list->setItemMargin(margin.num()); });
  return list;
}

Ref<Node> createText(const Table& options) {
  Ref<Text> text = make<Text>(options["text"].text(), options["fontSize"].num(20));
  text->setTextColor(colorOf(options["color"]));
  if (options["isCustomSize"].isTrue())
    VornDCustomSizeLabel(*text, options["width"].num(), options["height"].num());
  auto align = [&](const char* name, int center) {
    return CCSUICreator::transTextAlign(options[name]).integer(center);
  };
  text->setAlign(Align(align("textAlign", int(Align::Center))));
  text->setVerticalAlign(VerticalAlign(align("textVAlign", int(VerticalAlign::Center))));
  return text;
}

Ref<Node> createTextBMFont(const Table& options) {
  return withCommon(make<Text>(options["text"].text(), 20, pathOf(options, "bmFontFileData")),
                    options);
}

Ref<Node> createParticle(const Table& options) {
  Ref<Node> particle = ParticleSystem::load(pathOf(options, "fileData"));
  return withCommon(particle ? particle : make<Node>(), options);
}

Ref<Node> createProjectNdoe(const Table& options) {
  const std::string path = pathOf(options, "fileData");
  Ref<Node> layout = tryLoadLayout(VornDStripExtension(VornDGetFileName(path).value_or(path)));
  return withCommon(layout ? layout : make<Node>(), options);
}

struct Builder {
  std::string_view className;
  Ref<Node> (*create)(const Table& options);
};
constexpr Builder kBuilders[] = {
    {"Node", createNode},
    {"Layer", createNode},
    {"Sprite", createSprite},
    {"Scale9Sprite", createSprite},
    {"ImageView", createImage},
    {"Button", createButton},
    {"LoadingBar", createLoadingBar},
    {"Slider", createSlider},
    {"CheckBox", createCheckBox},
    {"LabelBMFont", createBMFontLabel},
    {"Label", createLabel},
    {"LabelAtlas", createLabelAtlas},
    {"TextField", createTextField},
    {"editbox", createEditBox},
    {"Panel", createPanel},
    {"ScrollView", createScrollView},
    {"ListView", createListView},
    {"PageView", createPageView},
    {"Text", createText},
    {"TextBMFont", createTextBMFont},
    {"Particle", createParticle},
    {"ProjectNode", createProjectNdoe},
};

}  // namespace

Ref<Node> CCSUICreator::generateUINode(const Value& description) {
  const Table options = description["options"].table();
  for (const char* coordinate : {"x", "y"})
    if (options[coordinate].isNothing()) Table(options).set(coordinate, 0);
  const Ref<Node> node = createUINode(description["classname"], options);
  if (!node) return nullptr;
  const Value name = options["name"];
  if (!name.isNothing()) node->setName(name.text());
  node->fields().set("name", name.isNothing() ? Value("unknow node") : name);
  for (const Value& child : description["children"].table().values())
    if (const Ref<Node> made = generateUINode(child)) node->addChild(made);
  return node;
}

Ref<Node> CCSUICreator::createUINode(const Value& className, const Table& options) {
  if (className.isNothing()) return nullptr;
  for (const Builder& builder : kBuilders)
    if (className == builder.className) return builder.create(options);
  logNote("CCSUICreator not support node:" + className.text());
  throw Error("CCSUICreator Not implemented " + className.text());
}

void CCSUICreator::applyCommonAttr(Node* node, const Table& options) {
  if (!node) return;
  node->setPosition(options["x"].num(node->x()), options["y"].num(node->y()));
  node->setAnchor(options["anchorPointX"].num(node->anchor().x),
                  options["anchorPointY"].num(node->anchor().y));
  if (options["visible"].isTrue()) node->setVisible(true);
  given(options, "ZOrder", [&](const Value& z) { node->setZ(z.integer()); });
  given(options, "tag", [&](const Value& tag) { node->setTag(tag.integer()); });
  given(options, "rotation", [&](const Value& degrees) { node->setRotation(degrees.num()); });
  given(options, "opacity", [&](const Value& opacity) { node->setOpacity(opacity.num()); });
  const bool isFlippedX = options["flipX"].isTrue(), isFlippedY = options["flipY"].isTrue();
  Image* image = dynamic_cast<Image*>(node);
  if (isFlippedX || isFlippedY) {
    if (image) image->setFlipped(isFlippedX, isFlippedY);
    if (auto* sprite = dynamic_cast<Sprite*>(node)) sprite->setFlipped(isFlippedX, isFlippedY);
  }
  if (options["touchAble"].isTrue()) {
    node->setTouchEnabled(true);
    node->setSwallowsTouches(true);
  }
  if (options["scale9Enable"].isTrue() && image) {
    image->setCapInsets(capInsets(options));
    image->setKeepsSize(true);
  }
  if (!options["ignoreSize"].isTrue() && (options.has("width") || options.has("height")))
    node->setSize(options["width"].num(node->width()), options["height"].num(node->height()));
  given(options, "color", [&](const Value& color) { node->setColor(colorOf(color)); });
}

void CCSUICreator::applyPanelAttr(Panel& node, const Table& options) {
  const double opacity = options["bgColorOpacity"].num(100);
  given(options, "opacity", [&](const Value& value) { node.setOpacity(value.num()); });
  if (options["colorType"] == 1) node.setBackground(colorOf(options["bgColor"]), opacity);
  if (options["colorType"] == 2)
    node.setBackground(colorOf(options["bgStartColor"]), colorOf(options["bgEndColor"]),
                       {options["vectorX"].num(0), options["vectorY"].num(-0.5)}, opacity);
  node.setBackgroundOpacity(opacity);
  given(options, "fileData", [&](const Value& file) {
    const bool isCut = options["scale9Enable"].isTrue();
    node.setBackgroundImage(file["path"].text(), isCut ? capInsets(options) : Rect{});
  });
}

Value CCSUICreator::transTextAlign(const Value& value) {
  if (!value.isText()) return value;
  static const Table aligns{{"HT_Center", Align::Center},   {"HT_Left", Align::Left},
                            {"HT_Right", Align::Right},     {"VT_Center", VerticalAlign::Center},
                            {"VT_Top", VerticalAlign::Top}, {"VT_Bottom", VerticalAlign::Bottom}};
  return aligns[value.text()];
}
