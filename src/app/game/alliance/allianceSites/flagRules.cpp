/*
 * Answers questions about the alliance's flags from the territory module and the building table,
 * and keeps no state of its own.
 */
#include "app/game/alliance/allianceSites/flagRules.h"

#include "app/common/language/i18n.h"
#include "app/state/allianceWorks/allianceTerritoryAPI.h"
#include "app/state/world/worldMapDefine.h"

int flagRules::count() { return module<allianceTerritoryAPI>().getAllianceFlagCount(); }

std::string flagRules::description() {
  const Table flag = worldMapDefine::getAllianceBuildInfo(gAllianceBuilding::FLAG);
  // The radioation reaches out on both sides, so it counts twice: a size of 1 with a radioation of
  // 2 gives a side of 5 and a count of 25.
  const int side = flag["size"].integer(1) + 2 * flag["radioation"].integer(1);
  return i18n("common_text_3005", {{"build", i18n("common_text_2903")}, {"count", side * side}});
}

std::string flagRules::unlockedObstacle() {
  // Reaching the limit already bars another flag: 3 flags with a limit of 3 give the text.
  return module<allianceTerritoryAPI>().getCurrentFlagLimit() <= count() ? i18n("common_text_3002")
                                                                         : std::string();
}

bool flagRules::hasTerritory() {
  const allianceTerritoryAPI& territory = module<allianceTerritoryAPI>();
  return territory.getAlliancePlacePos() || territory.getAllianceMidPlacePos();
}
