// Goods that controllers outside this folder keep, such as troops. Registering them lets
// `playerGoods` count them:
//
//   const FeatureEntry<GoodsKeeper> ofTroops({&troopsOf});
#pragma once

#include "app/common/tables/featureEntry.h"

struct GoodsKeeper {
  double (*count)(int id);  // 0 for the ids of other goods
};
