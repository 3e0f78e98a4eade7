// The alliance's mines. Members build one on the map together, and then dig there until it
// disappears.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "app/constdef/ids.h"
#include "app/constdef/tile.h"
#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"

struct MarchQueue;

struct AllianceMine : Record {
  RECORD(AllianceMine)
  FIELD(int, bid)
  FIELD(int, iid)
  FIELD(int, status)          // gAllianceBuildingStatus; NONE while not on the map
  FIELD(double, buildValue)   // work done by soldiers
  FIELD(double, countedTime)  // server time up to which `buildValue` is counted
  FIELD(double, finishTime)   // server time at which the mine was finished
  FIELD(double, lifeEndTime)  // server time at which the mine will disappear

  static constexpr double kWorkOfSoldier = 0.002;  // per second

  int getBID() const { return bid(); }
  int getIID() const { return iid(); }
  bool isPlaced() const { return table.has("pos"); }
  // A gAllianceBuildingStatus. A mine that isn't placed is locked by conditions, barred by another
  // mine, or free to build.
  int getBuildingStatus() const;
  CityTile getPos() const;

  double getNeedBonus() const;    // the alliance score that placing the mine costs
  Table getNeedBuildRes() const;  // [{itemid, count}]
  struct Work {
    double current = 0, total = 0;
  };
  Work getBuildValueInfo() const;
  double getCurNumOfSoldier() const;
  double getMaxNumOfSoldier() const;  // soldiers building at the same time; 0 for no limit
  int getMaxNumOfQueue() const;
  double getBuildRemainTime() const;   // seconds, 0 while nobody builds
  double getRemainLifeTime() const;    // seconds
  Table getCondOfSetBuilding() const;  // [{id, aim, cur}]
};

class allianceBuild : public PlayerModule {
 public:
  // The id of the first mine. The other mines have the next ids, in the order of the resources that
  // they yield.
  static constexpr int kFirstMine = 3721;

  List<AllianceMine> getBuildingList() const;
  struct Found {
    std::string_view err;  // gErrDef
    AllianceMine building;
  };
  Found getBuilding(SiteId bid, PlacedId iid) const;
  static bool isMine(SiteId bid);
  static std::string pictureOf(SiteId bid);  // the name of a mine's picture on the map
  static int resourceOf(SiteId bid);         // the resource that the mine yields
  static int castleLvToDig(SiteId bid);      // castle level needed to send troops to the mine
  // What a march would take home if it left the finished mine at this moment: [{id, num}].
  Table dugBy(const MarchQueue& march) const;

  // Puts a mine into a phase: NONE, BUILD or COMPLETE.
  void setBuildingStatus(SiteId bid, int status, std::optional<CityTile> tile = {});

  // ---- requests
  Request placeBuilding(SiteId bid, CityTile tile);
  // MESSAGE_ALLIANCE_BUILD_INFOLIST_DEMOLISH {data = {bid, iid}}
  static constexpr Order<void(SiteId bid, PlacedId iid)> demolishBuilding{
      "allianceBuild.demolishBuilding"};

  // ---- sent by `placeBuilding`
  static constexpr Order<void(SiteId bid, int x, int y)> place{"allianceBuild.placeBuilding"};

 private:
  std::optional<AllianceMine> find(SiteId bid) const;
};
