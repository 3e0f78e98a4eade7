/*
 * Plays through training, promoting, healing and dismissing soldiers, and checks that prices,
 * counts and questions on the screen stay true when something changes meanwhile. Orders come from
 * taps or straight from armyCtrl, and replies decides whether later ones are answered late,
 * refused or lost. clock_.step moves the clock far ahead, and the shorter step after it lets the
 * game and its open screens catch up. Many tests run once for each edition, "kest" and "zym", and
 * call begin or play again to start each round afresh.
 */
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/strings/numberText.h"
#include "app/common/widgets/commonSlider.h"
#include "app/common/widgets/lists/commonListView.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/armyDef.h"
#include "app/game/city/buildings/buildTipPanel.h"
#include "app/realm/shared/goods.h"
#include "app/realm/shared/queues.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/base/records.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/armyltCtrl.h"
#include "app/state/city/buildingEntity.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/schedule/luckyDayActivityCtrl.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "emptied.h"
#include "engine/widgets/pageView.h"
#include "gameTest.h"

namespace {

// Counts only soldiers who are at home and fit; those who are out, wounded or still in training
// are left out.
double have(int armyId) { return module<armyCtrl>().getArmyCount(armyId, gArmyOpType::normal); }

}  // namespace

// Gives the tests two ways to the training screen. openCamp opens the panel directly, while
// enterStables and tapTrain go through the city, which the tests that use them start with play.
// SetUp has already begun a game, so a test calls begin or play itself only for a fresh start or
// another edition.
class SoldiersCampViewTest : public GameTest {
 protected:
  void SetUp() override { begin(); }
  void openCamp(int bid, int type = TRAIN_TYPE::SOLDIERS) {
    open("soldiersCampView", {bid, type, Value(), module<cityBuildMgr>().getBuildByBid(bid)});
  }
  // Taps the stables in the city, then `operation` in the ring of buttons around them.
  void tapStables(std::string_view operation) {
    cityBuilding* stables = city().getBuildingByBuildId(BUILDID::STABLES);
    // In a helper this assertion ends only the helper. The test goes on after it, so its later
    // checks may fail as well.
    ASSERT_TRUE(stables);
    // Zero seconds put the view there at once. A view still moving could carry the building away
    // from the point that is tapped.
    city().lookAt(*stables, {.seconds = 0});
    tap(*stables);
    // The ring of buttons needs time to open before one of them can be tapped.
    step(1);
    tapRing(operation);
  }
  void tapRing(std::string_view operation) {
    // Starts at the name frame inside the ring and climbs until a parent is the buildTipPanel,
    // which finds a button by the name of its operation. The loop ends only at such a parent, so a
    // ring must be open already.
    Node* ring = &node("BuildingNameFrame");
    while (!ring->view<buildTipPanel>()) ring = ring->parent();
    tap(ring->view<buildTipPanel>()->getBtnByOpName(operation)->button());
    step(0.5);
  }
  void enterStables() { tapStables("OpTrain"); }
  // For a ring that is already open, when something else has led the player to the building;
  // enterStables opens the ring first.
  void tapTrain() { tapRing("OpTrain"); }
  // Sets the slider by the number of soldiers, not by a position on its bar: 10 means ten
  // soldiers, as the prices in the tests show.
  void chooseCount(double count) {
    node("CCS_commonSlider_slider").as<commonSlider>().updateSlier(count);
  }
};

TEST_F(SoldiersCampViewTest, TroopsArePaidForAndArriveInTime) {
  play();
  enterStables();
  // A Steppe Archer costs 104 food and 18 seconds; research and companions save about a quarter of
  // the time.
  EXPECT_EQ(text("Text_soldierName"), "Steppe Archer");
  chooseCount(10);
  // Ten archers would need 180 seconds; 138 are left after the savings, which is 77 percent.
  EXPECT_EQ(text("Text_trainTime"), "00:02:18");
  const double lancers = have(505), food = playerGoods::count(gIDDef::FOOD);
  tap("Button_train");
  step(0.1);
  // The food is taken when the order is given, 10 times 104, while the soldiers come only at the
  // end. The clock then moves 180 seconds, more than the 138 needed.
  EXPECT_EQ(food - playerGoods::count(gIDDef::FOOD), 1040);
  EXPECT_EQ(have(505), lancers);
  clock_.step(180);
  step(1.1);
  EXPECT_EQ(have(505), lancers + 10);
}

// Light Riders cost iron, but a city whose castle has level 9 has no iron mine yet.
TEST_F(SoldiersCampViewTest, WhatTheCityDoesNotMakeYetIsAskedForInSight) {
  for (const char* edition : {"kest", "zym"}) {
    play({.edition = edition});
    // The level is set before the screen opens, so that the screen is built for a city without an
    // iron mine.
    playerCity().getBuildCell(BUILDID::CASTLE, 0)->info().lv(9);
    openCamp(BUILDID::STABLES);
    step(1);
    chooseCount(13);
    const double iron = playerGoods::count(gIDDef::IRON);
    // Thirteen Light Riders at 16 iron each make 208. The amount must be visible before the order
    // and be what is really taken.
    EXPECT_TRUE(reads("208")) << edition;
    tap("Button_train");
    step(1);
    EXPECT_EQ(playerGoods::count(gIDDef::IRON), iron - 208);
  }
}

TEST_F(SoldiersCampViewTest, SoldiersWhoComeHomeAreCountedButDoNotChangeTheChosenCount) {
  for (const char* edition : {"kest", "zym"}) {
    begin({.edition = edition});
    openCamp(BUILDID::STABLES);
    chooseCount(10);
    // The training time stands for the chosen count: if the slider moved, the time would change
    // with it.
    const std::string time = text("Text_trainTime");
    // Wounded soldiers of another kind change the state of the army too and must leave the choice
    // alone, just like the healthy ones who arrive next.
    playerGoods::addWounded(404, 5);
    step(0.1);
    EXPECT_EQ(text("Text_trainTime"), time);
    playerGoods::gain(505, 777);
    step(1.1);
    EXPECT_EQ(text("Text_trainTime"), time);
    EXPECT_TRUE(reads(thousandsText(have(505)))) << edition;
    tap("Button_info");
    // The page about the soldier is open now, and its count has to follow new arrivals as well.
    playerGoods::gain(505, 222);
    step(1.1);
    EXPECT_TRUE(reads("In the city: " + thousandsText(have(505)))) << edition;
  }
}

// Soldiers come home just when the player has emptied the field to write another count.
TEST_F(SoldiersCampViewTest, SoldiersWhoComeHomeDoNotInterruptTheTypingOfACount) {
  for (const char* screen : {"soldiersCampView", "troopPromotionView"}) {
    begin();
    open(screen);
    step(0.5);
    TextField& count = emptied(node("TextField_count"));
    // The two screens show different kinds, 505 for training and 401 for promotion, so one of each
    // arrives and either screen has a reason to refresh.
    for (int kind : {401, 505}) playerGoods::gain(kind, 1);
    step(1.1);
    count.insert("7");
    step(1.1);
    // If the refresh wrote a count into the empty field, the typed 7 would join it and the text
    // would be longer. The next line proves that the screen did refresh.
    EXPECT_EQ(text("TextField_count"), "7") << screen;
    EXPECT_TRUE(reads(thousandsText(have(screen[0] == 's' ? 505 : 401)))) << screen;
  }
}

TEST_F(SoldiersCampViewTest, WhatIsAskedAboutATrainingEndsWithIt) {
  for (const char* button : {"Button_speedUp", "Button_Cancel"}) {
    module<armyCtrl>().trainArmyReq(BUILDID::RANGE, 603, 60, 0);
    openCamp(BUILDID::RANGE);
    tap(button);
    ASSERT_TRUE(isShown("Button_yes"));
    // Sixty Crossbowmen take 553 seconds, so 1,000 end the training while the question is open.
    // This also frees the range for the second round.
    clock_.step(1000);
    step(1.5);
    EXPECT_FALSE(isShown("Button_yes")) << button;
  }

  module<armyCtrl>().trainArmyReq(BUILDID::RANGE, 603, 60, 0);
  openCamp(BUILDID::RANGE);
  // The cancellation is answered only after two seconds. This leaves time to ask about speeding up
  // a training that is about to disappear, and the answer must close that question too.
  replies({.seconds = 2});
  tap("Button_Cancel");
  tap("Button_yes");
  tap("Button_speedUp");
  ASSERT_TRUE(isShown("Button_yes"));
  step(3);
  EXPECT_FALSE(isShown("Button_yes")) << "it was given up";
  EXPECT_TRUE(isShown("Button_train"));
}

TEST_F(SoldiersCampViewTest, ALostOrderIsTold) {
  constexpr int kGatherers = 525;
  const double atHome = have(505);
  module<kingdomMapCtrl>().reqBackQueueById(kGatherers);
  // The march is well on its way home by now, so it arrives before the wait for the lost order is
  // over. The screen must not take these arrivals for the soldiers it ordered.
  step(45);
  openCamp(BUILDID::STABLES);
  replies({.isLost = true});
  tap("Button_train");
  step(1);
  EXPECT_FALSE(reads("No answer")) << "it may still answer";
  step(30);
  ASSERT_GT(have(505), atHome);
  EXPECT_TRUE(reads("No answer")) << "who came home wasn't trained";

  // The second half repeats this for speeding up. Answers work again so that the training can
  // start, and the old message must be gone, or the check at the end would find that one.
  replies({});
  module<armyCtrl>().trainArmyReq(BUILDID::RANGE, 603, 60, 0);
  step(5);
  openCamp(BUILDID::RANGE);
  ASSERT_FALSE(reads("No answer"));
  replies({.isLost = true});
  tap("Button_speedUp");
  tap("Button_yes");
  step(31);
  EXPECT_TRUE(reads("No answer"));
}

TEST_F(SoldiersCampViewTest, PowerFollowsTheTroops) {
  const auto power = [] { return module<lordInfoCtrl>().getBaseInfo().totalFc(); };
  step(1.1);
  const double before = power(), ofAll = module<allianceMgr>().getAllianceTotalBattle();
  // Training at once is paid in gold, so the player gets enough of it before the order.
  playerGoods::gain(gIDDef::GOLD, 1e6);
  module<armyCtrl>().trainArmyReq(BUILDID::STABLES, 505, 10, OPERATE_MODE::IMMEDIATELY);
  step(1.1);
  const double trained = power();
  EXPECT_GT(trained, before);
  // The player's gain must appear in the alliance's total with exactly the same amount, so neither
  // figure may lag behind the other.
  EXPECT_EQ(module<allianceMgr>().getAllianceTotalBattle() - ofAll, trained - before);
  module<armyCtrl>().fireArmyReq(505, 10, gArmyOpType::normal);
  step(1.1);
  // Dismissing the same ten must restore the old figure exactly, so nothing may be left over from
  // adding and subtracting.
  EXPECT_EQ(power(), before);
  playerGoods::gain(801, 10);
  step(1.1);
  EXPECT_EQ(power(), before + 10 * armyltCtrl::armyAttr(801, ARMY_ATTR::POWER).num()) << "traps";
}

TEST_F(SoldiersCampViewTest, TheHeadTellsWhatTheStoresHold) {
  for (const char* edition : {"kest", "zym"}) {
    begin({.edition = edition});
    openCamp(BUILDID::STABLES);
    // The food arrives after the screen has opened, and 5 million is enough to change even a
    // shortened number.
    playerGoods::gain(gIDDef::FOOD, 5e6);
    step(0.1);
    EXPECT_TRUE(reads(VornDConvertNumberWithUnit(playerGoods::count(gIDDef::FOOD)).text()))
        << edition;
  }
}

TEST_F(SoldiersCampViewTest, GoldIsAskedForOnceADay) {
  openCamp(BUILDID::STABLES);
  // Trains a hundred archers for 63 gold and 10,400 food and returns how many came. isAsked tells
  // whether a question is expected; until it is answered, nobody may be trained. The costs are
  // compared with the number that came, so an order that fails must cost nothing.
  const auto trainsAtOnce = [&](bool isAsked) {
    const double before = have(505), gold = playerGoods::count(gIDDef::GOLD);
    const double food = playerGoods::count(gIDDef::FOOD);
    chooseCount(100);
    EXPECT_EQ(text("Text_goldNow"), "63");
    tap("Button_trainNow");
    if (isAsked) {
      EXPECT_EQ(have(505), before);
      tap("Button_yes");
    }
    step(0.1);
    const double trained = have(505) - before;
    EXPECT_EQ(gold - playerGoods::count(gIDDef::GOLD), trained ? 63 : 0);
    EXPECT_EQ(food - playerGoods::count(gIDDef::FOOD), trained * 104);
    return trained;
  };
  EXPECT_EQ(trainsAtOnce(true), 100);
  EXPECT_EQ(trainsAtOnce(false), 100);
  // Comparing only the day of the month would take this for the same day and skip the question.
  clock_.step(30 * 86400);  // the same day of the next month
  step(0.5);
  playerGoods::gain(gIDDef::FOOD, 20000);  // the soldiers have eaten all the food meanwhile
  EXPECT_EQ(trainsAtOnce(true), 100);
}

TEST_F(SoldiersCampViewTest, QuickTapsPayOnceAndTheCountStaysAsChosen) {
  struct Case {
    const char *slider, *button, *price;
  } cases[] = {{"CCS_commonSlider_slider", "Button_trainNow", "Text_goldNow"},
               {"CCS_commonSlider_promotion", "Button_trainNow", "Text_goldNow"},
               {"CCS_commonSlider_promotion", "btnNowPromotion", "textGoldNow"}};
  // The three cases follow each other in one game: the camp opened here, then the promotion
  // screen, then the page behind its info button. Comparing addresses in the loop tells which case
  // it is, so the order of the array matters.
  openCamp(BUILDID::STABLES);
  for (const Case& c : cases) {
    if (&c == &cases[1]) open("troopPromotionView");
    if (&c == &cases[2]) tap("Button_info");
    step(1);
    const auto choose = [&] { node(c.slider).as<commonSlider>().updateSlier(10); };
    choose();
    // This order deals with the daily question. The quick taps below then pay without one, which
    // is where paying twice could happen.
    tap(c.button);
    if (isShown("Button_yes")) tap("Button_yes");  // the question comes once a day
    step(1);
    choose();
    const std::string price = text(c.price);
    const double gold = playerGoods::count(gIDDef::GOLD);
    const Node& pressed = node(c.button);
    // The point is worked out once and tapped blindly three times, as a finger would, even if the
    // button has changed or been covered after the first tap.
    const Point at = pressed.toWorld(Point{pressed.width() / 2, pressed.height() / 2});
    for (int i = 0; i < 3; ++i) {
      tapAt(at);
      step(0.25);
    }
    // Three taps within a second must cost the price of one order.
    EXPECT_EQ(thousandsText(gold - playerGoods::count(gIDDef::GOLD)), price) << c.button;
    EXPECT_EQ(text(c.price), price) << c.button << " offers as many again, and not all there are";
  }
}

// "Train" closes the screen; opened again before the answer, the screen offers the same training.
TEST_F(SoldiersCampViewTest, APlayerWhoOrdersATrainingInBothWaysPaysOnce) {
  playerGoods::gain(gIDDef::GOLD, 1e6);
  const double gold = playerGoods::count(gIDDef::GOLD);
  // The first order is answered after 4 seconds and the second is confirmed 2 seconds after the
  // first, so it is answered at about 6. The last step ends at 7, when both answers are in.
  replies({.seconds = 4});
  for (const char* way : {"Button_train", "Button_trainNow"}) {
    openCamp(BUILDID::STABLES);
    tap(way);
    step(1);
  }
  tap("Button_yes");
  step(5);
  // The ordinary training got the stables, so the one for gold must come to nothing and cost
  // nothing, and the player is told why.
  EXPECT_TRUE(module<queueCtrl>().queryQueue(gQueueTypeDef::stables_queue));
  EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold);
  EXPECT_TRUE(reads("changed in the meantime"));
  EXPECT_TRUE(isShown("Button_speedUp"));
}

TEST_F(SoldiersCampViewTest, NobodyTrainsWhereAnUpgradeHasBegunMeanwhile) {
  openCamp(BUILDID::STABLES);
  // The upgrade is answered at 4 seconds and the training is ordered at 1, when the screen can't
  // know of the upgrade yet. Of the two, only the upgrade may take hold.
  replies({.seconds = 4});
  {
    const InGame game(*this);
    playerCity().upgradeBuildReq(playerCity().find(BUILDID::STABLES, 0)->index(),
                                 OPERATE_MODE::NORMAL, BUILDID::STABLES);
  }
  step(1);
  tap("Button_train");
  step(5);
  EXPECT_TRUE(module<cityBuildMgr>().getBuildByBid(BUILDID::STABLES)->getBuildQueue());
  EXPECT_FALSE(module<queueCtrl>().queryQueue(gQueueTypeDef::stables_queue));
}

TEST_F(SoldiersCampViewTest, TheLuckyDaysEndChangesThePrice) {
  auto& day = module<luckyDayActivityCtrl>();
  day.setEffect(gLuckyDayActivityEffectType::TRAIN_SOLDIERS);
  openCamp(BUILDID::STABLES);
  chooseCount(10);
  // Takes away all the food, so the order is priced for a city that has none.
  playerGoods::gain(gIDDef::FOOD, -playerGoods::count(gIDDef::FOOD));
  step(0.1);
  const std::string lucky = text("Text_goldNow");
  const double gold = playerGoods::count(gIDDef::GOLD);
  tap("Button_trainNow");
  EXPECT_TRUE(reads(lucky));
  // The lucky day ends while the question is open. The button and the question must both take on
  // the usual price, and the question must stay open to be answered.
  day.setEffect(0);
  step(0.5);
  const std::string usual = text("Text_goldNow");
  EXPECT_NE(usual, lucky);
  EXPECT_FALSE(reads(lucky)) << "neither on the screen nor in its question";
  tap("Button_yes");
  step(0.5);
  // What is charged has to be the price shown at the moment of the answer, not the one shown when
  // the question came up.
  EXPECT_EQ(thousandsText(gold - playerGoods::count(gIDDef::GOLD)), usual);
}

TEST_F(SoldiersCampViewTest, AResearchThatEndsChangesTimesPricesAndRoom) {
  // The ids of the technologies; each case names the one whose end should change its figures.
  constexpr int kDrill = 23001, kBandages = 22003, kBeds = 22004, kRations = 22005, kTraps = 24003,
                kEvolution = 27310;
  struct Case {
    const char* screen;
    std::vector<const char*> figures;
    int technology;
    // Whether the research also raises the count that the screen suggests when it opens. A screen
    // that is already open keeps its count.
    bool takesMore = false;
  } cases[] = {{"soldiersCampView", {"Text_trainTime", "Text_goldNow"}, kDrill, true},
               {"troopPromotionView", {"Text_trainTime", "Text_goldNow"}, kDrill},
               {"soldiersPromotion", {"textTime", "textGoldNow"}, kDrill},
               {"hospitalView", {"textHealTime", "textGold"}, kBandages},
               {"hospitalView", {"textTitle"}, kBeds},
               {"troopFlagView", {"text3"}, kBeds},
               {"troopFlagView", {"text2"}, kRations},
               {"soldiersCampView/traps", {"Text_trap"}, kTraps},
               {"soldiersCampView", {"Text_soldierName", "Text_Value_1"}, kEvolution}};
  for (const Case& c : cases) {
    begin();
    // Gives the hospital far more work than it would otherwise have, so that its time, price and
    // room have something to show.
    playerGoods::addWounded(404, 20000);
    // The research ends after 5 seconds and the step below lasts 6, so before and after are read
    // on either side of it from the same open screen.
    queues::start(gQueueTypeDef::technology_upgrade_queue, 5, {{"technologyID", c.technology}});
    const auto read = [&] {
      std::vector<std::string> all;
      for (const char* figure : c.figures) all.push_back(text(figure));
      return all;
    };
    open(c.screen);
    const std::vector<std::string> before = read();
    step(6);
    const std::vector<std::string> after = read();
    // Every figure of the case has to change, so one that stays behind is noticed even if the
    // others are right.
    for (std::size_t i = 0; i < after.size(); ++i) EXPECT_NE(after[i], before[i]) << c.screen;
    open(c.screen);
    // A newly opened screen must agree with the one that was kept open, except where it suggests a
    // larger count and its time and price grow with it.
    EXPECT_EQ(read() != after, c.takesMore) << c.screen;
  }
}

TEST_F(SoldiersCampViewTest, WhatIsMissingCanBeBought) {
  openCamp(BUILDID::STABLES);
  chooseCount(10);
  // Leaves exactly 40 food whatever the player had. Ten archers cost 1,040, so 1,000 are missing,
  // which is shown as 1.0K.
  playerGoods::gain(gIDDef::FOOD, 40 - playerGoods::count(gIDDef::FOOD));
  step(0.1);
  tap("Button_train");
  EXPECT_TRUE(reads("1.0K")) << "of food";
  const double gold = playerGoods::count(gIDDef::GOLD);
  tap("Button_now");
  step(0.1);
  EXPECT_TRUE(module<armyCtrl>().getTrainArmy(BUILDID::STABLES));
  // The 1,000 bought and the 40 in store are used up together, so just the missing part was
  // bought.
  EXPECT_EQ(playerGoods::count(gIDDef::FOOD), 0);
  EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold - 5);
}

TEST_F(SoldiersCampViewTest, OnlyWhatWasAskedAboutIsBoughtAndTrained) {
  playerGoods::gain(gIDDef::FOOD, -playerGoods::count(gIDDef::FOOD));
  openCamp(BUILDID::STABLES);
  // The use of the plan is answered only after 4 seconds, by which time the question about the
  // missing food is already open. Its effect must not change the count that the player was asked
  // about.
  replies({.seconds = 4});
  tap("Button_tool");
  tap(beside("Drill Plan II", "Button_use"));
  tap("Button_close");
  chooseCount(10);
  tap("Button_train");
  step(4.5);
  // The purchase itself is answered without delay, so a short step is enough to see the training.
  replies({});
  tap("Buy");
  step(0.1);
  EXPECT_EQ((*module<armyCtrl>().getTrainArmy(BUILDID::STABLES))["armycount"], 10);
}

TEST_F(SoldiersCampViewTest, ARefusedOrLostAnswerBlocksNothing) {
  openCamp(BUILDID::STABLES);
  chooseCount(10);
  // Three orders in a row: the first is refused, the second gets no answer and the third must
  // work. The question is answered only once, so even a refused order counts as asked for that
  // day.
  replies({.refusal = gErrDef::Err_GOLD_NOT_REACH});
  tap("Button_trainNow");
  tap("Button_yes");
  step(0.5);
  replies({.isLost = true});
  tap("Button_trainNow");
  // Waits until the lost order is given up; before that, the button may still be waiting for its
  // answer.
  step(31);
  replies({});
  const double before = have(505);
  tap("Button_trainNow");
  step(0.1);
  EXPECT_EQ(have(505), before + 10);
}

TEST_F(SoldiersCampViewTest, GoldDoesNotReplaceElitePoints) {
  for (Building building : playerCity().getBuildList().values())
    if (building.bid() == BUILDID::ELITE_PALACE) building.lv(6);
  // Two points are too few for the training, so both buttons must fail for lack of points,
  // whatever gold the player has.
  records("army").set("elitePoint", 2);
  openCamp(BUILDID::ELITE_PALACE);
  tap("Button_train");
  EXPECT_TRUE(reads("You need more elite points."));
  // The message has to fade first. Otherwise the check after the second button could find the
  // message of the first.
  step(5);
  EXPECT_FALSE(reads("You need more elite points."));
  const double gold = playerGoods::count(gIDDef::GOLD);
  tap("Button_trainNow");
  tap("Button_yes");
  step(1);
  EXPECT_TRUE(reads("You need more elite points."));
  tap("Button_trainNow");  // a refusal leaves no waiting mark on the button
  EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold);
}

// Sixty Crossbowmen cost 2,880 wood.
TEST_F(SoldiersCampViewTest, ATrainingCanBeGivenUpOrFinishedAtOnce) {
  const double wood = playerGoods::count(gIDDef::WOOD), before = have(603);
  module<armyCtrl>().trainArmyReq(BUILDID::RANGE, 603, 60, 0);
  step(0.1);
  openCamp(BUILDID::RANGE);
  EXPECT_TRUE(reads("Crossbowman"));
  EXPECT_EQ(text("Text_speedUpTime"), "00:09:13");
  tap("Button_Cancel");
  tap("Button_yes");
  step(1.5);
  EXPECT_FALSE(isShown("Text_speedUpTime"));
  EXPECT_TRUE(isShown("Button_train"));
  // Sixty cost 2,880 wood, so half is 1,440.
  EXPECT_EQ(playerGoods::count(gIDDef::WOOD), wood - 1440) << "half comes back";

  module<armyCtrl>().trainArmyReq(BUILDID::RANGE, 603, 60, 0);
  step(0.1);
  openCamp(BUILDID::RANGE);
  const double gold = playerGoods::count(gIDDef::GOLD);
  tap("Button_speedUp");
  tap("Button_yes");
  step(1.5);
  // Only the second training adds soldiers. The one given up has left none behind, so the count is
  // 60 above the start and not 120.
  EXPECT_EQ(have(603), before + 60);
  EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold - 26);
  EXPECT_FALSE(isShown("Text_speedUpTime"));
}

TEST_F(SoldiersCampViewTest, AnotherTrainingGoesOnWhenOneIsGivenUp) {
  module<armyCtrl>().trainArmyReq(BUILDID::RANGE, 603, 60, 0);
  module<armyCtrl>().trainArmyReq(BUILDID::STABLES, 503, 60, 0);
  step(0.1);
  openCamp(BUILDID::RANGE);
  // The answer about the range comes after 3 seconds, when the screen already shows the stables.
  // It must end only the training of the range, and the stables' time must stay in sight.
  replies({.seconds = 3});
  tap("Button_Cancel");
  tap("Button_yes");
  tap("Button_close");
  openCamp(BUILDID::STABLES);
  step(4);
  ASSERT_FALSE(module<armyCtrl>().getTrainArmy(BUILDID::RANGE));
  EXPECT_TRUE(isShown("Text_speedUpTime"));
}

TEST_F(SoldiersCampViewTest, ATrainingThatBeginsLateIsNamed) {
  for (const char* edition : {"kest", "zym"}) {
    begin({.edition = edition});
    replies({.seconds = 3});
    openCamp(BUILDID::STABLES);
    tap("Button_train");
    // The training was ordered just before, and its answer is still 3 seconds away. The screen
    // opens without a training and must name it once it begins.
    openCamp(BUILDID::STABLES);
    step(4);
    EXPECT_TRUE(text(node("Node_trainQueue").at("Text_name")).starts_with("Steppe Archer"))
        << edition;
  }
}

TEST_F(SoldiersCampViewTest, TrapsAreBuiltNotTrained) {
  for (const char* edition : {"kest", "zym"}) {
    begin({.edition = edition});
    // Traps share the screen with soldiers but not its wording, which the type passed to openCamp
    // decides.
    module<armyCtrl>().trainArmyReq(BUILDID::FORTRESS, 802, 20, OPERATE_MODE::NORMAL);
    openCamp(BUILDID::FORTRESS, TRAIN_TYPE::TRAP);
    EXPECT_TRUE(reads("Stop building")) << edition;
  }
}

TEST_F(SoldiersCampViewTest, ATapChoosesTheSoldierBeside) {
  for (const char* edition : {"kest", "zym"}) {
    begin({.edition = edition});
    openCamp(BUILDID::STABLES);
    step(0.5);
    auto& wheel = node("Size_ListView_soldier").as<commonListView>();
    const int best = wheel.getCurSelectedIndex();
    // Needs an item before the selected one: with index 0, the conversion of -1 to size_t would
    // give a huge index.
    tap(*wheel.getItems()[std::size_t(best - 1)]);
    step(0.5);
    EXPECT_EQ(wheel.getCurSelectedIndex(), best - 1) << edition;
  }
}

TEST_F(SoldiersCampViewTest, TheWheelComesBackToWhatWasTrainedLast) {
  openCamp(BUILDID::STABLES);
  EXPECT_EQ(text("Text_soldierName"), "Steppe Archer") << "the best";
  // The wheel needs half a second to settle between taps. Two taps move it away from the best
  // kind, so finding the Ranger later can't be a matter of the default.
  tap("Button_left");
  step(0.5);
  tap("Button_left");
  step(0.5);
  EXPECT_EQ(text("Text_soldierName"), "Ranger");
  chooseCount(1);
  tap("Button_train");
  // One soldier is trained well within a minute, so the screen opens again with nothing in
  // progress and has to choose a kind to show.
  clock_.step(60);
  step(1.1);
  openCamp(BUILDID::STABLES);
  EXPECT_EQ(text("Text_soldierName"), "Ranger");
}

TEST_F(SoldiersCampViewTest, OnlyOldTroopsCanBeSentAway) {
  openCamp(BUILDID::BARRACKS);
  tap("Button_info");
  PageView& pages = static_cast<PageView&>(node("pagviewSoldier"));
  // Each page has a button of the same name, so it is looked up within the current page. Pages are
  // read anew at each call, since the loop turns them.
  const auto dismiss = [&] {
    tap(pages.items()[std::size_t(pages.currentPage())]->at("btnDissolve"));
  };
  // The Shieldbearer is the best kind that the barracks can train. Soldiers of the two best kinds
  // can't be dismissed.
  for (const char* kind : {"Shieldbearer", "Swordsman"}) {
    dismiss();
    EXPECT_TRUE(reads("Your best troops can't be dismissed.")) << kind;
    tap("Button_yes");
    tap("btnLeft");
    step(0.5);
  }
  // Two pages further left is kind 404, which may be dismissed.
  dismiss();
  const double before = have(404);
  node("CCS_commonSlider_dismissslider").as<commonSlider>().updateSlier(400);
  tap("btnDismiss");
  tap("Button_yes");
  step(0.1);
  EXPECT_EQ(have(404), before - 400);
  // 400 of 2,400 have gone.
  EXPECT_TRUE(reads("In the city: 2,000"));
  dismiss();
  // Far more than there are, so the slider stops at all those at home. The 160 wounded of the same
  // kind must remain.
  node("CCS_commonSlider_dismissslider").as<commonSlider>().updateSlier(1e6);
  tap("btnDismiss");
  tap("Button_yes");
  step(0.1);
  EXPECT_EQ(have(404), 0);
  EXPECT_EQ(module<armyCtrl>().getArmyCount(404, gArmyOpType::wounded), 160) << "not of those";
}

TEST_F(SoldiersCampViewTest, APlayerWhoHasNoSoldiersOfAKindIsLedToTheirTraining) {
  play();
  open("armyBuildingsView");
  tap(node("Node_building_2").at("Button_go"));
  // Button_go leads to the stables in the city. After 3 seconds their ring is open, so the test
  // taps the training there without choosing the building again.
  step(3);
  tapTrain();
  EXPECT_EQ(text("Text_soldierName"), "Steppe Archer");
}

TEST_F(SoldiersCampViewTest, APlayerWhoOnlyLooksAtATrainingIsNotToldOfALostAnswer) {
  play();
  // The training starts before answers get lost, and 400 soldiers take long enough for it to
  // outlast the 31 seconds of waiting. Looking at it gives no order, so no missing answer may be
  // reported.
  module<armyCtrl>().trainArmyReq(BUILDID::STABLES, 503, 400, 0);
  step(0.1);
  replies({.isLost = true});
  enterStables();
  EXPECT_TRUE(isShown("Text_speedUpTime"));
  step(31);
  EXPECT_FALSE(reads("No answer"));
}

TEST_F(SoldiersCampViewTest, ALockedKindLeadsToTheUpgradeThatUnlocksIt) {
  play({.edition = "zym"});
  Handle<View> camp = open("soldiersCampView", {BUILDID::STABLES, 1});
  // Turns the open camp to kind 512, which the stables can't train yet.
  camp->call("initDataWithArmyID", {512, 1});
  step(1);
  tap("Button_unLock");
  step(3);
  EXPECT_FALSE(isShown("Button_unLock"));
  // The button closes the camp and leads back into the city, to the building that has to be
  // upgraded, with its ring open.
  EXPECT_TRUE(isShown("BuildingNameFrame"));
}

TEST_F(SoldiersCampViewTest, WhatAnUpgradeUnlocksCanBeTrainedWhenItEnds) {
  for (Building building : playerCity().getBuildList().values()) {
    if (building.bid() != BUILDID::STABLES) continue;
    // One level below the 15 that unlocks the next kind, so this upgrade is the one that makes the
    // difference.
    building.lv(14);
    playerCity().upgradeBuildReq(building.index(), OPERATE_MODE::NORMAL, BUILDID::STABLES);
  }
  openCamp(BUILDID::STABLES);
  chooseCount(10);
  tap("Button_right");
  step(0.5);
  EXPECT_TRUE(reads("Stables Lv. 15 unlocks this."));
  // A day is more than the upgrade needs. The screen stays open on the locked kind and must offer
  // the training by itself.
  clock_.step(86400);
  step(2.5);
  EXPECT_TRUE(isShown("Button_train"));
  // The ten chosen for the kind before must survive the visit to a locked one. Between two kinds
  // that can both be trained, the count starts again at the most.
  EXPECT_EQ(node("CCS_commonSlider_slider").as<commonSlider>().getSliderCurValue(), 10);
}

TEST_F(SoldiersCampViewTest, NewTroopsAreToldThoughTheUpgradesAnswerWasLost) {
  for (const bool isUpgraded : {true, false}) {
    play({.edition = "zym"});
    for (Building building : playerCity().getBuildList().values())
      if (building.bid() == BUILDID::STABLES) building.lv(14);
    // The first tap on "Upgrade now" leads to a second button of that name. Answers are spoiled
    // only in between, so it is the order itself that suffers.
    tapStables("OpUpgrade");
    tap("Upgrade now");
    // Two losses that look alike to the player: either the order arrives and just its answer is
    // lost, or the order never arrives. New troops may be announced only in the first case.
    replies({.isLost = !isUpgraded, .isAnswerLost = isUpgraded});
    tap("Upgrade now");
    step(31);
    replies({});
    VornDRemoveAllPanelFromManager();
    step(1);
    tapStables("OpTrain");
    EXPECT_EQ(reads("New troops!"), isUpgraded);
  }
}

TEST_F(SoldiersCampViewTest, AnotherKindStartsAtTheMost) {
  for (const char* edition : {"kest", "zym"}) {
    begin({.edition = edition});
    openCamp(BUILDID::STABLES);
    const auto count = [&] {
      return node("CCS_commonSlider_slider").as<commonSlider>().getSliderCurValue();
    };
    const double most = count();
    chooseCount(10);
    tap("Button_left");
    step(1);
    // The kind beside has the same upper limit, so the count must return to what it was before ten
    // were chosen.
    EXPECT_EQ(count(), most);
  }
}

TEST_F(SoldiersCampViewTest, APlayerWhoHasNotChosenACountIsOfferedTheLargest) {
  constexpr int kLocked = 506;
  for (Building building : playerCity().getBuildList().values()) {
    if (building.bid() != BUILDID::STABLES) continue;
    building.lv(14);
    playerCity().upgradeBuildReq(building.index(), OPERATE_MODE::NORMAL, BUILDID::STABLES);
  }
  auto camp = VornDCreatePanel("soldiersCampView");
  // The locked kind is set before the panel is shown, so the screen hasn't suggested a count for
  // any other kind. When the upgrade ends, it must offer the largest count and not stay at 1.
  camp->call("initDataWithArmyID", {kLocked, TRAIN_TYPE::SOLDIERS});
  camp->show();
  step(0.5);
  EXPECT_FALSE(isShown("Button_train"));
  clock_.step(86400);
  step(2.5);
  EXPECT_GT(node("CCS_commonSlider_slider").as<commonSlider>().getSliderCurValue(), 1);
}

TEST_F(SoldiersCampViewTest, ASoldiersPageLeadsToHisEvolution) {
  for (const char* edition : {"kest", "zym"}) {
    begin({.edition = edition});
    openCamp(BUILDID::STABLES);
    tap("Button_info");
    PageView& pages = static_cast<PageView&>(node("pagviewSoldier"));
    tap(pages.items()[std::size_t(pages.currentPage())]->at("Button_click"));
    // Looks at the latest opening of this panel and its arguments; 505 is the kind whose page was
    // showing.
    EXPECT_EQ(opened("specialSoldierInfo").back(), Args{505});
  }
}

TEST_F(SoldiersCampViewTest, TheSecondEditionLeadsToPromotion) {
  begin({.edition = "zym"});
  // Opens the camp at one kind, asks for promotion and checks what is said. The 3 seconds at the
  // end let the message go before the next one is looked for.
  const auto tells = [&](int armyId, const char* answer) {
    Handle<View> camp = open("soldiersCampView", {BUILDID::STABLES, 1});
    camp->call("initDataWithArmyID", {armyId, 1});
    tap("Button_promotion");
    EXPECT_TRUE(reads(answer)) << armyId;
    step(3);
  };
  tells(505, "These troops can't be promoted yet.");
  tells(501, "You have no such troops.");
  // From here each step changes the state a little, so the order matters: none of kind 501, then
  // thirty wounded, then the same thirty in healing.
  records("army")["wounded"].table().setById(501, 30);
  tells(501, "These troops are wounded. Heal them first.");
  // Healing in the normal way takes time, so the hospital is still busy when the next question is
  // asked.
  module<armyCtrl>().cureWoundedArmyReq({{"501", 30}}, OPERATE_MODE::NORMAL);
  tells(501, "Your hospital is healing already.");
  // Nobody of kind 502 is left at home, but the player has some who are out, so the advice is to
  // call them back.
  records("army")["troops"].table().setById(502, 0);
  tells(502, "Call your troops home first.");
  tells(503, "Go to the drill ground to promote these troops?");
  // Occupies the drill ground for ten minutes. The same kind as before now gets a different
  // question, so only the queue can be the cause.
  queues::start(gQueueTypeDef::drill_promote_army, 600);
  tells(503, "The drill ground is busy. Go there and speed it up?");
}
