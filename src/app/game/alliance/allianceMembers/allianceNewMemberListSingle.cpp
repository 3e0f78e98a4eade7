/*
 * Fills the head of a member group from its arguments: the rank, records and alliance go to the
 * inherited showGroup, and the last argument then sets the arrow.
 */
#include "app/game/alliance/allianceMembers/allianceNewMemberListSingle.h"

#include "app/state/alliance/allianceMgr.h"

VIEW_CLASS(allianceNewMemberListSingle, .layout = "allianceMemberListSingle");
VIEW_SAMPLE(allianceNewMemberListSingle, [] {
  const allianceMgr& mgr = module<allianceMgr>();
  return Args{3, mgr.getMemberList()["3"], mgr.getOwnAid(), false};
});

void allianceNewMemberListSingle::initData(const Args& args) {
  showGroup(args[0].integer(), args[1].table(), args[2]);
  setState(args[3].isTrue());
}
