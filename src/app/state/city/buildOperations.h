// What the ring around a building offers. Which building offers what stands in
// res/config/buildRing.json, how an operation looks in res/config/buildOperation.json.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "app/constdef/ids.h"
#include "engine/base/record.h"

// A descriptor of one operation.
struct BuildOperation : Record {
  RECORD(BuildOperation)
  FIELD(std::string, OpName)   // of BOP_NAME
  FIELD(double, OpSortIndex)   // its place on the ring
  FIELD(std::string, PicFile)  // the icon's frame
  FIELD(std::string, Desc)     // the text key of its name
  FIELD(std::optional<std::string>, Sound)
  FIELD(std::optional<std::string>, screen)  // all that a tap does is open it
};

namespace BOP_List {
// A new descriptor; an empty one for a name that no operation bears.
BuildOperation create(std::string_view opName);
}  // namespace BOP_List

// A kind of building. The lists are tables of operations by name.
struct CityBuildingInfo : Record {
  RECORD(CityBuildingInfo)
  FIELD(std::string, BuildingName)   // text key
  FIELD(int, CityBuildingState)      // EnumCityBuildingStates
  FIELD(Table, NormalOperateList)    // while the building is idle
  FIELD(Table, TrainingOperateList)  // while the building trains, heals or studies
  FIELD(Table, CoolingOperateList)   // while it is built, upgraded or pulled down
};

std::optional<CityBuildingInfo> CBInfoGetBuildInfoByCfgId(BuildingId cfgId);
// The building that stands on the place of that number.
std::optional<CityBuildingInfo> CBGetCityBuildByUId(const Value& uid);
