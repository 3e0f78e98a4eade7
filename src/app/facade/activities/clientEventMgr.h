// The entries of the activity centre: which events are running or upcoming, in which order, with
// how many rewards, and where a tap on one leads.
#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "app/constdef/ids.h"
#include "app/facade/activities/clientEventMgrTimerMgr.h"
#include "app/facade/activities/eventDescriptor.h"
#include "app/state/base/playerModule.h"

// Builds an event's entry from the state of its controller; returns nothing if the event isn't to
// be listed.
using EventBuilder = Fn<std::optional<EventDescriptor>()>;

struct NormalEvent {
  int eid = 0;
  std::string name, des;  // as displayed, already translated
  std::string icon, bg;
};

struct NewAndRedPointInfo {
  int eid = 0;
  bool isNew = false;
  int redPoint = 0;  // rewards ready to collect
};

class clientEventMgr : public PlayerModule {
 public:
  // ---- the list
  // Rebuilds all entries and returns them.
  const std::map<int, EventDescriptor>& getEventStateInfo();
  // Rebuilds one entry; null if the event isn't listed at the moment.
  const EventDescriptor* getEventStateInfo(ActivityId eid);
  // The entry as last built; null if there is none.
  const EventDescriptor* getEventInfoByeid(int eid) const;
  // Rebuilds the entries of the events that the configuration describes, and returns all entries.
  const std::map<int, EventDescriptor>& getCommonEventList();
  const EventDescriptor* getCommonEventList(int eid);
  // The given events that are listed, in the order of the centre: new events first, then open,
  // upcoming and closed ones.
  std::vector<int> getSortTblByCeHua(const std::vector<int>& oriKeys) const;
  NewAndRedPointInfo getNewAndRedPointInfo(int eid) const;
  std::vector<NewAndRedPointInfo> getNewAndRedPointInfo() const;
  // Whether the event may be listed now: a player at war only sees that war, and the events that
  // the configuration allows during it.
  static bool conditionFilter(int eventID);

  // ---- one event
  // Whether the event is open. With `popTip`, tells the player why it isn't.
  static bool judgeIsOpen(int eid, bool popTip = false);
  struct Click {
    bool trigger = false;  // singleClickEvent knows what the event opens
    bool limit = false;    // the castle's level is too low for the event
  };
  // Opens what a tap on the event leads to, usually a screen. `entrance` tells where the tap was,
  // for analytics.
  static Click singleClickEvent(int eid, const Value& entrance);

  // ---- what entries are made of
  // The text key of the countdown for a state; empty if the event isn't listed in that state.
  static std::string judgeIsOnShow(int state);
  static std::string judgeIsOnlyOpenOnShow(int state);
  static std::string returnEventState(int state);
  static std::optional<EventDescriptor> addNormalEvent(const NormalEvent& info);
  static std::optional<EventDescriptor> addNormalOnlyOpenEvent(const NormalEvent& info);
  static const std::map<int, EventBuilder>& eventFuncList();

  // ---- countdowns
  static void addEventTimer(int eid, double leftTime);
  static std::optional<EventQueue> getEventTimer(ActivityId eid);
  // Calls the function that is to show the event's time: `fun1` for a countdown, with a formatter
  // that makes the text from the time left, `fun2` for a message, or `fun3` if no time is shown.
  using Formatter = Fn<std::string(const std::string& time)>;
  static void getEventTimeString(const EventTime& timeObj, const Fn<void(const Formatter&)>& fun1,
                                 const Fn<void(const std::string&)>& fun2, const Fn<void()>& fun3);

 private:
  const EventDescriptor* makeCommonEvent(int eid);
  void store(int eid, const std::optional<EventDescriptor>& event);
  static void tryCall(const Fn<void()>& fun, int eid);

  std::map<int, EventDescriptor> nowEventStateList_;
};
