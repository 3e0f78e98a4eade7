// A member of a rally, shown above their troops.
#pragma once

#include "engine/scene/view.h"
#include "engine/text/text.h"

class watchTowerDetailArmySingle : public View {
 public:
  // `origin` is the sender of the member's march.
  void initData(const Table& origin);
  // Sets the size of the background behind the troops, which only the second edition shows.
  void setImgArmyBgContentsize(Size size);

 private:
  Child<Text> name_{this, "textNameLevel"};
  Child<Text> level_{this, "textLevel"};
  Child<Text> power_{this, "textPower"};
  Child<Node> ground_{this, "Image_army_bg"};
  Table origin_;
};
