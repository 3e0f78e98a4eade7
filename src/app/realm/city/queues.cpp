// Works that take time: hurried and given up.

#include "app/realm/shared/queues.h"

#include "app/constdef/city/operateDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/realm/base/rule.h"
#include "app/realm/shared/goods.h"
#include "app/state/city/buildLogic.h"
#include "app/state/city/queueCtrl.h"

namespace {

// The work there, unless another has begun since the player saw one that `ends` sooner: that he
// means to keep, and it would cost more to end.
std::optional<Queue> workAt(int qtype, double ends) {
  const auto queue = module<queueCtrl>().queryQueue(qtype);
  return queue && queue->finishTime() <= ends ? queue : std::nullopt;
}

const Rule hurry("queueCtrl.speedUpQueueReq",
                 [](int qtype, int speedUpType, double ends) -> Answer {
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

const Rule giveUp("queueCtrl.cancelQueueReq", [](int qtype, double ends) -> Answer {
  const auto queue = workAt(qtype, ends);
  if (!queue) return refusal(gErrDef::Err_QUEUE_NOT_FOUND);
  queues::cancel(*queue);
  return {};
});

}  // namespace
