// The VIP centre: the player's level and time, and what each level brings.
#pragma once

#include "app/common/panels/touchBaseView.h"
#include "app/common/widgets/commonProgressBar.h"
#include "app/common/widgets/timerLabel.h"
#include "app/facade/costs/commonGoldSmallBtn.h"
#include "app/facade/rewards/rewardScroll.h"
#include "engine/pictures/sprite.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"

class vipCenterViewV2 : public touchBaseView {
 public:
  // Shows that VIP level, or the player's own for 0.
  void setDefaultShowVipLevel(int lv);
  void onMessageListener() override;

 protected:
  void ctor(const Args& params) override;

 private:
  void refresh();
  void showOwn();
  void showTime();
  void showLevel();
  void showGift();
  void showPrices();
  void raise();

  Child<Image> badge_{this, "Image_badge"};
  Child<Text> level_{this, "Text_level"};
  Child<Text> bonuses_{this, "Text_bonuses"};  // the bonuses while VIP time is active
  Child<Text> shown_{this, "Text_shown"};
  Child<Button> previous_{this, "Button_previous"};
  Child<Button> next_{this, "Button_next"};
  Child<Node> rows_{this, "Node_rows"};
  Child<Text> giftTitle_{this, "Text_giftTitle"};
  Child<ScrollView> gift_{this, "ScrollView_gift"};
  Child<Text> giftState_{this, "Text_gift"};
  Handle<commonProgressBar> points_;
  Handle<timerLabel> time_;
  Handle<commonGoldSmallBtn> buyTime_, buyGift_;
  int lv_ = 0;
};
