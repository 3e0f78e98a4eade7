#include "app/state/world/watchTowerQueueMgr.h"

#include <algorithm>

#include "app/common/messages/gameMessageManager.h"
#include "app/constdef/buildDef.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/mapDef.h"
#include "app/state/city/cityBase.h"
#include "app/state/realm/realmWorld.h"

WatchTowerQueueMgr::WatchTowerQueueMgr(Table marches, Table soulMarches)
    : marches_(std::move(marches)), soulMarches_(std::move(soulMarches)) {}

bool WatchTowerQueueMgr::isIncoming(const MarchQueue& march) const {
  long long own = module<realmWorld>().own().minfo().uid();
  if (march.to()["uid"].num() != own || march.uid() == own) return false;
  if (march.isReturning() || march.isWorking() || march.massId()) return false;
  return march.queueType() != gMapMoveLineServerType::moveLineTypeScout ||
         playerCity().getBuildMaxLv(BUILDID::WATCH_TOWER) >= WATCH_TOWER_SCOUT_MIN_LV;
}

Table WatchTowerQueueMgr::getAllWatchTowerQueue() const {
  Table incoming;
  for (const Table::Entry& e : marches_)
    if (isIncoming(e.value)) incoming.set(e.key, e.value);
  return incoming;
}

std::optional<MarchQueue> WatchTowerQueueMgr::getWatchTowerData(const Value& id) const {
  Value march = marches_.byId(id);
  if (!march.isTable() || !isIncoming(march)) return {};
  return march;
}

bool WatchTowerQueueMgr::judgeCouldWarning(const MarchQueue& march) const {
  if (march.isFromAlliance(module<realmWorld>().own().minfo().aid())) return false;
  return marchKind::isAttack(march.queueType()) ||
         march.queueType() == gMapMoveLineServerType::moveLineTypeScout;
}

void WatchTowerQueueMgr::addRecordQ() {
  for (const Table::Entry& e : getAllWatchTowerQueue()) MarchQueue(e.value).ignoreRedFrm();
}

void WatchTowerQueueMgr::addCount(std::string_view warning) {
  if (warning == "frm") ++frmCount_;
}
void WatchTowerQueueMgr::decreaseCount(std::string_view warning) {
  if (warning == "frm") frmCount_ = std::max(0, frmCount_ - 1);
}

void WatchTowerQueueMgr::controlRecordQ(const Value& id, std::string_view action) {
  if (auto march = getWatchTowerData(id)) {
    if (action == "add") march->ignoreRedFrm();
    if (action == "sub") march->noIgnoreRedFrm();
  }
  VornDSendMessage("MESSAGE_CLIENT_WATCHTOWER_INGORECONTROLONE",
                   {{"qid", id}, {"controlType", action}});
}
