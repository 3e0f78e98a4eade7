// A row that shows one skill of a soldier.
#pragma once

#include "app/common/panels/baseView.h"
#include "app/constdef/ids.h"
#include "engine/pictures/sprite.h"
#include "engine/text/text.h"

class soldierSkillSingle : public baseView {
 public:
  void initData(SkillId skillID, bool isSpecial);
  Text& getSkillName() const { return *name_; }
  Text& getSkillInfo() const { return *info_; }
  Text& getSkillLvLable() const { return *level_; }
  Node* getSkillLine() const { return line_.get(); }  // only in the second edition
  // Shows the level on a plate of its own, in the second edition.
  void showSkillLv();

 protected:
  void ctor(const Args& params) override;

 private:
  Child<Node> button_{this, "Button_skillBg"}, line_{this, "sprite_Line"};
  Child<Node> levelPlate_{this, "Image_1"};
  Child<Image> icon_{this, "Image_icon"};
  Child<Text> level_{this, "textLv"}, name_{this, "textName"}, info_{this, "textInfo"};
  Child<Text> plateLevel_{this, "textSkillLv"};
  Value skillID_ = 0;
  bool isSpecial_ = false;
};
