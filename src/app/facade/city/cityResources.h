// What lies in the stores of the player's city, whichever edition runs.
#pragma once

#include "app/state/city/cityBase.h"

inline double gGetResCount(const Value& resId) { return playerCity().getResCount(resId); }
inline double getResCount(const Value& resId) { return gGetResCount(resId); }
// What no enemy can take, and the rest, which may be sent to others.
inline double gGetSafeRes(const Value& resId) { return playerCity().getSafeRes(resId); }
inline double gGetNormalRes(const Value& resId) { return playerCity().getNormalRes(resId); }
inline double gGetResCapacityByResID(const Value& resId) {
  return playerCity().getResCapacityByResID(resId);
}
// Whether so much more is more than may be owned.
inline bool gIsMaxRes(const Value& resId, double addcount, const Value& source = {}) {
  return playerCity().isMaxRes(resId, addcount, source);
}
inline double gGetDailyResLimit(const Value& resId, const Value& source = {}) {
  return playerCity().getDailyResLimit(resId, source);
}
inline double gGetLeftDayMaxRes(const Value& resId) { return playerCity().getLeftDayMaxRes(resId); }
inline double gGetLeftTotalMaxRes(const Value& resId) {
  return playerCity().getLeftTotalMaxRes(resId);
}
// Asks how much another player can still receive: MESSAGE_MARKET_REQ_OTHERINFO_BACK.
inline Request gSendLeftCanGetResByUid(const Value& uid) {
  return playerCity().sendLeftCanGetResByUid(uid);
}
inline void gUpdateCityPos(CityTile pos) { playerCity().updateCityPos(pos); }

inline void gConsumeArmyFood(double count) { playerCity().consumeArmyFood(count); }
inline cityBase::ResCalculate& gGetResCalculate() { return playerCity().resCalculate; }
inline double gGetArmyCostFood() { return gGetResCalculate().getArmyCostFood(); }
inline void gInitArmyCostFood() { gGetResCalculate().initArmyCostFood(); }

// The id under which a resource's protected amount is shown; any other id as it is.
Value VornDConverToSafeId(const Value& resId);
