// A hall of the gem palace, or only its picture.
#pragma once

#include "app/common/panels/baseView.h"
#include "engine/text/text.h"

class wargemPalaceHallTypeSingle : public baseView {
 public:
  using Handler = Fn<void(Node& tapped, int hallType)>;
  void initData(int hallType, Handler callback);
  void setRedPointVisible(bool isVisible) { redPoint_->setVisible(isVisible); }
  Node& getAllIcon() { return *content_; }
  // Hides everything except the hall's picture.
  void showForAppointView();
  // Loops the hall's own timeline. In the second edition an intro plays once, and the rest is
  // looped.
  static void playHall(Node& node, int hallType);

 protected:
  void ctor(const Args& params) override;

 private:
  Child<Node> content_{this, "FNoChange_IncludeSelf_Content"};
  Child<Node> icon_{this, "Sprite_Item"};
  Child<Node> background_{this, "Sprite_Bg"};
  Child<Text> level_{this, "Text_lv"};
  Child<Text> name_{this, "Text_name"};
  Child<Node> redPoint_{this, "Sprite_New"};
  Child<Node> button_{this, "Button_bg"};
  Handler callback_;
  int hallType_ = 0;
  bool isPlaying_ = false;
};
