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
  FIELD(bool, isNew)        // since the player looked at the list
};

class allianceCounterAttackCtrl : public PlayerModule {
 public:
  Table getStrikeList() const;  // StrikeRecords by the attacker's id as text
  int getRedCount() const;      // new ones
  Request clearRedPoints();     // they were seen: MESSAGE_GREEN_POINT_UPDATE
  // The damage to deal back, with fractions.
  double getTargetGoal(double nLostPower, int cityLevel) const;
  // Shows his city on the world map, ready to be attacked.
  void doCounterAttack(const StrikeRecord& strike);
};
