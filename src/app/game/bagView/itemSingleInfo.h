// Tells about one thing in the bag, under its cell, and what can be done with it.
#pragma once

#include "app/common/baseView.h"
#include "app/common/widgets/timerLabel.h"
#include "app/state/backpackCtrl.h"
#include "engine/sprite.h"
#include "engine/widgets/button.h"

class itemSingleInfo : public baseView {
 public:
  // {itemData = a BagItem, itemPos = the column of its cell, from 0}
  void initData(const Table& record);
  // The hero to whom the thing belongs, or nothing.
  Value isShowHero() const;

 protected:
  Ref<Node> makeNode(const ViewTarget& target) override;
  void ctor(const Args& params) override;

 private:
  bool isVoucher() const;
  bool canBeOpenedNow() const;
  double wait() const;
  double expiry() const;
  void showButtons();
  void showName();
  void use();
  void useOne(int result);
  void examine();

  Child<Node> arrow_{this, "Image_arr"};
  Child<Text> title_{this, "Text_title"};
  Child<Text> description_{this, "Text_des"};
  Child<Text> time_{this, "Text_time"};
  Child<Button> use_{this, "Button_use"};
  Child<Button> examine_{this, "Button_examine"};
  Child<Button> go_{this, "Button_go"};
  Handle<timerLabel> countdown_;
  BagItem item_;
};
