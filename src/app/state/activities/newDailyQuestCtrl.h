// The quests of the day: what the player has done today, the points for it, and what he has taken
// for them. All begins anew with the server's day.
#pragma once

#include "app/state/base/playerModule.h"

struct TreasureOffer : Record {
  RECORD(TreasureOffer)
  FIELD(Value, item)
  FIELD(double, num)
  FIELD(double, price)     // gold
  FIELD(double, offPrice)  // what it costs today
  FIELD(double, free)      // how many refreshes are free
  FIELD(double, cost)      // of a refresh in gold
};

class newDailyQuestCtrl : public PlayerModule {
 public:
  double getDailyPoint() const;
  // How often each quest was done today, by its id as text.
  Table getDailyQuestMap() const;
  bool isDaiylChestClaimed(int index) const;
  int getFullChestCount() const;  // that wait to be opened
  bool isTreasureClaimed(int index) const;
  TreasureOffer getTreasureInfo(int index) const;

  Request requestDailyReward(int index);      // MESSAGE_MERIT_DAILY_CHEST_CLAIMED
  Request requestRefreshTreasure(int index);  // MESSAGE_MERIT_TREASURE_REFRESH
  Request requestBuyTreasure(int index);      // MESSAGE_MERIT_TREASURE_PURCHASED
};
