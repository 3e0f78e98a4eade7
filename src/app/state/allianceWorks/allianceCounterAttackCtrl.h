// Who struck the alliance's members, and striking back.
#pragma once

#include "app/state/base/playerModule.h"

struct StrikeRecord : Record {
  RECORD(StrikeRecord)
  FIELD(long long, nUid)
  FIELD(std::string, strName)
  FIELD(std::string, strAbbr)
  FIELD(int, nHeadID)
  FIELD(std::string, strAvatarID)
  FIELD(int, cityLevel)
  FIELD(double, nLostPower)    // that the members lost to him
  FIELD(double, nAchieveHurt)  // damage dealt back so far
  FIELD(double, nUpdateTime)
  FIELD(Table, stPos)       // his city {x, y}; nothing when it isn't known
  FIELD(Table, mapVictims)  // {name, time}
};

class allianceCounterAttackCtrl : public PlayerModule {
 public:
  allianceCounterAttackCtrl() { begin(); }

  Table getStrikeList() const { return strikes_; }  // StrikeRecords by the attacker's id as text
  int getRedCount() const { return redCount_; }     // new ones
  void clearRedPoints() { redCount_ = 0; }
  // An alliance that stands has its strikes, a new one has none.
  void begin();
  void clear();
  // The damage to deal back, with fractions.
  double getTargetGoal(double nLostPower, int cityLevel) const;
  // Shows his city on the world map, ready to be attacked.
  void doCounterAttack(const StrikeRecord& strike);

 private:
  Table strikes_;
  int redCount_ = 0;
};
