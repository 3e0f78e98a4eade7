// The rose gardens of the player's alliance, while the event runs. An officer has one placed on the
// map, members raise it with their marches, and pick roses there until its life is over.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "app/constdef/ids.h"
#include "app/constdef/tile.h"
#include "app/state/allianceWorks/allianceRoseGardenltCtrl.h"
#include "app/state/base/playerModule.h"
#include "app/state/world/marchQueue.h"

// How much of a whole is reached.
struct SiteProgress {
  double value = 0, total = 0;
};

struct RoseGarden : Record {
  RECORD(RoseGarden)
  FIELD(int, bid)
  FIELD(int, iid)             // 0 while the garden isn't placed
  FIELD(int, status)          // gAllianceBuildingStatus
  FIELD(double, built)        // points reached
  FIELD(double, countedTime)  // until that server time
  FIELD(double, picked)       // of the harvest, brought home already
  FIELD(double, endTime)      // server time at which the finished garden goes
  // {pickReward = {what is picked, how much of the harvest one of it takes},
  //  buildInfo = {mapData = {status}}}, a gMapObjStateTypeDef
  FIELD(Table, property)

  static constexpr double kWatch = 60;  // so often somebody looks whether any are left

  int getBID() const { return bid(); }
  int getIID() const { return iid(); }
  int getLevel() const { return rules().level(); }
  int getBuildingStatus() const { return status(); }
  std::string getBuildingIcon() const;
  std::string getBuildingName() const;  // text key, takes {lv}
  CityTile getPos() const;
  bool isBuilding() const;
  bool isCompleted() const;

  std::vector<MarchQueue> workers() const;  // the marches that build or pick there now
  static double pickedBy(const MarchQueue& march, double until);

  SiteProgress getBuildValueInfo() const;  // may run past the total
  SiteProgress getPickValueInfo() const;
  std::optional<double> getBuildRemainTime() const;  // seconds; nothing while nobody builds
  // When the last rose is picked by those who are there at that server time.
  double lastPickTime(double now) const;
  // Seconds until it goes: with its life, the event, or the last rose.
  double getRemainLifeTime() const;
  double getCurNumOfSoldier() const;
  double getMaxNumOfSoldier() const { return rules().maxNumOfSoldier(); }
  int getMaxNumOfQueue() const { return rules().maxNumOfQueue(); }
  // Whether the alliance has had the level before.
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
  // The alliance's gardens, one of each class, placed or not.
  List<RoseGarden> getBuildList() const;
  std::optional<RoseGarden> getBuilding(int bid, int level) const;
  std::optional<RoseGarden> getBuildingByIID(PlacedId iid) const;
  List<RoseGarden> getPlaced() const;
  // What is known of the placed garden of that kind: {bid, iid, pos}, or empty.
  Table getBuildInfo(int bid) const;
  bool checkSameClassBuild(int bid) const;
  int getEarnedLevel(int buildClass) const;
  struct Room {
    bool canMarch = false;
    double soldiers = 0;  // that may still go there
  };
  Room canBuildingMarch(PlacedId iid) const;

  // Pays the seeds and begins to build. MESSAGE_ALLIANCE_BUILDING_CHANGE {bid, id, notifyType}.
  Request placeRoseGarden(int bid, CityTile tile);

  // Puts a placed garden into a phase, BUILD or COMPLETE, without telling of it.
  void setBuildingStatus(RoseGarden garden, int status);
};
