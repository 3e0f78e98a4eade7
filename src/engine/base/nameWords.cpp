#include "engine/base/nameWords.h"

#include <algorithm>
#include <cctype>
#include <cstdlib>

namespace {

constexpr std::string_view kOnlyDigits = "#";

bool fits(std::string_view pattern, std::string_view word) {
  if (pattern == "*") return true;
  const bool isOpenStart = pattern.starts_with('*'), isOpenEnd = pattern.ends_with('*');
  if (isOpenStart) pattern.remove_prefix(1);
  if (isOpenEnd) pattern.remove_suffix(1);
  if (isOpenStart && isOpenEnd) return word.find(pattern) != std::string_view::npos;
  if (isOpenStart) return word.ends_with(pattern);
  return isOpenEnd ? word.starts_with(pattern) : word == pattern;
}

// Calls `take` with each part of `text` between separators, until `take` returns true. Returns
// whether it did.
template <class F>
bool anyPart(std::string_view text, char separator, F take) {
  while (!text.empty()) {
    const std::size_t end = std::min(text.find(separator), text.size());
    if (end > 0 && take(text.substr(0, end))) return true;
    text.remove_prefix(std::min(end + 1, text.size()));
  }
  return false;
}

}  // namespace

NameWords::NameWords(std::string_view name) {
  auto is = [](int (*test)(int), char c) { return test(static_cast<unsigned char>(c)) != 0; };
  char before = 0;
  for (char c : name) {
    const bool isWordChar = is(std::isalnum, c);
    const bool begins = !isWordChar || all_.empty() ||
                        is(std::isdigit, c) != is(std::isdigit, before) ||
                        (is(std::isupper, c) && is(std::islower, before));
    if (begins && (all_.empty() || !all_.back().empty())) all_.emplace_back();
    if (isWordChar) all_.back() += char(std::tolower(static_cast<unsigned char>(c)));
    before = c;
    hash_ = hash_ * 31 + static_cast<unsigned char>(c);
  }
  while (!all_.empty() && all_.back().empty()) all_.pop_back();
  for (const std::string& word : all_)
    if (is(std::isdigit, word[0]))
      number_ = int(std::strtoull(word.c_str(), nullptr, 10) % 1000000);
}

bool NameWords::fitsOne(std::string_view part) const {
  if (part == kOnlyDigits) return all_.size() == 1 && number_ >= 0;
  return std::any_of(all_.begin(), all_.end(),
                     [&](const std::string& word) { return fits(part, word); });
}

bool NameWords::fitsAll(std::string_view pattern) const {
  return !anyPart(pattern, '+', [&](std::string_view part) { return !fitsOne(part); });
}

bool NameWords::fit(std::string_view patterns) const {
  return anyPart(patterns, ' ', [&](std::string_view pattern) { return fitsAll(pattern); });
}

void NamePatterns::add(std::string_view patterns, int number) {
  anyPart(patterns, ' ', [&](std::string_view pattern) {
    std::string_view word, start;
    anyPart(pattern, '+', [&](std::string_view part) {
      if (part == kOnlyDigits || part.starts_with('*')) return false;
      const bool isWhole = !part.ends_with('*');
      if (!isWhole) part.remove_suffix(1);
      (isWhole ? word : start) = part;
      return isWhole;
    });
    (!word.empty()    ? byWord_[word]
     : !start.empty() ? byStart_[start]
                      : open_)
        .push_back({pattern, number});
    return false;
  });
}

std::vector<int> NamePatterns::fitting(const NameWords& name) const {
  std::vector<int> numbers;
  auto take = [&](const std::vector<Pattern>& patterns) {
    for (const Pattern& pattern : patterns)
      if (name.fitsAll(pattern.text)) numbers.push_back(pattern.number);
  };
  auto takeFrom = [&](const Index& index, std::string_view key) {
    if (auto found = index.find(key); found != index.end()) take(found->second);
  };
  take(open_);
  for (const std::string_view word : name.all_) {
    takeFrom(byWord_, word);
    for (std::size_t size = 1; size <= word.size(); ++size)
      takeFrom(byStart_, word.substr(0, size));
  }
  std::ranges::sort(numbers);
  numbers.erase(std::unique(numbers.begin(), numbers.end()), numbers.end());
  return numbers;
}
