// A hero's skill. Holding a finger on it shows a tip with its effect.
#pragma once

#include "app/common/panels/baseView.h"
#include "app/state/heroes/heroSkillltCtrl.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"

class heroDetailSkillSingle : public baseView {
 public:
  void initData(const HeroSkill& skill);
  void setTooltipOn(bool isOn) { button_->setTouchEnabled(isOn); }
  void hideLevel();
  // Shows the tip without a touch.
  void OpenTooltip();

 protected:
  Ref<Node> makeNode(const ViewTarget& target) override;
  void ctor(const Args& params) override;

 private:
  void closeTooltip();

  Child<Image> picture_{this, "Image_skill"};
  Child<Node> lock_{this, "Image_lock"};
  Child<Node> levelGround_{this, "Image_lv"};
  Child<Text> level_{this, "Text_lv"};
  Child<Button> button_{this, "Button_skill"};
  HeroSkill skill_;
  Weak<Node> tip_;
};
