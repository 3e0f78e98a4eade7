/*
 * Keeps one record for each outside player who has struck the alliance, under that player's uid,
 * and weighs the power lost against the damage dealt in return. `suffered` opens or updates a
 * record, and `dealtBack` adds damage until the goal is reached, then deletes the record and
 * returns the gold. Both tell the screens after changing the records, so that the list they send
 * is current.
 */
#include "app/realm/allianceWorks/strikes.h"

#include <cmath>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/panelDef.h"
#include "app/realm/base/rule.h"
#include "app/state/alliance/allianceChange.h"
#include "app/state/allianceWorks/allianceCounterAttackCtrl.h"
#include "app/state/allianceWorks/allianceCounterAttackltCtrl.h"

namespace {

constexpr int kMost = 20;  // older strikes are forgotten

// Fetched on every call, because founding an alliance puts a new table in place of the old one.
Table all() { return records("strikes")["strikes"].table(); }

void tell(const char* type) {
  const Table strikes = module<allianceCounterAttackCtrl>().getStrikeList();
  push("MESSAGE_ALLIACNE_COUNTER_ATTACK", {{"redata", Table{{"type", type}, {"data", strikes}}}});
  push("MESSAGE_GREEN_POINT_UPDATE", {{"type", GREEN_POINT_NOTICE_TYPE::ALLIANCE_COUNTERATTACK}});
}

// The oldest is the record that has gone longest without an update, whether by a strike or by
// damage in return, not the one created first.
void forgetOldest() {
  StrikeRecord oldest;
  for (const Table::Entry& e : all())
    if (const StrikeRecord strike = e.value;
        oldest.table.isEmpty() || strike.nUpdateTime() < oldest.nUpdateTime())
      oldest = strike;
  all().setById(oldest.nUid(), {});
}

const Rule see(allianceCounterAttackCtrl::clearRedPoints, [] {
  for (const Table::Entry& e : all()) StrikeRecord(e.value).isNew(false);
  return Answer("MESSAGE_GREEN_POINT_UPDATE",
                {{"type", GREEN_POINT_NOTICE_TYPE::ALLIANCE_COUNTERATTACK}});
});

// A new alliance hasn't been struck yet.
const FeatureEntry<AllianceChange> change({.founded =
                                               [] { records("strikes").set("strikes", Table()); },
                                           .getOwned = [] { return records("strikes"); },
                                           .topic = "strikes"});

}  // namespace

void strikes::suffered(const Member& striker, const Member& victim, double lostPower) {
  const long long uid = striker.minfo().uid();
  const double now = serviceFunctions::systemTime();
  const bool isNew = !all().byId(uid).isTable();
  if (isNew) {
    // Makes room before adding, so there are never more than 20 through this path: a 21st striker
    // replaces the one longest without an update.
    if (all().count() >= kMost) forgetOldest();
    all().set(std::to_string(uid), Table{{"nUid", uid}, {"mapVictims", Table()}, {"isNew", true}});
  }
  StrikeRecord strike = all().byId(uid);
  strike.nLostPower(strike.nLostPower() + lostPower);
  strike.nUpdateTime(now);
  // Victims are keyed by uid, so a member struck twice is listed once, with the latest time.
  strike.mapVictims().setById(victim.minfo().uid(),
                              Table{{"name", victim.uinfo().nickName()}, {"time", now}});
  tell(isNew ? "add" : "update");
}

double strikes::dealtBack(const Member& striker, double hurt) {
  StrikeRecord strike = all().byId(striker.minfo().uid());
  if (strike.table.isEmpty() || hurt <= 0) return 0;
  strike.nAchieveHurt(strike.nAchieveHurt() + hurt);
  strike.nUpdateTime(serviceFunctions::systemTime());
  // Rounded down, so a goal of 1500.7 is reached with 1500. It is worked out anew each time, so
  // further losses count towards it.
  const double goal = std::floor(module<allianceCounterAttackCtrl>().getTargetGoal(
      strike.nLostPower(), striker.uinfo().cityLevel()));
  if (strike.nAchieveHurt() < goal) {
    tell("update");
    return 0;
  }
  all().setById(strike.nUid(), {});
  tell("remove");
  return allianceCounterAttackltCtrl::getRewardsData(goal).goldRewards();
}
