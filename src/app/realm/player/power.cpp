// Updates the player's power when their possessions change.

#include <algorithm>
#include <cmath>

#include "app/constdef/city/buildDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/realm/base/rule.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/armyltCtrl.h"
#include "app/state/city/cityBase.h"
#include "app/state/city/cityltCtrl.h"
#include "app/state/heroes/heroCtrl.h"
#include "app/state/others/realmWorld.h"

namespace {

// Returns the power of everything that can change: soldiers who can fight, traps, buildings and
// heroes.
double powerOfAll() {
  double power = 0;
  const armyCtrl& army = module<armyCtrl>();
  for (const Table::Entry& soldiers : army.getFighters())
    power += armyltCtrl::powerOf(soldiers.key) * soldiers.value.num();
  for (const Table::Entry& trap : army.getTrapList())
    power += armyltCtrl::powerOf(trap.key) * trap.value.num();
  for (const Value& building : playerCity().getBuildList().values())
    power += cityltCtrl::buildLvInfo(building["bid"], building["lv"].integer(), BUILD_LVINFO::POWER)
                 .num();
  for (const Hero& hero : module<heroCtrl>().getHeroMgr().getAllHeros())
    power += std::floor(hero.getCombat());
  return std::floor(power);
}

const FeatureEntry<Clockwork> power({[](double, double) {
  Table lord = records("lordInfo");
  const Value before = lord["powerOfAll"];
  const double now = powerOfAll();
  if (before == now) return;
  lord.set("powerOfAll", now);
  if (before.isNothing()) return;
  realmWorld& world = module<realmWorld>();
  PlayerInfo own = world.own().uinfo();
  own.totalFc(std::max(0.0, own.totalFc() + now - before.num()));
  if (const auto alliance = world.alliance(world.own().minfo().aid())) world.refresh(*alliance);
  push("MESSAGE_LORDINFO_UPDATE_BASE");
}});

}  // namespace
