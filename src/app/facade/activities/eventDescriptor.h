// What the activity centre shows of one event.
#pragma once

#include <string>

#include "engine/base/fn.h"
#include "engine/base/value.h"

// The line that tells an event's time: a countdown, a fixed message, or none.
struct EventTime {
  std::string timeType;                                    // "showTime", "showMsg" or "noMsg"
  std::string timerLast;                                   // text key with {time}
  Fn<std::string(const std::string& time)> timerFun = {};  // makes the text instead of `timerLast`
  std::string timerMsg = {};
};

struct EventDescriptor {
  int eventID = 0;
  int eventState = 0;  // gActivityState
  int eventType = 0;   // 1 for the common events of the configuration
  EventTime eventLeftTime;
  std::string eventName, eventDes;  // as displayed, already translated
  std::string flagIcon, pageBg;
  Table otherData = {};  // {timerLast}, for common events only
};
