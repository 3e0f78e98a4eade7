// What the castle's present level offers to buy, once.
#pragma once

#include <optional>

#include "app/constdef/ids.h"
#include "app/state/shop/rechargeRequests.h"

class privilegeGiftCtrl : public rechargeRequests {
 public:
  int getGiftVersion() const;
  bool IsDollarGiftType() const;         // the oldest version only; later ones tell by the gift
  Table getCurCanBuyRechargeID() const;  // the ids of what can be bought now
  struct Offer {
    int castleLv;
    Value giftId;
  };
  std::optional<Offer> getUpgradeLvAndRid() const;

  // ---- requests
  Request sendInitMsg();  // MESSAGE_SERVER_CASTLE_GIFT_CHANGED
  // {orderID} lets the player pay; for gems the goods come at once: {rid, goods}. They bring
  // MESSAGE_MAINCITY_CASTLE_GIFT_MSG {success} and MESSAGE_SERVER_CASTLE_GIFT_CHANGED.
  Request sendBuyMsg(PackId rid);
};
