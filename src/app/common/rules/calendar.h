// Dates by the device's clock or in UTC, and the time of day.
//
// The game uses the server's calendar: pass a time plus gZeroTimeZoneDiffTime() to
// VornDIgnoreTimeZoneToDate().
#pragma once

#include <optional>

#include "engine/system/clock.h"

// The date of a time, by default now, in the device's zone.
CalendarDate VornDTimeToDate(std::optional<double> time = {});
CalendarDate VornDNowDate();
double VornDDateToTime(const CalendarDate& date);
CalendarDate VornDIgnoreTimeZoneToDate(double time);
int VornDGetDayPeriod();  // a gDay value, by the device's clock

int VornDTodayLeftSeconds();  // seconds until midnight on the server's clock

// The device's time, with fractions of a second.
double VornDGetSocketTime();
