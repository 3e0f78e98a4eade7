// The skills of heroes: which they have, when they open, and what they bring.
#pragma once

#include <string>

#include "app/state/items/buffDesRead.h"
#include "engine/base/record.h"

struct HeroSkill : Record {
  RECORD(HeroSkill)
  FIELD(int, id)
  FIELD(int, lv)
  FIELD(int, slotIdx)     // from 1
  FIELD(int, unlockStar)  // the hero's stars that open the skill
  FIELD(bool, isUnlock)
  FIELD(bool, isPreview)  // of a hero who isn't the player's
};

namespace heroSkillltCtrl {

// All skills of a hero with so many stars; `skillList` tells levels that differ, {id, lv}.
List<HeroSkill> generateFullHeroSkillList(int heroId, int star, const Table& skillList = {},
                                          bool isPreview = false);
std::string getSkillIcon(int skillId);
std::string getSkillName(int skillId);
int getBuff(int skillId);  // what the skill adds to
// The name and the value of what the skill adds at that level.
buffDesRead::TitleAndValue getSkillEffect(int skillId, int lv);

// What those skills, [{id, lv}], add to a buff, as a fraction.
double getBonus(const Table& skillList, int buff);

}  // namespace heroSkillltCtrl
