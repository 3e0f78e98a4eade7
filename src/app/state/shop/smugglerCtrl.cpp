#include "app/state/shop/smugglerCtrl.h"

#include <vector>

#include "app/common/rules/serviceFunctions.h"
#include "app/state/base/records.h"
#include "app/state/shop/merchanteRead.h"
#include "engine/system/digest.h"

PLAYER_MODULE(smugglerCtrl);

namespace {

constexpr double kStay = 20 * 3600, kAway = 4 * 3600;
constexpr int kOfEachType = 3;

Table state() { return records("merchant"); }

}  // namespace

bool smugglerCtrl::isBuyCurItem(const Value& shopItemID) const {
  return state()["bought"].table().byId(shopItemID).isTrue();
}

bool smugglerCtrl::isShenmiStoreOpen() const { return state()["isOpen"].isTrue(); }
double smugglerCtrl::getNextRefreshTime() const { return state()["nextTime"].num(); }
Table smugglerCtrl::getShopItemArray() const { return state()["goods"].table(); }
int smugglerCtrl::getFreeRefreshNum() const { return state()["free"].integer(); }
int smugglerCtrl::getPayRefreshNum() const { return state()["paid"].integer(); }

void smugglerCtrl::setOpen(bool isOpen, std::optional<double> since) {
  state().set("isOpen", isOpen);
  state().set("nextTime",
              since.value_or(serviceFunctions::systemTime()) + (isOpen ? kStay : kAway));
  if (isOpen) {
    state().set("free", 0);
    state().set("paid", 0);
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
  state().set("goods", chosen);
  state().set("bought", Table());
}

Request smugglerCtrl::reqRefreshItem() { return ask("smugglerCtrl.reqRefreshItem"); }
Request smugglerCtrl::reqBuyItem(const Value& shopItemID) {
  return ask("smugglerCtrl.reqBuyItem", {shopItemID});
}
