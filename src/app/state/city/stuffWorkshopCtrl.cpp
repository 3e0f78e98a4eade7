#include "app/state/city/stuffWorkshopCtrl.h"

#include <algorithm>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/state/base/putOff.h"
#include "app/state/city/queueCtrl.h"
#include "app/state/items/equipDesRead.h"
#include "app/state/items/playerGoods.h"
#include "app/state/player/vipCtrl.h"
#include "app/state/schedule/activityShowCtrl.h"

PLAYER_MODULE(stuffWorkshopCtrl);

namespace {

constexpr int kQueue = gQueueTypeDef::stuff_workshop;
constexpr int kLastQuality = 5;
constexpr double kFestivalShare = 0.5;
constexpr int kSpeedUpsADay = 3;

// Seconds; 0 for what the workshop can't refine.
double timeOf(const Value& mid) {
  for (int quality = 0; quality <= kLastQuality; ++quality)
    for (const Value& material : equipDesRead::getFactoryList(quality).values())
      if (material["mid"].num() == mid.num()) return material["time"].num();
  return 0;
}

}  // namespace

stuffWorkshopCtrl::stuffWorkshopCtrl() : state_(realm("workshop")) {
  work();
  toldSpeedUps_ = speedUpsLeft();
  timer_ = Scheduler::main().every(1, [this](double) { follow(); });
}

stuffWorkshopCtrl::~stuffWorkshopCtrl() { Scheduler::main().cancel(timer_); }

double stuffWorkshopCtrl::getDiscount() const {
  const int festival = gActivityTimeActivityID::STUFF_WORKSHOP_ACTIVITY;
  return module<activityShowCtrl>().isActivityOpen(festival) ? kFestivalShare : 1;
}

int stuffWorkshopCtrl::speedUpsLeft() const {
  const Value last = state_["speedUps"];
  const bool isToday = serviceFunctions::isSameDayByServerTimeZone(last["time"].num());
  return isToday ? last["left"].integer() : kSpeedUpsADay;
}

void stuffWorkshopCtrl::update() {
  toldSpeedUps_ = speedUpsLeft();
  answer("MESSAGE_SERVER_MATERIAL_FACTORY_UPDATE", {{"list", places().deepCopy()},
                                                    {"haveNew", !state_["done"].table().isEmpty()},
                                                    {"count", toldSpeedUps_}});
}

// Begins with what lies in the first place, unless it is at work already.
void stuffWorkshopCtrl::work() {
  queueCtrl& queues = module<queueCtrl>();
  const auto mid = place(1).mid();
  if (!mid || queues.queryQueue(kQueue)) return;
  const double seconds = timeOf(*mid) * getDiscount();
  finishTime_ = queues.start(kQueue, seconds, {{"armyid", *mid}}).finishTime();
}

// The materials behind that place close the gap.
void stuffWorkshopCtrl::moveUp(int from) {
  for (int i = from; i <= places().size(); ++i) {
    const bool hasNext =
        i < places().size() && place(i + 1).type() == MATERIAL_FACTORY_SCROLL_TYPE_OPEN;
    place(i).table.set("mid", hasNext ? place(i + 1).table["mid"] : Value());
    if (!hasNext) break;
  }
}

void stuffWorkshopCtrl::follow() {
  if (speedUpsLeft() != toldSpeedUps_) update();  // a new day
  const auto mid = place(1).mid();
  if (!mid || module<queueCtrl>().queryQueue(kQueue)) return;
  if (const double now = serviceFunctions::systemTime(); now < finishTime_)
    state_.set("speedUps", Table{{"time", now}, {"left", std::max(0, speedUpsLeft() - 1)}});
  state_["done"].table().push(*mid);
  moveUp(1);
  work();
  update();
}

Request stuffWorkshopCtrl::sendRefinery(const Value& mid) {
  return putOff("stuffWorkshopCtrl.sendRefinery", std::tie(mid), [this](const Value& mid) {
    if (timeOf(mid) <= 0) return refuse(gErrDef::Err_ILLEGAL_PARAMS);
    for (int i = 1; i <= places().size(); ++i) {
      if (place(i).type() != MATERIAL_FACTORY_SCROLL_TYPE_OPEN || place(i).mid()) continue;
      place(i).mid(mid.integer());
      work();
      return update();
    }
    refuse(gErrDef::Err_CONDITION_NOT_REACH);
  });
}

Request stuffWorkshopCtrl::sendOpenPos(int position) {
  return putOff("stuffWorkshopCtrl.sendOpenPos", std::tie(position), [this](int position) {
    FactoryPosition wanted = place(position);
    if (wanted.type() != MATERIAL_FACTORY_SCROLL_TYPE_LOCK || !wanted.gold() ||
        wanted.vip().value_or(0) > module<vipCtrl>().getCurrentVipLv())
      return refuse(gErrDef::Err_CONDITION_NOT_REACH);
    if (!playerGoods::pay(gIDDef::GOLD, *wanted.gold())) return refuse(gErrDef::Err_GOLD_NOT_REACH);
    wanted.type(MATERIAL_FACTORY_SCROLL_TYPE_OPEN);
    wanted.table.set("gold", {});
    update();
  });
}

Request stuffWorkshopCtrl::sendGetStuff() {
  return putOff("stuffWorkshopCtrl.sendGetStuff", [this] {
    Table items;
    for (const Value& mid : state_["done"].table().values()) {
      playerGoods::gain(mid, 1);
      items.push(Table{{"id", mid}, {"num", 1}});
    }
    state_.set("done", Table());
    if (!items.isEmpty()) announce("MESSAGE_MAINCITYVIEW_SHOW_COLLECTITEMS", {{"items", items}});
    update();
  });
}

Request stuffWorkshopCtrl::sendCancelRefinery(int position) {
  return putOff("stuffWorkshopCtrl.sendCancelRefinery", std::tie(position), [this](int position) {
    if (!place(position).mid()) return refuse(gErrDef::Err_CONDITION_NOT_REACH);
    if (position == 1 && module<queueCtrl>().queryQueue(kQueue))
      return refuse(gErrDef::Err_CONDITION_NOT_REACH);
    moveUp(position);
    work();
    update();
  });
}
