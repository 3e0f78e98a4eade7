// One of the four slots around the gem that a merge makes: filled, missing or locked. Its node is
// part of the merging screen's layout.
#pragma once

#include "app/common/panels/baseView.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"

class wargemCompositeSingle : public baseView {
 public:
  static constexpr int kTipGroup = 300;  // the tips are drawn above all slots

  void initData(int gemId, bool needMore, bool lock);
  // Plays the slot's entrance, which lasts `delay` seconds: the bar slides in, and the disc turns.
  void enterAction(double delay);
  // Makes the left slot's tip open towards the middle of the screen.
  void toggleTipsPos();
  // Puts the tip beside the slot instead of above it.
  void lowerTip();

 protected:
  void ctor(const Args& params) override;

 private:
  void pressed();
  void released();
  void offerMore();

  Child<Node> bar_{this, "Image_bar"};
  Child<Button> button_{this, "Button_bg"};
  Child<Node> disc_{this, "Sprite_bg"};
  Child<Node> icon_{this, "Sprite_icon"};
  Child<Node> lockMark_{this, "Sprite_lock"};
  Child<Node> add_{this, "Sprite_add"};
  Child<Node> levelGround_{this, "Sprite_lv_bg"};
  Child<Text> level_{this, "Text_lv"};
  Child<Node> tip_{this, "Node_tips"};
  int gem_ = 0;
  bool lock = false, needMore = false;
  bool isTipFilled_ = false;
};
