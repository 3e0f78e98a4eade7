/*
 * Sorts the members of one rank and tells the list's shared cards which member belongs at which
 * place. initData stores the pool and the sorted records, so it has to come first;
 * updateScrollSingle then converts grid places through the row's own position and must run again
 * whenever the row moves. removeMember withdraws the rank's cards by handing in an empty list.
 */
#include "app/game/alliance/allianceMembers/allianceMemberListSingle.h"

#include <algorithm>
#include <tuple>

#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/permissionCtrl.h"
#include "app/state/player/lordInfoCtrl.h"

VIEW_CLASS(allianceMemberListSingle);
VIEW_SAMPLE(allianceMemberListSingle, [] {
  allianceMgr& alliances = module<allianceMgr>();
  return Args{gAllianceRank::R3, alliances.getMemberList()["3"], alliances.getOwnAid()};
});

namespace {

// Sorts the strongest members first. If the player may see who is online, the online members and
// the player come before all others.
Table sortMemberList(const Table& members) {
  bool seesOnline = module<permissionCtrl>().checkPermission(gAPermission::VIEW_MEMBER_ONLINE_INFO);
  long long self = module<lordInfoCtrl>().getBaseInfo().uid();
  std::vector<Member> listed;
  for (const Value& member : members.values())
    if (!seesOnline || member["minfo"].isTable()) listed.push_back(member);
  std::ranges::sort(listed, {}, [&](const Member& member) {
    PlayerInfo player = member.uinfo();
    long long uid = member.minfo().uid();
    bool isOffline = seesOnline && player.online() != 0 && uid != self;
    // Tuples sort in ascending order, so false comes before true and the negated values put the
    // larger first: a strength of 500 becomes -500 and precedes -300. The uid settles ties, which
    // keeps equal members in a fixed order.
    return std::tuple(isOffline, -player.totalFc(), seesOnline ? -player.cityLevel() : 0, uid);
  });
  Table sorted;
  for (const Member& member : listed) sorted.push(member);
  return sorted;
}

}  // namespace

void allianceMemberListSingle::initData(const Args& args) {
  // If the argument isn't a memberCards the cast gives null, and the methods below then leave the
  // cards alone.
  pool_ = Weak<memberCards>(dynamic_cast<memberCards*>(args[3].object()));
  fill(args[0].integer(), sortMemberList(args[1].table()), args[2]);
}

void allianceMemberListSingle::updateScrollSingle() {
  if (!pool_ || !members_->isVisible()) return;
  std::vector<memberCards::Entry> entries;
  for (int i = 0; i < records_.size(); ++i) {
    Point inWorld = members_->toWorld(memberCards::gridPlace(i, records_.size()));
    // Grid places count from 0 but records from 1, hence the + 1. The place is stored in the
    // coordinates of the row's parent.
    entries.push_back({rank_, records_[i + 1], aid_, node().parent()->toNode(inWorld)});
    hang(entries.back(), i);
  }
  pool_->set(rank_, std::move(entries));
}

void allianceMemberListSingle::removeMember() {
  groupRow::removeMember();
  if (pool_) pool_->set(rank_, {});
}
