/*
 * Opens the troop overview and the formation editor as a player would, taps their controls, and
 * checks the text on the screen against the state held by the army, map and hero modules. A test
 * usually prepares that state first through module requests, playerGoods or records, then opens a
 * screen, and lets time run with step before it reads anything that depends on an answer. replies
 * sets how later requests are answered: late, lost or, with empty braces, as usual. Several tests
 * change the state while a screen is open, because the screens must follow it without being opened
 * again.
 */
#include <algorithm>
#include <cmath>

#include "app/common/panels/gamePanelManager.h"
#include "app/common/widgets/commonSlider.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/armyDef.h"
#include "app/facade/army/worldDispatchArmySingle.h"
#include "app/realm/player/heroes.h"
#include "app/realm/shared/goods.h"
#include "app/state/base/records.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/cityBase.h"
#include "app/state/heroes/heroCtrl.h"
#include "app/state/player/vipCtrl.h"
#include "app/state/world/kingdomMapCell.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "clientTest.h"

namespace {

class TroopFlagTest : public ClientTest {
 protected:
  // The visible names of the troops, in reading order.
  std::vector<std::string> troops() {
    // The labels are gathered in the order of the node tree, which need not be the order on the
    // screen, so they are sorted by position.
    std::vector<Node*> labels;
    collect(node("Top_Size_scrollviewTroop"), labels);
    std::ranges::sort(labels, {}, [](const Node* label) {
      const Point at = label->toWorld(Point());
      // World y grows upward, so its negative puts the top row first. Rounding to hundreds joins
      // labels of one row that differ slightly in height: y 512 and 488 both give 5, and then x
      // decides.
      return std::pair(-std::round(at.y / 100), at.x);
    });
    std::vector<std::string> names;
    for (const Node* label : labels) names.push_back(text(*label));
    return names;
  }
  // Finds a row by the id of its soldiers, not by its place in the list. It returns a reference
  // and so throws when no row matches, which fails the test at once. The reference belongs to the
  // list on the screen, so tests look the row up again for each use.
  worldDispatchArmySingle& soldiers(int armyId) {
    for (const Ref<Node>& row : node("Top_Size_scrollviewGo").holder().children())
      if (row->as<worldDispatchArmySingle>().getArmyId() == armyId)
        return row->as<worldDispatchArmySingle>();
    throw std::runtime_error("no such soldiers");
  }

 private:
  // Walks the tree depth first and adds to what labels already holds, so the caller passes an
  // empty vector. A hidden node is skipped with all that is below it, because a label can be
  // visible itself while its parent is not.
  static void collect(const Node& parent, std::vector<Node*>& labels) {
    for (const Ref<Node>& child : parent.children()) {
      if (!child->isVisible()) continue;
      if (child->name() == "textName") labels.push_back(child.get());
      collect(*child, labels);
    }
  }
};

TEST_F(TroopFlagTest, ShowsWhoIsAtHomeAndWhoIsOut) {
  open("troopFlagView");
  const std::vector<std::string> first = troops();
  // An assertion, since the next line takes begin() + 8 and would run past the end of a shorter
  // list.
  ASSERT_GE(first.size(), 8u);
  EXPECT_EQ(std::vector(first.begin(), first.begin() + 8),
            (std::vector<std::string>{"Shieldbearer", "Special Swordsman", "Guardsman", "Militia",
                                      "Recruit", "Steppe Archer", "Ranger", "Outrider"}));
  EXPECT_TRUE(reads("Soldiers: 14,670"));
  EXPECT_TRUE(reads("Traps: 610/"));
  // The cast to a reference throws if the node isn't a ScrollView. Names are gathered anew after
  // the jump, because the sorting relies on the positions at that moment.
  dynamic_cast<ScrollView&>(node("Top_Size_scrollviewTroop")).jumpToBottom();
  const std::vector<std::string> last = troops();
  EXPECT_EQ(std::vector(last.end() - 3, last.end()),
            (std::vector<std::string>{"Fire Arrows", "Rolling Logs", "Tar Pit"}));
  tap("Top_Button_out");
  EXPECT_TRUE(reads("March 2 (385, 389): 5,200"));
  EXPECT_TRUE(reads("March 1 (400, 396): 4,000"));
  const List<MarchQueue> marches = module<kingdomMapCtrl>().getMapEventList();
  module<kingdomMapCtrl>().reqBackQueueById(marches[1].id());
  step(2);
  // Called back, the army is drawn at (388, 402) two seconds later instead of (400, 396). Its
  // 4,000 soldiers are still listed as out until they arrive.
  EXPECT_TRUE(reads("March 1 (388, 402): 4,000")) << "on the way home";
}

// The player can't appoint other heroes in place of the guards.
TEST_F(TroopFlagTest, HeroesAtHomeStandInForGuardsWhoLeadAnArmy) {
  // Each call sends the same ten soldiers to the same point, so only the heroes make a difference.
  // The second that follows leaves time for the screen, opened just once, to show the new guards.
  const auto send = [this](const Table& heroes) {
    module<kingdomMapCtrl>().dispatch({.toPoint = {400, 400},
                                       .army = Table::list({Table{{"id", 406}, {"num", 10}}}),
                                       .heroes = heroes});
    step(1);
  };
  open("troopFlagView");
  EXPECT_TRUE(reads("Captain Rook"));
  EXPECT_TRUE(reads("Vera the Fox"));
  // Hero 1404 is Captain Rook, as the next test shows by sending him alone. Two guards leave here,
  // and two heroes who weren't appointed are expected in their places.
  send(Table::list({1402, 1404}));
  EXPECT_FALSE(reads("Captain Rook"));
  EXPECT_TRUE(reads("Princess Ilse"));
  EXPECT_TRUE(reads("Kaito the Quiet"));
  // With these six gone too, eight heroes are out and nobody is left to stand in.
  send(Table::list({1401, 1405, 1406, 1407, 1408, 1410}));
  EXPECT_TRUE(reads("No heroes on guard"));
}

// A new player's city has no appointed heroes, and the player can't appoint any.
TEST_F(TroopFlagTest, WithoutAppointedOnesTheStrongestAtHomeGuardTheCity) {
  // The appointed guards are removed before the screen opens, so the names it shows can come only
  // from its own choice. Sending 1404 away proves that this choice also leaves out heroes who lead
  // an army.
  records("heroes").set("garrison", Table());
  module<kingdomMapCtrl>().dispatch({.toPoint = {400, 400},
                                     .army = Table::list({Table{{"id", 406}, {"num", 10}}}),
                                     .heroes = Table::list({1404})});
  step(1);
  open("troopFlagView");
  EXPECT_TRUE(reads("Heroes on guard"));
  EXPECT_FALSE(reads("Captain Rook")) << "he is out";
  EXPECT_TRUE(reads("Vera the Fox"));
}

// The strongest hero may be one who only helps the city grow.
TEST_F(TroopFlagTest, AWarHeroIsRecommendedEvenIfAnotherHeroIsStronger) {
  heroes::follow(24);
  // Checks the setup: if Princess Ilse didn't hold this place among the heroes, recommending
  // Halvard would prove nothing.
  ASSERT_EQ(module<heroCtrl>().getAllHeros()[1].id(), 1407) << "Princess Ilse";
  for (const char* team : {"troopFlagTeams", "allianceTeamAttrView"}) {
    open(team);
    step(0.3);
    tap(node("CCS_rewardHeroItem_1").at("Button_item"));
    step(0.3);
    EXPECT_EQ(text(beside("Recommended", "Text_Hero_Name")), "Halvard the Unbending") << team;
    // Both screens have a node called CCS_rewardHeroItem_1. Without clearing the panels, the
    // second round could find the one of the first screen.
    VornDRemoveAllPanelFromManager();
  }
}

TEST_F(TroopFlagTest, SoldiersTrainedMeanwhileAreCounted) {
  open("troopFlagView");
  ASSERT_TRUE(reads("Soldiers: 14,670"));
  module<armyCtrl>().trainArmyReq(BUILDID::RANGE, 603, 30, OPERATE_MODE::NORMAL);
  // Moves the clock beyond the end of the training; the step after it lets the game notice. Sixty
  // such soldiers take 553 seconds in the test of the camp, so thirty need about 277 at that
  // speed. 14,670 and 30 make the expected 14,700.
  clock_.step(300);
  step(2);
  EXPECT_TRUE(reads("Soldiers: 14,700"));
}

TEST_F(TroopFlagTest, ATroopOpensItsTraining) {
  open("troopFlagView");
  tap(beside("Shieldbearer", "imageBg"));
  // The record names the panel, the method called on it and the arguments, here the id of the
  // Shieldbearer, 406, and the type of training.
  EXPECT_EQ(opened(), "soldiersCampView.initDataWithArmyID(406,1)");
}

TEST_F(TroopFlagTest, OpensAFormation) {
  open("troopFlagView");
  tap("btnFormation");
  tap("Elk");
  EXPECT_EQ(opened(), "troopFlagTeams(2)");
  // The formation's contents come with an answer, so the title and count are read only after a
  // step.
  step(1);
  EXPECT_EQ(text("Text_title"), "Elk");
  EXPECT_EQ(text("textCount"), "2,100/");
}

// The request for formation 1 is answered after a second, the one for formation 2 at once. So the
// older answer arrives last, in the same view, and must be ignored. The delay has to be set before
// the view opens, because opening sends the first request.
TEST_F(TroopFlagTest, ALateFormationDoesNotTakeTheNextOnesPlace) {
  replies({.seconds = 1});
  Handle<View> editor = open("troopFlagTeams", {1});
  replies({});
  editor->call("req4result", {2});
  step(2);
  EXPECT_EQ(text("Text_title"), "Elk");
  EXPECT_EQ(text("textCount"), "2,100/");
}

TEST_F(TroopFlagTest, TheLastRowTellsOfTheVipLevel) {
  records("vip").set("activeUntil", 0);  // VIP time doesn't count, only the VIP level
  open("troopFlagView");
  tap("btnFormation");
  tap("btnUnlock");
  step(0.5);
  EXPECT_TRUE(reads("Your VIP level doesn't allow another formation yet."));
  EXPECT_TRUE(reads("Raise VIP"));
  tap("Button_close");
  EXPECT_FALSE(reads("Formation 4"));
  // So many points raise the VIP level itself, which the expired VIP time above could not do. The
  // list of formations then has to offer a fourth one.
  playerGoods::gain(gIDDef::VIP_POINT, 1e9);
  step(1);
  tap("btnFormation");
  EXPECT_TRUE(reads("Formation 4"));
}

TEST_F(TroopFlagTest, SavesAFormation) {
  open("troopFlagTeams", {1});
  step(1);
  EXPECT_FALSE(node("Button_go").isTouchEnabled());  // there is nothing to save yet
  // Far more than the player owns, so the row cuts it down to the 2,840 that the saved formation
  // shows below.
  soldiers(405).setCurVal(1000000);
  EXPECT_EQ(text("textCount"), "5,360/");  // all the player's soldiers, wherever they are
  tap("Button_select");
  tap("Button_go");
  step(1);
  module<armyCtrl>().getArmyCompile(1);
  step(1);
  // Takes the latest message of this name, so it must be read after the save. 2,840 and 1,500 make
  // 4,340 of the 5,360 soldiers; the other 1,020 belong to kinds that aren't checked.
  const Table saved = sent("MESSAGE_ARMY_TEAMORGANIZE_BACKDATA").back();
  EXPECT_EQ(saved["redata"]["405"], 2840);
  EXPECT_EQ(saved["redata"]["404"], 1500);
  EXPECT_EQ(saved["bAutoHero"], false);
  EXPECT_FALSE(node("Button_go").isTouchEnabled());
}

TEST_F(TroopFlagTest, AFormationThatWasNotSavedCanBeSavedAgain) {
  open("troopFlagTeams", {1});
  step(1);
  replies({.isLost = true});
  tap("Button_select");
  tap("Button_go");
  // The button is off as soon as the order is sent, so a second tap can't send it twice. It comes
  // back only when the wait for an answer has ended, which happens within the 31 seconds below.
  EXPECT_FALSE(node("Button_go").isTouchEnabled());
  step(31);
  EXPECT_TRUE(reads("No answer"));
  EXPECT_TRUE(node("Button_go").isTouchEnabled());
}

TEST_F(TroopFlagTest, SoldiersWhoAreBeingHealedOrPromotedAreStillCounted) {
  armyCtrl& army = module<armyCtrl>();
  const double all = army.getTotalArmyCount(), hurt = army.getTotalWoundedArmyCount(),
               archers = army.getArmyCount(404, gArmyOpType::normal);
  // Ten wounded go into healing and twenty healthy soldiers of kind 404 into promotion to 406.
  // Both orders take time, so these thirty are for now neither wounded nor at home.
  army.cureWoundedArmyReq({{"404", 10}}, OPERATE_MODE::NORMAL);
  army.promotionArmyReq(BUILDID::DRILL_GROUDS, 406, 20, OPERATE_MODE::NORMAL, 404);
  step(0.1);
  // These two assertions prove that both orders have begun. Without them, an unchanged total could
  // just mean that nothing had happened.
  ASSERT_EQ(army.getTotalWoundedArmyCount(), hurt - 10);
  ASSERT_EQ(army.getArmyCount(404, gArmyOpType::normal), archers - 20);
  EXPECT_EQ(army.getTotalArmyCount(), all);
}

TEST_F(TroopFlagTest, SoldiersWhoAreOutStayInTheirFormation) {
  armyCtrl& army = module<armyCtrl>();
  // All counts are taken before the army leaves. Everyone of kind 406 who is at home is then sent
  // out, so a row that counted only those at home would allow 0 instead of the number owned.
  const double owned = army.getArmyCount(406, gArmyOpType::all), all = army.getTotalArmyCount();
  const double atHome = army.getArmyCount(406, gArmyOpType::normal);
  module<kingdomMapCtrl>().dispatch(
      {.toPoint = {400, 400}, .army = Table::list({Table{{"id", 406}, {"num", atHome}}})});
  ASSERT_EQ(army.getArmyCount(406, gArmyOpType::normal), 0);
  EXPECT_EQ(army.getTotalArmyCount(), all);
  open("troopFlagTeams", {1});
  step(1);
  EXPECT_EQ(soldiers(406).getMaxNum(), owned);
}

TEST_F(TroopFlagTest, AnOpenFormationLosesWhoFalls) {
  open("troopFlagTeams", {1});
  step(1);
  soldiers(405).setCurVal(1000);
  const double owned = soldiers(404).getMaxNum();
  // A negative gain removes everyone of kind 404 who is at home. Those who are out remain, and
  // they make up the count in left.
  playerGoods::gain(404, -module<armyCtrl>().getArmyCount(404, gArmyOpType::normal));
  playerGoods::addWounded(404, 0);  // none is wounded: all have died
  step(0.1);
  const double left = module<armyCtrl>().getArmyCount(404, gArmyOpType::all);
  ASSERT_LT(left, owned);
  EXPECT_EQ(soldiers(404).getMaxNum(), left);
  // The formation asks for 1,500 and is cut only when fewer are left: with 900 left the row shows
  // 900, with 2,000 it stays at 1,500.
  EXPECT_EQ(soldiers(404).getCurNum(), std::min(left, 1500.0));
  EXPECT_EQ(soldiers(405).getCurNum(), 1000) << "his choice stays";
  EXPECT_TRUE(node("Button_go").isTouchEnabled());
}

TEST_F(TroopFlagTest, AFormationKeepsToItsLimit) {
  Building castle = *playerCity().find(BUILDID::CASTLE, 0);
  // A castle of level 5 and 100,000 more soldiers make sure that the limit, and not the number of
  // soldiers, is what stops the count. Both must be set before the screen opens.
  castle.lv(5);
  playerGoods::gain(406, 100000);
  open("troopFlagTeams", {1});
  step(1);
  soldiers(406).setCurVal(100000);
  const std::string limit = text("textCountTotal");
  EXPECT_EQ(text("textCount"), limit + "/");
  EXPECT_EQ(soldiers(404).getCurNum(), 1500);  // the number of other soldiers stays the same
  // The common slider must respect the limit just as a single row does.
  node("CCS_commonSlider_slider").as<commonSlider>().updateSlier(100);
  EXPECT_EQ(text("textCount"), limit + "/");
  tap(node("CCS_rewardHeroItem_1").at("Button_item"));
  step(1);
  tap("Button_ok");
  step(1);
  EXPECT_EQ(text("textCount"), limit + "/");  // a hero raises the limit, but adds no soldiers
  EXPECT_NE(text("textCountTotal"), limit);
  // Removing the hero must bring back exactly the earlier limit, which also makes limit valid
  // again for the comparison after the upgrade.
  tap(node("CCS_rewardHeroItem_1").at("Button_remove"));
  EXPECT_EQ(text("textCountTotal"), limit);

  // The castle is upgraded while the editor is open, so the limit has to change there without
  // opening it again.
  playerCity().upgradeBuildReq(castle.index(), OPERATE_MODE::IMMEDIATELY, BUILDID::CASTLE);
  step(0.1);
  EXPECT_NE(text("textCountTotal"), limit) << "a higher castle leads more";
}

TEST_F(TroopFlagTest, LoadAndPowerAreTheWholeOfWhatSoldiersBring) {
  open("troopFlagTeams", {3});
  step(1);
  soldiers(404).setCurVal(100);
  // 100 soldiers with 410 power have 4.1 each, so the sum has to be rounded and not the single
  // soldier: 4 each would show 400. The load below works alike, with 14.95 each; 15 each would
  // show 1,500.
  EXPECT_EQ(text("Text_troop_all_power"), "Power: 410");
  // Kind 404 is set back to zero so that the weight comes from kind 405 alone.
  soldiers(404).setCurVal(0);
  soldiers(405).setCurVal(100);
  EXPECT_EQ(text("textWeight"), "1,495");
}

TEST_F(TroopFlagTest, ThePencilFollowsTheNameFromRightToLeftToo) {
  begin({.edition = "zym", .language = "ar"});
  open("troopFlagTeams");
  const Rect pencil = node("spriteChangeName").worldBox();
  // The pencil's place is measured on the screen, since its place within its parent would not tell
  // where the player sees it. It must lie wholly between 100 and 320.
  EXPECT_GT(pencil.x, 100);
  EXPECT_LT(pencil.right(), 320);
}

TEST_F(TroopFlagTest, LongNamesOfHeroesStayReadable) {
  constexpr int kBram = 1406, kHalvard = 1410;
  for (const auto& [edition, ground] :
       {std::pair{"kest", "Image_heroes"}, std::pair{"zym", "Image_11"}}) {
    SCOPED_TRACE(edition);
    begin({.edition = edition});
    // Puts the two heroes with long names side by side in formation 1. This is done after begin,
    // which starts anew for each edition.
    module<armyCtrl>().setArmyCompile({{"404", 100}}, 1, Table::list({kHalvard, kBram}), false, {},
                                      {});
    open("troopFlagTeams", {1});
    step(1);
    const Rect box = node(ground).worldBox();
    std::vector<Rect> names;
    for (const char* slot : {"CCS_rewardHeroItem_1", "CCS_rewardHeroItem_2"}) {
      names.push_back(node(slot).at("Text_Hero_Name").worldBox());
      EXPECT_TRUE(box.contains({names.back().x, names.back().y}));
    }
    EXPECT_FALSE(names[0].intersects(names[1]));
    tap("Button_hero_detail");
    step(1);
    // World y grows upward: y is the lower edge of the name and top() the upper edge of the list.
    // The name must therefore end above the list.
    EXPECT_GE(node("Text_Hero_Name").worldBox().y, node("ScrollView_bonus").worldBox().top());
  }
}

TEST_F(TroopFlagTest, RenamesAFormation) {
  struct Case {
    const char *name, *says;
  };
  // Three characters use up the whole length, and a space between letters counts as one. Spaces at
  // either end are refused even where the length would be allowed.
  const Case cases[] = {
      {"abc", "0 letters left"},           {"a b", "0 letters left"},
      {"", "Letters needed: 1"},           {"(a", "A name can't begin with a bracket."},
      {"a ", "This name can't be used."},  {" a", "This name can't be used."},
      {"Foe", "This name can't be used."},  // another formation's name
  };
  module<armyCtrl>().setArmyCompileName(2, "Foe");
  step(1);
  for (const char* edition : {"kest", "zym"}) {
    begin({.edition = edition});
    // Each edition starts a new game, so the name that causes the clash has to be given again.
    module<armyCtrl>().setArmyCompileName(2, "Foe");
    step(1);
    open("troopFlagTeams", {1});
    step(1);
    tap("Image_titleBg");
    step(1);
    const bool isFirst = std::string_view(edition) == "kest";
    auto& field = dynamic_cast<TextField&>(node(isFirst ? "editboxRename" : "TextField_rename"));
    field.openKeyboard();
    for (const Case& c : cases) {
      // Each name is reached by erasing an extra letter, so that the check answers to a key press.
      // The empty name, for example, is "x" with its only letter erased.
      field.setText(std::string(c.name) + "x");
      field.press(Keyboard::EditingKey::Erase);
      EXPECT_TRUE(reads(c.says)) << c.name;
    }
    field.setText("");
    field.insert("War");
    field.closeKeyboard();
    step(1);
    tap(isFirst ? "btnRename" : "Button_rename");
    step(1);
    EXPECT_EQ(text("Text_title"), "War");
    // The title alone could be changed by the screen; this proves that the module holds the new
    // name under the right formation.
    EXPECT_EQ(module<armyCtrl>().getArmyCompileName(1), "War");
  }
}

}  // namespace
