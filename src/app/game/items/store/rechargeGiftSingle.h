// A pack in the store's list: its name, its contents, and a button with the price.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/constdef/ids.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"

class rechargeGiftSingle : public basePanel {
 public:
  void ctor(const Args& params) override;
  // `entrance` is reported with the purchase.
  void showPack(PackId rid, const Value& entrance, bool isFocused);

 private:
  void showGoods();
  void buy();

  Value rid_, entrance_;
  Rect goodsPlace_;  // where the goods are in packs without a picture of gold
  Child<Text> name_{this, "Text_name"};
  Child<Button> buy_{this, "Button_buy"};
  Child<ScrollView> goods_{this, "ScrollView_goods"};
};
