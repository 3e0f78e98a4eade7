#include "app/state/items/playerGoods.h"

#include "app/common/rules/serviceFunctions.h"
#include "app/common/tables/pairsOf.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/backpackDef.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/base/records.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/items/goodsKeeper.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/player/vipCtrl.h"

double playerGoods::count(ThingId idValue) {
  int id = idValue.integer();
  if (lordInfoCtrl::isCurrency(id)) return module<lordInfoCtrl>().currency(id);
  if (id == gIDDef::VIP_POINT) return module<vipCtrl>().getCurrentVipPoint();
  Member own = module<realmWorld>().own();
  if (id == gIDDef::ALLIANCE_HONOR) return own.minfo().playerHonor();
  if (id == gIDDef::ALLIANCE_SCORE) {
    auto alliance = module<realmWorld>().alliance(own.minfo().aid());
    return alliance ? alliance->property().bonus() : 0;
  }
  // Rose seeds belong to the alliance, so they aren't in the player's bag.
  if (id == gIDDef::ROSE_SEED) return ::records("roseGarden")["seeds"].num();
  if (backpackltCtrl::isItem(id)) return module<backpackCtrl>().getItemCount(id);
  double count = 0;
  for (const GoodsKeeper* keeper : FeatureEntry<GoodsKeeper>::all()) count += keeper->count(id);
  return count;
}

bool playerGoods::hasList(const Table& list) {
  for (const auto& [id, needed] : pairsOf(list))
    if (count(id) < needed.num()) return false;
  return true;
}

Table playerGoods::records(const Table& list) {
  Table records;
  for (const auto& [id, count] : pairsOf(list)) records.push(Table{{"id", id}, {"count", count}});
  return records;
}

double playerGoods::goldForMissing(ThingId id, double needed) {
  const double missing = needed - count(id);
  if (missing <= 0) return 0;
  return gBadgeItemID::isBadge(id.integer())
             ? askModule("badgeExchangeCtrl", "getCostGoldByCount", {missing, id}).num()
             : serviceFunctions::resConvertToGold(ResourceId(id), missing);
}

double playerGoods::goldForMissing(const Table& costList) {
  double gold = 0;
  for (const auto& [id, count] : pairsOf(costList)) gold += goldForMissing(id, count.num());
  return gold;
}
