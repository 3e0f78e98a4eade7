// A skill on a card: its picture, name and what it does, or when its place opens.
#pragma once

#include "engine/base/record.h"
#include "engine/scene/view.h"

// What a card shows; every field may be absent.
struct BeautySkillSlot : Record {
  RECORD(BeautySkillSlot)
  FIELD(Value, skillId)
  FIELD(bool, isLocked)
  FIELD(Value, beautyId)
  FIELD(int, cote)             // its place, 1 to 11
  FIELD(double, count)         // of books that teach it
  FIELD(bool, needFixPosY)     // the description takes the room of a missing name
  FIELD(bool, needMultiColor)  // each kind has its colour
};

class beautySkillItem : public View {
 public:
  // Again and again, with other slots.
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
