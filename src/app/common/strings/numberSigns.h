// The number format of the current language: "1,234.5" and "5%", "1 234,5" and "5 %".
#pragma once

#include <string>
#include <string_view>

struct NumberSigns {
  std::string_view thousands = ",", point = ".";
  int shortest = 4;  // numbers with fewer digits aren't grouped
  std::string_view beforePercent = "", afterPercent = "%";
};
inline constinit NumberSigns numberSigns;

// Replaces the point in "1234.5" with that of the language. Anything but a number is returned
// unchanged.
std::string withPoint(std::string number);
// Adds the language's percent sign to a displayed number: "+5%", "+%5".
std::string withPercent(std::string shown);
// Converts a displayed number back to the plain form "1234.5".
std::string withoutSigns(std::string number);
