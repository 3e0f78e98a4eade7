// Troops that fell in a war and can be revived for items, step by step or all at once. The springs
// of life and the older resurgence tree both work this way.
#pragma once

#include "app/state/base/order.h"
#include "app/state/base/records.h"

// A type of troops that fell. Those already revived wait in the hall of return.
struct FallenArmy : Record {
  RECORD(FallenArmy)
  FIELD(int, id)
  FIELD(double, dead)
  FIELD(double, wait)
};

class reviveCtrl : public PlayerModule {
 public:
  // A gResurrectionActivityState for the tree, a gLifeWaterActivityState for the springs.
  int getResurrectionState() const;
  double getOpenLefttime() const;  // seconds
  // One entry for each type that fell. `getDeadArmy` leaves out the types of which nobody is dead
  // any more.
  List<FallenArmy> getResurrectionHistory() const { return revival()["army"].table(); }
  Table getDeadArmy() const;
  // How many of these soldiers were revived at the other place: the springs and the tree list the
  // same fallen troops.
  double getBackElsewhere(const FallenArmy& army) const;
  // How many of these soldiers are still dead. `dead` also counts those who were revived by the
  // alliance's help or at the other place.
  double getDeadCount(const FallenArmy& army) const;

  double getTotalArmy() const;              // all that fell, including those revived
  double getResurrectionArmyCount() const;  // revived so far
  double getResurrectionMaxCanLive() const;
  double getUnResurrectionArmyCount() const;
  // A step revives a fixed number of soldiers, which grows with the level of the hall of return
  // (`getResurrectionArmyBaseCount`), and a share of the dead (`getNextResurrectionArmyCount`). The
  // share is `getResurrectionRate`.
  double getResurrectionArmyBaseCount() const;
  double getNextResurrectionArmyCount() const;
  double getResurrectionRate() const { return revival()["rate"].num(); }
  double getStepCount() const;            // soldiers that the next step revives
  Table getResurrectionNeedItem() const;  // the items that a step costs, [{id, count}]
  double getNeedNum() const { return revival()["need"].num(); }
  struct Quick {
    double resurrectionCount = 0, needGood = 0;
  };
  Quick getQuickResurrectionInfo() const;

  // ---- requests; the troops that were revived, [{id, num}], come as `redata`
  Request reqResurrection() { return step(name_); }
  Request reqQuickResurrection() { return all(name_); }
  // `name` is the key of the controller's records.
  static constexpr Order<void(const std::string& name)> step{"reviveCtrl.reqResurrection"};
  static constexpr Order<void(const std::string& name)> all{"reviveCtrl.reqQuickResurrection"};

  // Opens the revival for its usual time, or closes it.
  void setState(int state);

  // How many hours the revival stays open after a war.
  const int openHours;
  // Sent when troops were revived, and when the time for it begins or ends.
  const MessageName revived, stateChanged;

 protected:
  reviveCtrl(const char* name, int openHours, MessageName revived, MessageName stateChanged)
      : openHours(openHours), revived(revived), stateChanged(stateChanged), name_(name) {}
  Table revival() const { return records("revival")[name_].table(); }

 private:
  const char* const name_;
};
