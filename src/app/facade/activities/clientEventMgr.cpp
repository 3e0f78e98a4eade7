/*
 * Collects the events that the activity screens show, and keeps one entry for each event id in
 * nowEventStateList_. Entries come from the builders in eventFuncList() or, for common events,
 * from the schedule and the event's configuration; both kinds pass conditionFilter, which hides
 * events during a war. The sorting and the red points read the stored entries, so the list must be
 * refreshed before they are used. Countdowns are held separately, in clientEventMgrTimerMgr.
 */
#include "app/facade/activities/clientEventMgr.h"

#include <algorithm>

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/constdef/activityDef.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/schedule/activityCenterUICtrl.h"
#include "app/state/schedule/activityShowCtrl.h"
#include "app/state/schedule/activityTimeRead.h"
#include "app/state/schedule/commonEventRead.h"
#include "app/state/world/worldMapDefine.h"
#include "engine/base/error.h"
#include "engine/base/log.h"

namespace {

constexpr int kCommonEvent = 1;
// The gaps between the weights form groups as long as the configured orders stay below 2000: new
// and open, other new ones, open, then the rest.
constexpr double kNewWeight = 4000, kOpenWeight = 2000;

bool isIn(const std::vector<int>& ids, int id) {
  return std::find(ids.begin(), ids.end(), id) != ids.end();
}

}  // namespace

// ---- the list

const std::map<int, EventDescriptor>& clientEventMgr::getEventStateInfo() {
  // Starting from an empty map removes events that the filter now rejects or whose builder fails.
  // It also invalidates the pointers to entries that earlier calls returned.
  nowEventStateList_.clear();
  for (const auto& builder : eventFuncList())
    if (conditionFilter(builder.first))
      tryCall([&] { store(builder.first, builder.second()); }, builder.first);
  return getCommonEventList();
}

// Refreshes a single event and leaves the other entries alone. An id without a builder is treated
// as a common event.
const EventDescriptor* clientEventMgr::getEventStateInfo(ActivityId eid) {
  int id = eid.integer();
  auto builder = eventFuncList().find(id);
  if (builder == eventFuncList().end()) return getCommonEventList(id);
  std::optional<EventDescriptor> event;
  tryCall(
      [&] {
        if (conditionFilter(id)) event = builder->second();
      },
      id);
  // If the filter rejects the event or its builder throws, `event` is still empty here; the old
  // entry is then erased and the caller gets a null pointer instead of outdated data.
  store(id, event);
  return getEventInfoByeid(id);
}

const EventDescriptor* clientEventMgr::getEventInfoByeid(int eid) const {
  auto entry = nowEventStateList_.find(eid);
  return entry == nowEventStateList_.end() ? nullptr : &entry->second;
}

const std::map<int, EventDescriptor>& clientEventMgr::getCommonEventList() {
  for (const Value& eid : module<activityShowCtrl>().getActivityIDAry().values())
    makeCommonEvent(eid.integer());
  return nowEventStateList_;
}

const EventDescriptor* clientEventMgr::getCommonEventList(int eid) {
  // Only ids that the schedule lists are built, so an unlisted one gives a null pointer.
  for (const Value& listed : module<activityShowCtrl>().getActivityIDAry().values())
    if (listed.integer() == eid) return makeCommonEvent(eid);
  return nullptr;
}

// Builds and stores the entry of an event that has no builder of its own. Without a configuration
// it returns null and changes nothing.
const EventDescriptor* clientEventMgr::makeCommonEvent(int eid) {
  std::optional<CommonEvent> info = commonEventRead::getInfoByEID(eid);
  if (!info) return nullptr;
  const activityShowCtrl& schedule = module<activityShowCtrl>();
  int state = schedule.getStateByID(eid);
  std::string timeKey = state == gActivityState::CLOSE  ? "common_text_699"
                        : state == gActivityState::OPEN ? "common_text_607"
                                                        : "common_text_606";
  // The countdown is set before the filter is asked, so an event hidden by a war still has its
  // remaining time.
  if (auto queue = schedule.getTimeInfoByID(eid)) addEventTimer(eid, queue->getRemainTime());
  std::optional<EventDescriptor> event;
  if (conditionFilter(eid))
    event = EventDescriptor{eid,
                            state,
                            kCommonEvent,
                            {"showTime", timeKey},
                            i18n(info->name()),
                            i18n("unused"),
                            info->icon(),
                            info->image(),
                            {{"timerLast", timeKey}}};
  store(eid, event);
  return getEventInfoByeid(eid);
}

void clientEventMgr::store(int eid, const std::optional<EventDescriptor>& event) {
  if (event)
    nowEventStateList_[eid] = *event;
  else
    nowEventStateList_.erase(eid);
}

// Calls `fun`, which builds an event's entry. If the event's controller throws, logs the error, so
// that the other events are unaffected.
void clientEventMgr::tryCall(const Fn<void()>& fun, int eid) {
  // Only Error is caught; other exceptions pass through to the caller.
  try {
    fun();
  } catch (const Error& error) {
    logNote("event " + std::to_string(eid) + ": " + error.what() + "\n" + error.trace());
  }
}

// Sorts by descending weight and drops ids that have no stored entry, so the result can be shorter
// than the input.
std::vector<int> clientEventMgr::getSortTblByCeHua(const std::vector<int>& oriKeys) const {
  Table orders = module<activityShowCtrl>().getActivityOrder();
  std::vector<std::pair<double, int>> weighed;
  for (int eid : oriKeys) {
    const EventDescriptor* event = getEventInfoByeid(eid);
    if (!event) continue;
    const Value order = orders.byId(eid);
    double weight = 0;
    // An open event with beginorde 30 weighs 2030 and one in preparation with prepareorder 50
    // weighs 50. If the second is new, it rises to 4050 and comes first. Events in other states
    // weigh 0 unless they are new.
    if (event->eventState == gActivityState::OPEN) weight = order["beginorde"].num() + kOpenWeight;
    if (event->eventState == gActivityState::PREPARE) weight = order["prepareorder"].num();
    if (module<activityCenterUICtrl>().isHaveNewFlag(eid)) weight += kNewWeight;
    weighed.emplace_back(weight, eid);
  }
  // A stable sort keeps events of equal weight in the order in which the caller listed them.
  std::stable_sort(weighed.begin(), weighed.end(),
                   [](const auto& a, const auto& b) { return a.first > b.first; });
  std::vector<int> sorted;
  for (const auto& [weight, eid] : weighed) sorted.push_back(eid);
  return sorted;
}

NewAndRedPointInfo clientEventMgr::getNewAndRedPointInfo(int eid) const {
  activityShowCtrl::Receivable waiting = module<activityShowCtrl>().getReceiveStatusAndNum(eid);
  // The count is 0 unless the controller says that something is waiting.
  return {eid, module<activityCenterUICtrl>().isHaveNewFlag(eid),
          waiting.isThere ? waiting.count : 0};
}

std::vector<NewAndRedPointInfo> clientEventMgr::getNewAndRedPointInfo() const {
  std::vector<NewAndRedPointInfo> all;
  for (const auto& [eid, event] : nowEventStateList_) all.push_back(getNewAndRedPointInfo(eid));
  return all;
}

// Decides whether an event may be listed now. Outside the three wars every event passes; during
// one, the war events answer for themselves and the others need permission.
bool clientEventMgr::conditionFilter(int eventID) {
  using namespace gACtivityCenterUIEnum;
  static const std::vector<int> eventNotInWarShowList{STRONGEST_LORD, ROME_ACTIVITY, HERO_TRIAL};
  struct War {
    int eventID;
    bool (*isIn)();
  };
  static constexpr War eventMutualList[] = {{PYRAMID_BATTLE, &worldMapDefine::isInPyramid},
                                            {KINGDOM_BATTLE, &worldMapDefine::isInKingdomBattle},
                                            {LEGEND_LORD, &worldMapDefine::isInLegendLord}};
  bool isAtWar = false;
  for (const War& war : eventMutualList) isAtWar |= war.isIn();
  if (!isAtWar) return true;
  // In the pyramid, for example, PYRAMID_BATTLE is listed, while KINGDOM_BATTLE is hidden unless
  // the player is in that battle too.
  for (const War& war : eventMutualList)
    if (war.eventID == eventID) return war.isIn();
  // The events named above are hidden in any of the wars, whatever the schedule says; for the
  // others its setting for enemy territory decides.
  return !isIn(eventNotInWarShowList, eventID) &&
         activityTimeRead::getActivityEnemyShowByID(eventID);
}

bool clientEventMgr::judgeIsOpen(int eid, bool popTip) {
  int state = module<activityShowCtrl>().getStateByID(eid);
  if (state == gActivityState::OPEN) return true;
  // Callers that pass popTip as false get the answer silently. A state other than OPEN, PREPARE or
  // CLOSE also returns false, without a tip.
  if (popTip && state == gActivityState::PREPARE) VornDShowMsgTip(i18n("common_text_608"));
  if (popTip && state == gActivityState::CLOSE) {
    VornDShowMsgTip(i18n("common_text_2486"));
    logNote("event " + std::to_string(eid) + " is closed");
  }
  return false;
}

// ---- countdowns

void clientEventMgr::addEventTimer(int eid, double leftTime) {
  module<clientEventMgrTimerMgr>().addQueue(eid, {}, {}, leftTime);
}

std::optional<EventQueue> clientEventMgr::getEventTimer(ActivityId eid) {
  return module<clientEventMgrTimerMgr>().queryQueue(eid);
}

// Calls at most one of the three functions, chosen by timeType: fun1 gets a formatter for a
// running countdown, fun2 a fixed message, and fun3 means there is nothing to show. An unknown
// type calls none of them.
void clientEventMgr::getEventTimeString(const EventTime& timeObj,
                                        const Fn<void(const Formatter&)>& fun1,
                                        const Fn<void(const std::string&)>& fun2,
                                        const Fn<void()>& fun3) {
  if (timeObj.timeType == "showMsg") return fun2(timeObj.timerMsg);
  if (timeObj.timeType == "noMsg") return fun3();
  if (timeObj.timeType != "showTime") return;
  if (timeObj.timerLast.empty()) return fun1(timeObj.timerFun);
  // The key is copied into the formatter, which may be used after timeObj is gone. For the key
  // common_text_607 and the time "01:30", it returns that text with "01:30" as its `time`.
  fun1([key = timeObj.timerLast](const std::string& time) { return i18n(key, {{"time", time}}); });
}
