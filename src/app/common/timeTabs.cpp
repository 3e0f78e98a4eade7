#include "app/common/timeTabs.h"

#include <cmath>

#include "app/common/gamePanelManager.h"
#include "app/common/numberText.h"
#include "app/common/serviceFunctions.h"
#include "app/common/tabMachine/context.h"
#include "app/common/timeText.h"
#include "engine/text.h"

namespace {

constexpr double kNumberInterval = 0.02, kPanelInterval = 0.1;

// One step that is told the seconds since its last turn, first 0 at once, until it answers false.
Tab repeated(double interval, Fn<bool(double elapsed)> turn) {
  const auto update = [turn](Context& c, double elapsed) {
    if (!turn(elapsed)) c.thenStop();
  };
  return {{"s1", [update](Context& c) { update(c, 0); }},
          {"s1_update", update},
          {"s1_updateInterval", interval}};
}

}  // namespace

Tab VornDTabCountDown(double endTime, Text* label, TimeFormat formatFunc, double interval) {
  if (!formatFunc) formatFunc = VornDConvertSecondToString;
  return repeated(interval, [endTime, formatFunc, shown = Weak<Text>(label)](double) {
    const double left = endTime - serviceFunctions::systemTime();
    if (left < 0) return false;
    if (shown) shown->setText(formatFunc(left));
    return true;
  });
}

Tab VornDTabCountDown_NoLabel(double endTime, Fn<void(double)> formatFunc, double interval) {
  return repeated(interval, [endTime, formatFunc](double) {
    const double left = std::max(endTime - serviceFunctions::systemTime(), 0.0);
    formatFunc(left);
    return left > 0 && formatFunc;
  });
}

Tab VornDTabAddUpTime(double beginTime, Text* label, TimeFormat formatFunc, double interval) {
  return repeated(interval, [beginTime, formatFunc, shown = Weak<Text>(label)](double) {
    const double elapsed = serviceFunctions::systemTime() - beginTime;
    if (elapsed < 0) return false;
    if (shown) shown->setText(formatFunc(elapsed));
    return true;
  });
}

Tab VornDTabUpdateNumberLabel(Text* label, double startValue, double endValue, double duration,
                              TimeFormat formatFunc) {
  if (!formatFunc) formatFunc = [](double value) { return thousandsText(value); };
  return repeated(kNumberInterval,
                  [=, shown = Weak<Text>(label), total = 0.0](double elapsed) mutable {
                    total += elapsed;
                    const bool isOver = total >= duration;
                    const double way = isOver ? 1 : total / duration;
                    const double value = startValue + way * (endValue - startValue);
                    if (shown)
                      shown->setText(formatFunc(isOver ? endValue : std::floor(value + 0.5)));
                    return !isOver;
                  });
}

Tab VornDTabWaitView(std::string_view viewName) {
  const auto waitUntil = [name = std::string(viewName)](bool isOpen) {
    return repeated(kPanelInterval, [name, isOpen](double) {
      return bool(VornDSearchPanelFromManagerByName(name)) != isOpen;
    });
  };
  return {{"s1", [=](Context& c) { c.call(waitUntil(true), "s2"); }},
          {"s3", [=](Context& c) { c.call(waitUntil(false), "s4"); }}};
}
