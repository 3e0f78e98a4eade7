// Tells the player what to do while the city shows nothing else. Its owner closes it.
#pragma once

#include <string>

#include "app/common/panels/basePanel.h"

class cityBuildMoveTip : public basePanel {
 public:
  void ctor(const Args& params) override;
  void initData(const Args& text) override;
  void showTip(const std::string& text);
  // Runs at the close button, at the back key, and when it goes with all other panels.
  void setCallBackHandle(Fn<void()> callback) { callback_ = std::move(callback); }
  void close(const Touch& touch) override;
  void onCloseByReturnBtn() override;
  void onExitPanel() override;

 private:
  Fn<void()> callback_;
};
