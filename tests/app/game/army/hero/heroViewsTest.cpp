/*
 * Drives the hero list, a hero's page and the fragment page by taps, and reads the texts they
 * show. Views are opened by name with their arguments. Where a test changes the castle or the
 * goods while a view is open, it steps the clock and reads the same view again, so the refresh is
 * tested and not a reopening.
 */
#include "app/common/panels/gamePanelManager.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/realm/shared/goods.h"
#include "app/state/city/cityBase.h"
#include "app/state/heroes/heroCtrl.h"
#include "app/state/heroes/heroRead.h"
#include "clientTest.h"
#include "engine/scene/touch.h"

using HeroViewsTest = ClientTest;

TEST_F(HeroViewsTest, TheListLeadsFromHeroToHero) {
  open("heroBagView");
  tap("Captain Rook");
  EXPECT_EQ(text("Text_place"), "1/12");
  EXPECT_TRUE(reads("Thunder of Hooves"));
  tap("Button_next");
  EXPECT_EQ(text("Text_title"), "Vera the Fox");
  // From the second hero, two steps back go 2, 1, 12: the list wraps round past the first.
  tap("Button_previous");
  tap("Button_previous");
  EXPECT_EQ(text("Text_place"), "12/12");
  EXPECT_TRUE(reads("Not yet yours"));
  EXPECT_EQ(text("Text_title"), "Old Thorne") << "who comes last";
}

TEST_F(HeroViewsTest, TheCastleThatASkillWaitsForOpensIt) {
  playerGoods::gain(gIDDef::GOLD, 1e6);
  Building castle = *playerCity().find(BUILDID::CASTLE, {});
  // Level 7 keeps the skill closed, so the upgrade below is what opens it on the page already
  // shown.
  castle.lv(7);
  open("heroDetailView", {1407});
  EXPECT_TRUE(reads("Opens with 2 stars"));
  playerCity().upgradeBuildReq(castle.index(), OPERATE_MODE::IMMEDIATELY, BUILDID::CASTLE);
  step(0.1);
  EXPECT_FALSE(reads("Opens with 2 stars"));
  EXPECT_TRUE(reads("Building speed +2%"));
}

// Awakened skills apply on marches and in the gem palace, for everyone who has the hero.
TEST_F(HeroViewsTest, HisPageTellsHisAwakenedSkills) {
  open("heroDetailView", {1406});
  EXPECT_FALSE(reads("Awakened Skills")) << "he has none";
  for (const auto& [page, hero] :
       {std::pair{"heroDetailView", Value(1402)},
        {"heroShowHeroView", Value(Table{{"heroID", 1402}, {"quality", 4}, {"level", 32}})}}) {
    open(page, {hero});
    EXPECT_TRUE(reads("Awakened Skills"));
    Node& skill = node("Node_awakenedSkills").at("Button_skill");
    // The touch is held rather than tapped, because the skill's effects are read while the finger
    // is down; it ends after the check.
    TouchDispatcher::get().began(0, skill.toWorld({skill.width() / 2, skill.height() / 2}));
    step(0.1);
    EXPECT_TRUE(reads("Troop health +1.5%")) << page;
    TouchDispatcher::get().ended(0, {});
    VornDRemoveAllPanelFromManager();
  }
}

TEST_F(HeroViewsTest, AFragmentTellsItsHero) {
  for (const char* edition : {"kest", "zym"}) {
    begin({.edition = edition});
    open("heroChipDetailView", {Value(), 1402});
    EXPECT_EQ(text("Text_Hero_Name"), "Vera the Fox");
    EXPECT_TRUE(reads("Send her with archers."));
    // Making one side a std::string compares the letters, not the pointers.
    EXPECT_EQ(reads("fragments."), edition == std::string("zym"));
  }
  tap("Button_open_detail");
  EXPECT_FALSE(isShown("Button_next"));
}

TEST_F(HeroViewsTest, AnotherLordsHeroHasntThePlayersStars) {
  open("heroDetailView", {1404});
  EXPECT_TRUE(reads("Cavalry attack +8%"));
  open("heroShowHeroView", {Table{{"heroID", 1404}, {"quality", 4}, {"level", 32}}});
  EXPECT_EQ(text("Text_skills"), "Skills at the highest level");
  EXPECT_EQ(text("Text_effect"), "Cavalry attack +12%");
}

TEST_F(HeroViewsTest, TheListCountsFragmentsThatComeMeanwhile) {
  open("heroBagView");
  int missing = 0;
  // Takes the fragment item of the first hero the player hasn't got; once missing is set, later
  // ids are passed over.
  for (const Value& id : heroRead::ids().values())
    if (!missing && !module<heroCtrl>().getHero(id)) missing = heroRead::getItemIdByHeroId(id);
  playerGoods::gain(missing, 7);
  step(0.1);
  EXPECT_TRUE(reads("Fragments 7"));
}
