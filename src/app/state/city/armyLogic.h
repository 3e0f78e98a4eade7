// The rules of training: what a building trains and at what cost, and how much at once.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "app/constdef/ids.h"
#include "engine/base/record.h"

// What one unit takes of a resource.
struct TrainResource : Record {
  RECORD(TrainResource)
  FIELD(int, resid)
  FIELD(double, rescount)
  FIELD(double, curcount)                                  // in the stores
  FIELD(std::optional<double>, rescountWithoutLuckyBless)  // where a blessing makes it cheaper
};

struct ElitePointCost : Record {
  RECORD(ElitePointCost)
  FIELD(double, costElitePoint)
  FIELD(double, currentElitePoint)  // that the player has
};

struct TrainCost : Record {
  RECORD(TrainCost)
  FIELD(List<TrainResource>, _costRes)
  FIELD(double, _costTime)  // seconds a unit
  FIELD(std::optional<ElitePointCost>, _costElitePointInfo)
};

// A kind of soldier or trap in the wheel of a building.
struct TrainKind : Record {
  RECORD(TrainKind)
  FIELD(int, armyid)
  FIELD(bool, iscantrain)  // false: still locked
  FIELD(bool, hideCount)   // its cell tells no count
  FIELD(int, shiwei)       // of a trap: its kind, the tens digit of the id
};

namespace armyLogic {

// ---- kinds
int getArmyLV(ArmyId armyId);             // from 1
int getArmyOrTrapLv(ArmyId armyId);       // a trap's within its kind
int getArmyClassByArmyId(ArmyId armyId);  // gArmyClass
bool isArmyQueueType(const Value& queueType);

// ---- training
// Whether the building that trains the kind is high enough.
bool isUnlocked(ArmyId armyId);
struct CanTrainList {
  List<TrainKind> list;  // in the order of the wheel
  int maxIndex = 0;      // the place of the highest kind that can be trained; 0 for none
};
CanTrainList getCanTrainList(BuildingId bid);
struct CanTrain {
  bool isOk = false;
  TrainCost cost;  // also of what can't be trained
};
// Whether the building trains the kind and it is unlocked. What the stores lack can be bought, so
// it doesn't count.
CanTrain isCanTrain(BuildingId bid, ArmyId armyId);
double getArmyTrainTime(ArmyId armyId);  // seconds a soldier or trap
struct Total {
  double total = 0;
};
// The most that one training may hold.
Total getMaxTrainCount(BuildingId bid, const Value& armyType = {});
double getMaxTrapBuildCount(ArmyId armyId);
Total getTotalTrapCapacity();

// ---- promotion to the highest kind of the same type
bool isCanPromotion(ArmyId armyId);
double getPromotionCount();  // at once
// What the soldier or trap may become, 0 for nothing: it is the first that is of its type.
struct PromotionTargets {
  int first = 0, second = 0;
  int of(const Value& armyType) const;
};
PromotionTargets getPromotionTargets(ArmyId armyId);
// What the better kind takes, less a credit for what the present one has taken. The credit can be
// the larger part.
struct PromotionCost {
  struct Amount {
    int resid = 0;
    double rescount = 0;
    double curcount = 0;  // that the player has
    bool isShort() const { return curcount < rescount; }
  };
  std::vector<Amount> resources;     // in the order of the better kind's costs
  std::optional<Amount> elitePoint;  // where both kinds take such points
  double seconds = 0;
};
PromotionCost getPromotionCost(ArmyId targetId, ArmyId sourceId, double count);

// ---- healing
Table getArmyCureCostRes(ArmyId armyId);  // [{resid, rescount}] a soldier
double wholeCureCost(double sum);         // what the stores give for all together
double getArmyCureTime(ArmyId armyId);    // seconds a soldier
struct HospitalCapacity {
  Value total;  // a number, or REGULAR_SEASON_WOUNDARMY_MAX_STR in the pyramid
};
HospitalCapacity getHostpitalMaxCapacity();

}  // namespace armyLogic
