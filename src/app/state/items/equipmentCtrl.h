// The lord's equipment: what he wears, how far it is refined, and what was forged for him.
#pragma once

#include "app/state/base/playerModule.h"

class equipmentCtrl : public PlayerModule {
 public:
  // Whether a forged piece waits to be taken, and its record.
  bool canGetEquipment() const { return !getEquipment().isNothing(); }
  Value getEquipment() const;
  bool isAnyEquipRefineMaxLv() const;

  // What all that is worn adds to an attribute, and what the refining master does: per mille.
  double queryEquipmentAttr(int attribute) const;
  double queryEquipmentMasterAttr(int attribute) const;
};
