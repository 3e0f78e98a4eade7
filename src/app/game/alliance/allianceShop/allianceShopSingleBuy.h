// Asks how many pieces of an item to buy. Officers who stock the store then confirm what the
// alliance pays. They can turn this question off for the rest of the day.
#pragma once

#include "app/common/panels/touchBaseView.h"
#include "app/common/widgets/commonSlider.h"
#include "app/constdef/gameIDDef.h"
#include "engine/text/text.h"

class allianceShopSingleBuy : public touchBaseView {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  // {{itemData {itemID, itemCount, pay, timeinfo}, totalPoint}, currency}
  void initData(const Args& purchase) override;
  Tab tabMain() override;

  void payGoldChange(double count);
  void onBuy();
  static bool isNoMoreTipToday();

 private:
  bool isStorePurchase() const { return type == gIDDef::ALLIANCE_HONOR; }
  void refresh();
  void showMost(double points);
  void confirm();

  int type = 0;
  Table tableData;
  Value timeinfo;
  double needBuy = 0;
  Handle<commonSlider> slider_;
  Child<Text> notice_{this, "Text_notice"}, resNotice_{this, "Text_resNotice"},
      left_{this, "Text_limit"};
};
