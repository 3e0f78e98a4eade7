// VIP time, and the gift of each level.

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/gameIDDef.h"
#include "app/realm/base/rule.h"
#include "app/realm/shared/goods.h"
#include "app/state/player/vipCtrl.h"
#include "app/state/player/vipLocalData.h"

namespace {

const Rule buyDay(vipCtrl::reqBuyActiveDay, []() -> Answer {
  if (!playerGoods::pay(gIDDef::GOLD, vipLocalData::kGoldOfDay))
    return refusal(gErrDef::Err_GOLD_NOT_REACH);
  constexpr double kDay = 24 * 3600;  // added to the VIP time that is left
  records("vip").set("activeUntil",
                     serviceFunctions::systemTime() + module<vipCtrl>().activeSeconds() + kDay);
  return {"MESSAGE_LORDVALUE_VIP"};
});

const FeatureEntry<Clockwork> ends({[](double before, double now) {
  const double end = records("vip")["activeUntil"].num();
  if (end > before && end <= now) push("MESSAGE_LORDVALUE_VIP");
}});

const Rule buyGift(vipCtrl::requestBuyVipExclusiveGift, [](int lv) -> Answer {
  const vipCtrl& vip = module<vipCtrl>();
  if (vip.isVipExclusiveGiftHadBeenClaimed(lv)) return refusal(gErrDef::Err_HAVE_GETRWD);
  if (!vip.isCurrentVipLvEnoughToClaimExclusiveGift(lv))
    return refusal(gErrDef::Err_CONDITION_NOT_REACH);
  const auto price = vipLocalData::getExclusiveGiftPrice(lv, vip.getPlayerVersion(),
                                                         vip.getExclusiveCashGiftVersion(lv));
  if (!playerGoods::pay(gIDDef::GOLD, price.realPrice)) return refusal(gErrDef::Err_GOLD_NOT_REACH);
  records("vip")["claimedGifts"].table().setById(lv, true);
  playerGoods::gainList(vipLocalData::getExclusiveGift(lv));
  return {"MESSAGE_LORDVALUE_VIP"};
});

// These gifts cost money, so they are only handed out after a payment, not on request.
const Rule buyForMoney(vipCtrl::reqBuyVipRechargeGift,
                       [](PackId) { return refusal(gErrDef::Err_BUY_GOOD_FAILED); });

}  // namespace
