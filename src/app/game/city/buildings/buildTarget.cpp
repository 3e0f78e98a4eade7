/*
 * Finds the player's highest building of a kind and reports its slot and whether it can be
 * upgraded, which also requires a level not above the castle's; without such a building the slot
 * stays unset.
 */
#include "app/game/city/buildings/buildTarget.h"

#include "app/constdef/city/buildDef.h"
#include "app/facade/city/cityBuildings.h"
#include "app/state/city/mainCityFunctions.h"

BuildTarget buildTargetOf(BuildingId bid) {
  BuildTarget target;
  target.zoom = VornDGetBuildTypeByBid(bid) == BUILD_TYPE::OUTER ? 1.3 : 1.1;
  target.iid = playerCity().getBuildMaxLv(bid).iid;
  target.entity = module<cityBuildMgr>().getBuildByBid(bid, target.iid);
  if (!target.entity) return target;
  target.index = target.entity->getBuildIndex();
  target.canBeUpgraded = target.entity->getBuildLv() <= mainCityFunctions::getCastleLv() &&
                         target.entity->canBeUpgrade();
  return target;
}
