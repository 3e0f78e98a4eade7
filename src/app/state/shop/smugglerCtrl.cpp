#include "app/state/shop/smugglerCtrl.h"

#include <algorithm>
#include <vector>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/gameIDDef.h"
#include "app/state/base/putOff.h"
#include "app/state/items/playerGoods.h"
#include "app/state/shop/merchanteRead.h"
#include "engine/system/digest.h"

PLAYER_MODULE(smugglerCtrl);

namespace {

constexpr double kStay = 20 * 3600, kAway = 4 * 3600;
constexpr int kOfEachType = 3;

}  // namespace

smugglerCtrl::smugglerCtrl() : state_(realm("merchant")) {
  timer_ = Scheduler::main().every(1, [this](double) {
    if (serviceFunctions::systemTime() >= getNextRefreshTime()) setOpen(!isShenmiStoreOpen());
  });
}

smugglerCtrl::~smugglerCtrl() { Scheduler::main().cancel(timer_); }

bool smugglerCtrl::isBuyCurItem(const Value& shopItemID) const {
  return state_["bought"].table().byId(shopItemID).isTrue();
}

void smugglerCtrl::setOpen(bool isOpen) {
  state_.set("isOpen", isOpen);
  state_.set("nextTime", serviceFunctions::systemTime() + (isOpen ? kStay : kAway));
  if (isOpen) {
    state_.set("free", 0);
    state_.set("paid", 0);
    bringGoods();
  }
  announce("MESSAGE_STORES_ALLREFRESH");
}

void smugglerCtrl::bringGoods() {
  Table chosen;
  const Table byType = merchanteRead::getItemsList(merchanteRead::getItemIds());
  for (int type = 1; type <= merchanteRead::kTypes; ++type) {
    std::vector<Value> ids = byType[type].table().values();
    for (int i = 0; i < kOfEachType && !ids.empty(); ++i) {
      const auto picked = ids.begin() + long(Random::whole(0, double(ids.size() - 1)));
      chosen.push(*picked);
      ids.erase(picked);
    }
  }
  state_.set("goods", chosen);
  state_.set("bought", Table());
}

Request smugglerCtrl::reqRefreshItem() {
  return putOff("smugglerCtrl.reqRefreshItem", [this] {
    const bool isFree = getFreeRefreshNum() < merchanteRead::getRefreshFreeTimes();
    if (!isShenmiStoreOpen() || getTotalRefreshNum() >= merchanteRead::getTotalRefreshTimes())
      return refuse(gErrDef::Err_CONDITION_NOT_REACH);
    if (!isFree &&
        !playerGoods::pay(gIDDef::GOLD, merchanteRead::getRefreshCost(getPayRefreshNum())))
      return refuse(gErrDef::Err_GOLD_NOT_REACH);
    const char* count = isFree ? "free" : "paid";
    state_.set(count, state_[count].num() + 1);
    bringGoods();
    answer("MESSAGE_STORES_ALLREFRESH");
  });
}

Request smugglerCtrl::reqBuyItem(const Value& shopItemID) {
  return putOff("smugglerCtrl.reqBuyItem", std::tie(shopItemID), [this](const Value& shopItemID) {
    const std::vector<Value> goods = getShopItemArray().values();
    const bool isOffered =
        std::ranges::any_of(goods, [&](const Value& id) { return id.num() == shopItemID.num(); });
    const Table good = merchanteRead::getItemInfo(shopItemID);
    if (!isShenmiStoreOpen() || !isOffered || isBuyCurItem(shopItemID))
      return refuse(gErrDef::Err_CONDITION_NOT_REACH);
    if (!playerGoods::pay(good["pricetype"], good["price"].num()))
      return refuse(gErrDef::Err_GOLD_NOT_REACH);
    playerGoods::gain(good["itemId"], good["itemNum"].num());
    state_["bought"].table().setById(shopItemID, true);
    answer("MESSAGE_STORES_PURCHASE", {{"shopItemID", shopItemID}});
  });
}
