/*
 * Plays the research screens of the college and the war academy as a player would: goods, queues
 * and levels are set up, a screen is opened, buttons are tapped and time is stepped, and then
 * texts, stocks and levels are compared. The game these tests start from already has a research
 * running in the college, so a case that needs the queue free calls endResearch before it starts
 * anything. What a tap opens is recorded until forget clears it, which is why forget often stands
 * just before the tap under test. A loop over editions or heights calls begin first, and goods,
 * levels and queues are then set for that pass alone.
 */
#include <algorithm>
#include <cmath>

#include "app/common/panels/backKey.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/city/technologyDef.h"
#include "app/constdef/errDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/backpackDef.h"
#include "app/game/city/research/collegeDetailsView.h"
#include "app/game/city/research/collegeScrollSingle.h"
#include "app/game/city/research/collegeScrollView.h"
#include "app/realm/shared/goods.h"
#include "app/realm/shared/queues.h"
#include "app/state/base/records.h"
#include "app/state/city/cityBase.h"
#include "app/state/city/cityltCtrl.h"
#include "app/state/city/collegeDesRead.h"
#include "app/state/schedule/luckyDayActivityCtrl.h"
#include "clientTest.h"

// Shortcuts shared by the tests below. They read and change the live controllers, so a change made
// through them is seen by a screen that is already open once time has been stepped.
class ResearchTest : public ClientTest {
 protected:
  static technologyCtrl& research() { return module<technologyCtrl>(); }
  static int level(int tid) { return research().getTechnoDataByID(tid)->currentLevel(); }
  // Gives 0 while the college studies nothing, so tests can compare the result with 0 as well as
  // with an id.
  static int studied() {
    const auto technology = research().studyingTechnology().technology;
    return technology ? technology->technologyID() : 0;
  }
  // Brings the four resources to exactly this count by gaining the difference, which is negative
  // for a player who owns more: with 500 wood, have(0) gains -500. Gold and badges stay as they
  // are.
  static void have(double count) {
    for (int id : {gIDDef::FOOD, gIDDef::WOOD, gIDDef::IRON, gIDDef::MITHRIL})
      playerGoods::gain(id, count - playerGoods::count(id));
  }
  // Cancels the college's research and lets open screens notice it. Cancelling pays back half of
  // the price, so a test that compares stocks has to read them after this call. The academy's
  // queue isn't touched.
  void endResearch() {
    module<queueCtrl>().cancelQueueReq(gQueueTypeDef::technology_upgrade_queue);
    step(0.1);
  }
};

TEST_F(ResearchTest, TheTreesShowWhatCanBePaidOnceResourcesArrive) {
  for (const auto& [tree, technology, label] :
       {std::tuple{"collegeStudyingView/resource", "Sharper Saws", "labelLv"},
        {"warTechnologyView", "War Banners", "Text_lv"}}) {
    // The stock must be empty before the tree opens, so that the first colour read is the one for
    // a lack of resources. It also takes back what the previous pass gave.
    have(0);
    open(tree);
    // A reference to the label in the open tree, not a copy, so the later reading shows what the
    // same label looks like after the resources came.
    const Text& level = static_cast<Text&>(beside(technology, label));
    const Color lacking = level.textColor();
    have(1e7);
    step(0.1);
    // Compares the two colours only with each other, so the palette may change without breaking
    // the test.
    EXPECT_NE(level.textColor(), lacking) << tree;
  }
}

TEST_F(ResearchTest, APictureHasRoomForTheDaysAndHoursLeft) {
  // The running research has 3 hours and 25 minutes left, so twelve more days give "12d 03:2" and
  // a last digit. That digit is left out below because time goes on while the screen opens.
  queues::extend(gQueueTypeDef::technology_upgrade_queue, 12 * 86400);
  open("collegeStudyingView");
  const Text& time = static_cast<Text&>(beside("Road Maps", "labelTime"));
  EXPECT_TRUE(time.text().starts_with("12d 03:2")) << time.text();
  const double width = measureText(time.text(), {.size = time.fontSize()}).width;
  // The text may be shrunk to fit, so its measured width counts only after scaling: 120 wide at a
  // scale of 0.9 is 108 and fits.
  EXPECT_LE(width * time.scaleX(), 109);
}

TEST_F(ResearchTest, ThePriceFollowsTheResourcesThatAreMissing) {
  // Some resources are lacking both now and after the second call, so the price holds a part for
  // them each time. The larger stock has to change it while the card stays open.
  have(20000);
  open("collegeDetailsView/war");
  const std::string before = text("Text_gold");
  have(60000);  // still not enough
  step(0.1);
  EXPECT_NE(text("Text_gold"), before);
  // The expected price is worked out from the same stock by the controller, so new price tables
  // don't break the test.
  EXPECT_EQ(text("Text_gold"),
            thousandsText(research().getTechnologyDetails(26002, level(26002), true).cost()));
}

TEST_F(ResearchTest, AConditionsButtonHasItsTitleOnOneLineWithinItsFrame) {
  begin({.edition = "zym"});
  for (const char* sample : {"collegeDetailsSingle/resource", "collegeDetailsSingle/busyQueue"}) {
    open(sample);
    const Text& title = static_cast<Button&>(node("Button_jump")).title();
    EXPECT_EQ(title.lineCount(), 1) << sample;
    // The limit holds for the title as it is drawn, so its own width is multiplied by its scale.
    // The line count is checked apart from it, as a wrapped title would be narrow enough too.
    EXPECT_LE(title.width() * title.scaleX(), 71) << sample;
  }
}

TEST_F(ResearchTest, CategoriesOpenTheirTrees) {
  const struct {
    const char *edition, *name, *opened;
  } cases[] = {{"kest", "War", R"(collegeStudyingView("hero"))"},
               {"kest", "Resources", R"(collegeStudyingView("resource"))"},
               {"kest", "Defence", R"(collegeStudyingView("anchor"))"},
               {"kest", "High Command", R"(collegeStudyingView("advancedMilitary"))"},
               {"zym", "City", R"(collegeStudyingView("cityDevelop"))"},
               {"zym", "Military", R"(collegeStudyingView("military"))"},
               {"zym", "Special Soldiers", R"(collegeStudyingView("special"))"}};
  for (const auto& c : cases) {
    begin({.edition = c.edition});
    open("collegeView");
    // Each category has a button of the same name, so the button is looked up by the title that
    // stands beside it.
    tap(beside(c.name, "Button_study"));
    // The whole call is compared, so a right view with the wrong tree as its argument fails as
    // well.
    EXPECT_EQ(opened(), c.opened) << c.edition;
  }
  // The Leadership category isn't open yet.
  begin({.edition = "zym"});
  open("collegeView");
  EXPECT_FALSE(beside("Not open yet", "Button_study").isTouchEnabled());
}

// A category that the running research covers could neither be read nor tapped.
TEST_F(ResearchTest, NoCategoryLiesUnderTheRunningResearch) {
  for (const char* edition : {"kest", "zym"})
    for (const double height : {853, 960, 1136}) {
      begin({.edition = edition, .height = height});
      open("collegeView");
      const Node& desk = node("Image_lower");
      // Both edges are taken to world coordinates because the nodes have different parents. The
      // lower edge of the list must be at or above the upper edge of the desk; touching is
      // allowed.
      EXPECT_GE(node("Top_Size_ScrollView").toWorld(Point{0, 0}).y,
                desk.toWorld({0, desk.height()}).y)
          << edition << " " << height;
    }
}

TEST_F(ResearchTest, TheFirstTechnologyIsNeverUnderTheTitle) {
  for (const double height : {853, 918, 1050, 1136})
    for (auto [screen, first] :
         {std::pair{"collegeStudyingView", "Drill"}, {"warTechnologyView", "War Drums"}}) {
      begin({.edition = "zym", .height = height});
      open(screen);
      // The tap is the check here; the test has no expectation of its own.
      tap(beside(first, "Button_bg"));
    }
}

TEST_F(ResearchTest, ATechnologyIsResearchedFromItsTree) {
  // Without this the queue would be busy and the research below would be refused.
  endResearch();
  open("collegeStudyingView", {TECHNOLOGY_ATTR::cityDevelop});
  EXPECT_FALSE(isShown("Item_Study_Status"));
  tap(beside("Clean Bandages", "Button_bg"));
  EXPECT_EQ(opened(), R"(collegeDetailsView(22003,"cityDevelop"))");
  EXPECT_EQ(text("Text_lv"), "4/10");
  EXPECT_EQ(text("Text_nextValue"), "+10%");
  const double wood = playerGoods::count(gIDDef::WOOD);
  // The costs are a flat list that counts from 1, with an id followed by its amount. Entry 4 is
  // thus the amount of the second resource, wood. Level 5 is asked for because the card shows 4 of
  // 10.
  const double price = collegeDesRead::costOfLevel(22003, 5)[4].num();
  tap("Button_studying");
  step(2);
  EXPECT_FALSE(isShown("Text_studying"));  // the card has closed
  EXPECT_EQ(studied(), 22003);
  EXPECT_TRUE(isShown("Item_Study_Status"));
  EXPECT_EQ(playerGoods::count(gIDDef::WOOD), wood - price);
  tap(beside("Clean Bandages", "Button_bg"));
  step(0.5);
  // Drops the record of the card that was just opened, so that opened() tells only what the next
  // button opens.
  forget();
  tap("Button_speedUp");
  EXPECT_EQ(opened(), "commonSpeedUpByItemBox(1212).setHandle(null)");
  tap("Button_close");
  endResearch();
  EXPECT_FALSE(isShown("Item_Study_Status"));
  // The full price was taken at the start and half of it came back: with a price of 1,000 the
  // stock went down by 1,000 and up by 500, which leaves it 500 below where it began.
  EXPECT_EQ(playerGoods::count(gIDDef::WOOD), wood - price / 2) << "half comes back";
}

TEST_F(ResearchTest, ARefusalLeavesTheCardOpen) {
  endResearch();
  open("collegeDetailsView", {22003, TECHNOLOGY_ATTR::cityDevelop});
  replies({.refusal = gErrDef::Err_QUEUE_BUSY});
  tap("Button_studying");
  step(1);
  // Asserted, because the taps that follow make no sense on a card that has closed.
  ASSERT_TRUE(isShown("Text_nextTitle"));
  replies({});
  tap("Button_studyingNow");  // the button works again
}

TEST_F(ResearchTest, ALateAnswerLeavesAnotherTechnologysCardOpen) {
  endResearch();
  InGame game(*this);
  // The delay has to outlast closing the first card and opening the second, so that the answer for
  // 22003 arrives while the card of 22002 is shown.
  replies({.seconds = 3});
  open("collegeDetailsView", {22003, TECHNOLOGY_ATTR::cityDevelop});
  tap("Button_studying");
  pressBackKey();
  open("collegeDetailsView", {22002, TECHNOLOGY_ATTR::cityDevelop});
  // One second longer than the delay. The first research must have begun by then, and the second
  // card must still be there.
  step(4);
  EXPECT_EQ(studied(), 22003);
  EXPECT_TRUE(isShown("Text_nextTitle"));
}

TEST_F(ResearchTest, WhatIsMissingIsBoughtForGold) {
  endResearch();
  const double wood = playerGoods::count(gIDDef::WOOD);
  // Only wood is emptied, so the offer may name just this one resource.
  playerGoods::pay(gIDDef::WOOD, wood);
  open("collegeDetailsView", {22003, TECHNOLOGY_ATTR::cityDevelop});
  tap("Button_studying");
  ASSERT_EQ(opened("buildCreateResBuy").size(), 1u);
  // The first index picks the call and the second its first argument; both count from 0. The
  // tables inside the argument count from 1.
  const Table offer = opened("buildCreateResBuy")[0][0].table();
  ASSERT_EQ(offer["retCostRes"].table().size(), 1);
  EXPECT_EQ(offer["retCostRes"][1]["resid"], gIDDef::WOOD);
  // The question alone must not start anything; the research begins once the gold has been paid.
  EXPECT_EQ(studied(), 0);
  EXPECT_EQ(text("Text_value"), "25");
  const double gold = playerGoods::count(gIDDef::GOLD);
  tap("Button_now");
  step(1);
  EXPECT_EQ(studied(), 22003);
  EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold - 25);
}

TEST_F(ResearchTest, AResourceThatRunsShortAfterTheQuestionIsNotBoughtUnasked) {
  endResearch();
  playerGoods::pay(gIDDef::WOOD, playerGoods::count(gIDDef::WOOD));
  open("collegeDetailsView", {22003, TECHNOLOGY_ATTR::cityDevelop});
  tap("Button_studying");
  // Food runs out while the question about wood is open. The question keeps its price of 25, which
  // no longer covers everything, so agreeing to it must neither take gold nor start the research.
  playerGoods::pay(gIDDef::FOOD, playerGoods::count(gIDDef::FOOD));
  step(0.1);
  EXPECT_EQ(text("Text_value"), "25");
  const double gold = playerGoods::count(gIDDef::GOLD);
  tap("Button_now");
  step(1);
  EXPECT_EQ(studied(), 0);
  EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold);
}

TEST_F(ResearchTest, NobodyPaysMoreThanHeWasToldWhenTheLuckyDayEnds) {
  endResearch();
  playerGoods::pay(gIDDef::WOOD, playerGoods::count(gIDDef::WOOD));
  module<luckyDayActivityCtrl>().setEffect(gLuckyDayActivityEffectType::TECHNOLOGY_RESEARCH);
  open("collegeDetailsView", {22003, TECHNOLOGY_ATTR::cityDevelop});
  // The first pass asks for 20 under the lucky day, and the second for 25 after it has ended. The
  // question has to close when the effect is set, so that the player must tap again and sees the
  // new price.
  for (const char* price : {"20", "25"}) {
    tap("Button_studying");
    EXPECT_EQ(text("Text_value"), price);
    module<luckyDayActivityCtrl>().setEffect(0);
    step(0.5);
    EXPECT_FALSE(isShown("Button_now"));
  }
}

TEST_F(ResearchTest, WhatIsRecommendedOpensInItsTree) {
  endResearch();
  open("collegeView");
  step(1);
  for (auto [row, card] : {std::pair{"Button_Touch1", R"(collegeDetailsView(21004,"resource"))"},
                           {"Button_Touch2", R"(collegeDetailsView(22005,"cityDevelop"))"}}) {
    // Clears the card opened by the previous row, since the whole record is compared with a single
    // call.
    forget();
    tap(row);
    EXPECT_EQ(opened(), card);
    tap("Button_close");
    // Gives the first card time to go before the second row is tapped.
    step(0.5);
  }
}

// The highest level of the college is enough for every technology.
TEST_F(ResearchTest, EveryLevelCanBeReached) {
  const double best = cityltCtrl::buildAttr(BUILDID::COLLEGE, BUILD_ATTR::MAXLV).num();
  for (std::string_view tree : {TECHNOLOGY_ATTR::military, TECHNOLOGY_ATTR::advancedMilitary,
                                TECHNOLOGY_ATTR::wartechnology, TECHNOLOGY_ATTR::special})
    for (const Value& tid : collegeDesRead::getTree(tree).values()) {
      // Details are asked for by the level already reached, so one below the maximum describes the
      // last step: for a technology with ten levels, the one from 9 to 10.
      const int last = research().getTechnoDataByID(tid)->maxLevel() - 1;
      const TechnologyDetails details = research().getTechnologyDetails(tid, last, true);
      EXPECT_LE(details.build()[1]["consumeLevel"].num(), best) << tid.text();
    }
}

TEST_F(ResearchTest, WhatTheCollegeAllowsIsRecommendedFirst) {
  endResearch();
  // This table is the record itself, so the levels set below reach the controller without being
  // stored back.
  Table levels = records("technology")["levels"].table();
  // Raises everything in these trees to 10 first; the three set afterwards are then the ones that
  // lag behind.
  for (const char* tree : {"resource", "cityDevelop", "military"})
    for (const Value& tid : collegeDesRead::getTree(tree).values()) levels.set(tid.text(), 10);
  levels.set("21006", 8);  // needs a higher college
  levels.set("23012", 0);
  levels.set("22001", 9);
  const technologyCtrl::Recommended found = research().getRecommendTechData();
  ASSERT_TRUE(found.first && found.second);
  // 22001 comes first although 21006 has the lower level, because the college already allows it.
  // 23012 isn't recommended in spite of its level 0.
  EXPECT_EQ((*found.first)["technologyID"], 22001);
  EXPECT_EQ((*found.second)["technologyID"], 21006);
}

TEST_F(ResearchTest, AnInstantResearchCostsWhatItsButtonTells) {
  endResearch();
  // Gold must not be what stops the purchase. The empty wood and the lucky day then put both a
  // surcharge and a discount into the price, so that a difference between the question and the
  // payment would show.
  playerGoods::gain(gIDDef::GOLD, 1e6);
  playerGoods::pay(gIDDef::WOOD, playerGoods::count(gIDDef::WOOD));
  module<luckyDayActivityCtrl>().setEffect(gLuckyDayActivityEffectType::TECHNOLOGY_RESEARCH);
  const technologyCtrl& research = module<technologyCtrl>();
  // Worked out before anything is bought, because the price depends on the level and the stock of
  // this moment.
  const double told = research.getTechnologyDetails(22003, level(22003), true).cost();
  const double owned = playerGoods::count(gIDDef::GOLD);
  const int before = level(22003);
  open("collegeDetailsView", {22003, TECHNOLOGY_ATTR::cityDevelop});
  tap("Button_studyingNow");
  EXPECT_TRUE(reads(thousandsText(told)));
  tap("Button_yes");
  step(0.5);
  EXPECT_EQ(owned - playerGoods::count(gIDDef::GOLD), told);
  EXPECT_EQ(level(22003), before + 1);
}

// Research that was ordered earlier may begin while its card asks whether to finish it for gold.
TEST_F(ResearchTest, TheQuestionAboutAResearchClosesWithItsCard) {
  endResearch();
  open("collegeStudyingView", {TECHNOLOGY_ATTR::cityDevelop});
  tap(beside("Clean Bandages", "Button_bg"));
  tap("Button_studyingNow");
  // Asserted, because the last check would also pass if the question had never been shown.
  ASSERT_TRUE(reads("Finish this research now?"));
  research().research(22003, UPGRADE_CONDITION::RESOURCES_ENOUGH, {});
  forget();  // otherwise a recorded message keeps the card alive
  step(0.5);
  EXPECT_FALSE(reads("Finish this research now?"));
}

// The last minutes are free, even when the research is finished immediately.
TEST_F(ResearchTest, AtOnceCostsWhatFinishingCosts) {
  endResearch();
  open("collegeDetailsView", {22003, TECHNOLOGY_ATTR::cityDevelop});
  const std::string told = text("Text_gold");
  // Here the request is carried out and only its answer is lost, unlike a request that is lost
  // itself. The card therefore stays and shows the research under way.
  replies({.isAnswerLost = true});  // the card stays open
  tap("Button_studying");
  step(0.5);
  EXPECT_TRUE(isShown("LoadingBar_time"));
  EXPECT_EQ(text("Text_gold"), told);
  // Waits beyond the time after which an unanswered request is reported.
  step(31);
  EXPECT_FALSE(reads("No answer")) << "it has been begun";
}

// Iron is shown on the card, and paid, from the first level that needs it.
TEST_F(ResearchTest, TheLastLevelsTakeIron) {
  constexpr int kHard = 29001;
  endResearch();
  // Raises the college so that its level doesn't stand in the way of the levels tried here.
  playerCity().find(BUILDID::COLLEGE, 0)->lv(25);
  // With 6 levels reached the seventh is studied and takes no iron; with 7 reached the eighth
  // does.
  for (const auto& [reached, takesIron] : {std::pair{6, false}, {7, true}}) {
    have(1e7);
    Table levels = records("technology")["levels"].table().copy();
    levels.setById(kHard, reached);
    records("technology").set("levels", levels);
    const Table costs = collegeDesRead::costOfLevel(kHard, reached + 1);
    // Iron is the third pair of id and amount, so its amount is entry 6. A list of two pairs has
    // only 4 entries, and the price of iron is then 0.
    const double price = costs.size() > 4 ? costs[6].num() : 0;
    EXPECT_EQ(price > 0, takesIron);
    open("collegeDetailsView", {kHard, std::string(TECHNOLOGY_ATTR::advancedMilitary)});
    EXPECT_EQ(reads("/368,640"), takesIron) << reached;
    tap("Button_studying");
    step(2);
    EXPECT_EQ(studied(), kHard);
    EXPECT_EQ(playerGoods::count(gIDDef::IRON), 1e7 - price);
    // Frees the queue for the next pass. The iron that comes back does no harm, as have sets the
    // stock anew.
    endResearch();
  }
}

// A technology that is affordable only at today's price isn't shown as blocked.
TEST_F(ResearchTest, TheLuckyPriceCounts) {
  endResearch();
  const Table costs = collegeDesRead::costOfLevel(22003, level(22003) + 1);
  const double price = costs[2].num(), owned = playerGoods::count(costs[1]);
  // Leaves exactly nine tenths of the price, rounded up. For a price of 1,000 that is 900: too
  // little on a usual day, enough on a lucky one.
  playerGoods::pay(costs[1], owned - std::ceil(price * 0.9));
  // Builds a new node on each call, so the answer belongs to the prices of that moment and not to
  // those of an earlier one.
  const auto canStudy = [] {
    auto node = createView<collegeScrollSingle>();
    node->initData(22003, std::string(TECHNOLOGY_ATTR::cityDevelop));
    return node->canStudy();
  };
  EXPECT_FALSE(canStudy());
  module<luckyDayActivityCtrl>().setEffect(gLuckyDayActivityEffectType::TECHNOLOGY_RESEARCH);
  EXPECT_TRUE(canStudy());
}

// The card has room for the lucky day's text whether a level can be bought, is being studied, or
// was the last one.
TEST_F(ResearchTest, TheLuckyDayIsToldOnTheCard) {
  for (const char* edition : {"kest", "zym"})
    for (const int tid : {22003, 23006, 24011}) {
      begin({.edition = edition});
      module<luckyDayActivityCtrl>().setEffect(gLuckyDayActivityEffectType::TECHNOLOGY_RESEARCH);
      open("collegeDetailsView", {tid, collegeDesRead::getType(tid)});
      const Node &text = node("Text_luckyDes"), &card = node("Image_bg2");
      // The text is taken through world coordinates into those of the card, so that its lower and
      // upper edge can be compared with 0 and the height of the card.
      const double y = card.toNode(text.toWorld({0, 0})).y;
      EXPECT_GT(y, 0) << edition << " " << tid;
      EXPECT_LT(y + text.height(), card.height()) << edition << " " << tid;
    }
}

TEST_F(ResearchTest, ABusyQueueIsToldAndNothingIsAsked) {
  open("collegeDetailsView", {22003, TECHNOLOGY_ATTR::cityDevelop});
  // The research that was already running is left in place on purpose: it keeps the queue busy,
  // and it must still be the one studied after the tap.
  const int before = studied();
  tap("Button_studying");
  EXPECT_TRUE(reads("Another job is still under way"));
  EXPECT_EQ(studied(), before);
}

TEST_F(ResearchTest, TheCardCountsTheTimeThatAlliesSave) {
  open("collegeDetailsView", {22003, TECHNOLOGY_ATTR::cityDevelop});
  EXPECT_TRUE(reads("Road Maps: 03:25"));
  // An hour less turns 03:25 into 02:25 or, as time goes on, 02:24. The check therefore stops
  // before the last digit.
  queues::shorten(gQueueTypeDef::technology_upgrade_queue, 3600);
  step(1.1);
  EXPECT_TRUE(reads("Road Maps: 02:2"));
}

TEST_F(ResearchTest, AFreeResearchKeepsTheSecondEditionsCardOpen) {
  for (const char* edition : {"kest", "zym"}) {
    begin({.edition = edition});
    endResearch();
    open("collegeDetailsView", {27111, TECHNOLOGY_ATTR::special});
    EXPECT_EQ(text("Text_gold"), "Free");
    tap("Button_studying");
    step(0.5);
    EXPECT_EQ(level(27111), 5);
    // In the first edition the card closes after the free level. The name is compared as a string,
    // because two char pointers would compare addresses.
    EXPECT_EQ(isShown("Text_studying"), edition == std::string("zym"));
  }
}

TEST_F(ResearchTest, TwoQuickTapsLearnOneFreeLevel) {
  constexpr int kOneFree = 22002, kSeveralFree = 27111;  // one free level, or several in a row
  for (const char* button : {"Button_studying", "Button_studyingNow"})
    for (const int tid : {kOneFree, kSeveralFree}) {
      SCOPED_TRACE(button + std::to_string(tid));
      begin({.edition = "zym"});
      endResearch();
      // The first levels of this technology are free.
      records("technology")["levels"].table().set("22002", 0);
      const int before = level(tid);
      open("collegeDetailsView", {tid, collegeDesRead::getType(tid)});
      step(0.5);
      // The place is taken once, before the first tap. The second tap lands there whatever the
      // button has become or wherever it has moved.
      const Point place = node(button).toWorld(Point{20, 20});
      for (int i = 0; i < 2; ++i) {
        tapAt(place);
        step(0.25);
      }
      EXPECT_EQ(level(tid), before + 1);
      EXPECT_EQ(studied(), 0);
      EXPECT_FALSE(reads("Finish this research now?"));
      // The next level of this technology has a price, so a third tap would not learn it. The
      // other one goes on to show that a tap after a pause counts again.
      if (tid == kOneFree) continue;
      step(1);
      tapAt(place);
      step(0.25);
      EXPECT_EQ(level(tid), before + 2);
    }
}

TEST_F(ResearchTest, TheLastMinutesAreFree) {
  const int qtype = gQueueTypeDef::technology_upgrade_queue;
  open("collegeView");
  EXPECT_TRUE(isShown("Button_speedUp"));
  const double left = module<queueCtrl>().queryQueue(qtype)->getRemainTime();
  // Leaves exactly the free time: with 12,300 seconds left and 300 of them free, 12,000 would be
  // taken off.
  queues::shorten(qtype, left - research().getFreeSpeedUpTime());
  step(1.1);
  EXPECT_FALSE(isShown("Button_speedUp"));
  EXPECT_EQ(text("Text_gold"), "Free");
  tap("Button_studyingNow");
  step(0.1);
  EXPECT_EQ(level(23006), 2);
  EXPECT_EQ(text("Text_Recommend_Title"), "Recommended");
}

TEST_F(ResearchTest, APlayerWhoTapsTwiceToEndAResearchStaysOnTheScreen) {
  const int qtype = gQueueTypeDef::technology_upgrade_queue;
  const struct {
    const char *screen, *button, *stays;
  } places[] = {{"collegeView", "Button_studyingNow", "Recommended"},
                {"collegeDetailsView", "Button_jump", "War Horses"}};
  for (const auto& [screen, button, stays] : places) {
    begin();
    // With 100 seconds left the research can be ended for nothing, so the first tap finishes it at
    // once.
    queues::shorten(qtype, module<queueCtrl>().queryQueue(qtype)->getRemainTime() - 100);
    open(screen, {29002, TECHNOLOGY_ATTR::advancedMilitary});
    step(1);
    const Point place = node(button).toWorld(Point{20, 20});
    forget();
    for (int i = 0; i < 2; ++i) {
      tapAt(place);
      step(0.25);
    }
    EXPECT_EQ(level(23006), 2) << screen;
    // The second tap hits what has taken the place of the button, and it must not open another
    // view.
    EXPECT_EQ(opened(), "") << screen;
    EXPECT_TRUE(reads(stays)) << screen;
  }
}

TEST_F(ResearchTest, TheAllianceIsAskedForHelpOnce) {
  for (auto [screen, button] :
       {std::pair{"collegeView", "Button_speedUp"}, {"collegeStudyingView", "Button_Speed"}}) {
    begin();
    open(screen);
    step(1);  // after the slide-in
    // The first tap on this button asks the allies. The wait after it lets the button change its
    // meaning before it is tapped again.
    tap(button);
    step(1.5);
    EXPECT_FALSE(module<queueCtrl>().isNeedReqHelp(gQueueTypeDef::technology_upgrade_queue));
    forget();
    tap(button);  // the button now speeds up the research
    EXPECT_EQ(opened("commonSpeedUpByItemBox").size(), 1u) << screen;
  }
}

TEST_F(ResearchTest, ATreeKeepsNodesOnlyNearItsView) {
  auto tree = VornDCreatePanelByFixName("collegeSpecialScrollView").as<collegeScrollView>();
  tree->initData(Args{TECHNOLOGY_ATTR::special});
  const auto nodes = [&] {
    // Counts only the children that show a technology, as the scroll view may hold other nodes
    // too.
    return std::ranges::count_if(
        tree->node().at<ScrollView>("Size_ScrollView").inner().children(),
        [](const Ref<Node>& child) { return child->view<collegeScrollSingle>() != nullptr; });
  };
  const auto atFirst = nodes();
  EXPECT_LT(atFirst, 30);
  // These lie far apart in the tree. Each must be found when asked for, though nodes are kept only
  // near the view, and asking must not fill the whole tree.
  for (int tid : {27133, 27210, 27433, 27110}) EXPECT_TRUE(tree->getCollegeSingleById(tid)) << tid;
  EXPECT_LT(nodes(), 40);
  EXPECT_EQ(tree->jumpToTechnologyByID(99999), 1);
}

TEST_F(ResearchTest, TheWarAcademyFollowsItsOwnQueue) {
  for (const char* edition : {"kest", "zym"}) {
    begin({.edition = edition});
    open("warTechnologyView");
    EXPECT_FALSE(isShown("Button_details"));  // the college's research doesn't count here
    tap(beside("War Banners", "Button_bg"));
    EXPECT_EQ(opened(), R"(collegeDetailsView(26002,"wartechnology",1250))");
    tap("Button_studying");
    step(1);
    EXPECT_EQ(text("Text_studyName"), "War Banners");
    forget();
    tap("Button_details");
    EXPECT_EQ(opened(), R"(collegeDetailsView(26002,"wartechnology",1250))");
    // The last minutes of war research are free, too.
    const int qtype = gQueueTypeDef::war_tech_research;
    // Leaves 400 seconds, few enough for the academy's research to be ended free of charge.
    queues::shorten(qtype, module<queueCtrl>().queryQueue(qtype)->getRemainTime() - 400);
    step(1.1);
    tap("Button_studyingNow");
    step(1.5);
    EXPECT_EQ(studied(), 23006) << "the college goes on";
    EXPECT_FALSE(isShown("Button_details"));
    EXPECT_EQ(level(26002), 4);
  }
}

// The academy's card can be open while the college is upgraded.
TEST_F(ResearchTest, TheWarAcademySeesThatTheCollegeHasGrown) {
  for (const char* edition : {"kest", "zym"}) {
    begin({.edition = edition});
    endResearch();
    open("collegeDetailsView",
         {26003, TECHNOLOGY_ATTR::wartechnology, gQueueTypeDef::war_tech_research});
    EXPECT_FALSE(static_cast<Button&>(node("Button_studying")).isBright());
    // Pays for finishing the college's upgrade at once. The card stays open meanwhile, and its
    // button has to brighten without being opened again.
    playerGoods::gain(gIDDef::GOLD, 1e6);
    const Building college = playerCity().getBuildCell(BUILDID::COLLEGE, 0)->info();
    playerCity().upgradeBuildReq(college.index(), OPERATE_MODE::IMMEDIATELY, BUILDID::COLLEGE);
    step(0.5);
    EXPECT_TRUE(static_cast<Button&>(node("Button_studying")).isBright()) << edition;
  }
}

TEST_F(ResearchTest, ALevelThatIsBeingStudiedIsNotLearntTwice) {
  endResearch();
  const int before = level(22003);
  research().research(22003, UPGRADE_CONDITION::RESOURCES_ENOUGH, {});
  // The level is already in the queue, so this call must do nothing. Otherwise it would be learnt
  // now and once more when the queue ends.
  research().instantResearch(22003, {});
  EXPECT_EQ(level(22003), before);
  // Far longer than the research takes, so the queue ends here and gives its one level.
  queues::shorten(gQueueTypeDef::technology_upgrade_queue, 1e9);
  EXPECT_EQ(level(22003), before + 1);
}

TEST_F(ResearchTest, WarTechnologiesTakeScienceBadges) {
  constexpr int kBadge = gBadgeItemID::SCIENCE_BADGE_ID;
  for (const char* edition : {"kest", "zym"}) {
    begin({.edition = edition});
    // Sets the badges to exactly 3, whatever the player had. Level 4 takes 4 of them, so one has
    // to be bought for 70 gold.
    playerGoods::gain(kBadge, 3 - playerGoods::count(kBadge));
    playerGoods::gain(gIDDef::GOLD, 1e5);
    const double gold = playerGoods::count(gIDDef::GOLD);
    open("collegeDetailsView",
         {26002, TECHNOLOGY_ATTR::wartechnology, gQueueTypeDef::war_tech_research});
    EXPECT_TRUE(reads("Science Badge   3/4"));
    tap("Button_studying");
    step(0.5);
    EXPECT_EQ(text("Text_value"), "70") << "for the fourth";
    forget();
    tap("Button_GetMore");
    EXPECT_EQ(opened(), "bagView.initShowBtn(false).shopViewJump(301103)");
    step(0.5);
    EXPECT_TRUE(reads("Science Badge"));
    // Leaving for the shop must not pay for the badge that was offered.
    EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold);
    open("collegeDetailsView",
         {26002, TECHNOLOGY_ATTR::wartechnology, gQueueTypeDef::war_tech_research});
    tap("Button_studying");
    step(0.5);
    tap("Button_now");
    step(0.5);
    // The 3 owned and the 1 bought make up the 4 that the research takes.
    EXPECT_EQ(playerGoods::count(kBadge), 0);
    EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold - 70);
    EXPECT_TRUE(module<queueCtrl>().queryQueue(gQueueTypeDef::war_tech_research));
  }
}

TEST_F(ResearchTest, ATapBetweenTwoTechnologiesOpensOne) {
  open("collegeStudyingView");
  step(1);
  const Node& tree = node("Size_ScrollView");
  // The middle of the view lies between two technologies. Exactly one card may open, neither none
  // nor two.
  tapAt(tree.toWorld({tree.width() / 2, tree.height() / 2}));
  EXPECT_EQ(opened("collegeDetailsView").size(), 1u);
}
