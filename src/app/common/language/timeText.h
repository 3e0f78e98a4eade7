// Seconds as clock and relative texts, time stamps as dates, and large numbers in short.
#pragma once

#include <string>

#include "engine/base/value.h"

// "01:01:01", and "1d 01:01:01" from a day on.
std::string VornDConvertSecondToString(double second);
// "25:01:01": the hours go on.
std::string VornDConvertSecondToStringNoDay(double second);

// The parts of a clock, each with two digits.
struct ClockTexts {
  int d = 0;
  std::string h, m, s;
};
ClockTexts VornDConvertSecondToStringNoDayEx(double second);  // the hours go on, d stays 0
ClockTexts VornDConvertSecondToStringDayEx(double second);

struct ClockNumbers {
  int d, h, m, s;
};
ClockNumbers VornDConvertSecondToStringWithReturn(double second);

// "1 day 01 h", in the words of the language.
std::string VornDConvertSecondToStringNoMNoS(double second);

struct DayAndHours {
  double days;
  double seconds;  // beyond the days; a whole day counts as seconds still
  double hours;    // of all
};
DayAndHours VornDConverSecondToDayAndHours(double second);

// In the largest unit that fits: "5m", "5m ago", or in the words of the language. With `leftPoint`
// the count isn't floored ("1.5h").
std::string VornDConverSecondToDate(const Value& second, bool isEnglishStyle = false,
                                    bool appendPostfix = false, bool leftPoint = false);
// The same for the time since `time`; a moment still to come counts as now.
std::string VornDConverSecondToDateByTime(double time, bool isEnglishStyle = false,
                                          bool appendPostfix = false, bool useServerTime = false);
// How long ago, and from two days on the date.
std::string VornDConvertTimeToDate(double time, bool isEnglishStyle = false,
                                   bool appendPostfix = false, bool useServerTime = false);
std::string VornDConvertTimeToYear(double time, bool useServerTime = false);  // "2024-05-01"
std::string VornDConvertTimeToDateForAr(double time);  // "2024-05-01 13:28:43"
std::string VornDConvertTimeToTime(double time);       // "13:28:43"
