// Speeding up and cancelling work that takes time.

#include "app/realm/shared/queues.h"

#include "app/constdef/city/operateDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/realm/base/rule.h"
#include "app/realm/shared/goods.h"
#include "app/state/city/buildLogic.h"
#include "app/state/city/queueCtrl.h"

namespace {

// Returns the work in that queue. The player saw work that finishes at `ends`. If the queue's work
// finishes later, it is newer work, which the player didn't mean, so nothing is returned.
std::optional<Queue> workAt(int qtype, double ends) {
  const auto queue = module<queueCtrl>().queryQueue(qtype);
  return queue && queue->finishTime() <= ends ? queue : std::nullopt;
}

const Rule hurry(queueCtrl::speedUp,
                 [](int qtype, int speedUpType, int /*ended*/, double ends) -> Answer {
                   const auto queue = workAt(qtype, ends);
                   if (!queue) return refusal(gErrDef::Err_QUEUE_NOT_FOUND);
                   const double left = queue->getRemainTime();
                   if (speedUpType == SPEEDUP_TYPE::FREE) {
                     if (left > buildLogic::getFreeSpeedUpTime())
                       return refusal(gErrDef::Err_QUEUE_FREE_TIME_NOT_REACH);
                   } else if (!playerGoods::pay(gIDDef::GOLD,
                                                module<queueCtrl>().getSpeedUpGold(qtype))) {
                     return refusal(gErrDef::Err_GOLD_NOT_REACH);
                   }
                   queues::shorten(qtype, left);
                   return {};
                 });

const Rule giveUp(queueCtrl::cancel, [](int qtype, int /*ended*/, double ends) -> Answer {
  const auto queue = workAt(qtype, ends);
  if (!queue) return refusal(gErrDef::Err_QUEUE_NOT_FOUND);
  queues::cancel(*queue);
  return {};
});

}  // namespace
