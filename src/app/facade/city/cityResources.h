// The resources in the player's city, in both editions.
#pragma once

#include "app/constdef/ids.h"
#include "app/constdef/tile.h"
#include "app/state/city/cityBase.h"

inline double gGetResCount(ResourceId resId) { return playerCity().getResCount(resId); }
inline double getResCount(ResourceId resId) { return gGetResCount(resId); }
// The protected amount, which no enemy can take, and the rest, which enemies can take and the
// player can send to others.
inline double gGetSafeRes(ResourceId resId) { return playerCity().getSafeRes(resId); }
inline double gGetNormalRes(ResourceId resId) { return playerCity().getNormalRes(resId); }
inline double gGetResCapacityByResID(ResourceId resId) {
  return playerCity().getResCapacityByResID(resId);
}
// Whether `addcount` more would exceed the maximum.
inline bool gIsMaxRes(ResourceId resId, double addcount, const Value& source = {}) {
  return playerCity().isMaxRes(resId, addcount, source);
}
inline double gGetDailyResLimit(ResourceId resId, const Value& source = {}) {
  return playerCity().getDailyResLimit(resId, source);
}
inline double gGetLeftDayMaxRes(ResourceId resId) { return playerCity().getLeftDayMaxRes(resId); }
inline double gGetLeftTotalMaxRes(ResourceId resId) {
  return playerCity().getLeftTotalMaxRes(resId);
}
// Asks how much another player can still receive. The answer is MESSAGE_MARKET_REQ_OTHERINFO_BACK.
inline Request gSendLeftCanGetResByUid(PlayerId uid) {
  return playerCity().sendLeftCanGetResByUid(uid);
}
inline void gUpdateCityPos(CityTile pos) { playerCity().updateCityPos(pos); }

inline void gConsumeArmyFood(double count) { playerCity().consumeArmyFood(count); }
inline cityBase::ResCalculate& gGetResCalculate() { return playerCity().resCalculate; }
inline double gGetArmyCostFood() { return gGetResCalculate().getArmyCostFood(); }
inline void gInitArmyCostFood() { gGetResCalculate().initArmyCostFood(); }

// The id under which a resource's protected amount is shown; any other id as it is.
Value VornDConverToSafeId(ResourceId resId);
