/*
 * Foretells a march by building two Fighters, the player's army and the place's guards, and
 * letting battleRule::fight decide between them. Only the result is used.
 */
#include "app/state/battles/guardBattle.h"

#include "app/constdef/world/mapDef.h"
#include "app/state/battles/armyAdditions.h"
#include "app/state/battles/battleRule.h"
#include "app/state/dress/dressCtrl.h"
#include "app/state/heroes/heroCtrl.h"
#include "app/state/player/ownUid.h"
#include "app/state/world/guards.h"

namespace {

// Who holds the kingdom's places has walls around him. Monsters have none, nor has the watch of an
// alliance's building.
bool isFortress(int objType) {
  using namespace gMapObjTypeDef;
  return objType != mapObjTypeNpc && objType != mapObjTypeBoss &&
         objType != mapObjTypeAllianceBuild;
}

}  // namespace

bool guardBattle::isWon(const Table& army, const Table& heroIds, const MapObject& place) {
  Table soldiers, heroes;
  // Entries with the same id are added up: 100 and 50 soldiers of one id fight as 150.
  for (const Value& troop : army.values())
    soldiers.setById(troop["id"], soldiers.byId(troop["id"]).num() + troop["num"].num());
  for (const Value& id : heroIds.values())
    if (const auto hero = module<heroCtrl>().getHero(id)) heroes.push(*hero);
  Fighter own = Table{{"info", Table{{"uid", ownUid()}}}, {"armies", soldiers}, {"heros", heroes}};
  own.additions(armyAdditions::ofArmy(soldiers, heroIds));
  own.dread(module<dressCtrl>().getDread());
  Fighter guards = Table{{"info", Table()}, {"armies", guards::allAt(place)}};
  // Besides marking a fortress, this strengthens those of the player's soldiers who have the
  // speciality cityWarAkPlus.
  guards.isInCity(isFortress(place.objType()));
  // If guards are still standing after the last round, the march counts as lost.
  return battleRule::fight(own, guards, 0).battle.isAtkWin();
}
