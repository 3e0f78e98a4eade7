// Where the lines of a text may end, as its language wants it: Thai by its dictionary, Chinese and
// Japanese by their rules.
#pragma once

#include <string_view>
#include <vector>

// A flag for each byte, and one for the end: whether a line may begin there.
void findBreaks(std::string_view text, std::vector<char>& breaks);
