#include "app/common/dialogs/loading.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/rechargeDef.h"
#include "app/facade/payment/catalogue.h"
#include "app/facade/payment/pendingOrders.h"
#include "app/facade/purchases/purchaseFlow.h"
#include "app/facade/purchases/purchaseSteps.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/base/records.h"
#include "app/state/base/tellLoss.h"
#include "app/state/chat/chatCtrl.h"
#include "app/state/chat/propCtrl.h"
#include "app/state/items/playerGoods.h"
#include "app/state/overall/gametop.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/shop/paidOrders.h"
#include "app/state/shop/rechargeGiftV3Ctrl.h"
#include "app/state/shop/rechargeRead.h"
#include "clientTest.h"
#include "fakeStore.h"

namespace {

constexpr int kPack = 8101, kGoldPack = 8001;
constexpr int kInPack = 500501;  // an item of which the pack holds one

class PurchaseFlowTest : public ClientTest {
 protected:
  // Restarts the client. The server and the store keep their state.
  void restart(FakeStore& store) {
    paymentManager::start();
    paymentManager::init();
    store.connect();
    enter();
  }
  void logInAgain() {
    paymentManager::init();
    enter();
  }
  void enter() {
    paymentManager::start2PostGameServer4FinishTransaction();
    paymentManager::dealTrhanWithRelogin();
    step(0.5);
  }
  void buy(int rid = kPack) {
    paymentManager::normalGiftBuyClassify(rid);
    step(0.1);
  }
  // Pays for a pack whose receipt the server refuses, and waits.
  void buyRefused(FakeStore& store, double seconds) {
    buy();
    replies({.refusal = gErrDef::Err_ILLEGAL_PARAMS});
    store.pay();
    step(seconds);
    VornDRemoveAllPanelFromManager();
    replies({});
  }
};

// In every store, the player gets what they paid for exactly once, whatever goes wrong in between.
TEST_F(PurchaseFlowTest, PaidGoodsComeOnce) {
  enum Mishap {
    None,
    EndedBeforePaying,
    EndedBeforeTheReport,
    EndedBeforeTheAnswer,
    AnswerLost,
    Refused,
    LoggedOutBeforePaying,
    LoggedOutBeforeTheAnswer,
    Mishaps
  };
  for (const char* channel : {"googleplay", "huawei", "amazon", "samsung", "AppStore"}) {
    for (int mishap = None; mishap < Mishaps; ++mishap) {
      SCOPED_TRACE(std::string(channel) + ", mishap " + std::to_string(mishap));
      paymentManager::delAllPay2Local();
      FakeStore store(channel);
      restart(store);
      const double before = playerGoods::count(kInPack);
      buy();
      ASSERT_TRUE(store.isAsked());
      switch (mishap) {
        case None:
          store.pay();
          break;
        case EndedBeforePaying:
          store.pay(false);
          restart(store);
          break;
        case EndedBeforeTheReport:
          paymentManager::init();  // the client isn't in the game yet
          store.pay();
          step(0.5);
          EXPECT_EQ(playerGoods::count(kInPack), before);
          restart(store);
          break;
        case EndedBeforeTheAnswer:
          replies({.isLost = true});
          store.pay();
          step(0.5);
          replies({});
          restart(store);
          break;
        case AnswerLost:
          replies({.isAnswerLost = true});
          store.pay();
          step(5);
          replies({});
          step(30);
          break;
        case Refused:
          replies({.refusal = gErrDef::Err_SERVICE_EXCEPTION});
          store.pay();
          step(0.5);
          replies({});
          EXPECT_FALSE(paymentManager::isInRecharging);
          EXPECT_EQ(store.unfinished(), 1);
          logInAgain();
          break;
        case LoggedOutBeforePaying:
          logInAgain();
          store.pay();
          break;
        case LoggedOutBeforeTheAnswer:
          replies({.seconds = 3});
          store.pay();
          logInAgain();
          step(4);
          replies({});
          break;
      }
      step(1);
      EXPECT_EQ(playerGoods::count(kInPack), before + 1);
      EXPECT_EQ(store.unfinished(), 0);
      EXPECT_TRUE(paymentManager::popAllPayFromLocal().isEmpty());
      EXPECT_FALSE(paymentManager::isInRecharging);

      buy(kGoldPack);
      ASSERT_TRUE(store.isAsked());
      const double gold = playerGoods::count(gIDDef::GOLD);
      store.pay();
      step(1);
      EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold + 200);
      EXPECT_EQ(store.unfinished(), 0);
    }
  }
}

TEST_F(PurchaseFlowTest, APlayerWhoDoesNotPayGetsNothingAndMayTryAgain) {
  for (const char* channel : {"googleplay", "AppStore"}) {
    begin();
    FakeStore store(channel);
    restart(store);
    const double before = playerGoods::count(kInPack);
    for (int i = 0; i < 2; ++i) {
      buy();
      ASSERT_TRUE(store.isAsked()) << channel << i;
      EXPECT_EQ(paymentManager::popAllPayFromLocal().size(), 1);
      buy(kGoldPack);  // only one purchase is possible at a time
      EXPECT_EQ(paymentManager::popAllPayFromLocal().size(), 1);
      forget();
      store.cancel();
      EXPECT_TRUE(paymentManager::popAllPayFromLocal().isEmpty());
      ASSERT_EQ(sent("MESSAGE_SERVER_RECHARGECENTER_REFRESH").size(), 1u);
      EXPECT_EQ(sent("MESSAGE_SERVER_RECHARGECENTER_REFRESH")[0]["data"]["rid"], kPack);
    }
    EXPECT_EQ(playerGoods::count(kInPack), before);
  }
}

TEST_F(PurchaseFlowTest, NothingBlocksTheNextPurchase) {
  FakeStore store("googleplay");
  restart(store);
  replies({.refusal = gErrDef::Err_SERVICE_EXCEPTION});
  buy();
  EXPECT_FALSE(store.isAsked());
  EXPECT_FALSE(paymentManager::isInRecharging);

  replies({.isLost = true});
  buy();
  EXPECT_TRUE(paymentManager::isInRecharging);
  step(30.5);
  EXPECT_TRUE(reads("No answer came"));
  EXPECT_FALSE(paymentManager::isInRecharging);

  replies({.seconds = 40});  // the answer comes after the player has given up
  buy();
  step(45);
  EXPECT_FALSE(store.isAsked());

  replies({});
  paymentManager::products().byId(3).table().set("productIdentifier", {});
  forget();
  buy();
  EXPECT_EQ(sent("MESSAGE_SERVER_RECHARGECENTER_REFRESH").size(), 1u);
  EXPECT_FALSE(paymentManager::isInRecharging);
  buy(kGoldPack);
  EXPECT_TRUE(store.isAsked());
}

TEST_F(PurchaseFlowTest, SaysWhyAPurchaseMayNotBegin) {
  FakeStore store("googleplay");
  paymentManager::start();
  bool* const flags[] = {&paymentManager::enableToPay, &paymentManager::isInit,
                         &paymentManager::recentFinishFlag};
  for (bool* flag : flags) {
    for (bool* other : flags) *other = true;
    *flag = false;
    buy();
    EXPECT_FALSE(store.isAsked());
    EXPECT_TRUE(reads(flag == &paymentManager::enableToPay ? "isn't available" : "aren't ready"));
    step(5);
  }
  paymentManager::enableToPay = true;
  EXPECT_ANY_THROW(paymentManager::ready2Pay("8101"));

  // Test builds show the same message, but continue.
  store.answers.set("TargetConfigure.isBeta", true);
  sdkConstSaveTable().clear();
  buy();
  EXPECT_TRUE(reads("aren't ready"));
  EXPECT_TRUE(store.isAsked());
}

TEST_F(PurchaseFlowTest, WhatIsOfferedCanBeBought) {
  FakeStore store("googleplay");
  restart(store);
  for (const Value& rid : rechargeRead::getPacks().values()) {
    if (paymentManager::rid2BuyType(rid) == gBuyType::PRIVILEGE_GIFT)
      continue;  // these gifts depend on the level of the castle
    buy(rid.integer());
    if (store.isAsked()) store.pay();
    step(1);
    EXPECT_EQ(module<paidOrders>().bought(rid), 1) << rid.text();
  }
}

TEST_F(PurchaseFlowTest, GiftsThatCostNothingNeedNoStore) {
  FakeStore store("googleplay");
  paymentManager::start();
  for (int rid : {8302, 8401}) {  // a common gift and a lucky one
    EXPECT_TRUE(rechargeGiftV3Ctrl::isGiftExists(rid));
    buy(rid);
    EXPECT_FALSE(rechargeGiftV3Ctrl::isGiftExists(rid)) << rid;
    EXPECT_FALSE(paymentManager::isInRecharging);
  }
  EXPECT_FALSE(store.isAsked());
  clock_.setTime(clock_.time() + 24 * 3600);
  EXPECT_TRUE(rechargeGiftV3Ctrl::isGiftExists(8302)) << "a new day, a new gift";
  EXPECT_FALSE(rechargeGiftV3Ctrl::isGiftExists(8401));
}

TEST_F(PurchaseFlowTest, AGiftWhoseAnswerAloneIsLostIsShown) {
  FakeStore store("googleplay");
  paymentManager::start();
  for (const bool hasArrived : {false, true}) {
    replies({.isLost = !hasArrived, .isAnswerLost = hasArrived});
    buy(8302);
    step(30.5);
    EXPECT_EQ(reads("No answer came"), !hasArrived);
    EXPECT_EQ(opened("commonRewardGet").size(), hasArrived);
    EXPECT_FALSE(paymentManager::isInRecharging);
  }
}

// Another request fails while a purchase is under way. If the loading mark went away, the player
// could buy the same gift again.
TEST_F(PurchaseFlowTest, TheFailureOfAnotherRequestKeepsThePurchasesLoadingMark) {
  FakeStore store("googleplay");
  paymentManager::start();
  for (const bool isTold : {false, true}) {
    replies({.seconds = 3});
    buy(isTold ? 8401 : 8302);
    replies({.refusal = gErrDef::Err_SERVICE_EXCEPTION});
    {
      const InGame playing(*this);
      const Request other = module<chatCtrl>().setChatChannel(1 + isTold);
      if (isTold) tellLoss(other);
    }
    step(1);
    EXPECT_TRUE(VornDGetLoading()) << isTold;
    step(3);
    EXPECT_FALSE(VornDGetLoading()) << isTold;
  }
}

// Sales of an earlier run are reported to the server one by one, before anything new is sold.
TEST_F(PurchaseFlowTest, OldSalesComeFirst) {
  for (const char* channel : {"googleplay", "AppStore"}) {
    begin();
    paymentManager::delAllPay2Local();
    FakeStore store(channel);
    restart(store);
    const double before = playerGoods::count(kInPack);
    for (int i = 0; i < 2; ++i) {
      paymentManager::isInRecharging = false;
      buy();
      store.pay(false);
    }
    paymentManager::addPay2Local({{"rid", 8102}, {"pid", "pack_9_99"}, {"orderID", "never paid"}});
    paymentManager::start();
    paymentManager::init();
    store.connect();
    replies({.seconds = 1});
    paymentManager::start2PostGameServer4FinishTransaction();
    EXPECT_EQ(paymentManager::noFinishedList.size(), 1u);
    step(1.1);
    EXPECT_FALSE(paymentManager::recentFinishFlag);
    step(2);
    EXPECT_TRUE(paymentManager::recentFinishFlag);
    EXPECT_EQ(playerGoods::count(kInPack), before + 2);
    EXPECT_TRUE(paymentManager::popAllPayFromLocal().isEmpty());
    replies({});
  }
}

// A server may refuse a receipt that it sees a second time, and then the sale would never be
// finished.
TEST_F(PurchaseFlowTest, EachSaleIsShownToTheServerOnce) {
  for (const char* channel : {"googleplay", "AppStore"}) {
    begin();
    paymentManager::delAllPay2Local();
    FakeStore store(channel);
    restart(store);
    buy();
    store.pay(false);
    paymentManager::start();
    paymentManager::init();
    store.connect();
    int answers = 0;
    replyWay = [&](std::string_view) { return ++answers, ReplyWay{.seconds = 1}; };
    enter();
    store.connect();  // reports the sale again while the server checks it
    step(3);
    EXPECT_EQ(answers, 1) << channel;
    EXPECT_EQ(store.unfinished(), 0);
    replies({});
  }
}

TEST_F(PurchaseFlowTest, WhatIsNoSaleIsForgotten) {
  FakeStore store("googleplay");
  restart(store);
  for (const char* callback : {"payCallBack", "payCallBack_amazon", "payCallBack_samsung"})
    for (const char* text : {"", "no JSON", "7"})
      callFromNative(std::string("paymentManager_android_") + callback, text);
  callFromNative("paymentManager_android_saveToNoFinishPurchased", "[1, \"a\"]");
  EXPECT_TRUE(paymentManager::noFinishedList.empty());
  EXPECT_TRUE(paymentManager::transationToReWhenRelogin.empty());
}

// Some payment methods take days.
TEST_F(PurchaseFlowTest, ASaleFindsItsPackAlsoAfterDays) {
  for (const char* channel : {"googleplay", "huawei", "amazon", "AppStore"}) {
    SCOPED_TRACE(channel);
    begin();
    paymentManager::delAllPay2Local();
    FakeStore store(channel);
    restart(store);
    buy(8104);  // sold as the same product as kPack
    restart(store);
    clock_.setTime(clock_.time() + 3 * 24 * 3600);
    restart(store);
    store.pay();
    step(1);
    EXPECT_EQ(module<paidOrders>().bought(8104), 1);
    EXPECT_EQ(store.unfinished(), 0);
    EXPECT_TRUE(paymentManager::popAllPayFromLocal().isEmpty());

    buy(8104);
    clock_.setTime(clock_.time() + 31 * 24 * 3600);
    restart(store);
    EXPECT_TRUE(paymentManager::popAllPayFromLocal().isEmpty()) << "nobody pays it any more";
  }
}

// The player has already paid, and must not be asked to try again.
TEST_F(PurchaseFlowTest, AFailedReceiptIsSentAgainAfterAWhile) {
  for (const ReplyWay& failure :
       {ReplyWay{.isLost = true}, ReplyWay{.refusal = gErrDef::Err_SERVICE_EXCEPTION},
        ReplyWay{.refusal = gErrDef::Err_ILLEGAL_PARAMS}}) {
    SCOPED_TRACE(failure.refusal);
    begin();
    FakeStore store("googleplay");
    restart(store);
    buy();
    int requests = 0;
    replyWay = [&](std::string_view) { return ++requests, failure; };
    store.pay();
    step(300);
    EXPECT_TRUE(reads("Your payment isn't confirmed yet."));
    EXPECT_FALSE(reads("try again"));
    if (failure.refusal != gErrDef::Err_ILLEGAL_PARAMS) {
      EXPECT_GT(requests, 4) << "the network may come back, or the server have time";
    } else {
      EXPECT_EQ(requests, 3);
      paymentManager::onEnterForeground();
      step(1);
      EXPECT_EQ(requests, 4);
    }
    replies({});
    step(40);
    EXPECT_EQ(store.unfinished(), 0);
  }
}

// A receipt that the server never accepts doesn't keep the player from buying more.
TEST_F(PurchaseFlowTest, ARefusedReceiptBlocksNoOther) {
  FakeStore store("googleplay");
  restart(store);
  buyRefused(store, 60);
  buy(kGoldPack);
  EXPECT_TRUE(store.isAsked());
}

// When the client sends a refused receipt again, this doesn't end a purchase that the player has
// begun since.
TEST_F(PurchaseFlowTest, ARetryEndsNoOtherPurchase) {
  FakeStore store("googleplay");
  restart(store);
  buyRefused(store, 1);
  buy(kGoldPack);
  replies({.refusal = gErrDef::Err_ILLEGAL_PARAMS});
  step(10);
  EXPECT_TRUE(paymentManager::isInRecharging);
  EXPECT_FALSE(reads("Your payment isn't confirmed yet."));
  store.pay();
  step(1);
  EXPECT_FALSE(paymentManager::isInRecharging);
  EXPECT_TRUE(reads("Your payment isn't confirmed yet."));
}

// A store doesn't sell an unfinished product again, but reports the old sale instead.
TEST_F(PurchaseFlowTest, APlayerWhoRepeatsARefusedPurchaseGetsTheGoods) {
  for (const char* channel : {"googleplay", "AppStore"}) {
    SCOPED_TRACE(channel);
    begin();
    FakeStore store(channel);
    restart(store);
    const double before = playerGoods::count(kInPack);
    buyRefused(store, 60);
    buy();
    store.tellAgain();
    step(1);
    EXPECT_EQ(playerGoods::count(kInPack), before + 1);
    EXPECT_EQ(store.unfinished(), 0);
    EXPECT_FALSE(paymentManager::isInRecharging);
  }
}

TEST_F(PurchaseFlowTest, AnOldSaleWithoutAnAnswerBlocksNoOther) {
  FakeStore store("googleplay");
  restart(store);
  buy();
  store.pay(false);
  int requests = 0;
  replyWay = [&](std::string_view) { return ++requests, ReplyWay{.isLost = true}; };
  restart(store);
  step(300);
  EXPECT_GT(requests, 4) << "the network may come back";
  replies({});
  buy(kGoldPack);
  EXPECT_TRUE(store.isAsked());
  store.pay();
  step(61);
  EXPECT_EQ(store.unfinished(), 0);
}

TEST_F(PurchaseFlowTest, SeveralOldSalesWithoutAnAnswerBlockNoOther) {
  FakeStore store("googleplay");
  restart(store);
  for (int pack : {kPack, kGoldPack}) {
    buy(pack);
    replies({.isLost = true});
    store.pay();
    step(31);
    VornDRemoveAllPanelFromManager();
    replies({});
  }
  ASSERT_EQ(store.unfinished(), 2);
  replies({.isLost = true});
  restart(store);
  step(200);
  replies({});
  buy(8104);
  EXPECT_TRUE(store.isAsked());
}

// The first pack arrives while the player is looking at another pack of the same price, or has paid
// for it.
TEST_F(PurchaseFlowTest, ALateSaleBringsItsOwnPack) {
  constexpr int kOther = 8104;  // the store sells it as the same product as kPack
  for (const char* channel : {"googleplay", "huawei", "amazon", "samsung", "AppStore"})
    for (const bool isOtherPaid : {false, true}) {
      SCOPED_TRACE(std::string(channel) + (isOtherPaid ? ", both paid" : ", one paid"));
      begin();
      paymentManager::delAllPay2Local();
      FakeStore store(channel);
      restart(store);
      const int before = module<paidOrders>().bought(kPack);
      const int othersBefore = module<paidOrders>().bought(kOther);
      buy();
      replies({.isLost = true});
      store.pay();
      step(30);
      VornDRemoveAllPanelFromManager();
      replies({});
      buy(kOther);
      ASSERT_TRUE(store.isAsked());
      step(10);
      EXPECT_EQ(module<paidOrders>().bought(kPack), before + 1);
      EXPECT_EQ(module<paidOrders>().bought(kOther), othersBefore);
      isOtherPaid ? store.pay() : store.cancel();
      step(1);
      EXPECT_EQ(module<paidOrders>().bought(kPack), before + 1);
      EXPECT_EQ(module<paidOrders>().bought(kOther), othersBefore + isOtherPaid);
      EXPECT_EQ(store.unfinished(), 0);
      EXPECT_TRUE(paymentManager::popAllPayFromLocal().isEmpty());
    }
}

// Nobody knows which order the old sale belongs to, so it must not take the next one.
TEST_F(PurchaseFlowTest, ASaleWhoseOrderIsLostTakesNoOther) {
  constexpr int kOther = 8104;  // the store sells it as the same product as kPack
  for (const char* channel : {"amazon", "samsung", "AppStore"}) {
    SCOPED_TRACE(channel);
    begin();
    FakeStore store(channel);
    restart(store);
    buy(kOther);
    store.cancel();
    buy();
    store.pay(false);
    paymentManager::delAllPay2Local();
    restart(store);
    step(60);
    VornDRemoveAllPanelFromManager();
    buy(kOther);
    ASSERT_TRUE(store.isAsked());
    paymentManager::onEnterForeground();
    step(5);
    EXPECT_EQ(module<paidOrders>().bought(kOther), 0);
    store.pay();
    step(5);
    EXPECT_EQ(module<paidOrders>().bought(kOther), 1);
    EXPECT_EQ(store.unfinished(), 1);
  }
}

// If the order of a sale is lost, the server may refuse the sale for good. The player is told once,
// not at every return to the game.
TEST_F(PurchaseFlowTest, AnOldSaleThatIsRefusedIsToldOnce) {
  FakeStore store("googleplay");
  restart(store);
  buy();
  store.pay(false);
  replies({.refusal = gErrDef::Err_ILLEGAL_PARAMS});
  restart(store);
  step(60);
  EXPECT_TRUE(reads("Your payment isn't confirmed yet."));
  VornDRemoveAllPanelFromManager();
  paymentManager::onEnterForeground();
  step(60);
  EXPECT_FALSE(reads("Your payment isn't confirmed yet."));
  EXPECT_EQ(store.unfinished(), 1);
  replies({});
}

// A purchase that is open in the store during a new login keeps its order.
TEST_F(PurchaseFlowTest, ANewLoginForgetsOnlyWhatNobodyNeeds) {
  FakeStore store("googleplay");
  restart(store);
  buy(8104);  // sold as the same product as kPack
  logInAgain();
  ASSERT_EQ(paymentManager::popAllPayFromLocal().size(), 1);
  gametop::Logout();
  step(0.1);
  store.pay();
  step(1);
  EXPECT_EQ(module<paidOrders>().bought(8104), 0) << "nobody is there to take it";
  logInAgain();
  step(1);
  EXPECT_EQ(module<paidOrders>().bought(8104), 1);
  EXPECT_EQ(module<paidOrders>().bought(8101), 0);
}

TEST_F(PurchaseFlowTest, TheRegionalEditionPaysFromTheBalance) {
  FakeStore store("vantix");
  restart(store);
  LordBase(records("lordInfo")["base"]).thirdCash(600);
  const double before = playerGoods::count(kInPack);
  buy();
  tap("OK");
  step(0.5);
  EXPECT_EQ(module<lordInfoCtrl>().getBaseInfo().thirdCash(), 101);
  EXPECT_EQ(playerGoods::count(kInPack), before + 1);
  EXPECT_FALSE(store.isAsked());
  EXPECT_FALSE(paymentManager::isInRecharging);
  EXPECT_TRUE(paymentManager::popAllPayFromLocal().isEmpty());
}

// The edition for Vietnam has no store that could sell a red packet. The purchase must still end,
// or it would block all later ones.
TEST_F(PurchaseFlowTest, ARegionalRedPacketBlocksNothing) {
  FakeStore store("vantix");
  restart(store);
  LordBase(records("lordInfo")["base"]).thirdCash(60000);
  paymentManager::normalGiftBuyClassify(8201, "order");
  step(0.3);
  tap("OK");
  step(0.5);
  EXPECT_FALSE(store.isAsked());
  EXPECT_FALSE(paymentManager::isInRecharging);
}

// If nobody can take a share of a red packet, the player gets its gold.
TEST_F(PurchaseFlowTest, ARedPacketGoesOutWhenItIsPaidFor) {
  FakeStore store("googleplay");
  restart(store);
  constexpr int kToAlliance = 1, kToKingdom = 2;
  struct {
    int type;
    bool isKnown, hasLeft, goesOut;
  } cases[] = {{kToKingdom, true, false, true},
               {kToKingdom, false, false, false},
               {kToAlliance, true, false, true},
               {kToAlliance, true, true, false}};
  for (const auto& c : cases) {
    const double gold = playerGoods::count(gIDDef::GOLD);
    module<propCtrl>().checkRechargeGoldGift(c.type, 20, "For all", 8201);
    step(0.1);
    const Table allowed = sent("MESSAGE_SERVER_RECHARGECENTER_REDPACKETRECHARGE").back();
    paymentManager::normalGiftBuyClassify(8201,
                                          c.isKnown ? allowed["orderID"].text() : "forgotten");
    if (c.hasLeft) module<allianceMgr>().reqQuitAlliance();
    forget();
    store.pay();
    step(0.5);
    EXPECT_EQ(sent("MESSAGE_SERVER_RECHARGECENTER_REDPACKETNEXTSUCCESS").size(), c.goesOut);
    EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold + (c.goesOut ? 0 : 1000));
  }
}

}  // namespace
