// The rose gardens of the player's alliance while the event runs. An officer places one on the map;
// members send marches to build it, and then to pick roses until its time is over.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "app/constdef/ids.h"
#include "app/constdef/tile.h"
#include "app/state/allianceWorks/allianceRoseGardenltCtrl.h"
#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"
#include "app/state/world/marchQueue.h"

// How much of a garden has been built or picked.
struct SiteProgress {
  double value = 0, total = 0;
};

struct RoseGarden : Record {
  RECORD(RoseGarden)
  FIELD(int, bid)
  FIELD(int, iid)             // 0 while the garden isn't placed
  FIELD(int, status)          // gAllianceBuildingStatus
  FIELD(double, built)        // building points reached
  FIELD(double, countedTime)  // server time up to which `built` is counted
  FIELD(double, picked)       // how much of the harvest was taken home
  FIELD(double, endTime)      // server time at which the finished garden disappears
  // {pickReward = {the item that is picked, how much of the harvest each item uses up},
  //  buildInfo = {mapData = {status}}}, where `status` is a gMapObjStateTypeDef
  FIELD(Table, property)

  static constexpr double kWatch = 60;  // seconds between the realm's checks for roses left

  int getBID() const { return bid(); }
  int getIID() const { return iid(); }
  int getLevel() const { return rules().level(); }
  int getBuildingStatus() const { return status(); }
  std::string getBuildingIcon() const;
  std::string getBuildingName() const;  // text key with the parameter {lv}
  CityTile getPos() const;
  bool isBuilding() const;
  bool isCompleted() const;

  std::vector<MarchQueue> workers() const;  // the marches that build or pick there now
  static double pickedBy(const MarchQueue& march, double until);

  SiteProgress getBuildValueInfo() const;  // the progress may exceed the total
  SiteProgress getPickValueInfo() const;
  std::optional<double> getBuildRemainTime() const;  // seconds; nothing while nobody builds
  // Server time at which the marches that are there at `now` will have picked the last rose.
  double lastPickTime(double now) const;
  // Seconds until the garden disappears: when its time or the event is over, or the last rose is
  // picked.
  double getRemainLifeTime() const;
  double getCurNumOfSoldier() const;
  double getMaxNumOfSoldier() const { return rules().maxNumOfSoldier(); }
  int getMaxNumOfQueue() const { return rules().maxNumOfQueue(); }
  // Whether the alliance may place this garden. For a garden of level 3, it must have completed one
  // of level 2 of the same class.
  bool isCondEnough() const;
  Table getCondition() const { return rules().condition().copy(); }

  allianceRoseGardenltCtrl::Rules rules() const {
    return allianceRoseGardenltCtrl::getGarden(bid());
  }
};

class allianceRoseGardenCtrl : public PlayerModule {
 public:
  allianceRoseGardenCtrl();

  static bool isOpen();  // whether the event runs
  int getActityType() const;
  double getRoseSeed() const;
  // The alliance's gardens, one for each class and level, placed or not.
  List<RoseGarden> getBuildList() const;
  std::optional<RoseGarden> getBuilding(int bid, int level) const;
  std::optional<RoseGarden> getBuildingByIID(PlacedId iid) const;
  List<RoseGarden> getPlaced() const;
  // The placed garden of that kind as {bid, iid, pos}; empty when there is none.
  Table getBuildInfo(int bid) const;
  bool checkSameClassBuild(int bid) const;
  int getEarnedLevel(int buildClass) const;
  struct Room {
    bool canMarch = false;
    double soldiers = 0;  // how many more soldiers can go there
  };
  Room canBuildingMarch(PlacedId iid) const;

  // Pays the seeds and begins to build. MESSAGE_ALLIANCE_BUILDING_CHANGE {bid, id, notifyType}
  // follows.
  Request placeRoseGarden(SiteId bid, CityTile tile);
  // Sent by `placeRoseGarden`.
  static constexpr Order<void(SiteId bid, int x, int y)> place{
      "allianceRoseGardenCtrl.placeRoseGarden"};

  // Sets the phase of a placed garden, BUILD or COMPLETE, without sending a message.
  void setBuildingStatus(RoseGarden garden, int status);
};
