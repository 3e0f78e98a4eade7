// One of the materials that make or open an item: how many the player has, and how many are needed.
#pragma once

#include "app/common/panels/baseView.h"
#include "app/facade/items/commonItems.h"
#include "app/game/items/itemUses/itemTip.h"

class ScrollView;

class itemCompoundSingle : public baseView {
 public:
  // `material` is {id, count}. The item's tip shows over `screen`; `scroll` is the list that holds
  // the cell.
  void setMaterial(const Value& material, View& screen, ScrollView& scroll);
  void updateCount();
  // Returns how many items the player could make or open with the material at hand.
  double getMergeCount();

 protected:
  void ctor(const Args& params) override;

 private:
  void touched(const Touch& touch);

  Value material_;
  Handle<commonItems> picture_;
  Weak<View> screen_;
  Weak<Node> scroll_;
  ItemTip tip_;
  TimerId hold_ = 0;
  Child<Node> frame_{this, "Button_frame"};
};
