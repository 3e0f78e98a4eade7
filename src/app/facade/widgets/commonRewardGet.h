// What the player has just received, in a panel of its own. VornDShowRewardPanel opens it; when it
// closes, the next reward that waits comes.
#pragma once

#include "app/common/widgets/touchBaseView.h"

class commonRewardGet : public touchBaseView {
 public:
  void initData(const Args& data) override;  // the reward's id, [{id, count}]
  void onExitPanel() override;

 protected:
  void ctor(const Args& params) override;

 private:
  Child<Node> items_{this, "Node_items"};
  Child<Node> box_{this, "Image_box"};
};
