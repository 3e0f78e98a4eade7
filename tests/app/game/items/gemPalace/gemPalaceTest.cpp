#include "app/constdef/player/warGemHallDef.h"
#include "app/state/base/records.h"
#include "app/state/battles/armyAdditions.h"
#include "app/state/warGems/warGemCtrl.h"
#include "app/state/warGems/wargemResRead.h"
#include "clientTest.h"
#include "engine/system/json.h"
#include "engine/widgets/scrollView.h"
#include "tour/looks.h"

using GemPalaceTest = ClientTest;

TEST_F(GemPalaceTest, HeroesServeInOneSeatOnly) {
  warGemCtrl& gems = module<warGemCtrl>();
  open("wargemPalaceAppointHallView");
  step(0.5);
  tap(*node("CCS_rewardHeroItem_2").find("Button_item"));
  step(0.5);
  tap("Vera the Fox");  // she already serves in the Rider Hall
  step(0.5);
  tap("Btn_confirm");
  step(0.5);
  EXPECT_TRUE(reads("already serves in the Rider Hall"));
  tap("OK");
  step(1);
  EXPECT_EQ(gems.getSoulHallHerosBySubHallType(1)[2].num(), 1402);
  EXPECT_FALSE(gems.anyHeroInSoulHallHerosBySubHallType(3));
  tap(*node("CCS_rewardHeroItem_1").find("Button_remove"));
  step(0.5);
  EXPECT_EQ(gems.getSoulHallHerosBySubHallType(1)[1].num(), 0);
}

// The order to appoint the new hero reaches the server before the order to dismiss the old one.
TEST_F(GemPalaceTest, AHeroWhoReplacesAnotherStaysWhenTheOldOneIsDismissedLate) {
  const InGame game(*this);
  open("wargemPalaceAppointHallView");
  step(0.5);
  replies({.seconds = 5});
  tap(*node("CCS_rewardHeroItem_1").find("Button_remove"));
  replies({});
  tap(*node("CCS_rewardHeroItem_1").find("Button_item"));
  step(0.5);
  tap("Btn_confirm");
  step(5);
  EXPECT_TRUE(reads("Marshal Idris"));
}

// Heroes come when the castle reaches their level, so the screen mustn't offer to recruit any.
TEST_F(GemPalaceTest, APlayerWhoHasNoHeroLeftIsNotOfferedToRecruitOne) {
  for (const char* edition : {"kest", "zym"}) {
    begin({.edition = edition});
    const Table heroes = records("heroes")["heroes"].table();
    for (const Table::Entry& hero : heroes.copy())
      // Hero 1404 already serves in the hall that this test opens.
      if (hero.key.text() != "1404") Table(heroes).set(hero.key, {});
    open("wargemPalaceAppointHallView");
    step(0.5);
    tap(*node("CCS_rewardHeroItem_2").find("Button_item"));
    step(0.5);
    EXPECT_TRUE(reads("You have no war hero who is free for this seat.")) << edition;
    EXPECT_FALSE(reads("Recruit")) << edition;
    EXPECT_TRUE(isShown("CCS_rewardHeroItem_2")) << edition;
  }
}

TEST_F(GemPalaceTest, AHallOpensByItsNameToo) {
  for (const char* edition : {"kest", "zym"}) {
    begin({.edition = edition});
    open("wargemView/palace");
    step(1);
    const Node& name = beside("Rider Hall", "Text_name");
    tapAt(name.toWorld({name.width() / 2, name.height() / 2}));
    EXPECT_EQ(opened(), "wargemPalaceAppointHallView(2)") << edition;
  }
}

TEST_F(GemPalaceTest, AHallLeadsToTheGemsThatRaiseIt) {
  auto scrolled = [this] {
    step(0.5);
    return static_cast<ScrollView&>(node("ScrollView_New")).innerPosition().y;
  };
  open("wargemView");
  const double top = scrolled();
  open("wargemPalaceAppointHallView", {5});  // the gems of this hall are the last in the list
  step(0.5);
  tap("Button_GoTo_Update");
  EXPECT_GT(scrolled(), top);
}

// Most heroes have several skills that count for all troops. The icons of all of them must fit on
// the card.
TEST_F(GemPalaceTest, TheSkillsOfAHeroStandOnHisCard) {
  const auto standOnCard = [](Node& card) {
    const Node &row = card.at("Node_Skill_Icons"), &paper = card.at("Image_card");
    ASSERT_GE(row.children().size(), 3u);
    for (const Ref<Node>& skill : row.children()) {
      const Node& icon = skill->at("Button_skill");
      EXPECT_GE(icon.toWorld({0, 0}).x, paper.toWorld({0, 0}).x);
      EXPECT_LE(icon.toWorld({icon.width(), 0}).x, paper.toWorld({paper.width(), 0}).x);
    }
  };
  open("wargemPalaceAppointHallView", {5});
  step(0.5);
  tap(*node("CCS_rewardHeroItem_1").find("Button_item"));
  step(0.5);
  tap("Captain Rook");
  standOnCard(node("Panel_New"));
  tap("Btn_confirm");
  step(0.5);
  tap("OK");
  step(1);
  tap("Button_More");
  step(0.5);
  standOnCard(*node("Image_card").parent());
}

TEST_F(GemPalaceTest, SkillsForRidersArchersAndSiegeEnginesDontHelpInfantry) {
  const Table skills = Table::list({14105, 14106, 14107});
  for (int subHall : {gWarGemHallSmallType::INFANTRYDF, gWarGemHallSmallType::INFANTRYAK})
    EXPECT_TRUE(wargemResRead::filterUnvalidSkillId(subHall, skills).isEmpty()) << subHall;
}

// The picture beside the seats tells players which soldiers the heroes strengthen.
TEST_F(GemPalaceTest, AHeroStrengthensTheSoldiersWhoStandBesideHisSeats) {
  constexpr int kIdris = 1401;
  Table pictures;
  for (const Value& rule : json::readFile("art/rules/warGem.json").values())
    if (rule["names"] == "wargem+troop") pictures = rule["picture"].table();
  for (int subHall = 1; subHall < gWarGemHallSmallType::WAR; ++subHall) {
    const std::string picture = pictures[subHall + 1].text();  // the pictures begin with sub-hall 0
    const int soldier = std::stoi(picture.substr(picture.rfind('_') + 1));
    const auto strength = [soldier] {
      return json::write(armyAdditions::ofArmy({{soldier, 100}}, {}));
    };
    const std::string before = strength();
    module<warGemCtrl>().reqWarGemHallAppointHero(kIdris, subHall, 1);
    EXPECT_NE(strength(), before) << subHall << " " << picture;
    module<warGemCtrl>().reqWarGemHallDisappointHero(subHall, 1);
  }
}

// The proposed hero comes first in a list that is wider than its view, also in right-to-left
// languages.
TEST_F(GemPalaceTest, TheProposedHeroIsInSight) {
  for (const char* language : {"en", "ar"}) {
    begin({.language = language});
    open("wargemPalaceAppointHallView", {5});
    step(0.5);
    tap(*node("CCS_rewardHeroItem_1").find("Button_item"));
    step(0.5);
    auto& list = static_cast<ScrollView&>(node("CCS_heroListView"));
    ASSERT_GT(list.innerSize().width, list.width());
    const double start = *language == 'a' ? list.innerSize().width - list.width() : 0;
    EXPECT_EQ(list.offset().x, start) << language;
    list.setOffset({60, 0});
    tap(*list.inner().children()[2]);
    EXPECT_EQ(list.offset().x, 60) << "he sees whom he has tapped";
  }
}

// The badge counts the sub-halls with new seats.
TEST_F(GemPalaceTest, NewSeatsAreSeenWhenTheirHallIsOpened) {
  open("wargemView/palace");
  step(1);
  EXPECT_EQ(text("Text_Red_Tip"), "2");
  const Node& name = beside("Siege Hall", "Text_name");
  tapAt(name.toWorld({name.width() / 2, name.height() / 2}));
  step(0.5);
  tap("Button_close");
  step(0.5);
  EXPECT_FALSE(isShown("Text_Red_Tip"));
}

TEST_F(GemPalaceTest, LongWordsLeaveRoomForTheNumbersBesideThem) {
  for (const char* edition : {"kest", "zym"}) {
    begin({.edition = edition, .language = "it"});
    open("wargemPalaceAppointHallView", {2});
    step(0.5);
    EXPECT_EQ(flawsOfScene(), std::vector<std::string>()) << edition;
  }
}
