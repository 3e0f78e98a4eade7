// A reward of the collection: an item for a certain number of permanent castles.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/constdef/ids.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"

class castleRewardSingle : public basePanel {
 public:
  using basePanel::initData;
  enum State { Receivable = 1, Locked = 2, Received = 3 };

  void ctor(const Args& params) override;
  // `index` is the row's number on the screen, `tier` is {num, rewards}, `permanentCount` is how
  // many castles the player has for ever, and `claimedTiers` contains the claimed rewards by their
  // `num`.
  void initData(int index, const Table& tier, int permanentCount, const Table& claimedTiers);
  State state() const { return state_; }
  int num() const { return num_; }

 private:
  void showReward(ItemId itemId, const Value& count);
  void showState();
  void showTip(const Touch& touch);

  State state_ = Locked;
  int num_ = 0;
  Value itemId_;
  Handle<View> worth_;
  Weak<Node> tip_;
  Child<Image> frame_{this, "Image_frame"}, icon_{this, "Image_item"};
  Child<Button> receive_{this, "Button_receive"};
  Child<Text> received_{this, "Text_received"};
};
