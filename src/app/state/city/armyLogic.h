// The rules of training and healing: what a building trains, how many at a time, and at what cost.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "app/constdef/ids.h"
#include "engine/base/record.h"

// How much of a resource one unit costs.
struct TrainResource : Record {
  RECORD(TrainResource)
  FIELD(int, resid)
  FIELD(double, rescount)
  FIELD(double, curcount)  // in the stores
  // The usual cost; only set while a blessing lowers it.
  FIELD(std::optional<double>, rescountWithoutLuckyBless)
};

struct ElitePointCost : Record {
  RECORD(ElitePointCost)
  FIELD(double, costElitePoint)
  FIELD(double, currentElitePoint)  // points that the player has
};

struct TrainCost : Record {
  RECORD(TrainCost)
  FIELD(List<TrainResource>, _costRes)
  FIELD(double, _costTime)  // seconds per unit
  FIELD(std::optional<ElitePointCost>, _costElitePointInfo)
};

// A kind of soldier or trap that a building offers for training.
struct TrainKind : Record {
  RECORD(TrainKind)
  FIELD(int, armyid)
  FIELD(bool, iscantrain)  // false if the kind is still locked
  FIELD(bool, hideCount)   // whether the list shows no count for this kind
  FIELD(int, shiwei)       // for a trap, its kind: the tens digit of the id
};

namespace armyLogic {

// ---- kinds
int getArmyLV(ArmyId armyId);             // from 1
int getArmyOrTrapLv(ArmyId armyId);       // for a trap, the level within its kind
int getArmyClassByArmyId(ArmyId armyId);  // gArmyClass
bool isArmyQueueType(const Value& queueType);

// ---- training
// Whether the building that trains the kind has the necessary level.
bool isUnlocked(ArmyId armyId);
struct CanTrainList {
  List<TrainKind> list;  // in the order in which they are offered
  int maxIndex = 0;      // place in `list` of the highest trainable kind; 0 for none
};
CanTrainList getCanTrainList(BuildingId bid);
struct CanTrain {
  bool isOk = false;
  TrainCost cost;  // also set for what can't be trained
};
// Whether the building trains the kind and has unlocked it. Missing resources don't matter, since
// they can be bought.
CanTrain isCanTrain(BuildingId bid, ArmyId armyId);
double getArmyTrainTime(ArmyId armyId);  // seconds per soldier or trap
struct Total {
  double total = 0;
};
// How many can be trained at a time.
Total getMaxTrainCount(BuildingId bid, const Value& armyType = {});
double getMaxTrapBuildCount(ArmyId armyId);
Total getTotalTrapCapacity();

// ---- promotion to the highest kind of the same type
bool isCanPromotion(ArmyId armyId);
double getPromotionCount();  // the most that can be promoted at a time
// What a soldier or trap can be promoted to, 0 for nothing. `of` returns the first of the two that
// has the given type.
struct PromotionTargets {
  int first = 0, second = 0;
  int of(const Value& armyType) const;
};
PromotionTargets getPromotionTargets(ArmyId armyId);
// The cost of the better kind, less a credit for what the present one has cost. Amounts are
// negative where the credit is higher than the cost.
struct PromotionCost {
  struct Amount {
    int resid = 0;
    double rescount = 0;
    double curcount = 0;  // how much the player has
    bool isShort() const { return curcount < rescount; }
  };
  std::vector<Amount> resources;     // in the order of the target kind's costs
  std::optional<Amount> elitePoint;  // if both kinds cost elite points
  double seconds = 0;
};
PromotionCost getPromotionCost(ArmyId targetId, ArmyId sourceId, double count);

// ---- healing
Table getArmyCureCostRes(ArmyId armyId);  // [{resid, rescount}] per soldier
double wholeCureCost(double sum);         // rounds up a total cost to whole units
double getArmyCureTime(ArmyId armyId);    // seconds per soldier
struct HospitalCapacity {
  Value total;  // a number, or REGULAR_SEASON_WOUNDARMY_MAX_STR in the pyramid
};
HospitalCapacity getHostpitalMaxCapacity();

}  // namespace armyLogic
