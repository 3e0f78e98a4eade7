// Values as players read them, in the words and the direction of the language. Screens use these
// wherever their own rules don't ask for another form.
#pragma once

#include <string>
#include <string_view>

#include "engine/base/value.h"

std::string levelText(const Value& level);  // "Lv. 5"
// What stands before its value: "Food:".
std::string captionText(std::string_view caption);
// The two largest units that aren't 0: "5d 3h", "45m", "0s".
std::string durationText(double seconds);
// "1,200/h", of a number as it is shown.
std::string perHourText(const std::string& number);
// Rounded to two digits after the point; a change for the better has its sign: "+4.5%".
std::string percentText(double percent, bool hasSign = false);
// From an old value to a new one, in reading order: "4% → 8%".
std::string changeText(const std::string& before, const std::string& after);
// A number, sign or unit that keeps its own order within a text of any direction.
std::string leftToRight(const std::string& text);
// "15m" or "3h", as tables hold them, in the language's units; any other text stays.
std::string shortDurationText(const std::string& text);
