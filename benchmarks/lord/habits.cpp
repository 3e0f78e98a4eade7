/*
 * Plays the game as a lord would, through the state modules and requests of the client.
 * lookAround() and takeLeave() each run a fixed list of habits: the first for a visit, the second
 * before the lord stays away for `lord.away` seconds. The habits send their requests through
 * done(), which waits for each answer, so a later step works with the state that earlier ones
 * left. They share the Lord, which holds savings, wants, goals and the level of prey. build() sets
 * the savings that study(), train() and setTraps() then leave alone, so it has to run before them.
 */
#include "lord/habits.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <set>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/alliance/mobilizationDef.h"
#include "app/constdef/chat/mailDef.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/edition.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/armyDef.h"
#include "app/constdef/player/backpackDef.h"
#include "app/constdef/player/buffDef.h"
#include "app/constdef/safeResources.h"
#include "app/constdef/wholeDefine.h"
#include "app/constdef/world/conquestWarDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/state/activities/loginRewardCtrl.h"
#include "app/state/activities/meritRead.h"
#include "app/state/activities/newDailyQuestCtrl.h"
#include "app/state/activities/taskCtrl.h"
#include "app/state/activities/timeRewardCtrl.h"
#include "app/state/activities/treviFountainCtrl.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/permissionCtrl.h"
#include "app/state/allianceWorks/allianceGiftCtrl.h"
#include "app/state/allianceWorks/allianceHelp.h"
#include "app/state/allianceWorks/allianceLargeRes.h"
#include "app/state/allianceWorks/allianceScience.h"
#include "app/state/allianceWorks/allianceStore.h"
#include "app/state/allianceWorks/allianceTerritoryAPI.h"
#include "app/state/allianceWorks/allianceTreasureCtrl.h"
#include "app/state/allianceWorks/allianceltCtrl.h"
#include "app/state/arena/arenaCtrl.h"
#include "app/state/arena/arenaRead.h"
#include "app/state/base/configTable.h"
#include "app/state/base/playerDeeds.h"
#include "app/state/battles/mailMgr.h"
#include "app/state/battles/reportedArmy.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/armyLogic.h"
#include "app/state/city/armyltCtrl.h"
#include "app/state/city/buildLogic.h"
#include "app/state/city/buildPlots.h"
#include "app/state/city/cityBase.h"
#include "app/state/city/cityltCtrl.h"
#include "app/state/city/queueCtrl.h"
#include "app/state/city/technologyCtrl.h"
#include "app/state/city/troopWorks.h"
#include "app/state/contests/allianceCompetitionCtrl.h"
#include "app/state/contests/conquestWarCtrl.h"
#include "app/state/contests/conquestWarltCtrl.h"
#include "app/state/contests/playerMobilizationCtrl.h"
#include "app/state/heroes/heroCtrl.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/items/buffCtrl.h"
#include "app/state/items/exchangeDataModuleAPI.h"
#include "app/state/items/playerGoods.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/player/ownUid.h"
#include "app/state/player/vipCtrl.h"
#include "app/state/shop/paidOrders.h"
#include "app/state/shop/rechargeRead.h"
#include "app/state/shop/rechargeRequests.h"
#include "app/state/shop/shopCtrl.h"
#include "app/state/world/huntStamina.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "app/state/world/realmMap.h"
#include "engine/base/scheduler.h"

using playerGoods::count;

namespace {

std::map<std::string, int> refusals;  // refused requests of the current habit, by error

// Waits for the answer to a request. Returns whether it was carried out.
bool done(const Request& request) {
  bool isDone = false;
  // The handler writes to `isDone` by reference, so this function must not return before the
  // request has ended. Each turn of the loop below steps the main scheduler by 0.1 s. Everything
  // else that is scheduled there runs on meanwhile, so the state may change during any call of
  // done().
  request.then([&](const Answer& answer) {
    isDone = answer.isDone();
    if (!isDone) ++refusals[answer.error()];
  });
  while (request.isRunning()) Scheduler::main().step(0.1);
  return isDone;
}

// Notes one try at a goal. `isReached` counts as 1 or 0, so reached divided by tried is the share
// of successes.
void tally(Lord& lord, const std::string& goal, bool isReached) {
  ++lord.goals[goal].tried;
  lord.goals[goal].reached += isReached;
}

// ---- goods

// The packs of a resource in the lord's bag, each with the amount that it holds.
std::vector<std::pair<Value, double>> packsOf(int id) {
  std::vector<std::pair<Value, double>> packs;
  for (const Value& item : backpackltCtrl::ids().values()) {
    if (backpackltCtrl::getResultType(item) != gItemEffectDef::ITEM || count(item) < 1) continue;
    // Tables count from 1, so [1] is the first thing that the item yields. An entry without a
    // count is taken to hold 1.
    const Value held = backpackltCtrl::getResult(item)[1];
    if (held["id"].num() == id) packs.emplace_back(item, held["count"].num(1));
  }
  return packs;
}

// What all packs of a resource would yield together: 3 packs of 1000 and 2 packs of 5000 make
// 13000.
double inBag(int id) {
  double all = 0;
  for (const auto& [item, held] : packsOf(id)) all += count(item) * held;
  return all;
}

// Opens packs of a resource until there is enough of it.
void fetchFromBag(int id, double wanted) {
  for (const auto& [item, held] : packsOf(id)) {
    // Rounded up, so the last pack may bring more than is needed: if 2500 are missing and a pack
    // holds 1000, three are opened. The stock is read anew for each kind of pack. Once there is
    // enough, `missing` is 0 or less and the other kinds stay closed.
    const double missing = std::ceil((wanted - count(id)) / held);
    const double packs = std::min(missing, count(item));
    if (packs >= 1) done(module<backpackCtrl>().reqUseItem(item, packs));
  }
}

// `savedOf` returns how much of a resource the lord is saving, and `spare` how much the lord has
// beyond that.
double savedOf(const Lord& lord, int id) {
  // Savings have the form of costs: a flat list of id, amount, id, amount, counted from 1. Hence
  // the steps of two here and wherever costs are read.
  for (int i = 1; i < lord.savings.size(); i += 2)
    if (lord.savings[i].num() == id) return lord.savings[i + 1].num();
  return 0;
}
double spare(const Lord& lord, int id) { return std::max(0.0, count(id) - savedOf(lord, id)); }

// Opens some packs of a resource that is running short. Returns false if there are none, or if the
// savings need them.
bool openPacks(const Lord& lord, int id) {
  constexpr double kSome = 10;
  // Packs count towards the savings too. With 3000 in stock, 4000 in packs and 8000 to be saved,
  // nothing may be opened for other purposes.
  if (count(id) + inBag(id) <= savedOf(lord, id)) return false;
  // Returns in the first turn, so one call opens at most ten packs of a single kind. study() and
  // train() call again if that wasn't enough.
  for (const auto& [item, held] : packsOf(id))
    return done(module<backpackCtrl>().reqUseItem(item, std::min(kSome, count(item))));
  return false;
}

// Takes missing resources from the bag. Returns the first one that is still missing, or 0.
int missingOf(Lord& lord, const Table& costs) {
  for (int i = 1; i < costs.size(); i += 2) {
    const int id = costs[i].integer();
    // The stock is counted again after the bag was tried, because there may be too few packs or a
    // request may be refused.
    if (count(id) < costs[i + 1].num()) fetchFromBag(id, costs[i + 1].num());
    if (count(id) >= costs[i + 1].num()) continue;
    // Counts how often each resource held the lord up. The costs after the first missing one are
    // neither looked at nor fetched from the bag.
    ++lord.lacks[id];
    return id;
  }
  return 0;
}

// Whether the lord can pay without touching the savings. Packs in the bag don't count here. Empty
// costs can be spared in any case.
bool canSpare(const Lord& lord, const Table& costs) {
  for (int i = 1; i < costs.size(); i += 2)
    if (spare(lord, costs[i].integer()) < costs[i + 1].num()) return false;
  return true;
}

// An id of 0 means that nothing is missing and gives an empty text, which clears the entry in
// lord.wants. Badges have their names under another key than resources.
std::string nameOf(int id) {
  return id ? configText(gBadgeItemID::isBadge(id) ? "item_name_" : "res_name_", id) : "";
}

// Uses items that make a building yield more.
void boost(Lord&) {
  // A boost that is still running isn't renewed. The tools are counted again for each building,
  // since the request before may have used the last one.
  for (int bid : {BUILDID::FARM, BUILDID::SAWMILL, BUILDID::IRON_MINE, BUILDID::STEEL})
    for (const BuildCell& cell : playerCity().getBuildCellList(bid))
      if (playerCity().boostTools(bid) >= 1 &&
          cell.info().boostUntil() < serviceFunctions::systemTime())
        done(playerCity().boostReq(cell.info(), BUILD_EXCHANGE_MODE::TOOLS));
}

// Buildings with less than 1 to harvest are passed over, which spares requests to those that yield
// nothing yet.
void collect(Lord&) {
  for (const Value& value : playerCity().getBuildList().values())
    if (const Building building = value; playerCity().harvestOf(building) >= 1)
      done(playerCity().harvestReq(building));
}

// Opens everything that can be opened immediately, and uses all boosts except peace shields.
void unpack(Lord&) {
  using namespace gItemEffectDef;
  backpackCtrl& bag = module<backpackCtrl>();
  for (const Value& id : backpackltCtrl::ids().values()) {
    // Several limits lower this number in turn: what the bag holds, how many may be used at once,
    // and the other items that each use requires. With 10 chests, 3 keys and one key for each
    // chest, it ends at 3.
    double owned = std::min<double>(count(id), backpackltCtrl::getUseMax(id));
    for (const Value& key : backpackltCtrl::getUseCondition(id, gItemUseCondType::ITEM).values())
      owned = std::min(owned, std::floor(count(key["id"]) / key["count"].num(1)));
    if (owned < 1 || backpackltCtrl::getTimeConfigType(id)) continue;
    const Value result = backpackltCtrl::getResult(id);
    switch (backpackltCtrl::getResultType(id)) {
      case CHEST:
      case RANDOM_GIFT:
      case ALLIANCE_GIFT:
      case BOXSCRIPT:
      case SINGLE_TRAIN_ADD_COUNT:
      case SCRIPT:
      case WAR_GEM:
        done(bag.reqUseItem(id, owned));
        break;
      // Where the player may choose, the lord takes group 1.
      case CHOISE_GIFT:
        done(bag.reqUseItem(id, owned, Table{{"group", 1}}));
        break;
      case ITEM:  // resources stay packed, safe from raiders, until they are needed
        // Opens gold and whatever has an id above that of steel. Stamina is opened one pack at a
        // time and only while the lord has less than 20, so that it isn't heaped up.
        if (const int held = result[1]["id"].integer();
            (held == gIDDef::GOLD || held > gIDDef::STEEL) &&
            (held != gIDDef::STAMINA || count(held) < 20))
          done(bag.reqUseItem(id, held == gIDDef::STAMINA ? 1 : owned));
        break;
      // One item at a time, and only if the same effect isn't running already. Peace shields are
      // left for shield(), which runs when the lord leaves.
      case BUFF:
        if (const int effect = result[1].integer();
            effect != gBuffEffect::PEACE_SHIELD && !module<buffCtrl>().queryCityBuff(effect))
          done(bag.reqUseItem(id, 1));
        break;
      // Items of this kind are used only if canUse() agrees. Kinds without a case stay in the bag,
      // such as the items for a second builder, which hireBuilder() uses.
      case NONE:
        if (backpackltCtrl::canUse(id)) done(bag.reqUseItem(id, owned));
    }
  }
}

// ---- building, research and training

int queueOf(const Work& work) {
  // Returns the first queue of this work that is running, or 0 if all are idle. For the builders
  // this doesn't tell whether the other one is free, so build() asks getIdleBuildQueue() instead.
  for (int qtype : work.queues)
    if (module<queueCtrl>().queryQueue(qtype)) return qtype;
  return 0;
}

// Goes through the queues of works(). The hospital isn't among them, so no help is requested for
// healing.
void askForHelp(Lord&) {
  for (const Work& work : works())
    for (int qtype : work.queues)
      if (module<queueCtrl>().queryQueue(qtype) && module<queueCtrl>().isNeedReqHelp(qtype))
        done(module<allianceHelp>().reqHelpQueue(qtype));
}

// Speeds up building, research, training and healing with items. What can't be finished now is only
// shortened so that it ends when the lord returns.
void hurry(Lord& lord, bool isLeaving) {
  constexpr double kWasted = 300;  // seconds that an item may waste before the lord leaves
  askForHelp(lord);
  queueCtrl& queues = module<queueCtrl>();
  std::vector<Work> all = works();
  // works() leaves the hospital out, but healing can be sped up like the rest.
  all.push_back({"hospital", {gQueueTypeDef::hostpital_queue}});
  for (const Work& work : all)
    for (int qtype : work.queues) {
      // The queue is looked up again after each use of items, because that shortens or ends it.
      while (const auto queue = queues.queryQueue(qtype)) {
        const double left = queue->getRemainTime();
        // A queue that can be finished free of charge needs no items, so this is checked before
        // any are chosen.
        if (queues.endsFree(qtype)) {
          done(queues.speedUpQueueReq(qtype, SPEEDUP_TYPE::FREE));
          break;
        }
        const List<BagItem> items = module<backpackCtrl>().getSpeedUpItemList(qtype);
        double saved = 0;
        for (const BagItem& item : items)
          saved += buildLogic::speedUpSeconds(item.id()) * item.count();
        // How many seconds are worth saving. If the items can finish the work, that is all the
        // time left. If not, it is only the part beyond the lord's absence: with 50000 s left,
        // items for 20000 s and an absence of 28800 s, 21200 s are worth saving. If the work ends
        // before the lord returns anyway, the result is negative and no item is used.
        const double useful = saved + kWasted < left ? left - lord.away : left;
        if (useful <= 0) break;
        const buildLogic::SpeedUpTool best = buildLogic::getBestSpeedUpTool(useful, items.table);
        // A place of 0 means that no item was chosen; the items count from 1.
        if (!best.place) break;
        const int id = items[best.place].id();
        // An item that lasts longer than is useful loses the rest. With 400 s to save, an item of
        // 600 s is kept during a visit, but used before leaving, because it then wastes no more
        // than 300 s.
        if (buildLogic::speedUpSeconds(id) > useful + (isLeaving ? kWasted : 0)) break;
        // A refusal has to end the loop. The queue would be unchanged, and the same request would
        // be sent again and again.
        if (!done(module<backpackCtrl>().reqUseItem(id, best.count, Table{{"qtype", qtype}})))
          break;
      }
    }
}
// These two forms take only the lord, as a Habit requires. They differ in whether an item may
// waste some time.
void hurry(Lord& lord) { hurry(lord, false); }
void finish(Lord& lord) { hurry(lord, true); }

void hireBuilder(Lord&) {
  constexpr double kEnough = 1000;  // gold
  if (playerCity().isVipSecondBuildQueueAvailable() ||
      playerCity().queryQueue(gQueueTypeDef::charge_build_queue))
    return;
  // An item from the bag comes before gold. The return below follows even if the item was refused,
  // so no gold is spent in that visit.
  for (const Value& id : backpackltCtrl::ids().values())
    if (backpackltCtrl::getResultType(id) == gItemEffectDef::ADD_BUILD_QUEUE && count(id) >= 1) {
      done(module<backpackCtrl>().reqUseItem(id, 1));
      return;
    }
  if (count(gIDDef::GOLD) >= kEnough) done(playerCity().openChargeQueueReq(1));
}

// How many levels a building may lag behind the castle. Walls come before the castle, whose next
// level requires them. Soldiers, research and harvests matter more than the rest.
int patienceFor(int bid) {
  switch (bid) {
    case BUILDID::WALLS:
      return -1;
    case BUILDID::CASTLE:
      return 0;
    case BUILDID::COLLEGE:
    case BUILDID::BARRACKS:
    case BUILDID::STABLES:
    case BUILDID::RANGE:
    case BUILDID::CHARIOT_PLANT:
      return 2;
    case BUILDID::FARM:
    case BUILDID::SAWMILL:
    case BUILDID::IRON_MINE:
    case BUILDID::STEEL:
    case BUILDID::CRYSTAL_MINE:
    case BUILDID::MILITARY_TENT:
    case BUILDID::HOSTPITAL:
      return 4;
    default:
      return 6;
  }
}

// The buildings that can be upgraded, the most urgent first.
std::vector<Building> wishes() {
  // Only buildings in the state NORMAL are considered. Locked ones are left to settle().
  std::vector<Building> all;
  for (const Value& value : playerCity().getBuildList().values())
    if (const Building building = value;
        building.state() == BUILD_STATE::NORMAL &&
        building.lv() < playerCity().getBuildMaxUnlockLv(building.bid()) &&
        buildLogic::arePrecondsReached(building.bid(), building.lv() + 1))
      all.push_back(building);
  // Sorts by level plus patience, the lowest first. A castle of level 10 ranks at 10, and so does
  // a farm of level 6, since 6 + 4 = 10. Walls of level 10 rank at 9 and come before both. Equal
  // ranks keep the order of the building list, because the sort is stable.
  std::ranges::stable_sort(all, {}, [](const Building& building) {
    // Ten war levels of a building count as one level, because they take little time, and there are
    // ten of them for each level of the castle.
    const bool hasWarLevels =
        cityltCtrl::buildAttr(building.bid(), BUILD_ATTR::MAXLV).num() > CASTLE_MAXLV_NOWAR;
    // The division drops the remainder: levels 40 to 49 all rank at 4 + 17 = 21.
    return hasWarLevels ? building.lv() / 10 + 17 : building.lv() + patienceFor(building.bid());
  });
  return all;
}

void settle(Lord&) {
  for (const Value& value : playerCity().getBuildList().values())
    if (const Building building = value; building.state() == BUILD_STATE::LOCK &&
                                         buildLogic::isCanUnLock(building.bid(), building.iid()))
      done(playerCity().unlockBuildReq(building.index(), building.bid()));
  // Unlocking above needs no builder, but the rest does: without an idle queue, qtype is 0.
  const int builder = buildLogic::getIdleBuildQueue().qtype;
  if (!builder) return;
  const std::vector<BuildPlot> plots = buildPlots::free();
  cityBase& city = playerCity();
  int fewest = 0, most = 0;
  // `fewest` is chosen among the kinds that can be built now, but `most` among all kinds on the
  // list, as it only serves to find a building to give up. Whenever `fewest` is set, `most` is set
  // too.
  for (const Value& kind : buildLogic::getCanBuildList(BUILD_TYPE::OUTER).values()) {
    const int bid = kind["bid"].integer();
    if (!most || city.getBuildCount(bid) > city.getBuildCount(most)) most = bid;
    if (kind["iscanbuild"].isTrue() &&
        (!fewest || city.getBuildCount(bid) < city.getBuildCount(fewest)))
      fewest = bid;
  }
  // Taking the rarest kind each time keeps the numbers of the outer buildings even.
  if (fewest && !plots.empty())
    done(city.addBuildReq(plots[0].index(), OPERATE_MODE::NORMAL, fewest));
  // If a kind of building is missing altogether, the lowest one of the most common kind makes room
  // for it.
  if (fewest && plots.empty() && !city.getBuildCount(fewest)) {
    // The plot that becomes free isn't built on in this call. A later visit finds it among
    // buildPlots::free().
    const auto lowest =
        std::ranges::min(city.getBuildCellList(most).table.values(), {},
                         [](const Value& cell) { return BuildCell(cell).info().lv(); });
    done(city.demolishBuildReq(BuildCell(lowest).info().index(), {}));
  }
}

void build(Lord& lord) {
  // Savings are worked out anew in each call and then hold until the next one, so the habits that
  // follow see those of this round.
  lord.savings = {};
  lord.wants["builder"] = "";
  for (const Building& building : wishes()) {
    const Table costs = buildLogic::getBuildCosts(building.bid(), building.lv() + 1);
    const double seconds = buildLogic::getBuildTime(building.bid(), building.lv() + 1);
    // Whether a builder can take the work depends on how long it lasts, so this is asked for each
    // building.
    const bool hasBuilder = buildLogic::getIdleBuildQueue().errorFor(seconds) == gErrDef::Err_None;
    // The lord saves for the first building that can't be started yet, and meanwhile only starts
    // those that leave the savings alone.
    if (!lord.savings.isEmpty() && !canSpare(lord, costs)) continue;
    // Without a builder, the lord saves for the most urgent building, so that study and training
    // don't use up what it will need.
    if (!hasBuilder) {
      if (lord.savings.isEmpty()) lord.savings = costs;
      continue;
    }
    int mode = OPERATE_MODE::NORMAL;
    if (const int missing = missingOf(lord, costs)) {
      // The gold that the lord keeps, and the share of the rest that missing resources may cost.
      constexpr double kKept = 1000, kShare = 0.2;
      lord.wants["builder"] = nameOf(missing);
      // With 6000 gold, missing resources may cost up to (6000 - 1000) x 0.2 = 1000 gold. With
      // less than 1000 gold the limit is negative, so the lord saves instead.
      if (!lord.savings.isEmpty() ||
          playerGoods::goldForMissing(costs) > (count(gIDDef::GOLD) - kKept) * kShare) {
        lord.savings = costs;
        continue;
      }
      mode = OPERATE_MODE::GOLD_REPLACE;
    }
    // The note of what was missing is cleared only if the work has really begun.
    if (done(playerCity().upgradeBuildReq(building.index(), mode, building.bid())))
      lord.wants["builder"] = "";
  }
}

// Starts research in the college, or research for wars in the Pyramid Gate.
void study(Lord& lord, const Work& work) {
  static const ConfigTable technologies("technology");
  technologyCtrl& college = module<technologyCtrl>();
  lord.wants[work.name] = "";
  // Each turn chooses afresh. The loop ends when the queue is busy, when nothing can be started,
  // or when a request is refused.
  while (!queueOf(work)) {
    int best = 0, missing = 0;
    double bestTime = 0;
    for (const Table::Entry& e : technologies.rows()) {
      const Value tid = parseNumber(e.key.text());
      const auto technology = college.getTechnoDataByID(tid);
      // The table holds the research of both colleges, and the type of the queue tells them apart.
      // Closed and completed technologies are left out too.
      if (!technology || !technology->isOpened() ||
          technology->currentLevel() >= technology->maxLevel() ||
          technologyCtrl::getQueueType(tid) != work.queues[0])
        continue;
      const TechnologyDetails details =
          college.getTechnologyDetails(tid, technology->currentLevel());
      const auto isMet = [](const Value& condition) {
        return condition["isContentmented"].isTrue();
      };
      if (!std::ranges::all_of(details.build().values(), isMet) ||
          !std::ranges::all_of(details.tech().values(), isMet))
        continue;
      const Table costs = technologyCtrl::getResearchCosts(tid, technology->currentLevel() + 1);
      // Prefers the shortest research that lasts until the lord returns, else the longest.
      const double time = college.getResearchTime(details.technologyTime(), work.queues[0]);
      // For an absence of 8 hours, 10 hours beat both 12 and 6 hours, while 6 hours beat 5. If
      // only one of the two lasts long enough, that one wins whatever the difference.
      const bool lasts = time >= lord.away, didLast = bestTime >= lord.away;
      if (best && (lasts != didLast ? didLast : lasts == (time > bestTime))) continue;
      // The price is checked last, so `missing` names a resource only for research that would
      // otherwise have been chosen. The first one found is kept, and it decides which packs are
      // opened below.
      if (!canSpare(lord, costs)) {
        for (int i = 1; i < costs.size() && !missing; i += 2)
          if (spare(lord, costs[i].integer()) < costs[i + 1].num()) missing = costs[i].integer();
        continue;
      }
      best = tid.integer();
      bestTime = time;
    }
    // Opening packs changes what can be afforded, so the whole choice is made again. When no packs
    // are left or the savings need them, openPacks() returns false and the lord gives up.
    if (!best && missing && openPacks(lord, missing)) continue;
    if (!best) {
      // If no resource is missing either, there was no research that could have been started at
      // any price.
      lord.wants[work.name] = missing ? nameOf(missing) : "open research";
      return;
    }
    if (!done(college.research(best, OPERATE_MODE::NORMAL))) return;
  }
}
// Runs the function above for both colleges in the order of works(), so the first one has the
// first claim on the spare resources.
void study(Lord& lord) {
  for (const Work& work : works())
    if (work.name == "college" || work.name == "war college") study(lord, work);
}

// Whether the farms and the food in the bag can feed more soldiers.
bool hasFoodForMore() {
  constexpr double kShare = 0.8, kWeek = 7 * 24;  // hours
  // Food in the bag is spread over a week: packs with 1,680,000 food count as 10,000 an hour.
  double food = inBag(gIDDef::FOOD) / kWeek;
  for (const BuildCell& farm : playerCity().getBuildCellList(BUILDID::FARM))
    food += buildLogic::getResOutputHour(BUILDID::FARM, farm.info().lv(), farm.info().iid()).total;
  // A fifth of the supply is kept as a margin: with 10,000 food an hour, training goes on while
  // the army eats less than 8000.
  return module<armyCtrl>().getTotalArmyCostFood() < food * kShare;
}

// How many soldiers of a kind the lord can afford, and which resource prevents training more.
struct Recruits {
  int kind = 0;
  double number = 0;
  // Stays 0 unless a resource allows less than half of the soldiers that there is room for.
  int missing = 0;
  double power() const { return number * armyltCtrl::powerOf(kind); }
};
Recruits recruitsOf(const Lord& lord, int bid, int kind) {
  const double room = armyLogic::getMaxTrainCount(bid).total;
  Recruits recruits{kind, room};
  // The costs are those of 1000 soldiers, hence the factor below: if 1000 of them cost 2000 food,
  // 500 spare food is enough for 250.
  const Table each = troopWorks::training(kind, 0, 1000).costs;
  for (int i = 1; i < each.size(); i += 2) {
    const double possible = std::floor(spare(lord, each[i].integer()) / each[i + 1].num() * 1000);
    // The resource that allows the fewest soldiers decides. One that allows at least as many as
    // are already possible changes nothing.
    if (possible >= recruits.number) continue;
    recruits.number = possible;
    // With room for 800, a resource that allows 300 is reported as missing, but one that allows
    // 500 isn't worth opening packs for.
    if (possible < room / 2) recruits.missing = each[i].integer();
  }
  return recruits;
}

// Trains the soldiers that add the most power.
void train(Lord& lord) {
  for (const Work& work : works()) {
    // Works that train nobody, such as the builder and the colleges, give 0 and are skipped below.
    const int bid = work.name == "barracks"  ? BUILDID::BARRACKS
                    : work.name == "stables" ? BUILDID::STABLES
                    : work.name == "range"   ? BUILDID::RANGE
                    : work.name == "wagons"  ? BUILDID::CHARIOT_PLANT
                                             : 0;
    if (!bid || queueOf(work)) continue;
    if (!hasFoodForMore()) {
      lord.wants[work.name] = "farms to feed them";
      continue;
    }
    Recruits best;
    // Looks for the kind whose affordable number has the most power, which may be many weak
    // soldiers or a few strong ones. After packs were opened, another kind may be better, so all
    // are compared again. The loop ends when nothing runs short or no more packs can be opened.
    do {
      best = {};
      for (const TrainKind& kind : armyLogic::getCanTrainList(bid).list)
        if (const Recruits recruits = recruitsOf(lord, bid, kind.armyid());
            kind.iscantrain() && (!best.kind || recruits.power() > best.power()))
          best = recruits;
    } while (best.missing && openPacks(lord, best.missing));
    // Noted even if some soldiers can be trained, since the shortage still keeps the number down.
    lord.wants[work.name] = nameOf(best.missing);
    if (best.number >= 1)
      done(module<armyCtrl>().trainArmyReq(bid, best.kind, best.number, OPERATE_MODE::NORMAL));
  }
}

void setTraps(Lord& lord) {
  if (module<queueCtrl>().queryQueue(gQueueTypeDef::frotress_queue)) return;
  const armyLogic::CanTrainList kinds = armyLogic::getCanTrainList(BUILDID::FORTRESS);
  // An index of 0 means that there is no kind of trap to build.
  if (!kinds.maxIndex) return;
  const int kind = kinds.list[kinds.maxIndex].armyid();
  const double most = armyLogic::getMaxTrapBuildCount(kind);
  // All or nothing: if the full number would touch the savings, no traps are set, not even a few.
  if (most >= 1 && canSpare(lord, troopWorks::training(kind, 0, most).costs))
    done(module<armyCtrl>().trainArmyReq(BUILDID::FORTRESS, kind, most, OPERATE_MODE::NORMAL));
}

void heal(Lord&) {
  // Sends a copy, because the state may change while done() waits.
  const Table wounded = module<armyCtrl>().getWoundedArmy().copy();
  if (!wounded.isEmpty() && !module<queueCtrl>().queryQueue(gQueueTypeDef::hostpital_queue))
    done(module<armyCtrl>().cureWoundedArmyReq(wounded, OPERATE_MODE::NORMAL));
}

// ---- the alliance

void help(Lord&) {
  if (module<allianceHelp>().getHelpList().otherhelplist().size())
    done(module<allianceHelp>().reqHelpAll());
}

void donate(Lord&) {
  allianceScience& science = module<allianceScience>();
  // Gives to one technology until it takes no more, the lord's donations are used up, or a request
  // is refused. A refusal leaves only the innermost loop, so the next technology is still tried.
  // The donations left are read anew in each turn, as each gift changes them.
  for (const Table::Entry& group : science.getScienceGroup())
    for (const AllianceTechnology& technology : List<AllianceTechnology>(group.value))
      while (technology.takesDonations() && science.getDonateInfo() &&
             science.getDonateInfo()->donateCount() > 0)
        if (!done(science.reqDonateSci(technology.id(), gAScienceDonateNewType::Resource))) break;
}

// Starts research of the alliance if the lord may do so. Otherwise, an officer has to start it.
void studyForAllies(Lord&) {
  allianceScience& science = module<allianceScience>();
  const auto ready = science.getReadyResearchItemList();
  // One research at a time: nothing is started while the queue is in use. Otherwise, the first one
  // on the list is taken.
  if (ready.size() && !science.queryQueue(SCIENCE_RESEARCH_QUEUE) &&
      module<permissionCtrl>().hasPlayerPermission(gAPermission::RESEARCH_TECH))
    done(science.reqResearchSci(ready[1].id()));
}

void openAllianceGifts(Lord&) {
  allianceGiftCtrl& gifts = module<allianceGiftCtrl>();
  // One request takes all gifts that this total counts. Rare and honour gifts are then claimed one
  // by one.
  if (gifts.getGiftRedPointNum().total) done(gifts.reqOnekeyReward());
  for (int type : {gAllianceGiftType::RARE, gAllianceGiftType::HONOR})
    for (const AllianceGift& gift : gifts.getItemListByType(type))
      if (gift.isClaimable()) done(gifts.reqGiveReward(gift.id()));
}

void digTreasures(Lord&) {
  allianceTreasureCtrl& house = module<allianceTreasureCtrl>();
  if (house.getDigBtnStatus().status == gTreasureBtnStatus::FREE && house.getTreasureList().size())
    done(house.reqDig(house.getTreasureList()[1].index()));
  // Rewards of the lord's own treasures are received with 1 and no owner, those of an ally's
  // treasure further below with 2 and the owner's uid.
  for (const Treasure& own : house.getDigList()) {
    const int status = house.getDigedBtnStatus(own.index()).status;
    if (status == gTreasureDigStatus::REWARD) done(house.reqReceive(1, 0, own.index()));
    if (status == gTreasureDigStatus::CALL_HELP) done(house.reqCallHelp(own.index()));
  }
  for (const Treasure& other : house.getHelpList()) {
    const int status = house.getHelpDigStatus(other.ownUid(), other.index()).status;
    if (status == gTreasureHelpStatus::CAN_HELP)
      done(house.reqHelpAlies(other.ownUid(), other.index()));
    if (status == gTreasureHelpStatus::REWARD)
      done(house.reqReceive(2, other.ownUid(), other.index()));
  }
}

// Buys speed-ups with honour.
void buyForHonour(Lord&) {
  constexpr double kKept = 2000;
  allianceStore& store = module<allianceStore>();
  // A copy, because each purchase may change the store's list while the loop goes through it.
  const Table goods = store.getItemList().table.copy();
  for (const Value& value : goods.values()) {
    const StoreGood good = value;
    const double price = allianceltCtrl::getPrice(good.itemID(), gIDDef::ALLIANCE_HONOR);
    const auto limit = store.getLimitGoodLeftBuyCount(good.itemID());
    const bool isSpeedUp = backpackltCtrl::getSpeedUpType(good.itemID()).has_value();
    // Goods without a limit pass; limited ones need at least one left. Honour is counted again for
    // each good: at a price of 500, the lord must own 2500, so that 2000 remain.
    if (isSpeedUp && !(limit.isLimited && limit.count < 1) &&
        count(gIDDef::ALLIANCE_HONOR) >= price + kKept)
      done(store.reqAllianceStoreBuy(good.itemID(), 1));
  }
}

// Buys speed-ups with arena coins and with items that can be exchanged.
void spendCoins(Lord&) {
  // The one item that both the arena's goods and the exchange are searched for.
  constexpr int kHour = 200104;
  arenaCtrl& arena = module<arenaCtrl>();
  for (const arenaGoods& goods : arenaRead::staticGoods())
    if (const int left = goods.limit() - arena.getGoodsBuyNum(goods.shopId()).value_or(0);
        goods.item()[1] == kHour && left > 0 && arena.getArenaCoin() >= goods.value()[2].num())
      done(arena.reqBuyGood(arena.getGoodsIndex(goods.shopId()), goods.shopId(), 1));
  static const ConfigTable trades("itemExchange");
  // Each suitable trade is made once in a visit, however many the lord could pay for.
  for (const Table::Entry& trade : trades.rows())
    if (const Value cost = trade.value["cost"];
        trade.value["result"][1] == kHour && count(cost[1]) >= cost[2].num())
      done(module<exchangeDataModuleAPI>().exchange(trade.key.text(), 1));
}

// Leaves the alliance to found a new one, invites members and builds its palace.
void lead(Lord& lord) {
  constexpr int kEnoughMembers = 30;
  constexpr double kEnough = 1000;  // gold
  // A palaceTime above 0 means that the palace stands, so this habit has nothing left to do.
  if (!lord.isFounder || lord.palaceTime > 0) return;
  const Member own = module<realmWorld>().own();
  allianceMgr& manager = module<allianceMgr>();
  // Any state other than rank R6 in an alliance means that the lord still has to found one. The
  // call ends after that, and a later visit goes on with members and the palace.
  if (own.minfo().rank() != gAllianceRank::R6 || !own.minfo().aid()) {
    if (own.minfo().aid()) done(manager.reqQuitAlliance());
    done(manager.reqCreateAlliance("New Harbour", "NHB", "All are welcome", 1, 1, 1));
    lord.foundingTime = serviceFunctions::systemTime();
    return;
  }
  if (module<realmWorld>().alliance(own.minfo().aid())->getMemberCount() < kEnoughMembers &&
      count(gIDDef::GOLD) > kEnough)
    done(manager.reqNoticeInvite());
  allianceTerritoryAPI& land = module<allianceTerritoryAPI>();
  const CityTile home = playerCity().getCurCityPos();
  // Five tiles from the lord's city in both directions, and only as long as the alliance has no
  // building placed.
  if (!land.getAlliancePlacePos())
    done(land.placeAllianceBuilding(gAllianceBuilding::LOW_PALACE, {home.x + 5, home.y + 5}));
  // palaceTime is a span, not a moment: the seconds from the founding until a visit first finds
  // the palace complete.
  for (const TerritoryBuilding& palace : land.getAllianceMainBuildingInfo())
    if (palace.isPlaced() && palace.buildingState() == gAllianceBuildingWorldState::complete)
      lord.palaceTime = serviceFunctions::systemTime() - lord.foundingTime;
}

// ---- rewards

void takeRewards(Lord& lord) {
  if (module<loginRewardCtrl>().getLoginRewardData()["isReceive"] == EnumReceive::notReceive)
    done(module<loginRewardCtrl>().receiveReward());
  if (module<timeRewardCtrl>().isReady()) done(module<timeRewardCtrl>().receiveReward());
  newDailyQuestCtrl& quests = module<newDailyQuestCtrl>();
  // The full chests are counted again in each turn, so the loop ends early once none is left.
  // Chests that were claimed before are passed over.
  for (int chest = 1; quests.getFullChestCount() > 0 && chest <= 6; ++chest)
    if (!quests.isDaiylChestClaimed(chest)) done(quests.requestDailyReward(chest));
  if (module<allianceLargeRes>().getIncome().getGatheredTime() > 0)
    done(module<allianceTerritoryAPI>().reqAllianceGetTerritoryIncome());
  if (module<arenaCtrl>().isStageReward()) done(module<arenaCtrl>().reqGetStageRank());
}

// Whether the castle is high enough for a resource.
bool isOpen(const Value& resId) {
  static const ConfigTable resources("resource");
  return playerCity().getCastleLv() >=
         resources.value(wholeResource(resId.integer()), "unlockLv").num();
}

// Whether there is enough steel for some more levels. Only buildings need steel, and one wish
// brings enough for several levels.
bool hasEnough(const Value& resId) {
  constexpr double kLevels = 3;
  // If the dearest next upgrade costs 2000 steel, 6000 are enough. If no upgrade needs steel, the
  // price is 0 and any stock is enough.
  return resId.integer() == gIDDef::STEEL && count(resId) >= kLevels * priceOf(gIDDef::STEEL);
}

void wish(Lord&) {
  constexpr int kCoin = 500301;
  // When gzym() is false, wishes need a wishing well in the city.
  if (!gzym() && !playerCity().getBuildMaxLv(BUILDID::WISHING_WELL)) return;
  treviFountainCtrl& fountain = module<treviFountainCtrl>();
  // The coins are used before the loop, so that it already sees whatever they change.
  if (count(kCoin) >= 1) done(module<backpackCtrl>().reqUseItem(kCoin, count(kCoin)));
  while (fountain.getToday().free > 0) {
    // Wishes for the scarcest resource, measured by what a wish brings.
    Value scarcest;
    double least = 0;
    const Table wells = fountain.getTreviFountainData()["multipleResource"].table();
    // Stocks are compared in wishes, not in units: 9000 food at 3000 a wish make 3, and 2000 iron
    // at 1000 a wish make 2, so the lord wishes for iron. Resources that the castle hasn't
    // unlocked are left out, as is steel when there is enough.
    for (const Table::Entry& well : wells)
      if (const double wishes = count(well.key) / well.value["resTotal"].num(1);
          isOpen(well.key) && !hasEnough(well.key) && (scarcest.isNothing() || wishes < least)) {
        scarcest = well.key;
        least = wishes;
      }
    // A refused wish uses up none of the free ones, so going on would repeat it without end.
    if (!done(fountain.multiple(scarcest.integer(), 0))) return;
  }
}

// ---- the map

// Uses a peace shield, if there is one, so that nobody attacks while the lord is away.
void shield(Lord&) {
  // Does nothing while the city is protected already, so that no second shield is wasted.
  if (module<kingdomMapCtrl>().reqIsSafe() || module<buffCtrl>().getShieldCd() > 0) return;
  for (const Value& id : backpackltCtrl::ids().values())
    if (backpackltCtrl::getResultType(id) == gItemEffectDef::BUFF && count(id) >= 1 &&
        backpackltCtrl::getResult(id)[1] == gBuffEffect::PEACE_SHIELD) {
      done(module<backpackCtrl>().reqUseItem(id, 1));
      return;
    }
}

// All marches of the lord count, whatever they are for. Armies are divided by this number, so
// callers must make sure that it is above 0 before they send one.
int freeMarches() {
  return buildLogic::getExpQueueCount().total - module<KingdomMapCell>().ownMarches().size();
}
bool hasMarchFree() { return freeMarches() > 0; }

double soldiersAtHome() {
  double sum = 0;
  for (const Value& id : module<armyCtrl>().getArmyIDList().values())
    sum += module<armyCtrl>().getArmyCount(id, gArmyOpType::normal);
  return sum;
}

// As many soldiers as can march together, those with the highest `skill` first.
Table armyFor(const char* skill, const Table& heroes, double most) {
  std::vector<Value> ids = module<armyCtrl>().getArmyIDList().values();
  std::ranges::sort(ids, std::greater(),
                    [&](const Value& id) { return armyltCtrl::armyAttr(id, skill).num(); });
  // Fills the march kind by kind: with room for 1000, 700 of the best kind and 800 of the next, it
  // takes 700 and 300. Once the room is used up, the remaining kinds give less than 1 and are
  // skipped. Without soldiers, the army is empty.
  double room = std::min(most, buildLogic::getExpArmyCount(heroes).total);
  Table army;
  for (const Value& id : ids) {
    const double num = std::min(room, module<armyCtrl>().getArmyCount(id, gArmyOpType::normal));
    if (num < 1) continue;
    army.push(Table{{"id", id}, {"num", num}});
    room -= num;
  }
  return army;
}

// Up to two heroes who are at home.
Table heroesAtHome() {
  Table heroes;
  const Table out = module<heroCtrl>().getHeroesOut();
  // Takes them in the order of getAllHeros(). The list may be shorter than two or even empty, and
  // the army marches all the same.
  for (const Hero& hero : module<heroCtrl>().getAllHeros())
    if (!out.byId(hero.id()).isTrue() && heroes.size() < 2) heroes.push(hero.id());
  return heroes;
}

// Sends out one army, led by heroes who are at home. The soldiers at home are shared equally among
// the free marches.
bool send(int queueType, const MapObject& place, const char* skill, double rallyTime = 0) {
  const Table heroes = heroesAtHome();
  // With 9000 soldiers and three free marches, the first army gets 3000. Once it has left, 6000
  // remain for two marches, so the next gets 3000 as well. The heroes may limit this further.
  return done(module<kingdomMapCtrl>().dispatch(
      {.queueType = queueType,
       .toPoint = {place.x(), place.y()},
       .army = armyFor(skill, heroes, std::floor(soldiersAtHome() / freeMarches())),
       .heroes = heroes,
       .rallyTime = rallyTime}));
}

// The distance from the lord's city in a straight line.
double wayTo(const MapObject& object) {
  const CityTile home = playerCity().getCurCityPos();
  return std::hypot(object.x() - home.x, object.y() - home.y);
}

// The nearest object of a kind that `isMeant` accepts and to which nobody is marching.
std::optional<MapObject> nearest(int objType, const Fn<bool(const MapObject&)>& isMeant) {
  std::optional<MapObject> best;
  for (const MapObject& object : module<realmMap>().objects()) {
    if (object.objType() != objType || !isMeant(object)) continue;
    // Checked before the marches, so that the loop over them runs only for objects that could
    // become the best. Of two equally near objects, the first one stays.
    if (best && wayTo(*best) <= wayTo(object)) continue;
    // Without this, a second army would be sent to the same place that the first one is still
    // heading for.
    bool isTaken = false;
    for (const Table::Entry& march : module<KingdomMapCell>().localQueueMgr.marches)
      isTaken |= MarchQueue(march.value).isHeadingFor(object.x(), object.y());
    if (!isTaken) best = object;
  }
  return best;
}

// Hunts stronger monsters after easy victories, and weaker ones after heavy losses.
void learnFromHunts(Lord& lord) {
  // The id of the newest mail that was already read, kept between calls so that no fight is judged
  // twice. It starts at 0, so the first call reads all mails.
  static long long last = 0;
  const List<Mail> mails = module<mailMgr>().getMails();
  // Goes from the end of the list back to the last known mail. This relies on ids that rise along
  // the list.
  for (int i = mails.size(); i > 0 && mails[i].getID() > last; --i) {
    constexpr int kOfBoss = 3;  // a fight against a boss, which many players fight together
    const Table data = mails[i].property().data();
    // Only battle reports without a defender's uid are hunts. Fights against other players must
    // not change the level of the prey.
    if (mails[i].property().mailType() != gMailType::BATTLE_REPORT ||
        !data["defenderUid"].isNothing())
      continue;
    const auto replay = module<mailMgr>().getReplay(data["recordKey"].text());
    if (!replay || replay->extra()["pveType"] == kOfBoss) continue;
    double sent = 0, fallen = 0;
    for (const Value& troop :
         data["battleInfo"]["attackArmyInfo"][1]["detailInfo"].table().values()) {
      // The number sent isn't read from the report but added up from the survivors and the fallen.
      const double lost = ReportedTroop(troop).fallen();
      sent += ReportedTroop(troop).survive() + lost;
      fallen += lost;
    }
    tally(lord, "hunts won", data["result"] == 0);
    // A result of 0 is a victory. Of 3000 soldiers sent, more than 300 fallen lower the level by
    // 1, fewer than 100 raise it by 1, and anything between leaves it. A defeat lowers it by 2.
    // The level stays between 1 and 30.
    if (data["result"] != 0)
      lord.prey = std::max(1, lord.prey - 2);
    else if (fallen > sent / 10)
      lord.prey = std::max(1, lord.prey - 1);
    else if (fallen < sent / 30)
      lord.prey = std::min(30, lord.prey + 1);
  }
  if (mails.size()) last = mails[mails.size()].getID();
}

void hunt(Lord& lord) {
  // Comes first, so that the levels chosen below already follow from the latest fights.
  learnFromHunts(lord);
  const double stamina = huntStamina(gMapObjTypeDef::mapObjTypeNpc);
  // Each army changes the free marches, the stamina and the soldiers at home, so all three are
  // checked before the next one.
  while (hasMarchFree() && count(gIDDef::STAMINA) >= stamina && soldiersAtHome() > 1000) {
    const auto prey = nearest(gMapObjTypeDef::mapObjTypeNpc, [&](const MapObject& object) {
      // Four levels at a time: with a prey of 10, monsters from level 7 to 10 are hunted.
      return object.lv() <= lord.prey && object.lv() > lord.prey - 4;
    });
    if (!prey || !send(gMapMoveLineServerType::moveLineTypeKillNpc, *prey, "power")) return;
  }
}

void joinRallies(Lord&) {
  const KingdomMapCell& map = module<KingdomMapCell>();
  const double stamina = huntStamina(gMapObjTypeDef::mapObjTypeBoss);
  // A copy, because joining a rally adds a march to this table while the loop goes through it.
  for (const Table::Entry& march : map.localQueueMgr.marches.copy()) {
    const MarchQueue rally = march.value;
    if (!hasMarchFree() || count(gIDDef::STAMINA) < stamina || soldiersAtHome() < 1000) return;
    // Joins only rallies that are still gathering, belong to the lord's alliance, and aim at a
    // boss that still brings the lord a reward.
    if (rally.status() != gMapMoveLineStatusType::moveLineStatusTypeRally ||
        !rally.isFromAlliance(module<realmWorld>().own().minfo().aid()) ||
        rally.to()["objType"] != gMapObjTypeDef::mapObjTypeBoss ||
        !module<kingdomMapCtrl>().canGetBossKillRewards(rally.to()["objId"]))
      continue;
    // What is left of the rally's limit after the other members: of 50,000, members with 20,000
    // and 15,000 leave 15,000. The entry of the rally itself isn't subtracted. A rally without a
    // known limit has no room and is passed over.
    double room = rally.maxMassNum().value_or(0);
    bool isIn = false;
    for (const MarchQueue& member : map.getMassQueuesAttackQueues(rally)) {
      isIn |= member.uid() == ownUid();
      if (member.id() != rally.id()) room -= member.totalNum();
    }
    // Nobody joins a rally twice, and fewer than 1000 soldiers aren't worth a march.
    if (isIn || room < 1000) continue;
    const Table heroes = heroesAtHome();
    // The army marches to where the rally gathers, not to the boss, and massId ties it to the
    // rally. It is no larger than the room that is left or the share of one free march.
    done(module<kingdomMapCtrl>().dispatch(
        {.queueType = gMapMoveLineServerType::moveLineTypeMassSlave,
         .toPoint = {rally.from()["x"].integer(), rally.from()["y"].integer()},
         .army =
             armyFor("power", heroes, std::min(room, std::floor(soldiersAtHome() / freeMarches()))),
         .heroes = heroes,
         .massId = rally.id()}));
  }
}

// Calls a rally that allies can join while the lord is away. Its boss has a lower level than the
// monsters that the lord hunts: bosses are far stronger, and few allies may come.
void callRally(Lord& lord) {
  constexpr double kHalfHour = 1800;
  if (!hasMarchFree() || count(gIDDef::STAMINA) < huntStamina(gMapObjTypeDef::mapObjTypeBoss))
    return;
  const auto boss = nearest(gMapObjTypeDef::mapObjTypeBoss, [&](const MapObject& object) {
    // Integer arithmetic: a prey of 10 allows bosses up to level 6. Bosses that bring no more
    // rewards are left out.
    return object.lv() <= lord.prey * 2 / 3 &&
           module<kingdomMapCtrl>().canGetBossKillRewards(object.objId());
  });
  if (boss) send(gMapMoveLineServerType::moveLineTypeMassBoss, *boss, "power", kHalfHour);
}

// The ids of the fields with gold and food. Those with wood, iron and mithril follow in this order.
constexpr int kGoldField = 1, kFoodField = 2;

// The kind of field that has what the lord's task asks for; 0 if the task asks for something else.
int fieldOfTask() {
  static const ConfigTable tasks("mobilizationTask");
  const Value task = module<playerMobilizationCtrl>().getPersonalMissionData()["curmission"];
  const int deed = tasks.value(task["tasktypeid"], "deed").integer();
  const bool isGathering = module<playerMobilizationCtrl>().hasTask() &&
                           deed >= int(PlayerDeed::GatherFood) &&
                           deed <= int(PlayerDeed::GatherMithril);
  // Relies on the deeds from GatherFood to GatherMithril standing in the same order as the fields:
  // GatherFood gives field 2, the next deed field 3.
  return isGathering ? kFoodField + deed - int(PlayerDeed::GatherFood) : 0;
}

// The kind of field that has the scarcest resource. The same amount of a rare resource counts more.
int fieldOfScarcest() {
  constexpr int kIds[] = {gIDDef::FOOD, gIDDef::WOOD, gIDDef::IRON, gIDDef::MITHRIL};
  // One weight for each id above: 6000 iron count as 42,000, so they are scarcer than 50,000 food.
  // With 60,000 wood and 1000 mithril, iron is the least and the result is field 4. The ids must
  // keep the order of the fields, because their index is added to kFoodField.
  constexpr int kWeights[] = {1, 1, 7, 60};
  int least = 0;
  for (int i = 1; i < int(std::size(kIds)); ++i)
    if (count(kIds[i]) * kWeights[i] < count(kIds[least]) * kWeights[least]) least = i;
  return kFoodField + least;
}

// Sends all free armies to gather until the lord returns: for the task if there is one, else one
// for gold and the others for the scarcest resource.
void gather(Lord&) {
  const int ofTask = fieldOfTask();
  // Without a task, the first round goes for gold. The scarcest resource is worked out again
  // before each further round.
  for (int field = ofTask ? ofTask : kGoldField; hasMarchFree() && soldiersAtHome() > 500;
       field = ofTask ? ofTask : fieldOfScarcest()) {
    const auto place = nearest(gMapObjTypeDef::mapObjTypeResource, [&](const MapObject& object) {
      // For objects of this type, objId() is the kind of field. Fields below level 4 are ignored.
      return object.objId() == field && object.lv() >= 4;
    });
    // A missing field or a refusal ends the habit; without a new march, the loop would otherwise
    // come back to the same search.
    if (!place || !send(gMapMoveLineServerType::moveLineTypeCollResource, *place, "freeWeight"))
      return;
  }
}

// ---- contests

// The strongest soldiers for each open team of the opponent, led by two heroes.
Table teamsAgainst(const arenaTeamBoard& board) {
  std::vector<Value> ids = module<armyCtrl>().getArmyIDList().values();
  std::ranges::sort(ids, std::greater(), &armyltCtrl::powerOf);
  const List<Hero> heroes = module<heroCtrl>().getAllHeros();
  Table teams;
  // `next` runs on from team to team, so no hero leads two teams: the first open team gets heroes
  // 1 and 2, the second 3 and 4. Closed teams use up no heroes. When the heroes run out, later
  // teams go without.
  for (int team = 1, next = 1; team <= arenaTeamBoard::kTeams; ++team) {
    if (!board.isOpen(team)) continue;
    Table led, heroIds, armies;
    for (int place = 1; place <= 2 && next <= heroes.size(); ++place, ++next) {
      led.set(std::to_string(place), heroes[next].id());
      heroIds.push(heroes[next].id());
    }
    // The room depends on the heroes of this team, so they have to be chosen first. It is then
    // filled from the strongest kind down, afresh for each team.
    double room = buildLogic::getExpArmyCount(heroIds).total;
    for (const Value& id : ids) {
      const double num = std::min(room, arenaRead::soldiers(id));
      if (num < 1) continue;
      armies.setById(id, Table{{"id", id}, {"num", num}});
      room -= num;
    }
    teams.set(std::to_string(team),
              Table{{"index", std::to_string(team)}, {"armies", armies}, {"heros", led}});
  }
  return teams;
}

void duel(Lord& lord) {
  arenaCtrl& arena = module<arenaCtrl>();
  std::set<int> stronger;  // the ranks of opponents who have won
  while (arena.getSubFightCount().left > 0) {
    Table rows;
    const Request list = arenaCtrl::fightList(false);
    // Fills `rows` before done() returns, since done() waits until the request has ended.
    list.then([&](const Answer& answer) { rows = answer.data["data"]["fightList"].table(); });
    if (!done(list) || rows.isEmpty()) return;
    // Chooses the best opponent who seems beatable, else the weakest.
    const double own = arenaRead::calcFightDataPower(arena.getFightData());
    std::optional<arenaPlayerRow> chosen;
    for (const Value& value : rows.values()) {
      arenaPlayerRow row = value;
      // For an NPC, the details come from getNpcInfo(). The rank belongs to the list, so it is
      // kept aside and put back.
      if (row.isNpc()) {
        const int rank = row.rank();
        row = arenaRead::getNpcInfo(row.index());
        row.rank(rank);
      }
      const auto isBeatable = [&](const arenaPlayerRow& other) {
        return other.power() < own && !stronger.contains(other.rank());
      };
      // Of two beatable opponents, the one with the better, thus lower, rank is chosen; in all
      // other cases the one with less power. With an own power of 5000, rank 40 with 4000 is
      // preferred to rank 60 with 3000, and also to rank 20 with 6000, who isn't beatable.
      if (!chosen || (isBeatable(row) && isBeatable(*chosen) ? row.rank() < chosen->rank()
                                                             : row.power() < chosen->power()))
        chosen = row;
    }
    // An NPC is sent with the uid 0, so the rank tells which one is meant.
    const Table fight{{"rank", chosen->rank()},
                      {"uid", chosen->isNpc() ? 0 : chosen->uid()},
                      {"teams", teamsAgainst(chosen->fight())}};
    bool isWon = false;
    const Request battle = arena.reqFight(fight);
    battle.then([&](const Answer& answer) { isWon = answer.data["data"]["isWin"].isTrue(); });
    if (!done(battle)) return;
    // Holds for this call only; on the next visit, the same rank may be tried again.
    if (!isWon) stronger.insert(chosen->rank());
    tally(lord, "duels won", isWon);
  }
  // A rank counts as reached only if its reward was really handed out.
  for (const Value& task : arena.getSortedTaskData().values())
    if (task["status"] == gTaskStatus::COMPLETE)
      tally(lord, "ranks of the arena",
            done(module<taskCtrl>().reqGetTaskReward(task["dynamicId"])));
}

// Takes one task after the other, beginning with the kinds that were tried least.
void mobilize(Lord& lord) {
  playerMobilizationCtrl& contest = module<playerMobilizationCtrl>();
  // Rewards of completed quests are taken whatever the state of the contest, so this comes before
  // the checks of its status.
  for (const Table::Entry& e : contest.getPsnMissionDta()) {
    const auto quest = module<taskCtrl>().getTaskCellByDynamicId(e.value["dynamicId"]);
    if (quest && quest->status() == gTaskStatus::COMPLETE)
      done(module<taskCtrl>().reqGetTaskReward(e.value["dynamicId"]));
  }
  const int status = contest.getActivityStatus().status();
  // The stages are paid out while the contest is being calculated, and only while awardInfo is
  // empty, so that they aren't claimed and counted twice.
  if (const int stages = contest.getStageAwardCount();
      status == gMobilizationActivityStatus::ACTIVITY_CALCULATE && stages > 0 &&
      contest.getPersonalMissionData()["awardInfo"].table().isEmpty()) {
    Table choices;
    // Takes the first choice for each stage that was reached.
    for (int stage = 1; stage <= stages; ++stage) choices.set(std::to_string(stage), 1);
    done(contest.reqGetStageAward(choices));
    lord.goals["stages of the mobilization"].reached += stages;
    // A contest counts as eight tries: five stages reached are noted as 5 of 8.
    lord.goals["stages of the mobilization"].tried += 8;
  }
  if (status != gMobilizationActivityStatus::ACTIVITY_OPEN || !contest.isTakingPart()) return;
  const auto goalOf = [](const MobilizationTask& task) {
    return "task " + std::to_string(task.tasktypeid());
  };
  if (contest.hasTask()) {
    const MobilizationTask own = contest.getPersonalMissionData()["curmission"];
    const bool isLate = own.taskstatus() == gMobilizationTaskStatus::TASK_STATUS_TIME_OUT;
    // A task that is neither finished nor late blocks the next one, so the lord leaves it running.
    if (own.curnum() < own.conditionnum() && !isLate) return;
    // A late task is given up and counts as a failure even if the request is refused. A finished
    // one counts as a success only if its completion was accepted.
    if (isLate) {
      tally(lord, goalOf(own), false);
      done(contest.reqMissionAbort(own.tasktypeid()));
    } else if (done(contest.reqMissionComplete(own.tasktypeid()))) {
      tally(lord, goalOf(own), true);
    }
  }
  // Tasks whose deltime() is above 0 are skipped. Among kinds tried equally often, the first on
  // the list wins.
  std::optional<MobilizationTask> next;
  for (const MobilizationTask& task : List<MobilizationTask>(
           contest.getAllianceMobiInfo().value_or(Table())["MissionData"].table()))
    if (task.deltime() <= 0 &&
        (!next || lord.goals[goalOf(task)].tried < lord.goals[goalOf(*next)].tried))
      next = task;
  if (next) done(contest.reqMissionAccept(next->index()));
}

// Notes after each war of the kingdoms which reward stages the lord has reached.
void readOfWar(Lord& lord) {
  conquestWarCtrl& war = module<conquestWarCtrl>();
  int fought = 0;
  double score = 0;
  const Request history = war.reqGetConquestWarBattleResult();
  history.then([&](const Answer& answer) { fought = answer.data["data"].table().count(); });
  done(history);
  // Stores the new number of wars and compares it with the old one in a single step. Without a new
  // war the call ends here, so the stages of each war are tallied only once.
  if (fought <= std::exchange(lord.wars, fought)) return;
  const Request stages = war.reqGetConquestWarStageInfo();
  stages.then([&](const Answer& answer) { score = answer.data["data"]["personScore"].num(); });
  done(stages);
  // Each stage is a try of its own: a score of 500 with stages at 100, 400 and 1000 counts as 2 of
  // 3.
  for (const Value& stage :
       conquestWarltCtrl::getStageRewardByType(gConquestWarStageRewardType::PERSON).values())
    tally(lord, "stages of the war", score >= stage["needscore"].num());
}

// Signs up for the alliance's league with as many soldiers as two heroes can lead.
void enterLeague(Lord&) {
  allianceCompetitionCtrl& league = module<allianceCompetitionCtrl>();
  // Signs up only while the league accepts it, and only if the lord has no branch yet.
  if (league.getStatusType() != gAllianceCompetitionViewState::signUp || league.getOwnSignBranch())
    return;
  const List<Hero> best = module<heroCtrl>().getAllHeros();
  const Table heroes = Table::list({best[1].id(), best[2].id()});
  const Table troops = armyFor("power", heroes, soldiersAtHome());
  done(league.reqSignUp(league.emptiestLane(), heroes, troops));
}

// ---- gold and money

// Buys two cheap items a day, as the quests ask. With enough gold, also buys VIP time and other
// bargains.
void shop(Lord&) {
  constexpr int kWishCoin = 1000030, kIronKey = 1000064;
  constexpr int kIronChest = 802631;
  constexpr double kEnough = 1500;  // gold
  newDailyQuestCtrl& quests = module<newDailyQuestCtrl>();
  // Stops once this count has reached 2, and keeps the last 200 gold in any case.
  if (quests.getDailyQuestMap()["804"].num() < 2 && count(gIDDef::GOLD) > 200)
    done(module<shopCtrl>().reqBuyInItemShop(kWishCoin, 2));
  // A locked chest holds far more than its key costs.
  if (count(kIronChest) >= 1 && count(gIDDef::GOLD) > kEnough)
    done(module<shopCtrl>().reqBuyInItemShop(kIronKey, 1));
  // The day's treasures are cheap.
  for (int index = 1; index <= 3; ++index)
    if (const TreasureOffer offer = quests.getTreasureInfo(index);
        count(gIDDef::GOLD) > kEnough + offer.offPrice() && !quests.isTreasureClaimed(index) &&
        quests.getDailyPoint() >= meritRead::getTreasureScore(index))
      done(quests.requestBuyTreasure(index));
  vipCtrl& vip = module<vipCtrl>();
  // Gold is read anew before each purchase from here on, so the lord stops buying as soon as no
  // more than 1500 is left.
  if (count(gIDDef::GOLD) > kEnough && !vip.isCurrentVipActived()) done(vip.reqBuyActiveDay());
  // Each VIP level up to the current one has a gift of its own, which can be bought once.
  for (int lv = 1; lv <= vip.getCurrentVipLv(); ++lv)
    if (count(gIDDef::GOLD) > kEnough && !vip.isVipExclusiveGiftHadBeenClaimed(lv))
      done(vip.requestBuyVipExclusiveGift(lv));
}

// Buys a pack every ten days, as long as the money lasts.
void pay(Lord& lord) {
  constexpr int kPack = 8102;
  constexpr double kPause = 10 * 86400;
  const double price = rechargeRead::getRechargePrice(kPack);
  // lastBought() comes from the orders themselves, so the pause also holds between visits.
  if (lord.dollars < price ||
      serviceFunctions::systemTime() < module<paidOrders>().lastBought() + kPause)
    return;
  // Buying takes two requests: the check yields the order's id, and the verification needs it.
  // Without an accepted check, nothing is bought.
  std::string order;
  const Request check = module<rechargeCtrl>().rechargeCheckReq(kPack);
  check.then([&](const Answer& answer) { order = answer.data["orderID"].text(); });
  if (!done(check)) return;
  // The money that is left serves as the token. It falls with each pack bought, so no two bought
  // packs share one.
  const std::string receipt = "{\"purchaseToken\":\"" + std::to_string(lord.dollars) +
                              "\",\"productId\":\"" + rechargeRead::getSku(kPack) + "\"}";
  if (done(module<rechargeCtrl>().rechargeGooglePlayVerify(kPack, receipt, "", "USD", "", order)))
    lord.dollars -= price;
}

}  // namespace

// Returns the largest amount of a resource that a single next upgrade costs, not the sum of all.
// Buildings that can't rise any further for now don't count. If no upgrade needs the resource, the
// result is 0.
double priceOf(int resource) {
  double most = 0;
  for (const Value& value : playerCity().getBuildList().values()) {
    const Building building = value;
    if (building.lv() >= playerCity().getBuildMaxUnlockLv(building.bid())) continue;
    const Table costs = buildLogic::getBuildCosts(building.bid(), building.lv() + 1);
    for (int i = 1; i < costs.size(); i += 2)
      if (costs[i].num() == resource) most = std::max(most, costs[i + 1].num());
  }
  return most;
}

// The names are also the keys of lord.wants, and study() and train() pick their works by them, so
// a new name has to be changed there as well. study() also relies on the first queue being that of
// its college.
std::vector<Work> works() {
  using namespace gQueueTypeDef;
  const auto builders = buildLogic::builderQueues();
  return {{"builder", {builders[0], builders[1]}},
          {"college", {technology_upgrade_queue}},
          {"war college", {war_tech_research}},
          {"barracks", {barracks_queue}},
          {"stables", {stables_queue}},
          {"range", {range_queue}},
          {"wagons", {chariot_plant_queue}}};
}

// A habit, and the name under which its refused requests are counted.
struct Habit {
  const char* name;
  void (*run)(Lord&);
};
// Each habit starts with an empty count, so a refusal is booked under the habit that caused it.
// This keeps "hurry" and "finish" apart, although both run the same function.
static void follow(const std::vector<Habit>& habits, Lord& lord) {
  for (const Habit& habit : habits) {
    refusals.clear();
    habit.run(lord);
    for (const auto& [error, times] : refusals)
      lord.refusals[std::string(habit.name) + ": " + error] += times;
  }
}

// The order matters. Harvests, rewards and packs come first, because the later habits spend them.
// settle() gets an idle builder before build() can take it. hurry() follows the habits that fill
// the queues, so it can shorten work that has just begun. Rallies come before hunts, since both
// need free marches, stamina and soldiers.
void lookAround(Lord& lord) {
  follow({{"collect", collect},
          {"pay", pay},
          {"take rewards", takeRewards},
          {"open gifts", openAllianceGifts},
          {"unpack", unpack},
          {"wish", wish},
          {"shop", shop},
          {"heal", heal},
          {"hire a builder", hireBuilder},
          {"settle", settle},
          {"build", build},
          {"study", study},
          {"train", train},
          {"set traps", setTraps},
          {"hurry", hurry},
          {"help", help},
          {"lead", lead},
          {"study for allies", studyForAllies},
          {"donate", donate},
          {"dig treasures", digTreasures},
          {"buy for honour", buyForHonour},
          {"spend coins", spendCoins},
          {"mobilize", mobilize},
          {"duel", duel},
          {"enter the league", enterLeague},
          {"read of the war", readOfWar},
          {"join rallies", joinRallies},
          {"hunt", hunt}},
         lord);
}

// finish() comes early to empty the queues, so that build(), study() and train() can fill them
// with work for the time of absence. Help is requested once that work has begun. The rally is
// called before gather(), which sends out armies as long as marches and soldiers last.
void takeLeave(Lord& lord) {
  follow({{"boost", boost},
          {"finish", finish},
          {"build", build},
          {"study", study},
          {"train", train},
          {"ask for help", askForHelp},
          {"shield", shield},
          {"call a rally", callRally},
          {"gather", gather}},
         lord);
}
