// What a march takes of the lord's stamina. Who turns back before he has fought gets it back.
#pragma once

#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/world/mapDef.h"

// `target` is the gMapObjTypeDef that the march is for.
constexpr double huntStamina(int target) {
  if (target == gMapObjTypeDef::mapObjTypeNpc) return -HP_MONSTER;
  return target == gMapObjTypeDef::mapObjTypeBoss ? -HP_BOSS : 0;
}
