/*
 * Scrolls a view to the top of its content, and builds a rich text label from a string or a table
 * of segments by turning each segment into a font tag and joining the tags.
 */
#include <cmath>

#include "app/common/nodes/utilNodes.h"
#include "app/common/strings/htmlEscape.h"
#include "app/common/strings/utilText.h"
#include "engine/text/text.h"
#include "engine/widgets/scrollView.h"

ScrollView* util::autoFixScrollView(ScrollView* scrollView, bool bounceable) {
  const Node& inner = scrollView->inner();
  // Lines up the upper edges of content and view: a view 400 high with content 1000 high gives y =
  // -600.
  scrollView->setInnerPosition({0, scrollView->height() - inner.height() * inner.scaleY()});
  scrollView->setBounces(bounceable);
  return scrollView;
}

namespace {

constexpr double kFontSize = 16;

// One piece as markup; what it lacks comes from the defaults.
std::string markupOf(const Table& segment, const Table& defaults) {
  auto field = [&](const char* name) {
    Value own = segment[name];
    return own.isNothing() ? defaults[name] : own;
  };
  Value color = field("fontColor"), font = field("font");
  std::string tag = string::format("<font size=\"%g\"", {field("fontSize").num(kFontSize)});
  if (color.isTable()) {
    tag += string::format(" color=\"#%02x%02x%02x\"", {color["r"], color["g"], color["b"]});
  }
  if (font.isText()) tag += " face=\"" + font.text() + "\"";
  return tag + ">" + VornDHtmlEscape(field("text").text()) + "</font>";
}

}  // namespace

Ref<Text> util::createRichText(const Value& text, std::optional<double> width) {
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
  // Measured before the width is limited, to estimate the wrapped height: text of 500 by 20 in a
  // width of 200 takes ceil(2.5) = 3 lines, so 60.
  Size whole = label->contentSize();
  label->setTextArea({*width, 0});
  label->setSize(*width, std::ceil(whole.width / *width) * whole.height);
  return label;
}
