// The offer of one of the day's treasures, which can be bought for gold or replaced by another one.
#pragma once

#include "app/common/panels/touchBaseView.h"
#include "app/facade/items/rewardEventItem.h"
#include "app/game/events/dailyQuests/dailyAwardTreasure.h"
#include "app/state/activities/newDailyQuestCtrl.h"

class dailyAwardTreasureDetail : public touchBaseView {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  void initData(const Args& treasure) override;

 protected:
  virtual void showOffer(const TreasureOffer& offer);
  virtual void updateItemAndDiscount(const TreasureOffer& offer);
  virtual void showRefresh();
  virtual void flip();
  virtual void refilled() {}  // called halfway through the turn
  virtual void flipped() {}
  virtual void buy();
  bool isReached() const;
  void askForGold(const char* textKey, double gold, Fn<void()> act);

  PointTreasure record_;
  double refreshGold_ = 0;
  Handle<rewardEventItem> item_;
  Child<Button> buy_{this, "btn_gold"}, refresh_{this, "btn_refresh"};

 private:
  void requestRefresh();
  void purchased(const Value& err);

  bool isNeedRefreshGoldTip_ = true;
};
