#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/buffDef.h"
#include "app/constdef/world/conquestWarDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/realm/items/buffs.h"
#include "app/realm/shared/goods.h"
#include "app/state/contests/conquestWarCtrl.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/buffCtrl.h"
#include "app/state/overall/cityEffectInfoRead.h"
#include "app/state/world/realmMap.h"
#include "app/state/world/worldMapDefine.h"
#include "clientTest.h"

class CityBuffsTest : public ClientTest {
 protected:
  static Args details(int bid) {
    return {Table{{"bid", bid}, {"buffname", cityEffectInfoRead::getName(bid)}, {"buftip", ""}}};
  }
};

TEST_F(CityBuffsTest, AnEffectIsBegunFromTheList) {
  open("citybuffAndinfoView");
  tap(beside("Peace shield", "Panel_Touch"));
  EXPECT_EQ(opened("citybuffItemView").size(), 1u);
  tap(beside("24-Hour Peace Shield", "Button_use"));
  step(1);
  const auto shield = module<buffCtrl>().queryCityBuff(gBuffEffect::PEACE_SHIELD);
  ASSERT_TRUE(shield);
  EXPECT_EQ(shield->property().id(), 300202) << "the list shows the item that was used";
  EXPECT_TRUE(reads("Time left: 1d") || reads("Time left: 23:59"));
}

TEST_F(CityBuffsTest, APlayerWhoTapsTwiceBuysOrUsesOnlyOneShield) {
  constexpr int kShield = 300202;
  cityBuffs::add(gBuffEffect::PEACE_SHIELD, 600, 1);
  for (auto [owned, button, price] : {std::tuple{0, "Button_buy", 500}, {3, "Button_use", 0}}) {
    playerGoods::gain(gIDDef::GOLD, 2000);
    playerGoods::gain(kShield, owned - playerGoods::count(kShield));
    const double gold = playerGoods::count(gIDDef::GOLD);
    open("citybuffItemView");
    step(1);
    const Point at = beside("24-Hour Peace Shield", button).toWorld({20, 20});
    for (int i = 0; i < 2; ++i) {
      tapAt(at);
      step(0.2);
    }
    EXPECT_EQ(gold - playerGoods::count(gIDDef::GOLD), price);
    EXPECT_EQ(playerGoods::count(kShield), std::max(0, owned - 1));
  }
}

TEST_F(CityBuffsTest, TheCooldownIsShownInPlaceOfThePeaceShield) {
  cityBuffs::add(gBuffEffect::SHIELD_CD, 600, 0);
  open("citybuffAndinfoView");
  EXPECT_FALSE(reads("Peace shield"));
  EXPECT_TRUE(reads("Cooling down"));
}

TEST_F(CityBuffsTest, TheGloryOfAWonWarComesAndGoesWhileThePlayerLooks) {
  module<conquestWarCtrl>().setState(gConquestWarState::OPENING);
  step(1.1);
  const auto output = [this] { return text(beside("Farm", "Text_count")); };
  open("cityInfoView");
  const std::string before = output();
  open("citybuffAndinfoView");
  module<conquestWarCtrl>().setState(gConquestWarState::FINISH, true);
  step(1.1);
  EXPECT_TRUE(reads("Conqueror's glory"));
  tap("Button_close");
  EXPECT_NE(output(), before);
  open("citybuffAndinfoView");
  clock_.step(CONQUESTWAR_WIN_BUFF_LASTTIME);
  step(1.1);
  EXPECT_FALSE(reads("Conqueror's glory"));
}

// A player who attacks others loses the peace shield, and is warned first.
TEST_F(CityBuffsTest, AnAttackEndsThePeaceOfTheOwnCity) {
  const auto isSafe = [] { return module<buffCtrl>().queryCityBuff(gBuffEffect::PEACE_SHIELD); };
  MapObject prey, foe;
  for (const MapObject& object : module<realmMap>().objects()) {
    if (object.objType() == gMapObjTypeDef::mapObjTypeNpc && object.lv() == 5) prey = object;
    if (object.objType() == gMapObjTypeDef::mapObjTypePlayer && !object.aid()) foe = object;
  }
  cityBuffs::add(gBuffEffect::PEACE_SHIELD, 86400, 1);
  for (const MapObject& target : {prey, foe}) {
    playerGoods::gain(404, 1000);
    open("worldDispatchArmyView",
         {Table{{"toPoint", Table{{"x", target.x()}, {"y", target.y()}}},
                {"dispatchType", worldMapDefine::worldMapTipButtonType_gongji},
                {"instanceType", target.objType()}}});
    tap("Button_march");
    step(0.5);
    EXPECT_TRUE(isSafe());
  }
  EXPECT_TRUE(reads("This march ends its protection"));
  tap("Confirm");
  step(0.5);
  EXPECT_FALSE(isSafe());

  playerGoods::gain(300201, 1);
  module<backpackCtrl>().reqUseItem(300201, 1);
  EXPECT_FALSE(isSafe());
  open("citybuffAndinfoView");
  EXPECT_TRUE(reads("Cooling down"));
  clock_.step(module<buffCtrl>().getAngryDuration());
  step(1.1);
  module<backpackCtrl>().reqUseItem(300201, 1);
  EXPECT_TRUE(isSafe());
}

TEST_F(CityBuffsTest, OnlyTheAntiScoutCanBeSwitchedOff) {
  for (int bid : {gBuffEffect::ANTI_SCOUT, gBuffEffect::PEACE_SHIELD}) {
    cityBuffs::add(bid, 600, 0);
    open("citybuffItemView", details(bid));
    EXPECT_EQ(isShown("Button_closeBuff"), bid == gBuffEffect::ANTI_SCOUT);
  }
  open("citybuffItemView", details(gBuffEffect::ANTI_SCOUT));
  tap("Button_closeBuff");
  step(0.5);
  EXPECT_FALSE(module<buffCtrl>().queryCityBuff(gBuffEffect::ANTI_SCOUT));
  EXPECT_FALSE(isShown("Button_closeBuff"));
}

TEST_F(CityBuffsTest, WithACloverMonstersDropMore) {
  constexpr int kClover = 811039, kSpeedUp = 200102;
  playerGoods::gain(kClover, 1);
  module<backpackCtrl>().reqUseItem(kClover, 1);
  const auto finds = [] { return module<backpackCtrl>().getDropGainItemInfos().remainCount; };
  const int before = finds();
  const double speedUps = playerGoods::count(kSpeedUp);
  MapObject prey;
  for (const MapObject& object : module<realmMap>().objects())
    if (object.objType() == gMapObjTypeDef::mapObjTypeNpc && object.lv() == 5) prey = object;
  open("worldDispatchArmyView",
       {Table{{"toPoint", Table{{"x", prey.x()}, {"y", prey.y()}}},
              {"dispatchType", worldMapDefine::worldMapTipButtonType_gongji},
              {"instanceType", gMapObjTypeDef::mapObjTypeNpc}}});
  tap("Button_march");
  clock_.step(7200);
  step(1.1);
  EXPECT_EQ(finds(), before - 1);
  EXPECT_EQ(playerGoods::count(kSpeedUp), speedUps + 2);
}

TEST_F(CityBuffsTest, ItemsAndFindsAreCountedAsTheyComeAndGo) {
  constexpr int kShield = 300202, kClover = 811039;
  open("citybuffItemView", details(gBuffEffect::PEACE_SHIELD));
  const double shields = playerGoods::count(kShield);
  playerGoods::gain(kShield, 60);
  step(0.1);
  EXPECT_EQ(text(beside("24-Hour Peace Shield", "Text_num")), std::to_string(int(shields) + 60));

  playerGoods::gain(kClover, 2);
  module<backpackCtrl>().reqUseItem(kClover, 1);
  open("citybuffDesView", {"initDropGainBuffView"});
  const std::string before = text("Text_buffCount");
  playerGoods::useFind();
  playerGoods::gain(kClover, 70);
  step(0.1);
  EXPECT_NE(text("Text_buffCount"), before);
  EXPECT_TRUE(reads(std::to_string(int(playerGoods::count(kClover)))));
}

TEST_F(CityBuffsTest, TheTimeLeftStandsBelowADescriptionOfTwoLines) {
  for (const char* edition : {"kest", "zym"}) {
    begin({.edition = edition, .language = "de"});
    playerGoods::gain(415001, 1);
    module<backpackCtrl>().reqUseItem(415001, 1);
    open("citybuffAndinfoView");
    constexpr const char* kDisguise = "Eine verkleidete Burg";
    EXPECT_LE(beside(kDisguise, "Text_time").worldBox().top(),
              beside(kDisguise, "Text_des").worldBox().y)
        << edition;
  }
}

TEST_F(CityBuffsTest, ASurpriseGiftThatWorksLateShowsInTheOpenList) {
  playerGoods::gain(415001, 2);
  replies({.seconds = 3});
  open("citybuffDesView", {"initCastleAppearanceView"});
  tap("Button_use");
  open("citybuffDesView", {"initCastleAppearanceView"});
  EXPECT_FALSE(isShown("Text_time"));
  step(4);
  EXPECT_TRUE(text("Text_time").starts_with("Time left: 23:5"));
  EXPECT_EQ(text("Text_count"), "1");
}

TEST_F(CityBuffsTest, ASurpriseGiftChangesTheCastleAndAsksTheSecondTime) {
  backpackCtrl& bag = module<backpackCtrl>();
  playerGoods::gain(415001, 2);
  open("citybuffDesView", {"initCastleAppearanceView"});
  tap("Button_use");
  step(0.5);
  EXPECT_EQ(bag.getItemCount(415001), 1);
  open("citybuffDesView", {"initCastleAppearanceView"});
  tap("Button_use");
  step(0.5);
  EXPECT_EQ(bag.getItemCount(415001), 1);
  tap("OK");
  step(0.5);
  EXPECT_EQ(bag.getItemCount(415001), 0);
}
