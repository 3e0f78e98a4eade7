/*
 * Checks that whole amounts are rounded down or up without letting a floating-point error count,
 * so that 29.0 / 50 * 100 gives 58 and not 57.
 */
#include <gtest/gtest.h>

#include "app/common/rules/wholeAmounts.h"

TEST(WholeAmountsTest, ASharesFractionNeitherTakesNorCostsAUnit) {
  EXPECT_EQ(wholeBelow(10000 * (1 + 0.13)), 11300);
  EXPECT_EQ(wholeBelow(29.0 / 50 * 100), 58);
  EXPECT_EQ(wholeBelow(987654321000.0 * (1 + 0.1 + 0.2)), 1283950617300);
  EXPECT_EQ(wholeAbove(100 * (1 - 0.45)), 55);
  EXPECT_EQ(wholeAbove(1000 * (1 - 0.18)), 820);
  // Fractions that aren't rounding errors count.
  EXPECT_EQ(wholeBelow(10.999), 10);
  EXPECT_EQ(wholeAbove(10.001), 11);
}
