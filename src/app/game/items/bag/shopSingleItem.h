// One of the goods in the item shop. The view's origin is its upper corner on the side where the
// row begins.
#pragma once

#include "app/common/widgets/timerLabel.h"
#include "app/constdef/ids.h"
#include "app/game/items/bag/shopGoodCell.h"

class shopSingleItem : public shopGoodCell {
 public:
  void initData(const ShopItem& good) override;
  // Highlights the cell if it sells this item, for which the player was sent to the shop.
  void setShowEfItemID(ItemId itemId) { jumpItemId_ = itemId; }
  virtual void setHotVisible(bool isVisible) { hot_->setVisible(isVisible); }
  void onMessageListener() override;

 protected:
  Ref<Node> makeNode(const ViewTarget& target) override;
  void ctor(const Args& params) override;
  virtual Color nameColor() const { return {175, 175, 175}; }
  virtual void arrangePrice() {}
  virtual void timeOutUpdate();
  void updateView();

  Child<Node> priceRow_{this, "Node_point"};

 private:
  void showNames();
  void showPrice();
  void showLimit();
  void showTime();
  void showTop();

  Child<Text> limitText_{this, "Text_limit"};
  Child<Node> timeRow_{this, "Node_timeLimit"};
  Child<Text> time_{this, "Text_3"};
  Child<Text> timeName_{this, "Text_name_0"};
  Child<Image> currency_{this, "icon_point"};
  Child<Node> cutPrice_{this, "Node_cutPrice"};
  Child<Text> nowPrice_{this, "Text_nowPrice"};
  Child<Text> oldPrice_{this, "Text_oldPrice"};
  Child<Node> strike_{this, "Image_strike"};
  Child<Node> topMark_{this, "Sprite_3"};
  Child<Node> shine_{this, "ef"};
  Handle<timerLabel> countdown_;
  Value jumpItemId_;
};
