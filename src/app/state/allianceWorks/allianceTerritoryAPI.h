// The alliance's buildings on the world map, and the taxes in its warehouse.
#pragma once

#include <optional>
#include <string>

#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/ids.h"
#include "app/constdef/tile.h"
#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"

struct TerritoryBuilding : Record {
  RECORD(TerritoryBuilding)
  FIELD(Value, id)
  FIELD(int, bid)            // gAllianceBuilding
  FIELD(int, status)         // gAllianceBuildingStatus
  FIELD(int, buildingState)  // gAllianceBuildingWorldState; NONE while not placed
  FIELD(long long, builder)  // for a flag, the player who placed it
  FIELD(double, currentHP)
  FIELD(double, HPMax)
  // Hit points per second: gained while the building is being built or recovers, lost while enemies
  // tear it down. 0 when the hit points don't change.
  FIELD(double, buildSpeed)
  FIELD(double, buildStateTime)  // server time at which the state ends
  FIELD(double, remainCDTime)    // seconds until the building can be placed again
  FIELD(double, cdEndTime)
  bool isPlaced() const { return table.has("pos"); }
  CityTile getPos() const;
  bool isTornDown() const;
  // Updates the fields to the server's present time.
  void update();
  // Begins a state in which the hit points change by `speed` per second.
  void begin(int state, double speed);
};

class allianceTerritoryAPI : public PlayerModule {
 public:
  // ---- buildings
  List<TerritoryBuilding> getAllianceMainBuildingInfo() const;
  List<TerritoryBuilding> getAllianceCannonBuildingInfo() const;
  // How many flags each member placed: [{uid, nickname, iconID, count}], the most flags first.
  Table getAllianceFlagInfo() const;
  Table getBurningBuildingList() const;  // buildings that need soldiers: [{bid, pos, state}]
  Table getPlacedBuildings() const;      // [{bid, pos}]
  List<TerritoryBuilding> getBuildings() const;
  std::optional<CityTile> getMainBuildingPos(int bid) const;
  // The tile of the alliance's main building; nothing without a territory.
  std::optional<CityTile> getAlliancePlacePos() const;
  std::optional<CityTile> getAllianceMidPlacePos() const { return getAlliancePlacePos(); }
  struct WellDestroyed {
    int count = 0;
    bool isBurning = false;
    operator int() const { return count; }
  };
  WellDestroyed getWellDestroyBuildingNum() const;  // buildings that are about to be destroyed
  int getRallyWellDestroyBuildingNum() const { return getWellDestroyBuildingNum(); }
  int countOf(int bid) const;  // how many buildings of the kind `bid` are on the map
  int getAllianceCannonCount() const { return countOf(gAllianceBuilding::CANNON); }
  int getAllianceHeightCannonCount() const { return countOf(gAllianceBuilding::HEIGHT_CANNON); }
  int getAllianceFlagCount() const { return countOf(gAllianceBuilding::FLAG); }
  int getCurrentFlagLimit() const;
  int getFlagLimit() const;
  int getCurrentBatteryLimit() const;
  int getBatteryLimit() const;
  double getScore() const;
  // For callers that expect a separate controller of the territory.
  allianceTerritoryAPI& getTerritoryCtrl() { return *this; }
  // Records that the player has visited the page of buildings.
  void setIntoBuildPanelFlag(bool isVisited) { isVisited_ = isVisited; }

  // ---- taxes
  Table getTaxWarehouseData() const;  // {count, allocateMin = {min}} by resource
  double getTaxResourceLimit(ResourceId resId) const;
  double getTaxPer() const;  // tenths of a percent

  std::optional<TerritoryBuilding> buildingAt(CityTile tile) const;

  // ---- requests
  static constexpr Order<void(int id, int bid)> demolishAllianceBuilding{
      "allianceTerritoryAPI.demolishAllianceBuilding"};
  // Begins to build the gAllianceBuilding `bid` on the tile. Answered by
  // MESSAGE_ALLIANCE_BUILDING_CHANGE.
  Request placeAllianceBuilding(int bid, CityTile tile);
  // MESSAGE_ALLIANCE_ALLIANCE_SHOW_GAIN_ITEMS {items}
  static constexpr Order<void()> reqAllianceGetTerritoryIncome{
      "allianceTerritoryAPI.reqAllianceGetTerritoryIncome"};
  // MESSAGE_ALLIANCE_GIVETAX_SUCCESS {resId}
  static constexpr Order<void(int resId)> allocateTaxes{"allianceTerritoryAPI.allocateTaxes"};
  // MESSAGE_ALLIANCE_GET_TAXRECORD_SUCCESS
  static constexpr Question<void(const Value& nextFlag, int count)> loadTaxRecordList{
      "allianceTerritoryAPI.loadTaxRecordList"};

  // ---- the order that `placeAllianceBuilding` sends. `placed` is the number of such buildings, on
  // which the cost depends.
  static constexpr Order<void(int bid, int x, int y, Shown<int> placed)> place{
      "allianceTerritoryAPI.placeAllianceBuilding"};

 private:
  List<TerritoryBuilding> select(std::initializer_list<int> bids) const;

  bool isVisited_ = false;
};
