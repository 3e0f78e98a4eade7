/*
 * Exercises marches, rallies, garrisons, war hall entries and watch tower warnings through the
 * player's controllers. The usual path is to find a march or map object in the starting realm, act
 * through kingdomMapCtrl or an item, move time on with tick, and read the outcome from the queues
 * or from a message. Where a message is checked, listen comes before the request that causes it. A
 * MarchQueue is a view of a live march, so one taken early shows later changes of status and time.
 * List and Table count from 1, whereas the std::vector of allies counts from 0.
 */
#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/constValue.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/armyDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/realm/shared/goods.h"
#include "app/realm/world/marches.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/allianceWorks/allianceHelp.h"
#include "app/state/allianceWorks/allianceTerritoryAPI.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/cityBase.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/ownUid.h"
#include "app/state/world/allianceWarSettingCtrl.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "app/state/world/realmMap.h"
#include "app/state/world/worldMapDefine.h"
#include "realmTest.h"

using namespace gMapMoveLineServerType;

namespace {

class KingdomMap : public RealmTest {
 protected:
  kingdomMapCtrl& map() { return module<kingdomMapCtrl>(); }
  KingdomMapCell& cell() { return map().kingdomMapCell; }
  long long ownUid() { return module<realmWorld>().own().minfo().uid(); }

  // Returns the first march in the local queue that has both this type and this status. If there
  // is none it records a failure, which doesn't end the test, and returns an empty MarchQueue.
  MarchQueue find(int type, int status) {
    for (const Table::Entry& e : cell().localQueueMgr.marches)
      if (MarchQueue march = e.value; march.queueType() == type && march.status() == status)
        return march;
    ADD_FAILURE() << "no march of kind " << type;
    return {};
  }
};

// An id is joined from numbers with dashes: "396-410-19-1-1" begins with x 396, y 410 and object
// type 19. Splitting and joining must give the same text again.
TEST_F(KingdomMap, ObjectsHaveIdsThatTellTheirPlace) {
  auto parts = kingdomMapUtil::gSplitId("396-410-19-1-1");
  EXPECT_EQ(parts.x, 396);
  EXPECT_EQ(parts.objType, gMapObjTypeDef::mapObjTypeAllianceBuild);
  EXPECT_EQ(parts.objId, 1);
  EXPECT_EQ(kingdomMapUtil::joinId(parts), "396-410-19-1-1");
  // An empty id must split into zeros instead of failing.
  EXPECT_EQ(kingdomMapUtil::gSplitId("").x, 0);

  auto city = module<realmMap>().city(ownUid());
  ASSERT_TRUE(city);
  // The id of a city that was found by its owner must lead back to an object of the same owner,
  // while a well-formed id with nothing behind it gives an empty result.
  EXPECT_EQ(module<realmMap>().object(city->id())->uid(), ownUid());
  EXPECT_FALSE(module<realmMap>().object("1-1-4-0-7"));
}

TEST_F(KingdomMap, WhatAnAllianceHasBuiltStaysWhenThePlayerLeavesIt) {
  const long long aid = module<realmWorld>().own().minfo().aid();
  // Captures the alliance id by value at the start, so it keeps asking for the first alliance
  // after the player has moved to another one.
  const auto isThere = [=](int x, int y, int type) {
    const auto built = module<realmMap>().at(x, y);
    return built && built->objType() == type && built->aid() == aid;
  };
  const auto expectAll = [&] {
    EXPECT_TRUE(isThere(396, 410, gMapObjTypeDef::mapObjTypeAllianceBuild));
    EXPECT_TRUE(isThere(404, 411, gMapObjTypeDef::mapObjTypeSuperResource));
    EXPECT_TRUE(isThere(392, 420, gMapObjTypeDef::mapTypeRoseGarden));
  };
  expectAll();
  module<allianceMgr>().reqQuitAlliance();
  expectAll();
  // Joining a second alliance shows that the buildings don't take over the player's new alliance
  // id either.
  module<allianceMgr>().reqJoinAlliance(3106);
  EXPECT_NE(module<realmWorld>().own().minfo().aid(), aid);
  expectAll();
  EXPECT_GT(map().garrison(392, 420).size(), 0) << "its members pick on";
  tick(3 * 86400);
  EXPECT_FALSE(isThere(404, 411, gMapObjTypeDef::mapObjTypeSuperResource)) << "it is dug out";
  // After the three days neither site may have a garrison: the dug out resource is gone, and the
  // armies at the other site have left as well.
  for (const CityTile& site : {CityTile{404, 411}, {392, 420}})
    EXPECT_EQ(map().garrison(site.x, site.y).size(), 0);
}

TEST_F(KingdomMap, AMemberWhoIsExpelledTakesHisArmiesHome) {
  const CityTile palace{396, 410};
  // Counted before the expulsion, because the check is relative: one army of that member stands
  // here, so the garrison must shrink by exactly one.
  const int guards = map().garrison(palace.x, palace.y).size();
  constexpr long long kGuard = 1200788;
  module<allianceMgr>().reqExpelMember(kGuard);
  tick(1);
  EXPECT_EQ(map().garrison(palace.x, palace.y).size(), guards - 1);
}

TEST_F(KingdomMap, TheWarHallSortsMarchesByWhomTheyStrike) {
  EXPECT_GT(cell().getWarHallAttackCount(), 0);
  EXPECT_GT(cell().getWarHallDefendCount(), 0);
  EXPECT_GT(cell().getWarHallActivityCount(), 0);
  MarchQueue rally = find(moveLineTypeMassBoss, gMapMoveLineStatusType::moveLineStatusTypeRally);
  WarHallEntry entry = cell().getWarHallData(rally.id());
  EXPECT_TRUE(entry.isMass());
  EXPECT_EQ(entry.newClassType(), gAllianceQueueClassType::pve);
  // The army that leads the rally comes first in the entry's queues, and the entry is looked up by
  // the id of that army.
  EXPECT_EQ(entry.queues()[1].id(), rally.id());
  List<MarchQueue> side = cell().getMassQueuesAttackQueues(rally);
  // Four is the leader's army plus the three that joined it. The leader must also be first in this
  // list.
  EXPECT_EQ(side.size(), 4);
  EXPECT_EQ(side[1].uid(), rally.uid());
}

// Checks two orders in one pass: entries with an army of the player come before the others, and
// within each of these two groups the rallies are sorted by the end of their current status.
TEST_F(KingdomMap, TheWarHallLeadsToWhatStandsThereAndBeginsWithThePlayersOwn) {
  bool isOwnPast = false;
  double end = 0;
  for (const Table::Entry& e : cell().getAllWarHallQueue()) {
    const MarchQueue first = WarHallEntry(e.value).queues()[1];
    const Table to = first.to();
    // The target's coordinates must lead to something that stands on the map, or a tap on the
    // entry would show an empty field.
    EXPECT_TRUE(module<realmMap>().at(to["x"].integer(), to["y"].integer())) << first.id();
    bool isOwn = false;
    // An entry counts as the player's own if any army in it is his, even when an ally leads it.
    for (const MarchQueue& member : cell().getMassQueuesAttackQueues(first))
      isOwn |= member.uid() == ownUid();
    EXPECT_FALSE(isOwn && isOwnPast) << first.id();
    // On the first entry without the player's armies, std::exchange returns false and sets the
    // flag, so `end` is reset once for the second group. With own rallies ending at 50 and 90 and
    // an ally's at 30, the 30 is compared with 0. For later entries the exchange returns true and
    // `end` is kept.
    if (!isOwn && !std::exchange(isOwnPast, true)) end = 0;
    if (WarHallEntry(e.value).isMass()) {
      EXPECT_GE(first.statusEndTime(), end) << first.id();
      end = first.statusEndTime();
    }
  }
  // At least one entry without the player must have been seen, otherwise the order of the two
  // groups was never put to the test.
  EXPECT_TRUE(isOwnPast);
}

TEST_F(KingdomMap, AlliesGatherAgainAndCallThePlayerWhereHeHasAPlace) {
  listen("MESSAGE_ALLIANCE_WAR_INVITE_REQ");
  // This makes 24000 seconds, in steps of a minute.
  for (int i = 0; i < 400; ++i) tick(60);  // until all initial marches are over
  EXPECT_GT(cell().getWarHallActivityCount(), 0);
  ASSERT_GT(heard_.size(), 1u);
  // Takes the newest invitation, whose rally should still be in the queue; an older one may have
  // set out and ended by now.
  const auto rally = cell().localQueueMgr.getQueue(heard_.back()["data"][1]["massId"]);
  ASSERT_TRUE(rally);
  // An invitation makes sense only for a rally that the player hasn't joined, so none of its
  // armies may be his.
  for (const MarchQueue& member : cell().getMassQueuesAttackQueues(*rally))
    EXPECT_NE(member.uid(), ownUid());
}

TEST_F(KingdomMap, ThingsOfTheBagHurryAMarchAndCallItBack) {
  constexpr int kSpeedUp = 300701, kRecall = 300801;
  // Read before one of each item is gained. If the count is the same at the end, the gained recall
  // was used up, and no more than that.
  const double recalls = module<backpackCtrl>().getItemCount(kRecall);
  for (int id : {kSpeedUp, kRecall}) playerGoods::gain(id, 1);
  const CityTile home = playerCity().getCurCityPos();
  map().dispatch({.queueType = moveLineTypeToCamp,
                  .toPoint = {home.x + 40, home.y},
                  .army = Table::list({Table{{"id", 505}, {"num", 10}}})});
  // The list counts from 1, so the entry at its size is the last one, which is the march just
  // sent.
  const MarchQueue march = cell().ownMarches()[cell().ownMarches().size()];
  const double before = march.getStatusRemainTime();
  module<backpackCtrl>().reqUseItem(kSpeedUp, 1, Table{{"troopsID", march.id()}});
  // The item halves what remains, 600 seconds becoming 300 for example. The tolerance is one
  // second.
  EXPECT_NEAR(march.getStatusRemainTime(), before / 2, 1);
  module<backpackCtrl>().reqUseItem(kRecall, 1, Table{{"troopsID", march.id()}});
  EXPECT_TRUE(march.isReturning());
  EXPECT_EQ(module<backpackCtrl>().getItemCount(kRecall), recalls);
}

TEST_F(KingdomMap, ThePlayerHurriesThoseWhoComeToHelpHim) {
  constexpr int kSpeedUp = 300701;
  // Two are gained so that the second request can't fail for lack of items. It has to be refused
  // because that march goes to someone else.
  playerGoods::gain(kSpeedUp, 2);
  const double before = module<backpackCtrl>().getItemCount(kSpeedUp);
  MarchQueue toHim, toAnother;
  for (const Table::Entry& e : cell().localQueueMgr.marches) {
    const MarchQueue march = e.value;
    // Skips armies that have already arrived, since they have no way left to shorten.
    if (march.queueType() != moveLineTypeArmyHelp || march.isWorking()) continue;
    (march.to()["uid"] == ownUid() ? toHim : toAnother) = march;
  }
  const double left = toHim.getStatusRemainTime();
  for (const MarchQueue& march : {toHim, toAnother})
    module<backpackCtrl>().reqUseItem(kSpeedUp, 1, Table{{"troopsID", march.id()}});
  EXPECT_NEAR(toHim.getStatusRemainTime(), left / 2, 1);
  // Only one item may be gone: the refused request must not use one up.
  EXPECT_EQ(module<backpackCtrl>().getItemCount(kSpeedUp), before - 1);
}

TEST_F(KingdomMap, ThePlayerHurriesAnAllysRallyThatHeHasSetOutWith) {
  constexpr int kSpeedUp = 300701;
  playerGoods::gain(kSpeedUp, 1);
  MarchQueue own;
  // A march with a massId has joined a rally, and this id is that of the rally's leading march in
  // the local queue.
  for (const MarchQueue& march : cell().ownMarches())
    if (march.massId()) own = march;
  const MarchQueue rally = *cell().localQueueMgr.getQueue(own.massId());
  // Steps one second past the end of the gathering, so that the rally is on its way and the
  // speed-up shortens the journey.
  tick(rally.getStatusRemainTime() + 1);
  const double left = rally.getStatusRemainTime();
  module<backpackCtrl>().reqUseItem(kSpeedUp, 1, Table{{"troopsID", own.id()}});
  EXPECT_NEAR(rally.getStatusRemainTime(), left / 2, 1);
  // Compared with the rally's remaining time and not with its own earlier one, because the joined
  // army has to arrive together with the rally.
  EXPECT_NEAR(own.getStatusRemainTime(), left / 2, 1);
}

TEST_F(KingdomMap, SingleMarchesToOneTargetAreOneEntryTheFirstToArriveFirst) {
  for (const Table::Entry& e : cell().getAllWarHallQueue()) {
    WarHallEntry entry = e.value;
    // Only an entry of single marches with at least two of them can show an order, so rallies and
    // lone marches are passed over.
    if (entry.isMass() || entry.queues().size() < 2) continue;
    List<MarchQueue> sorted = cell().getSortWarHallQueues(e.key);
    EXPECT_EQ(sorted.size(), entry.queues().size());
    EXPECT_LE(sorted[1].getStatusRemainTime(), sorted[2].getStatusRemainTime());
    // One fitting entry is enough. If the loop ends without one, the FAIL below keeps the test
    // from passing with nothing checked.
    return;
  }
  FAIL() << "no two marches to one target";
}

TEST_F(KingdomMap, ARallySetsOutWithThoseWhoCameAndLeavesTheOthers) {
  MarchQueue rally = find(moveLineTypeMassBoss, gMapMoveLineStatusType::moveLineStatusTypeRally);
  Table joined = cell().localMassQueueMgr.getSlaveQueueMap(rally.id());
  // The later count of 2 relies on these three: one of them is still on its way and is made late
  // below, the other two are already there.
  ASSERT_EQ(joined.count(), 3);
  for (const Table::Entry& e : joined)  // makes the armies that haven't arrived yet come too late
    if (MarchQueue march = e.value; !march.isWorking())
      march.statusEndTime(rally.statusEndTime() + 60);
  listen("MESSAGE_ALLIACNE_WAR_UPDATE_STATUS_NEW");
  // Goes one second past the end of the gathering, when the rally sets out and the late army is
  // dropped from it.
  tick(rally.getStatusRemainTime() + 1);
  EXPECT_EQ(reply("MESSAGE_ALLIACNE_WAR_UPDATE_STATUS_NEW")["indexID"], rally.id());
  EXPECT_EQ(rally.status(), gMapMoveLineStatusType::moveLineStatusTypeMoving);
  EXPECT_EQ(cell().localMassQueueMgr.getSlaveQueueMap(rally.id()).count(), 2);

  listen("MESSAGE_ALLIACNE_WAR_MAIN_DELETE_NEW");
  // The remaining time is now that of the journey to the boss, so this step takes the rally to its
  // target.
  tick(rally.getStatusRemainTime() + 1);
  tick();
  Value lostClass;
  // Deletions of other entries may have been heard too, so the one with this rally's id is picked
  // out. If there is none, lostClass stays empty and the check fails.
  for (const Table& m : heard_)
    if (m["indexID"] == rally.id()) lostClass = m["newClassType"];
  EXPECT_EQ(lostClass, gAllianceQueueClassType::pve);
  EXPECT_FALSE(cell().isHasWarHallQueues(rally.id()));
}

TEST_F(KingdomMap, AnArmyIsAwayUntilItComesHome) {
  armyCtrl& army = module<armyCtrl>();
  double before = army.getArmyCount(404, gArmyOpType::normal);
  int marches = map().getDispatchQueueCount();
  // Takes the fifth member of the player's alliance as the one to be helped.
  auto member = module<realmWorld>().members(
      *module<realmWorld>().alliance(module<realmWorld>().own().minfo().aid()))[5];
  auto city = module<realmMap>().city(member.minfo().uid());
  MarchOrder order{.queueType = moveLineTypeArmyHelp,
                   .toPoint = {city->x(), city->y()},
                   .army = Table::list({Table{{"id", 404}, {"num", 500}}})};
  map().dispatch(order);
  // The soldiers are taken off at dispatch and not on arrival.
  EXPECT_EQ(army.getArmyCount(404, gArmyOpType::normal), before - 500);
  EXPECT_EQ(map().getDispatchQueueCount(), marches + 1);
  EXPECT_TRUE(map().hasArmyHelpQueue2Player(member.minfo().uid()));

  // The new march is expected at the end of the list, one past the earlier count.
  MarchQueue march = map().getMapEventList()[marches + 1];
  tick(march.getStatusRemainTime() + 1);
  EXPECT_TRUE(march.isWorking());
  map().reqBackQueueById(march.id());
  tick();
  // The ally no longer counts as helped as soon as the army turns back, although the soldiers are
  // still on the road and return only after the next step.
  EXPECT_FALSE(map().hasArmyHelpQueue2Player(member.minfo().uid()));
  tick(march.getStatusRemainTime() + 1);
  EXPECT_EQ(army.getArmyCount(404, gArmyOpType::normal), before);
  EXPECT_EQ(map().getDispatchQueueCount(), marches);

  // These orders name more soldiers than there are, in one part or in two, or a negative number.
  for (const auto& [one, other] : {std::pair{before + 1, 0.0}, {before, 1.0}, {-5.0, 0.0}}) {
    // In the second case each part fits alone, but together they are one soldier too many, so the
    // parts must be summed by id. In the third, subtracting -5 would add five soldiers to the
    // city.
    order.army =
        Table::list({Table{{"id", 404}, {"num", one}}, Table{{"id", 404}, {"num", other}}});
    map().dispatch(order);
    // A refused order must leave nothing behind, neither a march nor missing soldiers.
    EXPECT_EQ(map().getDispatchQueueCount(), marches);
    EXPECT_EQ(army.getArmyCount(404, gArmyOpType::normal), before);
  }
}

TEST_F(KingdomMap, APlayerWhoWasAwayForDaysFindsHisArmiesAtHome) {
  const std::vector<MapObject> all = module<realmMap>().objects();
  // Searches by projection: objType() of each object is compared with the type, and the first
  // resource field found is taken.
  const MapObject field = *std::ranges::find(all, int(gMapObjTypeDef::mapObjTypeResource),
                                             [](const MapObject& o) { return o.objType(); });
  map().dispatch({.queueType = moveLineTypeCollResource,
                  .toPoint = {field.x(), field.y()},
                  .army = Table::list({Table{{"id", 404}, {"num", 500}}})});
  const long long id = map().getMapEventList()[map().getDispatchQueueCount()].id();
  ASSERT_TRUE(map().hasQueue2MapObj(field.id()));
  tick(10 * 86400);  // the whole journey in one step
  // Arrival, gathering and return all fall within the one step, and have to be worked through in
  // turn until the march is removed.
  EXPECT_FALSE(cell().localQueueMgr.getQueue(id));
  // Whatever is still listed must be standing at its work; no march may be left moving when its
  // time is long past.
  for (const MarchQueue& march : map().getMapEventList()) EXPECT_TRUE(march.isWorking());
}

TEST_F(KingdomMap, WhatIsCalledBackBringsItsLoadHomeByTheShortestWay) {
  const double wood = playerGoods::count(gIDDef::WOOD);
  const int marches = map().getDispatchQueueCount();
  // One order carries wood, the other only gathers a rally. Both are called back right after
  // dispatch, when they have covered hardly any way.
  const MarchOrder orders[] = {
      {.queueType = moveLineTypeResourceHelp,
       .toPoint = {409, 436},
       .resourceList = Table::list({Table{{"id", gIDDef::WOOD}, {"num", 5000}}})},
      {.queueType = moveLineTypeMass, .toPoint = {537, 471}, .rallyTime = 300}};
  for (const MarchOrder& order : orders) {
    map().dispatch(order);
    ASSERT_EQ(map().getDispatchQueueCount(), marches + 1);
    map().reqBackQueueById(map().getMapEventList()[marches + 1].id());
    // Two seconds are enough only if the way back is as long as the way covered. A return timed by
    // the whole distance would still be running.
    tick(2);
    EXPECT_EQ(map().getDispatchQueueCount(), marches);
    // The 5000 wood taken at dispatch must be back in full. The rally carries none, so for it the
    // count simply stays.
    EXPECT_EQ(playerGoods::count(gIDDef::WOOD), wood);
  }
}

TEST_F(KingdomMap, TheWatchTowerShowsWhatItsLevelReveals) {
  std::optional<MarchQueue> attack, help;
  for (const Table::Entry& e : cell().localWatchTowerQueueMgr.getAllWatchTowerQueue()) {
    MarchQueue march = e.value;
    if (march.queueType() == moveLineTypeAttackLord) attack = march;
    if (march.queueType() == moveLineTypeArmyHelp) help = march;
  }
  ASSERT_TRUE(attack && help);
  Building tower;
  // Building is a view of the city's own entry, so setting the level on it below changes what the
  // march's filter sees.
  for (const Value& b : playerCity().getBuildList().values())
    if (Building(b).bid() == 104) tower = b;
  // One row for a tower level and what it reveals. The four flags turn on in steps: nothing at 4,
  // time and total at 8, the kinds of soldiers at 12, their numbers at 13.
  struct Case {
    int level;
    bool isTimeShown, isTotalShown, areKindsShown, areCountsShown;
  };
  for (Case c : {Case{4, false, false, false, false}, Case{8, true, true, false, false},
                 Case{12, true, true, true, false}, Case{13, true, true, true, true}}) {
    tower.lv(c.level);
    auto shown = attack->getFilterDataByWatchTower();
    EXPECT_EQ(shown.getStatusRemainTime().has_value(), c.isTimeShown) << c.level;
    EXPECT_EQ(shown.from().has("totalCount"), c.isTotalShown) << c.level;
    EXPECT_EQ(shown.getFromArmy().size() > 0, c.areKindsShown) << c.level;
    // Where the army is hidden the list is empty, and reading its first entry must give 0 and not
    // fail.
    EXPECT_EQ(shown.getFromArmy()[1]["num"].num() > 0, c.areCountsShown) << c.level;
    // An ally's help is shown with its numbers at all four levels, even at 4 where an attack shows
    // nothing.
    EXPECT_GT(help->getFilterDataByWatchTower().getFromArmy()[1]["num"].num(), 0);
  }
  EXPECT_GT(attack->from()["army"][1]["num"].num(), 0) << "the march itself keeps everything";
}

TEST_F(KingdomMap, ScoutsThatTheTowerDoesNotSeeSilenceNoOtherWarning) {
  // Lowers the tower to level 1 before the scouts are added.
  for (const Value& b : playerCity().getBuildList().values())
    if (Building tower = b; tower.bid() == 104) tower.lv(1);
  const MarchQueue attack =
      find(moveLineTypeAttackLord, gMapMoveLineStatusType::moveLineStatusTypeMoving);
  const auto city = module<realmMap>().city(ownUid());
  // The nine scouts come from the attacker himself, go to the player's city and arrive with the
  // attack, so they are as likely as possible to be mixed up with it.
  for (int i = 0; i < 9; ++i)
    marches::add(Table{{"queueType", moveLineTypeScout},
                       {"status", gMapMoveLineStatusType::moveLineStatusTypeMoving},
                       {"statusEndTime", attack.statusEndTime()}},
                 attack.uid(), {city->x(), city->y()});
  // The attack alone has to keep the warning on.
  EXPECT_TRUE(cell().localWatchTowerQueueMgr.isRedFrm());
}

TEST_F(KingdomMap, IgnoredMarchesWarnNoMore) {
  auto& tower = cell().localWatchTowerQueueMgr;
  EXPECT_TRUE(tower.isRedFrm());
  // Marks the marches now listed as ignored. The warning goes out once none is left that isn't
  // ignored.
  tower.addRecordQ(tower.getAllWatchTowerQueue());
  EXPECT_FALSE(tower.isRedFrm());
  for (const Table::Entry& e : tower.getAllWatchTowerQueue())
    EXPECT_TRUE(MarchQueue(e.value).isRedFrmIgnore());
  listen("MESSAGE_CLIENT_WATCHTOWER_INGORECONTROLONE");
  Value first = (*tower.getAllWatchTowerQueue().begin()).value["id"];
  // "sub" takes a single march off the ignored ones again, and the message repeats the kind of
  // change.
  tower.controlRecordQ(first, "sub");
  EXPECT_EQ(reply("MESSAGE_CLIENT_WATCHTOWER_INGORECONTROLONE")["controlType"], "sub");
  EXPECT_FALSE(tower.getWatchTowerData(first)->isRedFrmIgnore());
}

TEST_F(KingdomMap, TheFilterSetsWeakPlayersMarchesAside) {
  allianceWarSettingCtrl& setting = module<allianceWarSettingCtrl>();
  struct Case {
    WarFilter filter;
    bool isSetAside;
  };
  auto filter = [](bool single, bool level, int levelNum, bool power, double powerNum) {
    return WarFilter(Table{{"single", single},
                           {"level", level},
                           {"levelNum", levelNum},
                           {"power", power},
                           {"powerNum", powerNum}});
  };
  // Each filter is asked about level 15 and power 500000. Level 20 sets the march aside, level 10
  // doesn't, and without `single` nothing is. With both limits on, passing one is enough: 15 is
  // below 20, but 500000 is above 1000. The last row has only the power limit, 900000, which isn't
  // reached.
  for (const Case& c :
       {Case{filter(true, true, 20, false, 0), true}, Case{filter(true, true, 10, false, 0), false},
        Case{filter(false, true, 20, false, 0), false},
        Case{filter(true, true, 20, true, 1000), false},
        Case{filter(true, false, 0, true, 900000), true}}) {
    setting.updateSetting(c.filter);
    EXPECT_EQ(setting.isSetAside(false, 15, 500000), c.isSetAside);
    // With true as the first argument no filter of the table sets the march aside.
    EXPECT_FALSE(setting.isSetAside(true, 15, 500000));
  }
  // Puts a default filter back after the last row.
  setting.updateSetting(WarFilter());
}

TEST_F(KingdomMap, ABuildingTellsItsGarrisonAndTakesAnotherCaptain) {
  MarchQueue guard =
      find(moveLineTypeGuardAllianceBuild, gMapMoveLineStatusType::moveLineStatusTypeWorking);
  int x = guard.to()["x"].integer(), y = guard.to()["y"].integer();
  listen("MESSAGE_SERVER_WORLD_MAP_REQUEST_OBJECT_INFO");
  map().reqMapObjInfo(x, y, guard.getToId(), 12);
  Table build = reply("MESSAGE_SERVER_WORLD_MAP_REQUEST_OBJECT_INFO")["data"]["build"].table();
  ASSERT_GE(build["guards"].table().size(), 2);
  // At first the captain is the guard who is first in the list. The second is then appointed,
  // which is why at least two are needed.
  EXPECT_EQ(build["captainerId"], build["guards"][1]["playerID"]);
  EXPECT_GT(build["hp"].num(), 0);

  listen("MESSAGE_SERVER_WORLD_MAP_INSTANCE_MODIFY");
  map().reqChangeBuildCaptain(build["guards"][2]["playerID"], x, y);
  EXPECT_EQ(reply("MESSAGE_SERVER_WORLD_MAP_INSTANCE_MODIFY")["data"][1]["build"]["captainerId"],
            build["guards"][2]["playerID"]);

  constexpr CityTile kStormed{537, 468};
  ASSERT_GT(map().garrison(kStormed.x, kStormed.y).size(), 0);
  const MapObject stormed = *module<realmMap>().at(kStormed.x, kStormed.y);
  // garrison() lists whatever army stands at the place, also the attackers, while the building's
  // own total counts only its defenders.
  EXPECT_EQ(map().getBuild(stormed)["guardArmyTotalNum"], 0)
      << "who fights there against its owners doesn't guard it";
  listen("MESSAGE_WORLD_MAP_ARMYHELP_REQDATA");
  // The room for help can be asked by object id, as here, or by a player's uid with the second
  // argument left empty.
  map().reqArmyHelpNum({}, stormed.id());
  EXPECT_EQ(reply("MESSAGE_WORLD_MAP_ARMYHELP_REQDATA")["data"]["curNum"], 0)
      << "nor takes the room of those who help";
}

TEST_F(KingdomMap, FiveAlliesGuardABuildingAndLeaveRoomForThePlayer) {
  for (const TerritoryBuilding& building : module<allianceTerritoryAPI>().getBuildings()) {
    if (!building.isPlaced()) continue;
    const CityTile at = building.getPos();
    // Calls more often than once to show that repeated calls for help don't send allies beyond the
    // limit.
    for (int call = 0; call < 3; ++call)
      module<allianceHelp>().reqHelpBuild(building.bid(), building.id().integer());
    int guards = 0;
    // Adds 1 for each guarding march whose destination is this building, and 0 for the others.
    for (const Table::Entry& e : map().kingdomMapCell.localQueueMgr.marches)
      guards += MarchQueue(e.value).queueType() == moveLineTypeGuardAllianceBuild &&
                MarchQueue(e.value).isHeadingFor(at.x, at.y);
    EXPECT_EQ(guards, gConstValue::ALLIANCE_ARMY_PEOPLE_COUNT);
    const int before = map().getDispatchQueueCount();
    map().dispatch({.queueType = moveLineTypeGuardAllianceBuild,
                    .toPoint = at,
                    .army = Table::list({Table{{"id", 404}, {"num", 10}}})});
    // The allies have reached their limit, yet the player's own army must still be accepted.
    EXPECT_EQ(map().getDispatchQueueCount(), before + 1);
    return;
  }
}

TEST_F(KingdomMap, AStrongholdHoldsAsManyArmiesAsItTells) {
  const MapObject stronghold = *module<realmMap>().at(348, 432);
  const CityTile at{stronghold.x(), stronghold.y()};
  const int most = worldMapDefine::getNeutralBuildingMaxTeamCount(stronghold.objId());
  // The stronghold's limit has to be above that of alliance buildings, otherwise the test couldn't
  // tell which of the two is applied.
  ASSERT_GT(most, gConstValue::ALLIANCE_ARMY_PEOPLE_COUNT);
  const long long aid = module<realmWorld>().own().minfo().aid();
  std::vector<long long> allies;
  for (const Member& lord : module<realmWorld>().lords())
    if (lord.minfo().aid() == aid && lord.minfo().uid() != ownUid())
      allies.push_back(lord.minfo().uid());
  // Puts a guard straight into the realm as already working, without a dispatch and its checks.
  // Each index gives another ally, so no one guards twice.
  const auto guardAs = [&](int i) {
    marches::add(Table{{"queueType", moveLineTypeGuardAllianceBuild},
                       {"status", gMapMoveLineStatusType::moveLineStatusTypeWorking}},
                 allies[std::size_t(i)], at);
  };
  // Sends an army of the player and tells from the number of his marches whether it was accepted.
  const auto isTakenIn = [&] {
    const int before = map().getDispatchQueueCount();
    map().dispatch({.queueType = moveLineTypeGuardAllianceBuild,
                    .toPoint = at,
                    .army = Table::list({Table{{"id", 404}, {"num", 10}}})});
    return map().getDispatchQueueCount() > before;
  };
  for (int i = 0; i < most; ++i) guardAs(i);
  EXPECT_FALSE(isTakenIn());
  const List<MarchQueue> guards = map().garrison(at.x, at.y);
  // Sending one guard away frees exactly one place, which the player's army may then take.
  marches::turnBack(guards[1]);
  EXPECT_TRUE(isTakenIn());
}

TEST_F(KingdomMap, ReinforcementsAreListedAndGoHome) {
  listen("MESSAGE_REINFORCEMENTS_ADD");
  map().reqArmyHelpList();
  Table troops = reply("MESSAGE_REINFORCEMENTS_ADD")["data"].table();
  ASSERT_EQ(troops.size(), 2);
  Value id = troops[1]["data"]["id"];
  listen("MESSAGE_REINFORCEMENTS_SUB");
  // The player calls back an army that isn't his own but stands in his city, and the message names
  // it as gone.
  map().reqBackQueueById(id);
  EXPECT_EQ(reply("MESSAGE_REINFORCEMENTS_SUB")["data"][1], id);

  listen("MESSAGE_WORLD_MAP_ARMYHELP_REQDATA");
  map().reqArmyHelpNum(ownUid(), {});
  Table room = reply("MESSAGE_WORLD_MAP_ARMYHELP_REQDATA")["data"].table();
  EXPECT_GT(room["curNum"].num(), 0);
  EXPECT_GT(room["maxNum"].num(), room["curNum"].num());
  map().reqArmyHelpNum(1200142, {});
  EXPECT_EQ(reply("MESSAGE_WORLD_MAP_ARMYHELP_REQDATA")["data"]["curNum"], 0)
      << "who waits there for a rally doesn't help";
  // For this uid the reply brings an error code in place of the numbers.
  map().reqArmyHelpNum(99, {});
  EXPECT_EQ(reply("MESSAGE_WORLD_MAP_ARMYHELP_REQDATA")["errCode"],
            gErrDef::Err_MAP_QUEUE_POS_CHANGE);
}

TEST_F(KingdomMap, AnInvitationIsRememberedByItsRally) {
  MarchQueue rally = find(moveLineTypeMass, gMapMoveLineStatusType::moveLineStatusTypeRally);
  listen("MESSAGE_ALLIANCE_WAR_INVITE_TIME");
  map().reqInviteJoinMass(rally.id(), Table::list({1200142}));
  EXPECT_FALSE(reply("MESSAGE_ALLIANCE_WAR_INVITE_TIME").isEmpty());
  // The time of the invitation is kept with the player under the rally's id.
  EXPECT_GT(module<realmWorld>().own().minfo().inviteMassTime().byId(rally.id()).num(), 0);
  EXPECT_TRUE(map().isHasMassQueue()) << "the player joined one";
}

TEST_F(KingdomMap, EachDayABossRewardsAnew) {
  EXPECT_FALSE(map().canGetBossAttackRewards(2));
  EXPECT_FALSE(map().canGetBossKillRewards(3));
  tick(1);
  // A step of 86400 seconds crosses the change of day whatever the time at the start.
  tick(86400);
  EXPECT_TRUE(map().canGetBossAttackRewards(2));
  EXPECT_TRUE(map().canGetBossKillRewards(3));
}

}  // namespace
