/*
 * Turns a label's source into plain text plus runs that say which style applies up to which byte.
 * One pass copies characters, replaces entities and reads tags. An opening tag copies the current
 * style, changes the copy and pushes it on a stack; a closing tag pops it. The run so far has to
 * end before the stack changes, because it takes its style from the top. What can't be read as a
 * tag or entity stays in the text as written.
 */
#include "engine/text/markup.h"

#include <cstdlib>

#include "engine/base/utf8.h"
#include "engine/base/value.h"

namespace {

bool isNameByte(char c) {
  return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '_';
}
bool isBlank(char c) { return c == ' ' || c == '\t' || c == '\n' || c == '\r'; }

void appendUtf8(std::string& out, char32_t c) {
  if (c < 0x80) {
    out += char(c);
  } else if (c < 0x800) {
    out += {char(0xC0 | c >> 6), char(0x80 | (c & 0x3F))};
  } else if (c < 0x10000) {
    out += {char(0xE0 | c >> 12), char(0x80 | (c >> 6 & 0x3F)), char(0x80 | (c & 0x3F))};
  } else {
    out += {char(0xF0 | c >> 18), char(0x80 | (c >> 12 & 0x3F)), char(0x80 | (c >> 6 & 0x3F)),
            char(0x80 | (c & 0x3F))};
  }
}

// Appends the character of the entity at `at`, or the "&" itself if no entity begins there.
void appendEntity(std::string& out, std::string_view source, std::size_t& at) {
  static constexpr std::pair<std::string_view, std::string_view> kNamed[] = {
      {"amp", "&"}, {"lt", "<"}, {"gt", ">"}, {"quot", "\""}, {"apos", "'"}, {"nbsp", "\u00A0"}};
  // The search covers ten bytes including the "&", so a stray one doesn't reach far ahead. For the
  // entity "lt" the semicolon is at 3, the name is the 2 bytes between, and `at` moves by 4.
  std::size_t end = source.substr(at, 10).find(';');
  std::string_view name = end == source.npos ? std::string_view() : source.substr(at + 1, end - 1);
  for (auto [known, character] : kNamed) {
    if (name != known) continue;
    out += character;
    at += end + 1;
    return;
  }
  if (name.size() > 1 && name[0] == '#') {
    bool isHex = name[1] == 'x';
    std::string digits(name.substr(isHex ? 2 : 1));
    char* rest = nullptr;
    unsigned long c = std::strtoul(digits.c_str(), &rest, isHex ? 16 : 10);
    // Zero, surrogates and numbers past the end of Unicode are refused, as are other characters
    // after the digits; the "&" then stays as text.
    if (rest && !*rest && c > 0 && c < 0x110000 && (c < 0xD800 || c > 0xDFFF)) {
      appendUtf8(out, char32_t(c));
      at += end + 1;
      return;
    }
  }
  out += '&';
  ++at;
}

// Names and values are views into the source, which has to outlive the tag. Of attributes given
// twice the first counts, and a missing one reads as empty.
struct Tag {
  std::string_view name;
  std::vector<std::pair<std::string_view, std::string_view>> attributes;
  bool isClosing = false;

  std::string_view operator[](std::string_view key) const {
    for (const auto& [name, value] : attributes)
      if (name == key) return value;
    return {};
  }
  double number(std::string_view key) const { return parseNumber((*this)[key]).value_or(0); }
};

// Reads the tag at `at` and moves `at` past it. Returns false when there is no tag.
bool readTag(std::string_view source, std::size_t& at, Tag& tag) {
  std::size_t i = at + 1;
  auto skipBlanks = [&] {
    while (i < source.size() && isBlank(source[i])) ++i;
  };
  auto readName = [&] {
    std::size_t begin = i;
    while (i < source.size() && isNameByte(source[i])) ++i;
    return source.substr(begin, i - begin);
  };
  tag = {};
  if (i < source.size() && source[i] == '/') {
    tag.isClosing = true;
    ++i;
  }
  tag.name = readName();
  if (tag.name.empty()) return false;
  for (;;) {
    skipBlanks();
    // The slash is skipped and not recorded, so a "br" tag reads the same with or without it.
    if (i < source.size() && source[i] == '/') ++i;
    if (i >= source.size()) return false;
    if (source[i] == '>') break;
    std::string_view name = readName(), value;
    if (name.empty()) return false;
    skipBlanks();
    if (i < source.size() && source[i] == '=') {
      ++i;
      skipBlanks();
      char quote = i < source.size() ? source[i] : 0;
      if (quote == '"' || quote == '\'') {
        std::size_t end = source.find(quote, i + 1);
        if (end == source.npos) return false;
        value = source.substr(i + 1, end - i - 1);
        i = end + 1;
      } else {
        std::size_t begin = i;
        while (i < source.size() && !isBlank(source[i]) && source[i] != '>') ++i;
        value = source.substr(begin, i - begin);
      }
    }
    tag.attributes.push_back({name, value});
  }
  // `at` moves only here, on success. After a failure the caller still stands at the opening
  // bracket and copies it as text.
  at = i + 1;
  return true;
}

// Leaves `color` as it was when it returns false, so callers keep their default or inherited
// colour. "#FF8000" gives 255, 128 and 0.
bool readColor(std::string_view text, Color& color) {
  if (text.starts_with('#')) text.remove_prefix(1);
  if (text.size() != 6) return false;
  std::string digits(text);
  char* rest = nullptr;
  unsigned long bits = std::strtoul(digits.c_str(), &rest, 16);
  if (*rest) return false;
  color = {std::uint8_t(bits >> 16), std::uint8_t(bits >> 8), std::uint8_t(bits), 255};
  return true;
}

TextStroke readStroke(const Tag& tag) {
  TextStroke stroke;
  readColor(tag["color"], stroke.color);
  // Without a size the width is 1; a size that isn't a number gives 0.
  stroke.width = float(tag["size"].empty() ? 1 : tag.number("size"));
  return stroke;
}

class Parser {
 public:
  Parser(std::string_view source, Font& font) : source_(source), font_(font) {}

  std::unique_ptr<Markup> run() {
    auto markup = std::make_unique<Markup>();
    out_ = markup.get();
    out_->text.reserve(source_.size());
    out_->styles.emplace_back();
    // The bottom entry stands for text outside any tag. `close` never removes it, so
    // `open_.back()` exists from here on.
    open_.push_back({"", 0});
    std::size_t at = 0;
    while (at < source_.size()) {
      char c = source_[at];
      if (c == '&') {
        appendEntity(out_->text, source_, at);
      } else if (Tag tag; c == '<' && readTag(source_, at, tag)) {
        apply(tag);
      } else {
        out_->text += source_[at++];
      }
    }
    endRun();
    return markup;
  }

 private:
  struct Open {
    std::string_view name;
    std::uint16_t style;
  };

  // Adds nothing when no text came since the last run, so runs are never empty. With "b" around
  // the middle letter of "xyz", the runs end at 1, 2 and 3 with styles 0, 1 and 0.
  void endRun() {
    std::uint32_t end = std::uint32_t(out_->text.size());
    std::uint32_t begin = out_->runs.empty() ? 0 : out_->runs.back().end;
    if (end > begin) out_->runs.push_back({end, open_.back().style});
  }

  void apply(const Tag& tag) {
    if (tag.name == "br") {
      out_->text += '\n';
    } else if (tag.name == "replace") {
      if (!tag.isClosing) addBox(tag);
    } else if (tag.isClosing) {
      close(tag.name);
    } else {
      open(tag);
    }
  }

  void close(std::string_view name) {
    // Searches from the innermost tag and also drops those opened inside the one found: when "i"
    // is open within "b", closing "b" ends both. A later closing "i" finds nothing and is ignored.
    for (std::size_t i = open_.size(); i-- > 1;) {
      if (open_[i].name != name) continue;
      endRun();
      open_.resize(i);
      return;
    }
  }

  void open(const Tag& tag) {
    // Style numbers have 16 bits, so once 65536 styles exist, further opening tags change nothing.
    if (out_->styles.size() > 0xFFFF) return;
    MarkupStyle style = out_->styles[open_.back().style];
    if (tag.name == "font") {
      // `|=` keeps an inherited colour when this tag has none or an unreadable one.
      style.hasColor |= readColor(tag["color"], style.color);
      if (double size = tag.number("size"); size > 0) style.size = float(size);
      if (double height = tag.number("height"); height > 0) style.height = float(height);
      if (!tag["face"].empty()) style.font = &Font::named(tag["face"]);
    } else if (tag.name == "strike") {
      style.strike = readStroke(tag);
    } else if (tag.name == "outline" || tag.name == "stroke") {
      style.outline = readStroke(tag);
      if (tag.name == "stroke") style.outline.width /= 4;  // the size is in quarters of a point
    } else if (tag.name == "shadow") {
      TextStroke stroke = readStroke(tag);
      style.shadow = {stroke.color, float(tag.number("x")), float(tag.number("y")), 0};
    } else if (tag.name == "u") {
      style.isUnderlined = true;
    } else if (tag.name == "i") {
      style.isItalic = true;
    } else if (tag.name == "b") {
      style.font = &(style.font ? *style.font : font_).bolder();
    } else if (tag.name == "click") {
      style.link = int(out_->links.size());
      out_->links.push_back({std::string(tag["name"]), std::string(tag["custom"])});
    } else {
      // An unknown tag vanishes from the text and leaves the stack and the styles alone.
      return;
    }
    endRun();
    open_.push_back({tag.name, std::uint16_t(out_->styles.size())});
    out_->styles.push_back(style);
  }

  void addBox(const Tag& tag) {
    MarkupBox box;
    // Taken before the placeholder is appended, so it is the placeholder's own first byte.
    box.begin = std::uint32_t(out_->text.size());
    box.name = tag["name"];
    box.custom = tag["custom"];
    box.param = tag["param"];
    box.width = tag.number("width");
    box.height = tag.number("height");
    box.offsetY = tag.number("offsety");
    box.scale = tag.number("scale");
    box.offsetX = tag.number("offsetcx");
    box.offsetCenterY = tag.number("offsetcy");
    out_->boxes.push_back(std::move(box));
    out_->text += Markup::kBox;
  }

  std::string_view source_;
  Font& font_;
  Markup* out_ = nullptr;
  std::vector<Open> open_;
};

}  // namespace

std::unique_ptr<Markup> Markup::parse(std::string_view source, Font& font) {
  return Parser(source, font).run();
}
