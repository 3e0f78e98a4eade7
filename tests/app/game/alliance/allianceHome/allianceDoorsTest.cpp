#include "gameTest.h"

using AllianceDoorsTest = GameTest;

// What is known shows all the same, and the rest is asked for again.
TEST_F(AllianceDoorsTest, WhoOnlyLooksAroundHearsOfNoLoss) {
  for (auto [edition, entry] : {std::pair{"kest", ""},
                                {"kest", "Alliance shop"},
                                {"kest", "Treasure house"},
                                {"zym", ""},
                                {"zym", "Gifts"}}) {
    SCOPED_TRACE(std::string(edition) + " " + entry);
    play({.edition = edition});
    if (!*entry) replies({.isLost = true});
    tap("alliance");
    step(1);
    replies({.isLost = true});
    if (*entry) tap(entry);
    step(31);
    EXPECT_FALSE(reads("No answer"));
    replies({});
  }
}
