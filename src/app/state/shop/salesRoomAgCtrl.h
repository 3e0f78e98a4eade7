// The auction of the market: while its activity is open, it runs and rests by turns. Who bids pays
// at once, and gets his gold back when somebody bids more.
#pragma once

#include <optional>
#include <string>

#include "app/state/base/playerModule.h"

struct AuctionOffer : Record {
  RECORD(AuctionOffer)
  FIELD(int, shopID)
  FIELD(int, item)
  FIELD(int, num)
  FIELD(double, currSaleGold)  // the highest bid
  FIELD(double, plus)          // the least that a bid must add
  FIELD(Value, ownUid)         // the highest bidder, a number or a text
  FIELD(double, delayTime)     // above 0 while late bids still put the end off
  FIELD(double, endTime)       // server time
  FIELD(double, worth)         // what others bid for it at most
  FIELD(bool, isLost)          // the player's bid was topped
};

// Gold that waits to be collected, and the offer from which it came back.
struct ReturnedGold : Record {
  RECORD(ReturnedGold)
  FIELD(bool, show)  // false once it was collected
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
  FIELD(double, myGold)    // the player's bid that was topped
  FIELD(Table, otherInfo)  // {nickName, kid} of another lord
};

class salesRoomAgCtrl : public PlayerModule {
 public:
  // When the present phase ends, which it is, a gSalesRoomStatus, and since when.
  struct Phase {
    double time = 0;
    int status = 0;
    double since = 0;
  };
  Phase getTimeAndStatus() const;
  // Puts the auction into that phase, for as long as such a phase lasts.
  void setStatus(int status, std::optional<double> since = {});
  List<AuctionOffer> getAllItemsInfo() const;
  double getNotReceiveGold() const;

  // ---- requests. MESSAGE_MARKET_TRADEBOARDRETURN follows each but those for pages, and comes by
  // itself when an offer ends or the phase changes; a refusal
  // brings MESSAGE_MARKET_TRADEBOARDRETURN_CLOSELOADING, the end of the auction …_CLOSE.
  Request sendInitMsg();
  Request sendAddPlusMsg(int shopID, double gold);
  Request sendReceiveOneGold(const ReturnedGold& entry);
  Request sendReceiveGold();
  // A page of the returned gold or of the records, from that index: MESSAGE_MARKET_TRADEBOARDRETURN
  // …_GOLDRECORD or …_RECORD {idx, datalog, wget}. `datalog` begins at 1 and ends before `idx`,
  // where the next page begins; `wget` tells whether there is one.
  Request sendGoldLogMsg(int start);
  Request sendLogMsg(int start);
};
