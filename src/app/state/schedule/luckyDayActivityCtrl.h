// The lucky day, on which building, research or training takes fewer resources.
#pragma once

#include "app/constdef/ids.h"
#include "app/state/base/playerModule.h"

class luckyDayActivityCtrl : public PlayerModule {
 public:
  luckyDayActivityCtrl();
  ~luckyDayActivityCtrl() override;

  int getCurEffectType() const;  // gLuckyDayActivityEffectType, 0 on ordinary days
  double getCurEffectLeftTime() const;
  double getDiscount() const { return day_["discount"].num(); }  // percent
  // The amount after the day's discount. The discount applies only if the day has that effect type.
  double getResultCost(ResourceId resid, double amount, int effectType) const;
  // Like `getResultCost`, for a flat list of ids and amounts.
  Table getResultCosts(const Table& costList, int effectType) const;

  // Begins a day with that effect, or an ordinary one for 0. Sends MESSAGE_SERVER_LUCKY_DAY_UPDATE.
  void setEffect(int effectType);
  // Moves on to the day at server time `now`. The effects take turns, with ordinary days between
  // them.
  void follow(double now);

 private:
  void begin(int effectType, double time);

  Table day_;  // {effectType, finishTime, discount, lastEffect}
};
