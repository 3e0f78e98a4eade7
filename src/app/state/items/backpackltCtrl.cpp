#include "app/state/items/backpackltCtrl.h"

#include <algorithm>
#include <vector>

#include "app/common/tables/pairsOf.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/player/backpackDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/state/base/configTable.h"
#include "app/state/items/playerGoods.h"

namespace {

const ConfigTable items("item");

constexpr int kUseMax = 999;

Table select(const Fn<bool(const Table& row)>& isWanted) {
  Table ids;
  for (const Table::Entry& e : items.rows())
    if (isWanted(e.value.table())) ids.push(parseNumber(e.key.text()).value_or(0));
  return ids;
}

Table mapOf(const Table& ids) {
  Table map;
  for (const Value& id : ids.values()) map.set(Key::of(id), items.row(id));
  return map;
}

// `list` is id, count, id, count, …
Table contents(const Table& list) {
  Table group;
  int order = 0;
  for (const auto& [id, count] : pairsOf(list))
    group.set(Key::of(id), Table{{"order", ++order}, {"itemID", id}, {"num", count}});
  return group;
}

// What an item always gives: id, count, id, count, …
Table fixedContents(const Table& row) {
  if (row["effect"] != gItemEffectDef::ITEM) return row["fixed"].table();
  Table list;
  for (const Value& goods : row["result"].table().values()) {
    list.push(goods["id"]);
    list.push(goods["count"]);
  }
  return list;
}

void addContents(Table& to, const Table& list, double packs) {
  for (const auto& [id, count] : pairsOf(list))
    to.push(Table{{"itemID", id}, {"num", count.num() * packs}});
}

}  // namespace

bool backpackltCtrl::isItem(ItemId itemId) { return items.has(itemId); }
Table backpackltCtrl::ids() {
  return select([](const Table&) { return true; });
}

int backpackltCtrl::getItemType(ItemId itemId) { return items.value(itemId, "type").integer(); }
int backpackltCtrl::getBackpackTypeEx(ItemId itemId) {
  return items.value(itemId, "bag").integer();
}
int backpackltCtrl::getClassifyType(ItemId itemId) {
  return items.value(itemId, "classify").integer();
}
int backpackltCtrl::getSequence(ItemId itemId) { return items.value(itemId, "sequence").integer(); }
int backpackltCtrl::getItemQuality(ItemId itemId) {
  return items.value(itemId, "quality").integer();
}

Table backpackltCtrl::getItemArray(int itemType) {
  return select([&](const Table& row) { return row["type"].num() == itemType; });
}

Table backpackltCtrl::getBeautyItems() {
  return mapOf(
      select([](const Table& row) { return row["effect"] == gItemEffectDef::BEAUTY_GIFT; }));
}
Table backpackltCtrl::getBeautySkillItems() {
  return mapOf(select([](const Table& row) { return row["bag"] == gBackpackDef::BEAUTY_SKILL; }));
}

std::optional<int> backpackltCtrl::getDressItemID(DressId dressId, ItemId itemId) {
  Table found = select([&](const Table& row) {
    return row["effect"] == gItemEffectDef::DRESS && row["result"].num() == dressId.num();
  });
  for (const Value& id : found.values())
    if (id.num() != itemId.num()) return id.integer();
  return {};
}

// Whether the item is used in the bag. Others are used on a queue, a march, a companion or the map.
bool backpackltCtrl::canUse(ItemId itemId) {
  using namespace gItemEffectDef;
  constexpr int kUsedInBag[] = {
      BUFF,        ITEM,           CHANGE_NAME, CHANGE_ICON, ADD_BUILD_QUEUE,    CHEST,
      RANDOM_GIFT, MERGE_FRAGMENG, EXCHANGE,    CHOISE_GIFT, JINGSHI_DAIJINQUAN, ALLIANCE_GIFT,
      JOKE,        ANIMATION,      TREASUREMAP, GIVE_ITEM,   BOXSCRIPT,          DRESS,
      WAR_GEM,     SCRIPT};
  return std::ranges::count(kUsedInBag, getResultType(itemId)) > 0 ||
         !items.value(itemId, "dropGain").isNothing();
}
bool backpackltCtrl::canGive(ItemId itemId) { return items.value(itemId, "canGive").isTrue(); }
int backpackltCtrl::getUseMax(ItemId itemId) {
  return items.value(itemId, "useMax").integer(kUseMax);
}
int backpackltCtrl::getCastleLevelCond(ItemId itemId) {
  return items.value(itemId, "castleLv").integer();
}
int backpackltCtrl::getLordLevelCond(ItemId itemId) {
  return items.value(itemId, "lordLv").integer();
}

Table backpackltCtrl::getUseCondition(ItemId itemId, int condType) {
  if (condType != gItemUseCondType::ITEM) return {};
  return playerGoods::records(items.value(itemId, "useItems").table());
}

int backpackltCtrl::getResultType(ItemId itemId) { return items.value(itemId, "effect").integer(); }

Value backpackltCtrl::getResult(ItemId itemId) {
  Value result = items.value(itemId, "result");
  return result.isTable() ? Value(result.table().deepCopy()) : result;
}

Table backpackltCtrl::getJumpTargets(ItemId itemId) {
  return items.value(itemId, "jump").table().deepCopy();
}

std::optional<int> backpackltCtrl::getSpeedUpType(ItemId itemId) {
  Value type = items.value(itemId, "speedUp");
  return type.isNothing() ? std::nullopt : std::optional(type.integer());
}

std::optional<int> backpackltCtrl::getSpeedUpTypeOfQueue(int queueType) {
  using namespace gQueueTypeDef;
  switch (queueType) {
    case free_build_queue:
    case charge_build_queue:
    case zym_free_build_queue:
    case zym_charge_build_queue:
      return gAbbrSpeedUpType::BUILD_UPGRADE;
    case hostpital_queue:
      return gAbbrSpeedUpType::CURE;
    case frotress_queue:
      return gAbbrSpeedUpType::BUILD_TRAP;
    case technology_upgrade_queue:
    case war_tech_research:
      return gAbbrSpeedUpType::TECH;
    case chariot_plant_queue:
    case stables_queue:
    case range_queue:
    case barracks_queue:
    case elite_queue:
    case drill_promote_army:
      return gAbbrSpeedUpType::TRAIN_TROOP;
  }
  return {};
}

bool backpackltCtrl::isSpeedUpFor(ItemId itemId, const Value& kind) {
  auto type = getSpeedUpType(itemId);
  if (!type || kind.isNothing() || *type == 0) return type.has_value();
  return *type == getSpeedUpTypeOfQueue(kind.integer()).value_or(kind.integer());
}

backpackltCtrl::ResultGroup backpackltCtrl::getResultGroup(ItemId itemId) {
  Table row = items.row(itemId);
  const Value effect = row["effect"];
  const bool isOneOfResult =
      effect == gItemEffectDef::CHOISE_GIFT || effect == gItemEffectDef::BOXSCRIPT;
  return {contents(fixedContents(row)), contents(row[isOneOfResult ? "result" : "random"].table())};
}

backpackltCtrl::ResultLists backpackltCtrl::getPackageResultGroup_FakeList(
    const Table& packageList) {
  ResultLists lists;
  for (const Value& pack : packageList.values()) {
    Table row = items.row(pack["id"]);
    double count = pack["count"].num(1);
    addContents(lists.fixed, row["fixed"].table(), count);
    addContents(lists.random, row["random"].table(), count);
    if (row["effect"] == gItemEffectDef::CHOISE_GIFT)
      addContents(lists.oneOf, row["result"].table(), count);
  }
  return lists;
}

Table backpackltCtrl::getMaterialOfMergeItem(ItemId itemId) {
  return playerGoods::records(items.value(itemId, "materials").table());
}

std::optional<int> backpackltCtrl::getItemIDByMaterial(ItemId materialId) {
  Table found = select([&](const Table& row) {
    for (const auto& [id, count] : pairsOf(row["materials"].table()))
      if (id.num() == materialId.num()) return true;
    return false;
  });
  return found.isEmpty() ? std::nullopt : std::optional(found[1].integer());
}

int backpackltCtrl::getTimeConfigType(ItemId itemId) {
  return items.value(itemId, "timeConfig").integer();
}
int backpackltCtrl::getMaxSurpriseOpenTime(ItemId itemId) {
  return items.value(itemId, "openTimes").integer();
}
Table backpackltCtrl::getDropGainItems() {
  Table finds;
  for (const Table::Entry& item : items.rows())
    if (double count = item.value["dropGain"].num()) finds.set(item.key, count);
  return finds;
}

double backpackltCtrl::getSurpriseWait(ItemId itemId) {
  return items.value(itemId, "openWait").num();
}

backpackltCtrl::Range backpackltCtrl::getBeautyGoodFeelDes(ItemId itemId) {
  Table love = items.value(itemId, "result").table();
  return {love[1].integer(), love[2].integer()};
}
