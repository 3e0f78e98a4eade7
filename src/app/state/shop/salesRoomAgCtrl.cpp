/*
 * Keeps the auction's phase in the "salesRoom" record. setStatus writes status, start and end
 * together, and getTimeAndStatus reads them back. The offers and the returned gold come from the
 * same record.
 */
#include "app/state/shop/salesRoomAgCtrl.h"

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/player/salesRoomDef.h"
#include "app/state/base/records.h"
#include "app/state/player/ownUid.h"
#include "app/state/schedule/activityShowCtrl.h"

PLAYER_MODULE(salesRoomAgCtrl);

namespace {

// One auction and one pause together take 24 hours.
constexpr double kRun = 20 * 3600, kRest = 4 * 3600;  // seconds

Table state() { return records("salesRoom"); }
// Any status other than WILL_END_STATUS counts as a pause.
double lengthOf(int status) { return status == gSalesRoomStatus::WILL_END_STATUS ? kRun : kRest; }

// When an auction that begins at `since` ends. If the activity ends before another auction could
// begin, the auction lasts until then.
double closingOf(double since) {
  constexpr int activity = gActivityTimeActivityID::SALESROOM_ACTIVITY;
  const activityShowCtrl& schedule = module<activityShowCtrl>();
  const auto time = schedule.getTimeInfoByID(activity);
  const double market = time && schedule.isActivityOpen(activity) ? time->getFinishTime() : 0;
  // With since at hour 0, an activity that ends at hour 10 cuts the auction short, and one that
  // ends at hour 23 stretches it to 23. At hour 30 there is room for another auction, so this one
  // ends at hour 20. A closed activity gives 0, which also leads to the usual 20 hours.
  return market > since && market <= since + kRun + kRest ? market : since + kRun;
}

}  // namespace

salesRoomAgCtrl::Phase salesRoomAgCtrl::getTimeAndStatus() const {
  const double end = state()["endTime"].num();
  const int status = state()["status"].integer();
  // If no start was recorded, it is worked out as the end less the usual length of the phase.
  return {end, status, state()["since"].num(end - lengthOf(status))};
}

void salesRoomAgCtrl::setStatus(int status, std::optional<double> since) {
  const double begin = since.value_or(serviceFunctions::systemTime());
  const bool isRun = status == gSalesRoomStatus::WILL_END_STATUS;
  // All three go in together, since each phase is read as a set.
  state().merge({{"status", status},
                 {"since", begin},
                 {"endTime", isRun ? closingOf(begin) : begin + kRest}});
}

List<AuctionOffer> salesRoomAgCtrl::getAllItemsInfo() const { return state()["offers"]; }

double salesRoomAgCtrl::getNotReceiveGold() const {
  double gold = 0;
  for (const ReturnedGold& entry : List<ReturnedGold>(state()["returned"]))
    if (entry.show()) gold += entry.gold();
  return gold;
}
