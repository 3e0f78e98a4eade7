/*
 * Shortens text in two ways: by measured width, trying one more letter at a time, and by a plain
 * count of characters. Both append the same dots. The other functions list a text's characters and
 * find a key by its value. No state is kept between calls.
 */
#include "app/common/nodes/labels/textCut.h"

#include "app/common/rules/serviceFunctions.h"
#include "app/common/strings/htmlEscape.h"
#include "app/common/strings/util_utf8.h"
#include "engine/text/letters.h"

namespace {

constexpr std::string_view kEllipsis = "...";
constexpr double kTolerance = 10;  // points by which a cut text may be too wide

}  // namespace

Table VornDConvertStringToArray(const Value& input) {
  return serviceFunctions::convertStringToArray(input);
}

OmissionText VornDConvertOmissionText(std::optional<double> width, std::string_view text,
                                      std::optional<double> fontSize, std::string_view font,
                                      bool isNormal) {
  if (!width || !fontSize) return {std::string(text), nullptr};
  TextStyle style;
  style.font = font;
  style.size = *fontSize;
  auto widthOf = [&](std::string_view part) { return measureText(part, style).width; };
  double whole = widthOf(text);
  // A measured width of 0 isn't taken as a fit, so such a text goes on to the cutting below.
  if (whole != 0 && whole <= *width) return {std::string(text), nullptr};

  std::string characters = isNormal ? VornDNormalEscape(text) : std::string(text);
  std::string cut(kEllipsis);
  if (*width > widthOf(kEllipsis)) {
    std::size_t end = 0;
    while (end < characters.size()) {
      const std::size_t next = letterEnd(characters, end);
      std::string longer = characters.substr(0, next).append(kEllipsis);
      // With a width of 100, a piece that measures up to 110 together with its dots is still
      // accepted; the first wider one ends the loop.
      if (widthOf(longer) > *width + kTolerance) break;
      cut = std::move(longer);
      end = next;
    }
  }
  return {cut, make<Text>(cut, *fontSize, font)};
}

// The dots come on top of `length`: with 5, "abcdefg" becomes "abcde...", which has 8 characters.
std::string VornDConvertOmissionTextAndFixedLength(std::string_view text, int length) {
  if (SubStringGetTotalIndex(text) <= length) return std::string(text);
  return SubStringUTF8(text, 1, length).append(kEllipsis);
}

// If several keys hold the value, the first one met in the table's order is returned.
Value VornDValToKey(const Table& tbl, const Value& val) {
  for (auto [key, value] : tbl) {
    if (value == val) return key;
  }
  return {};
}
