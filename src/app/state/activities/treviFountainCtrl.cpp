#include "app/state/activities/treviFountainCtrl.h"

#include <algorithm>
#include <cmath>

#include "app/common/rules/serviceFunctions.h"
#include "app/common/rules/wholeAmounts.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/city/zym_buildDef.h"
#include "app/constdef/edition.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/state/base/records.h"
#include "app/state/city/cityBase.h"
#include "app/state/city/cityltCtrl.h"
#include "app/state/schedule/activityShowCtrl.h"

PLAYER_MODULE(treviFountainCtrl);

namespace {

constexpr double kFreeADay = 5;
constexpr double kFestivalShare = 0.2;

Table fountain() { return records("fountain"); }

}  // namespace

int treviFountainCtrl::building() {
  return gzym() ? ZYM_BUILDID::WISH_FOUNTAIN : BUILDID::WISHING_WELL;
}

// The factor by which the building's level raises the amounts that wishes bring.
static double growthOfWell() {
  constexpr double kUsual = 12000;
  const int bid = treviFountainCtrl::building();
  const int level = playerCity().getBuildMaxLv(bid);
  return cityltCtrl::buildLvInfo(bid, level, "capacity").num(kUsual) / kUsual;
}

// Returns today's wishes and payments. Each day starts with low prices and `kFreeADay` free wishes.
// Free wishes that the player got for coins don't expire.
treviFountainCtrl::Today treviFountainCtrl::getToday() const {
  const Table last = fountain();
  const double free = last["free"].num();
  // Older saved games have no `ofCoins`: all free wishes beyond the daily ones came from coins.
  const double ofCoins = last["ofCoins"].num(std::max(0.0, free - kFreeADay));
  if (!serviceFunctions::isSameDayByServerTimeZone(last["day"].num()))
    return {.free = kFreeADay + ofCoins, .ofCoins = ofCoins};
  return {free, last["paid"].num(), last["wishes"].num(), ofCoins};
}

Table treviFountainCtrl::getTreviFountainData() const {
  const bool isFestival =
      module<activityShowCtrl>().isActivityOpen(gActivityTimeActivityID::BUMPER_TREVIFOUNTAIN);
  const Today today = getToday();
  // `kGold`, the price of the day's first paid wishes, is close to that of the coin that buys a
  // free wish.
  constexpr double kGold = 40, kMoreGold = 2, kAtOnePrice = 5;
  const double gold = kGold + kMoreGold * std::floor(today.paid / kAtOnePrice);
  Table wells;
  for (const Table::Entry& e : fountain()["wells"].table()) {
    const double amount = wholeBelow(e.value.num() * growthOfWell()),
                 bonus = isFestival ? std::floor(amount * kFestivalShare) : 0;
    wells.set(e.key, Table{{"otherTotal", amount},
                           {"actTotal", bonus},
                           {"resTotal", amount + bonus},
                           {"gold", gold}});
  }
  return {{"multipleResource", wells}, {"multipleTimes", today.free}};
}

double treviFountainCtrl::getTodayAllFindRewardCount() const { return getToday().wishes; }

bool treviFountainCtrl::isBewitched(long long uid) const {
  return fountain()["bewitched"].table().byId(uid).num() > serviceFunctions::systemTime();
}
