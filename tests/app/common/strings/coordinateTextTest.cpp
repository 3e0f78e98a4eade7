/*
 * Checks which places VornDGetCoordinateFromText reads out of free text. Each case pairs a text
 * with the places expected, in order, and one loop runs them all. With letters, x and y may stand
 * in either order, and a repeated place counts once.
 */
#include <gtest/gtest.h>

#include "app/common/strings/coordinateText.h"

TEST(CoordinateText, FindsPlacesInWhatPlayersWrite) {
  using Found = std::vector<WrittenCoordinate>;
  struct {
    const char* text;
    Found found;
  } cases[] = {{"K:12 X:345 Y:678", {{345, 678, 12}}},
               {"k12 y5 x7", {{7, 5, 12}}},
               {"meet at 500:600", {{500, 600}}},
               {"12:30:45", {}},
               {"18:00, at 500:600", {{18, 0}, {500, 600}}},
               {"12:30: X 5 Y 6", {{12, 30}}},
               {"X:10 Y:20 or y 20 x 10", {{10, 20}}},
               {"y 20 x 10", {{10, 20}}},
               {"K1 X2 Y3, 4:5", {{2, 3, 1}}},
               {"Kill x 5 y 6", {{5, 6}}},
               {"Attack 2 farms at X:396 Y:410", {{396, 410}}},
               {"Büyük 2 maden X:396 Y:410", {{396, 410}}},
               {"前往X:396 Y:410", {{396, 410}}},
               {"наX:396 Y:410", {{396, 410}}},
               {"X:5 by the river, Y:6", {{5, 6}}},
               {"Max 5 marches, army 300", {}},
               {"1:2 and 3 : 4", {{1, 2}, {3, 4}}},
               {"X:5000 Y:99999999999999999999", {{1200, 1200}}},
               {"hello", {}}};
  for (auto& c : cases) {
    // 1200 is the limit for both coordinates: 5000 and a number too large for 64 bits both come
    // out as 1200.
    Found found = VornDGetCoordinateFromText(c.text, 1200, 1200);
    // Stops the test on a wrong count, since the loop below uses the same index for both lists.
    ASSERT_EQ(found.size(), c.found.size()) << c.text;
    for (std::size_t i = 0; i < found.size(); ++i)
      EXPECT_TRUE(found[i].x == c.found[i].x && found[i].y == c.found[i].y &&
                  found[i].tkid == c.found[i].tkid)
          << c.text;
  }
}
