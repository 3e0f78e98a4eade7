#include "app/state/city/treviFountainCtrl.h"

#include <cmath>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/state/base/putOff.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/playerGoods.h"
#include "app/state/schedule/activityShowCtrl.h"
#include "engine/system/digest.h"

PLAYER_MODULE(treviFountainCtrl);

namespace {

constexpr double kFreeADay = 5;
constexpr double kFestivalShare = 0.2;
constexpr int kWishCoin = 500301;
// How often out of a hundred the amount comes so many times; else once.
struct Luck {
  int times, chance;
};
constexpr Luck kLuck[] = {{TREASUREHUNT_CRITICAL_MAX, 3}, {5, 8}, {2, 30}};
constexpr int kDropChance = 15;
constexpr int kDrops[] = {200102, 300401, 100002};

std::string_view throwCoins(const Value& itemId, double count, const Value&) {
  if (itemId.num() != kWishCoin) return "item_no_use_here";
  module<treviFountainCtrl>().addFreeWishes(count);
  return gErrDef::Err_None;
}
const FeatureEntry<ItemEffect> coin({gItemEffectDef::EFFECT, &throwCoins});

}  // namespace

treviFountainCtrl::treviFountainCtrl() : state_(realm("fountain")) {
  timer_ = Scheduler::main().every(1, [this](double) { followDay(); });
}

treviFountainCtrl::~treviFountainCtrl() { Scheduler::main().cancel(timer_); }

// Each day begins with free wishes and low prices.
void treviFountainCtrl::followDay() {
  const double now = serviceFunctions::systemTime();
  if (serviceFunctions::isSameDayByServerTimeZone(state_["day"].num(), now)) return;
  state_.set("day", now);
  state_.set("free", std::max(kFreeADay, state_["free"].num()));
  state_.set("wishes", 0);
  state_.set("paid", 0);
  announce("MESSAGE_TREVIFOUNTAIN_REFRESH_MULTIPLE");
}

Table treviFountainCtrl::getTreviFountainData() {
  followDay();
  const bool isFestival =
      module<activityShowCtrl>().isActivityOpen(gActivityTimeActivityID::BUMPER_TREVIFOUNTAIN);
  const double gold = TREASUREHUNT_MIN_GOLD_COST * (1 + std::floor(state_["paid"].num() / 5));
  Table wells;
  for (const Table::Entry& e : state_["wells"].table()) {
    const double amount = e.value.num(),
                 bonus = isFestival ? std::floor(amount * kFestivalShare) : 0;
    wells.set(e.key, Table{{"otherTotal", amount},
                           {"actTotal", bonus},
                           {"resTotal", amount + bonus},
                           {"gold", gold}});
  }
  return {{"multipleResource", wells}, {"multipleTimes", state_["free"]}};
}

double treviFountainCtrl::getTodayAllFindRewardCount() {
  followDay();
  return state_["wishes"].num();
}

void treviFountainCtrl::addFreeWishes(double count) {
  followDay();
  state_.set("free", state_["free"].num() + count);
  announce("MESSAGE_TREVIFOUNTAIN_REFRESH_MULTIPLE");
}

Request treviFountainCtrl::multiple(const Value& resourceId) {
  return putOff(
      "treviFountainCtrl.multiple", std::tie(resourceId), [this](const Value& resourceId) {
        const Table well =
            getTreviFountainData()["multipleResource"].table().byId(resourceId).table();
        std::string_view error = gErrDef::Err_None;
        const bool isFree = state_["free"].num() > 0;
        if (well.isEmpty())
          error = gErrDef::Err_ILLEGAL_PARAMS;
        else if (!isFree && state_["paid"].num() >= TREASUREHUNT_COST_GOLD_MAX)
          error = gErrDef::Err_TREVIFOUNTAIN_CAST_GOLD_TIMES_LIMIT;
        else if (!isFree && !playerGoods::pay(gIDDef::GOLD, well["gold"].num()))
          error = gErrDef::Err_GOLD_NOT_REACH;
        if (error != gErrDef::Err_None)
          return answer("MESSAGE_TREVIFOUNTAIN_MULTIPLE_SUCCESS",
                        {{"err", error}, {"resourceType", resourceId}});

        if (isFree)
          state_.set("free", state_["free"].num() - 1);
        else
          state_.set("paid", state_["paid"].num() + 1);
        state_.set("wishes", state_["wishes"].num() + 1);
        double must = 1, dice = Random::whole(1, 100);
        for (const Luck& luck : kLuck) {
          if (dice <= luck.chance) {
            must = luck.times;
            break;
          }
          dice -= luck.chance;
        }
        playerGoods::gain(resourceId, well["resTotal"].num() * must);
        Table drop;
        if (Random::whole(1, 100) <= kDropChance) {
          const int item = kDrops[int(Random::whole(0, double(std::size(kDrops) - 1)))];
          playerGoods::gain(item, 1);
          drop.push(Table{{"id", item}, {"num", 1}});
        }
        answer("MESSAGE_TREVIFOUNTAIN_MULTIPLE_SUCCESS",
               {{"data", Table{{"must", must}, {"drop", drop}}}, {"resourceType", resourceId}});
        announce("MESSAGE_TREVIFOUNTAIN_REFRESH_MULTIPLE");
      });
}

Request treviFountainCtrl::sendWitchAttackCity(const Value& uid) {
  return putOff("treviFountainCtrl.sendWitchAttackCity", std::tie(uid), [this](const Value& uid) {
    state_.set("bewitched", uid);
    answer();
  });
}
