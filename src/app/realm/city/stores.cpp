// The output of buildings: collecting it, boosting it, and sending it to others.

#include <algorithm>
#include <cmath>
#include <map>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/realm/base/rule.h"
#include "app/realm/shared/goods.h"
#include "app/state/city/buildLogic.h"
#include "app/state/city/cityBase.h"
#include "app/state/city/cityltCtrl.h"
#include "app/state/others/realmWorld.h"

namespace {

constexpr double kBoostTime = 86400;
constexpr double kRoomByCastleLv = 250000;  // room for each resource, per castle level

// Restarts the output at `time`, and discards what has been waiting.
void beginAt(Building building, double time) {
  building.harvestTime(time);
  building.kept(0);
  building.keptAt(0);
}

const Rule harvest(cityBase::harvest, [](int bid, int iid) -> Answer {
  auto building = playerCity().find(bid, iid);
  if (!building) return refusal(gErrDef::Err_BUILD_NOT_FOUND);
  const double count = playerCity().harvestOf(*building);
  if (count <= 0) return {};
  const Value resId = cityltCtrl::buildLvInfo(bid, building->lv(), "resId");
  const double now = serviceFunctions::systemTime(), made = playerCity().madeBy(*building, now);
  beginAt(*building, now);
  // Keeps the fraction of a unit that is left, which matters for small mines that are emptied
  // often. Because of rounding errors, `made` can be slightly smaller than `count`.
  building->kept(std::max(0.0, made - count));
  playerGoods::gain(resId, count);
  return {"MESSAGE_MAINCITYVIEW_ADD_HARVEST_FLOATING",
          {{"index", building->index()}, {"bid", bid}, {"resId", resId}, {"count", count}}};
});

// The factor that the player's bonuses apply to a building's output. It is the same at all levels.
double shareOf(const Building& building) {
  const buildLogic::ResOutput made =
      buildLogic::getResOutputHour(building.bid(), 1, building.iid());
  return made.baseoutput > 0 ? made.total / made.add_tool / made.baseoutput : 0;
}

// Doubles the building's output from now on. The doubled speed would also apply to the output that
// is already waiting, so the start of the output is moved to keep that amount the same.
void boostFor(Building building, double seconds) {
  const double now = serviceFunctions::systemTime(), waiting = playerCity().harvestOf(building);
  building.share(shareOf(building));
  const double output = cityltCtrl::buildLvInfo(building.bid(), building.lv(), "output").num();
  const double boosted = 2 * building.share() * output / 3600;  // per second
  if (boosted > 0) beginAt(building, now - waiting / boosted);
  building.boostUntil(std::max(building.boostUntil(), now) + seconds);
}

// Boosts all of the buildings, or none. Those that an earlier request has already boosted aren't
// paid for again.
const Rule boost(cityBase::boost, [](const Table& boosts) -> Answer {
  std::vector<Building> buildings;
  Table tools;  // counts by item
  double gold = 0;
  for (const Value& boost : boosts.values()) {
    const auto building = playerCity().find(boost["bid"], boost["iid"]);
    if (!building) return refusal(gErrDef::Err_BUILD_NOT_FOUND);
    if (building->boostUntil() > serviceFunctions::systemTime()) continue;
    buildings.push_back(*building);
    if (boost["mode"] == BUILD_EXCHANGE_MODE::TOOLS) {
      const int tool = cityBase::boostTool(building->bid());
      tools.setById(tool, tools.byId(tool).num() + 1);
    } else {
      gold += cityBase::boostGold(building->bid(), building->lv());
    }
  }
  if (buildings.empty()) return refusal(gErrDef::Err_RES_BUILD_IS_IN_DOUBLE_BUF);
  for (const Table::Entry& tool : tools)
    if (playerGoods::count(tool.key) < tool.value.num())
      return refusal(gErrDef::Err_ITEM_IS_NOT_ENOUGH);
  if (!playerGoods::pay(gIDDef::GOLD, gold)) return refusal(gErrDef::Err_GOLD_NOT_REACH);
  for (const Table::Entry& tool : tools) playerGoods::pay(tool.key, tool.value.num());
  for (const Building& building : buildings) boostFor(building, kBoostTime);
  return {"MESSAGE_MAINCITYVIEW_RES_ADDITION_CHANGED"};
});

// Output that is waiting keeps the bonuses of the time when it was made, even after VIP ends or the
// player leaves the alliance. After an absence, the bonuses of VIP time, outfits and a won war
// count until they ended, not until the player returned.
const FeatureEntry<Clockwork> bonusesChange({[](double before, double now) {
  constexpr double kPause = 60;
  if (std::floor(before / kPause) == std::floor(now / kPause)) return;
  double changed = before;
  for (const Value& end : {records("vip")["activeUntil"], records("dresses")["lastEnd"],
                           records("conquestWar")["winBuffEndTime"]})
    if (end.num() <= now) changed = std::max(changed, end.num());
  std::map<int, double> shares;  // by kind of building
  for (Building building : playerCity().getBuildList().values()) {
    const auto [share, isNew] = shares.try_emplace(building.bid());
    if (isNew) share->second = shareOf(building);
    if (building.share() == share->second) continue;
    if (building.share() > 0) {
      building.kept(playerCity().madeBy(building, changed));
      building.keptAt(changed);
    }
    building.share(share->second);
  }
}});

// Updates the screens when a boost has ended, because the player can then start it again.
const FeatureEntry<Clockwork> boostEnds({[](double before, double now) {
  for (const Table::Entry& e : playerCity().getBuildList())
    if (const double end = Building(e.value).boostUntil(); end > before && end <= now)
      return push("MESSAGE_MAINCITYVIEW_RES_ADDITION_CHANGED");
}});

const Rule roomOfOther(cityBase::sendLeftCanGetResByUid, [](PlayerId uid) -> Answer {
  constexpr const char* kBack = "MESSAGE_MARKET_REQ_OTHERINFO_BACK";
  const auto lord = module<realmWorld>().lord(uid);
  if (!lord) return {kBack, {{"err", gErrDef::Err_UID_NOT_LEGAL}}, uid};
  Table left;
  for (int id : {gIDDef::FOOD, gIDDef::WOOD, gIDDef::IRON, gIDDef::MITHRIL})
    left.set(std::to_string(id), kRoomByCastleLv * lord->uinfo().cityLevel());
  return {kBack, {{"leftCanGetRes", left}}, uid};
});

}  // namespace
