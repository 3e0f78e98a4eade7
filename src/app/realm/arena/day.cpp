/*
 * Carries the arena through time: stage rewards, daily counters and the shop's random goods. As
 * time passes, stages that have ended are paid into a store of waiting rewards, which the player
 * empties by claiming, and then the day is renewed if it is due. A request can also renew the day,
 * and does nothing if the data is still current.
 */
#include "app/realm/arena/day.h"

#include <vector>

#include "app/common/rules/serviceFunctions.h"
#include "app/realm/arena/fights.h"
#include "app/realm/arena/replies.h"
#include "app/realm/base/rule.h"
#include "app/realm/shared/goods.h"
#include "app/state/arena/arenaCtrl.h"
#include "app/state/arena/arenaRead.h"
#include "app/state/base/recordWrites.h"
#include "engine/system/digest.h"

namespace {

constexpr int kRandomGoods = 6;

Table arena() { return records("arena"); }

// At the end of each stage the player earns the reward for their current rank.
void payStage() {
  const Value reward = arenaRead::getRankReward(module<arenaCtrl>().getCurRank());
  if (!reward.isTable()) return;
  Table waiting = module<arenaCtrl>().getStageRankReward();
  // The reward is a pair of id and count. Unclaimed rewards add up by id: 100 waiting and 50
  // earned make 150.
  waiting.setById(reward[1], waiting.byId(reward[1]).num() + reward[2].num());
  arena().set("stageReward", waiting);
  push("MESSAGE_UI_ARENA_STAGE_RANK");
}

void passStages(double before, double now) {
  // One call may span several stages. Fights up to each end are settled before its reward is paid,
  // because payStage reads the current rank. With two ends in the span, there are two payments and
  // three calls to `defend`, the last for the time since the second end.
  for (double end = arenaRead::stageEnd(before); end <= now; end = arenaRead::stageEnd(end)) {
    arenaFights::defend(before, end);
    payStage();
    before = end;
  }
  arenaFights::defend(before, now);
}

const FeatureEntry<Clockwork> days({[](double before, double now) {
  passStages(before, now);
  arenaDay::renew();
}});

const Rule newDay(arenaCtrl::reqNewDay, []() -> Answer {
  arenaDay::renew();
  return arenaReply();
});

const Rule claimStages(arenaCtrl::reqGetStageRank, []() -> Answer {
  const Table waiting = module<arenaCtrl>().getStageRankReward();
  if (waiting.isEmpty()) return arenaDenial(gErrDef::Err_CONDITION_NOT_REACH);
  Table rewards;
  for (const Table::Entry& e : waiting) {
    const double id = parseNumber(e.key.text()).value_or(0);
    playerGoods::gain(id, e.value.num());
    rewards.push(Table{{"id", id}, {"count", e.value}});
  }
  // Emptied once everything has been handed out, so a second claim is denied.
  arena().set("stageReward", Table());
  push("MESSAGE_UI_ARENA_STAGE_RANK");
  push("MESSAGE_UI_ARENA_NOTIFY_COIN");
  return arenaReply({{"rewards", rewards}});
});

}  // namespace

void arenaDay::renew() {
  if (!module<arenaCtrl>().isDataDirty()) return;
  const RecordsGoOn passes;
  arena().set("day", serviceFunctions::systemTime());
  for (const char* counter : {"fights", "boughtFights", "paidFights", "shopRefreshes"})
    arena().set(counter, 0);
  arena().set("boughtGoods", Table());
  drawGoods();
  push("MESSAGE_UI_ARENA_ZERO_REFRESH");
}

void arenaDay::drawGoods() {
  std::vector<int> pool;
  for (const arenaGoods& goods : arenaRead::randomGoods()) pool.push_back(goods.shopId());
  Table drawn;
  // Draws without putting back, so no entry of the pool is drawn twice. A pool of 4 gives all 4,
  // in random order.
  while (!pool.empty() && drawn.size() < kRandomGoods) {
    const auto chosen = pool.begin() + Random::whole(0, (long long)pool.size() - 1);
    drawn.push(Table{{"shopId", *chosen}});
    pool.erase(chosen);
  }
  arena().set("randomGoods", drawn);
  arena().set("goodsTime", serviceFunctions::systemTime());
}
