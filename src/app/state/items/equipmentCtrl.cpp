#include "app/state/items/equipmentCtrl.h"

#include <algorithm>

#include "app/state/base/moduleOperations.h"
#include "app/state/base/records.h"

PLAYER_MODULE(equipmentCtrl);
MODULE_OPERATION(equipmentCtrl, canGetEquipment);
MODULE_OPERATION(equipmentCtrl, getEquipment);
MODULE_OPERATION(equipmentCtrl, isAnyEquipRefineMaxLv);

namespace {

constexpr int kMaxRefineLv = 30;

}  // namespace

Value equipmentCtrl::getEquipment() const { return records("equipment")["forged"]; }

bool equipmentCtrl::isAnyEquipRefineMaxLv() const {
  return std::ranges::any_of(records("equipment")["worn"].table().values(), [](const Value& piece) {
    return piece["refineLv"].num() >= kMaxRefineLv;
  });
}

double equipmentCtrl::queryEquipmentAttr(int attribute) const {
  double sum = 0;
  for (const Value& piece : records("equipment")["worn"].table().values())
    sum += piece["attributes"].table().byId(attribute).num();
  return sum;
}

double equipmentCtrl::queryEquipmentMasterAttr(int attribute) const {
  return records("equipment")["master"].table().byId(attribute).num();
}
