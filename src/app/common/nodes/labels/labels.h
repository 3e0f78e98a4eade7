// Makes labels, and measures labels and texts.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/scene/view.h"
#include "engine/text/text.h"

struct LabelParams {
  Value text;
  std::string font = "fonts/NotoSerif.ttf";  // a file or a system font
  double size = 24;
  Color color = {};
  Align align = Align::Left;
  VerticalAlign valign = VerticalAlign::Top;
  Size dimensions = {};                  // 0: as large as the text
  std::optional<double> x = {}, y = {};  // set only if both are given
};
Ref<Text> VornDCreateLabel(const LabelParams& params);

// Makes the label as large as its text, without wrapping it.
void setOneLine(Text& label);
// The size of a label's drawn text; for other nodes, the size of the node.
Size VornGetLabelContentSize(const Node* label);
// A rough width, based on the number of characters.
double VornDGetTextLen(std::string_view str);
// Despite its name, returns false when the text begins or ends with white space, which isn't
// allowed in names.
bool VornDIsStringStartOrEndWithSpace(const Value& str);
// Adds the badge for an item's count to the middle of its frame. Fill it with `initWithData`.
Handle<View> VornDShowNumForItem(Node& frame, Point offset = {0, -10});

// The text's width on one line, in points.
double VornDGetTextWidth(std::string_view content, const TextStyle& textInfo = {});

namespace util {
// A label for a text, or for a list of {text, fontColor {r, g, b}, fontSize, font}; a record under
// `default` supplies missing fields. With `width` the label wraps. Null for any other value.
Ref<Text> createRichText(const Value& text, std::optional<double> width = {});

}  // namespace util

// A label with its text in the middle of a fixed area.
Ref<Text> VornDCreateText(const std::string& msg, Size size);

struct WaveLabelParams {
  Color color = {0, 255, 0};
  double fontSize = 24;
  int zOrder = 1;
  Point pos = {};
  double moveH = 80;
  double duration = 1;
};
// A label that rises and then disappears.
Text* VornDCreateWaveLabel(const std::string& text, Node& parent,
                           const WaveLabelParams& params = {});
