/*
 * Classifies and cuts up UTF-8 text. Some functions test a character for its script or for being
 * an emoji, others check a whole text or split it into characters, runs or pieces.
 * convertStringToArray feeds isMatchPerfectly, which applies the caller's test to each character,
 * and utf8_decode supplies the code point that isEmojiChar looks up in the ranges. No state is
 * kept between calls.
 */
#include <algorithm>
#include <cstdint>

#include "app/common/rules/serviceFunctions.h"
#include "app/common/strings/ascii.h"
#include "app/common/strings/utilText.h"
#include "app/common/strings/util_utf8.h"
#include "engine/base/log.h"
#include "engine/base/utf8.h"

namespace {

struct CodeRange {
  int first, last;
};
// Both ends of a range belong to it. The range from 0xD800 catches the surrogate halves that
// utf8_decode can return, and the last one counts every code point from 0x10000 up as an emoji.
constexpr CodeRange kEmoji[] = {
    {0x2000, 0x200F}, {0x2028, 0x202F},     {0x203C, 0x203C}, {0x2049, 0x2049}, {0x205F, 0x205F},
    {0x2065, 0x206F}, {0x2100, 0x214F},     {0x2300, 0x23FF}, {0x2600, 0x27BF}, {0x2900, 0x297F},
    {0x2B00, 0x2BFF}, {0x303D, 0x303D},     {0x3200, 0x32FF}, {0xD800, 0xDFFF}, {0xE000, 0xF8FF},
    {0xFE00, 0xFE0F}, {0x10000, INT32_MAX},
};

constexpr unsigned char kFirstContinuation = 0x80, kLastContinuation = 0xBF;

// Whether the text is one two-byte character whose first byte is from `first` to `last`.
bool isTwoByteLetter(std::string_view c, unsigned char first, unsigned char last) {
  if (c.size() != 2) return false;
  unsigned char lead = (unsigned char)c[0], next = (unsigned char)c[1];
  return lead >= first && lead <= last && next >= kFirstContinuation && next <= kLastContinuation;
}

}  // namespace

Table serviceFunctions::convertStringToArray(const Value& input) {
  // A number stays whole as the only item; it is not split into digits.
  if (input.isNumber()) return Table::list({input});
  Table characters;
  std::string_view text = input.view();
  // The first byte of a character tells its length, so the loop steps from one first byte to the
  // next. If the last character is cut short, substr returns just the bytes that are left.
  for (std::size_t at = 0; at < text.size(); at += characterBytes(text[at])) {
    characters.push(text.substr(at, characterBytes(text[at])));
  }
  return characters;
}

// Decodes only the first character and ignores what follows it. Text that is neither valid UTF-8
// nor a surrogate at its start gives nothing.
std::optional<int> serviceFunctions::utf8_decode(std::string_view s) {
  std::size_t at = 0;
  if (utf8::sequence(s, at)) return int(utf8::next(s, at));
  // Some keyboards encode an emoji as two surrogates of three bytes each.
  auto bits = [&](std::size_t i) { return (unsigned char)s[i] & 0x3F; };
  bool isSurrogate =
      s.size() >= 3 && s[0] == '\xED' && (s[1] & 0xE0) == 0xA0 && (s[2] & 0xC0) == 0x80;
  if (!isSurrogate) return std::nullopt;
  // For the bytes ED A0 BD, the low bits are 0x20 and 0x3D, so the result is 0xD000 + 0x800 + 0x3D
  // = 0xD83D.
  return 0xD000 | bits(1) << 6 | bits(2);
}

bool serviceFunctions::isEmojiCodePoint(int codePoint) {
  return std::any_of(std::begin(kEmoji), std::end(kEmoji), [=](CodeRange range) {
    return codePoint >= range.first && codePoint <= range.last;
  });
}

bool serviceFunctions::isEmojiChar(const Value& c) {
  std::optional<int> codePoint = utf8_decode(c.view());
  return codePoint && isEmojiCodePoint(*codePoint);
}

// One letter anywhere in the text is enough, whereas isArAlphabet and isTrAlphabet need exactly
// one character.
bool serviceFunctions::isEnAlphabet(const Value& c) {
  std::string_view text = c.view();
  return std::any_of(text.begin(), text.end(), ascii::isLetter);
}

bool serviceFunctions::isArAlphabet(const Value& c) {
  return isTwoByteLetter(c.view(), 0xD8, 0xDB);  // U+0600 to U+06FF
}

bool serviceFunctions::isTrAlphabet(const Value& c) {
  if (c.view().empty()) logError("serviceFunctions.isTrAlphabet: c = " + tostring(c));
  return isTwoByteLetter(c.view(), 0xC3, 0xC5);  // U+00C0 to U+017F
}

std::optional<std::string> serviceFunctions::isMatchPerfectly(
    const Value& str, const Fn<bool(const std::string&)>& matchFun) {
  if (str.view().empty() || !matchFun) return std::nullopt;
  for (const Value& c : convertStringToArray(str).values())
    if (!matchFun(c.text())) return std::nullopt;
  return str.text();
}

std::optional<std::string> serviceFunctions::isMatchEnAndNumPerfectly(const Value& str) {
  std::string_view text = str.view();
  // The test for empty text is needed because all_of is true for an empty range.
  if (text.empty() || !std::all_of(text.begin(), text.end(), ascii::isLetterOrDigit)) {
    return std::nullopt;
  }
  return str.text();
}

// Always true: only the server decides which names it accepts.
bool serviceFunctions::isMatchEnNumAndArPerfectly(const Value&) { return true; }

// Collects the runs of letters and digits and drops everything between them: "ab-12,c" gives ab,
// 12 and c.
Table serviceFunctions::formatStr2Table(std::string_view str) {
  Table runs;
  auto at = str.begin();
  while ((at = std::find_if(at, str.end(), ascii::isLetterOrDigit)) != str.end()) {
    auto end = std::find_if_not(at, str.end(), ascii::isLetterOrDigit);
    runs.push(std::string(at, end));
    at = end;
  }
  return runs;
}

serviceFunctions::Vague serviceFunctions::vagueCompare(const Value& comStr, const Value& origStr) {
  if (!comStr.isText() || !origStr.isText()) return Vague::Different;
  // Equality must be tested first, since equal texts also begin with each other. Texts that differ
  // only in case count as Begins, not Equal.
  if (comStr == origStr) return Vague::Equal;
  return ascii::lowered(origStr.view()).starts_with(ascii::lowered(comStr.view()))
             ? Vague::Begins
             : Vague::Different;
}

Table serviceFunctions::split(const Value& szFullString, std::string_view szSeparator) {
  Table pieces;
  if (!szFullString.isText()) return pieces;
  std::string_view rest = szFullString.view();
  std::size_t at;
  // An empty separator would be found at position 0 again and again without shortening the rest,
  // so the loop would never end.
  while (!szSeparator.empty() && (at = rest.find(szSeparator)) != rest.npos) {
    pieces.push(rest.substr(0, at));
    rest.remove_prefix(at + szSeparator.size());
  }
  // The rest is added even when empty: "a,,b" gives a, an empty piece and b, and "a," ends with an
  // empty piece.
  pieces.push(rest);
  return pieces;
}
