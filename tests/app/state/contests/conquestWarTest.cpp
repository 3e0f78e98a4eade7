// What the conquest war brings, also to players who weren't there.
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/buffDef.h"
#include "app/constdef/world/conquestWarDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/game/alliance/allianceHome/allianceLogList.h"
#include "app/realm/items/buffs.h"
#include "app/realm/shared/goods.h"
#include "app/realm/world/raiders.h"
#include "app/state/activities/romeActivityCtrl.h"
#include "app/state/alliance/allianceLog.h"
#include "app/state/alliance/allianceRelationCtrl.h"
#include "app/state/base/playerDeeds.h"
#include "app/state/base/records.h"
#include "app/state/battles/mailMgr.h"
#include "app/state/chat/mailFunctions.h"
#include "app/state/contests/conquestWarCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/schedule/activityShowCtrl.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "app/state/world/worldMapDefine.h"
#include "clientTest.h"

namespace {

// Both are in seconds. A war set to PREPARE begins to be fought after kDay and reaches FINISH
// after kDay + kFighting, which is 100800 seconds.
constexpr double kDay = 86400, kFighting = 4 * 3600;

// Tests bring the war to a phase with setState() or by letting time pass, and then look at goods,
// mails and the stage message. A march must have arrived before its effect can be checked.
class ConquestWar : public ClientTest {
 protected:
  void SetUp() override {
    ClientTest::SetUp();
    step(1.1);  // lets the realm's clock tick
  }
  // Moves the clock in one jump, so whatever falls due in between must be settled afterwards, as
  // for a player who was away. The step lets the realm notice the new time, also for pass(0).
  void pass(double seconds) {
    clock_.step(seconds);
    step(1.1);
  }
  conquestWarCtrl& war() { return module<conquestWarCtrl>(); }
  // Finds the first object of this type in the opposing kingdom. There must be an opponent,
  // because matchKid() is dereferenced. An empty object comes back if the kingdom has none of the
  // type.
  MapObject enemys(int objType) {
    for (const MapObject& object : module<realmMap>().objects(*war().matchKid()))
      if (object.objType() == objType) return object;
    return {};
  }
  // Sends out soldiers, and returns their march if it sets out.
  static std::optional<MarchQueue> send(int queueType, const MapObject& target, int soldiers) {
    constexpr int kSoldiers = 404;
    playerGoods::gain(kSoldiers, soldiers);
    kingdomMapCtrl& map = module<kingdomMapCtrl>();
    const int before = map.getDispatchQueueCount();
    // Own and enemy palaces share their coordinates, so a target abroad must also be named by its
    // id. The id is left out if it carries no kingdom.
    map.dispatch({.queueType = queueType,
                  .toPoint = {target.x(), target.y()},
                  .farTarget = kingdomMapUtil::gSplitId(target.id()).kingdom ? target.id() : "",
                  .army = Table::list({Table{{"id", kSoldiers}, {"num", soldiers}}})});
    // A refused march shows in a count that stays the same.
    if (map.getDispatchQueueCount() == before) return {};
    // Lists count from 1, so the new number of marches is also the index of the latest: with three
    // under way, it is entry 3.
    return map.getMapEventList()[map.getDispatchQueueCount()];
  }
  // Returns the number of mails that report the reward.
  static int told(std::string_view reward) {
    // Only the beginning is compared, so "Personal" finds both the mails on personal stages and
    // those on personal rewards.
    int count = 0;
    for (const Mail& mail : module<mailMgr>().getMails())
      count += mailFunctions::getTold(mail.property().data()["content"]).starts_with(reward);
    return count;
  }
  Table stages() {
    // The answer comes as a message, which needs a step to arrive. Earlier calls in a test leave
    // their messages behind, so the last one is the current one.
    war().reqGetConquestWarStageInfo();
    step(0.1);
    return sent("MESSAGE_SERVER_EVENTCENTER_KINGDOMBATTLE_STAGE").back()["data"].table();
  }
};

TEST_F(ConquestWar, AWarSleptThroughIsPaidOnce) {
  war().setState(gConquestWarState::PREPARE);
  const double gold = playerGoods::count(gIDDef::GOLD);
  // 100860 seconds pass at once, which leads over the beginning and the end of the fighting
  // without a step in between.
  pass(kDay + kFighting + 60);
  ASSERT_EQ(war().getConquestWarState(), gConquestWarState::FINISH);
  EXPECT_GT(playerGoods::count(gIDDef::GOLD), gold);
  for (double later : {0.0, kDay}) {
    pass(later);
    EXPECT_EQ(told("Rewards of the kingdom"), 1);
    EXPECT_EQ(told("Alliance stage 1"), 1);
    EXPECT_EQ(told("Personal"), 0) << "he did nothing";
  }
}

TEST_F(ConquestWar, TheOwnPointsBeginAtNothingAndComeFromDeeds) {
  constexpr int kSpeedUp = 200102;
  war().setState(gConquestWarState::PREPARE);
  tellDeed(PlayerDeed::GatherFood, 9e6);
  pass(kDay + 1);
  EXPECT_EQ(stages()["personScore"].num(), 0);
  const double owned = playerGoods::count(kSpeedUp);
  // 1e5 food makes 100 points, while the 9e6 gathered before the fighting made none. That reaches
  // the first stage, whose goods arrive without being claimed.
  tellDeed(PlayerDeed::GatherFood, 1e5);
  pass(3);
  const Table reached = stages();
  EXPECT_EQ(reached["personScore"], 100);
  EXPECT_EQ(reached["personStageInfo"]["1"]["receiveStatus"], gPersonReceiveStatus::HAVE_RECEIVED);
  EXPECT_EQ(playerGoods::count(kSpeedUp), owned + 2);
}

TEST_F(ConquestWar, AFewPointsAreEnoughForAPlaceAndItsReward) {
  war().setState(gConquestWarState::PREPARE);
  // Lets the current state run out by the clock instead of setting the next one. Its end is put 10
  // seconds ahead and then reached.
  const auto endState = [this] {
    records("conquestWar").set("stateEndTime", serviceFunctions::systemTime() + 10);
    pass(10);
  };
  endState();
  // This is a tenth of the food that brings 100 points in the test above: too little for a stage,
  // but enough for a place.
  tellDeed(PlayerDeed::GatherFood, 1e4);
  endState();
  ASSERT_EQ(war().getConquestWarState(), gConquestWarState::FINISH);
  EXPECT_EQ(told("Personal stage"), 0);
  EXPECT_EQ(told("Personal rewards"), 1);
}

TEST_F(ConquestWar, TheScheduleKnowsWhenItIsFought) {
  int fought = 0;
  // The fighting lasts four hours, so looking every two hours cannot miss it. The two modules must
  // agree at each look, inside and outside the fighting.
  for (int hours = 0; hours < 10 * 24; hours += 2) {
    const bool isFought = war().getConquestWarState() == gConquestWarState::OPENING;
    EXPECT_EQ(module<activityShowCtrl>().isActivityOpen(gActivityTimeActivityID::KINGDOM_BATTLE),
              isFought)
        << hours;
    fought += isFought;
    pass(2 * 3600);
  }
  // Without this, the test would also pass if the war never began and both sides were false
  // throughout.
  EXPECT_GT(fought, 0);
}

TEST_F(ConquestWar, AfterAWarTheTimeRunsToTheNextOne) {
  war().setState(gConquestWarState::FINISH);
  open("eventUIShowView");
  step(0.1);
  EXPECT_TRUE(text(beside("Conquest War", "Text_time")).starts_with("Begins in 6d"));
  // After FINISH, the time left leads up to the next fighting and not just to the next state. A
  // minute before it is over the war is still in PREPARE, and then it opens.
  pass(war().getLeftTime() - 60);
  EXPECT_EQ(war().getConquestWarState(), gConquestWarState::PREPARE);
  pass(60);
  EXPECT_EQ(war().getConquestWarState(), gConquestWarState::OPENING);
}

// The player's armies earn their points between one and three hours after the test begins.
TEST_F(ConquestWar, WhatArmiesDoCountsAsOfWhenTheyDoIt) {
  // The first number is when the fighting begins. After 3600 seconds it lasts from hour 1 to hour
  // 5 and covers what the armies do. After three hours it lasts until hour 7 and comes too late
  // for them.
  for (auto [begins, isCounted] : {std::pair{3600.0, true}, {3 * 3600.0, false}}) {
    SetUp();
    cityBuffs::add(gBuffEffect::PEACE_SHIELD, kDay, 1);  // so that defending brings no points
    war().setState(gConquestWarState::PREPARE);
    records("conquestWar").set("stateEndTime", serviceFunctions::systemTime() + begins);
    // Twelve hours in one jump lead past the end of either war, so the deeds must be judged by
    // their own time and not by the war's state when the player returns.
    pass(kDay / 2);
    ASSERT_EQ(war().getConquestWarState(), gConquestWarState::FINISH);
    EXPECT_EQ(stages()["personScore"].num() > 0, isCounted);
  }
}

TEST_F(ConquestWar, APlayerWhoHoldsAStrongholdEarnsPointsByTheMinute) {
  playerGoods::gain(404, 60000);
  war().setState(gConquestWarState::OPENING);
  module<kingdomMapCtrl>().dispatch(
      {.queueType = gMapMoveLineServerType::moveLineTypeAtkNeutralBuild,
       .toPoint = {448, 446},
       .army = Table::list({Table{{"id", 404}, {"num", 60000}}})});
  const List<MarchQueue> own = module<kingdomMapCtrl>().getMapEventList();
  pass(own[own.size()].getStatusRemainTime());
  // The points for the fight are set apart first, so that the rest is for the time there. Two
  // minutes bring 5 points, 2.5 for each.
  const double fought = stages()["personScore"].num();
  EXPECT_GT(fought, 0);
  pass(120);
  EXPECT_EQ(stages()["personScore"].num(), fought + 5);
}

// The first capture in a week brings goods, and also points in the war.
TEST_F(ConquestWar, APlayerWhoTakesThePalaceAtHomeEarnsPointsForIt) {
  war().setState(gConquestWarState::PREPARE);
  pass(kDay + 1);
  const MapObject palace = *module<realmMap>().at(379, 378);
  pass(send(gMapMoveLineServerType::moveLineTypeOccupy, palace, 400000)->getStatusRemainTime() + 1);
  EXPECT_GE(stages()["personScore"].num(), 100);
}

// The raiders belong to no lord, but the war counts defeated soldiers.
TEST_F(ConquestWar, APlayerWhoDefendsTheCityAgainstRaidersEarnsPointsForThem) {
  war().setState(gConquestWarState::OPENING);
  const double before = stages()["personScore"].num();
  module<romeActivityCtrl>().setState(gAllianceRomeActivityState::RUNNING);
  for (int wave = 1; wave <= 4; ++wave) pass(300);
  EXPECT_EQ(stages()["personScore"].num(), before + 25) << "2,500 of the lowest levels";
}

// The player is away when a stronger enemy captures the palace, 40 minutes after setting out.
TEST_F(ConquestWar, WhatWasHeldCountsOnceAndUntilItIsLost) {
  constexpr int kSoldiers = 404, kStrongest = 410, kMany = 900000;
  const CityTile palace{379, 378};
  war().setState(gConquestWarState::PREPARE);
  pass(kDay + 1);
  // Ends the raids, which would also bring points.
  module<romeActivityCtrl>().setState(gAllianceRomeActivityState::FINISH);
  kingdomMapCtrl& map = module<kingdomMapCtrl>();
  for (const int num : {60000, 1000}) {
    playerGoods::gain(kSoldiers, num);
    map.dispatch({.queueType = gMapMoveLineServerType::moveLineTypeOccupy,
                  .toPoint = palace,
                  .army = Table::list({Table{{"id", kSoldiers}, {"num", num}}})});
    pass(map.getMapEventList()[map.getDispatchQueueCount()].getStatusRemainTime() + 1);
  }
  const double before = stages()["personScore"].num();
  pass(600);
  // Holding the palace brings 150 points a minute, so ten minutes make 1500. Counting each army
  // would give 3000.
  EXPECT_EQ(stages()["personScore"].num(), before + 10 * 150) << "two armies are there";

  const Member enemy = raiders::idle(module<realmWorld>().own().minfo().aid())[0];
  raiders::send(enemy, gMapMoveLineServerType::moveLineTypeOccupy, palace,
                serviceFunctions::systemTime());
  // The march gets its new army after it has set out. 900000 of the strongest soldiers meet the
  // 61000 sent above, because the checks below need the palace to fall.
  for (const Table::Entry& e : module<KingdomMapCell>().localQueueMgr.marches)
    if (MarchQueue march = e.value; march.uid() == enemy.minfo().uid())
      march.from().set("army", Table::list({Table{{"id", kStrongest}, {"num", kMany}}}));
  // The palace falls after 40 of these 60 minutes. With the ten minutes before, it was held for
  // 50, which makes at least 7500 points.
  pass(3600);
  EXPECT_NE(module<realmMap>().at(palace.x, palace.y)->aid(),
            module<realmWorld>().own().minfo().aid());
  EXPECT_GE(stages()["personScore"].num(), before + 50 * 150);
}

TEST_F(ConquestWar, ALostWarTakesNoPalaceThatIsHeld) {
  for (const bool isHeld : {false, true}) {
    SetUp();
    war().setState(gConquestWarState::PREPARE);
    pass(kDay + 1);
    if (isHeld) {
      playerGoods::gain(404, 400000);
      module<kingdomMapCtrl>().dispatch(
          {.queueType = gMapMoveLineServerType::moveLineTypeOccupy,
           .toPoint = {379, 378},
           .army = Table::list({Table{{"id", 404}, {"num", 400000}}})});
    }
    // With a goal of 9e6 the war is lost in both cases, so what becomes of the palace depends on
    // whether it is held.
    war().matchKingdomInfo().byId(*war().matchKid()).table().set("goal", 9e6);
    // This is a handle to the war's own record and not a copy: what the end of the war writes into
    // it is read below.
    Table told = war().endInfo()["mySelf"].table();
    // An older saved game may name an alliance that belongs to no kingdom.
    told.set("occupyName", "Ridge Wardens");
    pass(kFighting);
    EXPECT_FALSE(war().getIsLastBattleWin());
    // The palace is noted as taken only if the player's army did not hold it. The name of the
    // enemy palace's holder replaces the old one in both cases.
    EXPECT_EQ(told.has("beOccupy"), !isHeld);
    const long long holder = enemys(gMapObjTypeDef::mapObjTypeCastale).aid();
    EXPECT_EQ(told["occupyName"], module<realmWorld>().alliance(holder)->property().name());
  }
}

// Both palaces have the same coordinates, because each stands in the middle of its kingdom's map.
TEST_F(ConquestWar, TheWarHallTellsBothKingdomsPalacesApart) {
  constexpr int kOccupy = gMapMoveLineServerType::moveLineTypeOccupy;
  war().setState(gConquestWarState::PREPARE);
  pass(kDay + 1);
  const KingdomMapCell& hall = module<KingdomMapCell>();
  const MapObject own = *module<realmMap>().at(379, 378), far = enemys(own.objType());
  double way = 0;
  for (const MapObject& palace : {own, far})
    way = std::max(way, send(kOccupy, palace, 400000)->getStatusRemainTime());
  pass(way + 1);
  const int before = hall.getWarHallAttackCount();
  // This extra army makes the numbers differ. The far palace then has two marches on their way and
  // one army inside, so 2 and 3. The own palace has one of each, so 1 and 2.
  send(kOccupy, far, 10);
  for (const auto& [palace, armies, holders] : {std::tuple{own, 1, 2}, {far, 2, 3}}) {
    const MarchQueue march = *send(kOccupy, palace, 10);
    const Value index = hall.indexOf(march);
    open("allianceWarListInfoView", {index, hall.getSortWarHallQueues(index)});
    step(0.2);
    EXPECT_EQ(text("Text_atkCount"), std::to_string(armies));
    EXPECT_EQ(text("Text_defCount"), std::to_string(holders)) << "with those on their way";
    EXPECT_EQ(hall.getMassQueuesDefender(march, march.getAid()).count(), holders);
  }
  // Three marches are under way, but the hall counts the two palaces they go to.
  EXPECT_EQ(hall.getWarHallAttackCount(), before + 2);
}

TEST_F(ConquestWar, TheEnemysCitiesAndPalaceAreFoughtFor) {
  constexpr int kMany = 400000;
  const int enemy = *war().matchKid();
  kingdomMapCtrl& map = module<kingdomMapCtrl>();
  const MapObject city = enemys(gMapObjTypeDef::mapObjTypePlayer);
  war().setState(gConquestWarState::PREPARE);
  // Scouts may set out during the preparation, but an attack must wait for the fighting.
  EXPECT_TRUE(send(gMapMoveLineServerType::moveLineTypeScout, city, kMany));
  EXPECT_FALSE(send(gMapMoveLineServerType::moveLineTypeAttackLord, city, kMany));

  pass(kDay + 1);
  const auto raid = send(gMapMoveLineServerType::moveLineTypeAttackLord, city, kMany);
  pass(raid->getStatusRemainTime() + 1);
  const double forFallen = stages()["personScore"].num();
  EXPECT_GT(forFallen, 0);

  const MapObject palace = enemys(gMapObjTypeDef::mapObjTypeCastale);
  const auto siege = send(gMapMoveLineServerType::moveLineTypeOccupy, palace, kMany);
  pass(siege->getStatusRemainTime() + 1);
  EXPECT_TRUE(siege->isWorking());
  EXPECT_EQ(map.getBuild(*module<realmMap>().object(palace.id()))["captainerId"], siege->uid())
      << "he leads its defence";
  // The same coordinates exist in the own kingdom. A capture abroad must change neither the holder
  // nor the garrison there.
  EXPECT_NE(module<realmMap>().at(palace.x(), palace.y())->aid(), siege->getFromAid())
      << "the own kingdom's is another one";
  EXPECT_TRUE(map.garrison(palace.x(), palace.y()).table.isEmpty());
  pass(600);
  // The sum is 100 + 600 + 1500 = 2200 points on top of those for the first attack.
  EXPECT_GE(stages()["personScore"].num(), forFallen + 100 + 15000 * 0.04 + 10 * 150)
      << "for the attack, its guards and the time there";

  raiders::send(raiders::idle(0, enemy)[0], gMapMoveLineServerType::moveLineTypeOccupy,
                {palace.x(), palace.y()}, serviceFunctions::systemTime(), palace.id());
  bool isWarned = false;
  for (const Table::Entry& e : map.kingdomMapCell.localWatchTowerQueueMgr.getAllWatchTowerQueue())
    isWarned |= MarchQueue(e.value).farKingdom() == enemy;
  EXPECT_TRUE(isWarned) << "they want it back";

  // Ten seconds of the war remain, so the attack below still sets out but arrives when it is over.
  pass(war().getLeftTime() - 10);
  // Opening the news of the palace moves the map to its place. The coordinates fit both kingdoms,
  // so the check has to look at the kingdom.
  for (const AllianceLogGroup day : module<allianceLog>().getLogList())
    for (const AllianceLogRecord news : day.data())
      if (news.data()["pos"]["x"] == palace.x()) openAllianceLog(news);
  EXPECT_EQ(worldMapDefine::currentMapKindomID, enemy) << "the log leads to what was attacked";
  EXPECT_TRUE(send(gMapMoveLineServerType::moveLineTypeAttackLord, city, kMany));
  pass(600);
  EXPECT_EQ(told("Your army came too late"), 1);
  EXPECT_TRUE(siege->isReturning());
  EXPECT_EQ(war().endInfo()["enemy"]["occupyName"],
            module<realmWorld>().alliance(siege->getFromAid())->property().name());
  EXPECT_NE(enemys(gMapObjTypeDef::mapObjTypeCastale).aid(), siege->getFromAid());
}

TEST_F(ConquestWar, AnAllianceOfTheEnemysKingdomIsFoughtThoughItIsAnAlly) {
  war().setState(gConquestWarState::PREPARE);
  pass(kDay + 1);
  const MapObject palace = enemys(gMapObjTypeDef::mapObjTypeCastale),
                  city = enemys(gMapObjTypeDef::mapObjTypePlayer);
  // The city and the palace may belong to different alliances, so both become allies. The relation
  // is written directly into the records, and the assertion proves that it took effect.
  for (long long aid : {palace.aid(), city.aid()}) {
    records("allianceRelations")["data"]["relationMap"].table().setById(
        aid, Table{{"type", gAllianceRelationType::ALLY}});
    ASSERT_TRUE(module<allianceRelationCtrl>().isAlly(aid));
  }
  pass(send(gMapMoveLineServerType::moveLineTypeAttackLord, city, 400000)->getStatusRemainTime() +
       1);
  EXPECT_EQ(told("Your army came too late"), 0);
  EXPECT_GT(stages()["personScore"].num(), 0);
  const auto siege = send(gMapMoveLineServerType::moveLineTypeOccupy, palace, 400000);
  pass(siege->getStatusRemainTime() + 1);
  EXPECT_TRUE(siege->isWorking());
  EXPECT_FALSE(raiders::idle(siege->getFromAid().integer(), *war().matchKid()).empty())
      << "they want it back";
}

// Many lords in the other kingdom share a name, so the report also tells their alliance.
TEST_F(ConquestWar, ScoutsTellWhichLordTheyHaveSeen) {
  war().setState(gConquestWarState::PREPARE);
  const MapObject city = enemys(gMapObjTypeDef::mapObjTypePlayer);
  pass(send(gMapMoveLineServerType::moveLineTypeScout, city, 0)->getStatusRemainTime() + 1);
  open("mailView", {});
  step(0.5);
  const PlayerInfo lord = module<realmWorld>().lord(city.uid())->uinfo();
  EXPECT_TRUE(reads("Scouts report: [" + lord.allianceAbbr() + "] " + lord.nickName()));
}

}  // namespace
