#include "app/state/items/equipmentCtrl.h"

#include <algorithm>

#include "app/state/base/moduleOperations.h"

PLAYER_MODULE(equipmentCtrl);
MODULE_OPERATION(equipmentCtrl, canGetEquipment);
MODULE_OPERATION(equipmentCtrl, getEquipment);
MODULE_OPERATION(equipmentCtrl, isAnyEquipRefineMaxLv);

namespace {

constexpr int kMaxRefineLv = 30;

}  // namespace

equipmentCtrl::equipmentCtrl() : equipment_(realm("equipment")) {}

bool equipmentCtrl::isAnyEquipRefineMaxLv() const {
  return std::ranges::any_of(equipment_["worn"].table().values(), [](const Value& piece) {
    return piece["refineLv"].num() >= kMaxRefineLv;
  });
}

double equipmentCtrl::queryEquipmentAttr(const Value& attribute) const {
  double sum = 0;
  for (const Value& piece : equipment_["worn"].table().values())
    sum += piece["attributes"].table().byId(attribute).num();
  return sum;
}

double equipmentCtrl::queryEquipmentMasterAttr(const Value& attribute) const {
  return equipment_["master"].table().byId(attribute).num();
}
