// Tells the player what to do while they move buildings. Its owner closes it.
#pragma once

#include <string>

#include "app/common/panels/basePanel.h"

class cityBuildMoveTip : public basePanel {
 public:
  void ctor(const Args& params) override;
  void initData(const Args& text) override;
  void showTip(const std::string& text);
  // Called when the player presses the close button or the back key, and when all panels are
  // closed.
  void setCallBackHandle(Fn<void()> callback) { callback_ = std::move(callback); }
  void close(const Touch& touch) override;
  void onCloseByReturnBtn() override;
  void onExitPanel() override;

 private:
  Fn<void()> callback_;
};
