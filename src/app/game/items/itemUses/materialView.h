// A window in which some items are used up to get others.
#pragma once

#include "app/common/panels/touchBaseView.h"
#include "app/constdef/ids.h"
#include "app/game/items/itemUses/itemCompoundSingle.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"

class materialView : public touchBaseView {
 protected:
  struct Texts {
    const char *title, *about, *one, *all;
  };
  void prepare(const Texts& texts);
  // Shows the item that is made or opened, and the `materials` [{id, count}] that it needs.
  void fill(ItemId itemId, const Table& materials, double nameWidth);
  // Refreshes all counts. Returns how many items the player could make or open.
  double enoughFor();
  void playUseEffect();
  virtual void updateView() = 0;
  virtual void pressed(bool isAll) = 0;

  Value curItemID_;
  std::vector<Handle<itemCompoundSingle>> tableMaterialSingle_;
  Handle<commonItems> picture_;
  Child<Button> one_{this, "Button_compound"}, all_{this, "Button_all"};

 private:
  Child<ScrollView> list_{this, "ScrollView_item"};
};
