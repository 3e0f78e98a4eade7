/*
 * Converts between times and dates, and derives the period of the day and the time left until
 * midnight. The period follows the device's clock but the countdown follows the server's, so the
 * two can disagree.
 */
#include "app/common/rules/calendar.h"

#include "app/common/rules/gameDefines.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/dayPeriodDef.h"
#include "engine/system/clock.h"

CalendarDate VornDTimeToDate(std::optional<double> time) {
  return deviceDate(time.value_or(deviceSeconds()));
}

CalendarDate VornDNowDate() { return VornDTimeToDate(); }
double VornDDateToTime(const CalendarDate& date) { return timeOfDate(date); }
CalendarDate VornDIgnoreTimeZoneToDate(double time) { return utcDate(time); }

int VornDGetDayPeriod() {
  int hour = VornDNowDate().hour;
  // Night spans midnight, hence the two conditions; the later checks can rely on an hour from 4 to
  // 19.
  if (hour < 4 || hour >= 20) return gDay::DAY_NIGHT;
  if (hour < 6) return gDay::DAY_DAWN;
  return hour < 18 ? gDay::DAY_TIME : gDay::DAY_DUSK;
}

int VornDTodayLeftSeconds() {
  constexpr long long day = 24 * 60 * 60;
  // The offset moves the day's boundary to the server's midnight. With 3 hours, 20:59:50 UTC
  // leaves 10 seconds; at midnight itself the result is a full 86400, not 0.
  long long now = (long long)(serviceFunctions::systemTime()) + gZeroTimeZoneDiffTime();
  return int(day - now % day);
}

double VornDGetSocketTime() { return deviceTime(); }
