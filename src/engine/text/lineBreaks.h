// Where the lines of a text may end, as its language wants it: Thai by its dictionary, Chinese by
// its rules, Japanese and Korean between phrases.
#pragma once

#include <cstddef>
#include <string_view>
#include <vector>

// A flag for each byte, and one for the end: whether a line may begin there.
void findBreaks(std::string_view text, std::vector<char>& breaks);
// For a phrase that is longer than the line: the last place up to `latest` where the script lets it
// part, so that no line begins with a full stop; 0 without one.
std::size_t breakWithinPhrase(std::string_view text, std::size_t latest);
