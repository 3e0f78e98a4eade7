// Dresses for the castle, one by one or as a cart.

#include "app/constdef/gameIDDef.h"
#include "app/realm/base/rule.h"
#include "app/realm/dress/wardrobe.h"
#include "app/realm/shared/goods.h"
#include "app/realm/shared/hasChanged.h"
#include "app/state/base/configTable.h"
#include "app/state/dress/dressCtrl.h"
#include "app/state/dress/dressltCtrl.h"
#include "app/state/shop/dressShopltCtrl.h"

namespace {

const ConfigTable dresses("dressShop");

// Nobody pays again for what an order before has brought him for ever.
double priceOf(ShopItemId shopItemID, double count) {
  const Value dress = dresses.value(shopItemID, "dressId");
  if (dressltCtrl::isForever(dress) && module<dressCtrl>().ownDress(dress)) return 0;
  return dressShopltCtrl::getCurrentPrice(shopItemID).num() * count;
}

// Whether one of them has come since the player ordered: he had ordered it in another way before.
bool hasCome(const Table& lasting) {
  for (const Table::Entry& e : lasting) {
    const Value dress = dresses.value(e.key, "dressId");
    if (!dressltCtrl::isForever(dress) && module<dressCtrl>().lastsFor(dress) > e.value.num() + 1)
      return true;
  }
  return false;
}

// A sale may have ended since the price was shown.
std::string_view pay(double gold, double shown, const Table& lasting) {
  if (gold > shown || hasCome(lasting)) return kHasChanged;
  return playerGoods::pay(gIDDef::GOLD, gold) ? gErrDef::Err_None : gErrDef::Err_GOLD_NOT_REACH;
}

void bring(ShopItemId shopItemID, double count, bool andWear) {
  wardrobe::gain(dresses.value(shopItemID, "dressId").integer(), count, andWear);
  records("shop")["cart"].table().setById(shopItemID, {});
}

const Rule putIntoCart("shopCtrl.putIntoCart", [](int shopItemID, bool isWanted) -> Answer {
  if (!dresses.has(shopItemID)) return refusal(gErrDef::Err_ILLEGAL_PARAMS);
  records("shop")["cart"].table().setById(shopItemID, isWanted ? Value(true) : Value());
  return {"MESSAGE_ITEM_CASTLE_CART_CHANGE"};
});

const Rule buyOne("shopCtrl.buyInDressShop",
                  [](ShopItemId shopItemID, double count, bool andWear, double shown,
                     const Table& lasting) -> Answer {
                    if (!dressShopltCtrl::inSale(shopItemID) || count < 1)
                      return refusal(gErrDef::Err_ILLEGAL_PARAMS);
                    const std::string_view error = pay(priceOf(shopItemID, count), shown, lasting);
                    if (error != gErrDef::Err_None) return refusal(error);
                    bring(shopItemID, count, andWear);
                    return {"MESSAGE_ITEM_CASTLE_CART_CHANGE"};
                  });

// All or nothing: a cart that the player can't pay stays as it is.
const Rule buyCart("shopCtrl.buyInDressShoppingCart",
                   [](const Table& counts, double shown, const Table& lasting) -> Answer {
                     double gold = 0;
                     for (const Table::Entry& e : counts) {
                       if (!dressShopltCtrl::inSale(e.key) || e.value.num() < 1)
                         return refusal(gErrDef::Err_ILLEGAL_PARAMS);
                       gold += priceOf(e.key, e.value.num());
                     }
                     const std::string_view error = pay(gold, shown, lasting);
                     if (error != gErrDef::Err_None) return refusal(error);
                     for (const Table::Entry& e : counts) bring(e.key, e.value.num(), false);
                     return {"MESSAGE_ITEM_CASTLE_CART_CHANGE"};
                   });

}  // namespace
