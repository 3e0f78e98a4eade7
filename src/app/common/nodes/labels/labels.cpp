/*
 * Builds text nodes from parameters, plain strings or lists of styled segments, and measures texts
 * and labels. Rich text is first turned into one markup string, segment by segment, and then shown
 * by a single label. The makers that return a Ref leave it to the caller to add the label to the
 * scene, while the wave label and the count badge are added to their parent here. A text area of
 * zero means that the text isn't wrapped, which setOneLine uses to undo an earlier wrapping.
 */
#include "app/common/nodes/labels/labels.h"

#include <cmath>

#include "app/common/language/mirroring.h"
#include "app/common/strings/ascii.h"
#include "app/common/strings/htmlEscape.h"
#include "app/common/strings/utilText.h"
#include "app/common/strings/util_utf8.h"
#include "engine/base/error.h"
#include "engine/scene/action.h"
#include "engine/text/text.h"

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

// Ten characters give 10 * 7 + 20 = 90, or 10 * 4 + 20 = 60 when VornDFIsRA() is true. No font is
// involved, so the result is only an estimate.
double VornDGetTextLen(std::string_view str) {
  constexpr double kCharacter = 7, kCharacterRA = 4, kMargin = 20;
  return SubStringGetTotalIndex(str) * (VornDFIsRA() ? kCharacterRA : kCharacter) + kMargin;
}

bool VornDIsStringStartOrEndWithSpace(const Value& str) {
  std::string_view text = str.view();
  // An empty text gives true, and has to be tested first because front() and back() need at least
  // one character.
  return text.empty() || (!ascii::isSpace(text.front()) && !ascii::isSpace(text.back()));
}

Handle<View> VornDShowNumForItem(Node& frame, Point offset) {
  Handle<View> badge = createView("commonNumForItem", make<Node>(), {Value(&frame)});
  frame.addChild(badge.node());
  // In a frame of 100 by 80, the default offset puts the badge at (50, 30).
  badge.node()->setPosition(Point{frame.width() / 2, frame.height() / 2} + offset);
  return badge;
}

double VornDGetTextWidth(std::string_view content, const TextStyle& textInfo) {
  return measureText(content, textInfo).width;
}

namespace {

constexpr double kFontSize = 16;

// One segment as markup; fields that it lacks are taken from `defaults`.
std::string markupOf(const Table& segment, const Table& defaults) {
  // A segment's own value wins; the default is used only where the segment has none.
  auto field = [&](const char* name) {
    Value own = segment[name];
    return own.isNothing() ? defaults[name] : own;
  };
  Value color = field("fontColor"), font = field("font");
  std::string tag = string::format("<font size=\"%g\"", {field("fontSize").num(kFontSize)});
  if (color.isTable()) {
    // Two hexadecimal digits for each part: 251, 201, 166 becomes #fbc9a6.
    tag += string::format(" color=\"#%02x%02x%02x\"", {color["r"], color["g"], color["b"]});
  }
  if (font.isText()) tag += " face=\"" + font.text() + "\"";
  // Only the text is escaped, so that characters such as "<" in it are shown and not read as tags.
  return tag + ">" + VornDHtmlEscape(field("text").text()) + "</font>";
}

}  // namespace

Ref<Text> util::createRichText(const Value& text, std::optional<double> width) {
  // A plain text becomes a list with one segment, so both kinds of input take the same path.
  Table segments = text.isText() ? Table::list({Table{{"text", text}}}) : text.table();
  if (!text.isText() && !text.isTable()) return nullptr;
  std::string markup;
  for (const Value& segment : segments.values()) {
    markup += markupOf(segment.table(), segments["default"].table());
  }
  Ref<Text> label = make<Text>();
  label->setMarkup(true);
  label->setText(markup);
  if (!width) return label;
  // Measured before the area is set, while the text is still unwrapped. The height is then
  // estimated from it: a text of 250 by 20 in a width of 100 counts as 3 lines, so 60.
  Size whole = label->contentSize();
  label->setTextArea({*width, 0});
  label->setSize(*width, std::ceil(whole.width / *width) * whole.height);
  return label;
}

Ref<Text> VornDCreateText(const std::string& msg, Size size) {
  auto label = make<Text>(msg, 20);
  label->setAnchor(0.5, 0.5);
  label->setAlign(Align::Center);
  label->setVerticalAlign(VerticalAlign::Center);
  label->setTextArea(size);
  label->setSize(size);
  return label;
}

// An empty text is shown as "NA". The label removes itself from the parent after `duration`
// seconds, so the returned pointer is meant for use before then.
Text* VornDCreateWaveLabel(const std::string& text, Node& parent, const WaveLabelParams& params) {
  Ref<Text> label = make<Text>(text.empty() ? "NA" : text, params.fontSize);
  label->setTextColor(params.color);
  label->setPosition(params.pos);
  label->run(sequence({moveBy(params.duration, {0, params.moveH}), removeSelf()}));
  return parent.add(label, params.zOrder);
}

// Both calls are needed: the first ends the wrapping, the second lets the label's size follow its
// text again. Fits rely on this when they read the width straight afterwards.
void setOneLine(Text& label) {
  label.setTextArea({});
  label.setKeepsSize(false);
}
