#include "app/state/items/backpackCtrl.h"

#include <algorithm>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/backpackDef.h"
#include "app/state/base/records.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/items/hurriedThing.h"

PLAYER_MODULE(backpackCtrl);

namespace {

constexpr int kVoucherTime = 3;  // what `getTimeConfigType` returns for vouchers

Table bag(Key part) { return records("backpack")[part].table(); }
// What the player hasn't looked at yet: ids of items, or the `nDynamicId` of single items.
Table unseen() { return bag("newItems"); }

// Vouchers disappear when they expire.
bool isExpired(const DynamicItem& item) {
  return item.invalidTime() > 0 && item.invalidTime() <= serviceFunctions::systemTime();
}

}  // namespace

// ---- a single bag

List<BagItem> Backpack::getClassifyList(int classifyType) const {
  bool isAll = classifyType == 0 || classifyType == gItemClassifyType::ALL;
  auto isWanted = [&](const Value& id) {
    return backpackltCtrl::getBackpackTypeEx(id) == kind_ &&
           (isAll || backpackltCtrl::getClassifyType(id) == classifyType);
  };
  std::vector<std::pair<int, BagItem>> items;  // each with its position in the bag
  auto add = [&](const BagItem& item) {
    items.emplace_back(backpackltCtrl::getSequence(item.id()), item);
  };
  for (const Table::Entry& e : bag("items"))
    if (isWanted(e.key)) add(Table{{"id", parseNumber(e.key.text())}, {"count", e.value}});
  for (const Value& value : bag("dynamicItems").values()) {
    DynamicItem item = value;
    if (!isWanted(item.id()) || isExpired(item)) continue;
    BagItem entry = Table{{"id", item.id()}, {"count", 1}, {"nDynamicId", item.nDynamicId()}};
    if (item.invalidTime() > 0) entry.invalidtime(item.invalidTime());
    add(entry);
  }
  std::ranges::stable_sort(items, {}, [](const auto& item) { return item.first; });
  List<BagItem> list;
  for (const auto& [sequence, item] : items) list.push(item);
  return list;
}

Table Backpack::getItemsList() const {
  Table byId;
  for (const Value& item : getList().table.values()) byId.set(Key::of(item["id"]), item);
  return byId;
}

double Backpack::getItemCount(ItemId itemId) const {
  return backpackltCtrl::getBackpackTypeEx(itemId) == kind_
             ? module<backpackCtrl>().getItemCount(itemId)
             : 0;
}

// ---- all bags

double backpackCtrl::getItemCount(ItemId itemId) const {
  auto isIt = [&](const Value& item) {
    return item["id"].num() == itemId.num() && !isExpired(item);
  };
  return bag("items").byId(itemId).num() +
         double(std::ranges::count_if(bag("dynamicItems").values(), isIt));
}

backpackCtrl::Owned backpackCtrl::isThereTheItem(ItemId itemId) const {
  double count = getItemCount(itemId);
  return {count > 0, count};
}

List<BagItem> backpackCtrl::getSpeedUpItemList(const Value& kind) const {
  List<BagItem> list;
  for (const BagItem& item : getBackpack(gBackpackDef::PROPS).getList())
    if (backpackltCtrl::isSpeedUpFor(item.id(), kind)) list.push(item);
  return list;
}

void backpackCtrl::itemAdded(ItemId itemId, double count) { tell(Event::Added, itemId, count); }

void backpackCtrl::itemUsed(ItemId itemId, double count) { tell(Event::Used, itemId, count); }

void backpackCtrl::itemsChanged(const Table& itemIds) {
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

std::optional<DynamicItem> backpackCtrl::dynamicItem(DynamicId nDynamicId) const {
  for (const Value& item : bag("dynamicItems").values())
    if (item["nDynamicId"].num() == nDynamicId.num()) return DynamicItem(item);
  return {};
}

backpackCtrl::Usable backpackCtrl::canUseSurpriseItem(DynamicId nDynamicId) const {
  auto item = dynamicItem(nDynamicId);
  bool isVoucher = item && backpackltCtrl::getTimeConfigType(item->id()) == kVoucherTime;
  return {item && !isVoucher && item->getRemainTime() <= 0, item};
}

backpackCtrl::Usable backpackCtrl::canUseDaiJinQuanItem(DynamicId nDynamicId) const {
  auto item = dynamicItem(nDynamicId);
  return {item && item->invalidTime() > serviceFunctions::systemTime(), item};
}

backpackCtrl::DropGain backpackCtrl::getDropGainItemInfos() const {
  DropGain gain;
  for (const Table::Entry& item : backpackltCtrl::getDropGainItems()) {
    Value id = parseNumber(item.key.text());
    double count = getItemCount(id), left = bag("finds").byId(id).num();
    gain.items.push(Table{{"id", id}, {"count", count}, {"remainCount", left}});
    gain.hasAny |= count > 0;
    gain.remainCount += int(left);
  }
  return gain;
}

// ---- new items

Table backpackCtrl::getNewItemInfo(ItemId itemId) const {
  Table info;
  if (unseen().byId(itemId).isTrue()) info.setById(itemId, true);
  return info;
}

Table backpackCtrl::getNewItemInfoByType(int classifyType) const {
  Table ids;
  for (const Table::Entry& e : unseen()) {
    Value id = parseNumber(e.key.text());
    if (const auto single = dynamicItem(id)) id = single->id();
    bool isFound = classifyType == gItemClassifyType::ALL ||
                   backpackltCtrl::getClassifyType(id) == classifyType;
    if (isFound && backpackltCtrl::getBackpackTypeEx(id) < gBackpackDef::BEAUTY)
      ids.set(Key::of(parseNumber(e.key.text())), true);
  }
  return ids;
}

Table backpackCtrl::getNewBeautyItems() const {
  Table ids;
  for (const Table::Entry& e : unseen())
    if (backpackltCtrl::getBackpackTypeEx(e.key) == gBackpackDef::BEAUTY)
      ids.set(Key::of(parseNumber(e.key.text())), true);
  return ids;
}

Table backpackCtrl::getNewBeautySkillItems() const {
  Table groups;
  for (const Table::Entry& e : unseen()) {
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

static void lookAtNew(const Table& ids) {
  Table looked;
  for (const Table::Entry& e : ids)
    if (unseen().byId(e.key).isTrue()) looked.push(e.key);
  if (!looked.isEmpty()) backpackCtrl::lookAt(looked);
}

void backpackCtrl::clickNewItem(ItemId itemId, DynamicId uniqueId) {
  Table ids;
  ids.setById(uniqueId.isNothing() ? Value(itemId) : Value(uniqueId), true);
  lookAtNew(ids);
}

void backpackCtrl::resetNewItemInfoByType(int classifyType) {
  lookAtNew(getNewItemInfoByType(classifyType));
}

void backpackCtrl::resetNewBeautyItemCount() { lookAtNew(getNewBeautyItems()); }

void backpackCtrl::resetNewBeautySkillItems() {
  Table ids;
  for (const Table::Entry& group : getNewBeautySkillItems()) ids.merge(group.value.table());
  lookAtNew(ids);
}

// ---- listeners

void backpackCtrl::addItemAddEvent(ItemId itemId, ItemListener callback, const std::string& tag) {
  listeners_.push_back({Event::Added, itemId.num(), std::move(callback), tag});
}
void backpackCtrl::addItemChangeEvent(ItemId itemId, ItemListener callback,
                                      const std::string& tag) {
  listeners_.push_back({Event::Changed, itemId.num(), std::move(callback), tag});
}
void backpackCtrl::addItemUseEvent(ItemId itemId, ItemListener callback, const std::string& tag) {
  listeners_.push_back({Event::Used, itemId.num(), std::move(callback), tag});
}

void backpackCtrl::removeEventListenersByTag(const std::string& tag) {
  std::erase_if(listeners_, [&](const Listener& l) { return l.tag == tag; });
}

// Calls the listeners on the next tick. A listener removed before then isn't called.
void backpackCtrl::tell(Event event, ItemId itemId, double count) {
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

Request backpackCtrl::reqUseItem(ItemId itemId, double count, const Value& extra) {
  return useItem(itemId, count, extra, endedBefore(extra), endOfHurried(extra));
}
Request backpackCtrl::reqUseDyItem(ItemId itemId, DynamicId nDynamicId) {
  return openSingle(itemId, nDynamicId);
}
