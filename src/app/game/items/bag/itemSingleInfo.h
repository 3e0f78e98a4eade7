// Describes an item in the bag, below its cell, and offers what can be done with it.
#pragma once

#include "app/common/panels/baseView.h"
#include "app/common/widgets/timerLabel.h"
#include "app/state/items/backpackCtrl.h"
#include "engine/pictures/sprite.h"
#include "engine/widgets/button.h"

class itemSingleInfo : public baseView {
 public:
  // `record`: {itemData = a BagItem, itemPos = the column of its cell, from 0}.
  void initData(const Table& record);
  // Returns the hero that the item belongs to, or nothing.
  Value isShowHero() const;

 protected:
  struct Look {
    Color title;
    // The room for the description, which depends on the buttons below it.
    Size usable, usableWithTime, findable, plain;
    const char *time, *aroundTime;  // colours of a time and of the text around it
  };
  virtual const Look& look() const;
  virtual void showHero(const Value& hero);

  Ref<Node> makeNode(const ViewTarget& target) override;
  void ctor(const Args& params) override;

 private:
  std::string inTimeColors(const char* text, const std::string& time) const;
  bool isVoucher() const;
  bool canBeOpenedNow() const;
  double expiry() const;
  double wait() const;
  void showTime();
  void showUse();
  void refreshUse();
  void showOthers();
  void refreshName();
  void refreshDes();
  void examine();
  void use();
  void useOne(int result, const Value& box);

  Child<Node> arrow_{this, "Image_arr"};
  Child<Text> title_{this, "Text_title"};
  Child<Text> description_{this, "Text_des"};
  Child<Text> time_{this, "Text_time"};
  Child<Button> use_{this, "Button_use"};
  Child<Button> examine_{this, "Button_examine"};
  Child<Button> go_{this, "Button_go"};
  Handle<timerLabel> countdown_;
  BagItem item_;
  double useY_ = 0, examineY_ = 0;
  TimerId nameTimer_ = 0;
};
