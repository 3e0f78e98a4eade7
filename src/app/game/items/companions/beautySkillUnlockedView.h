// Shows that a slot for a skill has opened: the locked card turns into the open one.
#pragma once

#include <utility>

#include "app/common/panels/touchBaseView.h"

class beautySkillUnlockedView : public touchBaseView {
 public:
  using touchBaseView::initData;
  void initData(const Args& data) override;  // the companion, and the slot
  void setCloseCallback(const Function& callback) { closeCallback_ = callback; }
  void onExitPanel() override { std::exchange(closeCallback_, {})({}); }

 protected:
  void ctor(const Args&) override;

 private:
  Function closeCallback_;
};
