// Texts: printf-like formatting of values, prefixes and suffixes, splitting, and a text table apart
// from the game's own (`_s`). All patterns here are TextPatterns.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/base/value.h"

// Any value as a reader of the log sees it: nil, true, 12, its text, "table: 0x…".
std::string tostring(const Value& value);

namespace string {

// Replaces the directives (%d, %5.2f, %s, …) with the arguments. A missing argument counts as
// nothing.
std::string format(std::string_view format, const Args& args);

// Whether the pattern matches at the text's start, or its end. False for anything but texts.
bool startwith(const Value& str, const Value& startStr, bool ignorCase = false);
bool endwith(const Value& str, const Value& endStr, bool ignorCase = false);
std::string lcfirst(std::string_view str);

struct Halves {
  std::string before, after;
};
// The text before and after the last match of the pattern; nothing if either is empty.
std::optional<Halves> splitlast(std::string_view str, std::string_view sp);

// The positions of the first and last byte, counted from 1.
struct Range {
  int first, last;
};
std::optional<Range> findlast(std::string_view str, std::string_view subStr);
// Whether all characters are ASCII letters or digits; false for an absent text.
bool isalnum(const Value& str);

}  // namespace string

namespace util {

// The pieces between the matches of the pattern, empty ones too, as a list. Nothing for an absent
// or empty text.
Value split(const Value& str, const Value& delimiter);
// Like `split`, but keeps only the pieces that are numbers, and returns them as numbers.
Value splitNum(const Value& str, const Value& delimiter);
// The value of each digit, at its position in the text. The positions of other bytes stay empty.
Table string2number(std::string_view str);

// The texts that `_s` finds by key.
Table& langStrings();
// Reads the text table `<path>_<language>.json`, or else `<path><fallback>.json`. If neither is
// valid, the current texts are kept.
void loadLanguage(std::string_view path, std::string_view language = {},
                  std::string_view fallback = "_default");

}  // namespace util

// The text of a key, or the key itself if it has none, formatted with the arguments if there are
// any.
std::string _s(const Value& key, const Args& args = {});
