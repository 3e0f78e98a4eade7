// Times that run in labels, as flows: a screen calls one and goes on when it has ended.
//
//   c.call(VornDTabCountDown(gift.limitTime(), label.get()), "s2");
//
// Times are the server's, in seconds. A label that is gone is left out; its flow goes on.
#pragma once

#include <string>
#include <string_view>

#include "app/common/tabMachine/tab.h"

class Text;

using TimeFormat = Fn<std::string(double)>;

// The time left, "01:23:45" unless told otherwise. Ends once it is over.
Tab VornDTabCountDown(double endTime, Text* label, TimeFormat formatFunc = {},
                      double interval = 0.5);
// Tells the function instead, last that nothing is left.
Tab VornDTabCountDown_NoLabel(double endTime, Fn<void(double secondsLeft)> formatFunc,
                              double interval = 0.5);
// The time since then; goes on until it is stopped.
Tab VornDTabAddUpTime(double beginTime, Text* label, TimeFormat formatFunc, double interval = 0.5);
// A number that grows, or shrinks, to another one: "12,345" unless told otherwise.
Tab VornDTabUpdateNumberLabel(Text* label, double startValue, double endValue, double duration,
                              TimeFormat formatFunc = {});
// Ends once a panel of that class has been open and has closed again.
Tab VornDTabWaitView(std::string_view viewName);
