// Writes the tags that labels in markup mode understand (engine/text/markup.h).
//
// A style is a table; every field is optional:
//   color      "#rrggbb", 0xRRGGBB or {r, g, b}
//   size, face, height
//   strike, outline, stroke, shadow   {color, size}; `inner` or `outer` for the outline, x and y
//                                     for the shadow
//   u, i, b    underlined, italic, bold; also as underline, italic, bold
//   c          a link, with `name` and `custom`; also as click
// What a player wrote goes through VornDHtmlEscape before it is styled.
#pragma once

#include <string>
#include <string_view>

#include "app/common/strings/htmlEscape.h"
#include "engine/base/value.h"
#include "engine/text/text.h"

// The text, or a number, within the tags of the style; without a style as it is.
std::string VornDWrapHtmlTagByStyle(const Value& text, const Value& style);

// The style of a colour alone.
inline Table inColor(std::string_view color) { return {{"color", color}}; }

struct TagPair {
  std::string open, close;
};
// The tags for the style's font, underline, italics and bold alone.
TagPair VornDGetOpenAndCloseTag(const Value& style);

// A box in the line for a picture or another node: {param, name, width, height, custom, offsety,
// scale, offsetcx, offsetcy}, each optional. Without width and height it is as large as its
// picture, or its text in a font of pictures.
std::string VornDWrapReplaceTag(const Table& data);

// ---- colours

std::string VornDgetHexColorStrFromInt(int value);
std::string VornDRGB2HtmlColor(Color color);
// White for a text that holds no colour.
Color VornDHtmlColor2RGB(std::string_view text);

// ---- a whole text in one style

// The tags around a text that may hold tags itself; "" without text or tags.
std::string VornDFormatHtml(std::string_view html, std::string_view openTag,
                            std::string_view closeTag);
// The tags around each run of plain text outside all elements; "" for malformed markup.
std::string VorndWrapPlainText(std::string_view html, std::string_view openTag,
                               std::string_view closeTag);
// Shows a text with tags in the label's own colour, but for what has its own.
void VornDFormatLabelHtmlDisplay(Text& label, std::string_view text);
// Labels accept tags around other tags.
constexpr bool isBuildVersionGreaterThanKingWar() { return true; }

// ---- settings of effects

struct Utf8Check {
  bool isGood;
  int place;  // of the first byte that begins no character, from 1; 0 when all is well
  explicit operator bool() const { return isGood; }
};
Utf8Check VornDIsUtf8String(std::string_view text);

// Styles' `outline` and `stroke`.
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

// The style, made bold in the way of the platform.
Table VornDWrapBoldFontStyle(Table style);
// "#FF9000"
Color gHex2Color(std::string_view hex);
