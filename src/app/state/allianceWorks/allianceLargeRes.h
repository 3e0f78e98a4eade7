// The alliance's warehouse, what its territory yields, and the strongholds it holds.
#pragma once

#include <optional>

#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"

// What the territory yields to the player.
struct TerritoryIncome : Record {
  RECORD(TerritoryIncome)
  FIELD(Table, buffs)             // value by buff id as text
  FIELD(bool, isInTerr)           // whether the player's city is in the territory
  FIELD(Table, output)            // amounts at speedChangeTime, by resource id as text
  FIELD(Table, outputSpeed)       // per hour
  FIELD(double, speedChangeTime)  // server time
  FIELD(double, cumuTime)         // seconds of gathering before speedChangeTime
  static constexpr double kMostTime = 86400;

  // The amount gathered until now. Each resource is gathered only from a certain castle level on.
  double getRealOutput(int resId, int castleLv) const;
  double getGatheredTime() const;       // in seconds, up to kMostTime
  bool isCumutime(int castleLv) const;  // whether anything is being gathered
  // Whether there is something to claim: after an hour, or at any time if nothing is being gathered
  // any more.
  bool canBeClaimed(int castleLv) const;
};

class allianceLargeRes : public PlayerModule {
 public:
  Table getLargeResDetail() const;       // amounts by resource id as text
  Table getLargeResOutputSpeed() const;  // per hour
  // Hourly yields of the land, with what the alliance's science adds to them.
  Table withScience(const Table& speeds) const;
  // Whether the warehouse covers every {itemid, count}.
  bool checkEnoughRes(const Table& costList) const;
  TerritoryIncome getIncome() const;
  // The strength of a buff that the player gets from the land and its strongholds, per mille.
  double getLandBuff(int buffId) const;
  // Whether the player's income from the territory has reached its limit.
  bool isAccumulaMax() const;
  // Strongholds by their id; nothing until they have been requested.
  std::optional<Table> getNeutralBuildList() const;

  // ---- requests
  // MESSAGE_ALLIANCE_TERRITORY_RES_AND_BUFF {data}, with the buffs of the whole land or only those
  // of its strongholds
  static constexpr Question<void(long long aid, bool isOfStrongholds)> reqAllianceLargeRes{
      "allianceLargeRes.reqAllianceLargeRes"};
  // MESSAGE_ALLIANCE_TERRITORY_COMSUME_HISTORY {data}
  static constexpr Question<void(long long aid)> reqAllianceConsumeHistory{
      "allianceLargeRes.reqAllianceConsumeHistory"};
  // MESSAGE_ALLIANCE_TERRITORY_NEUTRAL
  Request reqAllianceNeutralBuild(long long aid);

  // ---- the question that `reqAllianceNeutralBuild` sends
  static constexpr Question<void(long long aid)> readStrongholds{
      "allianceLargeRes.reqAllianceNeutralBuild"};

 private:
  bool areStrongholdsKnown_ = false;
};
