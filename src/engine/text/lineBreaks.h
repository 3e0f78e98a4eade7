// Where the lines of a text may end, as its language wants it: Thai by its dictionary, Chinese by
// its rules, Japanese and Korean between phrases.
#pragma once

#include <string_view>
#include <vector>

// A flag for each byte, and one for the end: whether a line may begin there.
void findBreaks(std::string_view text, std::vector<char>& breaks);
