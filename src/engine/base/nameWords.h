// Splits the names of pictures and effects into words, and matches them with patterns.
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
  // Whether any of the patterns, which are separated by blanks, fits.
  bool fit(std::string_view patterns) const;
  bool isEmpty() const { return all_.empty(); }
  // Chooses one of several looks: the last number in the name or, without one, a hash of the name.
  unsigned number() const { return number_ >= 0 ? unsigned(number_) : hash_; }

 private:
  friend class NamePatterns;
  bool fitsAll(std::string_view pattern) const;
  bool fitsOne(std::string_view part) const;
  std::vector<std::string> all_;
  int number_ = -1;
  unsigned hash_ = 0;
};

// A large set of patterns, indexed so that those that fit a name are found without trying all.
class NamePatterns {
 public:
  // Adds patterns, separated by blanks. `fitting` returns `number` for a name that fits one of
  // them. The text must outlive this object.
  void add(std::string_view patterns, int number);
  // The numbers of the patterns that fit, in ascending order.
  std::vector<int> fitting(const NameWords& name) const;

 private:
  struct Pattern {
    std::string_view text;
    int number;
  };
  using Index = std::unordered_map<std::string_view, std::vector<Pattern>>;
  Index byWord_;               // patterns that require a whole word, by that word
  Index byStart_;              // patterns that only require the start of a word, by that start
  std::vector<Pattern> open_;  // all other patterns
};
