/*
 * Picks out the marches that threaten or concern the player and decides whether to warn of them.
 * `isMeant` and `isIncoming` filter the marches, `getAllWatchTowerQueue` adds invitations to an
 * escort and sorts, and `judgeCouldWarning` tells which of these are hostile. The number of
 * warnings is kept in `frmCount_`, which doesn't follow the marches by itself: `countRedFrm` has
 * to run after they change. A warning that the player switched off is marked on the march itself.
 */
#include "app/state/world/watchTowerQueueMgr.h"

#include <algorithm>
#include <vector>

#include "app/common/messages/gameMessageManager.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/state/base/recordWrites.h"
#include "app/state/base/records.h"
#include "app/state/city/cityBase.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/ownUid.h"
#include "app/state/world/escortAssistCtrl.h"
#include "app/state/world/worldMapDefine.h"

namespace {
// Reader and writer of this flag share the key, so that they can't drift apart.
constexpr const char* kSoulsIgnored = "areSoulsIgnored";
}

WatchTowerQueueMgr::WatchTowerQueueMgr(Table marches, Table soulMarches)
    : marches_(std::move(marches)), soulMarches_(std::move(soulMarches)) {}

// Whether the march is headed for a place without an owner where that player has soldiers: a field,
// a captured place or an alliance's building.
bool WatchTowerQueueMgr::isAtGarrisonOf(long long uid, const MarchQueue& march) const {
  const int type = march.queueType();
  if (type != gMapMoveLineServerType::moveLineTypeAttackResource &&
      !marchKind::isOccupation(type) && !marchKind::isOnAllianceBuild(type))
    return false;
  // The guard must have arrived: an army of the player that is still under way to the same target,
  // or returning from it, doesn't count.
  for (const Table::Entry& e : marches_)
    if (const MarchQueue guard = e.value; guard.uid() == uid && guard.isWorking() &&
                                          !guard.isReturning() &&
                                          guard.getToId() == march.getToId())
      return true;
  return false;
}

bool WatchTowerQueueMgr::isMeant(const MarchQueue& march) const {
  long long own = module<realmWorld>().own().minfo().uid();
  if (march.uid() == own) return false;
  if (march.to()["uid"].num() != own && !isAtGarrisonOf(own, march)) return false;
  // An army that joined a rally counts only if the player leads that rally. With massId 9, march 9
  // must be the player's own; so allies on their way to the player's rally are listed, but not
  // those joining somebody else's.
  return !march.massId() || MarchQueue(marches_.byId(march.massId())).uid() == own;
}

bool WatchTowerQueueMgr::isIncoming(const MarchQueue& march) const {
  if (!isMeant(march) || march.isReturning() || march.isWorking()) return false;
  // Scouts stay unseen until the tower reaches `WATCH_TOWER_SCOUT_MIN_LV`; other marches are
  // listed at any level.
  return march.queueType() != gMapMoveLineServerType::moveLineTypeScout ||
         playerCity().getBuildMaxLv(BUILDID::WATCH_TOWER) >= WATCH_TOWER_SCOUT_MIN_LV;
}

Table WatchTowerQueueMgr::getAllWatchTowerQueue() const {
  Table incoming;
  for (const Table::Entry& e : marches_)
    if (isIncoming(e.value)) incoming.set(e.key, e.value);
  // Invitations are added after the filter, since `isIncoming` isn't meant to judge them.
  incoming.merge(module<escortAssistCtrl>().getInvitations());
  std::vector<Table::Entry> sorted;
  for (const Table::Entry& e : incoming) sorted.push_back(e);
  // Earliest arrival first; ends of 300, 120 and 120 become 120, 120 and 300, with the equal ones
  // in their former order. The table is then filled anew, because its entries come out in the
  // order they were set.
  std::ranges::stable_sort(
      sorted, {}, [](const Table::Entry& e) { return MarchQueue(e.value).statusEndTime(); });
  Table queue;
  for (const Table::Entry& e : sorted) queue.set(e.key, e.value);
  return queue;
}

std::optional<MarchQueue> WatchTowerQueueMgr::getWatchTowerData(MarchId id) const {
  // Invitations are looked up first and skip the test of `isIncoming`, as in the full list. A
  // march that has arrived or turned back gives nothing.
  if (Value invitation = module<escortAssistCtrl>().getInvitations().byId(id); invitation.isTable())
    return invitation;
  Value march = marches_.byId(id);
  if (!march.isTable() || !isIncoming(march)) return {};
  return march;
}

bool WatchTowerQueueMgr::judgeCouldWarning(const MarchQueue& march) const {
  if (march.isFromAlliance(module<realmWorld>().own().minfo().aid())) return false;
  // These four kinds warn although `isAttack` doesn't include them. Others, such as help from
  // another player, are listed without a warning.
  switch (march.queueType()) {
    case gMapMoveLineServerType::moveLineTypeScout:
    case gMapMoveLineServerType::moveLineTypeDuel:
    case gMapMoveLineServerType::moveLineTypeNpcAttack:
    case gMapMoveLineServerType::moveLineTypeStronghold:
      return true;
    default:
      return marchKind::isAttack(march.queueType());
  }
}

// Whether to warn the player. While the player's city is on a battlefield nobody can attack it, but
// soldiers at work in the home kingdom can still be attacked.
bool WatchTowerQueueMgr::isRedFrm() const {
  // Souls can be silenced one by one or all at once, and aren't part of `frmCount_`.
  if (!worldMapDefine::isInWar()) {
    bool areSoulsComing = false;
    for (const Table::Entry& e : soulMarches_)
      areSoulsComing |= !MarchQueue(e.value).isRedFrmIgnore();
    return frmCount_ > 0 || (areSoulsComing && !isIgnoreRomanSoul());
  }
  // `frmCount_` is no use here, as it includes marches against the city, so the queue is searched
  // again without them.
  for (const Table::Entry& e : getAllWatchTowerQueue())
    if (const MarchQueue march = e.value;
        march.to()["uid"] != ownUid() && judgeCouldWarning(march) && !march.isRedFrmIgnore())
      return true;
  return false;
}

void WatchTowerQueueMgr::countRedFrm() {
  frmCount_ = 0;
  for (const Table::Entry& e : getAllWatchTowerQueue())
    if (const MarchQueue march = e.value; judgeCouldWarning(march) && !march.isRedFrmIgnore())
      ++frmCount_;
}

void WatchTowerQueueMgr::addRecordQ(const Table& listed) {
  const RealmActs notes;  // allows the changes below; otherwise, only the realm may change marches
  for (const Table::Entry& e : listed) MarchQueue(e.value).ignoreRedFrm();
  // The count comes last because it reads the marks that were just set.
  countRedFrm();
}

void WatchTowerQueueMgr::addCount(std::string_view warning) {
  if (warning == "frm") ++frmCount_;
}
void WatchTowerQueueMgr::decreaseCount(std::string_view warning) {
  // Stays at 0 if more warnings are taken away than were counted.
  if (warning == "frm") frmCount_ = std::max(0, frmCount_ - 1);
}

void WatchTowerQueueMgr::controlRecordQ(MarchId id, std::string_view action) {
  if (auto march = getWatchTowerData(id)) {
    const RealmActs notes;
    if (action == "add") march->ignoreRedFrm();
    if (action == "sub") march->noIgnoreRedFrm();
  }
  // The message goes out even if the march is gone and nothing was marked. `frmCount_` isn't
  // changed here, so the caller has to adjust it or count again.
  VornDSendMessage("MESSAGE_CLIENT_WATCHTOWER_INGORECONTROLONE",
                   {{"qid", id}, {"controlType", action}});
}

bool WatchTowerQueueMgr::isIgnoreRomanSoul() const {
  return records("marches")[kSoulsIgnored].isTrue();
}
void WatchTowerQueueMgr::ignoreRomanSoul() {
  const RealmActs notes;
  records("marches").set(kSoulsIgnored, true);
}
