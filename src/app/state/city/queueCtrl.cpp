#include "app/state/city/queueCtrl.h"

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/constValue.h"
#include "app/constdef/edition.h"
#include "app/state/base/records.h"
#include "app/state/city/armyLogic.h"
#include "app/state/city/cityBase.h"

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

// Each edition has builders of its own; all other queues are of both.
List<Queue> builders() { return records("queues")[gzym() ? "zym_buildQueues" : "buildQueues"]; }
List<Queue> others() { return records("queues")["queues"]; }
List<Queue> listOf(int qtype) { return isBuildQueue(qtype) ? builders() : others(); }

std::optional<Queue> firstToEnd() {
  std::optional<Queue> first;
  for (const List<Queue>& queues : {builders(), others()})
    for (const Queue& queue : queues)
      if (!first || queue.finishTime() < first->finishTime()) first = queue;
  return first;
}

void remove(int qtype) {
  const Table queues = listOf(qtype).table;
  for (int i = queues.size(); i > 0; --i)
    if (Queue(queues[i]).qtype() == qtype) Table(queues).remove(i);
}

}  // namespace

double Queue::getRemainTime() const { return Countdown(table).getRemainTime(); }

std::optional<Queue> queueCtrl::queryQueue(int qtype) const {
  for (const Queue& queue : listOf(qtype))
    if (queue.qtype() == qtype) return queue;
  return {};
}

bool queueCtrl::isNeedReqHelp(int qtype) const {
  auto queue = queryQueue(qtype);
  bool canBeHelped =
      isBuildQueue(qtype) || isResearchQueue(qtype) || qtype == gQueueTypeDef::hostpital_queue;
  return queue && canBeHelped && !queue->isHelpAsked() && playerCity().isInAlliance();
}

double queueCtrl::getSpeedUpGold(int qtype, bool isMaterialFactory) const {
  auto queue = queryQueue(qtype);
  if (!queue) return 0;
  const bool isFactory = isMaterialFactory || qtype == gQueueTypeDef::stuff_workshop;
  // The last minutes of a research are free.
  const double free = isResearchQueue(qtype) ? gConstValue::BUILD_FREE_SPEEDUP_TIME : 0;
  return serviceFunctions::timeConvertToGold(queue->getRemainTime() - free,
                                             armyLogic::isArmyQueueType(qtype), false, isFactory);
}

// ---- what the realm does with queues

Queue queueCtrl::start(int qtype, double seconds, const Table& data) {
  Queue queue = Table{{"qtype", qtype},
                      {"totaltime", seconds},
                      {"finishTime", serviceFunctions::systemTime() + seconds},
                      {"data", data}};
  remove(qtype);
  listOf(qtype).push(queue);
  for (const QueueWork* work : FeatureEntry<QueueWork>::all())
    if (work->began) work->began(queue);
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

// In their order: what ends may begin the next work.
void queueCtrl::endFinished() {
  for (auto queue = firstToEnd(); queue && queue->getRemainTime() <= 0; queue = firstToEnd())
    end(*queue, false);
}

void queueCtrl::end(const Queue& queue, bool isCancelled) {
  remove(queue.qtype());
  for (const QueueWork* work : FeatureEntry<QueueWork>::all())
    if (work->ended) work->ended(queue, isCancelled);
}

// ---- requests

Request queueCtrl::speedUpQueueReq(int qtype, int speedUpType) {
  return ask("queueCtrl.speedUpQueueReq", {qtype, speedUpType});
}

Request queueCtrl::cancelQueueReq(int qtype) { return ask("queueCtrl.cancelQueueReq", {qtype}); }
