// Letters as a reader sees them. One may consist of several characters: a letter with its marks, or
// an emoji of several parts.
#pragma once

#include <cstddef>
#include <string_view>

// The end of the letter that begins at that byte.
std::size_t letterEnd(std::string_view text, std::size_t at);
// The beginning of the letter that ends at that byte.
std::size_t letterBegin(std::string_view text, std::size_t at);
