// The player's buildings, for the screens that show the city: what runs in each, what it has
// produced, and what may be done there.
#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "app/constdef/ids.h"
#include "app/state/city/cityBase.h"

class buildingEntity : public Object {
 public:
  explicit buildingEntity(const Building& building) : building_(building) {}

  const Building& building() const { return building_; }
  int getBuildBid() const { return building_.bid(); }
  int getIid() const { return building_.iid(); }
  int getBuildIndex() const { return building_.index(); }
  int getBuildLv() const { return building_.lv(); }
  int getBuildState() const { return building_.state(); }  // BUILD_STATE
  // "building", "upgrading", "demolishing", "working" or "idle".
  std::string_view getState() const;
  // Nothing once the building is gone.
  std::optional<BuildCell> getBuildCell() const;

  // ---- the work on the building, or in it
  std::optional<Queue> getBuildQueue() const;  // construction, upgrade or demolition
  std::optional<Queue> getQueue() const;       // construction, else training, research or healing
  std::optional<int> getQueueType() const;     // gQueueTypeDef
  bool getIsTraining() const;  // whether work is going on inside; false during construction
  struct Trained {
    Value id;  // id of what is trained, forged or made
    double count = 0;
  };
  Trained getTrainingAidAndCount() const;
  bool getIsNeedReqHelp() const;
  // Whether the player must wait before paying gold for another speed-up.
  bool getHasSpeedUpCooling() const { return getSpeedUpCoolingTime() > 0; }
  double getSpeedUpCoolingTime() const;

  // ---- production; 0 where there is none
  double getCurrentHarvest() const;  // ready to collect
  int getHarvestState() const;       // CITYBUILD_HARVESTSTATE
  void doHarvesting() const;
  void harvestRes() const { doHarvesting(); }
  bool getHasBuff() const { return getBuffRemainTime() > 0; }
  double getBuffRemainTime() const;
  double getBoostGold() const;
  double getBoostToolNum() const;
  // Takes the answer to the box that asks whether to pay gold. MSGBOX_CALLBACK_YES buys the boost.
  void doBoostCallBack(int answer) const;
  void doRequestBoostByTool() const;
  Fn<void()> showAnimBoost = [] {};  // set by the view that draws the building

  // ---- upgrades
  bool canBeUpgrade() const;
  // Whether a job on the building, or in it, may begin: only one can run at a time.
  bool checkCanTrainOrUpgrade() const { return !getQueue(); }

 private:
  std::optional<Queue> ownQueue() const;

  Building building_;
};

// The buildings of the player's city, in the edition that is running.
class cityBuildMgr : public PlayerModule {
 public:
  // The building with the id `bid`: the first one, unless `iid` names another. Null if there is
  // none.
  Ref<buildingEntity> getBuildByBid(BuildingId bid, PlotId iid = {});
  Ref<buildingEntity> entityOf(const Building& building);
  // Of several building ids, the first whose building is idle. If none is idle, the first id.
  Value idleOf(const Value& bids);
  // Whether there is a free place for one more building of the kind `bid`.
  bool hasUnUsedSlots(BuildingId bid) const;

 private:
  std::vector<Ref<buildingEntity>> entities_;
};
