// An item's picture, a background in the colour of its quality, and its count. The view works on
// any node that has an "Image_item", an "Image_bg" and a "Text_num".
#pragma once

#include "app/constdef/ids.h"
#include "engine/pictures/sprite.h"
#include "engine/scene/view.h"
#include "engine/text/text.h"

class commonItems : public View {
 public:
  // `item` is {itemID, itemCount}; without a count no number shows.
  void initData(const Table& item);
  void setCountVisible(bool isVisible) { count_->setVisible(isVisible); }
  // Adds the shine of the item's quality behind the picture; `groupId` is for Node::setGroupID().
  void addBgEffect(ThingId itemID, int groupId = 0);
  void addFrameEffect(ThingId itemID, int groupId = 0);

 protected:
  void ctor(const Args& params) override;

 private:
  Child<Node> icon_{this, "Image_item"};
  Child<Node> background_{this, "Image_bg"};
  Child<Text> count_{this, "Text_num"};
};
