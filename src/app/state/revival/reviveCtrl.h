// Troops that fell in a war and can be brought back for items, some at a time or all that may come
// back at once. The springs of life and the older resurgence tree are two of a kind.
#pragma once

#include "app/state/base/playerModule.h"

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
  List<FallenArmy> getResurrectionHistory() const { return revival_["army"].table(); }
  Table getDeadArmy() const;

  double getTotalArmy() const;              // that fell
  double getResurrectionArmyCount() const;  // revived so far
  double getResurrectionMaxCanLive() const;
  double getUnResurrectionArmyCount() const { return getTotalArmy() - getResurrectionArmyCount(); }
  // Each step revives this many, and more by the rate.
  double getResurrectionArmyBaseCount() const { return revival_["base"].num(); }
  double getNextResurrectionArmyCount() const;
  double getResurrectionRate() const { return revival_["rate"].num(); }
  Table getResurrectionNeedItem() const;  // [{id, count}] for a step
  double getNeedNum() const { return revival_["need"].num(); }
  struct Quick {
    double resurrectionCount = 0, needGood = 0;
  };
  Quick getQuickResurrectionInfo() const;

  // ---- requests; the troops that were revived, [{id, num}], come as `redata`
  Request reqResurrection();
  Request reqQuickResurrection();

  // Opens the revival for its usual time, or closes it.
  void setState(int state);

 protected:
  // `name` is that of the records; `revived` tells of an answer, `stateChanged` of the state.
  reviveCtrl(std::string_view name, MessageName revived, MessageName stateChanged);
  // Brings troops back, the kinds alike; returns counts by id.
  Table revive(double count);

  Table revival_;

 private:
  double stepCount() const;
  void reqRevive(double count, double need);

  MessageName revived_, stateChanged_;
};
