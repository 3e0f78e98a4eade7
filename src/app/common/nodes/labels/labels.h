// Makes labels, and measures them and texts.
#pragma once

#include <optional>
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

// That of the drawn text, for a label; else that of the node.
Size VornGetLabelContentSize(const Node* label);
// A rough width: by the number of characters.
double VornDGetTextLen(std::string_view str);
// False, against its name, when the text begins or ends with white space; names may not.
bool VornDIsStringStartOrEndWithSpace(const Value& str);
// The badge with an item's count in the middle of its frame. Fill it with `initWithData`.
Handle<View> VornDShowNumForItem(Node& frame, Point offset = {0, -10});
