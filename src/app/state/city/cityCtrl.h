// The city of the first edition: buildings stand in numbered slots.
#pragma once

#include "app/state/city/cityBase.h"

// A building as the screens of this edition hold it.
struct BuildCell : Record {
  RECORD(BuildCell)
  FIELD(Building, info)
};

class cityCtrl : public cityBase {
 public:
  cityCtrl() : cityBase("builds") {}

  std::optional<BuildCell> getBuildCell(const Value& bid, const Value& iid) const;
  List<BuildCell> getBuildCellList(const Value& bid) const;
  bool isV2GuidePlayer() const { return city_["isV2GuidePlayer"].isTrue(); }
  // Whether the player owns the second builder for good.
  bool isVipSecondBuildQueueAvailable() const;

  // The city's own queues: the second builder's contract.
  const cityCtrl& getCurCity() const { return *this; }
  std::optional<Queue> queryQueue(int qtype) const;

  // ---- requests; `operateMode` is an OPERATE_MODE
  void addBuildReq(int slotIndex, int operateMode, const Value& bid);
  void upgradeBuildReq(int slotIndex, int operateMode, const Value& bid);
  void demolishBuildReq(int slotIndex, const Value& secondaryPassword);
  void unlockBuildReq(int slotIndex, const Value& bid);
  void openGroundReq(int areaId);
  bool isGroundOpen(int areaId) const;
  void openChargeQueueReq(int count) { hireBuilder(count); }
  // {allData = [{bid, iid, mode}]}, the mode a BUILD_EXCHANGE_MODE.
  void speedUpResReq(const Table& request);
};
