// How the running language writes numbers: "1,234.5" and "5%", "1 234,5" and "5 %".
#pragma once

#include <string>
#include <string_view>

struct NumberSigns {
  std::string_view thousands = ",", point = ".";
  int shortest = 4;  // the digits from which thousands are parted
  std::string_view beforePercent = "", afterPercent = "%";
};
inline constinit NumberSigns numberSigns;

// "1234.5" with the language's point. What is no number stays as it is.
std::string withPoint(std::string number);
// A number as it is shown, with the language's percent sign: "+5%", "+%5".
std::string withPercent(std::string shown);
// As a program reads it: "1234.5".
std::string withoutSigns(std::string number);
