// Gifts on sale at the castle's present level, each of which can be bought once.
#pragma once

#include <optional>

#include "app/constdef/ids.h"
#include "app/state/base/order.h"
#include "app/state/shop/rechargeRequests.h"

class privilegeGiftCtrl : public rechargeRequests {
 public:
  int getGiftVersion() const;
  // Whether the gifts are priced in dollars instead of gems. This matters only for gift version 0:
  // in later versions, each gift has its own currency.
  bool IsDollarGiftType() const;
  Table getCurCanBuyRechargeID() const;  // the ids of what can be bought now
  struct Offer {
    int castleLv;
    Value giftId;
  };
  std::optional<Offer> getUpgradeLvAndRid() const;

  // ---- requests
  // MESSAGE_SERVER_CASTLE_GIFT_CHANGED
  static constexpr Question<void()> sendInitMsg{"privilegeGiftCtrl.sendInitMsg"};
  // The answer is {orderID}, with which the player can pay. A gift for gems is delivered
  // immediately: {rid, goods}. After the delivery, MESSAGE_MAINCITY_CASTLE_GIFT_MSG {success} and
  // MESSAGE_SERVER_CASTLE_GIFT_CHANGED follow.
  static constexpr Order<void(PackId rid)> sendBuyMsg{"privilegeGiftCtrl.sendBuyMsg"};
};
