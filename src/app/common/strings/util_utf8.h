// Texts in UTF-8 cut by characters. Positions count from 1; a character is as many bytes as its
// first one announces.
#pragma once

#include <optional>
#include <string>
#include <string_view>

// The length of the character that begins with that byte; 1 for a stray byte.
int characterBytes(char first);

int SubStringGetByteCount(std::string_view str, int index);
// How many characters the text has.
int SubStringGetTotalIndex(std::string_view str);
// Where a character's first byte stands.
int SubStringGetTrueIndex(std::string_view str, int index);
// Both ends included; negative positions count from the text's end.
std::string SubStringUTF8(std::string_view str, int startIndex, std::optional<int> endIndex = {});
