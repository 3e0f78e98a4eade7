// The tag language of labels in markup mode, read into a plain text with styled runs.
//
//   font(color, size, face, height)  strike(color, size)  outline(color, size)
//   stroke(color, size)  shadow(color, x, y)  u  i  b  br  click(name, custom)
//   replace(param, name, width, height, custom, offsety, scale, offsetcx, offsetcy)
//
// The innermost tag wins. Unknown tags are left out; a "<" that begins no tag is text.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/geometry.h"
#include "engine/text/font.h"

// A line around the letters or through them; none while the width is 0.
struct TextStroke {
  Color color{0, 0, 0, 255};
  float width = 0;
  friend bool operator==(const TextStroke&, const TextStroke&) = default;
};

struct TextShadow {
  Color color{0, 0, 0, 0};
  float x = 0, y = 0;
  float blur = 0;
  friend bool operator==(const TextShadow&, const TextShadow&) = default;
};

struct MarkupStyle {
  Font* font = nullptr;  // null: the label's own
  float size = 0;        // 0: the label's own
  float height = 0;      // minimum height of the line
  bool hasColor = false;
  bool isItalic = false;
  bool isUnderlined = false;
  int link = -1;  // index in `links`
  Color color;
  TextStroke outline;
  TextStroke strike;
  TextShadow shadow;
};

// Room that the tag "replace" reserves in a line.
struct MarkupBox {
  std::uint32_t begin = 0;  // where its placeholder is in the text
  std::string name, custom, param;
  double width = 0, height = 0;
  double offsetY = 0;  // how far the box reaches below the baseline
  double scale = 0, offsetX = 0, offsetCenterY = 0;
};

struct MarkupLink {
  std::string name, custom;
};

struct Markup {
  // The placeholder of a box in the text. The same character may also occur in the text itself.
  static constexpr std::string_view kBox = "\xEF\xBF\xBC";
  struct Run {
    std::uint32_t end;  // the byte after the run
    std::uint16_t style;
  };

  std::string text;
  std::vector<Run> runs;
  std::vector<MarkupStyle> styles;  // the first is the plain one
  std::vector<MarkupBox> boxes;     // in the order of the text
  std::vector<MarkupLink> links;

  static std::unique_ptr<Markup> parse(std::string_view source, Font& font);
};
