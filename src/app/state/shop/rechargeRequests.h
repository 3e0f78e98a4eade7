// Requests that the recharge controllers share: whether a pack may be bought, and the delivery of
// what the store has sold. The answers go to the caller, through tabRequest.
#pragma once

#include <string>

#include "app/constdef/ids.h"
#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"

class rechargeRequests : public PlayerModule {
 public:
  // The answer is {orderID}, with which the player can pay. A pack that costs no money is delivered
  // immediately, and the answer is {goods = [{id, count}]}.
  static constexpr Order<void(PackId rid)> rechargeCheckReq{"rechargeRequests.rechargeCheckReq"};
  // Redeem a receipt; the answer is {rid, goods}. The parameters `rid` and `orderID` may be missing
  // if the client has forgotten them.
  Request rechargeGooglePlayVerify(PackId rid, const std::string& purchaseText,
                                   const std::string& signature, const std::string& currency,
                                   const std::string& reportText, const std::string& orderID);
  Request rechargeIOSVerify(PackId rid, const std::string& receipt, const std::string& currency,
                            const Table& transaction, const std::string& orderID);

  // ---- sent by the functions above
  static constexpr Question<void(PackId rid, const std::string& purchaseText,
                                 const std::string& orderID)>
      redeemAndroid{"rechargeRequests.rechargeGooglePlayVerify"};
  static constexpr Question<void(PackId rid, const std::string& receipt, const Table& transaction,
                                 const std::string& orderID)>
      redeemIos{"rechargeRequests.rechargeIOSVerify"};
};

// The requests for packs of gold.
class rechargeCtrl : public rechargeRequests {};
