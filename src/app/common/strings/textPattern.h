// Text patterns, matched byte by byte.
//
// `.` matches any byte. %a %d %l %u %s %w %p %c %x match letters, digits, lower case, upper case,
// white space, letters and digits, punctuation, control bytes and hexadecimal digits; the capital
// letter matches all other bytes. % before any other character matches that character. [a-z_%d]
// matches a set, [^…] everything else. After one of these, * matches the longest run of zero or
// more, + of one or more, - the shortest run of zero or more, and ? zero or one. ^ and $ anchor the
// pattern to the start and end of the text; ( ) capture.
#pragma once

#include <bitset>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

class TextPattern {
 public:
  // Raises an error for an unfinished set, capture or %.
  explicit TextPattern(std::string_view pattern);

  struct Match {
    std::size_t begin = 0;  // the match's first byte
    std::size_t end = 0;    // past the match's last byte
    std::vector<std::string_view> captures;
  };
  // The first match at or after the byte `from`. The time is at most proportional to the product of
  // both lengths, whatever the pattern.
  std::optional<Match> find(std::string_view text, std::size_t from = 0) const;

 private:
  using Bytes = std::bitset<256>;
  enum class Kind : unsigned char { One, Optional, Longest, Shortest, Open, Close, End };
  struct Item {
    Kind kind;
    Bytes bytes;
    std::size_t capture = 0;
  };
  struct Threads;
  class Search;

  void add(const Bytes& bytes, std::string_view& rest);

  std::vector<Item> items_;
  std::string literal_;  // the text to find if the pattern has no special characters
  std::size_t captures_ = 0;
  bool isLiteral_ = false;
  bool isHeld_ = false;  // anchored to the text's start
};

// Whether any of the patterns (TextPattern) matches a part of the name.
bool VornDMatchAny(const std::vector<std::string>& filters, std::string_view name);
bool VornDMatchExPatterns(const std::vector<std::string>& includes,
                          const std::vector<std::string>& excludes, std::string_view name);
