/*
 * Keeps the state of each activity and moves it through closed, preparing and open as time passes.
 * The getters read the "activities" records, which the constructor holds on to. A state changes
 * either directly through setState or by the clock through follow. Both go through begin, which
 * also keeps the opening count and the "new" flag, and both announce the change once the records
 * are written.
 */
#include "app/state/schedule/activityShowCtrl.h"

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/activityDef.h"
#include "app/state/base/configTable.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/base/passedEnds.h"
#include "app/state/base/records.h"
#include "app/state/schedule/activityTimeRead.h"
#include "app/state/schedule/weeklyCalendarRead.h"

PLAYER_MODULE(activityShowCtrl);
MODULE_OPERATION(activityShowCtrl, getStateByID);
MODULE_OPERATION(activityShowCtrl, getOpenCountById);

namespace {

const ConfigTable bosses("worldBoss");

int stateAfter(int state) {
  using namespace gActivityState;
  // Closed leads to preparing and preparing to open; open, like any unknown state, leads to
  // closed.
  return state == CLOSE ? PREPARE : state == PREPARE ? OPEN : CLOSE;
}

}  // namespace

activityShowCtrl::activityShowCtrl() : activities_(records("activities")) {}

int activityShowCtrl::getStateByID(ActivityId id) const {
  // An activity without a recorded state counts as closed.
  return entry(id)["state"].integer(gActivityState::CLOSE);
}

bool activityShowCtrl::isActivityOpen(ActivityId id) const {
  return getStateByID(id) == gActivityState::OPEN;
}

std::optional<Countdown> activityShowCtrl::getTimeInfoByID(ActivityId id) const {
  const Value activity = activities_.byId(id);
  return activity.isTable() ? std::optional<Countdown>(activity) : std::nullopt;
}

Table activityShowCtrl::getActivityIDAry() const {
  Table ids;
  // The records' keys are text, so they are turned back into numbers to serve as ids.
  for (const Table::Entry& e : activities_) ids.push(parseNumber(e.key.text()));
  return ids;
}

Table activityShowCtrl::getActivityOrder() const {
  Table orders;
  for (const Value& id : getActivityIDAry().values())
    orders.set(Key::of(id), activityTimeRead::getOrder(id));
  return orders;
}

int activityShowCtrl::getOpenCountById(ActivityId id) const {
  return entry(id)["openCount"].integer();
}

Table activityShowCtrl::getParamByID(ActivityId id) const { return entry(id)["param"].table(); }

activityShowCtrl::Receivable activityShowCtrl::getReceiveStatusAndNum(ActivityId id) const {
  int count = 0;
  // Several reward features may belong to one activity, so their counts are added up.
  for (const ActivityRewards* rewards : FeatureEntry<ActivityRewards>::all())
    if (rewards->activityId == id.num()) count += rewards->count();
  return {count > 0, count};
}

bool activityShowCtrl::isShowGropupFundPage() const {
  // The page is shown to everyone while the fund isn't closed, and to a buyer even after that.
  return isShowGropupFundTime() ||
         getParamByID(gActivityTimeActivityID::GROWUPFUND)["isBought"].isTrue();
}

bool activityShowCtrl::isShowGropupFundTime() const {
  const int id = gActivityTimeActivityID::GROWUPFUND;
  // The preparing state counts as well. Buying the fund ends the offer for this player.
  return getStateByID(id) != gActivityState::CLOSE && !getParamByID(id)["isBought"].isTrue();
}

bool activityShowCtrl::isSurprisedDropOpenOrPrepare() const {
  return getStateByID(gACtivityCenterUIEnum::SURPRISED_DROP) != gActivityState::CLOSE;
}

double activityShowCtrl::getBossMaxAttackNum(ObjId objId) const {
  return bosses.value(objId, "maxAttackNum").num();
}

double activityShowCtrl::getBossMaxKillNum(ObjId objId) const {
  return bosses.value(objId, "maxKillNum").num();
}

void activityShowCtrl::setState(int id, int state) {
  // The state lasts its full configured duration from now, whatever end was recorded before.
  begin(id, state, serviceFunctions::systemTime() + activityTimeRead::getDuration(id, state));
  announce("MESSAGE_SERVER_EVENTCENTER_COMMONEVENT_REFRESH", {{"activityID", Table::list({id})}});
}

void activityShowCtrl::begin(ActivityId id, int state, double end) {
  Table activity = entry(id);
  // If the records have no table for this id yet, this one is stored first, so that the values set
  // below reach them.
  if (!activities_.byId(id).isTable()) activities_.setById(id, activity);
  const bool isOpen = state == gActivityState::OPEN;
  // Compares with the old state, so it must come before "state" is set below. Setting an open
  // activity to open again neither raises the count nor marks it as new again, and going from
  // closed to preparing skips this block.
  if (isOpen != isActivityOpen(id)) {
    if (isOpen) activity.set("openCount", getOpenCountById(id) + 1);
    // An activity is new until the player has looked at it or it is over.
    const std::optional<Table> order = weeklyCalendarRead::getActivityOrder(id);
    // Only activities whose calendar entry has "tips" 1 carry the flag; the empty Value clears it
    // when the activity stops being open.
    if (order && (*order)["tips"] == 1)
      records("newEvents").setById(id, isOpen ? Value(true) : Value());
  }
  activity.set("state", state);
  activity.set("finishTime", end);
}

// Goes through all the states that have ended since the last call, which may have been long ago.
void activityShowCtrl::follow(double now) {
  bool isAnyOver = false;  // checked first, without allocating, since nothing ends in most seconds
  for (const Table::Entry& e : activities_)
    isAnyOver |= PassedEnds(now).take(e.value["finishTime"].num());
  if (!isAnyOver) return;
  Table changed;
  // The ids are a separate list made beforehand, so begin can write to the records during the
  // loop.
  for (const Value& id : getActivityIDAry().values()) {
    bool hasChanged = false;
    // Each pass handles one ended state: begin writes the next end, and the condition reads it
    // again. If closed, preparing and open have all ended, three passes lead back to closed, with
    // the opening counted once.
    for (PassedEnds passed(now); passed.take(entry(id)["finishTime"].num()); hasChanged = true) {
      const int next = stateAfter(getStateByID(id));
      // Gets passed.time() and not `now`, since several states may have ended before `now`, each
      // at its own time.
      begin(id, next, activityTimeRead::getEnd(id, next, passed.time()));
    }
    // Added once, however many states the activity went through.
    if (hasChanged) changed.push(id);
  }
  // A single message after the loop, so that listeners find all the activities up to date.
  if (changed.size() > 0)
    announce("MESSAGE_SERVER_EVENTCENTER_COMMONEVENT_REFRESH", {{"activityID", changed}});
}
