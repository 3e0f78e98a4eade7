// Names of pictures and effects, read as words, and patterns that fit them.
//
// "hero_Star01" is "hero", "star" and "01". A pattern is a word ("btn"), a part of one ("*kuang",
// "hong*", "*dragon*"), several that must all be there ("btn+green"), "*" for any word, or "#" for
// a name of digits alone.
#pragma once

#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

class NameWords {
 public:
  explicit NameWords(std::string_view name);
  // Whether one of the patterns, with blanks between them, fits.
  bool fit(std::string_view patterns) const;
  bool isEmpty() const { return all_.empty(); }
  // The last number in the name; without one, a number that only this name has.
  unsigned number() const { return number_ >= 0 ? unsigned(number_) : hash_; }

 private:
  friend class NamePatterns;
  bool fitsAll(std::string_view pattern) const;
  bool fitsOne(std::string_view part) const;
  std::vector<std::string> all_;
  int number_ = -1;
  unsigned hash_ = 0;
};

// Patterns in great number: those that fit a name are found without trying all.
class NamePatterns {
 public:
  // Patterns with blanks between them, which must outlive this, and what they stand for.
  void add(std::string_view patterns, int number);
  // The numbers of those that fit, from the lowest.
  std::vector<int> fitting(const NameWords& name) const;

 private:
  struct Pattern {
    std::string_view text;
    int number;
  };
  using Index = std::unordered_map<std::string_view, std::vector<Pattern>>;
  Index byWord_;               // by a word that must be there
  Index byStart_;              // by the start of one, where no whole word must be there
  std::vector<Pattern> open_;  // the others
};
