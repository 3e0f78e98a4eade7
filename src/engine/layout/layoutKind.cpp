/*
 * Keeps the register of node kinds and looks up what a layout's line says about a node. Static
 * `LayoutKind` objects add themselves to one shared list, which is searched by exact name or,
 * through a map built at first use, by the words in a node's name. A kind's build function then
 * asks a `LayoutLine` for typed values, and these getters go through `value`, which searches the
 * line and its styles. Malformed colours and choices are reported and replaced by the caller's
 * fallback, so one bad value doesn't stop the building.
 */
#include "engine/layout/layoutKind.h"

#include <algorithm>
#include <cctype>
#include <unordered_map>
#include <vector>

#include "engine/base/log.h"

namespace {

// Created on the first call, because kinds register from static constructors in other files, whose
// order isn't fixed. It isn't deleted, so it also outlasts the other statics.
std::vector<const LayoutKind*>& kinds() {
  static auto* all = new std::vector<const LayoutKind*>;
  return *all;
}

std::string lowerCase(std::string_view text) {
  std::string lower(text);
  for (char& c : lower) c = char(std::tolower((unsigned char)c));
  return lower;
}

// Built at first use: by then every kind has registered itself.
const std::unordered_map<std::string, const LayoutKind*>& kindsByWord() {
  static const auto* map = [] {
    auto* byWord = new std::unordered_map<std::string, const LayoutKind*>;
    for (const LayoutKind* kind : kinds()) {
      std::string_view rest = kind->words;
      while (!rest.empty()) {
        std::size_t end = std::min(rest.find(' '), rest.size());
        // `emplace` keeps an existing entry, so a word claimed by two kinds stays with the one
        // that registered first. Words must be written in lower case, since `kindOfWord` lowers
        // what it looks up.
        byWord->emplace(rest.substr(0, end), kind);
        rest.remove_prefix(std::min(end + 1, rest.size()));
      }
    }
    return byWord;
  }();
  return *map;
}

const LayoutKind* kindOfWord(std::string_view word) {
  auto found = kindsByWord().find(lowerCase(word));
  return found == kindsByWord().end() ? nullptr : found->second;
}

// The first word of a token: "btn" for "btnClose".
std::string_view firstWord(std::string_view token) {
  // Starts at 1 so that a capital at the beginning belongs to the word: "BtnClose" gives "Btn".
  std::size_t end = 1;
  while (end < token.size() && std::islower((unsigned char)token[end])) ++end;
  return token.substr(0, end);
}

int hexDigit(char c) {
  if (c >= '0' && c <= '9') return c - '0';
  c = char(std::tolower((unsigned char)c));
  return c >= 'a' && c <= 'f' ? c - 'a' + 10 : -1;
}

}  // namespace

// Stores the pointer itself, so a kind must live as long as the program, as those made by
// `LAYOUT_KIND` do.
void LayoutKind::add() { kinds().push_back(this); }

const LayoutKind* LayoutKind::find(std::string_view name) {
  for (const LayoutKind* kind : kinds())
    if (kind->name == name) return kind;
  return nullptr;
}

// Takes the parts between underscores from left to right; the first that matches decides. Digits
// at a part's end are dropped, so "txt12" is looked up as "txt". The whole part is tried before
// its first word: "btnClose" is looked up as "btnclose", then as "btn".
const LayoutKind* LayoutKind::ofName(std::string_view nodeName) {
  while (!nodeName.empty()) {
    std::size_t end = std::min(nodeName.find('_'), nodeName.size());
    std::string_view token = nodeName.substr(0, end);
    nodeName.remove_prefix(std::min(end + 1, nodeName.size()));
    while (!token.empty() && std::isdigit((unsigned char)token.back())) token.remove_suffix(1);
    if (token.empty()) continue;
    if (const LayoutKind* kind = kindOfWord(token)) return kind;
    if (const LayoutKind* kind = kindOfWord(firstWord(token))) return kind;
  }
  return nullptr;
}

Value LayoutLine::value(const char* name) {
  // Noted even when the value is missing: `known_` holds the names that were asked for, not those
  // that were found.
  known_.insert(name);
  Key key = Key::known(name);
  for (const Table* from : {&own_, &style_, &kindStyle_})
    if (const Value* found = from->find(key)) return *found;
  return {};
}

bool LayoutLine::isOn(const char* name, bool fallback) {
  Value v = value(name);
  // The fallback stands in for a missing value only; an explicit false in the line overrides a
  // true in its style.
  return v.isNothing() ? fallback : v.isTrue();
}

Color LayoutLine::color(const char* name, Color fallback) {
  Value v = value(name);
  if (v.isNothing()) return fallback;
  if (v.isTable()) {
    // Lists count from 1, and a missing alpha means opaque: [255, 128, 0] becomes 255, 128, 0,
    // 255.
    auto channel = [&](int i, int absent) { return std::uint8_t(v[i].num(absent)); };
    return {channel(1, 0), channel(2, 0), channel(3, 0), channel(4, 255)};
  }
  std::string_view digits = v.view();
  bool isRight = (digits.size() == 7 || digits.size() == 9) && digits[0] == '#';
  int bytes[4] = {0, 0, 0, 255};
  // Reads two digits per channel and stops at the first bad pair. In "#ff8000", i = 3 reads "80"
  // into bytes[1] as 8 * 16 + 0 = 128; bytes[3] keeps its 255.
  for (std::size_t i = 1; isRight && i < digits.size(); i += 2) {
    int high = hexDigit(digits[i]), low = hexDigit(digits[i + 1]);
    isRight = high >= 0 && low >= 0;
    bytes[i / 2] = high * 16 + low;
  }
  if (!isRight) {
    report("\"" + v.text() + "\" is no colour; write \"#rrggbb\"");
    return fallback;
  }
  return {std::uint8_t(bytes[0]), std::uint8_t(bytes[1]), std::uint8_t(bytes[2]),
          std::uint8_t(bytes[3])};
}

Point LayoutLine::point(const char* name, Point fallback) {
  Value v = value(name);
  // One number serves for both coordinates: 2 means [2, 2].
  if (v.isNumber()) return {v.num(), v.num()};
  if (!v.isTable()) return fallback;
  return {v[1].num(), v[2].num()};
}

Rect LayoutLine::rect(const char* name) {
  Table v = value(name).table();
  return {v[1].num(), v[2].num(), v[3].num(), v[4].num()};
}

Size LayoutLine::takeSize() {
  isSizeTaken_ = true;
  // A place with four entries wins over "size": [10, 20, 300, 40] gives 300 by 40.
  if (place_.table().size() == 4) return {place_[3].num(), place_[4].num()};
  Point size = point("size");
  return {size.x, size.y};
}

// Callers cast the index to an enum, so the order of `words` must match that enum's values.
// `known` gathers the words passed on the way, for the report when none fits.
int LayoutLine::choice(const char* name, std::initializer_list<std::string_view> words,
                       int fallback) {
  Value v = value(name);
  if (v.isNothing()) return fallback;
  int i = 0;
  std::string known;
  for (std::string_view word : words) {
    if (v == word) return i;
    known += (i++ ? ", " : "") + std::string(word);
  }
  report("\"" + std::string(name) + "\" can't be \"" + v.text() + "\", but " + known);
  return fallback;
}

void LayoutLine::report(const std::string& what) const {
  logError(file_ + ": " + (path_.empty() ? "" : path_ + ": ") + what);
}
