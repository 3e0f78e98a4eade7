// The auction of the market. While its activity is open, auctions and pauses take turns. Bidders
// pay immediately, and get their gold back when somebody bids more.
#pragma once

#include <optional>
#include <string>

#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"

struct AuctionOffer : Record {
  RECORD(AuctionOffer)
  FIELD(int, shopID)
  FIELD(int, item)
  FIELD(int, num)
  FIELD(double, currSaleGold)  // the highest bid
  FIELD(double, plus)          // minimum raise
  FIELD(Value, ownUid)         // id of the highest bidder, a number or a text
  FIELD(double, delayTime)     // minimum seconds left after a bid; 0 if the end is fixed
  FIELD(double, endTime)       // server time
  FIELD(double, worth)         // the most that others will bid
  FIELD(bool, isLost)          // whether the player was outbid
};

// Gold that waits to be collected, and the offer that it was returned from.
struct ReturnedGold : Record {
  RECORD(ReturnedGold)
  FIELD(bool, show)  // false once it has been collected
  FIELD(double, gold)
  FIELD(int, item)
  FIELD(int, num)
  FIELD(double, time)
};

struct AuctionRecord : Record {
  RECORD(AuctionRecord)
  FIELD(int, logType)  // gSalesRoomLogType
  FIELD(int, item)
  FIELD(int, num)
  FIELD(double, time)
  FIELD(double, myGold)    // the player's bid, if somebody bid more
  FIELD(Table, otherInfo)  // {nickName, kid} of the lord whom the player outbid, or who won
};

class salesRoomAgCtrl : public PlayerModule {
 public:
  // The present phase: when it ends, its gSalesRoomStatus, and when it began.
  struct Phase {
    double time = 0;
    int status = 0;
    double since = 0;
  };
  Phase getTimeAndStatus() const;
  // Puts the auction into a gSalesRoomStatus for its usual duration.
  void setStatus(int status, std::optional<double> since = {});
  List<AuctionOffer> getAllItemsInfo() const;
  double getNotReceiveGold() const;

  // ---- requests. Each request, except those for pages, is answered by
  // MESSAGE_MARKET_TRADEBOARDRETURN, which also comes by itself when an offer ends or the phase
  // changes. MESSAGE_MARKET_TRADEBOARDRETURN_CLOSELOADING follows a refusal. While the activity is
  // closed, `sendInitMsg` is answered by MESSAGE_MARKET_TRADEBOARDRETURN_CLOSE.
  static constexpr Question<void()> sendInitMsg{"salesRoomAgCtrl.sendInitMsg"};
  static constexpr Order<void(int shopID, double gold)> sendAddPlusMsg{
      "salesRoomAgCtrl.sendAddPlusMsg"};
  static constexpr Order<void(const ReturnedGold& entry)> sendReceiveOneGold{
      "salesRoomAgCtrl.sendReceiveOneGold"};
  static constexpr Order<void()> sendReceiveGold{"salesRoomAgCtrl.sendReceiveGold"};
  // Asks for a page of the returned gold or of the records, from the index `start`. Answered by
  // MESSAGE_MARKET_TRADEBOARDRETURN_GOLDRECORD or MESSAGE_MARKET_TRADEBOARDRETURN_RECORD {idx,
  // datalog, wget}. `datalog` has all entries from the first to the end of that page, `idx` is
  // where the next page begins, and `wget` tells whether there is one.
  static constexpr Question<void(int start)> sendGoldLogMsg{"salesRoomAgCtrl.sendGoldLogMsg"};
  static constexpr Question<void(int start)> sendLogMsg{"salesRoomAgCtrl.sendLogMsg"};
};
