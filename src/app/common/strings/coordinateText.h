// Places on the map that players write into their texts.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

// "18:00" is no place.
bool isTimeOfDay(std::string_view numbers);
// The text, as many characters long, with its places as Latin keyboards write them: a Persian one
// writes ۳۷۹, a Chinese one a wide colon, a Russian one the letters х and у.
std::string asOnLatinKeyboard(std::string_view text);
// The text with its words blotted out, as long as before: "Attack 2 farms at X:3 Y:4" names no
// kingdom 2, and "max 5 marches, army 300" no place.
std::string blotWords(std::string_view text);

struct WrittenCoordinate {
  int x = 0, y = 0;
  std::optional<int> tkid = {};  // the kingdom, where one is named
};
// All that stand in the text in the first form that it holds: "K:12 X:3 Y:4", "K:12 Y:4 X:3",
// "3:4", "X:3 Y:4" or "Y:4 X:3", in that order. They are kept within the limits.
std::vector<WrittenCoordinate> VornDGetCoordinateFromText(std::string_view text,
                                                          std::optional<int> limitX = {},
                                                          std::optional<int> limitY = {});
