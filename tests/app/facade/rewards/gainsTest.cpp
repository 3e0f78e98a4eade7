// What flies over the screen when the player receives something.
#include "app/common/dialogs/rewardPopUps.h"
#include "app/common/panels/mainSceneBase.h"
#include "app/common/services/gameFlow.h"
#include "app/common/session/managerRelease.h"
#include "app/constdef/city/cityBuildConstDef.h"
#include "app/constdef/edition.h"
#include "app/constdef/wholeDefine.h"
#include "app/facade/rewards/animationMailGainItems.h"
#include "clientTest.h"
#include "engine/scene/action.h"
#include "engine/scene/stage.h"

namespace {

class Gains : public ClientTest {
 protected:
  static Table entries(int count) {
    Table list;
    for (int i = 0; i < count; ++i) list.push(Table{{"iid", 200101}, {"itemCount", i + 1}});
    return list;
  }
  Node& scene() { return *Stage::get().scene(); }
};

}  // namespace

TEST_F(Gains, RewardsStandInRowsFlyAwayAndTellTheirEnd) {
  for (const char* edition : {"kest", "zym"}) {
    begin({.edition = edition});
    int ends = 0;
    Table rewards;
    for (int i = 1; i <= 13; ++i) rewards.push(Table{{"itemID", 200101}, {"num", i}});
    Handle<basePanel> panel = VornDMailGainItems(rewards, true, [&] { ++ends; });
    step(0.6);
    std::vector<std::string> counts = texts();
    std::erase_if(counts, [](const std::string& text) { return !text.starts_with('x'); });
    EXPECT_EQ(counts.size(), 12u) << edition;
    EXPECT_EQ(counts.front(), "x1");
    EXPECT_EQ(reads("1m"), gzym()) << "the badge tells what the item saves";
    step(1);
    EXPECT_EQ(ends, 0) << edition;
    step(0.3);
    EXPECT_EQ(ends, 1) << edition;
    EXPECT_FALSE(panel->isOnStage()) << edition;
    step(1);
    EXPECT_EQ(ends, 1) << edition;
  }
}

TEST_F(Gains, AShortLastRowIsCentred) {
  Handle<View> panel = open("animationMailGainItems", {entries(5)});
  step(0.51);
  std::vector<Point> places;
  for (const Ref<Node>& cell : panel->node().children())
    if (cell->child("Text_num")) places.push_back(cell->position());
  ASSERT_EQ(places.size(), 5u);
  const double x[] = {170, 270, 370, 470, 320}, y[] = {868, 868, 868, 868, 768};
  for (int i = 0; i < 5; ++i) {
    EXPECT_NEAR(places[std::size_t(i)].x, x[i], 0.1) << i;
    EXPECT_NEAR(places[std::size_t(i)].y, y[i], 0.1) << i;
  }
}

TEST_F(Gains, NothingShowsWithoutRewards) {
  EXPECT_TRUE(texts().empty());
  Handle<View> panel = open("animationMailGainItems", {Table()});
  step(0.5);
  EXPECT_TRUE(texts().empty());
}

TEST_F(Gains, APanelWithNothingToHandOverEnds) {
  int ends = 0;
  Handle<animationMailGainItems> panel = createView<animationMailGainItems>();
  panel->initViewForHero({});
  panel->setEndCallback([&](const Args&) { return Value(++ends); });
  panel->show();
  step(0.1);
  EXPECT_FALSE(panel->isOnStage());
  EXPECT_EQ(ends, 1);
}

TEST_F(Gains, BuildingsHeroesAndBuffsFlyTheSameWay) {
  using Panel = animationMailGainItems;
  const Table building{{"bid", 104}, {"wPos", placeRecord({200, 500})}},
      item{{"type", gLegendaryRewardType::item}, {"itemID", 200101}, {"count", 2}},
      buff{{"type", gLegendaryRewardType::buff}, {"itemID", 300321}, {"count", 5}};
  const Fn<void(Panel&)> ways[] = {
      [&](Panel& p) { p.initViewForBuild(Table::list({building})); },
      [](Panel& p) { p.initViewForPet(); },
      [](Panel& p) {
        p.initViewForHero(Table::list({1401, 1402}));
      },
      [&](Panel& p) {
        p.initBuffAndItem(Table::list({item, buff}));
      },
  };
  for (const char* edition : {"kest", "zym"}) {
    begin({.edition = edition});
    for (const Fn<void(Panel&)>& way : ways) {
      int ends = 0;
      Handle<Panel> panel = createView<Panel>();
      panel->setEndCallback([&](const Args&) { return Value(++ends); });
      way(*panel);
      panel->show();
      step(1);
      EXPECT_TRUE(panel->isOnStage());
      EXPECT_EQ(ends, 0);
      step(1);
      EXPECT_FALSE(panel->isOnStage());
      EXPECT_EQ(ends, 1);
    }
  }
}

TEST_F(Gains, ALightFliesAndItsFlowEndsWithIt) {
  const Value start = placeRecord({100, 200}), target = placeRecord({500, 900});
  for (bool isChest : {false, true}) {
    Handle<animationMailGainItems> panel = createView<animationMailGainItems>();
    panel->show();
    bool hasArrived = false;
    const Tab flight = isChest ? panel->tabInitViewForDailyQuest({}, target, start, 1)
                               : panel->tabLightFlying(target, start, 1);
    callTabOnStage({{"s1", [&](Context& c) { c.call(flight, "s2"); }},
                    {"s3", [&](Context&) { hasArrived = true; }}},
                   "flight");
    step(0.5);
    EXPECT_FALSE(hasArrived) << isChest;
    EXPECT_TRUE(panel->isOnStage()) << isChest;
    step(0.4);
    EXPECT_TRUE(hasArrived) << isChest;
    EXPECT_FALSE(panel->isOnStage()) << isChest;
  }
  // A flow that is stopped before the light flies closes its panel. It does no harm if the panel
  // has already gone.
  for (bool isGone : {false, true}) {
    Handle<animationMailGainItems> panel = createView<animationMailGainItems>();
    panel->show();
    callTabOnStage(panel->tabInitViewForDailyQuest({}, target, start, 3), "chest");
    step(0.1);
    if (isGone) panel->node().removeFromParent();
    const Ref<Node> node = isGone ? Ref<Node>() : panel.node();
    panel = {};
    step(0.1);
    g_gameFlow::getObject("stage")->stop("chest");
    step(0.1);
    if (node) EXPECT_FALSE(node->isOnStage());
  }
  // A flight ends when its panel is removed, so that nobody waits for it.
  Handle<animationMailGainItems> panel = createView<animationMailGainItems>();
  panel->show();
  bool hasEnded = false;
  callTabOnStage(
      {{"s1", [&](Context& c) { c.call(panel->tabLightFlying(target, start, 2), "s2"); }},
       {"s3", [&](Context&) { hasEnded = true; }}},
      "flight");
  step(0.2);
  EXPECT_FALSE(hasEnded);
  panel->node().removeFromParent();
  step(0.1);
  EXPECT_TRUE(hasEnded);
}

TEST_F(Gains, AnItemPopsUpAndHurriesAwayWhenItIsTouched) {
  int begun = 0, ended = 0;
  const Table item{{"itemID", 200101},
                   {"itemCount", 3},
                   {"handler1", [&](const Args&) { return Value(++begun); }},
                   {"handler2", [&](const Args&) { return Value(++ended); }}};
  Handle<View> panel = open("animationGainItem", {item});
  step(0.5);
  EXPECT_EQ(begun, 1);
  EXPECT_EQ(text("Text_count"), "x3");
  step(1.6);
  EXPECT_EQ(ended, 1);
  EXPECT_FALSE(panel->isOnStage());

  panel = open("animationGainItem", {item});
  step(0.5);
  tap(panel->node());
  step(0.5);
  EXPECT_FALSE(panel->isOnStage());
  EXPECT_EQ(ended, 1);
}

TEST_F(Gains, CollectedThingsComeOneByOne) {
  auto send = [](const Value& type, std::initializer_list<int> ids) {
    Table items;
    for (int id : ids) items.push(Table{{"id", id}, {"num", 1200}});
    VornDSendMessage("MESSAGE_MAINCITYVIEW_SHOW_COLLECTITEMS",
                     {{"items", items}, {"actTpye", type}});
  };
  send({}, {1002, 1002, 200101});
  send(cityBuildConstDef::itemActType::actBag, {200102});
  send(99, {200103});
  EXPECT_TRUE(texts().empty());
  step(0.2);
  // One item from each of the two lists.
  EXPECT_EQ(texts(), (std::vector<std::string>{"+1,200", "+1,200"}));
  step(0.3);
  EXPECT_EQ(texts().size(), 4u);
  step(1.5);
  EXPECT_TRUE(texts().empty());
}

TEST_F(Gains, CollectedThingsComeAfterAQuickLoginAndWaitInAPause) {
  VornDReloginReleaseManagerData();
  const Table item{{"id", 1002}, {"num", 1}};
  VornDSendMessage("MESSAGE_MAINCITYVIEW_SHOW_COLLECTITEMS",
                   {{"items", Table::list({item, item, item})}});
  ActionManager::main().setPaused(true);
  step(1);
  ActionManager::main().setPaused(false);
  step(0.16);
  EXPECT_EQ(node("animationCollectItems").children().size(), 1u);
}

TEST_F(Gains, CollectedThingsFlyIntoTheBagWhereThereIsOne) {
  MainSceneBase::running()->showView();
  step(0.5);
  const Table item{{"id", 200101}, {"num", 1}};
  VornDSendMessage(
      "MESSAGE_MAINCITYVIEW_SHOW_COLLECTITEMS",
      {{"items", Table::list({item})}, {"actTpye", cityBuildConstDef::itemActType::actBag}});
  Node& screen = node("animationCollectItems");
  step(0.2);
  ASSERT_EQ(screen.children().size(), 1u);
  Ref<Node> thing = screen.children()[0];
  while (thing->parent()) step(1 / 60.0);
  const Node& bag = node("items");
  const Point way = thing->position() - bag.toWorld(Point{bag.width() / 2, bag.height() / 2});
  EXPECT_NEAR(way.x, 0, 1);
  EXPECT_NEAR(way.y, 0, 1);
}
