// The reward for each day's sign-in, and for the day's first purchase.
#pragma once

#include <vector>

#include "app/common/panels/basePanel.h"
#include "app/game/events/signIn/dailyRewardItem.h"

// The list of rewards, which is inside the screen's scroll area.
class dailyDetailView : public basePanel {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  // Makes the list taller by `offset`, to fill the area that contains it.
  void adapted(double offset);
  void refreshData();
  Node* getGuideButton() const { return rewards_.empty() ? nullptr : rewards_[0]->btnGetReward(); }

 protected:
  virtual double singleH() const { return 158; }

 private:
  void initRewards();
  void claimed(bool isTold);

  std::vector<Handle<dailyRewardItem>> rewards_;
  int isReceive_;
};

class dailyLoginView : public basePanel {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  void onEnterPanel() override;
  Node* getGuideButton() { return list_->getGuideButton(); }

 protected:
  virtual void checkGuide();

 private:
  Handle<dailyDetailView> list_;
};
