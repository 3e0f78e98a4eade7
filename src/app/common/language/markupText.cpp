/*
 * Builds markup for labels and converts colours and effect settings. A style table becomes a list
 * of Tag objects, ordered from the innermost to the outermost. The list is either wrapped around a
 * text at once or returned as an opening and a closing half for use around a text later. Other
 * functions turn colours from one form into another, wrap whole texts in given tags, and scale
 * strokes and shadows for the platform. Nothing is kept between calls.
 */
#include "app/common/language/markupText.h"

#include <cstdio>
#include <optional>
#include <vector>

#include "engine/base/log.h"
#include "engine/base/utf8.h"
#include "engine/pictures/sprite.h"
#include "engine/system/digest.h"
#include "engine/system/json.h"
#include "engine/system/native.h"

namespace {

// The width or height of a box if none is given, and of content whose size isn't known.
constexpr double kMissingSide = 20;

std::string whole(const Value& number) { return std::to_string((long long)number.num()); }
std::string wholeOrText(const Value& size) { return size.isText() ? size.text() : whole(size); }

// A colour may be text, which is used unchanged, a number such as 0xff8000, or a table whose r, g
// and b are each cut to a byte.
std::string colorText(const Value& color) {
  if (color.isText()) return color.text();
  if (!color.isTable()) return VornDgetHexColorStrFromInt(color.integer());
  auto part = [&](const char* name) { return std::uint8_t(color[name].integer()); };
  return VornDRGB2HtmlColor({part("r"), part("g"), part("b")});
}

// An opening tag with its attributes, and the closing tag that matches it.
class Tag {
 public:
  explicit Tag(std::string_view name) : name_(name), open_("<" + std::string(name)) {}
  // Each attribute leaves a blank behind it for the next one, unless `isLast` is set. The closing
  // bracket is added only by open(), so attributes can be appended until then.
  Tag& with(std::string_view attribute, std::string_view value, bool isLast = false) {
    if (!hasAttributes_) open_ += ' ';
    hasAttributes_ = true;
    open_.append(attribute).append("=\"").append(value).append(isLast ? "\"" : "\" ");
    return *this;
  }
  std::string open() const { return open_ + '>'; }
  std::string close() const { return "</" + name_ + '>'; }
  std::string around(std::string_view text) const { return open().append(text) + close(); }

 private:
  std::string name_, open_;
  bool hasAttributes_ = false;
};

// A height alone gives no font tag; it only accompanies a colour, size or face.
std::optional<Tag> fontTag(const Value& style, bool withHeight) {
  Value color = style["color"], size = style["size"], face = style["face"];
  if (!color.isTrue() && !size.isTrue() && !face.isTrue()) return {};
  Tag tag("font");
  if (color.isTrue()) tag.with("color", colorText(color));
  if (size.isTrue()) tag.with("size", wholeOrText(size));
  if (face.isTrue()) tag.with("face", face.text());
  if (withHeight && style["height"].isTrue()) tag.with("height", whole(style["height"]));
  return tag;
}

Tag strokeTag(const char* name, const Value& stroke) {
  Tag tag(name);
  tag.with("color", stroke["color"].text()).with("size", whole(stroke["size"]));
  return tag;
}

// Underline, italics and bold, from the innermost to the outermost.
std::vector<Tag> plainTags(const Value& style) {
  static constexpr const char* kFlags[][2] = {{"u", "underline"}, {"i", "italic"}, {"b", "bold"}};
  std::vector<Tag> tags;
  for (auto [name, longName] : kFlags)
    if (style[name].isTrue() || style[longName].isTrue()) tags.emplace_back(name);
  return tags;
}

// The order of this list decides the nesting: font is innermost and click outermost. A style with
// a colour and `b` gives bold around font around the text.
std::vector<Tag> allTags(const Value& style) {
  std::vector<Tag> tags;
  if (auto font = fontTag(style, true)) tags.push_back(*font);
  if (Value strike = style["strike"]; strike.isTrue()) tags.push_back(strokeTag("strike", strike));
  if (Value outline = style["outline"]; outline.isTrue()) {
    Tag tag = strokeTag("outline", outline);
    if (outline["inner"].isTrue())
      tag.with("inner", "1", true);
    else if (outline["outer"].isTrue())
      tag.with("outer", "1", true);
    tags.push_back(tag);
  }
  if (Value stroke = style["stroke"]; stroke.isTrue()) tags.push_back(strokeTag("stroke", stroke));
  if (Value shadow = style["shadow"]; shadow.isTrue())
    tags.push_back(
        strokeTag("shadow", shadow).with("x", whole(shadow["x"])).with("y", whole(shadow["y"])));
  for (const Tag& tag : plainTags(style)) tags.push_back(tag);
  if (style["c"].isTrue() || style["click"].isTrue())
    tags.push_back(
        Tag("click").with("name", style["name"].text()).with("custom", style["custom"].text()));
  return tags;
}

// The natural size of the picture or text in a box (see `VornDWrapReplaceTag`).
Size naturalSize(std::string_view kind, std::string_view param, double scale) {
  // Only a param with a leading # names a sprite frame. Its size is returned without the scale,
  // whereas the size of a Fnt text is multiplied by it. A frame that isn't found gets the default
  // square.
  if ((kind == "Sprite" || kind == "Image") && param.starts_with('#')) {
    if (Ref<SpriteFrame> frame = spriteFrame(param)) return frame->size;
  } else if (kind == "Fnt") {
    Value payload = json::parse(urlDecode(param));
    Size size = measureText(payload["str"].text(), {.font = payload["file"].text()});
    return {size.width * scale, size.height * scale};
  }
  return {kMissingSide, kMissingSide};
}

bool isDesktopOrIos() { return Native::current().platform() != "android"; }

}  // namespace

std::string VornDWrapHtmlTagByStyle(const Value& text, const Value& style) {
  std::string result = text.text();
  if (!style.isTable()) return result;
  for (const Tag& tag : allTags(style)) result = tag.around(result);
  return result;
}

// Covers only font, underline, italics and bold. Strokes, shadows and clicks in the style are left
// out, and so is the font's height.
TagPair VornDGetOpenAndCloseTag(const Value& style) {
  TagPair pair;
  if (!style.isTable()) return pair;
  std::vector<Tag> tags = plainTags(style);
  if (auto font = fontTag(style, false)) tags.insert(tags.begin(), *font);
  // Each turn puts a tag outside the earlier ones. With a colour, `u` and `b`, the opening half is
  // b, u, font and the closing half font, u, b.
  for (const Tag& tag : tags) pair = {tag.open() + pair.open, pair.close + tag.close()};
  return pair;
}

std::string VornDWrapReplaceTag(const Table& data) {
  std::string param = data["param"].text();
  std::string kind = data["custom"].isNothing() ? "Sprite" : data["custom"].text();
  std::string name = data["name"].isNothing() ? "img1" : data["name"].text();
  double scale = data["scale"].num();
  Value width = data["width"], height = data["height"];
  // Measures the content only if both sides are missing. If just one is given, the other becomes
  // kMissingSide: a width of 50 goes with a height of 20.
  if (width.isNothing() && height.isNothing()) {
    Size size = naturalSize(kind, param, scale);
    width = size.width;
    height = size.height;
  }
  char scaleText[32];
  std::snprintf(scaleText, sizeof scaleText, "%.6f", scale);
  Tag tag("replace");
  tag.with("param", param)
      .with("name", name)
      .with("width", whole(width.num(kMissingSide)))
      .with("height", whole(height.num(kMissingSide)))
      .with("custom", kind)
      .with("offsety", whole(data["offsety"]))
      .with("scale", scaleText);
  std::string open = tag.open();
  // Takes the closing bracket off again so that two more attributes can follow, which have blanks
  // around their equals signs. The blank after `scale` separates them from it.
  open.pop_back();
  return open + "offsetcx = \"" + whole(data["offsetcx"]) + "\" offsetcy = \"" +
         whole(data["offsetcy"]) + "\"></replace>";
}

// ---- colours

std::string VornDgetHexColorStrFromInt(int value) {
  // 0xff8000 splits into 255, 128 and 0 and gives #ff8000. Bits above the lowest 24 are dropped.
  return VornDRGB2HtmlColor(
      {std::uint8_t(value >> 16), std::uint8_t(value >> 8), std::uint8_t(value)});
}

std::string VornDRGB2HtmlColor(Color color) {
  char text[8];
  std::snprintf(text, sizeof text, "#%02x%02x%02x", color.r, color.g, color.b);
  return text;
}

Color VornDHtmlColor2RGB(std::string_view text) {
  Color color;
  if (text.empty()) return color;
  auto digit = [](char c) {
    if (c >= '0' && c <= '9') return c - '0';
    c |= 0x20;
    return c >= 'a' && c <= 'f' ? c - 'a' + 10 : -1;
  };
  // Six hexadecimal digits in a row are a colour, and the last colour in the text counts. Digits
  // that are left over at the end of a row are ignored.
  bool isFound = false;
  int count = 0;
  unsigned bits = 0;
  for (char c : text) {
    int d = digit(c);
    // In #ff8000cc the # resets the row, ff8000 fills it and gives 255, 128 and 0, and cc is left
    // over. Without a full row the default Color is returned.
    count = d < 0 ? 0 : count + 1;
    bits = d < 0 ? 0 : bits << 4 | unsigned(d);
    if (count < 6) continue;
    color = {std::uint8_t(bits >> 16), std::uint8_t(bits >> 8), std::uint8_t(bits)};
    isFound = true;
    count = 0;
    bits = 0;
  }
  if (!isFound) logError("no colour: " + std::string(text));
  return color;
}

// ---- a whole text in one style

std::string VornDFormatHtml(std::string_view html, std::string_view openTag,
                            std::string_view closeTag) {
  if (html.empty() || openTag.empty() || closeTag.empty()) return {};
  // This check decides whether the tags go around each plain stretch separately or once around
  // everything, including elements in the text.
  if (!isBuildVersionGreaterThanKingWar()) return VorndWrapPlainText(html, openTag, closeTag);
  return std::string(openTag).append(html).append(closeTag);
}

// Puts the tags around text outside elements and copies each outermost element unchanged with its
// content. If opening and closing tags don't balance, the whole result is empty, including the
// parts already copied.
std::string VorndWrapPlainText(std::string_view html, std::string_view openTag,
                               std::string_view closeTag) {
  if (html.empty() || openTag.empty() || closeTag.empty()) return {};
  auto refuse = [&] {
    logNote("not proper html format " + std::string(html));
    return std::string();
  };
  std::string out;
  std::size_t at = 0;
  while (at < html.size()) {
    std::size_t tag = std::min(html.find('<', at), html.size());
    if (tag > at) out.append(openTag).append(html.substr(at, tag - at)).append(closeTag);
    // Copies one element with its content.
    at = tag;
    // Counts open elements without comparing their names. A tag that closes itself counts as
    // opened too, so without a separate closing tag the text is refused.
    int depth = 0;
    while (at < html.size()) {
      std::size_t next = html.find('<', at);
      if (next == html.npos) return refuse();
      bool isClosing = html.substr(next).starts_with("</");
      std::size_t end = html.find('>', next + 1);
      if (end == html.npos || (isClosing && depth == 0)) return refuse();
      depth += isClosing ? -1 : 1;
      at = end + 1;
      if (depth == 0) break;
    }
    if (depth > 0) return refuse();
    out.append(html.substr(tag, at - tag));
  }
  return out;
}

void VornDFormatLabelHtmlDisplay(Text& label, std::string_view text) {
  label.setColor({255, 255, 255});
  std::string open = "<font color=\"" + VornDRGB2HtmlColor(label.textColor()) + "\">";
  label.setMarkup(true);
  label.setText(VornDFormatHtml(text, open, "</font>"));
}

// ---- settings of effects

Utf8Check VornDIsUtf8String(std::string_view text) {
  for (std::size_t at = 0; at < text.size();) {
    std::size_t length = utf8::sequence(text, at);
    // The position counts from 1, as 0 stands for correct text: a bad byte after "ab" gives 3.
    if (length == 0) return {false, int(at) + 1};
    at += length;
  }
  return {true, 0};
}

Table VornDGetOutlineCfg(std::string_view color, double size) {
  return {{"color", color}, {"size", size}};
}

// Android measures strokes and blurs in other units than iOS and the desktop.
Table VornDGetStrokeCfg(double size) {
  return {{"color", "#000000"}, {"size", size * (isDesktopOrIos() ? 4 : 1)}};
}

ShadowParam VornDGetShadowParam(Color color, double blur, double x, double y) {
  // A blur of 2 becomes 10, or 10.01 on Android, where even a blur of 0 stays above zero.
  return {color, isDesktopOrIos() ? blur * 5 : 0.01 + blur * 5, x, y};
}

// Expects the blur before conversion; one taken from VornDGetShadowParam would be multiplied by
// five twice.
void VornDShowShadow(Text& label, Color color, Point offset, double blur) {
  ShadowParam shadow = VornDGetShadowParam(color, blur, offset.x, offset.y);
  label.setShadow(shadow.color, {shadow.x, shadow.y}, shadow.blur);
}

void VornDHideEffect(Text& label) { label.clearEffects(); }

// The flag later becomes a tag of its own through plainTags, the face an attribute of the font
// tag.
Table VornDWrapBoldFontStyle(Table style) {
  if (Native::current().platform() == "android") {
    style.set("bold", 1);
  } else {
    style.set("face", "NotoSerif-Bold");
  }
  return style;
}

Color gHex2Color(std::string_view hex) { return VornDHtmlColor2RGB(hex); }
