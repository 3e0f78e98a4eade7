// The lord's own skills.
#pragma once

#include "app/state/base/playerModule.h"

class lordSkillCtrl : public PlayerModule {
 public:
  // What the learnt skills add to a buff: a fraction, 0.05 is 5 %.
  double queryBuff(const Value& buffId) const { return buffs_.byId(buffId).num() / 1000; }

 private:
  Table buffs_ = realm("lordSkills")["buffs"].table();  // per mille, by id
};
