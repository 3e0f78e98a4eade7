// The alliance's shop. Members buy its goods with their honour; officers stock it from the server's
// offer, which the alliance pays with its score.
#pragma once

#include <optional>

#include "app/state/base/playerModule.h"

struct StoreGood : Record {
  RECORD(StoreGood)
  FIELD(int, itemID)
  FIELD(std::optional<double>, itemCount)  // in stock
  FIELD(std::optional<Table>, timeinfo)    // {endtime} of a limited offer, server time
};

class allianceStore : public PlayerModule {
 public:
  allianceStore() : shop_(realm("allianceStore")) {}

  List<StoreGood> getItemList() const { return shop_["goods"].table(); }  // in stock, as it stands
  Table getShopItemList() const { return shop_["offers"].table(); }       // by item id: {timeinfo}
  struct LimitLeft {
    bool isLimited = false;
    double count = 0;
  };
  LimitLeft getLimitGoodLeftBuyCount(const Value& itemID) const;

  // A new alliance has bought nothing; what the player may still buy stays his own limit.
  void clear();
  Table getOwned() const { return shop_; }

  // ---- requests
  Request reqAllianceStoreData();
  // Both are answered with the store's list, and with the points that were paid with.
  Request reqAllianceStoreBuy(const Value& itemID, double count);
  Request reqAllianceItemShopBuy(const Value& itemID, double count);
  // A gAllianceStoreRecordType: MESSAGE_ALLIACNE_SHOP_LOG_BACK {log = [{time, name, id, count}]},
  // with `system` on goods that went back by themselves.
  Request reqStoreRecord(int recordType);

 private:
  std::optional<StoreGood> find(const Value& itemID) const;
  // What isn't sold when its offer ends goes back for the score that it cost.
  void returnExpired();
  void note(const char* log, const Value& itemID, double count);
  void tellChange();

  Table shop_;
};
