// Red packets that are paid for with money, red packets that open to anybody who says a phrase, and
// the Halloween jokes.
#pragma once

#include <string>

#include "app/constdef/ids.h"
#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"

class propCtrl : public PlayerModule {
 public:
  // The offers of paid packets: {id, rid, price, result = [currency, amount], img}.
  Table getRechargeRedEnvelopesList() const;
  // Asks whether a packet may be sent: `type` is 1 for the alliance, 2 for the kingdom; `rid` names
  // the offer. MESSAGE_SERVER_RECHARGECENTER_REDPACKETRECHARGE {orderID} then lets the player
  // pay, or MESSAGE_SERVER_RECHARGECENTER_REDPACKETNEXTCEHCKFAIL refuses. After the payment,
  // MESSAGE_SERVER_RECHARGECENTER_REDPACKETNEXTSUCCESS and
  // MESSAGE_SERVER_RECHARGECENTER_REDPACKETSUCCESS follow.
  static constexpr Order<void(int type, int shares, const std::string& text, PackId rid)>
      checkRechargeGoldGift{"propCtrl.checkRechargeGoldGift"};
  // The gifts for a player who gives a paid packet: the item that stands for all of them, and the
  // list of {itemID, num}.
  static constexpr int kPaidPacketGifts = 705601;
  Table getPaidPacketGifts() const;

  // ---- packets with a phrase
  Table getSecretGiftNum() const;  // the smallest and the largest number of shares
  double getSecretGoldNum() const;
  int getSecretLimit() const;   // 1: alliance only, 2: kingdom only
  Table getSecretList() const;  // the phrases: {orderDes}, a text key
  // Whether packets with a phrase can be given now: while their festival lasts, from noon to two
  // and from eight to ten in the evening of the server's day.
  bool isSecretTime() const;

  // ---- jokes
  Request likeJoke(JokeId jokeID) { return vote(jokeID, "likeNum"); }
  Request unlikeJoke(JokeId jokeID) { return vote(jokeID, "unlikeNum"); }
  // Adds one to the field `counted` of the joke. The card shows the vote without waiting for an
  // answer.
  static constexpr Note<void(JokeId jokeID, const std::string& counted)> vote{"propCtrl.vote"};
};
