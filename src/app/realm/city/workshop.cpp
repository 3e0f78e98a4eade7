// The material workshop, which refines the materials in its places one after another.

#include <algorithm>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/realm/base/rule.h"
#include "app/realm/shared/goods.h"
#include "app/realm/shared/hasChanged.h"
#include "app/realm/shared/queues.h"
#include "app/state/city/queueCtrl.h"
#include "app/state/city/stuffWorkshopCtrl.h"
#include "app/state/items/equipDesRead.h"
#include "app/state/player/vipCtrl.h"

namespace {

constexpr int kQueue = gQueueTypeDef::stuff_workshop;
constexpr int kLastQuality = 5;
constexpr int kSpeedUpsADay = 3;

Table workshop() { return records("workshop"); }
List<FactoryPosition> places() { return workshop()["places"]; }

// Returns how many seconds it takes to refine the material; 0 if the workshop can't refine it.
double timeOf(int mid) {
  for (int quality = 0; quality <= kLastQuality; ++quality)
    for (const Value& material : equipDesRead::getFactoryList(quality).values())
      if (material["mid"].num() == mid) return material["time"].num();
  return 0;
}

int speedUpsLeft() {
  const Value last = workshop()["speedUps"];
  const bool isToday = serviceFunctions::isSameDayByServerTimeZone(last["time"].num());
  return isToday ? last["left"].integer() : kSpeedUpsADay;
}

Answer told() {
  return {"MESSAGE_SERVER_MATERIAL_FACTORY_UPDATE",
          {{"list", places().table.deepCopy()},
           {"haveNew", !workshop()["done"].table().isEmpty()},
           {"count", speedUpsLeft()}}};
}

void tell() {
  const Answer now = told();
  push(*now.message, now.data);
}

// Starts refining the material in the first place, unless the workshop is already working.
void work(double begin = serviceFunctions::systemTime()) {
  const auto mid = places()[1].mid();
  if (!mid || module<queueCtrl>().queryQueue(kQueue)) return;
  const double seconds = timeOf(*mid) * module<stuffWorkshopCtrl>().getDiscount();
  Queue queue = queues::start(kQueue, seconds, {{"armyid", *mid}});
  queue.finishTime(begin + seconds);
  workshop().set("finishTime", queue.finishTime());
}

// Closes the gap at that place: the materials behind it move up.
void moveUp(int from) {
  for (int i = from; i <= places().size(); ++i) {
    const bool hasNext =
        i < places().size() && places()[i + 1].type() == MATERIAL_FACTORY_SCROLL_TYPE_OPEN;
    places()[i].table.set("mid", hasNext ? places()[i + 1].table["mid"] : Value());
    if (!hasNext) break;
  }
}

// A player who comes only a few times a day finds all places empty anyway, and gains nothing from
// faster refining. So the time saved since the last order adds up to an extra piece now and then.
void useSparedTime(const Value& mid) {
  constexpr double kWhole = 1 - 1e-9;  // counts as a whole piece, in spite of rounding errors
  double spared = workshop()["spared"].num() +
                  workshop()["unattended"].num() * module<stuffWorkshopCtrl>().getHaste();
  for (; spared >= kWhole; spared = std::max(0.0, spared - 1)) workshop()["done"].table().push(mid);
  workshop().merge({{"spared", spared}, {"unattended", 0}});
}

const FeatureEntry<QueueWork> refined({.ended = [](const Queue& queue, bool isCancelled) {
  if (queue.qtype() != kQueue) return;
  const double now = serviceFunctions::systemTime();
  const double wouldEnd = workshop()["finishTime"].num(queue.finishTime());
  if (!isCancelled) {
    if (now < wouldEnd)
      workshop().set("speedUps", Table{{"time", now}, {"left", std::max(0, speedUpsLeft() - 1)}});
    workshop()["done"].table().push(queue.data()["armyid"]);
    workshop().set("unattended", workshop()["unattended"].num() + 1);
  }
  moveUp(1);
  if (!places()[1].mid()) useSparedTime(queue.data()["armyid"]);
  // The next piece begins when the last one was finished, even if the player was away.
  work(std::min(now, wouldEnd));
  tell();
}});

const FeatureEntry<Clockwork> newDay({[](double before, double now) {
  // The screens also show how many speed-ups the player has left, which is reset each day.
  if (!serviceFunctions::isSameDayByServerTimeZone(before, now)) tell();
}});

const Rule look(stuffWorkshopCtrl::sendRefresh, [] { return told(); });

const Rule refine(stuffWorkshopCtrl::sendRefinery, [](int mid, int /*place*/) -> Answer {
  if (timeOf(mid) <= 0) return refusal(gErrDef::Err_ILLEGAL_PARAMS);
  for (FactoryPosition place : places()) {
    if (place.type() != MATERIAL_FACTORY_SCROLL_TYPE_OPEN || place.mid()) continue;
    place.mid(mid);
    workshop().set("unattended", 0);
    work();
    return told();
  }
  return refusal(gErrDef::Err_LIMIT_USE_TIMES);
});

const Rule openPlace(stuffWorkshopCtrl::sendOpenPos, [](int position) -> Answer {
  FactoryPosition wanted = places()[position];
  if (wanted.type() != MATERIAL_FACTORY_SCROLL_TYPE_LOCK || !wanted.gold())
    return refusal(kHasChanged);
  if (wanted.vip().value_or(0) > module<vipCtrl>().getCurrentVipLv())
    return refusal(gErrDef::Err_CONDITION_NOT_REACH);
  if (!playerGoods::pay(gIDDef::GOLD, *wanted.gold())) return refusal(gErrDef::Err_GOLD_NOT_REACH);
  wanted.type(MATERIAL_FACTORY_SCROLL_TYPE_OPEN);
  wanted.table.set("gold", {});
  return told();
});

const Rule collect(stuffWorkshopCtrl::sendGetStuff, []() -> Answer {
  Table items;
  for (const Value& mid : workshop()["done"].table().values()) {
    playerGoods::gain(mid, 1);
    items.push(Table{{"id", mid}, {"num", 1}});
  }
  workshop().set("done", Table());
  if (!items.isEmpty()) push("MESSAGE_MAINCITYVIEW_SHOW_COLLECTITEMS", {{"items", items}});
  return told();
});

const Rule takeOut(stuffWorkshopCtrl::sendCancelRefinery, [](int position, int mid) -> Answer {
  while (position > 0 && places()[position].mid() != mid) --position;
  const bool isAtWork = position == 1 && module<queueCtrl>().queryQueue(kQueue);
  if (position < 1 || isAtWork) return refusal(kHasChanged);
  moveUp(position);
  work();
  return told();
});

}  // namespace
