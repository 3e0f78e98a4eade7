// A gift in the list. It can be claimed until it expires; a claimed gift shows what it held.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/common/widgets/timerLabel.h"
#include "app/facade/items/rewardEventItem.h"
#include "app/state/allianceWorks/allianceGiftCtrl.h"
#include "app/state/allianceWorks/allianceGiftRead.h"

// A cell can show several gifts in turn, so everything that depends on the gift is set from
// initData, not from ctor.
class allianceGiftSingle : public basePanel {
 public:
  void ctor(const Args& params) override;
  void initData(const Args& gift) override;

 private:
  std::string giftName() const;
  std::string senderText() const;
  void showClaimed();
  void showUnclaimed();
  // Switches the time and the claim button against the expired text; exactly one side is visible.
  void showExpired(bool isExpired);

  AllianceGift gift_;
  // Looked up from the drop id of gift_, so the two must change together.
  AllianceGiftData kind_;

  Child<Node> claimed_{this, "Node_claimed"};
  Child<Node> unclaimed_{this, "Node_unclaimed"};
  Child<Image> picture_{this, "Image_gift"};
  Child<Text> name_{this, "Text_name"};
  Child<Text> sender_{this, "Text_sender"};
  Child<Text> exp_{this, "Text_exp"};
  Child<Text> point_{this, "Text_point"};
  Child<Node> time_{this, "Text_time"};
  Child<Node> claim_{this, "Button_claim"};
  Child<Node> expired_{this, "Text_expired"};
  Handle<timerLabel> countdown_;
  // Stays empty until the cell first shows a claimed gift.
  Handle<rewardEventItem> item_;
};
