// The travelling merchant: he comes and goes, and sells each of his goods once a visit.

#include <algorithm>

#include "app/constdef/gameIDDef.h"
#include "app/realm/base/rule.h"
#include "app/state/items/playerGoods.h"
#include "app/state/shop/merchanteRead.h"
#include "app/state/shop/smugglerCtrl.h"

namespace {

const FeatureEntry<Clockwork> visits({[](double, double now) {
  smugglerCtrl& merchant = module<smugglerCtrl>();
  while (merchant.getNextRefreshTime() <= now)
    merchant.setOpen(!merchant.isShenmiStoreOpen(), merchant.getNextRefreshTime());
}});

const Rule bringOthers("smugglerCtrl.reqRefreshItem", []() -> Answer {
  smugglerCtrl& merchant = module<smugglerCtrl>();
  const bool isFree = merchant.getFreeRefreshNum() < merchanteRead::getRefreshFreeTimes();
  if (!merchant.isShenmiStoreOpen() ||
      merchant.getTotalRefreshNum() >= merchanteRead::getTotalRefreshTimes())
    return refusal(gErrDef::Err_CONDITION_NOT_REACH);
  if (!isFree &&
      !playerGoods::pay(gIDDef::GOLD, merchanteRead::getRefreshCost(merchant.getPayRefreshNum())))
    return refusal(gErrDef::Err_GOLD_NOT_REACH);
  const char* count = isFree ? "free" : "paid";
  records("merchant").set(count, records("merchant")[count].num() + 1);
  merchant.bringGoods();
  return {"MESSAGE_STORES_ALLREFRESH"};
});

const Rule buy("smugglerCtrl.reqBuyItem", [](const Value& shopItemID) -> Answer {
  const smugglerCtrl& merchant = module<smugglerCtrl>();
  const bool isOffered =
      std::ranges::any_of(merchant.getShopItemArray().values(),
                          [&](const Value& id) { return id.num() == shopItemID.num(); });
  const Table good = merchanteRead::getItemInfo(shopItemID);
  if (!merchant.isShenmiStoreOpen() || !isOffered || merchant.isBuyCurItem(shopItemID))
    return refusal(gErrDef::Err_CONDITION_NOT_REACH);
  if (!playerGoods::pay(good["pricetype"], good["price"].num()))
    return refusal(gErrDef::Err_GOLD_NOT_REACH);
  playerGoods::gain(good["itemId"], good["itemNum"].num());
  records("merchant")["bought"].table().setById(shopItemID, true);
  return {"MESSAGE_STORES_PURCHASE", {{"shopItemID", shopItemID}}};
});

}  // namespace
