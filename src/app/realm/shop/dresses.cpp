// Dresses for the castle, bought one by one or as a cart, and lower prices during a festival.

#include <cmath>
#include <iterator>
#include <map>
#include <vector>

#include "app/constdef/activityDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/dressDef.h"
#include "app/realm/base/rule.h"
#include "app/realm/dress/wardrobe.h"
#include "app/realm/shared/goods.h"
#include "app/realm/shared/hasChanged.h"
#include "app/state/base/configTable.h"
#include "app/state/dress/dressCtrl.h"
#include "app/state/dress/dressltCtrl.h"
#include "app/state/schedule/activityShowCtrl.h"
#include "app/state/shop/dressShopltCtrl.h"
#include "app/state/shop/shopCtrl.h"
#include "engine/system/digest.h"

namespace {

const ConfigTable dresses("dressShop");

// Returns the price of `count` dresses, or 0 for a dress that an earlier order has brought for
// ever, because the player doesn't pay for it again.
double priceOf(ShopItemId shopItemID, double count) {
  const Value dress = dresses.value(shopItemID, "dressId");
  if (dressltCtrl::isForever(dress) && module<dressCtrl>().ownDress(dress)) return 0;
  return dressShopltCtrl::getCurrentPrice(shopItemID).num() * count;
}

// Whether an earlier order has brought one of the dresses since the player placed this order.
// `lasting` holds for how many seconds the player owned each dress when placing it.
bool hasCome(const Table& lasting) {
  for (const Table::Entry& e : lasting) {
    const Value dress = dresses.value(e.key, "dressId");
    if (!dressltCtrl::isForever(dress) && module<dressCtrl>().lastsFor(dress) > e.value.num() + 1)
      return true;
  }
  return false;
}

// Refuses if the price is higher than the one `shown`, for instance because a sale has ended.
std::string_view pay(double gold, double shown, const Table& lasting) {
  if (gold > shown || hasCome(lasting)) return kHasChanged;
  return playerGoods::pay(gIDDef::GOLD, gold) ? gErrDef::Err_None : gErrDef::Err_GOLD_NOT_REACH;
}

void bring(ShopItemId shopItemID, double count, bool andWear) {
  wardrobe::gain(dresses.value(shopItemID, "dressId").integer(), count, andWear);
  records("shop")["cart"].table().setById(shopItemID, {});
}

const Rule putIntoCart(shopCtrl::putIntoCart, [](ShopItemId shopItemID, bool isWanted) -> Answer {
  if (!dresses.has(shopItemID)) return refusal(gErrDef::Err_ILLEGAL_PARAMS);
  records("shop")["cart"].table().setById(shopItemID, isWanted ? Value(true) : Value());
  return {"MESSAGE_ITEM_CASTLE_CART_CHANGE"};
});

const Rule buyOne(shopCtrl::buyDress,
                  [](ShopItemId shopItemID, double count, bool andWear, double shown,
                     const Table& lasting) -> Answer {
                    if (!dressShopltCtrl::inSale(shopItemID) || count < 1)
                      return refusal(gErrDef::Err_ILLEGAL_PARAMS);
                    const std::string_view error = pay(priceOf(shopItemID, count), shown, lasting);
                    if (error != gErrDef::Err_None) return refusal(error);
                    bring(shopItemID, count, andWear);
                    return {"MESSAGE_ITEM_CASTLE_CART_CHANGE"};
                  });

// All or nothing: a cart that the player can't pay for stays as it is.
const Rule buyCart(shopCtrl::buyCart,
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

constexpr int kFestival = gACtivityCenterUIEnum::GORGEOUS_CASTLE_ACTIVITY, kLooksInFestival = 3;

// Reduces the price of some looks that the player doesn't own for ever yet, in every duration,
// until the festival ends.
void reduce(double endTime) {
  std::map<int, std::vector<ShopItemId>> looks;
  for (const Table::Entry& e : dresses.rows()) {
    const Value id = parseNumber(e.key.text()), dress = e.value["dressId"];
    if (dressShopltCtrl::inSale(id) && dressltCtrl::getDressType(dress) == gDressType::CASTLE &&
        !module<dressCtrl>().ownsForEver(dress))
      looks[dressltCtrl::skinOf(dress)].push_back(id);
  }
  for (int i = 0; i < kLooksInFestival && !looks.empty(); ++i) {
    const auto look = std::next(looks.begin(), long(Random::whole(0, double(looks.size() - 1))));
    for (const ShopItemId& id : look->second)
      records("shop")["dressSales"].table().setById(
          id, Table{{"gold", std::floor(dresses.value(id, "price").num() * 0.7)},
                    {"endTime", endTime}});
    looks.erase(look);
  }
}

const FeatureEntry<Clockwork> festivals({[](double, double) {
  const activityShowCtrl& schedule = module<activityShowCtrl>();
  const int opening = schedule.getOpenCountById(kFestival);
  if (!schedule.isActivityOpen(kFestival) || records("shop")["festival"] == opening) return;
  records("shop").set("festival", opening);
  reduce(schedule.getTimeInfoByID(kFestival)->getFinishTime());
  push("MESSAGE_ITEM_CASTLE_DRESS_CHANGE");
}});

}  // namespace
