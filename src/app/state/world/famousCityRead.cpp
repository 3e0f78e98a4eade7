#include "app/state/world/famousCityRead.h"

#include "app/constdef/world/famousCityDef.h"
#include "app/state/base/configTable.h"
#include "app/state/base/moduleOperations.h"

READER_OPERATION(famousCityRead, getFamousCityName);

namespace {
const ConfigTable cities("famousCity");
}

std::string famousCityRead::getFamousCityName(int id) {
  return cities.has(id) ? configText("famousCity_name_", id) : "";
}

Table famousCityRead::getFamousCityCoordinateById(int id) {
  return {{"x", cities.value(id, "x")}, {"y", cities.value(id, "y")}};
}

std::string famousCityRead::getFamousCityImage(int id) {
  return cities.value(id, "type") == gFamousCityType::special ? "icon_famous_city_build_high.png"
                                                              : "icon_famous_city_build_low.png";
}

Table famousCityRead::getFamousCityTiles() {
  Table tiles;
  for (const Table::Entry& e : cities.rows())
    tiles.push(getFamousCityCoordinateById(Value(e.key).integer()));
  return tiles;
}

Table famousCityRead::getFamousCityRewards(int id) {
  return cities.value(id, "rewards").table().copy();
}
