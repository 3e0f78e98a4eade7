/*
 * Checks the war hall: the list of rallies and single marches, a rally's detail screen, joining,
 * helping, disbanding, inviting, filtering and the battle history. The fixture's helpers put
 * marches into the realm and return MarchQueue handles, which share their data with the realm's
 * marches; tests use them both to change a march behind the client's back and to see what became
 * of it. Many tests change the realm between opening a screen and tapping on it, since the client
 * has to cope with answers that come late. The numbers passed to march() are ids of marches that
 * exist when a test begins.
 */
#include <algorithm>

#include "app/common/strings/numberText.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/player/armyDef.h"
#include "app/constdef/player/buffDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/constdef/world/mapDef.h"
#include "app/game/alliance/warHall/allianceWarData.h"
#include "app/realm/shared/allianceNews.h"
#include "app/realm/shared/goods.h"
#include "app/realm/world/marches.h"
#include "app/state/activities/romeActivityCtrl.h"
#include "app/state/alliance/allianceLog.h"
#include "app/state/alliance/allianceSetting.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/allianceWorks/allianceTerritoryAPI.h"
#include "app/state/battles/armyAdditions.h"
#include "app/state/chat/chatCtrl.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/buildLogic.h"
#include "app/state/city/cityBase.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/player/ownUid.h"
#include "app/state/world/allianceWarSettingCtrl.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "clientTest.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"
#include "engine/widgets/textField.h"
#include "pyramidBattle.h"

class WarHallTest : public ClientTest {
 protected:
  KingdomMapCell& source() { return module<kingdomMapCtrl>().kingdomMapCell; }
  // The list counts from 1, so its size is also the index of the last march. The player must have
  // at least one march.
  MarchQueue newestMarch() { return source().ownMarches()[source().ownMarches().size()]; }
  // The result is dereferenced unchecked, so the id has to belong to a march that is still listed.
  MarchQueue march(long long id) { return *source().localQueueMgr.getQueue(id); }
  static double lancers() { return module<armyCtrl>().getArmyCount(505, gArmyOpType::normal); }
  // Calls a rally of 100 soldiers against a boss, which gathers for 300 seconds. A hero of 0 sends
  // none. The new march is read right after the order, so this must be called while answers still
  // come without delay.
  MarchQueue gather(int hero = 0) {
    module<kingdomMapCtrl>().dispatch({.queueType = gMapMoveLineServerType::moveLineTypeMassBoss,
                                       .toPoint = {375, 349},
                                       .army = Table::list({Table{{"id", 505}, {"num", 100}}}),
                                       .heroes = hero ? Table::list({hero}) : Table(),
                                       .rallyTime = 300});
    return newestMarch();
  }
  // Gathers a rally and opens the list of players to invite to it.
  MarchQueue gatherAndInvite() {
    // Has to come before the rally, as it starts the client anew with the other edition.
    begin({.edition = "zym"});
    const MarchQueue rally = gather();
    open("allianceWarRallyView", {rally.id(), rally});
    step(0.2);
    tap("Button_visit");
    step(1);
    return rally;
  }
  // Adds an army of 700 soldiers on its way to a place. It borrows its end time from march 511, so
  // that it arrives together with that one.
  MarchQueue sendTo(CityTile place, int queueType, long long uid) {
    return marches::add(
        Table{{"queueType", queueType},
              {"status", gMapMoveLineStatusType::moveLineStatusTypeMoving},
              {"statusEndTime", march(511).statusEndTime()},
              {"from", Table{{"army", Table::list({Table{{"id", 404}, {"num", 700}}})}}}},
        uid, place);
  }
  // Adds an ally's army to the player's rally, either arrived or on its way.
  MarchQueue join(const MarchQueue& rally, long long uid, bool isThere) {
    // An army that has arrived counts as working and has no end time. One on its way arrives when
    // the gathering ends. The massId is what ties either of them to the rally, and the destination
    // is the player's city, where the rally gathers.
    return marches::add(
        Table{{"queueType", gMapMoveLineServerType::moveLineTypeMassSlave},
              {"status", isThere ? gMapMoveLineStatusType::moveLineStatusTypeWorking
                                 : gMapMoveLineStatusType::moveLineStatusTypeMoving},
              {"statusEndTime", isThere ? 0 : rally.statusEndTime()},
              {"moveTime", 60},
              {"massId", rally.id()},
              {"from", Table{{"army", Table::list({Table{{"id", 404}, {"num", 700}}})}}}},
        uid, {388, 402});
  }
};

TEST_F(WarHallTest, ARallyOpensFromTheListAndIsJoined) {
  open("allianceWarView");
  step(0.2);
  EXPECT_TRUE(reads("Paco el Alto"));
  forget();
  tap(beside("Royal Palace", "Image_join"));
  step(0.2);
  // A player whose city is protected is asked first.
  if (reads("Your city is protected")) tap("Confirm");
  // An assertion rather than an expectation, because the next line reads the first recorded
  // screen.
  ASSERT_EQ(opened("worldDispatchArmyView").size(), 1u);
  const Value order = opened("worldDispatchArmyView")[0][0];
  EXPECT_EQ(order["otherData"]["massId"], 601);
  EXPECT_EQ(order["maxCount"], 200000);

  // The total includes soldiers who are on a march, so sending some of them must leave it
  // unchanged.
  const double before = module<armyCtrl>().getTotalArmyCount();
  tap("Button_march");
  step(0.5);
  const MarchQueue own = newestMarch();
  EXPECT_EQ(own.massId(), 601);
  EXPECT_EQ(own.to()["uid"], 1200647) << "to the leader's city, not to the palace";
  EXPECT_TRUE(own.isHeadingFor(385, 407));
  EXPECT_GT(own.totalNum(), 5000);
  EXPECT_EQ(module<armyCtrl>().getTotalArmyCount(), before) << "who is away is away once";
}

TEST_F(WarHallTest, APlayerWhoChoosesSoldiersAsTheRallySetsOutIsToldSo) {
  constexpr double kLeft = 10;
  // Leaves ten seconds of gathering. The short steps use up a part of them, so the player is still
  // choosing soldiers when step(kLeft) passes the moment at which the rally sets out.
  clock_.step(march(601).getStatusRemainTime() - kLeft);
  open("allianceWarView");
  step(0.2);
  tap(beside("Royal Palace", "Image_join"));
  step(0.2);
  if (reads("Your city is protected")) tap("Confirm");
  ASSERT_TRUE(isShown("Button_march"));
  step(kLeft);
  EXPECT_TRUE(reads("The rally has set out."));
  EXPECT_FALSE(isShown("Button_march"));
}

TEST_F(WarHallTest, ArmiesFollowTheNamesOfLordAndAllianceAndItsFlag) {
  constexpr int kFlag = 7, kNewName = 500101;
  const TerritoryBuilding target = module<allianceTerritoryAPI>().getBuildings()[1];
  // The marches are created before the name, flag and abbreviation change. So the checks at the
  // end show that marches already under way take over the new values.
  const MarchQueue attack =
      sendTo(target.getPos(), gMapMoveLineServerType::moveLineTypeAttackAllianceBuild, 1200273);
  // If the march had the new flag from the start, the check at the end would prove nothing.
  ASSERT_NE(attack.to()["allianceFlag"], kFlag);
  const MarchQueue own = gather();
  module<romeActivityCtrl>().setState(gAllianceRomeActivityState::RUNNING);
  const MarchQueue raid = source().localWatchTowerQueueMgr.getRomanWatchTowerQueue()[1].table();
  playerGoods::gain(kNewName, 1);
  module<backpackCtrl>().reqUseItem(kNewName, 1, Table{{"name", "Selma"}});
  // Changing the flag and the abbreviation takes this rank.
  module<realmWorld>().own().minfo().rank(gAllianceRank::R6);
  module<allianceSetting>().reqModifyFlag(kFlag, 2);
  open("allianceWarView");
  step(0.2);
  EXPECT_TRUE(reads("[HBL] Ragnhild"));
  // Changed while the list is open, so the rows must follow without being opened again. The old
  // abbreviation may not be left anywhere, while the enemy's "[IRM]" stays as it is.
  module<allianceSetting>().reqModifyAbbr("LUX");
  step(1.2);
  EXPECT_TRUE(reads("[LUX] Ragnhild"));
  EXPECT_FALSE(reads("[HBL]"));
  EXPECT_TRUE(reads("[IRM] Paco el Alto"));
  EXPECT_EQ(attack.to()["allianceFlag"], kFlag);
  EXPECT_EQ(own.from()["name"], "Selma");
  EXPECT_EQ(raid.to()["name"], "Selma");
}

TEST_F(WarHallTest, APlayerWhoTakesPartAlreadyIsToldSo) {
  open("allianceWarView");
  step(0.2);
  tap(beside("Paco el Alto", "Image_join"));
  EXPECT_TRUE(reads("Your troops take part in this already."));
}

TEST_F(WarHallTest, TheDetailListsTheMembersAndClosesWithTheRally) {
  open("allianceWarRallyView");
  step(0.2);
  EXPECT_EQ(text("Text_memberValue"), "5");
  EXPECT_EQ(text("Text_troops"), "Allies' troops: 44,000/400,000");
  // Calls back the rally itself, march 505. The screen has to close, and march 510, the player's
  // own part in the rally, must turn back with it.
  module<kingdomMapCtrl>().reqBackQueueById(505);
  step(0.2);
  EXPECT_FALSE(isShown("Text_memberValue"));
  EXPECT_TRUE(march(510).isReturning()) << "and the player's own army comes home";
}

TEST_F(WarHallTest, WhatTheLeadersCrownMeansCanBeReadWhole) {
  // Arabic is written from right to left, so the tip can run over the other edge of the screen
  // than in English. 640 is the right edge that it has to stay within.
  for (const ClientRun& run : {ClientRun{"kest", "en"}, ClientRun{"zym", "ar"}}) {
    begin(run);
    open("allianceWarRallyView");
    tap("Image_leader");
    step(0.2);
    const Rect tip = node("Text_tip").worldBox();
    EXPECT_GE(tip.x, 0) << run.edition;
    EXPECT_LE(tip.right(), 640) << run.edition;
  }
}

TEST_F(WarHallTest, TheRallysPlaceIsThatOfItsLeader) {
  open("allianceWarRallyView");
  step(0.2);
  forget();
  tap("Button_pos");
  ASSERT_EQ(sent("MESSAGE_MAINSCEN_ONSHOW").size(), 1u);
  const Value place = sent("MESSAGE_MAINSCEN_ONSHOW")[0]["otherData"]["tilePoint"];
  EXPECT_EQ(place["x"], 400);
  EXPECT_EQ(place["y"], 396);
}

TEST_F(WarHallTest, NobodyIsAskedAboutARallyThatIsOver) {
  const MarchQueue rally = gather();
  open("allianceWarRallyView", {rally.id(), rally});
  step(0.2);
  tap("Button_dissolve");
  step(0.2);
  EXPECT_TRUE(isShown("Button_yes"));
  // An hour is far more than the 300 seconds of gathering, so the rally is over while the question
  // is still open. The question must close by itself.
  clock_.step(3600);
  step(2);
  EXPECT_FALSE(isShown("Button_yes"));
}

TEST_F(WarHallTest, BonusesThatDontComeArentToldAsNone) {
  open("allianceWarRallyView");
  step(0.2);
  forget();
  // The lost answer comes first: no screen may have opened after it, and one after the second tap.
  // The records aren't cleared in between, so the reverse order would count the earlier screen.
  // The 31 seconds give the request time to be given up.
  for (const ReplyWay& way : {ReplyWay{.isLost = true}, ReplyWay{}}) {
    replies(way);
    tap("Button_addtion");
    step(31);
    EXPECT_EQ(opened("dispatchArmyDetailInfo").size(), !way.isLost);
  }
}

TEST_F(WarHallTest, EachOfThePlayersRalliesHasTheBonusesOfItsOwnHeroes) {
  constexpr int kWeak = 1402, kStrong = 1404;
  std::vector<std::string> attacks;
  for (int hero : {kWeak, kStrong}) {
    const MarchQueue rally = gather(hero);
    open("allianceWarRallyView", {rally.id(), rally});
    step(0.2);
    tap("Button_addtion");
    step(0.5);
    // The expected bonus is worked out from this one hero alone. The value is in tenths of a
    // percent, so 120 stands for 12%.
    const Table bonuses = armyAdditions::ofCaptain(Table::list({hero}));
    attacks.push_back(
        VornDAddPercentSign(bonuses.byId(gBuffEffect::CAVALRY_ATTACK_BOOST).num() / 10));
    EXPECT_TRUE(reads(attacks.back())) << hero;
  }
  // The two heroes have to differ in their bonus. Otherwise a screen that showed the same hero for
  // both rallies would pass.
  EXPECT_NE(attacks[0], attacks[1]);
}

// The rally's target is an ally's city or the alliance's palace. How many soldiers can help depends
// on the target, not on how many the attackers can lead.
TEST_F(WarHallTest, HelpGoesToWhomTheRallyAttacks) {
  const std::string toPalace =
      R"(worldDispatchArmyView({"maxCount":408000,"toPoint":{"x":396,"y":410},"dispatchType":3,)"
      R"("instanceID":"396-410-19-1-1","instanceType":19,"targetName":"Alliance Palace"}))";
  const MarchQueue onPalace =
      sendTo({396, 410}, gMapMoveLineServerType::moveLineTypeMassAllianceBuild, 1202126);
  // Help for an ally's city first opens the box for reinforcements, while help for the palace
  // leads straight to the choice of soldiers. The whole text is compared, arguments included,
  // because the army's destination and its limit are among them.
  for (auto [rally, screen] :
       {std::pair{511LL, std::string(R"(reinforcementsMsgBox({"uid":1200199,"dispatchType":1,)"
                                     R"("instanceID":"409-422-4-0-1200199"}))")},
        {onPalace.id(), toPalace}}) {
    open("allianceWarRallyView", {rally, march(rally)});
    step(0.2);
    forget();
    tap("Button_dissolve");
    EXPECT_EQ(opened(), screen) << rally;
  }
  // The same help can be given from the list, and it has to open the very same screen with the
  // same limit and target.
  open("allianceWarView");
  step(0.2);
  tap("Button_def");
  forget();
  tap(beside("[HBL] Alliance Palace", "Image_join"));
  EXPECT_EQ(opened(), toPalace);
  // Follows the help for the city one screen further, to see that the army is meant for the
  // attacked ally and not for the attacker.
  open("allianceWarRallyView", {511, march(511)});
  step(0.2);
  tap("Button_dissolve");
  step(0.5);
  tap("Button_send");
  step(0.2);
  EXPECT_EQ(text("Text_target"), "Der Müller");
}

// Only the city's room for helpers counts, not how many soldiers the attackers can lead, nor how
// many allies come.
TEST_F(WarHallTest, AnAttackedCityTakesInAsManyAsItHasRoomFor) {
  std::vector<MarchQueue> help;
  for (const long long ally : {1200142, 1200173, 1200613, 1200647})
    help.push_back(sendTo({409, 422}, gMapMoveLineServerType::moveLineTypeArmyHelp, ally));
  for (const bool isFull : {false, true}) {
    // The first helper alone now fills the city. In the round before, four helpers of 700 soldiers
    // leave room, so the number of allies isn't what closes it.
    if (isFull) help[0].totalNum(march(511).maxHelpNum());
    // Makes sure that the attackers could lead more soldiers than now help. A client that compared
    // with the attackers' limit would still see room here, and the test would notice.
    ASSERT_LT(help[0].totalNum(), march(511).maxMassNum().value_or(0));
    open("allianceWarView");
    step(0.2);
    tap("Button_def");
    forget();
    tap(beside("[HBL] Der Müller", "Image_join"));
    EXPECT_EQ(opened("reinforcementsMsgBox").size(), !isFull);
    EXPECT_EQ(reads("There is no room left."), isFull);
  }
}

TEST_F(WarHallTest, ARallyTakesAsManyAsItsLeaderCanLead) {
  for (int room : {0, 1}) {
    // With a limit of 16,000 the rally is full and the choice of soldiers must not open. With
    // 16,001 it opens and lets the player send exactly one soldier.
    MarchQueue rally = march(602);
    rally.maxMassNum(16000 + room);  // 16,000 soldiers have joined
    open("allianceWarRallyView", {602, rally});
    step(0.2);
    forget();
    tap("Join the rally");
    step(0.2);
    if (reads("Your city is protected")) tap("Confirm");
    ASSERT_EQ(opened("worldDispatchArmyView").size(), room);
    if (room) EXPECT_EQ(opened("worldDispatchArmyView")[0][0]["maxCount"], 1);
  }
}

TEST_F(WarHallTest, NobodyMarchesToARallyThatIsOver) {
  open("allianceWarRallyView", {601, march(601)});
  step(0.2);
  tap("Join the rally");
  step(0.2);
  if (reads("Your city is protected")) tap("Confirm");
  // Counted before the rally ends, so that both attempts below are measured against the same
  // number.
  const int out = source().ownMarches().size();
  // The rally ends while the player is choosing soldiers, so the march button is tapped for a
  // rally that no longer exists.
  marches::turnBack(march(601));
  step(0.5);
  tap("Button_march");
  step(0.5);
  EXPECT_TRUE(reads("This rally is over."));
  // Goes round the screen and sends the order directly. The order itself must be refused as well,
  // not just the button.
  module<kingdomMapCtrl>().dispatch({.queueType = gMapMoveLineServerType::moveLineTypeMassSlave,
                                     .toPoint = {385, 407},
                                     .army = Table::list({Table{{"id", 505}, {"num", 100}}}),
                                     .massId = 601});
  EXPECT_EQ(source().ownMarches().size(), out) << "it would wait there for ever";
}

// The player closes the march's screen before the answer arrives, and sends other soldiers.
TEST_F(WarHallTest, APlayerWhoJoinsTwiceBeforeTheAnswerSendsOneArmy) {
  using namespace gMapMoveLineServerType;
  constexpr const char* kThere = "Your troops are there already";
  // Each kind of march allows one army of the player at its target. Joining a rally twice has a
  // notice of its own, and the other five share one.
  const std::pair<MarchOrder, const char*> cases[] = {
      {{.queueType = moveLineTypeMassSlave, .toPoint = {385, 407}, .massId = 601},
       "You have joined this rally already."},
      {{.queueType = moveLineTypeArmyHelp, .toPoint = {409, 422}}, kThere},
      {{.queueType = moveLineTypeGuardAllianceBuild, .toPoint = {396, 410}}, kThere},
      {{.queueType = moveLineTypeCollResource, .toPoint = {377, 416}}, kThere},
      {{.queueType = moveLineTypeSuperResource, .toPoint = {404, 411}}, kThere},
      {{.queueType = moveLineTypeRoseGarden, .toPoint = {392, 420}}, kThere}};
  for (const auto& [order, notice] : cases) {
    const int out = source().ownMarches().size();
    const InGame game(*this);
    // Both orders leave within the two seconds before the first answer, when the client can't know
    // yet that an army is there.
    replies({.seconds = 2});
    // The two orders differ in their soldiers, so the second isn't a mere repetition of the first.
    for (const int soldiers : {10, 20}) {
      MarchOrder sent = order;
      sent.army = Table::list({Table{{"id", 505}, {"num", soldiers}}});
      module<kingdomMapCtrl>().dispatch(sent);
    }
    // Three seconds cover the answers to both orders. Exactly one march may have been added by
    // then.
    step(3);
    EXPECT_EQ(source().ownMarches().size(), out + 1) << order.queueType;
    EXPECT_TRUE(reads(notice));
  }
}

TEST_F(WarHallTest, AnAttackedPlayerSendsAllHelpHome) {
  open("allianceWarRallyView", {705, march(705)});
  step(0.2);
  EXPECT_EQ(text("Text_troops"), "Allies' troops: 41,000/55,000")
      << "as many as the embassy takes in";
  tap("Button_dissolve");
  tap("Confirm");
  step(0.2);
  // Checks the helpers one by one, since the one button has to send home those who have arrived as
  // well as those on their way.
  for (int ally : {521, 523, 524}) EXPECT_TRUE(march(ally).isReturning()) << ally;
}

TEST_F(WarHallTest, APlayerWhoseEmbassyGrowsTakesInMoreAgainstARallyThatIsComing) {
  open("allianceWarRallyView", {705, march(705)});
  step(0.2);
  // The embassy grows while the screen is open, and the limit that it shows must grow with it.
  playerCity().upgradeBuildReq(playerCity().find(BUILDID::EMBASSY, 0)->index(),
                               OPERATE_MODE::IMMEDIATELY, BUILDID::EMBASSY);
  step(1);
  const double room = buildLogic::getEmbassyReinforcements().total;
  // Ensures that the room really grew. If it were still 55,000, the text below would match without
  // any refresh.
  EXPECT_GT(room, 55000);
  EXPECT_EQ(text("Text_troops"), "Allies' troops: 41,000/" + thousandsText(room));
}

// The helpers may all have died in a battle.
TEST_F(WarHallTest, APlayerWhoCallsBackHelpersWhoAreGoneReadsNothingOfARally) {
  MarchQueue own = sendTo({409, 422}, gMapMoveLineServerType::moveLineTypeArmyHelp, ownUid());
  // The player's helpers have arrived, so the screen offers to call them back.
  own.status(gMapMoveLineStatusType::moveLineStatusTypeWorking);
  open("allianceWarRallyView", {511, march(511)});
  step(0.2);
  tap("Return");
  // The helpers disappear while the question is open. The confirmation then concerns an army that
  // is no longer there, and the notice meant for rallies would mislead the player.
  marches::turnBack(own);
  step(2.1);
  tap("Confirm");
  step(0.2);
  EXPECT_FALSE(reads("The rally has set out."));
}

// The troops' march time is over, but the server hasn't reported their arrival yet.
TEST_F(WarHallTest, TroopsThatHaveJustArrivedUnfold) {
  open("allianceWarRallyView", {705, march(705)});
  step(0.2);
  const std::vector<std::string> lines = texts();
  const auto moving = std::ranges::find_if(
      lines, [](const std::string& line) { return line.starts_with("Arrives in"); });
  ASSERT_NE(moving, lines.end());
  // The row is looked up before the time changes, because it is found by its text, and that text
  // counts down.
  Node& row = beside(*moving, "Panel_touch");
  MarchQueue late = march(521);
  // The end time less the remaining time is the present, so this puts the arrival one second into
  // the past. With 30 seconds left, the end moves back by 31.
  late.statusEndTime(late.statusEndTime() - late.getStatusRemainTime() - 1);
  tap(row);
  step(0.1);
  EXPECT_FALSE(reads("Arrives in 00:00:00"));
}

TEST_F(WarHallTest, ADefendedRallyFollowsThoseWhoHelp) {
  open("allianceWarRallyView", {705, march(705)});
  step(0.2);
  const int helpers = std::stoi(text("Text_memberValue"));
  const MarchQueue late = march(521);
  // Goes just past the arrival of march 521. The screen has to move that army from those on their
  // way to those who are there, rather than leave it at zero.
  clock_.step(late.getStatusRemainTime() + 1);
  step(2.1);
  EXPECT_FALSE(reads("Arrives in 00:00:00"));
  tap("Button_dissolve");
  tap("Confirm");
  step(2.1);
  EXPECT_EQ(std::stoi(text("Text_memberValue")), 0) << "of " << helpers;
  const auto& sendHome = static_cast<Button&>(node("Button_dissolve"));
  // With no helpers left there is nobody to send home, so the button must be off and also look so.
  EXPECT_FALSE(sendHome.isEnabled());
  EXPECT_TRUE(sendHome.isGray());
}

TEST_F(WarHallTest, ADefendedRallyTellsWhatABattleLeftOfItsHelpers) {
  open("allianceWarRallyView", {705, march(705)});
  step(0.2);
  const std::string before = text("Text_troops");
  // Unfolds the helper's row. It stays unfolded during the battle, so that its numbers have to
  // change before the player's eyes.
  tap("Boris_V");
  ASSERT_TRUE(reads("5,500")) << "his guardsmen";
  // Make the attackers so many that the battle kills helpers, too.
  for (const Value& troop : march(701).from()["army"].table().values())
    troop.table().set("num", troop["num"].num() * 20);
  // Goes one second past the arrival of march 701, which is when the battle is fought.
  clock_.step(march(701).getStatusRemainTime() + 1);
  step(2.1);
  const std::string after = text("Text_troops");
  EXPECT_NE(after, before);
  EXPECT_FALSE(reads("5,500"));
  EXPECT_TRUE(reads("Guardsman"));
  // Opening the screen again builds it from the march as it is now. The same text proves that the
  // open screen had reached the true numbers.
  open("allianceWarRallyView", {705, march(705)});
  step(0.2);
  EXPECT_EQ(text("Text_troops"), after);
}

TEST_F(WarHallTest, AnAllyWhoComesToHelpAgainstOneArmyIsCountedAtOnce) {
  const Value index = "388_402_3106";
  open("allianceWarListInfoView", {index, source().getSortWarHallQueues(index)});
  step(0.2);
  const int defenders = std::stoi(text("Text_defCount"));
  // The helper is still marching and is counted among the defenders all the same.
  sendTo({388, 402}, gMapMoveLineServerType::moveLineTypeArmyHelp, 1200273);
  step(1.1);
  EXPECT_EQ(std::stoi(text("Text_defCount")), defenders + 1);
}

TEST_F(WarHallTest, ASingleArmysDetailsNameThePlaceThatItAttacks) {
  const Value index =
      source().indexOf(sendTo({379, 378}, gMapMoveLineServerType::moveLineTypeOccupy, 1200273));
  open("allianceWarListInfoView", {index, source().getSortWarHallQueues(index)});
  step(0.2);
  EXPECT_EQ(text(node("CCS_allianceWarListInfoSingle_def").at("Text_name")), "Royal Palace");
}

TEST_F(WarHallTest, AllWhoHaveTakenAPlaceTogetherDefendIt) {
  constexpr CityTile kPalace{379, 378};  // an ally's rally against this palace is still gathering
  const MarchQueue leader =
      sendTo(kPalace, gMapMoveLineServerType::moveLineTypeOccupyMass, 1200042);
  // The handle is const, so the status is set through a copy. The copy shares its data with the
  // march, and the change reaches the realm.
  MarchQueue(leader).status(gMapMoveLineStatusType::moveLineStatusTypeWorking);
  // The members belong to the leader through the massId. Together with the leader they make the
  // three defenders expected below.
  for (long long uid : {1200273, 1200747})
    sendTo(kPalace, gMapMoveLineServerType::moveLineTypeMassSlave, uid).massId(leader.id());
  const MarchQueue enemy = sendTo(kPalace, gMapMoveLineServerType::moveLineTypeOccupyMass, 1202406);
  // Makes the attack one on alliance 3100, the player's own, so that it is listed under defence.
  enemy.to().set("aid", 3100);
  open("allianceWarView");
  step(0.2);
  tap("Button_def");
  step(0.2);
  EXPECT_EQ(text(beside("Royal Palace", "Text_ownMember")), "3");
  // Rally 601 was called against the same palace while it was empty. Its defenders have to be
  // found from who holds the palace now, not from what the rally noted then.
  EXPECT_EQ(source().getMassQueuesDefender(march(601), leader.getFromAid()).count(), 3)
      << "nobody held it when that rally was called";
}

TEST_F(WarHallTest, APlayerWhoHoldsAPlaceStaysThereWhenTheHelpersAreSentHome) {
  constexpr CityTile kPalace{379, 378};
  MarchQueue own = sendTo(kPalace, gMapMoveLineServerType::moveLineTypeOccupyMass, 1200042);
  MarchQueue ally = sendTo(kPalace, gMapMoveLineServerType::moveLineTypeMassSlave, 1200273);
  // Both armies have arrived and hold the palace together. The player leads, and the ally is bound
  // to that army by its massId.
  for (MarchQueue* army : {&own, &ally})
    army->status(gMapMoveLineStatusType::moveLineStatusTypeWorking);
  ally.massId(own.id());
  sendTo(kPalace, gMapMoveLineServerType::moveLineTypeOccupyMass, 1202406).to().set("aid", 3100);
  open("allianceWarView");
  step(0.2);
  tap("Button_def");
  step(0.2);
  // This button sends the helpers home. It may not touch the player's own army, although that one
  // stands among the defenders in the same row.
  tap(beside("Royal Palace", "Button_close"));
  tap("Button_yes");
  step(3.1);
  EXPECT_TRUE(ally.isReturning());
  EXPECT_TRUE(own.isWorking());
  EXPECT_EQ(text(beside("Royal Palace", "Text_ownMember")), "1") << "nobody is left to send home";
}

// Only the leader of a rally can invite others. A player who guards a building alone leads no
// rally, and is told that their troops take part already.
TEST_F(WarHallTest, APlayerWhoGuardsABuildingAloneTakesPartInItsDefence) {
  constexpr CityTile kFlag{402, 410};
  // The army is working, so it stands at the flag already, with no rally around it. The enemy's
  // rally below is what puts the flag on the defence tab.
  sendTo(kFlag, gMapMoveLineServerType::moveLineTypeGuardAllianceBuild, 1200042)
      .status(gMapMoveLineStatusType::moveLineStatusTypeWorking);
  sendTo(kFlag, gMapMoveLineServerType::moveLineTypeMassAllianceBuild, 1202406);
  open("allianceWarView");
  step(0.2);
  tap("Button_def");
  step(0.2);
  tap(beside("[HBL] Flag", "Image_join"));
  EXPECT_TRUE(reads("Your troops take part in this already."));
}

// If a finished rally opened, it would show armies that march home as arriving.
TEST_F(WarHallTest, ARallyThatIsOverDoesNotOpenFromTheList) {
  // The round in which the rallies go on shows that a tap on these names does open a screen.
  // Without it, an empty result in the other round could also mean that the tap had hit nothing.
  for (const bool isOver : {false, true})
    for (const char* lord : {"[HBL] Der Müller", "[KZR] La Condesa"}) {
      begin();
      open("allianceWarView");
      step(0.2);
      tap("Button_def");
      step(2.1);
      // Only the first march that turns back makes the list rebuild itself at once. So the other
      // marches are still listed.
      if (isOver)
        for (int id : {705, 511, 518}) marches::turnBack(march(id));
      // Kept short, so that the rows of the finished rallies are still there to be tapped.
      step(0.2);
      forget();
      tap(lord);
      EXPECT_EQ(opened().empty(), isOver) << lord;
    }
}

// The list moves up while the player reads the question.
TEST_F(WarHallTest, APlayerJoinsTheRallyThatTheQuestionWasAbout) {
  open("allianceWarView");
  step(0.2);
  tap("Button_activity");
  tap(beside("Lv. 16 Iron Boar", "Image_join"));
  // Rally 501 ends while the question about 603 is open, and the rows below it move up. The answer
  // must go to the rally of the question, not to whichever row now has its place.
  marches::turnBack(march(501));
  step(3.1);
  tap("Button_yes");  // joins although this boss has no more rewards for the player
  ASSERT_EQ(opened("worldDispatchArmyView").size(), 1u);
  const Args order = opened("worldDispatchArmyView")[0];
  EXPECT_EQ(order[0]["otherData"]["massId"], 603);
  EXPECT_EQ(order[0]["maxCount"], march(603).maxMassNum().value_or(0));
  // The second argument is the time left until the rally sets out, and it has to be that of the
  // same rally.
  EXPECT_EQ(order[1], march(603).getStatusRemainTime());

  const MarchQueue first = gather(), second = gather();
  // A member who has arrived makes the second rally "2/5", which is how its row is told from the
  // first one's below.
  join(second, 1200273, true);
  open("allianceWarView");
  step(0.2);
  tap("Button_activity");
  tap(beside("2/5", "Button_close"));
  // The first rally ends while the player is asked about the second. The second must then be the
  // one that is disbanded.
  marches::turnBack(first);
  step(3.1);
  tap("Button_yes");
  step(0.5);
  EXPECT_TRUE(second.isReturning());
}

// What happens next is at the top of each list.
TEST_F(WarHallTest, EachTabOpensAtItsTop) {
  open("allianceWarView");
  step(0.2);
  ScrollView& list = dynamic_cast<ScrollView&>(node("Top_Size_ScrollView_war"));
  // Scrolls the attacks down, so that a position carried over to the next tab would show.
  drag(list, {0, 500});
  step(1);
  tap("Button_def");
  step(0.2);
  // Positions count from the bottom. A list of 870 in a frame of 700 shows its top at -170, and
  // its end at 0.
  EXPECT_EQ(list.innerPosition().y, list.height() - list.innerSize().height);
}

// If the tabs kept the marches of an alliance that the player has left, they would show them as
// empty rows.
TEST_F(WarHallTest, APlayerWhoHasLeftTheAllianceSeesItsMarchesOnNoTab) {
  open("allianceWarView");
  step(0.2);
  module<realmWorld>().leave(module<realmWorld>().own());
  step(3);
  // The attacks were open when the player left, so they come last. In this way each tap really
  // switches to another tab.
  for (const char* tab : {"Button_def", "Button_activity", "Button_atk"}) {
    tap(tab);
    step(0.2);
    EXPECT_TRUE(reads("All is quiet here.")) << tab;
  }
}

// A castle's picture is wider than the card that shows it.
TEST_F(WarHallTest, TheTargetIsSeenWhole) {
  open("allianceWarView");
  step(0.2);
  const Node& frame = beside("Paco el Alto", "Panel_cut");
  // The castle is the last child of the frame. The 0.1 allowed below is for rounding when the
  // picture is scaled.
  const Rect room = frame.worldBox(), castle = frame.children().back()->worldBox();
  EXPECT_GE(castle.x, room.x - 0.1);
  EXPECT_LE(castle.right(), room.right() + 0.1);
  EXPECT_LE(castle.top(), room.top() + 0.1);
}

// A larger picture would cover the battery's coordinates.
TEST_F(WarHallTest, ABatterysPictureStaysInItsFrame) {
  sendTo({373, 386}, gMapMoveLineServerType::moveLineTypeOccupy, 1200273);
  open("allianceWarView");
  dynamic_cast<ScrollView&>(node("Top_Size_ScrollView_war")).jumpToBottom();
  step(0.2);
  const Node& battery = beside("Royal Battery", "Image_leftHead");
  EXPECT_LT(battery.worldBox().right(), beside("Royal Battery", "Text_leftPos").worldBox().x);
}

TEST_F(WarHallTest, ATapOnTheHeadsOpensTheRally) {
  open("allianceWarView");
  step(0.2);
  forget();
  tap(beside("Paco el Alto", "ScrollView_head"));
  EXPECT_EQ(opened("allianceWarRallyView").size(), 1u);
}

TEST_F(WarHallTest, ALeaderDisbandsOnlyWhatStillGathers) {
  const double before = lancers();
  const MarchQueue rally = gather();
  // One member has arrived and the other is still on the way, because the screen offers different
  // things for them: sending home the first, speeding up the second.
  const MarchQueue haruka = join(rally, 1200273, true), aldo = join(rally, 1200747, false);
  step(0.1);
  open("allianceWarRallyView", {rally.id(), rally});
  step(0.2);
  tap(beside("Nonno Aldo", "Button_speedUp"));
  ASSERT_EQ(opened("speedUpReCallBuyView").size(), 1u);
  // The item must go to the ally's own march, not to the rally that the screen is about.
  EXPECT_EQ(opened("speedUpReCallBuyView")[0][1]["troopsID"], aldo.id());
  tap("Button_close");
  step(0.5);
  tap("Haruka");
  step(0.2);
  tap("Button_repatriate");
  step(0.2);
  EXPECT_TRUE(haruka.isReturning());
  EXPECT_FALSE(aldo.isReturning() || rally.isReturning()) << "only he was sent home";
  tap("Disband");
  // The rally sets out while the question is open. The confirmation must be refused with a notice,
  // and the rally must go on.
  MarchQueue(rally).status(gMapMoveLineStatusType::moveLineStatusTypeMoving);
  tap("Confirm");
  EXPECT_TRUE(reads("The rally has set out."));
  EXPECT_TRUE(source().isHasWarHallQueues(rally.id()));
  // Puts the rally back to gathering, so that the same two taps now do disband it.
  MarchQueue(rally).status(gMapMoveLineStatusType::moveLineStatusTypeRally);
  tap("Disband");
  tap("Confirm");
  step(2.1);
  EXPECT_FALSE(source().isHasWarHallQueues(rally.id()));
  EXPECT_TRUE(aldo.isReturning());
  // The 100 lancers of the rally are back in the city, neither lost nor counted twice.
  EXPECT_EQ(lancers(), before);
}

// A player who gets no answer disbands the rally a second time.
TEST_F(WarHallTest, ARallyThatIsDisbandedIsntSaidToHaveSetOut) {
  // Has to happen before the answers are slowed down, since gather() reads the new march right
  // after its order.
  gather();
  open("allianceWarView");
  step(0.2);
  tap("Button_activity");
  step(0.5);
  const InGame game(*this);
  // The first "yes" is given at 0.6 seconds and answered at 2.6. The second question opens at 1.2,
  // while the client still believes that the rally gathers, and is confirmed at 3.2. By then the
  // rally is known to be over, and the notice has to say so.
  replies({.seconds = 2});
  for (int i = 0; i < 2; ++i) {
    tap(beside("[HBL] Aylin", "Button_close"));
    step(i ? 2 : 0.6);
    tap("Button_yes");
    step(0.6);
  }
  EXPECT_TRUE(reads("This rally is over."));
}

// An item that is used after the army has arrived would speed up its way home.
TEST_F(WarHallTest, ItemsHurryAnArmyOnlyUntilItIsThere) {
  const MarchQueue rally = gather(), ally = join(rally, 1200273, false);
  module<kingdomMapCtrl>().dispatch({.queueType = gMapMoveLineServerType::moveLineTypeAttackLord,
                                     .toPoint = {404, 381},
                                     .army = Table::list({Table{{"id", 505}, {"num", 100}}})});
  // The first is the player's own attack, the second an ally on the way to the player's rally.
  // Both can be sped up from the same screen.
  for (const MarchQueue& army : {newestMarch(), ally}) {
    open("speedUpReCallBuyView", {gItemType::MARCH_SPEED_UP, Table{{"troopsID", army.id()}}});
    step(2);
    ASSERT_TRUE(isShown("Button_use")) << army.id();
    // The army arrives while the screen is open, so the screen has to take back its offer by
    // itself.
    clock_.step(army.getStatusRemainTime() + 1);
    step(1.5);
    EXPECT_FALSE(isShown("Button_use")) << army.id();
  }
}

TEST_F(WarHallTest, AnItemThatComesTooLateForAnArmyDoesntHurryItHome) {
  constexpr int kSpeedUp = 300701;
  playerGoods::gain(kSpeedUp, 1);
  // Counted after the gain and before the use, so an equal number at the end means that the item
  // wasn't spent.
  const double before = playerGoods::count(kSpeedUp);
  module<kingdomMapCtrl>().dispatch({.queueType = gMapMoveLineServerType::moveLineTypeAttackLord,
                                     .toPoint = {404, 381},
                                     .army = Table::list({Table{{"id", 505}, {"num", 100}}})});
  const MarchQueue army = newestMarch();
  // The army has one second left and the answer takes four, so the army arrives while the request
  // is under way.
  clock_.step(army.getStatusRemainTime() - 1);
  const InGame game(*this);
  replies({.seconds = 4});
  module<backpackCtrl>().reqUseItem(kSpeedUp, 1, Table{{"troopsID", army.id()}});
  step(5);
  EXPECT_TRUE(army.isReturning());
  EXPECT_EQ(playerGoods::count(kSpeedUp), before);
}

TEST_F(WarHallTest, TwoQuickTapsSendOneMemberHome) {
  const MarchQueue rally = gather();
  const MarchQueue haruka = join(rally, 1200273, true), aldo = join(rally, 1200747, true);
  open("allianceWarRallyView", {rally.id(), rally});
  step(0.2);
  // Unfolds both rows, so that each shows its own button to send the member home.
  for (const char* member : {"Nonno Aldo", "Haruka"}) {
    tap(member);
    step(0.5);
  }
  const auto tapTwice = [&](const char* member) {
    const Node& send = beside(member, "Button_repatriate");
    // The point is worked out once, before the first tap. The second tap goes to the same spot on
    // the screen even if the rows have moved and something else is there by then: another member's
    // button, or the free place.
    const Point at = send.toWorld({send.width() / 2, send.height() / 2});
    tapAt(at);
    step(0.3);
    tapAt(at);
    step(0.5);
  };
  tapTwice("Haruka");
  EXPECT_TRUE(haruka.isReturning());
  EXPECT_FALSE(aldo.isReturning());
  tapTwice("Nonno Aldo");
  EXPECT_TRUE(aldo.isReturning());
  EXPECT_FALSE(reads("You have joined this rally already.")) << "of the free place in his stead";
}

TEST_F(WarHallTest, TheHistoryUnfoldsWhatCanBeDoneWithAPlayer) {
  begin({.edition = "zym"});
  open("allianceWarHistory");
  step(1);
  EXPECT_FALSE(isShown("CCS_rankingsTouchSingle_node"));
  tap(beside("(WLD)Norah Quill", "btnEnemy"));
  step(0.2);
  EXPECT_TRUE(isShown("CCS_rankingsTouchSingle_node"));
  tap(beside("(WLD)Norah Quill", "btnEnemy"));
  EXPECT_FALSE(isShown("CCS_rankingsTouchSingle_node"));
  // A row that is only partly visible scrolls into view.
  ScrollView& list = dynamic_cast<ScrollView&>(node("Size_ScrollView_history"));
  Node& row = *node("btnEnemy").parent();
  // Shifts the list by 60, so that the row is partly outside the frame. Unfolding it must bring it
  // back; the 1 allowed below is for rounding.
  list.setInnerPosition({0, list.innerPosition().y + 60});
  tap(*row.find("btnEnemy"));
  step(0.2);
  EXPECT_LE(row.worldBox().top(), list.worldBox().top() + 1);
}

// The new battle pushes older ones onto the next page.
TEST_F(WarHallTest, ABattleStandsOnceInTheHistoryWhenAnotherIsFoughtMeanwhile) {
  open("allianceWarHistory");
  step(1);
  // Entry 20 is kept as the one to look for. The new battle makes it entry 21, so the following
  // page would bring it a second time.
  const Table battles = module<allianceLog>().getBattles();
  const std::string last = "(HBL)\n" + battles[20]["atk"]["nname"].text();
  allianceNews::addBattle(battles[1].table());
  ScrollView& list = dynamic_cast<ScrollView&>(node("Size_ScrollView_history"));
  // Position zero is the end of the list. Dragging on from there asks for the next page.
  list.setInnerPosition({});
  const double before = list.innerSize().height;
  drag(list, {0, 300});
  step(1);
  // Ensures that the next page has really come. Without it the battle would stand there once in
  // any case.
  EXPECT_GT(list.innerSize().height, before);
  EXPECT_EQ(std::ranges::count(texts(), last), 1) << last;
}

TEST_F(WarHallTest, AnAlliancesBuildingInTheHistoryLeadsToTheAlliance) {
  // The answer to the screen's own request is lost, so nothing but the made-up history sent below
  // fills the list.
  replies({.isLost = true});
  open("allianceWarHistory");
  replies({});
  const auto own = module<lordInfoCtrl>().getBaseInfo();
  // A source kingdom of 0 means that there is none, and the partition takes its place.
  const int kingdom = own.sourceKid() ? own.sourceKid() : own.partition();
  // The defender has the uid 0, so there is no player behind it. A tap can therefore lead only to
  // alliance 3106, which owns the flag.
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
  const MarchQueue rally = gatherAndInvite();
  EXPECT_FALSE(reads("Mister Plum")) << "who has only applied can't come";
  tap("Button_Invite");
  EXPECT_TRUE(reads("Choose at least one member."));
  tap("DonRamiro");
  // The rally sets out after the list was opened and a member chosen, so the invitation comes too
  // late and must be refused.
  MarchQueue(rally).status(gMapMoveLineStatusType::moveLineStatusTypeMoving);
  tap("Button_Invite");
  step(0.2);
  EXPECT_TRUE(reads("The rally has set out."));
  // Returns the rally to gathering. The list is then opened anew, and the same invitation goes
  // through.
  MarchQueue(rally).status(gMapMoveLineStatusType::moveLineStatusTypeRally);
  step(0.5);
  tap("Button_visit");
  step(1);
  tap("DonRamiro");
  tap("Button_Invite");
  step(0.2);
  EXPECT_EQ(sent("MESSAGE_ALLIANCE_WAR_INVITE_TIME").size(), 1u);
  // The time of the invitation is kept for each rally by its id. It is what holds back a second
  // round of invitations so soon.
  EXPECT_GT(module<memberMgr>().getOwnMember().minfo().inviteMassTime().byId(rally.id()).num(), 0);
  step(0.5);
  forget();
  tap("Button_visit");
  EXPECT_EQ(opened(), "") << "not again so soon";
}

TEST_F(WarHallTest, TheFilterStoresWarLevelsAndKeepsOneCondition) {
  module<allianceWarSettingCtrl>().updateSetting(
      Table{{"single", true}, {"level", true}, {"levelNum", 45}, {"powerNum", 250000}});
  open("allianceWarSettingView", {});
  step(0.2);
  tap("CheckBox_level");
  EXPECT_TRUE(reads("One of the two conditions must stay on."));
  tap("Button_setting");
  EXPECT_EQ(module<allianceWarSettingCtrl>().getFilerLevel(), 40);
  EXPECT_TRUE(module<allianceWarSettingCtrl>().isFilerLevel());
  EXPECT_EQ(module<allianceWarSettingCtrl>().getFilerPower(), 250000);
}

// The field shows the power with thousands separators, which are longer than one byte in some
// languages. The client must still read the right number.
TEST_F(WarHallTest, APlayerWhoOnlyTapsTheFiltersPowerDoesNotChangeIt) {
  constexpr double kPower = 25000000;
  for (const char* language : {"en", "ru"}) {
    begin({.language = language});
    module<allianceWarSettingCtrl>().updateSetting(
        Table{{"single", true}, {"power", true}, {"powerNum", kPower}});
    open("allianceWarSettingView", {});
    step(0.2);
    TextField& field = static_cast<TextField&>(node("editbox_power"));
    tap(field);
    // The keyboard closes with nothing typed, so the field has to read its own formatted text back
    // into the number.
    field.closeKeyboard();
    tap("Button_setting");
    EXPECT_EQ(module<allianceWarSettingCtrl>().getFilerPower(), kPower) << language;
  }
}

TEST_F(WarHallTest, FilteredRalliesAreNotCounted) {
  open("allianceWarView");
  step(0.2);
  EXPECT_TRUE(node("Button_activity").at("Sprite_green").isVisible());
  // The level is set so high that the rallies on this tab fall below it, and the green mark with
  // their count must go.
  module<allianceWarSettingCtrl>().updateSetting(
      Table{{"single", true}, {"mass", true}, {"level", true}, {"levelNum", 130}});
  step(0.2);
  EXPECT_FALSE(node("Button_activity").at("Sprite_green").isVisible());
  EXPECT_EQ(text(node("Button_atk").at("Text_green")), "1")
      << "who fights at a building stays above the others";
}

TEST_F(WarHallTest, AStrongLordIsntSetAsideBesideAWeakOne) {
  module<allianceWarSettingCtrl>().updateSetting(
      Table{{"single", true}, {"level", true}, {"levelNum", 10}});
  const int all = source().getWarHallAttackCount();
  // Marches 516 and 517 share one entry. In the first round only 516 is below level 10, and the
  // entry stays. In the second both have castle level 9, so the entry is filtered and the count
  // falls by one.
  for (const bool isSecondWeak : {false, true}) {
    march(isSecondWeak ? 517 : 516).from().set("castleLv", 9);
    EXPECT_EQ(source().getWarHallData(source().indexOf(march(516))).isFilter(), isSecondWeak);
    EXPECT_EQ(source().getWarHallAttackCount(), all - isSecondWeak);
  }
  march(516).uid(ownUid());  // the player's own march is never filtered out
  EXPECT_FALSE(source().getWarHallData(source().indexOf(march(516))).isFilter());
}

TEST_F(WarHallTest, AnInvitationSlidesInAndLeadsToTheRally) {
  for (const bool isTaken : {false, true}) {
    open("allianceWarJijieTip");
    step(1);
    EXPECT_TRUE(reads("Paco el Alto"));
    forget();
    tap(isTaken ? "Button_join" : "Button_refuse");
    step(0.2);
    EXPECT_FALSE(isShown("Button_join"));
    // A refused invitation opens no rally and an accepted one opens exactly one. The refusal comes
    // first.
    ASSERT_EQ(opened("allianceWarRallyView").size(), isTaken);
  }
  EXPECT_EQ(opened("allianceWarRallyView")[0][0], 505);
}

// The invitation covers the war hall's tabs.
TEST_F(WarHallTest, ATapOnAnInvitationDoesntReachWhatItHides) {
  open("allianceWarView");
  step(0.2);
  // Measured before the invitation slides over the tab, since the tap below goes to a bare point
  // on the screen.
  const Rect tab = node("Button_def").worldBox();
  const Point below{tab.x + tab.width / 2, tab.y + tab.height / 2};
  open("allianceWarJijieTip");
  step(1);
  // The invitation must really cover that point, or the tap wouldn't test anything.
  ASSERT_TRUE(node("Image_bg").worldBox().contains(below));
  tapAt(below);
  step(0.2);
  EXPECT_TRUE(isShown("Button_join"));
  tap("Button_refuse");
  step(0.2);
  EXPECT_TRUE(reads("Royal Palace")) << "still the attacks";
}

TEST_F(WarHallTest, SectionsHoldTheirPlacesInTheList) {
  // Stands in for the screen that owns the list and counts how often it is told to delete a row.
  struct : allianceWarData::Owner {
    int deleted = 0;
    void refreshByData(int, const Ref<WarListItem>&, bool isDelete) override {
      deleted += isDelete;
    }
    void refreshSinggleByData(int, const Ref<WarListItem>&) override {}
  } owner;
  allianceWarData list(&owner, 1, 700);
  // An empty list is as high as the frame, 700, and not 0.
  EXPECT_EQ(list.getScrollMaxHeight().all, 700);
  EXPECT_FALSE(list.isHasQueue());
  // Makes an entry without marches, since the heights depend just on whether it is a rally and
  // whether it is filtered.
  auto entry = [](bool isMass, bool isFilter) {
    WarHallEntry e;
    e.queues(List<MarchQueue>());
    e.isMass(isMass);
    e.isFilter(isFilter);
    return e;
  };
  list.dataLinkAdd("single", entry(false, false));
  list.dataLinkAdd("weak", entry(false, true));
  list.dataLinkAdd("rally", entry(true, false));
  // The rally's row is 340 high, each march's 240, and the header above the weak march 50.
  EXPECT_EQ(list.getScrollMaxHeight().all, 870);
  EXPECT_EQ(list.getScrollMaxHeight().filtered, 290);
  // A position is the row's upper edge, counted from the bottom. The rally comes first at 870,
  // though it was added last. The single march follows at 870 - 340 = 530, and the weak one at 530
  // - 240 - 50 = 240, below the header.
  EXPECT_EQ(list.getQueuePosByID("rally"), 870);
  EXPECT_EQ(list.getQueuePosByID("single"), 530);
  EXPECT_EQ(list.getQueuePosByID("weak"), 240);
  // The owner is told of the deletion even for a key that the list doesn't hold.
  list.dataLinkDelete("unknown");
  EXPECT_EQ(owner.deleted, 1);
}
