// Map coordinates in texts that players write.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

// The text with its words blotted out by "_", so that "Attack 2 farms at X:3 Y:4" names no kingdom
// 2, and "max 5 marches, army 300" no coordinates. Keeps the length in bytes.
std::string blotWords(std::string_view text);

struct WrittenCoordinate {
  int x = 0, y = 0;
  std::optional<int> tkid = {};  // the kingdom, where one is named
};
// The coordinates in the text, clamped to the limits. Only the first of these forms that occurs in
// the text is used: "K:12 X:3 Y:4", "K:12 Y:4 X:3", "3:4", "X:3 Y:4", "Y:4 X:3".
std::vector<WrittenCoordinate> VornDGetCoordinateFromText(std::string_view text,
                                                          std::optional<int> limitX = {},
                                                          std::optional<int> limitY = {});
