// A member of a rally, above his troops.
#pragma once

#include "engine/scene/view.h"
#include "engine/text/text.h"

class watchTowerDetailArmySingle : public View {
 public:
  // The march's sender.
  void initData(const Table& origin);
  // Of the ground behind his troops, which only the second edition shows.
  void setImgArmyBgContentsize(Size size);

 private:
  Child<Text> name_{this, "textNameLevel"};
  Child<Text> level_{this, "textLevel"};
  Child<Text> power_{this, "textPower"};
  Child<Node> ground_{this, "Image_army_bg"};
  Table origin_;
};
