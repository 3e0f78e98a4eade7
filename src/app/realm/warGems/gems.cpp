// War gems: setting them into holes, taking them out, merging and levelling them. The levels of all
// gems in the holes of one colour add up to the level of that colour's hall.

#include <algorithm>
#include <cmath>
#include <string>
#include <vector>

#include "app/common/tables/pairsOf.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/player/warGemDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/realm/base/rule.h"
#include "app/realm/shared/hasChanged.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/city/buildLogic.h"
#include "app/state/city/cityBase.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/warGems/warGemCtrl.h"
#include "app/state/warGems/wargemResRead.h"
#include "engine/system/digest.h"

namespace warGems {
// Gives the player gems, marked as new.
void gain(int gemId, double count);
}  // namespace warGems
READER_OPERATION(warGems, gain);  // called by the screens' samples

namespace {

using warGemltCtrl::gemLevel;

Table part(Key name) { return records("warGems")[name].table(); }
warGemCtrl& gems() { return module<warGemCtrl>(); }
int gemIn(int lv, int idx) { return warGemCtrl::gemIn(part("panel"), lv, idx); }

void changeBag(int gemId, double count) {
  const std::string key = std::to_string(gemId);
  const double left = gems().getItemCount(gemId) + count;
  part("bag").set(key, left > 0 ? Value(left) : Value());
  if (left <= 0) part("new").set(key, {});
}

// Marks one gem as seen, or all gems.
const Rule look(warGemCtrl::lookAt, [](GemId gemId) -> Answer {
  gemId.isNothing() ? part("new").clear() : part("new").setById(gemId, {});
  return {"MESSAGE_UI_WARGEM_DATA_NEW_REMOVE_BAG"};
});

const Rule lookAtHall(warGemCtrl::checkNewUnlockedSubHall, [](int hallType) -> Answer {
  for (const Value& sub : wargemResRead::getAllSubHallType(hallType).values())
    part("newSubHalls").set(sub.text(), {});
  return {"MESSAGE_UI_WARGEM_SOULHALL_NEW_POINT"};
});

// ---- chests

std::string_view openChest(ItemId itemId, double count, Table& gained) {
  auto [fixed, random] = backpackltCtrl::getResultGroup(itemId);
  auto gain = [&](const Value& content, double times) {
    const double number = content["num"].num() * times;
    warGems::gain(content["itemID"].integer(), number);
    gained.push(Table{{"id", content["itemID"]}, {"count", number}});
  };
  for (const Table::Entry& content : fixed) gain(content.value, count);
  std::vector<Value> choices;
  for (const Table::Entry& content : random) choices.push_back(content.value);
  for (int i = 0; i < count && !choices.empty(); ++i)
    gain(choices[std::size_t(Random::whole(0, int(choices.size()) - 1))], 1);
  return gErrDef::Err_None;
}
const FeatureEntry<ItemEffect> chest({.effect = gItemEffectDef::WAR_GEM, .open = &openChest});

// ---- holes

// Raises the halls to the sum of the levels of the gems in the holes of their colour. A hall keeps
// its level when gems are taken out.
void raiseHalls() {
  for (const HolePlace& place : wargemResRead::getWarStonePlaceCfg()) {
    const auto hall = wargemResRead::getSoulHallTypeByColor(place.color());
    if (!hall) continue;
    int level = 0;
    for (const GemHole& hole : place.data()) level += gemLevel(gemIn(hole.castleLv(), hole.idx()));
    if (level <= gems().getSoulHallLv(*hall)) continue;
    std::vector<std::pair<int, int>> before;
    for (const Value& sub : wargemResRead::getAllSubHallType(*hall).values())
      before.emplace_back(sub.integer(), gems().openSeats(sub.integer()));
    part("hallLevels").set(std::to_string(*hall), level);
    for (auto [sub, seats] : before)
      if (gems().openSeats(sub) > seats) part("newSubHalls").set(std::to_string(sub), true);
    push("MESSAGE_UI_WARGEM_SOULHALL_DATA_UPDATE");
    push("MESSAGE_UI_WARGEM_SOULHALL_NEW_POINT");
  }
}

// Sets the gem in a hole. The caller has already changed the bag.
void putIntoHole(int lv, int idx, int gemId) {
  const std::string level = std::to_string(lv);
  Table panel = part("panel");
  if (!panel.has(level)) panel.set(level, Table());
  panel[level].table().set(std::to_string(idx), gemId);
  raiseHalls();
  push("MESSAGE_UI_WARGEM_DATA_INLAY");
  push("MESSAGE_UI_WARGEM_DATA_BAG");
}

// Why a gem of the bag can't go into that hole.
std::string_view refusalOf(int gemId, int lv, int idx) {
  if (gems().getItemCount(gemId) < 1) return gErrDef::Err_ITEM_NOT_REACH;
  if (lv > buildLogic::transformBuildLvToWarLv(playerCity().getBuildMaxLv(BUILDID::MIRACLE)))
    return gErrDef::Err_CONDITION_NOT_REACH;
  if (!warGemltCtrl::fitsHole(gemId, warGemltCtrl::getGemHoleColor(lv, idx)))
    return gErrDef::Err_ILLEGAL_PARAMS;
  return gErrDef::Err_None;
}

const Rule mount(warGemCtrl::reqMountInPanel, [](int gemId, int lv, int idx) {
  const std::string_view error =
      gemIn(lv, idx) != 0 ? gErrDef::Err_ILLEGAL_PARAMS : refusalOf(gemId, lv, idx);
  if (error == gErrDef::Err_None) {
    changeBag(gemId, -1);
    putIntoHole(lv, idx, gemId);
  }
  return Answer("MESSAGE_UI_WARGEM_MOUNT_RSP", {{"err", error}});
});

const Rule dismount(warGemCtrl::reqDismountFromPanel, [](int lv, int idx) -> Answer {
  const int gem = gemIn(lv, idx);
  if (gem == 0) return {"MESSAGE_UI_WARGEM_DISMOUNT_RSP", {{"err", gErrDef::Err_ILLEGAL_PARAMS}}};
  changeBag(gem, 1);
  putIntoHole(lv, idx, 0);
  return {"MESSAGE_UI_WARGEM_DISMOUNT_RSP"};
});

const Rule replace(warGemCtrl::ReqReplaceToPanel, [](int lv, int idx, int gemId) {
  const int old = gemIn(lv, idx);
  const std::string_view error = old == 0 ? gErrDef::Err_ILLEGAL_PARAMS : refusalOf(gemId, lv, idx);
  if (error == gErrDef::Err_None) {
    changeBag(gemId, -1);
    changeBag(old, 1);
    putIntoHole(lv, idx, gemId);
  }
  return Answer("MESSAGE_UI_WARGEM_REPLACE_RSP", {{"err", error}});
});

// ---- merging and levelling

Answer mergeInBag(int toMid, double most) {
  double times = most;
  const List<GemStack> materials = warGemltCtrl::getGemMaterialList(toMid);
  if (materials.size() == 0) times = 0;
  for (const GemStack& material : materials)
    times = std::min(times, std::floor(gems().getItemCount(material.id()) / material.count()));
  if (times < 1) return {"MESSAGE_UI_WARGEM_MERGE_RSP", {{"err", gErrDef::Err_ITEM_NOT_REACH}}};
  for (const GemStack& material : materials) changeBag(material.id(), -material.count() * times);
  warGems::gain(toMid, times);
  return {"MESSAGE_UI_WARGEM_MERGE_RSP"};
}

const Rule mergeOne(warGemCtrl::reqMergeInBag, [](int toMid) { return mergeInBag(toMid, 1); });
const Rule mergeAll(warGemCtrl::reqMergeAllInBag,
                    [](int toMid) { return mergeInBag(toMid, WAR_GEM_BAG_CELL_OVERLAP_MAX); });

// Merges the gem in the hole with gems from the bag.
const Rule mergeInHole(warGemCtrl::mergeInPanel, [](int lv, int idx, int shown) -> Answer {
  const int gem = gemIn(lv, idx), merged = warGemltCtrl::getGemMaterialIDAfterMerge(gem);
  const int fromBag = warGemltCtrl::getGemMaterialCount(merged, gem) - 1;
  // An earlier order has already raised the gem, and the next level needs better gems.
  if (gem != shown) return {"MESSAGE_UI_WARGEM_MERGE_RSP", {{"err", kHasChanged}}};
  if (merged == 0 || gems().getItemCount(gem) < fromBag)
    return {"MESSAGE_UI_WARGEM_MERGE_RSP", {{"err", gErrDef::Err_ITEM_NOT_REACH}}};
  changeBag(gem, -fromBag);
  putIntoHole(lv, idx, merged);
  return {"MESSAGE_UI_WARGEM_MERGE_RSP"};
});

// `materials` reads id, count, id, count, …
const Rule levelUp(warGemCtrl::levelUpInPanel,
                   [](int lv, int idx, const Table& materials, int shown) -> Answer {
                     auto worthOf = [](int gem) {
                       return wargemResRead::getWarStoneLevelUpStoneCount(gemLevel(gem));
                     };
                     const int gem = gemIn(lv, idx);
                     // The hole now has another gem, which the chosen gems may not be able to
                     // raise.
                     if (gem != shown) return Answer(Table{{"err", kHasChanged}});
                     const int next = warGemltCtrl::getGemMaterialIDAfterMerge(gem);
                     Table needed;
                     double worth = worthOf(gem);
                     bool isOwned = next != 0;
                     for (const auto& [id, used] : pairsOf(materials)) {
                       const double count = used.num();
                       needed.setById(id, needed.byId(id).num() + count);
                       isOwned &= count > 0 && gems().getItemCount(id) >= needed.byId(id).num();
                       worth += count * worthOf(id.integer());
                     }
                     if (!isOwned) return Answer(Table{{"err", gErrDef::Err_ITEM_NOT_REACH}});
                     if (worth != worthOf(next))
                       return Answer(Table{{"err", gErrDef::Err_ILLEGAL_PARAMS}});
                     for (const auto& [id, count] : pairsOf(materials))
                       changeBag(id.integer(), -count.num());
                     putIntoHole(lv, idx, next);
                     return {};
                   });

}  // namespace

void warGems::gain(int gemId, double count) {
  changeBag(gemId, count);
  if (count > 0) part("new").set(std::to_string(gemId), true);
  push("MESSAGE_UI_WARGEM_DATA_BAG");
}
