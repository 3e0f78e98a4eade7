// A skill's card: its picture, name and effect, or when its slot opens.
#pragma once

#include "engine/base/record.h"
#include "engine/scene/view.h"

// What a card shows; every field may be absent.
struct BeautySkillSlot : Record {
  RECORD(BeautySkillSlot)
  FIELD(Value, skillId)
  FIELD(bool, isLocked)
  FIELD(Value, beautyId)
  FIELD(int, cote)             // the slot's number, 1 to 11
  FIELD(double, count)         // number of books that teach the skill
  FIELD(bool, needFixPosY)     // the description fills the space of a missing name
  FIELD(bool, needMultiColor)  // each kind of skill has its own colour
};

class beautySkillItem : public View {
 public:
  void initData(const BeautySkillSlot& param);

 protected:
  Ref<Node> makeNode(const ViewTarget& target) override;
  void ctor(const Args& params) override;

 private:
  void showName();
  void showDescription();

  BeautySkillSlot slot_;
  bool isInitiative_ = false;
  int skillType_ = 0;
};
