#include "app/common/panels/gamePanelManager.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/city/zym_buildDef.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/scene/worldMap/mapThing.h"
#include "app/state/activities/treviFountainCtrl.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/city/cityBase.h"
#include "app/state/city/cityltCtrl.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/playerGoods.h"
#include "app/state/others/realmWorld.h"
#include "app/state/schedule/activityShowCtrl.h"
#include "clientTest.h"
#include "engine/effects/particleSystem.h"
#include "engine/scene/touch.h"

class TreasureHuntViewTest : public ClientTest {
 protected:
  double freeWishes() {
    return module<treviFountainCtrl>().getTreviFountainData()["multipleTimes"].num();
  }
  void wish() {
    tap("Button_wish");  // the first button wishes for food
    step(1);
  }
  // At level 1 the second edition's fountain yields as much as the first edition's well at level
  // 7.
  void beginAlike(const std::string& edition) {
    begin({.edition = edition});
    if (auto fountain = playerCity().find(ZYM_BUILDID::WISH_FOUNTAIN, 0)) fountain->lv(1);
  }
  void freeThenGold(const std::string& edition) {
    beginAlike(edition);
    open("treasureHuntView");
    step(0.2);
    const double food = playerGoods::count(1002), gold = playerGoods::count(1001);
    wish();
    EXPECT_EQ(freeWishes(), 4);
    EXPECT_GE(playerGoods::count(1002), food + 6720);
    EXPECT_TRUE(reads("6,720"));
    askModule("wishes", "addFree", {-4});
    step(0.2);
    wish();
    EXPECT_TRUE(reads("Wish for 40 gold?"));
    EXPECT_EQ(playerGoods::count(1001), gold);
    tap("OK");
    step(1);
    EXPECT_EQ(playerGoods::count(1001), gold - 40);
    wish();  // the player isn't asked again today
    EXPECT_EQ(playerGoods::count(1001), gold - 80);
  }
};

TEST_F(TreasureHuntViewTest, WishesAreFreeThenCostGold) { freeThenGold("kest"); }
TEST_F(TreasureHuntViewTest, SoTheyAreInTheSecondEdition) { freeThenGold("zym"); }

// A beginner shouldn't spend wishes on iron, which is of no use until the castle is much higher.
TEST_F(TreasureHuntViewTest, ResourcesThatTheCastleCannotUseYetCannotBeWishedFor) {
  for (const char* edition : {"kest", "zym"})
    for (const int level : {9, 15}) {
      begin({.edition = edition});
      playerCity().findMeant(BUILDID::CASTLE, {}, {})->lv(level);
      open("treasureHuntView");
      step(0.5);
      for (const char* opens : {"castle level 10", "castle level 15"})
        EXPECT_EQ(reads(opens), level == 9) << edition << " " << opens;
    }
}

TEST_F(TreasureHuntViewTest, ItsHeadExplainsAndCloses) {
  for (const char* edition : {"kest", "zym"}) {
    begin({.edition = edition});
    const Handle<View> fountain = open("treasureHuntView");
    step(0.5);
    tap("Button_help");
    step(0.5);
    EXPECT_TRUE(reads("Throw a coin")) << edition;
    VornDCurrentTopPanelFromManager()->closePanel();
    step(0.5);
    tap("Button_close");
    step(0.5);
    EXPECT_FALSE(fountain->isOnStage()) << edition;
  }
}

TEST_F(TreasureHuntViewTest, TheLightOfAWishGoesOutAndItsWellCanBeRead) {
  const Handle<View> fountain = open("treasureHuntView");
  step(0.2);
  wish();
  step(3);
  for (const char* burst : {"wishpool_parNode", "particle_crit"}) {
    const Node* lights = fountain->node().find(burst);
    if (!lights) continue;
    for (const Ref<Node>& light : lights->children())
      EXPECT_EQ(dynamic_cast<ParticleSystem&>(*light).count(), 0);
  }
}

TEST_F(TreasureHuntViewTest, AFingerThatStaysGoesOnWishing) {
  begin({.edition = "kest"});
  open("treasureHuntView");
  step(0.2);
  const Rect box = node("Button_wish").worldBox();
  const Point at{box.x + box.width / 2, box.y + box.height / 2};
  TouchDispatcher::get().began(0, at);
  step(0.45);
  EXPECT_EQ(freeWishes(), 5);
  step(0.75);  // wishes at 0.5, 0.8 and 1.1 seconds
  TouchDispatcher::get().ended(0, at);
  step(1);
  EXPECT_EQ(freeWishes(), 2);
}

TEST_F(TreasureHuntViewTest, AllWellsCanBeSeenOnLowScreens) {
  for (const char* edition : {"kest", "zym"}) {
    begin({.edition = edition, .height = 853});
    if (auto fountain = playerCity().find(ZYM_BUILDID::WISH_FOUNTAIN, 0)) fountain->lv(1);
    open("treasureHuntView");
    step(0.2);
    EXPECT_GE(beside("504", "Button_wish").worldBox().y, node("Image_bar").worldBox().top());
    EXPECT_LE(beside("+1,344", "Image_icon").worldBox().top(), node("Image_head").worldBox().y + 5);
  }
}

TEST_F(TreasureHuntViewTest, AHigherWellGivesMore) {
  for (const auto& [edition, bid] :
       {std::pair{"kest", BUILDID::WISHING_WELL}, {"zym", ZYM_BUILDID::WISH_FOUNTAIN}}) {
    beginAlike(edition);
    const Building well = *playerCity().find(bid, 0);
    open("treasureHuntView");
    step(0.2);
    EXPECT_TRUE(reads("6,720")) << edition;
    playerCity().upgradeBuildReq(well.index(), OPERATE_MODE::IMMEDIATELY, bid);
    step(0.2);
    EXPECT_TRUE(reads(thousandsText(cityltCtrl::buildLvInfo(bid, well.lv(), "capacity"))))
        << edition;
    EXPECT_FALSE(reads("6,720")) << edition;
  }
}

TEST_F(TreasureHuntViewTest, CoinsGiveFreeWishes) {
  open("treasureHuntView/festival");
  step(0.2);
  const double coins = playerGoods::count(500301);
  forget();
  tap("Button_useTool");
  EXPECT_EQ(opened("itemSingleUse").size(), 1u);
  module<backpackCtrl>().reqUseItem(500301, 2);
  step(0.5);
  EXPECT_EQ(playerGoods::count(500301), coins - 2);
  EXPECT_EQ(freeWishes(), 2);
}

TEST_F(TreasureHuntViewTest, TheWellsHaveALimitForGold) {
  begin({.edition = "kest"});
  open("treasureHuntView/festival");
  constexpr double kAnyPrice = 1e6;
  for (int i = 0; i < TREASUREHUNT_COST_GOLD_MAX; ++i)
    module<treviFountainCtrl>().multiple(1022, kAnyPrice);
  step(1);
  const double gold = playerGoods::count(1001);
  module<treviFountainCtrl>().multiple(1022, kAnyPrice);
  step(0.5);
  EXPECT_TRUE(reads("pay gold for any more wishes"));
  EXPECT_EQ(playerGoods::count(1001), gold);
  module<treviFountainCtrl>().multiple(1023, kAnyPrice);
  step(0.5);
  EXPECT_LT(playerGoods::count(1001), gold) << "another has more";
}

TEST_F(TreasureHuntViewTest, AQuickSecondTapAfterTheLastFreeWishPaysNothing) {
  open("treasureHuntView/festival");
  step(0.2);
  wish();
  tap("OK");  // the player isn't asked again today
  askModule("wishes", "addFree", {1});
  step(2);
  const double gold = playerGoods::count(1001);
  const Rect button = node("Button_wish").worldBox();
  const auto tapTwice = [&] {
    for (int taps = 0; taps < 2; ++taps) {
      tapAt({button.x + button.width / 2, button.y + button.height / 2});
      step(0.15);
    }
  };
  tapTwice();
  EXPECT_EQ(freeWishes(), 0);
  EXPECT_EQ(playerGoods::count(1001), gold);
  step(1);
  tapTwice();
  EXPECT_EQ(playerGoods::count(1001), gold - 80) << "he has seen the price";
}

// On a slow network the player leaves after the first wish, and comes back before its answer.
TEST_F(TreasureHuntViewTest, APlayerWhoIsOfferedTheLastFreeWishTwicePaysNothing) {
  begin({.edition = "kest"});
  askModule("wishes", "addFree", {-4});
  const double gold = playerGoods::count(1001);
  replies({.seconds = 3});
  for (const char* amount : {"6,720", "504"}) {
    open("treasureHuntView");
    step(0.5);
    tap(beside(amount, "Button_wish"));
    step(0.5);
    VornDCurrentTopPanelFromManager()->closePanel();
  }
  step(3);
  EXPECT_EQ(freeWishes(), 0);
  EXPECT_TRUE(reads("changed in the meantime"));
  EXPECT_EQ(playerGoods::count(1001), gold);
}

TEST_F(TreasureHuntViewTest, APlayerWhoRepeatsTheLastFreeWishAfterALostAnswerPaysNothing) {
  begin({.edition = "kest"});
  askModule("wishes", "addFree", {-4});
  const double gold = playerGoods::count(1001);
  const InGame game(*this);
  replies({.isAnswerLost = true});
  module<treviFountainCtrl>().multiple(1022, 0);
  step(1);
  replies({});
  module<treviFountainCtrl>().multiple(1022, 2);
  step(1);
  EXPECT_EQ(freeWishes(), 0);
  EXPECT_EQ(playerGoods::count(1001), gold);
}

TEST_F(TreasureHuntViewTest, APlayerWhoComesBackBeforeTheAnswerSeesWhatTheWishBrought) {
  for (const char* edition : {"kest", "zym"})
    for (const bool wishesAgain : {false, true}) {
      beginAlike(edition);
      replies({.seconds = 3});
      open("treasureHuntView");
      step(0.5);
      tap(beside("6,720", "Button_wish"));
      step(0.5);
      VornDCurrentTopPanelFromManager()->closePanel();
      open("treasureHuntView");
      step(0.5);
      if (wishesAgain) tap(beside("504", "Button_wish"));
      step(2.7);
      EXPECT_TRUE(reads("8,064")) << edition << wishesAgain;
    }
}

TEST_F(TreasureHuntViewTest, APlayerWhoGotNoAnswerSeesWhatTheWishBrought) {
  replies({.seconds = 2, .isAnswerLost = true});
  open("treasureHuntView");
  step(0.5);
  const double food = playerGoods::count(gIDDef::FOOD_SAFE);
  tap(beside("6,720", "Button_wish"));
  step(30.5);
  const double brought = playerGoods::count(gIDDef::FOOD_SAFE) - food;
  EXPECT_GE(brought, 6720);
  EXPECT_TRUE(reads(thousandsText(brought)));
  EXPECT_FALSE(reads("No answer came"));
}

TEST_F(TreasureHuntViewTest, ASecondWishShowsTheResultOfTheFirstAtOnce) {
  beginAlike("zym");
  open("treasureHuntView");
  step(0.5);
  tap(beside("6,720", "Button_wish"));
  step(0.1);
  EXPECT_FALSE(reads("8,064"));
  replies({.seconds = 3});
  tap(beside("504", "Button_wish"));
  step(0.5);
  EXPECT_TRUE(reads("8,064"));
  EXPECT_FALSE(reads("604"));
  step(3);
  EXPECT_TRUE(reads("604"));
}

TEST_F(TreasureHuntViewTest, TheWitchMakesACityATentForAnHour) {
  open("treasureHuntView");
  step(0.2);
  tap("Button_witch");
  step(0.5);
  EXPECT_TRUE(isShown("Text_free_count")) << "she stands before the fountain";
  tap("Button_select");
  step(0.5);
  EXPECT_FALSE(reads("The witch loves a good prank"));
  const std::string victim = text("Text_name");
  const auto looksLikeATent = [&] {
    for (const Member& lord : module<realmWorld>().lords())
      if (victim.ends_with(")" + lord.uinfo().nickName()))
        return MapThing(*module<realmMap>().city(lord.minfo().uid())).picture ==
               &mapPictures::find("map_camp");
    throw std::runtime_error("nobody is called " + victim);
  };
  EXPECT_FALSE(looksLikeATent());
  tap("Text_name");
  tap("Button_ok");
  step(0.5);
  EXPECT_TRUE(reads("The witch is on her way."));
  EXPECT_TRUE(looksLikeATent());
  clock_.step(3600);
  step(1.5);
  EXPECT_FALSE(looksLikeATent());
}

TEST_F(TreasureHuntViewTest, ANewDayShowsItsFreeWishes) {
  open("treasureHuntView");
  askModule("wishes", "addFree", {-5});
  step(0.5);
  EXPECT_FALSE(isShown("Text_free"));
  module<backpackCtrl>().reqUseItem(500301, 2);  // these extra wishes don't expire with the day
  clock_.step(24 * 3600);
  step(2);
  EXPECT_TRUE(isShown("Text_free"));
  EXPECT_EQ(freeWishes(), 5 + 2);
  tap("Button_wish");
  clock_.step(24 * 3600);
  step(2);
  EXPECT_EQ(freeWishes(), 5 + 2);
}

TEST_F(TreasureHuntViewTest, TheWellsShowTheFestivalsEndAtOnce) {
  open("treasureHuntView");
  step(0.5);
  EXPECT_TRUE(reads("+1,344"));
  module<activityShowCtrl>().setState(gActivityTimeActivityID::BUMPER_TREVIFOUNTAIN,
                                      gActivityState::CLOSE);
  step(0.5);
  EXPECT_FALSE(reads("+1,344"));
}
