// A good of the item shop. Its origin is its upper corner where the row begins.
#pragma once

#include "app/common/baseView.h"
#include "app/common/widgets/timerLabel.h"
#include "app/facade/widgets/commonItems.h"
#include "app/state/shopltCtrl.h"
#include "engine/sprite.h"
#include "engine/widgets/button.h"

// Declared only, as this header uses them just by pointer and `Weak`. `shopFloor.h` includes this
// header, so including it here would make a circle.
class ScrollView;
class shopFloor;

class shopSingleItem : public baseView {
 public:
  // Can be called again on the same cell with another good, and replaces the former one.
  void initData(const ShopItem& good);
  // The row in which it stands, and the list of rows.
  void setFloor(shopFloor* floor, ScrollView* listView);
  // The good that the player was led to shines.
  void setShowEfItemID(const Value& itemId) { jumpItemId_ = itemId; }
  // Gives a reference into the cell's own nodes, so it must not be kept longer than the cell.
  const Node& getImgBg() const { return *imgBg_; }
  // Virtual, so a derived cell can treat the mark in its own way.
  virtual void setHotVisible(bool isVisible) { hot_->setVisible(isVisible); }
  void onMessageListener() override;

 protected:
  Ref<Node> makeNode(const ViewTarget& target) override;
  void ctor(const Args& params) override;
  // Grey unless a derived class gives another colour.
  virtual Color nameColor() const { return {175, 175, 175}; }
  // A hook for derived classes; the base leaves the price row as it is.
  virtual void arrangePrice() {}
  virtual void timeOutUpdate();
  void updateView();

  // Protected so that derived cells can move the row.
  Child<Node> priceRow_{this, "Node_point"};

 private:
  void joinGroups();
  void showNames();
  void showPrice();
  void showLimit();
  void showTime();
  void showTop();
  void showBuyView();
  void tipTouched(const Touch& touch);

  Child<Node> icon_{this, "Node_1"};
  Child<Image> imgBg_{this, "Image_bg"};
  Child<Node> limitGround_{this, "Image_1"};
  Child<Text> limitNum_{this, "Text_num"};
  Child<Text> limitText_{this, "Text_limit"};
  Child<Button> tip_{this, "Button_tip"};
  Child<Text> name_{this, "Text_name"};
  Child<Node> timeRow_{this, "Node_timeLimit"};
  Child<Text> time_{this, "Text_3"};
  Child<Text> timeName_{this, "Text_name_0"};
  Child<Button> buy_{this, "Button_buy"};
  Child<Image> currency_{this, "icon_point"};
  Child<Text> price_{this, "Text_point"};
  Child<Node> cutPrice_{this, "Node_cutPrice"};
  Child<Text> nowPrice_{this, "Text_nowPrice"};
  Child<Text> oldPrice_{this, "Text_oldPrice"};
  Child<Node> strike_{this, "Image_strike"};
  Child<Node> hot_{this, "Items_hot_1"};
  Child<Node> topMark_{this, "Sprite_3"};
  Child<Node> shine_{this, "ef"};
  Handle<commonItems> picture_;
  Handle<timerLabel> countdown_;
  // The good last given to `initData`; the button and timer callbacks read it when they run.
  ShopItem good_;
  // Storing this redraws nothing by itself.
  Value jumpItemId_;
  // Weak, because the floor already holds its cells and a strong reference back could keep both
  // alive. It can be empty, so test it before use.
  Weak<shopFloor> floor_;
  Weak<Node> list_;
};
