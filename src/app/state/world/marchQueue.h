// Armies under way on the world map.
#pragma once

#include <optional>

#include "app/constdef/ids.h"
#include "engine/base/record.h"

struct MarchQueue : Record {
  RECORD(MarchQueue)
  FIELD(long long, id)
  FIELD(long long, uid)  // the player whose army it is
  FIELD(int, queueType)  // gMapMoveLineServerType
  FIELD(int, status)     // gMapMoveLineStatusType
  FIELD(double, statusStartTime)
  FIELD(double, statusEndTime)  // 0 for a march that stays until it is called back
  FIELD(double, moveTime)       // travel time in seconds
  FIELD(long long, massId)      // the rally that the march joined, else 0
  // The sender with their army, and the target: what screens show of a player or a map object.
  FIELD(Table, from)
  FIELD(Table, to)
  FIELD(Table, data)  // further fields, which depend on the kind of march
  FIELD(double, totalNum)
  FIELD(std::optional<double>, maxMassNum)  // soldiers that a rally can hold
  FIELD(int, armyFromType)                  // gArmyFromType

  long long getId() const { return id(); }
  long long getUid() const { return uid(); }
  int getQueueType() const { return queueType(); }
  int getStatus() const { return status(); }
  bool isWorking() const;
  bool isReturning() const;
  double getStatusEndTime() const { return statusEndTime(); }
  double getStatusRemainTime() const;
  double getOrgStatusTotalTime() const { return statusEndTime() - statusStartTime(); }
  double getTotalMoveTime() const { return moveTime(); }

  Table getFrom() const { return from(); }
  Table getTo() const { return to(); }
  Table getData() const { return data(); }
  Value getAid() const { return getFromAid(); }
  Value getFromAid() const { return from()["aid"]; }
  Value getToAid() const { return to()["aid"]; }
  Value getToId() const { return to()["id"]; }
  int getCamp() const { return data()["camp"].integer(); }
  bool isFromAlliance(AllianceId aid) const;
  int farKingdom() const { return to()["kingdomId"].integer(); }  // 0 for the player's own kingdom
  bool isHeadingFor(int x, int y, int farKingdom = 0) const;      // 0 is the player's kingdom
  double maxHelpNum() const;  // soldiers that can be sent to help the target
  // Whether another army already holds the march's target.
  bool isTargetCapture() const;
  // Whether the player's filter hides the march.
  bool isFilter() const;

  // The march as the garrison of a building lists it.
  Table getMemberRecord() const;

  // What the player's watch tower reveals of the march.
  struct Shown;
  Shown getFilterDataByWatchTower() const;

  // Whether the player has switched off the warning of this march.
  bool isRedFrmIgnore() const { return table["isRedFrmIgnore"].isTrue(); }
  void ignoreRedFrm() { table.set("isRedFrmIgnore", true); }
  void noIgnoreRedFrm() { table.set("isRedFrmIgnore", {}); }
};

// A march as the watch tower reveals it. Hidden values are missing; a hidden count is -1.
struct MarchQueue::Shown : MarchQueue {
  using MarchQueue::MarchQueue;
  std::optional<double> getStatusRemainTime() const;
  Value getFromX() const { return from()["x"]; }
  Value getFromY() const { return from()["y"]; }
  Value getToX() const { return to()["x"]; }
  Value getToY() const { return to()["y"]; }
  Value getFromUid() const { return from()["uid"]; }
  Table getFromArmy() const { return from()["army"].table(); }
  Table getFromHeroList() const { return ofSender("heros"); }
  Table getFromPetList() const { return ofSender("pets"); }
  Table getSpecialCowboy() const { return from()["specialCowboy"].table(); }

 private:
  Table ofSender(Key lists) const { return from()[lists].table().byId(uid()).table(); }
};

// Kinds of march, by their gMapMoveLineServerType.
namespace marchKind {
bool isRally(int queueType);
bool isAttack(int queueType);  // including rallies
// Whether the march stays at its target until it is called back.
bool isStationed(int queueType);
bool isOccupation(int queueType);
bool isOnAllianceBuild(int queueType);  // guards an alliance's building, or attacks one
}  // namespace marchKind

namespace queueTimeUtil {
inline double getRemainTime(const MarchQueue& march) { return march.getStatusRemainTime(); }
inline double getTotalTime(const MarchQueue& march) { return march.getOrgStatusTotalTime(); }
inline double getFinishTime(const MarchQueue& march) { return march.getStatusEndTime(); }
}  // namespace queueTimeUtil
