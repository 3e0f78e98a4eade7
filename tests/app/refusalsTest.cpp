// What the player is told when the server refuses a request.
#include "app/common/language/i18n.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/realm/shared/goods.h"
#include "app/state/activities/newDailyQuestCtrl.h"
#include "app/state/alliance/allianceRelationCtrl.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/allianceWorks/allianceGiftCtrl.h"
#include "app/state/allianceWorks/allianceStore.h"
#include "app/state/allianceWorks/allianceTreasureCtrl.h"
#include "app/state/arena/arenaCtrl.h"
#include "app/state/arena/arenaRead.h"
#include "app/state/base/records.h"
#include "app/state/city/stuffWorkshopCtrl.h"
#include "app/state/companions/beautyCtrl.h"
#include "app/state/contests/playerMobilizationCtrl.h"
#include "app/state/contests/pyramidWar/pyramidNewPostSeasonWarCtrl.h"
#include "app/state/items/exchangeDataModuleAPI.h"
#include "app/state/items/playerGoods.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/player/settingCtrl.h"
#include "app/state/shop/salesRoomAgCtrl.h"
#include "engine/widgets/keyboard.h"
#include "gameTest.h"
#include "toldRefusals.h"

using RefusalsTest = ClientTest;

TEST_F(RefusalsTest, EveryCodeHasItsText) {
  for (const char* language : {"en", "ar"}) {
    begin({.language = language});
    for (const auto& code : gErrDef::entries)
      EXPECT_EQ(i18n.has("error_" + std::string(code.value)), code.value != gErrDef::Err_None)
          << code.name << " in " << language;
  }
}

// The screens that send these requests only update what they show. The controller tells the player
// the reason.
TEST_F(RefusalsTest, ARefusalIsToldBesideItsMessage) {
  constexpr const char* kGold = "You don't have enough gold.";
  constexpr const char* kConditions = "The conditions aren't met.";
  const struct {
    const char* name;
    void (*request)();
    MessageName message;
    const char* told;
  } cases[] = {{"treasures", [] { module<allianceTreasureCtrl>().reqReFresh(); },
                "MESSAGE_ALLIANCE_TREASURE_LIST_REFRESH", kGold},
               {"relation", [] { module<allianceRelationCtrl>().reqDelRelation(1); },
                "MESSAGE_ALLIANCE_RELATION_DATA_CHANGE", kConditions},
               {"team", [] { module<pyramidNewPostSeasonWarCtrl>().reqPwHcQuitTeam(); },
                "MESSAGE_SERVER_PYRAMIDBATTLE_HC_QUIT_TEAM", kConditions},
               {"daily treasure", [] { module<newDailyQuestCtrl>().requestBuyTreasure(99); },
                "MESSAGE_MERIT_TREASURE_PURCHASED", kConditions},
               {"exchange", [] { module<exchangeDataModuleAPI>().exchange(0, 1); },
                "MESSAGE_ITEM_EXCHANGE_REFRESH", "That can't be done now."}};
  for (const auto& c : cases) {
    begin();
    LordBase(records("lordInfo")["base"]).gold(0);
    module<memberMgr>().getOwnMember().minfo().rank(gAllianceRank::R1);
    c.request();
    step(0.1);
    EXPECT_TRUE(reads(c.told)) << c.name;
    ASSERT_EQ(sent(c.message).size(), 1u) << c.name;
    EXPECT_NE(sent(c.message)[0]["err"], gErrDef::Err_None) << c.name;
  }
}

// The offer was still there when the player saw it.
TEST_F(RefusalsTest, APlayerWhoOrdersAnExpiredOfferReadsThatItHasChanged) {
  const struct {
    const char* name;
    void (*order)();
  } cases[] = {{"arena", [] { module<arenaCtrl>().reqBuyGood(1, 0, 1); }},
               {"alliance shop", [] { module<allianceStore>().reqAllianceStoreBuy(0, 1); }},
               {"its offers", [] { module<allianceStore>().reqAllianceItemShopBuy(0, 1); }},
               {"workshop", [] { module<stuffWorkshopCtrl>().sendOpenPos(1); }},
               {"tribute", [] { module<beautyCtrl>().reqBuyTribute(0); }},
               {"present",
                [] {
                  Beauty her = module<beautyCtrl>().getBeautyMgr().getBeauty(1);
                  her.giftCount(her.getMaxPresentCount());
                  module<beautyCtrl>().reqSendPresent(1, 500606);
                }},
               {"alliance gift",
                [] {
                  AllianceGift gift =
                      module<allianceGiftCtrl>().getItemListByType(gAllianceGiftType::NORMAL)[1];
                  gift.limitTime(0);
                  module<allianceGiftCtrl>().reqGiveReward(gift.id());
                }},
               {"mobilization", [] { module<playerMobilizationCtrl>().reqMissionDelete(1, 0); }},
               {"auction", [] {
                  const AuctionOffer offer = module<salesRoomAgCtrl>().getAllItemsInfo()[1];
                  for (int bids = 1; bids <= 2; ++bids)
                    module<salesRoomAgCtrl>().sendAddPlusMsg(
                        offer.shopID(), offer.currSaleGold() + bids * offer.plus());
                }}};
  for (const auto& c : cases) {
    begin();
    c.order();
    step(0.1);
    EXPECT_TRUE(reads("This has changed in the meantime.")) << c.name;
  }
}

// After two quick orders, the first may have used up what the second costs.
TEST_F(RefusalsTest, APlayerWhoCanNoLongerPayReadsWhatIsMissing) {
  playerGoods::gain(gIDDef::ALLIANCE_HONOR, -playerGoods::count(gIDDef::ALLIANCE_HONOR));
  playerGoods::gain(gIDDef::ALLIANCE_SCORE, -playerGoods::count(gIDDef::ALLIANCE_SCORE));
  playerGoods::gain(arenaRead::scoreId(), -playerGoods::count(arenaRead::scoreId()));
  module<allianceStore>().reqAllianceStoreBuy(200105, 1);
  module<allianceStore>().reqAllianceItemShopBuy(300402, 1);
  module<arenaCtrl>().reqBuyGood(1, arenaRead::staticGoods()[1].shopId(), 1);
  step(0.1);
  for (const char* lack : {"enough honour", "have enough funds", "enough arena coins"})
    EXPECT_TRUE(reads(lack)) << lack;
}

TEST_F(RefusalsTest, ASecurityCodeIsSetOnlyWhenTheServerSaysSo) {
  Handle<basePanel> panel = VornDCreatePanel("gameSecondPasswordView");
  panel->show();
  step(0.1);
  for (const char* field : {"EditBox_code", "EditBox_again"}) {
    tap(field);
    Keyboard::get().type("123456");
  }
  replies({.refusal = gErrDef::Err_SERVICE_EXCEPTION});
  tap("Button_ok");
  step(0.1);
  EXPECT_TRUE(reads("The server is busy. Please try again."));
  EXPECT_FALSE(reads(i18n("securitycode_done")));
  EXPECT_TRUE(panel->isOnStage());

  replies({.isAnswerLost = true});
  tap("Button_ok");
  step(30.5);
  EXPECT_TRUE(reads(i18n("securitycode_done"))) << "only the answer got lost";
  EXPECT_FALSE(panel->isOnStage());
}

// The player isn't told about requests that they didn't ask for, nor a second time when one tap
// makes two requests.
TEST_F(GameTest, AServerThatFailsIsToldOnceToWhoTapped) {
  ToldRefusals told;
  replies({.refusal = gErrDef::Err_SERVICE_EXCEPTION});
  for (const auto& [button, count] : {std::pair{"alliance", 1}, {"arena", 1}, {"items", 0}}) {
    told.since();
    tap(button);
    step(1);
    VornDRemoveAllPanelFromManager();  // as it closes, the bag reports what was seen
    step(1);
    EXPECT_EQ(told.since(), count) << button;
  }
}

// Some screens have their own texts for refusals, and others repeat a request every minute.
TEST_F(RefusalsTest, AScreenTellsOnceThatTheServerFails) {
  ToldRefusals told;
  open("wargemLevelUpView");
  replies({.refusal = gErrDef::Err_SERVICE_EXCEPTION});
  tap("Button_levelUp");
  step(1);
  EXPECT_EQ(told.since(), 1);
  open("kingdomBattleReadyView/fighting");
  step(190);
  EXPECT_EQ(told.since(), 1);
}
