// A quest of an activity: its task, progress and rewards, and a button that leads to where it can
// be done.
#pragma once

#include <vector>

#include "app/common/panels/basePanel.h"
#include "app/facade/items/rewardEventItem.h"
#include "engine/widgets/loadingBar.h"

class eventCommonTaskSingle : public basePanel {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  void initData(const Args& quest) override;  // {id, dynamicId}
  const std::vector<Handle<rewardEventItem>>& getRewardItem() const { return rewards_; }

 private:
  void showTask();
  void showRewards();

  Table quest_;
  std::vector<Handle<rewardEventItem>> rewards_;
  Child<Node> claim_{this, "Button_claim"}, go_{this, "Button_go"}, done_{this, "Image_done"};
};
