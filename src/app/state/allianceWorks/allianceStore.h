// The alliance's shop. Members buy its goods with their honour; officers stock it from the server's
// offer, which the alliance pays with its score.
#pragma once

#include <optional>

#include "app/constdef/ids.h"
#include "app/state/base/playerModule.h"

struct StoreGood : Record {
  RECORD(StoreGood)
  FIELD(int, itemID)
  FIELD(std::optional<double>, itemCount)  // in stock
  FIELD(std::optional<Table>, timeinfo)    // {endtime} of a limited offer, server time
};

class allianceStore : public PlayerModule {
 public:
  List<StoreGood> getItemList() const;  // in stock, as it stands
  Table getShopItemList() const;        // by item id: {timeinfo}
  struct LimitLeft {
    bool isLimited = false;
    double count = 0;
  };
  LimitLeft getLimitGoodLeftBuyCount(ItemId itemID) const;

  // ---- requests
  Request reqAllianceStoreData();
  // Both are answered with the store's list, and with the points that were paid with.
  Request reqAllianceStoreBuy(int itemID, double count);
  Request reqAllianceItemShopBuy(int itemID, double count);
  // A gAllianceStoreRecordType: MESSAGE_ALLIACNE_SHOP_LOG_BACK {log = [{time, name, id, count}]},
  // with `system` on goods that went back by themselves.
  Request reqStoreRecord(int recordType);
};
