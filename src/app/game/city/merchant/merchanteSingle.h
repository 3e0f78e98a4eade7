// One of the merchant's goods, with its price and the button that buys it.
#pragma once

#include "app/common/panels/baseView.h"
#include "app/constdef/ids.h"
#include "app/facade/items/rewardEventItem.h"

class ScrollView;

class merchanteSingle : public baseView {
 public:
  void ctor(const Args& params) override;
  void initData(ShopItemId shopItemID);
  void initView();  // shows whether the item is for sale, too expensive or bought
  void setScroll(ScrollView* scroll) { item_->setScroll(scroll); }
  ShopItemId shopItemID() const { return shopItemID_; }

 private:
  bool isAffordable() const;
  void showBought();
  void showPrice();
  void btnBuyClick();
  bool comparePrice();

  Value shopItemID_;
  Table good_;
  Handle<rewardEventItem> item_;
  Child<Button> buy_{this, "Button_buy"};
  Child<Node> badge_{this, "Node_benefits"}, priceRow_{this, "Node_CenterGold"};
  Child<Text> price_{this, "Text_nowPrice_0"};
};

// Whether the question before gold is spent on goods is turned off for the rest of the day.
bool isMerchantTipOff();
void setMerchantTipOff(bool isOff);
