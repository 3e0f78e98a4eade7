// A good of the item shop.
#pragma once

#include "app/common/baseView.h"
#include "app/common/widgets/timerLabel.h"
#include "app/facade/widgets/commonItems.h"
#include "app/state/shopltCtrl.h"
#include "engine/sprite.h"
#include "engine/widgets/button.h"

class ScrollView;

class shopSingleItem : public baseView {
 public:
  void initData(const ShopItem& good);
  // The good that the player was led to shines.
  void setShowEfItemID(const Value& itemId) { shining_ = itemId; }
  void onMessageListener() override;

 protected:
  Ref<Node> makeNode(const ViewTarget& target) override;
  void ctor(const Args& params) override;

 private:
  void showPrice();
  void showLimit();
  void showTime();
  void showBuyView();

  Child<Node> shine_{this, "ef"};
  Child<Button> tip_{this, "Button_tip"};
  Child<Node> limit_{this, "Node_limit"};
  Child<Text> limitText_{this, "Text_canBuy"};
  Child<Text> name_{this, "Text_name"};
  Child<Text> time_{this, "Text_3"};
  Child<Button> buy_{this, "Button_buy"};
  Child<Node> priceRow_{this, "Node_point"};
  Child<Image> currency_{this, "icon_point"};
  Child<Text> price_{this, "Text_point"};
  Child<Node> oldPriceRow_{this, "Node_oldPrice"};
  Child<Text> oldPrice_{this, "Text_oldPrice"};
  Child<Node> strike_{this, "Image_strike"};
  Child<Node> hot_{this, "Node_hot"};
  Handle<commonItems> picture_;
  Handle<timerLabel> countdown_;
  ShopItem good_;
  Value shining_;
};
