// The alliance's buildings on the world map, and the taxes in its warehouse.
#pragma once

#include <optional>
#include <string>

#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/city/zym_buildDef.h"
#include "app/state/base/playerModule.h"
#include "engine/base/scheduler.h"

struct TerritoryBuilding : Record {
  RECORD(TerritoryBuilding)
  FIELD(Value, id)
  FIELD(int, bid)            // gAllianceBuilding
  FIELD(int, status)         // gAllianceBuildingStatus
  FIELD(int, buildingState)  // gAllianceBuildingWorldState; NONE while not placed
  FIELD(double, currentHP)
  FIELD(double, HPMax)
  // Hit points a second: won while it is built or recovers, lost while enemies tear it down. 0 when
  // nothing changes them.
  FIELD(double, buildSpeed)
  FIELD(double, buildStateTime)  // server time at which the state ends
  FIELD(double, remainCDTime)    // seconds until the building can be placed again
  FIELD(double, cdEndTime)
  bool isPlaced() const { return table.has("pos"); }
  CityTile getPos() const;
  // Brings the fields up to the server's clock.
  void update();
};

class allianceTerritoryAPI : public PlayerModule {
 public:
  allianceTerritoryAPI();
  ~allianceTerritoryAPI() override;
  // A new alliance has built nothing.
  void clear();
  Table getOwned() const { return territory_; }

  // ---- buildings
  List<TerritoryBuilding> getAllianceMainBuildingInfo() const;
  List<TerritoryBuilding> getAllianceCannonBuildingInfo() const;
  Table getAllianceFlagInfo() const;     // who set the most flags: [{uid, nickname, iconID, count}]
  Table getBurningBuildingList() const;  // what needs soldiers: [{bid, pos, state}]
  Table getPlacedBuildings() const;      // [{bid, pos}]
  List<TerritoryBuilding> getBuildings() const { return buildings_; }
  std::optional<CityTile> getMainBuildingPos(int bid) const;
  // The tile of the alliance's main building; nothing without a territory.
  std::optional<CityTile> getAlliancePlacePos() const;
  std::optional<CityTile> getAllianceMidPlacePos() const { return getAlliancePlacePos(); }
  struct WellDestroyed {
    int count = 0;
    bool isBurning = false;
    operator int() const { return count; }
  };
  WellDestroyed getWellDestroyBuildingNum() const;  // about to be destroyed
  int getRallyWellDestroyBuildingNum() const { return getWellDestroyBuildingNum(); }
  int getAllianceCannonCount() const { return countOf(gAllianceBuilding::CANNON); }
  int getAllianceHeightCannonCount() const { return countOf(gAllianceBuilding::HEIGHT_CANNON); }
  int getAllianceFlagCount() const { return countOf(gAllianceBuilding::FLAG); }
  int getCurrentFlagLimit() const { return territory_["flagLimit"].integer(); }
  int getFlagLimit() const { return territory_["flagLimitMax"].integer(); }
  int getCurrentBatteryLimit() const { return territory_["batteryLimit"].integer(); }
  int getBatteryLimit() const { return territory_["batteryLimitMax"].integer(); }
  double getScore() const { return territory_["score"].num(); }
  // Records a visit to the page of buildings.
  allianceTerritoryAPI& getTerritoryCtrl() { return *this; }
  void setIntoBuildPanelFlag(bool isVisited) { territory_.set("isVisited", isVisited); }

  // ---- taxes
  Table getTaxWarehouseData() const;  // {count, allocateMin = {min}} by resource
  double getTaxResourceLimit(const Value& resId) const;
  double getTaxPer() const { return territory_["taxPer"].num(); }  // tenths of a percent

  // ---- requests
  Request demolishAllianceBuilding(const Value& id, const Value& bid);
  // Begins an alliance's building of that `bid` on the tile.
  Request placeAllianceBuilding(int bid, CityTile tile);
  // Soldiers build and repair where they stand. For the marches.
  void setGuards(CityTile tile, double soldiers);
  bool isStanding(CityTile tile) const { return buildingAt(tile).has_value(); }
  Request reqAllianceGetTerritoryIncome();
  Request allocateTaxes(const Value& resId);
  Request loadTaxRecordList(const Value& nextFlag, int count);

 private:
  int countOf(int bid) const;
  std::optional<TerritoryBuilding> buildingAt(CityTile tile) const;
  void begin(TerritoryBuilding building, int state, double speed);
  void advance();
  void takeDown(TerritoryBuilding building);
  void tell(const TerritoryBuilding& building, const char* change);
  void tellBadge();
  std::optional<TerritoryBuilding> unplaced(int bid);
  List<TerritoryBuilding> select(std::initializer_list<int> bids) const;

  Table territory_;
  List<TerritoryBuilding> buildings_;
  int toldBadge_ = 0;  // what its badge has counted
  TimerId timer_ = 0;
};
