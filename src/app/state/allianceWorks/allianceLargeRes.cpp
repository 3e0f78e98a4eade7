#include "app/state/allianceWorks/allianceLargeRes.h"

#include <algorithm>
#include <cmath>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/state/alliance/allianceChange.h"
#include "app/state/base/playerBonus.h"
#include "app/state/base/putOff.h"
#include "app/state/city/cityBase.h"
#include "app/state/items/playerGoods.h"
#include "app/state/others/realmWorld.h"

PLAYER_MODULE(allianceLargeRes);

static const FeatureEntry<AllianceChange> allianceChange(
    {.founded = [] { module<allianceLargeRes>().clear(); },
     .getOwned = [] { return module<allianceLargeRes>().getOwned(); }});

namespace {

constexpr double kGatheringLimit = 86400;
constexpr double kHour = 3600;

constexpr BonusId kLand[] = {{PlayerBonus::Gathering, 17},
                             {PlayerBonus::FoodOutput, 18},
                             {PlayerBonus::WoodOutput, 21},
                             {PlayerBonus::IronOutput, 22},
                             {PlayerBonus::March, 25}};
const FeatureEntry<BonusSource> ofLand({[](PlayerBonus bonus) {
  if (!module<realmWorld>().own().minfo().aid()) return 0.0;
  return addedBy(kLand, bonus,
                 [](int buff) { return module<allianceLargeRes>().getLandBuff(buff) / 1000; });
}});

bool isInWarehouse(const Value& id) {
  return id.num() >= gIDDef::ALLIANCE_FOOD && id.num() <= gIDDef::ALLIANCE_MITHRIL;
}

}  // namespace

// ---- the income

double TerritoryIncome::getGatheredTime() const {
  const double sinceChange = serviceFunctions::systemTime() - speedChangeTime();
  return std::min(kGatheringLimit, cumuTime() + sinceChange);
}

double TerritoryIncome::getRealOutput(int resId, int castleLv) const {
  const double stored = output().byId(resId).num();
  if (castleLv < gAllianceResLvLimit[resId]) return stored;
  const double room = std::max(0.0, kGatheringLimit - cumuTime());
  const double seconds = std::min(serviceFunctions::systemTime() - speedChangeTime(), room);
  return stored + std::ceil(seconds * outputSpeed().byId(resId).num() / kHour);
}

bool TerritoryIncome::isCumutime(int castleLv) const {
  return std::ranges::any_of(gAllianceResLvLimit.entries, [&](const auto& limit) {
    return castleLv >= limit.value && outputSpeed().byId(limit.key).num() > 0;
  });
}

// ---- the warehouse

allianceLargeRes::allianceLargeRes()
    : store_(realm("allianceWarehouse")), income_(store_["income"].table()) {}

void allianceLargeRes::clear() {
  for (const char* amounts : {"stocks", "outputSpeed"})
    for (const Table::Entry& e : store_[amounts].table().copy())
      store_[amounts].table().set(e.key, 0);
  store_.set("history", Table());
  for (const char* gains : {"buffs", "output", "outputSpeed"}) income_.table.set(gains, Table());
  income_.table.set("isInTerr", false);
  income_.cumuTime(0);
  income_.speedChangeTime(serviceFunctions::systemTime());
}

Table allianceLargeRes::getLargeResDetail() const { return store_["stocks"].table(); }
Table allianceLargeRes::getLargeResOutputSpeed() const { return store_["outputSpeed"].table(); }

bool allianceLargeRes::checkEnoughRes(const Table& costList) const {
  return std::ranges::all_of(costList.values(), [&](const Value& cost) {
    return getLargeResDetail().byId(cost["itemid"]).num() >= cost["count"].num();
  });
}

bool allianceLargeRes::isAccumulaMax() const {
  return module<realmWorld>().own().minfo().aid() && income_.getGatheredTime() >= kGatheringLimit;
}

std::optional<Table> allianceLargeRes::getNeutralBuildList() const {
  return areStrongholdsKnown_ ? std::optional(store_["strongholds"].table()) : std::nullopt;
}

bool allianceLargeRes::payForBuilding(const Value& bid, const Table& cost) {
  Table stocks = getLargeResDetail();
  for (int i = 1; i < cost.size(); i += 2) {
    // The warehouse is never emptied: what a building takes must leave something.
    const bool isEnough = isInWarehouse(cost[i]) ? stocks.byId(cost[i]).num() > cost[i + 1].num()
                                                 : playerGoods::count(cost[i]) >= cost[i + 1].num();
    if (!isEnough) return false;
  }
  Table spent;
  for (int i = 1; i < cost.size(); i += 2) {
    if (!isInWarehouse(cost[i])) {
      playerGoods::pay(cost[i], cost[i + 1].num());
      continue;
    }
    stocks.setById(cost[i], stocks.byId(cost[i]).num() - cost[i + 1].num());
    spent.set(cost[i].text(), cost[i + 1]);
  }
  if (!spent.isEmpty()) remember(bid, spent);
  return true;
}

void allianceLargeRes::remember(const Value& bid, const Table& spent) {
  const Member own = module<realmWorld>().own();
  Table history = store_["history"].table();
  history.set(std::to_string(history.count() + 1),
              Table{{"timestamp", serviceFunctions::systemTime()},
                    {"nickName", own.uinfo().nickName()},
                    {"bid", bid},
                    {"headPic1", own.uinfo().iconID()},
                    {"headPic2", own.uinfo().avatar()},
                    {"avatarFrameId", 0},
                    {"uid", own.minfo().uid()},
                    {"reses", spent}});
  announce("MESSAGE_ALLIANCE_TERRITORY_RES_CHANGE");
}

allianceLargeRes::Claim allianceLargeRes::claimIncome() {
  Claim claim;
  const int castleLv = playerCity().getCastleLv();
  for (const auto& [id, level] : gAllianceResLvLimit.entries) {
    const double count = income_.getRealOutput(id, castleLv);
    if (count <= 0) continue;
    playerGoods::gain(id, count);
    claim.items.push(Table{{"id", id}, {"count", count}});
  }
  income_.output(Table());
  income_.cumuTime(0);
  income_.speedChangeTime(serviceFunctions::systemTime());
  claim.left = income_.table.deepCopy();
  return claim;
}

Request allianceLargeRes::reqAllianceLargeRes(const Value& aid, bool isForBuffs) {
  return putOff(
      "allianceLargeRes.reqAllianceLargeRes", std::tie(aid, isForBuffs),
      [this](const Value& aid, bool isForBuffs) {
        answer("MESSAGE_ALLIANCE_TERRITORY_RES_AND_BUFF", {{"data", income_.table.deepCopy()}});
      });
}

Request allianceLargeRes::reqAllianceConsumeHistory(const Value& aid) {
  return putOff(
      "allianceLargeRes.reqAllianceConsumeHistory", std::tie(aid), [this](const Value& aid) {
        answer("MESSAGE_ALLIANCE_TERRITORY_COMSUME_HISTORY", {{"data", store_["history"].table()}});
      });
}

// Whoever holds a stronghold can be attacked after a while; who holds it after the war is left in
// peace first.
void allianceLargeRes::advanceStrongholds() {
  using namespace gNeutralBuildState;
  constexpr double kProtected = 8 * kHour, kHeld = 24 * kHour, kWar = kHour;
  const double now = serviceFunctions::systemTime();
  for (const Table::Entry& e : store_["strongholds"].table()) {
    Table stronghold = e.value.table();
    while (stronghold["stateEndTime"].num() <= now) {
      const int state = stronghold["state"].integer();
      const int next = state == protect ? occupy : state == occupy ? war : protect;
      stronghold.set("state", next);
      stronghold.set("stateEndTime",
                     stronghold["stateEndTime"].num() + (next == protect  ? kProtected
                                                         : next == occupy ? kHeld
                                                                          : kWar));
    }
  }
}

Request allianceLargeRes::reqAllianceNeutralBuild(const Value& aid) {
  return putOff(
      "allianceLargeRes.reqAllianceNeutralBuild", std::tie(aid), [this](const Value& aid) {
        areStrongholdsKnown_ = true;
        advanceStrongholds();
        answer("MESSAGE_ALLIANCE_TERRITORY_NEUTRAL", {{"data", store_["strongholds"].table()}});
      });
}
