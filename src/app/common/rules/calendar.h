// Dates by the device's clock or in UTC, lists of random numbers, and the names of files.
//
// The game's calendar is that of the server: add gZeroTimeZoneDiffTime to a time and read
// VornDIgnoreTimeZoneToDate.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/system/clock.h"

// In the device's zone; without a time, now.
CalendarDate VornDTimeToDate(std::optional<double> time = {});
CalendarDate VornDNowDate();
double VornDDateToTime(const CalendarDate& date);
CalendarDate VornDIgnoreTimeZoneToDate(double time);
int VornDGetDayPeriod();  // gDay, by the device's clock

// Whole numbers from `minNum` to `maxNum`, or fractions from 0 to `minNum`. With `needFloat` the
// same fraction below 1 is added to all.
std::vector<double> VornDGetRandNum(int count, double minNum, std::optional<double> maxNum = {},
                                    bool needFloat = false);

// Whether "\" stands between folders.
bool VornDGetIsWindows();
std::string VornDStripExtension(std::string_view filename);
// What follows the last folder; nothing when that is no file's name.
std::optional<std::string> VornDGetFileName(std::string_view filename,
                                            bool isWindows = VornDGetIsWindows());

// Screens call this when they close; there is nothing to do.
inline void VornCollectgarbage(std::string_view target = {}) {}

int VornDTodayLeftSeconds();  // until midnight on the server's clock

// The device's clock with its fractions of a second.
double VornDGetSocketTime();
