// Which soldiers can be evolved, and what makes them better from then on.
#pragma once

#include <optional>
#include <string>

#include "app/constdef/ids.h"
#include "engine/base/record.h"

struct SpecialSoldier : Record {
  RECORD(SpecialSoldier)
  FIELD(int, armyID)
  FIELD(int, technologyID)  // its first level evolves the soldier
  FIELD(std::string, technologyType)
  FIELD(Table, attributesID)  // the skills' technologies, 1 to 3; places may be missing
  int skill(int index) const { return attributesID()[index].integer(); }  // 0 for none
};

namespace specialSoldierltCtrl {

// The soldiers of a gSpecialSoldierType, each before the one that follows from him.
List<SpecialSoldier> getSpecialListByType(int kind);
std::optional<SpecialSoldier> getSpecialInfo(ArmyId armyId);
// The soldier whom that technology evolves, or whose skill it is.
std::optional<SpecialSoldier> getSpecialInfoByTechnologyId(TechnologyId tid);

}  // namespace specialSoldierltCtrl
