// What the cities of both editions have in common: the stores, the buildings and the work on them,
// and the place on the world map.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "app/constdef/ids.h"
#include "app/constdef/tile.h"
#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"
#include "app/state/city/queueCtrl.h"

struct Building : Record {
  RECORD(Building)
  FIELD(int, bid)
  FIELD(int, iid)        // distinguishes buildings of the same `bid`, from 0
  FIELD(int, dynamicId)  // the building's number in the second edition, unique in the city
  FIELD(int, lv)         // 0 until construction is finished
  FIELD(int, state)      // BUILD_STATE
  FIELD(int, index)      // the building's slot in the first edition's city
  FIELD(int, x)          // the building's tile in the second edition's city
  FIELD(int, y)
  FIELD(double, boostUntil)    // server time at which the production boost ends
  FIELD(double, harvestTime)   // the waiting goods count as made since this server time
  FIELD(double, share)         // output since `keptAt`, as a multiple of the base output
  FIELD(double, kept)          // amount that was waiting at `keptAt`
  FIELD(double, keptAt)        // when the bonuses last changed since `harvestTime`; 0 if never
  FIELD(double, coolingUntil)  // no speed-up for gold before this time
  FIELD(Value, eventId)        // event at the building, usually none
  Value getEventId() const { return eventId(); }
  void requestAllianceHelp() const;
};

// A building in the form that screens use.
struct BuildCell : Record {
  RECORD(BuildCell)
  FIELD(Building, info)
};

class cityBase : public PlayerModule {
 public:
  // ---- stores, by resource id
  double getResCount(ResourceId resId) const;
  double getSafeRes(ResourceId resId) const;    // what no enemy can take
  double getNormalRes(ResourceId resId) const;  // what enemies can take, and the player can send
  double getResCapacityByResID(ResourceId resId) const;
  bool isMaxRes(ResourceId resId, double addcount, const Value& source = {}) const;
  double getDailyResLimit(ResourceId resId, const Value& source = {}) const;
  double getLeftDayMaxRes(ResourceId resId) const;
  double getLeftTotalMaxRes(ResourceId resId) const;
  void consumeArmyFood(double count);
  // How much food the troops eat per hour.
  struct ResCalculate {
    double getArmyCostFood() const { return costFood; }
    void initArmyCostFood();
    double costFood = 0;
  } resCalculate;

  // ---- buildings
  Table getBuildList() const;
  // The building to which another screen leads the player. Screens of the second edition give its
  // dynamic id, some of them as `iid`. If neither matches, returns the highest building of that
  // kind.
  std::optional<Building> findMeant(BuildingId bid, PlotId iid, OwnBuildingId dynamicId) const;
  std::optional<Building> find(BuildingId bid, PlotId iid) const;
  std::optional<BuildCell> getBuildCell(BuildingId bid, PlotId iid) const;
  List<BuildCell> getBuildCellList(BuildingId bid) const;
  std::optional<Building> findBySlot(int index) const;
  int getBuildCount(BuildingId bid) const;
  // The level and the `iid` of the city's highest building of a `bid`; 0 when it has none.
  struct MaxLv {
    int lv = 0, iid = 0;
    operator int() const { return lv; }
  };
  MaxLv getBuildMaxLv(BuildingId bid) const;
  int getBuildMaxUnlockLv(BuildingId bid) const;  // highest level that the castle's level allows
  // The first building that can be upgraded now; the dynamic id is -1 when there is none.
  struct ProperBuild {
    int bid = 0, dynamicId = -1, iid = 0, lv = 0;
  };
  ProperBuild getProperBuildIdWhichCanUpgrade() const;
  int getCastleLv() const;
  bool isInAlliance() const;

  // ---- place and progress
  CityTile getCurCityPos() const;
  void updateCityPos(CityTile pos);
  bool isEventCompleted(const Value& eventId) const;
  Value getRescueEventId() const;  // the event where somebody waits for rescue, or nothing
  // How far a new player has come. At 4 or more, battles may be shown as films.
  int getNewPlayerFlag() const;

  // ---- the builders
  // Whether the player owns the second builder for good.
  bool isVipSecondBuildQueueAvailable() const;
  const cityBase& getCurCity() const { return *this; }
  // For `charge_build_queue`, returns the second builder's contract, not the builder's work.
  std::optional<Queue> queryQueue(int qtype) const;

  // ---- requests; `operateMode` is an OPERATE_MODE
  Request addBuildReq(int slotIndex, int operateMode, int bid);
  Request upgradeBuildReq(int slotIndex, int operateMode, int bid);
  Request demolishBuildReq(int slotIndex, const Value& secondaryPassword);
  static constexpr Order<void(int slotIndex, int bid)> unlockBuildReq{"cityBase.unlockBuildReq"};
  static constexpr Order<void(int areaId)> openGroundReq{"cityBase.openGroundReq"};
  bool isGroundOpen(int areaId) const;
  // MESSAGE_BUILDER_OPEN
  static constexpr Order<void(int count)> openChargeQueueReq{"cityBase.openChargeQueueReq"};
  // Asks how much of each resource can still be sent to another player. Answered by
  // MESSAGE_MARKET_REQ_OTHERINFO_BACK.
  static constexpr Question<void(PlayerId uid)> sendLeftCanGetResByUid{
      "cityBase.sendLeftCanGetResByUid"};

  // Swaps two buildings, or moves one to a free slot. Answered by
  // MESSAGE_MAINCITYVIEW_BUILD_QUEQUE_CALLBACK.
  Request exchangePlacesReq(const Building& one, const Building& other);
  Request moveToSlotReq(const Building& building, int slotIndex);

  // ---- production
  static double boostGold(BuildingId bid, int lv);  // the price of a day's boost
  static int boostTool(BuildingId bid);  // the item that can pay for a boost in place of gold
  double boostTools(BuildingId bid) const;
  // How much waits to be collected; 0 for a building that produces nothing.
  double harvestOf(const Building& building) const;
  // `harvestOf` as of the server time `time`.
  double madeBy(const Building& building, double time) const;
  // Collects the goods. Answered by MESSAGE_MAINCITYVIEW_ADD_HARVEST_FLOATING {index, bid, resId,
  // count}.
  Request harvestReq(const Building& building);
  // `exchangeMode` is a BUILD_EXCHANGE_MODE.
  Request boostReq(const Building& building, int exchangeMode);

  // The queue that builds, upgrades or demolishes the building.
  std::optional<Queue> buildQueueOn(const Building& building) const;

  // ---- the orders that the functions above send. `ended` is how many jobs at the building have
  // ended, so that an order can be repeated after its job.
  static constexpr Order<void(int slotIndex, int operateMode, int bid, int ended, ShownGold gold)>
      build{"cityBase.addBuildReq"};
  static constexpr Order<void(int bid, int iid, int operateMode, int ended, ShownGold gold,
                              Shown<int> level)>
      upgrade{"cityBase.upgradeBuildReq"};
  static constexpr Order<void(int bid, int iid, const Value& secondaryPassword)> demolish{
      "cityBase.demolishBuildReq"};
  static constexpr Order<void(int bid, int iid, int otherBid, int otherIid)> exchangePlaces{
      "cityBase.exchangePlacesReq"};
  static constexpr Order<void(int bid, int iid, int slotIndex)> moveToSlot{
      "cityBase.moveToSlotReq"};
  static constexpr Order<void(int bid, int iid)> harvest{"cityBase.harvestReq"};
  // Raises the output of all these buildings for a while, if the player can pay for every one.
  // `boosts` is [{bid, iid, mode}] with a BUILD_EXCHANGE_MODE. Answered by
  // MESSAGE_MAINCITYVIEW_RES_ADDITION_CHANGED.
  static constexpr Order<void(const Table& boosts)> boost{"cityBase.boost"};
  static constexpr Note<void(double count)> eat{"cityBase.consumeArmyFood"};

 protected:
  // `buildings` is the name of the list of buildings in the city's records.
  explicit cityBase(std::string_view buildings) : buildings_(buildings) {}

 private:
  Table gainedToday() const;  // by resource id

  const std::string_view buildings_;
};

// The running edition's city.
cityBase& playerCity();
