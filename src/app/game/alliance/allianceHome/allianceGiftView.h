// The gifts that members send to everybody in the alliance, and the honour box that they fill.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/common/widgets/commonProgressBar.h"
#include "app/common/widgets/lists/commonLayout.h"
#include "app/common/widgets/timerLabel.h"
#include "app/state/allianceWorks/allianceGiftCtrl.h"
#include "app/state/allianceWorks/allianceGiftRead.h"
#include "engine/widgets/button.h"

class allianceGiftView : public basePanel {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;

 private:
  void bindButtons();

  // ---- the list
  void selectPage(int giftType);
  void refreshList();
  void updateRow(const AllianceGift& gift);
  void refreshButtons();
  void deleteSpent();

  // ---- the head
  void refreshBars();
  void refreshHonorBox();
  std::optional<AllianceGift> honorGift() const;

  // ---- rewards
  void playReward(const Table& message);
  void flyToBar(const char* icon);

  // ---- hiding the player's name on gifts
  void initHidden();
  void showHidden();
  void toggleHidden();

  int page_ = 1;  // gAllianceGiftType
  Ref<eventTable> gifts_ = make<eventTable>();
  Handle<commonLayout> layout_;
  Handle<timerLabel> honorTime_;
  AllianceGiftData honorBox_;

  Child<ScrollView> list_{this, "Size_ScrollView_gift"};
  Child<Node> empty_{this, "Center_Text_none"};
  Child<Button> claimAll_{this, "Button_claimAll"};
  Child<Node> delete_{this, "Button_delete"};
  Child<Button> openHonor_{this, "Button_openHonor"};
};
