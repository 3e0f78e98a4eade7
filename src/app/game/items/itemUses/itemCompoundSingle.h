// One of the things that are used up: how many there are, and how many it takes.
#pragma once

#include "app/common/panels/baseView.h"
#include "app/facade/items/commonItems.h"
#include "app/game/items/itemUses/itemTip.h"

class ScrollView;

class itemCompoundSingle : public baseView {
 public:
  // {id, count}; the screen over which the item's tip shows, and the list around the cell.
  void setMaterial(const Value& material, View& screen, ScrollView& scroll);
  void updateCount();
  // For how many times the player has enough.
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
