/*
 * Collects what items cost in gold in several shops and by their effects, then uses this to tell
 * what one gold's worth of goods costs in other currencies. allForGold gathers the prices per
 * piece, worthOf picks a usual one among them, and pricesForOthers divides each foreign price by
 * that worth. worthOf gathers its prices at its first call and keeps them for the rest of the
 * process, while pricesForGold goes through the shops again at each call.
 */
#include "lord/prices.h"

#include <algorithm>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/constValue.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/state/activities/treviFountainCtrl.h"
#include "app/state/base/configTable.h"
#include "app/state/city/buildLogic.h"
#include "app/state/companions/beautyltCtrl.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/shop/merchanteRead.h"
#include "app/state/shop/shopltCtrl.h"

namespace {

// What the effect of an item costs in gold without the item, or 0.
double priceOfEffect(int id) {
  constexpr int kWishCoin = 500301;
  // The loop returns at its first entry, so a single well sets the price. Without wells, the coin
  // is priced like other items.
  if (id == kWishCoin)
    for (const Table::Entry& well :
         module<treviFountainCtrl>().getTreviFountainData()["multipleResource"].table())
      return well.value["gold"].num();
  const Value result = backpackltCtrl::getResult(id);
  // The price grows with the time granted: half of OPEN_BUILD_CHARGE_QUEUE_TIME is worth half the
  // gold.
  if (backpackltCtrl::getResultType(id) == gItemEffectDef::ADD_BUILD_QUEUE)
    return gConstValue::OPEN_BUILD_CHARGE_QUEUE_GOLD * result[1].num() /
           gConstValue::OPEN_BUILD_CHARGE_QUEUE_TIME;
  if (const double seconds = buildLogic::speedUpSeconds(id))
    return serviceFunctions::timeConvertToGold(seconds);
  const Value held = result[1];
  // Relies on the ids from FOOD to STEEL being an unbroken range of resources. An item that holds
  // anything else is worth 0 here.
  const bool isResource = backpackltCtrl::getResultType(id) == gItemEffectDef::ITEM &&
                          held["id"].num() >= gIDDef::FOOD && held["id"].num() <= gIDDef::STEEL;
  return isResource ? serviceFunctions::resConvertToGold(held["id"], held["count"].num()) : 0;
}

std::map<int, std::vector<double>> allForGold() {
  std::map<int, std::vector<double>> prices;
  for (const Value& id : shopltCtrl::ids().values()) {
    const ShopItem item = *shopltCtrl::getShopItem(id);
    const bool isSale = item.list() == shopltCtrl::kDiscountList;
    // Prices are kept per piece: 10 pieces for 50 gold add 5. A number of 0 counts as one piece.
    if (item.currencyType() == gIDDef::GOLD)
      prices[item.id()].push_back((isSale ? item.discountPrice() : item.price()) /
                                  std::max(1, item.number()));
  }
  static const ConfigTable treasures("dailyTreasure");
  for (const Table::Entry& place : treasures.rows())
    for (const Value& offer : place.value["offers"].table().values())
      prices[offer["item"].integer()].push_back(offer["offPrice"].num() / offer["num"].num());
  for (const Value& id : merchanteRead::getItemIds().values())
    if (const Table good = merchanteRead::getItemInfo(id); good["pricetype"] == gIDDef::GOLD)
      prices[good["itemId"].integer()].push_back(good["price"].num() / good["itemNum"].num());
  for (const Value& id : beautyltCtrl::tributeIds().values())
    if (const BeautyTribute good = beautyltCtrl::getTributeData(id); good.costId() == gIDDef::GOLD)
      prices[good.itemId()].push_back(good.costCount() / good.itemCount());
  // Comes last because it adds only to items already found in a shop. An item that has just an
  // effect gets no entry, and worthOf asks for its price directly.
  for (auto& [id, all] : prices)
    if (const double price = priceOfEffect(id)) all.push_back(price);
  return prices;
}

// What `count` items are worth in gold at their usual price; 0 if nobody sells them for gold.
double worthOf(const Value& id, double count) {
  static const std::map<int, std::vector<double>> prices = allForGold();
  if (id == gIDDef::GOLD) return count;
  const auto found = prices.find(id.integer());
  if (found == prices.end()) return priceOfEffect(id.integer()) * count;
  std::vector<double> all = found->second;
  std::ranges::sort(all);
  // The upper of the two middle prices if their number is even: of 10, 20, 30 and 40 it takes 30.
  // The list can't be empty, since an entry arises only together with a price.
  return all[all.size() / 2] * count;
}

}  // namespace

std::map<int, std::vector<double>> pricesForGold() {
  std::map<int, std::vector<double>> prices = allForGold();
  // The price of the effect counts too, so an item from a single shop stays if its effect has a
  // price.
  std::erase_if(prices, [](const auto& entry) { return entry.second.size() < 2; });
  return prices;
}

std::map<std::string, std::vector<double>> pricesForOthers() {
  std::map<std::string, std::vector<double>> prices;
  // Skipping goods worth 0 also avoids a division by zero. 30 honour for goods worth 120 gold add
  // 0.25.
  const auto add = [&](const char* currency, double price, double worth) {
    if (worth > 0 && price > 0) prices[currency].push_back(price / worth);
  };
  static const ConfigTable ofAlliance("allianceShop"), ofArena("arena"), ofLeague("competition"),
      ofTokens("itemExchange"), packs("recharge");
  for (const Table::Entry& good : ofAlliance.rows())
    add("honour", good.value["honour"].num(), worthOf(parseNumber(good.key.text()), 1));
  for (const char* shelf : {"staticGoods", "randomGoods"})
    for (const Value& good : ofArena.rows()[shelf].table().values())
      add("arena coins", good["value"][2].num(), worthOf(good["item"][1], good["item"][2].num()));
  for (const Value& good : ofLeague.rows()["shop"].table().values())
    add("league points", good["pay"].num(), worthOf(good["itemID"], 1));
  constexpr std::pair<int, const char*> kTraded[] = {
      {802641, "fair tokens"},    {500401, "relocation deeds"}, {60001, "rough materials"},
      {60002, "rough materials"}, {60003, "rough materials"},   {60004, "rough materials"},
      {60005, "rough materials"}, {60006, "rough materials"}};
  for (const Table::Entry& trade : ofTokens.rows())
    for (const auto& [id, name] : kTraded)
      if (trade.value["cost"][1] == id)
        add(name, trade.value["cost"][2].num(),
            worthOf(trade.value["result"][1], trade.value["result"][2].num()));
  for (const Table::Entry& pack : packs.rows()) {
    double worth = 0;
    bool isSold = true;  // everything in the pack is also sold for gold
    const Table goods = pack.value["goods"].table();
    // Ids and counts alternate from index 1: in a list of four, the ids are at 1 and 3.
    for (int i = 1; i < goods.size(); i += 2) {
      const double some = worthOf(goods[i], goods[i + 1].num());
      worth += some;
      isSold &= some > 0 || goods[i] == gIDDef::VIP_POINT;
    }
    // With unpriced goods in the pack, its worth would come out too low. VIP points are the
    // exception and may count as 0.
    if (isSold) add("dollars", pack.value["price"].num(), worth);
  }
  return prices;
}
