#include "app/state/city/queueCtrl.h"

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/edition.h"
#include "app/state/base/records.h"
#include "app/state/city/armyLogic.h"
#include "app/state/city/buildLogic.h"
#include "app/state/city/cityBase.h"
#include "app/state/items/hurriedThing.h"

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

// Each edition has its own build queues; all other queues are shared.
List<Queue> listOf(int qtype) {
  if (!isBuildQueue(qtype)) return records("queues")["queues"];
  return records("queues")[gzym() ? "zym_buildQueues" : "buildQueues"];
}

const FeatureEntry<HurriedThing> works(
    {[](const Value& extra) {
       const auto work = module<queueCtrl>().queryQueue(extra["qtype"].integer());
       return work ? work->finishTime() : 0;
     },
     [](const Value& extra) { return module<queueCtrl>().countEnded(extra["qtype"].integer()); }});

}  // namespace

double Queue::getRemainTime() const { return Countdown(table).getRemainTime(); }

std::optional<Queue> queueCtrl::queryQueue(int qtype) const {
  for (const Queue& queue : listOf(qtype))
    if (queue.qtype() == qtype) return queue;
  return {};
}

double queueCtrl::countEnded(int kind) const {
  return records("queues")["ended"].table().byId(kind).num();
}

bool queueCtrl::isNeedReqHelp(int qtype) const {
  auto queue = queryQueue(qtype);
  bool canBeHelped =
      isBuildQueue(qtype) || isResearchQueue(qtype) || qtype == gQueueTypeDef::hostpital_queue;
  return queue && canBeHelped && !queue->isHelpAsked() && playerCity().isInAlliance();
}

bool queueCtrl::endsFree(int qtype) const {
  const auto queue = queryQueue(qtype);
  return queue && (isBuildQueue(qtype) || isResearchQueue(qtype)) &&
         queue->getRemainTime() <= buildLogic::getFreeSpeedUpTime();
}

double queueCtrl::getSpeedUpGold(int qtype, bool isMaterialFactory) const {
  auto queue = queryQueue(qtype);
  if (!queue || endsFree(qtype)) return 0;
  const bool isFactory = isMaterialFactory || qtype == gQueueTypeDef::stuff_workshop;
  // The last minutes of research are free.
  const double free = isResearchQueue(qtype) ? buildLogic::getFreeSpeedUpTime() : 0;
  return serviceFunctions::timeConvertToGold(queue->getRemainTime() - free,
                                             armyLogic::isArmyQueueType(qtype), false, isFactory);
}

// ---- requests

static double endOf(const std::optional<Queue>& work) { return work ? work->finishTime() : 0; }

Request queueCtrl::speedUpQueueReq(int qtype, int speedUpType) {
  return speedUp(qtype, speedUpType, int(countEnded(qtype)), endOf(queryQueue(qtype)));
}

Request queueCtrl::cancelQueueReq(int qtype) {
  return cancel(qtype, int(countEnded(qtype)), endOf(queryQueue(qtype)));
}
