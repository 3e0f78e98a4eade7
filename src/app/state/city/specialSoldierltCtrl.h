// Which soldiers can be evolved, and which skills improve them afterwards.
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
  FIELD(Table, attributesID)  // technologies of skills 1 to 3; some may be missing
  int skill(int index) const { return attributesID()[index].integer(); }  // 0 for none
};

namespace specialSoldierltCtrl {

// The soldiers of a gSpecialSoldierType, in the order of their levels.
List<SpecialSoldier> getSpecialListByType(int kind);
std::optional<SpecialSoldier> getSpecialInfo(ArmyId armyId);
// The soldier that the technology evolves, or whose skill it improves.
std::optional<SpecialSoldier> getSpecialInfoByTechnologyId(TechnologyId tid);

}  // namespace specialSoldierltCtrl
