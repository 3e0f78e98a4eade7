#include <cmath>

#include "app/common/language/i18n.h"
#include "app/common/panels/basePanel.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/panelDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/constdef/world/kingdomDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/state/activities/romeActivityCtrl.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/permissionCtrl.h"
#include "app/state/allianceWorks/allianceCounterAttackCtrl.h"
#include "app/state/allianceWorks/allianceTreasureCtrl.h"
#include "app/state/base/records.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "clientTest.h"
#include "engine/widgets/scrollView.h"

namespace {

class AllianceManageViewTest : public ClientTest {
 protected:
  // Opens the menu for a player of this rank who has no marches.
  void openMenu(int rank, ClientRun run = {}) {
    begin(run);
    for (MarchQueue march : module<kingdomMapCtrl>().getMapEventList()) march.uid(4711);
    if (rank == gAllianceRank::R6)
      module<realmWorld>().setLeader(module<allianceMgr>().getAllianceInfo(), own());
    own().minfo().rank(rank);
    open("allianceManageView");
    step(0.2);
  }
  Member own() { return module<realmWorld>().own(); }
  ScrollView& list() { return dynamic_cast<ScrollView&>(node("Top_Size_ScrollView_icon")); }
  Node& part(int mid, const char* name) {
    return beside(allianceDesRead::getManageName(mid), name);
  }
  void choose(int mid) {
    Node& button = part(mid, "Button_icon");
    list().setOffset({0, list().innerSize().height - button.parent()->toWorld(Point{}).y +
                             list().inner().toWorld(Point{}).y - 200});
    tap(button);
    step(0.5);
  }
  void confirm() {
    tap("OK");
    step(0.5);
  }
  void sendMarch(const Table& fields) {
    Table march = module<kingdomMapCtrl>().kingdomMapCell.localQueueMgr.getQueue(501)->table;
    march.set("uid", own().minfo().uid());
    march.set("queueType", gMapMoveLineServerType::moveLineTypeAttackLord);
    for (const Table::Entry& field : fields) march.set(field.key, field.value);
  }
  bool isMember() { return module<allianceMgr>().hasJoinAlliance(); }

  const Table kRally{{"queueType", gMapMoveLineServerType::moveLineTypeMass}};
  const Table kToPalace{{"to", Table{{"objType", gMapObjTypeDef::mapObjTypeCastale}}}};
  const Table kOnBuilding{{"queueType", gMapMoveLineServerType::moveLineTypeAttackAllianceBuild}};
};

TEST_F(AllianceManageViewTest, StandsInThreeColumnsFromWhereLinesBegin) {
  struct Case {
    const char *edition, *language;
    double first, step;
  };
  for (Case c : {Case{"kest", "en", 120, 200},
                 {"kest", "ar", 520, -200},
                 {"zym", "en", 170, 160},
                 {"zym", "ar", 470, -160}}) {
    openMenu(gAllianceRank::R1, {.edition = c.edition, .language = c.language});
    const auto& cells = list().inner().children();
    ASSERT_EQ(int(cells.size()), module<permissionCtrl>().getManageMenu().size());
    for (std::size_t i = 0; i < cells.size(); ++i) {
      EXPECT_EQ(cells[i]->x(), c.first + c.step * double(i % 3)) << c.edition << c.language;
      EXPECT_EQ(cells[i]->y(), list().height() - 20 - 155 * double(i / 3));
    }
  }
}

TEST_F(AllianceManageViewTest, FollowsTheRankInTheSameCells) {
  openMenu(gAllianceRank::R6);
  std::size_t cells = list().inner().children().size();
  for (int rank : {gAllianceRank::R1, gAllianceRank::R5, gAllianceRank::R6}) {
    own().minfo().rank(rank);
    VornDSendMessage("MESSAGE_ALLIACNE_MEMBER_UPDATE");
    step(0.1);
    for (const char* ofLeader : {"Dissolve", "Flag"})
      EXPECT_EQ(reads(ofLeader), rank == gAllianceRank::R6) << ofLeader << rank;
    EXPECT_EQ(list().inner().children().size(), cells);
  }
}

TEST_F(AllianceManageViewTest, EntriesOpenTheirScreens) {
  using namespace gAManage;
  for (auto [mid, screen] : {std::pair{BWLIST, "allianceBlackWhiteView"},
                             {SETTINGS, "allianceSettingsView"},
                             {RANK_INFO, "allianceMemberRankInfoView"},
                             {VIEW_BANNER, "allianceChangeFlagView"},
                             {OTHER_ALLIANCE, "allianceJoinView"},
                             {ALLIANCE_WAREHOUSE, "allianceWarehouseView"},
                             {ALLIANCE_RELATION, "allianceRelationView"},
                             {VIEW_ALLIANCE, "allianceInfoView"},
                             {DONATE_RANKINGS, "allianceDonateRankingsView"},
                             {UNLOCK_MESSAGES, "allianceUnlockMessagesView"},
                             {COUNTERATTACK, "allianceCounterAttackView"},
                             {OFFICER_EXPLAIN, "alliancerOfficerExplainView"}}) {
    openMenu(gAllianceRank::R6);
    forget();
    choose(mid);
    EXPECT_TRUE(opened().starts_with(screen)) << opened() << " in place of " << screen;
  }
}

TEST_F(AllianceManageViewTest, CountsInvitationsAndStrikes) {
  auto tell = [this](const Value& type) {
    VornDSendMessage("MESSAGE_GREEN_POINT_UPDATE", {{"type", type}});
    step(0.1);
  };
  openMenu(gAllianceRank::R4);
  Node &invitations = part(gAManage::ALLIANCE_RELATION, "Sprite_green"),
       &strikes = part(gAManage::COUNTERATTACK, "Sprite_green");
  EXPECT_TRUE(invitations.isVisible());
  EXPECT_EQ(text(*invitations.find("Text_num")), "2");
  EXPECT_FALSE(part(gAManage::OTHER_ALLIANCE, "Sprite_green").isVisible());

  own().minfo().rank(gAllianceRank::R3);
  records("lordInfo").set("battleGround", gPlayerBattleGround::PYRAMID);
  tell(GREEN_POINT_NOTICE_TYPE::ITEMS);
  EXPECT_FALSE(invitations.isVisible());
  EXPECT_TRUE(strikes.isVisible());
  tell(GREEN_POINT_NOTICE_TYPE::ALLIANCE_COUNTERATTACK);
  EXPECT_FALSE(strikes.isVisible());
  choose(gAManage::COUNTERATTACK);
  EXPECT_TRUE(reads(i18n("common_text_3302")));
  EXPECT_FALSE(isShown("Button_view"));
}

TEST_F(AllianceManageViewTest, MarchesKeepThePlayerInTheAlliance) {
  struct Case {
    int mid;
    Table march;
    const char* refusal;
  };
  for (const Case& c : {Case{gAManage::QUIT, kRally, "common_text_808"},
                        {gAManage::QUIT, kToPalace, "common_text_1438"},
                        {gAManage::QUIT, kOnBuilding, "notice_0203"},
                        {gAManage::DISMISS, kRally, "common_text_810"},
                        {gAManage::DISMISS, kToPalace, "common_text_1439"}}) {
    openMenu(c.mid == gAManage::QUIT ? gAllianceRank::R2 : gAllianceRank::R6);
    sendMarch(c.march);
    choose(c.mid);
    EXPECT_TRUE(reads(i18n(c.refusal))) << c.refusal;
    confirm();
    EXPECT_TRUE(isMember()) << c.refusal;
  }
}

// The "OK" of the question appears where the player has just tapped.
TEST_F(AllianceManageViewTest, ASecondQuickTapDoesntAnswerWhetherToLeave) {
  openMenu(gAllianceRank::R5, {.edition = "zym"});
  const Node& leave = part(gAManage::QUIT, "Button_icon");
  const Point at = leave.toWorld(Point{leave.width() / 2, leave.height() / 2});
  for (int tapped = 0; tapped < 2; ++tapped) {
    tapAt(at);
    step(0.3);
  }
  EXPECT_TRUE(isShown("Button_yes"));
  EXPECT_TRUE(module<allianceMgr>().hasJoinAlliance());
}

TEST_F(AllianceManageViewTest, LeavingIsCheckedAgainAtTheAnswer) {
  for (auto [march, leaves] : {std::pair{kRally, false}, {kOnBuilding, false}, {kToPalace, true}}) {
    openMenu(gAllianceRank::R2);
    choose(gAManage::QUIT);
    EXPECT_TRUE(reads(i18n("allitreas_text_24")));
    sendMarch(march);
    confirm();
    EXPECT_EQ(isMember(), !leaves);
    EXPECT_EQ(isShown("Top_Size_ScrollView_icon"), !leaves);
  }
}

TEST_F(AllianceManageViewTest, AMemberWhoLeavesIsWarnedOfTreasuresThatAreNotOpenYet) {
  for (const bool hasAny : {true, false}) {
    openMenu(gAllianceRank::R2);
    // Either the next dig is free although an earlier treasure isn't open yet, or there are no
    // treasures.
    allianceTreasureCtrl& treasures = module<allianceTreasureCtrl>();
    hasAny ? clock_.step(treasures.getNextFreeTime() + 60) : treasures.clear();
    choose(gAManage::QUIT);
    EXPECT_EQ(reads(i18n("allitreas_text_24")), hasAny);
  }
}

TEST_F(AllianceManageViewTest, AMemberWhoHasLeftIsOutThoughTheAnswerWasLost) {
  for (const ReplyWay& way : {ReplyWay{.isLost = true}, ReplyWay{.isAnswerLost = true}}) {
    openMenu(gAllianceRank::R2);
    choose(gAManage::QUIT);
    replies(way);
    confirm();
    step(31);
    EXPECT_EQ(isMember(), way.isLost);
    EXPECT_EQ(isShown("Top_Size_ScrollView_icon"), way.isLost);
    EXPECT_EQ(reads("No answer came"), way.isLost);
  }
}

TEST_F(AllianceManageViewTest, AMemberWhoHasBecomeLeaderCannotLeave) {
  openMenu(gAllianceRank::R2);
  module<allianceTreasureCtrl>().clear();  // otherwise the warning about treasures would come first
  choose(gAManage::QUIT);
  EXPECT_TRUE(reads(i18n("common_text_809")));
  own().minfo().rank(gAllianceRank::R6);
  confirm();
  EXPECT_TRUE(reads(i18n("notice_0076")));
  EXPECT_TRUE(isMember());
}

TEST_F(AllianceManageViewTest, DissolvesWhenNothingSpeaksAgainstIt) {
  openMenu(gAllianceRank::R6);
  AllianceProperty alliance = module<allianceMgr>().getAllianceInfo().property();
  alliance.isMigration(true);
  choose(gAManage::DISMISS);
  EXPECT_FALSE(reads("OK"));
  alliance.isMigration(false);

  Table event = module<romeActivityCtrl>().getInfo();
  event.set("isAllianceOpen", true);
  choose(gAManage::DISMISS);
  EXPECT_TRUE(reads(i18n("common_text_1511")));
  confirm();
  event.set("isAllianceOpen", false);

  for (const char* answer : {"Cancel", "OK"}) {
    EXPECT_TRUE(isMember());
    choose(gAManage::DISMISS);
    EXPECT_TRUE(reads(i18n("common_text_811", {{"num", 24}})));
    tap(answer);
    step(0.5);
  }
  EXPECT_FALSE(isMember());
  const double pause = own().minfo().dismissAllianceTime() - serviceFunctions::systemTime();
  EXPECT_EQ(std::ceil(pause / 3600), 24) << "as was said";
}

TEST_F(AllianceManageViewTest, StaysShutInAWarFarAway) {
  for (int ground :
       {gPlayerBattleGround::CONQUEST_WAR_ENEMY_KINGDOM, gPlayerBattleGround::REMAINS}) {
    records("lordInfo").set("battleGround", ground);
    open("allianceManageView");
    step(0.1);
    EXPECT_FALSE(isShown("Top_Size_ScrollView_icon")) << ground;
  }
}

}  // namespace
