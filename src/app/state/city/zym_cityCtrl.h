// The city of the second edition: buildings stand on tiles.
#pragma once

#include "app/state/city/cityBase.h"

class zym_cityCtrl : public cityBase {
 public:
  zym_cityCtrl() : cityBase("zym_builds") {}

  std::optional<Building> getBuildDataByBuildId(const Value& bid) const { return find(bid, {}); }
  std::optional<Building> getBuildData(const Value& dynamicId) const;
  List<Building> getBuildDataList(const Value& bid) const;
  std::optional<Building> getBuildDataWithMaxLv(const Value& bid) const;
  bool isBuildUnlocked(const Value& bid) const;
  int getCityEventVersion() const;

  // ---- requests
  Request requestHireBuilder(int count) { return openChargeQueueReq(count); }
  // [{nType, nDynID, nMode}]
  Request requestSpeedUpRes(const Table& buildings);
};
