// One hole for a war gem: locked, empty or filled.
#pragma once

#include "app/common/panels/baseView.h"
#include "app/game/items/warGem/gemHole.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"

class wargemInlaySingle : public baseView {
 public:
  // Sets the list that contains the hole. A hole that is scrolled out of view ignores touches.
  void setScroll(Node* scroll) { scroll_ = Weak<Node>(scroll); }
  void initData(const GemHoleRecord& hole);
  void onMessageListener() override;

  Node& touchArea() { return *btnBg_; }
  bool showsGem() const { return imgIcon_->isVisible(); }

 protected:
  Ref<Node> makeNode(const ViewTarget& target) override;
  void ctor(const Args& params) override;

 private:
  int color() const { return warGemltCtrl::getGemHoleColor(hole_.lv(), hole_.idx()); }
  void refresh();
  void showGem();
  void showEmpty();
  void showLocked();
  void touched(const Touch& touch);
  void tapped();

  Child<Image> disc_{this, "Sprite_bg"};
  Child<Image> frame_{this, "Sprite_frame"};
  Child<Node> item_{this, "Node_item"};
  Child<Sprite> imgIcon_{this, "Sprite_icon"};
  Child<Node> add_{this, "Sprite_add"};
  Child<Node> upgrade_{this, "Sprite_upgrade"};
  Child<Node> lock_{this, "Image_Lock"};
  Child<Node> levelGround_{this, "Sprite_lv_bg"};
  Child<Text> level_{this, "Text_lv"};
  Child<Node> nameGround_{this, "Image_name_bg"};
  Child<Text> name_{this, "Text_name"};
  Child<Button> btnBg_{this, "Button_bg"};
  GemHoleRecord hole_;
  Weak<Node> scroll_;
};
