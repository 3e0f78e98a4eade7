/*
 * Works out the player's VIP level, remaining VIP time and gifts from the "vip" records. The level
 * follows from the points through vipLocalData at each call, so it can't lag behind them. Level
 * and time are independent: when the time runs out the level stays, and only isCurrentVipActived
 * changes.
 */
#include "app/state/player/vipCtrl.h"

#include <algorithm>

#include "app/common/rules/playerHooks.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/state/base/records.h"
#include "app/state/player/ownUid.h"
#include "app/state/player/vipLocalData.h"

PLAYER_MODULE(vipCtrl);

static Table vip() { return records("vip"); }

int vipCtrl::getCurrentVipLv() const { return vipLocalData::levelOfPoints(getCurrentVipPoint()); }
double vipCtrl::getCurrentVipPoint() const { return vip()["point"].num(); }

double vipCtrl::activeSeconds() const {
  // An end that has passed gives 0, not a negative time.
  return std::max(0.0, vip()["activeUntil"].num() - serviceFunctions::systemTime());
}

bool vipCtrl::getIsShowVipOnChat() const { return vip()["isShownOnChat"].isTrue(); }

std::optional<int> vipCtrl::getNextArmyCompileUnlockLv(int slotCount) const {
  // Levels are tried from the lowest up, so the first hit is the lowest level that allows enough.
  for (int lv = VIP_MIN_LV; lv <= VIP_MAX_LV; ++lv)
    if (vipLocalData::getArmyCompileCount(lv) > slotCount) return lv;
  return {};
}

int vipCtrl::getPlayerVersion() const { return vip()["playerVersion"].integer(); }
int vipCtrl::getExclusiveCashGiftVersion(int lv) const { return vip()["giftVersion"].integer(); }

bool vipCtrl::isCurrentVipLvEnoughToClaimExclusiveGift(int lv) const {
  return getCurrentVipLv() >= lv;
}

bool vipCtrl::isVipExclusiveGiftHadBeenClaimed(int lv) const {
  return vip()["claimedGifts"].table().byId(lv).isTrue();
}

// The badges of other players depend on the level of their castle. Some players have none.
int vipBadgeOf(const PlayerInfo& lord) {
  // The player's own badge needs both running VIP time and the setting that shows it.
  if (lord.uid() == ownUid()) {
    const vipCtrl& vip = module<vipCtrl>();
    return vip.isCurrentVipActived() && vip.getIsShowVipOnChat() ? vip.getCurrentVipLv() : 0;
  }
  // A uid divisible by 3 gets no badge. For the others, castle level 25 gives 12 - 2 = 10, and
  // level 5 gives 2 - 2 = 0, which is raised to 1.
  return lord.uid() % 3 == 0 ? 0 : std::clamp(lord.cityLevel() / 2 - 2, 1, 12);
}
