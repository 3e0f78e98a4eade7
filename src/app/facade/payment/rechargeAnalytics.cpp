/*
 * Sends the steps of a purchase to the event log, and some of them to Firebase as well. Every
 * logged step goes through `recordRechargeActionV3`, which also saves the data, entrance and label
 * of a requested purchase for the current user. The later steps, such as cancelling or paying,
 * read that record back through `reportLater`, so the request has to be recorded first. Only one
 * request is kept: a new one replaces it, and later steps of the earlier pack then go unreported.
 */
#include "app/facade/payment/rechargeAnalytics.h"

#include "app/common/device/settings.h"
#include "app/common/dialogs/tips.h"
#include "app/constdef/edition.h"
#include "app/constdef/player/rechargeDef.h"
#include "app/facade/native/userSDKDevice.h"
#include "app/facade/native/userSDKManager.h"
#include "app/state/base/configTable.h"
#include "app/state/base/moduleOperations.h"
#include "engine/base/error.h"

namespace {

constexpr const char* kRecord = "Game:RechargeRecord:SpotData~table";
const ConfigTable clientConfig("recharge_client_config"), prices("new_productid_info_ar");

// Makes the function available by name to other modules. The arguments must come in the order of
// its parameters, with the table of extra data as the fifth.
const ModuleOperation record("paymentManager", "recordRechargeActionV3", [](const Args& args) {
  paymentManager::recordRechargeActionV3(args[0], args[1], args[2], args[3], args[4].table());
  return Value();
});

// Gives the Firebase name of a step, or null for steps that only go to the log. Cancelling isn't
// listed because `TalvoCancelBuy` reports it itself.
const char* namedEvent(int action) {
  switch (action) {
    case gRechargeActionEnumV3::ClickEntrance:
      return "enterRechargeAndGiftView";
    case gRechargeActionEnumV3::SwitchTabPage:
      return "rechargeTapSwitch";
    case gRechargeActionEnumV3::ShowGiftDetail:
      return "enterRechargePop";
    case gRechargeActionEnumV3::RequestRecharge:
      return "startPay";
    default:
      return nullptr;
  }
}

// Reports a step of the purchase that was requested last. Returns false without a report if that
// was for another pack.
bool reportLater(PackId rid, int action) {
  const Value asked = VornDConfigGet(kRecord, {.byUID = true});
  const Table data = asked["extraData"].table();
  // A missing pack id is turned away first, since it could otherwise equal the missing `productid`
  // of an empty record.
  if (rid.isNothing() || data["productid"].text() != rid.text()) return false;
  // The record isn't cleared here, so the store's success and the later success on the server can
  // both find the same request.
  paymentManager::recordRechargeActionV3(paymentManager::kRechargeLog, action, asked["entrance"],
                                         asked["label"], data.copy());
  return true;
}

}  // namespace

void paymentManager::recordRechargeActionV3(const Value& logId, const Value& action,
                                            const Value& entrance, const Value& label,
                                            const Table& extraData) {
  for (const Value* needed : {&logId, &action, &entrance, &label})
    if (needed->isNothing()) throw Error("a step of a purchase lacks its entrance or action");
  // Works on a copy, so the caller's table doesn't receive the added fields.
  Table data = extraData.copy();
  if (gzym()) data.set("entrance", entrance.text());
  data.set("tap_page", label);
  // The event's number is joined as text, not added up: log 401, action 5 and entrance 12 give
  // "401512". With `gzym` the last part is "00", giving "401500", which is why the entrance was
  // put into the data above.
  userSDKManager::logEvent(logId.text() + action.text() + (gzym() ? "00" : entrance.text()), data);
  if (const char* name = namedEvent(action.integer())) userSDKManager::report2firebase(name);
  // `reportLater` finds this record by the `productid` in the extra data. A request without it is
  // logged, but its later steps are not.
  if (action == gRechargeActionEnumV3::RequestRecharge)
    VornDConfigSet(kRecord, Table{{"extraData", data}, {"entrance", entrance}, {"label", label}},
                   {.byUID = true});
}

void paymentManager::TalvoCancelBuy(PackId rid) {
  if (reportLater(rid, gRechargeActionEnumV3::CancelRecharge))
    userSDKManager::report2firebase("cancelPay");
}

void paymentManager::TalvoBuySuccessReturn(PackId rid) {
  reportLater(rid, gRechargeActionEnumV3::GetRechargeSuccessRsp);
}

void paymentManager::TalvoPost2ServerSuccess(PackId rid) {
  if (!reportLater(rid, gRechargeActionEnumV3::PostRechargeSuccess)) return;
  const Value pid = clientConfig.value(rid, "pid");
  // A pack without a `pid` is priced like product 1. If there is no price either, the step is
  // still logged but no payment is reported.
  const Value price = prices.value(pid.isNothing() ? Value(1) : pid, "price");
  if (!price.isNothing()) TalvoRechargeSuccess(price);
}

void paymentManager::TalvoRechargeSuccess(const Value& dollars) {
  userSDKManager::reportPay(dollars);
  userSDKManager::reportCustomPayInfo(dollars);
}

double paymentManager::getTDonEventId(const Value& baseEventID, const Value& entranceId,
                                      const Value& tapPageId) {
  if (baseEventID.isNothing() || entranceId.isNothing()) return 0;
  // An unknown page gives 0, as an unknown entrance does, but beta builds also show a tip that
  // names it.
  if (gRechargeTapPageTypeDes(tapPageId.integer()).empty()) {
    if (userSDKManager::isBeta())
      VornDShowMsgTip("no such page: " + tapPageId.text(), {}, {}, {}, true);
    return 0;
  }
  if (gRechargeActiveFromDesc(entranceId.text()).empty()) return 0;
  // Joins the digits again: 401, 12 and 3 give 401123. Text that isn't a number after joining
  // gives 0.
  return parseNumber(baseEventID.text() + entranceId.text() + tapPageId.text()).value_or(0);
}

std::string paymentManager::getLogDesc(const Value& fromCenter, const Value& tapType, PackId giftId,
                                       const Value& category) {
  std::string text;
  // Unknown parts come out empty and are skipped. Each part that remains is followed by two
  // spaces, including the last.
  for (const std::string& part :
       {std::string(gRechargeActiveFromDesc(fromCenter.text())),
        std::string(gRechargeTapPageTypeDes(tapType.integer())),
        std::string(gLimitGiftCategoryTapDes(category.text())), giftId.text()})
    if (!part.empty()) text += part + "  ";
  return text;
}
