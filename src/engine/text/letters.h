// What a reader takes for one letter: also a letter with its marks, or an emoji of several parts.
#pragma once

#include <cstddef>
#include <string_view>

// The end of the letter that begins at that byte.
std::size_t letterEnd(std::string_view text, std::size_t at);
// The beginning of the letter that ends there.
std::size_t letterBegin(std::string_view text, std::size_t at);
