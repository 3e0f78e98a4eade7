// A tip that describes an item while the player's finger rests on it.
#pragma once

#include "app/common/panels/basePanel.h"
#include "engine/text/text.h"

// Callers may set the texts in any order and as often as they like, since each change of a text or
// of the least height lays the tip out again. Read getBgHeight() after the last change.
class commonItemTips : public basePanel {
 public:
  void initData(const Args& data) override;  // the item's id
  void customName(const std::string& text);
  void customDes(const std::string& text);
  void customData(const std::string& title, const std::string& text);
  void initAllianceGift(const std::string& title, const std::string& text);
  void setDesAlign(int align);
  void setBgHeight(double height);
  double getBgWidth() { return background_->width(); }
  double getBgHeight() { return background_->height(); }

 protected:
  void construct() override;

 private:
  void arrange();

  Child<Node> background_{this, "Image_bg"};
  Child<Text> name_{this, "Text_name"};
  Child<Text> des_{this, "Text_des"};
  Child<Text> castleLv_{this, "Text_castleLv"};
  Child<Text> lordLv_{this, "Text_lordLv"};
  // A lower limit, not a fixed height: longer texts still make the tip taller.
  double leastHeight_ = 0;
};
