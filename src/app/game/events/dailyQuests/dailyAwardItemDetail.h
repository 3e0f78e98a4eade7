// What one of the day's quests asks for, and how often it has been done.
#pragma once

#include "app/common/panels/touchBaseView.h"
#include "engine/widgets/button.h"

class dailyAwardItemDetail : public touchBaseView {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  void initData(const Args& questId) override;

 protected:
  virtual void updateProgress(double done, double most);
  virtual void setGoVisible(bool isVisible);
  virtual void logGo() {}

  Child<Button> go_{this, "btn_go"};

 private:
  Value questId_;
};
