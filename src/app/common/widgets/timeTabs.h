// Tabs that show running times and numbers in labels. The caller's next step follows when they are
// over, and they end with their caller.
//
//   c.call(VornDTabCountDown(gift.limitTime(), *left_), "s2");
//
// Times are server times. If the label is removed, the time still runs on.
#pragma once

#include <string>

#include "app/common/tabMachine/tab.h"
#include "engine/text/text.h"

using TimeFormat = Fn<std::string(double seconds)>;
inline constexpr double kTimeTabInterval = 0.5;

// Shows the time left until `endTime`, by default as a clock.
Tab VornDTabCountDown(double endTime, Text& label, TimeFormat formatFunc = {},
                      double interval = kTimeTabInterval);
// Calls `formatFunc` with the time left, which is 0 in the last call.
Tab VornDTabCountDown_NoLabel(double endTime, Fn<void(double secondsLeft)> formatFunc,
                              double interval = kTimeTabInterval);
// Shows the time since `beginTime`. Ends by itself only if `beginTime` is in the future.
Tab VornDTabAddUpTime(double beginTime, Text& label, TimeFormat formatFunc,
                      double interval = kTimeTabInterval);
// Shows a number that runs from `startValue` to `endValue` within `duration` seconds.
Tab VornDTabUpdateNumberLabel(Text& label, double startValue, double endValue, double duration,
                              TimeFormat formatFunc = {});
// Ends at the given server time. If the server's clock is corrected in the meantime,
// MESSAGE_TAB_TIME_REFRESH makes it calculate the wait again.
Tab tabWaitUntil(double time);
// Ends once a panel of that class has been opened and closed.
Tab VornDTabWaitView(const std::string& viewName);

// Formats a duration as "2 h 5 min" in the player's language, with the minutes rounded up.
std::string gCalcTimeStr(double sec);
// Seconds until the server's next midnight.
double gNextDayRemainTime();
std::string gTimeZoneTimeToDate(double time);  // "2024/05/01", the date on the server
