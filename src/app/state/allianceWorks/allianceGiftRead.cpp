#include "app/state/allianceWorks/allianceGiftRead.h"

#include "app/state/base/configTable.h"

namespace {

const ConfigTable gifts("allianceGift");
const ConfigTable levels("allianceGiftLevel");

}  // namespace

AllianceGiftData allianceGiftRead::getGiftData(const Value& dropId) { return gifts.row(dropId); }
double allianceGiftRead::getExpLimitByLv(int lv) { return levels.value(lv, "exp").num(); }
double allianceGiftRead::getHonerLimitById(int lv) { return levels.value(lv, "honour").num(); }
bool allianceGiftRead::isMaxLv(int lv) { return !levels.has(lv + 1); }
int allianceGiftRead::getHonerDropIdByLv(int lv) {
  return levels.value(lv, "honourGift").integer();
}
AllianceGiftData allianceGiftRead::getHonerGiftDataByLv(int lv) {
  return getGiftData(getHonerDropIdByLv(lv));
}
