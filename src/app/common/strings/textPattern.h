// Text patterns, matched byte by byte.
//
// `.` is any byte; %a %d %l %u %s %w %p %c %x are letters, digits, lower case, upper case, white
// space, letters and digits, punctuation, control bytes and hexadecimal digits, the capital letter
// all others; % before anything else is that character. [a-z_%d] is a set, [^…] all but it. After
// one of these, * is the longest run of zero or more, + of one or more, - the shortest run, ? zero
// or one. ^ and $ hold the pattern to the text's ends, ( ) capture.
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
  // The first match at or after that byte. The time grows with the product of both lengths at most,
  // whatever the pattern.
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
  std::string literal_;  // what to look for when the pattern holds nothing special
  std::size_t captures_ = 0;
  bool isLiteral_ = false;
  bool isHeld_ = false;  // to the text's start
};

// Whether a pattern of the list (TextPattern) is found in the name.
bool VornDMatchAny(const std::vector<std::string>& filters, std::string_view name);
bool VornDMatchExPatterns(const std::vector<std::string>& includes,
                          const std::vector<std::string>& excludes, std::string_view name);
