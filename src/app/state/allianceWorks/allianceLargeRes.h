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
  FIELD(double, cumuTime)         // seconds gathered until then, a day at most
};

class allianceLargeRes : public PlayerModule {
 public:
  allianceLargeRes();

  Table getLargeResDetail() const;       // amounts by resource id as text
  Table getLargeResOutputSpeed() const;  // by the hour
  // Whether the warehouse covers every {itemid, count}.
  bool checkEnoughRes(const Table& costList) const;
  // Whether the player's income of the territory has filled up.
  bool isAccumulaMax() const;
  // Strongholds by their id; nothing until they were asked for.
  std::optional<Table> getNeutralBuildList() const;

  // Takes the cost of a building, a list that reads id, count, …, from whoever has it: the
  // warehouse, the alliance's score or the player. False, and nothing taken, when something is
  // missing.
  bool payForBuilding(const Value& bid, const Table& cost);

  // For allianceTerritoryAPI: hands out the income and begins anew.
  struct Claim {
    Table items;  // [{id, count}]
    TerritoryIncome left;
  };
  Claim claimIncome();

  // ---- requests
  void reqAllianceLargeRes(const Value& aid, bool isForBuffs);  // …_TERRITORY_RES_AND_BUFF {data}
  void reqAllianceConsumeHistory(const Value& aid);  // …_TERRITORY_COMSUME_HISTORY {data}
  void reqAllianceNeutralBuild(const Value& aid);    // …_TERRITORY_NEUTRAL

 private:
  double gatheredTime() const;
  void remember(const Value& bid, const Table& spent);

  Table store_;
  TerritoryIncome income_;
  bool areStrongholdsKnown_ = false;
};
