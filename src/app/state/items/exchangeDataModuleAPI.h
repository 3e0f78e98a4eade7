// What some items can be traded for.
#pragma once

#include "app/constdef/ids.h"
#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"

class exchangeDataModuleAPI : public PlayerModule {
 public:
  // [{exchangeID, useItem = [{id, count}], result = [{id, count}]}] of an exchange item.
  Table getExchangeList(ItemId itemID) const;
  // Makes the trade `times` times. Answered by MESSAGE_ITEM_EXCHANGE_REFRESH {err, result = {id,
  // count}}.
  static constexpr Order<void(const Value& exchangeID, double times)> exchange{
      "exchangeDataModuleAPI.exchange"};
};
