// The bar over a group of soldiers in a battle: its hit points, its kind and its buffs.
#pragma once

#include <string>

#include "app/common/panels/basePanel.h"
#include "engine/pictures/sprite.h"

class battleHpBar : public basePanel {
 public:
  void setHpBarStyle(std::string_view style);  // "blue"; anything else gives a red bar
  using basePanel::initData;
  void initData(const Args& data) override;  // the current and the full hit points
  void updateHp(double hp, bool ifUseAni = false);
  void setIcon(const std::string& frameName);
  // Flows that show the icon of a buff: `tabAddBuff` for the length of its animation,
  // `tabAddStartBuff` until the flow is stopped.
  Tab tabAddBuff(const std::string& icon, const std::string& name);
  Tab tabAddStartBuff(const std::string& icon, double scale, const std::string& name, int index);
  void constructDummyData() {}

 protected:
  // Unlike other panels, the bar is centred on its origin.
  Ref<Node> makeNode(const ViewTarget& target) override { return View::makeNode(target); }
  void deviceFitOffset() override {}

 private:
  void arrangeBuffs();
  Child<Node> bar_{this, "Image_Hp"};
  Child<Sprite> kind_{this, "Sprite_BingZhong"};
  Child<Node> buffs_{this, "Node_Buff"};
  Child<Node> startBuffs_{this, "Node_StartBuff"};
  double curHp_ = 0, maxHp_ = 1;
};
