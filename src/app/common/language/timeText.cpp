/*
 * Turns seconds into clock texts, relative texts and dates. The clock functions all split their
 * value through VornDConvertSecondToStringWithReturn and differ in how they treat days and
 * negative input. The relative ones end in VornDConverSecondToDate, which picks a single unit;
 * those that take a time stamp first subtract it from the server's or the device's clock.
 */
#include "app/common/language/timeText.h"

#include <algorithm>
#include <cmath>

#include "app/common/language/i18n.h"
#include "app/common/rules/serviceFunctions.h"
#include "engine/system/clock.h"

namespace {

constexpr double kMinute = 60;
constexpr double kHour = 3600;
constexpr double kDay = 86400;
constexpr double kRelativeUpTo = 2 * kDay;
constexpr double kMostDays = 999999;  // a corrupt time may have any value

std::string twoDigits(double number) {
  // Pads 5 to "05" but never shortens, so an hour count of 125 keeps its three digits.
  std::string text = numberText(std::floor(number));
  return number >= 0 && number < 10 ? "0" + text : text;
}

ClockTexts clockTexts(int d, double h, int m, int s) {
  return {d, twoDigits(h), twoDigits(m), twoDigits(s)};
}

std::string joined(const ClockTexts& clock) { return clock.h + ":" + clock.m + ":" + clock.s; }

}  // namespace

ClockNumbers VornDConvertSecondToStringWithReturn(double second) {
  // Rounding the days down, even below zero, keeps the time of day within 0 to 86399: -1 gives day
  // -1 and 23:59:59, and 90061 gives day 1 and 01:01:01.
  double whole = std::floor(second), ofDay = whole - std::floor(whole / kDay) * kDay;
  // The limit keeps the conversion to int in range. It doesn't affect the time of day, which is
  // computed from the unlimited value.
  const double days = std::clamp(std::floor(whole / kDay), -kMostDays, kMostDays);
  return {int(days), int(ofDay / kHour), int(std::fmod(ofDay, kHour) / kMinute),
          int(std::fmod(ofDay, kMinute))};
}

ClockTexts VornDConvertSecondToStringDayEx(double second) {
  auto [d, h, m, s] = VornDConvertSecondToStringWithReturn(second);
  return clockTexts(d, h, m, s);
}

ClockTexts VornDConvertSecondToStringNoDayEx(double second) {
  auto [d, h, m, s] = VornDConvertSecondToStringWithReturn(second);
  // The hours come from the whole duration, not from the limited day count: 90061 gives 25.
  return clockTexts(0, std::floor(second / kHour), m, s);
}

std::string VornDConvertSecondToString(double second) {
  ClockTexts clock = VornDConvertSecondToStringDayEx(std::max(second, 0.0));
  return (clock.d > 0 ? i18n("duration_days", {{"num", clock.d}}) + " " : "") + joined(clock);
}

std::string VornDConvertSecondToStringNoDay(double second) {
  return joined(VornDConvertSecondToStringNoDayEx(second));
}

std::string VornDConvertSecondToStringNoMNoS(double second) {
  // Minutes and seconds are dropped, not rounded, so 7199 still shows one hour. Negative durations
  // show as zero.
  ClockTexts clock = VornDConvertSecondToStringDayEx(std::max(second, 0.0));
  std::string days = clock.d > 0 ? std::to_string(clock.d) + i18n("common_text_4361") : "";
  return days + clock.h + i18n("common_text_4360");
}

DayAndHours VornDConverSecondToDayAndHours(double second) {
  double hours = std::floor(second / kHour);
  if (second < kDay) return {0, second, hours};
  // Only exactly one day keeps its seconds: 86400 gives {1, 86400, 24}, while 172800 gives {2, 0,
  // 48}.
  if (second == kDay) return {1, kDay, hours};
  return {std::floor(second / kDay), std::fmod(second, kDay), hours};
}

std::string VornDConverSecondToDate(const Value& second, bool isEnglishStyle, bool appendPostfix,
                                    bool leftPoint) {
  struct Unit {
    double size;
    const char* letter;
    const char* text;
    const char* placeholder;
  };
  // Must run from the largest unit to the smallest, ending with size 1, where the search below
  // stops. Each text has its own placeholder name.
  constexpr Unit units[] = {{kDay, "d", "common_text_227", "day"},
                            {kHour, "h", "common_text_226", "hour"},
                            {kMinute, "m", "common_text_225", "min"},
                            {1, "s", "common_text_666", "sec"}};
  double seconds = second.num();
  const Unit* unit = std::begin(units);
  while (unit->size > 1 && seconds < unit->size) ++unit;
  double count = seconds / unit->size;
  // 5400 seconds are 1.5 hours, shown as 1 unless `leftPoint` is set. Seconds are never rounded
  // here, so callers with fractions must round them first, as the two functions below do.
  if (!leftPoint && unit->size > 1) count = std::floor(count);
  if (isEnglishStyle) return numberText(count) + unit->letter + (appendPostfix ? " ago" : "");
  std::string text = i18n(unit->text, {{unit->placeholder, numberText(count)}});
  return appendPostfix ? i18n("common_text_228", {{"time", text}}) : text;
}

std::string VornDConverSecondToDateByTime(double time, bool isEnglishStyle, bool appendPostfix,
                                          bool useServerTime) {
  double now = useServerTime ? serviceFunctions::systemTime() : deviceTime();
  return VornDConverSecondToDate(std::floor(std::max(now - time, 0.0)), isEnglishStyle,
                                 appendPostfix);
}

std::string VornDConvertTimeToDate(double time, bool isEnglishStyle, bool appendPostfix,
                                   bool useServerTime) {
  double now = useServerTime ? serviceFunctions::systemTime() : deviceTime();
  double age = std::floor(std::max(now - time, 0.0));
  // An age of 172799 still gives one day, because the count is rounded down; from 172800 on, the
  // date is shown, without its year if that is the device's current one.
  if (age < kRelativeUpTo) return VornDConverSecondToDate(age, isEnglishStyle, appendPostfix);
  bool isThisYear = deviceDate(time).year == deviceDate(deviceTime()).year;
  return formatTime(isThisYear ? "%m-%d" : "%Y-%m-%d", time);
}

std::string VornDConvertTimeToYear(double time, bool) { return formatTime("%Y-%m-%d", time); }
std::string VornDConvertTimeToDateForAr(double time) {
  return formatTime("%Y-%m-%d %H:%M:%S", time);
}
std::string VornDConvertTimeToTime(double time) { return formatTime("%H:%M:%S", time); }
