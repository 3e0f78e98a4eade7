// A page about one kind of soldier or trap: its values, its skills, and how many the player has.
#pragma once

#include "app/common/panels/basePanel.h"
#include "engine/pictures/sprite.h"
#include "engine/text/text.h"

class soldierInfo : public basePanel {
 public:
  double fill(int armyId);  // returns the page's height
  void initData(const Args& data) override { fill(data[0].integer()); }
  void setHideDissolve(bool isHidden) { hideDissolve_ = isHidden; }
  void updateSoldier();

 protected:
  void ctor(const Args& params) override;

 private:
  double fillSkills(bool isSpecial);
  void fillSkill(Node& button, const Value& skill, bool isSpecial);
  void dismiss();

  int armyId_ = 0;
  bool hideDissolve_ = false;
  Child<Node> dissolve_{this, "btnDissolve"};
  Child<Text> have_{this, "textHaveValue"};
};
