// An item that the player has just received: it pops up, rests and flies away to the bottom. A
// touch makes it fly away immediately.
#pragma once

#include "app/common/panels/touchBaseView.h"
#include "engine/pictures/sprite.h"
#include "engine/text/text.h"

class animationGainItem : public touchBaseView {
 public:
  // Takes ({itemID, itemCount, handler1, handler2}, {x, y}). `handler1` runs when the item pops up,
  // `handler2` when it has flown away by itself.
  void initData(const Args& data) override;
  // Like `initData`, for things that aren't items: {icon, bg, itemCount}.
  void initDataByIcon(const Table& data, const Value& pos = {});
  // Adds the view above everything in the running scene.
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
