// Makes labels, and measures them and texts.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/scene/view.h"
#include "engine/text/text.h"

struct LabelParams {
  Value text;
  std::string font = "fonts/NotoSerif.ttf";  // a file, or a font of the system
  double size = 24;
  Color color = {};
  Align align = Align::Left;
  VerticalAlign valign = VerticalAlign::Top;
  Size dimensions = {};                  // 0: as large as the text
  std::optional<double> x = {}, y = {};  // placed when both are given
};
Ref<Text> VornDCreateLabel(const LabelParams& params);

// The label takes as much room as its text needs, without a line break of its own.
void setOneLine(Text& label);
// The size of a label's drawn text; for other nodes their own.
Size VornGetLabelContentSize(const Node* label);
// A rough width: by the number of characters.
double VornDGetTextLen(std::string_view str);
// False, against its name, when the text begins or ends with white space; names may not.
bool VornDIsStringStartOrEndWithSpace(const Value& str);
// The badge with an item's count in the middle of its frame. Fill it with `initWithData`.
Handle<View> VornDShowNumForItem(Node& frame, Point offset = {0, -10});

// The text's width on one line, in points.
double VornDGetTextWidth(std::string_view content, const TextStyle& textInfo = {});

namespace util {
// A label of a text, or of a list of {text, fontColor {r, g, b}, fontSize, font}; a record under
// `default` fills in for all. With a width it wraps there. Null for anything else.
Ref<Text> createRichText(const Value& text, std::optional<double> width = {});

}  // namespace util

// A label whose text stands in the middle of a fixed area.
Ref<Text> VornDCreateText(const std::string& msg, Size size);

struct WaveLabelParams {
  Color color = {0, 255, 0};
  double fontSize = 24;
  int zOrder = 1;
  Point pos = {};
  double moveH = 80;
  double duration = 1;
};
// Rises, and is gone.
Text* VornDCreateWaveLabel(const std::string& text, Node& parent,
                           const WaveLabelParams& params = {});
