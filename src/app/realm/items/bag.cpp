// Using, opening, compounding and trading items of the bag.

#include <algorithm>
#include <cmath>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/player/backpackDef.h"
#include "app/constdef/player/buffDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/realm/base/rule.h"
#include "app/realm/items/buffs.h"
#include "app/realm/shared/goods.h"
#include "app/realm/shared/packLuck.h"
#include "app/realm/shared/queues.h"
#include "app/state/base/configTable.h"
#include "app/state/city/cityBase.h"
#include "app/state/city/queueCtrl.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/items/buffCtrl.h"
#include "app/state/items/exchangeDataModuleAPI.h"
#include "app/state/items/hurriedThing.h"

namespace {

constexpr int kVoucherTime = 3;  // what `getTimeConfigType` returns for vouchers

constexpr std::string_view kNoUse = "item_no_use_here";

Table bag(Key part) { return records("backpack")[part].table(); }

// Lets a feature use the item. Returns `kNoUse` if the item takes effect elsewhere, on the map or
// on a companion. Such items stay in the bag.
std::string_view useByFeature(ItemId itemId, double count, const Value& extra, Table& gained) {
  const int effect = backpackltCtrl::getResultType(itemId);
  for (const ItemEffect* entry : FeatureEntry<ItemEffect>::all()) {
    if (entry->effect != effect) continue;
    const auto result =
        entry->open ? entry->open(itemId, count, gained) : entry->use(itemId, count, extra);
    if (result != kNoUse) return result;
  }
  return kNoUse;
}

// Gives all fixed contents of the packs, and one of the random contents for each pack. Returns
// [{id, count}].
Table gainContents(ItemId itemId, double count) {
  auto [fixed, random] = backpackltCtrl::getResultGroup(itemId);
  Table gained;
  auto gain = [&](const Table& content, double times) {
    playerGoods::gain(content["itemID"], content["num"].num() * times);
    gained.push(Table{{"id", content["itemID"]}, {"count", content["num"].num() * times}});
  };
  for (const Table::Entry& e : fixed) gain(e.value.table(), count);
  for (int i = 0; i < count && !random.isEmpty(); ++i) gain(packLuck::draw(random), 1);
  return gained;
}

// Gives the item to the player, and shows it rising on the screen.
void unpack(const Value& id, double num) {
  playerGoods::gain(id, num);
  push("MESSAGE_MAINCITYVIEW_SHOW_COLLECTITEMS",
       {{"items", Table::list({Table{{"id", id}, {"num", num}}})}});
}

// Uses the item, and returns a gErrDef code. Stores the contents of packs in `gained`.
std::string_view use(ItemId itemId, double count, const Value& extra, Table& gained) {
  if (const double finds = backpackltCtrl::getDropGainItems().byId(itemId).num()) {
    bag("finds").setById(itemId, bag("finds").byId(itemId).num() + finds * count);
    return gErrDef::Err_None;
  }
  const Value result = backpackltCtrl::getResult(itemId);
  switch (backpackltCtrl::getResultType(itemId)) {
    case gItemEffectDef::ITEM:
      for (const Value& goods : result.table().values())
        unpack(goods["id"], goods["count"].num() * count);
      return gErrDef::Err_None;
    case gItemEffectDef::BUFF:
      if (result[1] == gBuffEffect::PEACE_SHIELD && module<buffCtrl>().getShieldCd() > 0)
        return "city_effect_des_219";  // too early for a new shield
      cityBuffs::add(result[1].integer(), result[2].num() * count, result[3].num(),
                     itemId.integer());
      return gErrDef::Err_None;
    case gItemEffectDef::ABBR_SPEED_UP: {
      const int qtype = extra["qtype"].integer();
      if (!module<queueCtrl>().queryQueue(qtype)) return gErrDef::Err_QUEUE_NOT_FOUND;
      queues::shorten(qtype, result[1].num() * count);
      push("MESSAGE_ITEM_SPEED_UP_BACK", {{"qtype", qtype}});
      return gErrDef::Err_None;
    }
    case gItemEffectDef::ADD_BUILD_QUEUE:
      // A player who owns the second builder for ever can't use the item, and keeps it.
      if (playerCity().isVipSecondBuildQueueAvailable()) return "second_builder_owned";
      queues::extend(gQueueTypeDef::zym_build_tracker_time, result[1].num() * count);
      push("MESSAGE_BUILDER_OPEN");
      return gErrDef::Err_None;
    case gItemEffectDef::CHOISE_GIFT: {
      const int at = extra["group"].integer() * 2 - 1;
      if (at < 1 || at >= result.table().size()) return gErrDef::Err_ILLEGAL_PARAMS;
      unpack(result[at], result[at + 1].num() * count);
      return gErrDef::Err_None;
    }
    case gItemEffectDef::CHEST:
    case gItemEffectDef::RANDOM_GIFT:
    case gItemEffectDef::ALLIANCE_GIFT:
      gained = gainContents(itemId, count);
      return gErrDef::Err_None;
    default:
      return useByFeature(itemId, count, extra, gained);
  }
}

const Rule useItem(backpackCtrl::useItem,
                   [](ItemId itemId, double count, const Value& extra, double /*ended*/,
                      double ends) -> Answer {
                     backpackCtrl& bags = module<backpackCtrl>();
                     if (count < 1 || bag("items").byId(itemId).num() < count)
                       return refusal(gErrDef::Err_ITEM_IS_NOT_ENOUGH);
                     // What the player wanted to speed up has already ended, and newer work is
                     // running.
                     if (endOfHurried(extra) > ends) return refusal(gErrDef::Err_QUEUE_NOT_FOUND);
                     const Table usedUp =
                         backpackltCtrl::getUseCondition(itemId, gItemUseCondType::ITEM);
                     for (const Value& other : usedUp.values())
                       if (bags.getItemCount(other["id"]) < other["count"].num() * count)
                         return refusal(gErrDef::Err_ITEM_IS_NOT_ENOUGH);
                     Table gained;
                     const std::string_view error = use(itemId, count, extra, gained);
                     if (error != gErrDef::Err_None) return refusal(error);
                     for (const Value& other : usedUp.values())
                       playerGoods::gain(other["id"], -other["count"].num() * count);
                     playerGoods::gain(itemId, -count);
                     bags.itemUsed(itemId, count);
                     return {"MESSAGE_ITEM_UES_FROM_BAG_BACK",
                             {{"id", itemId}, {"count", count}, {"items", gained}}};
                   });

const Rule lookAt(backpackCtrl::lookAt, [](const Table& ids) -> Answer {
  for (const Value& id : ids.values()) bag("newItems").setById(id, {});
  for (const char* mark : {"MESSAGE_UI_SKIN_DRESS_NEW", "MESSAGE_UI_BEAUTY_VIEW_BAG_RED_POINT",
                           "MESSAGE_UI_BEAUTY_SKILL_VIEW_RED_POINT"})
    push(MessageName::known(mark));
  return {"MESSAGE_BAG_RED_POINT_CHANGE"};
});

// ---- items that are usable for a limited time

void removeSingle(const DynamicItem& item) {
  Table singles = bag("dynamicItems");
  for (int i = singles.size(); i > 0; --i)
    if (singles[i].table() == item.table) singles.remove(i);
  bag("newItems").setById(item.nDynamicId(), {});
}

const Rule openSingle(backpackCtrl::openSingle, [](ItemId itemId, DynamicId nDynamicId) -> Answer {
  backpackCtrl& bags = module<backpackCtrl>();
  auto item = bags.dynamicItem(nDynamicId);
  if (!item || item->id() != itemId.num()) return refusal(gErrDef::Err_ITEM_IS_NOT_ENOUGH);
  const bool isVoucher = backpackltCtrl::getTimeConfigType(itemId) == kVoucherTime;
  const bool canUse = isVoucher ? bags.canUseDaiJinQuanItem(nDynamicId).canUse
                                : bags.canUseSurpriseItem(nDynamicId).canUse;
  if (!canUse) return refusal(gErrDef::Err_CONDITION_NOT_REACH);
  Table gained;
  if (isVoucher) {
    const std::string_view error = useByFeature(itemId, 1, nDynamicId, gained);
    if (error != gErrDef::Err_None) return refusal(error);
  }
  for (const Value& content : gainContents(itemId, 1).values()) gained.push(content);
  item->useNum(item->useNum() + 1);
  item->readyTime(serviceFunctions::systemTime() + backpackltCtrl::getSurpriseWait(itemId));
  if (item->useNum() >= backpackltCtrl::getMaxSurpriseOpenTime(itemId)) removeSingle(*item);
  bags.itemsChanged(Table::list({itemId}));
  push("MESSAGE_ITEM_SYNC_DYNAMIC_REFRESH");
  return {"MESSAGE_ITEM_SURPRISE_USE_BACK", {{"id", itemId}, {"items", gained}}};
});

// Vouchers leave the bag when their time is over.
const FeatureEntry<Clockwork> expiry({[](double, double now) {
  for (const Value& value : bag("dynamicItems").copy().values()) {
    const DynamicItem item = value;
    if (backpackltCtrl::getTimeConfigType(item.id()) != kVoucherTime || item.invalidTime() > now)
      continue;
    removeSingle(item);
    module<backpackCtrl>().itemsChanged(Table::list({item.id()}));
    push("MESSAGE_ITEM_SYNC_DYNAMIC_REFRESH");
  }
}});

// ---- compounds

Answer merge(const Value& targetId, double most) {
  backpackCtrl& bags = module<backpackCtrl>();
  const Table materials = backpackltCtrl::getMaterialOfMergeItem(targetId);
  double times = materials.isEmpty() ? 0 : most;
  for (const Value& m : materials.values())
    times = std::min(times, std::floor(bags.getItemCount(m["id"]) / m["count"].num(1)));
  if (times < 1) return refusal(gErrDef::Err_ITEM_IS_NOT_ENOUGH);
  for (const Value& m : materials.values()) playerGoods::gain(m["id"], -m["count"].num() * times);
  playerGoods::gain(targetId, times);
  return {"MESSAGE_ITEM_MERGE_BACK"};
}

const Rule mergeOne(backpackCtrl::mergeItem, [](ItemId targetId) { return merge(targetId, 1); });
const Rule mergeAll(backpackCtrl::mergeItemAsPossible,
                    [](ItemId targetId) { return merge(targetId, 1e9); });

// ---- trades

const ConfigTable exchanges("itemExchange");

const Rule exchange(exchangeDataModuleAPI::exchange,
                    [](const Value& exchangeID, double times) -> Answer {
                      auto refused = [](std::string_view error) {
                        push("MESSAGE_ITEM_EXCHANGE_REFRESH", {{"err", error}});
                        return refusal(error);
                      };
                      if (!exchanges.has(exchangeID) || times < 1)
                        return refused(gErrDef::Err_ILLEGAL_PARAMS);
                      const Table cost = exchanges.value(exchangeID, "cost").table();
                      if (!playerGoods::pay(cost[1], cost[2].num() * times))
                        return refused(gErrDef::Err_ITEM_IS_NOT_ENOUGH);
                      const Table result = exchanges.value(exchangeID, "result").table();
                      const double count = result[2].num() * times;
                      playerGoods::gain(result[1], count);
                      return {"MESSAGE_ITEM_EXCHANGE_REFRESH",
                              {{"result", Table{{"id", result[1]}, {"count", count}}}}};
                    });

}  // namespace
