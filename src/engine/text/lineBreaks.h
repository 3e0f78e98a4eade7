// Where the lines of a text may end, depending on its language: in Thai by a dictionary, in Chinese
// by its own rules, in Japanese and Korean between phrases.
#pragma once

#include <cstddef>
#include <string_view>
#include <vector>

// Sets a flag for each byte of the text, and one for its end: whether a line may begin there.
void findBreaks(std::string_view text, std::vector<char>& breaks);
// For a phrase that is longer than the line: returns the last place up to `latest` where the script
// allows a break, or 0 when there is none. The place is never before a full stop.
std::size_t breakWithinPhrase(std::string_view text, std::size_t latest);
