#include "app/common/messages/gameMessageManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/gameIDDef.h"
#include "app/realm/shared/goods.h"
#include "app/state/arena/arenaCtrl.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/city/cityCtrl.h"
#include "app/state/city/stuffWorkshopCtrl.h"
#include "app/state/companions/beautyCtrl.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/player/vipCtrl.h"
#include "app/state/shop/limitTimeDiscountShopAPI.h"
#include "app/state/shop/merchanteRead.h"
#include "app/state/shop/salesRoomAgCtrl.h"
#include "app/state/shop/shopCtrl.h"
#include "app/state/shop/smugglerCtrl.h"
#include "clientTest.h"

class ShopBuyTest : public ClientTest {
 protected:
  static constexpr int kHour = 200104;  // 90 gold, ten a day
  static constexpr int kFood = 100002;  // 40 gold
  static constexpr int kWood = 100102;  // 30 gold today

  void setGold(double gold) {
    auto& lord = module<lordInfoCtrl>();
    playerGoods::gain(gIDDef::GOLD, gold - lord.currency(gIDDef::GOLD));
    step(0.1);
  }
  double gold() { return module<lordInfoCtrl>().currency(gIDDef::GOLD); }
  Handle<basePanel> ask(int itemId, const Table& options = {}) {
    Handle<basePanel> view = VornDCreatePanel("shopSingleBuy");
    view->initData({*module<shopCtrl>().getShopItemByItemID(itemId), options});
    return view;
  }
  void more(int times) {
    for (int i = 0; i < times; ++i) tap("Button_add");
  }
};

TEST_F(ShopBuyTest, AsManyAsGoldAndLimitAllow) {
  struct Case {
    double gold;
    int itemId;
    Table options;
    const char* most;
  };
  for (const Case& c : {Case{150, kFood, {}, "3"},
                        {30, kFood, {}, "1"},
                        {4000, kFood, {{"maxCount", 4}}, "4"},
                        {40, kFood, {{"maxCount", 4}, {"useOtherMax", true}}, "4"},
                        {4000, kHour, {}, "10"}}) {
    setGold(c.gold);
    Handle<basePanel> view = ask(c.itemId, c.options);
    view->show();
    more(12);
    EXPECT_EQ(text("TextField_count"), c.most) << c.gold;
    if (c.gold == 150) {  // gold that comes in meanwhile counts, too
      setGold(200);
      EXPECT_EQ(text("TextField_count"), "1");
      more(12);
      EXPECT_EQ(text("TextField_count"), "5");
      VornDSendMessage("MESSAGE_LORDINFO_UPDATE_BASE");  // an update that doesn't concern gold
      EXPECT_EQ(text("TextField_count"), "5");
    }
    view->closePanel();
    step(0.1);
  }
}

// A player who has received the goods isn't told that the answer was lost.
TEST_F(ShopBuyTest, GoodsThatArrivedAreNotReportedAsLost) {
  setGold(50000);
  shopCtrl& shop = module<shopCtrl>();
  smugglerCtrl& merchant = module<smugglerCtrl>();
  limitTimeDiscountShopAPI& sale = module<limitTimeDiscountShopAPI>();
  const Value food = shop.getShopItemByItemID(kFood)->shopItemID(),
              cheap = sale.getShopItemList()[1]["shopItemID"],
              looks = shop.getDressShopList().lists.values()[0], dress = looks[1]["shopItemID"],
              other = looks[2]["shopItemID"];
  Value good;
  for (const Value& id : merchant.getShopItemArray().values())
    if (merchanteRead::getItemInfo(id)["pricetype"] == gIDDef::GOLD) good = id;
  shop.addToShoppingCart(dress);
  const std::pair<const char*, Fn<Request()>> orders[] = {
      {"an item", [&] { return shop.reqBuyInItemShop(food, 1); }},
      {"an item used at once", [&] { return shop.reqBuyInItemShop(food, 1, true); }},
      {"on sale", [&] { return sale.buy(cheap, 1); }},
      {"at the merchant's", [&] { return merchant.reqBuyItem(good); }},
      {"a VIP day", [] { return module<vipCtrl>().reqBuyActiveDay(); }},
      {"tribute",
       [tribute = module<beautyCtrl>().getAryTributes()[1].nTributeId()] {
         return module<beautyCtrl>().reqBuyTribute(tribute);
       }},
      {"a place in the workshop", [] { return module<stuffWorkshopCtrl>().sendOpenPos(4); }},
      {"a bid",
       [] {
         const AuctionOffer offer = module<salesRoomAgCtrl>().getAllItemsInfo()[1];
         return module<salesRoomAgCtrl>().sendAddPlusMsg(offer.shopID(),
                                                         offer.currSaleGold() + offer.plus());
       }},
      {"a fight", [] { return module<arenaCtrl>().reqBuyFightNum(); }},
      {"for arena coins", [] { return module<arenaCtrl>().reqBuyGood(2, 2, 1); }},
      {"a cart",
       [&] {
         return shop.buyInDressShoppingCart(Table{{dress.text(), 1}});
       }},
      {"a look", [&] { return shop.buyInDressShop(other, 1, true); }}};
  for (const auto& [name, order] : orders)
    for (const bool hasCome : {false, true}) {
      replies({.isLost = !hasCome, .isAnswerLost = hasCome});
      {
        const InGame game(*this);
        order();
      }
      step(30.5);
      EXPECT_EQ(reads("No answer came"), !hasCome) << name;
      step(5);
    }
}

TEST_F(ShopBuyTest, BuysSoMany) {
  setGold(1550);
  double owned = module<backpackCtrl>().getItemCount(kHour);
  ask(kHour)->show();
  EXPECT_EQ(text("Text_limit"), "10/10");
  more(9);
  EXPECT_EQ(text("Text_needPay"), "1,450");
  tap("Button_Buy");
  step(0.5);
  EXPECT_EQ(gold(), 100);
  EXPECT_EQ(module<backpackCtrl>().getItemCount(kHour), owned + 10);
  ASSERT_EQ(sent("MESSAGE_MAINCITYVIEW_SHOW_COLLECTITEMS").size(), 1u) << "he sees what he got";
  EXPECT_EQ(sent("MESSAGE_MAINCITYVIEW_SHOW_COLLECTITEMS")[0]["items"][1]["num"], 10);

  // The player has bought all that are sold in a day.
  Handle<basePanel> view = ask(kHour);
  view->show();
  EXPECT_FALSE(view->isOnStage());
  EXPECT_TRUE(reads("Sold out for today. Come back tomorrow!"));
}

TEST_F(ShopBuyTest, ADiscountShowsWhatItSaves) {
  for (const bool isTold : {true, false}) {
    double now = serviceFunctions::systemTime();
    ShopItem item = *module<shopCtrl>().getShopItemByItemID(kFood);
    item.discountPrice(25);
    item.Dbegintime(now - 10);
    item.Dendtime(now + 10);
    Handle<basePanel> view = VornDCreatePanel("shopSingleBuy");
    view->initData({item});
    view->show();
    more(1);
    EXPECT_EQ(text("Text_needPay"), "50");
    EXPECT_EQ(text("Text_old_buy"), "80");
    step(11);
    const double before = gold();
    if (isTold)
      VornDSendMessage("MESSAGE_ITEM_DISCOUNT_TIMEOUT_BACK");
    else
      tap("Button_Buy");
    step(0.1);
    EXPECT_EQ(gold(), before) << "nobody pays more than he was asked for";
    EXPECT_EQ(text("Text_needPay"), "40");
    EXPECT_FALSE(isShown("Text_old_buy"));
    view->closePanel();
    step(0.5);
  }

  setGold(1000);
  const double wood = module<backpackCtrl>().getItemCount(kWood);
  ask(kWood)->show();
  more(1);
  EXPECT_EQ(text("Text_needPay"), "60");
  tap("Button_Buy");
  step(0.5);
  EXPECT_EQ(gold(), 940);
  EXPECT_EQ(module<backpackCtrl>().getItemCount(kWood), wood + 2);
}

TEST_F(ShopBuyTest, TheDiscountShopSellsItsOwnGoods) {
  static Args bought;
  const ModuleOperation buyThere("limitTimeDiscountShopAPI", "buy", [](const Args& args) {
    bought = args;
    return Value();
  });
  ShopItem item = *module<shopCtrl>().getShopItemByItemID(kFood);
  item.originalPrice(60);
  Handle<basePanel> view = VornDCreatePanel("shopSingleBuy");
  view->initData({item});
  view->show();
  more(1);
  EXPECT_EQ(text("Text_needPay"), "80");
  EXPECT_EQ(text("Text_old_buy"), "120");
  tap("Button_Buy");
  EXPECT_EQ(bought[0], item.shopItemID());
  EXPECT_EQ(bought[1], 2);
}

TEST_F(ShopBuyTest, CoversWhatIsShortAndUsesIt) {
  setGold(1000);
  double food = module<cityCtrl>().getResCount(gIDDef::FOOD);
  Handle<basePanel> view = ask(kFood);
  view->call("setUseAndBuy", {true});
  view->call("setNeedResCount", {Table{{gIDDef::FOOD, Table{{"rescount", food + 25000}}}}});
  view->show();
  EXPECT_EQ(text("TextField_count"), "3");
  EXPECT_EQ(text("Text_notice"), "Food:30,000/25,000");
  tap("Button_add");
  VornDSendMessage("MESSAGE_RESOURCE_UPDATE");
  EXPECT_EQ(text("TextField_count"), "4") << "the player's choice stays";
  tap("Button_sub");
  tap("Button_Buy");
  step(0.5);
  EXPECT_EQ(module<cityCtrl>().getResCount(gIDDef::FOOD), food + 30000);
  EXPECT_EQ(gold(), 1000 - 3 * 40);
}

TEST_F(ShopBuyTest, AnotherShopOnlyAsks) {
  double before = gold(), got = 0;
  Handle<basePanel> view = VornDCreatePanel("shopSingleBuy");
  view->call("initExchangeData", {kHour, kFood, 1500, 4});
  view->call("setExchangeHandler", {Function([&](const Args& args) {
               got = args[0].num();
               return Value();
             })});
  view->show();
  more(5);
  EXPECT_EQ(text("Text_needPay"), "6000");
  tap("Button_Buy");
  step(0.1);
  EXPECT_EQ(got, 4);
  EXPECT_EQ(gold(), before);
  EXPECT_FALSE(view->isOnStage());
}
