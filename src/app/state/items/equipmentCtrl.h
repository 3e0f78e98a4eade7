// The lord's equipment: what is worn, how far it is refined, and what was forged.
#pragma once

#include "app/state/base/playerModule.h"

class equipmentCtrl : public PlayerModule {
 public:
  // Whether a forged piece is waiting to be taken, and its record.
  bool canGetEquipment() const { return !getEquipment().isNothing(); }
  Value getEquipment() const;
  bool isAnyEquipRefineMaxLv() const;

  // What the worn equipment adds to an attribute, and what the bonus for masters of refining adds,
  // per mille.
  double queryEquipmentAttr(int attribute) const;
  double queryEquipmentMasterAttr(int attribute) const;
};
