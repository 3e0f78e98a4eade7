/*
 * Announces the troops that a building upgrade makes available. VornDSetArmyBuildingInQueue stores
 * one troop id per building in a table of the per-user config, and VornDShowArmyUnlockView reads
 * that table when the panel may be due. The stored entry is the only link between the two calls,
 * and zym_armyUnlockedView clears it when it gets its data. Both functions do nothing unless
 * gzym() holds and the building has troops to tell of.
 */
#include "app/facade/city/unlockedTroops.h"

#include <optional>

#include "app/common/device/settings.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/edition.h"
#include "app/constdef/player/armyDef.h"
#include "app/facade/city/buildLevel.h"
#include "app/facade/city/cityBuildings.h"
#include "app/state/city/armyltCtrl.h"

namespace {

// Must stay the same as kWaiting in zym_armyUnlockedView, which clears the entry there. With
// different keys the panel would show the same troop again.
constexpr const char* kUnlocked = "Game:ArmyUnlockedView:armyIdList~table";

// The building level that unlocks a troop, which also ranks the troops of a building.
double rankOf(ArmyId armyId) {
  return armyltCtrl::armyAttr(armyId, ARMY_ATTR::BARRACK_LEVEL).num();
}

bool tellsOfTroops(BuildingId bid) {
  return gzym() && gBuildDescribeRead::getArmyUnlockedDequeType(bid);
}

Table unlockedTroops() { return VornDConfigGet(kUnlocked, {.byUID = true}).table(); }

}  // namespace

void VornDSetArmyBuildingInQueue(BuildingId bid, int targetLv) {
  if (!tellsOfTroops(bid)) return;
  std::optional<int> armyId = gCityltCtrl::getUnlockArmy(bid, targetLv);
  if (!armyId) return;
  Table known = unlockedTroops();
  Value former = known[bid.text()];
  // Keeps the better troop: with rank 10 remembered, a troop of rank 7 or 10 is dropped and one of
  // rank 13 replaces it.
  if (former.num() > 0 && rankOf(*armyId) <= rankOf(former)) return;
  known.set(bid.text(), *armyId);
  VornDConfigSet(kUnlocked, known, {.byUID = true});
}

void VornDShowArmyUnlockView(BuildingId bid) {
  if (!tellsOfTroops(bid) || !gHasBuilding(bid)) return;
  Value armyId = unlockedTroops()[bid.text()];
  // The entry is left in the table here, so a later call can still show it once the level is
  // reached.
  if (armyId.isNothing() || gGetBuildLv(bid) < rankOf(armyId)) return;  // the upgrade was stopped
  Handle<basePanel> panel = VornDCreatePanel("zym_armyUnlockedView", {}, {Table{{"notPop", true}}});
  panel->initData({bid, armyId});
  panel->show();
}
