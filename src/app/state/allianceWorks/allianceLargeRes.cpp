#include "app/state/allianceWorks/allianceLargeRes.h"

#include <algorithm>
#include <cmath>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/state/base/playerBonus.h"
#include "app/state/base/records.h"
#include "app/state/city/cityBase.h"
#include "app/state/items/playerGoods.h"
#include "app/state/others/realmWorld.h"

PLAYER_MODULE(allianceLargeRes);

namespace {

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

Table store() { return records("allianceWarehouse"); }
TerritoryIncome income() { return store()["income"]; }

void remember(const Value& bid, const Table& spent) {
  const Member own = module<realmWorld>().own();
  Table history = store()["history"].table();
  history.set(std::to_string(history.count() + 1),
              Table{{"timestamp", serviceFunctions::systemTime()},
                    {"nickName", own.uinfo().nickName()},
                    {"bid", bid},
                    {"headPic1", own.uinfo().iconID()},
                    {"headPic2", own.uinfo().avatar()},
                    {"avatarFrameId", 0},
                    {"uid", own.minfo().uid()},
                    {"reses", spent}});
  push("MESSAGE_ALLIANCE_TERRITORY_RES_CHANGE");
}

}  // namespace

// ---- the income

double TerritoryIncome::getGatheredTime() const {
  const double sinceChange = serviceFunctions::systemTime() - speedChangeTime();
  return std::min(kMostTime, cumuTime() + sinceChange);
}

double TerritoryIncome::getRealOutput(int resId, int castleLv) const {
  const double stored = output().byId(resId).num();
  if (castleLv < gAllianceResLvLimit[resId]) return stored;
  const double room = std::max(0.0, kMostTime - cumuTime());
  const double seconds = std::min(serviceFunctions::systemTime() - speedChangeTime(), room);
  return stored + std::ceil(seconds * outputSpeed().byId(resId).num() / kHour);
}

bool TerritoryIncome::isCumutime(int castleLv) const {
  return std::ranges::any_of(gAllianceResLvLimit.entries, [&](const auto& limit) {
    return castleLv >= limit.value && outputSpeed().byId(limit.key).num() > 0;
  });
}

// ---- the warehouse

TerritoryIncome allianceLargeRes::getIncome() const { return income().table.deepCopy(); }
double allianceLargeRes::getLandBuff(int buffId) const {
  return income().buffs().byId(buffId).num();
}

Table allianceLargeRes::getLargeResDetail() const { return store()["stocks"].table(); }
Table allianceLargeRes::getLargeResOutputSpeed() const { return store()["outputSpeed"].table(); }

bool allianceLargeRes::checkEnoughRes(const Table& costList) const {
  return std::ranges::all_of(costList.values(), [&](const Value& cost) {
    return getLargeResDetail().byId(cost["itemid"]).num() >= cost["count"].num();
  });
}

bool allianceLargeRes::isAccumulaMax() const {
  return module<realmWorld>().own().minfo().aid() &&
         income().getGatheredTime() >= TerritoryIncome::kMostTime &&
         income().isCumutime(playerCity().getCastleLv());
}

std::optional<Table> allianceLargeRes::getNeutralBuildList() const {
  return areStrongholdsKnown_ ? std::optional(store()["strongholds"].table()) : std::nullopt;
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

// ---- requests

Request allianceLargeRes::reqAllianceLargeRes(long long aid, bool isForBuffs) {
  return ask("allianceLargeRes.reqAllianceLargeRes", {aid, isForBuffs});
}
Request allianceLargeRes::reqAllianceConsumeHistory(long long aid) {
  return ask("allianceLargeRes.reqAllianceConsumeHistory", {aid});
}
Request allianceLargeRes::reqAllianceNeutralBuild(long long aid) {
  return ask("allianceLargeRes.reqAllianceNeutralBuild", {aid}).then([](const Answer& answer) {
    if (answer.isDone()) module<allianceLargeRes>().areStrongholdsKnown_ = true;
  });
}
