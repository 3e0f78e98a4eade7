// Places on the map that players write into their texts: "x:100 y:200", "12:34", "k:3 x:4 y:5". In
// the second edition the letter of the kingdom is S.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/base/value.h"

struct CoordinateMatch {
  std::size_t begin = 0, length = 0;  // in the text
  std::optional<long long> k = {};
  int x = 0, y = 0;  // on the map
};
// The first one, in time that grows with the text's length alone. Forms with a kingdom win over two
// bare numbers, and these over letters without a kingdom.
std::optional<CoordinateMatch> findCoordinate(std::string_view text);

namespace chatDataParser {

// The text with the first coordinate as a link named "coordinate".
std::string wrapTexCoord(const std::string& text);
// What such a link carries: {k, x, y}, the last two as texts; each may be missing.
Table parseCoordinate(std::string_view strCoordinate);

}  // namespace chatDataParser
