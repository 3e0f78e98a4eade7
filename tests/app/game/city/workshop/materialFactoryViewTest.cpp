/*
 * Plays the workshop's panel through simulated drags, taps and a stepped clock. The fixture opens
 * the panel before each test, pull drags a material from its cell, and places reads the wheel out
 * of the latest update message, so the tests compare what the client was told and not only what is
 * drawn. Several tests use replies to delay or lose the answers, and then the order of taps, steps
 * and answers is what is tested. A test that calls begin has to open the panel again itself.
 */
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/realm/shared/goods.h"
#include "app/state/city/cityBase.h"
#include "app/state/city/queueCtrl.h"
#include "app/state/city/stuffWorkshopCtrl.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/items/equipDesRead.h"
#include "app/state/items/exchangeDataModuleAPI.h"
#include "app/state/items/itemDesRead.h"
#include "app/state/items/playerGoods.h"
#include "app/state/player/vipCtrl.h"
#include "app/state/player/vipLocalData.h"
#include "clientTest.h"
#include "engine/scene/stage.h"
#include "engine/scene/touch.h"

class MaterialFactoryViewTest : public ClientTest {
 protected:
  // The short step after opening gives the panel time to appear before a test looks for its nodes.
  void SetUp() override {
    ClientTest::SetUp();
    open("materialFactoryView");
    step(0.2);
  }
  // The cell is the number in the node's name, counted from 1, and way is the offset from the
  // cell's button. {232, -138} takes cell 1 onto the wheel, and {-232, -138} does so for cell 4.
  // The half second is enough for an undelayed answer; after replies with more seconds, the order
  // is still under way when this returns.
  void pull(int cell, Point way) {
    drag(node("CCS_materialFactoryMainSingle_" + std::to_string(cell)).at("Button_bg"), way);
    step(0.5);
  }
  // The materials in the wheel's places, 0 for an empty place.
  std::vector<int> places() {
    // An update must have been recorded since the last forget, as back() needs at least one. The
    // result has seven entries whether or not a place has been opened, and index 0 is the material
    // being worked on.
    std::vector<int> materials;
    for (const Value& place :
         sent("MESSAGE_SERVER_MATERIAL_FACTORY_UPDATE").back()["list"].table().values())
      materials.push_back(place["mid"].integer());
    return materials;
  }
};

TEST_F(MaterialFactoryViewTest, AFingerShowsHowUntilThePlayerHasDoneIt) {
  EXPECT_TRUE(isShown("spriteHand"));
  pull(1, {232, -138});
  step(5);
  EXPECT_FALSE(node("Node_main").find("spriteHand"));
}

TEST_F(MaterialFactoryViewTest, MaterialsAreDraggedOntoTheWheel) {
  // Two materials are there from the start and three places are open, so one drag fills the wheel
  // and the drag of cell 4 only brings up the text.
  pull(1, {0, 120});  // misses the wheel
  EXPECT_EQ(places(), (std::vector{60003, 60005, 0, 0, 0, 0, 0}));
  pull(1, {232, -138});
  EXPECT_EQ(places(), (std::vector{60003, 60005, 60001, 0, 0, 0, 0}));
  pull(4, {-232, -138});
  EXPECT_TRUE(reads("All slots are taken."));

  const double owned = playerGoods::count(60003);
  // The first material needs 600 seconds. Once it is done it goes to the player and the others
  // move up by one place.
  clock_.step(600);
  step(2.5);
  EXPECT_EQ(playerGoods::count(60003), owned + 1);
  EXPECT_EQ(places(), (std::vector{60005, 60001, 0, 0, 0, 0, 0}));
  clock_.step(86400);  // the work goes on without the player
  step(2.5);
  EXPECT_EQ(places(), std::vector<int>(7));
}

TEST_F(MaterialFactoryViewTest, NameAndTimeOfEachMaterialCanBeRead) {
  for (int cell = 1; cell <= 6; ++cell) {
    const Rect box = node("CCS_materialFactoryMainSingle_" + std::to_string(cell)).worldBox();
    const Point at{box.x + box.width / 2, box.y + box.height / 2};
    // The finger stays down while the tip is measured, and is lifted at the end of each round so
    // that the next cell gets a new touch.
    TouchDispatcher::get().began(0, at);
    const Rect tip = node("CCS_commonItemTips_item").worldBox();
    EXPECT_GE(tip.x, 0) << cell;
    EXPECT_LE(tip.x + tip.width, Stage::get().display().width) << cell;
    // The tip may not rise into the description text, whichever cell it belongs to.
    EXPECT_LE(tip.top(), node("Text_activeDes").worldBox().y) << cell;
    TouchDispatcher::get().ended(0, at);
  }
}

TEST_F(MaterialFactoryViewTest, WaitingMaterialsLeaveAndLocksAreBought) {
  const double gold = playerGoods::count(1001);
  pull(1, {232, -138});
  // The scroll view holds the places behind the one being worked on, so its last child is the
  // first waiting material, 60005. Its position is taken before the first tap, because the second
  // tap must hit the same point of the screen after the list has changed.
  const Node& first = *node("ScrollView_main").holder().children().back();
  const Point at = first.toWorld({first.width() / 2, first.height() / 2});
  tapAt(at);
  step(0.2);
  tapAt(at);  // a habitual double tap
  step(0.5);
  // Only 60005 has left. If the second tap counted too, 60001 would be gone and this entry would
  // be 0.
  EXPECT_EQ(places()[1], 60001) << "which has moved up";
  module<stuffWorkshopCtrl>().sendOpenPos(5);
  step(0.5);
  EXPECT_EQ(playerGoods::count(1001), gold - 200);
  module<stuffWorkshopCtrl>().sendOpenPos(5);  // this place is already open
  step(0.5);
  EXPECT_EQ(playerGoods::count(1001), gold - 200);
}

// The first answer comes while the player is asked for the second time, or after that.
TEST_F(MaterialFactoryViewTest, APlayerWhoOpensTwoSlotsAgreesToEachPrice) {
  // Each round begins a new game, so the prices start again at 100 gold for the first extra slot
  // and 200 for the next.
  for (const bool isFirstOpen : {true, false}) {
    begin();
    open("materialFactoryView");
    step(0.2);
    const double gold = playerGoods::count(1001);
    const auto ask = [&] {
      // The last two children are the open waiting places, so the third from the end is the first
      // locked one. The children are looked up at each call, as the list may have changed since
      // the first question.
      const auto& slots = node("ScrollView_main").holder().children();
      tap(*slots[slots.size() - 3]);
      step(0.5);
    };
    ask();
    replies({.seconds = 2});
    tap("Open");
    ask();
    // The first answer is due 2 seconds after the first tap on Open, and asking again takes 0.5.
    // With the step it arrives while the second question is shown; without it the second agreement
    // is given at 0.5 seconds, before the answer.
    step(isFirstOpen ? 2 : 0);
    tap("Open");
    step(3);
    // Both ways only 100 gold is gone by now. In the first case the player agreed to a price that
    // no longer holds, so he is asked again for 200, which makes 300 in all. In the second case
    // both orders were for the same slot, which is paid for once.
    EXPECT_EQ(playerGoods::count(1001), gold - 100);
    EXPECT_EQ(reads("Open another slot for 200 gold?"), isFirstOpen);
    if (isFirstOpen) tap("Open");
    step(3);
    EXPECT_EQ(playerGoods::count(1001), gold - (isFirstOpen ? 300 : 100));
    replies({});
  }
}

TEST_F(MaterialFactoryViewTest, TheClientAsksForTheMaterialsUntilTheyArrive) {
  replies({.isLost = true});
  pull(1, {232, -138});
  step(61);  // both the order and the first query are lost
  // Forgetting the earlier messages makes sure that the update found below came after the
  // connection was restored.
  forget();
  replies({});
  step(35);
  ASSERT_FALSE(sent("MESSAGE_SERVER_MATERIAL_FACTORY_UPDATE").empty());
  // The lost order is not made up for: the third place, where the material would have gone, stays
  // empty.
  EXPECT_EQ(places()[2], 0);
}

TEST_F(MaterialFactoryViewTest, NobodyReadsThatAllSlotsAreTakenBeforeTheyAreKnown) {
  begin();
  // The fourth place is ordered before the delay is set. The panel then opens with its list still
  // 5 seconds away, and both drags happen within the first second. They must be accepted, since
  // four places hold the two old materials and the two new ones.
  module<stuffWorkshopCtrl>().sendOpenPos(4);
  replies({.seconds = 5});
  open("materialFactoryView");
  for (int i = 0; i < 2; ++i) pull(1, {232, -138});
  EXPECT_FALSE(reads("All slots are taken."));
  step(6);
  EXPECT_EQ(places(), (std::vector{60003, 60005, 60001, 60001, 0, 0, 0}));
}

TEST_F(MaterialFactoryViewTest, TwoOfAKindAreBothRefinedThoughTheAnswersAreLate) {
  // This takes out 60005, which leaves 60003 at work and two free places. The three drags take 1.5
  // seconds, well before the first answer, so the third can only be refused if the client counts
  // the orders that are still under way.
  tap(*node("ScrollView_main").holder().children().back());
  step(0.5);
  replies({.seconds = 5});
  for (int i = 0; i < 3; ++i) pull(1, {232, -138});
  EXPECT_TRUE(reads("All slots are taken."));
  step(6);
  EXPECT_EQ(places(), (std::vector{60003, 60001, 60001, 0, 0, 0, 0}));
}

TEST_F(MaterialFactoryViewTest, JustWhatWasTappedLeavesThoughTheAnswersAreLate) {
  pull(1, {232, -138});
  replies({.seconds = 2});
  const auto& slots = node("ScrollView_main").holder().children();  // the first place comes last
  // The second tap comes 1 second after the first, whose answer takes 2. By the time both are
  // answered 60001 has moved up from the third place to the second, yet it must be the one removed
  // by the second tap.
  tap(*slots[slots.size() - 1]);
  step(1);
  tap(*slots[slots.size() - 2]);
  step(4);
  EXPECT_EQ(places(), (std::vector{60003, 0, 0, 0, 0, 0, 0}));
}

TEST_F(MaterialFactoryViewTest, AMaterialWhoseWorkHasBegunMeanwhileCannotBeTakenOut) {
  // This leaves 2 of the first material's 600 seconds. The answer takes 3, so 60005 has moved to
  // the front and is being worked on before the request to remove it is settled.
  clock_.step(598);
  replies({.seconds = 3});
  tap(*node("ScrollView_main").holder().children().back());
  step(4);
  EXPECT_EQ(places()[0], 60005);
  EXPECT_TRUE(reads("changed in the meantime"));
}

TEST_F(MaterialFactoryViewTest, SpeedingUpFinishesTheWork) {
  const double gold = playerGoods::count(1001);
  // The price is read before the tap, while the first material is still at work.
  const double price = module<queueCtrl>().getSpeedUpGold(gQueueTypeDef::stuff_workshop, true);
  tap(node("CCS_materialFactoryScrollSingle_main").at("Button_bg"));
  EXPECT_TRUE(reads("3 times left today"));
  tap("Button_yes");
  step(1.5);
  EXPECT_TRUE(isShown("AnimationGainItem")) << "what he has made";
  step(1);
  EXPECT_EQ(playerGoods::count(1001), gold - price);
  EXPECT_EQ(places()[0], 60005);
  // One of the day's three uses is gone. The next day, the count is back at 3.
  EXPECT_EQ(sent("MESSAGE_SERVER_MATERIAL_FACTORY_UPDATE").back()["count"].num(), 2);
  clock_.step(24 * 3600);
  step(2.5);
  EXPECT_EQ(sent("MESSAGE_SERVER_MATERIAL_FACTORY_UPDATE").back()["count"].num(), 3);
}

TEST_F(MaterialFactoryViewTest, CollectedMaterialsAreShownEvenDuringACallToARally) {
  tap(node("CCS_materialFactoryScrollSingle_main").at("Button_bg"));
  tap("Button_yes");
  // The rally panel opens before the answer to the speed-up has been shown, and must not swallow
  // the animation.
  open("allianceWarJijieTip");
  step(1.5);
  EXPECT_TRUE(isShown("AnimationGainItem"));
}

TEST_F(MaterialFactoryViewTest, FinerMaterialsNeedVip) {
  // The expectation follows the player's level, so the test holds whether or not he has reached
  // VIP 13.
  const bool isAllowed = module<vipCtrl>().getCurrentVipLv() >= VIP_LV13_LIMITED;
  tap("Button_change");
  EXPECT_EQ(reads("Finer materials need VIP 13."), !isAllowed);
  EXPECT_FALSE(reads("vip_button")) << "a text, not its key";
}

TEST_F(MaterialFactoryViewTest, VipPointsBoughtForFinerMaterialsCanBeUsedAtOnce) {
  constexpr int kPoints = 502101;
  // Taking away whatever the player owns makes the counts below exact: 1 after buying and 0 after
  // using.
  playerGoods::gain(kPoints, -playerGoods::count(kPoints));
  tap("Button_change");
  tap("Button_yes");
  step(0.5);
  tap("Button_points");
  step(0.5);
  tap(beside("10 VIP Points", "Button_buy"));
  step(1.1);
  EXPECT_EQ(playerGoods::count(kPoints), 1);
  tap(beside("10 VIP Points", "Button_use"));
  step(0.5);
  EXPECT_EQ(playerGoods::count(kPoints), 0);
}

TEST_F(MaterialFactoryViewTest, NoMaterialIsMissingWhenTheQualityChangesUnderAFinger) {
  // The points for the whole level are added, so the level is reached even from zero. Without it
  // the change of quality would be refused.
  playerGoods::gain(gIDDef::VIP_POINT, vipLocalData::pointsOfLevel(VIP_LV13_LIMITED));
  step(0.2);
  Node& cell = node("CCS_materialFactoryMainSingle_5");
  const Rect box = cell.at("Button_bg").worldBox();
  const Point at{box.x + box.width / 2, box.y + box.height / 2};
  // Touch 1 keeps holding the cell, which hides its icon, while the button is tapped. Letting go
  // afterwards must bring the icon back although the cell's material has been replaced in between.
  TouchDispatcher::get().began(1, at);
  EXPECT_FALSE(cell.at("Image_icon").isShown());
  tap("Button_change");
  TouchDispatcher::get().ended(1, at);
  EXPECT_TRUE(cell.at("Image_icon").isShown());
}

TEST_F(MaterialFactoryViewTest, FinerMaterialsAreCalledSo) {
  playerGoods::gain(gIDDef::VIP_POINT, vipLocalData::pointsOfLevel(VIP_LV13_LIMITED));
  step(0.2);
  tap("Button_change");
  EXPECT_TRUE(reads("The workshop now refines Fine materials."));
  pull(1, {232, -138});
  // Index 2 is the first free place behind the two materials from the start, so it holds what was
  // just dragged from cell 1.
  EXPECT_EQ(itemDesRead::getName(places()[2]), "Iron Ore (Fine)");
}

TEST_F(MaterialFactoryViewTest, AHigherWorkshopAndBetterSmithsWorkFaster) {
  for (int bid : {BUILDID::MATERIAL_WORKSHOP, BUILDID::BLACK_SMITH}) {
    // The discount is the share of the time that remains, so a smaller value means faster work.
    // The building is raised through the object that info returns, and the second building is
    // compared with the share already lowered by the first.
    const double share = module<stuffWorkshopCtrl>().getDiscount();
    Building building = playerCity().getBuildCell(bid, 0)->info();
    building.lv(building.lv() + 5);
    EXPECT_LT(module<stuffWorkshopCtrl>().getDiscount(), share) << bid;
    open("buildInfoPanel", {Table{{"bid", bid},
                                  {"iid", 0},
                                  {"btype", BUILD_TYPE::INNER},
                                  {"bstate", BUILD_STATE::NORMAL}}});
    step(0.5);
    EXPECT_TRUE(reads("Speed of making materials")) << bid;
  }
}

// The workshop's places cost gold and time, so its materials have to be worth something.
TEST_F(MaterialFactoryViewTest, EveryMaterialCanBeTraded) {
  int materials = 0;
  for (int quality = 0; quality < 5; ++quality)
    for (const Value& material : equipDesRead::getFactoryList(quality).values()) {
      ++materials;
      const Value mid = material["mid"];
      EXPECT_EQ(backpackltCtrl::getResultType(mid), gItemEffectDef::EXCHANGE) << mid.text();
      const Table offers = module<exchangeDataModuleAPI>().getExchangeList(mid);
      // The lists count from 1, and offers[1] below needs at least one offer.
      ASSERT_FALSE(offers.isEmpty()) << mid.text();
      const Value wanted = offers[1]["result"][1]["id"];
      const double before = playerGoods::count(wanted);
      // The player gets just what one exchange uses up, so the test doesn't depend on his stock.
      playerGoods::gain(mid, offers[1]["useItem"][1]["count"].num());
      module<exchangeDataModuleAPI>().exchange(offers[1]["exchangeID"], 1);
      EXPECT_GT(playerGoods::count(wanted), before) << mid.text();
    }
  // The total also catches an empty list, for which the inner loop would check nothing.
  EXPECT_EQ(materials, 30);
}
