// Red packets: those that are paid for with money, and those that open to whoever says a phrase.
// And the jokes of Halloween.
#pragma once

#include "app/state/base/playerModule.h"

class propCtrl : public PlayerModule {
 public:
  propCtrl();

  // Offers in their order: {id, rid, price, result = [currency, amount], img}.
  Table getRechargeRedEnvelopesList() const;
  // Asks whether a packet may be sent: `type` 1 to the alliance, 2 to the kingdom; `rid` names the
  // offer. Then MESSAGE_SERVER_RECHARGECENTER_REDPACKETRECHARGE, {orderID}, lets the player pay, or
  // MESSAGE_SERVER_RECHARGECENTER_REDPACKETNEXTCEHCKFAIL refuses.
  Request checkRechargeGoldGift(int type, int shares, const std::string& text, const Value& rid);
  // Sends the packet that was paid for: MESSAGE_SERVER_RECHARGECENTER_REDPACKETNEXTSUCCESS and
  // …REDPACKETSUCCESS. The gold of one that is no longer known is the player's, [{id, count}].
  Table sendPaid(const Value& rid, const Value& orderID);

  // ---- with a phrase
  Table getSecretGiftNum() const;  // the least and the most shares
  double getSecretGoldNum() const;
  int getSecretLimit() const;   // 1 only to the alliance, 2 only to the kingdom
  Table getSecretList() const;  // {orderDes}: the phrases, text keys

  // ---- jokes
  Table drawJoke() const;  // {jokeID, likeNum, unlikeNum}
  void likeJoke(const Value& jokeID) { vote(jokeID, "likeNum"); }
  void unlikeJoke(const Value& jokeID) { vote(jokeID, "unlikeNum"); }

 private:
  void vote(const Value& jokeID, Key counted);

  Table jokes_;
  Table orders_;  // packets that wait for their payment
};
