// The reward that a ship brings to the dock, and a train to the station, from time to time.
#pragma once

#include "app/state/base/playerModule.h"

class timeRewardCtrl : public PlayerModule {
 public:
  // {itemID, num}: what waits, or will.
  Table getReward() const;
  bool isReady() const;
  void receiveReward();  // the next one is then under way

  // The train's, as the station tells it: 1 waits to be received, 2 is still under way.
  struct TrainGoods {
    int isReceive = 0, isAllReceive = 0;
    Table reward;  // item, count
  };
  TrainGoods getTrainGoodsData() const;

 private:
  int next_ = 1;
};
