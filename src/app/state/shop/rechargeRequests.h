// What both recharge controllers ask the server: whether a pack may be bought, and the goods for
// what the store has sold. The answers go to who asked, through tabRequest.
#pragma once

#include <string>

#include "app/constdef/ids.h"
#include "app/state/base/playerModule.h"

class rechargeRequests : public PlayerModule {
 public:
  // {orderID} lets the player pay. What costs no money comes at once: {goods}, [{id, count}].
  Request rechargeCheckReq(PackId rid);
  // {rid, goods} of a receipt. `rid` and `orderID` may be missing: the client has forgotten them.
  Request rechargeGooglePlayVerify(PackId rid, const std::string& purchaseText,
                                   const std::string& signature, const std::string& currency,
                                   const std::string& reportText, const std::string& orderID);
  Request rechargeIOSVerify(PackId rid, const std::string& receipt, const std::string& currency,
                            const Table& transaction, const std::string& orderID);
};

// Gold packs.
class rechargeCtrl : public rechargeRequests {};
