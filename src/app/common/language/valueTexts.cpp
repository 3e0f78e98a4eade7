/*
 * Puts numbers into the language's phrases and, from right to left, adds invisible direction marks
 * that keep signs, digits and units in order. The marks come from leftToRight or are written in
 * front of a line, and only when VornDFIsRA holds, so other languages get plain strings.
 */
#include "app/common/language/valueTexts.h"

#include <algorithm>
#include <cmath>

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/strings/numberSigns.h"
#include "app/common/strings/numberText.h"

namespace {

struct Unit {
  char letter;
  const char* text;
  double seconds;
};
// durationText relies on this order, largest first, and on seconds being last for its "0s".
constexpr Unit kUnits[] = {{'d', "duration_days", 86400},
                           {'h', "duration_hours", 3600},
                           {'m', "duration_minutes", 60},
                           {'s', "duration_seconds", 1}};
constexpr int kMostUnits = 2;

std::string inUnit(const Unit& unit, const Value& count) {
  return i18n(unit.text, {{"num", count}});
}

}  // namespace

std::string leftToRight(const std::string& text) {
  // The two characters open and close a left-to-right isolate, so the text around it can't reorder
  // its content.
  return VornDFIsRA() && !text.empty() ? "\u2066" + text + "\u2069" : text;
}

std::string levelText(const Value& level) { return i18n("common_text_lv", {{"lv", level}}); }

// The right-to-left mark keeps the colon between a foreign name and what follows the colon.
std::string captionText(std::string_view caption) {
  const std::string text = i18n("common_text_1915", {{"title", caption}});
  return VornDFIsRA() ? "\u200F" + text : text;
}

std::string durationText(double seconds) {
  double left = std::max(0.0, std::floor(seconds));
  std::string text;
  int count = 0;
  for (const Unit& unit : kUnits) {
    const double whole = std::floor(left / unit.seconds);
    left -= whole * unit.seconds;
    if (whole > 0) text += (count++ ? " " : "") + inUnit(unit, whole);
    // Only neighbouring units are combined: days with hours, but not with seconds.
    if (count == kMostUnits || (count > 0 && whole == 0)) break;
  }
  return text.empty() ? inUnit(kUnits[std::size(kUnits) - 1], 0) : text;
}

std::string perHourText(const std::string& number) {
  return i18n("output_per_hour", {{"num", number}});
}

std::string percentText(double percent, bool hasSign) {
  // The sign is decided after rounding, so 0.004 shows as 0 without a plus.
  const double shown = std::round(percent * 100) / 100;
  return leftToRight(withPercent((hasSign && shown > 0 ? "+" : "") + thousandsText(shown)));
}

std::string changeText(const std::string& before, const std::string& after) {
  // The right-to-left mark gives the line its direction: numbers alone have none.
  return VornDFIsRA() ? "\u200F" + leftToRight(before) + " ← " + leftToRight(after)
                      : before + " → " + after;
}

std::string shortDurationText(const std::string& text) {
  // The size check comes first, so an empty text never reaches `end() - 1` and a lone "m" stays as
  // it is. The count isn't converted: "90m" remains 90 minutes.
  const bool isNumber = text.size() > 1 && std::all_of(text.begin(), text.end() - 1, [](char c) {
                          return (c >= '0' && c <= '9') || c == '.';
                        });
  for (const Unit& unit : kUnits)
    if (isNumber && text.back() == unit.letter)
      return inUnit(unit, Value(text.substr(0, text.size() - 1)));
  return text;
}
