/*
 * Schedules one phone notice for each city queue in a fixed table that `queryQueue` finds, timed
 * by the queue's remaining time, and takes them back by kind. Both functions walk the same table,
 * so a new row is covered by scheduling and removal alike. Nothing is remembered between the two
 * calls: removal goes through the kinds of all rows, whether or not a notice was added for them.
 */
#include "app/facade/native/workNotices.h"

#include "app/common/device/phoneServices.h"
#include "app/common/language/i18n.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/facade/native/notificationManager.h"
#include "app/state/city/queueCtrl.h"

namespace {

struct Work {
  int queue;
  const char* kind;
  const char* text;
};

// These are keys of texts. They go through `i18n` when a notice is scheduled, so its wording is
// fixed at that moment.
constexpr const char* kBuilt = "notice_built";
constexpr const char* kTrained = "notice_trained";
constexpr const char* kResearched = "notice_researched";
// The zym build queues reuse the kinds of the ordinary build queues, so a kind doesn't identify a
// single row, and `remove` asks for those two kinds twice.
constexpr Work kWorks[] = {
    {gQueueTypeDef::free_build_queue, "NOTIFICATION_LOCAL_BUILDHAMMERONE", kBuilt},
    {gQueueTypeDef::charge_build_queue, "NOTIFICATION_LOCAL_BUILDHAMMERTWO", kBuilt},
    {gQueueTypeDef::zym_free_build_queue, "NOTIFICATION_LOCAL_BUILDHAMMERONE", kBuilt},
    {gQueueTypeDef::zym_charge_build_queue, "NOTIFICATION_LOCAL_BUILDHAMMERTWO", kBuilt},
    {gQueueTypeDef::chariot_plant_queue, "NOTIFICATION_LOCAL_TRAIN_CHARIOT", kTrained},
    {gQueueTypeDef::stables_queue, "NOTIFICATION_LOCAL_TRAIN_STABLES", kTrained},
    {gQueueTypeDef::range_queue, "NOTIFICATION_LOCAL_TRAIN_RANGE", kTrained},
    {gQueueTypeDef::barracks_queue, "NOTIFICATION_LOCAL_TRAIN_BARRACKS", kTrained},
    {gQueueTypeDef::frotress_queue, "NOTIFICATION_LOCAL_TRAIN_FROTRESS", "notice_traps"},
    {gQueueTypeDef::elite_queue, "NOTIFICATION_LOCAL_TRAIN_ELITE", kTrained},
    {gQueueTypeDef::drill_promote_army, "NOTIFICATION_LOCAL_PROTION_SOLDIER", kTrained},
    {gQueueTypeDef::technology_upgrade_queue, "NOTIFICATION_LOCAL_TECHNOLOGY", kResearched},
    {gQueueTypeDef::war_tech_research, "NOTIFICATION_LOCAL_WAR_TECHNOLOGY", kResearched},
    {gQueueTypeDef::hostpital_queue, "NOTIFICATION_LOCAL_HOSPITAL", "notice_healed"}};

}  // namespace

void workNotices::schedule() {
  for (const Work& work : kWorks)
    if (const auto queue = module<queueCtrl>().queryQueue(work.queue))
      VornDAddNotice(queue->getRemainTime(), work.kind, i18n(work.text), true);
}

void workNotices::remove() {
  for (const Work& work : kWorks) notificationManager::removeNotification(work.kind);
}
