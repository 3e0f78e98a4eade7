/*
 * Checks that listed words are masked with one star for each byte, from left to right. Fixed cases
 * show the rules, a plain search over generated text confirms them, and the last test goes through
 * MsgParser.
 */
#include <gtest/gtest.h>

#include "app/common/strings/MsgParser.h"
#include "app/common/strings/wordFilter.h"

// Of words that begin at the same place the longest wins, whatever their order in the list: abcdx
// loses four bytes, abcx just ab. The one-byte word a is masked only where no letter touches it,
// so bad stays.
TEST(WordFilter, MasksEachByteOfAWord) {
  struct Case {
    std::vector<std::string> words;
    const char* text;
    const char* masked;
  } cases[] = {
      {{"ab"}, "cabd", "c**d"},
      {{"ab", "abcd"}, "abcdx abcx", "****x **cx"},
      {{"abcd", "ab"}, "abc", "**c"},
      {{"abab"}, "ababab", "****ab"},
      {{"ab", "Ab"}, "aB Ab", "aB **"},
      {{"đụă"}, "xđụăx", "x*******x"},
      {{"", "ab"}, "", ""},
      {{}, "abc", "abc"},
      {{"a"}, "a", "*"},
      {{"a"}, "bad", "bad"},
      {{"a"}, "x a a y", "x * a y"},
      {{"a"}, "a a a a", "* * a *"},
      {{"a"}, "a.", "*."},
      {{"a"}, "a", "*"},
      {{"a"}, "aé a", "aé *"},
      {{"a", "b"}, "a b", "* *"},
      {{"."}, "....", "**.*"},
  };
  for (auto& c : cases) EXPECT_EQ(WordFilter(c.words).mask(c.text), c.masked) << c.text;
}

TEST(WordFilter, FindsWhatASlowSearchFinds) {
  std::vector<std::string> words;
  unsigned state = 1;
  auto next = [&](unsigned below) {
    return (state = state * 1664525 + 1013904223) / 65536 % below;
  };
  auto text = [&](std::size_t length) {
    std::string t;
    while (t.size() < length) t += "abc\xC3"[next(4)];
    return t;
  };
  // At least two bytes, which keeps out the special rule for one-byte words.
  for (int i = 0; i < 60; ++i) words.push_back(text(2 + next(5)));
  WordFilter filter(words);
  for (int round = 0; round < 200; ++round) {
    std::string t = text(50), expected = t;
    // The search reads t while the stars go into expected. Both keep the same length, so one
    // position serves both.
    for (std::size_t at = 0; at < t.size();) {
      std::size_t longest = 0;
      for (const std::string& w : words)
        if (t.compare(at, w.size(), w) == 0) longest = std::max(longest, w.size());
      expected.replace(at, longest, longest, '*');
      // Moves on by one byte where no word begins, or the loop would stand still.
      at += std::max<std::size_t>(longest, 1);
    }
    ASSERT_EQ(filter.mask(t), expected);
  }
}

TEST(WordFilter, ReadsTheShippedWords) {
  EXPECT_EQ(MsgParser::getString("what bullshit"), "what ********");
  EXPECT_EQ(MsgParser::getString(""), "");
  EXPECT_EQ(MsgParser::getString(5), Value());
}
