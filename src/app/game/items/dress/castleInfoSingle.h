// The card of a castle's look: what it adds, for how long it can be had, what it costs. The preview
// of an item only shows what its dress adds, and leads to the dress-up screen.
#pragma once

#include "app/constdef/ids.h"
#include "app/game/items/dress/dressDurations.h"
#include "app/game/items/dress/dressOffer.h"
#include "engine/widgets/scrollView.h"

class castleInfoSingle : public View {
 public:
  // Before the card is filled: whether it previews the item.
  void hideDayAndSource(bool isHide, ItemId itemId);
  void initData(const DressRecord& dress);
  const Value& heldItem() const { return heldItem_; }
  // Other items lie in the bag now.
  void refreshOffer();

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
  Value heldItem_;  // what "Activate" uses, if it was offered
  Handle<dressDurations> durations_;
  Ref<Text> explain_;
  Child<ScrollView> scroll_{this, "ScrollView_info"};
};
