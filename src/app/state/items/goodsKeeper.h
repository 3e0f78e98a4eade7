// Goods that a lower room keeps. Registering them lets `playerGoods` count them:
//
//   const FeatureEntry<GoodsKeeper> ofTroops({&troopsOf});
#pragma once

#include "app/common/tables/featureEntry.h"

struct GoodsKeeper {
  double (*count)(int id);  // 0 for ids that it doesn't keep
};
