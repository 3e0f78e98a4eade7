// Research: starting it, completing it instantly, and its end.

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/constValue.h"
#include "app/realm/base/rule.h"
#include "app/realm/city/payment.h"
#include "app/realm/shared/hasChanged.h"
#include "app/realm/shared/queues.h"
#include "app/state/base/playerDeeds.h"
#include "app/state/city/collegeDesRead.h"
#include "app/state/city/technologyCtrl.h"
#include "app/state/schedule/luckyDayActivityCtrl.h"

namespace {

technologyCtrl& research() { return module<technologyCtrl>(); }

void learn(TechnologyId tid) {
  const Table levels = records("technology")["levels"].table();
  Table(levels).setById(tid, levels.byId(tid).num() + 1);
}

bool areMet(const Table& conditions) {
  for (const Value& condition : conditions.values())
    if (!condition["isContentmented"].isTrue()) return false;
  return true;
}

const Rule study(technologyCtrl::study,
                 [](int tid, int operateMode, int /*ended*/, double gold, int level) -> Answer {
                   const auto technology = research().getTechnoDataByID(tid);
                   if (!technology || !technology->isOpened())
                     return refusal(gErrDef::Err_PRECOND_NOT_REACH);
                   const int next = technology->currentLevel() + 1;
                   // An earlier request has already reached this level, and the next one costs
                   // more.
                   if (next > level) return refusal(kHasChanged);
                   if (next > technology->maxLevel())
                     return refusal(gErrDef::Err_CONDITION_NOT_REACH);
                   const TechnologyDetails details =
                       research().getTechnologyDetails(tid, technology->currentLevel());
                   if (!areMet(details.build()) || !areMet(details.tech()))
                     return refusal(gErrDef::Err_PRECOND_NOT_REACH);

                   const int qtype = technologyCtrl::getQueueType(tid);
                   const double seconds =
                       research().getResearchTime(collegeDesRead::timeOfLevel(tid, next), qtype);
                   // Research that takes no time needs no queue, but the same technology mustn't be
                   // in the queue.
                   const bool isAtOnce = payment::isAtOnce(operateMode) || seconds <= 0;
                   const auto studied = research().studyingTechnology(qtype).technology;
                   if (studied && (!isAtOnce || studied->technologyID() == tid))
                     return refusal(gErrDef::Err_BUILDSTATE_NOT_NORMAL);
                   const Table costs = module<luckyDayActivityCtrl>().getResultCosts(
                       technologyCtrl::getResearchCosts(tid, next),
                       gLuckyDayActivityEffectType::TECHNOLOGY_RESEARCH);
                   const std::string_view error =
                       payment::take(costs, research().getPaidTime(seconds), operateMode, gold);
                   if (error != gErrDef::Err_None) return refusal(error);

                   tellDeed(PlayerDeed::Research);
                   if (isAtOnce) {
                     learn(tid);
                   } else {
                     queues::start(qtype, seconds, {{"technologyID", tid}, {"costRes", costs}});
                   }
                   push("MESSAGE_UPDATE_TECHNOLOGY");
                   return {"MESSAGE_UPDATE_TECHNOLOGY_BACK", {{"technologyID", tid}}};
                 });

const FeatureEntry<QueueWork> studies({.ended = [](const Queue& queue, bool isCancelled) {
  const Value tid = queue.data()["technologyID"];
  if (tid.isNothing()) return;
  Table returned;
  if (isCancelled) {
    returned = payment::giveBack(queue.data()["costRes"].table(),
                                 gConstValue::CANCEL_BUILD_UPGRADE_BACKRES_RATE);
  } else {
    learn(tid);
  }
  push("MESSAGE_UPDATE_TECHNOLOGY");
  const bool isOfWar = queue.qtype() == gQueueTypeDef::war_tech_research;
  push("MESSAGE_SERVER_MAINCITYVIEW_BUILDINFO_QUEUE_END",
       {{"bid", isOfWar ? BUILDID::MIRACLE : BUILDID::COLLEGE},
        {"iid", 0},
        {"optype", isCancelled ? Value(QUEUE_OPERATE_TYPE::CANCLE) : Value()},
        {"returned", returned},
        {"time", serviceFunctions::systemTime()}});
}});

}  // namespace
