// The rules of items: what each is, where it lies, what using it gives.
#pragma once

#include <optional>

#include "engine/base/value.h"

namespace backpackltCtrl {

bool isItem(const Value& itemId);
Table ids();  // of all items, in their order in the bag

// ---- kind and place
int getItemType(const Value& itemId);        // gItemType
int getBackpackTypeEx(const Value& itemId);  // gBackpackDef
int getClassifyType(const Value& itemId);    // gItemClassifyType; 0 for what is no item
int getSequence(const Value& itemId);
int getItemQuality(const Value& itemId);
Table getItemArray(int itemType);  // ids
Table getBeautyItems();            // presents for companions, by id
Table getBeautySkillItems();       // by id
std::optional<int> getDressItemID(const Value& dressId, const Value& itemId = {});

// ---- use
bool canUse(const Value& itemId);
bool canGive(const Value& itemId);
int getUseMax(const Value& itemId);  // at once
int getCastleLevelCond(const Value& itemId);
int getLordLevelCond(const Value& itemId);
Table getUseCondition(const Value& itemId, int condType);  // [{id, count}]
int getResultType(const Value& itemId);                    // gItemEffectDef
// What using the item brings: a dress id, records {id, count} or a flat list of amounts.
Value getResult(const Value& itemId);
// The gAbbrSpeedUpType of a speed-up; 0 hurries anything, nothing is no speed-up.
std::optional<int> getSpeedUpType(const Value& itemId);
// The gAbbrSpeedUpType that hurries such a queue; some take only what hurries anything.
std::optional<int> getSpeedUpTypeOfQueue(int queueType);
// Whether the item speeds up that gAbbrSpeedUpType or queue type; without `kind`, anything at all.
bool isSpeedUpFor(const Value& itemId, const Value& kind);

// Where the item can be had: the screens that its information offers to open.
Table getJumpTargets(const Value& itemId);

// ---- packs; contents are {order, itemID, num}
struct ResultGroup {
  Table fixed, random;  // by item id
};
ResultGroup getResultGroup(const Value& itemId);
struct ResultLists {
  Table fixed, random, oneOf;
};
// The contents of several packs, {id, count} each, taken together.
ResultLists getPackageResultGroup_FakeList(const Table& packageList);

// ---- compounds
Table getMaterialOfMergeItem(const Value& itemId);  // [{id, count}]
std::optional<int> getItemIDByMaterial(const Value& materialId);

// ---- items with a time of their own
int getTimeConfigType(const Value& itemId);  // 3 is a voucher, others open several times
int getMaxSurpriseOpenTime(const Value& itemId);
double getSurpriseWait(const Value& itemId);  // seconds between two openings
Table getDropGainItems();                     // how many finds an item brings, by its id

struct Range {
  int min = 0, max = 0;
};
Range getBeautyGoodFeelDes(const Value& itemId);  // the love that a present earns

}  // namespace backpackltCtrl
