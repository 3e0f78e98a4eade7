// Times and numbers that run in labels, as tabs: the caller's next step follows when they are over,
// and they end with it.
//
//   c.call(VornDTabCountDown(gift.limitTime(), *left_), "s2");
//
// Times are the server's. A label that has gone is left alone, the time runs on.
#pragma once

#include <string>

#include "app/common/tabMachine/tab.h"
#include "engine/text/text.h"

using TimeFormat = Fn<std::string(double seconds)>;
inline constexpr double kTimeTabInterval = 0.5;

// Shows the time left, by default as a clock.
Tab VornDTabCountDown(double endTime, Text& label, TimeFormat formatFunc = {},
                      double interval = kTimeTabInterval);
// Tells the time left; the last time it is 0.
Tab VornDTabCountDown_NoLabel(double endTime, Fn<void(double secondsLeft)> formatFunc,
                              double interval = kTimeTabInterval);
// Shows the time since then, without an end.
Tab VornDTabAddUpTime(double beginTime, Text& label, TimeFormat formatFunc,
                      double interval = kTimeTabInterval);
// Counts to a new number.
Tab VornDTabUpdateNumberLabel(Text& label, double startValue, double endValue, double duration,
                              TimeFormat formatFunc = {});
// Ends at that time of the server, also when its clock is corrected meanwhile.
Tab tabWaitUntil(double time);
// Ends when a panel of that class has been opened and closed again.
Tab VornDTabWaitView(const std::string& viewName);

// "2 h 5 min" in the words of the language, minutes rounded up.
std::string gCalcTimeStr(double sec);
// Seconds to the server's next midnight.
double gNextDayRemainTime();
std::string gTimeZoneTimeToDate(double time);  // "2024/05/01" on the server
