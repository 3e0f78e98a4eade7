// The card of one of the castle's looks: its bonuses, how long it can last, and its price. The
// preview of an item shows only the bonuses, and leads to the dress-up screen.
#pragma once

#include "app/constdef/ids.h"
#include "app/game/items/dress/dressDurations.h"
#include "app/game/items/dress/dressOffer.h"
#include "engine/widgets/scrollView.h"

class castleInfoSingle : public View {
 public:
  // Sets whether the card previews an item, without the durations and sources of the look. Must be
  // called before `initData`.
  void hideDayAndSource(bool isHide, ItemId itemId);
  void initData(const DressRecord& dress);

 protected:
  void ctor(const Args& params) override;

 private:
  void fillForItem(const std::vector<Ref<Node>>& bonuses);
  void fillForBook(std::vector<Ref<Node>> parts);
  void setBtnBuy(double lifetime);
  void use();
  void goToDressUp();

  DressRecord dress_;
  int skin_ = 0;
  bool isItem_ = false;
  Value itemId_;
  DressOffer offer_;
  Value heldItem_;  // the item that "Activate" uses; nothing until that button is shown
  Handle<dressDurations> durations_;
  Ref<Text> explain_;
  Child<ScrollView> scroll_{this, "ScrollView_info"};
};
