/*
 * Answers, for each kind of building in the alliance's list, which entries it has, which cell
 * class shows them and how many stand. The data is fetched from the territory, mine and rose
 * garden modules at each call, so nothing is kept here. countOf expects the entries that entriesOf
 * gave for the same kind, and uses them for the main buildings and the cannons; its other counts
 * come from the modules. In each switch the default branch serves the STATE kind, the burning
 * buildings.
 */
#include "app/game/alliance/allianceBuildings/buildCategories.h"

#include <set>

#include "app/constdef/activityDef.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/state/allianceWorks/allianceTerritoryAPI.h"
#include "app/state/schedule/activityShowCtrl.h"
#include "app/state/world/allianceBuild.h"
#include "app/state/world/allianceRoseGardenCtrl.h"

using namespace gAllianceBuildUIListType;

namespace {

allianceTerritoryAPI& territory() { return module<allianceTerritoryAPI>(); }

int countStanding(const Table& entries) {
  int count = 0;
  for (TerritoryBuilding building : entries.values()) {
    // update() has to come before the status is read. Of three buildings in the states NONE,
    // DESTROY and COMPLETE, only the last adds 1.
    building.update();
    count += building.status() != gAllianceBuildingStatus::NONE &&
             building.status() != gAllianceBuildingStatus::DESTROY;
  }
  return count;
}

int countMines() {
  int count = 0;
  for (const AllianceMine& mine : module<allianceBuild>().getBuildingList()) {
    const int status = mine.getBuildingStatus();
    count +=
        status == gAllianceBuildingStatus::BUILD || status == gAllianceBuildingStatus::COMPLETE;
  }
  return count;
}

// Counts the gardens that stand or are being built. There can be one of each class.
buildCategories::Count countGardens() {
  int standing = 0;
  std::set<int> classes;
  for (const RoseGarden& garden : module<allianceRoseGardenCtrl>().getBuildList()) {
    standing += garden.isBuilding() || garden.isCompleted();
    // The set drops repeats: three gardens of which two share a class give a maximum of 2.
    classes.insert(garden.rules().buildClass());
  }
  return {standing, int(classes.size())};
}

}  // namespace

std::vector<int> buildCategories::shown() {
  if (module<activityShowCtrl>().isActivityOpen(gActivityTimeActivityID::ROSE_GARDEN))
    return {MAIN_BUILD, CANNON, RESOURCE, ROSE_GUARD, FLAG, STATE};
  return {MAIN_BUILD, CANNON, RESOURCE, FLAG, STATE};
}

bool buildCategories::isSingle(int category) { return category == FLAG || category == STATE; }

Table buildCategories::entriesOf(int category) {
  switch (category) {
    case MAIN_BUILD:
      return territory().getAllianceMainBuildingInfo().table;
    case CANNON:
      return territory().getAllianceCannonBuildingInfo().table;
    case RESOURCE:
      return module<allianceBuild>().getBuildingList().table;
    case ROSE_GUARD:
      return module<allianceRoseGardenCtrl>().getBuildList().table;
    case FLAG:
      // Wrapped in one more list, so that all flags together are one entry and get one cell.
      return Table::list({territory().getAllianceFlagInfo()});
    default: {
      // There is nothing to unfold while no building is burning.
      const Table burning = territory().getBurningBuildingList();
      return burning.isEmpty() ? Table() : Table::list({burning});
    }
  }
}

const char* buildCategories::cellOf(int category) {
  switch (category) {
    case MAIN_BUILD:
      return "allianceBuildMainSingle";
    case CANNON:
      return "allianceBuildCannonSingle";
    case RESOURCE:
      return "allianceBuildSingle";
    case ROSE_GUARD:
      return "allianceBuildRoseGardenSingle";
    case FLAG:
      return "allianceBuildFlagNode";
    default:
      return "allianceBuildStateNode";
  }
}

buildCategories::Count buildCategories::countOf(int category, const Table& entries) {
  switch (category) {
    case MAIN_BUILD:
      return {countStanding(entries), entries.size()};
    case CANNON:
      // Two separate counts are added, while the maximum is the number of cannon entries.
      return {territory().getAllianceCannonCount() + territory().getAllianceHeightCannonCount(),
              entries.size()};
    case RESOURCE:
      // The maximum is fixed at 1, whatever the length of the list.
      return {countMines(), 1};
    case ROSE_GUARD:
      return countGardens();
    case FLAG:
      return {territory().getAllianceFlagCount(), territory().getCurrentFlagLimit()};
    default:
      // `most` keeps its -1, so the number of burning buildings is shown without a maximum.
      return {.standing = territory().getBurningBuildingList().size(),
              .isAlarm = territory().getWellDestroyBuildingNum().isBurning};
  }
}
