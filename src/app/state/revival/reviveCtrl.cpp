/*
 * Works out how many fallen troops are still dead, how many the next step or a full revival brings
 * back, and what that costs. The figures are computed afresh from the "revival" records of the
 * controller's own place. getDeadCount corrects the recorded dead for troops revived elsewhere or
 * by help; the step sizes build on it and are capped by a share of all that fell. Only setState
 * writes records here; revivals go out as requests.
 */
#include "app/state/revival/reviveCtrl.h"

#include <algorithm>
#include <cmath>
#include <string>

#include "app/common/rules/serviceFunctions.h"
#include "app/common/rules/wholeAmounts.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/city/cityBuildConstDef.h"
#include "app/state/base/constantRead.h"
#include "app/state/city/cityBase.h"
#include "app/state/city/cityltCtrl.h"

int reviveCtrl::getResurrectionState() const {
  return getOpenLefttime() > 0 ? gResurrectionActivityState::OPEN
                               : gResurrectionActivityState::CLOSE;
}

double reviveCtrl::getOpenLefttime() const {
  // Negative once the time is over. The 0 that setState writes on closing lies far in the past, so
  // it reads as closed.
  return revival()["closeTime"].num() - serviceFunctions::systemTime();
}

Table reviveCtrl::getDeadArmy() const {
  Table dead;
  for (const FallenArmy& army : getResurrectionHistory())
    if (getDeadCount(army) > 0) dead.push(army.table);
  return dead;
}

static double helpedAt(const Table& revival, int id) {
  // This table is keyed by the id as text, so the number has to be converted first.
  return revival["helped"].table()[std::to_string(id)].num();
}

double reviveCtrl::getBackElsewhere(const FallenArmy& army) const {
  double back = 0;
  for (const char* place : {"springs", "tree"}) {
    const Table other = records("revival")[place].table();
    // Skips the controller's own place, so only the other one is counted, both its helped and its
    // waiting soldiers.
    if (other == revival()) continue;
    back += helpedAt(other, army.id());
    for (const FallenArmy& same : List<FallenArmy>(other["army"].table()))
      if (same.id() == army.id()) back += same.wait();
  }
  // The other place may have revived more than are dead here, so the sum stops at `dead`.
  return std::min(back, army.dead());
}

double reviveCtrl::getDeadCount(const FallenArmy& army) const {
  // Soldiers waiting at this place aren't subtracted, because `dead` doesn't include them;
  // getTotalArmy adds them for the same reason. With 100 dead, 30 back elsewhere and 20 helped, 50
  // are left. The lower bound covers the case where both deductions together exceed `dead`.
  return std::max(0.0, army.dead() - getBackElsewhere(army) - helpedAt(revival(), army.id()));
}

double reviveCtrl::getUnResurrectionArmyCount() const {
  double left = 0;
  for (const FallenArmy& army : getResurrectionHistory()) left += getDeadCount(army);
  return left;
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
  // The constant counts thousandths: 400 with 1234 fallen gives 493.6, rounded down to 493.
  return std::floor(getTotalArmy() * perMille / 1000);
}

double reviveCtrl::getResurrectionArmyBaseCount() const {
  const int hall = cityBuildConstDef::fixedBuildDef::ResurrectionHall;
  return revival()["base"].num() +
         cityltCtrl::buildLvInfo(hall, playerCity().getBuildMaxLv(hall), "revived").num();
}

double reviveCtrl::getNextResurrectionArmyCount() const {
  return wholeBelow(getUnResurrectionArmyCount() * getResurrectionRate());
}

Table reviveCtrl::getResurrectionNeedItem() const {
  return Table::list({Table{{"id", revival()["item"]}, {"count", getNeedNum()}}});
}

// How many more troops may be revived.
static double roomOf(const reviveCtrl& fallen) {
  // With a limit of 500 and 450 revived, 50 more may return, but only 30 if no more than 30 are
  // still dead. The lower bound applies once the limit is passed.
  return std::clamp(fallen.getResurrectionMaxCanLive() - fallen.getResurrectionArmyCount(), 0.0,
                    fallen.getUnResurrectionArmyCount());
}

double reviveCtrl::getStepCount() const {
  // A share of 40 and a base of 20 make a step of 60, which shrinks to 50 if there is room for
  // only 50.
  return std::min(getNextResurrectionArmyCount() + getResurrectionArmyBaseCount(), roomOf(*this));
}

reviveCtrl::Quick reviveCtrl::getQuickResurrectionInfo() const {
  const double left = roomOf(*this);
  // Without room the step is 0 too, and the division below would be 0 by 0.
  if (left == 0) return {};
  // Whole steps are paid for, all at the present step's size: 250 soldiers at 100 a step need 3
  // steps, which at 4 items each cost 12.
  return {left, std::ceil(left / getStepCount()) * getNeedNum()};
}

void reviveCtrl::setState(int state) {
  // An absolute server time in seconds: 24 hours add 86400. It is set before the announcement, so
  // that a listener asking for the state gets the new one.
  revival().set("closeTime", state == gResurrectionActivityState::OPEN
                                 ? serviceFunctions::systemTime() + openHours * 3600.0
                                 : 0);
  announce(stateChanged);
}
