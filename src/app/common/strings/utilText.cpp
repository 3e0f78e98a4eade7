/*
 * Turns values into texts and takes texts apart. `string::format` measures each directive with
 * `flagsLength` and prints it through `formatOne`, which relies on getting only letters from
 * `kDirectives`. The functions for prefixes, suffixes and splitting build a TextPattern from their
 * argument, so special characters in it have their special meaning. `loadLanguage` fills the table
 * in which `_s` looks up its keys, and `_s` passes the text on to `string::format` if there are
 * arguments.
 */
#include "app/common/strings/utilText.h"

#include <cstdio>

#include "app/common/strings/ascii.h"
#include "app/common/strings/textPattern.h"
#include "engine/system/files.h"
#include "engine/system/json.h"
#include "engine/system/native.h"

std::string tostring(const Value& value) {
  switch (value.kind()) {
    case Value::Kind::Nothing:
      return "nil";
    case Value::Kind::Bool:
      return value.isTrue() ? "true" : "false";
    case Value::Kind::Number:
    case Value::Kind::Text:
      return value.text();
    case Value::Kind::Function:
      return "function";
    default:
      break;
  }
  char text[40];
  if (value.isTable()) {
    std::snprintf(text, sizeof text, "table: %p", value.table().identity());
  } else {
    std::snprintf(text, sizeof text, "object: %p", static_cast<void*>(value.object()));
  }
  return text;
}

namespace {

constexpr std::size_t kLongestDirective = 12;  // %-+08.99f and the like
constexpr std::string_view kDirectives = "diuxXoceEfgGs%";

// Prints twice: the first call only measures, the second writes. The extra byte is for the null
// that snprintf appends, and is removed again. The directive must fit T, as the compiler can't
// check a format that is built at run time.
template <class T>
std::string print(const std::string& directive, T value) {
  int size = std::snprintf(nullptr, 0, directive.c_str(), value);
  std::string text(std::size_t(size) + 1, '\0');
  std::snprintf(text.data(), text.size(), directive.c_str(), value);
  text.pop_back();
  return text;
}

// Casting a double outside the range of long long, about ±9.22e18, is undefined, so such numbers
// become 0. NaN does too, because both comparisons are false for it.
long long wholePart(double number) {
  constexpr double kLimit = 9.2e18;
  return number > -kLimit && number < kLimit ? (long long)number : 0;
}

// The length of the flags, width and precision that follow a %; npos if the text ends there.
std::size_t flagsLength(std::string_view rest) {
  // For "5.2f" the width ends at 1, the point and one digit follow, and the result is 3, the index
  // of "f". Width and precision take at most two digits each. With a third, the result is the
  // index of that digit, which the caller rejects because it is no directive letter.
  std::size_t at = rest.find_first_not_of("-+ #0");
  for (int part = 0; part < 2 && at != rest.npos; ++part) {  // width, then precision
    if (part == 1) {
      if (rest[at] != '.') return at;
      ++at;
    }
    for (int digits = 0; digits < 2 && at < rest.size() && ascii::isDigit(rest[at]); ++digits) ++at;
    if (at >= rest.size()) return rest.npos;
  }
  return at;
}

// The integer directives get "ll" to fit the long long from `wholePart`. %c ignores its flags, and
// %s is the one directive that reaches the default.
std::string formatOne(const std::string& flags, char letter, const Value& value) {
  switch (letter) {
    case 'd':
    case 'i':
      return print("%" + flags + "lld", wholePart(value.num()));
    case 'u':
    case 'x':
    case 'X':
    case 'o':
      return print("%" + flags + "ll" + letter, wholePart(value.num()));
    case 'c':
      return std::string(1, char(value.integer()));
    case 'e':
    case 'E':
    case 'f':
    case 'g':
    case 'G':
      return print("%" + flags + letter, value.num());
    default:
      return print("%" + flags + "s", tostring(value).c_str());
  }
}

}  // namespace

std::string string::format(std::string_view format, const Args& args) {
  std::string text;
  std::size_t next = 0;
  for (std::size_t at = 0; at < format.size(); ++at) {
    std::size_t sign = format.find('%', at);
    // If no % is left, sign - at exceeds the remaining length, and substr takes all the rest.
    text += format.substr(at, sign - at);
    if (sign == format.npos) break;
    std::string_view rest = format.substr(sign + 1);
    std::size_t length = flagsLength(rest);
    at = sign;
    // npos is above the limit as well, so a text that ends within a directive stops here before
    // rest[length] is read. Anything that isn't a directive is kept: in "5%, ok" the % is added
    // here and ", ok" in the next round.
    if (length >= kLongestDirective || kDirectives.find(rest[length]) == kDirectives.npos) {
      text += '%';
      continue;
    }
    at += length + 1;
    // %% takes no argument, so `next` advances only for the other directives.
    text += rest[length] == '%'
                ? "%"
                : formatOne(std::string(rest.substr(0, length)), rest[length], args[next++]);
  }
  return text;
}

bool string::startwith(const Value& str, const Value& startStr, bool ignorCase) {
  if (!str.isText() || !startStr.isText()) return false;
  if (ignorCase) {
    return startwith(ascii::lowered(str.view()), ascii::lowered(startStr.view()), false);
  }
  return TextPattern("^" + startStr.text()).find(str.view()).has_value();
}

bool string::endwith(const Value& str, const Value& endStr, bool ignorCase) {
  if (!str.isText() || !endStr.isText()) return false;
  if (ignorCase) return endwith(ascii::lowered(str.view()), ascii::lowered(endStr.view()), false);
  return TextPattern(endStr.text() + "$").find(str.view()).has_value();
}

std::string string::lcfirst(std::string_view str) {
  std::string text(str);
  if (!text.empty()) text[0] = ascii::toLower(text[0]);
  return text;
}

std::optional<string::Halves> string::splitlast(std::string_view str, std::string_view sp) {
  // The first (.*) takes as much as it can, so the separator matches as late as possible: "a.b.c"
  // with "%." gives "a.b" and "c". Captures inside `sp` come between these two, so front and back
  // are still the halves.
  std::string pattern = "^(.*)" + std::string(sp) + "(.*)$";
  auto match = TextPattern(pattern).find(str);
  if (!match || match->captures.front().empty() || match->captures.back().empty()) {
    return std::nullopt;
  }
  return Halves{std::string(match->captures.front()), std::string(match->captures.back())};
}

std::optional<string::Range> string::findlast(std::string_view str, std::string_view subStr) {
  if (subStr.empty()) return std::nullopt;
  TextPattern pattern(subStr);
  std::optional<Range> last;
  int length = int(subStr.size());
  // The search goes on behind the whole match, so matches don't overlap: "aa" in "aaa" is found at
  // 1 to 2 only.
  for (auto match = pattern.find(str); match;
       match = pattern.find(str, match->begin + subStr.size())) {
    last = Range{int(match->begin) + 1, int(match->begin) + length};
  }
  return last;
}

// An empty text passes, since it has no byte that could fail.
bool string::isalnum(const Value& str) {
  if (!str.isText()) return false;
  for (char c : str.view())
    if (!ascii::isLetterOrDigit(c)) return false;
  return true;
}

Value util::split(const Value& str, const Value& delimiter) {
  std::string_view text = str.view();
  if (text.empty() || !delimiter.isText()) return {};
  TextPattern pattern(delimiter.view());
  Table pieces;
  std::size_t piece = 0, from = 0;
  while (auto match = pattern.find(text, from)) {
    from = match->end;
    // The search moves on by one byte while `piece` stays: "%d*" matches emptily before "a" and
    // "b" of "ab1c", yet "ab" remains one piece.
    if (match->begin == match->end) {  // an empty match doesn't split the text
      ++from;
      continue;
    }
    pieces.push(text.substr(piece, match->begin - piece));
    piece = match->end;
  }
  pieces.push(text.substr(piece));
  return pieces;
}

Value util::splitNum(const Value& str, const Value& delimiter) {
  Value pieces = split(str, delimiter);
  if (!pieces.isTable()) return {};
  Table numbers;
  for (const Value& piece : pieces.table().values()) numbers.push(parseNumber(piece.view()));
  return numbers;
}

// Positions count from 1: "a7b" gives a single entry at 2 with the value 7.
Table util::string2number(std::string_view str) {
  Table digits;
  for (std::size_t i = 0; i < str.size(); ++i)
    if (ascii::isDigit(str[i])) digits.set(i + 1, str[i] - '0');
  return digits;
}

Table& util::langStrings() {
  // Never deleted, so references to the table stay valid until the process ends.
  static auto* texts = new Table;
  return *texts;
}

void util::loadLanguage(std::string_view path, std::string_view language,
                        std::string_view fallback) {
  if (path.empty()) return;
  std::string chosen(language.empty() ? Native::current().language() : language);
  // For the path "ui" and the language "de" this tries "ui_de.json" and then "ui_default.json".
  // The fallback brings its own underscore. The first file that holds a table replaces all current
  // texts.
  for (const std::string& ending : {"_" + chosen, std::string(fallback)}) {
    std::optional<std::string> text = files::read(std::string(path) + ending + ".json");
    Value texts = text ? json::parse(*text) : Value();
    if (!texts.isTable()) continue;
    langStrings() = texts.table();
    return;
  }
}

std::string _s(const Value& key, const Args& args) {
  Value text = util::langStrings()[key.text()];
  std::string format = text.isText() ? text.text() : key.text();
  // Unless the first argument is true, the text is returned as it stands, with its directives, %%
  // included, unreplaced.
  return args[0].isTrue() ? string::format(format, args) : format;
}
