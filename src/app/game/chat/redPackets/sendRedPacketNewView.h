// Sends red packets: a wheel with the kinds that the player has, and below it the form of the
// chosen kind.
#pragma once

#include <vector>

#include "app/common/panels/touchBaseView.h"
#include "app/common/widgets/lists/commonListView.h"
#include "app/game/chat/redPackets/redPacketForm.h"

class sendRedPacketNewView : public touchBaseView {
 public:
  void ctor(const Args& params) override;
  void initData(const Args& itemID) override;

 protected:
  // Updates the arrows beside the wheel, which only the second edition has.
  virtual void setBtnStatus() {}

  Handle<commonListView> wheel_;

 private:
  void createWheelScrollView(int itemID);
  void wheelScrollBack(int index);
  void initView(int kind);

  std::vector<int> kinds_;  // the kinds that the player has
  Handle<redPacketForm> form_;
  Child<ScrollView> area_{this, "ScrollView_gift"};
};
