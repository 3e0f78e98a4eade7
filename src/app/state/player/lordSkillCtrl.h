// The lord's own skills.
#pragma once

#include "app/constdef/ids.h"
#include "app/state/base/playerModule.h"
#include "app/state/base/records.h"

class lordSkillCtrl : public PlayerModule {
 public:
  // What the learnt skills add to a buff: a fraction, 0.05 is 5 %.
  double queryBuff(BuffId buffId) const {
    return records("lordSkills")["buffs"].table().byId(buffId).num() / 1000;
  }
};
