#include "app/state/player/vipCtrl.h"

#include <algorithm>

#include "app/common/rules/playerHooks.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/state/base/putOff.h"
#include "app/state/items/playerGoods.h"
#include "app/state/player/vipLocalData.h"

PLAYER_MODULE(vipCtrl);

vipCtrl::vipCtrl() : vip_(realm("vip")) {}

int vipCtrl::getCurrentVipLv() const { return vipLocalData::levelOfPoints(getCurrentVipPoint()); }
double vipCtrl::getCurrentVipPoint() const { return vip_["point"].num(); }

void vipCtrl::addPoints(double points) {
  const int formations = vipLocalData::getArmyCompileCount(getCurrentVipLv());
  vip_.set("point", getCurrentVipPoint() + points);
  if (vipLocalData::getArmyCompileCount(getCurrentVipLv()) != formations)
    announce("MESSAGE_ARMY_COMPILE_LIMIT_UPDATE");
  announce("MESSAGE_LORDVALUE_VIP");
}

double vipCtrl::activeSeconds() const {
  return std::max(0.0, vip_["activeUntil"].num() - serviceFunctions::systemTime());
}

void vipCtrl::addActiveTime(double seconds) {
  double from = std::max(vip_["activeUntil"].num(), serviceFunctions::systemTime());
  vip_.set("activeUntil", from + seconds);
  announce("MESSAGE_LORDVALUE_VIP");
}

Request vipCtrl::reqBuyActiveDay() {
  return putOff("vipCtrl.reqBuyActiveDay", [this] {
    if (!playerGoods::pay(gIDDef::GOLD, vipLocalData::kGoldOfDay))
      return refuse(gErrDef::Err_GOLD_NOT_REACH);
    addActiveTime(24 * 3600);
  });
}

std::string vipCtrl::getBtnTextAccordiToVipActived() const {
  return isCurrentVipActived() ? "vip_button_upgrade" : "vip_button_activate";
}

bool vipCtrl::getIsShowVipOnChat() const { return vip_["isShownOnChat"].isTrue(); }

std::optional<int> vipCtrl::getNextArmyCompileUnlockLv(int slotCount) const {
  for (int lv = VIP_MIN_LV; lv <= VIP_MAX_LV; ++lv)
    if (vipLocalData::getArmyCompileCount(lv) > slotCount) return lv;
  return {};
}

int vipCtrl::getPlayerVersion() const { return vip_["playerVersion"].integer(); }
int vipCtrl::getExclusiveCashGiftVersion(int lv) const { return vip_["giftVersion"].integer(); }

bool vipCtrl::isCurrentVipLvEnoughToClaimExclusiveGift(int lv) const {
  return getCurrentVipLv() >= lv;
}

bool vipCtrl::isVipExclusiveGiftHadBeenClaimed(int lv) const {
  return vip_["claimedGifts"].table().byId(lv).isTrue();
}

Request vipCtrl::requestBuyVipExclusiveGift(int lv) {
  return putOff("vipCtrl.requestBuyVipExclusiveGift", std::tie(lv), [this](int lv) {
    if (isVipExclusiveGiftHadBeenClaimed(lv)) return refuse(gErrDef::Err_HAVE_GETRWD);
    if (!isCurrentVipLvEnoughToClaimExclusiveGift(lv))
      return refuse(gErrDef::Err_CONDITION_NOT_REACH);
    auto price = vipLocalData::getExclusiveGiftPrice(lv, getPlayerVersion(),
                                                     getExclusiveCashGiftVersion(lv));
    if (!playerGoods::pay(gIDDef::GOLD, price.realPrice))
      return refuse(gErrDef::Err_GOLD_NOT_REACH);
    vip_["claimedGifts"].table().setById(lv, true);
    playerGoods::gainList(vipLocalData::getExclusiveGift(lv));
    answer("MESSAGE_LORDVALUE_VIP");
  });
}

// These gifts cost money, which the payment takes before the server hands them out.
Request vipCtrl::reqBuyVipRechargeGift(const Value& rechargeID) {
  return putOff("vipCtrl.reqBuyVipRechargeGift", std::tie(rechargeID),
                [this](const Value& rechargeID) { refuse(gErrDef::Err_BUY_GOOD_FAILED); });
}
