#include <chrono>
#include <thread>

#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/services/gameFlow.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/facade/account/login.h"
#include "app/realm/player/heroes.h"
#include "app/realm/shared/goods.h"
#include "app/realm/shared/queues.h"
#include "app/state/base/records.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/armyDesRead.h"
#include "app/state/city/buildDescribeRead.h"
#include "app/state/city/cityBase.h"
#include "gameTest.h"

class WorkDoneViewTest : public GameTest {
 protected:
  static int slotOf(int bid) { return playerCity().findMeant(bid, {}, {})->index(); }

  void build(int bid, int level) {
    Building building = *playerCity().findMeant(bid, {}, {});
    building.lv(level);
    if (bid == BUILDID::CASTLE)
      for (int lv : {level - 1, level}) heroes::follow(lv);
    Table ended = records("queues")["ended"].table().copy();
    ended.setById(gQueueTypeDef::free_build_queue, ++built_);
    records("queues").set("ended", ended);
    VornDSendMessage(
        "MESSAGE_SERVER_MAINCITYVIEW_BUILDINFO_QUEUE_END",
        {{"bid", bid}, {"iid", building.iid()}, {"optype", BUILD_OPERATE_TYPE::UPGRADE}});
  }

  // The connection is gone, and `meanwhile` happens before he is in the game again.
  void logInAnew(const Fn<void()>& meanwhile = {}) {
    VornDShowLoginView();
    if (meanwhile) meanwhile();
    for (int i = 0; i < 20000 && !g_gameFlow::getObject("gamePlay"); ++i) {
      step(1.0 / 60);
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    step(1);
  }

 private:
  int built_ = 100;
};

TEST_F(WorkDoneViewTest, TellsOneAfterAnotherAndThenTheOfferComes) {
  for (const char* edition : {"kest", "zym"}) {
    play({.edition = edition});
    build(BUILDID::CASTLE, 17);
    build(BUILDID::COLLEGE, 12);
    step(1);
    EXPECT_TRUE(isShown("Text_gained"));
    EXPECT_EQ(text("Text_size"), "Level 17");
    EXPECT_FALSE(isShown("CCS_rechargeButton_buy"));
    step(2.2);
    EXPECT_EQ(text("Text_size"), "Level 12");
    EXPECT_FALSE(isShown("CCS_rechargeButton_buy"));
    step(3);
    EXPECT_TRUE(isShown("CCS_rechargeButton_buy"));
  }
}

TEST_F(WorkDoneViewTest, TellsWhatACastleBringsToTheHeroes) {
  for (const auto& [level, told] :
       {std::pair{23, "A new hero joins you"}, {24, "Your heroes gain a star"}}) {
    build(BUILDID::CASTLE, level);
    step(1);
    EXPECT_EQ(text("Text_size"), "Level " + std::to_string(level));
    step(2.2);
    EXPECT_EQ(text("Text_size"), told);
    step(3);
  }
}

// A new lord begins with one who comes to others with level 18.
TEST_F(WorkDoneViewTest, AHeroWhomThePlayerHasDoesNotJoinAgain) {
  constexpr int kAnselm = 1412;
  records("heroes")["heroes"].table().setById(kAnselm,
                                              Table{{"id", kAnselm}, {"lv", 17}, {"star", 3}});
  build(BUILDID::CASTLE, 18);
  for (int i = 0; i < 8; ++i) {
    step(1);
    EXPECT_FALSE(reads("A new hero joins you")) << i;
  }
}

TEST_F(WorkDoneViewTest, NamesWhatACastleOpensInThatEdition) {
  play({.edition = "zym"});
  for (const auto& [level, opened] :
       {std::pair{6,
                  "New building: Market\n"
                  "New building: Archery Range\n"
                  "New building: Hall of War\nUnlocked: Calendar"},
        {8, "New building: Siege Workshop\nUnlocked: Arena"},
        {15, "New building: Mithril Mine\nNew building: Pyramid Gate\nUnlocked: Companions"}}) {
    build(BUILDID::CASTLE, level);
    step(1);
    EXPECT_EQ(text("Text_opened"), opened);
    step(5);
  }
}

TEST_F(WorkDoneViewTest, ATapEndsAllAndDoesWhatItWasMeantFor) {
  build(BUILDID::COLLEGE, 12);
  build(BUILDID::COLLEGE, 13);
  step(1);
  ASSERT_TRUE(isShown("Text_gained"));
  tap("items");
  step(0.5);
  EXPECT_EQ(opened(), "bagView");
  VornDRemoveAllPanelFromManager();
  step(1);
  EXPECT_FALSE(isShown("Text_gained"));
}

TEST_F(WorkDoneViewTest, TheLastOnesWaitUntilNoPanelIsOpen) {
  Handle<basePanel> bag = openPanel("bagView");
  for (int level = 10; level < 20; ++level) build(BUILDID::COLLEGE, level);
  step(1);
  EXPECT_FALSE(isShown("Text_gained"));
  bag->closePanel();
  for (const char* level : {"Level 17", "Level 18", "Level 19"}) {
    step(1);
    EXPECT_EQ(text("Text_size"), level);
    step(1.25);
  }
  step(0.5);
  EXPECT_FALSE(isShown("Text_gained"));
}

TEST_F(WorkDoneViewTest, SoldiersAreForgottenBeforeTheCastleAndItsHero) {
  Handle<basePanel> bag = openPanel("bagView");
  build(BUILDID::CASTLE, 23);
  for (int i = 0; i < 3; ++i) {
    queues::start(gQueueTypeDef::barracks_queue, 60, {{"armyid", 405}, {"armycount", 1200}});
    step(1);
    queues::shorten(gQueueTypeDef::barracks_queue, 60);
    step(1);
  }
  bag->closePanel();
  for (const char* size : {"Level 23", "A new hero joins you", "+1,200"}) {
    step(1);
    EXPECT_EQ(text("Text_size"), size);
    step(1.25);
  }
}

TEST_F(WorkDoneViewTest, TellsOfSoldiersUnlessTheirTrainingIsGivenUp) {
  const Value soldiers = 405;
  const Table data{
      {"bid", BUILDID::BARRACKS}, {"iid", 0}, {"armyid", soldiers}, {"armycount", 1200}};
  for (bool isCancelled : {true, false}) {
    const Queue queue = queues::start(gQueueTypeDef::barracks_queue, 60, data);
    step(1);
    isCancelled ? queues::cancel(queue) : queues::shorten(queue.qtype(), 60);
    step(1);
    ASSERT_EQ(isShown("Text_gained"), !isCancelled);
  }
  EXPECT_EQ(text("Text_name"), armyDesRead::getName(soldiers, true));
  EXPECT_TRUE(reads("+1,200"));
}

TEST_F(WorkDoneViewTest, TellsOfTheHealedThePromotedAndTheRefined) {
  const struct {
    int qtype;
    Table data;
    const char *size, *about;
  } cases[] = {{gQueueTypeDef::hostpital_queue, {{"army", Table{{"404", 31}}}}, "+31", "Healed"},
               {gQueueTypeDef::drill_promote_army,
                {{"armyid", 402}, {"armycount", 1}, {"sourceid", 401}},
                "+1",
                "Promoted"},
               {gQueueTypeDef::stuff_workshop, {{"armyid", 60001}}, "+1", ""}};
  // Of the materials only the last is told.
  for (const Value& place : records("workshop")["places"].table().values())
    place.table().set("mid", {});
  for (const auto& c : cases) {
    queues::start(c.qtype, 60, c.data);
    step(1);
    queues::shorten(c.qtype, 60);
    step(1);
    EXPECT_EQ(text("Text_size"), c.size);
    EXPECT_EQ(text("Text_about"), c.about);
    EXPECT_EQ(text("Text_gained").find('.'), std::string::npos) << text("Text_gained");
    EXPECT_FALSE(isShown("Text_gained") && text("Text_gained") == "+0");
    step(2);
  }
}

TEST_F(WorkDoneViewTest, TellsOfWhatIsUnlockedAndOfAHigherVipLevel) {
  playerCity().unlockBuildReq(slotOf(BUILDID::ELITE_PALACE), BUILDID::ELITE_PALACE);
  step(1);
  EXPECT_EQ(text("Text_name"), buildDescribeRead::getName(BUILDID::ELITE_PALACE));
  step(2);
  playerGoods::gain(gIDDef::VIP_POINT, 1);
  step(1);
  EXPECT_FALSE(isShown("Text_gained"));
  playerGoods::gain(gIDDef::VIP_POINT, 32100);
  step(1);
  EXPECT_EQ(text("Text_name"), "VIP 12");
  EXPECT_EQ(text("Text_about"), "Saved formations: 5\nFree time: 13m") << "of all levels since 6";
}

TEST_F(WorkDoneViewTest, WhatIsPaidForIsToldOverTheScreenWhereItWasOrdered) {
  Handle<basePanel> camp = openPanel("bagView");
  const Value soldiers = module<armyCtrl>().getArmyIDList()[1];
  module<armyCtrl>().trainArmyReq(BUILDID::BARRACKS, soldiers.integer(), 10,
                                  OPERATE_MODE::IMMEDIATELY);
  step(1);
  EXPECT_TRUE(isShown("Text_gained"));
  EXPECT_TRUE(reads("+10"));
  step(2);
  playerCity().upgradeBuildReq(slotOf(BUILDID::WALLS), OPERATE_MODE::IMMEDIATELY, BUILDID::WALLS);
  step(1);
  EXPECT_EQ(text("Text_name"), buildDescribeRead::getName(BUILDID::WALLS));
  step(2);
  camp->closePanel();
  step(1);
  EXPECT_FALSE(isShown("Text_gained"));
}

TEST_F(WorkDoneViewTest, APaidResearchWhoseAnswerGotLostIsToldAllTheSame) {
  playerGoods::gain(gIDDef::GOLD, 1e6);
  openPanel("collegeDetailsView", {22003, 1});
  step(1);
  const InGame game(*this);
  replies({.isAnswerLost = true});
  tap("Button_studyingNow");
  step(1);
  tap("Button_yes");
  step(31);
  EXPECT_TRUE(isShown("Text_size"));
  EXPECT_FALSE(reads("No answer"));
}

TEST_F(WorkDoneViewTest, WhatAServerTellsTwiceIsToldOnce) {
  build(BUILDID::COLLEGE, 12);
  step(3);
  EXPECT_FALSE(isShown("Text_gained"));
  const int iid = playerCity().findMeant(BUILDID::COLLEGE, {}, {})->iid();
  VornDSendMessage(
      "MESSAGE_SERVER_MAINCITYVIEW_BUILDINFO_QUEUE_END",
      {{"bid", BUILDID::COLLEGE}, {"iid", iid}, {"optype", BUILD_OPERATE_TYPE::UPGRADE}});
  step(1);
  EXPECT_FALSE(isShown("Text_gained"));

  VornDSendMessage(
      "MESSAGE_SERVER_MAINCITYVIEW_BUILDINFO_QUEUE_END",
      {{"bid", BUILDID::COLLEGE}, {"iid", iid}, {"optype", BUILD_OPERATE_TYPE::DEMOLISH}});
  build(BUILDID::COLLEGE, 12);
  step(1);
  EXPECT_TRUE(isShown("Text_gained")) << "it was torn down and built anew";
}

TEST_F(WorkDoneViewTest, WhatAScreenCoversAtOnceIsToldAfterIt) {
  build(BUILDID::COLLEGE, 12);
  for (int i = 0; i < 100 && !isShown("Text_gained"); ++i) step(0.05);
  Handle<basePanel> bag = openPanel("bagView");
  step(1);
  bag->closePanel();
  step(1);
  EXPECT_TRUE(isShown("Text_gained"));
  bag = openPanel("bagView");
  step(1);
  bag->closePanel();
  step(1);
  EXPECT_FALSE(isShown("Text_gained")) << "he has read it";
}

TEST_F(WorkDoneViewTest, ALoginInBetweenLosesNothingAndTellsNothingTwice) {
  const int kind = gQueueTypeDef::barracks_queue;
  const Value soldiers = module<armyCtrl>().getArmyIDList()[1];
  auto train = [&](double count) {
    queues::start(kind, 60,
                  {{"bid", BUILDID::BARRACKS}, {"armyid", soldiers}, {"armycount", count}});
    step(0.1);
  };
  auto finish = [=] { queues::shorten(kind, 60); };
  auto giveUp = [=] { queues::cancel(*module<queueCtrl>().queryQueue(kind)); };
  train(30);
  logInAnew();
  EXPECT_FALSE(isShown("Text_gained")) << "it still runs";
  logInAnew(finish);
  EXPECT_EQ(text("Text_size"), "+30");
  step(2);
  train(40);
  openPanel("bagView");
  finish();
  step(1);
  train(50);
  giveUp();
  logInAnew();
  EXPECT_EQ(text("Text_size"), "+40");
  step(2);
  logInAnew();
  EXPECT_FALSE(isShown("Text_gained"));
  train(50);
  logInAnew(giveUp);
  EXPECT_FALSE(isShown("Text_gained")) << "they were never trained";

  Building walls = *playerCity().findMeant(BUILDID::WALLS, {}, {});
  const int level = walls.lv();
  for (bool isGivenUp : {true, false}) {
    const int builder = gQueueTypeDef::free_build_queue;
    queues::shorten(builder, 1e9);
    step(3);
    VornDRemoveAllPanelFromManager();
    const Queue work = queues::start(builder, 60,
                                     {{"bid", BUILDID::WALLS},
                                      {"build_type", BUILDID::WALLS},
                                      {"iid", walls.iid()},
                                      {"blv", level + 1},
                                      {"optype", BUILD_OPERATE_TYPE::UPGRADE}});
    step(0.1);
    logInAnew([&] { isGivenUp ? queues::cancel(work) : queues::shorten(builder, 60); });
    ASSERT_EQ(isShown("Text_gained"), !isGivenUp);
  }
  EXPECT_EQ(text("Text_name"), buildDescribeRead::getName(BUILDID::WALLS));
}
