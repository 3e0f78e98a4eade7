/*
 * Turns character positions into byte positions by stepping from one first byte to the next, using
 * the length that `characterBytes` reads from each. The bytes in between aren't looked at, so the
 * stepping has to begin at a character's start.
 */
#include "app/common/strings/util_utf8.h"

int characterBytes(char first) {
  unsigned char byte = (unsigned char)first;
  return byte >= 0xFC   ? 6
         : byte >= 0xF8 ? 5
         : byte >= 0xF0 ? 4
         : byte >= 0xE0 ? 3
         : byte >= 0xC0 ? 2
                        : 1;
}

int SubStringGetByteCount(std::string_view str, int index) {
  // `index` counts bytes here, not characters.
  return index >= 1 && index <= int(str.size()) ? characterBytes(str[index - 1]) : 0;
}

int SubStringGetTotalIndex(std::string_view str) {
  int count = 0;
  for (std::size_t at = 0; at < str.size(); at += characterBytes(str[at])) ++count;
  return count;
}

int SubStringGetTrueIndex(std::string_view str, int index) {
  std::size_t at = 0;
  for (int i = 1; i < index && at < str.size(); ++i) at += characterBytes(str[at]);
  // A character cut off at the text's end can lead past it, so the result is limited to size + 1.
  return int(std::min(at, str.size())) + 1;
}

std::string SubStringUTF8(std::string_view str, int startIndex, std::optional<int> endIndex) {
  int end = endIndex.value_or(-1);
  if (startIndex < 0 || end < 0) {
    int count = SubStringGetTotalIndex(str);
    // With 5 characters, -1 becomes -1 + 6 = 5, the last one.
    if (startIndex < 0) startIndex += count + 1;
    if (end < 0) end += count + 1;
  }
  int first = SubStringGetTrueIndex(str, startIndex), past = SubStringGetTrueIndex(str, end + 1);
  return past > first ? std::string(str.substr(first - 1, past - first)) : std::string();
}
