// The player's troops and traps: training, promotion, healing, dismissal, and the saved formations.
#pragma once

#include <optional>
#include <string>

#include "app/common/tables/featureEntry.h"
#include "app/constdef/ids.h"
#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"
#include "app/state/city/queueCtrl.h"

// The rank of a special soldier (`star`) and the stage within it.
struct ArmySpecialInfo : Record {
  RECORD(ArmySpecialInfo)
  FIELD(std::optional<int>, star)   // 1 to 6
  FIELD(std::optional<int>, stage)  // 0 to 5
  int getStar() const { return star().value_or(1); }
  int getStage() const { return stage().value_or(0); }
};

// Soldiers of the player who are out of the city: counts by id. Each feature that sends soldiers
// out registers its own.
struct ArmyOut {
  Table (*getCounts)();  // soldiers who can fight
  Table (*getWounded)();
};

class armyCtrl : public PlayerModule {
 public:
  // ---- counts; `opType` is a gArmyOpType, and only `all` includes soldiers outside the city
  double getArmyCount(ArmyId armyId, int opType) const;
  // Ids of all the player's soldiers, including those who are wounded or away.
  Table getArmyIDList() const;
  Table getTrapList() const;     // counts by id
  Table getWoundedArmy() const;  // counts by id
  Table getFighters() const;     // counts by id of all but the wounded, in the city and out
  // All soldiers, including those who are wounded, away, being healed or being promoted.
  double getTotalArmyCount() const;
  double getTotalWoundedArmyCount() const;
  double getTrapTotalCount() const;  // including those being promoted
  // How many soldiers of a gArmyType are being healed or promoted. They still count towards the
  // limits for elite soldiers and traps.
  double getCountInWorks(int armyType) const;
  double getTotalArmyCostFood() const;  // per hour

  // ---- special soldiers
  std::optional<ArmySpecialInfo> getArmySpecialInfo(ArmyId armyId) const;
  struct Opening {
    bool isOpen = false;
    int needLevel = 0;  // castle level
  };
  Opening isOpenSpecial() const;
  // Points for training elite soldiers.
  double getElitePoint() const;

  // ---- training
  // The troops that a building is training: {armyid, armycount}.
  std::optional<Table> getTrainArmy(BuildingId bid) const;
  std::optional<int> getCurAidMaxTrain(ArmyId armyId) const;
  void clearMaxTrain();
  // A drill plan is an item that, once used, raises the limit of one training.
  // {itemCount, addCount}: how many used plans are left, and by how many soldiers the next one
  // raises the limit.
  Table getSingleAddInfo() const;
  std::optional<double> getCuringArmyCount() const;
  double getHostpitalPyramidWarCDQueueTime() const;

  // ---- formations
  int getTroopCompileLimit() const;
  std::optional<std::string> getArmyCompileName(int n) const;

  // ---- requests; `mode` is an OPERATE_MODE
  static constexpr Note<void(int bid)> getTrainArmyReq{"armyCtrl.getTrainArmyReq"};
  Request trainArmyReq(int bid, int armyId, double count, int mode);
  Request promotionArmyReq(int bid, int targetId, double count, int mode, int sourceId);
  static constexpr Order<void(int armyId, double count, int opType)> fireArmyReq{
      "armyCtrl.fireArmyReq"};
  Request cureWoundedArmyReq(const Table& countsById, int mode);
  static constexpr Question<void(int n)> getArmyCompile{"armyCtrl.getArmyCompile"};
  static constexpr Order<void(const Table& countsById, int n, const Table& heroes, bool autoHero,
                              const Table& runePages, const Table& pets)>
      setArmyCompile{"armyCtrl.setArmyCompile"};
  static constexpr Order<void(int n, const std::string& name)> setArmyCompileName{
      "armyCtrl.setArmyCompileName"};

  // ---- the orders that the functions above send. `ended` is the value of `endedWorks`.
  static constexpr Order<void(int bid, int targetId, double count, int mode, int sourceId,
                              int ended, ShownGold gold, Shown<bool> isBusy)>
      promote{"armyCtrl.promotionArmyReq"};
  static constexpr Order<void(const Table& countsById, int mode, int ended, ShownGold gold)> cure{
      "armyCtrl.cureWoundedArmyReq"};
  static constexpr Note<void()> forgetMaxTrain{"armyCtrl.clearMaxTrain"};
};
