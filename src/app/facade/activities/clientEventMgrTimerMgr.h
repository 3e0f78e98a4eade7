// The countdowns beside the entries of the activity centre, one for each event. A countdown's key
// is the event's id, as a number or as text.
#pragma once

#include <map>
#include <optional>
#include <string>

#include "app/state/base/countdown.h"
#include "app/state/base/playerModule.h"
#include "engine/base/scheduler.h"

struct EventQueue : Record {
  RECORD(EventQueue)
  FIELD(std::string, qtype)
  FIELD(Value, starttime)
  FIELD(Value, totaltime)
  FIELD(Countdown, timerNode)
};

class clientEventMgrTimerMgr : public PlayerModule {
 public:
  ~clientEventMgrTimerMgr() override;

  // Starts the countdown of a key, replacing one that is running.
  void addQueue(const Value& queuetype, const Value& starttime, const Value& totaltime,
                double lefttime);
  void removeQueue(const Value& queuetype);
  // The countdown of a key; nothing if none is running.
  std::optional<EventQueue> queryQueue(const Value& queuetype) const;

 private:
  struct Running {
    EventQueue queue;
    TimerId timer;
  };
  std::map<std::string, Running> queue_;
};
