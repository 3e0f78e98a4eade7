/*
 * Passes store receipts on to be redeemed, one function for each mobile platform. Each sends the
 * shared Question with the values it needs and wraps it in explainsRefusal. The unnamed parameters
 * belong to the interface but are not passed on.
 */
#include "app/state/shop/rechargeRequests.h"

#include "app/state/base/tellLoss.h"

// The base class is shared by several controllers; this registers the one for gold.
PLAYER_MODULE(rechargeCtrl);

Request rechargeRequests::rechargeGooglePlayVerify(PackId rid, const std::string& purchaseText,
                                                   const std::string&, const std::string&,
                                                   const std::string&, const std::string& orderID) {
  return explainsRefusal(redeemAndroid(rid, purchaseText, orderID));
}

Request rechargeRequests::rechargeIOSVerify(PackId rid, const std::string& receipt,
                                            const std::string&, const Table& transaction,
                                            const std::string& orderID) {
  return explainsRefusal(redeemIos(rid, receipt, transaction, orderID));
}
