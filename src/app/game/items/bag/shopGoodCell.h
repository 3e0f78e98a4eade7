// The base of the item shop's cells: a button that asks how many to buy, and a picture that shows
// what the item is while the finger rests on it.
#pragma once

#include "app/common/panels/baseView.h"
#include "app/facade/items/commonItems.h"
#include "app/state/shop/shopltCtrl.h"
#include "engine/pictures/sprite.h"
#include "engine/widgets/button.h"

class ScrollView;
class shopFloor;

class shopGoodCell : public baseView {
 public:
  virtual void initData(const ShopItem& good) = 0;
  // Sets the row that contains the cell, and the list of rows.
  void setFloor(shopFloor* floor, ScrollView* listView);
  const Node& getImgBg() const { return *imgBg_; }

 protected:
  // Shows the name, in red if the player's level is too low for the item.
  void showName(Text& label, Color usual) const;
  // Must be called after the cell's parts were created.
  void ctor(const Args& params) override;
  void joinGroups();
  // How many seconds the finger must rest on the picture, and whether the button of a sold-out item
  // says so instead of asking how many to buy.
  virtual double tipDelay() const { return 0; }
  virtual bool tellsSoldOut() const { return true; }
  // Shows how many of `max` can still be bought. If `cur` is empty, hides the count.
  void showLeft(const Value& cur, const Value& max);

  ShopItem good_;
  Handle<commonItems> picture_;
  Child<Button> buy_{this, "Button_buy"};
  Child<Text> name_{this, "Text_name"};
  Child<Text> price_{this, "Text_point"};
  Child<Node> hot_{this, "Items_hot_1"};

 private:
  void tipTouched(const Touch& touch);
  void showBuyView();

  Child<Node> icon_{this, "Node_1"};
  Child<Image> imgBg_{this, "Image_bg"};
  Child<Button> tip_{this, "Button_tip"};
  Child<Node> limitGround_{this, "Image_1"};
  Child<Text> limitNum_{this, "Text_num"};
  Weak<shopFloor> floor_;
  TimerId tipTimer_ = 0;
  Weak<Node> list_;
};
