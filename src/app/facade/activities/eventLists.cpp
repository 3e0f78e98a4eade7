/*
 * Splits the entries of the activity centre into two lists, offers and other events, by what
 * `activityTimeRead` says of each, and sorts both in the centre's order. The module operations
 * return the same lists as tables of ids.
 */
#include "app/facade/activities/eventLists.h"

#include "app/constdef/activityDef.h"
#include "app/facade/activities/clientEventMgr.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/schedule/activityTimeRead.h"

READER_OPERATION(rechargeActivityListModule, getDailyLoginID);

namespace {

std::vector<int> listed(bool areOffers) {
  clientEventMgr& events = module<clientEventMgr>();
  std::vector<int> ids;
  // This rebuilds all entries at each call, so the list reflects the current state;
  // `getSortTblByCeHua` is const and only orders what was built.
  for (const auto& [eid, event] : events.getEventStateInfo())
    if (activityTimeRead::getActivityShowInRechargefByID(eid) == areOffers) ids.push_back(eid);
  return events.getSortTblByCeHua(ids);
}

Value entries(const std::vector<int>& ids) {
  Table entries;
  for (int eid : ids) entries.push(Table{{"eventID", eid}});
  return entries;
}

const ModuleOperation events("eventListModule", "centerGetList",
                             [](const Args&) { return entries(eventListModule::getList()); });
const ModuleOperation offers("rechargeActivityListModule", "centerGetList", [](const Args&) {
  return entries(rechargeActivityListModule::getList());
});

}  // namespace

std::vector<int> eventListModule::getList() { return listed(false); }

std::vector<int> rechargeActivityListModule::getList() { return listed(true); }

int rechargeActivityListModule::getDailyLoginID() { return gACtivityCenterUIEnum::DAILY_LOGIN; }
