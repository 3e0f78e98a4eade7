/*
 * Checks and decodes UTF-8 strictly: sequence() measures a well-formed sequence, and nextOther()
 * relies on that length to read its bytes without further checks.
 */
#include "engine/base/utf8.h"

namespace utf8 {

std::size_t sequence(std::string_view text, std::size_t at) {
  auto byte = [&](std::size_t i) {
    // Past the end this gives 0, which is no continuation byte, so a sequence that is cut off
    // counts as invalid.
    return at + i < text.size() ? static_cast<unsigned char>(text[at + i]) : 0u;
  };
  auto follows = [&](std::size_t i) { return (byte(i) & 0xC0) == 0x80; };
  unsigned a = byte(0), b = byte(1);
  if (at >= text.size()) return 0;
  if (a < 0x80) return 1;
  if (a < 0xC2 || a > 0xF4 || !follows(1)) return 0;
  if (a < 0xE0) return 2;
  if (a < 0xF0) {
    // Overlong forms and surrogates are invalid.
    if ((a == 0xE0 && b < 0xA0) || (a == 0xED && b >= 0xA0)) return 0;
    return follows(2) ? 3 : 0;
  }
  if ((a == 0xF0 && b < 0x90) || (a == 0xF4 && b >= 0x90)) return 0;
  return follows(2) && follows(3) ? 4 : 0;
}

char32_t nextOther(std::string_view text, std::size_t& at) {
  std::size_t length = sequence(text, at);
  if (length == 0) {
    ++at;
    return kReplacement;
  }
  char32_t c = static_cast<unsigned char>(text[at]);
  // Drops the length marks: two bytes keep 5 bits, so C3 A9 gives 3 << 6 | 0x29 = 0xE9.
  if (length > 1) c &= 0xFFu >> (length + 1);
  for (std::size_t i = 1; i < length; ++i) c = c << 6 | (text[at + i] & 0x3F);
  at += length;
  return c;
}

}  // namespace utf8
