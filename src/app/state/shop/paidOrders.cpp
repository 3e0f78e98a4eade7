#include "app/state/shop/paidOrders.h"

#include "app/common/rules/serviceFunctions.h"
#include "app/state/base/records.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/shop/rechargeRead.h"
#include "engine/system/clock.h"
#include "engine/system/digest.h"

PLAYER_MODULE(paidOrders);

// Purchases of packs sold daily count only on the day they were made.
int paidOrders::bought(PackId rid) const {
  const Value purchases = records("orders")["bought"].table().byId(rid);
  const bool isOver = rechargeRead::getCategory(rid) == "dailyspecial" &&
                      !serviceFunctions::isSameDayByServerTimeZone(purchases["time"].num());
  return isOver ? 0 : purchases["count"].integer();
}
double paidOrders::lastBought() const { return records("orders")["lastBought"].num(); }

std::string_view paidOrders::check(PackId rid) const {
  if (!rechargeRead::isPack(rid)) return gErrDef::Err_BUY_GOOD_FAILED;
  const int limit = rechargeRead::getBuyLimit(rid);
  return limit > 0 && bought(rid) >= limit ? gErrDef::Err_ATY_BUY_COUNT_LIMIT : gErrDef::Err_None;
}

// The client remembers orders across runs, so their ids must never repeat.
std::string paidOrders::open(PackId rid) {
  // An order that wasn't paid within a month is removed only when the same pack is ordered again.
  // So a late payment always finds an order for its pack, and isn't taken for another pack of the
  // same price.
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
