// The travelling merchant: he comes and goes, and sells each of his goods once a visit.

#include <algorithm>
#include <vector>

#include "app/common/rules/serviceFunctions.h"
#include "app/common/tables/keyedTables.h"
#include "app/constdef/gameIDDef.h"
#include "app/realm/base/rule.h"
#include "app/realm/shared/goods.h"
#include "app/realm/shared/hasChanged.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/base/passedEnds.h"
#include "app/state/overall/publicRead.h"
#include "app/state/shop/merchanteRead.h"
#include "app/state/shop/smugglerCtrl.h"
#include "engine/system/digest.h"

namespace merchant {
// Opens the merchant's shop with new goods, or closes it. The shop stays open or closed for the
// usual time, counted from `since` or from now.
void setOpen(bool isOpen, std::optional<double> since = {});
}  // namespace merchant
READER_OPERATION(merchant, setOpen);  // called by the screens' samples

namespace {

constexpr double kStay = 20 * 3600, kAway = 4 * 3600;
constexpr int kOfEachType = 3;

Table state() { return records("merchant"); }

// Some goods cost no gold and are bought with a single tap, so none are offered for which the
// player's castle is too low.
bool isTooEarly(const Value& id) {
  return publicRead::checkLevelCondition(merchanteRead::getItemInfo(id)["itemId"]);
}

// Chooses goods that the player hasn't just seen, as long as there are any.
void bringGoods() {
  const Table shown = state()["goods"].table();
  Table chosen;
  const Table byType = merchanteRead::getItemsList(merchanteRead::getItemIds());
  for (int type = 1; type <= merchanteRead::kTypes; ++type) {
    std::vector<Value> ids = byType[type].table().values();
    std::erase_if(ids, isTooEarly);
    const auto isFresh = [&](const Value& id) { return !VornDisInList(id, shown); };
    std::ptrdiff_t fresh = std::partition(ids.begin(), ids.end(), isFresh) - ids.begin();
    for (int i = 0; i < kOfEachType && !ids.empty(); ++i) {
      const std::ptrdiff_t among = fresh > 0 ? fresh-- : std::ssize(ids);
      const auto picked = ids.begin() + std::ptrdiff_t(Random::whole(0, double(among - 1)));
      chosen.push(*picked);
      ids.erase(picked);
    }
  }
  state().set("goods", chosen);
  state().set("bought", Table());
}

const FeatureEntry<Clockwork> visits({[](double, double now) {
  const smugglerCtrl& visitor = module<smugglerCtrl>();
  for (PassedEnds passed(now); passed.take(visitor.getNextRefreshTime());)
    merchant::setOpen(!visitor.isShenmiStoreOpen(), passed.time());
}});

const Rule bringOthers(smugglerCtrl::reqRefreshItem, []() -> Answer {
  const smugglerCtrl& merchant = module<smugglerCtrl>();
  const bool isFree = merchant.getFreeRefreshNum() < merchanteRead::getRefreshFreeTimes();
  if (!merchant.isShenmiStoreOpen() ||
      merchant.getTotalRefreshNum() >= merchanteRead::getTotalRefreshTimes())
    return refusal(kHasChanged);
  if (!isFree &&
      !playerGoods::pay(gIDDef::GOLD, merchanteRead::getRefreshCost(merchant.getPayRefreshNum())))
    return refusal(gErrDef::Err_GOLD_NOT_REACH);
  const char* count = isFree ? "free" : "paid";
  state().set(count, state()[count].num() + 1);
  bringGoods();
  return {"MESSAGE_STORES_ALLREFRESH"};
});

const Rule buy(smugglerCtrl::reqBuyItem, [](ShopItemId shopItemID) -> Answer {
  const smugglerCtrl& merchant = module<smugglerCtrl>();
  const bool isOffered =
      std::ranges::any_of(merchant.getShopItemArray().values(),
                          [&](const Value& id) { return id.num() == shopItemID.num(); });
  const Table good = merchanteRead::getItemInfo(shopItemID);
  if (!merchant.isShenmiStoreOpen() || !isOffered || merchant.isBuyCurItem(shopItemID))
    return refusal(kHasChanged);
  if (!playerGoods::pay(good["pricetype"], good["price"].num()))
    return refusal(good["pricetype"] == gIDDef::GOLD ? gErrDef::Err_GOLD_NOT_REACH
                                                     : gErrDef::Err_RESOUCH_NOT_REACH);
  playerGoods::gain(good["itemId"], good["itemNum"].num());
  state()["bought"].table().setById(shopItemID, true);
  return {"MESSAGE_STORES_PURCHASE", {{"shopItemID", shopItemID}}};
});

}  // namespace

void merchant::setOpen(bool isOpen, std::optional<double> since) {
  state().set("isOpen", isOpen);
  state().set("nextTime",
              since.value_or(serviceFunctions::systemTime()) + (isOpen ? kStay : kAway));
  if (isOpen) {
    state().set("free", 0);
    state().set("paid", 0);
    bringGoods();
  }
  push("MESSAGE_STORES_ALLREFRESH");
}
