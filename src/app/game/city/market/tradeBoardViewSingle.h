// An offer of the auction: the item, its current price, and the player's bid.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/constdef/ids.h"
#include "app/state/shop/salesRoomAgCtrl.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"
#include "engine/widgets/textField.h"

struct AuctionBid {
  int id = 0;  // the offer's id
  std::string price;
  int itemID = 0, itemNum = 0;
};

class tradeBoardViewSingle : public basePanel {
 public:
  using basePanel::initData;
  void ctor(const Args& params) override;
  void setUid(PlayerId uid) { uid_ = uid; }
  void setBuyHandl(Fn<void(const AuctionBid& bid)> handler) { buy_ = std::move(handler); }
  // Keeps what the player has typed if the offer is the same as before.
  void initData(const AuctionOffer& offer);

  struct Draft {
    std::string amount;
    bool isBeingWritten = false;
    bool isAboveOwn = false;  // the player had the highest bid when they typed the amount
  };
  int shopID() const { return offer_.shopID(); }
  Draft draft() const;
  void goOnWith(const Draft& draft);

 protected:
  // ---- differences of the second edition
  virtual void initUi() {}
  virtual void initView();
  virtual void showTime();
  virtual Color nameColor() const { return {255, 238, 187}; }

  const AuctionOffer& offer() const { return offer_; }
  bool isOwnTop() const { return isOwnTop_; }
  double secondsLeft() const;

  Child<Button> button_{this, "Button_buy"};
  Child<TextField> field_{this, "TextField_price"};

 private:
  void showTip(const Touch& touch);
  void cleanAmount();
  void bid();
  double leastBid() const { return offer_.currSaleGold() + offer_.plus(); }

  AuctionOffer offer_;
  Value uid_;
  bool isOwnTop_ = false;
  bool isLeastBid_ = false;  // the player entered no bid, so the field shows the lowest allowed
  Fn<void(const AuctionBid&)> buy_;
  Weak<Node> tip_;
};
