// The alliance's mines: members build one on the map together, and then dig there until it is gone.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "app/constdef/ids.h"
#include "app/constdef/tile.h"
#include "app/state/base/playerModule.h"

struct MarchQueue;

struct AllianceMine : Record {
  RECORD(AllianceMine)
  FIELD(int, bid)
  FIELD(int, iid)
  FIELD(int, status)          // gAllianceBuildingStatus; NONE while it doesn't stand on the map
  FIELD(double, buildValue)   // work that soldiers have done
  FIELD(double, countedTime)  // until that server time
  FIELD(double, finishTime)   // server time at which it was finished
  FIELD(double, lifeEndTime)  // and at which it will be gone

  static constexpr double kWorkOfSoldier = 0.002;  // a second

  int getBID() const { return bid(); }
  int getIID() const { return iid(); }
  bool isPlaced() const { return table.has("pos"); }
  // A mine that doesn't stand is locked by conditions, barred by another mine, or free to build.
  int getBuildingStatus() const;
  CityTile getPos() const;

  double getNeedBonus() const;    // alliance score
  Table getNeedBuildRes() const;  // [{itemid, count}]
  struct Work {
    double current = 0, total = 0;
  };
  Work getBuildValueInfo() const;
  double getCurNumOfSoldier() const;
  double getMaxNumOfSoldier() const;  // who build at once; 0 is no limit
  int getMaxNumOfQueue() const;
  double getBuildRemainTime() const;   // seconds, 0 while nobody builds
  double getRemainLifeTime() const;    // seconds
  Table getCondOfSetBuilding() const;  // [{id, aim, cur}]
};

class allianceBuild : public PlayerModule {
 public:
  // The others follow it, in the order of what they yield.
  static constexpr int kFirstMine = 3721;

  List<AllianceMine> getBuildingList() const;
  struct Found {
    std::string_view err;  // gErrDef
    AllianceMine building;
  };
  Found getBuilding(SiteId bid, PlacedId iid) const;
  static bool isMine(SiteId bid);
  static std::string pictureOf(SiteId bid);  // the name of a mine's picture on the map
  static int resourceOf(SiteId bid);         // that its mine yields
  static int castleLvToDig(SiteId bid);      // of whoever sends troops there
  // What a march that leaves a finished mine takes home: [{id, num}].
  Table dugBy(const MarchQueue& march) const;

  // Puts a mine into a phase: NONE, BUILD or COMPLETE.
  void setBuildingStatus(SiteId bid, int status, std::optional<CityTile> tile = {});

  // ---- requests
  Request placeBuilding(SiteId bid, CityTile tile);
  // …_INFOLIST_DEMOLISH {data = {bid, iid}}
  Request demolishBuilding(SiteId bid, PlacedId iid);

 private:
  std::optional<AllianceMine> find(SiteId bid) const;
};
