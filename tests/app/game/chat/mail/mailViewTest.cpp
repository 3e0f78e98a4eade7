#include <algorithm>

#include "app/common/panels/backKey.h"
#include "app/constdef/chat/mailDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/facade/chat/chatStart.h"
#include "app/realm/shared/mails.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/battles/mailMgr.h"
#include "app/state/chat/mailCtrl.h"
#include "app/state/chat/mailFunctions.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/ownUid.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "clientTest.h"
#include "engine/widgets/scrollView.h"

class MailViewTest : public ClientTest {
 protected:
  static void arrive(int count) {
    for (int i = 0; i < count; ++i)
      mails::add(
          Table{{"property", Table{{"mailType", gMailType::SYSTEM_NOTICE}, {"data", Table()}}}});
  }
};

TEST_F(MailViewTest, AReportHandsOverItsOwnBattle) {
  open("mailView");
  step(0.1);
  constexpr const char* kTitle = "[IRM] Camille Roux defeated you";  // this isn't the newest report
  EXPECT_TRUE(beside(kTitle, "Image_new").isVisible());
  const int unread = module<mailMgr>().getUnreadCount();
  tap(kTitle);
  step(0.1);
  EXPECT_EQ(text("Text_mailTitle"), kTitle);
  EXPECT_TRUE(reads("Defeat"));
  EXPECT_FALSE(reads("Victory")) << "not for him";
  EXPECT_EQ(text("Text_soldiersAtk"), "4,900");
  EXPECT_EQ(text("Text_killedAtk"), "3,500") << "traps don't count";
  EXPECT_EQ(text("Text_soldiersDef"), "3,500");
  EXPECT_EQ(text("Text_leftAtk"), "512");
  tap("Button_details");
  step(0.5);
  EXPECT_EQ(text("Text_Name_Atk"), "Camille Roux");
  open("mailView");
  step(0.1);
  EXPECT_FALSE(beside(kTitle, "Image_new").isVisible()) << "he has read it";
  EXPECT_EQ(module<mailMgr>().getUnreadCount(), unread - 1) << "the badge agrees with the marks";
  forget();
  tap(kTitle);
  tap("Button_watch");
  step(0.5);
  EXPECT_TRUE(opened("battleResultView").empty()) << "the battle comes first";
}

TEST_F(MailViewTest, MailsThatArriveAreListedAndLeaveTheReaderHisPlace) {
  arrive(10);
  open("mailView");
  auto& list = static_cast<ScrollView&>(node("Top_Size_ScrollView_mails"));
  const double before = list.innerSize().height;
  arrive(3);
  step(0.1);
  EXPECT_GT(list.innerSize().height, before);
  EXPECT_EQ(list.offset().y, 0);
  list.setOffset({0, 200});
  arrive(2);
  step(0.1);
  EXPECT_EQ(list.offset().y, 200 + 2 * 104);
  tapAt({320, 500});
  arrive(1);
  step(0.1);
  pressBackKey();
  EXPECT_EQ(list.offset().y, 200 + 3 * 104) << "also when they arrive while he reads one";
  EXPECT_TRUE(isShown("Top_Size_ScrollView_mails"));
  tapAt({320, 500});
  tap("Button_close");
  EXPECT_TRUE(isShown("Top_Size_ScrollView_mails"));
  tap("Button_close");
  EXPECT_TRUE(opened("mailView").empty());
}

TEST_F(MailViewTest, ArenaFightsDuringAnAbsenceAreNotAmongTheMails) {
  clock_.setTime(clock_.time() + 7 * 86400);
  step(1.1);
  Table fights;
  for (const Mail& mail : module<mailMgr>().getMails())
    if (mail.property().mailType() == gMailType::ARENA_BATTLE) fights.push(mail.getID());
  const int unread = module<mailMgr>().getUnreadCount();
  module<mailMgr>().query(fights[1])->property().isRead(false);  // as in an older saved game
  EXPECT_EQ(module<mailMgr>().getUnreadCount(), unread) << "the badge goes when all is read";
  const Table fight = module<mailMgr>().query(fights[1])->property().data();
  const bool isAttack = fight["playerInfo1"]["uinfo"]["id"] == ownUid();
  const std::string fighter =
      mailFunctions::getFighterName(fight[isAttack ? "playerInfo2" : "playerInfo1"]["uinfo"]);
  open("mailView");
  EXPECT_FALSE(reads(fighter));
  open("mailView", {fights});
  EXPECT_TRUE(reads(fighter)) << "the arena shows them";
}

TEST_F(MailViewTest, AReportTellsWhatWasWonAndLost) {
  Mail report = *module<mailMgr>().query(5003);
  for (auto [spoils, amounts] : {std::pair{Table::list({Table{{"id", 1002}, {"num", 92000}},
                                                        Table{{"id", 1003}, {"num", -5}}}),
                                           std::vector<std::string>{"+92,000", "-5"}},
                                 {Table(), std::vector<std::string>()}}) {
    report.property().data().set("spoils", spoils);
    open("mailView", {report});
    step(0.1);
    EXPECT_EQ(isShown("Image_spoils"), !amounts.empty());
    for (const std::string& amount : amounts) EXPECT_TRUE(reads(amount)) << amount;
  }
}

TEST_F(MailViewTest, AReportSaysWhetherSoldiersOfOtherLordsAreCountedToo) {
  Mail report = *module<mailMgr>().query(5003);
  for (const char* name : {"[HBL] Aylin", "[HBL] Aylin +1"}) {
    open("mailView", {report});
    step(0.1);
    EXPECT_EQ(text("Text_nameAtk"), name);
    report.property().data()["battleInfo"]["attackArmyInfo"].table().push(
        Table{{"uinfo", Table{{"id", 77}}}, {"detailInfo", Table()}});
  }
}

TEST_F(MailViewTest, AReportNamesTheStrongholdThatWasFoughtFor) {
  const CityTile tower{448, 446};  // the stronghold at war
  module<kingdomMapCtrl>().dispatch(
      {.queueType = gMapMoveLineServerType::moveLineTypeAtkNeutralBuild,
       .toPoint = tower,
       .army = Table::list({Table{{"id", 404}, {"num", 100}}})});
  clock_.setTime(clock_.time() + 600);
  step(1.1);
  for (const Mail& mail : module<mailMgr>().getMails())
    if (mail.property().data()["place"]["x"] == tower.x) open("mailView", {mail});
  EXPECT_TRUE(reads("Salt Tower: X 448, Y 446"));
}

// Several players have the same name, so the name alone doesn't tell which city was scouted.
TEST_F(MailViewTest, WhatScoutsTellLeadsToTheCity) {
  constexpr CityTile kCity{404, 381};
  module<kingdomMapCtrl>().dispatch(
      {.queueType = gMapMoveLineServerType::moveLineTypeScout, .toPoint = kCity});
  step(1);
  clock_.step(300);
  step(1);
  open("mailView");
  tap("Scouts report: Lola");
  EXPECT_TRUE(reads("\nWalls: ")) << "they can hold off many times as many soldiers";
  tap("Text_place");
  step(0.5);
  const Table there = sent("MESSAGE_MAINSCEN_ONSHOW").back()["otherData"]["tilePoint"].table();
  EXPECT_EQ(there["x"], kCity.x);
  EXPECT_EQ(there["y"], kCity.y);
}

TEST_F(MailViewTest, AConversationIsOneLineNamedByTheOther) {
  startChat();
  module<mailCtrl>().sendChatMail(1200142, Table{{"content", "Hello!"}});
  open("mailView");
  step(0.1);
  EXPECT_FALSE(reads("[HBL] Aylin"));
  const std::vector<std::string> lines = texts();
  EXPECT_EQ(std::ranges::count(lines, "[HBL] Haruka"), 1);
  EXPECT_EQ(std::ranges::count(lines, "[HBL] Ragnhild"), 1);
  EXPECT_TRUE(beside("[HBL] Haruka", "Image_new").isVisible());
  tap("[HBL] Haruka");
  step(0.5);
  EXPECT_EQ(opened("mailChatView").size(), 1u);
  EXPECT_TRUE(reads("Can you send me some wood tonight?"));
  tap("Button_close");
  step(0.5);
  EXPECT_FALSE(beside("[HBL] Haruka", "Image_new").isVisible());
}

// The other player may have written an earlier letter under another name.
TEST_F(MailViewTest, AConversationIsNamedAsTheOtherIsCalledNow) {
  startChat();
  realmWorld& world = module<realmWorld>();
  world.leave(*world.lord(1200273));
  open("mailView");
  step(0.1);
  tap("Haruka");
  step(0.5);
  EXPECT_EQ(opened("mailChatView").size(), 1u);
  EXPECT_EQ(text("Text_title"), "Haruka");
}

// Letters to all members are shown only while the player belongs to their alliance. A former
// member's answer would reach nobody.
TEST_F(MailViewTest, LettersToAnAllianceWaitForItsMembers) {
  const int unread = module<mailMgr>().getUnreadCount();
  open("mailView");
  EXPECT_TRUE(reads("Mail to the alliance"));
  module<allianceMgr>().reqQuitAlliance();
  EXPECT_EQ(module<mailMgr>().getUnreadCount(), unread - 1);
  open("mailView");
  EXPECT_FALSE(reads("Mail to the alliance"));
}

TEST_F(MailViewTest, AnInvitationLeadsToItsAlliance) {
  startChat();
  open("mailView");
  step(0.1);
  tap("IRM would like you to join");
  step(0.1);
  tap("Button_alliance");
  step(0.5);
  EXPECT_EQ(opened("allianceInfoView").size(), 1u);
  EXPECT_TRUE(reads("Iron Meadow"));
}
