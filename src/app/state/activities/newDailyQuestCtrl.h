// The daily quests: what the player has done today, the points for it, and the claimed rewards.
// Everything is reset when the server's day begins.
#pragma once

#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"

struct TreasureOffer : Record {
  RECORD(TreasureOffer)
  FIELD(Value, item)
  FIELD(double, num)
  FIELD(double, price)     // the usual price, in gold
  FIELD(double, offPrice)  // today's price, in gold
  FIELD(double, free)      // how many more times the item can be replaced for free
  FIELD(double, cost)      // price of replacing it after that, in gold
};

class newDailyQuestCtrl : public PlayerModule {
 public:
  double getDailyPoint() const;
  // How often each quest was done today, by its id as text.
  Table getDailyQuestMap() const;
  bool isDaiylChestClaimed(int index) const;
  int getFullChestCount() const;  // chests that can be opened
  bool isTreasureClaimed(int index) const;
  TreasureOffer getTreasureInfo(int index) const;

  // MESSAGE_MERIT_DAILY_CHEST_CLAIMED
  static constexpr Order<void(int index)> requestDailyReward{
      "newDailyQuestCtrl.requestDailyReward"};
  // MESSAGE_MERIT_TREASURE_REFRESH
  static constexpr Order<void(int index)> requestRefreshTreasure{
      "newDailyQuestCtrl.requestRefreshTreasure"};
  Request requestBuyTreasure(int index);  // MESSAGE_MERIT_TREASURE_PURCHASED

  // ---- the order that `requestBuyTreasure` sends
  static constexpr Order<void(int index, Shown<Value> item)> buyTreasure{
      "newDailyQuestCtrl.requestBuyTreasure"};
};
