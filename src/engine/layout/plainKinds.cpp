// The plain kinds of node in layout files; widgets add theirs beside their classes.
#include "engine/layout/layoutKind.h"
#include "engine/pictures/sprite.h"
#include "engine/text/text.h"

// `LayoutKind` creates the lambda anew from its type for each call, so a build function can't
// capture anything.
LAYOUT_KIND(Node, "node layer", [](LayoutLine&) { return make<Node>(); });

LAYOUT_KIND(Text, "text label txt fnt", [](LayoutLine& line) {
  Ref<Text> label = make<Text>();
  TextStyle style;
  style.font = line.word("font");
  style.size = line.number("fontSize", style.size);
  // The index becomes the enum's value: left 0, center 1, right 2.
  style.align = Align(line.choice("textAlign", {"left", "center", "right"}));
  // Swaps the sides and leaves the middle: 2 - 0 = 2, 2 - 1 = 1, 2 - 2 = 0.
  if (line.isMirrored()) style.align = Align(2 - int(style.align));
  style.verticalAlign = VerticalAlign(line.choice("textVAlign", {"top", "center", "bottom"}));
  // Having taken the size, this kind must apply it itself; it does so as the style's area.
  style.area = line.takeSize();
  style.isMarkup = line.isOn("markup");
  style.lineHeight = line.number("lineHeight", 1);
  label->setStyle(style);
  label->setTextColor(line.color("textColor"));
  if (line.has("outline")) label->setOutline(line.color("outline"), line.number("outlineWidth", 1));
  if (line.has("shadow")) label->setShadow(line.color("shadow"), {1, -1});
  label->setText(line.text("text"));
  if (line.has("fit")) {
    // Anchors are otherwise set after the build function returns; here it must be in place before
    // `setFit` runs.
    label->setAnchor(line.point("anchor", label->anchor()));
    const Value room = line.value("fit");
    // A single number limits the width and passes 0 as the height; a list gives both.
    label->setFit(room.isNumber() ? Size{room.num(), 0} : Size{room[1].num(), room[2].num()});
  }
  return label;
});

LAYOUT_KIND(Sprite, "sprite spr", [](LayoutLine& line) {
  Ref<Sprite> sprite = make<Sprite>();
  // `picture` rather than `word`, so that an edition's own picture is found.
  if (line.has("frame")) sprite->setFrame(line.picture("frame"));
  if (line.isOn("gray")) sprite->setGray(true);
  return sprite;
});

LAYOUT_KIND(Image, "image img", [](LayoutLine& line) {
  Ref<Image> image = make<Image>();
  if (line.has("frame")) image->setFrame(line.picture("frame"));
  if (line.isOn("tile")) image->setFill(Image::Fill::Tile);
  if (line.isOn("gray")) image->setGray(true);
  return image;
});
