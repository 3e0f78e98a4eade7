// Characters of a UTF-8 text.
#pragma once

#include <cstddef>
#include <string_view>

namespace utf8 {

constexpr char32_t kReplacement = 0xFFFD;

// The length in bytes of the well-formed sequence at that position, or 0.
std::size_t sequence(std::string_view text, std::size_t at);

// Returns the character at position `at` and moves `at` past it. A byte that begins no valid
// sequence gives the replacement character. Use `next` instead: it is quicker for ASCII.
char32_t nextOther(std::string_view text, std::size_t& at);
inline char32_t next(std::string_view text, std::size_t& at) {
  unsigned char first = static_cast<unsigned char>(text[at]);
  return first < 0x80 ? ++at, char32_t(first) : nextOther(text, at);
}

}  // namespace utf8
