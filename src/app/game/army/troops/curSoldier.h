// What the player has chosen on a screen that trains or promotes troops. The screen's pop-ups get
// the same record, so that they all see the same count.
#pragma once

#include "app/state/city/armyLogic.h"

struct CurSoldier : Record {
  RECORD(CurSoldier)
  FIELD(int, bid)   // the building that trains the kind
  FIELD(int, type)  // TRAIN_TYPE
  FIELD(Value, index)
  FIELD(TrainKind, armyData)
  FIELD(double, armyCount)
  FIELD(bool, needRes)    // the player has too few resources for the count
  FIELD(bool, needElite)  // the player has too few elite points for the count
  int armyId() const { return armyData().armyid(); }
};

inline CurSoldier noSoldier() {
  return Table{{"bid", 0}, {"type", 1}, {"armyData", Table()}, {"armyCount", 1}};
}
