/*
 * Runs the member list request against a timer, and the first to finish ends the wait.
 */
#include "app/facade/players/playerListHelper.h"

#include "app/common/tabMachine/g_t.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/allianceQuery.h"

Tab playerListHelper::tabRequestAlliance(double seconds) {
  // Read when the tab is created, not when it starts.
  const Value aid = module<allianceMgr>().getOwnAid();
  return {{"s1", [aid, seconds](Context& c) {
             Tab request = tabRequest(allianceQuery::reqMemberList, aid);
             c.call(g_t::select(request, Tab(g_t::delay(seconds))), "s2");
           }}};
}
