// A cell in the grid of the skills that books teach.
#pragma once

#include "app/common/panels/basePanel.h"

struct BeautySkillCell : Record {
  RECORD(BeautySkillCell)
  FIELD(Value, skillId)
  FIELD(Value, iid)     // the book that teaches the skill
  FIELD(double, count)  // how many copies of the book the player has
};

class beautySkillSingleIcon : public basePanel {
 public:
  void initData(const Args& data) override { itemData_ = data[0]; }
  void setHandler(Fn<void(beautySkillSingleIcon& cell)> handler) { clickHandler_ = handler; }
  double getCount() const { return itemData_.count(); }
  Value getSkillId() const { return itemData_.skillId(); }
  Value getItemId() const { return itemData_.iid(); }
  void setNewVisible(bool flag) { new_->setVisible(flag); }

 protected:
  void ctor(const Args& params) override;

 private:
  Child<Node> button_{this, "Button_skill"}, new_{this, "Sprite_new"};
  BeautySkillCell itemData_;
  Fn<void(beautySkillSingleIcon&)> clickHandler_;
};
