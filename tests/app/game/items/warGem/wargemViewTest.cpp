#include <set>

#include "app/common/messages/gameMessageManager.h"
#include "app/common/panels/backKey.h"
#include "app/constdef/attributeDef.h"
#include "app/constdef/attributeValueDef.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/player/armyDef.h"
#include "app/constdef/player/buffDef.h"
#include "app/constdef/player/warGemHallDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/game/items/warGem/wargemCompositeListSingle.h"
#include "app/realm/shared/goods.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/base/playerBonus.h"
#include "app/state/battles/armyAdditions.h"
#include "app/state/city/cityBase.h"
#include "app/state/city/kestAttributeCtrl.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/items/buffCtrl.h"
#include "app/state/overall/publicRead.h"
#include "app/state/warGems/warGemCtrl.h"
#include "app/state/warGems/wargemResRead.h"
#include "clientTest.h"
#include "engine/scene/touch.h"
#include "engine/widgets/loadingBar.h"

class WargemViewTest : public ClientTest {
 protected:
  warGemCtrl& gems() { return module<warGemCtrl>(); }
  int gemIn(int lv, int idx) { return warGemCtrl::gemIn(gems().getGemPanel(), lv, idx); }
  void confirm() {
    step(0.5);
    tap("OK");
    step(1);
  }
};

// Uses the first row's most recently opened hole.
TEST_F(WargemViewTest, AGemGoesInRisesIsReplacedAndComesOut) {
  open("wargemView");
  step(0.5);
  ASSERT_EQ(gemIn(1, 2), 0);
  Node& holes = node("Node_Cells");
  tap(*holes.children()[1]->find("Button_bg"));
  step(0.5);
  EXPECT_EQ(opened("wargemItemSelect").size(), 1u);
  tap("gem_help");
  EXPECT_TRUE(reads("Choose a gem first."));
  tap("Button_item");
  step(0.5);
  tap("gem_help");
  confirm();
  EXPECT_EQ(gemIn(1, 2), 930305);
  EXPECT_EQ(gems().getItemCount(930305), 0);

  tap(*node("Node_Cells").children()[0]->find("Button_bg"));
  step(0.5);
  tap("btn_composive");
  step(1);
  tap("Button_levelUp");
  step(8);
  EXPECT_EQ(gemIn(0, 2), 930305);
  EXPECT_EQ(gems().getItemCount(930303), 0) << "they were chosen";
  tap("Button_close");
  step(0.5);

  tap(*node("Node_Cells").children()[1]->find("Button_bg"));
  step(0.5);
  tap("btn_remove");
  step(0.5);
  tap("Panel_item");
  tap("btn_replace");
  confirm();
  EXPECT_EQ(gemIn(1, 2), 0);
  EXPECT_EQ(gems().getItemCount(930305), 1);
}

TEST_F(WargemViewTest, AGemGivesItsPlaceToABetterOne) {
  open("wargemInfo");
  step(0.5);
  tap(beside("Lv. 5", "Panel_item"));
  tap("btn_replace");
  confirm();
  EXPECT_EQ(gemIn(0, 2), 930305);
  EXPECT_EQ(gems().getItemCount(930305), 0);
  EXPECT_EQ(gems().getItemCount(930304), 1) << "it lies in the bag";
}

TEST_F(WargemViewTest, AChestOfGemsIsOpenedWhereTheyLack) {
  constexpr int kChest = 708002;
  playerGoods::gain(kChest, 1 - playerGoods::count(kChest));
  const auto owned = [&] {
    double all = 0;
    for (const GemStack& gem : gems().getGemBagList()) all += gem.count();
    return all;
  };
  const double before = owned();
  open("wargemGemShopView");
  step(0.5);
  tap(beside("Jeweller's Box", "Button_use"));
  confirm();
  EXPECT_GT(owned(), before);
  EXPECT_EQ(playerGoods::count(kChest), 0);
  EXPECT_TRUE(reads("You got"));
  EXPECT_EQ(publicRead::getQuality(930101), gQualityDef::GREEN) << "as in the gem bag";

  tap("OK");
  step(0.5);
  tap(beside("Jeweller's Box", "Button_gold"));
  step(0.5);
  tap("Button_Buy");
  step(1);
  EXPECT_TRUE(reads("You got")) << "what was paid for is seen";
}

TEST_F(WargemViewTest, AChestOpenedForAMergeShowsItsGemsOnce) {
  constexpr int kChest = 708002;
  playerGoods::gain(kChest, 1 - playerGoods::count(kChest));
  open("wargemCompositeView");
  tap("Top_Button_help");
  step(0.5);
  tap(beside("Jeweller's Box", "Button_use"));
  step(1);
  EXPECT_TRUE(reads("You got"));
  EXPECT_EQ(opened("commonOpenGiftView").size(), 1u);
}

// The chests are offered wherever gems of some kind are missing, so each chest must hold every
// kind.
TEST_F(WargemViewTest, ChestsHoldGemsOfEachKind) {
  constexpr int kPouch = 708001, kBox = 708002;
  for (int chest : {kPouch, kBox}) {
    std::set<int> kinds;
    for (const Table::Entry& gem : backpackltCtrl::getResultGroup(chest).random)
      kinds.insert(warGemltCtrl::gemKind(gem.value["itemID"].integer()));
    for (int kind = 930100; kind <= 930800; kind += 100)
      EXPECT_TRUE(kinds.contains(kind)) << wargemResRead::getName(kind + 1);
  }
}

TEST_F(WargemViewTest, TheChosenGemStaysMarkedWhenTheBagIsToldAnew) {
  open("wargemItemSelect");
  step(0.5);
  tap("Button_item");
  step(0.5);
  EXPECT_TRUE(text("Text_num").starts_with("1/"));
  VornDSendMessage("MESSAGE_UI_WARGEM_DATA_BAG");
  step(0.5);
  EXPECT_TRUE(isShown("Image_chosen"));
}

TEST_F(WargemViewTest, OverviewsAreFilledWhenTheyOpen) {
  open("wargemView");
  step(0.5);
  for (auto [button, row] : {std::pair("Button_preview", "White Sockets"),
                             std::pair("Button_gem_shop", "Jeweller's Box")}) {
    tap(button);
    step(0.5);
    EXPECT_TRUE(reads(row)) << button;
    tap("Button_close");
    step(0.5);
  }
  tap("Button_palace");
  step(0.5);
  tap("Button_Detail");
  step(0.5);
  EXPECT_TRUE(reads("Sword Guard"));
  open("wargemLevelUpView");
  step(0.5);
  tap("Button_help");
  step(0.5);
  EXPECT_TRUE(reads("Worth in gems of Lv. 1"));
}

TEST_F(WargemViewTest, OpenOverviewsFollowALateAnswer) {
  InGame game(*this);
  open("wargemAttributeListView");
  step(0.5);
  EXPECT_TRUE(reads("+1.92%"));
  gems().reqDismountFromPanel(0, 2);
  step(1);
  EXPECT_FALSE(reads("+1.92%"));
  open("wargemPalaceAllHallAttributes");
  step(0.5);
  EXPECT_TRUE(reads("+3.63%"));
  open("wargemPalaceAppointAttrListView", {gWarGemHallSmallType::INFANTRYDF});
  step(0.5);
  EXPECT_TRUE(reads("Captain Rook"));
  gems().reqWarGemHallDisappointHero(gWarGemHallSmallType::INFANTRYDF, 1);
  step(1);
  EXPECT_FALSE(reads("Captain Rook"));
  EXPECT_FALSE(reads("+3.63%"));
}

TEST_F(WargemViewTest, OpenChoicesFollowALateAnswer) {
  InGame game(*this);
  open("wargemInfo");
  step(0.5);
  tap(beside("Lv. 5", "Panel_item"));
  gems().reqMergeInBag(930302);
  step(1);
  EXPECT_EQ(text("Text_new_lv"), "Lv. 5") << "it stays chosen";
  EXPECT_TRUE(node("btn_replace").isTouchEnabled());
  gems().reqMountInPanel(930305, 1, 2);
  step(1);
  EXPECT_FALSE(reads("Lv. 5"));
  EXPECT_FALSE(node("btn_replace").isTouchEnabled());

  open("wargemPalaceAppointHeroSelectView/change");
  step(0.5);
  EXPECT_TRUE(reads("After the Change"));
  gems().reqWarGemHallDisappointHero(gWarGemHallSmallType::INFANTRYDF, 1);
  step(1);
  EXPECT_FALSE(reads("After the Change"));
}

// The player opens the list of heroes again before the first answer arrives. That answer closes the
// list, because a second "Confirm" would bring back the previous hero.
TEST_F(WargemViewTest, AHeroWhoIsChosenAgainBeforeTheAnswerStaysAppointed) {
  InGame game(*this);
  open("wargemPalaceAppointHallView");
  replies({.seconds = 2});
  for (int i = 0; i < 2; ++i) {
    step(0.5);
    tap("CCS_rewardHeroItem_1");
    step(0.5);
    if (i == 0) tap("Btn_confirm");
  }
  EXPECT_TRUE(reads("Choose a Hero"));
  step(1.5);
  EXPECT_FALSE(reads("Choose a Hero"));
  EXPECT_TRUE(reads("Marshal Idris"));
}

TEST_F(WargemViewTest, ARefusalLeavesTheScreenOpen) {
  open("wargemInfo");
  step(0.5);
  tap("Panel_item");
  replies({.refusal = gErrDef::Err_CONDITION_NOT_REACH});
  tap("btn_replace");
  confirm();
  EXPECT_TRUE(reads("The conditions aren't met."));
  EXPECT_TRUE(isShown("btn_replace"));
}

TEST_F(WargemViewTest, AGemThatWasRemovedWithoutAnAnswerIsNotOfferedAgain) {
  for (const bool isDone : {true, false}) {
    begin();
    open("wargemInfo");
    step(0.5);
    tap("Panel_item");  // the gem in the hole, which is to be taken out
    replies({.isLost = !isDone, .isAnswerLost = isDone});
    tap("btn_replace");
    confirm();
    step(30.5);
    EXPECT_EQ(gemIn(0, 2) == 0, isDone);
    EXPECT_EQ(isShown("btn_replace"), !isDone);
    EXPECT_EQ(reads("No answer came."), !isDone);

    replies({});
    open("wargemView");
    step(0.5);
    tap(*node("Node_Cells").children()[1]->find("Button_bg"));
    step(0.5);
    tap("Button_item");
    replies({.isLost = !isDone, .isAnswerLost = isDone});
    tap("gem_help");
    confirm();
    step(30.5);
    EXPECT_EQ(gemIn(1, 2) != 0, isDone);
    EXPECT_EQ(isShown("gem_help"), !isDone);

    for (auto [screen, button] : {std::pair{"wargemCompositeView/inlaid", "Button_compound"},
                                  {"wargemLevelUpView", "Button_levelUp"}}) {
      replies({});
      begin();
      open(screen);
      step(1);
      replies({.isLost = !isDone, .isAnswerLost = isDone});
      tap(button);
      step(30.5);
      EXPECT_EQ(reads("No answer came."), !isDone) << screen;
    }
  }
}

// While waiting for the answer, the player closes the list of gems for the second blue hole, and
// opens the list for the same hole or another.
TEST_F(WargemViewTest, ALateGemLeavesTheChoiceForAnotherHoleOpen) {
  const auto tapHole = [this](const char* place, int hole) {
    tap(*beside(place, "Node_Cells").children()[hole]->find("Button_bg"));
    step(0.5);
  };
  const auto order = [this] {
    tap("Button_item");
    tap("gem_help");
    step(0.5);
    tap("OK");
    step(0.5);
  };
  struct Case {
    bool isSameHole, isOrdered;
  };
  for (const auto [isSameHole, isOrdered] : {Case{true, false}, {false, false}, {false, true}}) {
    begin();
    open("wargemView");
    step(0.5);
    tapHole("Blue Sockets", 1);
    replies({.seconds = 4});
    order();
    pressBackKey();
    step(0.5);
    tapHole(isSameHole ? "Blue Sockets" : "Yellow Sockets", 1);
    ASSERT_TRUE(isShown("gem_help"));
    replies({.seconds = 10});
    if (isOrdered) order();  // the first hole's answer doesn't end the wait for this one
    step(4);
    EXPECT_EQ(gemIn(1, 2), 930305);
    EXPECT_EQ(isShown("gem_help"), !isSameHole);
  }
}

TEST_F(WargemViewTest, UniversalGemsAreSpentOnlyWhenThePlayerAgrees) {
  open("wargemLevelUpView", {930202, true, Table{{"lv", 0}, {"idx", 3}}});
  step(0.5);
  tap("Button_fastSelect");  // clears the choice; the gem itself is worth 2 of the 6 needed
  step(0.5);
  constexpr int kStar = 932102;
  const double before = gems().getItemCount(kStar);
  for (int i = 0; i < 2; ++i)
    for (const Ref<Node>& cell : node("Button_Remove").parent()->parent()->children())
      if (cell->as<wargemCompositeListSingle>().getTid() == kStar) tap(cell->at("Button_bg"));
  tap("Button_levelUp");
  step(0.5);
  EXPECT_TRUE(reads("Star Gem"));
  tapAt({5, 5});  // outside the question
  step(1);
  if (isShown("Button_close")) tap("Button_close");
  step(8);
  EXPECT_EQ(gems().getItemCount(kStar), before);
  EXPECT_EQ(gemIn(0, 3), 930202);
}

// The highest levels take tens of thousands of small gems. Such a long number must fit on its
// plate.
TEST_F(WargemViewTest, HowManyGemsAreFedStandsWholeOnItsPlate) {
  for (auto [gem, number] : {std::pair(930301, 50000), {930309, 1}})
    askModule("warGems", "gain", {gem, number});
  gems().ReqReplaceToPanel(0, 2, 930309);
  open("wargemLevelUpView", {930309, true, Table{{"lv", 0}, {"idx", 2}}});
  step(0.5);
  const Node &count = beside("30,996/50,012", "Text_num"),
             &plate = *count.parent()->find("Image_num");
  EXPECT_GE(count.toWorld({0, 0}).x, plate.toWorld({0, 0}).x);
  EXPECT_LE(count.toWorld({count.width(), 0}).x, plate.toWorld({plate.width(), 0}).x);
}

// After a first level-up, each tap restarts the bar's animation. The gems that a resting finger
// adds must not restart it.
TEST_F(WargemViewTest, TheBarFillsWhileAFingerRestsOnAGem) {
  askModule("warGems", "gain", {930301, 100});
  open("wargemLevelUpView");
  step(1);
  tap("Button_levelUp");
  step(8);
  tap("Button_fastSelect");  // clears the choice
  step(1);
  TouchDispatcher::get().began(0, beside("Lv. 1", "Button_bg").toWorld({40, 40}));
  step(2);
  const double chosen = static_cast<LoadingBar&>(node("LoadingBar_select")).percent();
  EXPECT_GT(chosen, 40);
  EXPECT_EQ(text("Text_percent"), std::to_string(int(chosen)) + "%");
  TouchDispatcher::get().ended(0, {0, 0});
}

TEST_F(WargemViewTest, OnlyAGemThatCanRiseAsksToBeFed) {
  for (auto [screen, canRise] :
       {std::pair{"wargemLevelUpView", true}, {"wargemLevelUpView/highest", false}}) {
    open(screen);
    step(1);
    EXPECT_EQ(reads("Tap a gem to feed it."), canRise);
  }
}

// An earlier order whose answer is late puts another gem into the hole.
TEST_F(WargemViewTest, AGemThatFollowsOneOfTheHighestLevelCanRise) {
  open("wargemLevelUpView/highest");
  step(1);
  gems().ReqReplaceToPanel(0, 4, 930401);
  step(0.5);
  EXPECT_FALSE(reads("highest level"));
  EXPECT_EQ(text("Button_levelUp"), "Upgrade");
}

TEST_F(WargemViewTest, MergesInTheBagAndInTheHole) {
  open("wargemCompositeView");
  step(1);
  const double one = gems().getItemCount(930301), two = gems().getItemCount(930302);
  tap("Button_compound");
  tap("Button_compound");  // while waiting for the answer
  step(2);
  EXPECT_EQ(gems().getItemCount(930301), one - 2);
  EXPECT_EQ(gems().getItemCount(930302), two + 1);
  tap("Button_compoundAll");
  step(2);
  EXPECT_EQ(gems().getItemCount(930301), 0);
  EXPECT_EQ(gems().getItemCount(930302), two + one / 2);

  open("wargemCompositeView/inlaid");
  step(1);
  tap("Button_compound");
  step(2);
  EXPECT_EQ(gemIn(0, 1), 930104);
  EXPECT_EQ(gems().getItemCount(930103), 1);
}

// The merge is refused: an earlier order, still unanswered when the player tapped, has already
// raised the gem's level.
TEST_F(WargemViewTest, AMergeInAHoleIsOfTheGemThatHeSawThere) {
  for (int gem : {930302, 930303, 930304, 930305}) askModule("warGems", "gain", {gem, 10});
  const int gem = gemIn(0, 2);
  const InGame game(*this);
  replies({.seconds = 2});
  gems().ReqLevelUpGemInPanel(0, 2, Table::list({930303, 4, 930302, 6}));
  open("wargemCompositeView", {gem, true, Table{{"lv", 0}, {"idx", 2}}});
  step(1);
  tap("Button_compound");
  step(4);
  EXPECT_EQ(gemIn(0, 2), gem + 1);
  EXPECT_TRUE(reads("changed in the meantime"));
}

// The button stays in place for the next level, which takes better gems. A player who taps a few
// times too many mustn't use those up.
TEST_F(WargemViewTest, APlayerWhoTapsTooOftenKeepsTheGemsForTheNextLevel) {
  struct Screen {
    const char *name, *button, *level;
  };
  for (const Screen& screen : {Screen{"wargemLevelUpView", "Button_levelUp", "Text_lv_cur"},
                               {"wargemCompositeView", "Button_compound", "Text_next_lv"}})
    for (const char* edition : {"kest", "zym"}) {
      begin({.edition = edition});
      for (int gem : {930304, 930305}) askModule("warGems", "gain", {gem, 10});
      open(screen.name, {930304, true, Table{{"lv", 0}, {"idx", 2}}});
      step(1);
      const Node& button = node(screen.button);
      const Point at = button.toWorld({button.width() / 2, button.height() / 2});
      const std::string before = text(screen.level);
      for (int tapsAfter = 0; tapsAfter < 3; tapsAfter += text(screen.level) != before) {
        tapAt(at);
        step(0.2);
      }
      step(4);
      EXPECT_EQ(gemIn(0, 2), 930305) << screen.name << edition;
      tap(screen.button);
      step(4);
      EXPECT_EQ(gemIn(0, 2), 930306) << screen.name << edition;
    }
}

// The player has replaced the gem by one of another kind, and left before the answer, which may
// arrive only while the gem rises.
TEST_F(WargemViewTest, GemsAreFedOnlyToTheGemThatHeSawThere) {
  constexpr int kAquamarine = 930804;
  for (const double seconds : {2, 0}) {
    begin();
    askModule("warGems", "gain", {kAquamarine, 1});
    const InGame game(*this);
    replies({.seconds = 2});
    gems().ReqReplaceToPanel(0, 2, kAquamarine);
    open("wargemLevelUpView");
    step(1);
    replies({.seconds = seconds});
    tap("Button_levelUp");
    step(4);
    EXPECT_EQ(gemIn(0, 2), kAquamarine);
    EXPECT_EQ(text("Text_name"), "Aquamarine") << seconds;
  }
}

// The player opens a pack of gems on top of the screen, and is back before the gems arrive.
TEST_F(WargemViewTest, GemsThatComeLateCanBeMerged) {
  for (const char* edition : {"kest", "zym"}) {
    begin({.edition = edition});
    open("wargemCompositeView", {930305});
    step(1);
    EXPECT_TRUE(reads("1/3"));
    askModule("warGems", "gain", {930305, 2});
    step(0.5);
    EXPECT_TRUE(reads("3/3"));
    tap("Button_compound");
    step(3);
    EXPECT_EQ(gems().getItemCount(930306), 1);
  }
}

TEST_F(WargemViewTest, GemsThatComeDuringAMergeCanBeMergedAfterIt) {
  const struct {
    ReplyWay way;
    double later;
    const char* shown;
  } cases[] = {{{.seconds = 1}, 0.2, "3/3"},
               {{.seconds = 1}, 1.4, "3/3"},  // the effect is still running
               {{.seconds = 1, .refusal = gErrDef::Err_QUEUE_BUSY}, 0.2, "6/3"}};
  for (const char* edition : {"kest", "zym"})
    for (const auto& c : cases) {
      begin({.edition = edition});
      askModule("warGems", "gain", {930305, 2});
      open("wargemCompositeView", {930305});
      step(1);
      replies(c.way);
      tap("Button_compound");
      step(c.later);
      askModule("warGems", "gain", {930305, 3});
      step(4);
      EXPECT_TRUE(reads(c.shown)) << edition << " " << c.later;
      EXPECT_TRUE(static_cast<Button&>(node("Button_compound")).isBright());
    }
}

// The player has left another gem's screen while waiting for the answer.
TEST_F(WargemViewTest, ALateMergeShowsNothingOnAnotherGem) {
  const auto hearsMerge = [this] { return std::exchange(audio_.heard, {}).size() > 0; };
  for (const char* edition : {"kest", "zym"})
    for (const bool isOrdered : {false, true}) {
      begin({.edition = edition});
      open("wargemCompositeView");
      step(1);
      replies({.seconds = 4});
      tap("Button_compound");
      pressBackKey();
      open("wargemCompositeView", {930101});
      step(1);
      replies({.seconds = 6});
      if (isOrdered) tap("Button_compound");
      hearsMerge();
      step(4);
      EXPECT_EQ(gems().getItemCount(930302), 7);
      EXPECT_FALSE(hearsMerge()) << edition;
      step(4);
      EXPECT_EQ(hearsMerge(), isOrdered) << edition;
      EXPECT_TRUE(reads(isOrdered ? "12/2" : "14/2")) << edition;
    }
}

// The title is just above the topmost gem, and must not cover that gem's tip.
TEST_F(WargemViewTest, TheTipOfEachGemCanBeRead) {
  for (const char* edition : {"kest", "zym"})
    for (const double height : {853.0, 960.0}) {
      begin({.edition = edition, .height = height});
      open("wargemCompositeView");
      step(1);
      Node& slot = node("CCS_wargemCompositeSingle_top");
      TouchDispatcher::get().began(0, slot.toWorld({0, 0}));
      step(0.1);
      Node &tip = slot.at("Image_tip"), &title = node("Image_titleBg");
      EXPECT_TRUE(tip.parent()->isVisible());
      EXPECT_LE(tip.toWorld({0, tip.height()}).y, title.toWorld({0, 0}).y) << edition << height;
      TouchDispatcher::get().ended(0, {0, 0});
    }
}

TEST_F(WargemViewTest, GemsAndSeatedHeroesStrengthenTheSoldiers) {
  constexpr int kDefence = 70, kShields = 1;
  auto fromGems = [] { return module<buffCtrl>().getBuffEffect(kDefence, gBuffSource::WAR_GEM); };
  auto fromHeroes = [] {
    return module<kestAttributeCtrl>()
        ._queryWargemPalaceAttr(gAttrCondDef::ALL_WAR, kShields, kDefence,
                                kShields)[gConfigDataType::THOUSAND_RATE]
        .num();
  };
  EXPECT_DOUBLE_EQ(fromGems(), 19.2);
  gems().reqDismountFromPanel(0, 2);  // the sapphire
  EXPECT_EQ(fromGems(), 0);
  EXPECT_NEAR(fromHeroes(), 36.3, 0.01);
  gems().reqWarGemHallDisappointHero(kShields, 1);
  EXPECT_EQ(fromHeroes(), 0);
}

// Checks the bonuses of siege engines, which have a gem of their own, and those for every march.
TEST_F(WargemViewTest, EachBonusOfGemsAndHallsHoldsAsShown) {
  auto strength = [](int armyType) {
    double perMille = 0;
    for (int index : {1, 2, 3})
      perMille += armyAdditions::sumOf(armyAdditions::sharesOf(armyType, index, {}));
    for (PlayerBonus bonus : {PlayerBonus::March, PlayerBonus::Load, PlayerBonus::Gathering})
      perMille += bonusOf(bonus) * 1000;
    return perMille;
  };
  for (int gem = 930101; gem <= 930801; gem += 100) {
    const double before = strength(gArmyType::siegeVehicles);
    askModule("warGems", "gain", {gem, 1});
    gems().reqMountInPanel(gem, 0, 7);  // a white hole takes any gem
    EXPECT_NEAR(strength(gArmyType::siegeVehicles),
                before + wargemResRead::getAttrBuff(gem)->count(), 0.01)
        << wargemResRead::getName(gem);
    gems().reqDismountFromPanel(0, 7);
  }
  gems().reqWarGemHallDisappointHero(gWarGemHallSmallType::CAVALRY, 1);
  for (auto [subHall, armyType] :
       {std::pair(gWarGemHallSmallType::CAVALRY, gArmyType::cavalry),
        std::pair(gWarGemHallSmallType::SIEGEVEHICLES, gArmyType::siegeVehicles)}) {
    const double before = strength(armyType);
    gems().reqWarGemHallAppointHero(1402, subHall, 1);
    double shown = 0;
    for (const HallAttribute& bonus : gems().getSubHallAttrOverView(subHall))
      shown += bonus.attrValue();
    EXPECT_GT(shown, 0);
    EXPECT_NEAR(strength(armyType), before + shown, 0.01) << subHall;
    gems().reqWarGemHallDisappointHero(subHall, 1);
  }
}

TEST_F(WargemViewTest, HolesOpenWhileThePlayerLooksAtThem) {
  open("wargemView");
  step(0.5);
  auto locked = [this] {
    return node("Node_Cells").children()[2]->find("Image_Lock")->isVisible();
  };
  EXPECT_TRUE(locked());
  playerCity().getBuildCellList(BUILDID::MIRACLE)[1].info().lv(CASTLE_MAXLV_NOWAR + 20);
  VornDSendMessage("MESSAGE_MAINCITYVIEW_BUILD_QUEQUE_CALLBACK", {{"bid", BUILDID::MIRACLE}});
  step(0.5);
  EXPECT_FALSE(locked());
}

// The Pyramid Gate's first levels aren't war levels, although each of them makes the gate stronger.
TEST_F(WargemViewTest, APlayerWhoWantsMoreGemHolesReadsWhenWarLevelsBegin) {
  Building(*playerCity().find(BUILDID::MIRACLE, {})).lv(5);
  const std::string last = "level " + std::to_string(CASTLE_MAXLV_NOWAR);
  open("wargemView");
  step(0.5);
  tap(*node("Node_Cells").children()[1]->find("Button_bg"));
  EXPECT_TRUE(reads("War levels begin after the gate's " + last));
  open("buildCreateInfoPanel/war");
  step(0.5);
  EXPECT_TRUE(reads("Next: level 6"));
}

// An earlier order, whose answer is late, has used up the gems.
TEST_F(WargemViewTest, GemsThatGoDuringARefusedOrderAreNotOfferedAgain) {
  open("wargemLevelUpView");
  step(1);
  replies({.seconds = 1, .refusal = gErrDef::Err_QUEUE_BUSY});
  tap("Button_levelUp");
  step(0.2);
  askModule("warGems", "gain", {930302, -6});
  step(2);
  EXPECT_FALSE(reads("6/6"));
  EXPECT_TRUE(reads("12/12")) << "others take their place";

  open("wargemInfo");
  step(0.5);
  tap(beside("Lv. 5", "Panel_item"));
  tap("btn_replace");
  step(0.5);
  tap("OK");
  askModule("warGems", "gain", {930305, -1});
  step(2);
  EXPECT_FALSE(reads("1/1"));
  EXPECT_FALSE(node("btn_replace").isTouchEnabled());
}

TEST_F(WargemViewTest, WithoutItsGemAScreenThatRaisesItClosesAlsoWhenNoAnswerCame) {
  struct Screen {
    const char *name, *button;
    int hole;
  };
  for (const Screen& screen : {Screen{"wargemLevelUpView", "Button_levelUp", 2},
                               {"wargemCompositeView/inlaid", "Button_compound", 1}})
    for (const ReplyWay& way :
         {ReplyWay{.seconds = 1, .refusal = gErrDef::Err_QUEUE_BUSY}, ReplyWay{.isLost = true}}) {
      begin();
      open(screen.name);
      step(1);
      replies(way);
      tap(screen.button);
      step(0.2);
      replies({});
      gems().reqDismountFromPanel(0, screen.hole);  // an earlier order, carried out only now
      step(31);
      EXPECT_FALSE(isShown(screen.button)) << way.isLost;
    }
}

TEST_F(WargemViewTest, APlayerWhoLeavesALevelUpIsToldThatNoAnswerCame) {
  for (const bool isDone : {true, false}) {
    begin();
    open("wargemLevelUpView");
    step(1);
    replies({.isLost = !isDone, .isAnswerLost = isDone});
    tap("Button_levelUp");
    tap("Button_close");
    step(30.5);
    EXPECT_EQ(gemIn(0, 2) == 930305, isDone);
    EXPECT_EQ(reads("No answer came."), !isDone);
  }
}

TEST_F(WargemViewTest, ALateLevelUpShowsWhereThePlayerHasGoneMeanwhile) {
  for (auto [button, level] : {std::pair{"", "Text_lv"}, {"btn_composive", "Text_lv_cur"}}) {
    begin();
    open("wargemView");
    step(0.5);
    const auto tapHole = [this] {
      tap(*node("Node_Cells").children()[0]->find("Button_bg"));
      step(0.5);
    };
    tapHole();
    tap("btn_composive");
    step(1);
    replies({.seconds = 4});
    tap("Button_levelUp");
    tap("Button_close");
    step(0.5);
    tapHole();
    if (*button) tap(button);
    step(0.5);
    EXPECT_EQ(text(level), "Lv. 4");
    step(4);
    EXPECT_EQ(text(level), "Lv. 5");
  }
}
