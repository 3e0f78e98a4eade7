// An activity on the hub's carousel.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/facade/activities/battleActivityListModule.h"
#include "engine/widgets/button.h"

class battleActivitySingleButton : public basePanel {
 public:
  void ctor(const Args& params) override;
  void initData(const Args& entry) override { setActityDispaly(entry[0]); }
  void setActityDispaly(const BattleActivity& entry);
  Button& getButton() const { return *button_; }
  // Highlights the button while it is at the front.
  void playEffect();
  void removeEffect();
  // The second edition's veil over buttons that aren't at the front.
  void setBlackNodeVisible(bool isVisible);

 private:
  void setNameColor(Color first, Color second);

  BattleActivity entry_;
  Ref<Node> veil_;
  Child<Button> button_{this, "Button_Activity"};
  Child<Node> particles_{this, "Node_Particle"}, gray_{this, "Node_Gray"};
};
