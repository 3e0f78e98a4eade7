// The configuration of the VIP levels.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/base/value.h"

namespace vipLocalData {

int levelOfPoints(double points);
double pointsOfLevel(int lv);
// How many troop formations a level allows.
int getArmyCompileCount(int lv);
int getMarchCount(int lv);  // marches that a level adds
bool hasSecondBuilder(int lv);
int getSecondBuilderLv();
double getFreeTime(int lv);  // work with at most this many seconds left can be finished for free
inline constexpr double kGoldOfDay = 100;  // price of a day of VIP time

struct Price {
  double oldPrice = 0, realPrice = 0;
};
Price getExclusiveGiftPrice(int lv, int playerVersion, int giftVersion);
Table getExclusiveGift(int lv);                  // id, count, id, count, …
Table getCashGiftInfo(int lv, int giftVersion);  // {rechargeID}
std::string getVipChatSprite(int vipLv);
// The badge of a level, and in the second edition the pictures of its digits.
std::string getVipSprite(int lv);
std::vector<std::string> getVipSpriteZYM(int lv);
double transPointVip2Svip(double points);

}  // namespace vipLocalData
