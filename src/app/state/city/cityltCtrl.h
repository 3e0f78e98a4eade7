// The rules of the buildings: what each is, and what each of its levels needs and gives.
#pragma once

#include <optional>
#include <string_view>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

namespace cityltCtrl {

// One of a building's attributes, by its name in BUILD_ATTR.
Value buildAttr(BuildingId bid, std::string_view attribute);
// A column of BUILD_LVINFO, or one that only some buildings have, such as "capacity"; nothing above
// the highest level. Costs and conditions are flat lists of id and amount.
Value buildLvInfo(BuildingId bid, int lv, std::string_view column);
// The value of a column, such as "costRes", for an area of the city that the player can open.
Value getOpenGoundInfo(int areaId, std::string_view column);
// The last seconds of a job can be skipped for free (`buildLogic::getFreeSpeedUpTime`). Returns
// where the player can get more of them: [{originName, originIcon, jumpData}].
Table getFreeTimeSourceData();
// Whether the castle must have a certain level before the building can be built.
bool isOpenWL(BuildingId bid);
// The troop that this level of a barracks unlocks.
std::optional<int> getUnlockArmy(BuildingId bid, int lv);

}  // namespace cityltCtrl

// The buildings of the second edition follow the same rules.
namespace zym_cityltCtrl {

using namespace cityltCtrl;
int getBuildTypeClient(BuildingId bid);  // ZYM_BUILD_TYPE
Table getEventData(const Value& eventId);

}  // namespace zym_cityltCtrl
