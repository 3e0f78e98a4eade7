/*
 * Judges by march and target whether the protection ends, and by castle level how long it then
 * stays unavailable.
 */
#include "app/state/world/peaceOfCity.h"

#include <algorithm>
#include <iterator>

#include "app/constdef/world/mapDef.h"
#include "app/state/city/cityBase.h"
#include "app/state/items/buffCtrl.h"

using namespace gMapObjTypeDef;

bool peaceOfCity::isEndedBy(int queueType, int target) {
  constexpr int kHarmless[] = {mapObjTypeBoss,     mapTypeHeroBattleBoss1, mapTypeHeroBattleBoss2,
                               mapTypeBossCapture, mapTypeGodBeast,        mapTypeRomeAncientRuins,
                               mapTypeWorshipBull, mapTypeBossRandomPos,   mapTypeWildCattleRider};
  // A rally against a boss is an attack, yet keeps the protection because its target is in the
  // list.
  return marchKind::isAttack(queueType) && !std::ranges::count(kHarmless, target);
}

double peaceOfCity::getPause() {
  constexpr int kNewLord = 6;  // highest castle level of a new player
  // Level 6 still gives 0; from level 7 on, `buffCtrl` sets the duration.
  return playerCity().getCastleLv() <= kNewLord ? 0 : module<buffCtrl>().getAngryDuration();
}
