// The city of the first edition: buildings stand in numbered slots.
#pragma once

#include "app/state/city/cityBase.h"

class cityCtrl : public cityBase {
 public:
  cityCtrl() : cityBase("builds") {}

  bool isV2GuidePlayer() const;
  // Boosts the output of the buildings in {allData = [{bid, iid, mode}]}. `mode` is a
  // BUILD_EXCHANGE_MODE.
  Request speedUpResReq(const Table& request);
};
