// One thing that the player has just received: it pops up, rests and flies away to the bottom. A
// touch sends it there at once.
#pragma once

#include "app/common/panels/touchBaseView.h"
#include "engine/pictures/sprite.h"
#include "engine/text/text.h"

class animationGainItem : public touchBaseView {
 public:
  // ({itemID, itemCount, handler1, handler2}, {x, y}): the handlers run when it pops up and when it
  // has flown away by itself.
  void initData(const Args& data) override;
  // {icon, bg, itemCount}, for what is no item.
  void initDataByIcon(const Table& data, const Value& pos = {});
  // Above everything in the running scene.
  bool show(Node* parent = nullptr, int zOrder = 1) override;

 protected:
  void ctor(const Args& params) override;

 private:
  void showThing(const std::string& icon, const std::string& bg, const Value& count);
  void palyAnimation(const Value& pos);
  void stopAction();

  Child<Node> group_{this, "Node_animation"};
  Child<Image> icon_{this, "Image_item"};
  Child<Image> background_{this, "Image_itemBg"};
  Child<Text> count_{this, "Text_count"};
  Value handler1_, handler2_;
};
