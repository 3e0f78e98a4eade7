#include "app/state/items/backpackCtrl.h"

#include <algorithm>
#include <cmath>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/backpackDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/state/base/putOff.h"
#include "app/state/city/queueCtrl.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/items/buffCtrl.h"
#include "app/state/items/playerGoods.h"
#include "engine/system/digest.h"

PLAYER_MODULE(backpackCtrl);

namespace {

constexpr int kVoucherTime = 3;  // the time configuration of vouchers

constexpr std::string_view kNoUse = "item_no_use_here";

// What takes effect elsewhere, on the map or on a companion, stays in the bag.
std::string_view useByFeature(const Value& itemId, double count, const Value& extra) {
  const int effect = backpackltCtrl::getResultType(itemId);
  for (const ItemEffect* entry : FeatureEntry<ItemEffect>::all())
    if (entry->effect == effect)
      if (const auto result = entry->use(itemId, count, extra); result != kNoUse) return result;
  return kNoUse;
}

// Vouchers are gone at their end.
bool isExpired(const DynamicItem& item) {
  return item.invalidTime() > 0 && item.invalidTime() <= serviceFunctions::systemTime();
}

}  // namespace

// ---- one bag

List<BagItem> Backpack::getClassifyList(int classifyType) const {
  bool isAll = classifyType == 0 || classifyType == gItemClassifyType::ALL;
  auto isWanted = [&](const Value& id) {
    return backpackltCtrl::getBackpackTypeEx(id) == kind_ &&
           (isAll || backpackltCtrl::getClassifyType(id) == classifyType);
  };
  std::vector<BagItem> items;
  for (const Table::Entry& e : bags_->counts_)
    if (isWanted(e.key))
      items.push_back(Table{{"id", parseNumber(e.key.text())}, {"count", e.value}});
  for (const Value& value : bags_->dynamics_.values()) {
    DynamicItem item = value;
    if (!isWanted(item.id()) || isExpired(item)) continue;
    BagItem entry = Table{{"id", item.id()}, {"count", 1}, {"nDynamicId", item.nDynamicId()}};
    if (item.invalidTime() > 0) entry.invalidtime(item.invalidTime());
    items.push_back(entry);
  }
  std::ranges::stable_sort(items, [](const BagItem& a, const BagItem& b) {
    return backpackltCtrl::getSequence(a.id()) < backpackltCtrl::getSequence(b.id());
  });
  List<BagItem> list;
  for (const BagItem& item : items) list.push(item);
  return list;
}

Table Backpack::getItemsList() const {
  Table byId;
  for (const Value& item : getList().table.values()) byId.set(Key::of(item["id"]), item);
  return byId;
}

double Backpack::getItemCount(const Value& itemId) const {
  return backpackltCtrl::getBackpackTypeEx(itemId) == kind_ ? bags_->getItemCount(itemId) : 0;
}

// ---- all of them

backpackCtrl::backpackCtrl() {
  Table bag = realm("backpack");
  counts_ = bag["items"].table();
  dynamics_ = bag["dynamicItems"].table();
  new_ = bag["newItems"].table();
  finds_ = bag["finds"].table();
}

double backpackCtrl::getItemCount(const Value& itemId) const {
  auto isIt = [&](const Value& item) {
    return item["id"].num() == itemId.num() && !isExpired(item);
  };
  return counts_.byId(itemId).num() + double(std::ranges::count_if(dynamics_.values(), isIt));
}

backpackCtrl::Owned backpackCtrl::isThereTheItem(const Value& itemId) const {
  double count = getItemCount(itemId);
  return {count > 0, count};
}

List<BagItem> backpackCtrl::getSpeedUpItemList(const Value& kind) const {
  List<BagItem> list;
  for (const BagItem& item : getBackpack(gBackpackDef::PROPS).getList())
    if (backpackltCtrl::isSpeedUpFor(item.id(), kind)) list.push(item);
  return list;
}

void backpackCtrl::addItem(const Value& itemId, double count) {
  if (count == 0) return;
  double left = std::max(0.0, counts_.byId(itemId).num() + count);
  counts_.setById(itemId, left > 0 ? Value(left) : Value());
  // Of what is used up nothing is left to look at.
  const bool wasNew = new_.byId(itemId).isTrue(), isNew = left > 0 && (wasNew || count > 0);
  new_.setById(itemId, isNew ? Value(true) : Value());
  if (count > 0) tell(Event::Added, itemId, count);
  if (isNew != wasNew) {
    const int bag = backpackltCtrl::getBackpackTypeEx(itemId);
    announce("MESSAGE_BAG_RED_POINT_CHANGE");
    if (bag == gBackpackDef::BEAUTY) announce("MESSAGE_UI_BEAUTY_VIEW_BAG_RED_POINT");
    if (bag == gBackpackDef::BEAUTY_SKILL) announce("MESSAGE_UI_BEAUTY_SKILL_VIEW_RED_POINT");
  }
  changed(Table::list({itemId}));
}

void backpackCtrl::changed(const Table& itemIds) {
  Table itemMap;
  for (const Value& id : itemIds.values()) {
    itemMap.set(id.text(), getItemCount(id));
    tell(Event::Changed, id, getItemCount(id));
  }
  announce("MESSAGE_ITEM_COUNT_CHANGE_BAG_BACK", {{"itemMap", itemMap}});
}

// ---- items with a time of their own

double DynamicItem::getRemainTime() const {
  return std::max(0.0, readyTime() - serviceFunctions::systemTime());
}

std::optional<DynamicItem> backpackCtrl::dynamicItem(const Value& nDynamicId) const {
  for (const Value& item : dynamics_.values())
    if (item["nDynamicId"].num() == nDynamicId.num()) return DynamicItem(item);
  return {};
}

backpackCtrl::Usable backpackCtrl::canUseSurpriseItem(const Value& nDynamicId) const {
  auto item = dynamicItem(nDynamicId);
  bool isVoucher = item && backpackltCtrl::getTimeConfigType(item->id()) == kVoucherTime;
  return {item && !isVoucher && item->getRemainTime() <= 0, item};
}

backpackCtrl::Usable backpackCtrl::canUseDaiJinQuanItem(const Value& nDynamicId) const {
  auto item = dynamicItem(nDynamicId);
  return {item && item->invalidTime() > serviceFunctions::systemTime(), item};
}

backpackCtrl::DropGain backpackCtrl::getDropGainItemInfos() const {
  DropGain gain;
  for (const Table::Entry& item : backpackltCtrl::getDropGainItems()) {
    Value id = parseNumber(item.key.text());
    double count = getItemCount(id), left = finds_.byId(id).num();
    gain.items.push(Table{{"id", id}, {"count", count}, {"remainCount", left}});
    gain.hasAny |= count > 0;
    gain.remainCount += int(left);
  }
  return gain;
}

// ---- new items

Table backpackCtrl::getNewItemInfo(const Value& itemId) const {
  Table info;
  if (new_.byId(itemId).isTrue()) info.setById(itemId, true);
  return info;
}

Value backpackCtrl::itemOfKey(Key newKey) const {
  Value id = parseNumber(newKey.text());
  auto single = dynamicItem(id);
  return single ? Value(single->id()) : id;
}

Table backpackCtrl::getNewItemInfoByType(int classifyType) const {
  Table ids;
  for (const Table::Entry& e : new_) {
    Value id = itemOfKey(e.key);
    bool isFound = classifyType == gItemClassifyType::ALL ||
                   backpackltCtrl::getClassifyType(id) == classifyType;
    if (isFound && backpackltCtrl::getBackpackTypeEx(id) < gBackpackDef::BEAUTY)
      ids.set(Key::of(parseNumber(e.key.text())), true);
  }
  return ids;
}

Table backpackCtrl::getNewBeautyItems() const {
  Table ids;
  for (const Table::Entry& e : new_)
    if (backpackltCtrl::getBackpackTypeEx(e.key) == gBackpackDef::BEAUTY)
      ids.set(Key::of(parseNumber(e.key.text())), true);
  return ids;
}

Table backpackCtrl::getNewBeautySkillItems() const {
  Table groups;
  for (const Table::Entry& e : new_) {
    if (backpackltCtrl::getBackpackTypeEx(e.key) != gBackpackDef::BEAUTY_SKILL) continue;
    int type = backpackltCtrl::getClassifyType(e.key);
    if (!groups.has(type)) groups.set(type, Table());
    groups[type].table().set(Key::of(parseNumber(e.key.text())), getItemCount(e.key));
  }
  return groups;
}

int backpackCtrl::getNewItemTotal() const {
  return getNewItemInfoByType(gItemClassifyType::ALL).count();
}

bool backpackCtrl::haveNewBeautySkills(int classifyType) const {
  return getNewBeautySkillItems()[classifyType].isTable();
}

void backpackCtrl::clickNewItem(const Value& itemId, const Value& uniqueId) {
  const Value& id = uniqueId.isNothing() ? itemId : uniqueId;
  if (!new_.byId(id).isTrue()) return;
  new_.setById(id, {});
  announce("MESSAGE_BAG_RED_POINT_CHANGE");
}

void backpackCtrl::resetNewItemInfoByType(int classifyType) {
  for (const Table::Entry& e : getNewItemInfoByType(classifyType)) new_.setById(e.key, {});
  announce("MESSAGE_BAG_RED_POINT_CHANGE");
}

void backpackCtrl::resetNewBeautyItemCount() {
  for (const Table::Entry& e : getNewBeautyItems()) new_.setById(e.key, {});
}

void backpackCtrl::resetNewBeautySkillItems() {
  for (const Table::Entry& group : getNewBeautySkillItems())
    for (const Table::Entry& e : group.value.table()) new_.setById(e.key, {});
}

// ---- listeners

void backpackCtrl::addItemAddEvent(const Value& itemId, ItemListener callback,
                                   const std::string& tag) {
  listeners_.push_back({Event::Added, itemId.num(), std::move(callback), tag});
}
void backpackCtrl::addItemChangeEvent(const Value& itemId, ItemListener callback,
                                      const std::string& tag) {
  listeners_.push_back({Event::Changed, itemId.num(), std::move(callback), tag});
}
void backpackCtrl::addItemUseEvent(const Value& itemId, ItemListener callback,
                                   const std::string& tag) {
  listeners_.push_back({Event::Used, itemId.num(), std::move(callback), tag});
}

void backpackCtrl::removeEventListenersByTag(const std::string& tag) {
  std::erase_if(listeners_, [&](const Listener& l) { return l.tag == tag; });
}

// On the next tick, like every message. A listener that has gone by then isn't called.
void backpackCtrl::tell(Event event, const Value& itemId, double count) {
  Weak<backpackCtrl> self(this);
  for (const Listener& listener : listeners_) {
    if (listener.event != event || listener.itemId != itemId.num()) continue;
    Scheduler::main().after(0, [self, callback = listener.callback, itemId, count] {
      if (self && std::ranges::any_of(self->listeners_,
                                      [&](const Listener& l) { return l.callback == callback; }))
        callback(itemId, count);
    });
  }
}

// ---- requests

Request backpackCtrl::reqUseItem(const Value& itemId, double count, const Value& extra) {
  return putOff("backpackCtrl.reqUseItem", std::tie(itemId, count, extra),
                [this](const Value& itemId, double count, const Value& extra) {
                  if (count < 1 || counts_.byId(itemId).num() < count)
                    return refuse(gErrDef::Err_ITEM_IS_NOT_ENOUGH);
                  const Table usedUp =
                      backpackltCtrl::getUseCondition(itemId, gItemUseCondType::ITEM);
                  for (const Value& other : usedUp.values())
                    if (getItemCount(other["id"]) < other["count"].num() * count)
                      return refuse(gErrDef::Err_ITEM_IS_NOT_ENOUGH);
                  Table gained;
                  std::string_view error = use(itemId, count, extra, gained);
                  if (error != gErrDef::Err_None) return refuse(error);
                  for (const Value& other : usedUp.values())
                    addItem(other["id"], -other["count"].num() * count);
                  // Before the new count: the bag shows the use, and then what is left.
                  answer("MESSAGE_ITEM_UES_FROM_BAG_BACK",
                         {{"id", itemId}, {"count", count}, {"items", gained}});
                  addItem(itemId, -count);
                  tell(Event::Used, itemId, count);
                });
}

std::string_view backpackCtrl::use(const Value& itemId, double count, const Value& extra,
                                   Table& gained) {
  if (double finds = backpackltCtrl::getDropGainItems().byId(itemId).num()) {
    finds_.setById(itemId, finds_.byId(itemId).num() + finds * count);
    return gErrDef::Err_None;
  }
  Value result = backpackltCtrl::getResult(itemId);
  switch (backpackltCtrl::getResultType(itemId)) {
    case gItemEffectDef::ITEM:
      for (const Value& goods : result.table().values())
        playerGoods::gain(goods["id"], goods["count"].num() * count);
      return gErrDef::Err_None;
    case gItemEffectDef::BUFF:
      module<buffCtrl>().addCityBuff(result[1].integer(), result[2].num() * count, result[3].num());
      return gErrDef::Err_None;
    case gItemEffectDef::ABBR_SPEED_UP: {
      int qtype = extra["qtype"].integer();
      if (!module<queueCtrl>().queryQueue(qtype)) return gErrDef::Err_QUEUE_NOT_FOUND;
      module<queueCtrl>().shorten(qtype, result[1].num() * count);
      announce("MESSAGE_ITEM_SPEED_UP_BACK", {{"qtype", qtype}});
      return gErrDef::Err_None;
    }
    case gItemEffectDef::ADD_BUILD_QUEUE:
      module<queueCtrl>().extend(gQueueTypeDef::zym_build_tracker_time, result[1].num() * count);
      announce("MESSAGE_BUILDER_OPEN");
      return gErrDef::Err_None;
    case gItemEffectDef::CHOISE_GIFT: {
      int at = extra["group"].integer() * 2 - 1;
      if (at < 1 || at >= result.table().size()) return gErrDef::Err_ILLEGAL_PARAMS;
      playerGoods::gain(result[at], result[at + 1].num() * count);
      return gErrDef::Err_None;
    }
    case gItemEffectDef::CHEST:
    case gItemEffectDef::RANDOM_GIFT:
    case gItemEffectDef::ALLIANCE_GIFT:
      gained = gainContents(itemId, count);
      return gErrDef::Err_None;
    default:
      return useByFeature(itemId, count, extra);
  }
}

// All that is fixed, and one thing of the random contents for each pack.
Table backpackCtrl::gainContents(const Value& itemId, double count) {
  auto [fixed, random] = backpackltCtrl::getResultGroup(itemId);
  Table gained;
  auto gain = [&](const Table& content, double times) {
    playerGoods::gain(content["itemID"], content["num"].num() * times);
    gained.push(Table{{"id", content["itemID"]}, {"count", content["num"].num() * times}});
  };
  for (const Table::Entry& e : fixed) gain(e.value.table(), count);
  std::vector<Table> choices;
  for (const Table::Entry& e : random) choices.push_back(e.value.table());
  for (int i = 0; i < count && !choices.empty(); ++i)
    gain(choices[Random::whole(0, choices.size() - 1)], 1);
  return gained;
}

Request backpackCtrl::reqUseDyItem(const Value& itemId, const Value& nDynamicId) {
  return putOff(
      "backpackCtrl.reqUseDyItem", std::tie(itemId, nDynamicId),
      [this](const Value& itemId, const Value& nDynamicId) {
        auto item = dynamicItem(nDynamicId);
        if (!item || item->id() != itemId.num()) return refuse(gErrDef::Err_ITEM_IS_NOT_ENOUGH);
        bool isVoucher = backpackltCtrl::getTimeConfigType(itemId) == kVoucherTime;
        bool canUse = isVoucher ? canUseDaiJinQuanItem(nDynamicId).canUse
                                : canUseSurpriseItem(nDynamicId).canUse;
        if (!canUse) return refuse(gErrDef::Err_CONDITION_NOT_REACH);
        if (isVoucher) {
          std::string_view error = useByFeature(itemId, 1, nDynamicId);
          if (error != gErrDef::Err_None) return refuse(error);
        }
        Table gained = gainContents(itemId, 1);
        item->useNum(item->useNum() + 1);
        item->readyTime(serviceFunctions::systemTime() + backpackltCtrl::getSurpriseWait(itemId));
        if (item->useNum() >= backpackltCtrl::getMaxSurpriseOpenTime(itemId)) {
          for (int i = 1; i <= dynamics_.size(); ++i)
            if (dynamics_[i].table() == item->table) dynamics_.remove(i);
          new_.setById(nDynamicId, {});
        }
        changed(Table::list({itemId}));
        announce("MESSAGE_ITEM_SYNC_DYNAMIC_REFRESH");
        answer("MESSAGE_ITEM_SURPRISE_USE_BACK", {{"id", itemId}, {"items", gained}});
      });
}

void backpackCtrl::merge(const Value& targetId, double most) {
  Table materials = backpackltCtrl::getMaterialOfMergeItem(targetId);
  double times = materials.isEmpty() ? 0 : most;
  for (const Value& m : materials.values())
    times = std::min(times, std::floor(getItemCount(m["id"]) / m["count"].num(1)));
  if (times < 1) return refuse(gErrDef::Err_ITEM_IS_NOT_ENOUGH);
  for (const Value& m : materials.values()) addItem(m["id"], -m["count"].num() * times);
  addItem(targetId, times);
  answer("MESSAGE_ITEM_MERGE_BACK");
}
