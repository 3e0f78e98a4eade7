// The kingdom's map: what stands there, the armies under way, and the player's own among them.
#pragma once

#include <optional>
#include <string>

#include "app/constdef/ids.h"
#include "app/constdef/tile.h"
#include "app/state/base/order.h"
#include "app/state/world/kingdomMapCell.h"
#include "app/state/world/realmMap.h"

// An army that the player sends out.
struct MarchOrder {
  int queueType = 0;  // gMapMoveLineServerType
  CityTile toPoint;
  std::string farTarget;  // id of the target in another kingdom
  Table army;             // [{id, num}]
  Table heroes;           // ids of the player's heroes
  double rallyTime = 0;   // seconds that others have to join
  Value massId;           // the rally to join
  Table resourceList;     // [{id, num}] to carry there
};

class kingdomMapCtrl : public PlayerModule {
 public:
  KingdomMapCell& kingdomMapCell = module<KingdomMapCell>();

  // ---- the kingdom
  int getKingdomClass() const;             // class of the kingdom that the player's city is in
  Table getAllianceWarBuildings() const;   // [{id, allianceWarCamp, finishOccupy}]
  double getPyramidWarStatusTime() const;  // seconds left, 0 without a war
  Table getCastleAppearance() const;       // {statusEndTime, appearance = {id}}, or empty
  bool canGetBossAttackRewards(ObjId objId) const;
  bool canGetBossKillRewards(ObjId objId) const;
  static constexpr double kDiggingPerSoldier = 2;  // what a soldier digs in a mine per hour
  // A building with its garrison, as reqMapObjInfo reports it.
  Table getBuild(const MapObject& object) const;
  // The soldiers at work at an alliance's mine, and how much they dig per hour once it is built.
  struct Gathering {
    double num = 0, speed = 0;
  };
  Gathering getSuperResCollInfo(PlacedId iid, int x, int y) const;

  // ---- the player's marches
  int getDispatchQueueCount() const { return kingdomMapCell.ownMarches().size(); }
  int isHasQueue() const { return getDispatchQueueCount(); }
  List<MarchQueue> getMapEventList() const { return kingdomMapCell.ownMarches(); }
  bool hasQueue2MapObj(const Value& id) const;
  bool hasAllianceBuildQueue2MapObj(const Value& id) const;
  bool hasArmyHelpQueue2Player(PlayerId uid) const;
  bool hasQueue2AllianceBuild(PlacedId iid) const;  // `iid` is an alliance's mine
  bool hasQueue2RoseGarden(PlacedId iid) const;
  bool isHasMassQueue() const;
  // Seconds from the player's city to a tile.
  double getArmyMoveTime(int mapObjType, int dispatchType, const Value& army, CityTile tile,
                         const Table& heroes = {}) const;
  // What the player's bonuses and the army's heroes add to the army's load, as a fraction.
  double getArmyWeightPlus(const Table& heroes) const;
  // All players' marches that stay at that tile.
  List<MarchQueue> garrison(int x, int y, int farKingdom = 0) const;
  static constexpr double kGuardsPerBuilding = 500000;

  // ---- marches of all players
  int getHallWarCount() const;
  bool isHasMassQueue4Uid(PlayerId uid) const;
  bool hasKWQueue(PlayerId uid) const;  // whether the player marches on the palace or its batteries
  // Whether a march of `uid`, by default the player, attacks an alliance's building.
  bool hasAtkAllianceBuildQueue(PlayerId uid = {}) const;

  bool reqIsSafe() const;  // whether the player's city is protected

  // ---- requests
  Request dispatch(const MarchOrder& order);
  Request reqBackQueueById(MarchId id);
  Request reqBackAllQueue(const Table& ids);
  static constexpr Order<void(const Value& indexID, const Table& uids)> reqInviteJoinMass{
      "kingdomMapCtrl.reqInviteJoinMass"};
  static constexpr Question<void()> reqArmyHelpList{"kingdomMapCtrl.reqArmyHelpList"};
  static constexpr Question<void(PlayerId uid, const Value& instanceID)> reqArmyHelpNum{
      "kingdomMapCtrl.reqArmyHelpNum"};
  static constexpr Question<void(PlayerId uid)> reqGetCastleMapInfo{
      "kingdomMapCtrl.reqGetCastleMapInfo"};
  static constexpr Question<void(int x, int y, const Value& id, KingdomId kingdomId)> reqMapObjInfo{
      "kingdomMapCtrl.reqMapObjInfo"};
  static constexpr Order<void(PlayerId uid, int x, int y)> reqChangeBuildCaptain{
      "kingdomMapCtrl.reqChangeBuildCaptain"};
  Request reqChangePlaceCaptain(PlayerId uid, int x, int y) {
    return reqChangeBuildCaptain(uid, x, y);
  }
  static constexpr Question<void(const Table& ids)> reqQueueWatchTowerData{
      "kingdomMapCtrl.reqQueueWatchTowerData"};
  // Asks for the marches that dig in a mine or work in a garden, eight at a time. Without `ids` the
  // answer holds the first eight, and the ids of all.
  static constexpr Question<void(int x, int y, PlacedId iid, const Table& ids)>
      reqSuperResQueuesByIds{"kingdomMapCtrl.reqSuperResQueuesByIds"};
  static constexpr Question<void(int x, int y, PlacedId iid, const Table& ids)>
      reqRoseGardenQueuesByIds{"kingdomMapCtrl.reqRoseGardenQueuesByIds"};
  static constexpr Order<void()> reqExitAllianceWar{"kingdomMapCtrl.reqExitAllianceWar"};

  // ---- sent by the functions above
  // `recalls` is how often the player has called armies home. It tells apart the requests for a
  // march and for the same march after a recall: of two equal requests, the second isn't sent while
  // the first is under way.
  static constexpr Order<void(int queueType, int x, int y, const Table& army, const Table& heroes,
                              double rallyTime, MarchId massId, const Table& resourceList,
                              const std::string& farTarget, int recalls)>
      send{"kingdomMapCtrl.dispatch"};
  static constexpr Order<void(const Table& ids)> callBack{"kingdomMapCtrl.reqBackAllQueue"};

 private:
  template <class F>
  bool hasOwn(F&& test) const;
  template <class F>
  bool hasAny(F&& test) const;

  int recalls_ = 0;
};
