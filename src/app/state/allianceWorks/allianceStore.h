// The alliance's shop. Members buy its goods with their honour. Officers stock it from the server's
// offer, which is paid for with the alliance's score.
#pragma once

#include <optional>

#include "app/constdef/ids.h"
#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"

struct StoreGood : Record {
  RECORD(StoreGood)
  FIELD(int, itemID)
  FIELD(std::optional<double>, itemCount)  // in stock
  FIELD(std::optional<Table>, timeinfo)    // {endtime} of a limited offer, server time
};

class allianceStore : public PlayerModule {
 public:
  List<StoreGood> getItemList() const;  // in stock; the list stays up to date
  Table getShopItemList() const;        // the server's offer, by item id: {timeinfo}
  struct LimitLeft {
    bool isLimited = false;
    double count = 0;
  };
  LimitLeft getLimitGoodLeftBuyCount(ItemId itemID) const;

  // ---- requests
  static constexpr Question<void()> reqAllianceStoreData{"allianceStore.reqAllianceStoreData"};
  // The first buys a good from the shop, the second stocks the shop from the server's offer. Both
  // are answered with the shop's list.
  static constexpr Order<void(int itemID, double count)> reqAllianceStoreBuy{
      "allianceStore.reqAllianceStoreBuy"};
  static constexpr Order<void(int itemID, double count)> reqAllianceItemShopBuy{
      "allianceStore.reqAllianceItemShopBuy"};
  // `recordType` is a gAllianceStoreRecordType. Answered by MESSAGE_ALLIACNE_SHOP_LOG_BACK {log =
  // [{time, name, id, count}]}, with `system` for goods that were returned automatically.
  static constexpr Question<void(int recordType)> reqStoreRecord{"allianceStore.reqStoreRecord"};
};
