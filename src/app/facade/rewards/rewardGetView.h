// Shows what the player has received.
#pragma once

#include "app/common/panels/touchBaseView.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"

class rewardGetView : public touchBaseView {
 public:
  void onEnterPanel() override;

 protected:
  void ctor(const Args& params) override;
  // Shows rewards, {itemID, num}, with their names in centred rows.
  void showRewards(const Table& rewards, const std::string& title, const std::string& des = {});

 private:
  Child<Node> box_{this, "Panel_box"};
  Child<Text> des_{this, "Text_des"};
  Child<ScrollView> scroll_{this, "ScrollView_rewards"};
  Child<Button> ok_{this, "Button_ok"};
};
