// The alliance's warehouse, what its territory yields, and the strongholds it holds.
#pragma once

#include <optional>

#include "app/state/base/playerModule.h"

// What the territory yields to the player.
struct TerritoryIncome : Record {
  RECORD(TerritoryIncome)
  FIELD(Table, buffs)             // value by buff id as text
  FIELD(bool, isInTerr)           // whether the player's city stands in it
  FIELD(Table, output)            // amounts at speedChangeTime, by resource id as text
  FIELD(Table, outputSpeed)       // by the hour
  FIELD(double, speedChangeTime)  // server time
  FIELD(double, cumuTime)         // seconds gathered until then
  static constexpr double kMostTime = 86400;

  // By now, for a castle of that level: a resource gathers from a level on.
  double getRealOutput(int resId, int castleLv) const;
  double getGatheredTime() const;       // seconds, kMostTime at most
  bool isCumutime(int castleLv) const;  // whether anything gathers
  // After an hour, or what is left once nothing gathers any more.
  bool canBeClaimed(int castleLv) const;
};

class allianceLargeRes : public PlayerModule {
 public:
  Table getLargeResDetail() const;       // amounts by resource id as text
  Table getLargeResOutputSpeed() const;  // by the hour
  // What the land yields by the hour, with what the alliance's science adds to it.
  Table withScience(const Table& speeds) const;
  // Whether the warehouse covers every {itemid, count}.
  bool checkEnoughRes(const Table& costList) const;
  TerritoryIncome getIncome() const;
  // What the land and its strongholds add to one of the income's buffs, per mille.
  double getLandBuff(int buffId) const;
  // Whether the player's income of the territory has filled up.
  bool isAccumulaMax() const;
  // Strongholds by their id; nothing until they were asked for.
  std::optional<Table> getNeutralBuildList() const;

  // ---- requests
  // …_TERRITORY_RES_AND_BUFF {data}, with the buffs of all the land or of its strongholds alone
  Request reqAllianceLargeRes(long long aid, bool isOfStrongholds);
  Request reqAllianceConsumeHistory(long long aid);  // …_TERRITORY_COMSUME_HISTORY {data}
  Request reqAllianceNeutralBuild(long long aid);    // …_TERRITORY_NEUTRAL

 private:
  bool areStrongholdsKnown_ = false;
};
