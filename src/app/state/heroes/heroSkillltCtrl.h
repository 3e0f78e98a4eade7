// The skills of heroes: which ones they have, when these unlock, and what they add.
#pragma once

#include <string>

#include "app/state/items/buffDesRead.h"
#include "engine/base/record.h"

struct HeroSkill : Record {
  RECORD(HeroSkill)
  FIELD(int, id)
  FIELD(int, lv)
  FIELD(int, slotIdx)     // from 1
  FIELD(int, unlockStar)  // stars that the hero needs for the skill
  FIELD(bool, isUnlock)
  FIELD(bool, isPreview)  // whether the player doesn't have the hero
};

namespace heroSkillltCtrl {

// All skills of a hero who has `star` stars. Their levels follow from the stars, except those that
// `skillList`, [{id, lv}], gives.
List<HeroSkill> generateFullHeroSkillList(int heroId, int star, const Table& skillList = {},
                                          bool isPreview = false);
std::string getSkillIcon(int skillId);
std::string getSkillName(int skillId);
int getBuff(int skillId);
// What the skill adds at level `lv`: the name of the buff, and the value.
buffDesRead::TitleAndValue getSkillEffect(int skillId, int lv);

// What the skills, [{id, lv}], add to a buff, as a fraction.
double getBonus(const Table& skillList, int buff);

}  // namespace heroSkillltCtrl
