// The rules of items: what each item is, which bag it belongs to, and what using it gives.
#pragma once

#include <optional>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

namespace backpackltCtrl {

bool isItem(ItemId itemId);
Table ids();  // ids of all items, in their order in the bag

// ---- kind and place
int getItemType(ItemId itemId);        // gItemType
int getBackpackTypeEx(ItemId itemId);  // gBackpackDef
int getClassifyType(ItemId itemId);    // gItemClassifyType; 0 for an id that isn't an item
int getSequence(ItemId itemId);
int getItemQuality(ItemId itemId);
Table getItemArray(int itemType);  // ids
Table getBeautyItems();            // presents for companions, by id
Table getBeautySkillItems();       // by id
std::optional<int> getDressItemID(DressId dressId, ItemId itemId = {});

// ---- use
bool canUse(ItemId itemId);
bool canGive(ItemId itemId);
int getUseMax(ItemId itemId);  // how many can be used in one go
int getCastleLevelCond(ItemId itemId);
int getLordLevelCond(ItemId itemId);
Table getUseCondition(ItemId itemId, int condType);  // [{id, count}]
int getResultType(ItemId itemId);                    // gItemEffectDef
// What using the item brings. The form depends on `getResultType`: a dress id, a list of records
// {id, count}, or a list of numbers, such as the effect, the seconds and the value of a buff.
Value getResult(ItemId itemId);
// The gAbbrSpeedUpType of a speed-up: 0 if it works on anything. Nothing for other items.
std::optional<int> getSpeedUpType(ItemId itemId);
// The gAbbrSpeedUpType for a queue type. Nothing if only speed-ups for anything work on it.
std::optional<int> getSpeedUpTypeOfQueue(int queueType);
// Whether the item speeds up a gAbbrSpeedUpType or a queue type. Without `kind`, whether it is a
// speed-up at all.
bool isSpeedUpFor(ItemId itemId, const Value& kind);

// The screens where the item can be obtained. The item's information offers to open them.
Table getJumpTargets(ItemId itemId);

// ---- packs; contents are {itemID, num}, in a ResultGroup also with their `order`
struct ResultGroup {
  Table fixed, random;  // by item id
};
ResultGroup getResultGroup(ItemId itemId);
struct ResultLists {
  Table fixed, random, oneOf;
};
// The contents of several packs, {id, count} each, taken together.
ResultLists getPackageResultGroup_FakeList(const Table& packageList);

// ---- compounds
Table getMaterialOfMergeItem(ItemId itemId);  // [{id, count}]
std::optional<int> getItemIDByMaterial(ItemId materialId);

// ---- items with a time of their own
int getTimeConfigType(ItemId itemId);  // 3 is a voucher, others open several times
int getMaxSurpriseOpenTime(ItemId itemId);
double getSurpriseWait(ItemId itemId);  // seconds between two openings
Table getDropGainItems();  // by item id: for how many monsters the item doubles the spoils

struct Range {
  int min = 0, max = 0;
};
Range getBeautyGoodFeelDes(ItemId itemId);  // the love that a present earns

}  // namespace backpackltCtrl
