// Goods that a later room keeps, for `playerGoods`, which counts them all:
//
//   const FeatureEntry<GoodsKeeper> ofTroops({&troopsOf});
#pragma once

#include "app/common/tables/featureEntry.h"

struct GoodsKeeper {
  double (*count)(int id);  // 0 for what others keep
};
