/*
 * Reads the "vip" configuration, which has a row for each level, and builds the names of the badge
 * pictures. The functions know nothing of the player: callers pass in the level, which
 * levelOfPoints finds from the points.
 */
#include "app/state/player/vipLocalData.h"

#include <algorithm>

#include "app/constdef/constValue.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/state/base/configTable.h"

namespace {

const ConfigTable levels("vip");

}  // namespace

int vipLocalData::levelOfPoints(double points) {
  // Climbs while the next level's points are reached and stops at the first that isn't, so the
  // points must rise with the level. Too few points for any step give VIP_MIN_LV.
  int lv = VIP_MIN_LV;
  while (lv < VIP_MAX_LV && pointsOfLevel(lv + 1) <= points) ++lv;
  return lv;
}

double vipLocalData::pointsOfLevel(int lv) { return levels.value(lv, "points").num(); }

int vipLocalData::getArmyCompileCount(int lv) { return levels.value(lv, "armyCompile").integer(); }
int vipLocalData::getMarchCount(int lv) { return levels.value(lv, "marches").integer(); }
bool vipLocalData::hasSecondBuilder(int lv) { return levels.value(lv, "builder").isTrue(); }
int vipLocalData::getSecondBuilderLv() {
  // Finds the lowest level with a second builder. VIP_MAX_LV itself isn't tested: it is the answer
  // when no lower level has one.
  int lv = VIP_MIN_LV;
  while (lv < VIP_MAX_LV && !hasSecondBuilder(lv)) ++lv;
  return lv;
}
double vipLocalData::getFreeTime(int lv) {
  // The table holds minutes and the result is in seconds, so a value of 5 adds 300.
  return gConstValue::BUILD_FREE_SPEEDUP_TIME + levels.value(lv, "freeMinutes").num() * 60;
}

vipLocalData::Price vipLocalData::getExclusiveGiftPrice(int lv, int playerVersion,
                                                        int giftVersion) {
  Table row = levels.row(lv);
  return {row["giftOldPrice"].num(), row["giftPrice"].num()};
}

Table vipLocalData::getExclusiveGift(int lv) { return levels.value(lv, "gift").table(); }

Table vipLocalData::getCashGiftInfo(int lv, int giftVersion) {
  return {{"rechargeID", levels.value(lv, "rechargeID")}};
}

std::string vipLocalData::getVipChatSprite(int vipLv) {
  // A level outside the range gets the picture of the nearest valid level. getVipSprite uses its
  // level as it is.
  int lv = std::clamp(vipLv, VIP_MIN_LV, VIP_MAX_LV);
  return "icon_vip_" + std::to_string(lv) + ".png";
}

std::string vipLocalData::getVipSprite(int lv) { return "vip_lv_" + std::to_string(lv) + ".png"; }

std::vector<std::string> vipLocalData::getVipSpriteZYM(int lv) {
  std::vector<std::string> digits;
  // One picture for each digit, in reading order: 12 gives "zym_vip_num_1.png", then
  // "zym_vip_num_2.png".
  for (char digit : std::to_string(lv))
    digits.push_back(std::string("zym_vip_num_") + digit + ".png");
  return digits;
}

// VIP and SVIP levels need the same points.
double vipLocalData::transPointVip2Svip(double points) { return points; }
