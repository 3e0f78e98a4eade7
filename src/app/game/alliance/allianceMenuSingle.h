// A feature in the alliance's menu, with the number of things that wait there. Two tell when there
// will be more.
#pragma once

#include "app/common/basePanel.h"
#include "app/constdef/edition.h"
#include "app/game/alliance/allianceMenu.h"
#include "engine/sprite.h"
#include "engine/text.h"

class allianceMenuSingle : public basePanel {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  void onEnterPanel() override;
  void initData(const Args& menuType) override;
  double getSingleH() const { return touchArea_->height(); }
  Node& touchArea() { return *touchArea_; }

 private:
  void greenPointUpdate();
  void updateTip();
  std::string scienceTip();
  std::string storeHouseTip();

  Child<Node> touchArea_{this, "Panel_touch"};
  Child<Image> picture_{this, "Image_picture_FLIP"};
  Child<Image> badge_{this, "Image_badge"};
  Child<Text> title_{this, "Text_title"};
  Child<Text> tip_{this, "Text_tip"};

  int menuType_ = 0;  // ALLIANCE_MAIN_MENU_TYPE
  double titleY_ = 0;
  bool hasAsked_ = gzym();    // for the donations; there the home does
  double toNextRefresh_ = 0;  // of the treasures, when last seen
};
