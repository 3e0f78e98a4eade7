// Formats seconds as clock or relative texts, and time stamps as dates.
#pragma once

#include <string>

#include "engine/base/value.h"

// "01:01:01", or "1d 01:01:01" for a day and more.
std::string VornDConvertSecondToString(double second);
// "25:01:01": the hours include the days.
std::string VornDConvertSecondToStringNoDay(double second);

// The parts of a clock. Hours, minutes and seconds have two digits.
struct ClockTexts {
  int d = 0;
  std::string h, m, s;
};
ClockTexts VornDConvertSecondToStringNoDayEx(double second);  // `h` includes the days, `d` is 0
ClockTexts VornDConvertSecondToStringDayEx(double second);

struct ClockNumbers {
  int d, h, m, s;
};
ClockNumbers VornDConvertSecondToStringWithReturn(double second);

// "1 day 01 h", in the player's language.
std::string VornDConvertSecondToStringNoMNoS(double second);

struct DayAndHours {
  double days;
  double seconds;  // what is left after whole days, but 86400 for exactly one day
  double hours;    // the whole duration in hours
};
DayAndHours VornDConverSecondToDayAndHours(double second);

// A duration in the largest unit that fits: "5m", "5m ago", or in the player's language. With
// `leftPoint` the count isn't rounded down ("1.5h").
std::string VornDConverSecondToDate(const Value& second, bool isEnglishStyle = false,
                                    bool appendPostfix = false, bool leftPoint = false);
// The time since `time` as VornDConverSecondToDate writes it; a time in the future counts as now.
std::string VornDConverSecondToDateByTime(double time, bool isEnglishStyle = false,
                                          bool appendPostfix = false, bool useServerTime = false);
// How long ago `time` was or, after two days, its date.
std::string VornDConvertTimeToDate(double time, bool isEnglishStyle = false,
                                   bool appendPostfix = false, bool useServerTime = false);
std::string VornDConvertTimeToYear(double time, bool useServerTime = false);  // "2024-05-01"
std::string VornDConvertTimeToDateForAr(double time);  // "2024-05-01 13:28:43"
std::string VornDConvertTimeToTime(double time);       // "13:28:43"
