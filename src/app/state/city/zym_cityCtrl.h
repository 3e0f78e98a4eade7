// The city of the second edition: buildings stand on tiles.
#pragma once

#include "app/constdef/ids.h"
#include "app/state/city/cityBase.h"

class zym_cityCtrl : public cityBase {
 public:
  zym_cityCtrl() : cityBase("zym_builds") {}

  std::optional<Building> getBuildDataByBuildId(BuildingId bid) const { return find(bid, {}); }
  std::optional<Building> getBuildData(OwnBuildingId dynamicId) const;
  List<Building> getBuildDataList(BuildingId bid) const;
  std::optional<Building> getBuildDataWithMaxLv(BuildingId bid) const;
  bool isBuildUnlocked(BuildingId bid) const;
  int getCityEventVersion() const;

  // ---- requests
  Request requestHireBuilder(int count) { return openChargeQueueReq(count); }
  // Boosts the output of the buildings in [{nType, nDynID, nMode}].
  Request requestSpeedUpRes(const Table& buildings);
};
