/*
 * Reads the city's buildings of one kind into records that hold level, state and hourly output at
 * the time of the call, and turns hourly amounts into text.
 */
#include "app/game/city/cityInfo/cityProduction.h"

#include <algorithm>

#include "app/common/language/valueTexts.h"
#include "app/common/rules/wholeAmounts.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/cityBuildConstDef.h"
#include "app/constdef/edition.h"
#include "app/state/city/cityBase.h"

int ResBuilding::id() const { return gzym() ? dynamicId : iid; }

std::vector<ResBuilding> resBuildings(int bid) {
  std::vector<ResBuilding> found;
  for (const BuildCell& cell : playerCity().getBuildCellList(bid)) {
    const Building& building = cell.info();
    const int state = building.state();
    const bool isUpgrading = state == BUILD_STATE::UPGRADEING;
    // The output is asked for with the iid in both editions; dynamicId just goes into the record.
    const buildLogic::ResOutput output =
        buildLogic::getResOutputHour(bid, building.lv(), building.iid());
    found.push_back({.bid = bid,
                     .iid = building.iid(),
                     .level = building.lv(),
                     .isBoosted = output.add_tool > 1,
                     .isBusy = isUpgrading || state == BUILD_STATE::DEMOLISHING,
                     .isUpgrading = isUpgrading,
                     .output = output,
                     .dynamicId = building.dynamicId()});
  }
  // Pairs compare by level first and then by id, so levels 9, 12 and 12 with the ids 1, 3 and 7
  // come out as 12 (7), 12 (3), 9 (1).
  std::ranges::sort(found, std::greater(),
                    [](const ResBuilding& b) { return std::pair(b.level, b.id()); });
  return found;
}

std::string perHour(double count) { return perHourText(thousandsText(wholeBelow(count))); }
