// The stamina that a march costs the player. It is refunded when the army turns back before the
// fight.
#pragma once

#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/world/mapDef.h"

// `target` is the gMapObjTypeDef that the march is for.
constexpr double huntStamina(int target) {
  if (target == gMapObjTypeDef::mapObjTypeNpc) return -HP_MONSTER;
  return target == gMapObjTypeDef::mapObjTypeBoss ? -HP_BOSS : 0;
}
