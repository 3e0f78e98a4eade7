#include "app/state/city/specialSoldierltCtrl.h"

#include "app/constdef/player/armyDef.h"
#include "app/state/base/configTable.h"

namespace {

const ConfigTable kinds("specialSoldier");

template <class F>
std::optional<SpecialSoldier> find(F isMeant) {
  for (const Table::Entry& kind : kinds.rows())
    for (const SpecialSoldier& soldier : List<SpecialSoldier>(kind.value))
      if (isMeant(soldier)) return soldier;
  return {};
}

}  // namespace

List<SpecialSoldier> specialSoldierltCtrl::getSpecialListByType(int kind) {
  return kinds.row(kind).deepCopy();
}

std::optional<SpecialSoldier> specialSoldierltCtrl::getSpecialInfo(ArmyId armyId) {
  const int id = armyIdBelowWarLevels(armyId.integer());
  return find([id](const SpecialSoldier& soldier) { return soldier.armyID() == id; });
}

std::optional<SpecialSoldier> specialSoldierltCtrl::getSpecialInfoByTechnologyId(TechnologyId tid) {
  return find([id = tid.integer()](const SpecialSoldier& soldier) {
    if (soldier.technologyID() == id) return true;
    for (const Value& skill : soldier.attributesID().values())
      if (skill.integer() == id) return true;
    return false;
  });
}
