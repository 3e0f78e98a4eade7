#include "app/common/nodes/labels/labels.h"

#include "app/common/language/mirroring.h"
#include "app/common/strings/ascii.h"
#include "app/common/strings/util_utf8.h"
#include "engine/base/error.h"

Ref<Text> VornDCreateLabel(const LabelParams& params) {
  Ref<Text> label = make<Text>();
  label->setStyle({.font = params.font,
                   .size = params.size,
                   .align = params.align,
                   .verticalAlign = params.valign,
                   .area = params.dimensions});
  label->setText(params.text.text());
  label->setTextColor(params.color);
  if (params.x && params.y) label->setPosition(*params.x, *params.y);
  return label;
}

Size VornGetLabelContentSize(const Node* label) {
  if (!label) throw Error("[VornGetLabelContentSize] invalid params");
  const Text* text = dynamic_cast<const Text*>(label);
  return text ? text->contentSize() : label->size();
}

double VornDGetTextLen(std::string_view str) {
  constexpr double kCharacter = 7, kCharacterRA = 4, kMargin = 20;
  return SubStringGetTotalIndex(str) * (VornDFIsRA() ? kCharacterRA : kCharacter) + kMargin;
}

bool VornDIsStringStartOrEndWithSpace(const Value& str) {
  std::string_view text = str.view();
  return text.empty() || (!ascii::isSpace(text.front()) && !ascii::isSpace(text.back()));
}

Handle<View> VornDShowNumForItem(Node& frame, Point offset) {
  Handle<View> badge = createView("commonNumForItem", make<Node>(), {Value(&frame)});
  frame.addChild(badge.node());
  badge.node()->setPosition(Point{frame.width() / 2, frame.height() / 2} + offset);
  return badge;
}
