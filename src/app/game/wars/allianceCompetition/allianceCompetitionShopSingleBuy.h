// Asks how many of an item the player wants to buy with the competition's coins.
#pragma once

#include "app/common/panels/touchBaseView.h"
#include "app/common/widgets/commonSlider.h"
#include "app/facade/items/commonItems.h"

class allianceCompetitionShopSingleBuy : public touchBaseView {
 public:
  // `data` holds the item as {itemID, pay, itemCount, itemLimit}, and the player's coins.
  void initData(const Args& data) override;
  // `handler` gets the number that the player wants to buy.
  void setHandle(Fn<void(double count)> handler) { handler_ = std::move(handler); }

 protected:
  void ctor(const Args& params) override;
  void onMessageListener() override;

 private:
  void showMost(double coins);
  void countChanged(double count);
  void buy();

  Table goods_;
  double count_ = 0;
  Fn<void(double)> handler_;
  Handle<commonItems> item_;
  Handle<commonSlider> slider_;
  Child<Text> price_{this, "Text_needPay"};
};
