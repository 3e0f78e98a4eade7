/*
 * Answers calendar questions about times given in seconds, such as when a day starts or whether
 * two times share a date. Midnight depends on the function: some use the UTC date, some the
 * server's, which is UTC plus gZeroTimeZoneDiffTime, and some the device's. An omitted time mostly
 * means systemTime, which prefers the server time hook and falls back to the device clock.
 */
#include <cmath>

#include "app/common/rules/gameDefines.h"
#include "app/common/rules/playerHooks.h"
#include "app/common/rules/serviceFunctions.h"
#include "engine/system/clock.h"

namespace {

constexpr double kDay = 86400;

double orNow(serviceFunctions::Time time) { return time.value_or(serviceFunctions::systemTime()); }

double secondsOfDay(const CalendarDate& date) {
  return date.hour * 3600 + date.min * 60 + date.sec;
}

// Reading the shifted time as UTC yields the server's wall clock, whatever zone the device is in.
CalendarDate serverDate(double time) { return utcDate(time + gZeroTimeZoneDiffTime()); }

bool isSameDate(const CalendarDate& a, const CalendarDate& b) {
  return a.day == b.day && a.month == b.month && a.year == b.year;
}

// Dates number the weekdays from Sunday as 1; this turns them into Monday 1 to Sunday 7.
int weekdayFromMonday(const CalendarDate& date) { return date.weekday == 1 ? 7 : date.weekday - 1; }

}  // namespace

double serviceFunctions::systemTime() {
  const Fn<double()>& serverTime = playerHooks().serverTime;
  return serverTime ? serverTime() : deviceSeconds();
}

double serviceFunctions::getTodayZeroHourUTC(Time time) {
  double t = orNow(time);
  return t - secondsOfDay(utcDate(t));
}

double serviceFunctions::getTodayRemainTime() { return kDay - secondsOfDay(utcDate(systemTime())); }

// Uses midnight of the server's date, unlike getTodayZeroHourUTC. A time exactly at midnight gives
// the midnight a day later.
double serviceFunctions::getTomorrowZeroHourUTC(Time time) {
  double t = orNow(time);
  return t + kDay - secondsOfDay(serverDate(t));
}

int serviceFunctions::getWeekDay(double time) { return weekdayFromMonday(serverDate(time)); }

double serviceFunctions::getMondayZeroTime(double time) {
  return getTodayZeroHourUTC(time - (getWeekDay(time) - 1) * kDay);
}

serviceFunctions::Time serviceFunctions::getNextWeekDayUTC(const Value& nextWeekDay,
                                                           Time beginTime) {
  double wanted = nextWeekDay.isNumber() ? nextWeekDay.num() : 0;
  // Anything but a number became 0 above and is refused here. The negated form also refuses NaN.
  if (!(wanted >= 1 && wanted <= 7)) return std::nullopt;
  double tomorrow = getTomorrowZeroHourUTC(beginTime);
  // The search starts tomorrow, so today is never the answer. From a Wednesday, tomorrow is 4;
  // asking for Tuesday gives 2 - 4 = -2, hence 5 days after tomorrow.
  double days = wanted - getWeekDay(tomorrow);
  return tomorrow + kDay * (days < 0 ? days + 7 : days);
}

bool serviceFunctions::isSameDay(double time1, Time time2) {
  return isSameDate(deviceDate(time1), deviceDate(orNow(time2)));
}

bool serviceFunctions::isSameDayByServerTimeZone(double time1, Time time2, Time timezone) {
  double shift = timezone.value_or(gZeroTimeZoneDiffTime());
  return isSameDate(utcDate(time1 + shift), utcDate(orNow(time2) + shift));
}

std::optional<int> serviceFunctions::differDays(Time time1, Time time2) {
  if (!time1) return std::nullopt;
  double earlier = *time1, later = orNow(time2);
  if (later < earlier) std::swap(earlier, later);
  if (isSameDay(earlier, later)) return 0;
  // Counts the midnights passed, not full days: from Monday 23:00 to Tuesday 01:00 it is one hour
  // to midnight, which rounds up to 1.
  return int(std::ceil((getCurDate(later) - earlier) / kDay));
}

double serviceFunctions::getCurDate(Time time) {
  double t = time.value_or(deviceSeconds());
  return t - secondsOfDay(deviceDate(t));
}

double serviceFunctions::getWeehoursUTC() {
  CalendarDate date = deviceDate(systemTime());
  date.hour = date.min = date.sec = 0;
  return timeOfDate(date);
}

bool serviceFunctions::isInWeehours() { return secondsOfDay(deviceDate(systemTime())) == 0; }

bool serviceFunctions::isInSundayWeehours() {
  return isInWeehours() && weekdayFromMonday(deviceDate(systemTime())) == 7;
}

int serviceFunctions::getDeviceTimeZone() {
  double now = deviceSeconds();
  CalendarDate here = deviceDate(now), utc = utcDate(now);
  double offset = secondsOfDay(here) - secondsOfDay(utc);
  // The two dates can be a day apart. With Monday 20:00 in UTC and Tuesday 04:00 here, -16 hours
  // plus a day makes 8. The remainder lets Sunday follow Saturday.
  if (!isSameDate(here, utc)) offset += here.weekday == utc.weekday % 7 + 1 ? kDay : -kDay;
  // Zones with a partial hour are rounded up, so 5.5 becomes 6 and -3.5 becomes -3.
  return int(std::ceil(offset / 3600));
}

std::string serviceFunctions::getServerTimeDesWithUtc(double time) {
  return "(UTC+" + std::to_string(gCurrentServerTimeZone()) + ") " +
         formatTime("!%Y-%m-%d %H:%M:%S", time + gZeroTimeZoneDiffTime());
}
