#include "app/common/strings/invisibleLetters.h"

#include <algorithm>

#include "engine/base/utf8.h"

namespace {

struct Letters {
  char32_t first, last;
};
constexpr Letters kInvisible[] = {
    {0x7F, 0x9F},     {0xAD, 0xAD},     {0x34F, 0x34F},   {0x61C, 0x61C},
    {0x115F, 0x1160}, {0x17B4, 0x17B5}, {0x180B, 0x180E}, {0x200B, 0x200B},
    {0x200E, 0x200F}, {0x2028, 0x202E}, {0x2060, 0x206F}, {0x2800, 0x2800},
    {0x3164, 0x3164}, {0xFEFF, 0xFEFF}, {0xFFA0, 0xFFA0}, {0xE0000, 0xE0FFF}};
// Invisible, but allowed after letters: some scripts need these to join or separate letters, and
// some emoji to join their parts.
constexpr char32_t kJoiners[] = {0x200C, 0x200D};

bool isInvisible(char32_t letter) {
  return std::ranges::any_of(
      kInvisible, [=](Letters hidden) { return letter >= hidden.first && letter <= hidden.last; });
}

}  // namespace

bool hasInvisibleLetters(std::string_view text) {
  char32_t before = 0;
  for (std::size_t at = 0; at < text.size();) {
    const char32_t letter = utf8::next(text, at);
    const bool isJoiner = std::ranges::count(kJoiners, letter) > 0;
    if (isInvisible(letter) || (isJoiner && before < 0x80)) return true;
    before = letter;
  }
  return false;
}
