// Formats values for players, in the words and the direction of the language. Screens use these
// functions unless their own rules need another form.
#pragma once

#include <string>
#include <string_view>

#include "engine/base/value.h"

std::string levelText(const Value& level);  // "Lv. 5"
// A caption before its value: "Food:".
std::string captionText(std::string_view caption);
// A duration in its largest unit and, unless that is 0, the next smaller one: "5d 3h", "45m", "0s".
std::string durationText(double seconds);
// "1,200/h", from a formatted number.
std::string perHourText(const std::string& number);
// A percentage, rounded to two decimals. With `hasSign` a positive one has its sign: "+4.5%".
std::string percentText(double percent, bool hasSign = false);
// From an old value to a new one, in reading order: "4% → 8%".
std::string changeText(const std::string& before, const std::string& after);
// Keeps a number, sign or unit in order from left to right within any text.
std::string leftToRight(const std::string& text);
// Writes a duration from a table, such as "15m" or "3h", in the language's units. Any other text is
// unchanged.
std::string shortDurationText(const std::string& text);
