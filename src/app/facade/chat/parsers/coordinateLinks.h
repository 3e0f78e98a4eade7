// Map coordinates that players write in their texts: "x:100 y:200", "12:34", "k:3 x:4 y:5". In the
// second edition the letter for the kingdom is S.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/base/value.h"

struct CoordinateMatch {
  std::size_t begin = 0, length = 0;  // in the text
  std::optional<long long> k = {};
  int x = 0, y = 0;  // limited to the map
};
// The first coordinate in the text, found in linear time. Forms with a kingdom take precedence over
// two bare numbers, and those over letters without a kingdom.
std::optional<CoordinateMatch> findCoordinate(std::string_view text);

namespace chatDataParser {

// The text with the first coordinate as a link named "coordinate".
std::string wrapTexCoord(const std::string& text);
// Reads the coordinate in the data of a link: {k, x, y}, the last two as texts. `k` may be missing.
// Returns an empty record if there is no coordinate.
Table parseCoordinate(std::string_view strCoordinate);

}  // namespace chatDataParser
