#include "app/state/city/buildOperations.h"

#include "app/constdef/city/cityBuildConstDef.h"
#include "app/constdef/edition.h"
#include "app/state/base/configTable.h"
#include "app/state/city/buildDescribeRead.h"
#include "app/state/city/cityBase.h"

namespace {

constexpr ConfigTable operations("buildOperation");
constexpr ConfigTable rings("buildRing");

Table listOf(const Table& names) {
  Table list;
  for (const Value& name : names.values()) list.set(name.text(), BOP_List::create(name.text()));
  return list;
}

}  // namespace

BuildOperation BOP_List::create(std::string_view opName) {
  const std::string second = "zym_" + std::string(opName);
  return operations.row(gzym() && operations.has(second) ? second : opName).deepCopy();
}

std::optional<CityBuildingInfo> CBInfoGetBuildInfoByCfgId(BuildingId cfgId) {
  if (!rings.has(cfgId)) return {};
  const Table ring = rings.row(cfgId);
  const Table normal = ring["normal"].table();
  Table cooling = Table::list({BOP_NAME::BOP_SPEED_UP_BY_GOLD, "OpDetails"});
  for (const Value& name : ring["cooling"].table().values()) cooling.push(name);
  return CityBuildingInfo(Table{
      {"BuildingName", buildDescribeRead::nameKey(cfgId)},
      {"CityBuildingState", EnumCityBuildingStates::eCBS_Normal},
      {"NormalOperateList", listOf(normal)},
      {"TrainingOperateList", listOf(ring.has("training") ? ring["training"].table() : normal)},
      {"CoolingOperateList", listOf(cooling)}});
}

std::optional<CityBuildingInfo> CBGetCityBuildByUId(const Value& uid) {
  auto building = playerCity().findBySlot(uid.integer());
  return building ? CBInfoGetBuildInfoByCfgId(building->bid()) : std::nullopt;
}
