/*
 * Builds tabs that follow the server's clock or animate a number, and turns server times into
 * texts. Most of them run on `tabRepeat`, whose step function shows a value and returns whether to
 * go on. The clock tabs work out their value from `systemTime()` at each step, so late ticks don't
 * add up to an error; the number animation sums the elapsed times instead. Labels are held weakly,
 * so a step checks that its label still exists before writing to it.
 */
#include "app/common/widgets/timeTabs.h"

#include <cmath>
#include <ctime>

#include "app/common/language/i18n.h"
#include "app/common/language/timeText.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/rules/gameDefines.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/strings/numberText.h"
#include "app/common/tabMachine/context.h"
#include "app/common/tabMachine/g_t.h"

using serviceFunctions::systemTime;

namespace {

constexpr double kNumberInterval = 0.02;
constexpr double kViewInterval = 0.1;
constexpr int kDay = 86400;

// Calls `step` immediately and then at each interval, until it returns false.
Tab tabRepeat(double interval, Fn<bool(double elapsed)> step) {
  // The first call passes 0 as the elapsed time, by which `VornDTabUpdateNumberLabel` recognises a
  // new run.
  return {
      {"s1",
       [step](Context& c) {
         if (!step(0)) c.thenStop();
       }},
      {"s1_update",
       [step](Context& c, double elapsed) {
         if (!step(elapsed)) c.thenStop();
       }},
      {"s1_updateInterval", interval},
  };
}

void show(const Weak<Text>& label, const std::string& text) {
  if (label) label->setText(text);
}

Tab tabWaitPanel(const std::string& viewName, bool isOpen) {
  return tabRepeat(kViewInterval, [viewName, isOpen](double) {
    // Goes on while the panel's presence differs from the one wanted, so it ends at once if that
    // is already reached.
    return (VornDSearchPanelFromManagerByName(viewName) != nullptr) != isOpen;
  });
}

std::tm serverDate(double time) {
  // The server's zone is added to the seconds and the sum is read as UTC, which keeps the device's
  // own time zone out of the result.
  std::time_t seconds = std::time_t(time) + gZeroTimeZoneDiffTime();
  std::tm date{};
  gmtime_r(&seconds, &date);
  return date;
}

}  // namespace

Tab VornDTabCountDown(double endTime, Text& label, TimeFormat formatFunc, double interval) {
  if (!formatFunc) formatFunc = &VornDConvertSecondToString;
  return tabRepeat(interval, [endTime, label = Weak<Text>(&label), formatFunc](double) {
    double left = endTime - systemTime();
    // Once the time is over, the label keeps its last text: with 0.4 seconds left it is updated,
    // at the next tick with -0.1 it isn't and the tab ends.
    if (left >= 0) show(label, formatFunc(left));
    return left >= 0;
  });
}

Tab VornDTabCountDown_NoLabel(double endTime, Fn<void(double)> formatFunc, double interval) {
  return tabRepeat(interval, [endTime, formatFunc](double) {
    // A late tick would give a negative rest; the limit makes it exactly 0. An `endTime` that has
    // already passed leads to a single call.
    double left = std::max(0.0, endTime - systemTime());
    formatFunc(left);
    return formatFunc && left > 0;
  });
}

// Unlike `VornDTabCountDown`, this has no default format, so the caller has to pass one.
Tab VornDTabAddUpTime(double beginTime, Text& label, TimeFormat formatFunc, double interval) {
  return tabRepeat(interval, [beginTime, label = Weak<Text>(&label), formatFunc](double) {
    double elapsed = systemTime() - beginTime;
    if (elapsed >= 0) show(label, formatFunc(elapsed));
    return elapsed >= 0;
  });
}

Tab VornDTabUpdateNumberLabel(Text& label, double startValue, double endValue, double duration,
                              TimeFormat formatFunc) {
  if (!formatFunc) formatFunc = [](double number) { return thousandsText(number); };
  return tabRepeat(
      kNumberInterval, [=, label = Weak<Text>(&label), total = 0.0](double elapsed) mutable {
        total = elapsed == 0 ? 0 : total + elapsed;  // 0 at the start of each run of the tab
        // A `duration` of 0 gives a share of 1 immediately, which also avoids dividing by zero.
        double share = total < duration ? total / duration : 1;
        // Values on the way are rounded to whole numbers: from 0 to 10, a share of 0.25 gives
        // floor(2.5 + 0.5) = 3. The last step passes `endValue` unrounded, so the label ends on
        // the exact number.
        show(label,
             formatFunc(share < 1 ? std::floor(startValue + share * (endValue - startValue) + 0.5)
                                  : endValue));
        return share < 1;
      });
}

Tab tabWaitUntil(double time) {
  return {{"s1",
           [](Context& c) {
             c.registerMsg("MESSAGE_TAB_TIME_REFRESH", [](Context& c, const Table&) {
               // If `wait1` is over, the time is checked every second anyway.
               if (!c.hasSub("wait1")) return;
               // The running delay was worked out from the old clock, so it is dropped and `look`
               // takes the difference anew.
               c.abort("wait1");
               c.start("look");
             });
             c.start("look");
           }},
          {"look",
           [time](Context& c) {
             double left = time - systemTime();
             if (left <= 0) return c.thenStop();
             // When this delay is over, `wait2` follows.
             c.call(g_t::delay(left), "wait1");
           }},
          {"wait2",
           [time](Context& c) {
             // The clock may have been set back during the delay, so the time is compared again.
             // If a wait for 1000 ends while the clock reads 998, `wait2_tick` carries on until it
             // reads 1000.
             if (time <= systemTime()) c.thenStop();
           }},
          {"wait2_tick",
           [time](Context& c) {
             if (time <= systemTime()) c.thenStop();
           }},
          {"event", g_t::empty_event}};
}

Tab VornDTabWaitView(const std::string& viewName) {
  // The first wait runs as `s2` and leads to `s3`, which waits for the panel to go. A panel that
  // is open at the start counts as opened.
  return {{"s1", [=](Context& c) { c.call(tabWaitPanel(viewName, true), "s2"); }},
          {"s3", [=](Context& c) { c.call(tabWaitPanel(viewName, false), "s4"); }}};
}

std::string gCalcTimeStr(double sec) {
  // Rounds up before splitting into hours, so 3599 seconds become 60 minutes and thus 1 hour, not
  // 0 hours and 60 minutes. 3601 seconds become 1 hour and 1 minute.
  int minutes = int(std::ceil(sec / 60));
  int hours = minutes / 60, rest = minutes % 60;
  std::string ofHours = i18n("common_text_226", {{"hour", hours}});
  std::string ofMinutes = i18n("common_text_225", {{"min", rest}});
  if (hours <= 0) return ofMinutes;
  return rest > 0 ? ofHours + " " + ofMinutes : ofHours;
}

double gNextDayRemainTime() {
  std::tm now = serverDate(systemTime());
  // Runs from 86400 at midnight down to 1 at 23:59:59, so it is never 0.
  return kDay - now.tm_hour * 3600 - now.tm_min * 60 - now.tm_sec;
}

std::string gTimeZoneTimeToDate(double time) {
  std::tm date = serverDate(time);
  char text[32];
  std::strftime(text, sizeof text, "%Y/%m/%d", &date);
  return text;
}
