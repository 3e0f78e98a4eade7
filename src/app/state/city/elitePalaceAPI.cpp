#include "app/state/city/elitePalaceAPI.h"

#include "app/constdef/city/buildDef.h"
#include "app/constdef/player/armyDef.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/armyltCtrl.h"
#include "app/state/city/cityBase.h"
#include "app/state/city/cityltCtrl.h"

double elitePalaceAPI::getEliteSoldierCount() {
  double count = module<armyCtrl>().getCountInWorks(gArmyType::elite);
  for (const Value& id : armyltCtrl::ids().values())
    if (armyltCtrl::getArmyTypr(id) == gArmyType::elite)
      count += module<armyCtrl>().getArmyCount(id, gArmyOpType::all);
  return count;
}

double elitePalaceAPI::getEliteSoldierLimit() {
  const int level = playerCity().getBuildMaxLv(BUILDID::ELITE_PALACE).lv;
  return cityltCtrl::buildLvInfo(BUILDID::ELITE_PALACE, level, "capacity").num();
}
