// Lists the players who struck members of the alliance, so that the player can strike back.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/common/widgets/lists/dynamicScroll.h"

class allianceCounterAttackView : public basePanel {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  void onExitPanel() override;

 private:
  void showList(const Table& strikes);

  Handle<dynamicScroll> list_;
  Child<Node> empty_{this, "Center_Text_none"};
};
