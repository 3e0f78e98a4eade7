// Red packets: those that are paid for with money, and those that open to whoever says a phrase.
// And the jokes of Halloween.
#pragma once

#include <string>

#include "app/constdef/ids.h"
#include "app/state/base/playerModule.h"

class propCtrl : public PlayerModule {
 public:
  // Offers in their order: {id, rid, price, result = [currency, amount], img}.
  Table getRechargeRedEnvelopesList() const;
  // Asks whether a packet may be sent: `type` 1 to the alliance, 2 to the kingdom; `rid` names the
  // offer. Then MESSAGE_SERVER_RECHARGECENTER_REDPACKETRECHARGE, {orderID}, lets the player pay, or
  // MESSAGE_SERVER_RECHARGECENTER_REDPACKETNEXTCEHCKFAIL refuses. Once he has paid, …NEXTSUCCESS
  // and …REDPACKETSUCCESS.
  Request checkRechargeGoldGift(int type, int shares, const std::string& text, PackId rid);
  // What the giver of a paid packet receives himself: {itemID, num} each. The item shows the same.
  static constexpr int kPaidPacketGifts = 705601;
  Table getPaidPacketGifts() const;

  // ---- with a phrase
  Table getSecretGiftNum() const;  // the least and the most shares
  double getSecretGoldNum() const;
  int getSecretLimit() const;   // 1 only to the alliance, 2 only to the kingdom
  Table getSecretList() const;  // {orderDes}: the phrases, text keys
  // They fly while their festival lasts, from noon to two and from eight to ten in the evening of
  // the server's day.
  bool isSecretTime() const;
  static std::string getSecretHours();  // tells so, by the player's clock

  // ---- jokes
  Request likeJoke(JokeId jokeID) { return vote(jokeID, "likeNum"); }
  Request unlikeJoke(JokeId jokeID) { return vote(jokeID, "unlikeNum"); }

 private:
  Request vote(JokeId jokeID, const char* counted);
};
