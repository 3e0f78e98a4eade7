// Things cost about the same amount of gold wherever a player buys them.
#include <algorithm>
#include <map>
#include <string>
#include <vector>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/safeResources.h"
#include "app/state/activities/treviFountainCtrl.h"
#include "app/state/base/configTable.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/city/cityBase.h"
#include "app/state/items/itemDesRead.h"
#include "app/state/items/playerGoods.h"
#include "app/state/shop/salesRoomAgCtrl.h"
#include "app/state/shop/shopltCtrl.h"
#include "engine/system/digest.h"
#include "realmTest.h"

namespace {

using GoldPrices = RealmTest;

// One offer for an item. The seller is kept so that a failure can name who is cheap and who is
// dear.
struct Price {
  double gold = 0;  // the price of a single piece
  std::string seller;
};

}  // namespace

// Compares the average of many wishes with a pack from the shop, because lucky wishes bring more.
// The well is at its lowest level.
TEST_F(GoldPrices, AWishIsWorthItsGoldFromTheFirstLevelOn) {
  constexpr int kWishes = 300, kFoodPack = 1000011;
  constexpr double kPacked = 10000;
  playerCity().findMeant(BUILDID::WISHING_WELL, {}, {})->lv(1);
  const double price = module<treviFountainCtrl>()
                           .getTreviFountainData()["multipleResource"]
                           .table()
                           .byId(gIDDef::FOOD_SAFE)["gold"]
                           .num();
  // Grants as many free wishes as the loop makes, so that it can't run out of them.
  askModule("wishes", "addFree", {kWishes});
  // A fixed seed gives the same luck in each run.
  Random::seed(1);
  const double before = playerGoods::count(gIDDef::FOOD_SAFE);
  for (int i = 0; i < kWishes; ++i) {
    module<treviFountainCtrl>().multiple(gIDDef::FOOD_SAFE, 0);
    // Lets the answer arrive before the next wish.
    tick();
  }
  // Food per gold: 300 wishes at 10 gold that bring 3000000 in all give 1000.
  const double wished = (playerGoods::count(gIDDef::FOOD_SAFE) - before) / kWishes / price;
  const double bought = kPacked / shopltCtrl::getShopItem(kFoodPack)->price();
  // A wish may bring up to a third less for its gold than the pack, but no less than that.
  EXPECT_GT(wished * 1.5, bought);
}

// A player who lacks a resource for some work can wish for it at the well, or let gold replace just
// the missing amount.
TEST_F(GoldPrices, NoWellAsksFarMoreThanTheWorkThatNeedsItsResource) {
  for (const Table::Entry& well :
       module<treviFountainCtrl>().getTreviFountainData()["multipleResource"].table()) {
    // The well's table is keyed by the safe form of a resource, while the price of a missing
    // amount is asked for the whole one.
    const int resource = wholeResource(Value(well.key).integer());
    // If gold could replace the amount for 100, the well must ask less than 150.
    EXPECT_GT(1.5 * serviceFunctions::resConvertToGold(resource, well.value["resTotal"].num()),
              well.value["gold"].num())
        << resource;
  }
}

TEST_F(GoldPrices, AThingCostsAboutTheSameEverywhere) {
  static const ConfigTable merchant("merchante"), tribute("beautyTribute");
  std::map<int, std::vector<Price>> prices;
  // Notes the price of a single piece, so that packs of different sizes compare: 10 pieces for 500
  // gold count as 50.
  const auto add = [&](const Value& item, double gold, double count, const char* seller) {
    prices[item.integer()].push_back({gold / count, seller});
  };
  for (const Value& id : shopltCtrl::ids().values()) {
    const ShopItem good = *shopltCtrl::getShopItem(id);
    // An original price marks a good that is on sale, and then the discount price is what a player
    // pays.
    add(good.id(), good.originalPrice() ? good.discountPrice() : good.price(), good.number(),
        "the shop");
  }
  // Offers in another currency can't be compared and are left out, here and for the tribute.
  for (const Table::Entry& e : merchant.rows())
    if (e.value["pricetype"] == gIDDef::GOLD)
      add(e.value["itemId"], e.value["price"].num(), e.value["itemNum"].num(), "the merchant");
  for (const Table::Entry& e : tribute.rows())
    if (e.value["costId"] == gIDDef::GOLD)
      add(e.value["itemId"], e.value["costCount"].num(), e.value["itemCount"].num(), "the tribute");
  for (const AuctionOffer& offer : module<salesRoomAgCtrl>().getAllItemsInfo())
    // The price at which bidding stops.
    add(offer.item(), offer.worth(), offer.num(), "the auction");
  // The boost's price depends on the building's level, so several levels go in as separate prices,
  // and all of them must stay within the range.
  for (int bid : {BUILDID::FARM, BUILDID::SAWMILL, BUILDID::IRON_MINE, BUILDID::STEEL})
    for (int level : {1, 10, 20, 30})
      add(cityBase::boostTool(bid), cityBase::boostGold(bid, level), 1, "the building");

  for (auto& [item, all] : prices) {
    // An item is in the map only because a price was added, so the list has at least one entry.
    // With a single seller both ends are the same and the check passes.
    const auto [least, most] = std::ranges::minmax_element(all, {}, &Price::gold);
    // With 100 as the lowest price, 150 still passes and 151 fails.
    EXPECT_LE(most->gold, 1.5 * least->gold)
        << itemDesRead::getName(item) << ": " << most->seller << " and " << least->seller;
  }
}

TEST_F(GoldPrices, TheUsualPriceOfADailyTreasureIsThePriceInTheShop) {
  static const ConfigTable treasures("dailyTreasure");
  std::map<int, double> inShop;
  // Goods on sale are left out, because their price isn't the usual one. If several goods hold the
  // same item, the last one counts.
  for (const Value& id : shopltCtrl::ids().values())
    if (const ShopItem good = *shopltCtrl::getShopItem(id); !good.originalPrice())
      inShop[good.id()] = good.price() / good.number();
  for (const Table::Entry& treasure : treasures.rows())
    for (const Value& offer : treasure.value["offers"].table().values()) {
      const int item = offer["item"].integer();
      EXPECT_LT(offer["offPrice"].num(), offer["price"].num()) << itemDesRead::getName(item);
      // An item without a usual price in the shop has nothing to be compared with. Otherwise 20
      // pieces at 5 gold each must be listed at 100.
      if (inShop.contains(item))
        EXPECT_EQ(offer["price"].num(), inShop[item] * offer["num"].num())
            << itemDesRead::getName(item);
    }
}
