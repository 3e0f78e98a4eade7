// What the alliance's land yields, its warehouse, and the strongholds.

#include <algorithm>
#include <cmath>
#include <limits>
#include <vector>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/panelDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/realm/allianceWorks/pace.h"
#include "app/realm/allianceWorks/strongholds.h"
#include "app/realm/base/itIsStill.h"
#include "app/realm/base/rule.h"
#include "app/realm/shared/goods.h"
#include "app/state/alliance/allianceChange.h"
#include "app/state/allianceWorks/allianceLargeRes.h"
#include "app/state/allianceWorks/allianceTerritoryAPI.h"
#include "app/state/base/configTable.h"
#include "app/state/base/constantRead.h"
#include "app/state/base/passedEnds.h"
#include "app/state/base/recordWrites.h"
#include "app/state/city/cityBase.h"
#include "app/state/others/realmWorld.h"
#include "app/state/world/allianceTerritoryV3Read.h"
#include "app/state/world/kingdomMapCell.h"
#include "app/state/world/placeAtHome.h"
#include "app/state/world/realmMap.h"
#include "app/state/world/worldMapDefine.h"

namespace {

const ConfigTable buildingTypes("allianceBuilding");

constexpr double kMinute = 60, kHour = 3600;

Table store() { return records("allianceWarehouse"); }
std::vector<Value> mapStrongholds() {
  std::vector<Value> found;
  for (const Value& row : records("mapObjects")["objects"].table().values())
    if (row["type"] == gMapObjTypeDef::mapTypeNeutralBuild) found.push_back(row);
  return found;
}

TerritoryIncome income() { return store()["income"]; }

// What the land yields to each member, once a palace has been built.
Table yieldsOfLand() {
  for (const TerritoryBuilding& palace :
       module<allianceTerritoryAPI>().getAllianceMainBuildingInfo())
    if (palace.isPlaced() && palace.buildingState() != gAllianceBuildingWorldState::build)
      return buildingTypes.rows()["land"].table();
  return {};
}

// The records of a new game contain only what has been gathered. Adds what the land yields.
const FeatureEntry<RecordsBeginning> toldInShort({"allianceWarehouse", [](Table) {
                                                    if (income().table.has("outputSpeed")) return;
                                                    income().table.merge(yieldsOfLand().deepCopy());
                                                    countLand();
                                                  }});

// Changes how fast the members gather what the land yields. What they have gathered so far is kept.
void yield(const Table& outputSpeed) {
  TerritoryIncome income = ::income();
  if (outputSpeed.hasSameContent(income.outputSpeed())) return;
  if (!income.outputSpeed().isEmpty()) {
    Table output;
    for (const auto& [id, level] : gAllianceResLvLimit.entries)
      output.setById(id, income.getRealOutput(id, playerCity().getCastleLv()));
    income.output(output);
    income.cumuTime(income.getGatheredTime());
  }
  income.speedChangeTime(serviceFunctions::systemTime());
  income.outputSpeed(outputSpeed.copy());
}

// Adds the bonuses of the strongholds that the player's alliance holds.
void addStrongholds(Table buffs) {
  const long long own = module<realmWorld>().own().minfo().aid();
  for (const Value& row : mapStrongholds())
    if (own && row["aid"] == own)
      for (const Table::Entry& e : allianceTerritoryV3Read::getNeutralBuildBuffs(row["objId"]))
        buffs.set(e.key, buffs[e.key].num() + e.value.num());
}

const Rule look(allianceLargeRes::reqAllianceLargeRes, [](long long, bool isOfStrongholds) {
  countLand();
  income().isInTerr(isOnLand(placeAtHome()));
  TerritoryIncome told = income().table.deepCopy();
  if (isOfStrongholds) {
    Table buffs;
    addStrongholds(buffs);
    told.buffs(buffs);
  }
  return Answer("MESSAGE_ALLIANCE_TERRITORY_RES_AND_BUFF", {{"data", told}});
});

const Rule readHistory(allianceLargeRes::reqAllianceConsumeHistory, [](long long) {
  return Answer("MESSAGE_ALLIANCE_TERRITORY_COMSUME_HISTORY",
                {{"data", store()["history"].table().deepCopy()}});
});

// Lists the strongholds that the alliance holds or marches on, as shown on the map.
void listStrongholds() {
  const long long own = module<realmWorld>().own().minfo().aid();
  Table listed;
  for (const Value& row : mapStrongholds()) {
    const int x = row["x"].integer(), y = row["y"].integer();
    const bool isOwn = own && row["aid"] == own;
    if (!isOwn && !module<KingdomMapCell>().localPosQueueMgr.getToPosIsMainQueueMap(x, y, own))
      continue;
    Table stronghold = row["build"].table().copy();
    stronghold.merge({{"bid", row["objId"]}, {"leagueID", row["aid"]}, {"isAct", isOwn}});
    listed.set(row["objId"].text(), stronghold);
  }
  store().set("strongholds", listed);
}

const Rule readStrongholds(allianceLargeRes::readStrongholds, [](long long) {
  advanceStrongholds(serviceFunctions::systemTime());
  listStrongholds();
  return Answer("MESSAGE_ALLIANCE_TERRITORY_NEUTRAL",
                {{"data", store()["strongholds"].table().deepCopy()}});
});

const Rule claim(allianceTerritoryAPI::reqAllianceGetTerritoryIncome, [] {
  Table items;
  const int castleLv = playerCity().getCastleLv();
  for (const auto& [id, level] : gAllianceResLvLimit.entries) {
    const double count = income().getRealOutput(id, castleLv);
    if (count <= 0) continue;
    playerGoods::gain(id, count);
    items.push(Table{{"id", id}, {"count", count}});
  }
  income().output(Table());
  income().cumuTime(0);
  income().speedChangeTime(serviceFunctions::systemTime());
  push("MESSAGE_ALLIANCE_ALLIANCE_PLAYER_RES_UPDATE", {{"data", income().table.deepCopy()}});
  push("MESSAGE_GREEN_POINT_UPDATE", {{"type", GREEN_POINT_NOTICE_TYPE::ALLIANCE_BUILD}});
  return Answer("MESSAGE_ALLIANCE_ALLIANCE_SHOW_GAIN_ITEMS", {{"items", items}});
});

// The warehouse's capacity for that resource.
double limitOf(int id) {
  const char* key = id == gIDDef::ALLIANCE_FOOD   ? "ALLIANCE_FOOD_MAX"
                    : id == gIDDef::ALLIANCE_WOOD ? "ALLIANCE_WOOD_MAX"
                    : id == gIDDef::ALLIANCE_IRON ? "ALLIANCE_IRON_MAX"
                                                  : "ALLIANCE_GEM_MAX";
  return constantRead::getValueByKey(key).num(std::numeric_limits<double>::infinity());
}

// Adds the output of that many hours, up to the warehouse's capacity.
void fill(int hours) {
  if (hours < 1) return;
  Table stocks = store()["stocks"].table();
  for (const auto& [id, speed] : module<allianceLargeRes>().getLargeResOutputSpeed())
    stocks.set(id, std::min(stocks[id].num() + speed.num() * hours, limitOf(Value(id).integer())));
  push("MESSAGE_ALLIANCE_TERRITORY_RES_CHANGE");
}

const FeatureEntry<Clockwork> works({[](double before, double now) {
  fill(timesBetween(before, now, kHour));
  if (!timesBetween(before, now, kMinute)) return;
  // A changed yield counts from `before`, which is long ago if the device has slept, but not from
  // before the player joined the alliance.
  const ItIsStill then(std::max(before, income().speedChangeTime()));
  countLand();
}});

// When the player joins an alliance, its warehouse holds the output of its last week.
void stockOfAWeek() {
  constexpr double kWeek = 7 * 86400;
  const auto alliance = module<realmWorld>().alliance(module<realmWorld>().own().minfo().aid());
  if (!alliance) return;
  const double age = serviceFunctions::systemTime() - alliance->property().creatTime();
  fill(int(std::min(age, kWeek) / kHour));
}

// A new alliance has no land and empty stocks. Its members bring in these amounts each hour.
const FeatureEntry<AllianceChange> change(
    {.founded =
         [] {
           store().merge(
               {{"stocks", Table()},
                {"history", Table()},
                {"outputSpeed", Table{{std::to_string(gIDDef::ALLIANCE_FOOD), 40000},
                                      {std::to_string(gIDDef::ALLIANCE_WOOD), 40000},
                                      {std::to_string(gIDDef::ALLIANCE_IRON), 8000},
                                      {std::to_string(gIDDef::ALLIANCE_MITHRIL), 1000}}}});
           for (const char* gains : {"buffs", "output", "outputSpeed"})
             income().table.set(gains, Table());
           income().table.set("isInTerr", false);
           income().cumuTime(0);
           income().speedChangeTime(serviceFunctions::systemTime());
         },
     .getOwned =
         [] {
           yield({});  // nothing is gathered for a player who has left
           return store();
         },
     .met = stockOfAWeek,
     .topic = "land"});

}  // namespace

bool isOnLand(CityTile tile) {
  for (const TerritoryBuilding& building : module<allianceTerritoryAPI>().getBuildings()) {
    const Table land = worldMapDefine::getAllianceBuildInfo(building.bid());
    const int reach = land["radioation"].integer(), side = land["size"].integer() + reach;
    const CityTile at = building.getPos();
    if (building.isPlaced() && reach > 0 && tile.x >= at.x - reach && tile.x < at.x + side &&
        tile.y >= at.y - reach && tile.y < at.y + side)
      return true;
  }
  return false;
}

void countLand() {
  const Table land = yieldsOfLand();
  Table buffs = land["buffs"].table().copy();
  addStrongholds(buffs);
  if (!buffs.hasSameContent(income().buffs())) income().buffs(buffs);
  yield(module<allianceLargeRes>().withScience(land["outputSpeed"].table()));
}

// Strongholds alternate between war and peace. Peace lasts longer if an alliance holds the
// stronghold.
void advanceStrongholds(double now) {
  using namespace gNeutralBuildState;
  constexpr double kProtected = 8 * kHour, kHeld = 32 * kHour, kWar = kHour;
  for (const Value& row : mapStrongholds()) {
    Table stronghold = row["build"].table();
    // A dissolved alliance holds nothing.
    if (row["aid"].num() > 0 && !module<realmWorld>().alliance(row["aid"])) {
      row.table().set("aid", 0);
      module<realmMap>().load();
    }
    const int peace = row["aid"].num() > 0 ? occupy : protect;
    if (stronghold["state"] == occupy) stronghold.set("state", peace);
    for (PassedEnds passed(now); passed.take(stronghold["stateEndTime"].num());) {
      const int next = stronghold["state"] == war ? peace : war;
      stronghold.set("state", next);
      stronghold.set("stateEndTime", passed.time() + (next == protect  ? kProtected
                                                      : next == occupy ? kHeld
                                                                       : kWar));
    }
  }
}
