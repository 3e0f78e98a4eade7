#include "app/state/shop/paidOrders.h"

#include "app/common/rules/serviceFunctions.h"
#include "app/state/base/records.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/shop/rechargeRead.h"
#include "engine/system/clock.h"
#include "engine/system/digest.h"

PLAYER_MODULE(paidOrders);

// What is sold each day counts for its day.
int paidOrders::bought(PackId rid) const {
  const Value purchases = records("orders")["bought"].table().byId(rid);
  const bool isOver = rechargeRead::getCategory(rid) == "dailyspecial" &&
                      !serviceFunctions::isSameDayByServerTimeZone(purchases["time"].num());
  return isOver ? 0 : purchases["count"].integer();
}
Table paidOrders::broughtBy(PackId rid) const {
  return records("orders")["bought"].table().byId(rid)["goods"].table().deepCopy();
}
double paidOrders::lastBought() const { return records("orders")["lastBought"].num(); }

std::string_view paidOrders::check(PackId rid) const {
  if (!rechargeRead::isPack(rid)) return gErrDef::Err_BUY_GOOD_FAILED;
  const int limit = rechargeRead::getBuyLimit(rid);
  return limit > 0 && bought(rid) >= limit ? gErrDef::Err_ATY_BUY_COUNT_LIMIT : gErrDef::Err_None;
}

// Orders outlive the run in the client's memory, so their ids never come again.
std::string paidOrders::open(PackId rid) {
  // What isn't paid by then was called off. Should money come after all, another pack of that price
  // mustn't take its place: the last order for each pack stays.
  constexpr double kMonth = 30 * 86400;
  Table orders = records("orders"), waiting = orders["waiting"].table();
  const double number = orders["opened"].num() + 1;
  orders.set("opened", number);
  const std::string id = md5(std::to_string(module<lordInfoCtrl>().getBaseInfo().uid()) + "/" +
                             numberText(deviceTime()) + "/" + numberText(number));
  const double now = serviceFunctions::systemTime();
  for (const Table::Entry& order : waiting)
    if (order.value["rid"] == rid.num() && now - order.value["time"].num() > kMonth)
      waiting.set(order.key, {});
  waiting.set(id, Table{{"rid", rid}, {"time", now}});
  return id;
}
