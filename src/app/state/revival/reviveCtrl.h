// Troops that fell in a war and can be brought back for items, some at a time or all that may come
// back at once. The springs of life and the older resurgence tree are two of a kind.
#pragma once

#include "app/state/base/playerModule.h"
#include "app/state/base/records.h"

// A kind of troops that fell. Who was revived, waits in the hall.
struct FallenArmy : Record {
  RECORD(FallenArmy)
  FIELD(int, id)
  FIELD(double, dead)
  FIELD(double, wait)
};

class reviveCtrl : public PlayerModule {
 public:
  int getResurrectionState() const;  // gResurrectionActivityState, gLifeWaterActivityState
  double getOpenLefttime() const;    // seconds
  // One entry for each kind that fell, and only those of which some are dead still.
  List<FallenArmy> getResurrectionHistory() const { return revival()["army"].table(); }
  Table getDeadArmy() const;
  // Who has come back at the other of the two, though he fell for both.
  double getBackElsewhere(const FallenArmy& army) const;
  // How many of them are dead still: whom the alliance's help revived counts among the dead.
  double getDeadCount(const FallenArmy& army) const;

  double getTotalArmy() const;              // that fell
  double getResurrectionArmyCount() const;  // revived so far
  double getResurrectionMaxCanLive() const;
  double getUnResurrectionArmyCount() const;
  // Each step revives this many, and more by the rate. A higher hall of return adds to them.
  double getResurrectionArmyBaseCount() const;
  double getNextResurrectionArmyCount() const;
  double getResurrectionRate() const { return revival()["rate"].num(); }
  double getStepCount() const;            // that the next step revives in all
  Table getResurrectionNeedItem() const;  // [{id, count}] for a step
  double getNeedNum() const { return revival()["need"].num(); }
  struct Quick {
    double resurrectionCount = 0, needGood = 0;
  };
  Quick getQuickResurrectionInfo() const;

  // ---- requests; the troops that were revived, [{id, num}], come as `redata`
  Request reqResurrection();
  Request reqQuickResurrection();

  // Opens the revival for its usual time, or closes it.
  void setState(int state);

  // How long it is open after a war.
  const int openHours;
  // Who was revived, and that the time for it has begun or ended.
  const MessageName revived, stateChanged;

 protected:
  // `name` is that of the records.
  reviveCtrl(const char* name, int openHours, MessageName revived, MessageName stateChanged)
      : openHours(openHours), revived(revived), stateChanged(stateChanged), name_(name) {}
  Table revival() const { return records("revival")[name_].table(); }

 private:
  const char* const name_;
};
