#include "app/state/city/queueCtrl.h"

#include <algorithm>
#include <vector>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/constValue.h"
#include "app/constdef/edition.h"
#include "app/constdef/gameIDDef.h"
#include "app/state/base/putOff.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/armyLogic.h"
#include "app/state/city/cityBase.h"
#include "app/state/city/technologyCtrl.h"
#include "app/state/items/playerGoods.h"

PLAYER_MODULE(queueCtrl);

namespace {

bool isBuildQueue(int qtype) {
  using namespace gQueueTypeDef;
  return qtype == free_build_queue || qtype == charge_build_queue ||
         qtype == zym_free_build_queue || qtype == zym_charge_build_queue;
}

bool isResearchQueue(int qtype) {
  return qtype == gQueueTypeDef::technology_upgrade_queue ||
         qtype == gQueueTypeDef::war_tech_research;
}

}  // namespace

double Queue::getRemainTime() const { return Countdown(table).getRemainTime(); }

queueCtrl::queueCtrl() {
  const Table file = realm("queues");
  for (const char* list : {"queues", gzym() ? "zym_buildQueues" : "buildQueues"})
    for (const Value& queue : file[list].table().values()) queues_.set(Queue(queue).qtype(), queue);
  timer_ = Scheduler::main().every(1, [this](double) { endFinished(); });
}

queueCtrl::~queueCtrl() { Scheduler::main().cancel(timer_); }

std::optional<Queue> queueCtrl::queryQueue(int qtype) const {
  Value queue = queues_[qtype];
  return queue.isTable() ? std::optional<Queue>(queue) : std::nullopt;
}

bool queueCtrl::isNeedReqHelp(int qtype) const {
  auto queue = queryQueue(qtype);
  bool canBeHelped =
      isBuildQueue(qtype) || isResearchQueue(qtype) || qtype == gQueueTypeDef::hostpital_queue;
  return queue && canBeHelped && !queue->isHelpAsked() && playerCity().isInAlliance();
}

Queue queueCtrl::start(int qtype, double seconds, const Table& data) {
  Queue queue = Table{{"qtype", qtype},
                      {"totaltime", seconds},
                      {"finishTime", serviceFunctions::systemTime() + seconds},
                      {"data", data}};
  queues_.set(qtype, queue);
  playerCity().followQueue(queue, true);
  announce("MESSAGE_QUEUE_NOTIFY_ADD_QUEUE", {{"qtype", qtype}});
  return queue;
}

void queueCtrl::extend(int qtype, double seconds) {
  auto queue = queryQueue(qtype);
  if (!queue) return void(start(qtype, seconds));
  queue->finishTime(queue->finishTime() + seconds);
  queue->totaltime(queue->totaltime() + seconds);
}

void queueCtrl::shorten(int qtype, double seconds) {
  if (auto queue = queryQueue(qtype)) queue->finishTime(queue->finishTime() - seconds);
  endFinished();
}

void queueCtrl::setHelpAsked(int qtype) {
  if (auto queue = queryQueue(qtype)) queue->isHelpAsked(true);
}

double queueCtrl::getSpeedUpGold(int qtype, bool isMaterialFactory) const {
  auto queue = queryQueue(qtype);
  if (!queue) return 0;
  const bool isFactory = isMaterialFactory || qtype == gQueueTypeDef::stuff_workshop;
  const bool isResearch =
      qtype == gQueueTypeDef::technology_upgrade_queue || qtype == gQueueTypeDef::war_tech_research;
  // The last minutes of a research are free.
  const double free = isResearch ? gConstValue::BUILD_FREE_SPEEDUP_TIME : 0;
  return serviceFunctions::timeConvertToGold(queue->getRemainTime() - free,
                                             armyLogic::isArmyQueueType(qtype), false, isFactory);
}

Request queueCtrl::speedUpQueueReq(int qtype, int speedUpType) {
  return putOff("queueCtrl.speedUpQueueReq", std::tie(qtype, speedUpType),
                [this](int qtype, int speedUpType) {
                  auto queue = queryQueue(qtype);
                  if (!queue) return refuse(gErrDef::Err_QUEUE_NOT_FOUND);
                  double left = queue->getRemainTime();
                  if (speedUpType == SPEEDUP_TYPE::FREE) {
                    if (left > gConstValue::BUILD_FREE_SPEEDUP_TIME)
                      return refuse(gErrDef::Err_QUEUE_FREE_TIME_NOT_REACH);
                  } else {
                    const double price = getSpeedUpGold(qtype);
                    if (!playerGoods::pay(gIDDef::GOLD, price))
                      return refuse(gErrDef::Err_GOLD_NOT_REACH);
                  }
                  answer();
                  shorten(qtype, left);
                });
}

Request queueCtrl::cancelQueueReq(int qtype) {
  return putOff("queueCtrl.cancelQueueReq", std::tie(qtype), [this](int qtype) {
    auto queue = queryQueue(qtype);
    if (!queue) return refuse(gErrDef::Err_QUEUE_NOT_FOUND);
    answer();
    end(*queue, true);
  });
}

void queueCtrl::endFinished() {
  std::vector<Queue> finished;
  for (const Table::Entry& e : queues_)
    if (Queue queue = e.value; queue.getRemainTime() <= 0) finished.push_back(queue);
  for (const Queue& queue : finished) end(queue, false);
}

void queueCtrl::end(const Queue& queue, bool isCancelled) {
  int qtype = queue.qtype();
  queues_.set(qtype, {});
  playerCity().followQueue(queue, false);
  if (isBuildQueue(qtype)) return playerCity().endBuildQueue(queue, isCancelled);
  if (isResearchQueue(qtype)) return module<technologyCtrl>().endResearch(queue, isCancelled);
  module<armyCtrl>().endQueue(queue, isCancelled);
}
