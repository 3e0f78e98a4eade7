// A cell of the gem bag. The origin is the upper left corner.
#pragma once

#include "app/common/panels/baseView.h"
#include "app/state/warGems/warGemltCtrl.h"
#include "engine/widgets/button.h"

class wargemItemSingle : public baseView {
 public:
  void setnoShowRpMark(bool hidesMark) { hidesMark_ = hidesMark; }
  void setItemDelegate(Fn<void(wargemItemSingle&)> tapped) { tapped_ = std::move(tapped); }
  // A record without an id empties the cell.
  void initData(const GemStack& gem);
  const GemStack& gem() const { return gem_; }
  bool isEmpty() const { return gem_.id() == 0; }
  // Shows the count, such as "12", or that one of these gems is used, such as "1/12".
  void setNumStyle(bool isFraction);
  void onMessageListener() override;

 protected:
  Ref<Node> makeNode(const ViewTarget& target) override;
  void ctor(const Args& params) override;

 private:
  void showGem();
  void refreshMark();

  Child<Button> button_{this, "Button_item"};
  Child<Node> holder_{this, "Node_gem"};
  Child<Node> mark_{this, "Sprite_new"};
  Ref<Node> picture_;  // created with the first gem
  GemStack gem_;
  Fn<void(wargemItemSingle&)> tapped_;
  bool hidesMark_ = false;
};
