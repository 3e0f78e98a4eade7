#include "app/state/schedule/activityTimeRead.h"

#include "app/common/language/i18n.h"
#include "app/constdef/activityDef.h"
#include "app/state/base/configTable.h"
#include "app/state/base/moduleOperations.h"

READER_OPERATION(activityTimeRead, getActivityNameByID);

namespace {

const ConfigTable activities("activityTime");
constexpr double kDay = 86400;
// How long a state lasts where the table doesn't say it.
constexpr double kPrepareDays = 1, kOpenDays = 3, kCloseDays = 3;

}  // namespace

std::string activityTimeRead::getActivityNameByID(const Value& id) {
  std::string key = "activity_name_" + id.text();
  return i18n.has(key) ? key : "";
}

bool activityTimeRead::getActivityEnemyShowByID(const Value& id) {
  return activities.value(id, "enemyShow").isTrue();
}

bool activityTimeRead::getActivityShowInRechargefByID(const Value& id) {
  return activities.value(id, "showInRecharge").isTrue();
}

Table activityTimeRead::getOrder(const Value& id) {
  return {{"beginorde", activities.value(id, "beginorde").num()},
          {"prepareorder", activities.value(id, "prepareorder").num()}};
}

double activityTimeRead::getDuration(const Value& id, int state) {
  switch (state) {
    case gActivityState::PREPARE:
      return activities.value(id, "prepareDays").num(kPrepareDays) * kDay;
    case gActivityState::OPEN:
      return activities.value(id, "openDays").num(kOpenDays) * kDay;
    default:
      return activities.value(id, "closeDays").num(kCloseDays) * kDay;
  }
}

double activityTimeRead::getLead(const Value& id) {
  return activities.value(id, "leadDays").num() * kDay;
}

double activityTimeRead::getTail(const Value& id) {
  return activities.value(id, "tailDays").num() * kDay;
}
