// Writes the tags that labels in markup mode understand (engine/text/markup.h).
//
// A style is a table; every field is optional:
//   color      "#rrggbb", 0xRRGGBB or {r, g, b}
//   size, face, height
//   strike, outline, stroke, shadow   {color, size}; `inner` or `outer` for the outline, x and y
//                                     for the shadow
//   u, i, b    underlined, italic, bold; also as underline, italic, bold
//   c          a link, with `name` and `custom`; also as click
// Pass text that a player wrote through VornDHtmlEscape before styling it.
#pragma once

#include <string>
#include <string_view>

#include "app/common/strings/htmlEscape.h"
#include "engine/base/value.h"
#include "engine/text/text.h"

// Puts a text, or a number, in the tags of the style. Without a style, returns the text unchanged.
std::string VornDWrapHtmlTagByStyle(const Value& text, const Value& style);

// A style that only sets the colour.
inline Table inColor(std::string_view color) { return {{"color", color}}; }

struct TagPair {
  std::string open, close;
};
// The tags for only the style's font, underline, italics and bold.
TagPair VornDGetOpenAndCloseTag(const Value& style);

// A tag that reserves a box in the line for a picture or another node: {param, name, width, height,
// custom, offsety, scale, offsetcx, offsetcy}, each optional. By default the box is as large as its
// picture, or as its text in a bitmap font.
std::string VornDWrapReplaceTag(const Table& data);

// ---- colours

std::string VornDgetHexColorStrFromInt(int value);
std::string VornDRGB2HtmlColor(Color color);
// The last colour in the text, such as "#FF9000"; white if there is none.
Color VornDHtmlColor2RGB(std::string_view text);

// ---- a whole text in one style

// Puts the tags around a text that may contain tags itself. Returns "" if the text or a tag is
// empty.
std::string VornDFormatHtml(std::string_view html, std::string_view openTag,
                            std::string_view closeTag);
// Puts the tags around each run of plain text outside all elements. Returns "" for malformed
// markup.
std::string VorndWrapPlainText(std::string_view html, std::string_view openTag,
                               std::string_view closeTag);
// Shows a text with tags in the label's colour, except for parts that have their own.
void VornDFormatLabelHtmlDisplay(Text& label, std::string_view text);
// Whether labels accept tags around other tags.
constexpr bool isBuildVersionGreaterThanKingWar() { return true; }

// ---- settings of effects

struct Utf8Check {
  bool isGood;
  int place;  // position of the first invalid byte, from 1; 0 when the text is valid
  explicit operator bool() const { return isGood; }
};
Utf8Check VornDIsUtf8String(std::string_view text);

// Values for a style's `outline` and `stroke`.
Table VornDGetOutlineCfg(std::string_view color = "#000000", double size = 1);
Table VornDGetStrokeCfg(double size = 1);

struct ShadowParam {
  Color color;
  double blur;
  double x, y;
};
ShadowParam VornDGetShadowParam(Color color = {0, 0, 0}, double blur = 1, double x = 1,
                                double y = 1);
void VornDShowShadow(Text& label, Color color, Point offset, double blur = 1);
void VornDHideEffect(Text& label);

// Makes the style bold in the way that the platform needs.
Table VornDWrapBoldFontStyle(Table style);
// Parses a colour such as "#FF9000".
Color gHex2Color(std::string_view hex);
