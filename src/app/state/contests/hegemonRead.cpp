/*
 * Finds the buildings in the "hegemonBuilding" config table. Names are looked up by building id; a
 * map type or activity is first turned into an id by searching its column.
 */
#include "app/state/contests/hegemonRead.h"

#include "app/state/base/configTable.h"
#include "app/state/base/moduleOperations.h"

READER_OPERATION(hegemonRead, getName);
READER_OPERATION(hegemonRead, getNameBySubMaptype);
READER_OPERATION(hegemonRead, getBuildIdByActivityID);

namespace {

const ConfigTable buildings("hegemonBuilding");

// The id of the first building with that value in the column.
Value find(Key column, const Value& value) {
  // Values are compared as numbers, and the first match wins. The row's key is text, so it is
  // parsed back into a number.
  for (const Table::Entry& e : buildings.rows())
    if (e.value[column].num() == value.num()) return parseNumber(e.key.text());
  return {};
}

}  // namespace

std::string hegemonRead::getName(int buildId) {
  return buildings.has(buildId) ? configText("hegemon_build_name_", buildId) : "";
}

std::string hegemonRead::getNameBySubMaptype(int subMapType) {
  // A type without a building has no id here, which ends in an empty name.
  return getName(find("subMapType", subMapType).integer());
}

Table hegemonRead::getBuildCoordinateByType(int subMapType) {
  const Value id = find("subMapType", subMapType);
  return {{"x", buildings.value(id, "x")}, {"y", buildings.value(id, "y")}};
}

Value hegemonRead::getBuildIdByActivityID(int activityID) { return find("activityID", activityID); }
