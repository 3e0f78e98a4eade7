// One kind of soldier, and how many of them march.
#pragma once

#include "app/facade/army/soldierItem.h"
#include "engine/text/text.h"

class watchTowerDetailArmyItem : public View {
 public:
  void initData(const Table& troop);  // {id, num}; -1 is a number that the tower doesn't reveal
  void setBgVisible(bool isVisible) { node().at("Image_1").setVisible(isVisible); }

 protected:
  void ctor(const Args& params) override;

 private:
  Handle<soldierItem> soldier_;
};
