// Marks that keep short pieces of text in place when the layout runs from right to left: numbers
// beside words, times, a multiplication sign. (The mark that labels add by themselves is the
// TextDirectionMark of engine/text/text.h.)
#pragma once

#include <string>
#include <string_view>

#include "app/common/language/language.h"
#include "engine/base/value.h"

namespace TextDirectionMarkStr {
inline constexpr std::string_view None = "", LRM = "\u200E", RLM = "\u200F", ALM = "\u061C",
                                  RLO = "\u202E", LRO = "\u202D";
}  // namespace TextDirectionMarkStr

namespace TextFontTypeStr {
inline constexpr std::string_view System = "system", Default = "default";
}  // namespace TextFontTypeStr

// Add direction marks to a text when the current language reads from right to left.
Value _p(const Value& str);   // for a time at the start of a line
Value _q(const Value& str);   // for a short text before a number or a name
Value _pq(const Value& str);  // around a sentence that reads from left to right

template <class T>
concept TextLike = std::is_convertible_v<T, std::string_view>;
template <TextLike T>
std::string _p(const T& str) {
  return _p(Value(std::string_view(str))).text();
}
template <TextLike T>
std::string _q(const T& str) {
  return _q(Value(std::string_view(str))).text();
}
template <TextLike T>
std::string _pq(const T& str) {
  return _pq(Value(std::string_view(str))).text();
}
