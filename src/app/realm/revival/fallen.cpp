// Who fell in a war comes back, some at a time, or all that may.

#include <algorithm>
#include <cmath>

#include "app/constdef/activityDef.h"
#include "app/constdef/world/conquestWarDef.h"
#include "app/realm/base/rule.h"
#include "app/realm/shared/goods.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/contests/conquestWarCtrl.h"
#include "app/state/revival/lifeWaterCtrl.h"
#include "app/state/revival/resurrectionCtrl.h"

namespace {

reviveCtrl& fallenOf(const std::string& name) {
  if (name == "springs") return module<lifeWaterCtrl>();
  return module<resurrectionCtrl>();
}

// Brings so many back, the kinds alike.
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

const Rule step("reviveCtrl.reqResurrection", [](const std::string& name) {
  const reviveCtrl& fallen = fallenOf(name);
  return revive(fallen, std::floor(fallen.getStepCount()), fallen.getNeedNum());
});

const Rule all("reviveCtrl.reqQuickResurrection", [](const std::string& name) {
  const reviveCtrl::Quick quick = fallenOf(name).getQuickResurrectionInfo();
  return revive(fallenOf(name), quick.resurrectionCount, quick.needGood);
});

const FeatureEntry<Clockwork> closing({[](double before, double now) {
  for (const char* name : {"springs", "tree"}) {
    const double end = records("revival")[name]["closeTime"].num();
    if (end > before && end <= now) push(fallenOf(name).stateChanged);
  }
}});

// After each war between the kingdoms, who fell in it may come back.
const FeatureEntry<Clockwork> opening({[](double, double) {
  Table all = records("revival");
  const bool isFought =
      module<conquestWarCtrl>().getConquestWarState() == gConquestWarState::OPENING;
  if (all["isFought"].isTrue() == isFought) return;
  all.set("isFought", isFought);
  if (isFought) return;
  for (const char* name : {"springs", "tree"}) {
    for (FallenArmy army : fallenOf(name).getResurrectionHistory()) {
      army.dead(army.dead() + army.wait());
      army.wait(0);
    }
    all[name].table().merge({{"helped", Table()}, {"isReceive", false}});
    fallenOf(name).setState(gResurrectionActivityState::OPEN);
  }
  all["springs"]["ownHelp"].table().merge({{"rate", 0}, {"count", 0}, {"relived", false}});
}});

}  // namespace
