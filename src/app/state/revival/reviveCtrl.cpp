#include "app/state/revival/reviveCtrl.h"

#include <algorithm>
#include <cmath>
#include <string>

#include "app/common/rules/serviceFunctions.h"
#include "app/common/rules/wholeAmounts.h"
#include "app/constdef/activityDef.h"
#include "app/state/base/constantRead.h"
#include "app/state/base/putOff.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/items/playerGoods.h"

namespace {

constexpr double kOpenSeconds = 25 * 3600;

}  // namespace

reviveCtrl::reviveCtrl(std::string_view name, MessageName revived, MessageName stateChanged)
    : revival_(realm("revival")[name].table()), revived_(revived), stateChanged_(stateChanged) {}

int reviveCtrl::getResurrectionState() const {
  return getOpenLefttime() > 0 ? gResurrectionActivityState::OPEN
                               : gResurrectionActivityState::CLOSE;
}

double reviveCtrl::getOpenLefttime() const {
  return revival_["closeTime"].num() - serviceFunctions::systemTime();
}

Table reviveCtrl::getDeadArmy() const {
  Table dead;
  for (const FallenArmy& army : getResurrectionHistory())
    if (army.dead() > 0) dead.push(army.table);
  return dead;
}

double reviveCtrl::getTotalArmy() const {
  double total = 0;
  for (const FallenArmy& army : getResurrectionHistory()) total += army.dead() + army.wait();
  return total;
}

double reviveCtrl::getResurrectionArmyCount() const {
  double revived = 0;
  for (const FallenArmy& army : getResurrectionHistory()) revived += army.wait();
  return revived;
}

double reviveCtrl::getResurrectionMaxCanLive() const {
  const double perMille = constantRead::getValueByKey("RESURRECTION_PROPORTION").num();
  return std::floor(getTotalArmy() * perMille / 1000);
}

double reviveCtrl::getNextResurrectionArmyCount() const {
  return wholeBelow(getUnResurrectionArmyCount() * getResurrectionRate());
}

Table reviveCtrl::getResurrectionNeedItem() const {
  return Table::list({Table{{"id", revival_["item"]}, {"count", getNeedNum()}}});
}

double reviveCtrl::stepCount() const {
  const double left = getResurrectionMaxCanLive() - getResurrectionArmyCount();
  return std::clamp(getNextResurrectionArmyCount() + getResurrectionArmyBaseCount(), 0.0,
                    std::max(0.0, left));
}

reviveCtrl::Quick reviveCtrl::getQuickResurrectionInfo() const {
  const double left = std::max(0.0, getResurrectionMaxCanLive() - getResurrectionArmyCount());
  if (left == 0) return {};
  return {left, std::ceil(left / stepCount()) * getNeedNum()};
}

Table reviveCtrl::revive(double count) {
  Table revived;
  const double dead = getUnResurrectionArmyCount();
  double left = std::min(count, dead);
  const double share = dead > 0 ? left / dead : 0;
  for (FallenArmy army : getResurrectionHistory()) {
    const double back = std::min({std::ceil(army.dead() * share), army.dead(), left});
    if (back <= 0) continue;
    army.dead(army.dead() - back);
    army.wait(army.wait() + back);
    left -= back;
    module<armyCtrl>().addArmy(army.id(), back);
    revived.setById(army.id(), back);
  }
  return revived;
}

void reviveCtrl::reqRevive(double count, double need) {
  std::string_view error = gErrDef::Err_None;
  if (getResurrectionState() != gResurrectionActivityState::OPEN || count <= 0)
    error = gErrDef::Err_CONDITION_NOT_REACH;
  else if (!playerGoods::pay(revival_["item"], need))
    error = gErrDef::Err_ITEM_NOT_REACH;
  if (error != gErrDef::Err_None) return answer(revived_, {{"err", error}});
  Table redata;
  for (const Table::Entry& e : revive(count))
    redata.push(Table{{"id", std::stoi(e.key.text())}, {"num", e.value}});
  answer(revived_, {{"redata", redata}});
}

Request reviveCtrl::reqResurrection() {
  return putOff("reviveCtrl.reqResurrection",
                [this] { reqRevive(std::floor(stepCount()), getNeedNum()); });
}

Request reviveCtrl::reqQuickResurrection() {
  return putOff("reviveCtrl.reqQuickResurrection", [this] {
    const Quick all = getQuickResurrectionInfo();
    reqRevive(all.resurrectionCount, all.needGood);
  });
}

void reviveCtrl::setState(int state) {
  revival_.set("closeTime", state == gResurrectionActivityState::OPEN
                                ? serviceFunctions::systemTime() + kOpenSeconds
                                : 0);
  announce(stateChanged_);
}
