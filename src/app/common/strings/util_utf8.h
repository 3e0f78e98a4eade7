// Substrings of UTF-8 texts, by characters. Positions count from 1. The first byte of a character
// determines its length.
#pragma once

#include <optional>
#include <string>
#include <string_view>

// The length in bytes of the character that begins with `first`; 1 for a stray byte.
int characterBytes(char first);

int SubStringGetByteCount(std::string_view str, int index);
// How many characters the text has.
int SubStringGetTotalIndex(std::string_view str);
// The position of a character's first byte.
int SubStringGetTrueIndex(std::string_view str, int index);
// The characters from `startIndex` to `endIndex`, both included. Negative positions count from the
// end of the text.
std::string SubStringUTF8(std::string_view str, int startIndex, std::optional<int> endIndex = {});
