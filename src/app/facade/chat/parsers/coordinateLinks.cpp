/*
 * Finds the first map coordinate in a text, turns it into a link and reads the data of such a link
 * back. findCoordinate searches a blotted copy, and wrapTexCoord applies the resulting byte
 * positions to the original text, so the blotting must not shift any byte. Search tries one
 * written form after another and returns the first hit, which means that the form counts before
 * the position in the text. The link's data, such as "k:3,x:4,y:5", is written by wrapTexCoord and
 * must stay in the format that parseCoordinate reads.
 */
#include "app/facade/chat/parsers/coordinateLinks.h"

#include <algorithm>

#include "app/common/language/markupText.h"
#include "app/common/strings/ascii.h"
#include "app/common/strings/coordinateText.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/constdef/edition.h"
#include "app/constdef/world/mapDef.h"

namespace {

constexpr std::string_view kLinkColor = "#008AEB";
constexpr long long kHuge = 2147483647;

bool is(char c, char letter) { return ascii::toLower(c) == letter; }

struct Number {
  std::size_t begin = 0, end = 0;  // its digits
};

class Search {
 public:
  explicit Search(std::string_view text) : text_(text) {}

  std::optional<CoordinateMatch> first() {
    for (bool yFirst : {false, true})
      if (auto found = withKingdom(yFirst)) return found;
    if (auto found = twoNumbers()) return found;
    // In "y:1 x:2 y:3" the pass with x first wins although its match starts later, which gives x 2
    // and y 3.
    for (bool yFirst : {false, true})
      if (auto found = letters(yFirst)) return found;
    return {};
  }

 private:
  std::size_t spaces(std::size_t at) const {
    while (at < text_.size() && ascii::isSpace(text_[at])) ++at;
    return at;
  }
  std::size_t digits(std::size_t at) const {
    while (at < text_.size() && ascii::isDigit(text_[at])) ++at;
    return at;
  }
  // The number after a letter. Blanks and a colon may stand between them.
  std::optional<Number> numberAfter(std::size_t at) const {
    at = spaces(at);
    if (at < text_.size() && text_[at] == ':') at = spaces(at + 1);
    std::size_t end = digits(at);
    return end > at ? std::optional<Number>({at, end}) : std::nullopt;
  }
  // Stops growing at kHuge, so that a number of any length is read without overflow: the largest
  // intermediate value, 2147483646 * 10 + 9, still fits into long long.
  long long value(Number n) const {
    long long value = 0;
    for (std::size_t i = n.begin; i < n.end && value < kHuge; ++i)
      value = std::min(value * 10 + (text_[i] - '0'), kHuge);
    return value;
  }

  // Finds the next place of a letter, and the number after it. Remembers that place, so a search
  // from a later position only reads on if it has passed the place. All searches together therefore
  // take time in proportion to the length of the text.
  class Letter {
   public:
    // The positions passed to `next` must not decrease, since a place found earlier is kept for
    // each `from` up to it. Only the nearest letter counts: if no number follows it, the result is
    // empty, even if a later one has a number.
    Letter(const Search& search, char letter) : search_(search), letter_(letter) {}
    std::optional<Number> next(std::size_t from) {
      if (!isKnown_ || from > at_) {
        at_ = from;
        while (at_ < search_.text_.size() && !is(search_.text_[at_], letter_)) ++at_;
        number_ = at_ < search_.text_.size() ? search_.numberAfter(at_ + 1) : std::nullopt;
        isKnown_ = true;
      }
      return number_;
    }

   private:
    const Search& search_;
    char letter_;
    bool isKnown_ = false;
    std::size_t at_ = 0;
    std::optional<Number> number_;
  };

  CoordinateMatch match(std::size_t begin, Number first, Number second, bool yFirst) const {
    // Numbers beyond the map are moved to its edge rather than rejected. The kingdom doesn't pass
    // through here and is limited only by kHuge.
    auto onMap = [&](Number n) { return int(std::min<long long>(value(n), gMapMaxCoordinate)); };
    CoordinateMatch found{begin, second.end - begin};
    found.x = onMap(yFirst ? second : first);
    found.y = onMap(yFirst ? first : second);
    return found;
  }

  // Each kingdom letter followed by a number is a possible start. With S the coordinate must
  // follow closely, by the rule of afterOneCharacter; with K other text may stand in between,
  // because Letter skips ahead to the next x or y.
  std::optional<CoordinateMatch> withKingdom(bool yFirst) {
    const bool isSecond = gzym();
    const char letter = isSecond ? 's' : 'k';
    char a = yFirst ? 'y' : 'x', b = yFirst ? 'x' : 'y';
    Letter first(*this, a), second(*this, b);
    for (std::size_t i = 0; i < text_.size(); ++i) {
      if (!is(text_[i], letter)) continue;
      auto kingdom = numberAfter(i + 1);
      if (!kingdom) continue;
      std::optional<Number> one;
      if (isSecond) {
        one = afterOneCharacter(*kingdom, a);
      } else {
        one = first.next(kingdom->end);
      }
      std::optional<Number> two = one ? second.next(one->end) : std::nullopt;
      if (!two) continue;
      CoordinateMatch found = match(i, *one, *two, yFirst);
      // Read only now, because afterOneCharacter may have taken the last digit away from
      // `kingdom`.
      found.k = value(*kingdom);
      return found;
    }
    return {};
  }

  // Finds the number after `letter`, which must come exactly one character after the number of the
  // kingdom. If it comes immediately, the kingdom's last digit counts as that character and is
  // removed from `kingdom`.
  std::optional<Number> afterOneCharacter(Number& kingdom, char letter) const {
    std::size_t at = kingdom.end;
    if (at >= text_.size()) return {};
    if (is(text_[at], letter)) {
      // A single digit can't be given up, as no kingdom would be left: "s:3x:4" has no match here,
      // while "s:12x:4" reads kingdom 1 and x 4.
      if (kingdom.end - kingdom.begin < 2) return {};
      auto number = numberAfter(at + 1);
      if (number) --kingdom.end;
      return number;
    }
    // Steps over one whole UTF-8 character, whose continuation bytes have the form 10xxxxxx, so a
    // comma of several bytes counts as one character too.
    ++at;
    while (at < text_.size() && (text_[at] & 0xC0) == 0x80) ++at;  // the rest of the character
    return at < text_.size() && is(text_[at], letter) ? numberAfter(at + 1) : std::nullopt;
  }

  // Finds "3:4". Finds nothing if the first such pair is followed by a third number: "12:34:56".
  std::optional<CoordinateMatch> twoNumbers() const {
    for (std::size_t i = 0; i < text_.size(); ++i) {
      if (!ascii::isDigit(text_[i])) continue;
      Number first{i, digits(i)};
      i = spaces(first.end);
      if (i >= text_.size() || text_[i] != ':') {
        // The loop's ++i then lands on the character after the blanks. In "7 12:34" that is the 1
        // of 12; without this step the pair would be read as 2:34.
        --i;
        continue;
      }
      std::size_t begin = spaces(i + 1);
      Number second{begin, digits(begin)};
      if (second.begin == second.end) continue;
      std::size_t end = second.end;
      while (end < text_.size() && text_[end] == ':') ++end;
      const bool hasThird = end < text_.size() && ascii::isDigit(text_[end]);
      // Ends the whole search for this form instead of trying a later pair, so "12:34:56 7:8"
      // gives nothing here.
      if (hasThird) return {};
      CoordinateMatch found = match(first.begin, first, second, false);
      found.length = end - first.begin;
      return found;
    }
    return {};
  }

  std::optional<CoordinateMatch> letters(bool yFirst) {
    char a = yFirst ? 'y' : 'x', b = yFirst ? 'x' : 'y';
    Letter second(*this, b);
    for (std::size_t i = 0; i < text_.size(); ++i) {
      if (!is(text_[i], a)) continue;
      auto one = numberAfter(i + 1);
      auto two = one ? second.next(one->end) : std::nullopt;
      if (two) return match(i, *one, *two, yFirst);
    }
    return {};
  }

  std::string_view text_;
};

}  // namespace

std::optional<CoordinateMatch> findCoordinate(std::string_view text) {
  const std::string letters = blotWords(text);
  return Search(letters).first();
}

std::string chatDataParser::wrapTexCoord(const std::string& text) {
  auto found = findCoordinate(text);
  if (!found) return text;
  std::string shown = text.substr(found->begin, found->length);
  // A link can't cross the tags of the server's markup.
  if (shown.find_first_of("<>") != shown.npos) return text;
  // Holds the values limited to the map, while the shown text stays as the player wrote it.
  std::string place = "x:" + std::to_string(found->x) + ",y:" + std::to_string(found->y);
  if (found->k) place = "k:" + std::to_string(*found->k) + "," + place;
  std::string link = VornDWrapHtmlTagByStyle(shown, Table{{"u", true},
                                                          {"color", kLinkColor},
                                                          {"c", true},
                                                          {"name", gChatLinkName::coordinate},
                                                          {"custom", place}});
  return text.substr(0, found->begin) + link + text.substr(found->begin + found->length);
}

Table chatDataParser::parseCoordinate(std::string_view strCoordinate) {
  // The numbers after `names`, which must follow each other from `at` on; empty if they don't.
  auto read = [&](std::initializer_list<std::string_view> names, std::size_t at) {
    std::vector<std::string_view> numbers;
    for (std::string_view name : names) {
      // `at` never exceeds the size, which substr requires: it moves only past names and digits
      // that were found.
      if (!strCoordinate.substr(at).starts_with(name)) return std::vector<std::string_view>();
      std::size_t begin = at += name.size();
      while (at < strCoordinate.size() && ascii::isDigit(strCoordinate[at])) ++at;
      if (at == begin) return std::vector<std::string_view>();
      numbers.push_back(strCoordinate.substr(begin, at - begin));
    }
    return numbers;
  };
  // The form with a kingdom is tried at each position before the shorter one, which would also
  // match inside "k:3,x:4,y:5" and lose the kingdom.
  for (std::size_t i = 0; i < strCoordinate.size(); ++i)
    if (auto n = read({"k:", ",x:", ",y:"}, i); !n.empty())
      return {{"k", Value(n[0]).num()}, {"x", n[1]}, {"y", n[2]}};
  for (std::size_t i = 0; i < strCoordinate.size(); ++i)
    if (auto n = read({"x:", ",y:"}, i); !n.empty()) return {{"x", n[0]}, {"y", n[1]}};
  return {};
}
