// Buying items, and dresses for the castle.
#pragma once

#include <optional>

#include "app/constdef/ids.h"
#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"
#include "app/state/shop/shopltCtrl.h"

class shopCtrl : public PlayerModule {
 public:
  // ---- items
  // Lists of ShopItems under "hot", "battle", "resource" and "other", which the caller may change.
  Table getShopItemList() const;
  // The first entry of the item shop that sells the item, with its present price.
  std::optional<ShopItem> getShopItemByItemID(ItemId itemId) const;
  // Whether the player can use the item: a contract with a second builder is of no use to a player
  // who already has that builder for ever.
  static bool isOfUse(ItemId itemId);
  // {cur, max}: how many may still be bought, and the limit. Nothing for goods without a limit.
  std::optional<Table> getLimitDataByID(ShopItemId shopItemID) const;
  // Which of the lists have something that the player hasn't seen, as flags by list name.
  Table getRedPoint() const { return getRedPoint(getShopItemList()); }
  Table getRedPoint(const Table& lists) const;
  // The types of the goods in the list that the player hasn't seen.
  Table checkHotNew(const Table& hotList) const;
  void updateLastReadTime(const Table& record);  // {typeList}: marks these types as seen

  // ---- dresses. The records are DressRecords; categories are gDressTypes as numbers.
  struct DressShop {
    Table lists;  // by category, an array with a record of every dress on sale
    Table looks;  // by category and then by skin, one record of every look
  };
  DressShop getDressShopList() const;
  Table getDressShopList_new() const { return getDressShopList().looks; }
  Value getShopId(DressId dressId) const;
  Value getShopOriginal(DressId dressId) const;  // the price before a discount, or nothing
  double getShopGold(DressId dressId) const;
  Value getDressId(ItemId itemId) const;
  struct DressSale {
    double gold;
    double seconds;  // until the sale ends
  };
  std::optional<DressSale> dressSale(ShopItemId shopItemID) const;
  struct Cart {
    Table records;  // a list of DressRecords for each category in the cart
    int count = 0;
  };
  Cart getDressShoppingCartList() const;
  void addToShoppingCart(ShopItemId shopItemID);
  void removeFromShoppingCart(ShopItemId shopItemID);

  // ---- requests
  // Answered by MESSAGE_MALL_BUY_SUCCESS {shopItemID} or, if the item is used immediately, by
  // MESSAGE_MALL_SUCCESS {shopItemID}.
  Request reqBuyInItemShop(ShopItemId shopItemID, double count, bool useAtOnce = false,
                           bool isDiscount = false);
  // Answered by MESSAGE_ITEM_CASTLE_CART_CHANGE. MESSAGE_ITEM_CASTLE_DRESS_CHANGE follows.
  Request buyInDressShop(ShopItemId shopItemID, double count, bool andWear = false);
  Request buyInDressShoppingCart(const Table& counts);  // by shopItemID

  // ---- sent by the functions above
  static constexpr Note<void(const Table& types)> lookAt{"shopCtrl.updateLastReadTime"};
  static constexpr Order<void(ShopItemId shopItemID, bool isWanted)> putIntoCart{
      "shopCtrl.putIntoCart"};
  static constexpr Order<void(ShopItemId shopItemID, double count, bool useAtOnce, bool isDiscount)>
      buyItem{"shopCtrl.reqBuyInItemShop"};
  // `lasting` has, by shopItemID, for how many more seconds the player owns each dress. The server
  // refuses the order if an earlier one has prolonged that time.
  static constexpr Order<void(ShopItemId shopItemID, double count, bool andWear, ShownGold gold,
                              Shown<Table> lasting)>
      buyDress{"shopCtrl.buyInDressShop"};
  static constexpr Order<void(const Table& counts, ShownGold gold, Shown<Table> lasting)> buyCart{
      "shopCtrl.buyInDressShoppingCart"};
};
