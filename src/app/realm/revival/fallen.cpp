// Revives soldiers who fell in a war, some at a time or as many as allowed.

#include <algorithm>
#include <cmath>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/world/conquestWarDef.h"
#include "app/realm/base/rule.h"
#include "app/realm/shared/fallenSoldiers.h"
#include "app/realm/shared/goods.h"
#include "app/realm/world/marchEnd.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/contests/conquestWarCtrl.h"
#include "app/state/revival/lifeWaterCtrl.h"
#include "app/state/revival/resurrectionCtrl.h"

namespace {

reviveCtrl& fallenOf(const std::string& name) {
  if (name == "springs") return module<lifeWaterCtrl>();
  return module<resurrectionCtrl>();
}

// Revives `count` soldiers, in equal shares of each kind.
Answer revive(const reviveCtrl& fallen, double count, double need) {
  std::string_view error = gErrDef::Err_None;
  if (fallen.getResurrectionState() != gResurrectionActivityState::OPEN || count <= 0)
    error = gErrDef::Err_CONDITION_NOT_REACH;
  else if (!playerGoods::pay(fallen.getResurrectionNeedItem()[1]["id"], need))
    error = gErrDef::Err_ITEM_NOT_REACH;
  if (error != gErrDef::Err_None) return {fallen.revived, {{"err", error}}};

  const double share = count / fallen.getUnResurrectionArmyCount();
  double left = count;
  Table revived;
  for (FallenArmy army : fallen.getResurrectionHistory()) {
    const double dead = fallen.getDeadCount(army);
    const double back = std::min({std::ceil(dead * share), dead, left});
    if (back <= 0) continue;
    army.dead(army.dead() - back);
    army.wait(army.wait() + back);
    left -= back;
    playerGoods::gain(army.id(), back);
    revived.push(Table{{"id", army.id()}, {"num", back}});
  }
  return {fallen.revived, {{"redata", revived}}};
}

const Rule step(reviveCtrl::step, [](const std::string& name) {
  const reviveCtrl& fallen = fallenOf(name);
  return revive(fallen, std::floor(fallen.getStepCount()), fallen.getNeedNum());
});

const Rule all(reviveCtrl::all, [](const std::string& name) {
  const reviveCtrl::Quick quick = fallenOf(name).getQuickResurrectionInfo();
  return revive(fallenOf(name), quick.resurrectionCount, quick.needGood);
});

const FeatureEntry<Clockwork> closing({[](double before, double now) {
  for (const char* name : {"springs", "tree"}) {
    const double end = records("revival")[name]["closeTime"].num();
    if (end > before && end <= now) push(fallenOf(name).stateChanged);
  }
}});

bool isWar() {
  return module<conquestWarCtrl>().getConquestWarState() == gConquestWarState::OPENING;
}

// Discards the fallen of the last war and the help for them, because a new war has begun.
void begin() {
  const Table all = records("revival"), again{{"count", 0}, {"relived", false}};
  for (const char* name : {"springs", "tree"})
    all[name].table().merge({{"army", Table()}, {"score", Table()}, {"helped", Table()}});
  all["springs"].table().set("isReceive", false);
  all["springs"]["ownHelp"].table().merge(again);
  all["springs"]["ownHelp"].table().set("demandTime", 0);
  for (const Value& help : all["springs"]["help"].table().values()) help.table().merge(again);
  for (const char* name : {"springs", "tree"}) push(fallenOf(name).stateChanged);
}

// Lets the player revive soldiers. Allies have lost soldiers, too, and ask for help.
void end() {
  for (const Value& help : records("revival")["springs"]["help"].table().values())
    help.table().set("demandTime", serviceFunctions::systemTime());
  for (const char* name : {"springs", "tree"})
    fallenOf(name).setState(gResurrectionActivityState::OPEN);
}

// After each war between the kingdoms, soldiers who fell in it can be revived.
void followWar() {
  Table all = records("revival");
  if (all["isFought"].isTrue() == isWar()) return;
  all.set("isFought", isWar());
  isWar() ? begin() : end();
}
const FeatureEntry<Clockwork> wars({[](double, double) { followWar(); }});
const FeatureEntry<MarchSeason> warsSleptThrough({[](double) { followWar(); }});

const FeatureEntry<FallenSoldiers> losses({[](ArmyId armyId, double count) {
  constexpr double kScore = 0.5;  // for each soldier
  if (!isWar()) return;
  followWar();  // a whole war may pass in one step while the player is away
  for (const char* name : {"springs", "tree"}) {
    const Table all = records("revival")[name]["army"].table();
    const auto isKind = [&](const Value& army) { return army["id"].num() == armyId.num(); };
    if (std::ranges::none_of(all.values(), isKind))
      Table(all).push(Table{{"id", armyId.num()}, {"dead", 0}, {"wait", 0}});
    for (FallenArmy army : fallenOf(name).getResurrectionHistory())
      if (isKind(army.table)) army.dead(army.dead() + count);
  }
  Table scores = records("revival")["springs"]["score"].table();
  const Value before = scores.byId(armyId);
  scores.setById(armyId, Table{{"score", before["score"].num() + count * kScore},
                               {"deadNum", before["deadNum"].num() + count}});
}});

}  // namespace
