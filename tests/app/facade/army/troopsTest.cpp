/*
 * Tests the views that show troops and heroes, together with the hero data behind them. Views made
 * directly are put on a touch screen by the fixture, because a tap or a text lookup needs a node
 * that is on display; other tests open a whole panel by its name. The expected levels, stars and
 * bonuses belong to the player data that the test client starts with. Lists held in tables and
 * skill lists count from 1, while the vector of hero items counts from 0.
 */
#include "app/common/panels/panelFactory.h"
#include "app/constdef/player/buffDef.h"
#include "app/facade/army/commonTroopsPanel.h"
#include "app/facade/army/heroDetailSkillSingle.h"
#include "app/facade/army/heroHeadView.h"
#include "app/facade/army/troopCountItem.h"
#include "app/state/heroes/heroCtrl.h"
#include "app/state/player/ownUid.h"
#include "clientTest.h"
#include "engine/scene/touch.h"

class TroopsTest : public ClientTest {
 protected:
  // The first call makes the base panel and keeps it in screen_; later calls in the same test add
  // their nodes to that panel.
  void show(const Ref<Node>& node, Point at) {
    if (!screen_) {
      screen_ = VornDCreateBasePanel("commonTouchView");
      screen_->show();
    }
    screen_->node().addChild(node);
    node->setPosition(at);
  }
  Handle<basePanel> screen_;
};

TEST_F(TroopsTest, APanelIsAsHighAsItsTroops) {
  auto panel = createView<commonTroopsPanel>();
  panel->initData(Table{{"width", 570}, {"offsetYWhenNoHero", 20}});
  // With neither soldiers nor heroes the height is 0, even though offsetYWhenNoHero is 20.
  EXPECT_EQ(panel->getContentSize().height, 0);
  auto soldiers = [](int id) { return Value(Table{{"id", id}, {"num", 1200}}); };
  Table data{{"width", 570},
             {"heroItemPosx", 200},
             {"offsetYWhenNoHero", 20},
             {"armys", Table::list({soldiers(405), soldiers(602), soldiers(505), soldiers(704)})}};
  panel->initData(data);
  double twoRows = panel->getContentSize().height;
  // Four kinds of soldiers stand in two rows of two, so the panel has to be higher than two items.
  EXPECT_GT(twoRows, 2 * troopCountItem::kSize.height);
  data.set("heros", Table::list({Table{{"id", 1401}, {"lv", 9}}, Table{{"id", 1402}}}));
  panel->initData(data);
  EXPECT_GT(panel->getContentSize().height, twoRows);

  show(panel.node(), {20, 200});
  int tapped = 0;
  for (const auto& item : panel->getHeroItems())
    item->setDefaultHandler([&](const Table& hero) { tapped = hero["heroId"].integer(); });
  // Index 1 is the second hero, 1402, since this vector counts from 0.
  tap(*panel->getHeroItems()[1]->node().child("Button_item"));
  EXPECT_EQ(tapped, 1402);
}

// The panel lists soldiers in garrisons, mines, rose gardens and rallies. Only the player's own
// soldiers have "Special" in their names, not those of others.
TEST_F(TroopsTest, ThePlayersSpecialSoldiersAreCalledSo) {
  constexpr int kSwordsman = 405;
  open("worldDispatchArmySingle", {Table{{"armyid", kSwordsman}, {"armycount", 1800}}});
  ASSERT_TRUE(reads("Special Swordsman"));
  // The next uid stands for another player. The army is the same both times, so the name can
  // differ only because of the uid.
  for (const long long uid : {ownUid(), ownUid() + 1}) {
    const Table army = Table::list({Table{{"id", kSwordsman}, {"num", 1800}}});
    open("commonTroopsPanel", {Table{{"armys", army}, {"width", 570}, {"uid", uid}}});
    EXPECT_EQ(text("Text_name"), uid == ownUid() ? "Special Swordsman" : "Swordsman");
  }
}

TEST_F(TroopsTest, AHeroTellsLevelStarsAndCanBeTakenAway) {
  auto item = createView<rewardHeroItem>();
  show(item.node(), {320, 500});
  item->initData({{"heroId", 1404}, {"order", 2}});
  // The table passed in has no level, so the item has to look it up by heroId.
  EXPECT_EQ(text("Text_lv"), "Lv. 41");
  EXPECT_EQ(node("Node_star").children().size(), 4u);
  int removed = 0, tapped = 0;
  item->setIsShowRemoveButtonMode(true);
  item->setRemoveHandler(
      [&](const Table& hero, rewardHeroItem&) { removed = hero["order"].integer(); });
  item->setHandler([&](const Table&, rewardHeroItem&) { ++tapped; });
  tap("Button_remove");
  EXPECT_EQ(removed, 2);
  // The remove mode is still on from before. The lock hides the button all the same and also stops
  // taps on the item, until setEnabledTouchAsLock lets them through.
  item->initData({{"isLocked", true}});
  EXPECT_FALSE(isShown("Button_remove"));
  tap("Button_item");
  EXPECT_EQ(tapped, 0);
  item->setEnabledTouchAsLock(true);
  tap("Button_item");
  EXPECT_EQ(tapped, 1);
}

TEST_F(TroopsTest, HeroesComeStrongestFirst) {
  // Starts above any real combat value so that the first hero passes; equal neighbours pass, too.
  double last = 1e18;
  for (const Hero& hero : module<heroCtrl>().getAllHeros()) {
    EXPECT_LE(hero.getCombat(), last);
    last = hero.getCombat();
  }
  EXPECT_FALSE(module<heroCtrl>().getHero(1403));
}

TEST_F(TroopsTest, SkillsOpenWithStars) {
  auto skills = heroSkillltCtrl::generateFullHeroSkillList(1404, 2);
  ASSERT_EQ(skills.size(), 3);
  // With 2 as the second argument, the second skill is open and the third, which needs 4 stars, is
  // not.
  EXPECT_TRUE(skills[2].isUnlock());
  EXPECT_FALSE(skills[3].isUnlock());
  auto skill = createView<heroDetailSkillSingle>();
  show(skill.node(), {320, 500});
  skill->initData(skills[3]);
  EXPECT_TRUE(isShown("Image_lock"));
  // The tip stands only while the finger is down, so the touch is begun and ended by hand with the
  // check in between.
  TouchDispatcher::get().began(0, {320, 500});
  EXPECT_TRUE(reads("Opens with 4 stars"));
  TouchDispatcher::get().ended(0, {320, 500});
  EXPECT_FALSE(reads("Opens with 4 stars"));
}

TEST_F(TroopsTest, TwoHeroesAreCompared) {
  open("heroAdditionCompareDetailView", {1404, 1402});
  EXPECT_TRUE(reads("Cavalry attack"));
  // The first hero's value is on the left. A zero on one side means that this hero lacks a bonus
  // which the other one has.
  EXPECT_TRUE(reads(" → 0"));
  EXPECT_TRUE(reads("0 → "));
  EXPECT_EQ(module<heroCtrl>().getSkillBonus(Table::list({1402}), gBuffEffect::MARCH_SPEED_BOOST),
            0.04);
  EXPECT_TRUE(reads("+2% → +4%")) << "an awakened skill counts too";
  open("heroAdditionCompareDetailView", {1406, 1404});
  EXPECT_TRUE(reads("+3% → +1.5%"));
  EXPECT_FALSE(reads("Building speed")) << "whoever marches, the builder hurries all works";
}
