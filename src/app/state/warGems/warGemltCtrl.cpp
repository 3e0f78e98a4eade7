/*
 * Applies the rules for gems by splitting an id into kind and level and looking up each in its own
 * table. Merging relies on ids of neighbouring levels differing by 1: the material for a gem is
 * the id just below it. The checks on materials and on better gems compare these rules with the
 * player's bag.
 */
#include "app/state/warGems/warGemltCtrl.h"

#include <algorithm>

#include "app/state/base/configTable.h"
#include "app/state/warGems/warGemCtrl.h"
#include "app/state/warGems/wargemResRead.h"

namespace {

const ConfigTable kinds("warGem"), levels("warGemLevel");

}  // namespace

std::optional<WarGemCfg> warGemltCtrl::getGemCfg(GemId gemId) {
  // For 930203, the level is 3 and the kind 930200. Both need a row, or there is no such gem.
  const int id = gemId.integer(), level = gemLevel(id);
  if (!kinds.has(gemKind(id)) || !levels.has(level)) return {};
  WarGemCfg gem = levels.row(level).copy();
  gem.level(level);
  gem.effect_type(kinds.value(gemKind(id), "effect_type").integer());
  return gem;
}

int warGemltCtrl::getGemHoleColor(int lv, int idx) {
  for (const HolePlace& place : wargemResRead::getWarStonePlaceCfg())
    for (const GemHole& hole : place.data())
      if (hole.castleLv() == lv && hole.idx() == idx) return place.color();
  return 0;
}

bool warGemltCtrl::fitsHole(int gemId, int holeColor) {
  if (holeColor == 0) return !wargemResRead::isUniversalWargemId(gemId);
  return wargemResRead::getGemType(gemId) == holeColor;
}

int warGemltCtrl::getGemMaterialIDAfterMerge(int gemId) {
  // At the highest level the next id has no row in the level table, which gives 0.
  return getGemCfg(gemId) && getGemCfg(gemId + 1) ? gemId + 1 : 0;
}

List<GemStack> warGemltCtrl::getGemMaterialList(int toMid) {
  // The number is read at the level of the result: if level 3 states 4, one 930203 takes four of
  // 930202.
  const int needed = levels.value(gemLevel(toMid), "merge").integer();
  if (!getGemCfg(toMid) || needed <= 0) return {};
  return Table::list({Table{{"id", toMid - 1}, {"count", needed}}});
}

int warGemltCtrl::getGemMaterialCount(int toMid, int gemId) {
  for (const GemStack& material : getGemMaterialList(toMid))
    if (material.id() == gemId) return int(material.count());
  return 0;
}

bool warGemltCtrl::isGemMergeMaterialEnough(int toMid) {
  const List<GemStack> materials = getGemMaterialList(toMid);
  // Without materials there is nothing to merge, so an empty list must not count as enough.
  bool isEnough = materials.size() > 0;
  for (const GemStack& material : materials)
    isEnough &= module<warGemCtrl>().getItemCount(material.id()) >= material.count();
  return isEnough;
}

bool warGemltCtrl::isReplaceBestGem(int gemId) {
  for (const GemStack& gem : module<warGemCtrl>().getGemBagList())
    if (gemLevel(gem.id()) > gemLevel(gemId) && !wargemResRead::isUniversalWargemId(gem.id()) &&
        wargemResRead::getGemType(gem.id()) == wargemResRead::getGemType(gemId))
      return true;
  return false;
}
