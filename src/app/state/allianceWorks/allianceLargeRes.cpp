#include "app/state/allianceWorks/allianceLargeRes.h"

#include <algorithm>
#include <cmath>

#include "app/common/rules/serviceFunctions.h"
#include "app/common/rules/wholeAmounts.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/state/allianceWorks/allianceScience.h"
#include "app/state/base/playerBonus.h"
#include "app/state/base/records.h"
#include "app/state/city/cityBase.h"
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
  return addedBy(kLand, bonus,
                 [](int buff) { return module<allianceLargeRes>().getLandBuff(buff) / 1000; });
}});

Table store() { return records("allianceWarehouse"); }
TerritoryIncome income() { return store()["income"]; }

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

bool TerritoryIncome::canBeClaimed(int castleLv) const {
  const bool isAny = std::ranges::any_of(gAllianceResLvLimit.entries, [&](const auto& limit) {
    return getRealOutput(limit.key, castleLv) > 0;
  });
  return isAny && (getGatheredTime() >= kHour || !isCumutime(castleLv));
}

// ---- the warehouse

TerritoryIncome allianceLargeRes::getIncome() const { return income().table.deepCopy(); }
double allianceLargeRes::getLandBuff(int buffId) const {
  return module<realmWorld>().own().minfo().aid() ? income().buffs().byId(buffId).num() : 0;
}

Table allianceLargeRes::getLargeResDetail() const { return store()["stocks"].table(); }
Table allianceLargeRes::getLargeResOutputSpeed() const {
  return withScience(store()["outputSpeed"].table());
}
Table allianceLargeRes::withScience(const Table& speeds) const {
  constexpr int kTerritoryOutput = 35001;
  const double more = 1 + module<allianceScience>().getBonus(kTerritoryOutput);
  Table raised;
  for (const auto& [id, speed] : speeds) raised.set(id, wholeBelow(speed.num() * more));
  return raised;
}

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

// ---- requests

Request allianceLargeRes::reqAllianceNeutralBuild(long long aid) {
  return readStrongholds(aid).then([](const Answer& answer) {
    if (answer.isDone()) module<allianceLargeRes>().areStrongholdsKnown_ = true;
  });
}
