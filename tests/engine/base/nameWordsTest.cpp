/*
 * Checks which patterns fit a name, reported by number in the order of adding.
 */
#include <gtest/gtest.h>

#include "engine/base/nameWords.h"

TEST(NamePatternsTest, FindsAllThatFitInTheirOrder) {
  NamePatterns patterns;
  // Spaces separate alternatives and `+` joins words that must all fit: "btnRed2" fits number 3
  // through "red" alone.
  const char* all[] = {"*",          "btn",       "btn+green", "green+btn red", "gre*+btn",
                       "*kuang btn", "btn btn+*", "#",         "blue+*"};
  for (int i = 0; i < int(std::size(all)); ++i) patterns.add(all[i], i);
  const std::pair<const char*, std::vector<int>> cases[] = {
      {"common_btn_Green", {0, 1, 2, 3, 4, 5, 6}},
      {"btnRed2", {0, 1, 3, 5, 6}},
      {"pinzhikuang", {0, 5}},
      {"1042", {0, 7}},
      {"blue", {0, 8}}};
  for (const auto& [name, numbers] : cases)
    EXPECT_EQ(patterns.fitting(NameWords(name)), numbers) << name;
}
