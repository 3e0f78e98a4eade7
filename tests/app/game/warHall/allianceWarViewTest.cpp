/*
 * Checks the screens around an alliance's rallies: the list, the detail of one rally, the history,
 * invitations and the filter. These tests open a screen, tap, and compare texts, recorded openings
 * and messages or the state of the modules, which they also change behind an open screen to see it
 * follow. The last test does without screens and feeds entries straight into the data behind the
 * list to check heights and positions.
 */
#include "app/constdef/world/mapDef.h"
#include "app/game/warHall/allianceWarData.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/world/allianceWarSettingCtrl.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "clientTest.h"

class WarHallTest : public ClientTest {
 protected:
  // A reference, so that the tests look at the same queues that the screens and the map module
  // work on.
  KingdomMapCell& source() { return module<kingdomMapCtrl>().kingdomMapCell; }
};

TEST_F(WarHallTest, ARallyOpensFromTheListAndIsJoined) {
  open("allianceWarView");
  step(0.2);
  EXPECT_TRUE(reads("Paco el Alto"));
  forget();
  tap(beside("The throne", "Image_join"));
  step(0.2);
  // A protected city is asked about first.
  if (reads("Your city is protected")) tap("Confirm");
  ASSERT_EQ(opened("worldDispatchArmyView").size(), 1u);
  const Value order = opened("worldDispatchArmyView")[0][0];
  // The order carries the id of the rally, so the troops join it and don't start a march of their
  // own.
  EXPECT_EQ(order["otherData"]["massId"], 601);
  EXPECT_EQ(order["maxCount"], 200000);
}

TEST_F(WarHallTest, WhoTakesPartIsToldSo) {
  open("allianceWarView");
  step(0.2);
  tap(beside("Paco el Alto", "Image_join"));
  EXPECT_TRUE(reads("Your troops take part in this already."));
}

TEST_F(WarHallTest, TheDetailListsTheMembersAndClosesWithTheRally) {
  open("allianceWarRallyView");
  step(0.2);
  EXPECT_EQ(text("Text_memberValue"), "5");
  EXPECT_EQ(text("Text_troops"), "Troops: 44,000/400,000");
  // Calls back the rally that is being shown. The detail then has nothing left to show and must
  // close without a tap.
  module<kingdomMapCtrl>().reqBackQueueById(505);
  step(0.2);
  EXPECT_FALSE(isShown("Text_memberValue"));
}

TEST_F(WarHallTest, ALeaderDisbandsOnlyWhatStillGathers) {
  kingdomMapCtrl& map = module<kingdomMapCtrl>();
  map.dispatch({.queueType = gMapMoveLineServerType::moveLineTypeMassBoss,
                .toPoint = {375, 349},
                .rallyTime = 300});
  // The march just sent is the last of the player's own. The list counts from 1, so its size is
  // the index of its last entry.
  const MarchQueue rally = source().ownMarches()[source().ownMarches().size()];
  open("allianceWarRallyView", {rally.id(), rally});
  step(0.2);
  tap("Disband");
  // The rally sets out between the question and its confirmation. The copy of the const handle
  // refers to the same march, so the new status also reaches the screen and the map.
  MarchQueue(rally).status(gMapMoveLineStatusType::moveLineStatusTypeMoving);
  tap("Confirm");
  EXPECT_TRUE(reads("The rally has set out."));
  EXPECT_TRUE(source().isHasWarHallQueues(rally.id()));
  // Once the march gathers again, the same two taps do disband it, so the refusal came from the
  // status alone.
  MarchQueue(rally).status(gMapMoveLineStatusType::moveLineStatusTypeRally);
  tap("Disband");
  tap("Confirm");
  EXPECT_FALSE(source().isHasWarHallQueues(rally.id()));
}

TEST_F(WarHallTest, TheHistoryUnfoldsWhatCanBeDoneWithAPlayer) {
  begin({.edition = "zym"});
  open("allianceWarHistory");
  step(1);
  EXPECT_FALSE(isShown("CCS_rankingsTouchSingle_node"));
  tap(beside("(WLD)Norah Quill", "btnEnemy"));
  step(0.2);
  EXPECT_TRUE(isShown("CCS_rankingsTouchSingle_node"));
  // The same button folds the choices up again, at once and without a step in between.
  tap(beside("(WLD)Norah Quill", "btnEnemy"));
  EXPECT_FALSE(isShown("CCS_rankingsTouchSingle_node"));
}

TEST_F(WarHallTest, AnAlliancesBuildingInTheHistoryLeadsToTheAlliance) {
  // The screen's own request is lost, so that the entry built below is the one that btnEnemy
  // belongs to. Later requests are answered again.
  replies({.isLost = true});
  open("allianceWarHistory");
  replies({});
  const auto own = module<lordInfoCtrl>().getBaseInfo();
  // The partition takes the place of a source kingdom of 0.
  const int kingdom = own.sourceKid() ? own.sourceKid() : own.partition();
  // The defender has uid 0 and an objId: no player stands behind it, so the tap has to lead to its
  // alliance.
  const Table attacker{{"uid", own.uid()}, {"aid", 3100}, {"nname", "I"}, {"iconID", 1}},
      flag{{"uid", 0}, {"aid", 3106}, {"objId", 6}, {"sourcekid", kingdom}};
  VornDSendMessage("MESSAGE_ALLIANCE_GET_WAR_HISTORY_SUCCESS",
                   {{"clientData", 1},
                    {"historyList",
                     Table{{"msglist", Table::list({Table{{"atk", attacker}, {"def", flag}}})}}}});
  step(0.1);
  tap("btnEnemy");
  step(0.2);
  EXPECT_EQ(opened("allianceInfoView").size(), 1u);
}

TEST_F(WarHallTest, InvitationsGoToThoseWhoAreThere) {
  open("allianceWarInviteView");
  step(1);
  // Without a choice the button only says what is missing. It sends nothing, so the one message
  // counted below comes from the second tap.
  tap("Button_Invite");
  EXPECT_TRUE(reads("Choose at least one member."));
  tap("DonRamiro");
  tap("Button_Invite");
  step(0.2);
  EXPECT_EQ(sent("MESSAGE_ALLIANCE_WAR_INVITE_TIME").size(), 1u);
  EXPECT_GT(module<memberMgr>().getOwnMember().minfo().inviteMassTime().byId(505).num(), 0);
}

TEST_F(WarHallTest, TheFilterStoresWarLevelsAndKeepsOneCondition) {
  module<allianceWarSettingCtrl>().updateSetting(
      Table{{"single", true}, {"level", true}, {"levelNum", 45}, {"powerNum", 250000}});
  open("allianceWarSettingView", {});
  step(0.2);
  // The level is the only condition that is on, so this tap would leave none and is refused.
  tap("CheckBox_level");
  EXPECT_TRUE(reads("One of the two conditions must stay on."));
  tap("Button_setting");
  // The level of 45 set above is stored as 40 after the screen has saved it, while the power comes
  // through unchanged.
  EXPECT_EQ(module<allianceWarSettingCtrl>().getFilerLevel(), 40);
  EXPECT_TRUE(module<allianceWarSettingCtrl>().isFilerLevel());
  EXPECT_EQ(module<allianceWarSettingCtrl>().getFilerPower(), 250000);
}

TEST_F(WarHallTest, AnInvitationSlidesInAndLeadsToTheRally) {
  open("allianceWarJijieTip");
  step(1);
  EXPECT_TRUE(reads("Paco el Alto"));
  tap("Button_join");
  step(0.2);
  EXPECT_EQ(opened("allianceWarRallyView").size(), 1u);
}

TEST_F(WarHallTest, SectionsHoldTheirPlacesInTheList) {
  // Only deletions are counted. What should be redrawn doesn't matter here, because the test asks
  // the list itself.
  struct : allianceWarData::Owner {
    int deleted = 0;
    void refreshByData(int, const Ref<WarListItem>&, bool isDelete) override {
      deleted += isDelete;
    }
    void refreshSinggleByData(int, const Ref<WarListItem>&) override {}
  } owner;
  // 700 is the least height: an empty list reports it as its full one.
  allianceWarData list(&owner, 1, 700);
  EXPECT_EQ(list.getScrollMaxHeight().all, 700);
  EXPECT_FALSE(list.isHasQueue());
  auto entry = [](bool isMass, bool isFilter) {
    WarHallEntry e;
    e.queues(List<MarchQueue>());
    e.isMass(isMass);
    e.isFilter(isFilter);
    return e;
  };
  // The order of adding isn't that of the list: rallies stand first, then single marches, and
  // filtered entries last, under their header.
  list.dataLinkAdd("single", entry(false, false));
  list.dataLinkAdd("weak", entry(false, true));
  list.dataLinkAdd("rally", entry(true, false));
  // 340 for the rally, 240 for each march, 50 for the header above the weak one.
  EXPECT_EQ(list.getScrollMaxHeight().all, 870);
  EXPECT_EQ(list.getScrollMaxHeight().filtered, 290);
  // Positions are upper edges measured from the bottom. The rally starts at 870, the single march
  // at 870 - 340 = 530, and the weak one at 530 - 240 - 50 = 240, below the header.
  EXPECT_EQ(list.getQueuePosByID("rally"), 870);
  EXPECT_EQ(list.getQueuePosByID("single"), 530);
  EXPECT_EQ(list.getQueuePosByID("weak"), 240);
  // 530 is the border between the rally, index 0, and the single march, index 1. With true the
  // entry below the border is meant, with false the one above.
  EXPECT_EQ(list.getQueueIndexByPos(530, true), 1);
  EXPECT_EQ(list.getQueueIndexByPos(530, false), 0);
  EXPECT_EQ(list.getQueueIndexByPos(270, true), 1);  // in the header's gap
  // The owner is told of a deletion even if the list never held the id.
  list.dataLinkDelete("unknown");
  EXPECT_EQ(owner.deleted, 1);
}
