// The operations in the ring menu around a building. res/config/buildRing.json lists them for each
// building, res/config/buildOperation.json describes them.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "app/constdef/ids.h"
#include "engine/base/record.h"

struct BuildOperation : Record {
  RECORD(BuildOperation)
  FIELD(std::string, OpName)   // a BOP_NAME
  FIELD(double, OpSortIndex)   // position on the ring
  FIELD(std::string, PicFile)  // the icon's frame
  FIELD(std::string, Desc)     // the text key of the operation's name
  FIELD(std::optional<std::string>, Sound)
  FIELD(std::optional<std::string>, screen)  // opened by a tap, if that is all the operation does
};

namespace BOP_List {
// Returns a new record of the operation; an empty one for an unknown name.
BuildOperation create(std::string_view opName);
}  // namespace BOP_List

// A kind of building. The lists are tables of operations by name.
struct CityBuildingInfo : Record {
  RECORD(CityBuildingInfo)
  FIELD(std::string, BuildingName)   // text key
  FIELD(int, CityBuildingState)      // EnumCityBuildingStates
  FIELD(Table, NormalOperateList)    // while the building is idle
  FIELD(Table, TrainingOperateList)  // while the building trains, heals or studies
  FIELD(Table, CoolingOperateList)   // while the building is built, upgraded or pulled down
};

std::optional<CityBuildingInfo> CBInfoGetBuildInfoByCfgId(BuildingId cfgId);
// The kind of the building in the slot `uid`.
std::optional<CityBuildingInfo> CBGetCityBuildByUId(const Value& uid);
