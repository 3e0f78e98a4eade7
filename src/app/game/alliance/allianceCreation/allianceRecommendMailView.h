// A banner that announces a mail with a recommended alliance. It slides in from the side, and
// leaves after a few seconds.
#pragma once

#include "app/common/panels/basePanel.h"

class allianceRecommendMailView : public basePanel {
 public:
  void ctor(const Args& params) override;

 private:
  void comeAndGo();
  void openMail();

  Value mail_;
  Child<Node> touchArea_{this, "Panel_touch"};
};
