// The players who attacked the alliance's members, and counter-attacks on them.
#pragma once

#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"

struct StrikeRecord : Record {
  RECORD(StrikeRecord)
  FIELD(long long, nUid)
  FIELD(std::string, strName)
  FIELD(std::string, strAbbr)
  FIELD(int, nHeadID)
  FIELD(std::string, strAvatarID)
  FIELD(int, cityLevel)
  FIELD(double, nLostPower)    // power that alliance members lost to the attacker
  FIELD(double, nAchieveHurt)  // damage that the alliance has dealt in return so far
  FIELD(double, nUpdateTime)
  FIELD(Table, stPos)       // the attacker's city {x, y}; nothing when unknown
  FIELD(Table, mapVictims)  // {name, time}
  FIELD(bool, isNew)        // added since the player last viewed the list
};

class allianceCounterAttackCtrl : public PlayerModule {
 public:
  Table getStrikeList() const;  // StrikeRecords by the attacker's id as text
  int getRedCount() const;      // number of new records
  // Marks all records as seen. Answered by MESSAGE_GREEN_POINT_UPDATE.
  static constexpr Note<void()> clearRedPoints{"allianceCounterAttackCtrl.clearRedPoints"};
  // The damage to deal in return, not rounded.
  double getTargetGoal(double nLostPower, int cityLevel) const;
  // Shows the attacker's city on the world map, ready to be attacked.
  void doCounterAttack(const StrikeRecord& strike);
};
