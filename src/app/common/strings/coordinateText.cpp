#include "app/common/strings/coordinateText.h"

#include <unicode/uscript.h>

#include <algorithm>
#include <charconv>
#include <limits>

#include "app/common/strings/ascii.h"
#include "app/common/strings/textPattern.h"
#include "engine/base/utf8.h"

namespace {

// A form is a way to write coordinates: a pattern, and what each captured number means.
enum class Part { Kingdom, X, Y, MoreDigits };
struct Form {
  const char* pattern;
  std::vector<Part> parts;
};

#define NUMBER "%s*:?%s*(%d+)"
const Form kForms[] = {
    {"[kK]" NUMBER "[^xX]*[xX]" NUMBER "[^yY]*[yY]" NUMBER, {Part::Kingdom, Part::X, Part::Y}},
    {"[kK]" NUMBER "[^yY]*[yY]" NUMBER "[^xX]*[xX]" NUMBER, {Part::Kingdom, Part::Y, Part::X}},
    // With a third number, the text is a time of day and not a place.
    {"(%d+)%s*:%s*(%d+):*(%d*)", {Part::X, Part::Y, Part::MoreDigits}},
    {"[xX]" NUMBER "[^yY]*[yY]" NUMBER, {Part::X, Part::Y}},
    {"[yY]" NUMBER "[^xX]*[xX]" NUMBER, {Part::Y, Part::X}}};
#undef NUMBER

// Numbers too large for an int become the largest one.
int numberOf(std::string_view digits) {
  int number = 0;
  auto read = std::from_chars(digits.data(), digits.data() + digits.size(), number);
  return read.ec == std::errc::result_out_of_range ? std::numeric_limits<int>::max() : number;
}

std::optional<WrittenCoordinate> read(const Form& form, const TextPattern::Match& match) {
  WrittenCoordinate found;
  for (std::size_t i = 0; i < form.parts.size(); ++i) {
    std::string_view digits = match.captures[i];
    switch (form.parts[i]) {
      case Part::Kingdom:
        found.tkid = numberOf(digits);
        break;
      case Part::X:
        found.x = numberOf(digits);
        break;
      case Part::Y:
        found.y = numberOf(digits);
        break;
      case Part::MoreDigits:
        if (!digits.empty()) return {};
    }
  }
  return found;
}

// A Chinese character, for example, may touch the X of a coordinate without forming a word with it.
bool isLatin(char32_t c) {
  UErrorCode error = U_ZERO_ERROR;
  return uscript_getScript(UChar32(c), &error) == USCRIPT_LATIN;
}

}  // namespace

std::string blotWords(std::string_view text) {
  std::string blotted(text);
  std::size_t before = 0;  // where the previous character begins
  bool isBehindLetter = false;
  for (std::size_t at = 0; at < text.size();) {
    const std::size_t begin = at;
    const bool isLetter = isLatin(utf8::next(text, at));
    if (isLetter && isBehindLetter) blotted.replace(before, at - before, at - before, '_');
    before = begin;
    isBehindLetter = isLetter;
  }
  return blotted;
}

std::vector<WrittenCoordinate> VornDGetCoordinateFromText(std::string_view text,
                                                          std::optional<int> limitX,
                                                          std::optional<int> limitY) {
  const std::string letters = blotWords(text);
  std::vector<WrittenCoordinate> all;
  for (const Form& form : kForms) {
    TextPattern pattern(form.pattern);
    for (auto match = pattern.find(letters); match; match = pattern.find(letters, match->end))
      if (auto found = read(form, *match)) all.push_back(*found);
    if (!all.empty()) break;
  }
  for (WrittenCoordinate& found : all) {
    if (limitX) found.x = std::clamp(found.x, 0, *limitX);
    if (limitY) found.y = std::clamp(found.y, 0, *limitY);
  }
  return all;
}
