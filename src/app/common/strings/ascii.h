// Classes of single bytes, independent of the device's language. Bytes above 127 belong to none of
// them.
#pragma once

#include <string>
#include <string_view>

namespace ascii {

constexpr bool isDigit(char c) { return c >= '0' && c <= '9'; }
constexpr bool isLower(char c) { return c >= 'a' && c <= 'z'; }
constexpr bool isUpper(char c) { return c >= 'A' && c <= 'Z'; }
constexpr bool isLetter(char c) { return isLower(c) || isUpper(c); }
constexpr bool isLetterOrDigit(char c) { return isLetter(c) || isDigit(c); }
constexpr bool isSpace(char c) { return c == ' ' || (c >= '\t' && c <= '\r'); }
constexpr bool isControl(char c) { return (c >= 0 && c < ' ') || c == 127; }
constexpr bool isPunctuation(char c) { return c > ' ' && c < 127 && !isLetterOrDigit(c); }
constexpr bool isHexDigit(char c) { return isDigit(c) || ((c | 32) >= 'a' && (c | 32) <= 'f'); }
constexpr char toLower(char c) { return isUpper(c) ? char(c + 32) : c; }
std::string lowered(std::string_view text);
// The text without the white space at its ends.
std::string_view trimmed(std::string_view text);

}  // namespace ascii
