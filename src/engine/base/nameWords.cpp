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

// Calls `take` with the parts of a text between the separators, until it answers true.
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

bool NameWords::fit(std::string_view patterns) const {
  return anyPart(patterns, ' ', [&](std::string_view pattern) {
    return !anyPart(pattern, '+', [&](std::string_view part) { return !fitsOne(part); });
  });
}
