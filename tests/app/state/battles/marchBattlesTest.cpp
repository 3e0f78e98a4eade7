#include <algorithm>
#include <cmath>

#include "app/common/language/i18n.h"
#include "app/common/language/language.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/chat/mailDef.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/armyDef.h"
#include "app/constdef/player/buffDef.h"
#include "app/constdef/world/kingdomDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/constdef/world/romeActivityDef.h"
#include "app/realm/battles/cityDefence.h"
#include "app/realm/items/buffs.h"
#include "app/realm/shared/goods.h"
#include "app/realm/shared/queues.h"
#include "app/realm/world/freeGround.h"
#include "app/realm/world/garrisons.h"
#include "app/realm/world/marches.h"
#include "app/realm/world/monsters.h"
#include "app/realm/world/raiders.h"
#include "app/state/activities/romeActivityCtrl.h"
#include "app/state/alliance/allianceLog.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/allianceRelationCtrl.h"
#include "app/state/alliance/permissionCtrl.h"
#include "app/state/allianceWorks/allianceGiftCtrl.h"
#include "app/state/allianceWorks/allianceLargeRes.h"
#include "app/state/allianceWorks/allianceTerritoryAPI.h"
#include "app/state/base/records.h"
#include "app/state/battles/battleRule.h"
#include "app/state/battles/mailMgr.h"
#include "app/state/chat/mailFunctions.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/armyLogic.h"
#include "app/state/city/cityBase.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/ownUid.h"
#include "app/state/schedule/activityShowCtrl.h"
#include "app/state/world/digging.h"
#include "app/state/world/huntStamina.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "app/state/world/mapObjectSize.h"
#include "app/state/world/treasureMapCtrl.h"
#include "app/state/world/worldMapDefine.h"
#include "realmTest.h"

using namespace gMapMoveLineServerType;

namespace {

class MarchBattles : public RealmTest {
 protected:
  // Sends out one of the player's armies.
  MarchQueue send(int queueType, CityTile to, int soldiers = 1500, long long rally = 0) {
    const Table army = Table::list({Table{{"id", 404}, {"num", soldiers}}});
    map().dispatch({.queueType = queueType, .toPoint = to, .army = army, .massId = rally});
    return map().getMapEventList()[map().getDispatchQueueCount()];
  }
  // Sends out another lord's army, which arrives in a minute.
  static MarchQueue sendFrom(const Member& lord, int queueType, CityTile to, int soldiers,
                             int kind = 404) {
    const Table army = Table::list({Table{{"id", kind}, {"num", soldiers}}});
    return marches::add(Table{{"queueType", queueType},
                              {"status", gMapMoveLineStatusType::moveLineStatusTypeMoving},
                              {"statusEndTime", serviceFunctions::systemTime() + 60},
                              {"moveTime", 60},
                              {"from", Table{{"army", army}}}},
                        lord.minfo().uid(), {to.x, to.y});
  }
  static long long ownAid() { return module<allianceMgr>().getOwnAid(); }
  template <class F>
  static Member someLord(F&& test) {
    for (const Member& lord : module<realmWorld>().lords())
      if (lord.minfo().uid() != module<realmWorld>().own().minfo().uid() && test(lord)) return lord;
    return {};
  }
  static CityTile cityOf(const Member& lord) {
    const auto city = module<realmMap>().city(lord.minfo().uid());
    return {city->x(), city->y()};
  }
  // Returns the newest mail that isn't a report from the arena, where others may challenge the
  // player at any time.
  static Mail newestMail() {
    const List<Mail> mails = module<mailMgr>().getMails();
    int newest = mails.size();
    while (mails[newest].property().mailType() == gMailType::ARENA_BATTLE) --newest;
    return mails[newest];
  }
  // What the newest report says about a player's soldiers of that kind; empty if there were none.
  static ReportedTroop told(const char* side, int id, PlayerId uid = ownUid()) {
    for (const ReportedTroop& troop :
         troopsOf(newestMail().property().data()["battleInfo"][side], uid))
      if (troop.battleItemId() == id) return troop;
    return {};
  }
  static double toldWounded(const char* side, int id) { return told(side, id).wounded(); }
  // The target that an army has reached too late, according to the newest mail.
  static std::string missedTarget() {
    const Value title = newestMail().property().data()["title"];
    return title["key"] == "mail_too_late" ? mailFunctions::getTold(title["name"]) : "";
  }
  // Returns the opponent's name in the newest report, read in a language that was chosen after the
  // battle.
  static std::string opponentIn(const Table& language) {
    i18n.setOriginalData(language);
    const std::string name =
        mailFunctions::getFighterName(newestMail().property().data()["playerInfo2"]["uinfo"]);
    VornDSetGameLanguage("en");
    return name;
  }
  Table newestBattle() {
    listen("MESSAGE_ALLIANCE_GET_WAR_HISTORY_SUCCESS");
    module<allianceLog>().reqBattleRecord(ownAid(), 1);
    return reply("MESSAGE_ALLIANCE_GET_WAR_HISTORY_SUCCESS")["historyList"]["msglist"][1].table();
  }
  // Removes all marches, including armies that help others.
  static void clearMap() {
    Table marches = map().kingdomMapCell.localQueueMgr.marches;
    for (const Table::Entry& march : marches.copy()) marches.set(march.key, {});
  }
  // Lets time pass until the march has finished what it is doing.
  void pass(const MarchQueue& march) { tick(march.getStatusRemainTime() + 1); }

  static kingdomMapCtrl& map() { return module<kingdomMapCtrl>(); }
  static double healthy() { return module<armyCtrl>().getArmyCount(404, gArmyOpType::normal); }
  static double wounded() { return module<armyCtrl>().getArmyCount(404, gArmyOpType::wounded); }
  static MapObject monster(int level) {
    for (const MapObject& object : module<realmMap>().objects())
      if (object.objType() == gMapObjTypeDef::mapObjTypeNpc && object.lv() == level) return object;
    return {};
  }
  // Makes all bosses weak enough for the player's few soldiers, and returns one.
  static MapObject weakBoss() {
    CityTile place;
    for (const Value& object : records("mapObjects")["objects"].table().values()) {
      if (object["type"] != gMapObjTypeDef::mapObjTypeBoss) continue;
      object.table().set("lv", 1);
      place = {object["x"].integer(), object["y"].integer()};
    }
    module<realmMap>().load();
    return *module<realmMap>().at(place.x, place.y);
  }
};

TEST_F(MarchBattles, APlayerWhoHasAnElitePalaceWinsItsPoints) {
  records("backpack").set("finds", Table());  // removes items in use that would double the spoils
  for (Building building : playerCity().getBuildList().values())
    if (building.bid() == BUILDID::ELITE_PALACE) building.lv(1);
  const MapObject prey = monster(5);
  const double before = module<armyCtrl>().getElitePoint();
  const MarchQueue march = send(moveLineTypeKillNpc, {prey.x(), prey.y()});
  pass(march);
  pass(march);
  EXPECT_EQ(module<armyCtrl>().getElitePoint(), before + 50);
}

TEST_F(MarchBattles, ABeatenMonsterIsGoneAndItsSpoilsComeHome) {
  records("backpack").set("finds", Table());  // removes items in use that would double the spoils
  const MapObject prey = monster(5);
  const double soldiers = healthy() + wounded(), food = playerGoods::count(gIDDef::FOOD);
  const double hurt = wounded();
  const int mails = module<mailMgr>().getMails().size();
  const MarchQueue march = send(moveLineTypeKillNpc, {prey.x(), prey.y()});
  pass(march);
  EXPECT_TRUE(march.isReturning());
  EXPECT_FALSE(module<realmMap>().object(prey.id()));
  EXPECT_EQ(module<mailMgr>().getMails().size(), mails + 1);
  const Table report = newestMail().property().data();
  const double kSpoils = std::floor(5000 * (1 + 5 / 8.0) * 0.7);  // high levels pay more
  EXPECT_EQ(report["spoils"][1]["num"], kSpoils);
  EXPECT_EQ(module<mailMgr>().getReplay(report["recordKey"].text())->extra()["pveType"], 1);
  const int kind = worldMapDefine::getMonsterKind(prey.objId());
  EXPECT_EQ(opponentIn({{"monster_name_" + std::to_string(kind), "Grauwolf"}}), "Grauwolf");
  pass(march);
  EXPECT_GE(playerGoods::count(gIDDef::FOOD), food + kSpoils);
  EXPECT_LT(healthy() + wounded(), soldiers) << "some have fallen";
  EXPECT_GT(wounded(), 160) << "and some are healed";
  EXPECT_EQ(wounded(), hurt + toldWounded("attackArmyInfo", 404));
}

TEST_F(MarchBattles, MonstersComeBackOnFreeGround) {
  MapObject prey = monster(5);
  for (int i = 0; i < 40; ++i) {
    const CityTile before{prey.x(), prey.y()};
    monsters::defeat(before.x, before.y);
    std::vector<MapObject> others = module<realmMap>().objects();
    prey = others.back();  // the newest monster
    others.pop_back();
    ASSERT_TRUE(freeGround::isFree({prey.x(), prey.y()}, sizeOf(prey), others))
        << prey.x() << " " << prey.y();
    EXPECT_GT(std::hypot(prey.x() - before.x, prey.y() - before.y), 6) << "it would seem unbeaten";
  }
}

TEST_F(MarchBattles, HuntsTakeStaminaOnceTheyHaveFought) {
  const auto stamina = [] { return playerGoods::count(gIDDef::STAMINA); };
  const MapObject prey = monster(3), boss = weakBoss();
  const CityTile place{prey.x(), prey.y()};
  playerGoods::gain(gIDDef::STAMINA, 30 - stamina());
  const MarchQueue first = send(moveLineTypeKillNpc, place, 600);
  EXPECT_EQ(stamina(), 25);
  map().reqBackQueueById(first.id());
  EXPECT_EQ(stamina(), 30) << "it has come back with him";

  const MarchQueue second = send(moveLineTypeKillNpc, place, 600),
                   third = send(moveLineTypeKillNpc, place, 600);
  EXPECT_EQ(stamina(), 20);
  const int armies = map().getDispatchQueueCount();
  playerGoods::gain(gIDDef::STAMINA, -1);
  send(moveLineTypeAttackLord, {boss.x(), boss.y()}, 1);
  EXPECT_EQ(map().getDispatchQueueCount(), armies) << "a boss takes 20";
  pass(third);
  ASSERT_TRUE(second.isReturning() && third.isReturning());
  EXPECT_EQ(stamina(), 24) << "one of them found nothing left to hunt";
}

TEST_F(MarchBattles, APlayerWhoseArmyComesTooLateIsTold) {
  const MapObject prey = monster(5);
  const MarchQueue first = send(moveLineTypeKillNpc, {prey.x(), prey.y()}, 700);
  const MarchQueue second = send(moveLineTypeKillNpc, {prey.x(), prey.y()}, 700);
  pass(first);
  pass(second);
  EXPECT_EQ(missedTarget(), worldMapDefine::getMonsterName(prey.objId()));
  // The player still saw the monster there when they sent the third army.
  pass(send(moveLineTypeKillNpc, {prey.x(), prey.y()}, 700));
  EXPECT_EQ(missedTarget(), i18n("map_place", {{"x", prey.x()}, {"y", prey.y()}}));

  const Member leader = someLord([](const Member& lord) { return lord.minfo().aid() == ownAid(); });
  const MapObject boss = weakBoss();
  MarchQueue rally = sendFrom(leader, moveLineTypeMassBoss, {boss.x(), boss.y()}, 900);
  rally.status(gMapMoveLineStatusType::moveLineStatusTypeRally);
  const MarchQueue straggler = send(moveLineTypeMassSlave, cityOf(leader), 100, rally.id());
  rally.statusEndTime(straggler.statusEndTime() - 1);
  pass(rally);
  EXPECT_TRUE(straggler.isReturning());
  EXPECT_EQ(missedTarget(), i18n(worldMapDefine::getWorldBossName(boss.objId())));
}

TEST_F(MarchBattles, SoldiersWhoAttackTooStrongAMonsterBringNothingHome) {
  const MapObject prey = monster(28);
  const double wood = playerGoods::count(gIDDef::WOOD);
  const MarchQueue march = send(moveLineTypeKillNpc, {prey.x(), prey.y()});
  pass(march);
  EXPECT_TRUE(module<realmMap>().object(prey.id()));
  EXPECT_EQ(march.totalNum(), 0);
  pass(march);
  EXPECT_LT(playerGoods::count(gIDDef::WOOD), wood + 28000);
}

TEST_F(MarchBattles, AStrongholdIsTakenInItsWarAndHeld) {
  constexpr CityTile kAtWar{448, 446}, kProtected{348, 432};
  const auto holder = [](CityTile place) { return module<realmMap>().at(place.x, place.y)->aid(); };
  const long long before = holder(kAtWar);
  const MarchQueue weak = send(moveLineTypeAtkNeutralBuild, kAtWar, 100);
  pass(weak);
  EXPECT_TRUE(weak.isReturning());
  EXPECT_EQ(holder(kAtWar), before);
  const MarchQueue early = send(moveLineTypeAtkNeutralBuild, kProtected, 100);
  pass(early);
  EXPECT_TRUE(early.isReturning());
  EXPECT_EQ(missedTarget(), worldMapDefine::getNeutralBuildingName(
                                module<realmMap>().at(kProtected.x, kProtected.y)->objId()));

  playerGoods::gain(404, 60000);
  const double bonus = module<allianceLargeRes>().getLandBuff(25);
  const MarchQueue strong = send(moveLineTypeAtkNeutralBuild, kAtWar, 60000);
  pass(strong);
  EXPECT_TRUE(strong.isWorking());
  EXPECT_EQ(holder(kAtWar), ownAid());
  EXPECT_EQ(module<allianceLargeRes>().getLandBuff(25), bonus + 30);
  module<allianceMgr>().reqQuitAlliance();
  tick(2);
  EXPECT_TRUE(strong.isReturning()) << "he leaves it to his alliance";
}

TEST_F(MarchBattles, APlayerWhoLeavesATakenStrongholdLeavesTheAlliesThere) {
  constexpr CityTile kAtWar{448, 446};
  playerGoods::gain(404, 60000);
  map().dispatch({.queueType = moveLineTypeMassNeutralBuild,
                  .toPoint = kAtWar,
                  .army = Table::list({Table{{"id", 404}, {"num", 40000}}}),
                  .rallyTime = 900});
  const MarchQueue rally = map().getMapEventList()[map().getDispatchQueueCount()];
  tick(900);
  pass(rally);
  ASSERT_TRUE(rally.isWorking());
  const int holders = map().garrison(kAtWar.x, kAtWar.y).size();
  EXPECT_GT(holders, 1);
  map().reqBackQueueById(rally.id());
  EXPECT_EQ(map().garrison(kAtWar.x, kAtWar.y).size(), holders - 1);

  const KingdomMapCell& hall = map().kingdomMapCell;
  const MarchQueue help = *hall.localQueueMgr.getQueue(613);  // an ally's rally for the same place
  const MarchQueue ally = map().garrison(kAtWar.x, kAtWar.y)[2];
  ASSERT_TRUE(help.isTargetCapture());
  map().reqChangeBuildCaptain(ally.uid(), kAtWar.x, kAtWar.y);
  EXPECT_EQ(hall.getWorkingCaptainQueue(help)->uid(), ally.uid());
  pass(help);
  pass(help);
  EXPECT_TRUE(help.isWorking());
  tick(3700);
  EXPECT_FALSE(ally.isWorking() || help.isWorking()) << "they are free for the next rally";
}

// The player may hold the stronghold for days. A player in a rally can neither enter a battle nor
// leave the alliance.
TEST_F(MarchBattles, APlayerWhoHoldsAStrongholdAfterARallyIsInNoRally) {
  clearMap();
  playerGoods::gain(404, 60000);
  map().dispatch({.queueType = moveLineTypeMassNeutralBuild,
                  .toPoint = {448, 446},
                  .army = Table::list({Table{{"id", 404}, {"num", 60000}}}),
                  .rallyTime = 900});
  const MarchQueue rally = map().getMapEventList()[1];
  tick(900);
  EXPECT_TRUE(map().isHasMassQueue());
  pass(rally);
  ASSERT_TRUE(rally.isWorking());
  EXPECT_FALSE(map().isHasMassQueue());
}

// All armies of a rally arrive at the same moment, and the realm may handle any of them before the
// leader's.
TEST_F(MarchBattles, AlliesHoldAPalaceForAnHourWhoeverOfThemCameFirst) {
  constexpr long long kEarliest = 1200487;
  const auto isHeld = [] { return map().hasKWQueue(kEarliest); };
  EXPECT_FALSE(isHeld());
  tick(3600);
  EXPECT_TRUE(isHeld());
  tick(3600);
  tick(600);  // until the armies are home
  EXPECT_FALSE(isHeld()) << "he could never be expelled";
}

TEST_F(MarchBattles, AnArmyArrivesInTimeThoughThePlayerIsAway) {
  constexpr CityTile kAtWar{448, 446};
  playerGoods::gain(404, 60000);
  const MarchQueue march = send(moveLineTypeAtkNeutralBuild, kAtWar, 60000);
  tick(2 * 3600);  // the war is over
  EXPECT_TRUE(march.isWorking());
  EXPECT_EQ(module<realmMap>().at(kAtWar.x, kAtWar.y)->aid(), ownAid());
}

TEST_F(MarchBattles, WhatIsHeldCanBeLost) {
  constexpr CityTile kAtWar{448, 446};
  const Member enemy = someLord(
      [](const Member& lord) { return lord.minfo().aid() && lord.minfo().aid() != ownAid(); });
  const auto bonus = [] { return module<allianceLargeRes>().getLandBuff(25); };
  const double before = bonus();
  playerGoods::gain(404, 70000);
  const MarchQueue garrison = send(moveLineTypeAtkNeutralBuild, kAtWar, 60000);
  pass(garrison);
  ASSERT_GT(bonus(), before);
  const MarchQueue attack = sendFrom(enemy, moveLineTypeAtkNeutralBuild, kAtWar, 900000);
  const MarchQueue late = send(moveLineTypeGuardAllianceBuild, kAtWar, 1000);
  EXPECT_TRUE(map().kingdomMapCell.localWatchTowerQueueMgr.getWatchTowerData(attack.id()))
      << "the watch tower warns of it";
  pass(attack);
  EXPECT_EQ(module<realmMap>().at(kAtWar.x, kAtWar.y)->aid(), enemy.minfo().aid());
  EXPECT_EQ(bonus(), before);
  EXPECT_TRUE(garrison.isReturning());
  EXPECT_TRUE(late.isReturning()) << "there is nothing left to guard";
  EXPECT_EQ(missedTarget(), "Salt Tower");
  const List<Mail> mails = module<mailMgr>().getMails();
  EXPECT_EQ(mails[mails.size() - 1].property().source(), gMailSource::DEFENSE_CITY_LOSE);
  EXPECT_EQ(newestBattle()["winner"], enemy.minfo().uid());
  const AllianceLogRecord log = module<allianceLog>().getLogList()[1].data()[1];
  EXPECT_EQ(log.tp(), gALogType::ALLIANCE_BUILD_BE_ATTACKED);
  EXPECT_TRUE(log.data()["isAtkWin"].isTrue());
}

TEST_F(MarchBattles, TheCaptainsStrengthHelpsAGarrison) {
  const Member ally = someLord([](const Member& lord) { return lord.minfo().aid() == ownAid(); });
  const Member enemy = someLord(
      [](const Member& lord) { return lord.minfo().aid() && lord.minfo().aid() != ownAid(); });
  const struct {
    CityTile place;
    int arrival, soldiers, attack;
  } cases[] = {{{448, 446}, moveLineTypeAtkNeutralBuild, 60000, moveLineTypeAtkNeutralBuild},
               {{402, 410}, moveLineTypeGuardAllianceBuild, 5000, moveLineTypeAttackAllianceBuild},
               {cityOf(ally), moveLineTypeArmyHelp, 5000, moveLineTypeAttackLord}};
  playerGoods::gain(404, 70000);
  for (const auto& c : cases) {
    pass(send(c.arrival, c.place, c.soldiers));
    const auto firstBlow = [&] {
      pass(sendFrom(enemy, c.attack, c.place, 10000));
      const Table report = newestMail().property().data();
      return module<mailMgr>().getReplay(report["recordKey"].text())->rounds()[1][2]["hp"].num();
    };
    const double before = firstBlow();
    cityBuffs::add(gBuffEffect::TROOP_ATTACK_BOOST, 600, 500);
    EXPECT_GT(firstBlow(), before * 1.1) << c.place.x;
    records("buffs").set("city", Table());
  }
}

TEST_F(MarchBattles, AFamousCityIsTakenInItsWarAndRewardsOnce) {
  constexpr CityTile kCity{260, 252};
  constexpr int kReward = 300402;
  activityShowCtrl& schedule = module<activityShowCtrl>();
  schedule.setState(gActivityTimeActivityID::FAMOUS_CITY, gActivityState::PREPARE);
  const auto take = [this, kCity] {
    playerGoods::gain(404, 200000);
    const MarchQueue march = send(moveLineTypeAttackFamousCity, kCity, 200000);
    pass(march);
    return march;
  };
  const double owned = playerGoods::count(kReward);
  EXPECT_TRUE(take().isReturning());
  schedule.setState(gActivityTimeActivityID::FAMOUS_CITY, gActivityState::OPEN);
  map().reqBackQueueById(take().id());
  EXPECT_EQ(playerGoods::count(kReward), owned + 1);
  const Member enemy = someLord(
      [](const Member& lord) { return lord.minfo().aid() && lord.minfo().aid() != ownAid(); });
  pass(sendFrom(enemy, moveLineTypeAttackFamousCity, kCity, 30000));
  EXPECT_EQ(module<realmMap>().at(kCity.x, kCity.y)->aid(), enemy.minfo().aid());
  EXPECT_TRUE(take().isWorking());
  EXPECT_EQ(playerGoods::count(kReward), owned + 1);
}

// Without a reward the player's soldiers would have died for nothing.
TEST_F(MarchBattles, ThePalaceAndItsBatteriesRewardWhoTakesThemOnceAWeek) {
  constexpr int kReward = 300402;
  const auto rewards = [this](int place) {
    CityTile tile;
    for (const MapObject& object : module<realmMap>().objects())
      if (object.objType() == place) tile = {object.x(), object.y()};
    playerGoods::gain(404, 200000);
    const double owned = playerGoods::count(kReward);
    const MarchQueue march = send(moveLineTypeOccupy, tile, 200000);
    pass(march);
    map().reqBackQueueById(march.id());
    for (const Value& row : records("mapObjects")["objects"].table().values())
      if (row["x"] == tile.x && row["y"] == tile.y) row.table().set("aid", 0);
    module<realmMap>().load();
    return playerGoods::count(kReward) - owned;
  };
  for (int place : {gMapObjTypeDef::mapObjTypeCastale, gMapObjTypeDef::mapObjTypeBattery}) {
    EXPECT_GT(rewards(place), 0);
    EXPECT_EQ(rewards(place), 0);
    tick(7 * 86400);
    clearMap();
    EXPECT_GT(rewards(place), 0);
  }
}

TEST_F(MarchBattles, StrikingBackPays) {
  const Member weak = someLord([](const Member& lord) {
    return lord.minfo().aid() != ownAid() && lord.uinfo().totalFc() < 60000;
  });
  Table strikes = records("strikes")["strikes"].table();
  const std::string uid = std::to_string(weak.minfo().uid());
  strikes.set(uid, Table{{"nUid", weak.minfo().uid()},
                         {"nLostPower", 1},
                         {"nAchieveHurt", 500 * weak.uinfo().cityLevel() - 1},
                         {"mapVictims", Table()}});
  listen("MESSAGE_ALLIACNE_COUNTER_ATTACK");
  const MarchQueue march = send(moveLineTypeAttackLord, cityOf(weak));
  pass(march);
  const Table told = reply("MESSAGE_ALLIACNE_COUNTER_ATTACK")["redata"].table();
  EXPECT_EQ(told["type"], "remove");
  EXPECT_FALSE(told["data"].table().has(uid));
  const double gold = playerGoods::count(gIDDef::GOLD);
  pass(march);
  EXPECT_GT(playerGoods::count(gIDDef::GOLD), gold);
}

TEST_F(MarchBattles, AWeakCityIsScoutedAndRaided) {
  const std::vector<Member> lords = module<realmWorld>().lords();
  const Member weak = *std::ranges::min_element(
      lords, {}, [](const Member& lord) { return double(lord.uinfo().totalFc()); });
  const CityTile city{weak.uinfo().table["x"].integer(), weak.uinfo().table["y"].integer()};
  const MarchQueue scouts = send(moveLineTypeScout, city);
  pass(scouts);
  const Mail::Property report =
      module<mailMgr>().getMails()[module<mailMgr>().getMails().size()].property();
  EXPECT_EQ(report.mailType(), gMailType::SCOUT_REPORT);
  EXPECT_EQ(report.data()["name"], weak.uinfo().nickName());

  pass(scouts);

  const double food = playerGoods::count(gIDDef::FOOD);
  const MarchQueue march = send(moveLineTypeAttackLord, city);
  pass(march);
  EXPECT_GT(march.data()["gathered"][1]["num"].num(), 1000);
  pass(march);
  EXPECT_GT(playerGoods::count(gIDDef::FOOD), food + 1000);
}

// The report of a victory and that of scouts who come later must agree on the soldiers.
TEST_F(MarchBattles, ScoutsFindOnlyWhoIsLeftOfABeatenCity) {
  const CityTile city = cityOf(someLord([](const Member& lord) {
    return lord.minfo().aid() != ownAid() && lord.uinfo().totalFc() < 60000;
  }));
  // Sends soldiers to the city, and returns the data of the report.
  const auto come = [&](int type) {
    const MarchQueue march = send(type, city);
    pass(march);
    const Table told = newestMail().property().data();
    pass(march);
    return told;
  };
  const auto found = [&] { return come(moveLineTypeScout)["content"]["num"].num(); };
  const double all = found();
  EXPECT_GT(all, 100);
  for (int i = 0; i < 2; ++i) {  // the second time nobody is left to fight
    EXPECT_EQ(come(moveLineTypeAttackLord)["result"], 0) << "he has won";
    EXPECT_LT(found(), all / 10);
  }
  clock_.setTime(clock_.time() - 86400);
  EXPECT_GE(found(), 0) << "by a clock that was set back";
  tick(2 * 86400);
  playerGoods::gain(404, 1e5);  // raiders may have killed the soldiers whom the player sends
  EXPECT_GE(found(), all) << "he may have grown since";
}

// A player who has found one weak city could otherwise live off it.
TEST_F(MarchBattles, APlunderedCityHasNothingLeftForADay) {
  const CityTile city = cityOf(someLord([](const Member& lord) {
    return lord.minfo().aid() != ownAid() && lord.uinfo().cityLevel() == 5;
  }));
  const auto plunder = [&] {
    playerGoods::gain(404, 20000);
    const MarchQueue march = send(moveLineTypeAttackLord, city, 20000);
    pass(march);
    const double food = march.data()["gathered"][1]["num"].num();
    pass(march);
    return food;
  };
  const double all = plunder();
  EXPECT_GT(all, 10000);
  EXPECT_LT(plunder(), all / 20);
  tick(86400);
  EXPECT_GE(plunder(), all) << "he may have grown since";
}

TEST_F(MarchBattles, AJoinedRallyFightsAndItsSoldiersComeHome) {
  const Member leader = someLord([](const Member& lord) { return lord.minfo().aid() == ownAid(); });
  const Member enemy = someLord([](const Member& lord) { return lord.minfo().aid() != ownAid(); });
  MarchQueue rally = sendFrom(leader, moveLineTypeMass, cityOf(enemy), 900000);
  rally.table.merge({{"status", gMapMoveLineStatusType::moveLineStatusTypeRally},
                     {"statusEndTime", rally.statusEndTime() + 3600}});
  const MarchQueue own = send(moveLineTypeMassSlave, cityOf(leader), 1500, rally.id());
  pass(own);
  ASSERT_TRUE(own.isWorking());
  pass(rally);  // the rally sets out
  pass(rally);
  EXPECT_TRUE(own.isReturning());
  EXPECT_EQ(own.getOrgStatusTotalTime(), 60) << "as long as the rally was on its way";
  const Mail report = newestMail();
  EXPECT_EQ(report.property().source(), gMailSource::ATTACT_CITY_VICTORY);
  EXPECT_TRUE(mailFunctions::isOwnSuccess(report));
  EXPECT_TRUE(module<mailMgr>().getReplay(report.property().data()["recordKey"].text()));
  EXPECT_EQ(newestBattle()["winner"], leader.minfo().uid());
  for (const auto& [uid, sent] : {std::pair{leader.minfo().uid(), 900000}, {ownUid(), 1500}}) {
    const ReportedTroop troop = told("attackArmyInfo", 404, uid);
    EXPECT_EQ(troop.survive() + troop.fallen(), sent) << "each lord's soldiers under his name";
  }
  EXPECT_EQ(report.property().data()["battleInfo"]["attackArmyInfo"][1]["uinfo"]["id"], ownUid())
      << "the reader sees only the losses of the first army";
  double kills = 0, fallen = 0;
  for (const ReportedArmy& army :
       List<ReportedArmy>(report.property().data()["battleInfo"]["defenceArmyInfo"].table()))
    for (const ReportedTroop& troop : army.detailInfo()) kills += troop.kill();
  for (PlayerId uid : {leader.minfo().uid(), ownUid()})
    fallen += told("attackArmyInfo", 404, uid).fallen();
  EXPECT_EQ(kills, fallen);
  const double food = playerGoods::count(gIDDef::FOOD);
  pass(own);
  EXPECT_GT(playerGoods::count(gIDDef::FOOD), food + 1000);
}

TEST_F(MarchBattles, TheRallyThatThePlayerFindsHimselfInWins) {
  for (const char* edition : {"kest", "zym"}) {
    setEdition(edition);
    beginRealmAnew();
    startRealm();
    MarchQueue own, rally;
    for (const Table::Entry& e : map().kingdomMapCell.localQueueMgr.marches)
      if (const MarchQueue march = e.value; march.uid() == ownUid() && march.massId()) own = march;
    for (const Table::Entry& e : map().kingdomMapCell.localQueueMgr.marches)
      if (const MarchQueue march = e.value; march.id() == own.massId()) rally = march;
    ASSERT_TRUE(rally.id()) << edition;
    pass(rally);  // the rally sets out
    pass(rally);
    const auto report = module<mailMgr>().query(own.data()["report"]);
    ASSERT_TRUE(report) << edition;
    EXPECT_TRUE(mailFunctions::isOwnSuccess(*report)) << edition;
  }
}

// Allies invite the player to a hunt every half hour, so none may cost the player many soldiers.
TEST_F(MarchBattles, APlayerWhoJoinsAnAllysHuntWinsAndKeepsNearlyAllSoldiers) {
  constexpr double kOfEach = 50, kInTime = 900;
  Table army;
  for (int id : {401, 404, 502, 503, 604}) army.push(Table{{"id", id}, {"num", kOfEach}});
  const double sent = kOfEach * army.size();
  std::vector<MarchQueue> joined;
  std::vector<long long> known;
  for (int i = 0; i < 12; ++i) {
    const Table marches = map().kingdomMapCell.localQueueMgr.marches.copy();
    for (const Table::Entry& e : marches) {
      const MarchQueue rally = e.value;
      if (rally.queueType() != moveLineTypeMassBoss || !rally.isFromAlliance(ownAid()) ||
          rally.getStatusRemainTime() < kInTime || std::ranges::count(known, rally.id()))
        continue;
      known.push_back(rally.id());
      const CityTile camp{rally.from()["x"].integer(), rally.from()["y"].integer()};
      const int before = map().getDispatchQueueCount();
      map().dispatch({.queueType = moveLineTypeMassSlave,
                      .toPoint = camp,
                      .army = army,
                      .massId = rally.id()});
      if (map().getDispatchQueueCount() > before)
        joined.push_back(map().getMapEventList()[map().getDispatchQueueCount()]);
    }
    tick(1500);
  }
  tick(2 * 3600);
  EXPECT_GE(joined.size(), 10u);
  for (const MarchQueue& own : joined) {
    const Value target = own.to()["objId"];
    const auto report = module<mailMgr>().query(own.data()["report"]);
    ASSERT_TRUE(report) << target.text();
    EXPECT_TRUE(mailFunctions::isOwnSuccess(*report)) << target.text();
    EXPECT_GE(own.totalNum(), sent * 0.7) << target.text();
  }
}

TEST_F(MarchBattles, AlliesComeToThePlayersRallyWhileItHasRoom) {
  for (auto [room, least] : {std::pair{1, 0}, {2000, 1900}, {100000, 2001}}) {
    map().dispatch({.queueType = moveLineTypeOccupyMass,
                    .toPoint = {379, 378},
                    .army = Table::list({Table{{"id", 404}, {"num", 500}}}),
                    .rallyTime = 900});
    MarchQueue rally = map().getMapEventList()[map().getDispatchQueueCount()];
    rally.maxMassNum(room);
    for (int i = 0; i < 10; ++i) tick(60);
    double soldiers = 0;
    for (const MarchQueue& member : map().kingdomMapCell.getMassQueuesAttackQueues(rally))
      if (member.isWorking()) soldiers += member.totalNum();
    EXPECT_GE(soldiers, least);
    EXPECT_LE(soldiers, room);
  }
}

// A higher level must bring more soldiers, not only raise the numbers that both buildings show.
TEST_F(MarchBattles, AHigherHallOfWarAndEmbassyBringMoreOfTheAlliesSoldiers) {
  const auto setLevel = [](int bid, int level) {
    for (Building building : playerCity().getBuildList().values())
      if (building.bid() == bid) building.lv(level);
  };
  const auto soldiersOfAllies = [](int queueType) {
    double soldiers = 0;
    for (const Table::Entry& e : map().kingdomMapCell.localQueueMgr.marches)
      if (const MarchQueue march = e.value; march.queueType() == queueType &&
                                            march.uid() != ownUid() &&
                                            march.isFromAlliance(ownAid()))
        soldiers += march.totalNum();
    return soldiers;
  };
  const auto inRally = [&] {
    clearMap();
    map().dispatch({.queueType = moveLineTypeOccupyMass,
                    .toPoint = {379, 378},
                    .army = Table::list({Table{{"id", 404}, {"num", 100}}}),
                    .rallyTime = 900});
    for (int i = 0; i < 6; ++i) tick(60);
    return soldiersOfAllies(moveLineTypeMassSlave);
  };
  const auto inCity = [&] {
    clearMap();
    int stay = 3;  // small armies, which must leave room for other allies
    for (const Member& ally : module<realmWorld>().lords())
      if (ally.minfo().aid() == ownAid() && ally.minfo().uid() != ownUid() && stay-- > 0)
        sendFrom(ally, moveLineTypeArmyHelp, playerCity().getCurCityPos(), 10);
    sendFrom(someLord([](const Member& lord) { return lord.minfo().aid() != ownAid(); }),
             moveLineTypeAttackLord, playerCity().getCurCityPos(), 1)
        .statusEndTime(serviceFunctions::systemTime() + 3600);
    for (int i = 0; i < 6; ++i) tick(60);
    return soldiersOfAllies(moveLineTypeArmyHelp);
  };
  for (const Member& lord : module<realmWorld>().lords()) lord.uinfo().totalFc(1e7);
  records("marches").set("nextSpy", serviceFunctions::systemTime() + 86400);
  Table levels = records("technology")["levels"].table();
  for (int level : {12, 24}) {
    setLevel(BUILDID::HALL_OF_WAR, level);
    setLevel(BUILDID::EMBASSY, level);
    levels.set("26103", 0);
    EXPECT_NEAR(inRally(), level * 10000 * 3 / 4, 10) << "one place is for whom he calls";
    levels.set("26103", 10);
    EXPECT_NEAR(inRally(), level * 15000 * 3 / 4, 10) << "with the war council's research";
    EXPECT_NEAR(inCity(), level * 5000, 10);
  }
}

TEST_F(MarchBattles, AlliesBeginRalliesOnlyWhereTheirRankMay) {
  realmWorld& world = module<realmWorld>();
  world.setLeader(*world.alliance(ownAid()), world.own());
  for (const bool mayBegin : {true, false}) {
    Table ranks, changes;
    for (int rank = gAllianceRank::R1; rank < gAllianceRank::R6; ++rank) ranks.set(rank, mayBegin);
    changes.set(gAPermission::LAUNCH_WAR, ranks);
    module<permissionCtrl>().reqModifyPermission(changes);
    clearMap();
    tick(1500);
    int rallies = 0;
    for (const Table::Entry& e : map().kingdomMapCell.localQueueMgr.marches)
      rallies += MarchQueue(e.value).status() == gMapMoveLineStatusType::moveLineStatusTypeRally;
    EXPECT_EQ(rallies > 0, mayBegin);
  }
}

TEST_F(MarchBattles, AlliesWhoAreCalledToARallyCome) {
  // All of these allies already have armies out.
  const Table called = Table::list({1200173, 1200199, 1200273, 1200647});
  for (const bool isAway : {false, true}) {
    map().dispatch({.queueType = moveLineTypeOccupyMass,
                    .toPoint = {379, 378},
                    .army = Table::list({Table{{"id", 404}, {"num", 700}}}),
                    .rallyTime = 900});
    const MarchQueue rally = map().getMapEventList()[map().getDispatchQueueCount()];
    map().reqInviteJoinMass(rally.id(), called);
    if (isAway) {
      tick(901);
      EXPECT_EQ(rally.status(), gMapMoveLineStatusType::moveLineStatusTypeMoving);
    }
    for (int i = 0; i < 10 && !isAway; ++i) tick(60);
    const List<MarchQueue> members = map().kingdomMapCell.getMassQueuesAttackQueues(rally);
    EXPECT_EQ(members.size(), 1 + called.size()) << isAway;
    for (int i = 2; i <= members.size(); ++i) EXPECT_TRUE(placeOfId(called, members[i].uid()));
  }
}

TEST_F(MarchBattles, AnAllyWhoIsSentHomeFromARallyComesAgainOnlyWhenCalled) {
  clearMap();
  constexpr long long kAlly = 1200173;
  for (const Member& lord : module<realmWorld>().lords())
    if (const long long uid = lord.minfo().uid(); uid != ownUid() && uid != kAlly)
      lord.minfo().aid(0);
  map().dispatch({.queueType = moveLineTypeOccupyMass,
                  .toPoint = {379, 378},
                  .army = Table::list({Table{{"id", 404}, {"num", 1500}}}),
                  .rallyTime = 3600});
  const MarchQueue rally = map().getMapEventList()[map().getDispatchQueueCount()];
  const auto members = [&] { return map().kingdomMapCell.getMassQueuesAttackQueues(rally); };
  tick(60);
  for (int i = 0; i < 2; ++i) {
    ASSERT_EQ(members().size(), 2) << i;
    map().reqBackQueueById(members()[2].id());
    for (int minute = 0; minute < 12; ++minute) tick(60);
    EXPECT_EQ(members().size(), 1) << i;
    map().reqInviteJoinMass(rally.id(), Table::list({kAlly}));
    tick(60);
  }
}

TEST_F(MarchBattles, AlliesDefendThePlayerWhileSomebodyMarchesOnHim) {
  clearMap();
  records("marches").set("nextSpy", serviceFunctions::systemTime() + 86400);
  const auto defenders = [] {
    int count = 0;
    const CityTile home = playerCity().getCurCityPos();
    for (const MarchQueue& march : map().garrison(home.x, home.y))
      count += march.queueType() == moveLineTypeArmyHelp && march.isFromAlliance(ownAid());
    return count;
  };
  for (int i = 0; i < 5; ++i) tick(60);
  EXPECT_EQ(defenders(), 0);
  module<romeActivityCtrl>().setState(gAllianceRomeActivityState::RUNNING);
  for (int i = 0; i < 8; ++i) tick(60);
  EXPECT_EQ(defenders(), 3);
  for (int i = 0; i < 6; ++i) tick(3600);
  EXPECT_EQ(defenders(), 0) << "they go home again";
  const Member enemy = someLord([](const Member& lord) { return lord.minfo().aid() != ownAid(); });
  sendFrom(enemy, moveLineTypeScout, playerCity().getCurCityPos(), 0);
  // The test ends before raiders follow the scout, because they may beat the defenders.
  tick(2000);
  EXPECT_GT(defenders(), 0) << "they came while he was away";
}

TEST_F(MarchBattles, OthersSpyOutThePlayersCityAndAttackIt) {
  const auto isComing = [](int queueType) {
    for (const Table::Entry& e : map().kingdomMapCell.localQueueMgr.marches)
      if (const MarchQueue march = e.value;
          march.queueType() == queueType && march.to()["uid"] == ownUid())
        return true;
    return false;
  };
  const struct {
    const char* what;
    int castle, buff;
    bool isSpiedOut, isAttacked;
    double stocks = 1e7;
  } cases[] = {{"a city", 6, 0, true, true},
               {"one whose depot keeps all safe", 16, 0, true, false, 1000},
               {"a beginner's", 5, 0, false, false},
               {"one with a peace shield", 16, gBuffEffect::PEACE_SHIELD, false, false},
               {"one that hides from scouts", 16, gBuffEffect::ANTI_SCOUT, true, false}};
  for (const auto& c : cases) {
    clearMap();
    for (Building building : playerCity().getBuildList().values())
      if (building.bid() == BUILDID::CASTLE) building.lv(c.castle);
    records("buffs").set("city", Table());
    records("marches").set("nextSpy", 0);
    for (int id : {gIDDef::FOOD, gIDDef::WOOD})
      records("city")["stocks"].table().setById(id, c.stocks);
    if (c.buff) cityBuffs::add(c.buff, 86400, 0);
    bool isSpiedOut = false, isAttacked = false;
    for (double passed = 0; passed < 3600; passed += 600) {
      tick(600);
      isSpiedOut |= isComing(moveLineTypeScout);
      isAttacked |= isComing(moveLineTypeAttackLord);
    }
    EXPECT_EQ(isSpiedOut, c.isSpiedOut) << c.what;
    EXPECT_EQ(isAttacked, c.isAttacked) << c.what;
  }
}

TEST_F(MarchBattles, AShieldProtectsWhoIsAwayUntilItsEnd) {
  clearMap();
  const Member enemy = someLord([](const Member& lord) { return lord.minfo().aid() != ownAid(); });
  const auto countAttacks = [] {
    int count = 0;
    for (const Value& mail : module<mailMgr>().getMails().table.values()) {
      const Mail::Property property = Mail(mail).property();
      count += property.mailType() == gMailType::BATTLE_REPORT &&
               property.data()["defenderUid"] == ownUid();
    }
    return count;
  };
  for (const bool isRaid : {false, true})
    for (auto [lasts, isAttacked] : {std::pair{3600, false}, {30, true}}) {
      cityBuffs::add(gBuffEffect::PEACE_SHIELD, lasts, 0);
      isRaid ? (void)module<romeActivityCtrl>().setState(gAllianceRomeActivityState::RUNNING)
             : (void)sendFrom(enemy, moveLineTypeAttackLord, playerCity().getCurCityPos(), 20000);
      const int attacks = countAttacks();
      tick(2 * 3600);
      EXPECT_EQ(countAttacks() > attacks, isAttacked) << lasts;
    }
}

TEST_F(MarchBattles, AHolidayWithoutAShieldCostsLittle) {
  clearMap();
  tick(1);
  const double soldiers = healthy() + wounded();
  const int mails = module<mailMgr>().getMails().size();
  tick(14 * 86400);
  const List<Mail> all = module<mailMgr>().getMails();
  int raids = 0;
  for (int i = mails + 1; i <= all.size(); ++i)
    raids += all[i].property().mailType() == gMailType::BATTLE_REPORT;
  EXPECT_GE(raids, 2);
  EXPECT_LE(raids, 5);
  EXPECT_GE(healthy() + wounded(), soldiers * 0.95);
}

// Without this danger, nobody would pay for a peace shield.
TEST_F(MarchBattles, RaidersTakeACityWhoseSoldiersAreOut) {
  clearMap();
  for (const char* atHome : {"troops", "traps"}) records("army").set(atHome, Table());
  const Member own = module<realmWorld>().own();
  const Member enemy = someLord([&](const Member& lord) {
    const double power = lord.uinfo().totalFc(), ownPower = own.uinfo().totalFc();
    return lord.minfo().aid() && lord.minfo().aid() != ownAid() && power < ownPower &&
           power > ownPower / 2;
  });
  const double food = playerGoods::count(gIDDef::FOOD);
  raiders::send(enemy, moveLineTypeAttackLord, cityOf(own), serviceFunctions::systemTime());
  tick(raiders::kWay + 1);
  EXPECT_EQ(newestMail().property().source(), gMailSource::DEFENSE_CITY_LOSE);
  EXPECT_LT(playerGoods::count(gIDDef::FOOD), food);
}

TEST_F(MarchBattles, AlliedAlliancesDontFightEachOther) {
  const allianceRelationCtrl& relations = module<allianceRelationCtrl>();
  const Member friendly =
      someLord([&](const Member& lord) { return relations.isAlly(lord.minfo().aid()); });
  const int armies = map().getDispatchQueueCount();
  send(moveLineTypeAttackLord, cityOf(friendly));
  EXPECT_EQ(map().getDispatchQueueCount(), armies);

  const Member enemy = someLord([&](const Member& lord) {
    return lord.minfo().aid() && lord.minfo().aid() != ownAid() &&
           !relations.isAlly(lord.minfo().aid());
  });
  constexpr CityTile kAtWar{448, 446};
  pass(sendFrom(enemy, moveLineTypeAtkNeutralBuild, kAtWar, 900000));
  playerGoods::gain(404, 1500);
  const MarchQueue siege = send(moveLineTypeAtkNeutralBuild, kAtWar);
  const MarchQueue march = send(moveLineTypeAttackLord, cityOf(enemy));
  const MarchQueue theirs =
      sendFrom(enemy, moveLineTypeAttackLord, playerCity().getCurCityPos(), 1500);
  records("allianceRelations")["data"]["relationMap"].table().setById(
      enemy.minfo().aid(), Table{{"type", gAllianceRelationType::ALLY}});
  tick(1);
  EXPECT_TRUE(theirs.isReturning());
  pass(siege);
  EXPECT_EQ(missedTarget(), worldMapDefine::getNeutralBuildingName(
                                module<realmMap>().at(kAtWar.x, kAtWar.y)->objId()));
  pass(march);
  EXPECT_EQ(missedTarget(), enemy.uinfo().nickName()) << "they have become allies on the way";
}

TEST_F(MarchBattles, APlayerWhoJoinsTheAttackersAllianceIsNotAttacked) {
  const Member enemy = someLord(
      [](const Member& lord) { return lord.minfo().aid() && lord.minfo().aid() != ownAid(); });
  clearMap();
  const MarchQueue march =
      sendFrom(enemy, moveLineTypeAttackLord, playerCity().getCurCityPos(), 1500);
  const WatchTowerQueueMgr& tower = map().kingdomMapCell.localWatchTowerQueueMgr;
  EXPECT_TRUE(tower.isRedFrm());
  realmWorld& world = module<realmWorld>();
  world.leave(world.own());
  world.enter(world.own(), *world.alliance(enemy.minfo().aid()), gAllianceRank::R1);
  tick(1);
  EXPECT_TRUE(march.isReturning());
  EXPECT_FALSE(tower.isRedFrm());
}

TEST_F(MarchBattles, ANewAllianceDefendsThePlayerAgainstWhoIsOnHisWay) {
  const Member ally = someLord([](const Member& lord) { return lord.minfo().aid() == ownAid(); });
  const Member enemy = someLord([&](const Member& lord) {
    return lord.minfo().aid() && lord.minfo().aid() != ally.minfo().aid();
  });
  clearMap();
  realmWorld& world = module<realmWorld>();
  world.leave(world.own());
  const CityTile home = playerCity().getCurCityPos();
  const MarchQueue attack = sendFrom(enemy, moveLineTypeAttackLord, home, 1500);
  world.enter(world.own(), *world.alliance(ally.minfo().aid()), gAllianceRank::R1);
  tick(1);
  EXPECT_TRUE(map().kingdomMapCell.isInWarHall(attack));
  sendFrom(ally, moveLineTypeArmyHelp, home, 1500);
  EXPECT_GE(map().kingdomMapCell.getMassQueuesDefendQueues(attack).size(), 2);
}

TEST_F(MarchBattles, TheHistoryTellsWhatMembersFoughtWithoutThePlayer) {
  const Member ally = someLord([](const Member& lord) { return lord.minfo().aid() == ownAid(); });
  const Member enemy = someLord(
      [](const Member& lord) { return lord.minfo().aid() && lord.minfo().aid() != ownAid(); });
  for (const auto& [attacker, defender] : {std::pair{enemy, ally}, std::pair{ally, enemy}}) {
    pass(sendFrom(attacker, moveLineTypeAttackLord, cityOf(defender), 1000));
    const Table battle = newestBattle();
    EXPECT_EQ(battle["atk"]["uid"], attacker.minfo().uid());
    EXPECT_EQ(battle["def"]["uid"], defender.minfo().uid());
  }
}

TEST_F(MarchBattles, ARaisedTurretHelpsASmallCityToo) {
  constexpr int kCastle = 10;
  records("army").merge({{"troops", Table{{"402", 1500}, {"602", 1500}}}, {"traps", Table()}});
  const Fighter raiders = Table{{"info", Table{{"uid", 7}}}, {"armies", Table{{"404", 7000}}}};
  const auto killedAt = [&](int level) {
    for (Building building : playerCity().getBuildList().values()) {
      if (building.bid() == BUILDID::WALLS) building.lv(kCastle);
      if (building.bid() == BUILDID::TURRET) building.lv(level);
    }
    const Fighter city = defenceOf(module<realmWorld>().own(), {}).fighter;
    return battleRule::fight(raiders, city, 0).defenceKills;
  };
  EXPECT_GT(killedAt(kCastle), killedAt(1) * 1.1);
}

TEST_F(MarchBattles, AnAttackedCityFightsAndItsWoundedLieInTheHospital) {
  const Member own = module<realmWorld>().own();
  const Member enemy = someLord([](const Member& lord) { return lord.minfo().aid() != ownAid(); });
  const double soldiers = healthy(), hurt = wounded(), food = playerGoods::count(gIDDef::FOOD);
  constexpr int kOwn = 406;  // a kind that no ally has sent
  constexpr int kArchers = 604;
  ASSERT_FALSE(map().reqIsSafe());
  pass(sendFrom(enemy, moveLineTypeAttackLord, cityOf(own), 25000, kArchers));
  EXPECT_LT(healthy(), soldiers);
  EXPECT_GE(wounded(), hurt);
  EXPECT_GT(toldWounded("defenceArmyInfo", kOwn), 0);
  EXPECT_EQ(toldWounded("defenceArmyInfo", kOwn),
            module<armyCtrl>().getArmyCount(kOwn, gArmyOpType::wounded));
  EXPECT_EQ(newestMail().property().source(), gMailSource::DEFENSE_CITY_VICTORY);
  EXPECT_EQ(newestBattle()["winner"], own.minfo().uid());
  EXPECT_GE(playerGoods::count(gIDDef::FOOD), food);

  pass(sendFrom(enemy, moveLineTypeAttackLord, cityOf(own), 90000000));
  EXPECT_EQ(newestMail().property().source(), gMailSource::DEFENSE_CITY_LOSE);
  EXPECT_LT(playerGoods::count(gIDDef::FOOD), food);
  EXPECT_GE(playerGoods::count(gIDDef::FOOD), playerCity().getSafeRes(gIDDef::FOOD));

  const double lying = wounded();
  EXPECT_GT(lying, 0);
  pass(sendFrom(enemy, moveLineTypeAttackLord, cityOf(own), 90000000));
  EXPECT_EQ(wounded(), lying) << "who lies in the hospital doesn't fight";
}

TEST_F(MarchBattles, TheLastBedsAreForTheBest) {
  constexpr int kRecruits = 401, kBest = 705;
  constexpr double kBeds = 100, kEach = 3000;
  const Member own = module<realmWorld>().own();
  const Member enemy = someLord([](const Member& lord) { return lord.minfo().aid() != ownAid(); });
  const auto lying = [](int id) {
    return module<armyCtrl>().getArmyCount(id, gArmyOpType::wounded);
  };
  for (const bool isAtHome : {true, false}) {
    clearMap();
    const double all = armyLogic::getHostpitalMaxCapacity().total.num();
    records("army").merge({{"troops", Table{{"401", kEach}, {"705", kEach}}},
                           {"wounded", Table{{"404", all - kBeds}}}});
    if (isAtHome) {
      pass(sendFrom(enemy, moveLineTypeAttackLord, cityOf(own), 90000000));
    } else {
      const CityTile theirs = cityOf(enemy);
      const Table army = Table::list(
          {Table{{"id", kRecruits}, {"num", kEach}}, Table{{"id", kBest}, {"num", kEach}}});
      listen("MESSAGE_ARMY_TOOL_UPDATE");
      map().dispatch({.queueType = moveLineTypeAttackLord, .toPoint = theirs, .army = army});
      const MarchQueue march = map().getMapEventList()[map().getDispatchQueueCount()];
      reply("MESSAGE_ARMY_TOOL_UPDATE");
      pass(march);
      EXPECT_FALSE(reply("MESSAGE_ARMY_TOOL_UPDATE").isEmpty()) << "screens count who is left";
      pass(march);
    }
    EXPECT_EQ(lying(kBest), kBeds) << isAtHome;
    EXPECT_EQ(lying(kRecruits), 0) << isAtHome;
  }
}

TEST_F(MarchBattles, TheReportTellsOfGuardsWhoFoundNoBed) {
  constexpr CityTile kBuilding{402, 410};
  constexpr double kBeds = 100;
  const Member enemy = someLord(
      [](const Member& lord) { return lord.minfo().aid() && lord.minfo().aid() != ownAid(); });
  const double all = armyLogic::getHostpitalMaxCapacity().total.num();
  records("army").merge({{"wounded", Table{{"705", all - kBeds}}}});
  const MarchQueue guards = send(moveLineTypeGuardAllianceBuild, kBuilding);
  pass(guards);
  pass(sendFrom(enemy, moveLineTypeAttackAllianceBuild, kBuilding, 90000000));
  const double hurt = guards.data()["wounded"][1]["num"].num();
  ASSERT_GT(hurt, kBeds);
  EXPECT_EQ(toldWounded("defenceArmyInfo", 404), hurt);
  pass(guards);
  EXPECT_EQ(wounded(), kBeds);
  EXPECT_EQ(toldWounded("defenceArmyInfo", 404), kBeds);
}

TEST_F(MarchBattles, AnotherAlliancesBuildingFallsAfterSomeVictoriesAndIsRebuilt) {
  const allianceRelationCtrl& relations = module<allianceRelationCtrl>();
  MapObject building;
  for (const MapObject& object : module<realmMap>().objects())
    if (object.objType() == gMapObjTypeDef::mapObjTypeAllianceBuild && object.aid() != ownAid() &&
        module<realmWorld>().alliance(object.aid()) && !relations.isAlly(object.aid()))
      building = object;
  playerGoods::gain(404, 90000);
  const auto storm = [&] {
    const MarchQueue march =
        send(moveLineTypeAttackAllianceBuild, {building.x(), building.y()}, 30000);
    pass(march);
    pass(march);
    return module<mailMgr>().query(march.data()["report"]);
  };
  EXPECT_EQ(storm()->property().data()["title"]["num"], 75) << "the share that is left";
  EXPECT_TRUE(module<realmMap>().object(building.id()));
  // The player's allies may destroy the building first.
  for (int i = 0; i < 4 && module<realmMap>().object(building.id()); ++i) storm();
  EXPECT_FALSE(module<realmMap>().object(building.id()));
  tick(2 * 86400);
  EXPECT_FALSE(module<realmMap>().object(building.id()));
  tick(86400);
  EXPECT_EQ(module<realmMap>().object(building.id())->aid(), building.aid());
}

TEST_F(MarchBattles, GuardsComeHomeWhenTheirBuildingFalls) {
  constexpr CityTile kCannon{402, 410};
  const MarchQueue guards = send(moveLineTypeGuardAllianceBuild, kCannon);
  pass(guards);
  ASSERT_TRUE(guards.isWorking());
  module<allianceTerritoryAPI>().buildingAt(kCannon)->table.set("pos", {});
  tick(1);
  EXPECT_TRUE(guards.isReturning());
}

TEST_F(MarchBattles, ACartComesBackWhenItsReceiverLeavesTheAlliance) {
  const Member ally = someLord([](const Member& lord) { return lord.minfo().aid() == ownAid(); });
  const double food = playerGoods::count(gIDDef::FOOD);
  const auto [x, y] = cityOf(ally);
  map().dispatch({.queueType = moveLineTypeResourceHelp,
                  .toPoint = {x, y},
                  .resourceList = Table::list({Table{{"id", gIDDef::FOOD}, {"num", 1000}}})});
  const MarchQueue cart = map().getMapEventList()[map().getDispatchQueueCount()];
  ASSERT_EQ(playerGoods::count(gIDDef::FOOD), food - 1000);
  module<realmWorld>().leave(ally);
  tick(1);
  EXPECT_TRUE(cart.isReturning());
  pass(cart);
  EXPECT_GE(playerGoods::count(gIDDef::FOOD), food);
}

TEST_F(MarchBattles, AnAlliancesBuildingIsStormedAndMended) {
  const Member enemy = someLord(
      [](const Member& lord) { return lord.minfo().aid() && lord.minfo().aid() != ownAid(); });
  TerritoryBuilding cannon;
  for (const TerritoryBuilding& building : module<allianceTerritoryAPI>().getBuildings())
    if (building.bid() == gAllianceBuilding::CANNON && building.isPlaced()) cannon = building;
  const struct {
    int queueType, soldiers, logType;
    bool isWon;
  } cases[] = {{moveLineTypeAttackAllianceBuild, 100, gALogType::ALLIANCE_BUILD_BE_ATTACKED, false},
               {moveLineTypeMassAllianceBuild, 90000, gALogType::ALLIANCE_BUILD_BE_MASSED, true}};
  const int mails = module<mailMgr>().getMails().size();
  for (const auto& c : cases) {
    pass(sendFrom(enemy, c.queueType, cannon.getPos(), c.soldiers));
    const AllianceLogRecord log = module<allianceLog>().getLogList()[1].data()[1];
    EXPECT_EQ(log.tp(), c.logType);
    EXPECT_EQ(log.data()["isAtkWin"].isTrue(), c.isWon);
    EXPECT_EQ(cannon.currentHP() < cannon.HPMax(), c.isWon);
    EXPECT_EQ(newestBattle()["winner"], c.isWon ? enemy.minfo().uid() : 0);
  }
  EXPECT_EQ(module<mailMgr>().getMails().size(), mails) << "the player has no soldiers there";
  tick(7 * 3600);
  EXPECT_EQ(cannon.currentHP(), cannon.HPMax());

  const MarchQueue late = sendFrom(enemy, moveLineTypeAttackAllianceBuild, cannon.getPos(), 100);
  module<allianceTerritoryAPI>().demolishAllianceBuilding(cannon.id().integer(), cannon.bid());
  pass(late);
  const AllianceLogRecord newest = module<allianceLog>().getLogList()[1].data()[1];
  EXPECT_EQ(newest.tp(), gALogType::RECYCLING_BUILDING) << "there was nothing left to attack";
}

// Building the outpost takes longer than allies stay at a time.
TEST_F(MarchBattles, AlliesBuildAlsoWhileThePlayerIsAway) {
  allianceTerritoryAPI& territory = module<allianceTerritoryAPI>();
  const CityTile flag{410, 400}, outpost{340, 340};
  tick(1);
  territory.placeAllianceBuilding(gAllianceBuilding::FLAG, flag);
  territory.placeAllianceBuilding(gAllianceBuilding::LOW_PALACE, outpost);
  tick(40 * 86400);
  for (const CityTile place : {flag, outpost})
    EXPECT_EQ(territory.buildingAt(place)->buildingState(), gAllianceBuildingWorldState::complete);
}

TEST_F(MarchBattles, CannonsProtectWhatStandsNearThem) {
  const Member enemy = someLord(
      [](const Member& lord) { return lord.minfo().aid() && lord.minfo().aid() != ownAid(); });
  const TerritoryBuilding flag = *module<allianceTerritoryAPI>().buildingAt({402, 410});
  TerritoryBuilding cannon = *module<allianceTerritoryAPI>().buildingAt({408, 410});
  for (bool isProtected : {true, false}) {
    if (!isProtected) {
      cannon.currentHP(0);
      cannon.begin(gAllianceBuildingWorldState::build, 0);
    }
    pass(sendFrom(enemy, moveLineTypeAttackAllianceBuild, flag.getPos(), 7000));
    EXPECT_EQ(flag.currentHP() == flag.HPMax(), isProtected);
  }
}

TEST_F(MarchBattles, TheReportOfAStormNamesTheBuilding) {
  for (const MapObject& object : module<realmMap>().objects()) {
    if (object.objType() != gMapObjTypeDef::mapObjTypeAllianceBuild || object.aid() == ownAid())
      continue;
    const int mails = module<mailMgr>().getMails().size();
    const MarchQueue march = send(moveLineTypeAttackAllianceBuild, {object.x(), object.y()});
    pass(march);
    EXPECT_TRUE(march.isReturning());
    EXPECT_EQ(module<mailMgr>().getMails().size(), mails + 1);
    EXPECT_EQ(opponentIn({{"alliance_build_name_" + std::to_string(object.objId()), "Turm"}}),
              "Turm");
    return;
  }
}

TEST_F(MarchBattles, ArmiesLeaveAnAllianceWithThePlayer) {
  const long long own = module<realmWorld>().own().minfo().uid();
  const long long aid = module<allianceMgr>().getOwnAid();
  const std::vector<Member> lords = module<realmWorld>().lords();
  const Member friendly = *std::ranges::find_if(lords, [&](const Member& lord) {
    return lord.minfo().aid() == aid && lord.minfo().uid() != own;
  });
  const CityTile city{friendly.uinfo().table["x"].integer(), friendly.uinfo().table["y"].integer()};
  const double soldiers = healthy();

  // An army may arrive when the player has just joined the target's alliance.
  for (const int type : {moveLineTypeScout, moveLineTypeAttackLord}) {
    const int mails = module<mailMgr>().getMails().size();
    const MarchQueue foe = send(type, city);
    pass(foe);
    EXPECT_TRUE(foe.isReturning());
    EXPECT_EQ(module<mailMgr>().getMails().size(), mails + 1);
    EXPECT_EQ(missedTarget(), friendly.uinfo().nickName()) << "friends don't fight";
    pass(foe);
    EXPECT_EQ(healthy(), soldiers);
  }

  const MarchQueue help = send(moveLineTypeArmyHelp, city);
  pass(help);
  ASSERT_TRUE(help.isWorking());
  module<allianceMgr>().reqQuitAlliance();
  tick(2);
  EXPECT_TRUE(help.isReturning());
  pass(help);
  EXPECT_EQ(healthy(), soldiers);
}

TEST_F(MarchBattles, SoldiersWhoWereTrainedWhileThePlayerSleptDefendHim) {
  constexpr int kRecruits = 501;
  const Member enemy = someLord([](const Member& lord) { return lord.minfo().aid() != ownAid(); });
  for (auto [training, areThere] : {std::pair{30, true}, {90, false}}) {
    records("army")["troops"].table().setById(kRecruits, {});
    queues::start(gQueueTypeDef::range_queue, training,
                  {{"armyid", kRecruits}, {"armycount", 1000}});
    sendFrom(enemy, moveLineTypeAttackLord, playerCity().getCurCityPos(), 90000000);
    tick(120);
    EXPECT_EQ(toldWounded("defenceArmyInfo", kRecruits) > 0, areThere) << training;
  }
}

TEST_F(MarchBattles, RaidersDontMeetSoldiersWhoAreTrainedAfterThem) {
  constexpr int kRecruits = 501;
  for (auto [training, areThere] : {std::pair{250, true}, {350, false}}) {
    clearMap();
    records("army")["troops"].table().setById(kRecruits, {});
    module<romeActivityCtrl>().setState(gAllianceRomeActivityState::RUNNING);
    queues::start(gQueueTypeDef::range_queue, training,
                  {{"armyid", kRecruits}, {"armycount", 1000}});
    tick(500);  // the raiders come after 300 seconds
    EXPECT_NE(told("defenceArmyInfo", kRecruits).table.isEmpty(), areThere) << training;
  }
}

TEST_F(MarchBattles, RaidsSleptThroughAreToldAsOfWhenTheyCame) {
  module<romeActivityCtrl>().setState(gAllianceRomeActivityState::RUNNING);
  tick(2 * 3600);
  const List<Mail> mails = module<mailMgr>().getMails();
  EXPECT_GE(mails[mails.size()].property().time(), mails[mails.size() - 1].property().time() + 60);
}

TEST_F(MarchBattles, OfARaidThatWasRepelledOneReportStays) {
  clearMap();
  records("army")["troops"].table().set("404", 100000);
  records("marches").set("nextSpy", serviceFunctions::systemTime() + 86400);
  const int mails = module<mailMgr>().getMails().size(),
            unread = module<mailMgr>().getUnreadCount();
  module<romeActivityCtrl>().setState(gAllianceRomeActivityState::RUNNING);
  for (int wave = 0; wave < 12; ++wave) tick(300);
  EXPECT_EQ(module<mailMgr>().getMails().size(), mails + 1);
  EXPECT_EQ(module<mailMgr>().getUnreadCount(), unread);
  EXPECT_TRUE(module<mailMgr>().getReplay(newestMail().property().data()["recordKey"].text()));
}

TEST_F(MarchBattles, RaidersDontFindSoldiersWhoComeHomeAfterThem) {
  constexpr int kAll = 1500;
  clearMap();
  records("army").merge({{"troops", Table{{"404", kAll}}}, {"wounded", Table()}});
  const std::vector<MapObject> all = module<realmMap>().objects();
  const MapObject field = *std::ranges::find(all, int(gMapObjTypeDef::mapObjTypeResource),
                                             [](const MapObject& o) { return o.objType(); });
  module<romeActivityCtrl>().setState(gAllianceRomeActivityState::RUNNING);
  const MarchQueue march = send(moveLineTypeCollResource, {field.x(), field.y()}, kAll);
  tick(2 * march.moveTime() + fieldDigging::secondsOf(march) + 5);
  EXPECT_EQ(map().getDispatchQueueCount(), 0);
  EXPECT_EQ(healthy(), kAll);
}

TEST_F(MarchBattles, RaidersDontFindACityOnABattlefield) {
  clearMap();
  records("lordInfo").set("battleGround", gPlayerBattleGround::PYRAMID);
  const int mails = module<mailMgr>().getMails().size(), soldiers = healthy();
  module<romeActivityCtrl>().setState(gAllianceRomeActivityState::RUNNING);
  tick(1800);
  EXPECT_EQ(module<mailMgr>().getMails().size(), mails);
  EXPECT_EQ(healthy(), soldiers);
}

TEST_F(MarchBattles, OnlyARaidThatCameIsToldAsRepelled) {
  const auto repelled = [] {
    return std::ranges::count(records("allianceLog")["logs"].table().values(),
                              gALogType::ROME_ACTIVITY,
                              [](const Value& log) { return log["tp"].integer(); });
  };
  records("army")["troops"].table().set("404", 100000);
  constexpr int kHome = gPlayerBattleGround::CUR_KINGDOM, kAway = gPlayerBattleGround::PYRAMID;
  for (auto [first, then] : {std::pair{kAway, kAway}, {kHome, kAway}, {kHome, kHome}}) {
    records("lordInfo").set("battleGround", first);
    const auto before = repelled();
    module<romeActivityCtrl>().setState(gAllianceRomeActivityState::RUNNING);
    tick(60);
    records("lordInfo").set("battleGround", then);
    tick(3600);
    EXPECT_EQ(repelled() - before, then == kHome) << first;
  }
}

TEST_F(MarchBattles, OneArmyDigsAtAField) {
  const std::vector<MapObject> all = module<realmMap>().objects();
  const MapObject field = *std::ranges::find(all, int(gMapObjTypeDef::mapObjTypeResource),
                                             [](const MapObject& o) { return o.objType(); });
  const MarchQueue first = send(moveLineTypeCollResource, {field.x(), field.y()}, 500);
  pass(first);
  const MarchQueue second = sendFrom(someLord([](const Member&) { return true; }),
                                     moveLineTypeCollResource, {field.x(), field.y()}, 500);
  pass(second);
  EXPECT_TRUE(first.isWorking());
  EXPECT_TRUE(second.isReturning());
}

// A small army is limited by what it can carry, a large one by what the field holds.
TEST_F(MarchBattles, SoldiersWhoCarryMoreBringMoreHome) {
  const std::vector<MapObject> all = module<realmMap>().objects();
  const MapObject field = *std::ranges::find(all, int(gMapObjTypeDef::mapObjTypeResource),
                                             [](const MapObject& o) { return o.objType(); });
  Table levels = records("technology")["levels"].table();
  for (int soldiers : {500, 50000}) {
    double before = 0;
    for (int level : {0, 10}) {
      clearMap();
      records("army")["troops"].table().set("404", 100000);
      levels.set("23011", level);
      const MarchQueue march = send(moveLineTypeCollResource, {field.x(), field.y()}, soldiers);
      pass(march);
      tick(march.getStatusRemainTime() * 0.9);
      const double dug = fieldDigging::dugBy(march)[1]["num"].num();
      EXPECT_GT(dug, before * 1.1) << soldiers;
      before = dug;
    }
  }
}

TEST_F(MarchBattles, ABossHasRewardsForSomeVictoriesADay) {
  for (int i = 0; i < 5; ++i) EXPECT_TRUE(monsters::countBossFight(6, true));
  EXPECT_FALSE(monsters::countBossFight(6, true));
  EXPECT_TRUE(monsters::countBossFight(5, false)) << "others have theirs";
}

// Two bosses of this kind stand on the map, and allies invite the player to fight them. The player
// must be asked before they send an army that would come home with nothing.
TEST_F(MarchBattles, ArmiesOnTheirWayTakeWhatIsLeftOfABosssRewards) {
  constexpr CityTile kOther{332, 386};
  const MapObject boss = weakBoss();
  ASSERT_EQ(module<realmMap>().at(kOther.x, kOther.y)->objId(), boss.objId());
  const std::string kind = std::to_string(boss.objId());
  records("kingdomMap").merge({{"bossAttacks", Table()}, {"bossKills", Table{{kind, 4}}}});
  const auto isLeft = [&] { return map().canGetBossKillRewards(boss.objId()); };
  EXPECT_TRUE(isLeft());

  const Member leader = someLord([](const Member& lord) { return lord.minfo().aid() == ownAid(); });
  MarchQueue rally = sendFrom(leader, moveLineTypeMassBoss, kOther, 900);
  rally.status(gMapMoveLineStatusType::moveLineStatusTypeRally);
  const MarchQueue joined = send(moveLineTypeMassSlave, cityOf(leader), 100, rally.id());
  EXPECT_FALSE(isLeft());
  map().reqBackQueueById(joined.id());
  EXPECT_TRUE(isLeft());

  const MarchQueue first = send(moveLineTypeAttackLord, kOther, 600);
  EXPECT_FALSE(isLeft());
  const MarchQueue second = send(moveLineTypeAttackLord, {boss.x(), boss.y()}, 600);
  const auto spoils = [this](const MarchQueue& march) {
    if (!march.isReturning()) pass(march);
    return march.data()["gathered"].table().size();
  };
  const bool isFirst = first.statusEndTime() < second.statusEndTime();
  EXPECT_GT(spoils(isFirst ? first : second), 0);
  EXPECT_EQ(spoils(isFirst ? second : first), 0);
}

TEST_F(MarchBattles, APlayerWhoBeatsABossSendsAGiftToTheAlliance) {
  const MapObject boss = weakBoss();
  pass(send(moveLineTypeKillNpc, {boss.x(), boss.y()}));
  const std::string own = module<realmWorld>().own().uinfo().nickName();
  Table sent;
  for (const AllianceGift& gift :
       module<allianceGiftCtrl>().getItemListByType(gAllianceGiftType::NORMAL))
    if (gift.playerBaseInfo().nickName() == own) sent = gift.sourceInfo().params();
  EXPECT_EQ(sent["bossType"], boss.objId());
}

// Without extra spoils nobody would choose to fight a boss. Joining a rally costs no stamina, so it
// doesn't earn these spoils.
TEST_F(MarchBattles, ABossPaysForTheStaminaThatHeCosts) {
  records("backpack").set("finds", Table());  // removes items in use that would double the spoils
  records("kingdomMap").merge({{"bossAttacks", Table()}, {"bossKills", Table()}});
  const auto expectSpoils = [](const MapObject& boss, int times) {
    EXPECT_EQ(newestMail().property().data()["spoils"][1]["num"],
              std::floor(times * monsters::spoilsOf(boss.lv()) * 0.7));
  };
  const MapObject boss = weakBoss();
  pass(send(moveLineTypeKillNpc, {boss.x(), boss.y()}));
  expectSpoils(boss, 4);

  const Member leader = someLord([](const Member& lord) { return lord.minfo().aid() == ownAid(); });
  const MapObject next = weakBoss();
  MarchQueue rally = sendFrom(leader, moveLineTypeMassBoss, {next.x(), next.y()}, 900);
  rally.table.merge({{"status", gMapMoveLineStatusType::moveLineStatusTypeRally},
                     {"statusEndTime", rally.statusEndTime() + 3600}});
  const MarchQueue own = send(moveLineTypeMassSlave, cityOf(leader), 100, rally.id());
  pass(own);
  pass(rally);  // the rally sets out
  pass(rally);
  EXPECT_TRUE(own.isReturning());
  expectSpoils(next, 1);
}

TEST_F(MarchBattles, NobodyGathersAgainstAFallenBoss) {
  const MapObject boss = weakBoss();
  const CityTile place{boss.x(), boss.y()};
  const auto gather = [place] {
    return map().dispatch({.queueType = moveLineTypeMassBoss,
                           .toPoint = place,
                           .army = Table::list({Table{{"id", 404}, {"num", 1}}}),
                           .rallyTime = 7200});
  };
  gather();
  const MarchQueue rally = map().getMapEventList()[map().getDispatchQueueCount()];
  pass(send(moveLineTypeKillNpc, place));
  EXPECT_TRUE(rally.isReturning());
  EXPECT_EQ(missedTarget(), i18n("world_boss_name_0" + std::to_string(boss.objId())));
  const int armies = map().getDispatchQueueCount();
  gather();  // the player still saw the boss there
  EXPECT_EQ(map().getDispatchQueueCount(), armies);
}

TEST_F(MarchBattles, NobodyHelpsOrStandsGuardWhereNothingIs) {
  constexpr CityTile kNowhere{381, 441};
  ASSERT_FALSE(module<realmMap>().at(kNowhere.x, kNowhere.y));
  const int armies = map().getDispatchQueueCount();
  for (int type : {moveLineTypeArmyHelp, moveLineTypeResourceHelp, moveLineTypeGuardAllianceBuild,
                   moveLineTypeRoseGarden})
    send(type, kNowhere);
  EXPECT_EQ(map().getDispatchQueueCount(), armies);
}

TEST_F(MarchBattles, AMemberWhoIsExpelledGetsNoMoreHelp) {
  clearMap();
  const Member ally = someLord([](const Member& lord) {
    return lord.minfo().aid() == ownAid() && lord.minfo().rank() < gAllianceRank::R4;
  });
  const MarchQueue help = send(moveLineTypeArmyHelp, cityOf(ally), 500);
  pass(help);
  ASSERT_TRUE(help.isWorking());
  const MarchQueue late = send(moveLineTypeArmyHelp, cityOf(ally), 500);
  module<allianceMgr>().reqExpelMember(ally.minfo().uid());
  tick(1);
  EXPECT_TRUE(help.isReturning()) << "the map wouldn't let the player call it back";
  pass(late);
  tick(1);
  EXPECT_TRUE(late.isReturning());
}

TEST_F(MarchBattles, ATreasureIsDugOutOnce) {
  auto& maps = module<treasureMapCtrl>();
  const double held = module<backpackCtrl>().getItemCount(802611);
  ASSERT_GE(held, 3);
  maps.sendTreasureMapByRange(1, 3);
  const TreasureMap first = *maps.getTreasureMapDataByIndex(1);
  const CityTile place{first.x(), first.y()};
  ASSERT_TRUE(module<realmMap>().at(place.x, place.y)) << "it can be seen on the map";
  const double gold = playerGoods::count(gIDDef::GOLD);

  // The army is called back before the chest has been dug out.
  MarchQueue march = send(moveLineTypeDigTreasure, place);
  EXPECT_TRUE(maps.getTreasureMapDataByIndex(1)->isMarch());
  EXPECT_EQ(send(moveLineTypeDigTreasure, place).id(), march.id()) << "one digs, not two";
  pass(march);
  ASSERT_TRUE(march.isWorking());
  map().reqBackQueueById(march.id());
  pass(march);
  EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold);
  EXPECT_EQ(module<backpackCtrl>().getItemCount(802611), held);

  march = send(moveLineTypeDigTreasure, place);
  for (int i = 0; i < 3; ++i) pass(march);  // the way there, the digging, the way home
  EXPECT_GT(playerGoods::count(gIDDef::GOLD), gold);
  EXPECT_EQ(module<backpackCtrl>().getItemCount(802611), held - 1);
  EXPECT_FALSE(module<realmMap>().at(place.x, place.y));
}

}  // namespace
