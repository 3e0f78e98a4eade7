/*
 * Pays for the alliance's buildings, with the warehouse covering its own kinds of goods and the
 * player's goods covering the rest. The whole cost is checked before anything is taken, so a
 * refusal leaves both untouched. What the warehouse spent is then added to its history under the
 * player's name.
 */
#include "app/realm/allianceWorks/warehouse.h"

#include "app/common/rules/serviceFunctions.h"
#include "app/common/tables/pairsOf.h"
#include "app/constdef/gameIDDef.h"
#include "app/realm/base/rule.h"
#include "app/realm/shared/goods.h"
#include "app/state/others/realmWorld.h"

namespace {

Table store() { return records("allianceWarehouse"); }

// Both ends belong to the range, and any id between them is treated as a warehouse good.
bool isInWarehouse(const Value& id) {
  return id.num() >= gIDDef::ALLIANCE_FOOD && id.num() <= gIDDef::ALLIANCE_MITHRIL;
}

void remember(SiteId bid, const Table& spent) {
  const Member own = module<realmWorld>().own();
  Table history = store()["history"].table();
  // Entries are numbered from 1 by their count, so the numbers stay unique only as long as none
  // are removed.
  history.set(std::to_string(history.count() + 1),
              Table{{"timestamp", serviceFunctions::systemTime()},
                    {"nickName", own.uinfo().nickName()},
                    {"bid", bid},
                    {"headPic1", own.uinfo().iconID()},
                    {"headPic2", own.uinfo().avatar()},
                    {"avatarFrameId", 0},
                    {"uid", own.minfo().uid()},
                    {"reses", spent}});
  push("MESSAGE_ALLIANCE_TERRITORY_RES_CHANGE");
}

}  // namespace

bool warehouse::payForBuilding(SiteId bid, const Table& cost) {
  Table stocks = store()["stocks"].table();
  for (const auto& [id, count] : pairsOf(cost)) {
    // The warehouse is never emptied, so it must hold more than the building costs.
    const bool isEnough = isInWarehouse(id) ? stocks.byId(id).num() > count.num()
                                            : playerGoods::count(id) >= count.num();
    // A stock of 500 pays for 499 but not for 500, while a player who has 500 can pay all of it.
    if (!isEnough) return false;
  }
  Table spent;
  for (const auto& [id, count] : pairsOf(cost)) {
    if (!isInWarehouse(id)) {
      playerGoods::pay(id, count.num());
      continue;
    }
    stocks.setById(id, stocks.byId(id).num() - count.num());
    spent.set(id.text(), count);
  }
  // A building paid for entirely with the player's goods leaves no entry.
  if (!spent.isEmpty()) remember(bid, spent);
  return true;
}
