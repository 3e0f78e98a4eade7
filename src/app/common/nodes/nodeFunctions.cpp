/*
 * Adjusts single nodes to the space they have: scales them, stretches views down to a base line,
 * shrinks placeholder texts and replaces text fields. It also builds decorated texts and works out
 * the stretchable middle of a picture. The functions don't depend on each other's results, except
 * that the placeholder's size is found by measuring with VornDGetTextWidth. Positions from
 * different parents are compared in world coordinates.
 */
#include "app/common/nodes/nodeFunctions.h"

#include <algorithm>

#include "app/common/nodes/layoutTimelines.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/constdef/edition.h"
#include "engine/scene/stage.h"

double VornDSetBestScale(Node& node, Size size) {
  // The smaller ratio makes the whole node fit: 200 x 100 into 100 x 100 gives min(0.5, 1) = 0.5.
  // The node needs a size of its own, as it is the divisor.
  double scale = std::min(size.width / node.width(), size.height / node.height());
  node.setScale(scale);
  return scale;
}

bool VornDIsTouchPointIsInPanel(const Touch& touch, const Node& panel) {
  Point at = touch.phase == TouchPhase::Began ? touch.begin : touch.at;
  // The box is in the parent's coordinates, so the point is converted to these; without a parent
  // it is compared as it is.
  return panel.box().contains(panel.parent() ? panel.parent()->toNode(at) : at);
}

void VornDAutoViewSize(Node& view, double baseY, const Node* baseNode) {
  auto worldHeight = [](const Node& node) { return node.toWorldFromAnchor({0, 0}).y; };
  // `baseY` and the display's inset count only without a `baseNode`. With the view at 700, a
  // `baseY` of 100 and an inset of 34, the height becomes 566; a view below the base gets 0 rather
  // than a negative height.
  double base = baseNode ? worldHeight(*baseNode) : baseY + Stage::get().display().insetBottom;
  view.setSize(view.width(), std::max(0.0, worldHeight(view) - base));
}

void VornDSetBrightFalse(Button& btn) {
  btn.setBright(false);
  if (gzym()) btn.setTitleColor({200, 200, 200});
}

// ---- text fields

Ref<TextField> VornDChangeToEditBox(TextField* source, const EditBoxParams& params) {
  if (!source) return nullptr;
  Ref<TextField> box = make<TextField>();
  box->setFrame("common_transparent.png");
  box->setSize(source->size());
  box->setPosition(source->position());
  box->setAnchor(source->anchor());
  // Keeps the name, so that a lookup by name finds the new field once the source is gone.
  box->setName(source->nameKey());
  box->setTextColor(params.fontColor);
  // A limit of 0 or less on the source isn't passed on, and the new field keeps its default.
  if (source->maxLength() > 0) box->setMaxLength(source->maxLength());
  if (params.func) box->onEdit(params.func);
  box->setInputMode(params.inputMode);
  box->setText(source->text());
  // The parent and the z order are read from the source, so this has to come before its removal.
  // Afterwards callers must go on with the returned field, since the source may be destroyed if
  // only its parent held it.
  if (Node* parent = source->parent()) parent->addChild(box, source->z());
  source->removeFromParent();
  return box;
}

// Goes down one point at a time until the text is narrower than `maxWidth`; an equal width still
// counts as too wide. The loop ends at a size of 1 or less even if the text doesn't fit.
void VornDSetPlaceHolderFontSize(TextField& label, double maxWidth, const std::string& str,
                                 double fontSize) {
  auto widthAt = [&](double size) {
    TextStyle style;
    style.size = size;
    return VornDGetTextWidth(str, style);
  };
  while (fontSize > 1 && widthAt(fontSize) >= maxWidth) --fontSize;
  label.setPlaceholderSize(fontSize);
}

// ---- decorations

void VornDPlayVCommonPopBoxTitleNodeAni(const Node& parentNode, bool hideLianJieDian) {
  constexpr const char* kTitle = "commonPopBoxTitleNode_1";
  constexpr int kShine = 90;  // the frame from which it repeats
  Node* title = VornDGetChildByName(&parentNode, kTitle);
  if (!title) return;
  Node* joint = VornDGetChildByName(title, "Node_lianjiedian");
  if (joint && hideLianJieDian) joint->setVisible(false);
  Ref<Timeline> opening = VornDCreatAnimation(kTitle, title, false).action;
  opening->onEvent("openwhite", [timeline = Weak<Timeline>(opening)] {
    if (timeline) timeline->play({.from = kShine});
  });
}

Ref<Node> vornDWordArt(const std::string& mainStr, const std::string& deputyStr,
                       std::optional<Size> customSize) {
  Ref<Node> art = make<Node>();
  auto add = [&](const std::string& text, Point at, int z) {
    Text* label = art->add(make<Text>(), z);
    label->setMarkup(true);
    label->setFontSize(24);
    label->setTextColor({});
    // Anchored at the upper left corner, the texts hang down from the node's origin.
    label->setAnchor(0, 1);
    if (customSize) label->setTextArea(*customSize);
    label->setText(text);
    label->setPosition(at);
  };
  add(mainStr, {0, 0}, 1);
  // Four copies, each 2 points off to one side, lie below the main text and show around its
  // letters as the outline. Both strings need the same line breaks and widths for the copies to
  // line up.
  for (Point at : {Point{-2, 0}, {2, 0}, {0, 2}, {0, -2}}) add(deputyStr, at, 0);
  return art;
}

// The margins come in the order top, bottom, left, right; fewer than four make `at` throw. For
// {10, 20, 30, 40} and a size of 200 x 100 the result is x 30, y 10, width 130, height 70.
Rect gConverToCapInsets(const std::vector<double>& margins, Size size) {
  double top = margins.at(0), bottom = margins.at(1), left = margins.at(2), right = margins.at(3);
  return {left, top, size.width - right - left, size.height - top - bottom};
}

double VornDGetTextWidth(std::string_view content, const TextStyle& textInfo) {
  return measureText(content, textInfo).width;
}
