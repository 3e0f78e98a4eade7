// The entries of the activity centre: which events run or come, in which order, with how many
// rewards, and where a tap on one leads.
#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "app/constdef/ids.h"
#include "app/facade/activities/clientEventMgrTimerMgr.h"
#include "app/facade/activities/eventDescriptor.h"
#include "app/state/base/playerModule.h"

// Makes an event's entry from the state of its controller; nothing while it isn't to be listed.
using EventBuilder = Fn<std::optional<EventDescriptor>()>;

struct NormalEvent {
  int eid = 0;
  std::string name, des;  // as they are shown
  std::string icon, bg;
};

struct NewAndRedPointInfo {
  int eid = 0;
  bool isNew = false;
  int redPoint = 0;  // rewards that wait
};

class clientEventMgr : public PlayerModule {
 public:
  // ---- the list
  // Makes all entries anew. They stay as they are until the next call.
  const std::map<int, EventDescriptor>& getEventStateInfo();
  // Makes that entry anew; null when it isn't listed now.
  const EventDescriptor* getEventStateInfo(ActivityId eid);
  // The entry as it was made last.
  const EventDescriptor* getEventInfoByeid(int eid) const;
  // The entries of all events that the configuration describes.
  const std::map<int, EventDescriptor>& getCommonEventList();
  const EventDescriptor* getCommonEventList(int eid);
  // Those of these ids that are listed, as they stand in the centre: the new ones first, then the
  // open, the coming and the closed ones.
  std::vector<int> getSortTblByCeHua(const std::vector<int>& oriKeys) const;
  NewAndRedPointInfo getNewAndRedPointInfo(int eid) const;
  std::vector<NewAndRedPointInfo> getNewAndRedPointInfo() const;
  // A player at war sees only what belongs to his war, and what the configuration lets through.
  static bool conditionFilter(int eventID);

  // ---- one event
  // With `popTip` a refusal tells why.
  static bool judgeIsOpen(int eid, bool popTip = false);
  struct Click {
    bool trigger = false;  // the event leads somewhere
    bool limit = false;    // but not yet, at the castle's level
  };
  // Opens what belongs to the event. `entrance` tells where the tap was, for analytics.
  static Click singleClickEvent(int eid, const Value& entrance);

  // ---- what entries are made of
  // The text key of a state's countdown; empty when the event isn't listed then.
  static std::string judgeIsOnShow(int state);
  static std::string judgeIsOnlyOpenOnShow(int state);
  static std::string returnEventState(int state);
  static std::optional<EventDescriptor> addNormalEvent(const NormalEvent& info);
  static std::optional<EventDescriptor> addNormalOnlyOpenEvent(const NormalEvent& info);
  static const std::map<int, EventBuilder>& eventFuncList();

  // ---- countdowns
  static void addEventTimer(int eid, double leftTime);
  static std::optional<EventQueue> getEventTimer(ActivityId eid);
  // Draws a line of time: `fun1` a countdown, whose text the formatter makes from the time that is
  // left; `fun2` a message; `fun3` nothing.
  using Formatter = Fn<std::string(const std::string& time)>;
  static void getEventTimeString(const EventTime& timeObj, const Fn<void(const Formatter&)>& fun1,
                                 const Fn<void(const std::string&)>& fun2, const Fn<void()>& fun3);

 private:
  const EventDescriptor* makeCommonEvent(int eid);
  void store(int eid, const std::optional<EventDescriptor>& event);
  static void tryCall(const Fn<void()>& fun, int eid);

  std::map<int, EventDescriptor> nowEventStateList_;
};
