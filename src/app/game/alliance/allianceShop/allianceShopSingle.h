// One of the shop's goods: in the store, or among those that it can be stocked with.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/state/allianceWorks/allianceStore.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"

class allianceShopSingle : public basePanel {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;

  // `type` is the currency: gIDDef::ALLIANCE_HONOR in the store, otherwise ALLIANCE_SCORE.
  void setItemData(const StoreGood& good, int type);
  void updatePoint();

 private:
  void updateStock();
  void setHeight(double height);
  void buy();
  void offerScience(const char* text);

  StoreGood good_;
  int curType = 0;
  double totalPoint = 0, pay = 0;
  Table item_;  // for the purchase box

  Child<Text> num_{this, "Text_num"}, price_{this, "Text_point"};
  Child<Node> buy_{this, "Button_buy"}, soldOut_{this, "Image_SoldOut"};
};
