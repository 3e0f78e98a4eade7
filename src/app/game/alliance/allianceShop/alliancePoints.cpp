/*
 * Reads the balance anew at each call, from the player's own member record or from the alliance's
 * property, and gives 0 for the latter if there is no alliance.
 */
#include "app/game/alliance/allianceShop/alliancePoints.h"

#include "app/constdef/gameIDDef.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/memberMgr.h"

double alliancePoints(int currencyId) {
  if (currencyId == gIDDef::ALLIANCE_HONOR)
    return module<memberMgr>().getOwnMember().minfo().playerHonor();
  auto alliance = module<allianceMgr>().getAlliance();
  return alliance ? alliance->property().bonus() : 0;
}
